/*
 * Tallies how often each way has given each help today and sets that against the limits in the
 * help's row. The counts lie in three dictionaries, keyed by the row's id as text, and UsesOf
 * picks the one for a way. BeginDay has to run first on a new day, or yesterday's uses still
 * count.
 */
#include "game/shop/adverts/AidUses.h"

#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/sharing/ShareMassage.h"
#include "tables/aid_continue_def.h"

static Counts &UsesOf(AccessType way) {
	if (way == AccessType::Diamond) return PlayerData::Me->ThisFileShopInfo->UseDiamondDic;
	if (way == AccessType::Ad) return PlayerData::Me->ThisAdvertisementInfo->LookAdEventDic;
	return GameInfoData::Me->shareMassage->ShareEventDic;
}

void AidUses::BeginDay() {
	int today = TimeFormat::GetNowDay();
	// Adverts and shares hang on one stored day, diamonds on their own. Today is stored while it
	// is compared, so a second call on the same day clears nothing.
	if (std::exchange(PlayerData::Me->ThisAdvertisementInfo->LookAdDay, today) != today) {
		UsesOf(AccessType::Ad).Clear();
		UsesOf(AccessType::Share).Clear();
	}
	if (std::exchange(PlayerData::Me->ThisFileShopInfo->UseDiamondDay, today) != today)
		UsesOf(AccessType::Diamond).Clear();
}

int AidUses::GetMaxTimes(const CSV::aid_continue_def &aid, AccessType way) {
	switch (way) {
	case AccessType::Diamond: return aid.diamondlimitednum();
	case AccessType::Ad: return aid.adlimitednum();
	case AccessType::Share: return aid.vx_share_limit_num();
	default: return 0;
	}
}

int AidUses::GetHaveTimes(const CSV::aid_continue_def &aid, AccessType way) {
	int most = GetMaxTimes(aid, way);
	const int *used = UsesOf(way).Find(AsText(aid.id()));
	return most <= 0 || !used ? most : NumFormat::Sum(most, -int64_t(*used));
}

void AidUses::Count(const CSV::aid_continue_def &aid, AccessType way) {
	int &used = UsesOf(way)[AsText(aid.id())];
	// With an adnum of 2, one advert takes 2 of a limit of 6, and GetHaveTimes then gives 4.
	used = NumFormat::Sum(used, way == AccessType::Diamond ? 1 : aid.adnum());
}
