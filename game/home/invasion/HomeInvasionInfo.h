#pragma once

#include "game/save/Records.h"
#include "game/units/Pet.h"

/// A skill of the home invasion.
struct SkillInfo {
	int ID = 0, Lv = 0;
	bool IsUnLock = false;

	SAVED(ID, Lv, IsUnLock)
};

/// A building of the home on the invasion grid.
struct HomeBuildInfo {
	int ID = 0;
	double Hp = 0, MaxHp = 0;
	int X = 0, Y = 0;

	SAVED(ID, Hp, MaxHp, X, Y)
};

/// How far one of the home's storages has been raised.
struct StorageStrength {
	int ID = 0, Lv = 0;

	SAVED(ID, Lv)
};

/// A building that was taken off the grid and waits to be put back, or a pet that stands in its place.
struct HomeRecyclingInfo {
	int X = 0, Y = 0;
	int PlaceTime = 0; ///< number of invasions fought when it was placed
	int BuildID = 0;

	SAVED(X, Y, PlaceTime, BuildID)
};

/// The state of the home invasion.
struct HomeInvasionInfo {
	bool TowerIsBuild = false;
	int BuyHomePetLimitTimes = 0; ///< each adds a place for a defending pet
	bool IsInitReductionState = false;
	int InvasionState = 0; ///< 0 nothing pending, 1 a run is scored, 2 it is settled too
	bool IsShowEntrance = false;
	bool IsLookPlot = false;
	int LookShopDay = 0;
	int Integral = 0;
	int Lv = 0;                ///< row of animal_attack_level
	int MapID = 0;             ///< row of animal_attack_map; 0 until one is chosen
	std::string EndTime = "0"; ///< world second at which the last invasion ended
	int InvasionTimes = 0;     ///< invasions fought so far
	double InvasionCDTime = 0; ///< hours between invasions
	double InitTime = 0;       ///< real second at which the wait for the next one began
	bool IsWarn = false;
	int WarnTime = 0;
	std::string HappenTime = "0"; ///< world second at which the running invasion began
	int ContinueTime = 0;         ///< its length in world hours
	int MonsterNum = 0;
	bool InvasionIsHappen = false;
	std::string LastTipsEndTime = "0", LastBequeathTime = "0";
	std::vector<int> PassLvList;
	std::vector<int> LookPlotMapList; ///< maps whose plot has been watched
	/// "level_stars" for every number of stars reached; the highest counts.
	std::vector<std::string> ScoringStarList;
	std::vector<int> UnLockLvList, UnLockMapList;
	RecordMap<SkillInfo> SkillDic;
	RecordMap<HomeBuildInfo> HomeBuildDic;
	RecordMap<StorageStrength> StorageStrengthDic;
	Records<HomeRecyclingInfo> homeRecyclingList;
	Records<Pet> PlacePetList; ///< the defenders on the grid

	int TowerState = 0; ///< 1 after the tower's entrance animation, 2 after its plot
	bool IsShowIntoInvasionHint = true;
	Records<HomeRecyclingInfo> PlacePetInObList; ///< pets on the cells of a building that waits, by their ids
	Records<Pet> PhantomsPetList;                ///< phantom copies during a fight

	SAVED(TowerIsBuild, BuyHomePetLimitTimes, IsInitReductionState, InvasionState, IsShowEntrance, IsLookPlot,
	      LookShopDay, Integral, Lv, MapID, EndTime, InvasionTimes, InvasionCDTime, InitTime, IsWarn, WarnTime,
	      HappenTime, ContinueTime, MonsterNum, InvasionIsHappen, LastTipsEndTime, LastBequeathTime, PassLvList,
	      LookPlotMapList, ScoringStarList, UnLockLvList, UnLockMapList, SkillDic, HomeBuildDic, StorageStrengthDic,
	      homeRecyclingList, PlacePetList)
};
