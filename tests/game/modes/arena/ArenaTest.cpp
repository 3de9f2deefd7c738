/*
 * Runs the arena mode against a service whose state the tests can reach into, and compares what
 * the game holds with what the service has booked. TheArena supplies the shared steps: Meet
 * fetches an opponent and hands him to PVPModule, GetScoreData or a FightSimulation turns that
 * into a result, and Report sends it, so a report has a fight to refer to once a Meet came before
 * it. Trouble is arranged beforehand through Online::Do and Online::Lose, and time moves with
 * Later and game.Pass. The checks then hold PVPModule, the player's data, the open panels and the
 * service's ledger against each other.
 */
#include "engine/plays/PlayHand.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/home/yard/Homecoming.h"
#include "game/items/BackpackModule.h"
#include "game/modes/arena/ArenaRewards.h"
#include "game/modes/arena/ChallengesSystemData.h"
#include "game/modes/arena/OpponentDataPanel.h"
#include "game/modes/arena/PVPHonorPanel.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/arena/PVPRankListPanel.h"
#include "game/modes/arena/PVPRecoveryTimesPanel.h"
#include "game/modes/arena/PVPSettlePanel.h"
#include "game/modes/arena/PVPSquarePanel.h"
#include "game/modes/arena/WildKingMainPanel.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/ranks/LeaderboardPanel.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankListPanel.h"
#include "game/modes/ranks/RankRewardPanel.h"
#include "game/modes/ranks/RankRewardShowPanel.h"
#include "game/modes/ranks/RankRewards.h"
#include "game/modes/ranks/Ranking.h"
#include "game/net/requests/Unsettled.h"
#include "game/save/GameInfoData.h"
#include "game/save/TimeSystem.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/clock/UpdateChains.h"
#include "game/world/guide/GuidePanel.h"
#include "service/payments/Ledger.h"
#include "service/players/Players.h"
#include "tables/drop_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/InGame.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Veteran.h"

#include <random>
#include <set>

using Facade = ServicesDataMethod;

namespace {

constexpr auto Arena = NewFightType::野王争霸赛_PVP挑战;
constexpr int List = RankLists::Arena, Coin = 16004;

// Wraps the service calls so that a test gets the answer as a return value. A request that brought
// no answer comes back as an empty Json, which is why the tests check a refusal with IsObject.
class TheArena : public LoggedInGame {
protected:
	static Json Ask(const NetServices::Asks<> &what) {
		return Online::Await([&](auto done) { what(done); }).value_or(Json());
	}
	static Json Standing() { return Ask(Facade::GetChallengeMatch); }
	// Sets the hero's place under key 53 first, then asks for an opponent with the list that
	// PVPModule provides. The answer must also pass through AnalysisSquareData: later calls to
	// GetScoreData and GetFightData take no Json, so PVPModule has to know the opponent by then.
	// The filled fight itself is dropped, as callers need just the raw answer.
	static Json Meet() {
		PlayerData::GetHero()->ProjectionDataDic["53"] = "2_0";
		Json answer =
		    Online::Await([](auto done) { Facade::GetOpponent(PVPModule::GetOpponentList(), done); }).value_or(Json());
		NewFightData fight;
		PVPModule::AnalysisSquareData(Arena, fight, answer);
		return answer;
	}
	static Json Report(const Json &body) {
		return Online::Await([&](auto done) { Facade::ReportChallengeResult(body, done); }).value_or(Json());
	}
	// Reads the balance from the service's ledger and not from the game's backpack, so that the
	// two can be held against each other. The start value of -1 shows up in a failed comparison if
	// the callback did not run.
	static int Coins() {
		int balance = -1;
		Service::Change([&](Service::State &state) {
			balance = Service::Ledger::Balance(state, Service::Players::Last(state), Coin);
		});
		return balance;
	}
};

} // namespace

TEST_F(TheArena, AFightTakesATryAndPaysOnceHoweverOftenItIsReported) {
	EXPECT_EQ(Standing()["rank"], -1);
	// Two requests in a row must name the same userID, otherwise asking again would be a way to
	// pick an easier opponent.
	Json first = Meet(), again = Meet();
	EXPECT_GT(first["data"]["userInfo"]["combat"].Int(), 0);
	EXPECT_EQ(first["data"]["userInfo"]["userID"], again["data"]["userInfo"]["userID"]) << "until his result is in";
	Json report = PVPModule::GetScoreData(Arena, 1, 4);
	// The first answer gets lost, so the report has to go out again before anything comes back;
	// the wait of 70 leaves time for that. A score of 5 and not 10 shows that the repeat was not
	// counted as another fight.
	Online::Do("spoil /match/challengeResult lost");
	Json answer = Online::Await([&](auto done) { Facade::ReportChallengeResult(report, done); }, 70).value_or(Json());
	EXPECT_EQ(answer["addScore"], 5);
	EXPECT_EQ(answer["score"], 5);
	EXPECT_GT(answer["rank"].Int(), 0);
	EXPECT_FALSE(Report(report).IsObject()) << "that fight is over";
	// One of the five tries is gone, although the report was sent more than once.
	EXPECT_EQ(Standing()["times"], 4);
	EXPECT_EQ(Coins(), answer["reward"].Int());
	// No Meet has come since the last settled fight, so the service has nothing to settle with
	// this report.
	EXPECT_FALSE(Report(PVPModule::GetScoreData(Arena, 1, 5)).IsObject()) << "there was no such fight";
	Meet();
	// A result of 2 is a defeat here and costs one point, where the result of 1 above brought
	// five.
	EXPECT_EQ(Report(PVPModule::GetScoreData(Arena, 2, 4))["addScore"], -1);
	EXPECT_EQ(Standing()["integral"], Coins());
}

TEST_F(TheArena, AnOpponentComesWithThePointsOfHisPlace) {
	constexpr double Days = 3 * 86400;
	Later(Days); // nobody has many on a Monday
	Json user = Meet()["data"]["userInfo"];
	// The rank may be 0 here but not -1, the value that a hero without a place gets in the test
	// above.
	EXPECT_GE(user["rank"].Int(), 0);
	EXPECT_GT(user["score"].Int(), 0);
}

TEST_F(TheArena, WhoIsBackAlreadySeesThatAFightWasTakenBack) {
	// Leaves one try on list 102, so the display can be followed exactly: the fight takes it
	// (0/5), and once the report has failed it is given back (1/5).
	Online::Do("tries 102 1");
	Meet();
	Online::Lose("/match/challengeResult");
	// The callback does nothing, because the test watches the panel and not the answer. The report
	// must still be under way when the panel opens, or 0/5 could not be seen.
	Facade::ReportChallengeResult(PVPModule::GetScoreData(Arena, 1, 4), [](const Json &) {});
	game.Pass(1);
	auto arena = Open<WildKingMainPanel>();
	auto tries = arena->node->Find<Text>("WildKing/Right/ResidualsTimes");
	game.Pass(1);
	EXPECT_TRUE(tries->text.ends_with("0/5")) << tries->text;
	// Each wait of 61 is long enough for a pending request to give up; two of them pass before the
	// try has to be back.
	for (int i = 0; i < 2; i++) Later(61);
	game.Pass(1);
	EXPECT_TRUE(tries->text.ends_with("1/5")) << tries->text;
}

/// Its settlement may never be seen.
TEST_F(TheArena, WhatAFightBringsComesWithItsAnswer) {
	// The smallest and the largest number are both 7, so the check below can ask for exactly
	// timber + 7.
	ChangedRows bounties(CSV::drop_def::ms_table, R"([{"id": 400101, "item_type": [1], "item_id": [10002],
		"min_item_num": [7], "max_item_num": [7], "min_rand_pos": [0], "max_rand_pos": [10000]}])");
	// A reference, so each later check reads the hero's current gold, while before keeps a copy
	// from the start.
	const int &gold = PlayerData::GetHero()->Gold;
	int before = gold;
	int timber = BackpackModule::GetPropNum(PropType::Material, 10002);
	Meet();
	// The answer comes 3 late, and game.Pass(4) further down outlasts it. Until then the gold must
	// stay as it was, which the check right after the fight confirms.
	Online::Do("spoil /match/challengeResult late 3");
	auto data = std::make_shared<NewFightData>(PVPModule::GetFightData(PetProjectionType::PVP挑战));
	FightSimulation fight(data, Arena);
	fight.Run(); // against nobody
	ASSERT_EQ(fight.FightResult, FightSimulation::Won);
	EXPECT_EQ(gold, before);
	Open<WildKingMainPanel>(); // the service tells it the new coins before that answer
	game.Pass(4);
	EXPECT_FALSE(IsOpen("LoadingPanel"));
	EXPECT_EQ(gold, before + 100);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Material, 10002), timber + 7);
	// The coins can reach the game in two ways, through what the opened panel is told and through
	// the report's answer. Equal balances show that they were not added twice.
	EXPECT_EQ(Coins(), BackpackModule::GetPropNum(PropType::Token, Coin));
	EXPECT_TRUE(IsOpen("ShowRewardPanel")) << "no settlement can tell of the bounty any more";
}

// A fight's answer must move the hero within the list that is already loaded, without another
// request for it. The list is rebuilt in each round because the previous one has changed it.
TEST_F(TheArena, TheRankingThatWasLoadedFollowsEachFight) {
	LoadRankInfo &list = Ranking::Of(List);
	// Ann has 50 and Ben 40, and the hero starts at 42. With 38 he falls behind Ben to place 3,
	// with 41 he stays between them at 2, and with 60 he passes Ann to 1.
	for (auto [score, place] : {std::pair{38, 3}, {41, 2}, {60, 1}}) {
		list.NowRankList = Json::Array();
		for (auto [name, points] : {std::pair{"Ann", 50}, {"Me", 42}, {"Ben", 40}})
			list.NowRankList.Add(Json::Object().Set("nickName", name).Set("score", points));
		list.MyName = "Me";
		PVPModule::AnalysisRankData(NewFightType::其他, Json::Object().Set("rank", place).Set("score", score));
		std::vector<RankRow> rows = Ranking::Now(list);
		ASSERT_EQ(rows.size(), 3u);
		// Places count from 1 and rows from 0, hence the subtraction.
		EXPECT_EQ(rows[size_t(place) - 1].name, "Me");
		EXPECT_EQ(rows[size_t(place) - 1].score, AsText(score));
	}
}

TEST_F(TheArena, AFightThatDoesNotCountSaysSo) {
	Meet();
	// One such line spoils one answer, so two are needed for the repeated report to fail like the
	// first.
	for (int i = 0; i < 2; i++) Online::Do("spoil /match/challengeResult lost");
	auto data = std::make_shared<NewFightData>(PVPModule::GetFightData(PetProjectionType::PVP挑战));
	FightSimulation fight(data, Arena);
	fight.Run();
	Open<PVPSettlePanel>()->Init(data, fight.ResultCallBackData, fight.FightResult);
	for (int i = 0; i < 3; i++) Later(61);
	EXPECT_EQ(PVPSettlePanel::Me->node->At("Win/Title/Desc")->Get<Text>()->text, Word(3394));
	// The hero keeps all five tries, since a fight whose report did not get through must not cost
	// one.
	EXPECT_EQ(Standing()["times"], 5);
}

TEST_F(TheArena, TriesComeBackEachDayAndAreSoldOnce) {
	// Buys one try for 10 diamonds. The 0.1 is enough for an answer that comes at once but not for
	// a lost one, which is why longer waits follow the second purchase.
	auto buy = [&] {
		LoadPanel::AddPanel("LoadingPanel");
		Facade::buyBossTimes(List, 10);
		game.Pass(0.1);
	};
	buy();
	// He starts with 100 diamonds. With five tries left there is nothing to buy, so the service
	// must refuse without charging.
	EXPECT_EQ(Online::Diamonds(), 100) << "he has all of them";
	Online::Do("tries 102 1");
	Online::Lose("/match/buyTimes");
	// This answer gets lost, and another purchase follows after the waits. One charge in total
	// takes 100 to 90, and the one try left plus one bought makes 2; a second charge would show as
	// 80 and 3.
	buy();
	for (int i = 0; i < 2; i++) Later(61);
	buy();
	EXPECT_EQ(Online::Diamonds(), 90);
	EXPECT_EQ(Diamonds(), 90);
	EXPECT_EQ(Standing()["times"], 2);
	EXPECT_EQ(Standing()["mBoughtTimes"], 1);
	// A new day fills the tries up to five and also clears the count of bought ones.
	Later(86400);
	EXPECT_EQ(Standing()["times"], 5);
	EXPECT_EQ(Standing()["mBoughtTimes"], 0);
}

TEST_F(TheArena, TriesOfWhichTheServiceHasNotToldTodayAreAskedForOnceMore) {
	WorldRecords::AddOnce(WorldRecords::Progress().OpenFunctionList, HomeFunction::Arena);
	// The numbers that the game knows date from yesterday, so zero tries and rank 96 must not pass
	// for today's. As the request for fresh ones is refused, the panel shows a dash for both.
	PVPModule::Arena().toldOn = TimeFormat::GetNowDay() - 1; // when the last one was used
	PVPModule::Arena().ChallengesTimes = 0;
	PVPModule::Arena().rank = 96; // which may have been last week
	Online::Do("spoil /match/getChallengeMatch code 500");
	auto arena = Open<WildKingMainPanel>();
	auto tries = arena->node->Find<Text>("WildKing/Right/ResidualsTimes");
	game.Pass(0.3);
	LoadPanel::ClosePanel("ShowHintInfoPanel"); // the refusal
	EXPECT_EQ(tries->text, Word(Words::TriesLeft) + "–");
	EXPECT_EQ(arena->node->Find<Text>("WildKing/Right/Card/RankInfo/Rank")->text, Word(Words::Rank) + "–");
	// The tap has to repeat the request before anything else. Offering more tries at this point
	// would sell them to someone who, as the answer then shows, still has 5 of 5.
	arena->OnClickFightBtn();
	game.Pass(0.3);
	EXPECT_FALSE(IsOpen("PVPRecoveryTimesPanel"));
	EXPECT_EQ(tries->text, Word(Words::TriesLeft) + "5/5");
}

TEST_F(TheArena, WhoWaitsThereFightsWithTheHealthThatHeHasThen) {
	WorldRecords::AddOnce(WorldRecords::Progress().OpenFunctionList, HomeFunction::Arena);
	auto arena = Open<WildKingMainPanel>();
	game.Pass(0.5);
	// The health drops after the panel has opened; a line-up prepared at opening would carry the
	// old value into the fight.
	PlayerData::GetHero()->Hp = 7;
	arena->OnClickFightBtn();
	// Waits for at most 100 steps of 0.1 and stops as soon as the fight panel exists. The check
	// after it asserts, since the last line goes through the panel's pointer.
	for (int i = 0; i < 100 && !NewFightPanel::Me; i++) game.Pass(0.1);
	ASSERT_TRUE(NewFightPanel::Me);
	ForUnits(NewFightPanel::Me->Data()->HeroSquareDic, [](const FightUnit &unit) { EXPECT_LE(unit.Hp, 7); });
}

TEST_F(TheArena, ALineUpThatDidNotArriveIsSentAtTheNextVisit) {
	Online::Do("spoil /match/uploadSquare code 500");
	// An empty fight will do, as the test looks at the flag and not at the content. The flag has
	// to outlast the refusal, because the next visit goes by it to send the line-up again.
	PVPModule::Upload(NewFightData());
	game.Pass(0.1);
	EXPECT_TRUE(PVPModule::Arena().IsLineUpUnsent);
	Open<WildKingMainPanel>();
	game.Pass(0.5);
	EXPECT_FALSE(PVPModule::Arena().IsLineUpUnsent);
}

TEST_F(TheArena, WhoStandsInTheListIsSeenThereAsHeIsNow) {
	// Empties the table behind the game's back, so a row that is counted later was written by the
	// visit in between.
	auto forget = [](Service::State &state) { state.store.Run("DELETE FROM line_ups"); };
	int known = 0;
	// With a score of 0 the hero is not in the list and the visit leaves the table empty; with 40
	// he is in it and exactly one row appears.
	for (int score : {0, 40}) {
		Online::Do(Format("score 102 0 {0}", score));
		Service::Change(forget);
		LoadPanel::ClosePanel("WildKingMainPanel");
		game.Pass(0.1);
		Open<WildKingMainPanel>();
		game.Pass(0.5);
		Service::Change([&](Service::State &state) { known = int(state.store.Rows("SELECT 1 FROM line_ups").size()); });
		EXPECT_EQ(known, int(score > 0));
	}
}

TEST_F(TheArena, LuckIsNotOfferedOverWhatThePlayerHasJustOpened) {
	constexpr int Luck = 8; // a function
	WorldRecords::AddOnce(WorldRecords::Progress().OpenFunctionList, Luck);
	Open<WildKingMainPanel>();
	game.Pass(0.2);
	Open<PVPRankListPanel>();
	game.Pass(1);
	EXPECT_FALSE(IsOpen("DailyBuffSelectPanel"));
	// Closes whatever the ranking may have brought along, too. The offer of luck was held back
	// while something lay over the arena and has to come once that is gone.
	for (const char *panel : {"RankRewardPanel", "PVPHonorPanel", "PVPRankListPanel"}) LoadPanel::ClosePanel(panel);
	game.Pass(1);
	EXPECT_TRUE(IsOpen("DailyBuffSelectPanel"));
}

TEST_F(TheArena, ARankingThatStaysOpenWhileTheDeviceSleepsIsReadAnew) {
	// Reads the score of the first row straight from the loaded list.
	auto best = [] { return Ranking::Of(List).NowRankList[0]["score"].Int(); };
	Open<PVPRankListPanel>();
	game.Pass(0.5);
	int before = best();
	// Do gives back a complaint or nothing, so ASSERT_FALSE means here that the step worked.
	ASSERT_FALSE(PlayHand().Do("later 9h"));
	game.Pass(0.5);
	int shown = best();
	EXPECT_GT(shown, before);
	// Asks for the list explicitly. If the game had already read it anew after the nine hours, the
	// best score stays the same.
	Facade::GetRankList(List);
	game.Pass(0.5);
	EXPECT_EQ(shown, best());
}

TEST_F(TheArena, ARewardIsClaimedOnceAndShownAsItCame) {
	Online::Do("score 102 0 500");
	// A week later the 500 points belong to a finished ranking, for which a reward is due.
	Later(7 * 86400);
	Open<GuidePanel>(); // it explains the arena to the next hero
	Open<WildKingMainPanel>();
	game.Pass(0.6);
	EXPECT_FALSE(RankRewardPanel::Me);
	for (const char *panel : {"GuidePanel", "WildKingMainPanel"}) LoadPanel::ClosePanel(panel);

	// Both panels open in direct succession and both may want to claim the reward. One claim has
	// to reach the service, as a second would be refused and bring up the hint panel.
	Open<WildKingMainPanel>();
	Open<PVPRankListPanel>();
	game.Pass(0.6);
	ASSERT_TRUE(RankRewardPanel::Me);
	EXPECT_FALSE(IsOpen("ShowHintInfoPanel")) << "no second claim";
	int coins = BackpackModule::GetPropNum(PropType::Token, Coin);
	EXPECT_GT(coins, 0);
	EXPECT_EQ(coins, Coins());
	// The coins came with the claim, so closing the panel must not add them again.
	RankRewardPanel::Me->OnClose();
	game.Pass(0.3);
	EXPECT_FALSE(RankRewardPanel::Me);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Token, Coin), coins);
}

TEST_F(TheArena, ARewardThatHasWaitedIsNotSaidToBeOfTheLastTime) {
	Online::Do("score 102 0 500");
	constexpr double ThreeWeeks = 21 * 86400;
	// Most tests here move time with Later alone; this one moves the game's RealTime as well. The
	// title must then state 21 / 7 = 3 weeks.
	TimeSystem::Me().RealTime += ThreeWeeks; // as at his next entry
	Later(ThreeWeeks);
	Open<WildKingMainPanel>();
	Open<PVPRankListPanel>();
	game.Pass(0.6);
	ASSERT_TRUE(RankRewardPanel::Me);
	EXPECT_EQ(RankRewardPanel::Me->node->Find<Text>("RankInfo/Title")->text, "竞技榜：3周前的成绩");
}

TEST_F(TheArena, TwoListsThatPayAtOnceBothShowWhatTheyPaid) {
	constexpr int Boss = 101;
	for (int list : {List, Boss}) Online::Do(Format("score {0} 0 500", list));
	Later(7 * 86400);
	for (int list : {List, Boss}) Facade::GetRankList(list);
	game.Pass(0.6);
	// Both claims go out before either panel is looked at, so the second reward has to wait its
	// turn and must not replace the first.
	for (int list : {List, Boss}) RankRewards::Claim(list);
	// The title differs by list, so a size of 2 proves that each reward was shown; the same one
	// twice would leave a size of 1.
	std::set<std::string> shown;
	for (int i = 0; i < 2; i++) {
		game.Pass(0.6);
		ASSERT_TRUE(RankRewardPanel::Me);
		shown.insert(RankRewardPanel::Me->node->Find<Text>("RankInfo/Title")->text);
		RankRewardPanel::Me->OnClose();
	}
	EXPECT_EQ(shown.size(), 2u);
	game.Pass(0.6);
	EXPECT_FALSE(RankRewardPanel::Me);
}

TEST_F(TheArena, CoinsThatAnotherAnswerHasToldAreNotAddedOnceMore) {
	Online::Do("score 102 0 500");
	Later(7 * 86400);
	Facade::GetRankList(List);
	game.Pass(1);
	// The claim's answer is held back by 20. In between, another request for the list is answered
	// and can already bring the new balance, so the late answer must not add the coins on top.
	Online::Do("spoil /match/getReward late 20");
	RankRewards::Claim(List);
	game.Pass(1);
	Facade::GetRankList(List);
	game.Pass(1);
	EXPECT_FALSE(RankRewardPanel::Me);
	// Until here 2 have passed since the claim; with these 21 it is 23, which is beyond the delay
	// of 20.
	game.Pass(21);
	EXPECT_TRUE(RankRewardPanel::Me);
	EXPECT_GT(Coins(), 0);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Token, Coin), Coins());
}

TEST_F(TheArena, TheListKnowsWhatWasFoughtOnAnotherDevice) {
	Facade::GetRankList(List);
	game.Pass(1);
	// Changes the score on the service after the list was loaded. The game learns of the 40 by
	// asking again, which opening the arena has to bring about.
	Online::Do("score 102 0 40");
	LoadPanel::AddPanel("WildKingMainPanel");
	game.Pass(1);
	EXPECT_EQ(Ranking::Of(List).FightGrades, 40);
}

TEST_F(TheArena, TheRollOfHonourOpensOnceADayAndNotForNewcomers) {
	// Removes the stored list first, so that GetRankList has to fetch it and the decision about
	// the roll of honour is made anew.
	auto load = [&] {
		PlayerData::Me->LoadRankDic.Erase(List);
		Facade::GetRankList(List);
		game.Pass(1);
	};
	load();
	EXPECT_FALSE(PVPHonorPanel::Me);
	EXPECT_GT(Ranking::Of(List).LastRankList.Size(), 0u) << "he can look it up";
	Online::Do("score 102 0 20");
	PlayerData::Me->timeUpdateInfo->LastShowHonorWeek--; // the next day
	load();
	EXPECT_FALSE(PVPHonorPanel::Me) << "the arena is not open to this hero yet";
	WorldRecords::AddOnce(WorldRecords::Progress().OpenFunctionList, HomeFunction::Arena);
	load();
	EXPECT_TRUE(PVPHonorPanel::Me);
	LoadPanel::ClosePanel("PVPHonorPanel");
	game.Pass(1);
	// A second load on the same day must not open the roll again, although it has been closed
	// since.
	load();
	EXPECT_FALSE(PVPHonorPanel::Me);

	PlayerData::Me->timeUpdateInfo->LastShowHonorWeek--;
	load();
	// Keeps hold of this very panel, so the last check tells whether it went away and not merely
	// whether some panel is open.
	Ref<PVPHonorPanel> roll = PVPHonorPanel::Me;
	EXPECT_TRUE(roll);
	// Setting the clock by hand tells nobody, so dateChanged is called right after it to run what
	// depends on the date.
	TimeSystem::Me().RealTime += 7 * 86400;
	(*UpdateChains::dateChanged)();
	game.Pass(1);
	EXPECT_FALSE(roll) << "another week's best have come since";
}

TEST_F(TheArena, WhoHasMetHisOpponentKeepsTheLuckOfThenAtMidnight) {
	constexpr int OfDay = 709501, OfWeek = 709527;
	// A reference to the live list: it is filled here and read again after midnight, when the buff
	// of the day must have gone from it.
	std::vector<int> &luck = DailyBuff::DailyBuffModule::Instance->buffIdList;
	luck = {OfDay, OfWeek};
	WorldRecords::AddOnce(WorldRecords::Progress().OpenFunctionList, HomeFunction::Arena);
	PlayerData::GetHero()->ProjectionDataDic["53"] = "2_0";
	TimeSchedule::Me->TimeStartRun();
	LoadPanel::AddPanel("WildKingMainPanel");
	game.Pass(1);
	for (const char *step : {"tap DailyBuffSelectPanel/Skip", "wait 1", "tap WildKingMainPanel/WildKing/Right/Fight",
	                         "until WildKingMainPanel/Preheat"})
		EXPECT_EQ(PlayHand().Do(step), std::nullopt);
	// The day changes after the opponent was met but before the fight panel appears. The module
	// drops the buff of the day, while the fight keeps both that were valid at the meeting.
	TimeSystem::Me().RealTime += 86400;
	EXPECT_EQ(PlayHand().Do("until NewFightPanel"), std::nullopt);
	EXPECT_EQ(luck, std::vector{OfWeek});
	ASSERT_TRUE(NewFightPanel::Me);
	EXPECT_EQ(NewFightPanel::Me->Data()->PlayerDailyBuffIDs, (std::vector{OfDay, OfWeek}));
}

/// Fights, purchases and claims in any order, with answers that get lost or spoilt, kills, and days that pass.
TEST_F(TheArena, WhateverGoesWrongTheBooksAgree) {
	constexpr int Steps = 120;
	std::mt19937 chance(7); // the game's own begins anew with each kill
	// The upper bound is excluded: roll(0, 7) gives 0 to 6, and as 5 and 6 both fall into default,
	// fights are twice as likely as any other step. In the same way roll(1, 3) gives a result of 1
	// or 2.
	auto roll = [&](int low, int high) { return low + int(chance() % unsigned(high - low)); };
	const char *const Troubles[] = {"lost", "garbage", "code 500", "signature"}, *const Paths[] = {
	                                                                                 "getOpponent", "challengeResult",
	                                                                                 "buyTimes", "getReward",
	                                                                                 "getCurRank"};
	auto count = [](const char *sql) {
		int result = -1;
		Service::Change([&](Service::State &state) { result = state.store.Value(sql).Int(); });
		return result;
	};
	auto settle = [&] {
		Later(61); // whoever waits for a lost answer gives up
		LoadPanel::ClearPanel();
	};
	Online::Do("diamonds 500");
	Kill();
	for (int step = 0; step < Steps; step++) {
		switch (roll(0, 7)) {
		case 0: Online::Do(Format("spoil /match/{0} {1}", Paths[roll(0, 5)], Troubles[roll(0, 4)])); break;
		case 1: Facade::buyBossTimes(List, 10); break;
		case 2: Later(roll(1, 4) * 86400); break;
		case 3:
			Kill();
			Unsettled::CancelLeftOvers();
			break;
		case 4:
			// The claim is made whether or not a reward is due, so the service has to turn down
			// what it has already paid.
			PlayerData::Me->LoadRankDic.Erase(List);
			Facade::GetRankList(List);
			game.Pass(0.2);
			RankRewards::Claim(List);
			break;
		default: Meet(); Report(PVPModule::GetScoreData(Arena, roll(1, 3), step));
		}
		settle();
	}
	// Starts the game once more and lets everything pending run out, so that the books are not
	// compared while a request is still under way.
	Kill();
	Unsettled::CancelLeftOvers();
	settle();
	Json standing = Standing();
	EXPECT_EQ(Diamonds(), Online::Diamonds());
	EXPECT_EQ(standing["integral"], Coins());
	// Each paid ranking needs one booking to go with it; a surplus on either side means a reward
	// booked twice or not at all.
	EXPECT_EQ(count("SELECT count(*) FROM paid_matches WHERE list = 102"),
	          count("SELECT count(*) FROM bookings WHERE reason = 'list 102'"));
	// What is missing from the 500 must be 10 for each booked try: three purchases leave 470, and
	// 500 - 470 = 30.
	EXPECT_EQ(500 - Online::Diamonds(), 10 * count("SELECT count(*) FROM bookings WHERE reason = 'try 102'"));
	EXPECT_GT(count("SELECT count(*) FROM bookings WHERE reason = 'arena'"), 10) << "too much went wrong";
}

TEST_F(TheArena, SpoiltSnapshotsLeaveTheScreenUsable) {
	// The first snapshot has no data at all. The second gives a pet the position 9_9 and no
	// attributes. In the third a hero and a pet share 1_0, another pet has no position, and a bare
	// number stands among the pets.
	const char *Snapshots[] = {
	    "{}",
	    R"({"data": {"hero": {"heroID": "999", "position": "2_0"}, "petList": [{"ID": "1", "position": "9_9"}]}})",
	    R"({"data": {"hero": {"heroID": "1", "position": "1_0", "attribute": {"1": "5"}},
			"petList": [{"ID": "11002", "position": "1_0"}, {"ID": "11002"}, 7]}})"};
	for (const char *snapshot : Snapshots) {
		Open<OpponentDataPanel>()->Init(3, *Json::Parse(snapshot), Json::Object());
		game.Pass(0.1);
		EXPECT_TRUE(OpponentDataPanel::Me);
		LoadPanel::ClosePanel("OpponentDataPanel");
	}
}

TEST_F(TheArena, OthersLineUpsStandAsTheirOwnersBuiltThem) {
	constexpr const char *Snapshot = R"({"data": {"petList": [
		{"ID": "11002", "position": "0_1", "attribute": {"1": "5"}},
		{"ID": "11005", "position": "4_0", "attribute": {"1": "5"}}]}})";
	Open<OpponentDataPanel>()->Init(3, *Json::Parse(Snapshot), Json::Object());
	game.Pass(0.1);
	NodeRef square = OpponentDataPanel::Me->node->At("Left/Square/Square");
	// Pairs a unit's node with the cell that its snapshot names: the pet at 0_1 hangs under
	// MonsterTeam as 0_0_1, the one at 4_0 as 4_0_1. Standing in its cell means having the same x.
	for (auto [unit, cell] : {std::pair("0_0_1", "0_1"), {"4_0_1", "4_0"}})
		EXPECT_EQ(square->At("MonsterTeam")->At(unit)->WorldPos().x, square->At("Cells")->At(cell)->WorldPos().x);
	// The opponent's side runs from right to left, so 0_1 lies further right than 4_0.
	EXPECT_GT(square->At("Cells")->At("0_1")->WorldPos().x, square->At("Cells")->At("4_0")->WorldPos().x);
}

TEST_F(TheArena, LooksGoodInBothLanguages) {
	Online::Do("score 102 0 12345");
	Online::Do("coins 102 98765");
	Later(3 * 86400);
	// A reference to the live list, because the rounds change it: the hub's exhibit clears it, and
	// it is set again before each language's first exhibit.
	auto &functions = PlayerData::Me->explorationSchedule->OpenFunctionList;
	Json opponent = Meet();
	Json won = Json::Object().Set("score", 12345).Set("addScore", 5).Set("reward", 100).Set("rank", 40);
	Records<PropInfo> items = ArenaRewards::Of(won, true);
	Json entry = Json::Object().Set("nickName", "Ann").Set("score", 65).Set("rank", 40);
	auto sides = std::make_shared<NewFightData>();
	// Each entry names a panel, its picture and the step that fills it. The settlement appears
	// twice with the same answer, once for result 1 and once for result 2.
	const Exhibit exhibits[] = {
	    // The same function offers the luck for the day, which would cover the rest.
	    {"WildKingMainPanel", "hub", [&] { functions.clear(); }, 1},
	    {"PVPSquarePanel", "line-up", [] { PVPSquarePanel::Me->Init({}); }},
	    {"PVPRankListPanel", "ranking", [] {}, 1},
	    {"PVPHonorPanel", "honour", [] { PVPHonorPanel::Me->Init(Ranking::Of(List)); }},
	    {"PVPRecoveryTimesPanel", "more-tries", [] {}},
	    {"OpponentDataPanel", "opponent", [&] { OpponentDataPanel::Me->Init(40, opponent["data"], entry); }},
	    {"PVPSettlePanel", "won", [&] { PVPSettlePanel::Me->Init(sides, {won}, 1); }},
	    {"PVPSettlePanel", "lost", [&] { PVPSettlePanel::Me->Init(sides, {won}, 2); }},
	    {"RankListPanel", "rankings", [] {}, 1},
	    {"RankRewardPanel", "reward", [&] { RankRewardPanel::Me->Init(List, entry, items); }},
	    {"MyIntegralPanel", "stages", [] {}},
	    {"LeaderboardPanel", "platform", [] { LeaderboardPanel::Me->Init(4); }},
	    {"RankRewardShowPanel", "rewards", [] { RankRewardShowPanel::Me->InitRewardList(10); }},
	};
	for (int language : {0, 2}) {
		LoadPanel::ClearPanel(); // a new day's roll of honour
		UseScreen(1024, 768, language);
		BecomeVeteran();
		game.Pass(0.1);
		// Drops the rankings loaded so far, so that the list is fetched again after the language
		// and the hero have changed.
		PlayerData::Me->LoadRankDic.Clear();
		Facade::GetRankList(List);
		game.Pass(0.2);
		functions = {HomeFunction::Arena};
		for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("arena-{0}-{1}", exhibit.name, language));
	}
}
