#include "game/home/invasion/HomeInvasionModule.h"

#include "engine/base/Texts.h"
#include "game/app/TimeFormat.h"
#include "game/app/Util.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/save/PlayerData.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_map.h"

int HomeInvasionModule::LvMaxStar(int lv) {
	int stars = 5;
	while (stars > 0 &&
	       !Util::ArrayContain(PlayerData::Me->homeInvasion->ScoringStarList, Format("{0}_{1}", lv, stars)))
		stars--;
	return stars;
}

template<class Counts> static int Exploration(int MapID, Counts counts) {
	int sum = 0;
	if (auto *map = CSV::animal_attack_map::Find(MapID))
		for (int id : map->level_id())
			if (auto *level = counts(id) ? CSV::animal_attack_level::Find(id) : nullptr)
				sum += level->level_exploration();
	return sum;
}

int HomeInvasionModule::GetHomeExploreVaule(int MapID) {
	return Exploration(MapID,
	                   [](int level) { return Util::ArrayContain(PlayerData::Me->homeInvasion->PassLvList, level); });
}

int HomeInvasionModule::GetMapMaxValue(int MapID) {
	return Exploration(MapID, [](int) { return true; });
}

double HomeInvasionModule::GetNextInvationTime() {
	constexpr int Hour = 3600;
	HomeInvasionInfo &invasion = *PlayerData::Me->homeInvasion;
	double now = TimeFormat::GetNowSecondsTime();
	if (now < invasion.InitTime) invasion.InitTime = now; // the clock was set back
	return invasion.InvasionCDTime * Hour - (now - invasion.InitTime);
}
