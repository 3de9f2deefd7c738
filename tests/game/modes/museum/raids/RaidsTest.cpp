/*
 * Plays raids on a neighbour's museum against the test service and checks what each side holds
 * afterwards. The fixture logs in, opens the player's museum and fetches a neighbour. Tests then
 * build a raid with Won, send it with Report, and compare the answer with Own for the player and
 * Other for the neighbour. Time moves when a test lets it pass or jumps ahead, so answers,
 * protection, loans and daily limits depend on the order of those steps. Answers are often lost,
 * spoiled or delayed, and the game is killed at awkward moments, to show that a raid, payment or
 * reward counts once. Teams and season rewards are tested the same way.
 */
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/attack/RaidSettlement.h"
#include "game/modes/museum/raids/ranks/MuseumRanks.h"
#include "game/modes/museum/raids/teams/MuseumTeamRewardPanel.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/Ranking.h"
#include "game/save/FileSaveData.h"
#include "service/core/State.h"
#include "tests/game/net/LoggedIn.h"

#include <gmock/gmock.h>

using TheMuseum = Museum::Museum;
using Raid = Museum::MuseumCombatProcess;

namespace {

/// A player whose museum is open, and the nearest neighbour.
class Raids : public LoggedIn {
protected:
	// User ID of the museum being raided. SetUp takes the first recommended player; some tests
	// point it at another one, and Won, Visit and Other follow.
	int other = 0;

	// The order matters: logging in comes before the museum is entered, and the recommendation has
	// to arrive while time passes, because Visit needs the ID in it. Tests that want visitors to
	// come by themselves turn "calm" off again.
	void SetUp() override {
		game.Begin("curator");
		Online::LogIn(game, 100);
		Online::Do("calm");
		Enter();
		TheMuseum::GetMuseumRecommendUser([this](const Json &users) { other = users[0]["userID"].Int(); });
		game.Pass(0.2);
		Visit();
	}
	void Enter() {
		TheMuseum::Prepare([] {});
		game.Pass(0.3);
	}
	// Fetches the neighbour as the service has him now. The flag is up just while the request is
	// made and is lowered before any time passes for the answer.
	void Visit() {
		TheMuseum::Instance->needUpdateMuseumInfo = true;
		TheMuseum::GetMuseumOtherUserData(
		    other, [](auto &) {}, false);
		TheMuseum::Instance->needUpdateMuseumInfo = false;
		game.Pass(0.2);
	}
	// Follows the found entry without checking it, so Visit must have brought the data for the
	// present value of other. What it returns is as old as the last visit or report.
	Museum::OtherUserData &Other() const { return **TheMuseum::Instance->museumOtherUserDataDic.Find(other); }
	static Museum::MuseumBaseInfo &Own() { return TheMuseum::Instance->museumBaseInfo; }

	// A finished fight, won with nine stars unless told otherwise; zero stars is a defeat.
	// Reporting one object twice repeats the same raid, whereas a new object from here counts as
	// another raid.
	Raid Won(Raid::AttackType type = Raid::Attack, int stars = 9) const {
		Raid raid;
		raid.userID = other;
		raid.attackType = type;
		raid.totalStar = stars;
		raid.combatFormationDic[1].formationIndex = 1;
		raid.combatDic[1] = 2000;
		return raid;
	}
	/// What the service answers, as the raid's square gets it; null for a refusal, and nothing without an answer.
	std::optional<Json> Report(const Raid &raid, double seconds = 0.3) {
		// Three outcomes have to stay apart: an empty optional means no answer came in time, a
		// null Json inside means a refusal, and anything else is the result. Tests that write
		// Report(...)->IsNull() therefore rely on an answer having come.
		std::optional<Json> answer;
		auto then = [&](const Json &data) { answer = data; };
		// Kinds placed before Steal in the enumeration are reported as intrusions and the others
		// as thefts, so the order of the enumerators decides the request.
		raid.attackType < Raid::Steal ? TheMuseum::ReportIntrusionResult(raid, then, {})
		                              : TheMuseum::ReportMuseumStealResult(raid, then, {});
		game.Pass(seconds);
		return answer;
	}
	std::string ExhibitOf(const Museum::MuseumShowroom &room) const {
		return Museum::MuseumLoan::InstanceID(1, room.ExhibitIn(Museum::MuseumShowroom::Artifact, 1));
	}
};

// The answer to the first report is lost after the service has already settled the raid. Reporting
// the same raid again must bring that settlement, not a second one.
TEST_F(Raids, BothSidesChangeOnceHoweverOftenItIsReported) {
	// Read before the raid, since both the plunder and what remains are reckoned from it. With
	// more than 100 minutes in the machine, the share taken cannot round down to nothing.
	int minutes = Other().museumResourceMachine.resourceMachineList[0].outputTime;
	ASSERT_GT(minutes, 100);
	Raid raid = Won();
	Online::Lose("/match/reportMuseumIntrusionResult");
	EXPECT_FALSE(Report(raid, 122));
	Json data = *Report(raid);
	// Thirty percent, rounded down by integer division: of 137 minutes, 4110 / 100 gives 41 taken,
	// and the next check expects 96 left.
	EXPECT_EQ(data["plunderInfo"]["1_1"].Int(), minutes * 30 / 100);
	EXPECT_EQ(Other().museumResourceMachine.resourceMachineList[0].outputTime, minutes - minutes * 30 / 100);
	// One of six attacks is spent although the raid was reported twice.
	EXPECT_EQ(Own().dayTimes, 5);
	EXPECT_EQ(Own().weekIntegrate, 15);
	EXPECT_TRUE(Other().museumBaseInfo.IsProtectedState());
	EXPECT_EQ(Other().museumIntrusionMark.intrusionMarkDic.size(), 1u);
	EXPECT_EQ(TheMuseum::Instance->museumRecord->intrusionRecordList.size(), 1u);
	// A new raid, unlike the repeated report, meets the protection the first one caused. The
	// refusal costs no attack, so the count stays at five.
	EXPECT_TRUE(Report(Won())->IsNull()) << "protected";
	EXPECT_EQ(Own().dayTimes, 5);
}

TEST_F(Raids, WhoeverComesWhileHeFightsThereTakesNothingFromHim) {
	Raid raid = Won();
	// The second between makes the protection set below younger than the fight, which is what lets
	// the report through. Protection that existed before the fight would refuse it.
	game.Pass(1);
	Service::Change([this](Service::State &state) {
		state.store.Run("UPDATE museum_sides SET protected = ? WHERE user = ?", {state.Now(), other});
	});
	EXPECT_FALSE(Report(raid)->IsNull());
}

// The raid reaches the service, but the game ends before its own side is saved. After the restart
// neither side may keep a trace: attacks, points, protection and mark are all as before.
TEST_F(Raids, AKillBeforeTheGoodsWereSavedUndoesAllOfIt) {
	Json before = Own().dayTimes;
	Online::Do("spoil /match/reportMuseumIntrusionResult lost");
	Report(Won());
	game.Restart();
	Online::LogIn(game);
	Do("resume");
	// Both sides are fetched again after the restart, so the checks below look at what the service
	// holds and not at what the game remembered.
	Enter();
	Visit();
	EXPECT_EQ(Own().dayTimes, 6);
	EXPECT_EQ(Own().weekIntegrate, 0);
	EXPECT_FALSE(Other().museumBaseInfo.IsProtectedState());
	EXPECT_TRUE(Other().museumIntrusionMark.intrusionMarkDic.empty());
	// The neighbour can be raided at once, which would be refused if his protection had outlived
	// the undone raid.
	EXPECT_FALSE(Report(Won())->IsNull());
}

TEST_F(Raids, NobodyLosesPointsThatHeDoesNotHave) {
	// Reports a defeat and returns the points lost as a positive number. The answer carries them
	// as zero or less, and the newest record must show the same figure.
	auto lost = [&] {
		int told = (*Report(Won(Raid::Attack, 0)))["intrusionIntegral"].Int();
		EXPECT_EQ(TheMuseum::Instance->museumRecord->intrusionRecordList.back()->intrusionIntegral, told);
		return -told;
	};
	// He has no points yet, so the defeat takes none instead of pushing him below zero.
	EXPECT_EQ(lost(), 0);
	Do("wait 0.1");
	// Gives him some points to lose. It comes moments after the defeat without being refused, so a
	// raid without stars leaves the neighbour unprotected.
	Report(Won(Raid::Attack, 1));
	Do("later 2h");
	EXPECT_EQ(lost(), 2);
}

// Giving up a raid whose answer was lost must undo it at the service, even if the first attempt to
// cancel fails too.
TEST_F(Raids, OneThatIsGivenUpIsUndoneAsSoonAsTheServiceCanBeReached) {
	Raid raid = Won();
	Online::Lose("/match/reportMuseumIntrusionResult");
	EXPECT_FALSE(Report(raid, 122));
	Visit();
	// Shows that the service did count the raid, so there is something to undo.
	EXPECT_TRUE(Other().museumBaseInfo.IsProtectedState());
	// Spoils one answer to the cancellation, so it has to be kept and sent again. The ninety
	// seconds below leave time for that.
	Online::Do("spoil /pay/cancelUnsettled lost");
	TheMuseum::GiveUpRaid(raid);
	game.Pass(90);
	EXPECT_FALSE(Other().museumBaseInfo.IsProtectedState());
	EXPECT_TRUE(Other().museumIntrusionMark.intrusionMarkDic.empty());
	// The list is part of the save, so a cancellation still under way would outlive the game.
	// Empty means that nothing is left to cancel.
	EXPECT_TRUE(FileSaveData::Me->GSystem.UnsettledRequests.empty());
	EXPECT_FALSE(Report(Won())->IsNull());
	// Six less the one raid just reported; the one given up has cost nothing.
	EXPECT_EQ(Own().dayTimes, 5);
}

// A revenge has a limit of its own and spends one of the day's attacks as well.
TEST_F(Raids, TheDayAllowsSoManyAndOneRevenge) {
	auto &config = TheMuseum::Instance->museumConfig;
	EXPECT_FALSE(Report(Won(Raid::Revenge))->IsNull());
	EXPECT_EQ(Own().revengeTimes, 0);
	Do("later 2h"); // the protection is over
	Do("wait 0.1");
	EXPECT_TRUE(Report(Won(Raid::Revenge))->IsNull());
	EXPECT_EQ(Toast(), Word(3393));
	// Starts one below the limit because the revenge took an attack. With six a day, left runs
	// from 5 to 1, five raids succeed, and the next one is refused. The two hours after each let
	// the neighbour's protection end.
	for (int left = config.dayTimes - 1; left > 0; left--) {
		EXPECT_FALSE(Report(Won())->IsNull()) << left;
		Do("later 2h");
	}
	EXPECT_TRUE(Report(Won())->IsNull());
	EXPECT_EQ(Toast(), Word(3392));
	// Without an attack left he cannot lead, so the invitation leaves him not searching. The list
	// of other players' invitations is fetched along with it, to join one of them.
	TheMuseum::LaunchMuseumTeamRequest(50, 2000, [] {});
	TheMuseum::GetMuseumunTeamRequestList([] {});
	game.Pass(0.3);
	const auto &team = TheMuseum::Instance->museumTeamInfo;
	EXPECT_FALSE(team.isSearch);
	int leader = TheMuseum::Instance->museumTeamRequestInfo.teamRequestDic.begin()->first;
	TheMuseum::AcceptMuseumTeamRequest(leader, TheMuseum::GetIntrusionFormation(), 2000, [] {});
	game.Pass(0.3);
	EXPECT_TRUE(team.hasTeam) << "who follows spends no attack of his own";
	int diamonds = Diamonds();
	TheMuseum::BuyIntrusionTimes({});
	game.Pass(0.3);
	// From none to one: the purchase adds a single attack.
	EXPECT_EQ(Own().dayTimes, 1);
	EXPECT_EQ(diamonds - Online::Diamonds(), config.addTimesDiamonds);
	Do("later 24h");
	Enter();
	// A new day brings back the full number, whatever was spent or bought the day before.
	EXPECT_EQ(Own().dayTimes, config.dayTimes);
}

// The service has taken the diamonds but its answer is held back while the day changes. The attack
// belonged to a day that is over, so the price must come back.
TEST_F(Raids, OneMoreAttackThatIsConfirmedAfterMidnightCostsNothing) {
	int diamonds = Online::Diamonds();
	Online::Do("spoil /match/buyIntrusionTimes late 5");
	TheMuseum::BuyIntrusionTimes({});
	game.Pass(1);
	EXPECT_LT(Online::Diamonds(), diamonds);
	Do("later 24h");
	game.Pass(10);
	EXPECT_EQ(Online::Diamonds(), diamonds);
	// The delayed and then dropped purchase must not leave the waiting screen open over the game.
	EXPECT_FALSE(LoadPanel::PanelIsActive("LoadingPanel"));
}

// Follows one loan through its whole life: a failed theft, a successful one, a refused second one,
// the payment for the time away, and the return.
TEST_F(Raids, ABorrowedExhibitIsAwayForAWhileAndBringsSomething) {
	auto &spoils = TheMuseum::Instance->museumSpoilsInfo;
	Raid raid = Won(Raid::Steal);
	raid.showcaseInstanceID = ExhibitOf(Other().museumShowroom);
	Raid hopeless = raid;
	hopeless.totalStar = 1;
	// A failed theft is still an answer with a code of its own, 20000 against 10000 for success,
	// and not a refusal. It uses up an attempt. Two are left, so the refusal of the third below
	// comes from the loan itself.
	EXPECT_EQ((*Report(hopeless))["__returnCode__"].AsText(), "20000");
	EXPECT_EQ(Own().stealTimes, 2);
	Do("wait 0.1");
	Raid again = Won(Raid::Steal);
	again.showcaseInstanceID = raid.showcaseInstanceID;
	EXPECT_EQ((*Report(again))["__returnCode__"].AsText(), "10000");
	ASSERT_EQ(spoils.spoilsList.size(), 1u);
	EXPECT_EQ(spoils.spoilsList[0]->index, 1);
	EXPECT_GE(spoils.spoilsList[0]->time, 360);
	EXPECT_TRUE(Other().museumStolenInfo.IsSteal(raid.showcaseInstanceID));
	Do("wait 0.1");
	Raid third = Won(Raid::Steal);
	third.showcaseInstanceID = raid.showcaseInstanceID;
	EXPECT_TRUE(Report(third)->IsNull());
	EXPECT_EQ(Toast(), Word(3512)) << "lent already";

	Do("later 130m");
	Json paid;
	// Returns the minutes paid for. The previous answer stays in paid when no new one comes, so a
	// 0 after a 120 proves that the service answered again.
	auto collect = [&] {
		TheMuseum::ReceiveMuseumSpoilsReward([&](const Json &data) { paid = data; });
		game.Pass(0.3);
		return paid["outputTime"].Int();
	};
	// The payment is made but its answer is lost. Collecting once more must bring the same 120
	// minutes, neither forfeited nor paid twice.
	Online::Lose("/match/receiveMuseumSpoilsReward");
	collect();
	game.Pass(122);
	EXPECT_EQ(collect(), 120);
	// 130 minutes less the 120 paid leave 10 for later. The 122 seconds waited add about two more,
	// which the tolerance covers.
	EXPECT_NEAR(spoils.outputTime, 10, 2);
	EXPECT_EQ(collect(), 0);
	// A loan is given back by its owner and its index, the 1 checked when it began.
	TheMuseum::ReturnMuseumExhibits(other, 1, {});
	game.Pass(0.3);
	EXPECT_TRUE(spoils.spoilsList.empty());
}

// The exhibit's ID does not tell two loans apart, so the search needs the owner too: owner 9 finds
// the loan of 360 minutes, not the first one of 60, and owner 7 finds none.
TEST_F(Raids, TheSameExhibitCanBeLentByTwoMuseums) {
	auto loan = [](int index, int owner, int minutes) {
		return Json::Object()
		    .Set("index", index)
		    .Set("userID", owner)
		    .Set("nickName", "")
		    .Set("ID", "1_710210")
		    .Set("startTime", 0)
		    .Set("time", minutes);
	};
	Museum::MuseumSpoilsInfo spoils;
	spoils.Init(Json::Object().Set("spoilsList", Json::Array().Add(loan(1, 8, 60)).Add(loan(2, 9, 360))));
	EXPECT_EQ(spoils.GetSpoils("1_710210", 9)->time, 360);
	EXPECT_FALSE(spoils.GetSpoils("1_710210", 7));
}

// Here the player is the one raided: a neighbour plunders his machines, another visit borrows his
// exhibit, and he goes to fetch it back.
TEST_F(Raids, NeighboursComeTakeAndCanBeVisitedForIt) {
	auto &museum = *TheMuseum::Instance;
	TheMuseum::AddProp(408, 710210, 1);
	TheMuseum::AddExhibits(Museum::MuseumShowroom::Artifact, 1, 710210);
	// Neighbours can borrow just what the service knows to be on show, so the showroom is reported
	// before anyone comes.
	TheMuseum::ReportMuseumShowroomInfo();
	Do("later 1h");
	// Reckoned after the exhibit is in place and before the raid, so that the difference below
	// comes from the visitors alone.
	TheMuseum::UpdateScore();
	int score = museum.score;
	Online::Do("raid 5");
	Online::Do("borrow");
	Enter();
	EXPECT_EQ(museum.museumIntrusionMark.intrusionMarkDic.size(), 1u);
	// One mark lowers the score by one fixed amount; the exhibit that is away at the same time
	// lowers it no further.
	EXPECT_EQ(museum.score, score - museum.museumConfig.intrusionMarkReduceScore);
	ASSERT_EQ(museum.museumStolenInfo.stolenList.size(), 1u);
	TheMuseum::GetRecord(-1, [](auto &) {});
	game.Pass(0.3);
	ASSERT_EQ(museum.museumRecord->defenseRecordList.size(), 1u);
	EXPECT_FALSE(museum.museumRecord->defenseRecordList[0]->plunderInfo.empty());

	// Back to where it belongs
	other = museum.museumStolenInfo.stolenList[0]->userID;
	Visit();
	// The borrower's list names the player as the owner, matching the entry in the player's own
	// list of what is away.
	EXPECT_TRUE(Other().museumSpoilsInfo.GetSpoils("1_710210", ToInt(FileSaveData::UserID())));
	Raid raid = Won(Raid::Recapture);
	raid.showcaseInstanceID = "1_710210";
	EXPECT_EQ((*Report(raid))["__returnCode__"].AsText(), "10000");
	EXPECT_TRUE(museum.museumStolenInfo.stolenList.empty());

	TheMuseum::DeleteIntrusionMarkInfo(1, {});
	game.Pass(0.3);
	EXPECT_TRUE(museum.museumIntrusionMark.intrusionMarkDic.empty());
}

/// The game may have ended before the service heard that he took it out.
TEST_F(Raids, WhatThePlayerDoesNotShowIsNotAway) {
	auto &museum = *TheMuseum::Instance;
	constexpr auto Room = Museum::MuseumShowroom::Artifact;
	TheMuseum::AddProp(408, 710210, 1);
	TheMuseum::AddExhibits(Room, 1, 710210);
	TheMuseum::ReportMuseumShowroomInfo();
	game.Pass(0.3);
	// Taken out in the game without a new report, so the service still has it on show when
	// somebody borrows it. The loan must then not appear to the player.
	TheMuseum::RemoveExhibits(Room, 1);
	Online::Do("borrow");
	Do("later 1m");
	Enter();
	EXPECT_TRUE(museum.museumStolenInfo.stolenList.empty());
	Do("later 1d"); // it is back
	TheMuseum::AddProp(408, 710220, 1);
	TheMuseum::AddExhibits(Room, 1, 710220);
	// This time the change is sent before anyone borrows, so the loan is of the new exhibit and it
	// counts.
	TheMuseum::ReportData();
	game.Pass(0.3);
	Online::Do("borrow");
	Do("later 1m");
	Enter();
	ASSERT_EQ(museum.museumStolenInfo.stolenList.size(), 1u);
	EXPECT_EQ(museum.museumStolenInfo.stolenList[0]->ID, 710220) << "others see what was sent last";
}

// Two accounts on one service: the second raids the first, and the first then finds the raid in
// his record.
TEST_F(Raids, WhoIsRaidedByAnotherPlayerHasARecordOfIt) {
	Do("later 5h"); // his machines have something to lose
	// Taken before the second login, because afterwards the same call gives the second account's
	// ID.
	other = ToInt(FileSaveData::UserID());
	Online::LogIn(game, 100, "ben");
	int second = ToInt(FileSaveData::UserID());
	ASSERT_FALSE(Report(Won())->IsNull());
	System().language = 2; // his own is another one
	Online::LogIn(game);
	TheMuseum::Instance->museumRecord->time = 0;
	TheMuseum::GetRecord(-1, [](auto &) {});
	game.Pass(0.3);
	auto &records = TheMuseum::Instance->museumRecord->defenseRecordList;
	ASSERT_EQ(records.size(), 1u);
	EXPECT_EQ(records[0]->userID, second);
	// The name uses the last five digits without leading zeros: ID 1234567 becomes Castaway34567,
	// and 100042 becomes Castaway42.
	EXPECT_EQ(records[0]->nickName, Format("Castaway{0}", second % 100000));
	EXPECT_EQ(records[0]->star, 9);
	EXPECT_FALSE(records[0]->plunderInfo.empty());
}

// Visitors come while the player is away, but a long absence adds no more than three: one from the
// first eleven minutes and three from three days make four.
TEST_F(Raids, OfALongAbsenceThreeVisitsRemain) {
	Online::Do("calm off");
	Do("later 11m");
	Enter();
	TheMuseum::GetRecord(-1, [](auto &) {});
	game.Pass(0.3);
	EXPECT_EQ(TheMuseum::Instance->museumRecord->defenseRecordList.size(), 1u) << "on the first evening";
	Do("later 3d");
	Enter();
	TheMuseum::GetRecord(-1, [](auto &) {});
	game.Pass(0.3);
	EXPECT_EQ(TheMuseum::Instance->museumRecord->defenseRecordList.size(), 4u);
	// Each visit takes something out of the machines, so they are full at the end only if the
	// hours after the last visit were counted as well.
	for (auto &machine : TheMuseum::Instance->museumResourceMachine.resourceMachineList)
		EXPECT_TRUE(machine.IsFull()) << "it worked on after each of them";
}

// A visitor who came before the speed-up is learned of after it. His share must be taken from what
// the machine held when he came, not from what the speed-up added.
TEST_F(Raids, WhoCameBeforeASpeedUpTakesNothingOfIt) {
	Online::Do("calm off");
	Do("later 11m");
	Enter();
	Do("later 5h"); // somebody else has come by now, of whom nobody knows yet
	TheMuseum::ResourceMachineAccelerated(1, [] {});
	game.Pass(0.3);
	Enter();
	// Still full although the second record exists, so the late news did not touch the output of
	// the speed-up.
	EXPECT_TRUE(TheMuseum::Instance->museumResourceMachine.resourceMachineList[0].IsFull());
	TheMuseum::GetRecord(-1, [](auto &) {});
	game.Pass(0.3);
	EXPECT_EQ(TheMuseum::Instance->museumRecord->defenseRecordList.size(), 2u);
}

TEST_F(Raids, WhatTheTeamsLeaderDidYesterdayCostsNothingToday) {
	TheMuseum::GetMuseumunTeamRequestList([] {});
	game.Pass(0.3);
	int mate = TheMuseum::Instance->museumTeamRequestInfo.teamRequestDic.begin()->first;
	TheMuseum::AcceptMuseumTeamRequest(mate, TheMuseum::GetIntrusionFormation(), 2000, [] {});
	game.Pass(0.3);
	// Lands between two and three in the morning of the next day: at 15:20 the hour is 15, the
	// jump is 11 hours, and the clock shows 02:20.
	Do(Format("later {0}h", 26 - int(TimeFormat::GetNowSecondsTime()) % (24 * 3600) / 3600));
	Enter();
	int raids = int(Museum::MuseumTeamRewardPanel::GetNoReceivedTeamReward().size());
	// More than six means that the leader's raids reach into the new day. With eight, six belong
	// to yesterday and two to today, which leaves four of today's six; raids and remaining times
	// together make twelve.
	EXPECT_GT(raids, 6);
	EXPECT_EQ(raids + Own().teamTimes, 2 * 6);
}

// A member is paid for raids his leader makes without him. The payment must happen once, however
// the panel is paged, entered again, or read from another save.
TEST_F(Raids, TheTeamsLeaderTakesThePlayerAlongAndIsSharedWithOnce) {
	auto &museum = *TheMuseum::Instance;
	TheMuseum::GetMuseumunTeamRequestList([] {});
	game.Pass(0.3);
	auto &requests = museum.museumTeamRequestInfo.teamRequestDic;
	ASSERT_GE(requests.size(), 3u);
	int mate = requests.begin()->first;
	TheMuseum::AcceptMuseumTeamRequest(mate, TheMuseum::GetIntrusionFormation(), 2000, [] {});
	game.Pass(0.3);
	EXPECT_EQ(museum.museumTeamInfo.teammateUserID, mate);
	EXPECT_EQ(museum.museumTeamInfo.identity, int(Museum::MuseumTeamInfo::Member));
	EXPECT_FALSE(requests.Contains(mate));

	Do("later 2h");
	Enter();
	auto waiting = Museum::MuseumTeamRewardPanel::GetNoReceivedTeamReward();
	ASSERT_EQ(waiting.size(), 2u);
	int coins = BackpackModule::GetPropNum(1, 10244);
	// Opening the panel already pays, before any button is pressed.
	Open<Museum::MuseumTeamRewardPanel>()->Init(waiting);
	int more = BackpackModule::GetPropNum(1, 10244) - coins;
	EXPECT_GT(more, 0);
	Do("tap MuseumTeamRewardPanel/Next");
	// The amount that must hold until the end: paging back and forth, closing, and entering again
	// a minute later may add nothing.
	coins = BackpackModule::GetPropNum(1, 10244);
	Do("tap MuseumTeamRewardPanel/Left");
	Do("tap MuseumTeamRewardPanel/Right");
	Do("tap MuseumTeamRewardPanel/Button");
	EXPECT_TRUE(IsOpen("ShowRewardPanel")) << "the assassin pays for it too";
	LoadPanel::ClosePanel("ShowRewardPanel");
	Do("later 1m");
	Enter();
	EXPECT_TRUE(Museum::MuseumTeamRewardPanel::GetNoReceivedTeamReward().empty());
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10244), coins);

	// The service tells the account's other games of the same raids.
	auto told = TheMuseum::Instance->museumRecord;
	// Forgets what this game knew and puts back just the service's record. No reward may be
	// waiting, so the marks of payment must be in that record.
	PlayerData::Clear();
	TheMuseum::Instance->museumRecord = told;
	EXPECT_TRUE(Museum::MuseumTeamRewardPanel::GetNoReceivedTeamReward().empty());
	// Older saves kept to themselves what they had been paid for.
	auto &paid = FileSaveData::Me->GSystem.receivedTeamRewardList;
	// Empties the list and keeps its former content, so that reading the older save has to fill it
	// again with the same two entries.
	std::vector<int64_t> before = std::exchange(paid, {});
	Json older = Json::Object().Set("receivedTeamRewardList", Json::Array().Add(before[0]).Add(before[1]));
	ReadSaved(*TheMuseum::Instance, older);
	EXPECT_EQ(paid, before);
}

/// Whatever became of the answers, the screen says what the service has.
TEST_F(Raids, ALostAnswerLeavesTheTeamAsItIs) {
	auto &team = TheMuseum::Instance->museumTeamInfo;
	// Spoils the next answer to the named request, if one is named, then asks and waits half a
	// second. With null the answer comes through as it is.
	auto hear = [](const char *nothingOf, auto ask) {
		if (nothingOf) Online::Do(Format("spoil /match/{0} garbage", nothingOf));
		ask();
		Game::Pass(0.5);
	};
	auto invite = [] { TheMuseum::LaunchMuseumTeamRequest(50, 2000, [] {}); };
	auto withdraw = [] { TheMuseum::CancelMuseumTeamRequest([] {}); };
	hear("launchMuseumTeamRequest", invite);
	EXPECT_TRUE(team.isSearch);
	hear("cancelMuseumTeamRequest", withdraw);
	EXPECT_FALSE(team.isSearch);
	// The game believes in an invitation the service no longer has. Withdrawing it must still end
	// the search instead of leaving him stuck.
	team.isSearch = true; // what he was told last
	hear(nullptr, withdraw);
	EXPECT_FALSE(team.isSearch);
	hear("acceptMuseumTeamRequest", [] {
		int leader = TheMuseum::Instance->museumTeamRequestInfo.teamRequestDic.begin()->first;
		TheMuseum::AcceptMuseumTeamRequest(leader, TheMuseum::GetIntrusionFormation(), 2000, [] {});
	});
	EXPECT_TRUE(team.hasTeam);
	hear("quitMuseumTeam", [] { TheMuseum::QuitMuseumTeam([] {}); });
	EXPECT_FALSE(team.hasTeam);

	// The invitation's answer is held back for 20 seconds while he withdraws after half a second.
	// He gets a hint, and once the late answer is through, neither the search nor the invitation
	// may remain.
	Online::Do("spoil /match/launchMuseumTeamRequest late 20");
	hear(nullptr, invite);
	hear(nullptr, withdraw);
	EXPECT_EQ(Toast(), Word(3549));
	game.Pass(25);
	EXPECT_FALSE(team.isSearch);
	EXPECT_FALSE(TheMuseum::Instance->museumTeamRequestInfo.teamRequestDic.Contains(ToInt(FileSaveData::UserID())));
}

// What counts is when the fight began, not when it was reported: the raid begun before the end is
// accepted after it, the one begun later is refused.
TEST_F(Raids, ATeamsTimeCanRunOutWhileItFights) {
	TheMuseum::LaunchMuseumTeamRequest(60, 2000, [] {});
	game.Pass(0.3);
	Do("later 61s");
	Enter();
	int mate = TheMuseum::Instance->museumTeamInfo.teammateUserID;
	ASSERT_GT(mate, 0);
	// The limit is in hours, so this stops about a minute before the end: twelve hours would give
	// 719 minutes. The two minutes further down then cross it.
	Do(Format("later {0}m", TheMuseum::Instance->museumConfig.teamRequestExpire * 60 - 1));
	Raid inTime = Won();
	inTime.isTeam = true;
	Do("later 2m");
	Raid late = Won();
	late.isTeam = true;
	EXPECT_TRUE(Report(late)->IsNull());
	EXPECT_EQ((*Report(inTime))["teamRecord"]["teammateUserID"].Int(), mate);
	EXPECT_FALSE(TheMuseum::Instance->museumTeamInfo.hasTeam);
}

// What the settlement shows after a revenge and what the record shows later must be the same goods
// in the same order and number.
TEST_F(Raids, TheRecordOfARevengeTellsWhatWasWonBack) {
	Do("later 5h"); // his machines have something to lose
	Online::Do("raid 5");
	TheMuseum::GetRecord(-1, [](auto &) {});
	game.Pass(0.5);
	auto &records = *TheMuseum::Instance->museumRecord;
	ASSERT_FALSE(records.defenseRecordList.empty());
	Raid raid = Won(Raid::Revenge);
	raid.revengeRecord = records.defenseRecordList.back();
	Records<PropInfo> got = Museum::RaidSettlement::GoodsOf(raid, *Report(raid));
	Records<PropInfo> told = records.intrusionRecordList.back()->Goods();
	ASSERT_EQ(got.size(), told.size());
	for (size_t i = 0; i < got.size(); i++) EXPECT_EQ(got[i]->Num, told[i]->Num) << got[i]->ID;
	// Makes sure that something could be won back at all; otherwise the comparison above would
	// prove little.
	EXPECT_FALSE(Museum::MuseumRecord::Record::Regained(raid.revengeRecord->plunderInfo, 50).empty());
	// One revenge is allowed a day, so the lost one has to wait for the next.
	Do("later 24h");
	Raid lost = Won(Raid::Revenge, 0);
	lost.revengeRecord = raid.revengeRecord;
	EXPECT_TRUE(Museum::RaidSettlement::GoodsOf(lost, *Report(lost)).empty()) << "who loses wins nothing back";
}

TEST_F(Raids, SomebodyAcceptsAnInvitationWithinAMinute) {
	auto &team = TheMuseum::Instance->museumTeamInfo;
	TheMuseum::LaunchMuseumTeamRequest(60, 2000, [] {});
	game.Pass(0.3);
	EXPECT_TRUE(team.isSearch);
	Do("later 61s");
	Enter();
	EXPECT_TRUE(team.hasTeam);
	EXPECT_EQ(team.identity, int(Museum::MuseumTeamInfo::Leader));
	EXPECT_EQ(team.OwnPercent(), 60);
	// The acceptance fell somewhere within the 61 seconds, so the time left may be short by as
	// much.
	EXPECT_NEAR(double(team.GetSurplusTime()), TheMuseum::Instance->museumConfig.teamRequestExpire * 3600, 61);
	Json formation;
	TheMuseum::SeeMuseumTeammateFormation([&](const Json &seen) { formation = seen; });
	game.Pass(0.3);
	const Json &guard = formation["battleFormation"]["1"];
	// A formation may consist of the hero, of companions, or of both, so either one is enough.
	EXPECT_TRUE(guard["hero"].IsObject() || guard["petList"].IsArray());

	Raid raid = Won();
	raid.isTeam = true;
	Json data = *Report(raid);
	EXPECT_EQ(data["teamRecord"]["rewardPercent"].Int(), 60);
	EXPECT_EQ(Own().teamTimes, 5);
	TheMuseum::QuitMuseumTeam([] {});
	game.Pass(0.3);
	EXPECT_FALSE(team.hasTeam);
	Do("later 2h");
	// The raid was answered while the team existed, so repeating it still gets an answer after the
	// team is gone. A new team raid is refused below.
	EXPECT_TRUE(Report(raid)) << "the same report again";
	Do("wait 0.1");
	Raid another = Won();
	another.isTeam = true;
	EXPECT_TRUE(Report(another)->IsNull());
	EXPECT_EQ(Read("SmallHintPanel/Desc"), Word(3486));
}

struct Mishap {
	const char *before; ///< what the service does, if anything
	int killedAfter;    ///< frames from the opening of the museum
};

// GoogleTest finds this by argument lookup and names the failing case with it. A null text has to
// be replaced, since streaming a null character pointer is undefined.
void PrintTo(const Mishap &mishap, std::ostream *to) {
	*to << (mishap.before ? mishap.before : "all well") << ", kill at " << mishap.killedAfter;
}

class SeasonAfter : public Raids, public testing::WithParamInterface<Mishap> {};

/// Over a Monday on which a month begins, too.
TEST_P(SeasonAfter, EachRankPaysOnce) {
	for (int list : {305, 307, 308, 309}) Online::Do(Format("score {0} 0 30", list)); // places 11 to 50
	// No month is longer than 31 days, so the jump crosses the first of a month as well as several
	// Mondays.
	Do("later 31d");
	int coins = BackpackModule::GetPropNum(1, 10244);
	if (GetParam().before) Online::Do(GetParam().before);
	LoadPanel::AddPanel("MuseumPanel");
	// Frames at sixty a second: 5 are about 0.08 seconds and 120 are two, so the kill falls into
	// different stages of claiming.
	game.Pass(GetParam().killedAfter / 60.0);
	game.Restart();
	Online::LogIn(game);
	Do("resume");
	// The first round may finish what the kill interrupted; the second must find nothing left to
	// pay.
	for (int i = 0; i < 2; i++) {
		Enter();
		LoadPanel::AddPanel("MuseumPanel");
		game.Pass(3);
		LoadPanel::ClearPanel();
		LoadPanel::ClosePanel("MuseumPanel");
	}
	// The expected sum comes from the reward tables, with each of the four lists counted once.
	// More would mean a double payment, less a lost one.
	int all = 0;
	for (int list : {305, 307, 308, 309})
		for (auto &prop : RankLists::RewardOf(list, 5))
			if (prop->ID == 10244) all += prop->Num;
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10244) - coins, all);
	EXPECT_EQ(Online::Diamonds(), Diamonds());
}
// Four kills without trouble from the service, one after a lost answer, and one at 3.3 seconds
// while the answer is still held back for five.
INSTANTIATE_TEST_SUITE_P(Mishaps, SeasonAfter,
                         testing::Values(Mishap{nullptr, 0}, Mishap{nullptr, 5}, Mishap{nullptr, 12},
                                         Mishap{nullptr, 120}, Mishap{"spoil /match/getRewardList lost", 120},
                                         Mishap{"spoil /match/getRewardList late 5", 200}));

TEST_F(Raids, APlaceAmongTheFirstBringsAPattern) {
	constexpr int Owl = 710005;
	Online::Do("score 305 0 100000");
	Online::Do("season");
	LoadPanel::AddPanel("MuseumPanel");
	Do("until MuseumRankRewardPanel/Button");
	EXPECT_EQ(Read("MuseumRankRewardPanel/RankInfo/Rank"), Word(1321) + "1");
	Do("tap MuseumRankRewardPanel/Button");
	EXPECT_TRUE(IsOpen("ShowRewardPanel"));
	EXPECT_TRUE(Museum::MuseumFlags::HasPattern(Owl));
	// The pattern is already his, and no announcement of it may be left over to come again.
	EXPECT_TRUE(TheMuseum::Instance->newFlagPatternList.empty());
}

// The panel stays open across the end of the season, so the reward must appear without the museum
// being entered again.
TEST_F(Raids, ASeasonThatEndsWhileTheMuseumIsOpenPaysThere) {
	LoadPanel::AddPanel("MuseumPanel");
	game.Pass(2);
	Online::Do("score 305 0 120");
	Do("later 7d");
	Do("until MuseumRankRewardPanel/Button 20");
}

// Two lists pay, so the panel has two pages, and the payment is made when it appears. Later
// attempts to claim must bring nothing.
TEST_F(Raids, APastSeasonPaysOnce) {
	auto &museum = *TheMuseum::Instance;
	Online::Do("score 305 0 120");
	Online::Do("score 308 0 20");
	Online::Do("season");
	int coins = BackpackModule::GetPropNum(1, 10244), diamonds = Online::Diamonds();
	LoadPanel::AddPanel("MuseumPanel");
	Do("until MuseumRankRewardPanel/Next");
	EXPECT_EQ(Read("MuseumRankRewardPanel/Page"), "1 / 2");
	EXPECT_GT(BackpackModule::GetPropNum(1, 10244), coins);
	EXPECT_GT(Online::Diamonds(), diamonds);
	EXPECT_EQ(Online::Diamonds(), Diamonds());
	Do("tap MuseumRankRewardPanel/Next");
	Do("tap MuseumRankRewardPanel/Left");
	Do("tap MuseumRankRewardPanel/Right");
	Do("tap MuseumRankRewardPanel/Button");
	coins = BackpackModule::GetPropNum(1, 10244);
	Museum::MuseumRanks::Claim();
	// Makes the list count as not fetched yet, so that reopening the museum gives the claim
	// another chance to pay twice.
	Ranking::Of(305).GetRankListTime = 0;
	LoadPanel::ClosePanel("MuseumPanel");
	LoadPanel::AddPanel("MuseumPanel");
	game.Pass(2);
	EXPECT_FALSE(IsOpen("MuseumRankRewardPanel"));
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10244), coins);

	// The best place ever held opens the goals, with diamonds from the service
	EXPECT_GE(museum.highestRank_305, 20);
	diamonds = Diamonds();
	Do("see MuseumPanel/FunctionBtn/RightUp/Rank/RedPoint");
	Do("tap MuseumPanel/FunctionBtn/RightUp/Rank");
	Do("see MuseumRankListPanel/Content/Reward/RedPoint");
	Do("tap MuseumRankListPanel/Content/Reward");
	// The path contains a space, and the brackets keep it together as one argument.
	Do("tap [MuseumRankListRewardPanel/Scroll View/Viewport/Content/711001/Button]");
	EXPECT_EQ(Diamonds() - diamonds, 5);
	EXPECT_EQ(Online::Diamonds(), Diamonds());
	Do("tap ShowRewardPanel/Ret");
	Do("tap [MuseumRankListRewardPanel/Scroll View/Viewport/Content/711001/Button]");
	// Measured from the same start as before: the second tap leaves the total at five.
	EXPECT_EQ(Diamonds() - diamonds, 5);
}

} // namespace
