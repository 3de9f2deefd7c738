/*
 * Follows the hero from place to place: what a journey takes from food and vigour, what entering a
 * map writes into MoveState, and how an unknown place stops a walk. A journey is made in two
 * calls, SetMoveDestination to start it and PlayerIsArrive to settle its cost and move the
 * starting place. The temperature is judged on entering a map, so the buffs held afterwards depend
 * on where he came from.
 */
#include "game/world/GetSceneInfo.h"
#include "tables/land.h"
#include "tables/system_chapter2_def.h"
#include "tables/toraton_def.h"
#include "tests/game/units/hero/HeroWorld.h"

using HeroTravelTest = HeroWorld;

TEST_F(HeroTravelTest, AJourneyCostsByItsLength) {
	OnlyRows towers(CSV::toraton_def::ms_table, R"([
		{"id": 2, "x_radio": 30, "y_radio": 50, "distance_para": 1, "reduce_food": 2000, "reduce_vigor": 1000}])");
	OnlyRows places(CSV::system_chapter2_def::ms_table, R"([
		{"id": 1, "position_x": 30, "position_y": 50, "distance_para": 1, "reduce_food": 100},
		{"id": 4, "position_x": 30, "position_y": 50, "distance_para": 1, "reduce_food": 400},
		{"id": 5, "position_x": 30, "position_y": 50, "distance_para": 1, "reduce_food": 500}])");
	OnlyRows lands(CSV::land::ms_table, R"([
		{"id": 2, "x_radio": 30, "y_radio": 50, "distance_para": 1, "reduce_food": 700}])");
	// A cost is distance × distance_para × the row's value / 1000, and what remains is a whole
	// number: 500 - 1.5 is expected as 499. Destination -7 reads the tower's row: from (30, 40) to
	// (30, 50) it is 10, so 2000 × 10 / 1000 = 20 food and 10 vigour go. -11, -12 and -20 use the
	// chapter rows 5, 4 and 1, and -23 the land row.
	struct {
		int destination;
		double food, vigour;
	} cases[] = {
	    {1001, 499, 398}, // 10 × 3 × 50 / 1000 = 1.5 and 2.1
	    {-7, 480, 390},   {-11, 495, 400},    {-12, 496, 400},  {-20, 499, 400},
	    {-23, 493, 400},  {100005, 500, 400}, {5000, 500, 400},
	};
	for (auto &c : cases) {
		// Arriving leaves him at the destination with less food, so every case starts afresh from
		// 1000.
		hero->Food = 500, hero->Vigor = 400;
		hero->MoveState.StartPlaceID = 1000;
		hero->MoveState.IsDetectionMoveEvent_2 = true;
		Hero::SetMoveDestination(c.destination);
		EXPECT_TRUE(hero->MoveState.IsMoving);
		EXPECT_FALSE(hero->MoveState.IsDetectionMoveEvent_2);
		Hero::PlayerIsArrive();
		EXPECT_EQ(hero->Food, c.food) << c.destination;
		EXPECT_EQ(hero->Vigor, c.vigour) << c.destination;
		EXPECT_EQ(hero->MoveState.StartPlaceID, c.destination);
		EXPECT_FALSE(hero->MoveState.IsMoving);
		Hero::SetMoveDestination(c.destination); // where he stands
		EXPECT_FALSE(hero->MoveState.IsMoving);
		EXPECT_TRUE(hero->MoveState.IsArrive);
	}
}

TEST_F(HeroTravelTest, EnteringAMap) {
	// A maximum of -1 leaves the band open at the top, so 40 degrees outdoors is enough for buff
	// 11.
	OnlyRows buffs(CSV::role_attribute_buff::ms_table, R"([{"id": 11, "atrri_iden_temp_max": -1}])");
	world->TheWorldTimeLong = 12345;
	world->Temperature_Home = "20";
	world->Temperature_Out = "40";
	// The cases build on each other, beginning on map 1002. Leaving home for 1001 brings the heat,
	// going home takes it away, and map 100 keeps him at place 1001 with its coordinates.
	struct {
		int map, place;
		const char *x;
		bool hot;
	} cases[] = {
	    {1001, 1001, "36", false}, // from scene to scene the air is the same
	    {1000, 1000, "30", false}, {1001, 1001, "36", true},     {100, 1001, "36", true},
	    {1000, 1000, "30", false}, {100005, 100005, "1", false}, // without the buff in the table of survival maps
	};
	for (auto &c : cases) {
		int before = hero->MoveState.MapID;
		Hero::IntoMap(c.map);
		EXPECT_EQ(hero->MoveState.MapID, c.map);
		EXPECT_EQ(hero->MoveState.OldMapID, before);
		EXPECT_EQ(hero->MoveState.StartPlaceID, c.place);
		EXPECT_EQ(hero->MoveState.DestinationID, c.place);
		EXPECT_EQ(hero->MoveState.Position_x, c.x);
		EXPECT_EQ(hero->MoveState.IntoMapTime, "12345");
		EXPECT_EQ(hero->BuffDic.Contains("11"), c.hot) << c.map;
	}
}

TEST_F(HeroTravelTest, APlaceThatDoesNotExistEndsTheWalk) {
	// Set by hand so that the side effect of the lookup shows: 5000 has no row in the fixture's
	// map tables, gives a zero vector and clears the flag.
	hero->MoveState.IsMoving = true;
	EXPECT_EQ(GetSceneInfo::GetPosition(-40), (Vec2{30, 40})); // where the hero is
	EXPECT_TRUE(hero->MoveState.IsMoving);
	EXPECT_EQ(GetSceneInfo::GetPosition(5000), Vec2());
	EXPECT_FALSE(hero->MoveState.IsMoving);
}
