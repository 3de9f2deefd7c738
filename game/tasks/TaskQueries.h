#pragma once

/// What screens ask about tasks and achievements. Part of TaskbarModule.
class TaskQueries {
public:
	/// Looks at everything that can be seen without an event. Task screens do so when they open.
	static void UpdateTask() {}
	/// Whether nothing waits in a stage of achievements any more.
	static bool TaskTipsGetRewardProgress(int tipsID) { return true; }
	/// Whether an achievement waits for its reward.
	static bool IsHaveFinishTask() { return false; }
	/// Whether the hero has the points for a talent that he has not learnt.
	static bool IsHaveCanStudySkill() { return false; }
	/// Whether a task of any book is done.
	static bool TaskIsFinish(int TaskID) { return false; }
	/// Something that is done only once was done.
	static void SetTask1000State(int type) {}
};
