/*
 * Reads and raises the counters in the records of today and of this week that GameInfoData holds.
 * Purchases are filed under type and ID, such as "4_12", made items under their ID alone. The two
 * records are independent: what counts for both needs a call for each.
 */
#include "game/shop/ActivityRecord.h"

#include "engine/base/Texts.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/books/TaskBooks.h"

static TodayActivityRecord &Today() { return *GameInfoData::Me->todayActivityRecord; }
static TodayActivityRecord &Week() { return *GameInfoData::Me->weekActivityRecord; }

static std::string Key(int ShopType, int ShopID) { return Format("{0}_{1}", ShopType, ShopID); }

// A key that was never counted gives 0, and asking does not add it to the record.
static int Count(const Counts &counts, const std::string &key) {
	const int *count = counts.Find(key);
	return count ? *count : 0;
}

int ActivityRecord::GetTodayShopBuyTimes(int ShopType, int ShopID) {
	return Count(Today().BuyShopTimesDic, Key(ShopType, ShopID));
}
int ActivityRecord::GetWeekShopBuyTimes(int ShopType, int ShopID) {
	return Count(Week().BuyShopTimesDic, Key(ShopType, ShopID));
}
// Adds to the count instead of replacing it: with 3 stored, a BuyNum of 2 makes 5.
void ActivityRecord::SetTodayShopBuyTimes(int ShopType, int ShopID, int BuyNum) {
	Today().BuyShopTimesDic[Key(ShopType, ShopID)] += BuyNum;
}
void ActivityRecord::SetWeekShopBuyTimes(int ShopType, int ShopID, int BuyNum) {
	Week().BuyShopTimesDic[Key(ShopType, ShopID)] += BuyNum;
}

int ActivityRecord::GetTodayMakePropTimes(int PropID) { return Count(Today().MakePropTimesDic, AsText(PropID)); }
int ActivityRecord::GetWeekMakePropTimes(int PropID) { return Count(Week().MakePropTimesDic, AsText(PropID)); }
void ActivityRecord::SetTodayMakePropTimes(int PropID, int MakeNum) {
	Today().MakePropTimesDic[AsText(PropID)] += MakeNum;
}
void ActivityRecord::SetWeekMakePropTimes(int PropID, int MakeNum) {
	Week().MakePropTimesDic[AsText(PropID)] += MakeNum;
}
