/*
 * Plays the weekly cup through a logged-in client. The tests move the clocks to a day and hour of
 * the schedule, enter the screen, tap, and push or spoil what the service sends. Then they read
 * the result from PeakPVP::Instance, the saved PeakPVPData and the panels that are open. The
 * fixtures build on Tournament: one has entered the cup and stands five minutes before the first
 * evening, one sets up fights, one takes pictures of the screens. The hour has to be set before
 * the screen is entered where a test depends on the stage, since the client takes its state from
 * there.
 */
#include "engine/net/Network.h"
#include "engine/scene/Clock.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/BackpackModule.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/tournament/ExternePeakPVPBaseInfo.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/PeakPVPData.h"
#include "game/modes/tournament/PeakPVPEntry.h"
#include "game/modes/tournament/PeakPVPFightDataCompression.h"
#include "game/modes/tournament/PeakPVPPanel.h"
#include "game/modes/tournament/screens/PeakPVPCanvas.h"
#include "game/modes/tournament/screens/PeakPVPRankRewardPanel.h"
#include "game/modes/tournament/screens/PeakPVPSettlePanel.h"
#include "game/modes/tournament/screens/PeakPVPSquarePanel.h"
#include "game/net/socket/GameServerService.h"
#include "game/net/socket/NetworkRequestManager.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/entry/EntryNotices.h"
#include "tests/game/net/LoggedIn.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Veteran.h"

#include <gmock/gmock.h>

#include <random>

using namespace PeakPVP;
using State = PeakPVPBaseInfo::State;

namespace {

// Mixes the forms an answer may have: numbers as text, a pet listed twice, a list packed into a
// string, and a rank of -1 among real ones.
Json Info() {
	return Json::Parse(R"({"version": "3", "state": 5, "stage": 61, "ms": 3, "tms": 4, "enrollUserCount": 99,
		"minClientVersion": "073000", "allowedUsedPets": [11002, "11002", 11003], "previousStage":
		"[{\"stage\": 60, \"matchID\": 2931, \"state\": 6}]", "historyRank": [{"matchID": 1, "stage": 58, "rank": 5},
		{"matchID": 2, "stage": 59, "rank": -1}, {"matchID": 3, "stage": 60, "rank": 3}]})")
	    .value();
}

class Tournament : public LoggedIn {
protected:
	void SetUp() override {
		game.Begin("boss-hunter");
		Online::LogIn(game, 100);
		PeakPVPData::Instance->isFirstEnroll = false;
	}
	static auto &Client() { return *::PeakPVP::PeakPVP::Instance; }
	/// The player's clock shows that hour; 1 is Monday.
	static void GoTo(int day, int hour, int minute = 0) {
		// Goes forward, or stays on the same day: from Wednesday to Monday it is (1 - 3 + 7) % 7 =
		// 5 days. Adding 7 keeps the remainder from being negative.
		int ahead = (day - TimeFormat::GetNowWeeks() + 7) % 7;
		Later(StageClock::Until(hour, minute, 0, ahead));
		// The server's time follows the player's clock, so that code going by either of them sees
		// the same moment of the schedule.
		TimeSystem::Me().SetServerTime(TimeSystem::Date() * 1000);
	}
	void EnterScreen() {
		PeakPVPPanel::Enter();
		// Waits for a button inside the panel, so the content is there when a test goes on.
		Do("until PeakPVPPanel/Content/Ret 20");
	}
	// The content is put into the object as it stands, right after eventType, so it must be empty
	// or begin with a comma.
	static void Push(int event, const std::string &content) {
		Online::Do("push onEvent {\"eventType\": " + AsText(event) + content + "}");
	}
};

TEST_F(Tournament, RanksOfEarlierCupsAreKeptForOneVersion) {
	auto &saved = *PeakPVPData::Instance;
	// These ranks belong to an earlier version. Init with version 3 drops them and takes the best
	// of the new list, where the smallest number wins and -1 does not count: 3 out of 5, -1 and 3.
	saved.historyHighestRank = 1;
	saved.historyRank["12"] = 1;
	PeakPVPBaseInfo cup;
	cup.Init(Info());
	EXPECT_EQ(saved.historyHighestRank, 3);
	EXPECT_FALSE(saved.historyRank.Find("12"));
	EXPECT_EQ(saved.historyRank["60"], 3);
	EXPECT_EQ(cup.allowedUsedPets, (std::vector{11002, 11003}));
	ASSERT_EQ(cup.previousStage.size(), 1u);
	// This answer lacks most fields. Neither its state nor its version may remain after the throw,
	// so both are compared with those of the first answer.
	EXPECT_ANY_THROW(cup.Init(Json::Parse(R"({"version": 4, "state": 1})").value()));
	EXPECT_EQ(cup.state, State::Between) << "what came is taken whole or not at all";
	EXPECT_EQ(saved.version, 3);
}

TEST_F(Tournament, TheClockKnowsWhenTheStageIsDueToChange) {
	// Most rows come in pairs, the last minute before a change and the first minute of it; day 0
	// is Sunday. The same hour can count on one day and not on another: a closed stage is due on
	// Wednesday at 19:50 but not on Sunday at 19:55. Late rows such as battles on Thursday stand
	// for a clock that ran on past the change.
	struct {
		int state, day, hour, minute;
		bool isDue;
	} moments[] = {{State::BeforeEntry, 1, 7, 59, false},  {State::BeforeEntry, 1, 8, 0, true},
	               {State::Entry, 2, 23, 59, false},       {State::Entry, 3, 0, 0, true},
	               {State::Closed, 3, 19, 49, false},      {State::Closed, 3, 19, 50, true},
	               {State::Closed, 0, 19, 55, false},      {State::Between, 0, 19, 55, false},
	               {State::Preparation, 6, 19, 59, false}, {State::Preparation, 6, 20, 0, true},
	               {State::Battles, 6, 20, 30, false},     {State::Battles, 4, 19, 50, true},
	               {State::Over, 0, 23, 59, false},        {State::Over, 6, 20, 5, false},
	               {State::Over, 1, 0, 0, true},           {State::Over, 5, 12, 0, true},
	               {State::Between, 1, 9, 0, true}};
	for (auto [state, day, hour, minute, isDue] : moments) {
		GoTo(day, hour, minute);
		EXPECT_EQ(StageClock::IsDue(state), isDue) << state << ": " << day << ' ' << hour << ':' << minute;
	}
}

TEST_F(Tournament, TheBoardAtHomeKnowsOfDaysThatTheDeviceSlept) {
	GoTo(3, 19, 55);
	game.Pass(3);
	std::string startsSoon = ExternePeakPVPBaseInfo::GetStateInfo();
	EXPECT_NE(startsSoon, "");
	// Tuesday comes after Wednesday here, so this is six days later. The screen is not entered in
	// between, and the board has to notice by itself.
	GoTo(2, 12);
	game.Pass(3);
	EXPECT_NE(ExternePeakPVPBaseInfo::GetStateInfo(), startsSoon);
}

TEST_F(Tournament, AnEveningMayPassWhileTheDeviceSleeps) {
	GoTo(3, 19, 30);
	EnterScreen();
	EXPECT_EQ(Client().peakPVPBaseInfo.state, State::Closed);
	// From 19:30 to 20:15, past both 19:50, when the closed stage ends, and 20:00, when the
	// battles begin. A player who did not enter ends up between evenings.
	Do("later 45m");
	game.Pass(2);
	EXPECT_EQ(Client().peakPVPBaseInfo.state, State::Between);
}

TEST_F(Tournament, WhoWasRefusedMayEnterAsSoonAsHeHasWonInTheArena) {
	GoTo(2, 12);
	EnterScreen();
	// A rank of -1 is what the client holds for someone who was refused.
	EXPECT_EQ(Client().myPeakPVPInfo.highestRank, -1);
	LoadPanel::ClearPanel();
	PlayerData::GetHero()->ProjectionDataDic["53"] = "2_0";
	auto data = std::make_shared<NewFightData>(PVPModule::GetFightData(PetProjectionType::PVP挑战));
	auto opponent =
	    Online::Await([&](auto done) { ServicesDataMethod::GetOpponent(PVPModule::GetOpponentList(*data), done); });
	NewFightData his;
	PVPModule::AnalysisSquareData(NewFightType::野王争霸赛_PVP挑战, his, opponent.value_or(Json()));
	FightSimulation(data, NewFightType::野王争霸赛_PVP挑战).Run(); // against nobody
	game.Pass(1);
	LoadPanel::ClearPanel();
	// Entered a second time, because the client still holds the refusal from the first visit.
	EnterScreen();
	EXPECT_GT(Client().myPeakPVPInfo.highestRank, 0);
}

TEST_F(Tournament, ARewardIsThePlayersWithTheAnswerAndOnlyOnce) {
	Online::Do("score 102 0 60");
	GoTo(2, 12);
	EnterScreen();
	Do("tap PeakPVPPanel/Content/RightButton/MyMatch");
	game.Pass(0.5);
	Do("tap SmallHintPanel/True");
	LoadPanel::ClearPanel();
	// Six days after the entry on Tuesday, when that cup is over.
	GoTo(1, 9);
	int coins = 0;
	// The first visit brings the reward panel and the coins. The second must bring neither, so the
	// number held is compared with that of the first.
	for (bool isFirst : {true, false}) {
		EnterScreen();
		game.Pass(1);
		EXPECT_EQ(IsOpen("PeakPVPRankRewardPanel"), isFirst);
		// The type comes first here and the ID second.
		int held = BackpackModule::GetPropNum(505, 16014);
		EXPECT_GE(held, 100) << "a beginner's week";
		if (!isFirst) EXPECT_EQ(held, coins);
		coins = held;
		LoadPanel::ClearPanel();
	}
}

/// Ready for the first evening, which is about to begin.
class TournamentEvening : public Tournament {
protected:
	// The order follows the schedule: entering is possible on Tuesday, getting ready from 19:50 on
	// Wednesday. The screen comes last, so it starts with both already done.
	void SetUp() override {
		using namespace NetServices;
		Tournament::SetUp();
		auto &requests = *NetworkRequestManager::Instance;
		// Takes a pointer to a member, since entering and getting ready have the same parameters.
		// If no answer comes in time, an empty Json is checked in its place and the expectation
		// fails.
		auto ask = [&](auto request) {
			auto answer = Online::Await([&](Callback done) { (requests.*request)(MatchType::peakPVP, done, 3); }, 20);
			EXPECT_EQ(CodeOf(answer.value_or(Json())), "10000");
		};
		Online::Do("score 102 0 60");
		GoTo(2, 12);
		ask(&NetworkRequestManager::EnrollCompetition);
		GoTo(3, 19, 55);
		ask(&NetworkRequestManager::Prepare);
		EnterScreen();
	}
};

TEST_F(TournamentEvening, AnotherAccountHasNotEntered) {
	LoadPanel::ClearPanel();
	ASSERT_TRUE(Client().enrollInfo.isEnroll);
	// The game is not started anew, so what the client kept of the first account has to give way
	// at the login.
	Online::LogIn(game, 100, "ben");
	EXPECT_FALSE(Client().enrollInfo.isEnroll || Client().enrollInfo.isPreparation);
}

TEST_F(TournamentEvening, GoesOnWhileTheWindowIsOutOfSight) {
	EXPECT_FALSE(EntryNotices::MayWait());
	// From 19:55 to half a minute past eight, when the battles are on. The next five minutes lead
	// past the end of the evening.
	game.Pass(5.5 * 60);
	EXPECT_FALSE(EntryNotices::MayWait()) << "the battles have begun";
	game.Pass(5 * 60);
	EXPECT_GT(Client().myPeakPVPInfo.matchScore, 100);
	EXPECT_TRUE(EntryNotices::MayWait()) << "the evening is over";
}

TEST_F(TournamentEvening, WhoIsElsewhereAtEightIsOut) {
	constexpr int WasAway = 3330;
	// The player is ready, but has left the screen when the clock reaches eight.
	LoadPanel::ClearPanel();
	GoTo(3, 20);
	game.Pass(3);
	EXPECT_EQ(Read("SmallHintPanel/Desc"), Word(WasAway));
	EXPECT_EQ(Client().myPeakPVPInfo.rank, 99);
	EXPECT_FALSE(IsOpen("PeakPVPSquarePanel"));
}

/// The screen's own button is off by then.
TEST_F(TournamentEvening, WhoIsNotReadyAfterAllCanBeSoAgain) {
	// SetUp leaves the player ready, so the first call takes that back and the second restores it.
	// The button can be used just while he is not ready.
	for (bool isReady : {false, true}) {
		game.Pass(0.5);
		PeakPVPEntry::OnClickMyMatch();
		game.Pass(0.5);
		EXPECT_EQ(Client().enrollInfo.isPreparation, isReady);
		EXPECT_EQ(Canvas::Node()->At("PeakPVPPanel/Content/RightButton/MyMatch")->Get<Button>()->usable, !isReady);
	}
}

TEST_F(TournamentEvening, AServiceThatFailsForAWhileCostsNoBattle) {
	// One command spoils one answer, so as many are queued as there are attempts to fail.
	auto fail = [](int times) {
		for (; times > 0; times--) Online::Do("spoil match.matchHandler.allRequest code 500");
	};
	GoTo(3, 20);
	Do("until PeakPVPSquarePanel 300");
	game.Pass(1);
	fail(4); // so it goes to the service once more
	Do("tap PeakPVPSquarePanel/FightBtn");
	Do("until PeakPVPPreheatPanel 90");
	fail(5); // the result of the battle, too
	Do("until PeakPVPSettlePanel 600");
	// Two checks, because having a result is not enough: values from 2 on also stand for battles
	// that were not fought.
	EXPECT_NE(Client().battleData.roundResult_BattleResult, PeakPVPBattleData::NoResult);
	EXPECT_LT(Client().battleData.roundResult_BattleResult, 2) << "it was fought";
}

TEST_F(TournamentEvening, ALostConnectionTakesNobodyOut) {
	// The connection is lost twice, once before eight and once on the square. Both are counted and
	// the player stays in, as 2 is below the limit.
	NetServices::GameServerService::CloseClient();
	GoTo(3, 20);
	Do("until PeakPVPAwaitPanel 5");
	Do("until PeakPVPSquarePanel 300");
	NetServices::GameServerService::CloseClient();
	game.Pass(15);
	EXPECT_EQ(Client().disconnectObject.disconnectCount, 2);
	EXPECT_TRUE(IsOpen("PeakPVPSquarePanel"));
}

TEST_F(TournamentEvening, TheTenthLostConnectionEndsIt) {
	constexpr int ConnectionIsBad = 3321;
	GoTo(3, 20);
	game.Pass(2);
	// The panel is checked before each loss, so the test also fails if an earlier one than the
	// last already ends the evening.
	for (int loss = 1; loss <= DisconnectObject::maxDisconnectCount; loss++) {
		EXPECT_TRUE(IsOpen("PeakPVPPanel")) << loss;
		NetServices::GameServerService::CloseClient();
		game.Pass(2);
		EXPECT_EQ(Client().disconnectObject.disconnectCount, loss);
	}
	EXPECT_FALSE(IsOpen("PeakPVPPanel"));
	EXPECT_EQ(Read("SmallHintPanel/Desc"), Word(ConnectionIsBad));
}

TEST_F(Tournament, WhateverIsPushedThereIsAWayOut) {
	// A fixed seed, so a round that fails can be repeated.
	std::mt19937 chance(3);
	auto roll = [&](int below) { return int(chance() % unsigned(below)); };
	// From no content at all to fields of the wrong type and battleData that is broken Json, then
	// two proper results. They follow the form that Push expects.
	const char *Contents[] = {
	    "",
	    R"(, "content": {})",
	    R"(, "content": {"time": 3, "state": 4, "ms": 4, "rank": 7, "battle": true, "type": "battleTeam"})",
	    R"(, "content": {"time": "x", "battleUserList": [{"userID": 5}], "playFight": true, "battleData": "{"})",
	    R"(, "content": {"roundResult": 1, "battleResult": 1, "score": 120, "scoreModify": 20})",
	    R"(, "content": {"roundResult": 2, "battleResult": 2, "score": 90, "scoreModify": -10})"};
	GoTo(4, 12);
	for (int round = 0; round < 12; round++) {
		EnterScreen();
		for (int i = 0; i < 8; i++) {
			// Events 2000 to 2012, with a pause of 0 to 2 seconds. With a pause of 0 the next push
			// comes before the game has moved on.
			Push(2000 + roll(13), Contents[roll(int(std::size(Contents)))]);
			game.Pass(roll(3));
		}
		// What can be answered is answered; the rest ends by itself.
		for (int i = 0; i < 60 && LoadPanel::ExistenceOtherPanel("PeakPVPPanel"); i++) {
			// Tapped through hand and not through Do, as some of these buttons are usually missing
			// and that is no failure here.
			for (const char *button : {"SmallHintPanel/True", "LoadingPanel", "PeakPVPSquarePanel/Ret"})
				hand.Do(Format("tap {0}", button));
			game.Pass(2);
		}
		// A panel still open after up to 60 turns is one that the player could not have left.
		for (const char *panel : {"PeakPVPAwaitPanel", "PeakPVPStartPanel", "PeakPVPSettlePanel", "PeakPVPPreheatPanel",
		                          "PeakPVPSquarePanel", "LoadingPanel"})
			EXPECT_FALSE(IsOpen(panel)) << panel << ' ' << round;
		LoadPanel::ClearPanel();
	}
}

TEST_F(Tournament, AnEmptyScreenClosesWhateverBecomesOfItsNotice) {
	// In maintenance the screen opens without content, together with a notice whose confirmation
	// is to close it.
	Client().inMaintain = true;
	PeakPVPPanel::Enter();
	game.Pass(0.5);
	EXPECT_TRUE(IsOpen("SmallHintPanel") && IsOpen("PeakPVPPanel"));
	Notice("A push says something else.");
	game.Pass(0.5);
	EXPECT_TRUE(IsOpen("PeakPVPPanel"));
	// There are two notices by now and both are confirmed. The screen must close although the
	// second came over the one it was waiting for.
	for (int notices = 0; notices < 2; notices++) {
		Do("tap SmallHintPanel/True");
		game.Pass(0.6);
	}
	EXPECT_FALSE(IsOpen("PeakPVPPanel") || IsOpen("SmallHintPanel"));
}

/// Up to five companions against the same ones, or against some that nobody can hurt.
class TournamentFight : public Tournament {
protected:
	// The player comes first, with no line-up of his own in the entry; the given one goes to user
	// 7.
	static Json Users(const Json &opponent) {
		Json users = Json::Array();
		users.Add(Json::Object().Set("userID", Login().userID).Set("battleArrayData", Json::Object()));
		return users.Add(Json::Object().Set("userID", 7).Set("battleArrayData", opponent));
	}
	/// What the service gets to know of it.
	static Json Fight(const Json &opponent) {
		// Init_IntoBattle has to come before Fight, which needs the opponent from it. The second
		// that passes lets the report arrive in battleData, of which a copy is returned.
		Client().battleData.Init_IntoBattle(Json::Object().Set("battle", true).Set("battleUserList", Users(opponent)));
		EXPECT_TRUE(Client().battleData.Fight());
		Game::Pass(1);
		return *Client().battleData.battleData;
	}
	// Gives a plain word when no fight panel is open, so a comparison fails instead of reading
	// through null.
	static std::string Shown() { return NewFightPanel::Me ? NewFightPanel::Me->fight->FightProcessToText() : "none"; }
	// Replaces the whole house of the player, so what he had before is gone for the rest of the
	// test.
	static void LineUp(std::initializer_list<int> species) {
		auto &house = PlayerData::GetPetHouse();
		house.clear();
		for (int id : species) {
			house.push_back(PetData::CreatPet(id));
			// The place in the line-up is the index of the pet just added: "0_0" for the first,
			// "1_0" for the second.
			house.back()->ProjectionDataDic[KeyOf(PetProjectionType::巅峰对决)] = Format("{0}_0", house.size() - 1);
		}
	}
};

TEST_F(TournamentFight, IsReplayedAsTheOpponentWorkedItOut) {
	LineUp({11002, 11004});
	EnterScreen();
	Json lineUp = PeakPVPBattleData::GetBattleFormation(), report = Fight(lineUp);
	// Read before the panel is closed, as the text comes from the fight in that panel.
	std::string fought = Shown();
	EXPECT_GT(report["fightData"].Size(), 0u);
	LoadPanel::ClosePanel("NewFightPanel");
	game.Pass(0.1);
	// The report travels as text inside the push, hence Write.
	Json content = Json::Object().Set("playFight", true).Set("battleData", report.Write());
	Push(2005, ", \"content\": " + content.Set("battleUserList", Users(lineUp)).Write());
	game.Pass(3);
	ASSERT_TRUE(NewFightPanel::Me);
	EXPECT_TRUE(NewFightPanel::Me->IsFromDocument());
	// Compared as a truth value, so a failure does not print two whole fights.
	EXPECT_TRUE(Shown() == fought);
}

TEST_F(TournamentFight, FitsIntoAFrameHoweverLongItLasts) {
	// 4 << 20 is 4194304 bytes. The report has to stay below half of that, 2097152.
	constexpr size_t LongestFrame = 4 << 20;
	LineUp({11002, 11003, 11004, 10030, 11020});
	Json lineUp = PeakPVPBattleData::GetBattleFormation(), tough = Json::Array();
	for (const Json &pet : lineUp["petList"].Elements()) {
		// Works on copies, so the formation keeps its values until the tough list replaces them.
		Json attributes = pet["attribute"];
		tough.Add(Json(pet).Set("attribute", attributes.Set("1", "100000000").Set("4", "1")));
	}
	Json report = Fight(lineUp.Set("petList", tough));
	// Makes sure that the fight was a long one; after a short one the size would prove nothing.
	EXPECT_GE(report["battleResult"]["round"].Int(), 30);
	EXPECT_LT(report.Write().size(), LongestFrame / 2);
}

TEST(TournamentKeys, AreShortenedAndGivenBack) {
	Json json = Json::Parse(R"([{"aaaaaaaaa":{"qqqqqqqqqq":"qqqqqqqqqq"}}])").value();
	Json shortened = PeakPVPFightDataCompression(json).CompressJson();
	// Long keys shrink to their letter between underscores. The value stays whole although it
	// reads the same as one of the keys.
	EXPECT_EQ(shortened.Write(), R"([{"_a_":{"_q_":"qqqqqqqqqq"}}])");
	SimplePeakPVPFightDataCompression simple(json);
	// With an empty keyReplaceDic the simple form changes nothing, and later it shortens just the
	// keys named there.
	EXPECT_EQ(simple.CompressJson().Write(), json.Write());
	simple.keyReplaceDic["aaaaaaaaa"] = "fd";
	EXPECT_EQ(simple.CompressJson().Write(), R"([{"fd":{"qqqqqqqqqq":"qqqqqqqqqq"}}])");
	SimplePeakPVPFightDataCompression back(simple.CompressJson());
	// The shortened Json does not carry its dictionary, so whoever reads it needs the same one.
	back.keyReplaceDic = simple.keyReplaceDic;
	EXPECT_EQ(back.Decompression().Write(), json.Write());
}

TEST_F(Tournament, RewardsOfSeveralCupsAreSeenPageByPage) {
	GoTo(4, 12);
	EnterScreen();
	for (const char *step :
	     {"tap PeakPVPPanel/Content/RightButton/UserList", "tap PeakPVPUserListPanel/Ret",
	      "tap PeakPVPPanel/Content/RightButton/RankList", "tap [PeakPVPRankListPanel/Content/Tag/Viewport/Content/*]",
	      "tap PeakPVPRankListPanel/Content/Ret"})
		Do(step);
	// Without earlier cups there is nothing to rank, and the list shows a text in place of rows.
	Client().peakPVPBaseInfo.previousStage.clear();
	Do("tap PeakPVPPanel/Content/RightButton/RankList");
	EXPECT_EQ(Read("PeakPVPRankListPanel/Content/List/Null"), Word(3271));
	Do("tap PeakPVPRankListPanel/Content/Ret");
	// Two cups, so there is a page to turn to. Button comes last and leaves the panel closed.
	Open<PeakPVPRankRewardPanel>()->Init({{60, 12, {}}, {59, 3, {}}});
	for (const char *step : {"Next", "Left", "Right", "Button"}) Do(Format("tap PeakPVPRankRewardPanel/{0}", step));
	EXPECT_FALSE(IsOpen("PeakPVPRankRewardPanel"));
}

TEST_F(Tournament, ARankingThatCannotBeHadDoesNotShowThatOfAnotherCup) {
	constexpr int NoAnswer = 3277;
	GoTo(4, 12);
	EnterScreen();
	Do("tap PeakPVPPanel/Content/RightButton/RankList");
	// Waits for a row of the first cup, for without one there would be nothing that could wrongly
	// stay.
	Do("until [PeakPVPRankListPanel/Content/List/Scroll View/Viewport/Content/1]");
	// Rankings are kept by match. Without emptying them the next tap could be answered from there
	// and would not meet the failure set up below.
	PlayerData::Me->rankListByMatchIDDic.Clear();
	Online::Do("spoil /match/getRankListByMatchID code 500");
	Do("tap [PeakPVPRankListPanel/Content/Tag/Viewport/Content/*]");
	Do("gone [PeakPVPRankListPanel/Content/List/Scroll View/Viewport/Content/1]");
	EXPECT_EQ(Read("PeakPVPRankListPanel/Content/MyRank"), "");
	EXPECT_EQ(Read("PeakPVPRankListPanel/Content/List/Null"), Word(NoAnswer));
}

TEST_F(Tournament, NothingCoversTheScreenOnceTheNetworkIsBack) {
	EnterScreen();
	Network::Pretend(false);
	game.Pass(1);
	EXPECT_TRUE(IsOpen("LoadingPanel"));
	// Nobody taps anything: the cover has to go by itself within three seconds.
	Network::Pretend(true);
	game.Pass(3);
	EXPECT_FALSE(IsOpen("LoadingPanel"));
}

/// Every screen of the tournament, in Chinese and in English.
class TournamentGallery : public Tournament, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		Tournament::SetUp();
		// The parameter picks the language of the screen, so each test of this fixture runs once
		// per language.
		UseScreen(1024, 768, GetParam());
		BecomeVeteran();
		GoTo(4, 12);
		EnterScreen();
		// The visit filled the client with data. The panel itself goes, since Look opens the
		// exhibits one after another.
		LoadPanel::ClearPanel();
		// The player's own ID is put in as a number, so that one of the two users is recognised as
		// him.
		std::string users = R"({"battle": true, "round": 1, "needRound": 1, "battleUserList": [{"userID": )" +
		                    Login().userID + R"(, "nickname": "Ann", "score": 120, "battleArrayData": {"combat": 1474}},
			{"userID": 7, "nickname": "Bert", "head": 2, "score": 120, "battleArrayData": {"combat": 1569}}]})";
		Client().battleData.Init_IntoBattle(Json::Parse(users).value());
	}
	void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) {
			// The parameter is part of the name, so the pictures of one language do not replace
			// those of the other.
			LookAt(exhibit, Format("tournament-{0}-{1}", exhibit.name, GetParam()));
			LoadPanel::ClearPanel();
		}
	}
};
// 0 is Chinese and 2 is English.
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, TournamentGallery, testing::Values(0, 2));

TEST_P(TournamentGallery, OfTheWeek) {
	Look({
	    {"PeakPVPPanel", "main", [] { (*PeakPVPPanel::Instance)->Init({}); }, 1.5},
	    {"PeakPVPRankListPanel", "ranks", [] {}, 1},
	    {"PeakPVPUserListPanel", "who-is-in", [] {}, 1},
	    {"PeakPVPRankRewardPanel", "reward",
	     [] {
		     auto item = std::make_shared<PropInfo>(PropInfo{.ID = 16014, .Type = 505, .Num = 400});
		     PeakPVPRankRewardPanel::Me->Init({{60, 12, {item}}, {59, 3, {item}}});
	     }},
	});
}

TEST_P(TournamentGallery, OfABattle) {
	// It is Thursday noon and no evening is on, so the entry, the state and the countdown are set
	// by hand.
	Client().enrollInfo.isEnroll = Client().enrollInfo.isPreparation = true;
	Client().peakPVPBaseInfo.state = State::Battles;
	Client().peakPVPBaseInfo.intoBattleCountDown = 45;
	// Has to be there before the settle panel opens: a battle lost, with the score down by 10 to
	// 90. The panel's own Init gets an empty fight.
	Client().battleData.Init_BattleResult(
	    Json::Parse(R"({"score": 90, "scoreModify": -10, "battleResult": 2, "roundResult": 1})").value());
	Look({
	    {"PeakPVPStartPanel", "start", [] {}},
	    {"PeakPVPAwaitPanel", "waiting", [] {}},
	    {"PeakPVPCanvas", "banner", [] { PeakPVPCanvas::SetPreparationCountDown(90); }},
	    {"PeakPVPSquarePanel", "line-up", [] { PeakPVPSquarePanel::Me->Init(); }},
	    {"PeakPVPSettlePanel", "lost", [] { (*PeakPVPSettlePanel::Instance)->Init(std::make_shared<NewFightData>()); }},
	});
}

} // namespace
