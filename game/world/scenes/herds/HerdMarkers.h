#pragma once

#include "engine/ui/Panel.h"
#include "game/world/scenes/herds/HerdTeam.h"

#include <vector>

class OnButtonPressed;

/// The herds on a map: for each a sign, and a picture for every team. They are copies of the looks `herd` and `team`,
/// and keep themselves up to date. A long press on a team tells about its herd.
class HerdMarkers : public Component {
public:
	/// The templates "RaceItem" and "MonsterItem", and "MonsterList" for their copies, lie in `map`.
	void Begin(NodeRef map);
	Signal<HerdTeam> teamTapped, signTapped;

	/// False for an event whose herd the game has not got.
	bool Add(int EventID);
	void Remove(int EventID);
	void Clear();
	NodeRef Marker(int EventID, int MonsterID) const;
	/// In every frame: acts on the first team that was tapped or is held.
	void CheckPresses();

	static void ShowRaceInfo(HerdTeam herd);

private:
	void AddTeam(const NodeRef &marker, HerdTeam team);

	NodeRef list, herdTemplate, teamTemplate;
	std::vector<Ref<OnButtonPressed>> OnButtonPressedList;
};
