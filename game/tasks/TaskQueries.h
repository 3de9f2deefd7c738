#pragma once

#include <string>
#include <vector>

class MainTaskInfo;
namespace CSV {
class achievement_role_def;
}

/// What screens ask about tasks and achievements. Achievements come in stages (achievement_role_def). Part of
/// TaskbarModule.
class TaskQueries {
public:
	/// Looks at everything that can be seen without an event. Task screens do so when they open.
	static void UpdateTask();

	/// The first open stage with something still to reach; the last open one when there is none, 0 when none is open.
	static int GetOpenTips();
	/// Why a stage does not show its achievements, as a row of the word table; 0 when it does. It opens when it or the
	/// one before has been reached.
	static int WhyStageIsShut(const CSV::achievement_role_def &stage);
	/// Whether everything in a stage has been reached.
	static bool TaskTipsIsFinish(int tipsID);
	/// How much of it: "2/7".
	static std::string TaskTipsFinshProgress(int tipsID);
	/// Whether nothing waits in a stage any more.
	static bool TaskTipsGetRewardProgress(int tipsID);
	/// Whether an achievement waits for its reward: in any open stage, or in one.
	static bool IsHaveFinishTask();
	static bool IsHaveFinishTask(int TipsID);
	/// The score of a stage in this game.
	static int GetNowIntegral(int TipsID);

	/// Whether a task of any book or side list is done.
	static bool TaskIsFinish(int TaskID);
	/// Whether the hero has the points for a talent that he has not learnt.
	static bool IsHaveCanStudySkill();
	/// Something that is done only once was done.
	static void SetTask1000State(int type);

	/// The main and side tasks that are given at an element of a map.
	static std::vector<int> WeightIsHaveTask(int id);
	/// The main task for any id of the story, or a side task; null when there is none.
	static MainTaskInfo *GetTask(int TaskID);
	/// The mark at such an element: 2 a task can be handed in, 0 one can be begun, 1 one runs, -1 none.
	static int ShowTaskState(int id);
};
