/*
 * Checks how a picture centred on the origin is divided into square cells of 40 units, and how
 * places and cells are turned into each other.
 */
#include "game/home/MapLatticeData.h"

#include <gtest/gtest.h>

TEST(MapLattice, CoversThePictureWithCells) {
	// The first centre lies half the width to the left, in whole numbers, plus half a cell: 2001
	// gives -1000 + 20 = -980, and 30 gives -15 + 20 = 5. Even width 0 keeps one column.
	struct {
		int width;
		size_t columns;
		float first;
	} cases[] = {{2000, 50, -980}, {2001, 50, -980}, {30, 1, 5}, {0, 1, 20}};
	for (auto c : cases) {
		MapLatticeData::SetMapCheckX(c.width);
		EXPECT_EQ(MapLatticeData::GetMapCheckX().size(), c.columns) << c.width;
		EXPECT_EQ(MapLatticeData::GetMapCheckX()[0], c.first) << c.width;
	}
}

TEST(MapLattice, LeadsFromPlacesToCellsAndBack) {
	MapLatticeData::SetMapCheckX(2000);
	MapLatticeData::SetMapCheckY(1200);
	EXPECT_EQ(MapLatticeData::PostionToBox({0, 1}), Vec2(24, 15)) << "the line between two belongs to the lower one";
	// Beyond the edge at 1000 a place falls into column 0, not the nearest one.
	EXPECT_EQ(MapLatticeData::PostionToBox({1200, 599}), Vec2(0, 29));
	// Fractions are cut off, so 2.9 means cell 2: -980 + 2 * 40 = -900. Cells outside are drawn to
	// the nearest end, -3 to 0 and 99 to 29.
	EXPECT_EQ(MapLatticeData::BoxToPosition({2.9f, 0.4f}), Vec2(-900, -580));
	EXPECT_EQ(MapLatticeData::BoxToPosition({-3, 99}), Vec2(-980, 580));
}
