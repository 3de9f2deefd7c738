/*
 * Checks which bonus entries answer a query, and how chance effects use the event counts in the
 * saved progress.
 */
#include "game/modes/forever_equipment/CommonEffectModule.h"

#include "game/world/WorldRecords.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

namespace {

TEST(CommonEffects, ApplyWhereTypeFlagAndBothParametersFit) {
	// First parameter 3 fits 1 and 2, and a second of -1 fits 29 as well as 1. For type 25 the
	// second is a chance: 10000 hits, 0 misses.
	const struct {
		CommonEffectModule::TabPara entry;
		CommonEffectModule::EventPara query;
		float value;
	} cases[] = {
	    {{1, 0, 3, -1, 5}, {1, 0, 1, 29}, 5},     {{1, 0, 3, -1, 5}, {1, 0, 2, 1}, 5},
	    {{1, 1, 2, 100, 10}, {1, 1, 2, 8}, 10},   {{1, 1, 2, 100, 10}, {1, 1, 2, 9}, 0},
	    {{1, 1, 2, 101, 10}, {1, 1, 2, 9}, 10},   {{1, 1, 2, 100, 10}, {1, 1, 1, 4}, 0},
	    {{1, 0, 1, 7, 4}, {1, 1, 1, 7}, 0},       {{1, 0, 0, 0, 4}, {1, 0, 1, 7}, 0},
	    {{17, 0, 0, -1, 3}, {17, 0, 5, 6}, 3},    {{17, 0, 5, 0, 3}, {17, 0, 4, 6}, 0},
	    {{17, 0, 5, 6, 3}, {17, 0, 5, 7}, 0},     {{17, 0, 5, 6, 3}, {21, 0, 5, 6}, 0},
	    {{25, 0, 6, 10000, 2}, {25, 1, 6, 0}, 2}, {{25, 0, 6, 0, 2}, {25, 0, 6, 0}, 0},
	    {{25, 0, 0, 10000, 2}, {25, 0, 6, 0}, 0},
	};
	for (auto &one : cases)
		EXPECT_EQ(CommonEffectModule::GetEffectAdd(one.entry, one.query), one.value) << &one - cases;
}

TEST(CommonEffects, ADoublingThatLuckWithholdsComesAfterSoManyEvents) {
	Game game;
	game.Begin("ashore");
	auto &events = WorldRecords::Progress().EventHappenTimesDic;
	auto roll = [](float chance) { return CommonEffectModule::GetEffectAdd({26, 0, 6, chance, 3}, {26, 0, 6, 0}); };
	EXPECT_EQ(roll(0), 0);
	// The value 3 is the count that forces the effect: at 2 a chance of 0 still fails.
	events["6"] = 2;
	EXPECT_EQ(roll(0), 0);
	events["6"]++;
	EXPECT_EQ(roll(0), 1);
	// Checks the reset to 0 and leaves 1, so the lucky roll below has something to reset.
	EXPECT_EQ(events["6"]++, 0);
	EXPECT_EQ(roll(10000), 1);
	EXPECT_EQ(events["6"], 0);
}

} // namespace
