/*
 * Plays headlessly through the first windows of the game and checks what they show. One test walks
 * from the title to the sixth story page at four window sizes, takes a picture at each stop and
 * fails on blemishes. The others check that a changed setting outlives a restart, and that what is
 * open shows no misprints after a change of language.
 */
#include "engine/App.h"
#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"
#include "game/app/text/SetLanguage.h"
#include "game/login/SystemPanel.h"
#include "game/save/FileSaveData.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

/// Every screen on the way from the title into a new game, on all kinds of screens.
TEST(StartScreens, LookRight) {
	struct {
		const char *name;
		int width, height, language;
	} const screens[] = {
	    {"4x3", 1024, 768, 0}, {"16x9-en", 1280, 720, 2}, {"21x9", 1680, 720, 1}, {"21x9-en", 1680, 720, 2}};
	for (auto &screen : screens) {
		Game game;
		PlayHand hand;
		Video::Open({.headless = true, .width = screen.width, .height = screen.height});
		GameSystem &system = FileSaveData::Me->GSystem;
		system.language = screen.language;
		system.IsSetLanguage = true;
		// Size and language are set before the title is added again, so the panel is built under
		// both.
		Layouts::Forget();
		LoadPanel::ClosePanel("StatementPanel");
		LoadPanel::AddPanel("StartUIPanel");
		game.Pass(0.5);

		// The picture is taken before the checks, so a screen that fails still leaves one. A
		// failed ASSERT returns from this lambda only, and the walk goes on.
		auto look = [&](const char *panel, const char *name) {
			TakePicture(std::string(name) + "-" + screen.name);
			NodeRef shown = LoadPanel::GetPanelTrans(panel);
			ASSERT_TRUE(shown) << panel;
			EXPECT_THAT(Blemishes(shown), IsEmpty()) << name << " " << screen.name;
		};
		auto act = [&](const std::string &command) {
			auto problem = hand.Do(command);
			ASSERT_FALSE(problem) << command << ": " << *problem;
		};
		TakePicture(std::string("agreement-") + screen.name);
		act("tap StartUIPanel/AgreementUI/True");
		act("tap StartUIPanel/StartUI/AgreeTrueBtn");
		act("tap StartUIPanel/StartUI/PrivacyTrueBtn");
		look("StartUIPanel", "title");

		act("tap StartUIPanel/StartUI/FunctionBtn/System");
		look("SystemPanel", "settings");
		act("tap SystemPanel/Tips/2");
		look("SystemPanel", "settings-sound");
		act("tap SystemPanel/Ret");

		act("tap StartUIPanel/StartUI/Start");
		act("wait 1");
		look("SelectPeoplePanel", "hero");
		act("tap SelectPeoplePanel/Right");
		act("wait 1");
		look("SelectPeoplePanel", "hero-2");
		act("tap SelectPeoplePanel/True");
		// Next is tapped after pages 1 to 5 only; the walk ends with page 6 still open.
		for (int page = 1; page <= 6; page++) {
			act("tap StoryPanel/BG");
			look("StoryPanel", ("story-" + AsText(page)).c_str());
			if (page < 6) act("tap StoryPanel/Next");
		}
	}
}

TEST(Settings, StayAsTheyAreWhenTheWindowIsClosedAtTheTitle) {
	Game game;
	game.Pass(10);
	if (auto settings = Open<SystemPanel>()) settings->OnClickMusicBtn();
	// The first call fetches the handler for quitting and the second runs it, with no tap that
	// closes the settings before.
	App::Quitting()();
	game.Restart();
	EXPECT_FALSE(System().IsOpenMusic);
}

TEST(Settings, WhatIsOpenSpeaksAChosenLanguageAtOnce) {
	constexpr int English = 2;
	for (const char *name : {"second-chain", "second-start"}) { // a torn chart, and the tutorial's hand
		Game game;
		game.Begin(name);
		game.Pass(1);
		SetLanguage::Change(English);
		game.Pass(1);
		EXPECT_THAT(Misprints(Canvas::Node()), IsEmpty()) << name;
	}
}

} // namespace
