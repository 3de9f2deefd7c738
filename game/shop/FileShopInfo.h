#pragma once

#include "game/shop/ShoppingInformation.h"

/// How often one exchange of currencies was made.
struct CurrencyExchangeInfo {
	int ID = 0;
	int UpdateDay = 0; ///< real day of the last reset
	int BuyNum = 0;    ///< exchanges since then

	SAVED(ID, UpdateDay, BuyNum)
};

/// What was bought in this game, what it owns, and when its shops were last renewed. Days and weeks are real ones.
struct FileShopInfo {
	int UpdateWeek = 0;
	int LookShopDay = 0;
	int UseDiamondDay = 0;     ///< day to which UseDiamondDic belongs
	int FestivalUpdateDay = 0; ///< day number less 18627
	bool LimitShopIsOpen = true;
	std::string LimitShopOpenTime = "0", LimitShopCloseTime = "0"; ///< world seconds
	int LimitShopCDTime = 0;                                       ///< hours until it opens again
	int LimitShopID = 0;                                           ///< its good; 0 until the first is chosen
	int GetGiftNum = 0;                                            ///< VIP gifts that wait
	int GetVIPGiftDay = 0;
	std::string GetGiftTime = "0";
	double DayShopUpdateTime = 0, WeekShopUpdateTime = 0; ///< days of the last renewal of the diamond shop
	int DayShopListClearTime = 0;                         ///< day on which DayShopList was last emptied
	Records<ShoppingInformation> shopInfoList;            ///< all purchases in this game
	Records<ShoppingInformation> DayShopList;             ///< those that count for daily limits
	Records<ShoppingInformation> OtherWayshopInfoList;    ///< goods got without paying money
	std::vector<int> SkinList, HeadframeList, HomeSkinList, HomeDecorateList;
	std::vector<int> GetGiftIDList; ///< packs of the account that were handed out in this game
	Counts UseDiamondDic;           ///< diamonds spent today on more uses, by row of aid_continue_def
	std::vector<int> TalentList;
	RecordMap<CurrencyExchangeInfo> CurrencyExchangeDic;
	Counts TimePropExChangeDic;     ///< by "item type_item id"
	std::vector<int> compensations; ///< messages whose goods this game has had

	bool IsLookDayShop = false, IsLookWeekShop = false;
	int SnaresID = 0, HandymanID = 0; ///< whose wait is being shortened

	SAVED(UpdateWeek, LookShopDay, UseDiamondDay, FestivalUpdateDay, LimitShopIsOpen, LimitShopOpenTime,
	      LimitShopCloseTime, LimitShopCDTime, LimitShopID, GetGiftNum, GetVIPGiftDay, GetGiftTime, DayShopUpdateTime,
	      WeekShopUpdateTime, DayShopListClearTime, shopInfoList, DayShopList, OtherWayshopInfoList, SkinList,
	      HeadframeList, HomeSkinList, HomeDecorateList, GetGiftIDList, UseDiamondDic, TalentList, CurrencyExchangeDic,
	      TimePropExChangeDic, compensations)
};
