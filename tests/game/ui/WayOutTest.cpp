/*
 * Presses the back key on many screens and checks what closes, what stays and whether the game
 * asks to quit. The rule behind the tests is that one press deals with the topmost thing only: a
 * list before its window, a window before the screen below. QuitPanel is the sign that a press
 * found nothing else to do, so most tests make sure that it is not open. Screens that demand an
 * answer ignore the key, and guides turn a page instead.
 */
#include "engine/draw/KeyCode.h"
#include "engine/ui/Input.h"
#include "game/login/accounts/LogOutPanel.h"
#include "game/modes/exploration/OutMapUnitData.h"
#include "game/modes/exploration/events/OutMapEventPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/world/entry/OfflinePanel.h"
#include "game/world/mainscreen/PlayTipsPanel.h"
#include "game/world/places/prompts/SpecialFightHintPanel.h"
#include "tests/game/ui/Playing.h"

#include <functional>

namespace {

class BackKey : public PlayingTest {
protected:
	void SetUp() override { game.Begin("beyond-the-fog"); }
	// Holds the key for 0.1 seconds and lets it go, then waits half a second so that what was
	// closed has time to vanish before the caller looks.
	void PressBack() {
		Input::PressKey(KeyCode::Back, true);
		game.Pass(0.1);
		Input::PressKey(KeyCode::Back, false);
		game.Pass(0.5);
	}
};

/// Each lies above the settings, which must stay open meanwhile.
TEST_F(BackKey, ClosesWhatLiesOnTopAndNothingElse) {
	const struct {
		const char *name;
		// Gives the panel its contents. Where there is a button to agree, its callback fails the
		// test, because going back must never mean yes.
		std::function<void()> fill = [] {};
		double after = 1.5; ///< seconds; some can't be left at once
	} Screens[] = {
	    {"SmallHintPanel", [] { SmallHintPanel::Me->Init_2("?", "?", "yes", "no", [] { FAIL() << "that is a no"; }); }},
	    {"SpecialFightHintPanel",
	     [] { SpecialFightHintPanel::Me->Init("?", "?", "fight", "leave", [] { FAIL() << "he would rather not"; }); }},
	    {"ShowHintInfoPanel", [] { ShowHintInfoPanel::Me->Init("?", "!", false); }},
	    {"PlayTipsPanel", [] { PlayTipsPanel::Me->Init("?", "!"); }},
	    {"QuitPanel"},
	    {"ShopPanel"},
	    {"PausePanel"},
	    {"FullMoonDescPanel"},
	    {"SurvivalDiaryPanel"},
	    {"PlayerInfoPanel"},
	    {"AchievementPanel"},
	    {"MainAttribInfoPanel"},
	    {"MyIntegralPanel"},   // an "All right" beside something to look at
	    {"RewardoubledPanel"}, // what is offered can be taken later
	    {"PeakPVPSettlePanel", [] { LoadPanel::GetPanelTrans("PeakPVPSettlePanel")->At("Normal")->Show(true); }},
	};
	for (const auto &screen : Screens) {
		// Lies below the tested screen; were one press to close two things, this would be gone.
		LoadPanel::AddPanel("SystemPanel");
		LoadPanel::AddPanel(screen.name);
		screen.fill();
		game.Pass(screen.after);
		// If the screen had never opened, the check that it is closed would pass for nothing.
		ASSERT_TRUE(IsOpen(screen.name)) << screen.name;
		PressBack();
		EXPECT_FALSE(IsOpen(screen.name)) << screen.name;
		EXPECT_TRUE(IsOpen("SystemPanel")) << screen.name;
		EXPECT_FALSE(IsOpen("QuitPanel")) << screen.name;
		LoadPanel::ClearPanel();
		game.Pass(0.5);
	}
}

TEST_F(BackKey, EndsTheNoteOfTheTimeAway) {
	LoadPanel::AddPanel("OfflinePanel");
	OfflinePanel::Me->Init(0, 120, 10000);
	game.Pass(0.5);
	// The first press leaves the panel open, the second closes it, and the third finds nothing
	// above the main screen and so asks to quit.
	PressBack(); // the clock need not be watched
	EXPECT_TRUE(IsOpen("OfflinePanel"));
	PressBack();
	EXPECT_FALSE(IsOpen("OfflinePanel"));
	EXPECT_FALSE(IsOpen("QuitPanel"));
	PressBack();
	EXPECT_TRUE(IsOpen("QuitPanel"));
}

TEST_F(BackKey, ClosesTheSmallListAboveAButtonBeforeItAsksToQuit) {
	Do("tap MainPanel/RightDown/Pet");
	Do("until MainPanel/RightDown/List2/PetList 1");
	PressBack();
	// Only the list has gone; the next press is the one that asks.
	Do("gone MainPanel/RightDown/List2/PetList");
	EXPECT_FALSE(IsOpen("QuitPanel"));
	PressBack();
	EXPECT_TRUE(IsOpen("QuitPanel"));
}

TEST_F(BackKey, LeavesAloneWhatLiesBelowAScreenThatMustBeAnswered) {
	System().logoutState.StateID = LogOutPanel::Ready; // else it can be closed
	LoadPanel::AddPanel("SystemPanel");
	for (const char *screen : {"DailyBuffSelectPanel", "SelectAreaPanel", "LogOutPanel"}) {
		LoadPanel::AddPanel(screen);
		game.Pass(1);
		// The press must change nothing: neither the screen itself nor the settings below may
		// close, and no question may appear.
		PressBack();
		EXPECT_TRUE(IsOpen(screen)) << screen;
		EXPECT_TRUE(IsOpen("SystemPanel"));
		EXPECT_FALSE(IsOpen("QuitPanel"));
		LoadPanel::ClosePanel(screen);
	}
}

/// Which costs health or things, or fails. What is only to be worked at can be left.
TEST_F(BackKey, RisksNoEscapeFromABeast) {
	using NewMap_2::OutMapEventPanel;
	// The lizard is the beast that can't be escaped, the coal is mere work.
	constexpr int Lizard = 702670, Coal = 702680;
	for (int event : {Lizard, Coal}) {
		auto unit = std::make_shared<OutMapUnitData>(OutMapUnitData{.MaxTimes = 3, .ID = event});
		LoadPanel::AddPanel("OutMapEventPanel");
		bool hasLeft = false;
		// The last argument is called when the event is left, which tells a real departure from a
		// panel that merely vanished.
		OutMapEventPanel::Me->Init(unit, event, {}, [&](int) { hasLeft = true; });
		game.Pass(0.5);
		PressBack();
		EXPECT_EQ(hasLeft, event == Coal);
		EXPECT_EQ(IsOpen("OutMapEventPanel"), event == Lizard);
		EXPECT_FALSE(IsOpen("QuitPanel"));
		LoadPanel::ClosePanel("OutMapEventPanel");
		game.Pass(0.1);
	}
}

TEST_F(BackKey, DoesNotAskToQuitWhereAPageCoversItsScreen) {
	LoadPanel::AddPanel("PeakPVPPanel");
	LoadPanel::AddPanel("PeakPVPAwaitPanel"); // the next round is about to begin
	game.Pass(0.1);
	// Neither the page nor the screen under it reacts. Once the page is closed, the same key
	// leaves the screen.
	PressBack();
	EXPECT_TRUE(IsOpen("PeakPVPAwaitPanel"));
	EXPECT_FALSE(IsOpen("QuitPanel"));
	LoadPanel::ClosePanel("PeakPVPAwaitPanel");
	game.Pass(0.5);
	PressBack();
	EXPECT_FALSE(IsOpen("PeakPVPPanel"));
}

TEST_F(BackKey, ReadsOnWhereSomethingMustBeReadToItsEnd) {
	const struct {
		const char *name;
		// 0 means that the pages are counted in the open panel.
		int pages;
	} Rules[] = {{"AutumnGuidePanel", 5}, {"IslandsPlunderGuidePanel", 0}, {"MuseumGuidePanel", 0}};
	// Copies the entry, so that the number can be filled in below.
	for (auto [name, pages] : Rules) {
		LoadPanel::AddPanel(name);
		game.Pass(0.5);
		if (!pages) pages = LoadPanel::GetCanvasTrans()->Child(name)->At("Scroll View/Viewport/Content")->Count();
		// One press for each page: with five the guide is still open before the fifth press and
		// closed after it.
		for (int page = 0; page < pages; page++) {
			EXPECT_TRUE(IsOpen(name)) << name << " " << page;
			PressBack();
		}
		EXPECT_FALSE(IsOpen(name)) << name;
	}
}

TEST_F(BackKey, ClosesAWindowThatHasNoButtonForIt) {
	LoadPanel::AddPanel("MonthCardSkillPanel");
	game.Pass(0.5);
	// Opens the window "Choose" within the panel, which the first press closes and the second
	// leaves behind with the panel itself.
	Do("tap MonthCardSkillPanel/Slots/0");
	PressBack();
	Do("gone MonthCardSkillPanel/Choose");
	EXPECT_TRUE(IsOpen("MonthCardSkillPanel"));
	PressBack();
	EXPECT_FALSE(IsOpen("MonthCardSkillPanel"));
}

TEST_F(BackKey, ClosesAListOfChoicesBeforeTheWindowThatOffersThem) {
	LoadPanel::AddPanel("MuseumTeamPanel");
	game.Pass(0.5);
	// Shown directly, without the steps that lead to it in play.
	LoadPanel::GetCanvasTrans()->At("MuseumTeamPanel/LaunchRequestPanel")->Show(true);
	Do("tap MuseumTeamPanel/LaunchRequestPanel/RewardPercentDropdown");
	Do("until MuseumTeamPanel/Choices 1");
	// The choices hang on the panel and not on the window that offers them, yet they must go first
	// and leave that window open.
	PressBack();
	Do("gone MuseumTeamPanel/Choices");
	Do("until MuseumTeamPanel/LaunchRequestPanel 1");
	PressBack();
	Do("gone MuseumTeamPanel/LaunchRequestPanel");
}

TEST_F(BackKey, FoldsAListBeforeItLeavesTheScreen) {
	const struct {
		const char *name, *list;
	} Screens[] = {{"ForeverEquipListPanel", "SortList"}, {"ThreeConsumerGamePanel", "System/Function"}};
	for (auto [name, list] : Screens) {
		LoadPanel::AddPanel(name);
		game.Pass(0.5);
		NodeRef panel = LoadPanel::GetPanelTrans(name);
		// Unfolded by hand, so the test doesn't depend on the button that does it.
		panel->At(list)->Show(true);
		PressBack();
		// Must stop the test here, as the next line looks into the panel.
		ASSERT_TRUE(IsOpen(name)) << name;
		EXPECT_FALSE(panel->At(list)->Shown()) << name;
		PressBack();
		EXPECT_FALSE(IsOpen(name)) << name;
	}
}

TEST_F(BackKey, AsksBeforeAPlaceIsLeft) {
	// Replaces the game that SetUp began, because this needs a player who is out at a place.
	game.Begin("ashore");
	game.Pass(2);
	PressBack();
	EXPECT_TRUE(IsOpen("ExitPanel"));
	// A second press takes the question back, so he stays where he is.
	PressBack();
	EXPECT_FALSE(IsOpen("ExitPanel"));
	EXPECT_TRUE(IsOpen("SceneMapPanel"));
	EXPECT_FALSE(IsOpen("QuitPanel"));
}

} // namespace
