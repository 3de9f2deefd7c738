/*
 * Works out what research has added from levels and counts alone, and words it for the screens.
 * GetResearchGrowth goes through the projects and their tasks and leaves the sum for each task to
 * GetAllTaskGrowth. OfOneTime holds the rule for a single research, and the closed formulas in
 * GetAllTaskGrowth and GetTaskAllGrowthDesc must stay in step with it, or totals and single gains
 * would disagree.
 */
#include "game/modes/handymen/research/ResearchGrowth.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/items/info/AttribRows.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/research/ResearchProjects.h"
#include "game/save/GameInfoData.h"
#include "tables/armour_attribute_def.h"
#include "tables/exp_def.h"
#include "tables/role_attribute_def.h"
#include "tables/science_city_project.h"
#include "tables/science_city_task.h"

#include <algorithm>
#include <functional>

using CSV::science_city_task;

static int LevelOf(int row) { return ResearchProjects::GetProjectLv(row); }

/// The first effect of a task on that; -1 when it has none.
static int EffectOf(const science_city_task &task, int type, int id) {
	for (int i = 0; i < task.effect_type().size(); i++)
		if (task.effect_type()[i] == type && task.effect_id()[i] == id) return i;
	return -1;
}

/// The hero is looked at all the time, and most of his attributes are of no interest to science.
float ResearchGrowth::GetResearchGrowth(int type, int ID) {
	auto &tasks = science_city_task::ms_table;
	if (std::ranges::none_of(tasks, [=](auto &task) { return EffectOf(task, type, ID) >= 0; })) return 0;
	float sum = 0;
	for (auto &project : GameInfoData::Me->technologySystem->ProjectsList) {
		auto *row = CSV::science_city_project::Find(project->ID);
		for (int i = 0; row && i < row->include_task().size(); i++) {
			auto *task = science_city_task::Find(row->include_task()[i]);
			if (task && EffectOf(*task, type, ID) >= 0)
				sum += GetAllTaskGrowth(task->id(), row->level(), ResearchProjects::GetTaskLv(*project, task->id()),
				                        type, ID);
		}
	}
	return sum;
}

/// Each of the levels before this one was researched as often as it says.
float ResearchGrowth::GetAllTaskGrowth(int task, int L, int T, int type, int id) {
	auto *row = science_city_task::Find(task);
	int effect = row ? EffectOf(*row, type, id) : -1;
	if (effect < 0) return 0;
	// Level j takes j researches, so the levels below L make L * (L - 1) / 2. With L = 3 and T = 2
	// that is 3 + 2 = 5.
	auto times = float(L * (L - 1) / 2 + T);
	// Each research counts level + n - 2 steps of the second parameter. For L = 3 and T = 2 these
	// are 0, then 1 + 2, then 2 + 3, together 8, which the formula reaches as 1 + 3 + 4.
	auto steps = float(T * (T - 1) / 2 + L * (L - 1) * (L - 2) / 2 + T * (L - 1));
	return float(row->effect_para1()[effect]) * times + row->effect_para2()[effect] * steps;
}

int ResearchGrowth::OfOneTime(int task, int effect, int level, int n) {
	auto *row = science_city_task::Find(task);
	// The first research at level 1 gives the first parameter alone; the second one at level 3
	// adds 3 steps of the second.
	return row ? Truncate(row->effect_para2()[effect] * float(level + n - 2) + float(row->effect_para1()[effect])) : 0;
}

std::string ResearchGrowth::GetGrowthDesc(int type, int id, int num) {
	auto line = [num](std::string_view name) { return DescFormat::GetDesc(name) + "+" + AsText(num); };
	switch (type) {
	case OfHero:
		if (auto *row = CSV::role_attribute_def::Find(id))
			return DescFormat::GetDesc(row->attribute_name()) + AttributeGain(id, float(num));
		return "";
	case OfArmour:
		if (auto *row = CSV::armour_attribute_def::Find(id)) return line(row->name());
		return "";
	case Items:
		if (auto *row = CSV::exp_def::Find(id)) return line(row->name());
		return "";
	default: return "";
	}
}

static std::string Lines(int task, const std::function<int(int)> &amount) {
	std::string text;
	auto *row = science_city_task::Find(task);
	// An effect of unknown type or id has no text and is left out.
	for (int i = 0; row && i < row->effect_type().size(); i++)
		if (auto line = ResearchGrowth::GetGrowthDesc(row->effect_type()[i], row->effect_id()[i], amount(i));
		    !line.empty())
			text += line + "\n";
	return text;
}

std::string ResearchGrowth::GetTaskGrowthDesc(int task, int row, int n) {
	return Lines(task, [=](int effect) { return OfOneTime(task, effect, LevelOf(row), n); });
}

std::string ResearchGrowth::GetTaskAllGrowthDesc(int task, int row) {
	auto level = float(LevelOf(row));
	return Lines(task, [=](int effect) {
		// The entry is there, since Lines asks only about effects of a row it has found. The sum
		// takes n from 1 to the level: at level 3 the steps are 2 + 3 + 4 = 9, which is 1.5 * 3 *
		// 2.
		auto *entry = science_city_task::Find(task);
		return Truncate(1.5f * level * (level - 1) * entry->effect_para2()[effect] +
		                level * float(entry->effect_para1()[effect]));
	});
}
