/*
 * Goes through the event table in its order and returns the first row for this way whose season,
 * weather and time rolls all succeed and whose condition holds, or 0 if there is none.
 */
#include "game/world/worldmap/travel/MoveEventModule.h"

#include "engine/base/Random.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/scenes/EventDispCondition.h"
#include "tables/instance_event_def.h"

/// A chance that the list does not have is none.
static bool Rolls(CSV::Ints chances, int index) { return Random::Range(1, 10000) < chances[index]; }

int MoveEventModule::GetMoveEventID(int SceneID) {
	constexpr int AnyScene = 1, OnTheWay = 1, FirstSeason = 51, FirstWeather = 55;
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	// The IDs become list indices by taking off 51 and 55, so smaller ones must not get through.
	if (world.SeasonID < FirstSeason || world.WeatherID < FirstWeather) return 0;
	for (auto &row : CSV::instance_event_def::ms_table) {
		if (row.event_happen_type() != OnTheWay || (row.instance_id() != SceneID && row.instance_id() != AnyScene))
			continue;
		if (!Rolls(row.rand_season(), world.SeasonID - FirstSeason) ||
		    !Rolls(row.rand_weather(), world.WeatherID - FirstWeather) || !Rolls(row.rand_time(), world.TimeInterval) ||
		    !EventDispCondition::EventIsDisp(row))
			continue;
		// A spared mishap ends the draw with 0; later rows do not get their turn instead.
		bool isSpared = row.event_type() == Mishap && FileSaveData::Me->GProperty.functionAccess.Chick;
		return isSpared ? 0 : row.id();
	}
	return 0;
}
