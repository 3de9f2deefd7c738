/*
 * Tests a battle mode in which a team climbs layers of levels, from calendar resets and revivals
 * to reports, line-ups shared with others and the look of its screens. State lives in the one
 * Battle object and in the health stored with hero and pets, so the tests write fields there,
 * trigger an update, a settlement or a click, and read the result back. Whatever goes through the
 * service needs game.Pass before its answer can be seen, and Online::Do decides beforehand how the
 * service behaves.
 */
#include "game/modes/wheelbattle/WheelBattle.h"
#include "engine/base/DateTime.h"
#include "game/app/text/SetLanguage.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/lineups/UnitHandle.h"
#include "game/home/strengthen/Strengthening.h"
#include "game/items/BackpackModule.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/modes/ranks/Ranking.h"
#include "game/modes/wheelbattle/BuddyResumePanel.h"
#include "game/modes/wheelbattle/StageRewardsPanel.h"
#include "game/modes/wheelbattle/SuggestBrowserPanel.h"
#include "game/modes/wheelbattle/WheelBattleChallengePanel.h"
#include "game/modes/wheelbattle/WheelBattleRankListPanel.h"
#include "game/modes/wheelbattle/WheelBattleSettlePanel.h"
#include "game/modes/wheelbattle/WheelBattleSquarePanel.h"
#include "game/modes/wheelbattle/WheelBattleSuggestDataPanel.h"
#include "game/modes/wheelbattle/WheelStages.h"
#include "game/net/requests/Unsettled.h"
#include "game/save/FileSaveData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "service/Service.h"
#include "tables/wheel_battle_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/InGame.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Veteran.h"

namespace {

using Battle = WheelBattle::WheelBattle;
using WheelBattle::BuddyResumePanel, WheelBattle::StageRewardsPanel, WheelBattle::SuggestLevelData,
    WheelBattle::Suggestions, WheelBattle::WheelBattleSettlePanel, WheelBattle::WheelBattleSquarePanel,
    WheelBattle::WheelBattleSuggestDataPanel;

// The share of health left is kept as text in ProjectionHpDataDic under "54", and PetData::HpLeft
// reads it with this kind. "0.5" reads as 0.5, "0" means fallen, and a unit without an entry is
// whole.
constexpr auto Kind = PetProjectionType::车轮战;
constexpr int Boarlet = 11002;

class TheWheel : public LoggedInGame {
protected:
	static Battle &Now() { return *Battle::Instance; }
	static std::shared_ptr<Pet> AddPet(int level, int species = Boarlet) {
		auto pet = PetData::CreatPet(species);
		pet->StarStrengthenLV = level;
		return PlayerData::GetPetHouse().emplace_back(pet);
	}
	// The epoch began on a Thursday, so day week * 7 - 10 is a Monday; week 2858 gives day 19996.
	// The clock counts in seconds, the server time in milliseconds. The three updates are called
	// directly, so a test need not wait for the game to notice the date.
	void GoToWeek(int week) {
		Clock::SetDate((week * 7.0 - 10) * 86400 + 4 * 3600);
		TimeSystem::Me().SetServerTime(Clock::Date() * 1000);
		Now().WeeklyUpdate();
		Now().DayUpdate();
		Now().MonthUpdata();
	}
	/// Opens the line-up for the present stage, with everybody whom it takes.
	static WheelBattleSquarePanel &LineUp() {
		LoadPanel::ClosePanel("WheelBattleSquarePanel");
		auto screen = Open<WheelBattleSquarePanel>();
		screen->Init();
		screen->OnClickSquareBtn();
		return *screen;
	}
	/// Fights the stage without showing it. Whether it was won.
	static bool Fight(int seed) {
		WheelBattleSquarePanel &screen = LineUp();
		// The fight takes the units as LineUp arranged them, with the health they have left, and
		// wounds stay after it. Repeated calls therefore make a series in which a team wears down.
		auto data = screen.newFightData;
		FightSimulation fight(data, NewFightType::车轮战, 0, 0, seed);
		fight.Run();
		return fight.FightResult == FightSimulation::Won;
	}
};

} // namespace

// The climb starts over every twelve weeks, counted from week 2858; a new week in between only
// goes back to level 1 of the highest layer. From start 2858, week 2869 is eleven weeks on and
// keeps layer 6, while week 2870 is the twelfth and begins at layer 1. Week 2885 is 27 weeks on,
// so the start moves by two whole periods to 2882. Without a start, week 2860 lies inside a period
// and leaves it at 0.
TEST_F(TheWheel, BeginsAnewByTheCalendar) {
	Battle &battle = Now();
	const struct {
		int start, week, layer, newStart;
	} Cases[] = {{0, 2858, 1, 2858},    {0, 2860, 6, 0},       {2858, 2869, 6, 2858},
	             {2858, 2870, 1, 2870}, {2858, 2885, 1, 2882}, {2870, 2871, 6, 2870}};
	for (const auto &[start, week, layer, newStart] : Cases) {
		SCOPED_TRACE(week);
		battle = {};
		battle.MonthStartWeek = start;
		battle.maxLayer = 6;
		battle.currentLevel = 4;
		battle.reviveCount = 5;
		PlayerData::GetHero()->ProjectionHpDataDic["54"] = "0";
		GoToWeek(week);
		EXPECT_EQ(battle.currentLayer, layer);
		EXPECT_EQ(battle.currentLevel, 1);
		EXPECT_EQ(battle.maxLayer, 6);
		EXPECT_EQ(battle.MonthStartWeek, newStart);
		EXPECT_EQ(battle.currentReviveCount(), 5);
		EXPECT_FALSE(PlayerData::GetHero()->ProjectionHpDataDic.Contains("54"));
		EXPECT_EQ(battle.MonthRefreshCountdown2().empty(), newStart == 0 && week > 2858);
		battle.currentLevel = 3;
		GoToWeek(week);
		EXPECT_EQ(battle.currentLevel, 3) << "once";
	}
}

// A clock that runs ahead must not destroy the real week. Week 2912 resets the level, yet going
// back to 2860 restores level 9, the record, the start week and the 5 + 1 revivals. Week 2861,
// which really follows, then ends the week as usual.
TEST_F(TheWheel, AStartOnAWrongDateEndsNoWeek) {
	GoToWeek(2858);
	GoToWeek(2860);
	Now().currentLevel = 9;
	Now().extraReviveCount = 1;
	Now().WeekChallengeRecord = {"1_5"};
	GoToWeek(2912);
	EXPECT_EQ(Now().currentLevel, 1);
	GoToWeek(2860);
	EXPECT_EQ(Now().currentLevel, 9);
	EXPECT_EQ(Now().currentReviveCount(), 6);
	EXPECT_EQ(Now().WeekChallengeRecord, std::vector<std::string>{"1_5"});
	EXPECT_EQ(Now().MonthStartWeek, 2858);
	GoToWeek(2861);
	EXPECT_EQ(Now().currentLevel, 1);
}

// Week 2700 lies before the noted start, so nothing is reset and play goes on there: the level
// raised to 10 in that week is kept in 2860, and so are the hero's wounds.
TEST_F(TheWheel, AStartOnAnEarlierDateEndsNoWeek) {
	GoToWeek(2858);
	GoToWeek(2860);
	Now().currentLevel = 9;
	PlayerData::GetHero()->ProjectionHpDataDic["54"] = "0.5";
	GoToWeek(2700);
	EXPECT_EQ(Now().currentLevel, 9);
	Now().currentLevel = 10;
	GoToWeek(2860);
	EXPECT_EQ(Now().currentLevel, 10);
	EXPECT_EQ(Now().MonthStartWeek, 2858);
	EXPECT_TRUE(PlayerData::GetHero()->ProjectionHpDataDic.Contains("54"));
	GoToWeek(2861);
	EXPECT_EQ(Now().currentLevel, 1);
	EXPECT_EQ(Now().MonthStartWeek, 2858);
}

TEST_F(TheWheel, AStartInTheWeekBeforeEndsNoWeek) {
	GoToWeek(2859);
	Now().currentLevel = Now().maxLevel = 20;
	GoToWeek(2860);
	Now().currentLevel = Now().maxLevel = 9;
	GoToWeek(2859);
	EXPECT_EQ(Now().currentLevel, 20);
	GoToWeek(2860);
	EXPECT_EQ(Now().currentLevel, 9);
	GoToWeek(2861); // too early
	GoToWeek(2860);
	EXPECT_EQ(Now().currentLevel, 9);
	// Week 2861 was already entered too early, before maxLayer became 4. It must now start from
	// what week 2860 has reached and not from what that early visit left behind.
	Now().maxLayer = 4;
	GoToWeek(2861);
	EXPECT_EQ(Now().currentLayer, 4);
	EXPECT_EQ(Now().currentLevel, 1);
}

// currentReviveCount adds the day's revivals to the extra ones, here 5 + 2, so seven can be spent.
// ReviveAdIsCanUse answers 0 when an advert may be watched and another number when not.
TEST_F(TheWheel, RevivalsAreSpentAndComeBack) {
	Battle &battle = Now();
	battle.extraReviveCount = 2;
	EXPECT_NE(battle.ReviveAdIsCanUse(), 0) << "nobody was revived yet";
	for (int i = 0; i < 7; i++) battle.ConsumeRevive();
	EXPECT_EQ(battle.currentReviveCount(), 0);
	for (int i = 0; i < 5; i++) {
		EXPECT_EQ(battle.ReviveAdIsCanUse(), 0);
		battle.RecoverReviveCountByAd();
	}
	EXPECT_EQ(battle.currentReviveCount(), 5);
	// Spending one makes room again, so the refusal below comes from the five adverts already used
	// and not from a full count.
	battle.ConsumeRevive();
	EXPECT_NE(battle.ReviveAdIsCanUse(), 0) << "the sixth advert of the day";
}

// Both rounds go into the night with 4 + 2 revivals. In the morning the owner of a card has 7, a
// full 5 and the 2 he earned; without the card there are 3.
TEST_F(TheWheel, EarnedRevivalsOutliveTheNightWithAMonthCard) {
	for (bool hasCard : {false, true}) {
		MonthCardManager::IsBuyMonthCard = hasCard;
		GoToWeek(2860);
		Now().extraReviveCount = 2;
		Now().reviveCount = 4;
		Clock::Skip(86400);
		Now().DayUpdate();
		EXPECT_EQ(Now().currentReviveCount(), hasCard ? 7 : 3);
		GoToWeek(2861);
	}
}

TEST_F(TheWheel, EachWinLeadsOn) {
	OnlyRows stages(CSV::wheel_battle_def::ms_table, R"([
		{"id": 1, "layer": 1, "level": 1, "drop_id": 706201}, {"id": 2, "layer": 1, "level": 5, "drop_id": 706201},
		{"id": 3, "layer": 2, "level": 1, "drop_id": 706201}, {"id": 4, "layer": 2, "level": 2, "drop_id": 706201}])");
	Battle &battle = Now();
	// A win leads to the next level, from level 5 to the next layer, and from the last stage
	// nowhere. The best stage never drops: winning 1_5 with 2_2 already reached leaves it at 2_2.
	// The extra revival comes with level 5, as the second and third case show.
	const struct {
		int layer, level, maxLayer, maxLevel, nextLayer, nextLevel, newMaxLayer, newMaxLevel, extra;
	} Cases[] = {{1, 1, 1, 0, 1, 2, 1, 1, 0},
	             {1, 5, 1, 4, 2, 1, 2, 1, 1},
	             {1, 5, 2, 2, 2, 1, 2, 2, 1},
	             {2, 2, 2, 1, 2, 2, 2, 2, 0}};
	for (const auto &one : Cases) {
		SCOPED_TRACE(Format("{0}_{1}", one.layer, one.level));
		battle = {};
		battle.currentLayer = one.layer;
		battle.currentLevel = one.level;
		battle.maxLayer = one.maxLayer;
		battle.maxLevel = one.maxLevel;
		battle.Settle({}, true, 3);
		EXPECT_EQ(battle.currentLayer, one.nextLayer);
		EXPECT_EQ(battle.currentLevel, one.nextLevel);
		EXPECT_EQ(battle.maxLayer, one.newMaxLayer);
		EXPECT_EQ(battle.maxLevel, one.newMaxLevel);
		EXPECT_EQ(battle.extraReviveCount, one.extra);
		EXPECT_EQ(battle.IsCleared(), one.newMaxLayer == 2 && one.newMaxLevel == 2);
		battle.currentLayer = one.layer;
		battle.currentLevel = one.level;
		battle.Settle({}, true, 3);
		EXPECT_EQ(battle.extraReviveCount, one.extra) << "once a week";
	}
}

TEST_F(TheWheel, WoundsStayOnBothSidesUntilSomebodyPays) {
	// Makes the first stage too strong for the hero and one pet of level 20, because the test
	// needs a lost fight that leaves wounds on both sides.
	ChangedRows strong(CSV::wheel_battle_def::ms_table, R"([{"id": 706101, "layer": 1, "level": 1,
		"monster_gather_id": 706001, "growth_coefficient1": 30, "growth_coefficient2": 60, "growth_coefficient3": 0.5,
		"grade": 1}])");
	auto pet = AddPet(20);
	ASSERT_FALSE(Fight(1));
	EXPECT_TRUE(Now().HasMonsterData());
	EXPECT_LT(PetData::HpLeft(*pet, Kind), 1);
	// A null pet stands for the hero, here and in Placed().Find.
	EXPECT_FALSE(WheelBattleSquarePanel::IsAlive(nullptr));
	WheelBattleSquarePanel &screen = LineUp();
	EXPECT_FALSE(screen.Placed().Find(nullptr)) << "the fallen stay out";
	auto isHurt = [&] {
		bool found = false;
		ForUnits(screen.newFightData->MonsterSquareDic, [&](const FightUnit &unit) { found |= unit.Hp < unit.MaxHp; });
		return found;
	};
	EXPECT_TRUE(isHurt());
	// The reset clears the stored monster health, but the open screen still holds units built from
	// it, so Init has to build them anew.
	Now().ResetMonsterData();
	screen.Init();
	EXPECT_FALSE(isHurt());
}

// The box closes while the payment is under way, so the revival must not depend on that panel. The
// answer takes 5 of the 6 seconds that pass. One revival and 30 of 100 diamonds are spent, and the
// other pet keeps its 0.5 and its place.
TEST_F(TheWheel, WhoWasPaidForIsRevivedAndTheLineUpStays) {
	auto fallen = AddPet(20), other = AddPet(20);
	fallen->ProjectionHpDataDic["54"] = "0";
	other->ProjectionHpDataDic["54"] = "0.5";
	WheelBattleSquarePanel &screen = LineUp();
	ASSERT_TRUE(screen.Placed().Find(other));
	auto box = Open<BuddyResumePanel>();
	game.Pass(0.1);
	Online::Do("spoil /pay/consumeGoods late 5");
	box->OnClickResume(fallen);
	SmallHintPanel::Me->node->Find<Button>("True")->click();
	LoadPanel::ClosePanel("BuddyResumePanel"); // before the answer is there
	game.Pass(6);
	EXPECT_EQ(Diamonds(), 70);
	EXPECT_TRUE(WheelBattleSquarePanel::IsAlive(fallen));
	EXPECT_EQ(PetData::HpLeft(*other, Kind), 0.5);
	EXPECT_EQ(Now().currentReviveCount(), 4);
	EXPECT_TRUE(screen.Placed().Find(other)) << "as it was arranged";
}

// The week turns one second into a payment that takes five. The answer then finds the pet already
// whole, so the purchase is taken back: game and service both show 100 diamonds, no revival is
// spent, and no unsettled request stays behind.
TEST_F(TheWheel, WhomANewWeekHealsFirstCostsNothing) {
	auto fallen = AddPet(20);
	fallen->ProjectionHpDataDic["54"] = "0";
	auto box = Open<BuddyResumePanel>();
	game.Pass(0.1);
	Online::Do("spoil /pay/consumeGoods late 5");
	box->OnClickResume(fallen);
	SmallHintPanel::Me->node->Find<Button>("True")->click();
	game.Pass(1);
	GoToWeek(TimeFormat::GetNowTimeStampWeeks() + 1);
	ASSERT_EQ(PetData::HpLeft(*fallen, Kind), 1);
	game.Pass(6);
	EXPECT_EQ(Online::Diamonds(), 100) << "the service has given them back";
	EXPECT_EQ(Diamonds(), 100);
	EXPECT_EQ(Now().currentReviveCount(), 5);
	EXPECT_TRUE(FileSaveData::Me->GSystem.UnsettledRequests.empty());
	EXPECT_FALSE(LoadPanel::PanelIsActive("LoadingPanel"));
}

// Fewer rounds are better, and three line-ups fill a stage. With an own entry of 7 rounds, 7 is
// reported again but 8 is not. Against three others with 4, 6 and 6, a win in 5 finds a place,
// while 6 only equals the last and does not.
TEST_F(TheWheel, AWinIsReportedWhereItFindsAPlace) {
	auto entries = [](const char *text) { return Json::Parse(text).value(); };
	std::string me = FileSaveData::UserID();
	const struct {
		std::string kept;
		int round;
		bool isReported;
	} Cases[] = {{"[]", 30, true},
	             {Format(R"([{"userID": 9, "round": 2}, {"userID": {0}, "round": 7}])", me), 7, true},
	             {Format(R"([{"userID": 9, "round": 2}, {"userID": {0}, "round": 7}])", me), 8, false},
	             {R"([{"userID": 1, "round": 4}, {"userID": 2, "round": 6}, {"userID": 3, "round": 6}])", 5, true},
	             {R"([{"userID": 1, "round": 4}, {"userID": 2, "round": 6}, {"userID": 3, "round": 6}])", 6, false}};
	for (const auto &[kept, round, isReported] : Cases) {
		SuggestLevelData stage;
		stage.SetBaseInfo(entries(kept.c_str()));
		EXPECT_EQ(stage.IsReport(round), isReported) << kept << round;
	}
	SuggestLevelData stage;
	// Rounds are capped at 30 and the entries sorted by them, so the 40 becomes 30 and moves
	// behind the 3.
	stage.SetBaseInfo(entries(R"([{"userID": 9, "round": 40}, {"userID": 8, "round": 3}])"));
	EXPECT_EQ(stage.suggestDataList[1].round, 30);
	// The detailed answer replaces the list instead of adding to it. A userID may come as text or
	// as a number, the bare 7 is left out, and 2 rounds go before 5.
	stage.SetDetailedInfo(
	    entries(R"([{"userID": "9", "round": 5, "data": {}}, {"userID": 7, "round": 2, "data": {}}, 7])"));
	ASSERT_EQ(stage.suggestDataList.size(), 2u);
	EXPECT_EQ(stage.suggestDataList[0].userID, 7);
}

// A report that the service refuses is put into RankInfoList, and reportAllScore sends it later.
// While reports get through, that list stays empty.
TEST_F(TheWheel, AStageThatCouldNotBeToldWaitsForTheDaysReport) {
	auto &waiting = PlayerData::Me->RankInfoList;
	waiting.clear();
	Now().Settle({}, true, 4);
	game.Pass(0.1);
	EXPECT_TRUE(waiting.empty());
	Online::Do("spoil /match/reportScore code 500");
	Now().Settle({}, true, 4);
	game.Pass(0.1);
	ASSERT_EQ(waiting.size(), 1u);
	int stage = waiting[0]->score;
	ServicesDataMethod::reportAllScore();
	game.Pass(0.1);
	EXPECT_TRUE(waiting.empty());
	EXPECT_EQ(PlayerData::Me->LoadRankDic[RankLists::WheelBattle]->FightGrades, stage);
}

TEST_F(TheWheel, TheListTellsOfWoundsAndLeavesOutTheFallen) {
	auto hurt = AddPet(20), fallen = AddPet(20, 11005);
	hurt->ProjectionHpDataDic["54"] = PlayerData::GetHero()->ProjectionHpDataDic["54"] = "0.5";
	fallen->ProjectionHpDataDic["54"] = "0";
	WheelBattleSquarePanel &screen = LineUp();
	screen.OnClickRetreat();
	NodeRef list = screen.node->At("UnitList/Scroll View/Viewport/Content");
	// In the order of the list, the hero first. Health is cut to a whole number and then halved
	// without remainder, so 333 would be shown as 166.
	int wholes[] = {Truncate(Hero::GetHeroAttrib(Attributes::Hp, true)),
	                Truncate(PetData::GetBaseAttrib(*hurt, Attributes::Hp, true))};
	int shown = 0;
	for (const NodeRef &item : list->Children()) {
		if (!item->Shown()) continue;
		ASSERT_LT(shown, 2) << "the fallen is not on offer";
		item->Get<UnitHandle>()->tapped();
		EXPECT_THAT(screen.node->Find<Text>("UnitInfo/Attrib/Name")->text, testing::EndsWith(" (50%)"));
		EXPECT_EQ(screen.node->Find<Text>("UnitInfo/Attrib/HpNum")->text, AsText(wholes[shown++] / 2));
	}
	EXPECT_EQ(shown, 2);
}

TEST_F(TheWheel, LineUpsThatOthersLearnFromPayOnceAWeek) {
	AddPet(20);
	// With isNewGame the suggestions in memory are dropped, as after a new start; without it they
	// stay, as for somebody who plays on.
	auto load = [&](bool isNewGame = true) {
		std::vector<Suggestions::Earned> earned;
		if (isNewGame) Now().suggestions = {};
		Suggestions::GetWheelBattleData([&](const auto &all) { earned = all; });
		game.Pass(0.1);
		return earned;
	};
	EXPECT_TRUE(load().empty());
	EXPECT_TRUE(Now().suggestions.HasAny(1, 1)) << "there is always one to learn from";
	// Settle gets empty sides below, so the line-up that others learn from has to be the one taken
	// up by this button.
	LineUp().OnClickFightBtn();
	LoadPanel::ClosePanel("NewFightPanel");
	Now().Settle({}, true, 4);
	game.Pass(0.1);
	SlotSave::Begin(0);
	SlotSave::End();

	// The service has paid, but its answer is lost and the game dies. Once the left-over request
	// is cancelled, the next load must still bring the reward: one entry for layer 1, level 1, so
	// 1 * 100 + 1 = 101.
	Online::Do("spoil /match/getWheelBattleData lost");
	load();
	Kill();
	Unsettled::CancelLeftOvers();
	game.Pass(0.1);
	auto earned = load();
	ASSERT_EQ(earned.size(), 1u);
	EXPECT_EQ(earned[0].layer * 100 + earned[0].level, 101);
	EXPECT_FALSE(earned[0].items.empty());
	EXPECT_TRUE(load().empty()) << "once a week";
	SuggestLevelData stage;
	auto ask = [&] {
		Suggestions::GetLevelSuggestData(1, 1, [&](const SuggestLevelData &found) { stage = found; });
		game.Pass(0.1);
	};
	Online::Do("spoil /match/getLevelData code 500");
	ask();
	EXPECT_TRUE(stage.suggestDataList.empty());
	LoadPanel::ClosePanel("ShowHintInfoPanel");
	ask();
	ASSERT_EQ(stage.suggestDataList.size(), 2u);
	EXPECT_TRUE(stage.suggestDataList[0].data["hero"].IsObject());
	auto names = [&] { return stage.suggestDataList[0].nickName + stage.suggestDataList[1].nickName; };
	std::string before = names();
	for (int language : {2, 0}) {
		SetLanguage::Change(language);
		Service::SetLanguage(language);
		ask();
		EXPECT_EQ(names() == before, language == 0) << "rivals are called in the language that was just chosen";
	}
	Clock::Skip(7 * 86400);
	game.Pass(0.2);
	EXPECT_EQ(load(false).size(), 1u) << "also for who has played on";
	EXPECT_TRUE(load(false).empty());
}

// A hero without health is not placed, so the line-up sent to others holds no hero. His picture
// then comes from the head stored beside the line-up.
TEST_F(TheWheel, WhoseCompanionsWinAloneIsShownWithHisFace) {
	auto load = [&] {
		Now().suggestions = {};
		Suggestions::GetWheelBattleData([](const auto &) {});
		game.Pass(0.1);
	};
	load();
	AddPet(20);
	PlayerData::GetHero()->ProjectionHpDataDic["54"] = "0"; // he has fallen
	LineUp().OnClickFightBtn();
	LoadPanel::ClosePanel("NewFightPanel");
	Now().Settle({}, true, 4);
	game.Pass(0.1);
	load();
	SuggestLevelData stage;
	Suggestions::GetLevelSuggestData(1, 1, [&](const SuggestLevelData &found) { stage = found; });
	game.Pass(0.1);
	auto own =
	    std::ranges::find(stage.suggestDataList, ToInt(FileSaveData::UserID()), &WheelBattle::SuggestData::userID);
	ASSERT_NE(own, stage.suggestDataList.end());
	EXPECT_TRUE(own->data["hero"].IsNull());
	EXPECT_EQ(own->head["head"].Int(), PlayerData::GetHero()->ID);
}

/// With the wounds of all its fights, and without paying. For the first storey one companion of level 20 is enough.
TEST_F(TheWheel, EachStoreyFallsToItsTeam) {
	// Pets join in the order of Species. Teams gives the number of pets and their level by layer,
	// starting with layer 1: layer 3 gets three pets of level 30 and a hero at 15.
	constexpr int Species[] = {Boarlet, 10030, 11003, 11006, 11004, 11031}, Runs = 6;
	constexpr std::pair<int, int> Teams[] = {{1, 20}, {2, 24}, {3, 30}, {4, 36}, {5, 42}, {6, 50}, {6, 60}, {6, 75}};
	auto wins = [&](int layer, int pets, int level) {
		int through = 0;
		for (int run = 0; run < Runs; run++) {
			// New pets, a healed hero and an empty battle for each run, because wounds outlast a
			// fight. Within a run nobody is healed, and it counts only if all five fights are won.
			PlayerData::GetPetHouse().clear();
			for (int i = 0; i < pets; i++) AddPet(level, Species[i]);
			PlayerData::GetHero()->StrengthenLv = pets == 1 ? 0 : level / 2;
			PlayerData::GetHero()->ProjectionHpDataDic.Clear();
			Now() = {};
			Now().currentLayer = Now().maxLayer = layer;
			bool isWon = true;
			for (int fight = 0; isWon && fight < 5; fight++) isWon = Fight(100 * run + fight);
			through += isWon;
		}
		return through;
	};
	// Holds the difficulty between two bounds. The fitting team must get through in all six runs
	// on layer 1 and in at least four above it, while from layer 3 on a single pet of level 20
	// must not get through once.
	for (int layer = 1; layer <= int(std::size(Teams)); layer++) {
		auto [pets, level] = Teams[layer - 1];
		EXPECT_GE(wins(layer, pets, level), layer == 1 ? Runs : Runs - 2) << layer;
		if (layer > 2) EXPECT_EQ(wins(layer, 1, 20), 0) << layer;
	}
}

TEST_F(TheWheel, EveryStageHasALineUpThatPassesIt) {
	Suggestions::GetWheelBattleData([](const auto &) {});
	game.Pass(0.1);
	for (const auto &row : CSV::wheel_battle_def::ms_table) {
		SuggestLevelData stage;
		Suggestions::GetLevelSuggestData(row.layer(), row.level(), [&](const auto &found) { stage = found; });
		game.Pass(0.1);
		ASSERT_EQ(stage.suggestDataList.size(), 1u) << row.layer() << "-" << row.level();
		const Json &shown = stage.suggestDataList[0].data;
		PlayerData::GetPetHouse().clear();
		int level = 0;
		for (const Json &one : shown["petList"].Elements()) {
			level = ToInt(one["lv"].AsText());
			EXPECT_GE(level, 5) << "others may not fight there";
			AddPet(level, ToInt(one["ID"].AsText()))->awakenLv = ToInt(one["awakeLv"].AsText());
		}
		HeroInfo &hero = *PlayerData::GetHero();
		hero.ID = ToInt(shown["hero"]["heroID"].AsText());
		hero.StrengthenLv = level;
		hero.AdvancedLv = level / Strengthening::LevelsOfGrade;
		hero.ProjectionHpDataDic.Clear();
		// Resetting the battle would also drop the suggestions loaded at the top, which the later
		// stages still ask for, so they are carried over.
		Suggestions kept = Now().suggestions;
		Now() = {};
		Now().suggestions = kept;
		Now().currentLayer = Now().maxLayer = row.layer();
		Now().currentLevel = row.level();
		EXPECT_TRUE(Fight(1)) << row.layer() << "-" << row.level();
	}
}

TEST_F(TheWheel, SpoiltLineUpsLeaveTheScreenUsable) {
	const char *Snapshots[] = {
	    "{}", R"({"hero": {"heroID": "999", "position": "2_0"}, "petList": [{"ID": "1", "position": "9_9"}, 7]})",
	    R"({"hero": {"heroID": "1", "position": "1_0"}, "petList": [{"ID": "11002", "position": "1_0"}, {"ID": "11002"}]})"};
	SuggestLevelData stage{.layer = 1, .level = 1};
	for (const char *snapshot : Snapshots)
		stage.suggestDataList.push_back({.userID = 5, .round = 3, .data = Json::Parse(snapshot).value()});
	Open<WheelBattleSuggestDataPanel>()->Init(stage);
	// Four steps from the first of three snapshots go to 2, 3, 1 and 2, so each is shown once at
	// least and the index wraps round.
	for (int turn = 0; turn < 4; turn++) Do("tap WheelBattleSuggestDataPanel/Left/Change/Next");
	EXPECT_EQ(Read("WheelBattleSuggestDataPanel/Left/Change/Index"), "2 / 3");
}

TEST_F(TheWheel, LooksGoodInBothLanguages) {
	GoToWeek(2931);
	AddPet(20);
	AddPet(30, 11004)->ProjectionHpDataDic["54"] = "0.4";
	AddPet(12, 11003)->ProjectionHpDataDic["54"] = "0";
	PlayerData::GetHero()->ProjectionHpDataDic["54"] = "0.85";
	Online::Do("score 104 0 304");
	auto sides = std::make_shared<NewFightData>();
	SuggestLevelData example;
	example.layer = example.level = 1;
	example.SetDefault();
	example.SetDefault();
	for (auto &one : example.suggestDataList) one.nickName = "Ann";
	std::vector<Suggestions::Earned> earned{
	    {1, 5, {std::make_shared<PropInfo>(PropInfo{.ID = 10105, .Type = PropType::Material, .Num = 3})}}};
	const Exhibit exhibits[] = {
	    {"WheelBattleChallengePanel", "hub", [] {}, 1},
	    {"WheelBattleRankListPanel", "ranking", [] {}, 1},
	    {"SuggestBrowserPanel", "browser", [] {}},
	    {"WheelBattleSuggestDataPanel", "line-up-of-another", [&] { WheelBattleSuggestDataPanel::Me->Init(example); }},
	    {"StageRewardsPanel", "rewards", [] { StageRewardsPanel::Me->Init(3); }},
	    {"StageRewardsPanel", "earned", [&] { StageRewardsPanel::Me->Init(earned); }},
	    {"WheelBattleSquarePanel", "line-up",
	     [] {
		     Now().wheelBattleMonsterData = {Now().currentLayer, Now().currentLevel, {}};
		     WheelBattleSquarePanel::Me->Init();
	     }},
	    {"BuddyResumePanel", "revival", [] {}},
	    {"WheelBattleSettlePanel", "lost",
	     [&] { Now().Settle(*sides, false, 5), WheelBattleSettlePanel::Me->Init(sides, 2); }},
	    {"WheelBattleSettlePanel", "won",
	     [&] { Now().Settle(*sides, true, 5), WheelBattleSettlePanel::Me->Init(sides, 1); }, 4},
	};
	for (int language : {0, 2}) {
		UseScreen(1024, 768, language);
		BecomeVeteran();
		game.Pass(0.1);
		PlayerData::Me->LoadRankDic.Clear();
		for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("wheel-{0}-{1}", exhibit.name, language));
	}
}
