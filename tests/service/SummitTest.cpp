// The Summit as its players get it: a week of four evenings, and one with battles on the screen.

#include "engine/base/Texts.h"
#include "game/net/socket/GameRequests.h"
#include "game/net/socket/GameServerService.h"
#include "service/core/State.h"
#include "tests/game/net/LoggedIn.h"

#include <gmock/gmock.h>

#include <map>
#include <random>

using namespace NetServices;
using testing::ElementsAre;

namespace {

// The values follow from the order: Enter to Confirm are 5000 to 5006, Info to WhoIsIn 6000 to
// 6004.
enum Request { Enter = 5000, Leave, Prepare, Unprepare, LineUp, Quit, Confirm, Info = 6000, Result, End, Foe, WhoIsIn };

// Asks the service as a logged-in player and moves the clock, with all moments counted from the
// Monday that SetUp finds.
class Summit : public LoggedIn {
protected:
	static constexpr double Day = 86400, Hour = 3600, Minute = 60;
	double monday = 0;

	void SetUp() override {
		LoggedIn::SetUp();
		// Day 0 of the clock was a Thursday, so the first Monday comes 4 days later, and midnight
		// in UTC+8 comes 8 hours before that of UTC. At 316800 the bracket gives 0 and monday is
		// 316800 itself; one second earlier it is a week less.
		monday = std::floor((Clock::Date() + 8 * Hour - 4 * Day) / (7 * Day)) * 7 * Day + 4 * Day - 8 * Hour;
	}
	/// 0 is Monday.
	static void GoTo(double time) { Later(time - Clock::Date()); }
	double At(int day, int hour, int minute = 0) const { return monday + day * Day + hour * Hour + minute * Minute; }

	// The members come by value, so the code and the user are added to a copy. When no answer
	// comes, the result is a default Json.
	static Json Ask(int code, Json members = Json::Object()) {
		members.Set("requestCode", code).Set("userID", FileSaveData::UserID());
		auto send = [&](Callback done) {
			GameServerService::Instance->Request(GameRequests::FormatRequstData(members), done);
		};
		return Online::Await(send, 20).value_or(Json());
	}
	static Json Cup() { return Ask(Info)["matchInfo"]["peakPVPInfo"]; }
	/// All ranks of the cups that are over, sorted, week by week.
	static std::vector<std::vector<int>> Ranks() {
		std::vector<std::vector<int>> weeks;
		Service::Change([&](Service::State &state) {
			for (const Json &row : state.store.Rows("SELECT cup FROM summits WHERE is_over ORDER BY week")) {
				Json cup = Json::Parse(row["cup"].Text()).value();
				auto &ranks = weeks.emplace_back();
				// The fourth field of an entrant is his rank.
				for (const Json &entrant : cup["entrants"].Elements()) ranks.push_back(entrant[3].Int());
				std::ranges::sort(ranks);
			}
		});
		return weeks;
	}
	// Sorted ranks must run 1, 2, 3 and so on. In 1, 2, 3, 4, 4 the last stands where 5 is due, so
	// a rank given twice fails just as a gap does.
	static void ExpectEachRankOnce() {
		auto weeks = Ranks();
		EXPECT_FALSE(weeks.empty());
		for (auto &ranks : weeks) {
			EXPECT_GE(ranks.size(), 98u);
			for (size_t i = 0; i < ranks.size(); i++) ASSERT_EQ(ranks[i], int(i) + 1);
		}
	}
	// The score comes first, because without it Enter is refused with 17521. Tuesday noon is still
	// early enough to enter.
	void EnterCup() {
		Online::Do("score 102 0 60");
		GoTo(At(1, 12));
		EXPECT_EQ(CodeOf(Ask(Enter)), "10000");
	}
};

TEST_F(Summit, AWeekGoesThroughItsStages) {
	// Each row is a moment, then the state and round due at it: on Wednesday at 20:05 state 4 and
	// round 2, by 20:11 state 5 and round 3. The last two rows lie on the next Monday, before and
	// after the new cup opens.
	struct {
		int day, hour, minute, state, round;
	} moments[] = {{0, 9, 0, 1, 0},   {1, 23, 59, 1, 0}, {2, 0, 1, 2, 0},   {2, 19, 51, 3, 0},
	               {2, 20, 5, 4, 2},  {2, 20, 11, 5, 3}, {3, 19, 50, 3, 3}, {3, 20, 5, 4, 4},
	               {3, 20, 11, 5, 5}, {4, 20, 11, 5, 7}, {5, 12, 0, 5, 7},  {5, 20, 1, 6, 9},
	               {5, 20, 11, 6, 9}, {6, 23, 0, 6, 9},  {7, 7, 0, 0, 0},   {7, 8, 0, 1, 0}};
	for (auto [day, hour, minute, state, round] : moments) {
		GoTo(At(day, hour, minute));
		Json cup = Cup();
		EXPECT_EQ(cup["state"].Int(), state) << day << ' ' << hour << ':' << minute;
		EXPECT_EQ(cup["ms"].Int(), round) << day << ' ' << hour << ':' << minute;
	}
	EXPECT_EQ(Cup()["previousStage"].Size(), 2u) << "also the one that was over before he came";
	ExpectEachRankOnce();
}

TEST_F(Summit, WhoHasAPlaceInTheArenaMayEnterUntilTuesday) {
	EXPECT_EQ(CodeOf(Ask(Enter)), "17521");
	EnterCup();
	EXPECT_EQ(CodeOf(Ask(Enter)), "10000") << "asked twice";
	EXPECT_EQ(Cup()["enrollUserCount"].Int(), 99);
	EXPECT_EQ(CodeOf(Ask(Leave)), "10000");
	EXPECT_FALSE(Ask(Info)["matchInfo"].Has("enrollUserInfo"));
	EXPECT_EQ(CodeOf(Ask(Enter)), "10000");
	EXPECT_EQ(CodeOf(Ask(Prepare)), "17503");
	// From Wednesday on, entering and leaving are refused, each with a code of its own. Quitting
	// still works, but only once, and puts him on the last rank, 99 of 99.
	GoTo(At(2, 1));
	EXPECT_EQ(CodeOf(Ask(Enter)), "17507");
	EXPECT_EQ(CodeOf(Ask(Leave)), "17510");
	EXPECT_EQ(CodeOf(Ask(LineUp)), "17525");
	EXPECT_EQ(CodeOf(Ask(Quit)), "10000");
	EXPECT_EQ(CodeOf(Ask(Quit)), "17525");
	EXPECT_EQ(Ask(Info)["matchInfo"]["userMatchInfo"]["rank"].Int(), 99);
}

TEST_F(Summit, HoldsTheRewardOfWhoStaysAwayForAYear) {
	EnterCup();
	// 366 days are 52 weeks and 2 days, so he comes back on a Wednesday, after a single jump of
	// the clock.
	GoTo(At(366, 12));
	EXPECT_EQ(Cup()["rewards"].Size(), 1u);
	ExpectEachRankOnce();
}

TEST_F(Summit, AWrongDateTakesNobodysEvenings) {
	EnterCup();
	GoTo(At(3, 12)); // he has missed the first one
	// Noted before the date goes wrong, since the same score and standing must be there once it is
	// right again.
	int score = Ask(Info)["matchInfo"]["userMatchInfo"]["matchScore"].Int();
	bool isIn = !Ask(Info)["matchInfo"]["userMatchInfo"]["eliminate"].Int();
	for (double daysAhead : {10, 400}) {
		GoTo(At(3, 12) + daysAhead * Day);
		// Seen from the wrong date a cup is over, in state 6; back on Thursday his must again be
		// in state 5 and round 3.
		EXPECT_EQ(Cup()["previousStage"][0]["state"].Int(), 6);
		GoTo(At(3, 12));
		Json info = Ask(Info)["matchInfo"];
		EXPECT_EQ(info["peakPVPInfo"]["state"].Int(), 5);
		EXPECT_EQ(info["peakPVPInfo"]["ms"].Int(), 3);
		EXPECT_EQ(info["userMatchInfo"]["matchScore"].Int(), score);
		EXPECT_EQ(info["userMatchInfo"]["eliminate"].Int(), int(!isIn));
	}
	GoTo(At(3, 19, 55));
	// Five minutes before the second evening only somebody who is still in the cup may prepare, so
	// the answer due depends on how the first evening went.
	EXPECT_EQ(CodeOf(Ask(Prepare)), isIn ? "10000" : "17503");
	GoTo(At(7, 12));
	EXPECT_EQ(Cup()["state"].Int(), 1) << "also the next one is still to come";
	EXPECT_EQ(CodeOf(Ask(Enter)), "10000");
	ExpectEachRankOnce();
}

/// What he is told on an evening, in a few letters.
class SummitEvening : public Summit {
protected:
	std::vector<int> heard; ///< without repetitions
	Json last;              ///< its content

	// Listens before he enters, and leaves him prepared five minutes before the first evening
	// begins.
	void SetUp() override {
		Summit::SetUp();
		for (int code = 2000; code <= 2012; code++)
			GameServerService::Instance->AddListener("onEvent", EventCode(code), [this, code](const Json &push) {
				// A code that repeats the one before is kept once, but the content is taken from
				// each push, so last may be newer than the last entry in heard.
				if (heard.empty() || heard.back() != code) heard.push_back(code);
				last = push["content"];
			});
		EnterCup();
		GoTo(At(2, 19, 55));
		EXPECT_EQ(CodeOf(Ask(Prepare)), "10000");
	}
	// Looks only at the newest code, so one that another has already followed is missed. Each turn
	// counts as 0.5 but lets 0.3 seconds pass: with 30 there are up to 60 tries, and 18 seconds
	// between them.
	bool Hear(int code, double seconds) {
		for (double passed = 0; passed < seconds; passed += 0.5) {
			if (!heard.empty() && heard.back() == code) return true;
			Ask(5007);
			Later(0.3);
		}
		return false;
	}
	/// With a report of who has won; false when he had no foe.
	bool Fight(bool wins) {
		EXPECT_TRUE(Hear(2002, 30));
		Ask(Confirm);
		Later(0.2);
		// Code 2006 after Confirm means a round without a foe, for which there is nothing to line
		// up or report.
		bool hasFoe = heard.back() != 2006;
		if (hasFoe) {
			EXPECT_TRUE(Hear(2003, 2));
			Json users = Ask(Foe)["userList"];
			EXPECT_EQ(users.Size(), 2u);
			Json lineUp = Json::Object().Set("petList", Json::Array()).Set("combat", 0);
			// Sent twice, because a repeated line-up must be accepted as well.
			for (int i = 0; i < 2; i++)
				EXPECT_EQ(CodeOf(Ask(LineUp, Json::Object().Set("readyData", lineUp))), "10000");
			EXPECT_TRUE(Hear(2004, 4));
			EXPECT_EQ(last["battleUserList"][0]["battleArrayData"].Write(), lineUp.Write());
			EXPECT_GT(last["battleUserList"][1]["battleArrayData"]["petList"].Size(), 0u);
			Json left = Json::Object().Set(users[0]["userID"].AsText(), 5000).Set(users[1]["userID"].AsText(), 0);
			// The first user is the player, so his victory has to come back as battleResult 1 and
			// the other's as 2.
			Json result = Json::Object().Set("winUserID", users[wins ? 0 : 1]["userID"]).Set("surplusHP", left);
			Json report = Json::Object().Set("battleData", Json::Object().Set("battleResult", result));
			// The report goes out three times, and so does End below. The test that checks the
			// score after each fight would notice if one counted more than once.
			for (int i = 0; i < 3; i++) Ask(Result, report);
			EXPECT_TRUE(Hear(2007, 1));
			EXPECT_EQ(last["battleResult"].Int(), wins ? 1 : 2);
			Later(8 * Minute);
			Ask(5007);
			EXPECT_EQ(heard.back(), 2007) << "he still watches the fight";
		}
		for (int i = 0; i < 3; i++) Ask(End);
		return hasFoe;
	}
};

TEST_F(SummitEvening, ThreeBattlesAreFoughtOnTheScreen) {
	GoTo(At(2, 19, 59));
	GoTo(At(2, 20));
	EXPECT_THAT(heard, ElementsAre(2000, 2001));
	int score = 100;
	for (bool wins : {true, false, true}) {
		bool hadFoe = Fight(wins);
		// A win or a round without a foe adds 20, a loss takes 10. With a foe each time the score
		// goes from 100 to 120, 110 and 130.
		score += wins || !hadFoe ? 20 : -10;
		EXPECT_EQ(last["score"].Int(), score);
		Later(13);
	}
	EXPECT_TRUE(Hear(2008, 2));
	Json info = Ask(Info)["matchInfo"];
	EXPECT_EQ(info["peakPVPInfo"]["ms"].Int(), 3);
	EXPECT_EQ(info["peakPVPInfo"]["state"].Int(), 5) << "nothing more to wait for";
	EXPECT_EQ(info["userMatchInfo"]["matchScore"].Int(), score);
	EXPECT_EQ(info["userMatchInfo"]["eliminate"].Int(), 0);
	EXPECT_EQ(info["enrollUserInfo"]["currentBattleTeamID"].Int(), -1);
}

TEST_F(SummitEvening, WhoIsCutOffBeforeHisFightBeginsItWhenHeIsBack) {
	GoTo(At(2, 20));
	ASSERT_TRUE(Hear(2002, 30));
	Ask(Confirm);
	ASSERT_TRUE(Hear(2003, 2));
	Ask(LineUp, Json::Object().Set("readyData", Json::Object().Set("petList", Json::Array())));
	ASSERT_TRUE(Hear(2004, 4));
	// Forgets the earlier 2004, so that the one awaited below has to be a new push.
	heard.clear();
	Ask(End);
	Ask(Confirm);
	EXPECT_TRUE(Hear(2004, 1));
}

TEST_F(SummitEvening, WhoGoesAwayLosesAndIsNotWaitedForLong) {
	GoTo(At(2, 20));
	GoTo(At(2, 23));
	// Three losses lead from 100 to 70. A bye gives 20 instead of -10, which is 30 more, so 70,
	// 100 and 130 all leave 10.
	EXPECT_EQ(Ask(Info)["matchInfo"]["userMatchInfo"]["matchScore"].Int() % 30, 70 % 30) << "three losses, or a bye";
	EXPECT_EQ(Cup()["state"].Int(), 5);
	GoTo(At(8, 0));
	ExpectEachRankOnce();
}

TEST_F(SummitEvening, WhoWithdrawsHearsNothingMoreAndTheOthersGoOn) {
	GoTo(At(2, 20));
	EXPECT_TRUE(Hear(2002, 30));
	EXPECT_EQ(CodeOf(Ask(Quit)), "10000");
	// What came before he quit doesn't count; in the half hour after it nothing may come.
	heard.clear();
	GoTo(At(2, 20, 30));
	EXPECT_TRUE(heard.empty());
	EXPECT_EQ(Ask(Info)["matchInfo"]["userMatchInfo"]["rank"].Int(), 99);
	GoTo(At(7, 9));
	ExpectEachRankOnce();
}

TEST_F(SummitEvening, HoweverOftenHeIsCutOffTheCupGoesOn) {
	std::mt19937 chance(11);
	// Gives 0 to below - 1. The generator's numbers are laid down by the standard, those of the
	// library's distributions are not, so a fixed seed repeats the same run everywhere.
	auto roll = [&](int below) { return int(chance() % unsigned(below)); };
	int battles = 0;
	// Whatever he asks comes at the wrong time as often as at the right one.
	auto play = [&] {
		const Json users = Ask(Foe)["userList"];
		// Without two users there is no fight to line up for, and he can only confirm.
		if (users.Size() != 2) return (void)Ask(Confirm);
		Ask(LineUp, Json::Object().Set("readyData", Json::Object().Set("petList", Json::Array()).Set("combat", 0)));
		Json left = Json::Object().Set(users[0]["userID"].AsText(), 9).Set(users[1]["userID"].AsText(), 0);
		Json result = Json::Object().Set("winUserID", users[size_t(roll(4) == 0)]["userID"]).Set("surplusHP", left);
		Ask(Result, Json::Object().Set("battleData", Json::Object().Set("battleResult", result)));
		// Counts only an End that was accepted, so that the check after the loops proves that
		// fights really took place.
		battles += CodeOf(Ask(End)) == "10000";
	};
	for (int week = 0; week < 2; week++) {
		for (int evening = 2; evening <= 5; evening++) {
			GoTo(At(7 * week + evening, 19, 55));
			if (roll(6)) Ask(Prepare);
			GoTo(At(7 * week + evening, 20));
			for (int step = 0; step < 30; step++) {
				// Of 30 kinds, 0 restarts the game, 1 to 3 cut the connection for up to 39
				// seconds, and the rest play on.
				int kind = roll(30);
				if (kind == 0) {
					game.Restart();
					Online::LogIn(game);
				} else if (kind < 4) {
					GameServerService::CloseClient();
					Later(roll(40));
				} else {
					play();
				}
				Later(roll(9));
			}
		}
		// Tuesday of the week after: the cup just played must be over, and he enters the next one,
		// which the second turn of the loop plays.
		GoTo(At(7 * week + 8, 12));
		EXPECT_EQ(Cup()["previousStage"][0]["state"].Int(), 6);
		EXPECT_EQ(CodeOf(Ask(Enter)), "10000");
	}
	EXPECT_GT(battles, 10);
	ExpectEachRankOnce();
}

TEST_F(Summit, WhateverTheDateDoesEachRankIsGivenOnceAndEachRewardOnce) {
	std::mt19937 chance(5);
	auto roll = [&](int below) { return int(chance() % unsigned(below)); };
	Online::Do("score 102 0 60");
	std::map<int, int> rewarded; ///< the level of each match
	for (int step = 0; step < 60; step++) {
		// Mostly some hours on, sometimes weeks, sometimes back.
		int kind = roll(12);
		// One step in twelve goes up to 29 days ahead and one up to 9 days back; the others go up
		// to 19 hours on. Up to 59 minutes are added to each.
		Later((kind == 0 ? roll(30) * 24 : kind == 1 ? -roll(10) * 24 : roll(20)) * Hour + roll(60) * Minute);
		if (roll(15) == 0) {
			game.Restart();
			Online::LogIn(game);
		}
		// Enter stands here three times and Prepare twice, so that he is in a cup more often.
		constexpr int Asked[] = {Enter, Prepare, Confirm, LineUp, End, Quit, Enter, Prepare, Enter};
		Ask(Asked[roll(std::size(Asked))], Json::Object().Set("readyData", Json::Object()));
		const Json cup = Cup();
		for (const Json &reward : cup["rewards"].Elements()) {
			int match = reward["matchID"].Int();
			Json ids = Json::Array().Add(match);
			Json list = Json::Array().Add(Json::Object().Set("matchType", 100000).Set("matchIDList", ids));
			auto claim = [&](Callback done) { ServicesDataMethod::GetRewardList(list, done); };
			EXPECT_TRUE(Online::Await(claim, 20).value_or(Json()).Has("rewardList")) << "step " << step;
			int level = reward["level"].Int();
			// insert leaves an entry that exists alone, so before holds the level claimed earlier.
			// After level 3 the same match may bring level 2, but not 3 again.
			auto [before, isFirst] = rewarded.insert({match, level});
			EXPECT_TRUE(isFirst || level < before->second) << match << ": only when it has ended better after all";
			before->second = level;
		}
	}
	ExpectEachRankOnce();
	EXPECT_FALSE(rewarded.empty());
}

} // namespace
