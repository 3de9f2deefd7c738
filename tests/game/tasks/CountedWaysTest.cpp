#include "game/fight/encounters/gathering/AcquisitionEventRecords.h"
#include "game/fight/encounters/gathering/AutomaticAcquisitionEventData.h"
#include "game/fight/encounters/gathering/EventWork.h"
#include "game/home/buildings/crafting/MakeProp.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/world/places/workdesk/WorkDesk.h"
#include "tables/maintask_def.h"
#include "tables/work_desk_def.h"
#include "tests/game/fight/encounters/Arena.h"

/// Tasks of the day, one for each kind of thing that a player can do in several ways.
class CountedWays : public Arena {
protected:
	static constexpr int Fibre = 10001, RawMeat = 3, FirstTask = 900001;

	void SetUp() override {
		Arena::SetUp();
		std::vector<std::string> tasks;
		for (const char *kind : {
		         R"("task_type": 201, "type_para1": 1)",                    // fights won
		         R"("task_type": 201, "type_para1": 2)",                    // trees felled
		         R"("task_type": 5, "type_para2": 1, "type_para3": 10001)", // fibres found
		         R"("task_type": 223, "type_para1": 1)",                    // materials received
		         R"("task_type": 223, "type_para1": 201)",                  // gold taken in
		         R"("task_type": 222, "type_para1": 100)",                  // meals in store
		     })
			tasks.push_back(Format(R"("id": {0}, "new_flag": 1, "type_para4": 9999, )", FirstTask + int(tasks.size())) +
			                kind);
		Change(CSV::maintask_def::ms_table, "[{" + Join(tasks, "}, {") + "}]");
		auto &book = GameInfoData::Me->DayTaskMessage->ThisTaskDic;
		book.Clear();
		for (size_t i = 0; i < tasks.size(); i++) {
			auto task = book[AsText(int(i))] = std::make_shared<MainTaskInfo>();
			task->TaskType = MainTaskInfo::OfBook;
			task->TaskID = FirstTask + int(i);
			task->TaskState = MainTaskInfo::Runs;
		}
	}
	/// What has been counted, and the account's record of fights won.
	static std::string Counts() {
		std::string counts;
		for (auto &[key, task] : GameInfoData::Me->DayTaskMessage->ThisTaskDic) counts += AsText(task->FinishNum) + " ";
		return counts + AsText(FileSaveData::Me->GAchievement.KillAnimal);
	}
	static void Own(int type, int id, int count) {
		BackpackModule::PutInBackpack(PropModule::CreatProp(type, id, count));
	}
};

/// What scenes gather by themselves is no work of his, as the screen for it says; the materials are his all the same.
TEST_F(CountedWays, EachCountsOnceAndAsMuchAsItWas) {
	auto byThemselves = [](int event, int count) {
		AutomaticAcquisitionEventData{.EventID = event, .Num = count}.AutomaticAcquisition();
	};
	auto desk = [] { return CSV::work_desk_def::Get(2); }; // a rope of three fibres
	struct {
		const char *way;
		std::function<void()> deed;
		const char *counts;
	} cases[] = {
	    {"a beast is beaten", [&] { FightBeast(); }, "1 0 0 3 0 0 1"},
	    {"two gathered by themselves", [&] { Explored().PassEventIDForRound["9000"] = 1, byThemselves(Beast, 2); },
	     "0 0 0 6 0 0 0"},
	    {"a tree is felled",
	     [&] {
		     EventWork work{shown};
		     work.Prepare(Tree, One(Tree));
		     Finish(work.Run(1));
	     },
	     "0 1 0 3 0 0 0"},
	    {"two gathered by themselves", [&] { byThemselves(Tree, 2); }, "0 0 0 6 0 0 0"},
	    {"fibres are found", [] { DropModule::AddDropProp(1, Fibre, 6, DropPropWay::其他); }, "0 0 6 6 0 0 0"},
	    {"an order is taken back", [&] { WorkDesk::Order(*desk(), 2), WorkDesk::Cancel(); }, "0 0 0 0 0 0 0"},
	    {"fibres are sold", [] { BackpackModule::SellProp(BackpackModule::GetProp(1, Fibre), 2); }, "0 0 0 0 2 0 0"},
	    {"meat is roasted",
	     [] { Own(100, RawMeat, 9), Own(1, Timber, 9), MakeProp::ToMakeProp(101, 2, OperationPlace::Normal); },
	     "0 0 0 0 0 9 0"},
	};
	Wear(Axe, 100);
	Pack(Axe, 100);
	for (auto &one : cases) {
		SCOPED_TRACE(one.way);
		for (auto &[key, task] : GameInfoData::Me->DayTaskMessage->ThisTaskDic) task->FinishNum = 0;
		FileSaveData::Me->GAchievement.KillAnimal = 0;
		one.deed();
		EXPECT_EQ(Counts(), one.counts);
	}
}
