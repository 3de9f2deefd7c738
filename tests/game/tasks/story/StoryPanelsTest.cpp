/*
 * Goes through the task, story and reward panels mostly by tapping, and checks the records and the
 * bag after the steps that matter. Handing in a task opens its end story, the story leads to the
 * reward, and taking the reward starts the next task with a story of its own. The fixture replaces
 * the task and list tables with a few rows whose numbers return in the checks. The last test uses
 * the real tables instead and looks at the layout of their tasks and stories on two screens.
 */
#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/tasks/story/GetMainTaskRewardPanel.h"
#include "game/tasks/story/MainTaskPanel.h"
#include "game/tasks/story/TaskWightPanel.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/maintask_def.h"
#include "tables/part_respond_event_def.h"
#include "tables/plot_def.h"
#include "tables/sidetask_list.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/mainscreen/MainScreen.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

/// A new game on the beach, with a chain of two tasks and a list of two more.
class StoryPanels : public MainScreen {
protected:
	// The reward columns are read together: task 1 gives 2 of item 7 of type 100 and 3 of item
	// 10004 of type 1. It asks for 5 pieces, hence the 5 in its progress. Task 2 begins by itself
	// with story 92, and the side task is offered on scene 1001 with the same story.
	OnlyRows tasks{CSV::maintask_def::ms_table, R"([
		{"id": 1, "task_name": "One", "task_desc": "Do it.", "task_type": 72, "type_para2": 1, "type_para3": 10002,
			"type_para4": 5, "end_plot": 91, "reward_auxiliary_type": [100, 1], "reward_auxiliary_id": [7, 10004],
			"reward_auxiliary_num": [2, 3]},
		{"id": 2, "task_name": "Two", "task_desc": "Go on.", "task_type": 2, "type_para1": 1, "start_plot": 92,
			"plot_trigger": 2},
		{"id": 10001, "task_name": "Side", "task_desc": "Also this.", "task_type": 2, "start_plot": 92, "end_plot": 0,
			"plot_trigger": 1, "trigger_para": 1001, "reward_auxiliary_type": [100], "reward_auxiliary_id": [8],
			"reward_auxiliary_num": [1]}])"};
	// The drop is the reward of the list itself, separate from that of its task.
	OnlyRows lists{CSV::sidetask_list::ms_table, R"([{"id": 5, "start_id": 10001, "end_id": 10001,
		"big_sidetask_name": "A list", "unlock_type": [8], "unlock_para3": [1], "drop_id": 90303}])"};
	// Story 91 has a spoken line and then a picture that flies off at the end. Story 92 is a
	// single line, so one tap finishes it.
	ChangedRows lines{CSV::plot_def::ms_table, R"([
		{"id": 9101, "plot_id": 91, "words": "Well done.", "icon_id": 10001, "icon_name": "The owl"},
		{"id": 9102, "plot_id": 91, "words": "Here.", "res_id": 1, "ani_type": 1, "ani_para1": 2, "ani_para2": 1},
		{"id": 9201, "plot_id": 92, "words": "Now the next."}])"};

	static MainTaskInfo &Task() { return *PlayerData::Me->mainTaskInfo; }
	// Find has to succeed here, so the list must have been opened before, by OpenList or by the
	// main story.
	static MainTaskInfo &SideTask() { return **GameInfoData::Me->SideTaskDic.Find("5"); }
	/// Without waiting for the second main task.
	static void OpenList() {
		// Type 0 opens the list at once, whatever the main task has reached.
		ChangedRows open(CSV::sidetask_list::ms_table, R"([{"id": 5, "unlock_type": [0]}])");
		TaskbarModule::SideTipsTrigger();
	}
	static int Count(int type, int id) { return BackpackModule::GetPropNum(type, id); }
};

TEST_F(StoryPanels, ATutorialThatPointsElsewhereHoldsNoAnswerUp) {
	constexpr int AtTheThicket = 2008;
	// The tutorial is running before the panel opens. The answer must still get through to the
	// panel, and the tutorial must go on afterwards.
	GuidePanel::Begin(AtTheThicket);
	Open<MainTaskPanel>()->Init(Task(), OpenPanelType::剧情跳转);
	Do("wait 2");
	Do("tap MainTaskPanel/TaskInfo/True");
	EXPECT_FALSE(IsOpen("MainTaskPanel"));
	EXPECT_TRUE(GuidePanel::Me);
}

TEST_F(StoryPanels, ATaskIsAcceptedDoneToldAndRewarded) {
	Do("tap MainPanel/RightDown/Task");
	Do("see TaskPanel/TaskInfo/Num 1");
	Do("tap TaskPanel/TaskInfo/True");
	EXPECT_FALSE(IsOpen("TaskPanel"));
	EXPECT_EQ(Task().TaskState, MainTaskInfo::Runs);

	Task().FinishNum = 3;
	Do("tap MainPanel/RightDown/Task");
	Do("see TaskPanel/TaskInfo/Desc 3/5");
	Do("tap TaskPanel/TaskInfo/True"); // nothing to do yet
	EXPECT_EQ(Task().TaskState, MainTaskInfo::Runs);
	// This call moves the task from Runs to Done by itself, although only 3 of 5 were counted.
	TaskbarModule::UpdateMainTaskState(Task());

	Do("tap MainPanel/RightDown/Task");
	Do("tap TaskPanel/TaskInfo/True");
	Do("is PlotPanel/1/Name The owl");
	Do("tap PlotPanel/BG");
	Do("see PlotPanel/3/Icon");
	// Counted before the last tap of the story, so that the checks can tell a reward given by the
	// story from one given by the reward panel.
	int meals = Count(100, 7), hides = Count(1, 10004);
	Do("tap PlotPanel/BG");
	EXPECT_TRUE(IsOpen("MainTaskAnimation")) << "the picture flies into the bag";
	Do("until GetMainTaskRewardPanel 3");
	EXPECT_EQ(Count(100, 7), meals) << "not yet";
	// Leaving the panel this way takes the reward as well, and the next task begins at once.
	Do("tap GetMainTaskRewardPanel/Ret");
	EXPECT_EQ(Count(100, 7), meals + 2);
	EXPECT_EQ(Count(1, 10004), hides + 3);

	EXPECT_EQ(Task().TaskID, 2);
	Do("see PlotPanel/2/Desc Now the next.");
	Do("tap PlotPanel/BG");
	Do("see MainTaskPanel/TaskInfo/Desc Go on.");
	// The list begins with a story as well, which had to wait for the other one.
	Do("tap MainTaskPanel/TaskInfo/True");
	// This tap ends the side task's story and brings up its offer. The task keeps waiting until
	// the offer is accepted.
	Do("tap PlotPanel/BG");
	Do("is MainTaskPanel/Title Side");
	EXPECT_EQ(SideTask().TaskState, MainTaskInfo::Waits);
	Do("tap MainTaskPanel/TaskInfo/True");
	EXPECT_EQ(SideTask().TaskState, MainTaskInfo::Runs);
}

TEST_F(StoryPanels, ATaskThatIsDoneWhileItIsReadSaysSo) {
	Task().TaskState = MainTaskInfo::Runs;
	Open<MainTaskPanel>()->Init(Task(), OpenPanelType::剧情跳转);
	Do("see MainTaskPanel/TaskInfo/Desc 0/5");
	// The panel stays open and has to follow the record by itself within a tenth of a second.
	Task().FinishNum = 3;
	Do("wait 0.1");
	Do("see MainTaskPanel/TaskInfo/Desc 3/5");
	Task().TaskState = MainTaskInfo::Done;
	Do("wait 0.1");
	// The count in the record is still 3. A finished task shows the full amount regardless of it.
	Do("see MainTaskPanel/TaskInfo/Desc 5/5");
}

TEST_F(StoryPanels, ATaskDoneDuringItsFirstStoryStillTellsTheSecond) {
	// Gives task 1 a first story too, so that two stories can meet.
	ChangedRows told(CSV::maintask_def::ms_table, R"([{"id": 1, "start_plot": 92}])");
	Task().TaskState = MainTaskInfo::Runs;
	LoadPanel::AddPanel("PlotPanel");
	PlotPanel::Me->Init(Task(), 0);
	// The task becomes done while its first story is still on the screen. The tap that ends this
	// story must go on to the second one, which hands the task in. The reward waits until that has
	// been told too.
	TaskbarModule::UpdateMainTaskState(Task());
	Do("tap PlotPanel/BG");
	Do("is PlotPanel/1/Desc Well done.");
	EXPECT_EQ(Task().TaskState, MainTaskInfo::HandedIn);
	EXPECT_FALSE(IsOpen("GetMainTaskRewardPanel")) << "not yet";
}

TEST_F(StoryPanels, AnOfferThatWaitsIsMadeAgainWithoutItsStory) {
	OpenList();
	TaskbarModule::SideTaskTigger(MainTaskInfo::OnScene, 1001);
	Do("tap PlotPanel/BG");
	Do("tap MainTaskPanel/Ret");
	// The offer was turned down, so the same scene makes it again. The story has been heard by now
	// and must not come a second time.
	TaskbarModule::SideTaskTigger(MainTaskInfo::OnScene, 1001);
	EXPECT_FALSE(IsOpen("PlotPanel"));
	Do("tap MainTaskPanel/TaskInfo/True");
	EXPECT_EQ(SideTask().TaskState, MainTaskInfo::Runs);
}

TEST_F(StoryPanels, AListEndsWithARewardOfItsOwn) {
	OpenList();
	SideTask().TaskState = MainTaskInfo::Done;
	Do("tap MainPanel/RightDown/Task");
	Do("tap TaskPanel/Tag/2");
	Do("see TaskPanel/SideTaskList A list");
	TakePicture("side-tasks");
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("TaskPanel")), IsEmpty());
	Do("tap TaskPanel/Ret");
	LoadPanel::AddPanel("SideTaskPanel"); // the same on its own
	Do("tap SideTaskPanel/SideTaskList/*/*/*/5/Button");
	// Going back is no answer: the task stays done and its reward stays untaken.
	Do("tap MainTaskPanel/Ret");
	EXPECT_EQ(SideTask().TaskState, MainTaskInfo::Done);
	Do("tap MainPanel/RightDown/Task");
	Do("tap TaskPanel/Tag/2");
	Do("tap TaskPanel/SideTaskList/*/*/*/5/Button");
	// Two rewards follow each other, one of item 8 for the task and a box from the drop of the
	// list. No story comes between, as the end story of this task is 0.
	int honey = Count(100, 8), boxes = Count(2, 11003);
	Do("tap TaskPanel/TaskInfo/True");
	Do("tap GetMainTaskRewardPanel/True");
	EXPECT_EQ(Count(100, 8), honey + 1);
	EXPECT_TRUE(IsOpen("GetSideListRewardPanel"));
	// The box is in the bag as soon as the panel shows it, before the panel is confirmed.
	EXPECT_EQ(Count(2, 11003), boxes + 1);
	EXPECT_EQ(SideTask().TipsState, MainTaskInfo::Closed);
	Do("tap GetSideListRewardPanel/True");

	Do("tap MainPanel/RightDown/Task");
	Do("tap TaskPanel/Tag/2");
	// A closed list stays in view with its mark, but there is nothing left to press.
	Do("see TaskPanel/SideTaskList/*/*/*/5/Finish");
	Do("gone TaskPanel/SideTaskList/*/*/*/5/Button");
}

TEST_F(StoryPanels, ASideTaskThatIsDoneWhileTheListIsOpenSaysSo) {
	OpenList();
	Task().TaskState = SideTask().TaskState = MainTaskInfo::Runs;
	Do("tap MainPanel/RightDown/Task");
	Do("tap TaskPanel/Tag/2");
	// Two marks tell of a finished task, one on the tab and one on the button of the list. Each is
	// tested in both states while the screen stays open, and the reset to Runs keeps the first
	// round from answering for the second.
	for (const char *mark : {"Tag/2/Image", "SideTaskList/*/*/*/5/Button/Image"}) {
		SideTask().TaskState = MainTaskInfo::Runs;
		Do("wait 0.1");
		Do(Format("gone TaskPanel/{0}", mark));
		SideTask().TaskState = MainTaskInfo::Done;
		Do("wait 0.1");
		Do(Format("see TaskPanel/{0}", mark));
	}
}

TEST_F(StoryPanels, AFinishedSideTaskIsInViewWhereverTheListOpens) {
	constexpr int First = 6, Last = 16;
	// Builds the rows of eleven more lists, 6 to 16, as one JSON array. All of them share task
	// 10001, but each has its own record.
	std::string rows;
	for (int id = First; id <= Last; id++)
		rows += (id == First ? "[" : ",") + (R"({"id": )" + AsText(id)) +
		        R"(, "start_id": 10001, "end_id": 10001, "big_sidetask_name": "Another", "unlock_type": [0]})";
	ChangedRows more(CSV::sidetask_list::ms_table, rows + "]");
	TaskbarModule::SideTipsTrigger();
	(*GameInfoData::Me->SideTaskDic.Find(AsText(Last)))->TaskState = MainTaskInfo::Done;
	LoadPanel::AddPanel("SideTaskPanel");
	// Only list 16, the last by number, has something to hand in. Its button has to take a tap on
	// both screens without any scrolling before it.
	Do("tap SideTaskPanel/SideTaskList/*/*/*/16/Button");
	Do("tap MainTaskPanel/Ret");
	Do("tap MainPanel/RightDown/Task");
	Do("tap TaskPanel/Tag/2");
	Do("tap TaskPanel/SideTaskList/*/*/*/16/Button");
}

TEST_F(StoryPanels, ARewardIsTakenOnceWhateverComesBetween) {
	OpenList();
	Task().TaskState = SideTask().TaskState = MainTaskInfo::HandedIn;
	int meals = Count(100, 7), honey = Count(100, 8);
	LoadPanel::AddPanel("GetMainTaskRewardPanel");
	GetMainTaskRewardPanel::Me->Init(Task());
	// A reward still on show must not be lost when another takes its place. The side reward is not
	// given before the panel closes.
	GetMainTaskRewardPanel::Me->Init(SideTask()); // the first one is taken now
	EXPECT_EQ(Count(100, 7), meals + 2);
	EXPECT_EQ(Count(100, 8), honey);
	// Closing gives only the second reward. Meals stay at 2 more than before, so the first is not
	// given twice.
	GetMainTaskRewardPanel::Me->OnClose();
	EXPECT_EQ(Count(100, 7), meals + 2);
	EXPECT_EQ(Count(100, 8), honey + 1);
}

TEST_F(StoryPanels, NobodyAsksForAnythingOverTheRewardOfAnotherTask) {
	OpenList();
	// The reward is a page that opens a panel of its own. Neither main task has a story here, so a
	// PlotPanel can only be that of the waiting side task.
	ChangedRows page(CSV::maintask_def::ms_table, R"([{"id": 1, "end_plot": 0, "reward_auxiliary_type": [4],
		"reward_auxiliary_id": [13006], "reward_auxiliary_num": [1]}, {"id": 2, "start_plot": 0}])");
	Task().TaskState = MainTaskInfo::Done;
	Do("tap MainPanel/RightDown/Task");
	Do("tap TaskPanel/TaskInfo/True");
	EXPECT_FALSE(IsOpen("PlotPanel"));
	Do("tap GetMainTaskRewardPanel/True");
	EXPECT_TRUE(IsOpen("EscapeInfoPanel"));
	EXPECT_FALSE(IsOpen("PlotPanel")) << "the page is read first";
	LoadPanel::ClosePanel("EscapeInfoPanel");
	// Once the page is closed, the offer that was held back has to come by itself within two
	// seconds.
	Do("until PlotPanel 2");
}

TEST_F(StoryPanels, WhoHasJustSaidNoIsNotAskedAgainOnArrival) {
	OpenList();
	SideTask().IsLookNoFinishTask = true; // the story has been told
	// The round with the refusal has to come first, because the other one leaves the offer open.
	// That second round also proves that the offer would come if nobody had refused it.
	for (bool hasSaidNo : {true, false}) {
		LoadPanel::ClosePanel("SceneMapPanel");
		LoadPanel::AddPanel("SceneMapPanel");
		if (hasSaidNo) {
			Open<MainTaskPanel>()->Init(SideTask(), OpenPanelType::剧情跳转);
			Do("wait 3");
			Do("tap MainTaskPanel/Ret");
		}
		// Time enough for an offer on arrival to appear if it is going to.
		Do("wait 3");
		EXPECT_EQ(IsOpen("MainTaskPanel"), !hasSaidNo);
	}
}

TEST_F(StoryPanels, SomebodyOnAMapHasSeveralTasks) {
	OpenList();
	// Both tasks are given by the same figure, so the panel has to list two and let the player
	// choose.
	ChangedRows given(CSV::maintask_def::ms_table, R"([{"id": 1, "obj_id": 110101}, {"id": 10001, "obj_id": 110101}])");
	MapWidgetNature owl;
	owl.ID = 110101;
	LoadPanel::AddPanel("TaskWightPanel");
	TaskWightPanel::Me->Init(owl);
	// With two tasks and none chosen the button must do nothing, not even close the panel.
	Do("tap TaskWightPanel/Right/LookBtn"); // which one?
	EXPECT_TRUE(IsOpen("TaskWightPanel"));
	Do("see TaskWightPanel/Right Side");
	TakePicture("tasks-of-somebody");
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("TaskWightPanel")), IsEmpty());
	Task().TaskState = MainTaskInfo::Done;
	Do("tap [TaskWightPanel/Right/Scroll View/Viewport/Content/1]");
	Do("tap TaskWightPanel/Right/LookBtn");
	// What he gave is handed in to him, and not from the task screen.
	Do("tap MainTaskPanel/TaskInfo/True");
	EXPECT_EQ(Task().TaskState, MainTaskInfo::HandedIn);
	LoadPanel::ClosePanel("PlotPanel");
	// The same finished task is tried from the task screen. It has to stay done, as it may be
	// handed in only to the one who gave it.
	Task().TaskState = MainTaskInfo::Done;
	Do("tap MainPanel/RightDown/Task");
	Do("tap TaskPanel/TaskInfo/True");
	EXPECT_EQ(Task().TaskState, MainTaskInfo::Done);
}

/// The real story and its lists, as the player reads them.
TEST(StoryLooks, EveryTaskAndStoryFits) {
	for (auto [name, width, height, language] :
	     {std::tuple("4x3", 1024, 768, 0), std::tuple("21x9-en", 1680, 720, 2)}) {
		// Every screen gets a game of its own, so size and language do not carry over.
		Game game;
		UseScreen(width, height, language);
		LoadPanel::ClosePanel("StatementPanel");
		Hero::CreateHero(0, 1, "Ann");
		auto task = std::make_shared<MainTaskInfo>();
		auto look = [&](const char *panel, const std::string &picture) {
			// One frame has to pass before the look. Pictures are taken for tasks up to 6 only,
			// but the layout is checked for every task.
			game.Pass(1 / 60.0);
			if (task->TaskID <= 6) TakePicture(picture + "-" + name);
			EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans(panel)), IsEmpty()) << picture << " " << name;
		};
		for (auto &row : CSV::maintask_def::ms_table) {
			// Higher numbers lie outside the story and its lists.
			if (row.id() > 10999) continue;
			task->TaskID = row.id();
			task->TipsID = TaskbarModule::GetSideTaskTips(row.id());
			// The remainder spreads the rows over waiting, running and done: 6 gives 0, 7 gives 1
			// and 8 gives 2.
			task->TaskState = row.id() % 3;
			LoadPanel::AddPanel("MainTaskPanel");
			MainTaskPanel::Me->Init(*task, OpenPanelType::点击主界面图标);
			look("MainTaskPanel", Format("task-{0}", row.id()));
			LoadPanel::ClosePanel("MainTaskPanel");
			// The state decides which story the panel tells: the first one for a waiting task, the
			// last one for a task that is handed in. A story of 0 is skipped.
			for (auto [state, plot] :
			     {std::pair(MainTaskInfo::Waits, row.start_plot()), {MainTaskInfo::HandedIn, row.end_plot()}}) {
				if (plot == 0) continue;
				task->TaskState = state;
				LoadPanel::AddPanel("PlotPanel");
				PlotPanel::Me->Init(*task, 0);
				// Each click brings the next line, and the loop ends when the panel is no longer
				// active. The line number only serves to name the pictures.
				for (int line = 1; LoadPanel::PanelIsActive("PlotPanel"); line++) {
					look("PlotPanel", Format("story-{0}-{1}", plot, line));
					PlotPanel::Me->OnClickBG();
				}
				// The end of a story may open any of these, and they would lie over the next one.
				for (const char *panel : {"MainTaskPanel", "MainTaskAnimation", "GetMainTaskRewardPanel"})
					LoadPanel::ClosePanel(panel);
			}
		}
	}
}

} // namespace
