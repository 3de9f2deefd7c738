#pragma once

#include "game/units/Pet.h"
#include "game/units/hero/EquipManager.h"

/// The screen of the map in which the hero is; 0 until the first journey.
enum class PlayerState {
	None = 1,
	ChapterSceneList = 2,
	MovingEven = 3,
	SceneInfo = 4,
	Ectype = 5,
	EctypeEven = 6,
	ChapterScenario = 7,
	Other = 8
};

/// Where the hero is and where he goes.
struct HeroMoveState {
	PlayerState state{};
	int MapID = 1000;
	std::string IntoMapTime = "0";      ///< world second
	std::string Position_x, Position_y; ///< on the map, decimal numbers
	bool IsMoving = false;
	/// The three chances of an event on this journey were taken.
	bool IsDetectionMoveEvent_1 = false, IsDetectionMoveEvent_2 = false, IsDetectionMoveEvent_3 = false;
	int DestinationID = 0, StartPlaceID = 0; ///< scenes, or special places below 0
	int EventID = 0;                         ///< the event at which the hero stands
	bool IsArrive = false;
	int OldMapID = 0;

	/// Survival maps have tables and equipment of their own.
	static bool IsSurvivalMap(int map) { return map >= 100000 && map <= 109999; }
	bool OnSurvivalMap() const { return IsSurvivalMap(MapID); }
	/// The base: there the temperature indoors counts, and rain does not.
	static bool IsHome(int map) { return map == 1000 || map == 101; }

	SAVED(state, MapID, IntoMapTime, (Position_x, EmptyIsNull), (Position_y, EmptyIsNull), IsMoving,
	      IsDetectionMoveEvent_1, IsDetectionMoveEvent_2, IsDetectionMoveEvent_3, DestinationID, StartPlaceID, EventID,
	      IsArrive, OldMapID)
};

/// A buff on the hero's life. Times are world seconds.
struct BuffInfo {
	int ID = 0;
	std::string StartTime = "0", ContinueTime = "0"; ///< "0" lasts until it is taken away
	std::string LastEffectTime = "0";                ///< of the hourly effect; a loaded game sets it anew

	SAVED(ID, StartTime, ContinueTime)
};

/// The hero's sleep.
struct HeroState {
	bool IsSleep = false;
	std::string SleepStartTime = "0", SleepEndTime = "0";
	int SleepCDTime = 0, SleepContinueTime = 0;
	int bedID = 0; ///< row of device_def
	bool IsUseElfball = false;
	int ElfballID = 0, ElfballType = 0;

	SAVED(IsSleep, SleepStartTime, SleepEndTime, SleepCDTime, SleepContinueTime, bedID)
};

/// The life buff that holds in each band, 0 for none.
struct LifeAttribState {
	int VigorState = 1, FoodState = 6;
	int HightTempState = 0, DownTempState = 0, Inner_injuryState = 0, Outer_injuryState = 0;

	SAVED(VigorState, FoodState, HightTempState, DownTempState, Inner_injuryState, Outer_injuryState)
};

/// How the hero last died.
struct DeadReason {
	std::string Reason;
	int DeleteHp = 0; ///< lasting cut of the highest hit points
	int VigorState = 1, FoodState = 6;
	int MonsterID = 0;
	bool IsBoss = false;

	SAVED(DeleteHp, VigorState, FoodState, MonsterID, IsBoss)
};

/// How often an item was used on a day.
struct UsePropData {
	int type = 0, id = 0, num = 0;
	double useTime = 0; ///< day number

	SAVED(type, id, num, useTime)
};

/// Something eaten that changes an attribute for a while.
struct PropAmplificationData {
	int PropType = 0, PropID = 0, PropNum = 0;
	int64_t GetSecondTime = 0; ///< game time in seconds
	int MapID = 0;             ///< survival map on which it was eaten
	int64_t SecondBefore = 0;  ///< see TimeSystem::Left

	/// It then stays until something else that lasts is eaten: a clock that is put right brings it back.
	bool IsOver() const { return GetSecondTime < 0; }

	SAVED(PropType, PropID, PropNum, GetSecondTime, MapID, (SecondBefore, UnlessEmpty))
};

/// The player's hero. There is one for each kind of world; rules reach the present one through PlayerData::GetHero.
struct HeroInfo {
	int ID = 0; ///< role, a row of role_def; 0 before a hero was made
	std::string Name, nickName;
	double Hp = 0, Vigor = 0, Food = 0;
	int OldHpLimit = 0, OldVigorLimit = 0, OldFoodLimit = 0; ///< the highest values when they were last looked at
	double inner_injury = 0, outer_injury = 0;
	int Gold = 0, TalentPoint = 0, AttributePoint = 0;
	int StrengthenLv = 0, AdvancedLv = 0;
	int NowOpenChapterID = 1;
	int EventValue = 0;

	/// Changes of attributes as decimal numbers: flat ones and fractions, the entry for attribute n at n - 1; and flat
	/// ones from achievements, by attribute.
	std::vector<std::string> AttribList, AttribParaList;
	OrderedMap<std::string, std::string> AchievementAddAttrib;
	OrderedMap<std::string, BuffInfo> BuffDic;
	std::vector<PropAmplificationData> PropAmplificationDatas;
	std::vector<UsePropData> usePropDatas;
	LifeAttribState lifeAttribState;

	std::vector<int> UnLockSkillCardList, AssembleSkillCardList, SkillList;
	SkillEffectState skillState;
	HeroState heroState;
	HeroMoveState MoveState;
	DeadReason DeadInfo;
	Pet pet; ///< the slot of the pet that fights beside the hero

	/// Placements and what is left of the hit points, by line-up type; and the placements of modes that have several.
	OrderedMap<std::string, std::string> ProjectionDataDic, ProjectionHpDataDic, otherProjectionDataDic;

	/// What he wears where he is.
	static EquipSet &EquipArray() { return EquipManager::Me().GetEquipArray(); }
	static bool Wears(int equipType, int id) { return EquipArray()[equipType - 1].ID == id; }
	bool IsSafeFromLava() const { return IsInSaftZone || Wears(2, 21001); }
	/// Equipment as older saves hold it.
	EquipSet equipArray;
	RecordMap<PropInfo> EquipArray_Backup;

	std::string ChangeRoleTime = "0"; ///< game time in seconds
	int ChangeRoleDay = 0, EatRedHeartDay = 0, EatGreenHeartDay = 0, EatBlowHeartDay = 0;
	std::string lastOfflineTime; ///< game time in seconds when the game was last left
	bool showOfflineTime = false;
	bool IsCanSceneMapFight = true;
	bool IsInSaftZone = false; ///< stands in the safe zone of the lava map
	bool IsBuyLimitShop = false;

	SAVED(nickName, IsCanSceneMapFight, ChangeRoleDay, ChangeRoleTime, EatRedHeartDay, EatGreenHeartDay,
	      EatBlowHeartDay, StrengthenLv, AdvancedLv, EventValue, NowOpenChapterID, ID, Name, Hp, Vigor, Food,
	      OldHpLimit, OldVigorLimit, OldFoodLimit, inner_injury, outer_injury, Gold, TalentPoint, AttribList,
	      PropAmplificationDatas, AchievementAddAttrib, AttribParaList, BuffDic, UnLockSkillCardList,
	      AssembleSkillCardList, SkillList, skillState, heroState, DeadInfo, lifeAttribState, MoveState, usePropDatas,
	      ProjectionDataDic, EquipArray_Backup, lastOfflineTime, ProjectionHpDataDic, otherProjectionDataDic,
	      (equipArray, NotWritten, Key("EquipArray")), (IsInSaftZone, NotWritten), (IsBuyLimitShop, NotWritten),
	      (AttributePoint, NotWritten), (pet, NotWritten), (showOfflineTime, NotWritten))
};
