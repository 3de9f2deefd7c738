/*
 * Names one task of the scene on the map: the front one of the list, which SceneTasks::Of sorts
 * anew whenever it is asked. Created takes the scene the hero is in, SetScene can replace it, and
 * InitTaskData then brings visibility, text, book and red dot up to date. Unless the scene's row
 * has goal_is_show at 1, its list counts as absent and the strip stays hidden.
 */
#include "game/world/scenes/tasks/SceneTaskStrip.h"

#include "engine/scene/Clock.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/LoadPanel.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/story/ScenePuzzles.h"
#include "game/world/scenes/tasks/SceneTaskPanel.h"
#include "game/world/scenes/tasks/SceneTasks.h"
#include "tables/instance_def.h"
#include "tables/maintask_def.h"

#include <cmath>
#include <numbers>

using namespace WorldRecords;

static const Records<MainTaskInfo> *ShownTasks(int scene) {
	auto *row = CSV::instance_def::Find(scene);
	return row && row->goal_is_show() == 1 ? SceneTasks::Of(scene) : nullptr;
}

void SceneTaskStrip::Created() {
	scene = Whereabouts().MapID;
	OnClick("TaskData/Image", &SceneTaskStrip::OnClickTaskData);
	OnClick("TaskData/TaskAnimation", &SceneTaskStrip::OnClickTaskBook);
}

// A look at the front task is enough, because the order puts those handed in last. An empty list
// counts as all taken, a missing one does not.
bool SceneTaskStrip::IsAllTaken() const {
	auto *tasks = ShownTasks(scene);
	return tasks && (tasks->empty() || tasks->front()->TaskState > MainTaskInfo::Done);
}

void SceneTaskStrip::InitTaskData() {
	At("TaskData")->Show(ShownTasks(scene) && !IsAllTaken());
	ShowTask();
	// Without this a second call would leave two loops turning the same book.
	Stop(stirring);
	stirring = Run(Stir());
	SetTaskRedPoint();
}

void SceneTaskStrip::ShowTask() {
	auto *tasks = ShownTasks(scene);
	if (!tasks || tasks->empty()) return;
	const MainTaskInfo &next = *tasks->front();
	SetText("TaskData/Text", DescFormat::GetDesc(next.Row()->task_desc()) +
	                             Punctuation::Bracketed(SceneTasks::GetTaskProgressString(next)));
	At("TaskData/Image/Done")->Show(next.TaskState == MainTaskInfo::Done);
}

void SceneTaskStrip::SetTaskRedPoint() { At("TaskData/RedPoint")->Show(ScenePassModule::IsHaveNewFinishEvent(scene)); }

Task SceneTaskStrip::Stir() {
	constexpr float Length = 1, Every = 20, Swings = 3, Degrees = 14;
	NodeRef book = At("TaskData/TaskAnimation");
	for (;;) {
		// The swings die down: at part 0.25 the angle is 14 * 0.75 * sin(1.5 pi), about -10.5
		// degrees.
		for (float part = 0; part < 1; part += Clock::Step() / Length) {
			book->angles.z = Degrees * (1 - part) * std::sin(part * Swings * 2 * std::numbers::pi_v<float>);
			co_await NextFrame();
		}
		// The loop leaves the angle of its last frame behind, so the book is set upright for the
		// 19 seconds of rest.
		book->angles.z = 0;
		co_await Seconds(Every - Length);
	}
}

void SceneTaskStrip::OnClickTaskData() {
	if (auto puzzles = node->Get<ScenePuzzles>()) puzzles->RecordPuzzleState();
	if (auto list = Open<SceneTaskPanel>()) list->Init(scene);
}

void SceneTaskStrip::OnClickTaskBook() {
	if (GuidePanel::Me) return; // it may be about to point at the strip
	// The image itself holds the state: if it is hidden the strip is folded, and this tap unfolds
	// it.
	bool isUnfolded = !At("TaskData/Image")->Shown();
	for (const char *part : {"TaskData/Image", "TaskData/Text"}) At(part)->Show(isUnfolded);
	float scale = isUnfolded ? 1 : 0.6f;
	At("TaskData/TaskAnimation")->scale = {scale, scale, 1};
}
