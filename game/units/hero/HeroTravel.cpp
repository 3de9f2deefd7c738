/*
 * Keeps the hero's journeys in his HeroMoveState. SetMoveDestination begins one, and
 * PlayerIsArrive charges for it and makes the destination the next start. CostTo finds the table
 * row that prices a place. IntoMap changes maps without a journey or its cost, and takes care of
 * what depends on the map: position, equipment, time of entry and temperature.
 */
#include "game/units/hero/HeroTravel.h"

#include "engine/base/Texts.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/WornTime.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/altar_def.h"
#include "tables/bridge_def.h"
#include "tables/digital_operator_def.h"
#include "tables/instance_def.h"
#include "tables/land.h"
#include "tables/moire_def.h"
#include "tables/monster_riddle_def.h"
#include "tables/nine_cells_sudoku.h"
#include "tables/password_door.h"
#include "tables/purge_device.h"
#include "tables/riddle_pattern_def.h"
#include "tables/survive_instance_def.h"
#include "tables/system_chapter2_def.h"
#include "tables/toraton_def.h"
#include "tables/work_desk_radio_def.h"

static HeroMoveState &Move() { return PlayerData::GetHero()->MoveState; }

void HeroTravel::SetMoveDestination(int ScenceID) {
	HeroMoveState &move = Move();
	move.DestinationID = ScenceID;
	move.state = PlayerState::None;
	// Choosing the place where he already is begins no journey, and the flags below stay as they
	// are.
	if (ScenceID == move.StartPlaceID) return;
	move.IsMoving = true;
	move.IsDetectionMoveEvent_1 = move.IsDetectionMoveEvent_2 = move.IsDetectionMoveEvent_3 = false;
	move.IsArrive = false;
}

void HeroTravel::SetPlayerState(PlayerState info) { Move().state = info; }

void HeroTravel::SetMoveState() { Move().IsMoving = Move().DestinationID != Move().StartPlaceID; }

namespace {

/// What a journey costs for each thousand of its length.
struct JourneyCost {
	int distance = 0, food = 0, vigour = 0;

	template<class Row> static JourneyCost Of(const Row *row) {
		// Without a row all is 0, which PlayerIsArrive treats as a free journey.
		return row ? JourneyCost{row->distance_para(), row->reduce_food(), row->reduce_vigor()} : JourneyCost{};
	}
};

} // namespace

/// Every special place is described by a table of its own.
static JourneyCost CostTo(int place) {
	// Scenes have positive ids, special places 0 and below. Where a range shares a table, the id
	// is shifted to a row: -7 gives row 2 of toraton_def, -21 row 2 of system_chapter2_def, -25
	// row 4 of land. The ranges and cases cover everything down to -29, so the default receives
	// -30 and below.
	if (HeroMoveState::IsSurvivalMap(place)) return {};
	if (place > 0) return JourneyCost::Of(CSV::instance_def::Find(place));
	if (place >= -3) return JourneyCost::Of(CSV::riddle_pattern_def::Get(1));
	if (place >= -9 && place <= -6) return JourneyCost::Of(CSV::toraton_def::Find(-place - 5));
	if (place >= -18 && place <= -15) return JourneyCost::Of(CSV::moire_def::Get(1));
	if (place >= -22 && place <= -20) return JourneyCost::Of(CSV::system_chapter2_def::Get(-place - 19));
	if (place >= -28 && place <= -23) return JourneyCost::Of(CSV::land::Get(-place - 21));
	switch (place) {
	case -4: return JourneyCost::Of(CSV::digital_operator_def::Get(1));
	case -5: return JourneyCost::Of(CSV::bridge_def::Get(1));
	case -10: return JourneyCost::Of(CSV::altar_def::Get(1));
	case -11: return JourneyCost::Of(CSV::system_chapter2_def::Get(5));
	case -12: return JourneyCost::Of(CSV::system_chapter2_def::Get(4));
	case -13: return JourneyCost::Of(CSV::password_door::Get(1));
	case -14: return JourneyCost::Of(CSV::purge_device::Get(1));
	case -19: return JourneyCost::Of(CSV::nine_cells_sudoku::Get(1));
	case -29: return JourneyCost::Of(CSV::work_desk_radio_def::Get(1));
	default: return JourneyCost::Of(CSV::monster_riddle_def::Find(-place));
	}
}

void HeroTravel::PlayerIsArrive() {
	HeroMoveState &move = Move();
	if (JourneyCost cost = CostTo(move.DestinationID); cost.distance != 0) {
		Vec2 from = GetSceneInfo::GetPosition(move.StartPlaceID), to = GetSceneInfo::GetPosition(move.DestinationID);
		float length = GetSceneInfo::GetDistance(from.x, from.y, to.x, to.y) * float(cost.distance);
		// Fractions are dropped in the hero's favour: a distance of 3 with a distance_para of 500
		// makes a length of 1500, and at 3 food for each thousand that is 4.5, so he pays 4.
		Hero::ChangeHeroFood(-Truncate(length * float(cost.food) / 1000));
		Hero::ChangeHeroVigor(-Truncate(length * float(cost.vigour) / 1000));
	}
	move.IsMoving = false;
	move.IsDetectionMoveEvent_1 = move.IsDetectionMoveEvent_2 = move.IsDetectionMoveEvent_3 = false;
	move.IsArrive = true;
	// Has to come after the cost, which is measured from the old start.
	move.StartPlaceID = move.DestinationID;
}

/// Puts the hero where one enters a map.
template<class Map> static void EnterAt(const Map *map) {
	// An unknown map leaves place and position as they were.
	if (!map) return;
	Move().DestinationID = Move().StartPlaceID = map->id();
	Move().Position_x = AsText(map->coordinate_x());
	Move().Position_y = AsText(map->coordinate_y());
}

void HeroTravel::IntoMap(int SceneID) {
	// Asked before MapID changes, since leaving home counts as much as coming home.
	bool otherAir =
	    HeroMoveState::IsSurvivalMap(SceneID) || HeroMoveState::IsHome(SceneID) || HeroMoveState::IsHome(Move().MapID);
	if (HeroMoveState::IsSurvivalMap(SceneID))
		EnterAt(CSV::survive_instance_def::Find(SceneID));
	else if (SceneID != 100)
		EnterAt(CSV::instance_def::Find(SceneID));
	// EquipArray is asked once before and once after MapID changes, so that ChangeSet gets the set
	// of the old map first and that of the new one second. Moving either call across the change
	// would mix them up.
	EquipSet &worn = HeroInfo::EquipArray();
	Move().OldMapID = Move().MapID;
	Move().MapID = SceneID;
	WornTime::ChangeSet(worn, HeroInfo::EquipArray());
	Move().IntoMapTime = AsText(PlayerData::GetWorldInfo()->TheWorldTimeLong);
	// Needs the new MapID, which decides between the temperature at home and outside.
	if (otherAir) Hero::GetTemState();
}
