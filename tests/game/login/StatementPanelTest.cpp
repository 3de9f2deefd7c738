/*
 * Checks which login windows a platform leads to once the statement is over, and that the privacy
 * policy and the agreement come in the player's language and close on a tap. The first test starts
 * a new Game for each row of its table. The settings that decide the outcome sit in
 * FileSaveData::Me and are set before the window that reads them comes up.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Text.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

namespace {

TEST(StatementPanel, LeadsToTheLoginOfItsStore) {
	struct {
		const char *platform;
		int bindingType;
		const char *oldLogin;
		bool hasWeChat;
		const char *opened;
	} cases[] = {
	    {"107", 0, "", true, "ServicesEntrancePanel"},
	    {"107", 0, "somebody", true, "ServicesEntrancePanel LoginPanel"},
	    {"106", 3, "somebody", true, "ServicesEntrancePanel OtherLoginWayPanel"},
	    {"108", 3, "somebody", false, "ServicesEntrancePanel"},
	    {"100", 8, "", true, "ServicesEntrancePanel AppleIDLoginWayPanel"},
	    {"101", 0, "", true, "AndroidLoginPanel"},
	    {"105", 0, "", true, "StartUIPanel"},
	    {"110", 0, "", true, "StartUIPanel"},
	};
	for (auto &[platform, bindingType, oldLogin, hasWeChat, opened] : cases) {
		Game game(platform);
		// A window without a layout gets an empty one, so that it can be opened and counted;
		// layouts that exist are left alone.
		for (const char *name : {"ServicesEntrancePanel", "LoginPanel", "OtherLoginWayPanel", "AppleIDLoginWayPanel",
		                         "AndroidLoginPanel", "StartUIPanel"})
			if (std::string layout = std::string("UIPanel/") + name; !Layouts::Exists(layout))
				Layouts::Define(layout, "<panel/>");
		GameSystem &system = FileSaveData::Me->GSystem;
		system.userInformation.bindingType = bindingType;
		system.userInformation.OldLoginID = oldLogin;
		system.IsHaveWXAPP = hasWeChat;
		game.Pass(8.1);
		// Open windows are joined in the order of this loop, not of their opening, so the expected
		// texts have to name them in the same order.
		std::string found;
		for (const char *name : {"StatementPanel", "ServicesEntrancePanel", "LoginPanel", "OtherLoginWayPanel",
		                         "AppleIDLoginWayPanel", "AndroidLoginPanel", "StartUIPanel"})
			if (LoadPanel::PanelIsActive(name)) found += (found.empty() ? "" : " ") + std::string(name);
		EXPECT_EQ(found, opened) << platform;
	}
}

/// A finger on the middle of a node.
void Tap(NodeRef node) {
	// The middle of the node's box is taken to world and then to screen coordinates, because a
	// press is given on the screen.
	Input::Press(Canvas::ToScreen(node->ToWorld().Apply(node->Box().Center())));
	Game::Pass(0.05);
	Input::Release();
	Game::Pass(0.3);
}

TEST(PrivacyPanel, ShowsThePolicyInThePlayersLanguage) {
	Game game;
	const char *titles[] = {"《Keldmoor》隐私政策", "《Keldmoor》隱私政策", "Keldmoor privacy policy"};
	const char *hints[] = {"登录即同意", "登錄即同意", "By logging in"};
	for (int language = 0; language < 3; language++) {
		FileSaveData::Me->GSystem.language = language;
		LoadPanel::AddPanel("PrivacyPanel");
		game.Pass(0.05);
		NodeRef panel = LoadPanel::GetPanelTrans("PrivacyPanel");
		EXPECT_TRUE(panel->Find<Text>("Scroll View/Viewport/Content/0")->text.starts_with(titles[language]));
		EXPECT_TRUE(panel->Find<Text>("Hint")->text.starts_with(hints[language]));
		// Language 0 leaves by True and the others by Ret, so both buttons are shown to close the
		// window.
		Tap(panel->At(language == 0 ? "True" : "Ret"));
		EXPECT_FALSE(LoadPanel::PanelIsActive("PrivacyPanel"));
	}
	// The language is still 2 from the last round, hence the English title.
	LoadPanel::AddPanel("AgreementPanel");
	game.Pass(0.05);
	NodeRef panel = LoadPanel::GetPanelTrans("AgreementPanel");
	EXPECT_TRUE(panel->Find<Text>("Scroll View/Viewport/Content/0")->text.starts_with("Keldmoor user agreement"));
	Tap(panel->At("True"));
	EXPECT_FALSE(LoadPanel::PanelIsActive("AgreementPanel"));
}

} // namespace
