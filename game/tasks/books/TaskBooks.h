#pragma once

#include "game/tasks/MainTaskInfo.h"

/// The daily or the weekly task book.
struct DayOrWeekTaskMassage {
	int UpdateDay = 0;                   ///< real day of the last refresh; 0 before the first
	int Activation = 0;                  ///< activity points of this day or week
	RecordMap<MainTaskInfo> ThisTaskDic; ///< by row of refreshtask_list
	std::vector<int> GetRewardIDList;    ///< activity boxes already opened

	SAVED(UpdateDay, Activation, ThisTaskDic, GetRewardIDList)

	void Loaded() {
		for (auto &[id, task] : ThisTaskDic) task->TaskType = MainTaskInfo::OfBook;
	}
};

/// The game pass: its level, the rewards taken, its tasks and exchanges.
struct CodexMessage {
	int BuyLv = 0; ///< levels that were bought
	bool IsInitHintList = false;
	bool IsBuyAdvance = false;
	int Lv = 1, Exp = 0;
	int GamePassID = 0; ///< the pass to which all this belongs; 0 before the first
	/// Levels whose free, first and second advanced reward has been taken.
	std::vector<int> GetFreeRewardIDList, GetExtraRewardIDList, GetExtraReward2IDList;
	std::vector<int> ExchangeHintIDList;
	Counts ExchangeNumDic;
	RecordMap<MainTaskInfo> ThisTaskDic; ///< by task id
	Records<CodexMessage> PutAside;      ///< that of the last other pass

	bool IsBuyAdvance2 = false;

	SAVED(BuyLv, IsInitHintList, IsBuyAdvance, Lv, Exp, GamePassID, GetFreeRewardIDList, GetExtraRewardIDList,
	      GetExtraReward2IDList, ExchangeHintIDList, ExchangeNumDic, ThisTaskDic, (PutAside, UnlessEmpty))

	void Loaded() {
		for (auto &[id, task] : ThisTaskDic) task->TaskType = MainTaskInfo::OfBook;
	}
};

/// What the player bought and made on one day or in one week.
struct TodayActivityRecord {
	int day = 0;              ///< real day to which the counts belong
	Counts BuyShopTimesDic;   ///< by "shop type_shop id"
	Counts MakePropTimesDic;  ///< by item id
	std::vector<int> PlotIDs; ///< plots seen today

	SAVED(day, BuyShopTimesDic, MakePropTimesDic, PlotIDs)
};
