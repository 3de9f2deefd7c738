/*
 * Checks a grid of hexagons by its numbers: where boxes lie, which of them touch, how many steps
 * part them and what way leads round obstacles. A map is given its size by InitHexagonInfo before
 * it is asked for anything. Distances and the text of a box come from static methods, which need
 * no map.
 */
#include "game/modes/expedition/causeway/HexagonMap.h"

#include <gtest/gtest.h>

namespace {

using Boxes = std::vector<Coordinate>;

HexagonMap Small() {
	HexagonMap map;
	map.InitHexagonInfo(300, 150);
	return map;
}

TEST(HexagonMaps, CoverThePicture) {
	HexagonMap map = Small();
	EXPECT_EQ(map.MapPointList().size(), 14u);
	EXPECT_EQ(map.GetPos({0, 0}), (Vec2{-105.5f, -37.5f}));
	EXPECT_NEAR(map.GetPos({2, 1}).x, 107.2f, 0.01f);

	EXPECT_EQ(map.GetRoundBox({0, 0}), (Boxes{{1, 0}, {0, 1}}));
	EXPECT_EQ(map.GetRoundBox({2, 1}), (Boxes{{1, 1}, {3, 1}, {2, 0}, {3, 0}})) << "nobody enters the top row";
	EXPECT_EQ(map.GetMapScopeBox({7, -3}), (Coordinate{3, 0}));

	// The boxes 0,0 and 1,0 are about 85.1 apart, so their middle is near x = -62.96. This point
	// lies just left of it and in no box: GetBox gives -1, GetHexagonBoxPosition gives zero. A
	// step of 0.2 to the right crosses the middle, and NearestBox picks 1,0.
	Vec2 gap{-63.05f, -37.5f};
	EXPECT_EQ(map.GetBox(gap), -1);
	EXPECT_EQ(map.GetHexagonBoxPosition(gap), Coordinate::zero);
	EXPECT_EQ(map.NearestBox(gap + Vec2{0.2f, 0}), (Coordinate{1, 0}));
	for (const auto &node : map.MapPointList()) EXPECT_EQ(map.GetHexagonBoxPosition(node.position), node.box);
}

TEST(HexagonMaps, CountSteps) {
	// Odd rows are shifted half a box to the right: 0,1 touches both 0,0 and 1,0, while 1,1 is two
	// steps from 0,0.
	const struct {
		Coordinate a, b;
		int steps;
	} Cases[] = {
	    {{0, 0}, {0, 1}, 1}, {{0, 0}, {1, 1}, 2}, {{0, 1}, {1, 0}, 1}, {{0, 0}, {0, 2}, 2}, {{3, 4}, {3, 4}, 0}};
	for (auto [a, b, steps] : Cases) EXPECT_EQ(HexagonMap::posDistance(a, b), steps) << a.Text() << " " << b.Text();
}

TEST(HexagonMaps, ReadBothSpellingsOfABox) {
	EXPECT_EQ(HexagonMap::BoxText({3, 14}), "(3.00, 14.00)");
	for (const char *text : {"(3.00, 14.00)", "3_14"}) EXPECT_EQ(HexagonMap::ReadBox(text), (Coordinate{3, 14}));
	EXPECT_EQ(HexagonMap::ReadBox("nonsense"), Coordinate::zero);
}

TEST(HexagonMaps, LeadAroundObstaclesOrAsNearAsTheyCan) {
	HexagonMap map;
	map.InitHexagonInfo(900, 600);
	map.SetObstaclesNodeList({"(3.00, 0.00)", "3_1", "3_2", "(3.00, 3.00)", "9_9"});
	HexagonMap::Path way;
	ASSERT_TRUE(map.FindPath_Hexagon({1, 1}, {6, 1}, way));
	EXPECT_EQ(way.front(), (Coordinate{1, 1}));
	EXPECT_EQ(way.back(), (Coordinate{6, 1}));
	for (size_t i = 1; i < way.size(); i++) {
		EXPECT_TRUE(map.Touches(way[i - 1], way[i]));
		EXPECT_FALSE(map.NodeIsObstacles(way[i]));
	}

	// A failed search still fills way, here with a path that ends beside the goal.
	EXPECT_FALSE(map.FindPath_Hexagon({1, 1}, {3, 1}, way)) << "nobody stands on an obstacle";
	EXPECT_TRUE(map.Touches(way.back(), {3, 1}));
	EXPECT_FALSE(map.FindPath_Hexagon({1, 1}, {1, 1}, way));
	EXPECT_EQ(way, (Boxes{{1, 1}}));
	EXPECT_TRUE(map.Touches({1, 1}, {1, 1})) << "whoever has walked onto a thing's box can use it from there";
}

} // namespace
