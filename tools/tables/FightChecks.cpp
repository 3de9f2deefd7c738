/*
 * Checks fight rows by rules that tie several columns together. Run chooses the check by the
 * table's name, RowChecks judges the plain values taken from the JSON, and each fault goes to the
 * caller's complain with row id and column.
 */
#include "tools/tables/FightChecks.h"

#include "engine/base/Texts.h"
#include "game/fight/engine/RowChecks.h"

namespace FightChecks {

static void CheckSkills(const std::vector<const Json *> &rows, const Complain &complain) {
	constexpr int AlwaysOn = 2;
	std::map<int, RowChecks::SkillFacts> skills;
	for (const Json *given : rows) {
		const Json &row = *given;
		// FaultySkills gets all skills at once, so they are gathered first. If an id comes twice,
		// the later row replaces the earlier one, parameters included.
		RowChecks::SkillFacts &skill = skills[row["id"].Int()];
		skill = {row["effect_id"].Int(), row["is_overlay"].Int() == AlwaysOn, {}, row["expand_passivity_id"].Int()};
		for (const Json &parameter : row["effect_para"].Elements()) skill.parameters.push_back(parameter.Float());
	}
	for (const auto &fault : RowChecks::FaultySkills(skills)) complain(fault.id, fault.column, fault.text);
}

static void CheckLineUp(const Json &row, const Complain &complain) {
	constexpr int Columns = 5;
	for (int number = 1; number <= Columns; number++) {
		std::string line = Format("line_{0}_", number), location = line + "monster_location";
		const Json &monsters = row[line + "monster"];
		RowChecks::Column column;
		for (size_t slot = 0; slot < monsters.Size(); slot++) {
			// 0 marks an empty slot, which takes no place in the column. Faults count the slots
			// from 1.
			if (monsters[slot].Int() == 0) continue;
			if (const char *fault = column.Place(row[location][slot].Int(), row[line + "grid"][slot].Int()))
				complain(row["id"].Int(), location, Format("monster {0} {1}", slot + 1, fault));
		}
	}
}

void Run(std::string_view table, const std::vector<const Json *> &rows, const Complain &complain) {
	if (table == "group_skill_passivity_def") CheckSkills(rows, complain);
	if (table == "group_monster_gather")
		for (const Json *row : rows) CheckLineUp(*row, complain);
}

} // namespace FightChecks
