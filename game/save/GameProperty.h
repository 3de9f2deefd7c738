#pragma once

#include "game/shop/ShoppingInformation.h"
#include "game/shop/offers/Recommend.h"

/// The VIP card of the account.
struct VIPInfo {
	bool IsBuyVIP = false;
	std::string BuyVIPTime;
	int GetVIPGiftDay = 0; ///< real day

	SAVED(IsBuyVIP, BuyVIPTime, GetVIPGiftDay)
};

/// The rights that the account has bought; system_mall_authority_function_def says which right changes what.
struct FunctionAccess {
	int CardLimit = 0;
	int AddEquipType_1_LvLimit = 0, AddEquipType_2_LvLimit = 0, AddEquipType_3_LvLimit = 0, AddEquipType_4_LvLimit = 0;
	int AddEquipType_1_AdvanceLimit = 0, AddEquipType_2_AdvanceLimit = 0, AddEquipType_3_AdvanceLimit = 0,
	    AddEquipType_4_AdvanceLimit = 0;
	std::string AddEquipType_1_Damage = "0", AddEquipType_2_Damage = "0", AddEquipType_3_Damage = "0",
	            AddEquipType_4_Damage = "0";
	int AddPetType_1_LvLimit = 0, AddPetType_2_LvLimit = 0, AddPetType_3_LvLimit = 0;
	int AddPetType_1_AdvanceLimit = 0, AddPetType_2_AdvanceLimit = 0, AddPetType_3_AdvanceLimit = 0;
	std::string AddPetType_1_Damage = "0", AddPetType_2_Damage = "0", AddPetType_3_Damage = "0";
	bool NondestructiveResurrection = false;
	int PetHouseLimit = 0;
	double MoveSpeed = 0;
	bool JuniorBlacksmith = false, SeniorBlacksmith = false, MasterCraftsman = false, UnlockTurret = false,
	     Chick = false, PetHate = false;
	double SleepPara = 0, CrystalPara = 0, MasterArts = 0, DrugArts = 0;
	bool Practice_makes_perfect = false;
	double Dexterity = 0;
	bool IsUnLockRescoureMap = false;
	bool IsBuyStrengthenAnimalInvasion = false;
	std::string AnimalInvasionTime = "0";
	bool IsBuyPiggyBankLvUp = false;
	bool collectionCard = false;
	std::vector<int> InitialDropIDList, UnLockResourceMonsterList;
	Counts BossStrengthDic; ///< the strengthened herd that stands in for a herd

	SAVED(CardLimit, AddEquipType_1_LvLimit, AddEquipType_2_LvLimit, AddEquipType_3_LvLimit, AddEquipType_4_LvLimit,
	      AddEquipType_1_AdvanceLimit, AddEquipType_2_AdvanceLimit, AddEquipType_3_AdvanceLimit,
	      AddEquipType_4_AdvanceLimit, AddEquipType_1_Damage, AddEquipType_2_Damage, AddEquipType_3_Damage,
	      AddEquipType_4_Damage, AddPetType_1_LvLimit, AddPetType_2_LvLimit, AddPetType_3_LvLimit,
	      AddPetType_1_AdvanceLimit, AddPetType_2_AdvanceLimit, AddPetType_3_AdvanceLimit, AddPetType_1_Damage,
	      AddPetType_2_Damage, AddPetType_3_Damage, NondestructiveResurrection, PetHouseLimit, MoveSpeed,
	      JuniorBlacksmith, SeniorBlacksmith, MasterCraftsman, UnlockTurret, Chick, PetHate, SleepPara, CrystalPara,
	      MasterArts, DrugArts, Practice_makes_perfect, Dexterity, IsUnLockRescoureMap, IsBuyStrengthenAnimalInvasion,
	      AnimalInvasionTime, IsBuyPiggyBankLvUp, collectionCard, InitialDropIDList, UnLockResourceMonsterList,
	      BossStrengthDic)
};

/// What the account owns in all its games.
struct GameProperty {
	int InvestMoney = 0; ///< paid on this device so far
	FunctionAccess functionAccess;
	VIPInfo Vip;
	Records<ShoppingInformation> shopInfoList;
	std::vector<int> RoleList, TalentList, SkinList, HeadframeList, HomeSkinList, HomeDecorateList;
	std::vector<int> BuyAccessList, BuySkillList, BuyGamePassBoxList;
	std::vector<int> UnClickDeviceMakeList; ///< devices of the home invasion that were unlocked
	Counts exchangeTimesDic;
	Recommend recommend;

	int Diamond = 0; ///< known to the game service only

	SAVED(InvestMoney, functionAccess, Vip, shopInfoList, RoleList, TalentList, SkinList, HeadframeList, HomeSkinList,
	      HomeDecorateList, BuyAccessList, BuySkillList, BuyGamePassBoxList, UnClickDeviceMakeList, exchangeTimesDic,
	      recommend)
};

/// What the account has reached in all its games.
struct GameAchievement {
	int Cumulative = 0, LastStartDay = 0; ///< days on which the game was started, and the last of them
	int SurvivalDays = 0;                 ///< longest life, in world days
	int OpenChapterNum = 1;
	int KillAnimal = 0, MakeProp = 0;
	int TaskTips1Integral = 0, TaskTips2Integral = 0, TaskTips3Integral = 0, TaskTips4Integral = 0;
	int TowerLv = 0;
	std::string TowerUseTime = "0";

	SAVED(Cumulative, LastStartDay, SurvivalDays, OpenChapterNum, KillAnimal, MakeProp, TaskTips1Integral,
	      TaskTips2Integral, TaskTips3Integral, TaskTips4Integral, TowerLv, TowerUseTime)
};

/// A named save.
struct FileNature {
	std::string Name;
	int SaveID = 0;

	SAVED(Name, SaveID)
};
