#pragma once

#include "game/modes/museum/machines/MuseumResourceMachinePanel.h"
#include "game/pets/lineups/PetProjectionType.h"

namespace Museum {

class MuseumViewData;
class MuseumEditor;
class MuseumMapMove;

/// A museum, the player's own or that of somebody whom he visits: its map with all that stands there, what it is worth,
/// and the buttons that lead on. While it is being edited, only what belongs to that is shown.
class MuseumPanel : public Dialog<MuseumPanel> {
public:
	/// Shows somebody else's. Whoever leaves it is back where he was: in his own museum, or at the screen that led
	/// here.
	static void Visit(const std::shared_ptr<MuseumViewData> &view);
	/// Calls back once the player's own museum has been opened in this run, which raids need. He is told why not.
	static void WithOwnMuseum(std::function<void()> then);

	/// Shows the layout and the collection value anew, after one that was kept has been put up.
	void Init();

	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	void Hidden() override;

private:
	void InitUISize();
	void StartPopupWindow();
	void UpdateFunctionButton();
	void UpdateScore();
	void UpdateResourceMachine();

	void OnClickChangeScaleButton();
	void OnClickScore();
	void OnClickExchangeShop();
	void OnClickResourceMachine(MuseumResourceMachinePanel::OpenType openType);
	void OnClickShowroom();
	Task EnterShowroom();
	void OnClickIntrusionMark();
	static void OnClickFormation(PetProjectionType type);
	void OnClickFlag();
	void OnClickLike();
	void OnClickFightRecord();
	void ShowLike();
	void LeaveVisit();
	void LoadRanks();
	void ShowcaseBuilt();
	void DropChanges(std::function<void()> then);
	void OnClose();
	bool StepBack();

	Ref<MuseumEditor> editor;
	Ref<MuseumMapMove> map;
	Vec2 canvas;
	float updateTimer = 0;
	int awaitedRanks = 0;                                             ///< the rank list that is being loaded
	bool showStolenHint = false, showMuseumintrusionMarPanel = false; ///< the player has been told of that
	bool returnsHome = false;                                         ///< from a visit, to the player's own museum
	std::vector<NodeRef> hiddenPanels;                                ///< which led to the visit
};

}
