/*
 * Checks the curve helpers on points whose results can be worked out by hand: lists along
 * straight, quadratic and cubic curves, a sampler for any number of control points, and the
 * combinations.
 */
#include "game/app/media/BezierUtils.h"

#include <gmock/gmock.h>

#include <stdexcept>

using testing::ElementsAre;

TEST(BezierUtils, ListsLeaveOutTheStartAndHoldTheEnd) {
	Vec3 a(0, 0), c(4, 8), b(8, 0);
	EXPECT_THAT(BezierUtils::GetCubicBeizerList(a, c, b, 1), ElementsAre(b));
	// At a quarter of the way the control point weighs 2 * 0.25 * 0.75 = 0.375 and the end 0.0625,
	// so (1.5, 3) + (0.5, 0) = (2, 3).
	EXPECT_THAT(BezierUtils::GetCubicBeizerList(a, c, b, 4), ElementsAre(Vec3(2, 3), Vec3(4, 4), Vec3(6, 3), b));
	EXPECT_THAT(BezierUtils::GetLineBeizerList(a, b, 2), ElementsAre(Vec3(4, 0), b));
	EXPECT_THAT(BezierUtils::GetThreePowerBeizerList(a, c, c, b, 2), ElementsAre(Vec3(4, 6), b));
	EXPECT_TRUE(BezierUtils::GetLineBeizerList(a, b, 0).empty());
}

TEST(BezierUtils, SamplesEndWhateverTheStep) {
	std::vector<Vec2> points{{0, 0}, {4, 8}, {8, 0}};
	// Unlike the lists above, the samples hold the start too.
	EXPECT_THAT(BezierUtils::draw_bezier_curves(points, 3, 0.25f),
	            ElementsAre(Vec2{0, 0}, Vec2{2, 3}, Vec2{4, 4}, Vec2{6, 3}, Vec2{8, 0}));
	// Steps like these would never reach the end, so sampling has to stop after one point.
	for (float step : {0.0f, -1.0f, NAN}) EXPECT_EQ(BezierUtils::draw_bezier_curves(points, 3, step).size(), 1u);
	EXPECT_EQ(BezierUtils::draw_bezier_curves(points, 1, 0.25f).size(), 1u);
	EXPECT_THROW(BezierUtils::bezier_interpolation_func(0.5f, {}, 3), std::out_of_range);
	// The count may not exceed the points given.
	EXPECT_THROW(BezierUtils::bezier_interpolation_func(0.5f, points, 4), std::out_of_range);
}

TEST(BezierUtils, CountsCombinations) {
	EXPECT_EQ(BezierUtils::calc_combination_number(5, 2), 10u);
	EXPECT_EQ(BezierUtils::calc_combination_number(4, 0), 1u);
	// The result fits into 64 bits but 60! does not, so whole factorials cannot be used.
	EXPECT_EQ(BezierUtils::calc_combination_number(60, 30), 118264581564861424u);
	EXPECT_EQ(BezierUtils::calc_combination_number(4, 5), 0u);
}
