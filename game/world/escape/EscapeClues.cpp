/*
 * Tracks which clues have been moved from the backpack to the chart. A clue's table row names the
 * item that stands for it, while the chart is the list EscapeProps in the save.
 */
#include "game/world/escape/EscapeClues.h"

#include "game/items/BackpackModule.h"
#include "game/save/PlayerData.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/island_left_auxiliary_def.h"

#include <algorithm>

bool EscapeClues::IsOwned(int id) {
	auto *clue = CSV::island_left_auxiliary_def::Get(id);
	return clue && BackpackModule::GetPropNum(clue->active_auxiliary_type(), clue->active_auxiliary_id()) > 0;
}

bool EscapeClues::IsPlaced(int id) { return std::ranges::count(PlayerData::Me->EscapeProps, id) > 0; }

bool EscapeClues::PutIn(int id) {
	if (!IsOwned(id)) return false;
	auto *clue = CSV::island_left_auxiliary_def::Get(id);
	BackpackModule::DeleteProp(clue->active_auxiliary_type(), clue->active_auxiliary_id(), 1);
	TimeSchedule::KeepGains();
	if (!IsPlaced(id)) PlayerData::Me->EscapeProps.push_back(id);
	return true;
}

// PutIn lists an id only once, so the size counts different clues, and nine are needed.
bool EscapeClues::IsComplete() { return PlayerData::Me->EscapeProps.size() > 8; }
