/*
 * Turns the names of marker nodes into herd and team keys, and looks these up in the player's
 * records anew on each call.
 */
#include "game/world/scenes/herds/HerdTeam.h"

#include "game/save/PlayerData.h"
#include "game/units/RaceInfo.h"

HerdTeam HerdTeam::OfHerdMarker(const Node &marker) {
	auto ids = Split(marker.name, "_");
	return ids.size() == 2 ? HerdTeam{ToInt(ids[0]), ToInt(ids[1])} : HerdTeam{};
}

HerdTeam HerdTeam::OfTeamMarker(const Node &marker) {
	HerdTeam team = OfHerdMarker(*marker.Parent());
	team.index = ToInt(marker.name);
	return team;
}

RaceInfo *HerdTeam::Herd() const {
	auto *herd = PlayerData::Me->RaceDic.Find(AsText(MonsterID));
	return herd ? herd->get() : nullptr;
}

RaceModelInfo *HerdTeam::Team() const {
	RaceInfo *herd = Herd();
	// The cast makes a negative index huge, so one comparison refuses both ends of the range.
	return herd && size_t(index) < herd->RaceModelList.size() ? &herd->RaceModelList[index] : nullptr;
}
