/*
 * Carries events to the tasks of scenes and to those of the open exploration map. When a scene's
 * task becomes done, TaskIsDone refreshes the open map's list, reports the task and tries to pass
 * the scene. An exploration map's task only has its list drawn anew.
 */
#include "game/tasks/books/SceneBooks.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapMainPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/volcanic_island/VolcanicIslandMapPanel.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/SceneMapPanel.h"
#include "game/world/scenes/ScenePassModule.h"
#include "tables/instance_def.h"
#include "tables/maintask_def.h"

using WorldRecords::Progress;

/// Only under the eyes of a map's screen. Otherwise the scene's own sees to it when the hero is next there.
static void PassIfDone(const CSV::instance_def &scene) {
	// The screens are checked first, so that PassScene is not even called without one. What
	// follows runs only if it says that the scene was passed.
	if ((!SceneMapPanel::Me && !VolcanicIslandMapPanel::Me) || !ScenePassModule::PassScene(scene.id())) return;
	OpenMap::Me->InitTaskData();
	std::string name = DescFormat::GetDesc(scene.instance_name());
	TalkingDataMoudle::GameMonitorByKeyValuePair("通关场景", "名称", name);
	TalkingDataMoudle::GameMonitorByKeyValuePair("完成事件", "名称", name);
	TalkingDataMoudle::GameMonitorByKeyValuePair("完成事件", "次数",
	                                             AsText(Progress().PassSceneNumDic[AsText(scene.id())]));
}

static void TaskIsDone(const CSV::maintask_def &task) {
	// goal_id is read as the scene to which the task belongs. If it finds none, nothing is
	// refreshed, reported or passed.
	auto *scene = CSV::instance_def::Find(task.goal_id());
	if (!scene) return;
	if (OpenMap::Me) OpenMap::Me->InitTaskData();
	TalkingDataMoudle::GameEventMonitor("完成场景通关任务：" + DescFormat::GetDesc(task.task_name()));
	PassIfDone(*scene);
}

void SceneBooks::UpdateSceneTask(int type, int para1, int para2, int para3) {
	// On an exploration map the scenes' tasks stand still; UpdateNewMapTask serves that map's own.
	if (HeroMoveState::IsSurvivalMap(PlayerData::GetHero()->MoveState.MapID)) return;
	// A scene that is passed can begin anew, with new tasks.
	for (auto &[scene, tasks] : OrderedMap(Progress().SceneTaskDic))
		for (auto &task : tasks) {
			auto *row = CSV::maintask_def::Find(task->TaskID);
			if (!row || task->TaskState != MainTaskInfo::Runs) continue;
			TaskbarModule::SideTaskType(*task, type, para1, para2, para3);
			// Only tasks that were running get this far, so each is handled as done just once, by
			// the event that finished it.
			if (task->TaskState == MainTaskInfo::Done) TaskIsDone(*row);
		}
}

void SceneBooks::UpdateNewMapTask(int type, int para1, int para2, int para3) {
	if (!NewMap_2::NewSceneMapPanel::Me) return;
	// Walks over a copy of the list, whose entries point to the same tasks. The list itself can
	// then change during an event without upsetting the loop.
	for (auto &task : Records<MainTaskInfo>(OutMapSystem::Instance->sceneTaskList)) {
		if (!CSV::maintask_def::Find(task->TaskID) || task->TaskState != MainTaskInfo::Runs) continue;
		TaskbarModule::SideTaskType(*task, type, para1, para2, para3);
		// The map's main panel may be closed while the map is open; the task has moved all the
		// same.
		if (task->TaskState == MainTaskInfo::Done && NewMap_2::OutMapMainPanel::Me)
			NewMap_2::OutMapMainPanel::Me->InitTaskList();
	}
}
