/*
 * Plays the island raids with a client and a service whose state the tests can also change
 * directly. The first tests check parsing, yields and history without the service, and the others
 * log in and send real requests. A fight begins with OccupyIsland and counts once its result has
 * been reported, and what a stay earned arrives with later answers. Changes at the service are
 * seen by the client after it asks again, hence the many calls of OpenMap. Answers are spoilt,
 * delayed or lost, or the game is killed in between, to show that goods and tries are still
 * counted once.
 */
#include "game/app/media/ColorUtil.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/islands/IslandYield.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/islands/fight/IslandsPlunderSettlePanel.h"
#include "game/modes/islands/map/IslandsInfoPanel.h"
#include "game/modes/islands/map/IslandsPlunderAddTimesPanel.h"
#include "game/modes/islands/map/IslandsPlunderRecordPanel.h"
#include "game/modes/islands/map/IslandsPlunderSerchPanel.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRewards.h"
#include "game/modes/ranks/Ranking.h"
#include "game/modes/worldboss/PointsStore.h"
#include "game/net/requests/Unsettled.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/TimeSystem.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "service/contests/Matches.h"
#include "service/islands/IslandWaters.h"
#include "service/payments/Ledger.h"
#include "service/players/Players.h"
#include "tables/Boss_of_World_mall.h"
#include "tables/drop_def.h"
#include "tables/island_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/InGame.h"

#include <gmock/gmock.h>

#include <random>

using namespace testing;
using IslandsPlunder::ChallengeType;
using IslandsPlunder::Island;
namespace IslandYield = IslandsPlunder::IslandYield;
using Plunder = IslandsPlunder::IslandsPlunder;
using Minutes = std::pair<int, int>;

namespace {

Json Parsed(const std::string &text) { return Json::Parse(text).value(); }

class Islands : public LoggedInGame {
protected:
	void SetUp() override {
		LoggedInGame::SetUp();
		// At ten o'clock a test begins outside the nightly truce, in which the service refuses
		// fights.
		GoTo(10);
	}
	static Plunder &State() { return *Plunder::Instance; }
	/// To that hour of the player's clock, today or tomorrow.
	static void GoTo(int hour) {
		// The player's clock runs 8 hours ahead of Clock::Date. At 14:00 on it, GoTo(10) moves on
		// by 20 hours, and at 3:00 by 7, so time is not turned back.
		double now = Clock::Date() + 8 * 3600, day = 24 * 3600;
		double target = std::floor(now / day) * day + hour * 3600;
		Move((target < now ? target + day : target) - now);
	}
	static void Move(double seconds) {
		Later(seconds);
		// The client keeps its own idea of the service's time, in milliseconds. It has to move
		// along, or both sides would disagree about when stays end.
		TimeSystem::Me().SetServerTime(Clock::Date() * 1000);
	}
	// A request that gets no answer gives an empty Json, so comparing its code fails in the test
	// instead of crashing it.
	Json Ask(const std::function<void(NetServices::Callback)> &send) { return Online::Await(send).value_or(Json()); }
	Json OpenMap(int channel = 0) {
		// This comes first so that the map is asked for anew, even if the last request was a
		// moment ago.
		State().UpateIslands();
		return Ask([=](auto done) { State().GetAllInfo(1, channel, done); });
	}
	// This just begins a fight. If no result is reported, the next request for the map gives the
	// fight up, and the try stays used.
	Json Occupy(int island, ChallengeType type = ChallengeType::Attack) {
		return Ask([=](auto done) { State().OccupyIsland(island, type, Json::Array(), done); });
	}
	/// Fights for it, with that end.
	std::string Fight(int island, bool isWon, ChallengeType type = ChallengeType::Attack, int round = 12) {
		Json begun = Occupy(island, type);
		// A refused start returns the refusal's code, and nothing is reported.
		if (begun["code"] != 10000) return begun["code"].AsText();
		State().currentFightIsland = State().Find(island);
		State().Take(*State().currentFightIsland, begun);
		// A report needs a line-up, and as no real fight is run here, a small one is made up.
		State().battleFormation = Parsed(R"({"hero": {"heroID": "1", "combat": "500"}, "combat": 500})");
		Shared<Json> answer;
		// Results are 1 for won and 2 for lost. The 12 rounds used by default are enough for a
		// place in a queue, which takes at least 10.
		Plunder::ReportChallengeResult(isWon ? 1 : 2, round, 10, type, answer);
		game.Pass(0.5);
		State().currentFightIsland = nullptr;
		// The text is empty if no valid answer has come in within the half second.
		return (*answer)["code"].AsText();
	}
	static void InWaters(const std::function<void(Service::IslandWaters &)> &act) {
		Service::Change([&](Service::State &state) {
			// The waters are loaded, changed by act and written back by Keep. Pointers into them
			// must not outlive the call.
			Service::IslandWaters waters(state, 0);
			act(waters);
			waters.Keep();
		});
	}
	static void UseUpTries() {
		Service::Change([](Service::State &state) {
			// A new row starts with 5 tries used. In an existing one the bought tries are used up
			// as well, so with 1 bought it is set to 6.
			state.store.Run("INSERT INTO island_players (user, day, used) VALUES (?, ?, 5) "
			                "ON CONFLICT DO UPDATE SET day = excluded.day, used = bought + 5",
			                {ToInt(FileSaveData::UserID()), state.Today()});
		});
	}
	/// The next start's login settles what was open.
	void KillAndLogIn() {
		Kill();
		// The order matters: what was left open is settled in the new run, after the kill.
		Unsettled::CancelLeftOvers();
		game.Pass(0.5);
	}
	/// It goes out twice.
	static void SpoilReport() {
		// A report that fails is sent a second time at once, so both answers have to be spoilt for
		// it to stay open.
		for (int i = 0; i < 2; i++) Online::Do("spoil /match/occupyIslandResult code 500");
	}
	/// A won fight that the service could not judge before the game was killed.
	void LeaveUnjudged() {
		Online::Do("island 1 leave");
		OpenMap();
		SpoilReport();
		Fight(1, true);
		// Without this save the kill could also take the report that the tests want to find again.
		PurchaseDropModule::SaveNow();
		KillAndLogIn();
	}
	/// It is carried out, but nobody hears of it.
	void Lose(const std::string &path, const std::function<void(NetServices::Callback)> &send) {
		Online::Lose(path);
		send([](const Json &) {});
		// The wait is long enough for the client to be done with the request before the test goes
		// on.
		game.Pass(130);
	}
	static int Coins() { return BackpackModule::GetPropNum(Plunder::NauticalCoin); }
	static int AtTheService(int item) {
		int balance = -1;
		// The service keeps its own balance of coins, which the tests hold against what the
		// client's bag shows.
		Service::Change([&](Service::State &state) {
			balance = Service::Ledger::Balance(state, Service::Players::Last(state), item);
		});
		return balance;
	}
	static int Salt() { return BackpackModule::GetPropNum(207, 708001); }
};

} // namespace

// Without the service

TEST(IslandRecords, AnAnswerIsTakenWholeOrNotAtAll) {
	Game game;
	Island island;
	// The user's id comes as text and the candidates as Json within a string, and both have to be
	// understood. The id 2005 lies in channel 2. The time of 1000 milliseconds becomes 1 second
	// plus 8 hours, 28801.
	Json good = Parsed(R"({"id": 2005, "plunderUserID": "7", "plunderNickname": "Ann", "plunderTime": 1000, "combat": 9,
		"occupyingUserID": -1, "occupyStartTime": 0, "candidate": "[{\"userID\": 3}]",
		"battleFormation": {"userChallengeInfo": {"stageData": {"petIDs": [1]}}}})");
	ASSERT_TRUE(island.Init(good));
	EXPECT_EQ(island.channel, 2);
	EXPECT_EQ(island.plunderUserID, 7);
	EXPECT_EQ(island.plunderTime, 28801);
	EXPECT_EQ(island.candidate.size(), 1u);
	// Without one of these members the answer is refused before anything is taken over: the name
	// stays Ann although Ben was sent along.
	for (const char *member : {"id", "plunderUserID", "plunderTime", "occupyingUserID"}) {
		Json lame = Json(good).Set("plunderNickname", "Ben");
		lame.Erase(member);
		EXPECT_FALSE(island.Init(lame)) << member;
		EXPECT_EQ(island.plunderNickname, "Ann");
	}
	// These members may be left out. Name, candidates and stage data then stay as they were,
	// combat turns to -1 and the formation to null.
	for (const char *member : {"plunderNickname", "combat", "candidate", "battleFormation"}) good.Erase(member);
	ASSERT_TRUE(island.Init(good.Set("plunderTime", 9e15)));
	EXPECT_LE(island.plunderTime, TimeFormat::GetNowSecondsTime()) << "what lies ahead counts as now";
	EXPECT_EQ(island.plunderNickname, "Ann");
	EXPECT_EQ(island.combat, -1);
	EXPECT_EQ(island.candidate.size(), 1u);
	EXPECT_TRUE(island.battleFormation.IsNull());
	EXPECT_FALSE(island.stageData.IsNull());
	// An empty formation, unlike one that was not sent, clears the stage data.
	island.Init(good.Set("battleFormation", Json::Object()));
	EXPECT_TRUE(island.stageData.IsNull());
}

TEST(IslandRecords, MinutesBecomeGoods) {
	Game game;
	ChangedRows rows(CSV::island_def::ms_table,
	                 R"([{"id": 1, "mine_rate": 30, "item_type": [1, 1], "item_id": [10000, 10001],
		"mine_rate_para1": [2, 0], "other_drop_type": [1, 1], "other_drop_id": [10002, 10003],
		"other_drop_num": [1, 1], "probability": [0, 3], "drop_time": 60}])");
	auto count = [](int island, int minutes) {
		auto goods = IslandYield::Goods(island, minutes);
		return goods.empty() ? 0 : goods[0]->Num;
	};
	// With a yield of 2 every 30 minutes, 125 minutes hold 4 whole yields, which makes 8. In the
	// special waters the same time holds just 2, and 44 minutes are too short for one.
	EXPECT_EQ(count(1, 125), 8);
	EXPECT_EQ(count(1000001, 125), 4) << "slower in the special waters";
	EXPECT_EQ(count(1000001, 44), 0);
	// An unknown island and a negative time give an empty list, not an error.
	EXPECT_EQ(count(999, 125), 0);
	EXPECT_EQ(count(1, -5), 0);
	// Below the drop_time of 60 minutes there is no drop, which is -1. From then on it must be
	// index 1, as the first entry has a probability of 0.
	EXPECT_EQ(IslandYield::RandomDrop(1, 59), -1);
	EXPECT_EQ(IslandYield::RandomDrop(1, 60), 1);
}

TEST(IslandRecords, TheHistoryForgetsTheOldest) {
	Game game;
	Plunder &state = *Plunder::Instance;
	// The record added in the middle has the earliest date. Of 103 records 101 stay, and those
	// dropped are the ones dated 1 and 100, so the date decides and not the order of adding.
	for (int i = 0; i < 103; i++) state.AddRecord({.date = i == 50 ? 1 : 100 + i, .islandID = 1});
	EXPECT_EQ(state.islandsPlunderRecordList.size(), 101u);
	EXPECT_TRUE(std::ranges::none_of(state.islandsPlunderRecordList,
	                                 [](auto &record) { return record->date == 1 || record->date == 100; }));
	EXPECT_EQ(state.GetAddCountDiamond(), 0) << "no price was named";
	state.timesPay = {10, 20, 50};
	// The price depends on how many were bought already. Past the end of the list the last price
	// holds, so the eighth costs 50 like the third.
	for (auto [bought, price] : {std::pair{0, 10}, {1, 20}, {2, 50}, {7, 50}}) {
		state.userIslandInfo.dayAddTimes = bought;
		EXPECT_EQ(state.GetAddCountDiamond(), price);
	}
}

// With it

TEST_F(Islands, AFreeIslandYieldsAndIsPaidOnce) {
	ASSERT_EQ(OpenMap()["code"], 10000);
	// The ranking is loaded first, so that the check after the fight shows that the fight made it
	// stale.
	const LoadRankInfo &ranking = Ranking::Of(RankLists::Islands);
	ServicesDataMethod::GetRankList(RankLists::Islands);
	game.Pass(0.5);
	ASSERT_TRUE(Ranking::IsFresh(ranking, 600));
	Online::Do("island 1 leave");
	EXPECT_EQ(Fight(1, true), "10000");
	EXPECT_FALSE(Ranking::IsFresh(ranking, 600)) << "it brought points";
	EXPECT_TRUE(State().Find(1)->IsOwn());
	EXPECT_EQ(State().userIslandInfo.occupyed, std::vector{1});
	EXPECT_EQ(State().userIslandInfo.dayResidueTimes, 4);
	EXPECT_GE(State().userIslandInfo.score, 5);
	// The stay is over after 10 minutes, so one minute more ends it for certain.
	Move(11 * 60);
	State().UpateIslands();
	// The service settles the stay, but the answer with the goods is lost, and so is the next
	// request of another kind. The bag must stay empty until an answer gets through.
	Lose("/match/getAllInfo", [](auto done) { State().GetAllInfo(1, 0, done); });
	auto look = [](auto done) { State().GetIslandInfo(2, 1, 1, 2, done, true); };
	Lose("/match/getIslandInfo", look);
	EXPECT_EQ(Salt(), 0);
	Ask(look);
	EXPECT_EQ(Salt(), 10) << "10 minutes, a yield every 2";
	EXPECT_EQ(State().news.size(), 1u);
	// Neither asking again nor starting anew from the save may pay the same stay a second time.
	OpenMap();
	EXPECT_EQ(Salt(), 10);
	Kill();
	OpenMap();
	EXPECT_EQ(Salt(), 10);
}

TEST_F(Islands, WhatNoSaveHoldsIsPaidAgain) {
	OpenMap();
	Online::Do("island 1 leave");
	Fight(1, true);
	SlotSave::End();
	// Six minutes are three yields of 2 salt on this island, which gives the 6 expected below.
	Move(6 * 60);
	// The service ends the stay here, but the client does not learn what it brought. The map after
	// the next login has to deliver it.
	Lose("/match/cancelIslandOccupy", [](auto done) { State().CancelIslandOccupy(1, done); });
	EXPECT_EQ(Salt(), 0);
	KillAndLogIn();
	OpenMap();
	EXPECT_EQ(Salt(), 6);
	EXPECT_TRUE(State().userIslandInfo.occupyed.empty());
}

// The least and the greatest amount are the same, so the bounty does not depend on luck.
static constexpr const char *SevenTimber = R"([{"id": 400161, "item_type": [1], "item_id": [10002],
	"min_item_num": [7], "max_item_num": [7], "min_rand_pos": [0], "max_rand_pos": [10000]}])";

TEST_F(Islands, OnlyAFightThatCountsBringsABounty) {
	ChangedRows bounties(CSV::drop_def::ms_table, SevenTimber);
	auto timber = [] { return BackpackModule::GetPropNum(PropType::Material, 10002); };
	int before = timber();
	OpenMap();
	for (int island : {1, 2}) Online::Do(Format("island {0} leave", island));
	// The report for the first island gets an answer with an unknown code. Such a fight must not
	// bring the bounty, neither at once nor with the next map.
	Online::Do("spoil /match/occupyIslandResult code 99999");
	EXPECT_EQ(Fight(1, true), "");
	OpenMap();
	EXPECT_EQ(timber(), before);
	EXPECT_EQ(Fight(2, true), "10000");
	EXPECT_EQ(timber(), before + 7);
	OpenMap();
	EXPECT_EQ(timber(), before + 7) << "once";
}

TEST_F(Islands, TheNextGameGetsNothingOfTheLastOnes) {
	OpenMap();
	Online::Do("island 1 leave");
	// Both sendings get an empty answer, so the report is still open when the player's data is
	// cleared.
	for (int i = 0; i < 2; i++) Online::Do("spoil /match/occupyIslandResult empty");
	Fight(1, true);
	ASSERT_TRUE(State().Find(1)->isAwaited) << "it is sent again in a while";
	PlayerData::Clear();
	// Time enough for the report to be sent again. Its result must not end up in the records or
	// counts of the new game.
	game.Pass(60);
	EXPECT_TRUE(State().islandsPlunderRecordList.empty());
	EXPECT_EQ(State().occupyIslandTimes, 0);
}

TEST_F(Islands, WhoHasTakenOneHasTheBountyWheneverTheGameEnds) {
	ChangedRows bounties(CSV::drop_def::ms_table, SevenTimber);
	auto timber = [] { return BackpackModule::GetPropNum(PropType::Material, 10002); };
	int before = timber();
	OpenMap();
	Online::Do("island 1 leave");
	Json begun = Occupy(1);
	State().currentFightIsland = State().Find(1);
	State().battleFormation = Parsed(R"({"hero": {"heroID": "1", "combat": "500"}, "combat": 500})");
	// The answer takes 5 seconds while the game is killed a tenth of a second after the fight. The
	// win is thus known to the service alone.
	Online::Do("spoil /match/occupyIslandResult late 5");
	PlayerData::GetHero()->ProjectionDataDic["53"] = "2_0";
	auto data = std::make_shared<NewFightData>(PVPModule::GetFightData(PetProjectionType::PVP挑战));
	// A real simulation is run instead of the helper Fight, so that the report goes out from the
	// end of the fight itself.
	FightSimulation fight(data, NewFightType::群岛掠夺, 0, int(ChallengeType::Attack));
	fight.Run(); // against nobody
	ASSERT_EQ(fight.FightResult, FightSimulation::Won);
	game.Pass(0.1);
	KillAndLogIn();
	OpenMap();
	EXPECT_TRUE(State().Find(1)->IsOwn());
	// The bounty is there once, whether it was kept with the fight or came after the login.
	EXPECT_EQ(timber(), before + 7);
}

TEST_F(Islands, WhoHasLeftTheSettlementHearsOfALateAnswer) {
	constexpr int IsYours = 9501;
	auto begin = [this](int island) {
		Online::Do(Format("island {0} leave", island));
		OpenMap();
		Occupy(island);
		State().currentFightIsland = State().Find(island);
		State().battleFormation = Parsed(R"({"hero": {"heroID": "1", "combat": "500"}, "combat": 500})");
		// No answer object is handed in, as no settlement screen is there to wait for it.
		Plunder::ReportChallengeResult(1, 12, 10, ChallengeType::Attack, {});
	};
	OpenMap();
	Online::Do("spoil /match/occupyIslandResult late 20");
	begin(1);
	game.Pass(2);
	// A request for another island during the wait must go through without bringing up the loading
	// screen.
	State().GetIslandInfo(
	    2, 1, 1, 2, [](const Json &) {}, true);
	game.Pass(1);
	EXPECT_FALSE(LoadPanel::PanelIsActive("LoadingPanel")) << "he can look at other islands meanwhile";
	game.Pass(12);
	// By now 15 of the 20 seconds are over and the report is still awaited. Six more bring the
	// answer, and the player is told by a toast.
	EXPECT_TRUE(State().Find(1)->isAwaited);
	game.Pass(6);
	EXPECT_FALSE(State().Find(1)->isAwaited);
	EXPECT_EQ(Toast(), Format(Word(IsYours), State().Find(1)->Name()));

	// Several answers in a row are lost although the service gets the reports. The loop lets time
	// pass until the client has its answer, with a limit so that it cannot run forever.
	for (int i = 0; i < 6; i++) Online::Do("spoil /match/occupyIslandResult lost");
	begin(2);
	for (int i = 0; State().Find(2)->isAwaited && i < 500; i++) game.Pass(1);
	game.Pass(0.5);
	EXPECT_EQ(Toast(), Format(Word(IsYours), State().Find(2)->Name())) << "the service had heard of it";
	EXPECT_TRUE(State().Find(2)->IsOwn());
}

TEST_F(Islands, TheSettlementSaysWhenAReportNeverGotThrough) {
	constexpr int IsAwaited = 9502, DoesNotCount = 19160, IsNotQueued = 2946;
	OpenMap();
	Online::Do("island 1 leave");
	// Another player has to hold the third island, or there would be no queue to fight for.
	Online::Do("island 3 raid");
	for (auto [island, type, verdict] :
	     {std::tuple(1, ChallengeType::Attack, DoesNotCount), {3, ChallengeType::Candidate, IsNotQueued}}) {
		OpenMap();
		ASSERT_EQ(Occupy(island, type)["code"], 10000);
		State().currentFightIsland = State().Find(island);
		// Six failures outlast the sendings within the 60 seconds below, so the waiting must end
		// with a verdict.
		for (int i = 0; i < 6; i++) Online::Do("spoil /match/occupyIslandResult code 500");
		Shared<Json> answer;
		Plunder::ReportChallengeResult(1, 12, 10, type, answer);
		Open<IslandsPlunder::IslandsPlunderSettlePanel>()->Init(1, nullptr, answer, type);
		auto said = [] { return Read("IslandsPlunderSettlePanel/Win/Center/T1"); };
		// While the report is open the text is neutral. After the wait it is red and depends on
		// the kind of fight: it does not count, or the player is not in the queue.
		EXPECT_EQ(said(), Word(IsAwaited));
		game.Pass(60);
		EXPECT_EQ(said(), InRed(Word(verdict)));
		LoadPanel::ClosePanel("IslandsPlunderSettlePanel");
	}
}

TEST_F(Islands, NobodyGivesUpAFightWhoseReportIsOnItsWay) {
	constexpr int StillAwaited = 9503;
	Online::Do("island 1 leave");
	Online::Do("island 2 leave");
	OpenMap();
	game.Pass(31); // the map would be asked for again
	SpoilReport();
	Fight(1, true);
	ASSERT_TRUE(State().AwaitsResult());
	// At the service a request for the map gives up the open fight, so the client must hold it
	// back for as long as it awaits the result.
	State().GetAllInfo(0, 0, [](const Json &) {});
	// A fight for another island is refused for the same reason, with a toast.
	IslandsPlunder::IslandsInfoPanel::OnClickOccupy(State().Find(2), ChallengeType::Attack);
	EXPECT_EQ(Toast(), Word(StillAwaited));
	// In this time the report is sent again and is now answered, after which the island is the
	// player's.
	game.Pass(21);
	EXPECT_TRUE(State().Find(1)->IsOwn());
	EXPECT_FALSE(State().AwaitsResult());
}

TEST_F(Islands, StaysThatEndedBehindAScreenLeaveTheirPlaces) {
	Online::Do("island 1 leave");
	Online::Do("island 2 leave");
	OpenMap();
	Fight(1, true);
	Fight(2, true);
	Online::Do("island 1001 leave");
	OpenMap(1);
	ASSERT_EQ(State().userIslandInfo.PlacesTaken(), State().userIslandInfo.occupyLimit);
	// Both stays end, but the client has not asked since and still counts their places as taken.
	Move(11 * 60);
	Online::Do("island 1001 leave");
	// The click has to find out from the service that places are free before it offers to sell
	// one.
	IslandsPlunder::IslandsInfoPanel::OnClickOccupy(State().Find(1001), ChallengeType::Attack);
	game.Pass(0.5);
	EXPECT_FALSE(IsOpen("IslandsPlunderAddTimesPanel")) << "nobody is sold what he has";
	EXPECT_TRUE(IsOpen("IslandsPlunderSquarePanel")) << "nor held back by islands that he had in other waters";
}

TEST_F(Islands, WhoHasJustBoughtACardIsNotSoldATry) {
	Online::Do("island 1 leave");
	UseUpTries();
	OpenMap();
	ASSERT_EQ(State().userIslandInfo.dayResidueTimes, 0);
	// The card is entered at the service alone, so the client still believes that no try is left
	// when the button is pressed.
	Service::Change([](Service::State &state) {
		state.store.Run("INSERT INTO month_cards (user, bought, days) VALUES (?, ?, 30)",
		                {ToInt(FileSaveData::UserID()), state.Now()});
	});
	IslandsPlunder::IslandsInfoPanel::OnClickOccupy(State().Find(1), ChallengeType::Attack);
	game.Pass(0.5);
	EXPECT_FALSE(IsOpen("IslandsPlunderAddTimesPanel"));
	EXPECT_TRUE(IsOpen("IslandsPlunderSquarePanel"));
}

TEST_F(Islands, WhoIsSoldATryIsToldThatHeAlsoLacksAPlace) {
	constexpr int NeedsPlace = 20640;
	UseUpTries();
	OpenMap();
	auto offerWith = [](int places) {
		// Just the client's limit is changed, which is enough, as the text is made from it. With 2
		// places the extra sentence must be absent, with none it must be there.
		State().userIslandInfo.occupyLimit = places;
		Open<IslandsPlunder::IslandsPlunderAddTimesPanel>()->Init_AddDayFightTimes();
		return Canvas::Node()->Find<Text>("IslandsPlunderAddTimesPanel/Desc")->text;
	};
	EXPECT_THAT(offerWith(2), Not(HasSubstr(Word(NeedsPlace))));
	EXPECT_THAT(offerWith(0), HasSubstr(Word(NeedsPlace)));
}

TEST_F(Islands, AFightThatTheServiceCouldNotJudgeCountsAfterAKill) {
	LeaveUnjudged();
	// After the restart the report comes before the map. As it fails twice again, its code 500 is
	// returned and the map is not asked for.
	SpoilReport();
	EXPECT_EQ(OpenMap()["code"], 500) << "to ask for the map would give it up";
	// This time the report is judged first, and the island then appears as held.
	OpenMap();
	ASSERT_TRUE(State().Find(1));
	EXPECT_TRUE(State().Find(1)->IsOwn());
	// One record shows that the repeated reports did not enter the fight in the history twice.
	EXPECT_EQ(State().islandsPlunderRecordList.size(), 1);
	EXPECT_TRUE(State().unheardReport.empty());
}

TEST_F(Islands, AServiceThatNeverJudgesDoesNotCloseThemForGood) {
	LeaveUnjudged();
	// After so long the client drops a report that still fails and asks for the map, so one that
	// is never judged cannot bar the way.
	Move(41 * 60);
	SpoilReport();
	EXPECT_EQ(OpenMap()["code"], 10000);
	EXPECT_TRUE(State().unheardReport.empty());
}

TEST_F(Islands, WhoGivesUpWhatHeHasLostLearnsOfThat) {
	OpenMap();
	Online::Do("island 1 leave");
	Fight(1, true);
	Open<IslandsPlunder::IslandsInfoPanel>()->Init(State().Find(1));
	game.Pass(0.2);
	Do("tap IslandsInfoPanel/True");
	// The island is lost between the question and its confirmation, while the client still shows
	// it as the player's own.
	Online::Do("island 1 raid");
	Do("tap SmallHintPanel/True");
	game.Pass(0.5);
	EXPECT_FALSE(IsOpen("SmallHintPanel"));
	EXPECT_FALSE(State().Find(1)->IsOwn());
}

TEST_F(Islands, AStayThatBroughtNothingIsInTheHistoryToo) {
	OpenMap();
	Online::Do("island 1 leave");
	Fight(1, true);
	auto leave = [](auto done) { State().CancelIslandOccupy(1, done); };
	Lose("/match/cancelIslandOccupy", leave);
	// Without the service's remembered news, the repeated request is answered for a stay of which
	// no income is known.
	Service::Change([](Service::State &state) { state.store.Run("DELETE FROM answered WHERE what = 'island news'"); });
	Ask(leave);
	ASSERT_EQ(State().islandsPlunderRecordList.size(), 2u);
	const auto &record = *State().islandsPlunderRecordList.back();
	// The pair serves here for two plain numbers, so that a failure shows both.
	EXPECT_EQ(Minutes(record.recordType, record.userID),
	          Minutes(IslandsPlunder::IslandsPlunderRecord::Stay, IslandsPlunder::IslandsPlunderRecord::GivenUp));
	EXPECT_TRUE(State().news.empty());
}

TEST_F(Islands, RefusesWhatIsNotDue) {
	OpenMap();
	// Three islands are made free and the third one freshly taken, which puts it under protection.
	InWaters([](auto &waters) {
		for (int id : {1, 5, 6}) {
			waters.Find(id)->holder = 0;
			waters.Find(id)->queue.clear();
		}
		waters.Raid(*waters.Find(3));
	});
	EXPECT_EQ(Occupy(3)["code"], 17707) << "protected";
	// An unfit kind of fight and an island that does not exist get the same code.
	EXPECT_EQ(Occupy(3, ChallengeType::TileAttack)["code"], 10001);
	EXPECT_EQ(Occupy(77)["code"], 10001);
	// The wins on the fifth and sixth island fill both places. In between, one place is free, but
	// an island in other waters is refused while the crew is here.
	EXPECT_EQ(Fight(5, true), "10000");
	EXPECT_EQ(Occupy(1001)["code"], 17717) << "his crew is elsewhere";
	EXPECT_EQ(Fight(6, true), "10000");
	EXPECT_EQ(Occupy(1)["code"], 17709) << "no place left";
	Online::Do("islands closed");
	EXPECT_EQ(Occupy(1)["code"], 40000);
	EXPECT_EQ(OpenMap()["code"], 100000);
	EXPECT_TRUE(State().maintenance);
	Online::Do("islands open");
	// The client remembers the maintenance and gives this answer though the service is open again.
	// Just over five minutes later it asks once more.
	EXPECT_EQ(OpenMap()["code"], 100000) << "which is believed for a while";
	game.Pass(301);
	EXPECT_EQ(OpenMap()["code"], 10000);
	Kill();
	// At three o'clock the map can be opened, but no fight can be started.
	GoTo(3);
	EXPECT_EQ(OpenMap()["code"], 10000);
	Online::Do("island 1 leave");
	EXPECT_EQ(Occupy(1)["code"], 30000) << "truce";
}

TEST_F(Islands, WhoWinsGetsHalfOfTheYields) {
	OpenMap();
	InWaters([](auto &waters) {
		// The holder is removed first, so that the raid begins a new stay with a known start.
		waters.Find(3)->holder = 0;
		waters.Raid(*waters.Find(3));
	});
	int64_t since = 0;
	InWaters([&](auto &waters) {
		// The start is moved 33 minutes back, which also ends the protection.
		waters.Find(3)->since -= 33 * 60000;
		// Despite its name this holds the id of the holder, for the comparison with the record
		// below.
		since = waters.Find(3)->holder;
	});
	EXPECT_EQ(Fight(3, true), "10000");
	// This island yields 4 every 5 minutes. Of the 6 whole yields the winner gets 3, which is 12
	// salt, and the record's loss of 15 is the minutes they stand for.
	EXPECT_EQ(Salt(), 3 * 4) << "6 yields in 33 minutes";
	const auto &record = *State().islandsPlunderRecordList.back();
	EXPECT_EQ(record.loss, 15);
	EXPECT_EQ(record.userID, since);
	EXPECT_THAT(IslandsPlunder::IslandsPlunderRecordPanel::Tell(record), HasSubstr("*12"));

	// The player is raided at once, before a first yield, and the record has to say so in words.
	Online::Do("island 3 raid");
	OpenMap();
	EXPECT_THAT(IslandsPlunder::IslandsPlunderRecordPanel::Tell(*State().islandsPlunderRecordList.back()),
	            HasSubstr("还没有收获"));
	EXPECT_EQ(State().news.size(), 1u);
}

TEST_F(Islands, TheQueueMovesUpWhenTheStayEnds) {
	OpenMap();
	InWaters([](auto &waters) {
		waters.Find(4)->holder = 0;
		waters.Find(4)->queue.clear();
		waters.Raid(*waters.Find(4));
	});
	// For a place in the queue it matters how long the fight lasted, not whether it was won: 9
	// rounds are refused, 10 are accepted, and the record shows result 1.
	EXPECT_EQ(Fight(4, false, ChallengeType::Candidate, 9), "17736") << "too short a fight";
	EXPECT_EQ(Fight(4, false, ChallengeType::Candidate, 10), "10000");
	EXPECT_EQ(State().islandsPlunderRecordList.back()->result, 1);
	EXPECT_TRUE(State().userIslandInfo.WaitsFor(4));
	EXPECT_EQ(Occupy(4, ChallengeType::Candidate)["code"], 17723);
	// The holder's stay is ended one minute after it began. The next map must show the player as
	// holder and pay him for the wait.
	InWaters([](auto &waters) { waters.End(*waters.Find(4), waters.Find(4)->since + 60000, -1); });
	OpenMap();
	EXPECT_EQ(State().userIslandInfo.occupyed, std::vector{4});
	EXPECT_EQ(Salt(), 8) << "one yield for having waited";
	EXPECT_EQ(State().occupyIslandTimes, 1);
}

TEST_F(Islands, AFightThatIsLeftIsLost) {
	OpenMap();
	Online::Do("island 1 leave");
	EXPECT_EQ(Occupy(1)["code"], 10000);
	// Asking for the map gives up the fight that was begun. The island stays free, but one of the
	// 5 tries is gone.
	OpenMap();
	EXPECT_EQ(State().Find(1)->occupyingUserID, Island::Nobody);
	EXPECT_EQ(State().userIslandInfo.dayResidueTimes, 4);
	EXPECT_EQ(Occupy(1)["code"], 10000);
	Move(11 * 60);
	// A fight that was begun and not reported must not block the island for others, so after 11
	// minutes no fighter is entered.
	InWaters([](auto &waters) { EXPECT_EQ(waters.Find(1)->fighter, 0); });
}

TEST_F(Islands, AFightThatNobodyHeardOfUsesOneTry) {
	OpenMap();
	Online::Do("island 1 leave");
	// The service has begun the fight and counted the try, but the client does not know. Beginning
	// again must succeed without using a second try.
	Lose("/match/occupyIsland", [](auto done) { State().OccupyIsland(1, ChallengeType::Attack, Json::Array(), done); });
	OpenMap();
	EXPECT_EQ(Occupy(1)["code"], 10000);
	OpenMap();
	EXPECT_EQ(State().userIslandInfo.dayResidueTimes, 4);
}

TEST_F(Islands, TriesAndPlacesCostDiamonds) {
	OpenMap();
	auto buy = [&](Plunder::TimesType what) {
		return Ask([=](auto done) { State().AddDayFightTimes(what, done); })["code"].Int();
	};
	EXPECT_EQ(buy(Plunder::OneTry), 10001) << "he has some for nothing";
	UseUpTries();
	// From the 100 diamonds of the login the first try takes 10 and the second 20, which leaves
	// 70.
	EXPECT_EQ(buy(Plunder::OneTry), 10000);
	EXPECT_EQ(Online::Diamonds(), 90);
	UseUpTries();
	Lose("/match/islandBuyTimes", [](auto done) { State().AddDayFightTimes(Plunder::OneTry, done); });
	// The service has already carried out the purchase whose answer was lost, so this repetition
	// gets its answer and costs nothing more.
	EXPECT_EQ(buy(Plunder::OneTry), 10000);
	EXPECT_EQ(Online::Diamonds(), 70) << "the lost one was the same";
	Json refusal = Ask([](auto done) { State().AddDayFightTimes(Plunder::OnePlace, done); });
	EXPECT_EQ(refusal["code"], 10101);
	// The refusal names the balance.
	EXPECT_EQ(refusal["diamonds"], 70);
	Online::Do("diamonds 300");
	EXPECT_EQ(buy(Plunder::OnePlace), 10000);
	EXPECT_EQ(buy(Plunder::OnePlace), 10000);
	// Two places can be bought on top of the first two, which makes 4, and a third is refused.
	EXPECT_EQ(buy(Plunder::OnePlace), 10001);
	OpenMap();
	EXPECT_EQ(State().userIslandInfo.occupyLimit, 4);
	// UseUpTries had set 6 as used, 5 plus the one bought, so the second bought try is the one
	// left.
	EXPECT_EQ(State().userIslandInfo.dayResidueTimes, 1);
}

TEST_F(Islands, ProduceTurnsIntoCoinsThatBuySomething) {
	OpenMap();
	BackpackModule::ResetPropNum(207, 708001, 12);
	auto row = [](int id) -> auto & { return *PointsStore::Row::Find(id); };
	int bought = 0;
	auto count = [&] { bought++; };
	// The service exchanges the salt, but the client hears nothing and must not add coins on its
	// own.
	Lose("/match/exchangeNauticalCoin", [&](auto) { PointsStore::Buy(row(708001), 1, count); });
	EXPECT_EQ(Coins(), 0);
	// The repetition delivers the lost exchange: 5 salt became 5 coins, taken from the 12 once.
	PointsStore::Buy(row(708001), 1, count);
	game.Pass(0.5);
	EXPECT_EQ(Coins(), 5);
	EXPECT_EQ(Salt(), 7);
	EXPECT_EQ(AtTheService(16006), 5);
	PointsStore::Buy(row(708011), 1, count);
	game.Pass(0.5);
	// One call belongs to the exchange and one to the purchase. The lost answer must not have led
	// to a call of its own.
	EXPECT_EQ(bought, 2);
	EXPECT_EQ(Coins(), 0);
	// The client claims coins that the service does not know of. The next answer sets them back to
	// the service's 0, and the callback is not called.
	BackpackModule::ResetPropNum(505, 16006, 900);
	PointsStore::Buy(row(708001), 1, count);
	game.Pass(0.5);
	EXPECT_EQ(Coins(), 0) << "the service knows better";
	EXPECT_EQ(bought, 2);
}

TEST_F(Islands, TwoPlayersTakeOneIslandFromEachOther) {
	OpenMap();
	Online::Do("island 3 leave");
	Fight(3, true);
	Online::LogIn(game, 0, "ben");
	Move(27 * 60);
	OpenMap();
	EXPECT_FALSE(State().Find(3)->IsOwn());
	EXPECT_EQ(Fight(3, true), "10000");
	// In 27 minutes the island gave 5 yields of 5 minutes each. Two of them go to the winner,
	// which is a loss of 10 minutes, and three stay with the first player.
	EXPECT_EQ(State().islandsPlunderRecordList.back()->loss, 10) << "two of five yields";
	EXPECT_TRUE(State().Find(3)->IsOwn());
	std::string ben = State().Find(3)->plunderNickname;
	System().language = 2; // the first one's own is another than the second's
	Online::LogIn(game);
	// Older news is cleared, so that just the report on the lost island is counted.
	State().news.clear();
	OpenMap();
	const auto &record = *State().islandsPlunderRecordList.back();
	// The kept time and the loss together give the whole stay: 17 and 10 minutes.
	EXPECT_EQ(record.occupyTime + record.loss, 27);
	EXPECT_EQ(record.nickname, ben);
	ASSERT_EQ(State().news.size(), 1u);
	EXPECT_THAT(State().news[0].message, HasSubstr(DescFormat::GetDesc(ben)));
	EXPECT_EQ(State().news[0].gained[0]->Num, 3 * 4);
	EXPECT_EQ(State().news[0].lost[0]->Num, 2 * 4);
}

TEST_F(Islands, TheWeekIsRewardedOnce) {
	OpenMap();
	int week = State().week;
	// This number and the score are set so that the change of week has something to reset.
	State().occupyIslandTimes = 4;
	Online::Do("score 105 0 60");
	Move(7 * 24 * 3600);
	OpenMap();
	EXPECT_EQ(State().week, week + 1);
	EXPECT_EQ(State().occupyIslandTimes, 0);
	EXPECT_EQ(State().userIslandInfo.score, 0);
	int coins = 0;
	for (int visit = 0; visit < 2; visit++) {
		// Without the client's copy the ranking has to be fetched again, so the second visit tries
		// to claim from a fresh list.
		PlayerData::Me->LoadRankDic.Erase(RankLists::Islands);
		ServicesDataMethod::GetRankList(RankLists::Islands);
		game.Pass(0.5);
		RankRewards::Claim(RankLists::Islands);
		game.Pass(0.5);
		LoadPanel::ClearPanel();
		EXPECT_GE(Coins(), 60);
		EXPECT_EQ(Coins(), AtTheService(16006));
		// The second visit must not add coins to those of the first.
		if (visit) EXPECT_EQ(Coins(), coins);
		coins = Coins();
	}
}

TEST_F(Islands, BadAnswersLeaveAWayOn) {
	OpenMap();
	for (const char *how : {"garbage", "empty", "signature", "code 500"}) {
		SCOPED_TRACE(how);
		State().UpateIslands();
		// A request that fails is sent a second time, so both answers are spoilt.
		for (int i = 0; i < 2; i++) Online::Do(Format("spoil /match/getAllInfo {0}", how));
		LoadPanel::AddPanel("IslandsPlunderMapPanel");
		game.Pass(1);
		// Some of these failures open a hint that has to be confirmed. Whichever kind it was,
		// neither the map nor the loading screen may stay open.
		if (IsOpen("SmallHintPanel")) Do("tap SmallHintPanel/True");
		game.Pass(0.2);
		EXPECT_FALSE(IsOpen("IslandsPlunderMapPanel"));
		EXPECT_FALSE(IsOpen("LoadingPanel"));
	}
	// A time far ahead counts as now, so the island is under protection instead of causing an
	// error.
	State().Find(1)->Init(Parsed(R"({"id": 1, "plunderUserID": 1002, "plunderTime": 9e15, "occupyingUserID": -1,
		"occupyStartTime": 0})"));
	EXPECT_TRUE(State().Find(1)->IsProtected());
	auto before = State().islandsPlunderRecordList.size();
	// An unknown island, an empty object and a list in place of an object must be skipped without
	// a record or news.
	State().userIslandInfo.income = {Parsed(R"({"islandID": 77, "occupyTime": 500})"), Parsed("{}"), Parsed("[]")};
	State().userIslandInfo.record = {Parsed(R"({"islandID": 77, "result": 2})")};
	State().TakeIncome();
	EXPECT_EQ(State().islandsPlunderRecordList.size(), before);
	EXPECT_TRUE(State().news.empty());
	// The extra drop needs 60 minutes of the player's own time. With the loss added the second
	// stay would reach 79, but its own 59 are too few.
	State().userIslandInfo.income = {Parsed(R"({"islandID": 4, "occupyTime": 60, "loss": 20})"),
	                                 Parsed(R"({"islandID": 4, "occupyTime": 59, "loss": 20})")};
	State().TakeIncome();
	const auto &records = State().islandsPlunderRecordList;
	ASSERT_EQ(records.size(), before + 2);
	EXPECT_GE(records[before]->otherDrop, 0);
	EXPECT_EQ(records[before + 1]->otherDrop, -1) << "what the taker got does not count";
}

/// Another player is about as well.
TEST_F(Islands, RandomPlayIsPaidExactlyOnce) {
	Online::LogIn(game, -1, "ben");
	int64_t ben = ToInt(FileSaveData::UserID());
	// The first player logs in last, which makes her the one that Players::Last returns below.
	Online::LogIn(game);
	OpenMap();
	// The seed is fixed, so a failure at some step comes again in the same way.
	std::mt19937 chance(7);
	// The remainder is taken by hand, as the results of the standard distributions differ between
	// libraries, while those of mt19937 do not.
	auto roll = [&](int below) { return int(chance() % unsigned(below)); };
	for (int step = 0; step < 150; step++) {
		int island = 1 + roll(12);
		switch (roll(10)) {
		case 0:
		case 1:
			// Two of three fights are won. On a protected island the player fights for the queue,
			// since an attack would be refused.
			Fight(island, roll(3) > 0,
			      State().Find(island)->IsProtected() ? ChallengeType::Candidate : ChallengeType::Attack);
			break;
		case 2: Move(roll(200) * 60); break;
		// Either nothing happens or 20 hours pass, so stays also end long before the client asks.
		case 3: Move(roll(2) * 20 * 3600); break;
		case 4:
			if (!State().userIslandInfo.occupyed.empty())
				Ask([&](auto done) { State().CancelIslandOccupy(State().userIslandInfo.occupyed[0], done); });
			break;
		case 5: Online::Do(Format("island {0} raid", island)); break;
		case 6:
			State().UpateIslands();
			Lose("/match/getAllInfo", [](auto done) { State().GetAllInfo(1, 0, done); });
			break;
		// This fight is begun and left, and OpenMap at the end of the step gives it up.
		case 7: Occupy(island); break;
		case 8: KillAndLogIn(); break;
		default:
			InWaters([&](Service::IslandWaters &waters) {
				// The other player takes an island just when he holds fewer than two and nobody is
				// fighting for it.
				if (waters.HeldBy(ben).size() < 2 && !waters.Find(island)->fighter &&
				    waters.Find(island)->holder != ben)
					waters.Take(*waters.Find(island), ben, 800, int64_t(Clock::Date() * 1000));
			});
		}
		OpenMap();
		// Whatever the step did, client and service must agree afterwards: no more places taken
		// than allowed, and the same number of coins.
		ASSERT_LE(State().userIslandInfo.PlacesTaken(), State().userIslandInfo.occupyLimit) << step;
		ASSERT_EQ(Coins(), AtTheService(16006)) << step;
	}
	// A last login and map settle what is still open, or goods on their way would be missing from
	// the sum.
	KillAndLogIn();
	OpenMap();
	// What is owed is worked out independently from the service's remembered answers and from the
	// records of attacks, and held is what the bag contains.
	int owed = 0, held = 0;
	auto add = [&](int island, int minutes) {
		for (const auto &item : IslandYield::Goods(island, minutes))
			if (item->Type == PropType::Speciality) owed += item->Num;
	};
	Service::Change([&](Service::State &state) {
		auto ann = Service::Players::Last(state);
		// Nothing may be left waiting for the player who kept asking, while the other one has not
		// come back and still has something due.
		EXPECT_EQ(state.store.Value("SELECT count(*) FROM island_dues WHERE user = ?", {ann}), 0);
		EXPECT_GT(state.store.Value("SELECT count(*) FROM island_dues WHERE user = ?", {ben}).Int(), 0);
		for (const Json &row :
		     state.store.Rows("SELECT value ->> 'entry' AS entry FROM answered, json_each(answer) "
		                      "WHERE user = ? AND what = 'island news' AND value ->> 'kind' = 'income'",
		                      {ann})) {
			Json entry = Parsed(row["entry"].AsText());
			int minutes = entry["occupyTime"].Int(), id = entry["islandID"].Int();
			// Who moved up from a queue gets at least one whole yield, so a shorter stay counts as
			// the time of one.
			add(id, entry.Has("candidate") ? std::max(minutes, IslandYield::RateOf(id)) : minutes);
		}
	});
	const auto &records = State().islandsPlunderRecordList;
	// The history drops its oldest records when it is full, and their share would then be missing
	// from what is owed.
	ASSERT_LT(records.size(), 101u) << "some would be forgotten";
	for (const auto &record : records)
		if (record->recordType == IslandsPlunder::IslandsPlunderRecord::Attack) add(record->islandID, record->loss);
	for (int item : {708001, 708002, 708003}) held += BackpackModule::GetPropNum(PropType::Speciality, item);
	// Without this the test would also pass if the random steps had earned nothing.
	EXPECT_GT(owed, 0);
	// Less than owed would mean a lost payment, more would mean one that was paid twice.
	EXPECT_EQ(held, owed);
}
