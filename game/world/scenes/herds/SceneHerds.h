#pragma once

#include "engine/ui/Panel.h"
#include "game/world/scenes/herds/HerdTeam.h"

#include <vector>

class HerdMarkers;

/// The herds of the scene map: which of the scene's events are there, what a tap on one does, and the bar that is shown
/// while the hero holds a lure.
class SceneHerds : public Panel {
public:
	void Created() override;

	/// Sorts the scene's events into those that are there and those that may still come.
	void SetEventIDList();
	void InitEventList();
	/// In every frame.
	void Update();
	Vec3 PositionOf(int eventID, int monsterID, bool isLocalPosition) const;
	/// Gives whether the hero now holds that lure.
	bool UseSpecialProp(int type, int id);

private:
	void UpdateEvent();
	void OnClickUnit(HerdTeam team);
	void OnClickRaceNameplate(HerdTeam herd);

	std::vector<int> EventIDList, HidingEventID;
	Ref<HerdMarkers> markers;
	NodeRef captureBar;
};
