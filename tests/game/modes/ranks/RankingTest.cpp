/*
 * Checks how a ranking list is shown when the player's score has moved on since the service sent
 * it. Ranking::Now puts him where his present score belongs, Ranking::Last leaves a finished
 * period alone, and MyPlace chooses between the service's words and the plain number. Rows are
 * flattened to text, so one string checks order, place, name and score.
 */
#include "game/modes/ranks/Ranking.h"
#include "engine/base/Texts.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

namespace {

Json Entries(std::initializer_list<std::pair<const char *, int>> players) {
	Json entries = Json::Array();
	for (auto [name, score] : players) entries.Add(Json::Object().Set("nickName", name).Set("score", score));
	return entries;
}

// A row without an entry was added for the player and is marked "new".
std::string Read(const std::vector<RankRow> &rows) {
	std::string all;
	for (const RankRow &row : rows)
		all += Format("{0} {1} {2}{3}, ", row.place, row.name, row.score, row.entry.IsNull() ? " new" : "");
	return all;
}

} // namespace

TEST(Ranking, ThePlayerStandsWhereHisScoreBelongsByNow) {
	Game game;
	const struct {
		Json entries;
		int score, limit;
		std::string rows;
		int myRank;
	} Cases[] = {
	    {Entries({{"A", 500}, {"B", 300}, {"P", 200}, {"C", 100}}), 400, 10, "1 A 500, 2 P 400 new, 3 B 300, 4 C 100, ",
	     7},
	    {Entries({{"A", 500}, {"B", 300}, {"P", 200}}), 400, 10, "1 A 500, 2 P 400 new, 3 B 300, ", 7},
	    {Entries({{"A", 500}, {"P", 200}}), 100, 10, "1 A 500, 2 P 200, ", 7},
	    {Entries({{"A", 500}, {"B", 300}}), 300, 10, "1 A 500, 2 B 300, 3 P 300 new, ", 3},
	    {Entries({{"A", 500}, {"B", 300}}), 100, 2, "1 A 500, 2 B 300, ", 7},
	    {Entries({{"A", 500}, {"B", 0}}), 0, 10, "1 A 500, ", 7},
	    {{}, 5, 10, "1 P 5 new, ", 1},
	    {{}, 0, 10, "", 7},
	};
	// With A 500, B 300 and P 200, a present score of 400 moves P to place 2. His known rank of 7
	// changes when he was missing from the list and now fits in. Equal scores go behind, and rows
	// with zero are dropped.
	for (const auto &[entries, score, limit, rows, myRank] : Cases) {
		LoadRankInfo list;
		list.NowRankList = entries;
		list.MyName = "P";
		list.FightGrades = score;
		list.RankListLimit = limit;
		list.MyRank = 7;
		EXPECT_EQ(Read(Ranking::Now(list)), rows);
		EXPECT_EQ(list.MyRank, myRank) << rows;
	}
}

TEST(Ranking, AFinishedPeriodStaysAsItWas) {
	Game game;
	LoadRankInfo list;
	list.LastRankList = Entries({{"A", 500}, {"B", 0}});
	list.LastMyName = list.MyName = "P";
	list.FightGrades = 900;
	EXPECT_EQ(Read(Ranking::Last(list)), "1 A 500, 2 B 0, ");
}

TEST(Ranking, APlaceIsToldInTheServicesWordsOnlyIfTheyMeanIt) {
	Game game;
	LoadRankInfo list;
	for (auto [place, words, told] : {std::tuple(12, "12 of 99", "12 of 99"), {12, "third", "12"}}) {
		list.MyRank = place;
		list.MyRankString = words;
		EXPECT_EQ(Ranking::MyPlace(list), told);
	}
}
