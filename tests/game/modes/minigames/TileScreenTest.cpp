/*
 * Plays the minigame panels by scripted taps and checks racks, tool counts, diamonds and rewards,
 * mostly for the tile panel. The tile tests reach the panel through Begin or a direct Init, then
 * tap its start button, because no tile can be played before that. Several tests kill the game
 * with Restart and compare what came back from the save with what the online service holds. The
 * later tests open four different games through one table of cases and listen to the callbacks for
 * winning and losing. Tool counts and the current level are read from the shared record in
 * GameInfoData, which some tests also change by hand to set the scene.
 */
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/modes/minigames/CommonSudokuPanel.h"
#include "game/modes/minigames/RandomMazePanel.h"
#include "game/modes/minigames/ThreeConsumerData.h"
#include "game/modes/minigames/ThreeConsumerGamePanel.h"
#include "game/save/GameInfoData.h"
#include "game/save/SlotSave.h"
#include "game/shop/adverts/AdDropPanel.h"
#include "game/world/riddles/boards/WaterPipePanel.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/drop_def.h"
#include "tables/remove_stack_def.h"
#include "tests/game/net/Online.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using namespace ThreeConsumerGames;

namespace {

ThreeConsumerData &Record() { return *GameInfoData::Me->threeConsumerData; }

class TileScreen : public PlayingTest {
protected:
	// The second path contains a space, in "Scroll View", and is written in brackets. Tapping it
	// buys whatever the open AdFunctionPanel offers.
	const std::string Panel = "ThreeConsumerGamePanel/",
	                  Diamonds = "[AdFunctionPanel/Scroll View/Viewport/Content/diamond/Go]";

	void SetUp() override {
		game.Begin("ashore");
		Tidy();
	}
	// The beginning of a game may leave loading, hint and plot panels open. They have to go first,
	// or they would lie over the panel that a test wants to tap. The short pass lets the closing
	// take effect.
	void Tidy() {
		LoadPanel::ClearPanel();
		for (const char *panel : {"HintPlotPanel", "PlotPanel"}) LoadPanel::ClosePanel(panel);
		game.Pass(0.1);
	}
	void Begin(int level = 101) {
		Open<ThreeConsumerGamePanel>()->Init(level, IntoType::三消入口);
		Do("tap " + Panel + "GameStateHintUI/TrueBtn");
	}
	static int Uses(int tool) { return Record().GetFunctionPropNum(tool); }
	int InSlot() const { return Canvas::Node()->At(Panel + "Slot/Scroll View/Viewport/Content")->Count(); }
	/// So many cards fit into the rack.
	int Places() const { return int(Canvas::Node()->At(Panel + "Slot/Scroll View")->Size().x / 66); }
	// Taps the first card that still lies on the board and is not covered, and does nothing when
	// there is none. The node's own path may begin above the panel, so whatever stands before
	// "Three" is cut off to get a path the tap command can use.
	void TapFreeCard() {
		for (auto &view : Canvas::Node()->At(Panel + "Cards")->All<CardShow>())
			if (view->GetCard()->LiesOnBoard() && view->GetCard()->IsCanLook) {
				std::string path = view->node->Path();
				return Do("tap " + path.substr(path.find("Three")) + "/Box");
			}
	}
};

TEST_F(TileScreen, APauseTakesNoTapsAndStopsTheClock) {
	// The limit is 61 seconds, so that after one second of play the clock reads 61 - 1 = 60, which
	// is 01:00, or 00:59 if a little more has gone by.
	Open<ThreeConsumerGamePanel>()->Init(
	    101, IntoType::解迷入口, [] {}, 61, [] {});
	Do("tap " + Panel + "GameStateHintUI/TrueBtn");
	game.Pass(1);
	std::string before = Read(Panel + "Time");
	EXPECT_THAT(before, testing::MatchesRegex("01:00|00:59"));
	Do("tap " + Panel + "System/System");
	// The same button pauses and, at its next tap, goes on. In between, a card and a tool are
	// tried, and both must leave the rack and the count of uses as they were.
	Do("tap " + Panel + "System/Function/1");
	TapFreeCard();
	Do("tap " + Panel + "FunctionBtn/1");
	EXPECT_EQ(Toast(), Word(2609));
	game.Pass(30);
	EXPECT_EQ(InSlot(), 0);
	EXPECT_EQ(Uses(1), 3);
	EXPECT_EQ(ThreeConsumerGamePanel::WorldSpeed(), 0);
	Do("tap " + Panel + "System/Function/1");
	TapFreeCard();
	EXPECT_EQ(InSlot(), 1);
	// Had the clock run through the thirty seconds of the pause, it would read below 00:30. The
	// range leaves a few seconds for the taps themselves.
	EXPECT_THAT(Read(Panel + "Time"), testing::MatchesRegex("00:5[5-9]"));
}

TEST_F(TileScreen, ToolsThatRunOutAndMoreRoomAreBoughtAndAct) {
	Online::LogIn(game, 100);
	Begin();
	Do("tap " + Panel + "FunctionBtn/3");
	EXPECT_EQ(Uses(3), 3) << "there is nothing to take back";
	// With no use left, the tool's button leads to the offer in AdFunctionPanel instead of acting.
	Record().ThreeConsumerPropNumDic["2"] = 0;
	TapFreeCard();
	Do("tap " + Panel + "FunctionBtn/2");
	Do("tap " + Diamonds);
	Do("wait 0.2");
	EXPECT_EQ(InSlot(), 0) << "it was set aside at once";
	// A purchase brings two uses and the tool acts at once, so 0 + 2 - 1 = 1 is left. Tool 3
	// further down keeps both, because the card it could have taken back has already been set
	// aside.
	EXPECT_EQ(Uses(2), 1);
	Record().ThreeConsumerPropNumDic["3"] = 0;
	Do("tap " + Panel + "FunctionBtn/3");
	Do("tap " + Diamonds);
	Do("wait 0.2");
	EXPECT_EQ(Read(Panel + "FunctionBtn/3/Num/Text"), "2") << "there is nothing to take back yet";
	EXPECT_EQ(Places(), ThreeConsumerBase::Room);
	Do("tap " + Panel + "Slot/AddBtn");
	Do("tap " + Diamonds);
	Do("wait 0.2");
	for (int visits = 0; visits < 3; visits++) { // leaving loses nothing that was paid for
		EXPECT_FALSE(IsOpen("AdFunctionPanel"));
		EXPECT_EQ(Read(Panel + "Slot/AddBtn/Text"), "not there");
		EXPECT_EQ(Places(), ThreeConsumerBase::RoomWithBox);
		Do("tap " + Panel + "Ret");
		game.Pass(0.1);
		Begin();
	}
	// Three purchases at 10 diamonds each: tool 2, tool 3 and the wider rack, so 100 - 30 = 70.
	// The visits in the loop must not have cost anything more.
	EXPECT_EQ(Online::Diamonds(), 70);
}

/// Whenever the power fails, either the tool is there or the diamonds are.
TEST_F(TileScreen, APaidToolOutlivesAKill) {
	// In the first round one more "later 1s" stands between the purchase and the kill, in the
	// second the kill follows almost at once. Both rounds begin a new game with 100 diamonds, so
	// the second does not depend on the first.
	for (bool isSaved : {true, false}) {
		game.Begin("ashore");
		Online::LogIn(game, 100);
		Tidy();
		Begin();
		// The count starts from nothing, so that a use found after the restart can only be the one
		// that was paid for.
		Record().ThreeConsumerPropNumDic["1"] = 0;
		Do("later 1s");
		Do("tap " + Panel + "FunctionBtn/1");
		Do("tap " + Diamonds);
		if (isSaved) Do("later 1s");
		Do("wait 0.02");
		game.Restart();
		Online::LogIn(game);
		Do("resume");
		game.Pass(1);
		// Both sides are truth values: the tool is there exactly when 10 of the 100 diamonds are
		// gone. This rules out a payment without a tool as well as a tool without a payment. Which
		// of the two good outcomes occurs is left open here.
		EXPECT_EQ(Uses(1) > 0, Online::Diamonds() == 90);
		// Where there was time to save, getting the diamonds back is not enough: the tool itself
		// must be there.
		EXPECT_TRUE(Uses(1) > 0 || !isSaved);
	}
}

/// They count for the next play, to its end.
TEST_F(TileScreen, APaidLifeAndMoreRoomOutliveAKill) {
	constexpr int Again = 2607;
	Online::LogIn(game, 100);
	Tidy();
	Begin(102);
	Do("tap " + Panel + "Slot/AddBtn");
	Do("tap " + Diamonds);
	Do("wait 0.2");
	// Plays the level until it is lost, which brings up the offer of one more life. The life is
	// bought before the kill, so the next play begins with it already used up as an offer.
	Do("tiles ThreeConsumerGamePanel badly");
	Do("tap " + Diamonds);
	Do("wait 0.2");
	SlotSave::End();
	game.Restart();
	Online::LogIn(game);
	Do("resume");
	Tidy();
	Begin(102);
	EXPECT_EQ(Read(Panel + "Slot/AddBtn/Text"), "not there");
	Do("tiles ThreeConsumerGamePanel badly");
	// One life can be bought for a play, and the one bought before the kill counts for this play.
	// So losing now ends it without another offer, and the button proposes to try again.
	EXPECT_FALSE(IsOpen("AdFunctionPanel"));
	EXPECT_EQ(Read(Panel + "GameStateHintUI/TrueBtn/Text"), Word(Again));
	Do("tap " + Panel + "GameStateHintUI/TrueBtn");
	// The new play starts from nothing: the wider rack is for sale again, and losing brings the
	// offer of a life back.
	EXPECT_NE(Read(Panel + "Slot/AddBtn/Text"), "not there");
	Do("tiles ThreeConsumerGamePanel badly");
	EXPECT_TRUE(IsOpen("AdFunctionPanel"));
}

/// A deal that was paid for takes away nothing else that was.
TEST_F(TileScreen, MoreRoomOutlivesABoughtDeal) {
	Online::LogIn(game, 100);
	Begin(102);
	Do("tap " + Panel + "Slot/AddBtn");
	Do("tap " + Diamonds);
	Do("wait 0.2");
	TapFreeCard();
	Do("tap " + Panel + "System/System");
	Do("tap " + Panel + "System/Function/2");
	Do("tap " + Diamonds);
	Do("wait 0.2");
	// The wider rack and the new deal cost 10 each, 100 - 20 = 80. The card tapped before is out
	// of the rack, but the added room stays.
	EXPECT_EQ(Online::Diamonds(), 80);
	EXPECT_EQ(InSlot(), 0);
	EXPECT_EQ(Read(Panel + "Slot/AddBtn/Text"), "not there");
	Do("tiles ThreeConsumerGamePanel badly");
	Do("tap " + Diamonds);
	Do("wait 0.2");
	EXPECT_EQ(Online::Diamonds(), 70) << "one more life can be had as before";
}

TEST_F(TileScreen, ABoughtLifeIsNotGivenUpWithOneTap) {
	Online::LogIn(game, 100);
	Begin(102);
	Do("tiles ThreeConsumerGamePanel badly");
	Do("tap " + Diamonds);
	Do("wait 0.2");
	Do("tap " + Panel + "Ret");
	// Leaving asks first. A refusal keeps the panel open with the bought life, and only the
	// confirmed second try closes it.
	Do("tap SmallHintPanel/False");
	EXPECT_TRUE(IsOpen("ThreeConsumerGamePanel"));
	Do("tap " + Panel + "Ret");
	Do("tap SmallHintPanel/True");
	EXPECT_FALSE(IsOpen("ThreeConsumerGamePanel"));
}

/// The first reward comes once, however often the power fails. Winning an old level does not throw anybody back.
TEST_F(TileScreen, ALevelPaysItsFirstRewardOnce) {
	int gold = BackpackModule::GetPropNum(201, 1);
	// The second round wins the same level after a restart. The gold must still be 40 above the
	// start and not 80, which shows that both the reward and the mark that it was paid came
	// through the save.
	for (int wins = 0; wins < 2; wins++) {
		Begin(101);
		Do("tiles ThreeConsumerGamePanel");
		EXPECT_EQ(BackpackModule::GetPropNum(201, 1), gold + 40);
		// The first win moves the record from 101 to 102. Then 110 is set by hand, and winning 101
		// again must leave it there instead of setting it back to 102.
		EXPECT_EQ(Record().NowLevel, wins ? 110 : 102);
		Record().NowLevel = 110;
		Do("later 1s");
		Do("wait 0.02");
		game.Restart();
		Do("resume");
		Tidy();
	}
	EXPECT_EQ(Record().NowLevel, 110);
}

TEST_F(TileScreen, AWinBringsWhatWasTold) {
	// Nothing is played here: the tables themselves are checked. A drop whose smallest and largest
	// amounts are equal always gives the same, so an amount told beforehand is the amount
	// received. Ids without an entry in the drop table are passed over.
	for (auto &level : CSV::remove_stack_def::ms_table)
		for (int id : {level.first_drop(), level.multiple_drop()})
			if (auto *drop = CSV::drop_def::Find(id))
				for (int i = 0; i < drop->item_id().size(); i++)
					EXPECT_EQ(drop->min_item_num()[i], drop->max_item_num()[i]) << id;
}

TEST_F(TileScreen, AnElementIsUsedUpWithItsLastLevel) {
	constexpr int Table = 712001, LastLevel = 712103;
	auto *state = MapInfoModule::AddMapWidgetNature(Table);
	ASSERT_TRUE(state);
	for (int level : {712101, 712102, LastLevel}) {
		state->NowLevel = level;
		Open<ThreeConsumerGamePanel>()->Init(level, IntoType::解迷入口, MapInfoModule::FindMapWidgetNature(Table));
		Do("tap " + Panel + "GameStateHintUI/TrueBtn");
		// One try may lose, so the level is played again until the hint shows word 151, the sign
		// of a win, at most 40 times. An offer of one more life is declined, since it would cover
		// the button that starts the next try.
		for (int tries = 0; tries < 40 && Read(Panel + "GameStateHintUI/T1") != Word(151); tries++) {
			Do("tiles ThreeConsumerGamePanel");
			if (IsOpen("AdFunctionPanel")) Do("tap AdFunctionPanel/Ret");
			if (Read(Panel + "GameStateHintUI/T1") != Word(151)) Do("tap " + Panel + "GameStateHintUI/TrueBtn");
		}
		// Of the three levels only 712103 may use the element up. After 712101 and 712102 it has
		// to stay, and the button shows another word.
		EXPECT_EQ(state->IsUse(), level == LastLevel);
		EXPECT_EQ(Read(Panel + "GameStateHintUI/TrueBtn/Text"), Word(level == LastLevel ? 111 : 2334));
		Do("tap " + Panel + "GameStateHintUI/Ret");
	}
	EXPECT_EQ(Record().NowLevel, 101) << "these are no levels of the game corner";
}

// Whoever opens a game hears one outcome, once.

using Action = TimedGame::Action;
// How one game is opened and played to either end. The first step of giveUp must be the tap that
// brings up the question whether to leave, because the test answers that question once with no
// before it runs the whole list.
struct Case {
	const char *name, *panel;
	std::function<void(Action won, Action lost)> open;
	std::vector<std::string> win, giveUp;
};

// Each game gets a limit of 50 seconds, on which the waiting times of the test below rest. The
// order of limit and callbacks differs between the Init methods, so each entry has its own lambda
// with the same two arguments.
std::vector<Case> Games() {
	return {
	    {"tiles",
	     "ThreeConsumerGamePanel",
	     [](Action won, Action lost) {
		     Open<ThreeConsumerGamePanel>()->Init(712201, IntoType::解迷入口, won, 50, lost);
	     },
	     {"tiles ThreeConsumerGamePanel"},
	     {"tap ThreeConsumerGamePanel/Ret", "tap SmallHintPanel/True"}},
	    {"maze",
	     "RandomMazePanel",
	     [](Action won, Action lost) { Open<Maze::RandomMazePanel>()->Init(712002, 50, won, lost); },
	     {"maze RandomMazePanel"},
	     {"tap RandomMazePanel/Content/Ret", "tap SmallHintPanel/True"}},
	    {"sums",
	     "CommonSudokuPanel",
	     [](Action won, Action lost) { Open<MiniGame_Common::CommonSudokuPanel>()->Init({5}, 50, won, lost); },
	     {"tap CommonSudokuPanel/Content/Sudoku/1", "tap CommonSudokuPanel/Content/Sudoku/2",
	      "tap CommonSudokuPanel/Content/Sudoku/3", "tap CommonSudokuPanel/Content/Sudoku/4",
	      "tap CommonSudokuPanel/Content/Sudoku/5", "tap CommonSudokuPanel/Content/Sudoku/6",
	      "tap CommonSudokuPanel/Content/Sudoku/7", "tap CommonSudokuPanel/Content/Sudoku/8",
	      "tap CommonSudokuPanel/Content/True", "tap CommonSudokuPanel/Content/Sudoku/9",
	      "tap CommonSudokuPanel/Content/True", "tap CommonSudokuPanel/Content/True"},
	     {"tap CommonSudokuPanel/Content/Ret", "tap SmallHintPanel/True"}},
	    {"pipes",
	     "WaterPipePanel",
	     [](Action won, Action lost) { Open<WaterPipePanel>()->Init(2, won, 50, lost, true); },
	     {"upright WaterPipePanel/Grid"},
	     {"tap WaterPipePanel/Ret", "tap SmallHintPanel/True"}},
	};
}

TEST_F(TileScreen, EachGameTellsItsOpenerOneOutcomeOnce) {
	for (const Case &each : Games()) {
		game.Begin("ashore");
		Online::LogIn(game, 50);
		Tidy();
		// Outcomes are appended and not overwritten, so a second call would show: two wins read
		// "wonwon", a win and then a loss "wonlost".
		std::string heard;
		auto begin = [&] {
			heard.clear();
			each.open([&] { heard += "won"; }, [&] { heard += "lost"; });
			game.Pass(0.1);
			if (each.panel == std::string("ThreeConsumerGamePanel")) Do("tap " + Panel + "GameStateHintUI/TrueBtn");
		};
		// After the first check the panels are closed and 70 seconds pass, more than the limit of
		// 50. A clock that still ran, or an answer that came late, would add to what was heard.
		// The scale of 1 shows that no pause outlived the panel.
		auto end = [&](const char *how, const char *outcome) {
			game.Pass(0.1);
			EXPECT_EQ(heard, outcome) << each.name << ", " << how;
			LoadPanel::ClosePanel(each.panel);
			LoadPanel::ClosePanel("AdFunctionPanel");
			game.Pass(70);
			EXPECT_EQ(heard, outcome) << each.name << ", long after " << how;
			EXPECT_EQ(Clock::Scale(), 1);
		};
		begin();
		for (const std::string &step : each.win) Do(step);
		end("a win", "won");
		begin();
		Do(each.giveUp.front());
		Do("tap SmallHintPanel/False"); // one tap loses nothing
		EXPECT_EQ(heard, "") << each.name;
		for (const std::string &step : each.giveUp) Do(step);
		end("giving up", "lost");
		begin();
		// The limit runs out after 50 seconds, so the offer of more time has to appear within 55.
		// Declining it closes the game and counts as a loss.
		Do("until AdFunctionPanel 55");
		Do("tap AdFunctionPanel/Ret");
		EXPECT_FALSE(IsOpen(each.panel));
		end("more time was declined", "lost");
		begin();
		Do("until AdFunctionPanel 55");
		Do("tap " + Diamonds);
		Do("until AdFunctionPanel 40"); // and again after the thirty seconds that were bought
		EXPECT_EQ(heard, "");
		// The payment's answer now comes after the tap has long been handled. Nothing may be told
		// while it is awaited, and once it is there the game must still be one that can be given
		// up, with a single loss told.
		Online::Do("spoil /pay/consumeGoods late 2");
		Do("tap " + Diamonds);
		EXPECT_EQ(heard, "");
		Do("wait 3");
		for (const std::string &step : each.giveUp) Do(step);
		end("more time was paid late", "lost");
	}
}

TEST_F(TileScreen, MoreTimeIsOfferedAfterWhatWasFoundAndLastsInAnyCase) {
	Online::LogIn(game, 50);
	Tidy();
	Open<Maze::RandomMazePanel>()->Init(712002, 5, [] {}, [] {});
	// Lies over the maze like a find during play. The limit of 5 seconds is long over after a
	// minute, yet the offer must wait until this panel is closed.
	Open<AdDropPanel>()->Init({}, "", "", {});
	game.Pass(60);
	EXPECT_FALSE(IsOpen("AdFunctionPanel"));
	Do("tap AdDropPanel/Ret");
	Do("until AdFunctionPanel 1");
	Do("tap " + Diamonds);
	// Thirty seconds were bought: after 20 there may be no new offer, and it must come within the
	// next 15, as 20 + 15 = 35 is more than 30.
	game.Pass(20);
	EXPECT_FALSE(IsOpen("AdFunctionPanel"));
	Do("until AdFunctionPanel 15");
}

} // namespace
