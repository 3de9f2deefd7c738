#pragma once

#include "game/save/Records.h"

struct RaceInfo;
struct RaceModelInfo;

/// The herds of the maps, one for each row of monster_grow. Every day their animals breed and die and hunt each other;
/// a herd that died out is back after some days. Part of Monster.
class MonsterHerds {
public:
	/// Makes a herd anew, at the size with which it begins.
	static void AddRace(int RaceID);
	static int GetRaceNum(int RaceID);
	static int MonsterMaxNum(int MonsterID);
	static int GetRaceMapID(int MoansterID); ///< 0 when it lives nowhere
	/// Counts a herd again and keeps its teams within its largest size.
	static void ResetRaceNum(int RaceID);
	/// When a save is entered: each team where the table now has it.
	static void ResetMonsterPosition();
	static void KillMonster(int RaceID, int RaceModelIndex);

	/// A day of all herds.
	static void MonsterGrow();
	static bool MonsterDead(int RaceID, RaceModelInfo &rModelInfo);  ///< whether one animal dies
	static void MonsterBreed(int RaceID, RaceModelInfo &rModelInfo); ///< whether one more is born
	/// How many more a herd of that size has after a day, on the average; what its neighbours do to it left aside.
	static float ExpectedGrowth(int RaceID, int size);
	/// What a herd does to those that it hunts or feeds.
	static void MonsterRelation(int RaceID, int LastRaceNum);
	/// World seconds for which a herd that died out is still away.
	static double SecondsUntilBack(int RaceID);
	/// Brings back the herds whose time has come.
	static void MonsterReLive();
	/// Bosses that the player made stronger take over their herds.
	static void StrengthenBoss();
	/// 0 in spring to 3 in winter, in whichever world the player is.
	static int SeasonIndex();
};
