/*
 * Gives LineRoom what is particular to equipment: its texts, its kind and its list of lines, each
 * with the number of pieces owned. Lines reads the table, the backpack and the hero's gear anew on
 * each call, so the numbers follow what was fed or put on.
 */
#include "game/home/strengthen/rooms/EquipNurturesPanel.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropInfo.h"
#include "game/items/PropType.h"
#include "game/units/HeroInfo.h"
#include "tables/equipment_strengthen_def.h"

#include <algorithm>

COMPONENT_NAME(EquipNurturesPanel)

namespace {

enum { FirstGearTab = 761, FirstGearHint = 772 };

} // namespace

StrengthenRoom::Manner EquipNurturesPanel::Ways() const {
	return {Words::Strengthening, FirstGearHint, "钻石强化装备"};
}
int EquipNurturesPanel::Kind() const { return StrengthenKind::Equipment; }
// LineRoom adds the tab's number less one, so tab 3 reads text 763.
int EquipNurturesPanel::FirstTabText() const { return FirstGearTab; }

std::vector<LineRoom::Line> EquipNurturesPanel::Lines() const {
	std::vector<Line> lines;
	for (const auto &row : CSV::equipment_strengthen_def::ms_table) {
		if (row.is_disp() != 1) continue;
		int owned = 0;
		// A line can cover several equipment IDs; its number is the sum over them.
		for (int id : row.equipment_id())
			owned += BackpackModule::GetPropNum(PropType::Equipment, id) +
			         int(std::ranges::count(HeroInfo::EquipArray(), id, &PropInfo::ID)); // what he wears is his, too
		lines.push_back({row.id(), row.tabs_type(), DescFormat::GetDesc(row.name()),
		                 LoadSprite::GetequipmentByResId(row.res_id()), owned, row.mall_function_id()});
	}
	return lines;
}
