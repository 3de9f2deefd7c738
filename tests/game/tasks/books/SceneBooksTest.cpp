/*
 * Checks the tasks that belong to a scene or to an exploration map, and the passing of a scene
 * once its tasks are done. Sleep moves the first task; the second is fulfilled by what already
 * stands, but needs the scene's map to notice it. What counts depends on where the hero is and on
 * which map panel is open. Text puts states, passed scenes and the number of passes into one line,
 * so that each check covers all three.
 */
#include "engine/base/Texts.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/instance_def.h"
#include "tables/maintask_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

namespace {

/// A scene that asks for some sleep and for a building that stands already.
class SceneBooksTest : public PlayingTest {
protected:
	OnlyRows tasks{CSV::maintask_def::ms_table, R"([{"id": 101, "goal_id": 1002, "task_type": 202, "type_para4": 1},
		{"id": 102, "goal_id": 1002, "task_type": 1}])"};
	ChangedRows scenes{CSV::instance_def::ms_table, R"([{"id": 1002}])"};
	ExplorationSchedule &Progress() { return *PlayerData::Me->explorationSchedule; }

	// The kind tells to which book a task belongs, and so under which conditions it moves.
	static std::shared_ptr<MainTaskInfo> Task(int id, int kind) {
		auto task = std::make_shared<MainTaskInfo>();
		task->TaskID = id;
		task->TaskState = 1;
		task->TaskType = kind;
		return task;
	}
	static void Sleep() { TaskbarModule::UpdateTaskbarState_Type202_232(202); }
	std::string Text() {
		std::string text;
		for (auto &task : Progress().SceneTaskDic["1002"]) text += AsText(task->TaskState);
		for (int scene : Progress().PassSceneID) text += Format(" {0}", scene);
		return text + Format(" x{0}", Progress().PassSceneNumDic["1002"]);
	}

	void SetUp() override {
		PlayingTest::SetUp();
		Progress().SceneTaskDic["1002"] = {Task(101, MainTaskInfo::OfScene), Task(102, MainTaskInfo::OfScene)};
	}
};

} // namespace

// With the map open one sleep finishes both tasks and passes the scene. The second must not list
// the scene again or raise the count to 2.
TEST_F(SceneBooksTest, ASceneIsPassedOnceItsTasksAreDone) {
	LoadPanel::AddPanel("SceneMapPanel");
	Sleep();
	EXPECT_EQ(Text(), "22 1002 x1");
	Sleep();
	EXPECT_EQ(Text(), "22 1002 x1");
}

// Takes the conditions one by one: on map 100003 the sleep is lost, on map 1002 it counts but the
// scene stays open, and once the panel is there the building is noticed and the scene is passed
// without another sleep.
TEST_F(SceneBooksTest, WithoutItsMapThePassWaits) {
	PlayerData::GetHero()->MoveState.MapID = 100003;
	Sleep();
	EXPECT_EQ(Text(), "11 x0") << "what is done on an exploration map does not count here";
	PlayerData::GetHero()->MoveState.MapID = 1002;
	Sleep();
	EXPECT_EQ(Text(), "21 x0");
	LoadPanel::AddPanel("SceneMapPanel");
	game.Pass(0.1);
	EXPECT_EQ(Text(), "22 1002 x1");
}

TEST_F(SceneBooksTest, ExplorationTasksMoveWhileTheirMapIsOpen) {
	auto task = Task(101, MainTaskInfo::OfMap);
	OutMapSystem::Instance->sceneTaskList = {task};
	Sleep();
	EXPECT_EQ(task->TaskState, 1);
	// The panel is put up by hand and entered as the current one, which is what marks the map as
	// open.
	NewMap_2::NewSceneMapPanel::Me = Canvas::Node()->Add<NewMap_2::NewSceneMapPanel>();
	Sleep();
	EXPECT_EQ(task->TaskState, 2);
}
