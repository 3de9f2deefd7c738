#pragma once

#include "game/save/PlayerData.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"

#include <algorithm>

/// Short ways to the records that the maps read all the time: `using namespace WorldRecords;`
namespace WorldRecords {

inline ExplorationSchedule &Progress() { return *PlayerData::Me->explorationSchedule; }
inline EventHappenTimes &Happened() { return *PlayerData::Me->eventHappenTimes; }
inline HeroMoveState &Whereabouts() { return PlayerData::GetHero()->MoveState; }

inline bool Has(const std::vector<int> &list, int id) { return std::ranges::find(list, id) != list.end(); }
/// Adds an id to a list that holds each once. False when it was there.
inline bool AddOnce(std::vector<int> &list, int id) {
	if (Has(list, id)) return false;
	list.push_back(id);
	return true;
}

inline bool IsPassed(int scene) { return Has(Progress().PassSceneID, scene); }
inline bool IsKilled(int boss) { return Has(Progress().KillBossID, boss); }

} // namespace WorldRecords
