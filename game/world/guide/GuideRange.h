#pragma once

#include "game/world/guide/GuidePositions.h"

/// A part of the tutorial: the first hours, or one feature. All share one step, ExplorationSchedule::GuideID, whose
/// number tells to which of them it belongs.
struct GuideRange {
	static constexpr int MaxStartGuide = 49, MaxHomeGuide = 112, MaxLostLandGuide = 211, MaxArtifactGuide = 310,
	                     MaxForeverEquipGuide = 414, MaxMiningGuide = 508, MaxSquareGuide = 1005, MaxFightGuide = 1014,
	                     MaxPuzzle1EndGuide = 2006, MaxOpenPuzeele1Guide = 2009, MaxPVPGuide = 3012,
	                     MaxWheelBattleGuide = 3111, MaxViticulturePanelGuide = 3205, MaxIslandElimimateGuide = 4012;

	int end;                                       ///< its steps are below this, and not in a range before it
	int last;                                      ///< the step with which it is done
	Vec3 (GuidePositions::*position)(int GuideID); ///< none: its steps point nowhere
	/// Notes that the player has been through it, or has skipped it, and where the tutorial goes on.
	void (*finish)(bool isPass);

	static const GuideRange &Of(int GuideID);
	/// Whether the step belongs to a feature, after whose part the tutorial goes on at OldGuideID.
	static bool Returns(int GuideID) { return GuideID >= 200; }
};
