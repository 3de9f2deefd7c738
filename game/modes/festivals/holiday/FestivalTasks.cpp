/*
 * Holds the rules of a festival's task book and works directly on the festival's save data. Begin
 * creates the task records that Find and Claim rely on. Boxes depend on the collected total of the
 * book's item: CanOpen compares it with the box's stage, and OpenBox records the box under Code
 * and gives its drop. Fill and PlaceOf share one scale, so that the bar reaches a box just when
 * its stage is met.
 */
#include "game/modes/festivals/holiday/FestivalTasks.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/holiday/FestivalRewards.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/UnLcokCondition.h"
#include "tables/holiday_task_def.h"
#include "tables/holiday_task_list_def.h"

#include <algorithm>

static constexpr float BoxesEnd = 0.9f; ///< where the last box stands on the bar

FestivalTasks::FestivalTasks(int id) : row(CSV::holiday_task_def::Find(id)) {}

// Tasks

void FestivalTasks::Begin() const {
	if (!row) return;
	for (auto &entry : CSV::holiday_task_list_def::ms_table.Between(row->task_id_start(), row->task_id_end())) {
		std::shared_ptr<MainTaskInfo> &task = GameInfoData::Me->festival->FestivalTaskDic[AsText(entry.id())];
		// A record that exists keeps its state and progress, so Begin can be called each time the
		// page is drawn.
		if (task) continue;
		task = std::make_shared<MainTaskInfo>();
		task->TaskType = MainTaskInfo::OfBook;
		task->TaskID = entry.maintask_id();
		task->TaskState = MainTaskInfo::Runs;
	}
}

bool FestivalTasks::IsUnlocked(int task) {
	auto *entry = CSV::holiday_task_list_def::Find(task);
	return entry && UnLcokCondition::ConditionIsFinish(entry->task_unlock_type(), entry->task_unlock_para1(),
	                                                   entry->task_unlock_para2(), entry->task_unlock_para3(),
	                                                   entry->task_unlock_type_all(), OperationPlace::Normal);
}

std::shared_ptr<MainTaskInfo> FestivalTasks::Find(int task) {
	auto *found = GameInfoData::Me->festival->FestivalTaskDic.Find(AsText(task));
	return found ? *found : nullptr;
}

bool FestivalTasks::Claim(int id) {
	auto *entry = CSV::holiday_task_list_def::Find(id);
	auto task = Find(id);
	if (!entry || !task || task->TaskState != MainTaskInfo::Done) return false;
	// The state moves on before anything is given, and a second claim fails the check above.
	task->TaskState = MainTaskInfo::HandedIn;
	DropModule::AddDropProp(entry->holiday_items_type(), entry->holiday_items_id(), entry->holiday_items_num(), 1, true,
	                        DropPropWay::其他);
	int &points = GameInfoData::Me->festival->ActivePointsDic[AsText(entry->holiday_active_points_id())];
	points = NumFormat::Sum(points, entry->active_points());
	return true;
}

// Boxes

/// The claimed boxes are kept by festival and book.
std::string FestivalTasks::Code() const {
	return Format("{0}_2_{1}", GameInfoData::Me->festival->Owner(), row ? row->id() : 0);
}

int FestivalTasks::Collected() const {
	const int *count = row ? GameInfoData::Me->festival->TimePropTotalDic.Find(AsText(row->task_item_id())) : nullptr;
	return count ? *count : 0;
}

int FestivalTasks::Stage(int box) const {
	// Gives 0 outside the list, which lets PlaceOf and Fill ask for the last stage of an empty
	// book with box -1.
	return row && box >= 0 && box < row->task_reward_stage().size() ? row->task_reward_stage()[box] : 0;
}

bool FestivalTasks::IsOpened(int box) const {
	auto *opened = GameInfoData::Me->festival->GetActiveBoxDic.Find(Code());
	return opened && Util::ArrayContain(*opened, box);
}

bool FestivalTasks::CanOpen(int box) const {
	// The range is checked here as well, because the 0 that Stage gives for a missing box would
	// count as reached.
	return row && box >= 0 && box < row->task_reward_stage().size() && !IsOpened(box) && Collected() >= Stage(box);
}

bool FestivalTasks::OpenBox(int box) const {
	if (!CanOpen(box)) return false;
	GameInfoData::Me->festival->GetActiveBoxDic[Code()].push_back(box);
	FestivalRewards::Give(row->task_reward_id()[box]);
	return true;
}

float FestivalTasks::PlaceOf(int box) const {
	int count = row ? row->task_reward_stage().size() : 0, last = Stage(count - 1);
	if (last < 1) return 0;
	// With position 1 the boxes stand evenly: the second of four is at 2 / 4 * 0.9 = 0.45.
	// Otherwise the stage decides: 50 of 200 stands at 0.225.
	return row->task_reward_position() == 1 ? float(box + 1) / float(count) * BoxesEnd
	                                        : float(Stage(box)) / float(last) * BoxesEnd;
}

float FestivalTasks::Fill() const {
	int count = row ? row->task_reward_stage().size() : 0, last = Stage(count - 1), total = Collected();
	if (last < 1) return 0;
	// Past the last box the bar grows on in proportion, up to 1: 220 of 200 gives 0.99.
	if (row->task_reward_position() != 1 || total >= last) return std::min(float(total) / float(last) * BoxesEnd, 1.0f);
	// The total is below the last stage here, so the search ends at that box at the latest.
	int next = 0;
	while (total >= Stage(next)) next++;
	int from = next ? Stage(next - 1) : 0;
	// Each gap between even boxes fills by its own stages. With stages 10, 30 and 60, a total of
	// 20 is halfway to the second box: (10 / 20 + 1) / 3 * 0.9 = 0.45.
	return (float(total - from) / float(std::max(Stage(next) - from, 1)) + float(next)) / float(count) * BoxesEnd;
}
