/*
 * Plays the work desk and the melting furnace through their panels and the calls behind them, then
 * compares bag, diamonds, task counts and saved state. A test usually gives materials, places an
 * order, moves time on or presses buttons, and checks what was made, spent or refunded. The
 * player's record behind PlayerData::Me is the state the tests share with the code under test. The
 * rope recipe costs three fibres apiece, and most of the expected sums follow from that.
 */
#include "game/world/places/workdesk/WorkDesk.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropInfo.h"
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/world/entry/OfflineCatchUp.h"
#include "game/world/places/ProgressInfo.h"
#include "game/world/places/workdesk/Furnace.h"
#include "tables/smelter_disassemble_def.h"
#include "tables/work_desk_def.h"
#include "tables/work_quicken_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/Online.h"
#include "tests/game/world/places/AtPlaces.h"

namespace {

constexpr int Fibre = 10001, Timber = 10002, Rope = 10017, Amber = 10152;

class AtTheWorkDesk : public AtPlaces {
protected:
	static ProgressInfo &Desk() { return *PlayerData::Me->progressInfo; }
	static const CSV::work_desk_def &RopeRecipe() { return *CSV::work_desk_def::Get(2); } ///< of three fibres
	// Starts the task from a count of zero and returns the live record, so a test can read
	// FinishNum again after each step.
	static MainTaskInfo &Begin(int id) {
		MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
		task.TaskID = id;
		task.TaskState = MainTaskInfo::Runs;
		task.FinishNum = 0;
		return task;
	}
	void Press(const std::string &button) { Tap("ProcessingPanel/" + button); }
};

TEST_F(AtTheWorkDesk, AnOrderThatReplacesAnotherIsPaidEachTime) {
	// 15 fibres pay for the first order of five ropes; the other 6 are all that Max can count on
	// later, which makes the second order two ropes.
	Give(Fibre, 15 + 6);
	ASSERT_TRUE(WorkDesk::Order(RopeRecipe(), 5));
	for (int piece = 0; piece < 2; piece++) WorkDesk::UpdateProcess(RopeRecipe().need_time());
	LoadPanel::AddPanel("ProcessingPanel");
	Press("Desk/Scroll View/Viewport/Content/2");
	Press("ProcessInfoUI/Count/Max");
	Press("ProcessInfoUI/True");
	EXPECT_TRUE(Screen::WorldStands());
	Press("ReplaceHintUI/True");
	EXPECT_FALSE(Screen::WorldStands());
	// 6 fibres were left, the three unmade ropes bring back 9, and the new order of two costs 6,
	// so 9 remain.
	EXPECT_EQ(Desk().ResidualsNum, 2);
	EXPECT_EQ(Owned(Fibre), 9) << "three unmade ropes are refunded";

	// With the bag emptied, the same order can't be paid, although the desk still holds an order
	// of its own.
	BackpackModule::DeleteProp(PropType::Material, Fibre, 9);
	Press("ProcessInfoUI/True");
	EXPECT_EQ(Toast(), Word(191));
	Press("ProcessInfoUI/Ret");
	Press("Desk/Cancel");
	LoadPanel::ClearPanel();
	game.Pass(0.1);
	EXPECT_FALSE(Screen::WorldStands()) << "a question that is swept away leaves the world running";
}

TEST_F(AtTheWorkDesk, DiamondsSaveExactlyTheTimeThatWasShown) {
	ChangedRows price(CSV::work_quicken_def::ms_table, R"([{"id": 1, "quicken_time": 1000}])");
	Online::LogIn(game, 10);
	Give(Fibre, 15);
	WorkDesk::Order(RopeRecipe(), 5);
	LoadPanel::AddPanel("ProcessingPanel");
	Press("Desk/Fast");
	Press("SpeedUpUI/Diamonds/Count/Add");
	// The progress is set while the panel is already open, so the saving must be reckoned from the
	// desk's present state.
	Desk().passTime = "700";
	// Both clocks are read just before the press, because the time the press itself takes also
	// shortens the order and must not be credited to the diamonds.
	int64_t left = WorkDesk::TimeLeft(), then = WorldTime();
	Press("SpeedUpUI/True");
	// Two diamonds at 1000 each save 2000, and they bring the purse from 10 to 8. The tolerance of
	// 10 covers the moments between the readings.
	EXPECT_NEAR(double(WorkDesk::TimeLeft()), double(left - 2000 - (WorldTime() - then)), 10);
	EXPECT_EQ(Owned(Rope), 1);
	EXPECT_EQ(Online::Diamonds(), 8);

	WorkDesk::Skip(1000000);
	EXPECT_EQ(Owned(Rope), 5);
	EXPECT_FALSE(WorkDesk::Recipe());
}

TEST_F(AtTheWorkDesk, AnOrderThatEndsWhileItIsHurriedCostsNothing) {
	Online::LogIn(game, 10);
	Give(Fibre, 3);
	WorkDesk::Order(RopeRecipe(), 1);
	LoadPanel::AddPanel("ProcessingPanel");
	Press("Desk/Fast");
	// The answer to the payment is held back, so the order's only rope can be finished by
	// UpdateProcess in between. The Pass of 6 then outlasts the delay of 5.
	Online::Do("spoil /pay/consumeGoods late 5");
	Press("SpeedUpUI/True");
	WorkDesk::UpdateProcess(RopeRecipe().need_time());
	game.Pass(6);
	EXPECT_EQ(Owned(Rope), 1);
	EXPECT_EQ(Online::Diamonds(), 10);
}

TEST_F(AtTheWorkDesk, WhatItMadeWhileHeWasAwayIsToldAsOneSum) {
	constexpr int ThreeHours = 3 * 3600;
	Give(Fibre, 3 * 50);
	WorkDesk::Order(RopeRecipe(), 50);
	// The three hours are enough for all fifty ropes, so the desk must also be left without a
	// recipe.
	OfflineCatchUp::CatchUp(0, ThreeHours);
	EXPECT_EQ(Owned(Rope), 50);
	EXPECT_THAT(Toast(), testing::EndsWith("*50"));
	EXPECT_FALSE(WorkDesk::Recipe());
}

TEST_F(AtTheWorkDesk, AHandHurriesItAndAmberFinishesIt) {
	Give(Fibre, 9);
	WorkDesk::Order(RopeRecipe(), 3);
	LoadPanel::AddPanel("ProcessingPanel");
	// Holding the button for 2 completes one of the three ropes, and letting go must end the
	// hurrying.
	Do("hold ProcessingPanel/Desk/SpeedUp 2");
	EXPECT_EQ(Owned(Rope), 1);
	EXPECT_FALSE(Desk().IsSeedUp);

	Press("Desk/Fast");
	Press("SpeedUpUI/Tips/2");
	Press("SpeedUpUI/True");
	EXPECT_EQ(Toast(), Word(191));
	Give(Amber, 1);
	Press("SpeedUpUI/True");
	EXPECT_EQ(Owned(Rope), 3);
	EXPECT_EQ(Owned(Amber), 0);
	// Three ropes came out of this order but the counter stands at 1, so it doesn't count pieces.
	EXPECT_EQ(Desk().MakePropTimes, 1);
}

TEST_F(AtTheWorkDesk, WhatItMakesCountsForTasksThatAskToMakeIt) {
	constexpr int MakeRopes = 12; // three of them
	Give(Fibre, 6);
	Give(Amber, 1);
	MainTaskInfo &task = Begin(MakeRopes);
	ASSERT_TRUE(WorkDesk::Order(RopeRecipe(), 2));
	WorkDesk::UpdateProcess(RopeRecipe().need_time());
	EXPECT_EQ(task.FinishNum, 1);
	// The first rope is made by time and the second by amber; each way must add exactly one to the
	// task. Two of three leaves the task unfinished, so its count can still be read.
	ASSERT_TRUE(WorkDesk::FinishWithItem());
	EXPECT_EQ(task.FinishNum, 2);
}

TEST_F(AtTheWorkDesk, MaterialsThatComeBackAreNotBroughtHomeAgain) {
	constexpr int BringMaterials = 20003;
	MainTaskInfo &task = Begin(BringMaterials);
	DropModule::AddDropProp(PropType::Material, Fibre, 6, DropPropWay::其他);
	ASSERT_TRUE(WorkDesk::Order(RopeRecipe(), 2));
	WorkDesk::Cancel();
	EXPECT_EQ(Owned(Fibre), 6);
	// The six fibres count once when they drop. The refund by Cancel puts the same six back in the
	// bag, and a count of 12 would mean they were taken for new ones.
	EXPECT_EQ(task.FinishNum, 6);
}

TEST_F(AtTheWorkDesk, TheFurnaceMeltsTheChosenPiecesWhileItsFuelLasts) {
	constexpr int Club = 1021;
	ChangedRows values(CSV::smelter_disassemble_def::ms_table,
	                   R"([{"id": 1021, "energy_raise": 80, "fuel_cost": 50}])");
	Give(Timber, 25);
	for (int piece = 0; piece < 3; piece++) Give(Club, 1, PropType::Equipment);
	Records<PropInfo> &bag = PlayerData::GetbackpackInfo()->PropList;
	// Taken before the melting, since removing the piece in front of it moves it from index 2 to
	// index 1.
	auto kept = bag[2];
	bag[3]->Durable /= 2;
	Furnace::State() = {.EnergyNum = 900, .Fuel = 950};
	LoadPanel::AddPanel("MeltingFurnacePanel");
	auto melt = [this] {
		for (const char *button : {"AddEquip", "AddEquipUI/Scroll View/Viewport/Content/1",
		                           "AddEquipUI/Scroll View/Viewport/Content/3", "AddEquipUI/Make"})
			Tap(std::string("MeltingFurnacePanel/") + button);
	};
	// The same choice is tried twice: 950 of fuel is too little for it, and after timber has been
	// added it goes through.
	melt();
	EXPECT_EQ(Toast(), Word(1023));
	Tap("MeltingFurnacePanel/AddEquipUI/Ret");
	Tap("MeltingFurnacePanel/AddFuel", 2);
	EXPECT_EQ(Toast(), Word(1025));
	EXPECT_EQ(Owned(Timber), 15);

	melt();
	// Comparing the saved text covers the whole state: fields not named here have their default
	// values, so an unexpected change in one of them fails too.
	EXPECT_EQ(SavedText(Furnace::State()),
	          SavedText(MeltingCastingInfo{.EnergyNum = 100, .Fuel = 50, .CanMakeEquipNum = 2}));
	EXPECT_EQ(bag, (Records<PropInfo>{bag[0], kept}));
}

} // namespace
