/*
 * Turns the rows of the skill table into Skill objects and hands them out by id. The first
 * Skill::Find, and the first after a change of either table, builds an Edition: it reads the rows,
 * drops those that RowChecks faults, and then ties follow-ups to their leaders. Pointers to skills
 * outlive later editions, because a deque does not move its elements when it grows at the end.
 */
#include "game/fight/engine/skills/Skill.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/engine/RowChecks.h"
#include "tables/group_skill_effect_def.h"
#include "tables/group_skill_passivity_def.h"

#include <algorithm>
#include <deque>
#include <optional>

namespace {

using Row = CSV::group_skill_passivity_def;

void LeaveOut(int id, std::string_view reason) { ReportOnce(Format("Skill {0} is left out: {1}", id, reason)); }

// The length of object_camp sets the number of target groups, and Read indexes the other lists by
// it, so a shorter one would be read past its end. Longer lists pass.
bool HasWholeLists(const Row &row) {
	for (CSV::Ints list : {row.object_select_type(), row.object_select_type_para1(), row.object_select_type_para2(),
	                       row.object_position(), row.object_position_para1(), row.object_position_para2()})
		if (list.size() < row.object_camp().size()) return false;
	return row.skill_invalid_id().size() >= row.skill_invalid_type().size();
}

/// Small enough to be added to a round or a column.
int Tamed(int number) { return std::clamp(number, -1000000, 1000000); }

std::optional<Skill> Read(const Row &row) {
	auto *effect = CSV::group_skill_effect_def::Find(row.effect_id());
	if (!effect || !HasWholeLists(row)) {
		LeaveOut(row.id(), effect ? "a list is too short" : "its effect has no row");
		return {};
	}
	Skill skill{.row = &row,
	            .effectRow = effect,
	            .id = row.id(),
	            .effect = effect->id(),
	            .kind = effect->type(),
	            .subKind = effect->type_para(),
	            .overlay = row.is_overlay(),
	            .percent = row.is_percent(),
	            .start = row.trigger_start(),
	            .startPara = Tamed(row.trigger_start_para()),
	            .duration = Tamed(row.trigger_still_time_para()),
	            .occasion = {row.attack_trigger_start(), row.attack_trigger_start_para()},
	            .parameters = row.effect_para()};
	for (int i = 0; i < row.object_camp().size(); i++)
		skill.groups.push_back({row.object_camp()[i], row.object_select_type()[i], row.object_select_type_para1()[i],
		                        row.object_select_type_para2()[i], row.object_position()[i],
		                        Tamed(row.object_position_para1()[i]), row.object_position_para2()[i]});
	return skill;
}

/// The skills of the tables as they are now, each at the place of its row.
class Edition {
public:
	Edition() {
		std::map<int, RowChecks::SkillFacts> facts;
		for (const Row &row : Row::ms_table) {
			// A row that Read refuses still takes an empty place, so that row - first stays the
			// right index into skills.
			skills.push_back(Read(row));
			// Facts are gathered for refused rows too, so that FaultySkills judges the whole
			// table.
			facts[row.id()] = {row.effect_id(), row.is_overlay() == Skill::AlwaysOn, row.effect_para(),
			                   row.expand_passivity_id()};
		}
		for (const auto &fault : RowChecks::FaultySkills(facts)) {
			LeaveOut(fault.id, Format("{0}: {1}", fault.column, fault.text));
			skills[Row::Find(fault.id) - first].reset();
		}
		// Comes after the reset of faulty skills, or a leader could keep a pointer to one that is
		// gone, and after the vector has stopped growing, so the addresses hold. A follow-up names
		// its leader's id in the position of its first group. The Find used here is that of this
		// edition; Skill::Find would start another one while this is still being built.
		for (const auto &skill : skills)
			if (skill && skill->IsFollowUp())
				if (Skill *leader = Find(skill->groups[0].position)) leader->followUps.push_back(&*skill);
	}

	// Skills point into both tables, so a change of either makes the edition stale.
	bool IsCurrent() const {
		return skillVersion == Row::ms_table.Version() &&
		       effectVersion == CSV::group_skill_effect_def::ms_table.Version();
	}
	Skill *Find(int id) {
		const Row *row = Row::Find(id);
		if (!row) ReportOnce(Format("no id:{0} in group_skill_passivity_def.csv", id));
		return row && skills[row - first] ? &*skills[row - first] : nullptr;
	}

private:
	int skillVersion = Row::ms_table.Version(), effectVersion = CSV::group_skill_effect_def::ms_table.Version();
	const Row *first = Row::ms_table.begin();
	std::vector<std::optional<Skill>> skills;
};

/// Older ones are kept for fights that began before the tables changed.
Global<std::deque<Edition>> editions;

} // namespace

// After a change of the tables the same id gives another pointer than before, so skills are to be
// compared by id.
const Skill *Skill::Find(int id) {
	if (editions->empty() || !editions->back().IsCurrent()) editions->emplace_back();
	return editions->back().Find(id);
}

int Skill::Whole(size_t index) const { return Truncate(P(index)); }

bool Skill::TargetsItself() const {
	return std::ranges::count(groups, int(TargetGroup::Itself), &TargetGroup::camp) > 0;
}

const Skill *Skill::Expansion() const {
	return row->expand_passivity_id() ? Find(row->expand_passivity_id()) : nullptr;
}

std::string Skill::Name() const { return DescFormat::GetDesc(row->name()); }
