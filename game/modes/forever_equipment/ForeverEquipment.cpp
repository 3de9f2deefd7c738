/*
 * Makes new pieces of lasting gear from rows of the drop table.
 */
#include "game/modes/forever_equipment/ForeverEquipment.h"

#include "tables/forever_equipment_drop_def.h"

std::shared_ptr<ForeverEquipInfo> ForeverEquipment::CreatForeverEquip(int DropTabID) {
	auto *drop = CSV::forever_equipment_drop_def::Get(DropTabID);
	// Callers have to expect null for an unknown row. Otherwise Num and IsUse keep their defaults,
	// so the result is one piece that is not worn.
	if (!drop) return nullptr;
	return std::make_shared<ForeverEquipInfo>(ForeverEquipInfo{.ID = drop->name_id(),
	                                                           .AddStar = drop->initial_star(),
	                                                           .Lv = drop->initial_lv(),
	                                                           .Advance = drop->initial_grade()});
}
