#pragma once

#include "game/home/invasion/rules/LevelAssists.h"
#include "game/world/OpenMap.h"

class BirthPoints;
class InvasionView;
class MapWidgets;
class PlacingLayer;
struct DefenseBuild;
struct HomeBuildInfo;
struct MonsterInfo;
struct Pet;

/// The map on which the home is defended: a picture that can be dragged, with everything that stands on its grid.
/// PlacingLayer arranges that between the runs, InvasionView lets it fight. `Me` says whether the player is here.
class HomePanel : public Dialog<HomePanel, OpenMap> {
public:
	bool IsOpenRoundModule = false; ///< a round-based fight goes on there

	const LevelAssists &Assists() const { return assists; }
	Ref<PlacingLayer> Placing() const;
	Vec3 GetGuidePosition(int GuideID) const override;

	/// Draws buildings and pets anew, and notes their cells again: after anything has changed them.
	void Redraw();
	/// Another level was chosen.
	void ResetMapLv();
	void SetWidgetIDList() override;
	void InitWidgetList() override;
	/// All names, in the language that was chosen just now.
	void ResetWidgetName();

	void OnClickUnit(const std::shared_ptr<DefenseBuild> &build);
	void OnClickUnit(const std::shared_ptr<HomeBuildInfo> &build);
	void OnClickUnit(const std::shared_ptr<Pet> &pet);
	/// Puts down what is being placed.
	void CancelPlace();

	// A run

	void OnClickStartButton();
	/// At once, whatever is left of the wait.
	void StartTutorialInvasion();
	void CloseInvasion();
	/// Those that split off a monster, and phantoms.
	void InitMonsterItem(const std::shared_ptr<MonsterInfo> &monster, int index);
	void InitPetItem(const std::shared_ptr<Pet> &pet, std::string name);
	void ResetInvasionPetList();

	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	void Hidden() override;

private:
	void BindButtons();
	void ShowMap();
	void TellPlot();
	void ShowLists(bool isShown);
	bool AcceptsTap() const;
	void GoHome();

	Task StartInvasionEnumerator();
	void OpenInvasion();
	void UpdateDefendState();
	void OfferStart();
	void RenewDefenders();
	void FollowTutorial();

	NodeRef picture;
	Ref<PlacingLayer> placing;
	Ref<InvasionView> view;
	Ref<BirthPoints> births;
	Ref<MapWidgets> widgets;
	LevelAssists assists;
	bool hintStart = false, isStarting = false, wasCovered = false;
};
