#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "game/tasks/MainTaskInfo.h"

#include <array>

namespace CSV {
class task_attribute;
class upgrade_rewards_def;
}

namespace IslandAssassin {

/// The event's level pass, with tasks that it draws anew each day and week.
class HolidyTaskBook {
public:
	static constexpr int AdvanceShopType = 9, AdvanceShopID = 2501; ///< the goods that make the pass an advanced one

	static constexpr int OwnActivity = 2; ///< row of activity_def

	int ActivityID = 0;
	int BookLv = 0, BookExp = 0;
	int GetDayRewardDay = 0; ///< on which the daily pack was last taken
	int TaskResetDay = 0, TaskResetWeek = 0;
	std::vector<int> ReceiveLvs, ReceiveAdvancedLvs; ///< levels whose rewards were taken
	Records<MainTaskInfo> tasks;

	SAVED(ActivityID, BookLv, BookExp, GetDayRewardDay, TaskResetDay, TaskResetWeek, ReceiveLvs, ReceiveAdvancedLvs,
	      tasks)
	void Loaded() {
		for (auto &task : tasks) task->TaskType = MainTaskInfo::OfBook;
	}

	void Init(int activityID);
	static bool IsAdvanced();

	/// Draws all tasks anew.
	void ResetTask();
	/// Draws until at least one is another than before.
	void BringOthers();
	/// The same once a week; each day only the daily ones.
	void ResetTaskByTime();
	bool HaveTaskFinish() const;
	/// How much of a task's reward comes.
	static float TaskFactor() { return IsAdvanced() ? 1.5f : 1; }
	/// Takes what waits for "Claim", of the daily tasks or of all.
	void ClaimDone(bool isAll);

	void AddExp(int Exp);
	static Global<Signal<int>> levelChanged; ///< with the new level
	int NeedExp() const;                     ///< from this level to the next
	int MaxLv() const;

	std::vector<const CSV::upgrade_rewards_def *> Levels() const;
	const CSV::upgrade_rewards_def *Level(int lv) const;
	Records<PropInfo> FreeRewards(int lv) const;
	Records<PropInfo> AdvanceRewards(int lv) const;
	/// Notes the rewards of all levels that were reached as taken, and lists them. The caller gives them.
	Records<PropInfo> ReceiveLvReward();
	/// Gives what was earned, as far as the player has not claimed it himself.
	void ClaimAll();
	/// What the advanced pass would bring now.
	Records<PropInfo> FindAdvanceAllLvReward() const;
	/// The next level with a great reward; null when there is none.
	const CSV::upgrade_rewards_def *GetBigReward() const;

	bool DayRewardIsCanReceive();
	/// Takes the daily pack; empty when it was taken.
	Records<PropInfo> GetDayRewards();
	bool IsShowRedHint();

private:
	enum Refresh { Daily = 1, Weekly };
	using Pool = std::vector<const CSV::task_attribute *>;

	void DrawDailyTasks();
	void AddTask(Pool pool, int num);
	void AddTask(const CSV::task_attribute &row);
};

} // namespace IslandAssassin
