#pragma once

#include <string>
#include <vector>

/// The exploration that is on: it goes from box to box in rounds of real time, also while nobody watches. Each stop
/// brings experience and finds, or something that waits until the player deals with it. Part of LostLandModule.
class Rounds {
public:
	/// Begins one on that map, with the supplies that the explorer has.
	static void InitLostLandInfo(int MapID);
	/// Looks whether a round has ended by now; called every frame while the map is watched.
	static void UpdateExploreProgress();
	/// Makes up for the rounds that have passed since somebody last watched.
	static void ConclusionExploreReward();
	/// So many rounds at once, as long as the supplies last.
	static void UpdateRound(int RoundNum);
	/// The same for free; it never ends the exploration.
	static void UpdateRoundNoExpends(int RoundNum);
	/// Ends it; what it has come to is then looked at.
	static void Finish();
	/// It counts, once, and the next one can begin.
	static void Conclude();
	/// In seconds, without the rounds of hidden paths.
	static int ExploredTime();

	/// Takes an event that is over out of the list of those that wait.
	static void DeleteEvent(int index);

	/// Rolls a row of drop_def and gives the player what comes of it, as a find of this exploration.
	static std::vector<std::string> LostLandDrop(int DropID, bool IsShowHint);
	static void LostLandPropDrop(int pType, int pID, int pNum, bool IsShowHint);

private:
	static void InitNextActive();
	static void ArriveTarget(bool IsNeedExpends);
	static void GetExp();
	static void ExploreEventTrigger();
	static bool SetIsExploreFinish();
};
