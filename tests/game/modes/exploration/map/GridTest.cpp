/*
 * Checks the grid of boxes that AStarFindPath lays over a map's picture: turning places into
 * boxes, neighbours, occupied boxes and the search for a way. The grid is static, so the fixture
 * sets it up for a picture of 600 by 600 and resets the globals after each test.
 */
#include "game/modes/exploration/AStarFindPath.h"

#include "engine/base/Global.h"

#include <gmock/gmock.h>

using NewMap_2::AStarFindPath;
using NewMap_2::Coordinates;
using testing::ElementsAre;

namespace {

class ExplorationGrid : public testing::Test {
protected:
	ExplorationGrid() { AStarFindPath::InitMapInfo(600, 600); }
	~ExplorationGrid() { ResetGlobals(); }
};

} // namespace

TEST_F(ExplorationGrid, LiesOverThePicture) {
	EXPECT_EQ(AStarFindPath::nColumnCount, 11);
	EXPECT_EQ(AStarFindPath::nRowCount, 10);
	// The picture is centred on 0 and a box measures 60, so the first one has its middle at -300 +
	// 30 = -270.
	EXPECT_EQ(AStarFindPath::GetBoxPosition({0, 0}), Vec2(-270, -270));
	EXPECT_TRUE(AStarFindPath::BoxIsObstacles({10, 4})) << "the column beyond the edge";
	const struct {
		Vec2 place;
		// A box begins at its lower edge: -241 is still in column 0, -240 is in column 1. A place
		// outside also answers {0, 0}, so BoxIsInMap has to tell the two apart.
		Coordinate box;
	} places[] = {{{-300, -300}, {0, 0}}, {{-241, -300}, {0, 0}}, {{-240, -300}, {1, 0}},
	              {{-300, -240}, {0, 1}}, {{0, 900}, {0, 0}},     {{299, 299}, {9, 9}}};
	for (auto &[place, box] : places) EXPECT_EQ(AStarFindPath::GetBoxCoordinate(place), box);
	EXPECT_FALSE(AStarFindPath::BoxIsInMap(Vec2{0, 900}));
}

TEST_F(ExplorationGrid, KnowsWhatLiesAround) {
	EXPECT_THAT(AStarFindPath::GetRoundBox({0, 0}), ElementsAre(Coordinate{0, 1}, Coordinate{1, 1}, Coordinate{1, 0}));
	// Two boxes side by side have a ring of 4 * 3 - 2 = 10 around them.
	EXPECT_EQ(AStarFindPath::GetRoundBox(Coordinates{{4, 4}, {5, 4}}).size(), 10u);
}

TEST_F(ExplorationGrid, FreesABoxWithItsLastOccupant) {
	AStarFindPath::AddObstaclesNode({3, 3});
	AStarFindPath::AddObstaclesNode({3, 3});
	// Refused with false because the box is taken, so there are two occupants and not three. The
	// first removal leaves it occupied, the second frees it, and a third changes nothing.
	EXPECT_FALSE(AStarFindPath::AddObstaclesNode({3, 3}, false));
	for (bool isLeft : {true, false, false}) {
		AStarFindPath::RemoveObstaclesNode({3, 3});
		EXPECT_EQ(AStarFindPath::BoxIsObstacles({3, 3}), isLeft);
	}
}

TEST_F(ExplorationGrid, FindsAWayToWhatStandsInIt) {
	// A wall in column 4 with its one gap at row 8.
	for (int row = 0; row < 10; row++)
		if (row != 8) AStarFindPath::AddObstaclesNode({4, row});
	auto way = [](Coordinates passable, Coordinates cannotGo) {
		return AStarFindPath::Ask({2, 2}, {{6, 2}}, std::move(passable), std::move(cannotGo)).FindPath2();
	};
	AStarFindPath::AddObstaclesNode({6, 2});
	Coordinates around = way({}, {}), through = way({{4, 2}}, {});
	ASSERT_FALSE(around.empty());
	EXPECT_EQ(around.back(), (Coordinate{6, 2}));
	EXPECT_THAT(around, testing::Contains(Coordinate{4, 8}));
	// With {4, 2} made passable the way is straight, from column 2 to column 6, and counts the
	// start as well.
	EXPECT_EQ(through.size(), 5u);
	EXPECT_THAT(way({}, {{4, 8}}), ElementsAre());
	EXPECT_THAT(AStarFindPath::Ask({2, 2}, {{60, 2}}).FindPath2(), ElementsAre()) << "outside";
}
