#pragma once

#include "game/items/PropInfo.h"
#include "game/units/MonsterInfo.h"
#include "game/units/Pet.h"

/// One handyman.
struct Handyman {
	int ID = 0;
	int StudyTimes = 0;
	double placeTime = 0;            ///< real second at which he was sent out; 0 at home
	int PlaceSceneID = 0;            ///< where he was sent; 0 for nowhere
	int OtherUserType = 0;           ///< 1 on a field of the Lost Land, 2 in research
	int OtherUserPara = 0;           ///< that field
	std::array<int, 8> EquipList{};  ///< by place, 0 for none
	std::vector<int> OtherUserPara2; ///< kinds of research
	Counts StudyDic;                 ///< levels by study

	SAVED(ID, StudyTimes, placeTime, PlaceSceneID, OtherUserType, OtherUserPara, EquipList, OtherUserPara2, StudyDic)
};

/// A handyman on an errand with pets. It is kept in saves, but no rule uses it.
struct HandyManDelegateData {
	bool IsStart = false;
	int MapID = 0, Lv = 1, QuicklyTimes = 0, HandyManID = 0;
	double BillingTime = 0;
	int VolumnLV = 1;
	RecordMap<Pet> PetDic;
	Records<PropInfo> DropList;
	std::vector<int> PetSlotsUnLockList;

	SAVED(IsStart, MapID, Lv, QuicklyTimes, HandyManID, BillingTime, VolumnLV, PetDic, DropList, PetSlotsUnLockList)
};

/// The handymen, their trial and their bosses. Days are real days, times real seconds.
struct HandyManSystem {
	int LookPetShopDay = 0, LookShopDay = 0; ///< when the shops were last opened
	int TrialLvTabID = 0;                    ///< row of partner_monster_def; 0 before the trial begins
	std::string TrialPara = "0";             ///< factor on the monsters of the trial
	double TrialPassTime = 0, TrialFailTime = 0;
	int DayBossTabID = 0; ///< row of partner_monster_def
	int DayBossDay = 0;   ///< when the boss of the day was last fought or sent away
	int Layers = 1, TrialLv = 1;
	int Integral = 0;
	int BigBossTabID = 0, BigBossLv = 0, FightBigBossTimes = 0;
	double UpdateBossTime = 0; ///< when the giant boss was last renewed
	int LastLookAdDay = 0, TodayLookBigBossAdTimes = 0;
	int LastDay = 0;
	std::vector<int> UnLockSceenList;
	RecordMap<Handyman> PlaceHandyman; ///< all that the player has, by id
	RecordMap<HandyManDelegateData> handyManDelegateDatas;
	std::shared_ptr<MonsterInfo> BigBoss = std::make_shared<MonsterInfo>(); ///< keeps the wounds of lost fights
	Counts HandymanStashDic;

	double HeroHp = 0; ///< with which he came to a fight that does not cost him any; 0 while there is none

	int DayBossStage = 1; ///< which of its two fights comes next; the second one waits for the player
	int DayBossCame = 0;  ///< the day on which it came for the first one; it waits until that is fought

	SAVED(LookPetShopDay, LookShopDay, TrialLvTabID, TrialPara, TrialPassTime, TrialFailTime, DayBossTabID, DayBossDay,
	      Layers, TrialLv, Integral, BigBossTabID, BigBossLv, FightBigBossTimes, UpdateBossTime, LastLookAdDay,
	      TodayLookBigBossAdTimes, LastDay, UnLockSceenList, PlaceHandyman, handyManDelegateDatas, BigBoss,
	      HandymanStashDic, HeroHp, DayBossStage, DayBossCame)
};
