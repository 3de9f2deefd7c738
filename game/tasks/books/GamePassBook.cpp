/*
 * Keeps the player's pass in GameInfoData's codexMessage: fills it with tasks, moves them on
 * events, turns experience into levels and tells whether something waits to be taken.
 * UpdateCodexTask has to put a task in the book before UpdateCodexTaskState can move it. The level
 * decides which finished tasks and which rewards count as waiting.
 */
#include "game/tasks/books/GamePassBook.h"

#include "engine/base/Texts.h"
#include "game/app/MainApp.h"
#include "game/app/text/DescFormat.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "tables/gamepass_lv_def.h"
#include "tables/gamepass_task_def.h"
#include "tables/maintask_def.h"

static CodexMessage &Book() { return *GameInfoData::Me->codexMessage; }

void GamePassBook::UpdateCodexTask() {
	for (const CSV::gamepass_task_def &level : CSV::gamepass_task_def::ms_table)
		for (int id : level.maintask_id()) {
			// An id of 0 is no task. One that the book has keeps its state, so this can be called
			// again at any time.
			if (id == 0 || Book().ThisTaskDic.Contains(AsText(id))) continue;
			auto task = std::make_shared<MainTaskInfo>();
			task->TaskType = MainTaskInfo::OfBook;
			task->TaskID = id;
			task->TaskState = MainTaskInfo::Runs;
			Book().ThisTaskDic.Add(AsText(id), task);
		}
}

void GamePassBook::UpdateCodexTaskState(CodexMessage &book, int type, int para1, int para2, int para3) {
	// Without a pass that is on, events leave the tasks as they are.
	if (ActivitiesModule::GetGamePassID() == 0) return;
	for (auto &[id, task] : book.ThisTaskDic) {
		if (task->TaskState != MainTaskInfo::Runs) continue;
		TaskbarModule::SideTaskType(*task, type, para1, para2, para3);
		auto *row = CSV::maintask_def::Find(task->TaskID);
		if (row && task->TaskState == MainTaskInfo::Done)
			TalkingDataMoudle::GameMonitorByKeyValuePair("完成宝典任务", "任务名",
			                                             DescFormat::GetDesc(row->task_name()));
	}
}

void GamePassBook::GetCodexExp(int num) {
	CodexMessage &book = Book();
	book.Exp += num;
	auto *next = CSV::gamepass_lv_def::Find(book.Lv + 1);
	// The row of the next level holds the experience for that one step, not a total. At level 3
	// with 90, a gain of 250 makes 340; if level 4 needs 100, the book is at 4 with 240 left. A
	// call with 0 then tries level 5. Past the last row experience only adds up.
	if (!next || book.Exp < next->exp()) return;
	book.Lv++;
	book.Exp -= next->exp();
	TalkingDataMoudle::GameEventMonitor("宝典等级：" + AsText(book.Lv));
	MainApp::Me->SaveFile(false);
}

void GamePassBook::GetCodexLv(int Num) { Book().Lv += Num; }

bool GamePassBook::IsHaveCodexReward() {
	const CodexMessage &book = Book();
	// A bought tier owes one reward for each level, so fewer claims than levels means that one
	// waits: 4 claims at level 5.
	auto isOwed = [&](const std::vector<int> &claimed) { return int(claimed.size()) < book.Lv; };
	if ((book.IsBuyAdvance && isOwed(book.GetExtraRewardIDList)) ||
	    (book.IsBuyAdvance2 && isOwed(book.GetExtraReward2IDList)))
		return true;
	if (book.Lv < 2) return false; // who has not risen is not called
	return std::ranges::any_of(CSV::gamepass_lv_def::ms_table, [&](const CSV::gamepass_lv_def &level) {
		// The number of free claims serves as the highest level claimed, which holds as long as
		// they are taken in order from level 1. With 3 claims at level 5, levels 4 and 5 are
		// looked at; a type of 0 means no free reward there.
		return level.id() > int(book.GetFreeRewardIDList.size()) && level.id() <= book.Lv &&
		       level.base_items_type() != 0;
	});
}

bool GamePassBook::IsHaveCodexTaskFinish() {
	for (const CSV::gamepass_task_def &level : CSV::gamepass_task_def::ms_table)
		for (int id : level.maintask_id()) {
			// The book holds tasks of higher levels too, and they can be done early. They count
			// here only once their level is reached.
			if (level.id() > Book().Lv || !CSV::maintask_def::Find(id)) continue;
			auto *task = Book().ThisTaskDic.Find(AsText(id));
			if (task && (*task)->TaskState == MainTaskInfo::Done) return true;
		}
	return false;
}

int GamePassBook::GetGamePassRewardNum(int type, int id) {
	int num = 0;
	for (const CSV::gamepass_lv_def &level : CSV::gamepass_lv_def::ms_table)
		for (int i = 0; i < level.extra_items_type().size(); i++)
			if (level.extra_items_type()[i] == type && level.extra_items_id()[i] == id)
				num += level.extra_items_num()[i];
	// An item that stands in several places or levels is summed over all of them.
	return num;
}
