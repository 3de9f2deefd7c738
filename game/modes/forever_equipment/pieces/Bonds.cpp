/*
 * Adds up the stars of the worn pieces by element and compares the totals with what each bond asks
 * for. All checks end in IsActive, which fills a cache of totals as it goes, so that a pass
 * through many bonds sums each element once. ValueOf turns a bond's row into an effect entry, and
 * CommonEffectModule decides how much of it answers a query.
 */
#include "game/modes/forever_equipment/pieces/Bonds.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/save/GameInfoData.h"
#include "tables/forever_equipment_def.h"
#include "tables/forever_equipment_fetters_def.h"
#include "tables/forever_equipment_fetters_list.h"

#include <algorithm>

std::string Bonds::GetElementName(int type) {
	// Element 1 is word 1841 and element 5 is word 1845; other numbers give an empty name.
	constexpr int BeforeFirst = 1840;
	return type >= 1 && type <= Elements ? Word(BeforeFirst + type) : "";
}

int Bonds::GetEquipElementNum(const ForeverEquipInfo &piece, int type) {
	auto *row = CSV::forever_equipment_def::Find(piece.ID);
	// The count is only a test for presence: an element that the row lists twice still adds the
	// stars once.
	return row && std::ranges::count(row->element_ids(), type) ? piece.AddStar : 0;
}

int Bonds::GetAllEquipElementNum(int type) {
	int sum = 0;
	for (auto &[place, piece] : GameInfoData::Me->foreverEquipSystem->ForeverEquipRailDic)
		sum += GetEquipElementNum(*piece, type);
	return sum;
}

// The elements and the numbers they need are parallel lists. A bond that needs 3 of element 1 and
// 2 of element 2 fails at the second when the totals are 4 and 1. A bond without elements counts
// as active.
static bool IsActive(const CSV::forever_equipment_fetters_def &bond, Bonds::ElementNums &known) {
	for (int i = 0; i < bond.fetters_equips_elements().size(); i++) {
		int element = bond.fetters_equips_elements()[i];
		// The sum is taken only when the element is new to the cache. The totals hold just as long
		// as the worn pieces stay the same, so a cache must not outlive a change of gear.
		auto [total, isNew] = known.try_emplace(element, 0);
		if (isNew) total->second = Bonds::GetAllEquipElementNum(element);
		if (total->second < bond.fetters_elements_num()[i]) return false;
	}
	return true;
}

bool Bonds::BondIsActivate(int BondID, ElementNums &elementNumCacheDic) {
	auto *bond = CSV::forever_equipment_fetters_def::Get(BondID);
	return bond && IsActive(*bond, elementNumCacheDic);
}

bool Bonds::BondIsActivate(int BondID) {
	ElementNums known;
	return BondIsActivate(BondID, known);
}

int Bonds::GetBondListProgress(int BondListID) {
	auto *list = CSV::forever_equipment_fetters_list::Get(BondListID);
	if (!list) return 0;
	ElementNums known;
	return int(std::ranges::count_if(list->fetters_ids(), [&](int id) { return BondIsActivate(id, known); }));
}

static float ValueOf(const CSV::forever_equipment_fetters_def &bond, const CommonEffectModule::EventPara &query) {
	CommonEffectModule::TabPara entry{float(bond.fetters_effect_type()), float(bond.is_percent()),
	                                  float(bond.fetters_effect_para1()), float(bond.fetters_effect_para2()),
	                                  float(bond.fetters_effect_para3())};
	return CommonEffectModule::GetEffectAdd(entry, query);
}

float Bonds::ForeverEquipBondAdd(int effectType, int para1, int para2, int IsPercent) {
	ElementNums known;
	float sum = 0;
	for (const CSV::forever_equipment_fetters_def &bond : CSV::forever_equipment_fetters_def::ms_table) {
		if (bond.fetters_effect_type() != effectType) continue;
		float value = ValueOf(bond, {effectType, IsPercent, para1, para2});
		// The value is tested first, which spares the element count for bonds that would add
		// nothing. Values of 0 or less are left out.
		if (value > 0 && IsActive(bond, known)) sum += value;
	}
	return sum;
}

// Unlike ForeverEquipBondAdd, this does not compare the effect type itself; the query carries it
// to GetEffectAdd.
float Bonds::GetEquipBondAdd(int BondID, int effectType, int para1, int para2, int IsPercent) {
	auto *bond = CSV::forever_equipment_fetters_def::Find(BondID);
	return bond ? ValueOf(*bond, {effectType, IsPercent, para1, para2}) : 0;
}

std::string Bonds::NeedsOf(int BondID) {
	std::string text;
	auto *bond = CSV::forever_equipment_fetters_def::Get(BondID);
	// An unknown bond gives an empty text, and elements with a needed number of 0 are skipped.
	for (int i = 0; bond && i < bond->fetters_equips_elements().size(); i++)
		if (int count = bond->fetters_elements_num()[i])
			text += GetElementName(bond->fetters_equips_elements()[i]) + " + " + AsText(count) + "  ";
	return text;
}
