#pragma once

#include <string>

struct ProjectsSystem;

/// What research adds, by task, level and how often it was done. It is worked out from these counts each time, so
/// nothing of it can get lost. Part of ScienceCityModule.
class ResearchGrowth {
public:
	enum Kind { OfHero = 1, OfArmour, Items };

	/// Of all projects together.
	static float GetResearchGrowth(int type, int ID);
	/// Of one task of a project at that level, `times` times researched there.
	static float GetAllTaskGrowth(int task, int level, int times, int type, int id);
	/// What one of a task's effects gives for the n-th time at that level.
	static int OfOneTime(int task, int effect, int level, int n);

	/// "Health+12"
	static std::string GetGrowthDesc(int type, int id, int num);
	/// The effects of a task with a line for each: of the n-th research at that row, and of all that the level has.
	static std::string GetTaskGrowthDesc(int task, int row, int n);
	static std::string GetTaskAllGrowthDesc(int task, int row);
};
