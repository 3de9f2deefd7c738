#pragma once

/// The searching tasks of the maps: each that is done once counts for good, and brings points. Part of LostLandModule.
class SearchingTasks {
public:
	/// Looks which ones are done by now.
	static void UpdateFinishTask();
	/// The points that the player has on a map, and all that there are.
	static int GetTaskIntegral(int MapID);
	static int GetMaxTaskIntegral(int MapID);
	/// The first as a share of the second, in percent.
	static int Explored(int MapID);

	/// Takes the reward of a task that is done; false when there is none to take.
	static bool TakeReward(int task);
	/// Takes those of the steps at 50 and 100 percent that were reached. Tells how many.
	static int TakeStepRewards(int MapID);
	static bool IsStepTaken(int MapID, int step);
	static bool HasStepReward(int MapID);
	/// Whether one of either kind waits for the player.
	static bool HasReward(int MapID);
};
