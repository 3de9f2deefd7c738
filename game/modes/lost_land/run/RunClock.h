#pragma once

/// How long a round of the exploration takes, what it costs, and how far time and supplies reach. Real seconds. Part of
/// LostLandModule.
class RunClock {
public:
	static double GetExploreRoundTime();
	/// In resource value.
	static float GetRoundResourceConsumption();
	static bool ResourceIsEnough();
	/// Takes what a round costs, or what is left.
	static void ResourceConsumption();
	/// How much resource value the explorer can carry on the present map.
	static int GetResourceValueLimit();

	static double GetExploreMaxTime();
	/// Until the exploration has lasted as long as it may; less than 0 when that has passed.
	static double GetExploreRemainingTime();
	/// Until the present round ends.
	static double GetThisRoundTime();
	/// Until the supplies are used up.
	static double GetResidualsTime();
	/// Whether they are by now.
	static bool IsFinishExplor();
	/// How many whole rounds fit into a time.
	static int RoundsIn(double seconds);
};
