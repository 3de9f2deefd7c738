#pragma once

#include "game/modes/museum/machines/MuseumResourceMachinePanel.h"

namespace Museum {

class MuseumEditor;
class MuseumMapMove;

/// The player's museum: its map with all that stands there, what it is worth, and the buttons that lead on. While it is
/// being edited, only what belongs to that is shown.
class MuseumPanel : public Dialog<MuseumPanel> {
public:
	/// Shows the layout and the collection value anew, after one that was kept has been put up.
	void Init();

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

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
	void ShowcaseBuilt();
	void OnClose();

	Ref<MuseumEditor> editor;
	Ref<MuseumMapMove> map;
	Vec2 canvas;
	float updateTimer = 0;
};

}
