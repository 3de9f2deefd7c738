/*
 * Lets javelins, arrows and baits fly at a beast and checks the damage, the wear of the weapon,
 * the reloading and the controls for aiming and choosing. SetUp writes its own rows for the beast,
 * the buffs and the arrows, so the expected numbers can be worked out from them. Fly creates a
 * missile directly, without bag or hand, while Take and Aim go through the hero's equipment and
 * the aiming line. Damage is read from the beast's lost life, a throw from the weapon's durability
 * or the number of arrows.
 */
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/app/Words.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/OutMapBuffManager.h"
#include "game/modes/exploration/OutMapMainPanel.h"
#include "game/modes/exploration/throwing/MonsterThrowingTrajectory.h"
#include "game/modes/exploration/throwing/ThrowingBullet.h"
#include "game/modes/exploration/throwing/ThrowingTrajectory.h"
#include "game/modes/exploration/throwing/TransmitObject.h"
#include "game/modes/exploration/units/MonsterController.h"
#include "game/ui/LoadPanel.h"
#include "tables/survive_arrow_def.h"
#include "tables/survive_buff_def.h"
#include "tables/survive_monster_def.h"
#include "tests/game/modes/exploration/HuntingGround.h"

using namespace NewMap_2;

namespace {

// These are ids: all of them have a row in the arrow table that SetUp writes.
constexpr int Plain = 71001, Triple = 71002, ForBuildings = 71004, Exploding = 71013, Bait = 702333;

/// A beast with a life of 1000 stands five boxes to the right of the hero.
class ExplorationMissiles : public HuntingGround {
protected:
	// The tables are filled before Enter, which refers to event 77; that event in turn names
	// monster 77 as its target.
	void SetUp() override {
		HuntingGround::SetUp();
		Rows<CSV::survive_monster_def>(R"([{"id": 77, "res_id": 702352}])");
		Rows<CSV::survive_instance_event>(R"([{"id": 77, "survive_instance_id": 100000, "event_type": 1,
			"event_target": 77, "disp_condition_type": 1, "throw_javelin": 1, "monster_map_life": 1000}])");
		Rows<CSV::survive_buff_def>(R"([{"id": 1000, "buff_time": 5}, {"id": 7}])");
		// The first arrow does 10 to any beast and 5 more to number 77, and gives it buff 7. The
		// third hurts another kind of target, and the fourth has a blast radius of 2.
		Rows<CSV::survive_arrow_def>(R"([
			{"id": 71001, "damage_target_type": [1], "base_damage": 10, "reload_time": 4, "reload_time_para": [2, 1],
				"other_damage_obj_type": [1], "other_damage_obj": [77], "other_damage": [5],
				"buff_target_type": [1], "buff_id": [7]},
			{"id": 71002, "arrow_type": 2, "damage_target_type": [1], "base_damage": 10},
			{"id": 71004, "damage_target_type": [2], "base_damage": 10},
			{"id": 71013, "damage_target_type": [1], "base_damage": 10, "blast_radius": 2},
			{"id": 702333, "damage_target_type": [1], "base_damage": 1}])");
		Enter({10, 4}, 77, R"("count": 1, "monster_detection_radius": 1, "monster_pursue_speed": 1)");
	}
	// The missile flies from the hero to a point relative to him and has half a second to get
	// there. An arrow of -1 stands for a weapon thrown by itself.
	static void Fly(Vec2 way, int arrow, int weapon = 0) {
		Vec2 from = Hero().GetDownLocalPosition();
		ThrowingBullet::CreateBullet(from, from + way, OutMapUnitType::Player, weapon, arrow);
		Game::Pass(0.5);
	}
	/// Nothing but that weapon, and a hundred arrows of a kind.
	static void Take(int weapon, int arrow = 0) {
		// The old things are removed before the new weapon is dropped in, so that no other one can
		// be taken in its place. The second that passes at the end lets the hero and the controls
		// catch up.
		OutBackpack &bag = Visit().outBackpack;
		bag.propList.clear();
		HeroInfo::EquipArray()[0] = {};
		bag.DropProp_OutMap(102, weapon, 1);
		if (arrow) bag.DropProp_OutMap(801, arrow, 100);
		Game::Pass(1);
	}
	// Aims for the given time and then lets go. IsCancel is set before IsCollimation is cleared,
	// because the end of aiming is the moment at which the throw is made or dropped.
	static void Aim(Vec2 direction, double seconds, bool letsFly = true) {
		auto &line = *ThrowingTrajectory::Me;
		line->direction = direction;
		line->IsCollimation = true;
		Game::Pass(seconds);
		line->IsCancel = !letsFly;
		line->IsCollimation = false;
		Game::Pass(0.5);
	}
	// Counts the dots of the aiming line that can be seen; each shown one adds 1.
	static int Dots() {
		int shown = 0;
		for (NodeRef dot : NewSceneMapPanel::Me->node->At("Map/Aim")->Children()) shown += dot->Shown();
		return shown;
	}
};

TEST_F(ExplorationMissiles, HurtTheFirstWhomTheyCan) {
	const struct {
		const char *what;
		Vec2 way;
		// The arrow and the life the beast should lose. The plain arrow takes 10 + 5 = 15. A
		// flight of 220 does not reach the beast itself, but its blast does, for the 10 of the
		// exploding arrow.
		int arrow, lost;
	} cases[] = {
	    {"a javelin", {400, 0}, -1, 30},
	    {"one that falls short", {200, 0}, -1, 0},
	    {"one that flies past", {400, 200}, -1, 0},
	    {"an arrow that hurts this one more", {400, 0}, Plain, 15},
	    {"one for buildings", {400, 0}, ForBuildings, 0},
	    {"a blast in its face", {400, 0}, Exploding, 10},
	    {"a blast a box away", {220, 0}, Exploding, 10},
	    {"a blast on the other side", {-200, 0}, Exploding, 0},
	    {"a bait that it gets on the nose", {400, 0}, Bait, 1},
	};
	for (auto &[what, way, arrow, lost] : cases) {
		// Lost life adds up, so it goes back to zero before each case.
		Thing().UnitLossHp = 0;
		Fly(way, arrow, MapItems::Javelin);
		EXPECT_EQ(Thing().UnitLossHp, lost) << what;
	}
	// The buff came with the plain arrow, four hits or misses earlier at least, and is still
	// there.
	EXPECT_TRUE(Unit<MonsterController>()->Buffs()->HasBuff(7));
}

TEST_F(ExplorationMissiles, WaitInTheAirWhileTheWorldStands) {
	Vec2 from = Hero().GetDownLocalPosition();
	ThrowingBullet::CreateBullet(from, from + Vec2{400, 0}, OutMapUnitType::Player, MapItems::Javelin, -1);
	// The panel opens before any time has passed, so the javelin has barely left. Two seconds
	// would be plenty for a hit, as the half second after closing shows.
	LoadPanel::AddPanel("AutumnSquarePanel");
	Game::Pass(2);
	EXPECT_EQ(Thing().UnitLossHp, 0);
	LoadPanel::ClosePanel("AutumnSquarePanel");
	Game::Pass(0.5);
	EXPECT_EQ(Thing().UnitLossHp, 30);
}

TEST_F(ExplorationMissiles, AreThrownWhenHeLetsGoAsFarAsHeAimed) {
	Take(MapItems::Javelin);
	int durable = Hero().EquipDurable();
	// The reach grows with the time spent aiming. This throw falls short but still wears the
	// javelin, which is why the count below is already one down.
	Aim({1, 0}, 1);
	EXPECT_EQ(Thing().UnitLossHp, 0) << "a second is not enough for five boxes";
	Aim({1, 0}, 4, false);
	EXPECT_EQ(Hero().EquipDurable(), durable - 1) << "the second one he kept";
	Aim({1, 0}, 4);
	EXPECT_EQ(Thing().UnitLossHp, 30);
	EXPECT_EQ(Hero().EquipDurable(), durable - 2);
	EXPECT_EQ(Dots(), 0);
}

// A press 9 units beside the middle of the pad counts as a tap and throws nothing; at 50 units it
// is an aim and costs one use. Both are compared with the same starting value, and the offset is
// scaled from canvas to screen.
TEST_F(ExplorationMissiles, StayInHisHandAfterATapThatAimsNowhere) {
	Take(MapItems::Javelin);
	int durable = Hero().EquipDurable();
	Vec2 middle = Canvas::ToScreen(OutMapMainPanel::Me->node->At("RightDown/Throw/Pad")->WorldPos());
	for (auto [aside, thrown] : {std::pair{9.0f, 0}, {50.0f, 1}}) {
		Input::Press(middle + Vec2{aside * Canvas::Scale(), 0});
		Game::Pass(0.3);
		Input::Release();
		Game::Pass(0.5);
		EXPECT_EQ(Hero().EquipDurable(), durable - thrown) << aside;
	}
}

TEST_F(ExplorationMissiles, AreMissedOnACrossbowWithoutArrows) {
	constexpr int NoArrows = 13882;
	Take(MapItems::HandCrossbow, Plain);
	// The arrows are taken away after the crossbow has been chosen, so he is left holding it with
	// nothing to shoot.
	Visit().outBackpack.DeleteProp(801, Plain, Visit().outBackpack.GetPropCount(801, Plain));
	Game::Pass(1);
	for (const char *control : {"Pad", "SwitchArrow/Icon"}) {
		EXPECT_EQ(PlayHand().Do(Format("tap OutMapMainPanel/RightDown/Throw/{0}", control)), std::nullopt);
		EXPECT_EQ(PlayHand().Do("see \"" + Word(NoArrows) + "\""), std::nullopt) << control;
		// The message has to be gone before the next control is tapped, or the second look would
		// find the first message.
		Game::Pass(10);
	}
}

/// A finger goes down on the weapon, over to another one around it, and up.
TEST_F(ExplorationMissiles, AreChosenOnARing) {
	OutBackpack &bag = Visit().outBackpack;
	Take(MapItems::HandCrossbow, Plain);
	bag.DropProp_OutMap(102, MapItems::Javelin, 1);
	bag.DropProp_OutMap(801, Bait, 5);
	Game::Pass(1);
	// Presses the icon, slides to an entry of the list that opens and lets go there. ASSERT_EQ
	// leaves just this lambda, not the test, so the checks after the call still run.
	auto choose = [](const std::string &what, int place) {
		NodeRef control = OutMapMainPanel::Me->node->At("RightDown/Throw/" + what);
		auto screen = [](const NodeRef &node) { return Canvas::ToScreen(node->WorldPos()); };
		Input::Press(screen(control->At("Icon")));
		Game::Pass(0.1);
		ASSERT_EQ(control->At("List")->Children().size(), 2u);
		Input::Move(screen(control->At("List")->Child(place)));
		Game::Pass(0.1);
		Input::Release();
		Game::Pass(0.1);
	};
	int before = Hero().CurrentArrow->ID;
	// Which arrow he holds at first is not taken for granted; the other one of the two is picked.
	choose("SwitchArrow", before == Plain ? 1 : 0);
	EXPECT_NE(Hero().CurrentArrow->ID, before);
	choose("SwitchEquip", Hero().CurrentEquip->ID == Hero().EquipList[0]->ID ? 1 : 0);
	EXPECT_EQ(Hero().CurrentEquip->ID, MapItems::Javelin);

	NodeRef icon = OutMapMainPanel::Me->node->At("RightDown/Throw/SwitchEquip/Icon");
	Input::Press(Canvas::ToScreen(icon->WorldPos()));
	Game::Pass(0.1);
	Input::Release();
	Game::Pass(0.1);
	EXPECT_EQ(PlayHand().Do("see \"" + Word(13400) + "\""), std::nullopt) << "who only taps is told";
}

TEST_F(ExplorationMissiles, OfACrossbowTakeTimeToReloadAndMayFlyInThrees) {
	Take(MapItems::HandCrossbow, Plain);
	auto arrows = [](int id) { return Visit().outBackpack.GetPropCount(801, id); };
	Aim({0, 1}, 0.2);
	EXPECT_EQ(arrows(Plain), 99);
	// He lets go 0.5 + 0.2 = 0.7 seconds after the first shot, less than the two seconds of
	// reloading, so no arrow is spent.
	Aim({0, 1}, 0.2);
	EXPECT_EQ(arrows(Plain), 99) << "it is not ready";
	EXPECT_GT(ThrowingTrajectory::Me->CD(), 0);
	Game::Pass(1.5); // he stands still, so four seconds take two
	// Now 0.5 + 0.7 + 1.5 + 0.2 = 2.9 seconds have gone by since the first shot, so the crossbow
	// is ready.
	Aim({0, 1}, 0.2);
	EXPECT_EQ(arrows(Plain), 98);

	Take(MapItems::HandCrossbow, Triple);
	// Set by hand and not through Aim, because the dots have to be counted while he is still
	// aiming. Ninety make thirty for each of three lines.
	ThrowingTrajectory::Me->direction = {1, 0};
	ThrowingTrajectory::Me->IsCollimation = true;
	Game::Pass(1);
	EXPECT_EQ(Dots(), 90);
}

TEST_F(ExplorationMissiles, WithBaitLureBeastsWithinTenBoxes) {
	Vec2 home = PlaceOf<MonsterController>();
	// The bait lands to the left of the hero, away from the beast, which therefore comes towards
	// smaller x.
	Fly({-100, 100}, Bait);
	EXPECT_TRUE(Unit<MonsterController>()->Buffs()->followBait);
	Game::Pass(2);
	EXPECT_LT(PlaceOf<MonsterController>().x, home.x - 60);
}

TEST_F(ExplorationMissiles, OfABeastComeFromWhereItAims) {
	auto line = Unit<MonsterController>()->node->Add<MonsterThrowingTrajectory>();
	// The weapon is given before the aiming starts. After the throw it is taken back to -1, as the
	// last check shows.
	line->equipID = MapItems::Javelin;
	line->IsCollimation = true;
	Game::Pass(5);
	double before = TheHero().Hp;
	line->IsCollimation = false;
	Game::Pass(0.5);
	EXPECT_NEAR(TheHero().Hp, before - 30, 1);
	// The javelin starts out at the beast itself and must not hurt the one that threw it.
	EXPECT_EQ(Thing().UnitLossHp, 0);
	EXPECT_EQ(line->equipID, -1);
}

TEST_F(ExplorationMissiles, GroundThatGivesBuffsTakesThemBack) {
	auto area = NewSceneMapPanel::Me->node->At("Map/Transmit")->AddChild("")->Add<TransmitObject_AOE>();
	area->addBuffIDList = {7};
	// The area lasts 60 seconds, so losing the buff is due to his leaving it and not to its end.
	area->sustainTime = 60;
	area->node->SetLocalPos(Boxes::GetBoxPosition({8, 4}));
	Game::Pass(0.2);
	EXPECT_FALSE(Hero().outMapBuffManager.HasBuff(7));
	Walk({8, 4});
	EXPECT_TRUE(Hero().outMapBuffManager.HasBuff(7));
	Walk({5, 4});
	EXPECT_FALSE(Hero().outMapBuffManager.HasBuff(7));
}

} // namespace
