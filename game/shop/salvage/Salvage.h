#pragma once

#include "game/save/Records.h"

/// What one draw of the salvage gave.
struct SalvageDrop {
	int group = 0;
	int type = 0, id = 0, num = 0;
	std::string repeatDesc; ///< the chances, as shown
};

/// The salvage, a lucky draw. Dates are those of the game's calendar.
class Salvage {
public:
	int RarePetNum = 0, GrandPrizeNum = 0; ///< draws of rare pets and grand prizes that wait
	bool IsHadLookSalvage = false;
	int todayCount = 0;          ///< draws on the day of the last one
	std::string lastExtractTime; ///< that day: year/month/day
	Counts residualIntegralDic;  ///< points held, by kind (item 503 is kind 3)
	Counts upPropDic;            ///< the entry that the player boosted, by kind of draw
	bool isFirstInto = true;
	Counts ExShopDic; ///< exchanges of this month
	int ExShopUpdateMon = 0;                            ///< TimeFormat::GetNowTimeStampMonth
	int count = 0;                                      ///< draws since the last grand prize
	OrderedMap<std::string, std::string> salvageRecord; ///< history, by time
	Counts FishhookExchangeDic;
	std::vector<int> WishList;

	int FishhookExchangeMaxNum = 300; ///< fish hooks that one kind of exchange allows
	bool IsLookSalvage = false;

	SAVED(RarePetNum, GrandPrizeNum, IsHadLookSalvage, todayCount, lastExtractTime, residualIntegralDic, upPropDic,
	      isFirstInto, ExShopDic, ExShopUpdateMon, count, salvageRecord, FishhookExchangeDic, WishList)

	void AddFishhookExchangeRecord(const std::string &key, int num) { FishhookExchangeDic[key] += num; }
	int GetFishhookExchangeRecord(const std::string &key) const;
};
