/*
 * Plays the page of daily and weekly tasks with its reward window and boxes, and the small panel
 * that tells progress. Tests put records into the books in GameInfoData, open the page and tap;
 * then they compare bag, activity and opened boxes. A reward is paid when the player has chosen in
 * the reward window, or at midnight for what was left over, and must not be paid by both. The
 * progress panel is fed through Init and driven by game time, so its tests pass seconds and read
 * what is visible.
 */
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "engine/base/Texts.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/shop/adverts/AdManager.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/tasks/TaskProgressHintPanel.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/ui/GameHintPanel.h"
#include "tables/holiday_def.h"
#include "tables/maintask_def.h"
#include "tables/refreshtask_hard_mark_need_points.h"
#include "tables/refreshtask_list.h"
#include "tables/refreshtask_points_award_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/tasks/Calendar.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/mainscreen/MainScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The day and the week share these nodes; the tag that was tapped last decides whose tasks are in
// them.
const std::string Rows = "DayAndWeekTaskPanel/Content/1/Scroll View/Viewport/Content/",
                  BoxRow = "DayAndWeekTaskPanel/Content/1/Top/Box/";

class DayAndWeekTaskPanelTest : public MainScreen {
protected:
	void SetUp() override {
		MainScreen::SetUp();
		LoadPanel::ClearPanel();
		Progress().GuideID = 50; // the tutorial is over
	}
	static DayOrWeekTaskMassage &Day() { return *GameInfoData::Me->DayTaskMessage; }
	static DayOrWeekTaskMassage &Week() { return *GameInfoData::Me->WeekTaskMessage; }
	// Puts a new record in place of an old one. The key is the entry in the pool and the name of
	// the row on the page, the task is the id in the table of tasks.
	static void Put(DayOrWeekTaskMassage &book, int key, int task, int state, int num = 0) {
		auto record = std::make_shared<MainTaskInfo>();
		record->TaskID = task;
		record->TaskState = state;
		record->FinishNum = num;
		book.ThisTaskDic[AsText(key)] = record;
	}
	// The frame after InitTag lets the page settle before it is read or tapped.
	static void Open() {
		::Open<DayAndWeekTaskPanel>()->InitTag(DayAndWeekTaskPanel::Daily);
		Game::Pass(1 / 60.0);
	}
};

/// Books with few tasks, whose boxes need 30, 60 and 130 of 133 points.
class SmallBooks : public DayAndWeekTaskPanelTest {
protected:
	OnlyRows tasks{CSV::maintask_def::ms_table, R"([
		{"id": 20001, "task_name": "Wood", "task_type": 5, "type_para4": 5, "reward_auxiliary_type": [1],
			"reward_auxiliary_id": [10002], "reward_auxiliary_num": [7], "task_tips": "Fell a tree."},
		{"id": 20002, "task_name": "Days", "task_type": 69, "type_para4": 9, "reward_auxiliary_type": [1, 1],
			"reward_auxiliary_id": [10002, 10004], "reward_auxiliary_num": [1, 2]},
		{"id": 20003, "task_name": "Nothing"}])"};
	// The points add up to 33 + 50 + 50 = 133. The first task alone brings 33, just enough for the
	// first box.
	OnlyRows pool{CSV::refreshtask_list::ms_table, R"([
		{"id": 1, "maintask_id": 20001, "active_points": 33, "hard_mark": 1},
		{"id": 2, "maintask_id": 20002, "active_points": 50, "hard_mark": 2},
		{"id": 3, "maintask_id": 20003, "active_points": 50, "hard_mark": 1}])"};
	// Quarter, half and whole of 133 are 33.25, 66.5 and 133, which are rounded down to tens.
	OnlyRows parts{CSV::refreshtask_hard_mark_need_points::ms_table, R"([{"id": 2, "gradient_1_points_percent": 25,
		"gradient_2_points_percent": 50, "gradient_3_points_percent": 100}])"};
	// The books here take the row with hard_mark 2, so the first box holds 4 stones and not 9.
	OnlyRows boxes{CSV::refreshtask_points_award_def::ms_table, R"([
		{"id": 1, "task_type": 1, "hard_mark": 1, "gradient": 1, "items_type": [1], "items_id": [10004], "items_num": [9]},
		{"id": 2, "task_type": 1, "hard_mark": 2, "gradient": 1, "items_type": [1], "items_id": [10004],
			"items_num": [4]}])"};

	void SetUp() override {
		DayAndWeekTaskPanelTest::SetUp();
		// Throws away the books that the base class filled from the game's own tables.
		Day() = Week() = {};
		// Key 4 leads to task 20004, which has no row in any table, so the page has to leave it
		// out.
		for (auto *book : {&Day(), &Week()})
			for (int key : {1, 2, 3, 4}) Put(*book, key, 20000 + key, MainTaskInfo::Runs);
	}
	static int Timber() { return BackpackModule::GetPropNum(1, 10002); }
};

// Tasks that can be handed in come first, then running ones, then those handed in. The 7 that were
// counted for Wood show as 5/5.
TEST_F(SmallBooks, ListsTasksAndBoxes) {
	Put(Day(), 1, 20001, MainTaskInfo::HandedIn, 7);
	Put(Day(), 3, 20003, MainTaskInfo::Done);
	Open();
	std::vector<std::string> tasks;
	for (auto &row :
	     LoadPanel::GetPanelTrans("DayAndWeekTaskPanel")->At("Content/1/Scroll View/Viewport/Content")->Children())
		tasks.push_back(row->name + " " + row->Find<Text>("Title")->text);
	EXPECT_THAT(tasks, ElementsAre("3 Nothing(1/1)", "2 Days(0/1)", "1 Wood(5/5)"));
	std::string places;
	// All five places are looked at, but just the three with a percentage may be visible, spread
	// evenly over the bar.
	for (int box = 1; box <= 5; box++) {
		NodeRef place = LoadPanel::GetCanvasTrans()->At(BoxRow + AsText(box));
		if (place->Shown()) places += Format("{0}: {1} ", int(place->LocalPos().x), place->Find<Text>("Text")->text);
	}
	EXPECT_EQ(places, Format("250: 30{0} 500: 60{0} 750: 130{0} ", Word(2174)));
	EXPECT_FALSE(LoadPanel::GetCanvasTrans()->At(Rows + "1/Reward/1")->Shown()) << "a single reward stands at the end";
	Do("tap [" + Rows + "2/TrueBtn]");
	EXPECT_TRUE(IsOpen("ShowHintInfoPanel")) << "how it is done";
}

// Goes the whole way: a box that is still closed, a reward window left with back, the payment, and
// the box that this payment brings into reach.
TEST_F(SmallBooks, PaysForATaskAndThenForABox) {
	Put(Day(), 1, 20001, MainTaskInfo::Done, 5);
	int timber = Timber(), stones = BackpackModule::GetPropNum(1, 10004);
	Open();
	// Without activity the tap opens a preview with the points that are needed.
	Do("tap " + BoxRow + "1/Image");
	Do("see DayAndWeekTaskPanel/BoxRewardUI/T1/Text 30");
	Do("tap DayAndWeekTaskPanel/BoxRewardUI/Ret");
	Do("tap [" + Rows + "1/TrueBtn]");
	Do("back");
	EXPECT_FALSE(IsOpen("RewardoubledPanel"));
	Do("tap [" + Rows + "1/TrueBtn]");
	EXPECT_EQ(Timber(), timber) << "the player chooses first";
	Do("tap RewardoubledPanel/Content/TrueBtn");
	EXPECT_FALSE(IsOpen("RewardoubledPanel"));
	EXPECT_EQ(Timber(), timber + 7);
	EXPECT_EQ(Day().Activation, 33);
	Do("see [" + Rows + "1/Finish]");
	Do("see DayAndWeekTaskPanel/Content/1/Top/Slider/Text 33/133");

	// The card comes after the task was paid, so timber rose by the plain 7 while the box gives 3
	// * 4 = 12 stones.
	MonthCardManager::Deliver(MonthCardManager::newMonthCardType);
	Do("tap " + BoxRow + "1/Image");
	Do("is RewardoubledPanel/Content/TrueBtn/Text " + Word(2857));
	Do("tap RewardoubledPanel/Content/TrueBtn");
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10004), stones + 3 * 4) << "a month card triples";
	EXPECT_THAT(Day().GetRewardIDList, ElementsAre(1));
	// The box is in GetRewardIDList now, and another tap must not offer it again.
	Do("tap " + BoxRow + "1/Image");
	EXPECT_FALSE(IsOpen("RewardoubledPanel"));
}

/// What one task brings can finish another.
TEST_F(SmallBooks, ATaskThatIsDoneWhileThePageIsOpenCanBeHandedIn) {
	Put(Day(), 1, 20001, MainTaskInfo::Runs, 4);
	Open();
	Do("see [" + Rows + "1/Title] 4/5");
	// This is a new record, not a change to the old one. A row that held on to the record it was
	// opened with would stay at 4/5.
	Put(Day(), 1, 20001, MainTaskInfo::Done, 5);
	Do("wait 0.1");
	Do("see [" + Rows + "1/Title] 5/5");
	Do("tap [" + Rows + "1/TrueBtn]");
	EXPECT_TRUE(IsOpen("RewardoubledPanel"));
}

TEST_F(SmallBooks, WhatWasDoneIsPaidAtMidnightAndNotAgainByAnOpenWindow) {
	System().RechargeAmount = 1; // the books are in reach
	// The calendar is set and a frame run before the book is filled, as the change of day would
	// renew the book and drop what was put there.
	SetCalendar({2026, 3, 3, 23, 59});
	game.Pass(0.1);
	Day().ThisTaskDic.Clear();
	// With two tasks the sum is 33 + 50 = 83. A quarter gives 20.75 and a threshold of 20, so the
	// 33 points of the first task open box 1; half would need 40.
	Put(Day(), 1, 20001, MainTaskInfo::Done, 5);
	Put(Day(), 2, 20002, MainTaskInfo::Runs);
	int timber = Timber(), stones = BackpackModule::GetPropNum(1, 10004);
	Open();
	Do("tap [" + Rows + "1/TrueBtn]");
	EXPECT_TRUE(IsOpen("RewardoubledPanel"));
	SetCalendar({2026, 3, 4, 0, 1});
	// The frame notices the new day: it pays the task and the box, renews the book and closes the
	// window, whose button would otherwise pay a second time.
	game.Pass(0.1);
	EXPECT_FALSE(IsOpen("RewardoubledPanel"));
	EXPECT_EQ(Timber(), timber + 7);
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10004), stones + 4) << "its activity has opened a box";
	EXPECT_EQ(Day().Activation, 0);
}

// Midnight falls into the advert. The player must end up with 2 * 7 = 14 timber in all: not 7, as
// if the advert had not counted, and not 21, as if it came on top of the payment at midnight.
TEST_F(SmallBooks, AnAdvertThatEndsAfterMidnightStillDoubles) {
	System().RechargeAmount = 1;
	SetCalendar({2026, 3, 3, 23, 59});
	game.Pass(0.1);
	Day().ThisTaskDic.Clear();
	Put(Day(), 1, 20001, MainTaskInfo::Done, 5);
	int timber = Timber();
	Open();
	Do("tap [" + Rows + "1/TrueBtn]");
	AdManager::InitAD();
	Do("tap RewardoubledPanel/Content/AdBtn");
	SetCalendar({2026, 3, 4, 0, 1});
	Do("wait 6");
	EXPECT_FALSE(IsOpen("RewardoubledPanel"));
	EXPECT_EQ(Timber(), timber + 2 * 7);
}

// The same task ids stand in both books, so this shows that the reward goes to the one on display.
// The red point first stands for the task and afterwards for the box at 30 points.
TEST_F(SmallBooks, TheWeekHasABookOfItsOwn) {
	Put(Week(), 1, 20001, MainTaskInfo::Done, 5);
	Open();
	Do("see DayAndWeekTaskPanel/Content/Tag/2/RedPoint");
	Do("tap DayAndWeekTaskPanel/Content/Tag/2");
	Do("tap [" + Rows + "1/TrueBtn]");
	Do("tap RewardoubledPanel/Content/TrueBtn");
	EXPECT_EQ(Week().Activation, 33);
	EXPECT_EQ(Day().Activation, 0);
	Do("see DayAndWeekTaskPanel/Content/Tag/2/RedPoint"); // a box can be opened now
}

TEST_F(SmallBooks, AFestivalAddsItsItems) {
	OnlyRows festivals(CSV::holiday_def::ms_table,
	                   R"([{"id": 3, "start_time": [2020, 1, 1], "end_time": [2099, 1, 1]}])");
	// Adds the gifts to the rows set up by the fixture, which keep their tasks and points.
	// Festival 3 is on, festival 4 is not, so the 8 stones of the second row must not be paid.
	ChangedRows gifts(CSV::refreshtask_list::ms_table, R"([
		{"id": 1, "holiday_id": 3, "holiday_items_type": [1], "holiday_items_id": [10004], "holiday_items_num": [6]},
		{"id": 2, "holiday_id": 4, "holiday_items_type": [1], "holiday_items_id": [10004], "holiday_items_num": [8]}])");
	for (int key : {1, 2}) Put(Day(), key, 20000 + key, MainTaskInfo::Done);
	int stones = BackpackModule::GetPropNum(1, 10004);
	Open();
	TakePicture("daily-festival");
	for (int key : {1, 2}) {
		Do("tap [" + Rows + AsText(key) + "/TrueBtn]");
		Do("tap RewardoubledPanel/Content/TrueBtn");
	}
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10004), stones + 6 + 2)
	    << "those of the present festival, and what the second task gives";
}

// Leaves the reward window in two ways without a payment: by closing the advert early and by
// following the link to the cards. The task has to remain ready each time.
TEST_F(SmallBooks, AnAdvertCutShortAndALookAtTheCardsTakeNothingAway) {
	Put(Day(), 1, 20001, MainTaskInfo::Done, 5);
	Open();
	Do("tap [" + Rows + "1/TrueBtn]");
	AdManager::InitAD();
	Do("tap RewardoubledPanel/Content/AdBtn");
	Do("tap PracticeAdvertPanel/Ret");
	Do("tap RewardoubledPanel/Content/MonthCardLink");
	Do("see DayAndWeekTaskPanel/Content/4");
	Do("tap DayAndWeekTaskPanel/Content/Tag/1");
	Do("see [" + Rows + "1/TrueBtn/RedPoint]");
	EXPECT_EQ(Day().Activation, 0);

	int timber = Timber();
	Do("tap [" + Rows + "1/TrueBtn]");
	Do("tap RewardoubledPanel/Content/AdBtn");
	Do("wait 5");
	EXPECT_EQ(Timber(), timber + 2 * 7) << "one that was watched to its end doubles";
}

// The second line replaces the first and starts the time again. It stands for five seconds and
// fades for two: after 4.9 + 1.9 = 6.8 seconds the panel is still there, after 7.2 it has gone.
TEST_F(DayAndWeekTaskPanelTest, ProgressIsToldForAMoment) {
	LoadPanel::AddPanel("TaskProgressHintPanel");
	TaskProgressHintPanel::Me->Init("(1/5)");
	game.Pass(4);
	TaskProgressHintPanel::Me->Init("(2/5)");
	game.Pass(4.9);
	EXPECT_EQ(Read("TaskProgressHintPanel/Image/Progress"), "(2/5)");
	TakePicture("TaskProgressHintPanel");
	game.Pass(1.9);
	EXPECT_TRUE(IsOpen("TaskProgressHintPanel")) << "it fades for two seconds";
	game.Pass(0.4);
	EXPECT_FALSE(IsOpen("TaskProgressHintPanel"));
}

TEST_F(DayAndWeekTaskPanelTest, ThatATaskIsDoneIsNotHiddenByTheNextLine) {
	LoadPanel::AddPanel("TaskProgressHintPanel");
	// The last argument marks a line that tells of a finished task. Such lines wait for their turn
	// and are each shown in full. A plain line gives way to what comes after it, so of these six
	// just three are seen.
	for (const char *line : {"(49/50)", "(50/50)", "(200/500)", "(10/10)", "(1/5)", "(2/5)"})
		TaskProgressHintPanel::Me->Init(line, false,
		                                std::string_view(line) == "(50/50)" || std::string_view(line) == "(10/10)");
	for (const char *line : {"(50/50)", "(10/10)", "(2/5)"}) {
		game.Pass(2);
		EXPECT_EQ(Read("TaskProgressHintPanel/Image/Progress"), line);
		game.Pass(3.1);
	}
	game.Pass(2);
	EXPECT_FALSE(IsOpen("TaskProgressHintPanel"));
}

// Hidden time does not count: ten seconds behind the page and more than five behind the toast use
// up nothing of the five that the line has.
TEST_F(DayAndWeekTaskPanelTest, ProgressWaitsUntilNothingElseIsOpen) {
	Open();
	LoadPanel::AddPanel("TaskProgressHintPanel");
	auto visible = [] { return TaskProgressHintPanel::Me->node->Get<Group>()->alpha; };
	TaskProgressHintPanel::Me->Init("(1/5)");
	game.Pass(10);
	EXPECT_EQ(visible(), 0);
	LoadPanel::ClosePanel("DayAndWeekTaskPanel");
	game.Pass(1);
	EXPECT_EQ(visible(), 1);

	GameHintPanel::InitSuspension("A toast that reaches from the middle of the screen into the corner");
	game.Pass(0.5);
	EXPECT_EQ(visible(), 0);
	game.Pass(5);
	EXPECT_EQ(visible(), 1) << "it has gone";

	Open();
	EXPECT_FALSE(IsOpen("TaskProgressHintPanel")) << "the list tells it";

	LoadPanel::AddPanel("TaskProgressHintPanel");
	TaskProgressHintPanel::Me->Init("(50/50)", false, true);
	// Makes the book look a day old, so that the next update renews it.
	Day().UpdateDay--;
	TaskbarModule::UpdateDayTask();
	game.Pass(0.1);
	EXPECT_FALSE(IsOpen("TaskProgressHintPanel")) << "it was of yesterday's tasks";
}

TEST_F(DayAndWeekTaskPanelTest, LooksRight) {
	struct {
		const char *name;
		int width, height, language;
	} screens[] = {{"4x3", 1024, 768, 0}, {"16x9-en", 1366, 768, 2}, {"21x9", 1680, 720, 0}};
	int states[] = {MainTaskInfo::Done, MainTaskInfo::HandedIn, MainTaskInfo::Runs, MainTaskInfo::Runs};
	// Hands out the four states in turn, so that finished, handed in and running rows are all in
	// the picture.
	for (int i = 0; auto &[key, task] : Day().ThisTaskDic) task->TaskState = states[i++ % 4];
	Day().GetRewardIDList = {1};
	for (auto &screen : screens) {
		// Each round hands in this task and thereby raises the activity, so both are put back
		// before the next screen size.
		Day().ThisTaskDic["1"]->TaskState = MainTaskInfo::Done;
		Day().Activation = 45;
		UseScreen(screen.width, screen.height, screen.language);
		Open();
		auto look = [&](const std::string &part, const char *what) {
			Game::Pass(0.5);
			TakePicture(Format("daily-{0}-{1}", what, screen.name));
			EXPECT_THAT(Blemishes(LoadPanel::GetCanvasTrans()->At(part)), IsEmpty()) << what << " " << screen.name;
		};
		look("DayAndWeekTaskPanel", "tasks");
		// The fifth box is out of reach with 45 points, so the tap shows its contents instead of
		// opening it.
		Do("tap " + BoxRow + "5/Image");
		look("DayAndWeekTaskPanel/BoxRewardUI", "box");
		Do("tap DayAndWeekTaskPanel/BoxRewardUI/Ret");
		Do("tap [" + Rows + "1/TrueBtn]");
		look("RewardoubledPanel", "reward");
		Do("tap RewardoubledPanel/Content/TrueBtn");
		Do("tap DayAndWeekTaskPanel/Content/Tag/2");
		look("DayAndWeekTaskPanel", "week");
		LoadPanel::ClearPanel();
		Game::Pass(0.1);
	}
}

} // namespace
