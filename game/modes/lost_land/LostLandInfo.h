#pragma once

#include "game/items/PropInfo.h"

/// The explorer's way over the Lost Land. Times are real seconds.
struct LostLandExploreState {
	bool IsMoving = false; ///< between two boxes
	double ThisRoundStartTime = 0, ArrivePointTime = 0;
	int StartMoveBoxID = 0, StartNextBoxID = 0;
	double NowPositionX = 0, NowPositionY = 0;
	int TargetPositionX = 0, TargetPositionY = 0;
	int NowPositionIndex = 0; ///< step on the way; -1 at its end
	double MoveSpeed = 0;     ///< points of the way in a second

	SAVED(IsMoving, ThisRoundStartTime, ArrivePointTime, StartMoveBoxID, StartNextBoxID, NowPositionX, NowPositionY,
	      TargetPositionX, TargetPositionY, NowPositionIndex, MoveSpeed)
};

/// What a shop with a changing offer has, and what was bought there.
struct LosLandShop {
	std::string UpdateTime = "0"; ///< real second of the last change; "0" before the first
	Counts buyShopTimesDic;
	std::vector<int> ShopList;

	SAVED(UpdateTime, buyShopTimesDic, ShopList)
};

/// The altar of the Lost Land, where points become attributes.
struct LostLandAltars {
	int Lv = 0, Exp = 0;
	int UnLockTimes = 0; ///< purges granted in each exploration
	int AltarsPoint = 0, MaxAltarsPoint = 0;
	bool IsLookPlot = false;
	Counts AddPointDic; ///< points put into each attribute
	std::vector<int> UnLockMapList;

	SAVED(Lv, Exp, UnLockTimes, AltarsPoint, MaxAltarsPoint, IsLookPlot, AddPointDic, UnLockMapList)
};

/// An event that waits on the map.
struct EventInfo {
	int ID = 0; ///< row of lostland_event_def
	int Type = 0;
	int UseTimes = 0;
	std::string RewardDesc;

	int DiamondsTimes = 0; ///< draws paid with diamonds

	SAVED(ID, Type, UseTimes, RewardDesc)
};

/// All that is kept of the Lost Land: the exploration that is on, and what was reached in all of them. Times are real
/// seconds.
struct LostLandInfo {
	int PurgingTimes = 0; ///< purges left
	int LookShopDay = 0;
	bool IsFirstExplore = true; ///< none has begun yet
	bool IsGetFirstBoxEvent = false, IsStartExplore = false;
	bool IsEndExplore = true; ///< none is on
	int MapID = 0;
	double StartTime = 0, EndTime = 0;
	double PropSpeedUpTime = 0;        ///< seconds gained by items
	double LastUpdateProgressTime = 0; ///< start of the round that comes next
	bool IsFinishExplore = true;       ///< the time is used up
	int SecondDropPara = 0;            ///< added to the chance of a second drop
	int NowBoxId = 0, NextBoxID = 0;
	int AddResourceValueLimit = 0; ///< in percent
	double ResourceValue = 0;
	int ExploreBoxNum = 0;
	double ExpendsResourceValue = 0;
	int MoveSpeed = 100, ResourceExpendsSpeed = 100, QuestPointPara = 100; ///< in percent
	int ExploreTimes = 0;                                                  ///< explorations so far
	int PassRoundTimes = 0;
	int ExploreExperience = 0;
	int SecondsToRank = 0; ///< explored since the last whole hour that the rank list has heard of
	int ChallengeBossTimes = 0, ChallengeBossWinTimes = 0;
	Records<EventInfo> EventList;
	LosLandShop losLandShop;
	LostLandExploreState lostLandExploreState;
	LostLandAltars lostLandAltars;
	std::vector<int> UnLockBox, SkillsLearnedList;
	std::vector<int> BossList; ///< bosses beaten
	std::vector<int> FinishTaskList, GetRewardTaskList;
	Records<PropInfo> DropList; ///< the bag of this exploration
	Counts BoxLvDic;            ///< levels of boxes, up to 4
	Counts ExpendsDic;          ///< the mode's own items
	Counts AllExpendsDic;
	Counts ExploreBoxNumDic; ///< boxes passed on each map, in all explorations
	Counts WinBossTimes;
	Counts TaskIntegral;                                     ///< task points on each map
	Counts AllStayBoxDic;                                    ///< stops on each box in this exploration
	OrderedMap<std::string, std::vector<int>> TaskRewardDic; ///< by map: steps of task points whose reward was taken

	float StudySkillTime = 0;
	std::vector<int> NewSkillUnLockList, NewSkillLvUpBoxList; ///< boxes just unlocked or raised, until looked at
	int NowClickGridID = 0;
	int ClickEventID = 0;   ///< index in EventList
	int FightMonsterID = 0; ///< row of lostland_monster_def

	SAVED(PurgingTimes, LookShopDay, IsFirstExplore, IsGetFirstBoxEvent, IsStartExplore, IsEndExplore, MapID, StartTime,
	      EndTime, PropSpeedUpTime, LastUpdateProgressTime, IsFinishExplore, SecondDropPara, NowBoxId, NextBoxID,
	      AddResourceValueLimit, ResourceValue, ExploreBoxNum, ExpendsResourceValue, MoveSpeed, ResourceExpendsSpeed,
	      QuestPointPara, ExploreTimes, PassRoundTimes, ExploreExperience, ChallengeBossTimes, ChallengeBossWinTimes,
	      EventList, losLandShop, lostLandExploreState, lostLandAltars, UnLockBox, SkillsLearnedList, BossList,
	      FinishTaskList, GetRewardTaskList, DropList, BoxLvDic, ExpendsDic, AllExpendsDic, ExploreBoxNumDic,
	      WinBossTimes, TaskIntegral, AllStayBoxDic, TaskRewardDic, (SecondsToRank, UnlessEmpty))
};
