#include "game/home/invasion/DefendBuildModule.h"

#include "engine/base/Texts.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/strengthen/Curves.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "tables/building_def.h"

#include <algorithm>

namespace {

enum Effects { AttributeOfType = 17, ExplosionRange = 20, AttributeOfBuilding = 21 };

} // namespace

float DefendBuildModule::GetDefendBuildAttrib(int BuildID, int AttribID) {
	auto *row = CSV::building_def::Get(BuildID);
	if (!row) return 0;
	auto both = [&](auto effect) {
		return effect(AttributeOfType, row->building_type(), AttribID) + effect(AttributeOfBuilding, BuildID, AttribID);
	};
	float own = Attributes::Column(*row, AttribID) + GetHomeAdvanceAttrib(BuildID, AttribID);
	return (own + both(CommonEffectModule::GetAllEffectAddNum)) * (1 + both(CommonEffectModule::GetAllEffectAddPara));
}

float DefendBuildModule::GetHomeAdvanceAttrib(int BuildID, int AttribID) {
	auto *row = CSV::building_def::Get(BuildID);
	if (!row) return 0;
	Curves byGrade{row->strengthen_attribute_grade_value1(), row->strengthen_attribute_grade_value2(),
	               row->strengthen_attribute_grade_value3()};
	for (int i = 0; i < row->strengthen_attribute_id().size(); i++)
		if (row->strengthen_attribute_id()[i] == AttribID)
			return byGrade.FromFirst(i, StrengthenMoudle::GetBuildProtection());
	return 0;
}

float DefendBuildModule::GetExplosionRangeAdd(int buildID) {
	return CommonEffectModule::GetAllEffectAddNum(ExplosionRange, buildID, 0);
}

int DefendBuildModule::GetBuildNum(int mapID, int buildID) {
	auto *builds = PlayerData::Me->DefenseBuildDic.Find(AsText(mapID));
	if (!builds) return 0;
	return int(std::ranges::count(*builds, buildID, [](auto &build) { return build->ID; }));
}
