#pragma once

#include "engine/ui/Panel.h"
#include "game/world/scenes/SceneRange.h"
#include "game/world/scenes/herds/HerdTeam.h"

#include <functional>
#include <vector>

class HerdMarkers;
namespace CSV {
class instance_event_def;
}

/// The herds of a map: which of its scenes' events are there, what a tap on one does, and the bar that is shown
/// while the hero holds a lure.
class SceneHerds : public Panel {
public:
	void Created() override;

	using Test = std::function<bool(const CSV::instance_event_def &)>;
	/// Without this it is about the scene in which the hero is. What `mayStand` forbids has no marker, whatever its row
	/// says.
	void Begin(SceneRange scenes, Test mayStand);
	/// Sorts the events into those that are there and those that may still come.
	void SetEventIDList();
	void InitEventList();
	/// In every frame: what was tapped, and what has come or gone.
	void CheckPresses();
	void Update();
	Vec3 PositionOf(int eventID, int monsterID, bool isLocalPosition) const;
	/// Gives whether the hero now holds that lure.
	bool UseSpecialProp(int type, int id);

private:
	bool MayStand(int EventID) const;
	void OnClickUnit(HerdTeam team);
	void OnClickRaceNameplate(HerdTeam herd);

	SceneRange scenes;
	Test mayStand;
	std::vector<int> EventIDList, HidingEventID;
	Ref<HerdMarkers> markers;
	NodeRef captureBar;
};
