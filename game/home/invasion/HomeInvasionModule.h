#pragma once

#include "game/home/invasion/rules/InvasionRebuild.h"
#include "game/home/invasion/rules/InvasionScore.h"
#include "game/home/invasion/rules/InvasionSpoils.h"

/// When monsters come to attack the home, how a run begins and ends, and how far the player is with that. Scores,
/// spoils and rebuilding have files of their own.
class HomeInvasionModule : public InvasionScore, public InvasionSpoils, public InvasionRebuild {
public:
	static constexpr int StarsToPass = 3;

	// The wait

	/// Starts the wait for the next invasion.
	static void InitInvasion();
	/// Works out its length again.
	static void ResetInvasionCDTime();
	/// Real seconds until the next invasion can begin; below 1 it can.
	static double GetNextInvationTime();
	static bool IsReady() { return GetNextInvationTime() < 1; }
	/// Keeps the wait at its start while a tutorial needs it to be running.
	static void HoldWaitForTutorial();
	/// Hours that a stage of the egg's trial takes.
	static float GetHomeTestWaitTime(int id);

	// A run

	/// Places the home buildings of the chosen map, and makes the monsters of the chosen level.
	static void InitMapUnit();
	static void CreateInvasionMonster(int InvasionLv);
	static void SetBuildHp();
	/// From now on it runs, with fresh monsters and whole buildings.
	static void BeginRun();
	/// World seconds that it has left.
	static int64_t GetInvationHaveTime();
	/// Ends it when its time is over, or one side is beaten. Between two runs it looks after a festival's end.
	static void UpdateHomeInvasion();
	/// Ends it at once, with all monsters killed.
	static void InvasionSettle();
	/// Scores it, shows the result and starts the next wait.
	static void EndRun();

	// Maps and levels

	/// The most stars reached in a level: 5 at best, 0 for none.
	static int LvMaxStar(int lv);
	/// What the levels that were won add to the exploration of a map, and what all of them would.
	static int GetHomeExploreVaule(int MapID);
	static int GetMapMaxValue(int MapID);
	static bool IsMapOpen(int MapID);
	static bool IsLevelOpen(int Lv);
	/// The first open level of a group that is not won yet, else its last open one; 0 for none.
	static int NewLv(int MapID, int ShowType, int ShowPara);
	/// The level that is offered after a run; 0 for none.
	static int LevelToOffer();
	/// Makes it the one that comes next.
	static void Choose(int MapID, int Lv);
	/// After a festival, the usual attacks come again in place of the festival's.
	static void LeaveFestival();
	static std::string GetLvCheatDesc(int Lv);
	/// The first building of that type on the map of a level; 0 for none.
	static int GetBuildIDInTabByType(int buildType, int Lv);
};
