#pragma once

#include "game/tasks/MainTaskInfo.h"
#include "game/world/places/PuzzleRecords.h"

/// How far the player has come in the world: the tutorial, the functions that are open, the scenes and events passed,
/// the puzzles of the world map and of chapter 2, and what has been seen once.
struct ExplorationSchedule {
	// Tutorial, pet house and first times
	int ResetGuideTimes = 0; ///< 1 once the steps of an older tutorial have been renumbered
	bool IsLookPuzzleCleanGuide = false;
	int LookTalentSkillDay = 0;
	int GoToWorldMapTimes = 0; ///< ways from the home to the world map
	int SnaresCaptureTimes = 0;
	bool IsFinishMiningGuide = false, IsFinishForeverEquipGuide = false, IsUnLockForeverEquip = false;
	bool IsCleanTower = false;
	std::string CleanTowerPara = "0"; ///< cleaned part of the tower, in percent
	int CleanTowerInitialPara = 0;    ///< points of its picture that were clean from the start
	std::string MaxCleanTowerPara = "0";
	bool IsLookArtifactShow = false;
	bool PetHouseIsUnLock = false;
	int PetHouseLv = 1;
	bool IsLookPetReset = false;
	bool IslandIsDisappear = false;
	int ClickTaskTips = 1; ///< tab of the achievements that was chosen last
	bool IsGetEvaluateReward = false, IsGetShareReward = false;
	std::string GetShareTime = "0"; ///< weeks of 604,800 seconds since 1970 at the last reward for sharing
	int TaskTips1Integral = 0, TaskTips2Integral = 0, TaskTips3Integral = 0, TaskTips4Integral = 0;
	int GuideID = 1; ///< step of the tutorial
	bool IsFinishLostLandGuide = false;
	int OldGuideID = 0; ///< step to which the tutorial returns after that of a feature
	bool IsLookPuzzel1Guide = false;
	bool newMapAnimation = false;

	// Scenes, events and widgets
	std::vector<int> PassEventID;
	Counts PassEventIDForRound; ///< fewest rounds, up to 3, in which an event was won
	std::vector<int> LookPuzzleAnmationIDs;
	std::vector<int> AppearedWidgetList, NowAppearedWidgetList; ///< widgets that were ever shown, and those shown now
	std::vector<int> HadSnaresList;
	std::vector<int> Task1000RecordsList;
	std::vector<int> HadPetList;
	std::vector<int> GetRewardLv; ///< levels of the pet house whose reward was taken
	std::vector<int> PassSceneID, ShowPassUIIDs, IntoSceneID;
	Counts IntoSceneNumDic, PassSceneNumDic, PassEventNumDic;
	Counts WidgetShowTimes;
	Counts PetOutTimesDic; ///< formation fights of each pet
	std::vector<int> KillBossID;

	// Puzzles of the world map and of chapter 2
	std::vector<PicturePoint> ButterflyShowPoint, CleanTowerPoint; ///< points already scratched
	JigsawInfo jigsawInfo;
	CodeDoorInfo codeDoorInfo;
	SudokuInfo sudokuInfo;
	SpectrumInfo spectrumInfo;
	EnergyDetectoinInfo energyDetectoinInfo;
	/// Scratched part of the butterfly, and the part that the keys used so far allow; in percent.
	std::string ButterflyShowPara = "0", MaxButterflyShowPara = "0";
	int InitialPara = 0; ///< points of the butterfly that were clear from the start
	bool IsShowButterfly = false;
	bool IsPutInTracker = false;
	std::string PutInTrackerTime; ///< world second
	bool IsViewTrackerResult = false;
	bool IsFinishLocking_1 = false, IsFinishLocking_2 = false;
	bool LizardManIsShow = false;
	int PocketWatch_Hour = 0, PocketWatch_Minutes = 0, PocketWatch_Seconds = 0;
	bool IsActivateDigitalDesk_1 = false, IsActivateDigitalDesk_2 = false, IsActivateDigitalDesk_3 = false;
	int DigitalDesk_1_num = 0, DigitalDesk_2_num = 0, DigitalDesk_3_num = 0;
	int Sunshine_Hour = 0;         ///< hour at which sunshine can be collected
	int CollectSunshine_Hour = -1; ///< hour at which it was collected; -1 for none at hand
	bool IsDisperse = false;
	int DisperseContinueTime = 0;
	std::string DisperseStartTime = "0"; ///< world second
	int BridgeLv = 0;
	int SummonMaterial_1_num = 0, SummonMaterial_2_num = 0, SummonMaterial_3_num = 0, SummonMaterial_4_num = 0,
	    SummonMaterial_5_num = 0;
	std::vector<TurtlesInfo> TurtlesList = std::vector<TurtlesInfo>(4);
	bool IsSummoningMutantLizardMan = false;
	bool SunshineIsOpen = false;
	bool Prop_1_IsLock = false, Prop_2_IsLock = false, Prop_3_IsLock = false; ///< set into the stone table
	bool StonePlatformIsShow = false, IsSearchStone = false;
	bool IsClickBoss_1000 = false, IsClickBoss_1011 = false, IsClickDataConsole = false, IsClickAltars = false,
	     IsClickStone = false, IsClickBridge = false;

	// Flags of chapter 2
	bool IsFinishJigsaw = false, IsOpenLockDoor = false, IsOpenCodeDoor = false, IsOpenPurifier = false,
	     IsOpenSudoku = false;
	bool IsFinishSpectrum = false, IsFinishSpectrumAnimation = false;
	bool IsStartEnergyDetectoin = false, IsFinishEnergyDetectoin = false;
	bool IsUnLockStrength_1 = false, IsUnLockStrength_2 = false, IsUnLockStrength_3 = false;
	bool IsStartSpectrum = false;
	bool IsDefeatedByMutants = false, IsFightMutants = false;
	bool IsArriveIsland_1 = false, IsArriveIsland_2 = false;
	bool IsActivateStoneDesk_1 = false, IsActivateStoneDesk_2 = false, IsActivateStoneDesk_3 = false;
	bool IsHaveTalkWithOldMan = false;

	int KillResourceMonsterNum = 0, PassResourceMapTimes = 0;
	std::vector<int> OpenFunctionList; ///< rows of function_open_def, in the order in which they opened
	Counts EventHappenTimesDic, EventHappenDayDic;
	std::vector<int> ClickEquipIndexList;
	OrderedMap<std::string, Records<MainTaskInfo>> SceneTaskDic; ///< by goal
	std::string oxygenBottleTime;                                ///< real second of the last use
	double oxygenBottleBefore = 0;                               ///< see TimeSystem::Left
	std::vector<int> firstSnaresResponseList;                    ///< snares whose first hint is still to come
	std::vector<int> UnLockSceneUnits;                           ///< map events opened by an item

	bool IsLookPuzzleAnmation = false; ///< while a puzzle's animation plays, the map cannot be dragged
	bool IsLookMainTask = false;
	int MaxBridgeLv = 3;

	SAVED(ResetGuideTimes, IsLookPuzzleCleanGuide, LookTalentSkillDay, GoToWorldMapTimes, SnaresCaptureTimes,
	      IsFinishMiningGuide, IsFinishForeverEquipGuide, IsUnLockForeverEquip, IsCleanTower, CleanTowerPara,
	      CleanTowerInitialPara, MaxCleanTowerPara, IsLookArtifactShow, PetHouseIsUnLock, PetHouseLv, IsLookPetReset,
	      IslandIsDisappear, ClickTaskTips, IsGetEvaluateReward, IsGetShareReward, GetShareTime, TaskTips1Integral,
	      TaskTips2Integral, TaskTips3Integral, TaskTips4Integral, GuideID, IsFinishLostLandGuide, OldGuideID,
	      IsLookPuzzel1Guide, newMapAnimation, PassEventID, PassEventIDForRound, LookPuzzleAnmationIDs,
	      AppearedWidgetList, NowAppearedWidgetList, HadSnaresList, Task1000RecordsList, HadPetList, GetRewardLv,
	      PassSceneID, ShowPassUIIDs, IntoSceneID, IntoSceneNumDic, PassSceneNumDic, PassEventNumDic, WidgetShowTimes,
	      PetOutTimesDic, KillBossID, ButterflyShowPoint, CleanTowerPoint, jigsawInfo, codeDoorInfo, sudokuInfo,
	      spectrumInfo, energyDetectoinInfo, ButterflyShowPara, MaxButterflyShowPara, InitialPara, IsShowButterfly,
	      IsPutInTracker, PutInTrackerTime, IsViewTrackerResult, IsFinishLocking_1, IsFinishLocking_2, LizardManIsShow,
	      PocketWatch_Hour, PocketWatch_Minutes, PocketWatch_Seconds, IsActivateDigitalDesk_1, IsActivateDigitalDesk_2,
	      IsActivateDigitalDesk_3, DigitalDesk_1_num, DigitalDesk_2_num, DigitalDesk_3_num, Sunshine_Hour,
	      CollectSunshine_Hour, IsDisperse, DisperseContinueTime, DisperseStartTime, BridgeLv, SummonMaterial_1_num,
	      SummonMaterial_2_num, SummonMaterial_3_num, SummonMaterial_4_num, SummonMaterial_5_num, TurtlesList,
	      IsSummoningMutantLizardMan, SunshineIsOpen, Prop_1_IsLock, Prop_2_IsLock, Prop_3_IsLock, StonePlatformIsShow,
	      IsSearchStone, IsClickBoss_1000, IsClickBoss_1011, IsClickDataConsole, IsClickAltars, IsClickStone,
	      IsClickBridge, IsFinishJigsaw, IsOpenLockDoor, IsOpenCodeDoor, IsOpenPurifier, IsOpenSudoku, IsFinishSpectrum,
	      IsFinishSpectrumAnimation, IsStartEnergyDetectoin, IsFinishEnergyDetectoin, IsUnLockStrength_1,
	      IsUnLockStrength_2, IsUnLockStrength_3, IsStartSpectrum, IsDefeatedByMutants, IsFightMutants,
	      IsArriveIsland_1, IsArriveIsland_2, IsActivateStoneDesk_1, IsActivateStoneDesk_2, IsActivateStoneDesk_3,
	      IsHaveTalkWithOldMan, KillResourceMonsterNum, PassResourceMapTimes, OpenFunctionList, EventHappenTimesDic,
	      EventHappenDayDic, ClickEquipIndexList, SceneTaskDic, oxygenBottleTime, firstSnaresResponseList,
	      UnLockSceneUnits, (oxygenBottleBefore, UnlessEmpty))
};
