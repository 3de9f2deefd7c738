/*
 * Works out how good a helper is at each of twelve abilities, numbered from 1, and sums them up.
 * Ability reads the table column for a number, for helpers and pieces alike. GetHandyManAttrib
 * adds training and worn pieces to it, and the total of a project's scientists is built on that.
 */
#include "game/modes/handymen/roster/HandymanAbilities.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/modes/handymen/roster/Roster.h"
#include "tables/partner_def.h"
#include "tables/partner_equipment_def.h"
#include "tables/science_city_def.h"

#include <algorithm>

static constexpr int Abilities = 12, MostOfOne = 10000;

// Serves both tables, as their columns have the same names. The order here is the numbering of the
// abilities and must match the names in GetAttribDesc. A missing row or an unknown number gives 0.
template<class Row> static int Ability(const Row *row, int id) {
	static constexpr int (Row::*columns[])()
	    const = {&Row::log,     &Row::dig,     &Row::collect, &Row::probe,     &Row::research,  &Row::fight,
	             &Row::physics, &Row::biology, &Row::math,    &Row::geography, &Row::chemistry, &Row::astronomy};
	return row && id >= 1 && id <= Abilities ? (row->*columns[id - 1])() : 0;
}

template<class Of> static int Sum(Of ability) {
	int sum = 0;
	for (int id = 1; id <= Abilities; id++) sum += ability(id);
	return sum;
}

int HandymanAbilities::GetHandyManTabAttrib(int handymanID, int AttribID) {
	return Ability(CSV::partner_def::Find(handymanID), AttribID);
}

int HandymanAbilities::GetHandyManTabAttrib(const Handyman &handyman, int AttribID) {
	return GetHandyManTabAttrib(handyman.ID, AttribID);
}

int HandymanAbilities::GetHandyManEquipAttrib(int EquipID, int AttribID) {
	return Ability(CSV::partner_equipment_def::Find(EquipID), AttribID);
}

int HandymanAbilities::GetHandyManAttrib(const Handyman &handyman, int Attrib) {
	int64_t value = GetHandyManTabAttrib(handyman, Attrib);
	auto *rules = CSV::science_city_def::Find(1);
	// Training raises only the table's value, so it comes before the pieces. With 200, an increase
	// of 0.25 and level 2 it adds 100; a piece of 30 then makes 330.
	if (auto *lv = rules ? handyman.StudyDic.Find(AsText(Attrib)) : nullptr)
		value += Truncate(rules->train_increase() * float(value * *lv));
	for (int piece : handyman.EquipList) value += GetHandyManEquipAttrib(piece, Attrib);
	// Summed in 64 bits and capped at 10000 before it becomes an int.
	return int(std::min<int64_t>(value, MostOfOne));
}

int HandymanAbilities::GetHandyManComprehensiveQuality(const Handyman &handyman) {
	return Sum([&](int id) { return GetHandyManAttrib(handyman, id); });
}

// Knows only the helper's number, so training and pieces are left out, unlike above.
int HandymanAbilities::GetHandyManComprehensiveQuality(int handymanID) {
	return Sum([&](int id) { return GetHandyManTabAttrib(handymanID, id); });
}

int HandymanAbilities::GetEquipComprehensiveQuality(int EquipID) {
	return Sum([&](int id) { return GetHandyManEquipAttrib(EquipID, id); });
}

std::string HandymanAbilities::GetAttribDesc(int ID) {
	static constexpr int names[] = {1515, 1516, 1517, 1518, 1519, 1538, 2014, 2015, 2016, 2017, 2018, 2019};
	return ID >= 1 && ID <= Abilities ? Word(names[ID - 1]) : "";
}

std::string HandymanAbilities::GetHandyManTypeDesc(int ID) {
	static constexpr int trades[] = {1504, 2134, 2135, 2136, 2137, 2138, 2139};
	auto *row = CSV::partner_def::Find(ID);
	// A negative type becomes huge as size_t and gives no text, like one beyond the list.
	return row && size_t(row->type()) < std::size(trades) ? Word(trades[row->type()]) : "";
}

float HandymanAbilities::GetScienceHandymanAttrib(int projectType, int AttribID) {
	float sum = 0;
	// projectType is compared with the places in the list that PlaceHandyMan stores. A scientist
	// in two projects counts in full for both.
	for (auto &[id, handyman] : Roster())
		if (handyman->OtherUserType == AtResearch && Util::ArrayContain(handyman->OtherUserPara2, projectType))
			sum += float(GetHandyManAttrib(*handyman, AttribID));
	return sum;
}
