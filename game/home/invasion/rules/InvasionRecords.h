#pragma once

#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/save/Records.h"
#include "game/units/MonsterInfo.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_map.h"

/// Short ways to what all parts of the invasion read: `using namespace InvasionRecords;`
namespace InvasionRecords {

/// `device_type` of what stands on a map from the start.
enum DeviceKind { BirthPoint = 1, PointsStore = 3, BagBuilding = 4 };
/// `InvasionState`
enum RunState { NothingPending, Scored, Settled };

HomeInvasionInfo &Invasion();
/// The defence buildings of the chosen map, destroyed ones included.
Records<DefenseBuild> &Defences();
Records<MonsterInfo> &Invaders();
/// Null while none is chosen.
const CSV::animal_attack_level *CurrentLevel();
const CSV::animal_attack_map *CurrentMap();

bool IsRunning();
/// The world's clock stands still, and with it every unit.
bool IsPaused();
/// For the screens that a running invasion waits for: `SCREEN(TreatPanel, .world = HoldRun)`
float HoldRun();
/// Has the game saved in this frame, after something that must not come twice or be lost.
void SaveSoon();

/// The share of its life that a unit has left; 0 for one that never had any.
template<class Unit> float LifeShare(const Unit &unit) {
	return unit.MaxHp > 0 ? float(unit.Hp) / float(unit.MaxHp) : 0;
}

} // namespace InvasionRecords
