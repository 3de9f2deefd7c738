#include "engine/base/Texts.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "tables/maintask_def.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

#include <algorithm>

using namespace Finger;

namespace {

/// Of the list on the task screen. Some begin and end with somebody on the island.
MainTaskInfo *First(const std::function<bool(const MainTaskInfo &)> &isIt) {
	for (auto &[list, task] : GameInfoData::Me->SideTaskDic)
		if (task->TipsState == MainTaskInfo::Open && task->Row() && !task->Row()->obj_id() && isIt(*task))
			return task.get();
	return nullptr;
}

MainTaskInfo *Offered() {
	return First([](const MainTaskInfo &task) { // those with a story begin by themselves
		return task.TaskState == MainTaskInfo::Waits && task.Row()->plot_trigger() == 0;
	});
}

/// Whether it can be gathered on a scene or made. What a mode gives comes with a visit there.
bool IsAtHand(ItemKind item) {
	return Judgement::RecipeOf(item) || Judgement::DeskRecipeOf(item) ||
	       Judgement::SourceOf([&](ItemKind found) { return found == item; }, true);
}

MainTaskInfo *Errand() {
	static constexpr int Getting = 5, Errands[] = {3, 62, 64, 200, 201, 205, 223}; // making, using, hunting
	return First([](const MainTaskInfo &task) {
		const CSV::maintask_def &row = *task.Row();
		return CanWorkOn(task) && (row.task_type() == Getting ? IsAtHand({row.type_para2(), row.type_para3()})
		                                                      : std::ranges::count(Errands, row.task_type()) > 0);
	});
}

size_t listsDone = 0;
size_t ListsDone() {
	return size_t(std::ranges::count_if(GameInfoData::Me->SideTaskDic,
	                                    [](auto &entry) { return entry.second->TipsState != MainTaskInfo::Open; }));
}

} // namespace

bool SideJobs::IsOffered() { return See("MainPanel/RightDown/Task") && (Offered() || Errand()); }

bool SideJobs::Play(Player &player) {
	if (!listsDone) listsDone = ListsDone();
	if (MainTaskInfo *task = Offered()) {
		int list = task->TipsID, id = task->TaskID;
		Screens::PressSideTask(list);
		Screens::Listen();
		player.Note(Format("takes on side task {0}", id));
		if (task->TaskID == id && task->TaskState == MainTaskInfo::Waits)
			throw EnoughForToday(Format("side task {0} cannot be taken on", id));
		return true;
	}
	player.WorkOn(*Errand());
	return false;
}

/// One list more than the story.
bool SideJobs::IsGoalReached() { return ListsDone() > listsDone; }
