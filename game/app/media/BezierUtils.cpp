/*
 * Computes points on Bezier curves in two ways. The Vec3 functions use the written-out formulas
 * for two, three and four points, and the list functions sample them through `Points`. The Vec2
 * functions take any number of points and reduce them by repeated blending, so they need no
 * binomial coefficients.
 */
#include "game/app/media/BezierUtils.h"

#include <algorithm>
#include <stdexcept>

namespace {

template<class Curve> std::vector<Vec3> Points(int segmentNum, Curve curve) {
	std::vector<Vec3> points;
	// Counting from 1 leaves out the start: 4 segments give t = 0.25, 0.5, 0.75 and 1. With 0 or
	// fewer the list is empty.
	for (int i = 1; i <= segmentNum; i++) points.push_back(curve(float(i) / float(segmentNum)));
	return points;
}

} // namespace

Vec3 BezierUtils::CalculateLineBezierPoint(float t, Vec3 p0, Vec3 p1) { return p0 * (1 - t) + p1 * t; }

Vec3 BezierUtils::CalculateCubicBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2) {
	float u = 1 - t;
	return p0 * (u * u) + p1 * (2 * u * t) + p2 * (t * t);
}

Vec3 BezierUtils::CalculateThreePowerBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3) {
	float u = 1 - t;
	return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
}

std::vector<Vec3> BezierUtils::GetLineBeizerList(Vec3 startPoint, Vec3 endPoint, int segmentNum) {
	return Points(segmentNum, [&](float t) { return CalculateLineBezierPoint(t, startPoint, endPoint); });
}

std::vector<Vec3> BezierUtils::GetCubicBeizerList(Vec3 startPoint, Vec3 controlPoint, Vec3 endPoint, int segmentNum) {
	return Points(segmentNum,
	              [&](float t) { return CalculateCubicBezierPoint(t, startPoint, controlPoint, endPoint); });
}

std::vector<Vec3> BezierUtils::GetThreePowerBeizerList(Vec3 startPoint, Vec3 controlPoint1, Vec3 controlPoint2,
                                                       Vec3 endPoint, int segmentNum) {
	return Points(segmentNum, [&](float t) {
		return CalculateThreePowerBezierPoint(t, startPoint, controlPoint1, controlPoint2, endPoint);
	});
}

std::vector<Vec2> BezierUtils::draw_bezier_curves(const std::vector<Vec2> &points, int count, float step) {
	// Taken before the checks, so too few points throw even when no further sample would follow.
	std::vector<Vec2> samples{bezier_interpolation_func(0, points, count)};
	if (count <= 1) return samples;
	// A step too small to change t would go on for ever, like one that is not above 0.
	for (float t = 0; t + step > t && t + step <= 1;)
		samples.push_back(bezier_interpolation_func(t += step, points, count));
	// The end point is in the list only if the steps land on 1: a step of 0.4 gives t = 0, 0.4 and
	// 0.8.
	return samples;
}

Vec2 BezierUtils::bezier_interpolation_func(float t, const std::vector<Vec2> &points, int count) {
	if (points.empty() || count > int(points.size())) throw std::out_of_range("too few points for the curve");
	// A count below 1 is treated as 1 and gives the first point.
	std::vector<Vec2> level(points.begin(), points.begin() + std::max(count, 1));
	// De Casteljau's scheme: each round blends neighbours and leaves one value fewer. At t = 0.5
	// the values 0, 4, 8 become 2, 6 and then 4. Going upwards reads level[i + 1] before it is
	// overwritten.
	for (size_t last = level.size() - 1; last > 0; last--)
		for (size_t i = 0; i < last; i++) level[i] = level[i] * (1 - t) + level[i + 1] * t;
	return level[0];
}

uint64_t BezierUtils::calc_combination_number(int n, int k) {
	// Also catches a negative n, which must not reach the size of the row.
	if (k < 0 || k > n) return 0;
	std::vector<uint64_t> row(size_t(n) + 1);
	row[0] = 1;
	// Builds Pascal's triangle in a single row. Going from right to left keeps row[j - 1] at its
	// value from the round before; n = 4 ends as 1 4 6 4 1. From n = 68 on the middle values
	// exceed 64 bits and wrap.
	for (int r = 1; r <= n; r++)
		for (int j = r; j > 0; j--) row[size_t(j)] += row[size_t(j) - 1];
	return row[size_t(k)];
}
