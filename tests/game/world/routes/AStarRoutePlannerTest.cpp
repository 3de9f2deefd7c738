/*
 * Checks the grid planner against a table of expected routes, against PlainPlanner on random
 * grids, and through PathRequest, which builds an invader's way on such a search. The table also
 * fixes which of several equally short routes comes out, so a change to the order of neighbours or
 * to the handling of ties shows up here. In both the table and the random rounds a planner is made
 * with its size, gets its obstacles through Initialize and is then asked by Plan.
 */
#include "game/world/routes/AStarRoutePlanner.h"

#include "game/home/invasion/units/PathRequest.h"
#include "tests/game/world/routes/PlainPlanner.h"

#include <gtest/gtest.h>

#include <random>

using Routes::AStarRoutePlanner;

namespace {

TEST(RoutePlanner, TakesTheRoutesThatItsOrderOfChoiceGives) {
	const struct {
		const char *what;
		int size;
		Cells obstacles;
		Cell start;
		Cells destinations;
		// Holds no value where no route exists. The bare {} in the last column means that, not a
		// route without cells.
		std::optional<Cells> route;
	} cases[] = {
	    {"across", 3, {}, {0, 0}, {{2, 2}}, Cells{{0, 0}, {1, 1}, {2, 2}}},
	    {"straight", 3, {}, {0, 0}, {{2, 0}}, Cells{{0, 0}, {1, 0}, {2, 0}}},
	    {"ties go to the first seen", 6, {}, {0, 0}, {{3, 5}}, Cells{{0, 0}, {0, 1}, {0, 2}, {1, 3}, {2, 4}, {3, 5}}},
	    {"to itself", 5, {}, {2, 2}, {{2, 2}}, Cells{{2, 2}, {3, 2}, {2, 2}}},
	    {"to itself across a corner",
	     3,
	     {{0, 1}, {2, 1}, {1, 0}, {1, 2}},
	     {1, 1},
	     {{1, 1}},
	     Cells{{1, 1}, {2, 0}, {1, 1}}},
	    {"to itself, boxed in", 1, {}, {0, 0}, {{0, 0}}, {}},
	    {"between two corners", 3, {{1, 0}, {0, 1}, {7, 7}, {-1, 0}}, {0, 0}, {{2, 2}}, Cells{{0, 0}, {1, 1}, {2, 2}}},
	    {"from a blocked cell", 3, {{0, 0}}, {0, 0}, {{1, 0}}, Cells{{0, 0}, {1, 0}}},
	    {"to a blocked cell", 3, {{2, 2}}, {0, 0}, {{2, 2}}, {}},
	    {"to a walled-in cell", 4, {{2, 2}, {2, 3}, {3, 2}}, {0, 0}, {{3, 3}}, {}},
	    {"east first", 4, {}, {0, 0}, {{0, 3}, {3, 0}}, Cells{{0, 0}, {1, 0}, {2, 0}, {3, 0}}},
	    {"to nowhere", 3, {}, {0, 0}, {}, {}},
	};
	for (auto &[what, size, obstacles, start, destinations, route] : cases) {
		AStarRoutePlanner planner(size, size);
		planner.Initialize(obstacles);
		EXPECT_EQ(planner.Plan(start, destinations), route) << what;
	}
}

// The default grid takes x from 0 to 50 and y from 0 to 29. One destination outside is enough to
// throw, even next to a good one.
TEST(RoutePlanner, RefusesAnEndOutsideTheGrid) {
	AStarRoutePlanner planner;
	EXPECT_TRUE(planner.Plan({0, 0}, Cell{50, 29}));
	EXPECT_THROW(planner.Plan({0, 0}, Cell{51, 0}), std::invalid_argument);
	EXPECT_THROW(planner.Plan({0, -1}, Cell{1, 1}), std::invalid_argument);
	EXPECT_THROW(planner.Plan({0, 0}, Cells{{1, 1}, {0, 30}}), std::invalid_argument);
}

TEST(RoutePlanner, FindsTheSameRoutesAsPlainLists) {
	constexpr int Lines = 14, Columns = 20;
	// The fixed seed gives the same grids on each run, so a failing round can be repeated by its
	// number.
	std::mt19937 dice(7);
	auto anywhere = [&] { return Cell{int(dice() % Columns), int(dice() % Lines)}; };
	int found = 0;
	for (int round = 0; round < 300; round++) {
		// Up to 249 obstacles fall on 280 cells, with repeats, so the grids run from empty to
		// crowded. There is at least one destination, which PlainPlanner needs.
		Cells obstacles(size_t(round % 250)), destinations(size_t(1 + round % 3));
		std::ranges::generate(obstacles, anywhere);
		std::ranges::generate(destinations, anywhere);
		AStarRoutePlanner planner(Lines, Columns);
		PlainPlanner plain(Lines, Columns);
		planner.Initialize(obstacles);
		plain.Initialize(obstacles);
		Cell start = anywhere();
		auto route = planner.Plan(start, destinations);
		ASSERT_EQ(route, plain.Plan(start, destinations)) << "round " << round;
		found += route.has_value();
	}
	// Some rounds must find a route and some must fail, or the comparison would leave one of the
	// two outcomes untested.
	EXPECT_GT(found, 150);
	EXPECT_LT(found, 300);
}

TEST(RoutePlanner, AnInvadersRequestGoesThroughDefencesOnlyWhereItMust) {
	const Cells column{{1, 0}, {1, 1}, {1, 2}}, straight{{0, 0}, {1, 0}, {2, 0}};
	auto way = [](Cell to, Cells obstacles, Cells fixed) {
		return PathRequest{{0, 0}, to, obstacles, fixed, 3, 3}.GetWay();
	};
	// Obstacles under the start and the target do not count, but the one at (1, 0) is walked
	// around.
	EXPECT_EQ(way({2, 0}, {{1, 0}, {2, 0}, {0, 0}}, {}), (Cells{{0, 0}, {1, 1}, {2, 0}}));
	// The column closes the whole grid, so the way leads straight through it. Once the same cells
	// are also fixed, no way is left.
	EXPECT_EQ(way({2, 0}, column, {}), straight);
	EXPECT_EQ(way({2, 0}, column, column), Cells());
	EXPECT_EQ(way({3, 0}, {}, {}), Cells());
}

} // namespace
