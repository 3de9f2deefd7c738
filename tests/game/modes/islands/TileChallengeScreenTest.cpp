/*
 * Plays the tile challenge through its buttons and checks what the player and the fight data are
 * left with. Most tests call Begin, which opens the board on a held island, and then let game time
 * pass: about three seconds go by before the board can be played. The clock of the round, the time
 * of the whole run and the speed of the world are watched together, since pausing, helping and
 * leaving touch them all. Only the test about more room logs in to a service; the last one stays
 * on the call panel and needs no board.
 */
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/islands/ElimimateFightData.h"
#include "game/modes/islands/tiles/EliminateCallPanel.h"
#include "game/modes/islands/tiles/ThreeConsumerGamePanel_Island.h"
#include "game/modes/minigames/CardShow.h"
#include "game/save/SlotSave.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "tests/game/modes/islands/SpecialWaters.h"
#include "tests/game/net/Online.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using namespace IslandsPlunder;

namespace {

/// The board by itself: nobody answers its requests.
class TileChallengeScreen : public PlayingTest {
protected:
	const std::string Panel = "ThreeConsumerGamePanel_Island";

	void SetUp() override {
		game.Begin("ashore");
		LoadPanel::ClearPanel();
		IslandEliminateData::Instance->Lineup = {1, 2, 3, 4, 5};
	}
	// With isExplained false the pages come first, and the board waits until they are closed.
	void Begin(bool isExplained = true) {
		::IslandsPlunder::IslandsPlunder::Instance->isShowElimimateExplain = isExplained;
		Open<ThreeConsumerGamePanel_Island>()->Init(HeldIsland(), {});
	}
	int Left() const { return ToInt(Read(Panel + "/Time"), -1); }
	int InSlot() const { return Canvas::Node()->At(Panel + "/Slot/Scroll View/Viewport/Content")->Count(); }
	// Taps the first card that lies on the board uncovered, and just that one. If there is none it
	// does nothing, so a test should also check the toast or the slot.
	void TapFreeCard() {
		for (auto &view : Canvas::Node()->At(Panel + "/Cards")->All<ThreeConsumerGames::CardShow>())
			if (view->GetCard()->LiesOnBoard() && view->GetCard()->IsCanLook) {
				// Do wants a path that starts at the panel, so whatever stands before its name is
				// cut off.
				std::string path = view->node->Path();
				return Do("tap " + path.substr(path.find("Three")) + "/Box");
			}
	}
};

TEST_F(TileChallengeScreen, ThePagesAreReadOnceAndHelpHoldsTheClock) {
	Begin(false);
	game.Pass(5);
	EXPECT_FALSE(ThreeConsumerGamePanel_Island::Me->IsPlaying());
	Do("tap ElimimateExplainPanel/NextButton");
	Do("tap ElimimateExplainPanel/UpButton");
	// Going back has returned to page 1. Three taps lead to page 4, and the fourth closes the
	// panel.
	for (int page = 1; page <= 4; page++) Do("tap ElimimateExplainPanel/NextButton");
	EXPECT_FALSE(IsOpen("ElimimateExplainPanel"));
	game.Pass(3);
	ASSERT_TRUE(ThreeConsumerGamePanel_Island::Me->IsPlaying());
	EXPECT_TRUE(::IslandsPlunder::IslandsPlunder::Instance->isShowElimimateExplain);
	int before = Left();
	Do("tap " + Panel + "/System/Help");
	EXPECT_EQ(Screen::WorldSpeed(), 0);
	game.Pass(20);
	for (int page = 1; page <= 4; page++) Do("tap ElimimateExplainPanel/NextButton");
	// The taps may cost up to 4 seconds; the 20 spent reading must not be among them.
	EXPECT_GE(Left(), before - 4);
	EXPECT_GT(Screen::WorldSpeed(), 0);
}

/// By then the service has ended the run, and nobody shall play for nothing.
TEST_F(TileChallengeScreen, WhoWasAwayForTooLongBeforeItBeganHasLost) {
	Begin(false);
	game.Pass(3);
	auto island = ElimimateFightData::Instance->island;
	island->occupyingUserID = 5; // himself
	// 31 minutes, just past the half hour that a run may last. The pages are still open, so the
	// board notices only once they are closed.
	Clock::Skip(31 * 60);
	for (int page = 1; page <= 4; page++) Do("tap ElimimateExplainPanel/NextButton");
	game.Pass(4);
	EXPECT_TRUE(IsOpen("ElimimateSettlePanel"));
	EXPECT_EQ(island->occupyingUserID, Island::Nobody) << "he may try again";
}

/// Each pause costs a second, of the round as of the run.
TEST_F(TileChallengeScreen, APauseStopsTheClockAndTheWorld) {
	Begin();
	game.Pass(3);
	// Falls by one for each second that counts against the run, so a pause must leave it nearly as
	// it was.
	double run = ElimimateFightData::Instance->StartTime - Clock::Game();
	int before = Left();
	Do("tap " + Panel + "/System/Stop");
	TapFreeCard();
	EXPECT_EQ(InSlot(), 0);
	EXPECT_EQ(Toast(), Word(2609));
	game.Pass(30);
	EXPECT_EQ(Screen::WorldSpeed(), 0);
	Do("tap " + Panel + "/System/Stop");
	// The first tap plays on. The second comes within the same second and is refused, so the game
	// is running when the card is tapped.
	Do("tap " + Panel + "/System/Stop");
	EXPECT_EQ(Toast(), Word(1540)) << "only once a second";
	TapFreeCard();
	EXPECT_EQ(InSlot(), 1);
	// One second for the pause and about three for the taps. With the tolerance 2 to 6 may be
	// gone, far from the 30 that passed.
	EXPECT_NEAR(Left(), before - 1 - 3, 2);
	EXPECT_NEAR(ElimimateFightData::Instance->StartTime - Clock::Game(), run - 1 - 3, 2);
	before = Left();
	// Going back holds the clock just as the button does.
	Do("back");
	game.Pass(30);
	EXPECT_NEAR(Left(), before - 1, 1);
}

/// Whatever way a round ends, the companions attack, and the next board follows.
TEST_F(TileChallengeScreen, EachRoundEndsInAnAttack) {
	Begin();
	auto fight = ElimimateFightData::Instance;
	Do("tiles " + Panel + " badly");
	game.Pass(7);
	float dealt = fight->DamageStatistics;
	EXPECT_GT(dealt, 300) << "five companions, without any help";
	EXPECT_LT(dealt, 1000);
	ASSERT_EQ(fight->elimimateRoundDatas.size(), 1u);
	// The round is written down with the share of health left after its attack, not before it.
	EXPECT_NEAR(fight->elimimateRoundDatas[0].MonsterResidueHpPara, fight->MonsterResidueHpPara(), 0.001);
	game.Pass(1);
	ASSERT_TRUE(ThreeConsumerGamePanel_Island::Me->IsPlaying());
	EXPECT_EQ(InSlot(), 0);
	// 60 seconds for the round to run out untouched, then 7 for its attack as above.
	game.Pass(60 + 7);
	EXPECT_EQ(fight->elimimateRoundDatas.size(), 2u) << "time was up";
}

/// Leaving asks first. Without a service the player gets away, too.
TEST_F(TileChallengeScreen, EveryWayOutSetsTheWorldFree) {
	// Both turns share one game, so a world left standing by the first would spoil the second.
	for (bool isPaused : {false, true}) {
		Begin();
		game.Pass(3);
		if (isPaused) Do("tap " + Panel + "/System/Stop");
		if (isPaused) Do("wait 1");
		Do("tap " + Panel + "/Ret");
		Do("tap SmallHintPanel/False");
		// Staying also ends a pause made before, so in the second turn the world moves again
		// without another tap on Stop.
		EXPECT_GT(Screen::WorldSpeed(), 0) << "he plays on";
		Do("wait 1");
		Do("tap " + Panel + "/Ret");
		Do("tap SmallHintPanel/True");
		Do("wait 1");
		EXPECT_FALSE(IsOpen(Panel.c_str()));
		EXPECT_EQ(Screen::WorldSpeed(), 1);
	}
}

/// The answer may be lost: it is sent again as often as the player likes.
TEST_F(TileChallengeScreen, AReportThatIsNotHeardCanBeSentAgain) {
	Begin();
	// Played well, the tiles bring the monster down to 0, and the report of it fails at once.
	Do("tiles " + Panel);
	ASSERT_TRUE(IsOpen("SmallHintPanel"));
	EXPECT_EQ(ElimimateFightData::Instance->MonsterResidueHp(), 0);
	// Yes sends the report again. It fails as before, so the question is back a second later.
	Do("tap SmallHintPanel/True");
	Do("wait 1");
	Do("back");
	ASSERT_TRUE(IsOpen("SmallHintPanel")) << "there is still no service, and only a tap gives up what was won";
	Do("tap SmallHintPanel/False");
	Do("wait 1");
	EXPECT_FALSE(IsOpen(Panel.c_str()));
	EXPECT_EQ(Screen::WorldSpeed(), 1);
}

/// After half an hour the service ends it. Whoever was thinking about a tool then is no longer asked to pay for it.
TEST_F(TileChallengeScreen, AnOfferEndsWithTheRun) {
	Begin();
	game.Pass(3);
	Do("tap " + Panel + "/Slot/AddBtn");
	ASSERT_TRUE(IsOpen("AdFunctionPanel"));
	// 20 minutes leave the run alive and the offer open; 11 more make 31 and end both.
	Do("later 20m");
	ASSERT_TRUE(IsOpen("AdFunctionPanel"));
	Do("later 11m");
	EXPECT_FALSE(IsOpen("AdFunctionPanel"));
	EXPECT_TRUE(IsOpen("ElimimateSettlePanel"));
	Do("see GameHintPanel 30"); // minutes: why he has lost
}

/// A kill is no end of a run: the next one has what was paid for.
TEST_F(TileChallengeScreen, MoreRoomLastsUntilARunIsOverOrLeft) {
	// The button is there only while the extra room has not been bought.
	auto isOffered = [&] { return Canvas::Node()->At(Panel + "/Slot/AddBtn")->Visible(); };
	Online::LogIn(game, 100);
	for (bool isLeft : {true, false}) {
		Begin();
		game.Pass(3);
		ASSERT_TRUE(isOffered());
		Do("tap " + Panel + "/Slot/AddBtn");
		Do("tap [AdFunctionPanel/Scroll View/Viewport/Content/diamond/Go]");
		Do("wait 0.2");
		SlotSave::End();
		// Restarting in the middle of the run stands for the kill. The room must still be there
		// afterwards, without being paid for again.
		game.Restart();
		Online::LogIn(game);
		Do("resume");
		LoadPanel::ClearPanel();
		Begin();
		game.Pass(3);
		EXPECT_FALSE(isOffered());
		// The first turn leaves, and the check at the head of the second shows that the room is
		// gone. The second wins, which is checked after the loop.
		if (isLeft) {
			Do("tap " + Panel + "/Ret");
			Do("tap SmallHintPanel/True");
			Do("wait 1");
		} else {
			Do("tiles " + Panel);
		}
		LoadPanel::ClearPanel();
	}
	Begin();
	EXPECT_TRUE(isOffered());
	// Two purchases took 20 of the 100, one in each turn; the restarts cost nothing.
	EXPECT_EQ(Online::Diamonds(), 80);
}

TEST_F(TileChallengeScreen, TheQuestionGoesWithTheDaysCards) {
	// Enough gold to pay with, so that an unchanged sum at the end means nothing was bought, not
	// that he was too poor.
	DropModule::AddDropProp(Items::Gold.type, Items::Gold.id, 5000, DropPropWay::其他);
	int gold = BackpackModule::GetPropNum(Items::Gold);
	Open<EliminateCallPanel>();
	game.Pass(0.3);
	for (const char *button : {"Reset", "Buy"}) {
		Do("tap EliminateCallPanel/Content/Cards/1");
		Do(std::string("tap EliminateCallPanel/Content/") + button);
		ASSERT_TRUE(IsOpen("SmallHintPanel"));
		bool isAside = button == std::string("Buy");
		// Another message takes the dialog over while the question is pending. Closing it after
		// the day has changed must not bring the old question back.
		if (isAside) Open<SmallHintPanel>()->Init_2("", "a call", "OK", "", {});
		Do("later 24h");
		game.Pass(1);
		if (isAside) Do("tap SmallHintPanel/True");
		game.Pass(0.1);
		EXPECT_FALSE(IsOpen("SmallHintPanel"));
	}
	EXPECT_EQ(BackpackModule::GetPropNum(Items::Gold), gold);
}

} // namespace
