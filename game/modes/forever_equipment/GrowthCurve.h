#pragma once

/// How gear and artifacts grow with a level or a grade, and what each step costs.
inline float GrowthCurve(int level, float square, float linear, float constant) {
	auto x = float(level);
	return square * x * x + linear * x + constant;
}
