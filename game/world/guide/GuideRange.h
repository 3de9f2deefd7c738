#pragma once

#include "engine/base/Geometry.h"

/// A part of the tutorial: the first hours, or one feature. All share one step, ExplorationSchedule::GuideID, whose
/// number tells to which of them it belongs. Each feature describes its own beside its first screen, which calls
/// GuidePanel::Begin:
///
///     static const GuideRange::Of tutorial({.first = 3200, .last = 3205, .position = …, .finish = …});
struct GuideRange {
	static constexpr int MaxStartGuide = 49, MaxHomeGuide = 112;

	int first = 0; ///< its steps begin here, and end where another range begins
	int last = 0;  ///< the step with which it is done
	/// Where the hand points, by GuidePositions. None: its steps point nowhere.
	Vec3 (*position)(int GuideID) = nullptr;
	/// Notes that the player has been through it, or has skipped it.
	void (*finish)(bool isPass) = nullptr;
	/// Goes on with it when the game was left in its middle. None: it waits until its screen is opened again.
	void (*resume)() = nullptr;

	struct Of;
	static const GuideRange &For(int GuideID);

	/// After a feature's part, the tutorial goes on where it was before.
	void Finish(bool isPass) const;
	/// The step at which it was broken off, or its first one.
	int Resumed() const;

	/// Whether the step belongs to a feature.
	static bool Returns(int GuideID) { return GuideID >= 200; }
};

struct GuideRange::Of : GuideRange {
	explicit Of(const GuideRange &range);
};
