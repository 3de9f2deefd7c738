#include "game/world/scenes/ScenePassModule.h"

#include "engine/base/Texts.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/maintask_def.h"

#include <algorithm>

bool ScenePassModule::TaskIsFinish(int SceneID) {
	constexpr int Building = 1;
	auto *tasks = PlayerData::Me->explorationSchedule->SceneTaskDic.Find(AsText(SceneID));
	return tasks && std::ranges::all_of(Records<MainTaskInfo>(*tasks), [&](auto &task) {
		       auto isDone = [&] { return task->TaskState >= MainTaskInfo::Done; };
		       if (!isDone() && task->Row() && task->Row()->task_type() == Building)
			       TaskbarModule::UpdateSceneTask(Building, 0, 0, 0);
		       return isDone();
	       });
}
