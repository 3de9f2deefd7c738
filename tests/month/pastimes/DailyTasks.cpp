/*
 * Works through the books of the day and the week, and the pass. Rewards come before work: `Play`
 * hands in what the books show as met, then sees to the pass, and when neither has news takes up
 * the first open task of today. Collecting ends the round; a step of work gives false, so that he
 * is asked again.
 */
#include "engine/base/Texts.h"
#include "game/items/PropType.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/pass/GamePass.h"
#include "tables/maintask_def.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"

using namespace Finger;

namespace {

constexpr int MostTaps = 30; ///< in one book

using Book = DayOrWeekTaskMassage;
Book &Today() { return *GameInfoData::Me->DayTaskMessage; }
Book &ThisWeek() { return *GameInfoData::Me->WeekTaskMessage; }
bool HasNews(const Book &book) { return TaskbarModule::IsShowDayOrWeekRedPoint(book); }
bool HasPassNews() { return TaskbarModule::IsHaveCodexReward() || TaskbarModule::IsHaveCodexTaskFinish(); }

/// Hands in what is met, and opens the boxes.
void Collect(Player &player) {
	Tap("MainPanel/UpLeft/DayTask");
	Do("until DayAndWeekTaskPanel/Content/Tag 20");
	for (int tab : {1, 2}) {
		Tap(Format("DayAndWeekTaskPanel/Content/Tag/{0}", tab));
		// The cap of 30 holds for each tab. Either panel below can cover the list after a tap, and
		// is answered before the next dot is looked for.
		for (int taps = 0; taps < MostTaps && TapDot("DayAndWeekTaskPanel/Content/1"); taps++) {
			if (See("RewardoubledPanel")) Tap("RewardoubledPanel/Content/TrueBtn");
			if (See("DayAndWeekTaskPanel/BoxRewardUI")) Tap("DayAndWeekTaskPanel/BoxRewardUI/Ret");
		}
	}
	player.Note(Format("has {0} points of activity today", Today().Activation));
	Tap("DayAndWeekTaskPanel/Content/Ret");
}

void FollowPass(Player &player) {
	Tap("MainPanel/UpLeft/Codex");
	Do("until CodexPanel/Content/2 20");
	Tap("CodexPanel/Content/2/Tips/2");
	// The body is empty because `TapDot` in the condition does the tapping.
	for (int taps = 0; taps < MostTaps && TapDot("CodexPanel/Content/2/2"); taps++) {
	}
	Tap("CodexPanel/Content/2/Tips/1");
	Tap("CodexPanel/Content/2/1/GetReward");
	player.Note(Format("has reached level {0} of the pass", GamePass::Book().Lv));
	Tap("CodexPanel/Content/Ret");
}

} // namespace

bool CanWorkOn(const MainTaskInfo &task) {
	constexpr int Receiving = 223;
	bool isForGold = task.Row()->task_type() == Receiving && task.Row()->type_para1() == PropType::Gold;
	return task.TaskState == MainTaskInfo::Runs && !isForGold; // that comes with the rewards of the others
}

const MainTaskInfo *FirstUnfinished(const RecordMap<MainTaskInfo> &tasks, const std::function<bool(int)> &isOpen) {
	// Takes the map's own order; without `isOpen` each key counts as open. The pointer still
	// belongs to the map and is good while the entry stays in it.
	for (auto &[key, task] : tasks)
		if (CanWorkOn(*task) && (!isOpen || isOpen(ToInt(key)))) return task.get();
	return nullptr;
}

bool DailyTasks::IsOffered() {
	if (!See("MainPanel/UpLeft/DayTask")) return false;
	return HasNews(Today()) || HasNews(ThisWeek()) || HasPassNews() || FirstUnfinished(Today().ThisTaskDic);
}

bool DailyTasks::Play(Player &player) {
	if (HasNews(Today()) || HasNews(ThisWeek())) return Collect(player), true;
	if (HasPassNews()) return FollowPass(player), true;
	// Relies on `IsOffered` having just given true: with no news left, that means a task was
	// found, so the pointer is not null.
	player.WorkOn(*FirstUnfinished(Today().ThisTaskDic));
	return false;
}

/// Enough for a second level of the pass.
bool DailyTasks::IsGoalReached() { return GamePass::Book().GetFreeRewardIDList.size() > 1; }
