/*
 * Checks the side lists against the tables as they stand, so a change of content can make these
 * tests fail. Two tests only read rows: one looks for tips that no screen would show, the other
 * for items that drop too rarely. The others play whole lists: clearing scenes opens a list, and
 * Work then accepts each task, fulfils it and takes its reward through the screens. The tasks have
 * to be worked in the order of the list, because each reward brings up the next one.
 */
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/pets/growth/levelup/PetLevelUp.h"
#include "game/pets/snares/SnareSlots.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/world/WorldRecords.h"
#include "tables/drop_def.h"
#include "tables/function_open_def.h"
#include "tables/instance_event_def.h"
#include "tables/maintask_def.h"
#include "tables/sidetask_list.h"
#include "tests/game/pets/PetScreens.h"

#include <algorithm>
#include <map>

namespace {

/// The content's lists about companions and the campaign, from their opening to their last reward.
class SideLists : public PetScreens {
protected:
	void SetUp() override {
		PetScreens::SetUp();
		for (const auto &feature : CSV::function_open_def::ms_table) // or their news would come between the tasks
			WorldRecords::AddOnce(Progress().OpenFunctionList, feature.id());
	}
	// The scene is recorded first, since both calls below read the records. The first lets running
	// tasks notice the scene and the second opens lists that waited for it, so one Clear can
	// finish a task and open another list.
	static void Clear(int scene) {
		Progress().PassSceneID.push_back(scene);
		Progress().PassSceneNumDic[AsText(scene)] = 1;
		TaskbarModule::UpdateTaskbarState_Type2();
		TaskbarModule::SideTipsTrigger();
	}
	static bool Has(int list) { return GameInfoData::Me->SideTaskDic.Contains(AsText(list)); }
	// Only for a list that is already open, which is why Work asks Has first.
	static MainTaskInfo &TaskOf(int list) { return *GameInfoData::Me->SideTaskDic[AsText(list)]; }

	void TapItsButton(int list) {
		Tap("MainPanel/RightDown/Task");
		Tap("TaskPanel/Tag/2");
		Tap(Format("TaskPanel/SideTaskList/*/*/*/{0}/Button", list));
		Tap("TaskPanel/TaskInfo/True");
	}
	/// Accepts the task, which `deed` must then fulfil, and takes its reward.
	void Work(int list, int task, const std::function<void()> &deed) {
		// A failed ASSERT leaves only this function, and the test goes on with its next task. The
		// trace tells which task a message belongs to.
		SCOPED_TRACE(task);
		ASSERT_TRUE(Has(list));
		ASSERT_EQ(TaskOf(list).TaskID, task);
		// A task may be on offer in its own panel already. Otherwise the way leads through the
		// task screen.
		IsOpen("MainTaskPanel") ? Tap("MainTaskPanel/TaskInfo/True") : TapItsButton(list);
		ASSERT_EQ(TaskOf(list).TaskState, MainTaskInfo::Runs);
		deed();
		ASSERT_EQ(TaskOf(list).TaskState, MainTaskInfo::Done);
		TapItsButton(list);
		Tap("GetMainTaskRewardPanel/True");
		LoadPanel::ClosePanel("SolvingPuzzlesInfoPanel"); // tells of a key to the house
	}
	void ExpectOver(int list) {
		// Has to come right after the Work of the last task, while the reward of the list is still
		// on the screen.
		Tap("GetSideListRewardPanel/True");
		EXPECT_EQ(TaskOf(list).TipsState, MainTaskInfo::Closed);
	}
};

} // namespace

/// No screen shows the tips of these tasks.
TEST_F(SideLists, AndTheStorySayWhereAndHowInTheTaskItself) {
	for (auto &list : CSV::sidetask_list::ms_table)
		for (int task = list.start_id(); task <= list.end_id(); task++)
			EXPECT_EQ(CSV::maintask_def::Get(task)->task_tips(), "") << task;
	// The same for the main story: rows without a goal_id and below the first number of the side
	// tasks.
	for (auto &task : CSV::maintask_def::ms_table)
		if (task.goal_id() == 0 && task.id() < TaskbarModule::GetSideTaskStartID())
			EXPECT_EQ(task.task_tips(), "") << task.id();
}

/// What only beasts and finds leave. Two days of hunting have to do.
TEST_F(SideLists, AskForNothingThatHardlyEverDrops) {
	// The width of a drop's range is its chance, and 1000 counts as one in ten. A range from 2000
	// to 3500 passes with 1500, and one from 3000 to 3400 fails with 400.
	constexpr int ToHave = 5, OneInTen = 1000;
	std::map<std::pair<int, int>, int> chances;
	for (const auto &event : CSV::instance_event_def::ms_table) {
		auto *drop = CSV::drop_def::Find(event.drop_id());
		for (int i = 0; drop && event.event_happen_type() == 2 && i < drop->item_id().size(); i++) {
			// A new entry starts at 0 and keeps the best chance among all events that drop the
			// item, because one good source is enough.
			int &best = chances[{drop->item_type()[i], drop->item_id()[i]}];
			best = std::max(best, drop->max_rand_pos()[i] - drop->min_rand_pos()[i]);
		}
	}
	for (const auto &list : CSV::sidetask_list::ms_table)
		for (int id = list.start_id(); id <= list.end_id(); id++) {
			auto *task = CSV::maintask_def::Find(id);
			if (!task || task->task_type() != ToHave) continue;
			auto dropped = chances.find({task->type_para2(), task->type_para3()});
			// Items that no such event drops are not in the map and are not judged here.
			if (dropped != chances.end()) EXPECT_GE(dropped->second, OneInTen) << id;
		}
}

TEST_F(SideLists, ThoseOfCompanionsPayTheirOwnWayAndOpenTheHouse) {
	constexpr int Hut = 71, Raising = 72, Slots[] = {10051, 10052};
	constexpr ItemKind Basket{5, 5};
	auto feed = [] { PetLevelUp::Pay(*House()[0], PetLevelUp::ToMax(*House()[0]), false); };
	Clear(1001);
	EXPECT_FALSE(Has(Hut));
	Clear(1002);
	Work(Hut, 10701, [] { Give({PropType::Pet, Boar}, 1); });
	Work(Hut, 10702, feed);
	EXPECT_FALSE(Has(Raising));
	// Scene 1003 fulfils this task and also opens the second list, which was not there a moment
	// ago.
	Work(Hut, 10703, [] { Clear(1003); });
	ExpectOver(Hut);
	for (int key : {11, 12, 13}) EXPECT_EQ(Held({106, key}), 1) << key;

	Work(Raising, 10711, feed);
	Give(Basket, 1);
	Work(Raising, 10712, [&] {
		for (int slot : Slots) EXPECT_TRUE(SnareSlots::Set(slot, Basket.id));
	});
	Work(Raising, 10713, [] { Clear(1004); });
	Work(Raising, 10714, feed);
	Work(Raising, 10715, [] { Clear(1005); });
	Work(Raising, 10716, feed);
	ExpectOver(Raising);
}

TEST_F(SideLists, ThatOfTheCampaignGoesUpWithTheLayers) {
	using Tower = NewFightTowerModule;
	constexpr int Summit = 41;
	for (int scene = 1005; scene <= 1010; scene++) Clear(scene);
	// Each task is done on reaching its layer, for example 10401 at layer 7104. The layer is
	// copied by name into the lambda because a structured binding cannot be captured directly
	// before C++20.
	for (auto [task, layer] : {std::pair{10401, 7104}, {10402, 7201}, {10403, 7301}, {10404, 7506}})
		Work(Summit, task, [layer = layer] {
			// Tries to enter the next chapter first and wins the current layer only if that fails.
			// Below the wanted layer the task must still run, and 40 steps without reaching it end
			// the loop, so that Work reports the failure.
			for (int step = 0; step < 40 && Tower::GetNowLayerID() != layer; step++) {
				EXPECT_EQ(TaskOf(Summit).TaskState, MainTaskInfo::Runs) << Tower::GetNowLayerID();
				if (!Tower::EnterNextChapter()) Tower::WinLayer(Tower::GetNowLayerID());
			}
		});
	ExpectOver(Summit);
}
