/*
 * Gives the invasion's code direct access to the player's save: what is changed through the
 * references changes the save itself. PlayerData::Me must be set before they are used. Defences,
 * CurrentLevel and CurrentMap follow the current choice, so a result kept from before a change of
 * map or level belongs to the old one.
 */
#include "game/home/invasion/rules/InvasionRecords.h"

#include "engine/base/Texts.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/units/MonsterInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_map.h"

namespace InvasionRecords {

HomeInvasionInfo &Invasion() { return *PlayerData::Me->homeInvasion; }
Records<DefenseBuild> &Defences() { return PlayerData::Me->DefenseBuildDic[AsText(Invasion().MapID)]; }
Records<MonsterInfo> &Invaders() { return PlayerData::Me->HomeInvasionMonster; }
const CSV::animal_attack_level *CurrentLevel() { return CSV::animal_attack_level::Find(Invasion().Lv); }
const CSV::animal_attack_map *CurrentMap() { return CSV::animal_attack_map::Find(Invasion().MapID); }

bool IsRunning() { return Invasion().InvasionIsHappen; }
bool IsPaused() { return Screen::WorldStands(); }
float HoldRun() { return IsRunning() ? 0 : 1; }

void SaveSoon() {
	// Without a TimeSchedule the request is dropped and not kept for later.
	if (TimeSchedule::Me) TimeSchedule::Me->NeedSaveFile();
}

} // namespace InvasionRecords
