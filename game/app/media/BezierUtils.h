#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <vector>

/// Points of Bezier curves, for the paths of thrown things and hint arrows. `t` runs from 0 at the first point
/// to 1 at the last.
class BezierUtils {
public:
	static Vec3 CalculateLineBezierPoint(float t, Vec3 p0, Vec3 p1);
	static Vec3 CalculateCubicBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2); ///< one control point
	static Vec3 CalculateThreePowerBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3);

	/// `segmentNum` points at equal steps of t: without the start point, with the end point.
	static std::vector<Vec3> GetLineBeizerList(Vec3 startPoint, Vec3 endPoint, int segmentNum);
	static std::vector<Vec3> GetCubicBeizerList(Vec3 startPoint, Vec3 controlPoint, Vec3 endPoint, int segmentNum);
	static std::vector<Vec3> GetThreePowerBeizerList(Vec3 startPoint, Vec3 controlPoint1, Vec3 controlPoint2,
	                                                 Vec3 endPoint, int segmentNum);

	/// Samples of the curve through the first `count` points, from t = 0 on in steps. A step that leads nowhere
	/// gives the first sample alone.
	static std::vector<Vec2> draw_bezier_curves(const std::vector<Vec2> &points, int count, float step);
	/// A point of the curve of any degree. Throws std::out_of_range when there are fewer than `count` points.
	static Vec2 bezier_interpolation_func(float t, const std::vector<Vec2> &points, int count);
	/// n over k; 0 where k lies outside 0 to n.
	static uint64_t calc_combination_number(int n, int k);
};
