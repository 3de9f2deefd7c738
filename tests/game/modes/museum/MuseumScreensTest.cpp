/*
 * Plays the museum's screens as a player would, by taps and typed text, and checks what they show
 * and what they take. SetUp begins with the curator save and makes the collection and the grid
 * ready, but leaves the flags alone, so the flag tests call UpdateFlagItem themselves. Each test
 * opens a panel, drives it with Do, and then reads texts and toasts on one side and the backpack
 * or Museum::Instance on the other. Refusals are checked twice over: the player is told, and
 * nothing has been taken.
 */
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/grid/MuseumAreaUnlockPanel.h"
#include "game/modes/museum/workshop/MuseumBuildPanel.h"
#include "tables/museum_flag.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

namespace Museum {

/// The screens around the museum's map, with sixty of each material.
class MuseumScreens : public PlayingTest {
protected:
	static constexpr int Timber = 10002, Tree = 710028, Coin = 10244, NextCoin = 10245;

	void SetUp() override {
		game.Begin("curator");
		MuseumCollection::Refresh();
		MuseumPlacing::InitMapData();
	}
	static int Held(int id) { return BackpackModule::GetPropNum(1, id); }
	// Trees are counted in the museum's collection under type 407, not in the backpack where Held
	// looks.
	static int Trees() { return MuseumCollection::GetPropCount(407, Tree); }
	void OpenTree() {
		Open<MuseumBuildPanel>()->Init(MuseumBuildPanel::Build, {Tree, 407, 0});
		Do("wait 0.1");
	}
};

TEST_F(MuseumScreens, TheWorkshopMakesAsManyAsTheMaterialsAllow) {
	OpenTree();
	// 999 is cut down to 10, while 0 and -3 are raised to 1. The 3 comes last because the field
	// still holds it when Build is tapped below.
	for (auto [typed, shown] : {std::pair("999", "10"), {"0", "1"}, {"-3", "1"}, {"3", "3"}}) {
		Do(Format("type MuseumBuildPanel/Center/InputField {0}", typed));
		EXPECT_EQ(Read("MuseumBuildPanel/Center/InputField/Text"), shown) << typed;
	}
	int timber = Held(Timber);
	Do("tap MuseumBuildPanel/Build");
	EXPECT_EQ(Trees(), 3);
	// Three trees at 4 timber each.
	EXPECT_EQ(timber - Held(Timber), 12);
	EXPECT_EQ(Toast(), Word(3060));

	// The other recipe takes coins, of which there are none
	Do("tap MuseumBuildPanel/ReplaceMaterial");
	// Even with nothing to pay with, the field keeps to its lower bound of 1, and it is Build that
	// refuses.
	EXPECT_EQ(Read("MuseumBuildPanel/Center/InputField/Text"), "1");
	Do("tap MuseumBuildPanel/Build");
	EXPECT_EQ(Toast(), Word(Costs::NotEnough));
	EXPECT_EQ(Trees(), 3);
}

TEST_F(MuseumScreens, WhatWaitsForSomethingCannotBeMade) {
	constexpr int OwlPerch = 710020; // for the owlet's company
	int timber = Held(Timber);
	Open<MuseumBuildPanel>()->Init(MuseumBuildPanel::Build, {OwlPerch, 407, 0});
	Do("wait 0.1");
	Do("tap MuseumBuildPanel/Build");
	EXPECT_TRUE(IsOpen("SmallHintPanel"));
	EXPECT_EQ(Held(Timber), timber);
}

TEST_F(MuseumScreens, AFlagShowsWhatWaits) {
	MuseumFlags::UpdateFlagItem();
	// A flag of the lowest level has a time of 0, and two periods of nothing could not be told
	// from none.
	MuseumFlag &flag = Museum::Instance->museumFlagList[0];
	while (flag.Row()->time() < 1) flag.FlagUpgradation();
	LoadPanel::AddPanel("MuseumFlagPanel");
	for (int periods : {0, 2}) {
		// The row's time is in minutes and totalTime in seconds, hence the 60.
		flag.totalTime = periods * flag.Row()->time() * 60;
		(*MuseumFlags::flagsChanged)();
		int each = flag.Goods(1)[0].Num;
		NodeRef goods = Canvas::Node()->At("MuseumFlagPanel/Reward/Material/Scroll View/Viewport/Content");
		EXPECT_EQ(goods->Child(goods->Count() - 1)->Find<Text>("Num")->text, AsText(periods * each));
		EXPECT_EQ(Read("MuseumFlagPanel/Reward/Each"), Word(3125) + Word(Words::Colon) + AsText(each));
	}
}

TEST_F(MuseumScreens, ThreeCoinsMakeTheNext) {
	// Seven coins are enough for two of the next at three each: 6 are taken and 1 stays.
	BackpackModule::ResetPropNum(1, Coin, 7);
	Open<MuseumBuildPanel>()->Init(MuseumBuildPanel::Build, {NextCoin, 1, 0});
	Do("tap MuseumBuildPanel/Center/Max");
	Do("tap MuseumBuildPanel/Build");
	EXPECT_EQ(Held(NextCoin), 2);
	EXPECT_EQ(Held(Coin), 1);
}

TEST_F(MuseumScreens, AnAreaOpensOnlyForAllItsMaterials) {
	constexpr int Area = 1, Stone = 10000;
	int timber = Held(Timber), stone = Held(Stone);
	// The area asks for 20 of these. With 19 the whole payment must fail, and the timber, of which
	// there is enough, must stay untouched too.
	BackpackModule::ResetPropNum(1, Stone, 19); // one is missing
	Open<MuseumAreaUnlockPanel>()->Init(Area);
	Do("tap MuseumAreaUnlockPanel/True");
	EXPECT_EQ(Toast(), Word(Costs::NotEnough));
	EXPECT_FALSE(MuseumPlacing::IsAreaUnlocked(Area));
	EXPECT_EQ(Held(Timber), timber);

	BackpackModule::ResetPropNum(1, Stone, stone);
	Do("tap MuseumAreaUnlockPanel/True");
	EXPECT_TRUE(MuseumPlacing::IsAreaUnlocked(Area));
	EXPECT_EQ(stone - Held(Stone), 20);
	EXPECT_FALSE(IsOpen("MuseumAreaUnlockPanel"));
}

TEST_F(MuseumScreens, EachDayBringsTheNextGift) {
	constexpr int TakenToday = 3111, Taken = 2412;
	auto tap = [this](int day) { Do(Format("tap [MuseumSignInPanel/Scroll View/Viewport/Content/{0}]", day)); };
	LoadPanel::AddPanel("MuseumSignInPanel");
	// A gift out of turn is ignored and leaves currentSignInID, the number of the last gift taken,
	// as it was.
	tap(2);
	EXPECT_EQ(Museum::Instance->currentSignInID, 0) << "it is the first one's turn";
	tap(1);
	EXPECT_EQ(Museum::Instance->currentSignInID, 1);
	tap(2);
	EXPECT_EQ(Toast(), Word(TakenToday));
	tap(1);
	EXPECT_EQ(Toast(), Word(Taken));
	// One gift a day is the limit, so the second waits for tomorrow.
	Do("later 24h");
	tap(2);
	EXPECT_EQ(Museum::Instance->currentSignInID, 2);
	for (int day : {7, 8, 9, 14}) { // each is in view when the list opens
		LoadPanel::ClosePanel("MuseumSignInPanel");
		// Makes the wanted day the next in turn without taking the gifts before it. The day must
		// still pass, because the round before took a gift.
		Museum::Instance->currentSignInID = day - 1;
		Do("later 24h");
		LoadPanel::AddPanel("MuseumSignInPanel");
		Do("wait 0.3");
		tap(day);
		EXPECT_EQ(Museum::Instance->currentSignInID, day);
	}
}

TEST_F(MuseumScreens, AFirstReaderClosesTheGuideOnItsLastPage) {
	LoadPanel::AddPanel("MuseumGuidePanel");
	Do("see MuseumGuidePanel/Tips 1 / 17");
	EXPECT_EQ(Read("MuseumGuidePanel/True/Text"), "not there");
	// On a first reading the True button is missing until the pages have been turned to the end.
	// On the second opening below it is there at once, without a tap on Right.
	Do("until MuseumGuidePanel/True 60 tapping MuseumGuidePanel/Right");
	Do("tap MuseumGuidePanel/True");
	LoadPanel::AddPanel("MuseumGuidePanel");
	Do("tap MuseumGuidePanel/True");
	EXPECT_FALSE(IsOpen("MuseumGuidePanel"));
}

TEST_F(MuseumScreens, AFlagThatIsNotOpenTellsWhatItWouldBring) {
	// The row has no open field, so the flag is offered as one still to be made. Its times, 30,
	// 240 and 480, are the numbers expected in the text below.
	OnlyRows flags(CSV::museum_flag::ms_table, R"([{"id": 1, "type": 1, "advance": 1, "decoration_id": 710111, "lv": 1,
		"time": 30, "day_max_time": 240, "max_time": 480, "reward_type": [1], "reward_id": [10244], "reward_num": [2]}])");
	// Drops the flags made from the game's own rows, so that UpdateFlagItem builds the list from
	// this single row.
	Museum::Instance->museumFlagList.clear();
	MuseumFlags::UpdateFlagItem();
	LoadPanel::AddPanel("MuseumFlagPanel");
	Do("see MuseumFlagPanel/Make");
	EXPECT_EQ(Read("MuseumFlagPanel/Reward/Text"), Format(Word(3124), 30, 240, 480));
	EXPECT_EQ(Read("MuseumFlagPanel/Reward/Receive/Text"), "not there");
	EXPECT_EQ(Read("MuseumFlagPanel/UpgradationButton/Text"), "not there");
}

TEST_F(MuseumScreens, WhoComesInIsOfferedLuckForTheDay) {
	// The save's OpenFunctionList is left as it is here; MuseumLooks clears it to keep this very
	// panel away.
	Museum::Instance->finishGuide2 = true;
	LoadPanel::AddPanel("MuseumPanel");
	Do("until DailyBuffSelectPanel 5");
}

TEST_F(MuseumScreens, ScreensToWhichNoButtonLeadsCloseAgain) {
	for (const char *panel : {"MuseumSelectFlagPanel", "MuseumPresetPanel"}) {
		LoadPanel::AddPanel(panel);
		EXPECT_TRUE(IsOpen(panel));
		Do(Format("tap {0}/Ret", panel));
		EXPECT_FALSE(IsOpen(panel));
	}
}

}
