// What the buffs of the day do in formation fights.

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/Daily_buff_def.h"
#include "tables/role_attribute_def.h"

#include <algorithm>

using namespace DailyBuff;

namespace {

// Has to match Effect::Skill in DailyBuffModule.cpp, since both are compared with effect_type.
constexpr int SkillEffect = 2;
// The first two are not ids of the attribute table's loop but stand for the summed attack and
// defence; WithoutBuffs sends them to functions of their own.
constexpr int AllAttacks = 100, AllDefences = 101, Health = 1;

/// Calls back with each skill that a buff gives, and the place of that effect in its row.
template<class Do> void ForSkills(const std::vector<int> &buffs, Do &&act) {
	for (int id : buffs) {
		auto *row = CSV::Daily_buff_def::Find(id);
		// An unknown buff is passed over. The other columns of the row are read at the same index
		// i, so they must be as long as effect_type.
		for (int i = 0; row && i < row->effect_type().size(); i++)
			if (row->effect_type()[i] == SkillEffect) act(*row, i);
	}
}

// A hero's values come from Hero, a pet's from its Pet or from the unit itself. Other kinds of
// unit give 0, which InitUnitDailyBuff then leaves out.
float WithoutBuffs(const NewFightData &data, const FightUnit &unit, int attribute) {
	if (unit.UnitType == UnitTypes::Hero)
		return attribute == AllDefences  ? Hero::GetHeroDefend(false)
		       : attribute == AllAttacks ? Hero::GetHeroAtt(false)
		                                 : Hero::GetHeroAttrib(attribute, false);
	if (unit.UnitType != UnitTypes::Pet) return 0;
	// A pet whose index is not in UnitList has no Pet to ask, so its value is read from the text
	// the unit carries, or is 0 when there is none.
	if (unit.UnitIndex < 0 || unit.UnitIndex >= int(data.UnitList.size())) {
		const std::string *value = unit.AttribDic.Find(AsText(attribute));
		return value ? ToFloat(*value) : 0;
	}
	Pet &pet = *data.UnitList[unit.UnitIndex];
	return attribute == AllDefences  ? PetData::GetPetDefend(pet, false)
	       : attribute == AllAttacks ? PetData::GetPetAtt(pet, false)
	                                 : PetData::GetBaseAttrib(pet, attribute, false);
}

} // namespace

void DailyBuffModule::InitUnitDailyBuff(NewFightData &data) {
	// The fight gets its own copy, so buffs that end or change later do not alter this list.
	data.PlayerDailyBuffIDs = Instance->buffIdList;
	Instance->AddDailyBuffProvideSkills(data);
	ForUnits(data.HeroSquareDic, [&](FightUnit &unit) {
		DailyBuffFightData &buffs = unit.dailyBuffFightData;
		buffs.DailyDay = TimeFormat::GetNowDay();
		// Values are written only when above 0, so without clearing, an old value could outlive
		// the attribute that gave it.
		buffs.AttribNoDailyBuffDic.Clear();
		for (auto &row : CSV::role_attribute_def::ms_table) {
			int id = row.id();
			if (id == 2 || id == 3 || (id >= 26 && id <= 33)) continue; // those mean nothing in a fight
			if (float value = WithoutBuffs(data, unit, id); value > 0)
				buffs.AttribNoDailyBuffDic[AsText(id)] = AsText(value);
		}
	});
}

void DailyBuffModule::AddDailyBuffProvideSkills(NewFightData &data) const {
	// First the skills that go by kind of unit: a unit gets those aimed at its own type or at
	// everybody. The same skill from two buffs is added twice.
	ForUnits(data.HeroSquareDic, [&](FightUnit &unit) {
		auto &skills = unit.dailyBuffFightData.DailyBuffProvideSkillSets;
		skills.clear();
		ForSkills(buffIdList, [&](auto &row, int i) {
			int target = row.point_to_object()[i];
			if (target == unit.UnitType || target == Everybody) skills.push_back(row.para1()[i]);
		});
	});
	// A second pass, because the first one clears the list of each unit and would wipe what is
	// added here. It also picks the targets once for the whole board, not once per unit.
	ForSkills(buffIdList, [&](auto &row, int i) {
		if (row.point_to_object()[i] != Chosen) return;
		for (FightUnit *unit : GetBuffTarget(data, row.point_to_object_para1()[i], row.point_to_object_para2()[i],
		                                     row.point_to_object_para3()[i]))
			unit->dailyBuffFightData.DailyBuffProvideSkillSets.push_back(row.para1()[i]);
	});
}

/// The player's units of a column, 0 for all: the first so many (0 for all) by attack (1 the strongest first, 2 the
/// weakest), defence (3, 4) or health (5, 6), or any. The fight's own lists keep their order.
DailyBuffModule::Units DailyBuffModule::GetBuffTarget(NewFightData &data, int column, int order, int count) {
	constexpr int Attributes[] = {AllAttacks, AllDefences, Health};
	Units units;
	// Columns count from 1 in the table and from 0 in the fight: 1 becomes 0 and 5 becomes 4.
	// Anything higher is also taken as 4.
	int only = std::clamp(column - 1, 0, 4);
	for (auto &[number, line] : data.HeroSquareDic)
		if (column == 0 || number == only)
			for (auto &unit : line) units.push_back(unit.get());
	// With no limit, or fewer units than asked for, all are returned in board order and neither
	// ranked nor shuffled.
	if (count == 0 || int(units.size()) < count) return units;
	if (order >= 1 && order <= 6) {
		std::vector<std::pair<float, FightUnit *>> ranked;
		for (FightUnit *unit : units) {
			// Orders go in pairs: 1 and 2 give index 0, attack; 3 and 4 index 1, defence; 5 and 6
			// index 2, health.
			float value = NewFightTypeModule::GetUnitAttrib(data, *unit, Attributes[(order - 1) / 2]);
			// Odd orders want the strongest first, so the value is negated for the ascending sort:
			// 300 and 500 become -300 and -500, and 500 leads. Equal units keep their board order.
			ranked.emplace_back(order % 2 ? -value : value, unit);
		}
		std::ranges::stable_sort(ranked, {}, [](auto &one) { return one.first; });
		for (size_t i = 0; i < units.size(); i++) units[i] = ranked[i].second;
	} else {
		// Shuffles from the end, swapping each unit with one at or before it. This relies on Range
		// leaving out its upper end.
		for (int i = int(units.size()) - 1; i > 0; i--) std::swap(units[i], units[RandomUtil::Range(0, i + 1)]);
	}
	units.resize(count);
	return units;
}
