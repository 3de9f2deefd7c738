#include "engine/ui/Image.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/modes/museum/raids/attack/MuseumLaunchAttackPanel.h"
#include "game/modes/museum/raids/attack/MuseumSquarePanel.h"
#include "game/modes/museum/raids/attack/RaidEntry.h"
#include "game/modes/museum/raids/ranks/MuseumRanks.h"
#include "game/modes/museum/raids/visits/MuseumSearchPanel.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/Ranking.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/ui/Uncovered.h"
#include "game/units/Pet.h"
#include "game/world/WorldRecords.h"
#include "tests/game/net/LoggedIn.h"

#include <gmock/gmock.h>

using TheMuseum = Museum::Museum;
using Raid = Museum::MuseumCombatProcess;

namespace {

/// A player in the museum of his weakest neighbour.
class Raiders : public LoggedIn {
protected:
	// The recommended players in the order of the answer; Visit and the tests pick them by their
	// place in it.
	Json others;

	// Visit reads the list, so the request must be answered first.
	void SetUp() override {
		game.Begin("raider");
		Online::LogIn(game, 100);
		Online::Do("calm");
		TheMuseum::Prepare([] {});
		game.Pass(0.3);
		TheMuseum::GetMuseumRecommendUser([this](const Json &users) { others = users; });
		game.Pass(0.2);
		Visit(0);
	}
	// From here on museumViewData is that of the player visited last, which is what the raids go
	// by.
	void Visit(int number) {
		TheMuseum::OpenMuseumPanelByOtherUser(others[number]["userID"].Int());
		game.Pass(1);
	}
	// The service has to know of the raid before the museum is asked for, or the answer would
	// carry no mark. needUpdateMuseumInfo is set so that what is already loaded doesn't stand in
	// for a new answer.
	void ComeHomeToAMark() {
		Do("tap MuseumPanel/FunctionBtn/Export");
		LoadPanel::ClosePanel("MuseumPanel");
		game.Pass(0.2);
		Online::Do("raid 3");
		TheMuseum::Instance->needUpdateMuseumInfo = true;
		TheMuseum::GetMuseumResourceInfo({}, false);
		game.Pass(0.3);
		Open<Museum::MuseumPanel>();
		game.Pass(1);
		// The choice of luck doesn't come up in every test, but where it does it would take the
		// taps meant for the museum.
		if (IsOpen("DailyBuffSelectPanel")) Do("tap DailyBuffSelectPanel/Skip");
	}
	// What a raid pays. The player begins with none, so a number above 0 means that a result was
	// accepted.
	static int Stamps() { return BackpackModule::GetPropNum(1, 10244); }
	// No pet means the hero himself, as in the call of Resume further down.
	static bool IsHeroWorn() { return TheMuseum::IsWorn(nullptr); }

	/// The neighbour's guard, once more in the third place.
	Json TwoGuards() {
		// The defence is read from the museum on the screen, so this works as long as the first
		// player is the one visited. Places 1 and 3 are then guarded while 2 stays empty, which
		// gives the tests a gap to step over.
		TheMuseum::IntrusionPlayer(others[0]["userID"].Int(), 1, {});
		game.Pass(0.3);
		Json guards = TheMuseum::Instance->museumViewData->BaseInfo().defenseFormation;
		return guards.Set("battleFormation", Json(guards["battleFormation"]).Set("3", guards["battleFormation"]["1"]));
	}

	/// By taps to the square, where the fights are as good as won.
	void FightIt() {
		Do("tap MuseumPanel/FunctionBtn/Right/Fight");
		game.Pass(0.5);
		SendOut();
	}
	// Expects the launch panel to be open. The ASSERT leaves this helper alone and not the test
	// that called it, so a square that failed to open shows up as further failures there.
	void SendOut(const char *button = "StartButton") {
		Do("drag MuseumLaunchAttackPanel/Content/Bottom/Formation/1 MuseumLaunchAttackPanel/Content/Self/Formation/1");
		Do(Format("tap MuseumLaunchAttackPanel/Content/{0}", button));
		game.Pass(0.5);
		ASSERT_TRUE(IsOpen("MuseumSquarePanel"));
		Do("tap MuseumSquarePanel/FightBtn");
		// The fight itself is cut off and its result handed in by hand, which keeps these tests
		// clear of how strong the teams are. FightEnd comes last, as it goes on with the result
		// that FightResult has set.
		LoadPanel::ClosePanel("NewFightPanel");
		Museum::MuseumSquarePanel::Me->FightResult(true, 5);
		Museum::MuseumSquarePanel::Me->FightEnd();
	}
};

TEST_F(Raiders, ARaidIsInTheRecordsAndTheListsAtOnce) {
	constexpr int Raids = Museum::MuseumRanks::Raids;
	// The list is loaded before the raid and still counts as fresh, so a grade that was merely
	// kept from then would not show the raid.
	ServicesDataMethod::GetRankList(Raids);
	game.Pass(0.5);
	ASSERT_TRUE(Ranking::IsFresh(Ranking::Of(Raids), 300));
	FightIt();
	game.Pass(1);
	Museum::MuseumRanks::LoadAfter(Museum::MuseumRanks::CollectionsOfMonth);
	game.Pass(0.5);
	EXPECT_GT(Ranking::Of(Raids).FightGrades, 0);
}

TEST_F(Raiders, LuckIsOfferedOnceTheResultWasRead) {
	constexpr int Luck = 8; // a function
	// The function must be open before the choice is begun.
	WorldRecords::AddOnce(WorldRecords::Progress().OpenFunctionList, Luck);
	DailyBuff::DailyBuffModule::Instance->BeginChoice(); // it goes on at the next place
	FightIt();
	game.Pass(1);
	ASSERT_TRUE(IsOpen("MuseumIntrusionSettlePanel"));
	// The choice is already due here but has to wait behind the result; the tap that closes the
	// result lets it through.
	EXPECT_FALSE(IsOpen("DailyBuffSelectPanel"));
	Do("tap MuseumIntrusionSettlePanel/Button");
	EXPECT_TRUE(IsOpen("DailyBuffSelectPanel"));
}

TEST_F(Raiders, ALostReportIsSentAgainAndCountsOnce) {
	// The report gets lost, so the hero is worn by the fight alone, before anybody has confirmed
	// it.
	Online::Lose("/match/reportMuseumIntrusionResult");
	FightIt();
	EXPECT_TRUE(IsHeroWorn());
	// Long enough for the game to give up waiting. Nothing has been paid by then, and the player
	// is asked whether to send the report again.
	game.Pass(122);
	EXPECT_EQ(Stamps(), 0);
	EXPECT_FALSE(IsOpen("MuseumSquarePanel"));
	Do("tap SmallHintPanel/True");
	game.Pass(0.5);
	EXPECT_TRUE(IsOpen("MuseumIntrusionSettlePanel"));
	EXPECT_GT(Stamps(), 50);
	// One attempt of the six is gone, not two, although the report was sent twice.
	EXPECT_EQ(TheMuseum::Instance->museumBaseInfo.dayTimes, 5);
	// Logging in again after a restart must not pay the same raid a second time.
	int once = Stamps();
	game.Restart();
	Online::LogIn(game);
	Do("resume");
	EXPECT_EQ(Stamps(), once);
}

TEST_F(Raiders, AKillBeforeTheAnswerLeavesNobodyWorn) {
	// The answer is held back, so the game ends between the fight and its confirmation. Once the
	// museum is loaded anew, the service's word counts: the hero is fit and all six attempts are
	// there.
	Online::Do("spoil /match/reportMuseumIntrusionResult late 200");
	FightIt();
	ASSERT_TRUE(IsHeroWorn());
	SlotSave::End();
	game.Restart();
	Online::LogIn(game);
	Do("resume");
	TheMuseum::Prepare([] {});
	game.Pass(0.5);
	EXPECT_FALSE(IsHeroWorn());
	EXPECT_EQ(TheMuseum::Instance->museumBaseInfo.dayTimes, 6);
}

TEST_F(Raiders, OneThatTheServiceCouldNotJudgeIsSentAgain) {
	// Two answers are spoiled and the question is tapped once, and still the stamps have to
	// arrive.
	for (int i = 0; i < 2; i++) Online::Do("spoil /match/reportMuseumIntrusionResult code 500");
	FightIt();
	game.Pass(0.5);
	Do("tap SmallHintPanel/True");
	game.Pass(0.5);
	EXPECT_GT(Stamps(), 50);
}

TEST_F(Raiders, ARefusedReportLeavesAWayOn) {
	// After the first code the hero is fit again, after the other two he stays worn. In none of
	// the cases may the player be stuck on the square or behind the loading screen, or be paid.
	struct Case {
		const char *code;
		bool restores;
	} cases[] = {{"17634", true}, {"17605", false}, {"99999", false}};
	for (auto [code, restores] : cases) {
		// The second case leaves the hero worn, and a worn hero could not be sent out for the
		// third.
		TheMuseum::Resume({nullptr}, "", {}); // by the diamonds that he has
		game.Pass(0.3);
		Online::Do(Format("spoil /match/reportMuseumIntrusionResult code {0}", code));
		FightIt();
		game.Pass(0.5);
		EXPECT_FALSE(IsOpen("MuseumSquarePanel") || IsOpen("LoadingPanel")) << code;
		EXPECT_EQ(IsHeroWorn(), !restores) << code;
		EXPECT_EQ(Stamps(), 0) << code;
		// The message would otherwise cover the museum, where the next round begins with a tap.
		LoadPanel::ClosePanel("SmallHintPanel");
		game.Pass(0.1);
	}
}

TEST_F(Raiders, WhoeverLeavesHasWornHisTeamForNothing) {
	// Written before the panel is set up, which is to offer a second team for the guard in place
	// 3.
	PlayerData::GetPetHouse()[0]->otherProjectionDataDic["Museum_60_2"] = "0_0";
	Open<Museum::MuseumLaunchAttackPanel>()->Init(TheMuseum::Instance->museumViewData, Raid::Attack, false,
	                                              TwoGuards());
	game.Pass(0.5);
	Do("drag MuseumLaunchAttackPanel/Content/Bottom/Formation/1 MuseumLaunchAttackPanel/Content/Self/Formation/1");
	Do("drag MuseumLaunchAttackPanel/Content/Bottom/Formation/2 MuseumLaunchAttackPanel/Content/Self/Formation/3");
	Do("tap MuseumLaunchAttackPanel/Content/StartButton");
	game.Pass(0.5);
	Do("tap MuseumSquarePanel/FightBtn");
	// Leaving the fight doesn't undo it: the result still comes up.
	Do("tap NewFightPanel/Ret");
	Do("wait 0.2");
	EXPECT_TRUE(IsOpen("MuseumSettlePanel")) << "a fight is decided when it begins";
	Do("tap MuseumSettlePanel");
	// From place 1 it goes straight to 3, as nobody guards place 2.
	Do("see MuseumSquarePanel/Level 3 / 3");
	Do("tap MuseumSquarePanel/Ret");
	Do("tap SmallHintPanel/True");
	game.Pass(0.5);
	EXPECT_FALSE(IsOpen("MuseumSquarePanel"));
	// Giving up the raid keeps the wear of the fight but costs no attempt, so there are still six.
	EXPECT_TRUE(IsHeroWorn());
	EXPECT_EQ(TheMuseum::Instance->museumBaseInfo.dayTimes, 6);

	// Before the next one everybody can be made fit again.
	Do("tap MuseumPanel/FunctionBtn/Right/Fight");
	game.Pass(0.5);
	Do("drag MuseumLaunchAttackPanel/Content/Bottom/Formation/1 MuseumLaunchAttackPanel/Content/Self/Formation/1");
	Do("tap MuseumLaunchAttackPanel/Content/StartButton");
	// With a worn hero the first tap on start only brings up the question. Agreeing to it pays
	// diamonds, of which 70 are left, and it takes another tap to set out.
	Do("tap SmallHintPanel/True");
	game.Pass(0.5);
	EXPECT_EQ(Diamonds(), 70);
	Do("tap MuseumLaunchAttackPanel/Content/StartButton");
	game.Pass(0.5);
	EXPECT_TRUE(IsOpen("MuseumSquarePanel"));
}

TEST_F(Raiders, AFightIsSeenToItsEndWhateverClosesMeanwhile) {
	Do("tap MuseumPanel/FunctionBtn/Right/Fight");
	game.Pass(0.5);
	Do("drag MuseumLaunchAttackPanel/Content/Bottom/Formation/1 MuseumLaunchAttackPanel/Content/Self/Formation/1");
	Do("tap MuseumLaunchAttackPanel/Content/StartButton");
	game.Pass(0.5);
	Do("tap MuseumSquarePanel/FightBtn");
	game.Pass(1);
	// Comes in the middle of the running fight, which must nevertheless reach its result.
	Uncovered::Tell();
	Do("until MuseumSettlePanel 200");
}

TEST_F(Raiders, AnotherDayHasNewRaids) {
	auto &museum = *TheMuseum::Instance;
	TheMuseum::Like([] {});
	game.Pass(0.2);
	EXPECT_EQ(museum.todayLikeUserList.size(), 1u);
	// Set on the player's side alone, so that the panel opens with nothing left and the new day
	// has something to restore.
	museum.museumBaseInfo.dayTimes = museum.museumBaseInfo.revengeTimes = 0;
	Do("tap MuseumPanel/FunctionBtn/Right/Fight");
	game.Pass(0.5);
	Do("see MuseumLaunchAttackPanel/Content/Times 0 / 6");
	Do("drag MuseumLaunchAttackPanel/Content/Bottom/Formation/1 MuseumLaunchAttackPanel/Content/Self/Formation/1");
	// Looks the button up afresh on each call, so it sees the picture of that moment. The panel
	// must be open.
	auto isGrey = [] {
		NodeRef panel = LoadPanel::GetPanelTrans("MuseumLaunchAttackPanel");
		return panel->Find<Image>("Content/StartButton")->sprite->name.ends_with("Disabled");
	};
	EXPECT_TRUE(isGrey());
	// The panel stays open over the change of day and has to catch up by itself. The team dragged
	// before is still in its place, so start works without another drag.
	Do("later 20h");
	game.Pass(0.5);
	Do("see MuseumLaunchAttackPanel/Content/Times 6 / 6");
	EXPECT_EQ(museum.todayLikeUserList.size(), 0u);
	EXPECT_FALSE(isGrey());
	Do("tap MuseumLaunchAttackPanel/Content/StartButton");
	game.Pass(0.5);
	EXPECT_TRUE(IsOpen("MuseumSquarePanel"));
}

TEST_F(Raiders, ADayOfWhichNobodyToldIsAskedForAgain) {
	TheMuseum::Instance->museumBaseInfo.dayTimes = 0;
	Do("tap MuseumPanel/FunctionBtn/Right/Fight");
	game.Pass(0.5);
	// The question that the new day brings fails once. The old 0 stays on the panel until the game
	// asks again by itself, which it must have done about a minute later.
	Online::Do("spoil /match/getMuseumInfo code 500");
	Do("later 20h");
	game.Pass(0.5);
	Do("see MuseumLaunchAttackPanel/Content/Times 0 / 6");
	game.Pass(61);
	Do("see MuseumLaunchAttackPanel/Content/Times 6 / 6");
}

TEST_F(Raiders, TeamsAreDraggedOntoGuards) {
	Json guards = TwoGuards();
	PlayerData::GetPetHouse()[0]->otherProjectionDataDic["Museum_60_2"] = "0_0";
	Open<Museum::MuseumLaunchAttackPanel>()->Init(TheMuseum::Instance->museumViewData, Raid::Attack, false, guards);
	game.Pass(0.2);
	const std::string content = "MuseumLaunchAttackPanel/Content/";
	// Both ends are given within the panel's Content.
	auto drag = [&](const char *from, const char *to) { Do("drag " + content + from + " " + content + to); };
	// The name at a place is empty where nobody guards, Word(3419) where a guard has no team
	// against him, and the team's name otherwise.
	auto placed = [&](int place) { return Read(Format("{0}Self/Formation/{1}/Name", content, place)); };
	EXPECT_EQ(placed(2), "") << "nobody guards there";
	// Dropped where there is no guard, so nothing is placed.
	drag("Bottom/Formation/1", "Self/Formation/2");
	EXPECT_EQ(placed(2), "");
	drag("Bottom/Formation/1", "Self/Formation/3");
	drag("Bottom/Formation/2", "Self/Formation/1");
	// Team 2 stands in place 1 and team 1 in place 3.
	EXPECT_THAT((std::vector{placed(1), placed(3)}), testing::ElementsAre("第2队", "第1队"));
	// Dropped on a taken place, the two teams swap.
	drag("Self/Formation/1", "Self/Formation/3");
	EXPECT_THAT((std::vector{placed(1), placed(3)}), testing::ElementsAre("第1队", "第2队"));
	EXPECT_NE(Read(content + "Text"), "") << "all guards are taken care of";
	// Back at the bottom, a team is taken out, whichever slot it is dropped on: this is team 1 on
	// slot 3. Guard 1 is then without an opponent, so the text goes and start is refused.
	drag("Self/Formation/1", "Bottom/Formation/3");
	EXPECT_EQ(placed(1), Word(3419));
	EXPECT_EQ(Read(content + "Text"), "");
	Do("tap " + content + "StartButton");
	EXPECT_EQ(Toast(), Word(3427));
}

TEST_F(Raiders, RevengeIsForWhoDeservesIt) {
	auto &museum = *TheMuseum::Instance;
	// The revenge is meant for the second player, while the first one's museum is on the screen.
	museum.museumRecord->currentRecord = std::make_shared<Museum::MuseumRecord::Record>();
	museum.museumRecord->currentRecord->userID = others[1]["userID"].Int();
	museum.isRevenge = true;
	EXPECT_FALSE(Museum::RaidEntry::ComesForRevenge()) << "this is somebody else's museum";
	Visit(1);
	EXPECT_FALSE(IsOpen("MuseumLaunchAttackPanel")) << "and the next visit is none any more";
	// The flag was used up by the check above, so it is raised again for a visit that does count.
	museum.isRevenge = true;
	Visit(1);
	game.Pass(0.5);
	EXPECT_TRUE(IsOpen("MuseumLaunchAttackPanel"));
	Do("tap MuseumLaunchAttackPanel/Content/Ret"); // he looks around first
	Do("tap MuseumPanel/FunctionBtn/Right/Fight");
	Do("see MuseumLaunchAttackPanel/Content/RevengeButton");
	Do("tap MuseumLaunchAttackPanel/Content/StartButton"); // a usual attack, for which he then sets up another team
	// A tap opens the line-ups, where a drag would place the team. Coming back from there must not
	// lose the revenge.
	Do("tap MuseumLaunchAttackPanel/Content/Bottom/Formation/2");
	Do("tap MuseumFormationPanel/Content/FormationList/Viewport/Content/2/ModifyButton");
	Do("tap MuseumFormationSquarePanel/SquareBtn");
	Do("tap MuseumFormationSquarePanel/FightBtn");
	Do("tap MuseumFormationPanel/Content/Ret");
	Do("see MuseumLaunchAttackPanel/Content/RevengeButton");
	// Revenges taken are listed by the time of the record they answer.
	museum.revengeList = {museum.museumRecord->currentRecord->time};
	EXPECT_FALSE(Museum::RaidEntry::ComesForRevenge()) << "it has been taken";
}

TEST_F(Raiders, ATeamNeedsATeamsAttempts) {
	auto &museum = *TheMuseum::Instance;
	museum.museumTeamInfo.hasTeam = true;
	museum.museumTeamInfo.identity = Museum::MuseumTeamInfo::Leader;
	// Asks about the museum on the screen; without a type it is a usual attack.
	auto may = [&](bool isTeam, Raid::AttackType type = Raid::Attack) {
		return Museum::RaidEntry::IsCanIntrusionPlayer(*museum.museumViewData, type, isTeam);
	};
	EXPECT_TRUE(may(true));
	EXPECT_FALSE(may(true, Raid::Revenge));
	// The partner's own museum can't be raided together with him, but it can be alone.
	museum.museumTeamInfo.teammateUserID = museum.museumViewData->userID;
	EXPECT_FALSE(may(true));
	EXPECT_TRUE(may(false));

	// Loads the defence that Init takes below.
	TheMuseum::IntrusionPlayer(museum.museumViewData->userID, 1, {});
	game.Pass(0.3);
	auto panel = Open<Museum::MuseumLaunchAttackPanel>();
	panel->Init(museum.museumViewData, Raid::Attack, true, museum.museumViewData->BaseInfo().defenseFormation);
	museum.museumBaseInfo.teamTimes = 0;
	// No team is placed yet, but the missing attempts are what he is told of, so they are looked
	// at first.
	panel->OnClickStart(Raid::Attack);
	EXPECT_EQ(Toast(), Word(3714));

	museum.museumBaseInfo.teamTimes = 1;
	// The attempts and the team are in order now, so the one thing that can stop the raid is the
	// lost partner.
	museum.museumTeamInfo.hasTeam = false; // its day is over
	Do("drag MuseumLaunchAttackPanel/Content/Bottom/Formation/1 MuseumLaunchAttackPanel/Content/Self/Formation/1");
	panel->OnClickStart(Raid::Attack);
	game.Pass(0.5);
	EXPECT_EQ(Toast(), Word(3486));
	// The same panel is still open and now serves for a raid of his own.
	SendOut(); // alone
}

TEST_F(Raiders, MarksAreToldOfAtHomeAlone) {
	Museum::MuseumPlacing::RemoveAll(); // without a showroom they have a screen of their own
	ComeHomeToAMark();
	EXPECT_TRUE(IsOpen("MuseumIntrusionMarkPanel"));
	for (const char *panel : {"MuseumIntrusionMarkPanel", "MuseumPanel"}) LoadPanel::ClosePanel(panel);
	game.Pass(0.2);
	Open<Museum::MuseumPanel>();
	// Too short for the marks to come up, so they are still due when the search opens and the
	// visit begins. There they must not appear.
	game.Pass(0.05);
	Open<Museum::MuseumSearchPanel>(); // which it waits for
	game.Pass(0.5);
	Visit(1);
	EXPECT_FALSE(IsOpen("MuseumIntrusionMarkPanel"));
}

TEST_F(Raiders, AMarkCostsThreadOnceItIsGone) {
	DropModule::AddDropProp(505, 16010, 100, DropPropWay::其他);
	ComeHomeToAMark();
	int score = TheMuseum::Instance->score;
	// Returns how much thread is left. It closes a message that may remain, so that it can be
	// called again.
	auto wipe = [this] {
		Do("tap MuseumPanel/Image/IntrusionMarks/1");
		Do("tap SmallHintPanel/True");
		game.Pass(0.5);
		LoadPanel::ClosePanel("SmallHintPanel");
		game.Pass(0.1);
		return BackpackModule::GetPropNum(505, 16010);
	};
	// The first wipe fails at the service and must cost nothing. The second takes 60 minutes at a
	// half, which is 30 of the 100.
	Online::Do("spoil /match/deleteIntrusionMarkInfo code 500");
	EXPECT_EQ(wipe(), 100);
	EXPECT_EQ(wipe(), 70) << "half a thread for each minute of an hour";
	EXPECT_TRUE(TheMuseum::Instance->museumIntrusionMark.intrusionMarkDic.empty());
	EXPECT_GT(TheMuseum::Instance->score, score);
}

TEST_F(Raiders, AMarkThatFadesBehindTheQuestionCostsLess) {
	// The price is that of the moment when he agrees, not when he was asked. After 40 minutes 20
	// are left, so 10 of 100 are paid; after two hours the mark has faded by itself and costs
	// nothing.
	for (auto [time, left] : {std::pair("40m", 90), std::pair("2h", 100)}) {
		BackpackModule::ResetPropNum(505, 16010, 100);
		ComeHomeToAMark();
		Do("tap MuseumPanel/Image/IntrusionMarks/1");
		ASSERT_TRUE(IsOpen("SmallHintPanel"));
		Do(std::string("later ") + time);
		Do("tap SmallHintPanel/True");
		game.Pass(0.5);
		EXPECT_EQ(BackpackModule::GetPropNum(505, 16010), left) << time;
	}
}

TEST_F(Raiders, AHeroAloneBeatsTheWeakestGuards) {
	constexpr int Weakest = 5;
	for (int i = 0; i < Weakest; i++) {
		Visit(i);
		TheMuseum::IntrusionPlayer(others[i]["userID"].Int(), 1, {});
		game.Pass(0.3);
		const Json &guards = TheMuseum::Instance->museumViewData->BaseInfo().defenseFormation["battleFormation"];
		// The fight below is made from place 1 alone, so it would prove too little if there were
		// more guards.
		EXPECT_FALSE(Raid::IsSet(guards["2"]) || Raid::IsSet(guards["3"]));
		// The line-up has to be projected before the fight is made from it.
		TheMuseum::InitFormationProjection(TheMuseum::Attacks, 1);
		auto fight = std::make_shared<NewFightData>(PVPModule::GetFightData(TheMuseum::Attacks));
		// The opponents that come with the data give way to the neighbour's guard. The matrices
		// follow once both sides are in place.
		fight->MonsterSquareDic.Clear();
		PVPModule::AnalysisSquareData_2(*fight, guards["1"]);
		NewFightUnitCode::InitMatrices(*fight);
		FightSimulation simulation(fight, NewFightType::博物馆);
		simulation.Run();
		EXPECT_EQ(simulation.FightResult, int(FightSimulation::Won)) << others[i]["nickName"].AsText();
	}
}

} // namespace
