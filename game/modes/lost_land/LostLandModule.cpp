#include "game/modes/lost_land/LostLandModule.h"

#include "engine/base/Texts.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/save/PlayerData.h"
#include "tables/lostland_map_def.h"

int LostLandModule::GetResourceValueLimit() {
	constexpr int Capacity = 9; ///< an effect
	const LostLandInfo &land = *PlayerData::Me->ThisLostLandInfo;
	auto *map = CSV::lostland_map_def::Find(land.MapID);
	if (!map) return 0;
	float share = CommonEffectModule::GetAllEffectAddPara(Capacity, land.MapID, 0) +
	              float(land.AddResourceValueLimit + 100) / 100;
	return Truncate(CommonEffectModule::GetAllEffectAddNum(Capacity, land.MapID, 0) +
	                share * float(map->materials_limit()));
}
