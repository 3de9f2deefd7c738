/*
 * Keeps the festival's progress: which words are pasted and how much of each product has been
 * bought. Pasting a word brings coins for the market, and spare words from drops turn into manure
 * for the tree. UpdateShopRecodes empties counts when the day or year has changed, so it must run
 * before they are read or raised. AddRecords calls it itself, while GetExchangeNum and
 * GetInventoryNum read what its last run left.
 */
#include "game/modes/festivals/SpringFestivalData.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/shop/Goods.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/world/clock/DateRule.h"
#include "tables/drop_def.h"
#include "tables/holiday_mall.h"
#include "tables/instance_event_def.h"

#include <algorithm>
#include <utility>

using namespace SpringFestival;

static const SpringFestivalData::Key key("springFestivalData");

bool SpringFestivalData::IsOpen() {
	constexpr int LastMonth = 6, LastDay = 20;
	DateTime now = TimeFormat::GetDateTime();
	// Open from 1 January up to and including 20 June, in each year.
	return now.month < LastMonth || (now.month == LastMonth && now.day <= LastDay);
}

// Words

void SpringFestivalData::WordToFertilizer(int pType, int pID, int pNum,
                                          const std::function<void(int id, int num)> &callback) {
	constexpr int Manure = 10241, Rare[] = {10224, 10226, 10229}, Uncommon[] = {10228, 10230, 10233, 10234};
	// The word items are numbered right after the coin, so the distance from its id is the word
	// itself.
	int word = pID - Coin.id;
	if (pType != PropType::Material || word < 1 || word > WordCount) return;
	// The first copy stays a word, since it is still to be pasted. The callback is then not
	// called, and the caller's item remains as it was.
	if (!Instance->IsPasted(word) && BackpackModule::GetPropNum(pType, pID) < 1) return;
	int worth = Util::ArrayContain(Rare, pID) ? 8 : Util::ArrayContain(Uncommon, pID) ? 3 : 1;
	callback(Manure, Truncate(double(pNum) * worth));
}

bool SpringFestivalData::IsPasted(int word) const { return Util::ArrayContain(CoupletActivateIDs, word); }

bool SpringFestivalData::Paste(int word) {
	constexpr int Coins = 100, WithPicture = 2;
	if (word < 1 || word > WordCount || IsPasted(word) || BackpackModule::GetPropNum(WordItem(word)) < 1) return false;
	auto give = [](ItemKind item, int count) {
		DropModule::AddDropProp(item.type, item.id, count, DropPropWay::其他);
		DropModule::ShowHint(item.type, item.id, count);
	};
	BackpackModule::DeleteProp(WordItem(word), 1);
	CoupletActivateIDs.push_back(word);
	give(Coin, Coins);
	// Zero is not a word but the mark set below, so it must not count towards WordCount.
	if (std::ranges::count_if(CoupletActivateIDs, [](int pasted) { return pasted > 0; }) != WordCount) return true;
	if (!IsPasted(0)) CoupletActivateIDs.push_back(0);
	BillboardSkinID = WithPicture;
	give(Finished, 1);
	return true;
}

Records<PropInfo> SpringFestivalData::ExtraDrop2(int eventID) {
	constexpr size_t Most = 3;
	auto *event = CSV::instance_event_def::Find(eventID);
	if (!event || event->is_additional_drop() == 0 || event->additional_drop_id() == 0 ||
	    !CSV::drop_def::Find(event->additional_drop_id()))
		return {};
	Records<PropInfo> gifts = DropModule::AnalysisDrop_3(event->additional_drop_id(), 1);
	while (gifts.size() > Most) gifts.erase(gifts.begin() + RandomUtil::Range(0, int(gifts.size())));
	for (auto &gift : gifts) // the settlement names what will lie in the bag
		WordToFertilizer(gift->Type, gift->ID, gift->Num, [&](int id, int num) {
			// The type can stay, as words and manure are both PropType::Material.
			gift->ID = id;
			gift->Num = num;
		});
	return gifts;
}

// The market

int SpringFestivalData::GetExchangeNum(int ShopID) const {
	const int *count = ExchangRecodes.Find(AsText(ShopID));
	return count ? *count : 0;
}

int SpringFestivalData::GetInventoryNum(int ShopID) const {
	auto *row = CSV::holiday_mall::Find(ShopID);
	// Here -1 means no limit and 0 sold out. Without the max, 7 bought of a limit since lowered to
	// 5 would give -2 and pass for unlimited.
	return !row || row->limit_num() < 1 ? -1 : std::max(row->limit_num() - GetExchangeNum(ShopID), 0);
}

void SpringFestivalData::AddRecords(int ShopID, int Num) {
	UpdateShopRecodes(); // or the day's first look at the market would forget this purchase
	int &count = ExchangRecodes[AsText(ShopID)];
	count = NumFormat::Sum(count, Num);
}

void SpringFestivalData::UpdateShopRecodes() {
	constexpr double Day = 86400;
	if (TimeFormat::DaysSince(UpdataDay) == 0) return;
	int last = std::exchange(UpdataDay, TimeFormat::GetNowDay());
	// A last day of 0 falls in 1970, so the counts are cleared as for a new year, but the test
	// below then spares the couplet.
	if (DateTime::From(last * Day).year != TimeFormat::GetDateTime().year) {
		ExchangRecodes.Clear(); // another market
		// Nothing else brings the coins that it takes.
		if (last != 0 && IsPasted(0)) CoupletActivateIDs = {0};
	}
	for (auto &[product, count] : ExchangRecodes)
		if (auto *row = CSV::holiday_mall::Find(ToInt(product)); row && row->limit_type() == LimitType::ByDay)
			count = 0;
}

static const DateRule limits([] { SpringFestivalData::Instance->UpdateShopRecodes(); });
