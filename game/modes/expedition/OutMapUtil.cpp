/*
 * Works out what an expedition map allows and costs, from its row in survive_instance_def and the
 * running state in OutMapSystem. A defeat changes that state: MaterialLoss reduces the bag's own
 * records and returns separate ones with the amounts taken. The tent search only reads the state.
 */
#include "game/modes/expedition/OutMapUtil.h"

#include "game/fight/encounters/rules/Chance.h"
#include "game/items/ItemProtection.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/FileSaveData.h"
#include "game/world/scenes/EventDispCondition.h"
#include "tables/survive_instance_def.h"

#include <algorithm>
#include <cmath>

bool OutMapUtil::IsHaveMapUnLock() {
	return std::ranges::any_of(CSV::survive_instance_def::ms_table, [](const auto &map) {
		return EventDispCondition::ConditionIsFinish(
		    map.disp_condition(), map.disp_condition_para1(), map.disp_condition_para2(), map.disp_condition_para3(),
		    map.disp_condition_para4(), map.disp_condition_para5(), map.disp_condition_type());
	});
}

int OutMapUtil::GetDayMaxIntoTimes(int mapID) {
	auto *map = CSV::survive_instance_def::Find(mapID);
	if (!map) return 1;
	// A count below 1 passes unchanged, so -1 stays without limit and 0 stays 0; otherwise 3 with
	// an IsBuyVIP of 1 gives 4.
	return map->enter_count() < 1 ? map->enter_count() : map->enter_count() + FileSaveData::Me->GProperty.Vip.IsBuyVIP;
}

Records<PropInfo> OutMapUtil::MaterialLoss(int mapID) {
	Records<PropInfo> lost;
	auto *map = CSV::survive_instance_def::Get(mapID);
	if (!map) return lost;
	for (const auto &prop : OutMapSystem::Instance->outBackpack.propList) {
		// Counted before the roll, so things early in the bag use up the limit first.
		if (int(lost.size()) >= map->defeat_lost_limit()) break;
		if (!ItemProtection::CanBeLost(prop->Type, prop->ID) || !WinsRoll(map->defeat_lost_rand())) continue;
		float most = map->defeat_lost_para() * float(prop->Num);
		// With a share of 0.5 and 10 pieces the range is 2.5 to 5, cut to a whole number. A single
		// piece comes to 0, yet is still listed and counts towards the limit.
		int count = std::clamp(Truncate(Random::Range(most * 0.5f, most)), 0, std::max(prop->Num, 0));
		prop->Num -= count;
		lost.push_back(std::make_shared<PropInfo>(PropInfo{.ID = prop->ID, .Type = prop->Type, .Num = count}));
	}
	return lost;
}

std::shared_ptr<OutMapBuildData> OutMapUtil::GetNearTent() {
	constexpr int Tent = 2; // a type of buildings
	Coordinate player = Coordinate::Read(OutMapSystem::Instance->playerData.BoxPosition);
	std::shared_ptr<OutMapBuildData> nearest;
	double least = 0;
	for (const auto &build : OutMapSystem::Instance->outMapBuildDatas) {
		if (build->IsDestory || build->GetBuildType() != Tent) continue;
		double way = std::hypot(build->PlaceBoxX - player.x, build->PlaceBoxY - player.y);
		if (nearest && way >= least) continue;
		nearest = build;
		least = way;
	}
	return nearest;
}
