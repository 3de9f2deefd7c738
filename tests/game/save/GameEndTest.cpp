#include "game/save/GameEnd.h"

#include "game/app/MainApp.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/units/HeroInfo.h"
#include "tests/game/net/Online.h"
#include "tests/game/world/NewGame.h"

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
	LoadPanel::ClosePanel("SelectPeoplePanel");
	EnterNewGame();
	game.Pass(5);
	EXPECT_EQ(opened, 0);
	announce();
	game.Pass(5);
	EXPECT_EQ(opened, 1);
}

TEST(GameEnd, WhatAGivenUpHeroPaidForComesBack) {
	Game game;
	Online::LogIn(game, 500);
	EnterNewGame();
	game.Pass(2);
	int paid = 0;
	Online::Do("spoil /pay/consumeGoods late 5");
	Purchase::PayDiamonds(30, "a test", [&] { paid++; });
	game.Pass(1);
	SayFarewell(game);
	game.Pass(8);
	EXPECT_EQ(paid, 0);
	EXPECT_EQ(Online::Diamonds(), 500);
	EXPECT_EQ(FileSaveData::Me->GProperty.Diamond, 500);
}
