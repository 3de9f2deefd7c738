#pragma once

#include "game/items/costs/Costs.h"

#include <memory>
#include <string>

struct ProjectsSystem;

/// Research takes time, and one thing is researched at a time: a task of a project, or the project's advance to its
/// next level. Scientists in the project's three places make it quicker. Part of ScienceCityModule.
class ResearchWork {
public:
	/// What the next research of a task takes.
	static Costs CostOf(const ProjectsSystem &project, int task);
	/// The first task of a project's level that is left and can be paid; 0 for none.
	static int GetTaskID(const ProjectsSystem &project);
	static int ResearchersNeeded(const ProjectsSystem &project);
	/// The text that asks for more of them; empty when enough are at work.
	static std::string MissingResearchers(const ProjectsSystem &project);

	/// How quick the scientists of a project are: 1 is as its rows say. Times are in minutes.
	static float GetResearchPara(int row);
	static float GetResearchTime(int row, int task, int n);
	static float GetAdvanceTime(int row);
	/// Seconds until what is going on is done; below 0 when it is.
	static double GetResearchTimeRemaining();
	/// Slower scientists delay what is going on. Called before they become so, this keeps what is done by then.
	static void KeepDone();

	/// Begins with a task, or with the advance. Gives the text that refuses, or nothing.
	static std::string StartTask(ProjectsSystem &project, int task);
	static std::string StartAdvance(ProjectsSystem &project);
	/// Gives what came of the work that is done, and makes room for the next. It is told how far a project has
	/// advanced.
	static void Collect();

	/// Lets a scientist work in one of a project's places, instead of whoever was there.
	static void PlaceHandyMan(int project, int place, int scientist);

	/// Whether research waits for the player.
	static bool IsNeedShowRedPoint();
	/// The same for the red dots that lead there: whoever has looked in knows what could be researched, but not what
	/// has been finished since.
	static bool HasNews();
};
