/*
 * Opens, closes and leaves screens at random, up to sixty steps for each seed. After every step
 * the speed of the world must equal what Slowest works out from the open panels, and the world's
 * clock must advance to match, or stand still while a story is told. At the end the remaining
 * dialogs must close by taps, and the world must be back at full speed.
 */
#include "engine/draw/KeyCode.h"
#include "engine/ui/Input.h"
#include "game/fight/death/Inheritance.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/Game.h"
#include "tests/player/Finger.h"
#include "tests/player/Screens.h"

#include <gtest/gtest.h>

/// Screens are opened at random, and closed in every way that there is.
class RandomScreens : public testing::TestWithParam<int> {
protected:
	struct Opens {
		const char *panel;
		float speed; ///< of the world behind it
	};
	// The speeds are what the test expects, not what it sets, so they have to agree with what the
	// game does for each panel.
	static constexpr Opens All[] = {
	    {"ShopPanel", 0.5f},          {"AchievementPanel", 0.5f}, {"SystemPanel", 0.5f},
	    {"MainTargetPanel", 0.5f},    {"PlayerInfoPanel", 0.5f},  {"SalvagePanel", 0.5f},
	    {"NewFightTowerPanel", 0.5f}, {"PausePanel", 0},          {"AdvertisementHintPanel", 0},
	    {"FullMoonDescPanel", 1},     {"SurvivalDiaryPanel", 1},  {"SmallHintPanel", 1},
	};

	Game game;
	std::string story; ///< what was done, for whoever has to repeat it

	void SetUp() override {
		game.Begin("beyond-the-fog");                    // where no story comes of itself
		GameInfoData::Me->Inheritance->IsEnable = false; // so that coming back costs no potion
	}

	static void Open(const char *panel) {
		LoadPanel::AddPanel(panel);
		// The comparison goes through std::string so that the letters are compared and not the
		// addresses. This panel also needs its texts and an action.
		if (panel == std::string("SmallHintPanel")) SmallHintPanel::Me->Init_2("?", "?", "yes", "no", [] {});
	}
	static float Slowest() {
		// These two also stop the world. They are not in the list above because Die and PressBack
		// bring them up.
		float speed = LoadPanel::PanelIsActive(2, {"DeadPanel", "QuitPanel"}) ? 0 : 1;
		for (auto [panel, behind] : All)
			if (LoadPanel::PanelIsActive(panel)) speed = std::min(speed, behind);
		return speed;
	}
	static bool IsStoryTold() { return LoadPanel::PanelIsActive(2, {"HintPlotPanel", "PlotPanel"}); }
	/// World seconds in that time.
	static double Passed(double seconds) {
		int64_t before = PlayerData::GetWorldInfo()->TheWorldTimeLong;
		Finger::Pass(seconds);
		return double(PlayerData::GetWorldInfo()->TheWorldTimeLong - before);
	}
	/// By taps alone.
	static void CloseTop() {
		const std::string top = Screens::TopDialog();
		// Ends as soon as another dialog, or none, is on top, and gives up after 40 tries.
		for (int tries = 0; tries < 40 && Screens::TopDialog() == top && !top.empty(); tries++)
			Screens::Dismiss(top, tries);
		EXPECT_TRUE(top.empty() || !LoadPanel::PanelIsActive(top)) << top << " cannot be closed";
	}
	/// Leaves what lies on top, and asks about the whole game only where nothing does.
	static void PressBack() {
		// Must be read before the key is pressed, as the press may close it. If QuitPanel itself
		// was on top, it has to be gone afterwards.
		const std::string top = Screens::TopDialog();
		Input::PressKey(KeyCode::Back, true);
		Finger::Pass(0.1);
		Input::PressKey(KeyCode::Back, false);
		EXPECT_EQ(LoadPanel::PanelIsActive("QuitPanel"), top.empty()) << top;
	}
	static void Die() {
		GameInfoData::Me->Inheritance->inheritanceDatas.clear();
		PlayerData::GetHero()->Hp = 0;
		LoadPanel::AddPanel("DeadPanel");
		// Asked before any time passes: the world has to stand as soon as the panel is added.
		EXPECT_EQ(Screen::WorldSpeed(), 0);
		Finger::Pass(0.2);
		Finger::Tap("DeadPanel/NormalResurgence");
		EXPECT_TRUE(Finger::WaitFor([] { return !LoadPanel::PanelIsActive("OpenEyesPanel"); }, 20));
	}

	void Step() {
		// Drawn even for steps that do not use it.
		const Opens &any = All[Random::Range(0, std::ssize(All))];
		// The numbers 9 to 13 fall to the default, so five steps in fourteen open something, three
		// close by taps and two by name. Note runs before the action, so story already names a
		// step that fails within.
		switch (Random::Range(0, 14)) {
		case 0: return Note("sweep"), LoadPanel::ClearPanel();
		case 1: return Note("die"), Die();
		case 2: return Note("back"), PressBack();
		case 3:
		case 4: return Note("close by name", any), LoadPanel::ClosePanel(any.panel);
		case 5: return Note("close itself", any), LoadPanel::ClosePanel(LoadPanel::GetPanelTrans(any.panel));
		case 6:
		case 7:
		case 8: return Note("tap"), CloseTop();
		default: return Note("open", any), Open(any.panel);
		}
	}
	void Note(const std::string &what, const Opens &panel = {"", 0}) { story += what + " " + panel.panel + "\n"; }
};

TEST_P(RandomScreens, TheSlowestOpenOneCountsAndNoneIsATrap) {
	// The same seed repeats the same draws, so a failure can be played again.
	Random::Seed(uint64_t(GetParam()));
	for (int steps = 0; steps < 60 && !HasFailure(); steps++) {
		Step();
		Finger::Pass(0.2);
		ASSERT_EQ(Screen::WorldSpeed(), Slowest()) << story;
		// With a shop open, a second should bring 200 * 0.5 = 100 world seconds, give or take 20.
		EXPECT_NEAR(Passed(1), 200 * (IsStoryTold() ? 0 : Slowest()), 20) << story;
	}
	for (int dialogs = 0; dialogs < 20 && !Screens::TopDialog().empty(); dialogs++) CloseTop();
	EXPECT_EQ(Screens::TopDialog(), "") << story;
	EXPECT_EQ(Screen::WorldSpeed(), 1);
}
// The end is not included: the seeds are 1 to 4.
INSTANTIATE_TEST_SUITE_P(Seeds, RandomScreens, testing::Range(1, 5));
