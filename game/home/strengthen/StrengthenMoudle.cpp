/*
 * Looks up how far a line of equipment, a line of pets or the home has been strengthened, and
 * works out its limits. The records belong to the present game, in one map for each type, keyed by
 * the ID as text; the limits of equipment and pets add bought rights to a table row. CapsOf
 * gathers level and grade limits together, the two getters each take one of them, and the
 * correction for pets uses both.
 */
#include "game/home/strengthen/StrengthenMoudle.h"

#include "engine/base/Texts.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "tables/equipment_strengthen_def.h"
#include "tables/pet_strengthen_def.h"
#include "tables/role_def.h"

#include <algorithm>

namespace {

struct Caps {
	int level = 0, grade = 0;
};

/// Those of a line's row, and what was bought for its tab.
template<class Row> Caps LineCaps(const Row *row, std::initializer_list<Caps> boughtByTab) {
	// Tabs count from 1 and the list from 0, so tab 2 takes the second entry. A missing row or a
	// tab beyond the list gives limits of 0.
	if (!row || row->tabs_type() < 1 || row->tabs_type() > int(boughtByTab.size())) return {};
	Caps bought = boughtByTab.begin()[row->tabs_type() - 1];
	// A row with 60 levels and 3 grades, and 20 and 1 bought for its tab, gives 80 and 4.
	return {row->strengthen_lv_max() + bought.level, row->strengthen_grade_max() + bought.grade};
}

template<class Row> float LineShare(const Row *row, std::initializer_list<std::string_view> boughtByTab) {
	if (!row || row->tabs_type() < 1 || row->tabs_type() > int(boughtByTab.size())) return 0;
	// The rights hold the share as text, so "0.2" becomes 0.2.
	return ToFloat(boughtByTab.begin()[row->tabs_type() - 1]);
}

Caps CapsOf(int type, int ID) {
	const FunctionAccess &rights = FileSaveData::Me->GProperty.functionAccess;
	if (type == StrengthenKind::Equipment)
		return LineCaps(CSV::equipment_strengthen_def::Get(ID),
		                {{rights.AddEquipType_1_LvLimit, rights.AddEquipType_1_AdvanceLimit},
		                 {rights.AddEquipType_2_LvLimit, rights.AddEquipType_2_AdvanceLimit},
		                 {rights.AddEquipType_3_LvLimit, rights.AddEquipType_3_AdvanceLimit},
		                 {rights.AddEquipType_4_LvLimit, rights.AddEquipType_4_AdvanceLimit}});
	if (type == StrengthenKind::Pet)
		return LineCaps(CSV::pet_strengthen_def::Get(ID),
		                {{rights.AddPetType_1_LvLimit, rights.AddPetType_1_AdvanceLimit},
		                 {rights.AddPetType_2_LvLimit, rights.AddPetType_2_AdvanceLimit},
		                 {rights.AddPetType_3_LvLimit, rights.AddPetType_3_AdvanceLimit}});
	// The home takes its limits from the hero's role, with nothing bought added. A type outside
	// the three ends here with a null role and gets 0 for both.
	auto *role = type == StrengthenKind::Home ? CSV::role_def::Get(PlayerData::GetHero()->ID) : nullptr;
	return role ? Caps{role->home_strengthen_lv_max(), role->home_strengthen_grade_max()} : Caps{};
}

} // namespace

StrengthenAttrib *StrengthenMoudle::GetStrengthenAttrib(int type, int ID) {
	GameStrengthenInfo &all = *PlayerData::Me->GStregthen;
	if (type < StrengthenKind::Equipment || type > StrengthenKind::Home) return nullptr;
	auto &records = type == StrengthenKind::Equipment ? all.EquipStrengthenInfo
	                : type == StrengthenKind::Pet     ? all.PetStrengthenInfo
	                                                  : all.BuildStrengthenInfo;
	// Indexing adds an empty entry for an ID not seen before, and the next line fills it. So
	// merely asking for a record puts one among the game's records.
	auto &record = records[AsText(ID)];
	if (!record) record = std::make_shared<StrengthenAttrib>(StrengthenAttrib{.ID = ID});
	return record.get();
}

int StrengthenMoudle::GetStrengthenLvMax(int type, int ID) { return CapsOf(type, ID).level; }
int StrengthenMoudle::GetAdvancedLvMax(int type, int ID) { return CapsOf(type, ID).grade; }

float StrengthenMoudle::GetDamageShare(int type, int ID) {
	const FunctionAccess &rights = FileSaveData::Me->GProperty.functionAccess;
	if (type == StrengthenKind::Equipment)
		return LineShare(CSV::equipment_strengthen_def::Find(ID),
		                 {rights.AddEquipType_1_Damage, rights.AddEquipType_2_Damage, rights.AddEquipType_3_Damage,
		                  rights.AddEquipType_4_Damage});
	if (type == StrengthenKind::Pet)
		return LineShare(CSV::pet_strengthen_def::Find(ID),
		                 {rights.AddPetType_1_Damage, rights.AddPetType_2_Damage, rights.AddPetType_3_Damage});
	return 0;
}

int StrengthenMoudle::GetBuildProtection() {
	// Looks without making a record, unlike GetStrengthenAttrib; a home that has none counts as
	// grade 0.
	auto *home = PlayerData::Me->GStregthen->BuildStrengthenInfo.Find(AsText(TheHome));
	return home ? (*home)->AdvancedLv : 0;
}

void StrengthenMoudle::CorrectStrengthenAndAdvanced(int type) {
	if (type != StrengthenKind::Pet) return;
	for (const auto &line : CSV::pet_strengthen_def::ms_table) {
		// The type is Pet here, so the pointer is not null.
		StrengthenAttrib &reached = *GetStrengthenAttrib(type, line.id());
		Caps caps = CapsOf(type, line.id());
		// Values only go down: level 75 under a cap of 60 becomes 60, level 40 stays.
		reached.AdvancedLv = std::min(reached.AdvancedLv, caps.grade);
		reached.StrengthenLv = std::min(reached.StrengthenLv, caps.level);
	}
}
