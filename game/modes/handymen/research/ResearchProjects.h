#pragma once

#include <memory>

namespace CSV {
class science_city_project;
}
struct ProjectsSystem;

/// The projects of the science city, as the player has brought them. Each is at a row of science_city_project, its
/// level; there, each of its tasks can be researched as often as the level says. The last one in the list is special.
/// Part of ScienceCityModule.
class ResearchProjects {
public:
	/// Writes the list down, once in each game.
	static void InitProjectList();
	/// The project that is at this row, and its place in the list; null and -1 when none is.
	static std::shared_ptr<ProjectsSystem> GetProjectsSystem(int row);
	static int GetProjectsRaic(int row);

	static int GetProjectLv(int row);
	/// How often a task was researched at the present level.
	static int GetTaskLv(const ProjectsSystem &project, int task);
	/// Whether nothing is left to research before the next level.
	static bool TasksAreDone(const ProjectsSystem &project);
	/// Whether it is at its last row, and has left that behind, too.
	static bool IsFinished(const ProjectsSystem &project);

	/// The lowest level among the regular projects.
	static int GetProjectMinLv();
	/// Whether every project is finished.
	static bool GetProjectIsMax();
	/// Whether every regular project has passed its first level.
	static bool IsPastBeginnings();
	/// By how much research has raised the highest level of a place of the armour.
	static int GetAdvanceGrowth(int place);
	/// The row whose advance raises it next; null when none does.
	static const CSV::science_city_project *GetNextGrowth(int place);
};
