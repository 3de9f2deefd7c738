#pragma once

#include "engine/base/Geometry.h"

#include <initializer_list>

/// What the parts of the tutorial (GuideRange) need to say where its hand points.
namespace GuidePositions {

constexpr Vec3 Nowhere{-10000, -1000, 0}; ///< the screen that a step needs is not there, or a story is told
constexpr Vec3 Origin;

/// The screen into which some steps point: a GuideTarget.
struct Target {
	int first, last;
	const char *panel;
};
/// For a step that no screen is named for: `otherwise`.
Vec3 PointInto(std::initializer_list<Target> targets, int GuideID, Vec3 otherwise);
/// Some steps say themselves where they point.
Vec3 OwnPlace(int GuideID);

/// Whether a step's story is being told, or begins now. Its end leads to the next step.
bool IsTelling(int GuideID, bool isReady = true);

} // namespace GuidePositions
