/*
 * Plays the rankings and their matches against the service of the tests: scores are reported,
 * lists loaded, the calendar moved across the ends of weeks and months, and rewards and coins
 * claimed or spent. The game keeps loaded lists and unreported scores in the player's data, the
 * service keeps its own books, and the tests compare the two after lost answers, restarts and
 * changes of the date. Where other players or old results are needed, they are written straight
 * into the service's store.
 */
#include "engine/base/DateTime.h"
#include "game/items/BackpackModule.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankListPanel.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/modes/ranks/Ranking.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/net/SensitiveWords.h"
#include "game/net/requests/Unsettled.h"
#include "game/units/HeroInfo.h"
#include "service/contests/Matches.h"
#include "service/payments/Ledger.h"
#include "tables/drop_def.h"
#include "tables/rank_list_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/InGame.h"

using Facade = ServicesDataMethod;

namespace {

class NetRanks : public LoggedInGame {
protected:
	// Forgets the known list first, so that the result can only come from the service. Without an
	// answer that has a list it gives an empty info, whose GetRankListTime is 0.
	LoadRankInfo Load(int list) {
		PlayerData::Me->LoadRankDic.Erase(list);
		LoadPanel::AddPanel("LoadingPanel");
		Facade::GetRankList(list);
		game.Pass(0.2);
		EXPECT_FALSE(IsOpen("LoadingPanel"));
		auto *info = PlayerData::Me->LoadRankDic.Find(list);
		return info ? **info : LoadRankInfo();
	}
	void Report(int list, int score) {
		Facade::reportScore(list, score);
		game.Pass(0.1);
	}
	/// Without warning. After the login the service takes back its half of what no save knows of.
	void Return() {
		// The restart drops whatever was not saved. Only then can the game tell which receipts its
		// save lacks and cancel them.
		Kill();
		Unsettled::CancelLeftOvers();
		game.Pass(0.2);
	}
	/// As the calendar of the game shows it.
	void GoTo(const DateTime &date) {
		// The calendar runs 8 hours ahead of the clock: midnight of 9 March is set as 16:00 on 8
		// March. The second that passes afterwards keeps 23:59:50 within its day.
		Clock::SetDate(double(date.Seconds()) - 8 * 3600);
		game.Pass(1);
	}
	// Read from the service's books, which can differ from the number in the backpack.
	static int CoinsAtTheService(int coin) {
		int balance = -1;
		Service::Change([&](Service::State &state) {
			balance = Service::Ledger::Balance(state, ToInt(FileSaveData::UserID()), coin);
		});
		return balance;
	}
	// Puts a score where the game collects those it has yet to report.
	static void Wait(int list, int score) {
		PlayerData::Me->RankInfoList.push_back(std::make_shared<RankInfo>(list, score));
	}
};

TEST_F(NetRanks, ListsAddUpOrKeepTheBest) {
	// List 201 adds up, 420 + 350 = 770, while 104 and 300 keep the better 420. It is checked once
	// as the game knows it after the reports and once as the service gives it.
	for (auto [list, total] : {std::pair{201, 770}, {104, 420}, {300, 420}}) {
		Report(list, 420);
		Report(list, 350);
		EXPECT_EQ(PlayerData::Me->LoadRankDic[list]->FightGrades, total) << list;
		EXPECT_EQ(Load(list).FightGrades, total) << list;
	}
}

TEST_F(NetRanks, PlayersStandUnderTheirNames) {
	Online::Do("expire"); // as after a day in the open game
	Facade::updateNickName("Ann the bad");
	Report(201, 5);
	EXPECT_EQ(PlayerData::GetHero()->nickName, "Ann the bad");
	SensitiveWords::SetSentiWords({"bad"});
	// Only the shown name is masked. The service keeps the full one, as ben's list shows further
	// down.
	EXPECT_EQ(Load(201).MyName, "Ann the ***");

	Online::LogIn(game, 0, "ben");
	// Both names are refused, the second because Ann has it.
	for (const char *taken : {"Coconut Victim", "Ann the bad"}) Facade::updateNickName(taken);
	Report(201, 3);
	EXPECT_EQ(Read("ShowHintInfoPanel/Desc"), Word(1213) + Word(1341));
	LoadRankInfo list = Load(201);
	EXPECT_EQ(list.MyRank, 2);
	EXPECT_EQ(list.NowRankList[0]["nickName"].AsText(), "Ann the bad");

	Facade::updateNickName("Ben the quick");
	game.Pass(1);
	// No list is loaded after the renaming, so the game itself must have changed ben's row in the
	// one it knows, and no other row.
	const LoadRankInfo &known = *PlayerData::Me->LoadRankDic[201];
	EXPECT_EQ(known.MyName, "Ben the quick");
	EXPECT_EQ(known.NowRankList[0]["nickName"].AsText(), "Ann the bad");
	EXPECT_EQ(known.NowRankList[1]["nickName"].AsText(), "Ben the quick");
}

TEST_F(NetRanks, EnteringAGameLoadsBossAndArenaUnnoticed) {
	Online::Do("expire");
	// Keeps the payment waiting while both lists arrive. Their answers must not close the loading
	// screen, which belongs to the payment.
	Online::Do("spoil /pay/consumeGoods late 5");
	Facade::GetRankList(101);
	Facade::GetRankList(102);
	Pay(1, {});
	game.Pass(1);
	EXPECT_EQ(FileSaveData::Me->ThisBossOfWorld->HaveFightTimes, 5);
	EXPECT_EQ(PlayerData::Me->LoadRankDic[102]->LastMyName, "漂流者1");
	EXPECT_FALSE(BackpackModule::GetProp(505, 16004)) << "no empty stack of coins";
	EXPECT_TRUE(IsOpen("LoadingPanel")) << "it is the payment's";
}

TEST_F(NetRanks, AnAnswerWithoutItsListChangesNothing) {
	std::vector<int> told;
	RankLists::loaded->Add([&](int list) { told.push_back(list); });
	// Success without a list leaves nothing known, so the time stays 0. Below, only the last match
	// fails, and the current list is taken all the same.
	Online::Do("spoil /match/getCurRank code 10000");
	EXPECT_EQ(Load(102).GetRankListTime, 0);
	Online::Do("spoil /match/getLastRank code 500");
	EXPECT_GT(Load(102).GetRankListTime, 0);
	EXPECT_EQ(told, (std::vector{102, 102})) << "whoever waits for it hears of its end either way";
}

TEST_F(NetRanks, ScoresThatComeDuringAReportKeepWaiting) {
	auto &waiting = PlayerData::Me->RankInfoList;
	waiting.clear();
	Wait(201, 5), Wait(202, 2);
	// Twice, because the request is repeated once. After both failures each score has to be
	// waiting still.
	for (int i = 0; i < 2; i++) Online::Do("spoil /match/reportScoreList code 500");
	Facade::reportAllScore();
	game.Pass(0.1);
	ASSERT_EQ(waiting.size(), 2u);

	Facade::reportAllScore();
	// The second call comes while the first report is on its way and must not send the same scores
	// again, or list 201 would end above 9.
	Facade::reportAllScore();
	waiting[0]->score += 4;
	Wait(300, 9);
	game.Pass(0.1);
	ASSERT_EQ(waiting.size(), 2u);
	// Only the 5 that were sent are taken off; the 4 that came meanwhile stay. List 202 is done,
	// and list 300 has joined.
	EXPECT_EQ(waiting[0]->score, 4);
	Facade::reportAllScore();
	game.Pass(0.1);
	EXPECT_TRUE(waiting.empty());
	EXPECT_EQ(Load(201).FightGrades, 9);
	EXPECT_EQ(Load(202).FightGrades, 2);
}

TEST_F(NetRanks, AListIsLoadedAnewForAScoreThatHasCounted) {
	constexpr double Long = 600;
	// A place below 1 means that he has none yet.
	EXPECT_LT(Load(104).MyRank, 1);
	ASSERT_TRUE(Ranking::IsFresh(Ranking::Of(104), Long));
	Wait(104, 1001);
	Facade::reportAllScore();
	game.Pass(0.1);
	// The list was fresh a moment ago, but the reported score makes it old at once, whatever its
	// age.
	EXPECT_FALSE(Ranking::IsFresh(Ranking::Of(104), Long)) << "it does not know his place";
	EXPECT_GT(Load(104).MyRank, 0);
	EXPECT_TRUE(Ranking::IsFresh(Ranking::Of(104), Long));
}

TEST_F(NetRanks, WhoOpensTheRankingsSeesWhatHeHasJustDone) {
	int before = Load(201).FightGrades;
	PlayerData::Me->RankInfoList.clear();
	Wait(201, 5);
	// Opening has to report the waiting 5 before it loads, or the list would still show the old
	// sum.
	Open<RankListPanel>();
	game.Pass(1);
	EXPECT_EQ(Ranking::Of(201).FightGrades, before + 5);
	EXPECT_FALSE(Ranking::HasUntold(201));
}

TEST_F(NetRanks, AListWaitsForScoresThatAreOnTheirWay) {
	Online::Do("spoil /match/reportScoreList late 1");
	Facade::ReportAllScoreByRankInfo({std::make_shared<RankInfo>(300, 9)});
	// Asked for right after a report whose answer takes a second. Loading at once would show a
	// list without the 9.
	Facade::GetRankList(300);
	game.Pass(0.5);
	EXPECT_FALSE(PlayerData::Me->LoadRankDic.Contains(300));
	game.Pass(1.5);
	EXPECT_EQ(PlayerData::Me->LoadRankDic[300]->FightGrades, 9);
	EXPECT_GT(PlayerData::Me->LoadRankDic[300]->MyRank, 0);
}

TEST_F(NetRanks, EachListBeginsAnewInItsOwnTime) {
	constexpr int Weekly = 201, Monthly = 307, Lasting = 300;
	for (int list : {Weekly, Monthly, Lasting}) Report(list, 5);
	const struct {
		DateTime date;
		// Lists whose match has ended since the scores of 2 March: they start again at 0 and offer
		// exactly one reward, even three years later.
		std::set<int> begun;
	} Steps[] = {{{2026, 3, 8, 23, 59, 50}, {}},
	             {{2026, 3, 9}, {Weekly}},
	             {{2026, 3, 31, 23, 59, 50}, {Weekly}},
	             {{2026, 4, 1}, {Weekly, Monthly}},
	             {{2029, 4, 1}, {Weekly, Monthly}}};
	for (const auto &[date, begun] : Steps)
		for (int list : {Weekly, Monthly, Lasting}) {
			GoTo(date);
			LoadRankInfo info = Load(list);
			EXPECT_EQ(info.FightGrades, begun.contains(list) ? 0 : 5) << date.Text() << ", " << list;
			EXPECT_EQ(info.Rewards.Size(), begun.contains(list)) << date.Text() << ", " << list;
		}
	// Going back in time works too: the week of the scores is again the last one, and its list can
	// also be had by its match ID.
	GoTo({2026, 3, 9});
	LoadRankInfo info = Load(Weekly);
	EXPECT_EQ(info.LastFightGrades, 5);
	int match = info.Rewards[0]["matchID"].Int();
	Online::Await([&](auto done) { Facade::GetRankListByMatchID(Weekly, match, done); });
	EXPECT_EQ(PlayerData::Me->rankListByMatchIDDic[match]->NowRankList, info.LastRankList);
}

TEST_F(NetRanks, ThePlaceDecidesTheLevel) {
	constexpr int Others = 3901, First = 10000; // and 98 rivals, who have less
	const struct {
		int list;
		std::vector<std::pair<int, int>> levels; ///< by place
	} Lists[] = {{201, {{1, 1}, {6, 3}, {100, 7}, {101, 8}, {201, 9}, {4000, 13}}},
	             {102, {{4, 4}, {101, 9}, {601, 10}}},
	             {305, {{11, 5}, {501, 9}, {3901, 10}}}};
	Json numbers;
	for (int i = 0; i < Others; i++) numbers.Add(i);
	Service::Change([&](Service::State &state) {
		state.store.Run("INSERT INTO players (id, account, area, open_id) "
		                "SELECT 2000000 + value, 0, 0, value FROM json_each(?)",
		                {numbers});
	});
	for (const auto &[list, levels] : Lists)
		for (auto [place, level] : levels) {
			Service::Change([&](Service::State &state) {
				Service::Match last = Service::Matches::Running(state, list);
				// The match just ended is filled, since the reward tells place and level.
				last.period--;
				// The same rows are inserted again for each place of a list, hence IGNORE.
				state.store.Run("INSERT OR IGNORE INTO match_scores (list, period, user, score) "
				                "SELECT ?, ?, 2000000 + value, ? + 10 * value FROM json_each(?)",
				                {list, last.period, First, numbers});
				// The others have 10000, 10010 and so on up to 49000, and the extra 5 puts him
				// between two of them. For place 6 he gets 48955, which five players exceed.
				// Beyond 3901 a single point puts him behind the 98 rivals as well: 3901 + 98 + 1
				// = 4000.
				int score = place > Others ? 1 : First + 10 * (Others - place) + 5;
				Service::Matches::SetScore(state, ToInt(FileSaveData::UserID()), last, score);
			});
			Json rewards = Load(list).Rewards;
			EXPECT_EQ(rewards[0]["rank"], place) << list;
			EXPECT_EQ(rewards[0]["level"], level) << list << ", place " << place;
		}
}

TEST_F(NetRanks, AMatchThatIsOverIsPaidOnceWhateverHappens) {
	constexpr int Arena = 102, Coin = 16004, Stone = 10002;
	// Makes the reward known in advance: 30 coins and 2 stones, whichever of the changed levels is
	// reached.
	ChangedRows levels(CSV::rank_list_def::ms_table,
	                   R"([{"id": 10, "drop": [700000, 700000, 700000, 700000, 700000, 700000, 700000]}])");
	ChangedRows drops(CSV::drop_def::ms_table, R"([{"id": 700000, "item_type": [505, 1], "item_id": [16004, 10002],
		"min_item_num": [30, 2], "max_item_num": [30, 2], "max_rand_pos": [10000, 10000]}])");
	auto coins = [] { return BackpackModule::GetPropNum(PropType::Token, Coin); };
	int stones = BackpackModule::GetPropNum(PropType::Material, Stone);
	Report(Arena, 100);
	GoTo({2026, 3, 9});
	int match = Load(Arena).Rewards[0]["matchID"].Int();
	auto claim = [&] {
		Load(Arena);
		Facade::getReward(Arena, match);
		game.Pass(0.1);
	};

	// The service has booked the reward, but the game never heard of it and its save has no
	// receipt. The restart therefore cancels the booking.
	Online::Do("spoil /match/getReward lost");
	claim();
	Return();
	EXPECT_EQ(CoinsAtTheService(Coin), 0) << "the save knows nothing of it";
	Online::Lose("/match/getReward");
	claim();
	// A lost connection breaks after a minute, so 61 seconds end first the request and then its
	// repetition.
	for (int i = 0; i < 2; i++) Later(61);
	claim();
	claim();
	// With the receipt in the save, the restart must leave the booking alone. All the claims
	// together have paid 30 coins once.
	SlotSave::End();
	Return();
	EXPECT_EQ(Load(Arena).Rewards.Size(), 0u);
	EXPECT_EQ(CoinsAtTheService(Coin), 30);
	EXPECT_EQ(coins(), 30);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Material, Stone), stones + 2);

	// Here it still seems to wait, when another device has taken it.
	LoadPanel::ClosePanel("ShowHintInfoPanel");
	// Puts the claimed match back into the game's list by hand.
	Ranking::Of(Arena).Rewards = Json::Array().Add(Json::Object().Set("matchID", match));
	Facade::getReward(Arena, match);
	game.Pass(0.1);
	EXPECT_FALSE(IsOpen("ShowHintInfoPanel"));
	EXPECT_EQ(Ranking::Of(Arena).Rewards.Size(), 0u);
}

TEST_F(NetRanks, AMatchThatSeemedToBeOverIsPaidOnceMoreForABetterEnd) {
	constexpr int Arena = 102, First = 100'000;
	// Loads the list before and after, so that each claim has to take the reward away as well.
	auto claim = [&] {
		Json reward = Load(Arena).Rewards[0];
		Facade::getReward(Arena, reward["matchID"].Int());
		game.Pass(0.1);
		EXPECT_EQ(Load(Arena).Rewards.Size(), 0u);
		return reward["level"].Int();
	};
	Report(Arena, 5);
	// The clock runs ahead, and the match of early March is paid for its 5 points, at a level
	// worse than 1.
	GoTo({2026, 4, 4});
	EXPECT_GT(claim(), 1);
	// Back in the week of the match, which is running again. The better score counts, but there is
	// nothing to claim before its end on 9 March.
	GoTo({2026, 3, 4});
	Online::Do(Format("score {0} 0 {1}", Arena, First));
	EXPECT_EQ(Load(Arena).Rewards.Size(), 0u);
	GoTo({2026, 3, 9});
	EXPECT_EQ(claim(), 1);
}

TEST_F(NetRanks, SeveralRewardsComeAtOnce) {
	// On the 16th the third match has just begun, so two ended ones are left to claim in each
	// list.
	for (int week : {2, 9, 16}) GoTo({2026, 3, week}), Report(305, 100), Online::Do("score 308 0 100");
	Json asked = Json::Array();
	for (int list : {305, 308}) {
		Json matches = Json::Array();
		LoadRankInfo info = Load(list);
		for (const Json &reward : info.Rewards.Elements()) matches.Add(reward["matchID"]);
		// The added match ID 1 is none of his and must bring no reward: two are expected, not
		// three.
		asked.Add(Json::Object().Set("matchType", list).Set("matchIDList", matches.Add(1)));
	}
	// The first time both lists answer; the second time nothing is left of either.
	for (size_t expected : {2u, 0u}) {
		Json answer = *Online::Await([&](auto done) { Facade::GetRewardList(asked, done); });
		// The lists and the rewards in them are texts that hold JSON, so each has to be parsed on
		// its own.
		Json lists = Json::Parse(answer["rewardList"].Text()).value();
		EXPECT_EQ(lists.Size(), expected);
		for (const Json &list : lists.Elements()) {
			Json rewards = Json::Parse(list["reward"].Text()).value();
			ASSERT_EQ(rewards.Size(), 2u);
			EXPECT_GT(rewards[0]["level"].Int(), 0);
			EXPECT_LT(rewards[0]["matchID"].Int(), rewards[1]["matchID"].Int());
		}
	}
}

TEST_F(NetRanks, CoinsAreSpentOnceAndNeverBelowNone) {
	constexpr int Coin = 16014;
	Online::Do("coins 100000 100");
	int bought = 0;
	auto spend = [&](int num) {
		Facade::MatchConsume(100000, num, 7, [&] { bought++; });
		game.Pass(0.1);
	};
	// The service books the 60 though no answer comes. Spending them again afterwards must settle
	// that purchase, not make another: 100 - 60 = 40.
	Online::Lose("/match/consume");
	spend(60);
	for (int i = 0; i < 2; i++) Later(61);
	spend(60);
	EXPECT_EQ(bought, 1);
	EXPECT_EQ(CoinsAtTheService(Coin), 40);
	BackpackModule::ResetPropNum(PropType::Token, Coin, 41); // one of which was spent on another device
	// The backpack believes in 41 coins and the service has 40. Nothing is bought, and the
	// backpack takes over the true number.
	spend(41);
	EXPECT_EQ(bought, 1);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Token, Coin), 40);
	Online::Do("spoil /match/consume lost");
	spend(40);
	// The purchase is in no save, so its 40 coins come back.
	Return();
	EXPECT_EQ(CoinsAtTheService(Coin), 40) << "nothing was bought with them";
	EXPECT_EQ(Online::Diamonds(), 100);
}

/// As the test player lives who goes through the story, thirty days in a week.
TEST_F(NetRanks, AnOrdinaryWeekStandsInTheMiddleAtAnyTime) {
	constexpr int Week[][2] = {{201, 30}, {202, 120}, {203, 200}, {205, 75}};
	for (int day = 0; day < 7; day++) {
		// A seventh of the week's points, rounded down, is reported each day: 4, 17, 28 and 10. He
		// must keep a middle place from the first evening to the last, so the rivals' scores have
		// to grow with the days.
		for (auto [list, score] : Week) Report(list, score / 7);
		GoTo({2026, 3, 2 + day, 23, 59, 50});
		for (auto [list, score] : Week) {
			int place = Load(list).MyRank;
			EXPECT_GT(place, 30) << list << " after day " << day;
			EXPECT_LT(place, 70) << list << " after day " << day;
		}
	}
}

/// The points that the test player had, in his first week and after two months.
TEST_F(NetRanks, SoDoesOneAgainstTheWorldBossForANewPlayerAndForAnOldOne) {
	constexpr int Boss = 101, Fights = 23, Points[] = {4000, 14000}, WeeksBetween = 8;
	for (int points : Points) {
		// Eight weeks later is day 58 of March, which the calendar carries over to 27 April, a
		// Monday again.
		int monday = points == Points[0] ? 2 : 2 + 7 * WeeksBetween;
		for (int day = 0; day < 7; day++) {
			GoTo({2026, 3, monday + day, day < 6 ? 23 : 21, 59});
			Service::Change([&](Service::State &state) {
				Service::Match match = Service::Matches::Running(state, Boss);
				int64_t user = ToInt(FileSaveData::UserID());
				// The points grow from 5/23 on the first day to all of them on the last: 869 of
				// 4000, then 4000.
				Service::Matches::SetScore(state, user, match, points * (5 + 3 * day) / Fights);
				// Gives the old player a past of seven earlier matches. The new one is left
				// without any.
				for (int week = 1; monday > 2 && week < WeeksBetween; week++)
					Service::Matches::SetScore(state, user, {Boss, match.period - week}, 1000);
			});
			int place = Load(Boss).MyRank;
			EXPECT_GT(place, 30) << points << " after day " << day;
			EXPECT_LT(place, 70) << points << " after day " << day;
		}
	}
}

TEST_F(NetRanks, WhoeverWasFirstAgainstTheWorldBossInAnEarlierVersionStaysSo) {
	constexpr int Boss = 101;
	Service::Change([](Service::State &state) {
		Service::Match match = Service::Matches::Running(state, Boss);
		// This match and the nine before it, each with 5000 points.
		for (int week = 0; week < 10; week++)
			Service::Matches::SetScore(state, ToInt(FileSaveData::UserID()), {Boss, match.period - week}, 5000);
		// Without this entry the service has to work out by itself, at its next start, which
		// matches still belong to the weak rivals.
		state.store.Script("DELETE FROM kept WHERE name = 'last match of weak rivals'");
	});
	Kill();
	EXPECT_EQ(Load(Boss).MyRank, 1);
	GoTo({2026, 3, 10, 12});
	Service::Change([](Service::State &state) {
		int64_t user = ToInt(FileSaveData::UserID());
		// The match that was running before is the last one now. He stays first there, while 1000
		// points in the new match leave him behind more than 30.
		Service::Match match = Service::Matches::Running(state, Boss), last{Boss, match.period - 1};
		Service::Matches::SetScore(state, user, match, 1000);
		EXPECT_EQ(Service::Matches::PlaceOf(user, Service::Matches::Standings(state, user, last)), 1);
	});
	EXPECT_GT(Load(Boss).MyRank, 30);
}

TEST_F(NetRanks, WhatAnEarlierVersionLeftGoesOn) {
	// Puts older tables in place of the current ones, with a view that reads from the scores, so
	// that moving them has to cope with it.
	Service::Change([](Service::State &state) {
		state.store.Script(R"(
			DROP TABLE match_scores; DROP TABLE bookings;
			CREATE TABLE ledger (
				user INTEGER NOT NULL, time INTEGER NOT NULL, amount INTEGER NOT NULL, reason TEXT NOT NULL, token TEXT,
				UNIQUE (user, token, amount));
			INSERT INTO ledger VALUES (1000001, 5, 70, "mail", NULL), (1000001, 6, -20, "spent", "1234567");
			INSERT INTO scores VALUES (201, 1000001, 40), (300, 1000001, 12);
			CREATE VIEW ranking AS SELECT * FROM scores)");
	});
	Kill();
	// 70 - 20 = 50. The login of a restart sets no diamonds, so this is what the old table held.
	EXPECT_EQ(Online::Diamonds(), 50);
	for (auto [list, score] : {std::pair{201, 40}, {300, 12}}) EXPECT_EQ(Load(list).FightGrades, score);
	// A second start must not carry the old rows over again.
	Kill();
	EXPECT_EQ(Online::Diamonds(), 50);
	EXPECT_EQ(Load(201).FightGrades, 40);
}

} // namespace
