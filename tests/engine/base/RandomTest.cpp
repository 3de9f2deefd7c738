/*
 * Draws from Random and Whim, two generators that Random::Seed restarts together. Draws from one
 * must not shift the other.
 */
#include "engine/base/Random.h"

#include "engine/base/Whim.h"

#include <gtest/gtest.h>

#include <climits>
#include <set>

TEST(Random, StaysWithinBoundsInEitherOrder) {
	std::set<int> seen;
	for (int i = 0; i < 1000; i++) {
		// For whole numbers the larger bound is left out whichever comes first, so 4 never
		// appears.
		seen.insert(Random::Range(4, 1));
		float value = Random::Range(2.0f, -1.0f);
		EXPECT_TRUE(value >= -1 && value <= 2);
		EXPECT_LE(Whim::InDisc().Length(), 1.00001f);
	}
	EXPECT_EQ(seen, (std::set{1, 2, 3}));
	EXPECT_EQ(Random::Range(5, 5), 5);
	Random::Range(INT_MIN, INT_MAX);
}

TEST(Random, ASeedRepeatsEverything) {
	auto draw = [] {
		Random::Seed(7);
		return Random::Uuid4() + std::to_string(Random::Range(0, 1000000));
	};
	std::string first = draw();
	EXPECT_EQ(first, draw());
	// Index 14 follows 8 digits, a dash, 4 digits and a dash: the version digit of a UUID.
	EXPECT_EQ(first[14], '4');
	EXPECT_NE(Random::Uuid4(), Random::Uuid4());
}

TEST(Random, WhatIsSeenAndHeardChangesNoRule) {
	auto draw = [](int whims) {
		Random::Seed(7);
		for (int i = 0; i < whims; i++) Whim::Range(0, 100);
		return std::pair{Random::Range(0, 1000000), Whim::Range(0, 1000000)};
	};
	EXPECT_EQ(draw(0).first, draw(3).first);
	EXPECT_NE(draw(0).second, draw(3).second);
	EXPECT_EQ(draw(3), draw(3));
}
