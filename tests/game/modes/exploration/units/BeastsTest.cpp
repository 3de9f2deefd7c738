/*
 * Checks how beasts notice, hunt, flee, attack buildings, get caught and die. SetUp gives each
 * beast an event with the beast's own number, and each test enters the map with one of them and
 * then moves the hero, throws javelins or lets time pass. An open AutumnSquarePanel is the sign
 * that a beast has reached him, and OutMapEventSettlePanel that one has fallen. Long waits go
 * through Until, which ends as soon as its condition holds or the time is up.
 */
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/units/MonsterController.h"
#include "game/ui/LoadPanel.h"
#include "tables/autumn_fire_button.h"
#include "tables/survive_monster_def.h"
#include "tests/game/modes/exploration/HuntingGround.h"

using namespace NewMap_2;

namespace {

// Tent and Trap are the ids of the two building rows in SetUp, Usual is a beast without a special
// way.
constexpr int Usual = 77, Tent = 1, Trap = 2;
constexpr OutMapUnitType ByHero = OutMapUnitType::Player;

/// Beasts with a life of 50, of which a javelin takes 30. The event of each has its number.
class ExplorationBeasts : public HuntingGround {
protected:
	void SetUp() override {
		HuntingGround::SetUp();
		std::string beasts, events;
		// One beast and one event per number. With a life of 50 and 30 for a javelin, the first
		// hit leaves a beast standing and the second, at 60, fells it.
		for (int id : {Usual, 29222, 29223, 29224, 29225, 29226}) {
			const char *comma = beasts.empty() ? "" : ",";
			beasts += Format(R"({0}{"id": {1}, "res_id": 702352, "monster_type_para": 702352})", comma, id);
			events += Format(R"({0}{"id": {1}, "survive_instance_id": 100000, "event_type": 1, "event_target": {1},
				"disp_condition_type": 1, "throw_javelin": 1, "monster_map_life": 50, "refresh_def": 1})",
			                 comma, id);
		}
		Rows<CSV::survive_monster_def>("[" + beasts + "]");
		Rows<CSV::survive_instance_event>("[" + events + "]");
		Rows<CSV::autumn_fire_button>(R"([
			{"id": 1, "type_def": 2, "cover_area_x": 1, "cover_area_y": 1, "destroy_def": 1, "building_health_def": 3,
				"health_reduce_def": 1},
			{"id": 2, "type_def": 5, "cover_area_x": 1, "cover_area_y": 1}])");
	}
	// The beast notices him within 4 boxes and follows within 6. A count of 2 leaves another one
	// after the first has been beaten.
	static std::string Hunter() {
		return R"("count": 2, "monster_detection_radius": 4, "monster_pursue_radius": 6, "monster_pursue_speed": 1)";
	}
	// The building goes straight into the visit's list. The caller shares the same object and so
	// sees damage or use without looking it up again.
	static std::shared_ptr<OutMapBuildData> Build(int id, Coordinate box) {
		auto build = std::make_shared<OutMapBuildData>();
		build->BuildID = id;
		build->PlaceBoxX = box.x;
		build->PlaceBoxY = box.y;
		Visit().outMapBuildDatas.push_back(build);
		return build;
	}
	static MonsterController &Beast() { return *Unit<MonsterController>(); }
	// The hit is dealt directly, with no flight, so it counts before any time has passed.
	static void Throw() { Beast().BeInjured_LongRange(ByHero, MapItems::Javelin, -1); }
};

TEST_F(ExplorationBeasts, HuntWhoeverComesNearAndStandStillInAFight) {
	Enter({12, 4}, Usual, Hunter());
	Vec2 home = PlaceOf<MonsterController>();
	Game::Pass(5);
	EXPECT_EQ(PlaceOf<MonsterController>(), home) << "he is seven boxes away";
	// He hides before he walks. Box 9 is three from the beast, inside its radius of 4, so hiding
	// is the one thing that keeps it at home.
	Hero().Hide(100);
	Walk({9, 4});
	Game::Pass(2);
	EXPECT_EQ(PlaceOf<MonsterController>(), home) << "it does not see him";
	Hero().Hide(0);
	// Beasts take notice when he moves, not while he stands. Calling the listeners stands in for a
	// step, here and after the fight below.
	Hero().InvokeMoveListener();
	EXPECT_TRUE(Until([] { return LoadPanel::PanelIsActive("AutumnSquarePanel"); }, 5));
	Vec2 there = PlaceOf<MonsterController>();
	EXPECT_NE(there, home);
	Game::Pass(3);
	EXPECT_EQ(PlaceOf<MonsterController>(), there);

	LoadPanel::ClosePanel("AutumnSquarePanel"); // it is not beaten, and he stands where he stood
	Game::Pass(5);
	EXPECT_FALSE(LoadPanel::PanelIsActive("AutumnSquarePanel")) << "it leaves him no time to eat";
	Hero().InvokeMoveListener();
	EXPECT_TRUE(Until([] { return LoadPanel::PanelIsActive("AutumnSquarePanel"); }, 5));
}

TEST_F(ExplorationBeasts, LetWhoeverComesInBesideThemEatFirst) {
	// The beast is right beside him from the start, yet it waits until he takes his first step.
	Enter({6, 4}, Usual, Hunter());
	Game::Pass(6);
	EXPECT_FALSE(LoadPanel::PanelIsActive("AutumnSquarePanel"));
	Walk({5, 5});
	EXPECT_TRUE(Until([] { return LoadPanel::PanelIsActive("AutumnSquarePanel"); }, 5));
}

TEST_F(ExplorationBeasts, RunFromHimWhenTheyAreShyAndGoHomeAgain) {
	Enter({14, 6}, Usual, R"("count": 1, "monster_flee_radius": 4, "monster_pursue_speed": 3)");
	Vec2 home = PlaceOf<MonsterController>();
	Walk({11, 6});
	EXPECT_TRUE(Until([&] { return Distance(PlaceOf<MonsterController>(), Hero().GetDownLocalPosition()) > 230; }, 5));
	// With him far away it has to return to exactly the place it started from.
	Walk({5, 4});
	EXPECT_TRUE(Until([&] { return PlaceOf<MonsterController>() == home; }, 10));
}

TEST_F(ExplorationBeasts, FallToJavelinsAndCountOnceWheneverTheGameEnds) {
	Enter({12, 4}, Usual, Hunter());
	Throw();
	EXPECT_EQ(Thing().UnitLossHp, 30);
	EXPECT_FALSE(LoadPanel::PanelIsActive("OutMapEventSettlePanel"));
	Throw();
	Throw(); // it has fallen already
	// The third javelin adds nothing, or this would be 90. The fall is not counted yet; that
	// happens during the two seconds below.
	EXPECT_EQ(Thing().UnitLossHp, 60);
	EXPECT_EQ(Thing().UseTimes, 0);
	// A copy is taken between the fall and its being counted. A beast made from it later has to
	// finish what was left open and count once.
	auto record = std::make_shared<OutMapUnitData>(Thing()); // as a save that is written now keeps it
	Game::Pass(2);
	EXPECT_TRUE(LoadPanel::PanelIsActive("OutMapEventSettlePanel"));
	EXPECT_EQ(Thing().UseTimes, 1);
	// The loss starts from zero again because the event still has a beast to give.
	EXPECT_EQ(Thing().UnitLossHp, 0) << "the next one is whole";

	LoadPanel::ClosePanel("OutMapEventSettlePanel");
	Game::Pass(0.1);
	NodeRef again = NewSceneMapPanel::Me->AddObject("MonsterItem", {12, 4});
	again->Add<MonsterController>()->Init(record, {12, 4});
	Game::Pass(2);
	EXPECT_EQ(record->UseTimes, 1);
	EXPECT_TRUE(LoadPanel::PanelIsActive("OutMapEventSettlePanel"));
}

TEST_F(ExplorationBeasts, TearDownWhatStandsInTheirReachButNotWhileTheWorldStands) {
	Enter({12, 4}, Usual, Hunter());
	// The tent is four boxes from the beast, while the hero stays out of its sight.
	auto tent = Build(Tent, {12, 8});
	Hero().InvokeMoveListener();
	EXPECT_TRUE(Until([&] { return tent->InjuredNum > 0; }, 10));
	LoadPanel::AddPanel("AutumnSquarePanel");
	// Noted with the panel already open, so any further damage would have been done while the
	// world stands.
	int before = tent->InjuredNum;
	Game::Pass(5);
	EXPECT_EQ(tent->InjuredNum, before);
	LoadPanel::ClosePanel("AutumnSquarePanel");
	EXPECT_TRUE(Until([&] { return tent->IsBreakdown(); }, 5));
}

/// What a trap, a javelin in freedom, and two more in the trap do to each.
TEST_F(ExplorationBeasts, EachSpecialOneHasItsWay) {
	const struct {
		int beast;
		const char *what;
		int lost;               ///< to a javelin in freedom
		bool isSpent, isCaught; ///< the trap, and the beast in it
		int uses;               ///< of the event after the trap
	} cases[] = {
	    {Usual, "any other is caught for good", 30, true, true, 1},
	    {29222, "no trap does anything to it", 30, false, false, 0},
	    {29223, "only a trap holds it, for a while", 0, false, false, 0},
	    {29226, "a trap makes it angry", 30, true, false, 0},
	};
	for (auto &[beast, what, lost, isSpent, isCaught, uses] : cases) {
		SCOPED_TRACE(what);
		Enter({12, 4}, beast, Hunter());
		// The trap lies in the row between the beast at 12 and the hero, who goes to 9, so the
		// beast runs over it.
		auto trap = Build(Trap, {11, 4});
		Throw();
		EXPECT_EQ(Thing().UnitLossHp, lost);
		Walk({9, 4});
		// Waits for whichever comes first: the trap is used, the beast reaches him, or the trap
		// stops working. The cases end differently, so the checks below decide and not this
		// result.
		Until([&] { return trap->IsUse || LoadPanel::PanelIsActive("AutumnSquarePanel") || !trap->IsWork; }, 8);
		EXPECT_EQ(trap->IsUse, isSpent);
		EXPECT_EQ(trap->TriggerEventID, isCaught ? beast : 0);
		EXPECT_EQ(Thing().UseTimes, uses);
		EXPECT_EQ(Thing().IsInjured, beast == 29226);
		// This one loses nothing to a javelin in freedom. While the trap holds it, two of them
		// take 60 of its 50, and it dies; its meat can then be taken once.
		if (beast == 29223) {
			EXPECT_FALSE(trap->IsWork);
			Throw();
			Throw();
			Game::Pass(2);
			EXPECT_TRUE(Thing().IsDead);
			EXPECT_TRUE(trap->IsRecycle) << "with its catch it is spent";
			EXPECT_EQ(PlayHand().Do("tap NewSceneMapPanel/Map/Objects/Monster_29223/Meat"), std::nullopt);
			EXPECT_TRUE(LoadPanel::PanelIsActive("OutMapEventSettlePanel"));
			EXPECT_FALSE(Beast().node->At("Meat")->Shown());
		}
		for (const char *panel : {"AutumnSquarePanel", "OutMapEventSettlePanel"}) LoadPanel::ClosePanel(panel);
		// The next case enters the same map again, so the data and the panel of this one have to
		// go first.
		OutMapUtil::ClearMapData(Winter);
		LoadPanel::ClosePanel("NewSceneMapPanel");
		Game::Pass(0.2);
	}
}

TEST_F(ExplorationBeasts, ThatPlayDeadOrHideTheirRoarAreNotKilledSoEasily) {
	Enter({14, 4}, 29224, Hunter());
	// Five javelins would take 150 from a life of 50, and still the event does not count as done.
	for (int i = 0; i < 5; i++) {
		Throw();
		Game::Pass(1);
	}
	EXPECT_EQ(Thing().UseTimes, 0);
	OutMapUtil::ClearMapData(Winter);
	LoadPanel::ClosePanel("NewSceneMapPanel");

	Enter({14, 4}, 29225, Hunter());
	bool wasSafe = false;
	EXPECT_TRUE(Until(
	    [&] {
		    // Loss and animation are read before the throw, as they were when it hit. The loss may
		    // grow just when the beast was roaring, and the first roar ends the waiting.
		    int before = Thing().UnitLossHp;
		    bool roars = Beast().RoleAnimationState() == SpineAnimationState::daming;
		    Throw();
		    EXPECT_EQ(Thing().UnitLossHp > before, roars);
		    wasSafe |= !roars;
		    return roars;
	    },
	    60));
	EXPECT_TRUE(wasSafe || Thing().UnitLossHp > 0);
}

} // namespace
