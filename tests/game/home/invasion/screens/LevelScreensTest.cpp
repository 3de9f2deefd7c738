/*
 * Plays through the panels for choosing a level, for the countdown to an attack and for the result
 * of a run, and checks what they show against the tables and what they leave in Invasion(). The
 * tests set up progress with Win, Choose and Give, then tap widgets by their paths. A run ends in
 * a fixed order that the later tests rely on: InvasionSettle makes TaskChallengePanel due, its Ret
 * leads to InvasionSettlePanel, and the TrueBtn there can lead on to LvUnLockHintPanel. Something
 * else on the screen can hold the result back, but must not lose it.
 */
#include "game/app/text/SetLanguage.h"
#include "game/home/invasion/InvasionLvHintPanel.h"
#include "game/home/invasion/levels/HomeInvasionHints.h"
#include "game/home/invasion/levels/LvUnLockHintPanel.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/items/costs/ItemList.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldRecords.h"
#include "tables/holiday_def.h"
#include "tests/game/home/invasion/screens/AtTheGate.h"
#include "tests/game/net/Online.h"

#include <set>

namespace {

using InvasionTexts::LevelName;
using testing::ElementsAre;
using testing::HasSubstr;

// Lists in which each entry is named by its level's number; festival levels are kept apart from
// the ordinary ones.
const std::string Ordinary = "HomeInvasinEntryPanel/Right/Lv", Festive = "HomeInvasinEntryPanel/Right/Activity",
                  Choice = "InvasionChooseLvPanel/Lv";
// Numbers of texts: the first is the toast for an unlock whose conditions are not fulfilled, the
// second stands before the name of the level just chosen.
constexpr int NotMet = 1717, NowAgainst = 1932;

class LevelScreens : public AtTheGate {
protected:
	void TearDown() override { EXPECT_EQ(Errors(), ""); }

	// The way a player takes from the map. HomeFunctionPanel has to be there before Defend can be
	// brought up and tapped.
	void OpenEntry() {
		Tap("HomePanel/FunctionBtn/Export");
		Do("until HomeFunctionPanel");
		Do("bring HomeFunctionPanel/Image/Defend");
		Tap("HomeFunctionPanel/Image/Defend");
	}
	void OpenChoice() { Tap("MainPanel/UpRight/HomeInvasion"); }
	void TurnPage() {
		Tap("HomeInvasinEntryPanel/Left/Next");
		game.Pass(1);
	}
	/// They fly back into their button.
	void ExpectPacksBehind(const std::string &button) {
		Tap(button);
		Tap("NoviceBenefitPushPanel/List/Ret");
		game.Pass(0.4);
		// After 0.4 seconds the list must have all but reached the button: offsets of 1 and 1.5
		// add up to 2.5 and pass, 2 and 2 make 4 and fail. After 0.7 seconds the panel must be
		// gone.
		Vec3 way = Widget("NoviceBenefitPushPanel/List")->WorldPos() - Widget(button)->WorldPos();
		EXPECT_LT(std::abs(way.x) + std::abs(way.y), 3);
		game.Pass(0.3);
		EXPECT_FALSE(IsOpen("NoviceBenefitPushPanel"));
	}
};

TEST_F(LevelScreens, TheEntryListsWhatHasStarsAndOneMoreAndLeadsToTheChosenLevel) {
	Win({101, 102});
	OpenEntry();
	EXPECT_THAT(Entries(Ordinary), ElementsAre("101", "102", "103"));
	// The entry opens with the newest level selected, 103 here, and not with the current one,
	// which is still 101.
	EXPECT_EQ(Read("HomeInvasinEntryPanel/Left/Desc"), InvasionTexts::LevelDesc(103));
	// Two of the map's levels 101 to 105 are won, and 2 / 5 is 40%.
	EXPECT_THAT(Read("HomeInvasinEntryPanel/Left/MapVaule"), HasSubstr("40%"));
	EXPECT_THAT(Entries(Festive), testing::SizeIs(1)) << "that of the festival, which is still locked";

	Tap(Entry(Ordinary, 102));
	EXPECT_EQ(Invasion().Lv, 101) << "only the start button chooses";
	Tap("HomeInvasinEntryPanel/DefendHelpBtn");
	EXPECT_THAT(Read("InvasionLvHintPanel/Title"), HasSubstr(LevelName(102)));
	Tap("InvasionLvHintPanel/Ret");
	Tap("HomeInvasinEntryPanel/Right/TrueBtn");
	Do("until HomePanel/Image/BuildList/3/Image");
	EXPECT_EQ(Invasion().Lv, 102);
	EXPECT_FALSE(IsOpen("HomeInvasinEntryPanel"));
}

TEST_F(LevelScreens, TheEntryShowsEachDropOnceAndOffersItsPacks) {
	Online::LogIn(game);
	OpenEntry();
	std::set<std::string> kinds;
	for (auto &drop : Widget("HomeInvasinEntryPanel/Left/Drop")->All<Button>())
		if (const std::string &name = drop->node->Parent()->name; drop->Active())
			EXPECT_TRUE(kinds.insert(name.substr(0, name.rfind('_'))).second) << name;
	EXPECT_THAT(kinds, testing::IsSupersetOf({"603_15501", "302_2200", "1_10002"}));
	ExpectPacksBehind("HomeInvasinEntryPanel/PushBtn");
}

TEST_F(LevelScreens, TheSecondMapOpensAfterTheLastLevelOfTheFirst) {
	const std::string page = Entry("HomeInvasinEntryPanel/Left", 1002);
	OpenEntry();
	TurnPage();
	EXPECT_THAT(Entries(Ordinary), ElementsAre("201"));
	EXPECT_EQ(Read("HomeInvasinEntryPanel/Right/TrueBtn/Text"), Word(Words::Unlock));
	Tap("HomeInvasinEntryPanel/Right/TrueBtn");
	// On a locked map the button opens the unlock panel and leaves the current map as it was.
	EXPECT_EQ(Invasion().MapID, 1001);
	Tap("InvasionUnLockPanel/Ret");
	Tap(page);
	ExpectToast("InvasionUnLockPanel/TrueBtn", Word(NotMet));

	// Won while the unlock panel is open: the same button that has just refused must now look at
	// the conditions afresh.
	Win({105});
	Tap("InvasionUnLockPanel/TrueBtn");
	EXPECT_THAT(Invasion().UnLockMapList, ElementsAre(1002));
	Do("gone [" + page + "/Lock]");
	// Taken out so that the check below proves that starting the level puts the map back in, once
	// its dialogue has been listened to.
	std::erase(Invasion().LookPlotMapList, 1002);
	Tap("HomeInvasinEntryPanel/Right/TrueBtn");
	Do("listen");
	EXPECT_EQ(Invasion().Lv, 201);
	EXPECT_THAT(Invasion().LookPlotMapList, testing::Contains(1002));
	EXPECT_FALSE(IsOpen("GuidePanel"));
	// Building 7 belongs to the second map and building 4 to the first, so the pair shows that the
	// map itself was exchanged.
	Do("see HomePanel/Image/BuildList/7/Image");
	Do("gone HomePanel/Image/BuildList/4/Image");
}

TEST_F(LevelScreens, AFestivalTakesItsAttackAlong) {
	constexpr int LampNight = 1011, Usual = 105, FestivalEnds = 91; // days from 2 March
	Win({101, 102, 103, 104, 105});
	Choose(LampNight);
	OpenChoice();
	// The button names the list it leads to, so its text changes with the tap that changes the
	// list.
	EXPECT_EQ(Read("InvasionChooseLvPanel/Changeover/Text"), Word(9210));
	Tap("InvasionChooseLvPanel/Changeover");
	EXPECT_EQ(Read("InvasionChooseLvPanel/Changeover/Text"), Word(2225));
	Tap("InvasionChooseLvPanel/Changeover");
	// 90 days after 2 March is 31 May, when the festival's level still holds; one more day makes
	// it 1 June, and the level falls back to an ordinary one.
	Do(Format("later {0}d", FestivalEnds - 1));
	EXPECT_EQ(Invasion().Lv, LampNight);
	Do("later 1d");
	game.Pass(1);
	EXPECT_EQ(Invasion().Lv, Usual);
	// The beasts waiting on the map must change with the level, or those of the festival would
	// attack in a level that does not have them.
	EXPECT_EQ(InvasionRecords::Invaders().front()->ID, InvasionRecords::CurrentLevel()->monster_seq()[0]);
}

TEST_F(LevelScreens, ALockedLevelIsPaidForOnce) {
	Choose(201);
	Win({201, 202});
	Give({{Trophy, Tusk, 9}});
	OpenChoice();
	// With 9 tusks the price of 10 cannot be met, so the tap opens the unlock panel instead of
	// choosing the level.
	Tap(Entry(Choice, 203));
	ExpectToast("InvasionUnLockPanel/TrueBtn", Word(NotMet));
	Tap("InvasionUnLockPanel/Ret");
	EXPECT_EQ(Invasion().Lv, 201);

	Give({{Trophy, Tusk, 13}});
	// The first tap pays and chooses, the second just chooses. 9 + 13 - 10 leaves 12 tusks; paying
	// twice would leave 2.
	for (int taps = 0; taps < 2; taps++) ExpectToast(Entry(Choice, 203), Word(NowAgainst) + LevelName(203));
	EXPECT_EQ(Owned(Trophy, Tusk), 12);
	EXPECT_THAT(Invasion().UnLockLvList, ElementsAre(203));
	EXPECT_EQ(InvasionRecords::Invaders().front()->ID, InvasionRecords::CurrentLevel()->monster_seq()[0]);
}

TEST_F(LevelScreens, TheOfferOfTheNextLevelPaysOnlyWhenTakenAndLocked) {
	Choose(202);
	Give({{Trophy, Tusk, 25}});
	Open<LvUnLockHintPanel>()->Init(203);
	Tap("LvUnLockHintPanel/FalseBtn");
	EXPECT_EQ(Invasion().Lv, 202);
	for (int offers = 0; offers < 2; offers++) {
		Open<LvUnLockHintPanel>()->Init(203);
		std::string price = Listed(Costs{{Trophy, Tusk, 10}});
		// The price may stand in the hint of the first offer alone. By the second the level is
		// unlocked, and the tusks stay at 25 - 10 = 15.
		EXPECT_EQ(Read("LvUnLockHintPanel/Hint").find(price) != std::string::npos, offers == 0);
		Tap("LvUnLockHintPanel/TrueBtn");
		EXPECT_EQ(Invasion().Lv, 203);
		EXPECT_EQ(Owned(Trophy, Tusk), 15);
	}
}

TEST_F(LevelScreens, AFestivalsLevelsHaveAListOfTheirOwn) {
	OnlyRows festival(CSV::holiday_def::ms_table,
	                  R"([{"id": 1, "start_time": [2026, 1, 1], "end_time": [2026, 12, 31]}])");
	// Ties level 102 to holiday 1, which lasts the whole of 2026. It leaves the ordinary list,
	// where 103 follows directly on the won 101.
	ChangedRows level(CSV::animal_attack_level::ms_table, R"([{"id": 102, "show_type": 1, "show_type_para": 1}])");
	Win({101});
	OpenChoice();
	EXPECT_THAT(Entries(Choice), ElementsAre("101", "103"));
	Tap("InvasionChooseLvPanel/Changeover");
	EXPECT_THAT(Entries(Choice), ElementsAre("102"));
	EXPECT_EQ(Read("InvasionChooseLvPanel/Changeover/Text"), "平常关卡") << "what the button leads to";
	Tap("InvasionChooseLvPanel/Ret");
	OpenEntry();
	EXPECT_THAT(Entries(Festive), ElementsAre("102"));
	// While the festival is on, the entry opens with its level selected and not with the newest
	// ordinary one, 103.
	EXPECT_EQ(Read("HomeInvasinEntryPanel/Left/Desc"), InvasionTexts::LevelDesc(102));
}

TEST_F(LevelScreens, TheChoiceEndsWithTheWaitAndTheStartIsOfferedOnce) {
	OpenChoice();
	Tap("InvasionChooseLvPanel/AddTimeBtn");
	EXPECT_TRUE(IsOpen("AdFunctionPanel"));
	LoadPanel::ClosePanel("AdFunctionPanel");
	Do("later 15m");
	Do("until SmallHintPanel/False");
	EXPECT_FALSE(IsOpen("InvasionChooseLvPanel"));
	Tap("SmallHintPanel/False");
	// A declined offer must not return by itself; the attack then begins with the Start button, as
	// the end of the test shows.
	game.Pass(1);
	EXPECT_FALSE(IsOpen("SmallHintPanel"));

	OpenChoice();
	EXPECT_TRUE(IsOpen("InvasionLvHintPanel")) << "once the wait is over";
	Tap("InvasionLvHintPanel/Ret");
	Tap("HomePanel/FunctionBtn/Start");
	EXPECT_TRUE(Until(InvasionRecords::IsRunning));
}

TEST_F(LevelScreens, NoAttackIsOfferedToWhoIsInTheMuseum) {
	Museum::Museum::Instance->finishGuide2 = true;
	PlayerData::Me->explorationSchedule->OpenFunctionList.clear(); // else luck for the day is offered
	Open<Museum::MuseumPanel>();
	Do("later 15m");
	game.Pass(2);
	EXPECT_FALSE(IsOpen("SmallHintPanel")) << "it would begin unseen";
	// The offer was held back and not dropped: it has to follow soon after the museum is closed.
	LoadPanel::ClosePanel("MuseumPanel");
	Do("until SmallHintPanel/True 2");
}

TEST_F(LevelScreens, TheHintNamesEachKindOnceAndTheBuildingsOfItsOwnMap) {
	// Three monsters of two kinds, so each text may name two. The attack text keeps the order of
	// monster_seq, while the sizes go from small to medium.
	ChangedRows level(CSV::animal_attack_level::ms_table,
	                  R"([{"id": 201, "monster_seq": [50101, 50102, 50203], "monster_seq_num": [1, 1, 1]}])");
	Open<InvasionLvHintPanel>()->Init(201, InvasionLvHintPanel::Monsters);
	EXPECT_EQ(Read("InvasionLvHintPanel/1/Viewport/Content/AttDesc"),
	          "野猪：仓房、矿棚、瞭望台\n沙滩蟹：矿棚、仓房、瞭望台");
	EXPECT_EQ(Read("InvasionLvHintPanel/1/Viewport/Content/MonsteSize"), "小型：沙滩蟹\n中型：野猪");
	Do("gone InvasionLvHintPanel/Tag");
}

TEST_F(LevelScreens, TheHintsTabsLeadToTheShop) {
	Online::LogIn(game);
	Open<InvasionLvHintPanel>()->Init(101, InvasionLvHintPanel::Talents);
	Do("see InvasionLvHintPanel/2/Viewport/Content/TalentInfo/302");
	for (int tab : {2, 3}) {
		Tap(Format("InvasionLvHintPanel/Tag/{0}", tab));
		// Tabs are numbered one lower than the pages they open: tab 2 shows page 3 and tab 3 shows
		// page 4.
		Tap(Format("InvasionLvHintPanel/{0}/Viewport/Content/T5/ShopBtn", tab + 1));
		EXPECT_TRUE(IsOpen("ShopPanel"));
		LoadPanel::ClosePanel("ShopPanel");
	}
}

TEST_F(LevelScreens, TheTwoQuestionsLeadToTheMapOrHome) {
	// For each button the map it is tapped on and the map it must lead to. HomePanel tells them
	// apart, being open on InvadedHome and not on Home. Ret has to do the same as False.
	struct {
		std::string panel, button;
		int from, to;
	} cases[] = {{"JumpHomeInvasionHintPanel", "False", MapIds::InvadedHome, MapIds::Home},
	             {"JumpHomeInvasionHintPanel", "Ret", MapIds::InvadedHome, MapIds::Home},
	             {"JumpHomeInvasionHintPanel", "True", MapIds::Home, MapIds::InvadedHome},
	             {"IntoHomeInvasionHintPanel", "False", MapIds::Home, MapIds::Home},
	             {"IntoHomeInvasionHintPanel", "Ret", MapIds::Home, MapIds::Home},
	             {"IntoHomeInvasionHintPanel", "True", MapIds::Home, MapIds::InvadedHome}};
	for (auto &[panel, button, from, to] : cases) {
		Travel(from);
		LoadPanel::AddPanel(panel);
		Tap(panel + "/" + button);
		EXPECT_FALSE(IsOpen(panel.c_str()));
		EXPECT_EQ(IsOpen("HomePanel"), to == MapIds::InvadedHome) << panel << button;
	}
	LoadPanel::AddPanel("IntoHomeInvasionHintPanel");
	// Choose switches back and forth: the first tap turns the hint off and shows the mark, the
	// second undoes both.
	for (bool isWanted : {false, true}) {
		Tap("IntoHomeInvasionHintPanel/Choose");
		EXPECT_EQ(Invasion().IsShowIntoInvasionHint, isWanted);
		EXPECT_EQ(Widget("IntoHomeInvasionHintPanel/Choose/Mark")->Shown(), !isWanted);
	}
}

TEST_F(LevelScreens, TheCountdownRunsOutAndLeadsToHelpAndFormation) {
	constexpr int Overdue = 1703, Coming = 1704;
	Open<HomeInvasionHintPanel>()->Init();
	EXPECT_EQ(Read("HomeInvasionHintPanel/1/Desc"), Word(Coming));
	Tap("HomeInvasionHintPanel/Help");
	Do("see [InvasionHelpPanel/Scroll View/Viewport/Content/TalentInfo/101]");
	Tap("InvasionHelpPanel/Ret");
	Tap("HomeInvasionHintPanel/Formation");
	EXPECT_TRUE(IsOpen("DisplayImagePanel"));
	LoadPanel::ClosePanel("DisplayImagePanel");
	// One minute beyond the wait of 15: the time must stop at zero and not go on below it.
	Do("later 16m");
	game.Pass(0.1);
	EXPECT_EQ(Read("HomeInvasionHintPanel/1/Desc"), Word(Overdue));
	EXPECT_THAT(Read("HomeInvasionHintPanel/1/Time"), HasSubstr("00小时00分00秒"));
	Invasion().MonsterNum = 23;
	HomeInvasionHintPanel::Me->InitState_2();
	game.Pass(0.1);
	EXPECT_THAT(Read("HomeInvasionHintPanel/2/4"), HasSubstr("23"));
	Invasion().WarnTime = 1;
	game.Pass(0.1);
	EXPECT_EQ(Read("HomeInvasionHintPanel/1/Desc"), Word(Overdue));
	Tap("HomeInvasionHintPanel/Button");
	EXPECT_FALSE(IsOpen("HomeInvasionHintPanel"));
}

TEST_F(LevelScreens, WhatStandsOnTheMapIsNamedInTheLanguageChosenThere) {
	auto names = [] {
		std::string names;
		for (auto &item : Widget("HomePanel/Image/WidgetList")->Children())
			if (item->Shown()) names += item->Find<Text>("Image/Name")->text + "\n";
		return names;
	};
	std::string before = names();
	// Without a single name the comparison of bytes below would have nothing to look at and would
	// pass.
	EXPECT_NE(before, "");
	SetLanguage::Change(2);
	// In UTF-8 any character outside ASCII has bytes from 128 up, so one Chinese name left over
	// fails. The byte is unsigned because a signed one would be negative there and pass.
	for (unsigned char byte : names()) ASSERT_LT(byte, 128) << names();
	for (const char *buttons : {"HomePanel/FunctionBtn", "HomeBuildPlacePanel/1"})
		for (auto &text : Widget(buttons)->All<Text>())
			for (unsigned char byte : text->text) ASSERT_LT(byte, 128) << text->text;
}

TEST_F(LevelScreens, WhoIsBusyWithSomethingElseWhenTheRunEndsFinishesThatFirst) {
	StartRun();
	bool isBought = false;
	// An unrelated question that is open when the run ends. Its answer must still reach the
	// callback, and the result waits until then.
	Open<SmallHintPanel>()->Init("", "Buy this?", [&] { isBought = true; });
	HomeInvasionModule::InvasionSettle();
	game.Pass(1);
	EXPECT_FALSE(IsOpen("TaskChallengePanel"));
	Do("tap SmallHintPanel/True");
	EXPECT_TRUE(isBought);
	Do("until TaskChallengePanel 2");
	Tap("TaskChallengePanel/Ret");
	Do("see InvasionSettlePanel/Star/5");
	Tap("InvasionSettlePanel/TrueBtn");
	game.Pass(1);
	EXPECT_FALSE(IsOpen("TaskChallengePanel")) << "it comes once";
}

TEST_F(LevelScreens, TheNextAttackIsOfferedOnlyOnceTheResultOfTheLastWasSeen) {
	StartRun();
	Tap("MainPanel/HomeInvasion/PetList");
	HomeInvasionModule::InvasionSettle();
	// Longer than the wait for the next attack, so both the result and the new offer are due when
	// the pet list closes; the result must come first.
	Do("later 20m");
	Tap("HomePetListPanel/Ret");
	Do("until TaskChallengePanel 2");
	EXPECT_FALSE(IsOpen("SmallHintPanel"));
	Tap("TaskChallengePanel/Ret");
	Tap("InvasionSettlePanel/TrueBtn");
	if (IsOpen("LvUnLockHintPanel")) Tap("LvUnLockHintPanel/FalseBtn");
	Do("until SmallHintPanel 2");
}

TEST_F(LevelScreens, AResultThatAKillHasTakenAwayComesAgainWhereverTheHeroIs) {
	StartRun();
	MapJumpModule::MapJump(MapIds::WorldMap, true);
	// Keeps the result from being seen before the kill, so that it has to be brought back from
	// what was saved.
	Open<SmallHintPanel>()->Init("", "Buy this?", [] {});
	HomeInvasionModule::InvasionSettle();
	SaveAndKill();
	Do("until TaskChallengePanel 5");
	EXPECT_TRUE(IsOpen("WorldMapPanel"));
	Tap("TaskChallengePanel/Ret");
	Do("see InvasionSettlePanel/Star/5");
}

TEST_F(LevelScreens, WhoFallsDuringARunGetsUpWhereHeDefendsHisHome) {
	constexpr int Material = 1, Potion = 10081;
	StartRun();
	// The potion is what the Prop button of DeadPanel uses to revive the hero.
	Give({{Material, Potion, 1}});
	PlayerData::GetHero()->Hp = 0;
	Do("until DeadPanel 3");
	Tap("DeadPanel/ReliveButton/Prop");
	game.Pass(5);
	EXPECT_TRUE(IsOpen("HomePanel")) << "the beasts go on only there, and the run's time everywhere";
	EXPECT_TRUE(InvasionRecords::IsRunning());
	EXPECT_TRUE(IsOpen("PlacePetPanel")) << "companions can still be sent in";
}

TEST_F(LevelScreens, WhoFallsOverAResultSeesItOnceHeIsUpAgain) {
	constexpr int Material = 1, Potion = 10081;
	StartRun();
	Give({{Material, Potion, 1}});
	HomeInvasionModule::InvasionSettle();
	Do("until TaskChallengePanel 2");
	// The hero falls while the result is already open. It has to come back after the revival and
	// lead to the settlement as usual, but not a second time.
	PlayerData::GetHero()->Hp = 0;
	Do("until DeadPanel 3");
	Tap("DeadPanel/ReliveButton/Prop");
	Do("until TaskChallengePanel 10");
	Tap("TaskChallengePanel/Ret");
	Do("see InvasionSettlePanel/Star/5");
	Tap("InvasionSettlePanel/TrueBtn");
	game.Pass(2);
	EXPECT_FALSE(IsOpen("TaskChallengePanel")) << "it comes once";
}

TEST_F(LevelScreens, TheSettlementIsNotCoveredByToastsAndOffersTheNextLevel) {
	Online::LogIn(game);
	StartRun();
	HomeInvasionModule::InvasionSettle();
	EXPECT_THAT(Read("TaskChallengePanel/1"), HasSubstr("15"));
	// Counted after InvasionSettle and before the result is closed: the tower won is handed over
	// in between here and the check below, without a toast.
	int towers = Owned(BuildingType::ItemType(BuildingType::Tower), Tower);
	Tap("TaskChallengePanel/Ret");
	Do("see InvasionSettlePanel/Star/5");
	EXPECT_EQ(Toast(), "");
	EXPECT_EQ(Owned(BuildingType::ItemType(BuildingType::Tower), Tower), towers + 1);
	ExpectPacksBehind("InvasionSettlePanel/PushBtn");
	Tap("InvasionSettlePanel/TrueBtn");
	ExpectToast("LvUnLockHintPanel/TrueBtn", Word(NowAgainst) + LevelName(102));
}

} // namespace
