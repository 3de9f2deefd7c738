/*
 * Lets a fish swim, dive, surface and be caught in a small lake. The fixture writes the lake, the
 * monster and the event into the tables and enters the map after that; the tests wait with Until
 * for a state of the FishController before they act on it.
 */
#include "engine/ui/Image.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/units/FishController.h"
#include "game/ui/LoadPanel.h"
#include "tables/lake_def.h"
#include "tables/survive_monster_def.h"
#include "tests/game/modes/exploration/HuntingGround.h"

using namespace NewMap_2;

namespace {

/// A lake of two boxes by eight, to the right of the hero, with one fish in it.
class ExplorationFish : public HuntingGround {
protected:
	void SetUp() override {
		HuntingGround::SetUp();
		// The corners are pairs of x and y, from (10, 3) and (11, 3) to (10, 10) and (11, 10).
		Rows<CSV::lake_def>(R"([{"id": 100000, "map_id": 100000, "interior_edge_x": [10, 11, 10, 11, 10, 11],
			"interior_edge_y": [3, 3, 6, 6, 10, 10]}])");
		Rows<CSV::survive_monster_def>(R"([{"id": 77, "res_id": 702352, "move_def": 1}])");
		Rows<CSV::survive_instance_event>(R"([{"id": 77, "survive_instance_id": 100000, "event_type": 11,
			"event_target": 77, "disp_condition_type": 1, "refresh_def": 1}])");
		Enter({10, 6}, 77, R"("count": 2, "monster_flee_radius": 3, "monster_pursue_speed": 1)");
	}
	// The alpha of the picture tells the depth: 0 is dived, 1 is fully up, and in between it
	// fades.
	static float Seen() { return Unit<FishController>()->node->Find<Image>("Image")->color.a; }
	static bool IsUnder() { return Seen() == 0; }
};

TEST_F(ExplorationFish, SwimDiveAndComeUpElsewhere) {
	Vec2 before = PlaceOf<FishController>();
	EXPECT_TRUE(Until([&] { return PlaceOf<FishController>() != before; }, 25));
	EXPECT_TRUE(Until(IsUnder, 30));
	EXPECT_FALSE(Unit<FishController>()->CanBeHit());
	EXPECT_TRUE(Until([] { return Seen() == 1; }, 13));
}

TEST_F(ExplorationFish, AreCaughtWithTheHarpoonAlone) {
	OutBackpack &bag = Visit().outBackpack;
	bag.DropProp_OutMap(PropType::Material, MapItems::LargeNet, 5);
	ASSERT_TRUE(Until([] { return Unit<FishController>()->CanBeHit(); }, 15));
	Unit<FishController>()->BeInjured_LongRange(OutMapUnitType::Player, MapItems::Javelin, -1);
	Game::Pass(1.5);
	EXPECT_EQ(Thing().UseTimes, 0);
	ASSERT_TRUE(Until([] { return Unit<FishController>()->CanBeHit(); }, 15));
	// No time passes between the three hits, so the fish cannot dive among them.
	for (int i = 0; i < 3; i++)
		Unit<FishController>()->BeInjured_LongRange(OutMapUnitType::Player, MapItems::Harpoon, -1);
	Game::Pass(1.5);
	EXPECT_EQ(Thing().UseTimes, 1);
	// The catch has taken three of the five.
	EXPECT_EQ(bag.GetPropCount(PropType::Material, MapItems::LargeNet), 2);
	EXPECT_TRUE(LoadPanel::PanelIsActive("OutMapEventSettlePanel"));
}

} // namespace
