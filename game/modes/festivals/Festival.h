#pragma once

#include "game/tasks/MainTaskInfo.h"

/// What was bought in one of the holiday's shops.
struct FestivalShop {
	int ShopID = 0, LayerID = 0;
	Counts ExchangeRecordDic;

	SAVED(ShopID, LayerID, ExchangeRecordDic)
};

/// The holiday activity: each festival of each year has its own. Days are real days.
struct Festival {
	int DrawTimes = 0; ///< draws of the wheel, in all holidays
	bool IsShowFestivalHint = false;
	bool IsClickTaskHint = false;
	int HolidayID = 0; ///< row of holiday_def; 0 for none
	int ShowPopupWindowDay = 0, ShowDrawHintDay = 0, ShowFightHintDay = 0;
	RecordMap<FestivalShop> ShopDic;
	std::vector<int> UnLockShopID;           ///< rows of holiday_exchange_def that the player has opened
	Counts OptionalDic;                      ///< which of its items the player chose for a product
	Counts FightChallengeDic;                ///< 1 won, 2 reward taken
	RecordMap<MainTaskInfo> FestivalTaskDic; ///< by entry of the task list
	Counts ActivePointsDic;
	Counts TimePropTotalDic;                                   ///< time-limited items received
	OrderedMap<std::string, std::vector<int>> GetActiveBoxDic; ///< boxes opened, by "holiday_2_task page"
	int Season = 0;             ///< the festival and the year to which all this belongs: 202604; 0 in older saves
	Records<Festival> PutAside; ///< that of the last other festival

	int ShowExHintDay = 0;
	int FightChallengeIndex = 0; ///< the challenge that is being fought

	/// That to which this belongs, also when the date is already another one: a row of holiday_def.
	int Owner() const { return Season % 100; }

	SAVED(DrawTimes, IsShowFestivalHint, IsClickTaskHint, HolidayID, ShowPopupWindowDay, ShowDrawHintDay,
	      ShowFightHintDay, ShopDic, UnLockShopID, OptionalDic, FightChallengeDic, FestivalTaskDic, ActivePointsDic,
	      TimePropTotalDic, GetActiveBoxDic, Season, (PutAside, UnlessEmpty))

	void Loaded() {
		for (auto &[id, task] : FestivalTaskDic) task->TaskType = MainTaskInfo::OfBook;
	}
};
