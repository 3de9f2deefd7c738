/*
 * Keeps the list of research projects and answers how far they are. An entry holds the id of a
 * table row, and the row gives the level, so a project's level changes with its row.
 * InitProjectList puts the special project last, and GetProjectMinLv and IsPastBeginnings leave it
 * out by that place, so the order of the list matters.
 */
#include "game/modes/handymen/research/ResearchProjects.h"

#include "engine/base/Texts.h"
#include "game/modes/handymen/CityRecords.h"
#include "tables/science_city_def.h"
#include "tables/science_city_project.h"

#include <algorithm>

using CSV::science_city_project;

static const science_city_project *Row(int id) { return CSV::science_city_project::Find(id); }

void ResearchProjects::InitProjectList() {
	auto *settings = CSV::science_city_def::Get(1);
	// A list that has projects is left as it is, so progress is not overwritten.
	if (!settings || !Technology().ProjectsList.empty()) return;
	auto add = [](int row) {
		Technology().ProjectsList.push_back(std::make_shared<ProjectsSystem>(ProjectsSystem{.ID = row}));
	};
	for (int row : settings->start_project()) add(row);
	add(settings->special_project());
}

int ResearchProjects::GetProjectsRaic(int row) {
	auto &projects = Technology().ProjectsList;
	auto found = std::ranges::find_if(projects, [row](auto &project) { return project->ID == row; });
	return found == projects.end() ? -1 : int(found - projects.begin());
}

std::shared_ptr<ProjectsSystem> ResearchProjects::GetProjectsSystem(int row) {
	int index = GetProjectsRaic(row);
	return index < 0 ? nullptr : Technology().ProjectsList[index];
}

int ResearchProjects::GetProjectLv(int row) { return Row(row) ? Row(row)->level() : 0; }

int ResearchProjects::GetTaskLv(const ProjectsSystem &project, int task) {
	auto *times = project.FinishTopicsDic.Find(AsText(task));
	// More researches than the level has are not counted: 5 at level 3 gives 3.
	return times ? std::clamp(*times, 0, GetProjectLv(project.ID)) : 0;
}

bool ResearchProjects::TasksAreDone(const ProjectsSystem &project) {
	auto *row = Row(project.ID);
	return row &&
	       std::ranges::all_of(row->include_task(), [&](int task) { return GetTaskLv(project, task) >= row->level(); });
}

bool ResearchProjects::IsFinished(const ProjectsSystem &project) {
	auto *row = Row(project.ID);
	// A next id of -1 marks the last row, whose own level must be reached as well.
	return row && row->next_id() == -1 && project.Lv >= row->level();
}

int ResearchProjects::GetProjectMinLv() {
	constexpr int Beyond = 100;
	int lowest = Beyond;
	// Written as i + 1 because size() - 1 would wrap round on an empty list.
	for (size_t i = 0; i + 1 < Technology().ProjectsList.size(); i++)
		lowest = std::min(lowest, GetProjectLv(Technology().ProjectsList[i]->ID));
	return lowest == Beyond ? 0 : lowest;
}

bool ResearchProjects::GetProjectIsMax() {
	return std::ranges::all_of(Technology().ProjectsList, [](auto &project) { return IsFinished(*project); });
}

bool ResearchProjects::IsPastBeginnings() {
	auto &projects = Technology().ProjectsList;
	return !projects.empty() && std::all_of(projects.begin(), projects.end() - 1,
	                                        [](auto &project) { return GetProjectLv(project->ID) > 1; });
}

/// What the advance from a row adds to the highest level of a place. Nothing follows the last row.
static int GrowthBehind(const science_city_project &row, int place) {
	constexpr int HigherLimit = 2;
	int sum = 0;
	// Only awards of type 2 raise a highest level; the three award columns run side by side.
	for (int i = 0; row.next_id() > 0 && i < row.advance_award_type().size(); i++)
		if (row.advance_award_type()[i] == HigherLimit && row.advance_award_para1()[i] == place)
			sum += row.advance_award_para2()[i];
	return sum;
}

int ResearchProjects::GetAdvanceGrowth(int place) {
	int sum = 0;
	for (int id : Technology().FinishProjectList)
		if (auto *row = Row(id)) sum += GrowthBehind(*row, place);
	return sum;
}

const science_city_project *ResearchProjects::GetNextGrowth(int place) {
	// Follows each project from its present row. Ids must rise, so a table that points back cannot
	// loop for ever. The first project in the list with a gain wins, even if another would get
	// there sooner.
	for (auto &project : Technology().ProjectsList)
		for (auto *row = Row(project->ID); row; row = row->next_id() > row->id() ? Row(row->next_id()) : nullptr)
			if (GrowthBehind(*row, place) > 0) return row;
	return nullptr;
}
