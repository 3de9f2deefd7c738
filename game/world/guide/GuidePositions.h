#pragma once

#include "engine/base/Geometry.h"

/// Where the tutorial's hand points, one function for each part of the tutorial. They also play the story that a step
/// begins with, and see to the few steps that depend on what is on the screen. Part of GuidePanel.
class GuidePositions {
public:
	static constexpr Vec3 Nowhere{-10000, -1000, 0}; ///< the screen that a step needs is not there, or a story is told

	Vec3 GetStartGuidePosition(int GuideID);
	Vec3 GetHomeGuidePosition(int GuideID);
	Vec3 GetLostLandGuidePosition(int GuideID);
	Vec3 GetArtifactPosition(int GuideID);
	Vec3 GetForeverEquipPosition(int GuideID);
	Vec3 GetMiningPosition(int GuideID);
	Vec3 GetFightPosition(int GuideID);
	Vec3 GetPuzzle1EndGuidePosition(int GuideID);
	Vec3 GetOpenPuzzle1GuidePosition(int GuideID);
	Vec3 GetPVPGuidePosition(int GuideID);
	Vec3 GetWheelBattleGuide(int GuideID);
	Vec3 GetVolcanicIslandGuide(int GuideID);
	Vec3 GetIslandElimatePosition(int GuideID);

protected:
	double ClickBtnST = 0; ///< game time of the last step, and of the last look whether the hero has set out

private:
	Vec3 FirstJourney();
};
