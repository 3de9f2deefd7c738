/*
 * Checks that game time stands still while at least one begun Clock::Hold is left, whatever the
 * order in which holds begin and end, and that destroying a hold releases it as End does.
 */
#include "engine/Engine.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Hold.h"

#include <gtest/gtest.h>
#include <optional>

namespace {

TEST(ClockTest, TimeGoesOnWhenNobodyHoldsItAnyMore) {
	auto moves = [] {
		double before = Clock::Game();
		Engine::Step(0.1f);
		return Clock::Game() > before;
	};
	Clock::Hold outer;
	std::optional<Clock::Hold> inner(std::in_place);
	EXPECT_TRUE(moves()) << "one that has not begun holds nothing";
	outer.Begin();
	inner->Begin();
	inner->Begin();
	inner->End();
	EXPECT_FALSE(moves()) << "the outer one still holds it";
	inner->Begin();
	outer.End();
	EXPECT_FALSE(moves());
	inner.reset(); // its screen is gone
	EXPECT_TRUE(moves());
	Engine::End();
}

} // namespace
