#pragma once

#include "game/save/Records.h"
#include "game/shop/adverts/AdvertisementType.h"

class MapWidgetNature;
struct Pet;

/// The owl that visits with adverts, what adverts gave today, and what the advert in progress is for.
struct AdvertisementInfo {
	bool OwlIsDrive = false; ///< driven away: it is back after 300 seconds
	int ToDriveDay = 0, ToDriveTimes = 0;
	int LookAdDay = 0; ///< real day to which LookAdEventDic belongs
	bool IsShowOwl = false;
	std::string OwlStartTime = "0"; ///< real second at which the wait for the owl began
	int AttribAdTimes = 0;          ///< adverts watched for attributes
	int GetHpDrugNum = 0, GetSpiritDrugNum = 0, GetFoodDrugNum = 0, UpdateDrugNumDay = 0;
	int FinishChapterAD = 0; ///< 2 once the reward of chapter 2 for 100 adverts was given
	std::vector<int> OwlBagList;
	std::vector<int> ViewAdTaskID;
	Counts LookAdEventDic; ///< adverts watched today, by row of aid_continue_def

	AdvertisementType Type = AdvertisementType::无;
	int PetType = 0; ///< line-up of the pet concerned
	std::shared_ptr<Pet> p;
	int SnaresID = 0, HandymanID = 0, MiningEventID = 0, TaskID = 0, BuildID = 0, AttribID = 0;
	std::shared_ptr<MapWidgetNature> widgetNature;
	int RewardType = 0, RewardID = 0, RewardNum = 0;
	bool IsCanPlayAds = false;

	SAVED(OwlIsDrive, ToDriveDay, ToDriveTimes, LookAdDay, IsShowOwl, OwlStartTime, AttribAdTimes, GetHpDrugNum,
	      GetSpiritDrugNum, GetFoodDrugNum, UpdateDrugNumDay, FinishChapterAD, OwlBagList, ViewAdTaskID, LookAdEventDic)
};
