#include "game/modes/festivals/assassin/HolidyTaskBook.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/rewards/GainToast.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/activity_def.h"
#include "tables/task_attribute.h"
#include "tables/upgrade_rewards_def.h"

#include <algorithm>
#include <set>
#include <utility>

Global<Signal<int>> IslandAssassin::HolidyTaskBook::levelChanged;

namespace IslandAssassin {

static constexpr int FixedTask = 27, Grades = 3, FromTheEvent = 12080;

static void Report(const char *what, std::string_view value) {
	TalkingDataMoudle::GameMonitorByKeyValuePair("孤岛刺客", what, value);
}

void HolidyTaskBook::Init(int activityID) {
	if (activityID == ActivityID) return;
	ActivityID = activityID;
	BookLv = BookExp = 0;
	ReceiveLvs.clear();
	ReceiveAdvancedLvs.clear();
	TaskResetDay = TimeFormat::GetNowDay();
	TaskResetWeek = TimeFormat::GetNowTimeStampWeeks();
	ResetTask();
}

bool HolidyTaskBook::IsAdvanced() { return PurchaseDropModule::GetBuyNum(AdvanceShopType, AdvanceShopID) > 0; }

// Tasks

void HolidyTaskBook::AddTask(const CSV::task_attribute &row) {
	auto task = std::make_shared<MainTaskInfo>();
	task->TaskType = MainTaskInfo::OfBook;
	task->TaskID = row.task_id();
	task->TaskState = MainTaskInfo::Runs;
	task->refreshTime = row.refresh_time();
	task->TaskLv = row.task_grade();
	tasks.push_back(task);
}

void HolidyTaskBook::AddTask(Pool pool, int num) {
	for (; num > 0 && !pool.empty(); num--) {
		bool isAll = num >= int(pool.size());
		int total = 0;
		for (auto *row : pool) total += row->probability();
		int roll = total > 0 ? RandomUtil::Range(0, total) : 0;
		auto hit = isAll ? pool.begin()
		                 : std::ranges::find_if(pool, [&](auto *row) { return (roll -= row->probability()) < 0; });
		if (hit == pool.end()) return;
		AddTask(**hit);
		pool.erase(hit);
	}
}

/// The fixed task, and some of each grade: one less of that which the week's task has.
void HolidyTaskBook::DrawDailyTasks() {
	bool isAdvanced = IsAdvanced();
	std::array<Pool, Grades> daily;
	for (auto &row : CSV::task_attribute::ms_table)
		if (row.id() != FixedTask && row.refresh_time() == Daily && row.task_grade() >= 1 && row.task_grade() <= Grades)
			daily[row.task_grade() - 1].push_back(&row);
	if (auto *row = CSV::task_attribute::Get(FixedTask)) AddTask(*row);
	std::array<int, Grades> counts{3 + isAdvanced, 1 + isAdvanced, int(isAdvanced)};
	if (int grade = tasks.empty() ? 0 : tasks[0]->TaskLv; grade >= 1 && grade <= Grades) counts[grade - 1]--;
	for (int i = 0; i < Grades; i++) AddTask(daily[i], counts[i]);
}

void HolidyTaskBook::ResetTask() {
	tasks.clear();
	Pool weekly;
	for (auto &row : CSV::task_attribute::ms_table)
		if (row.id() != FixedTask && row.refresh_time() == Weekly && (row.task_grade() < Grades || IsAdvanced()))
			weekly.push_back(&row);
	AddTask(weekly, 1);
	DrawDailyTasks();
}

/// Of many draws the one with the fewest tasks that he had before: the tables have hardly more than he is given. One
/// that comes again goes on where he was.
void HolidyTaskBook::BringOthers() {
	constexpr int Draws = 100;
	Records<MainTaskInfo> old = tasks;
	std::set<int> before;
	for (auto &task : old) before.insert(task->TaskID);
	Records<MainTaskInfo> others;
	auto fewest = std::ptrdiff_t(before.size());
	for (int i = 0; i < Draws; i++) {
		ResetTask();
		auto again = std::ranges::count_if(tasks, [&](auto &task) { return before.contains(task->TaskID); });
		if (others.empty() || again < fewest) others = tasks, fewest = again;
	}
	tasks = others;
	for (auto &task : tasks)
		for (auto &known : old)
			if (known->TaskID == task->TaskID && known->TaskState == MainTaskInfo::Runs) task = known;
}

void HolidyTaskBook::ClaimDone(bool isAll) {
	for (auto &task : Records<MainTaskInfo>(tasks))
		if (task->TaskState == MainTaskInfo::Done && (isAll || task->refreshTime != Weekly))
			task->ReceiveReward(TaskFactor());
}

/// What was done at a weekend still pays as the list said then, twice as much.
static bool WasWeekend(int day) {
	int weekday = (day + 4) % 7; // 0 for Sunday
	return day > 0 && (weekday == 0 || weekday == 6);
}

void HolidyTaskBook::ResetTaskByTime() {
	int week = TimeFormat::GetNowTimeStampWeeks();
	bool isNewWeek = TimeFormat::DaysSince(TaskResetWeek, week), isNewDay = TimeFormat::DaysSince(TaskResetDay);
	if (!isNewWeek && !isNewDay) return;
	bool &isDoubled = IslandAssassin::OpenHolidyAddition, isDoubledToday = isDoubled;
	isDoubled |= WasWeekend(std::exchange(TaskResetDay, TimeFormat::GetNowDay()));
	TaskResetWeek = week;
	GainToast::Reason reason(Word(FromTheEvent));
	ClaimDone(isNewWeek);
	isDoubled = isDoubledToday;
	if (isNewWeek) return ResetTask();
	std::erase_if(tasks, [](auto &task) { return task->refreshTime != Weekly; });
	DrawDailyTasks();
}

bool HolidyTaskBook::HaveTaskFinish() const {
	return std::ranges::any_of(tasks, [](auto &task) { return task->TaskState == MainTaskInfo::Done; });
}

// Levels

std::vector<const CSV::upgrade_rewards_def *> HolidyTaskBook::Levels() const {
	std::vector<const CSV::upgrade_rewards_def *> levels;
	for (auto &row : CSV::upgrade_rewards_def::ms_table)
		if (row.activity_id() == ActivityID) levels.push_back(&row);
	return levels;
}

const CSV::upgrade_rewards_def *HolidyTaskBook::Level(int lv) const {
	for (auto *row : Levels())
		if (row->grade() == lv) return row;
	return nullptr;
}

int HolidyTaskBook::MaxLv() const {
	int most = 0;
	for (auto *row : Levels()) most = std::max(most, row->grade());
	return most;
}

int HolidyTaskBook::NeedExp() const {
	constexpr int Never = 1'000'000;
	auto *next = Level(BookLv + 1);
	return next ? next->exp_for_next_level() : Never;
}

void HolidyTaskBook::AddExp(int Exp) {
	if (ActivityID == 0) Init(OwnActivity); // experience may come before the first look at the book
	BookExp = NumFormat::Sum(BookExp, Exp);
	int before = BookLv;
	while (Level(BookLv + 1) && BookExp >= NeedExp()) {
		BookExp -= NeedExp();
		BookLv++;
		Report("宝典等级", AsText(BookLv));
	}
	if (BookLv != before) (*levelChanged)(BookLv);
}

static Records<PropInfo> Items(CSV::Ints types, CSV::Ints ids, CSV::Ints counts) {
	Records<PropInfo> items;
	for (int i = 0; i < types.size(); i++)
		if (auto item = types[i] ? PropModule::CreatProp(types[i], ids[i], counts[i]) : nullptr) items.push_back(item);
	return items;
}

Records<PropInfo> HolidyTaskBook::FreeRewards(int lv) const {
	auto *row = Level(lv);
	return row ? Items(row->reward_type_1(), row->reward_id_1(), row->reward_num_1()) : Records<PropInfo>();
}

Records<PropInfo> HolidyTaskBook::AdvanceRewards(int lv) const {
	auto *row = Level(lv);
	return row ? Items(row->reward_type_2(), row->reward_id_2(), row->reward_num_2()) : Records<PropInfo>();
}

static void Append(Records<PropInfo> &to, Records<PropInfo> items) { to.insert(to.end(), items.begin(), items.end()); }

Records<PropInfo> HolidyTaskBook::ReceiveLvReward() {
	Records<PropInfo> rewards;
	for (int lv = 1; lv <= BookLv; lv++) {
		if (!Util::ArrayContain(ReceiveLvs, lv)) Append(rewards, FreeRewards(lv)), ReceiveLvs.push_back(lv);
		if (!IsAdvanced() || Util::ArrayContain(ReceiveAdvancedLvs, lv)) continue;
		Append(rewards, AdvanceRewards(lv));
		ReceiveAdvancedLvs.push_back(lv);
	}
	return rewards;
}

void HolidyTaskBook::ClaimAll() {
	GainToast::Reason reason(Word(FromTheEvent));
	ClaimDone(true); // first, since it may bring levels
	DropModule::AddDropProp(ReceiveLvReward(), true, 1);
}

Records<PropInfo> HolidyTaskBook::FindAdvanceAllLvReward() const {
	Records<PropInfo> rewards;
	for (int lv = 1; lv <= BookLv; lv++)
		if (!Util::ArrayContain(ReceiveAdvancedLvs, lv)) Append(rewards, AdvanceRewards(lv));
	return rewards;
}

const CSV::upgrade_rewards_def *HolidyTaskBook::GetBigReward() const {
	for (auto *row : Levels())
		if (row->display() == 0 && row->grade() > BookLv) return row;
	return nullptr;
}

bool HolidyTaskBook::DayRewardIsCanReceive() { return TimeFormat::DaysSince(GetDayRewardDay) > 0; }

Records<PropInfo> HolidyTaskBook::GetDayRewards() {
	auto *activity = DayRewardIsCanReceive() ? CSV::activity_def::Get(ActivityID) : nullptr;
	if (!activity) return {};
	GetDayRewardDay = TimeFormat::GetNowDay();
	Records<PropInfo> rewards = DropModule::AnalysisDrop_3(activity->daily_reward(), 1);
	DropModule::AddDropProp(rewards, true, 1);
	for (auto &reward : rewards) reward->Num = IslandAssassin::Arriving(reward->Type, reward->ID, reward->Num);
	Report("宝典每日礼包领取", "*");
	return rewards;
}

bool HolidyTaskBook::IsShowRedHint() {
	if (DayRewardIsCanReceive() || HaveTaskFinish()) return true;
	for (int lv = 1; lv <= BookLv; lv++)
		if (!Util::ArrayContain(ReceiveLvs, lv) || (IsAdvanced() && !Util::ArrayContain(ReceiveAdvancedLvs, lv)))
			return true;
	return false;
}

} // namespace IslandAssassin
