/*
 * Checks the records that a map keeps of its buildings and units. Where a record takes its values
 * from a table, the test first puts rows there, then makes a record that names one of them and
 * compares what it works out. Grid and player data are global, so what a test sets there outlasts
 * its own records.
 */
#include "game/modes/exploration/AStarFindPath.h"
#include "game/modes/exploration/OutMapPlaceObjectsData.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/autumn_fire_button.h"
#include "tables/map_data.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

using NewMap_2::AStarFindPath;

namespace {

std::string Listed(const std::vector<Coordinate> &boxes) {
	std::string text;
	for (Coordinate box : boxes) text += std::to_string(box.x) + "," + std::to_string(box.y) + " ";
	return text;
}

OutMapBuildData Building(int id) {
	OutMapBuildData building;
	building.BuildID = id;
	building.PlaceBoxX = 10;
	building.PlaceBoxY = 5;
	return building;
}

}

TEST(OutMapBuildData, CoversCellsByItsSize) {
	ChangedRows rows(CSV::autumn_fire_button::ms_table, R"([
		{"id": 1, "cover_area_x": 1, "cover_area_y": 1},
		{"id": 2, "cover_area_x": 2, "cover_area_y": 1},
		{"id": 3, "cover_area_x": 3, "cover_area_y": 2},
		{"id": 4, "cover_area_x": 4, "cover_area_y": 1},
		{"id": 8, "cover_area_x": 8, "cover_area_y": 1}
	])");
	// The order counts as well as the cells, since both lists are compared as text. A width of 4
	// takes the columns 10, 11, 9 and 12, right and left in turn. Id 99 has no row and so covers
	// nothing.
	const struct {
		int id;
		const char *covered, *touched;
	} Cases[] = {
	    {1, "10,5 ", "10,5 11,5 "},
	    {2, "10,5 11,5 ", "10,5 "},
	    {3, "10,5 10,6 ", "10,5 11,5 9,5 12,5 10,6 11,6 9,6 12,6 "},
	    {4, "10,5 11,5 9,5 12,5 ", "10,5 11,5 9,5 "},
	    {8, "10,5 11,5 9,5 12,5 8,5 13,5 7,5 14,5 ", "10,5 11,5 9,5 12,5 8,5 13,5 7,5 "},
	    {99, "", ""},
	};
	for (auto &[id, covered, touched] : Cases) {
		OutMapBuildData building = Building(id);
		EXPECT_EQ(Listed(building.GetBuildRoundBox()), covered) << id;
		EXPECT_EQ(Listed(building.GetBuildTouchBox()), touched) << id;
	}
	OutMapBuildData two = Building(2);
	EXPECT_TRUE(two.IsNearBuild({12, 6}));
	EXPECT_FALSE(two.IsNearBuild({13, 5}));
}

TEST(OutMapBuildData, FindsAFreeCellBesideIt) {
	ChangedRows rows(CSV::autumn_fire_button::ms_table, R"([{"id": 4, "cover_area_x": 4, "cover_area_y": 1}])");
	// Four wide, it takes the columns 9 to 12. The search gives 7, then 13 once 7 is blocked. With
	// 13 columns, counted from 0, column 13 is gone too, and the building's own box comes back.
	AStarFindPath::nColumnCount = 14;
	AStarFindPath::nRowCount = 14;
	EXPECT_EQ(Building(4).BuildNearBox(), Vec2(7, 5));
	AStarFindPath::ObstaclesNodeList->push_back({7, 5});
	EXPECT_EQ(Building(4).BuildNearBox(), Vec2(13, 5));
	AStarFindPath::nColumnCount = 13;
	EXPECT_EQ(Building(4).BuildNearBox(), Vec2(10, 5));
	// Grid size and obstacles are static, so they are put back for the tests that follow.
	ResetGlobals();
}

TEST(OutMapBuildData, WearsDownAndBreaks) {
	ChangedRows rows(CSV::autumn_fire_button::ms_table, R"([
		{"id": 1, "type_def": 5, "total_durability": 10, "consume_durability": [4, 6], "destroy_def": 1,
			"building_health_def": 50, "health_reduce_def": 20},
		{"id": 2, "consume_durability": [1]}
	])");
	OutMapBuildData trap = Building(1);
	auto wearIn = [&](int weather) {
		PlayerData::GetWorldInfo()->WeatherID = weather;
		trap.DeleteDurability();
	};
	// These four together wear off 4, the first rate. Weather 56 takes the second: 4 + 6 reaches
	// the total of 10, where 4 + 4 would leave the trap usable.
	for (int weather : {0, 54, 55, 57}) wearIn(weather);
	EXPECT_EQ(trap.FuelConsumptionNum, 4);
	EXPECT_TRUE(trap.BuildIsCanUse());
	wearIn(56);
	EXPECT_FALSE(trap.BuildIsCanUse());
	trap.Repair();
	EXPECT_TRUE(trap.BuildIsCanUse());

	OutMapBuildData endless = Building(2);
	endless.FuelConsumptionNum = 1000;
	EXPECT_TRUE(endless.BuildIsCanUse());

	// Each injury takes 20 of 50: one gives 20 / 50 = 0.4, two make 40 and leave it standing,
	// three make 60 and break it.
	trap.Injured();
	EXPECT_EQ(trap.InjuredPara(), 0.4f);
	trap.Injured();
	EXPECT_FALSE(trap.IsBreakdown());
	trap.Injured();
	EXPECT_TRUE(trap.IsBreakdown());
}

TEST(OutMapSystem, CountsTheBuildingsOfAMap) {
	OutMapSystem maps;
	maps.playerData.MapID = 100001;
	for (int id : {7, 8, 7}) maps.outMapBuildDatas.push_back(std::make_shared<OutMapBuildData>(Building(id)));
	maps.OutMapDic["100000"] = std::make_shared<OutMapData>();
	maps.OutMapDic["100000"]->outMapBuildDatas = {std::make_shared<OutMapBuildData>(Building(7))};
	EXPECT_EQ(maps.GetBuildNum(100001, 7), 2);
	EXPECT_EQ(maps.GetBuildNum(100000, 7), 1);
	EXPECT_EQ(maps.GetBuildNum(100002, 7), 0);
}

TEST(OutMapUnitData, FindsTheRowThatPlacedIt) {
	ChangedRows rows(CSV::map_data::ms_table, R"([
		{"id": 1, "name": "70", "box_postion": "3_4"},
		{"id": 2, "name": "7", "box_postion": "3_4"},
		{"id": 3, "name": "7", "box_postion": "5_4"}
	])");
	OutMapUnitData unit;
	unit.ID = 7;
	unit.BoxPosition = "5_4";
	EXPECT_EQ(unit.GetMapDataID(), 3);
	unit.BoxPosition = "6_4";
	EXPECT_EQ(unit.GetMapDataID(), 0);
	OutMapPlaceObjectsData object;
	object.Name = "70";
	object.BoxPostion = "3_4";
	EXPECT_EQ(object.GetMapDataID(), 1);
	// Opposite hurts must cancel: 2.9 and -2.9 leave 0, and 5 remains. Rounding each down would
	// give 2 - 3 + 5 = 4.
	for (double hurt : {2.9, -2.9, 5.0}) unit.LossHp(hurt);
	EXPECT_EQ(unit.UnitLossHp, 5);
}
