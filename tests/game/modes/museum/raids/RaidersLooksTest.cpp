/*
 * Brings the panels of a raid, one after another, into a state worth looking at and hands them to
 * LookAt, once in Chinese and once in English. The fixture logs in, visits the tenth of the
 * recommended players and asks for his defence; what it keeps of him, the view and the guards,
 * feeds the panels of the tests. The requests are answered while game.Pass runs, so the steps of
 * SetUp can't change places. Nothing is fought here: raids, marks and loans are made up and put
 * straight into the museum's data.
 */
#include "game/items/PropInfo.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/modes/museum/raids/attack/MuseumIntrusionSettlePanel.h"
#include "game/modes/museum/raids/attack/MuseumLaunchAttackPanel.h"
#include "game/modes/museum/raids/attack/MuseumSettlePanel.h"
#include "game/modes/museum/raids/attack/MuseumSquarePanel.h"
#include "game/modes/museum/raids/attack/RaidSettlement.h"
#include "game/modes/museum/raids/lineups/MuseumFormationPanel.h"
#include "game/modes/museum/raids/lineups/MuseumFormationSquarePanel.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "tables/element_def.h"
#include "tests/game/net/LoggedIn.h"
#include "tests/game/ui/Looks.h"

#include <gmock/gmock.h>

using TheMuseum = Museum::Museum;
using Raid = Museum::MuseumCombatProcess;

namespace {

/// The strongest neighbour's museum is on the screen.
class RaidersLooks : public LoggedIn, public testing::WithParamInterface<int> {
protected:
	// Shared with the museum's Instance, so the long nickname set here also reaches whatever reads
	// the visited museum there.
	std::shared_ptr<Museum::MuseumViewData> view;
	// His defence, with the places "1" to "3" under "battleFormation". SetUpRaid changes it for
	// the rest of a test.
	Json guards;

	// Needs at least ten recommended players. The number of the other one stays 0 until the
	// callback has run, hence the pause before the visit.
	void SetUp() override {
		game.Begin("raider");
		UseScreen(1024, 768, GetParam());
		Online::LogIn(game, 100);
		Online::Do("calm");
		TheMuseum::Prepare([] {});
		game.Pass(0.3);
		int other = 0;
		TheMuseum::GetMuseumRecommendUser([&](const Json &users) { other = users[9]["userID"].Int(); });
		game.Pass(0.2);
		TheMuseum::OpenMuseumPanelByOtherUser(other);
		game.Pass(0.5);
		TheMuseum::IntrusionPlayer(other, 1, {});
		game.Pass(0.3);
		view = TheMuseum::Instance->museumViewData;
		view->nickName = GetParam() == 0 ? "灯塔底下养了三只猫的退休老船长们" : "LighthouseKeeper"; // the longest there can be
		guards = view->BaseInfo().defenseFormation;
		ASSERT_TRUE(guards.IsObject());
		auto &pets = PlayerData::GetPetHouse();
		pets[0]->otherProjectionDataDic["Museum_60_1"] = "1_0";
		pets[1]->otherProjectionDataDic["Museum_60_2"] = "1_0";
		pets[0]->ProjectionHpDataDic["60"] = "30000000";
		PlayerData::GetHero()->ProjectionHpDataDic["60"] = "1000000";
	}
	// The parameter ends the name, so the two languages don't overwrite each other's pictures:
	// "teams" with 2 becomes "raiders-teams-2".
	void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("raiders-{0}-{1}", exhibit.name, GetParam()));
	}
	/// All guards with all their units, and a partner who brings the same.
	void SetUpRaid(bool isTeam) {
		// Place 1 must be set, as an empty place gets its guard with another combat value. Places
		// that are set stay as they are, so a second call in the same test finds nothing left to
		// fill.
		for (const char *index : {"2", "3"})
			if (!Raid::IsSet(guards["battleFormation"][index]))
				guards.Set("battleFormation",
				           Json(guards["battleFormation"])
				               .Set(index, Json(guards["battleFormation"]["1"]).Set("combat", 1234567)));
		TheMuseum::Instance->museumTeamInfo.teammateFormation = guards;
		Museum::MuseumLaunchAttackPanel::Me->Init(view, Raid::Attack, isTeam, guards);
	}
	// A new raid with one fight in it: own line-up 1 against the guard in place 1. The callers
	// pass 0 for a raid still on the square, 1 for a won one and 2 for the theft that brings
	// nothing.
	std::shared_ptr<Raid> Fought(Raid::AttackType type, int result) const {
		auto raid = std::make_shared<Raid>();
		raid->userID = view->userID;
		raid->nickName = view->nickName;
		raid->attackType = type;
		raid->totalStar = 7;
		raid->result = result;
		raid->opponentDefenseFormation = guards;
		raid->combatFormationDic[1] = {.opponentFormationIndex = 1, .formationIndex = 1};
		raid->combatDic[1] = 2000;
		return raid;
	}
};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, RaidersLooks, testing::Values(0, 2));

TEST_P(RaidersLooks, OfLineUps) {
	using Museum::MuseumFormationPanel;
	// The steps reach the panels through Me, so they count on the panel being there by the time
	// they run.
	Look({
	    {"MuseumFormationPanel", "teams", [] { MuseumFormationPanel::Me->Init(TheMuseum::Attacks); }},
	    {"MuseumFormationPanel", "guards-of-others",
	     [this] { MuseumFormationPanel::Me->Init_Preview(Word(3420), guards); }},
	    {"MuseumFormationSquarePanel", "team",
	     [] { Museum::MuseumFormationSquarePanel::Me->Init(TheMuseum::Attacks, 1, {}); }},
	    {"MuseumResumePanel", "hurt", [] {}},
	});
}

TEST_P(RaidersLooks, OfARaid) {
	Look({
	    {"MuseumLaunchAttackPanel", "who-fights-whom", [this] { SetUpRaid(false); }},
	    {"MuseumLaunchAttackPanel", "with-a-partner", [this] { SetUpRaid(true); }},
	    {"MuseumSquarePanel", "square", [this] { Museum::MuseumSquarePanel::Me->Init(Fought(Raid::Attack, 0)); }},
	    {"MuseumSettlePanel", "fight-won", [] { Museum::MuseumSettlePanel::Me->Init(true, 2); }},
	    {"MuseumSettlePanel", "fight-lost", [] { Museum::MuseumSettlePanel::Me->Init(false, 0); }},
	    {"MuseumIntrusionSettlePanel", "won",
	     [this] {
		     auto raid = Fought(Raid::Attack, 1);
		     auto goods = Museum::RaidSettlement::GoodsOf(*raid, Json::Object());
		     Museum::MuseumIntrusionSettlePanel::Me->Init(*raid, goods, 11);
	     }},
	    {"MuseumIntrusionSettlePanel", "not-borrowed",
	     [this] { Museum::MuseumIntrusionSettlePanel::Me->Init(*Fought(Raid::Steal, 2), {}, 0); }},
	});
}

TEST_P(RaidersLooks, OfWhatIsLeftBehind) {
	// Milliseconds, while Clock::Date() counts seconds.
	Json marks = Json::Object(), now = int64_t(Clock::Date()) * 1000;
	// Ten marks under the keys "1" to "10", whose last field climbs from 25 to 250. Underscores
	// part the fields, so the nickname must not contain one.
	for (int index = 1; index <= 10; index++)
		marks.Set(AsText(index), Format("{0}_{1}_{2}_{3}", view->userID, view->nickName, now.Int64(), index * 25));
	// The visited museum and one's own get the same marks.
	for (auto *place : {&view->Marks(), &TheMuseum::Instance->museumIntrusionMark}) place->Init(marks);
	Json loans = Json::Array();
	// The three loans share one exhibit, the first of the element table, which therefore must not
	// be empty.
	for (int index = 1; index <= 3; index++)
		loans.Add(Json::Object()
		              .Set("index", index)
		              .Set("userID", view->userID)
		              .Set("nickName", view->nickName)
		              .Set("ID", "1_" + AsText(CSV::element_def::ms_table.begin()->id()))
		              .Set("startTime", now)
		              .Set("time", 360));
	view->Spoils().Init(Json::Object().Set("outputTime", 200).Set("spoilsList", loans));
	Look({
	    {"MuseumIntrusionMarkPanel", "marks", [] {}},
	    {"MuseumShowroomPanel", "showroom", [] {}},
	    {"MuseumSpoilsRewardPanel", "gains", [] { TheMuseum::Instance->museumSpoilsInfo.outputTime = 200; }},
	});
	// No panel is prepared for this one: it takes what is on the screen after the last exhibit.
	TakePicture(Format("raiders-map-{0}", GetParam()));
}

} // namespace
