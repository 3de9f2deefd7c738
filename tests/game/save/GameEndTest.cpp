/*
 * Ends a hero's life through the panels a player would tap, begins another hero in the same
 * process and checks what passes from one to the other. Waiting windows must be gone, an
 * unfinished payment must cost nothing, and the new hero's screen must match that of a restarted
 * program. SayFarewell stops where the next hero is chosen, so it has to come before EnterNewGame.
 * BeginAnew turns the screen into lines of text through Describe, which lets two beginnings be
 * compared.
 */
#include "game/save/GameEnd.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/app/MainApp.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/UpdateChains.h"
#include "tests/game/net/Online.h"
#include "tests/game/save/PlayedGames.h"
#include "tests/game/world/NewGame.h"

// An ASSERT that fails here leaves only this function: the calling test still goes on with its
// next line.
static void SayFarewell(Game &game) {
	PlayerData::GetHero()->Hp = 0;
	for (const char *tap : {"until DeadPanel 5", "tap DeadPanel/ReliveButton/Reopen", "tap SecondaryConfirmationPanel/True",
	                        "tap SecondaryConfirmationPanel/True", "until SelectPeoplePanel 2"})
		ASSERT_EQ(PlayHand().Do(tap), std::nullopt) << tap;
}

TEST(GameEnd, WindowsThatWaitedAreNotTheNextHeros) {
	Game game;
	LoadPanel::ClosePanel("StatementPanel");
	EnterNewGame();
	int opened = 0;
	auto announce = [&] {
		PopupWindowManager::Instance->PopupWindow({{.popup = [&] { opened++; }, .finished = [] { return true; }}});
	};
	PlayerData::GetHero()->Hp = 0;
	game.Pass(1);
	announce();
	SayFarewell(game);
	game.Pass(0.1);
	EXPECT_FALSE(UpdateChains::AreAtWork());
	LoadPanel::ClosePanel("SelectPeoplePanel");
	EnterNewGame();
	game.Pass(5);
	EXPECT_EQ(opened, 0);
	// The same call opens its window now, so the 0 above means that the old window was dropped,
	// not that the queue had stopped.
	announce();
	game.Pass(5);
	EXPECT_EQ(opened, 1);
}

TEST(GameEnd, WhatAGivenUpHeroPaidForComesBack) {
	Game game;
	game.GoOnline();
	Online::Do("unwelcomed");
	Online::LogIn(game, 500);
	EnterNewGame();
	game.Pass(2);
	int paid = 0;
	// The answer is made late so that the hero is given up while the payment is still under way;
	// the eight seconds after the farewell give it time to arrive.
	Online::Do("spoil /pay/consumeGoods late 5");
	Purchase::PayDiamonds(30, "a test", [&] { paid++; });
	game.Pass(1);
	PlayerData::GetHero()->Hp = 0;
	LoadPanel::AddPanel("DeadPanel"); // nobody starves while he pays, but a fight can end so
	game.Pass(0.5);
	SayFarewell(game);
	game.Pass(8);
	EXPECT_EQ(paid, 0);
	EXPECT_EQ(Online::Diamonds(), 500);
	EXPECT_EQ(FileSaveData::Me->GProperty.Diamond, 500);
}

/// All that is shown, with its texts.
static void Describe(const NodeRef &node, const std::string &path, std::vector<std::string> &lines) {
	// Returning before the loop leaves out everything below a hidden or dying node too.
	if (!node->Shown() || node->Dying()) return;
	auto text = node->Get<Text>();
	lines.push_back(path + "/" + node->name + (text ? " " + std::string(text->text) : ""));
	for (const NodeRef &child : node->Children()) Describe(child, lines.back(), lines);
}

/// What a new hero's first half a minute looks like.
static std::vector<std::string> BeginAnew(Game &game) {
	// Which of the two stands open depends on what came before, a farewell or a restart.
	for (const char *panel : {"StatementPanel", "SelectPeoplePanel"}) LoadPanel::ClosePanel(panel);
	Random::Seed(5);
	EnterNewGame();
	game.Pass(30);
	std::vector<std::string> lines;
	Describe(Canvas::Node(), "", lines);
	return lines;
}

TEST(GameEnd, TheNextHeroSeesWhatTheFirstOneSaw) {
	Game game;
	CopyPlayedGame("after-a-month", game.data.path);
	Clock::SetDate(AfterPlayedGames);
	game.Restart();
	ASSERT_EQ(PlayHand().Do("resume"), std::nullopt);
	// The save stands at day 127; 86400 seconds put it back to day 1.
	PlayerData::GetWorldInfo()->TheWorldTimeLong = 86400; // a farewell is for the first hundred days
	for (const char *screen : {"PlayerInfoPanel", "ShopPanel", "ArcaneWeaponPanel", "MuseumPanel", "TaskProgressHintPanel"}) {
		LoadPanel::AddPanel(screen);
		game.Pass(1);
	}
	GameHintPanel::InitMarquee("Summer has come");
	LoadPanel::ClearPanel();
	SayFarewell(game);
	std::vector<std::string> next = BeginAnew(game);
	game.Restart();
	std::vector<std::string> first = BeginAnew(game);
	// Two nearly empty lists would be equal as well and prove nothing.
	ASSERT_GT(first.size(), 100);
	EXPECT_EQ(next, first);
}
