#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

#include <string>
#include <vector>

struct Sprite;

/// The Lost Land, while the hero explores it: the map with its boxes, on which he walks by himself, and what waits for
/// the player. Leaving it does not end the exploration.
class LostLandExplorePanel : public Dialog<LostLandExplorePanel>, public GuideTarget {
public:
	/// Every way in leads here: to the exploration that is on, with all that has happened meanwhile, or to the maps.
	static void Enter();

	/// He has jumped ahead, or the player has been away: the map brings him into view again.
	void FollowHero();
	/// A round has begun: lights run along its way.
	void InitLight() { isWayNew = true; }
	/// The hero has reached a box: what he finds there flies into his bag, and what waits into the list of events. Of
	/// several rounds at once equal things fly as one.
	void InitDropIcon(int BoxID, const std::vector<std::string> &DropList, int EventID);
	/// The events that wait, anew.
	void InitFunction();
	/// A box has been unlocked or raised: the map shows it.
	void ShowNewBox(int BoxID);
	/// Supplies or time have run out.
	void TellEnd();

	Vec3 GetGuidePosition(int GuideID) const override;
	void Created() override;
	void FirstFrame() override;
	void Hidden() override;
	void Frame() override;

private:
	void BindButtons();
	void InitMap();
	void BeginGuide();
	void UpdateBoxState(int BoxID);
	void OnClickGridItem(int box);
	void OnClickEventBtn(int index);
	void OnClickAltar();
	void OnClickSpeedUpBtn();
	void OnClickSettleBtn();
	void Conclude();
	void OnClose();

	Task ShowWay();
	Task ShowFinds(int box);
	Task TellEndAfterFight();
	/// Into the bag, or to where it waits.
	void Fly(int box, int slot, const Sprite *picture, std::string name, bool waits);

	bool isWayNew = false;
	TaskRef showing;
	Records<PropInfo> finds;  ///< that have still to fly
	std::vector<int> waiting; ///< kinds of events that have still to fly
};
