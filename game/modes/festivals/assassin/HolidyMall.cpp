#include "game/modes/festivals/assassin/HolidyMall.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/shop/Goods.h"
#include "tables/holiday_mall.h"

#include <algorithm>

namespace IslandAssassin {

void HolidyMall::Init(int activityID, int mallID) {
	if (activityID == ActivityID) return;
	ActivityID = activityID;
	MallID = mallID;
	InitShopItems();
}

const std::vector<int> &HolidyMall::InitShopItems() {
	StorageRacks.clear();
	for (auto &row : CSV::holiday_mall::ms_table) {
		if (row.shop_id() != MallID || row.is_disp() != 1) continue;
		std::string key = AsText(row.id());
		StorageRacks.push_back(row.id());
		periodsRecord.Add(key, row.phase_id());
		if (std::exchange(periodsRecord[key], std::max(periodsRecord[key], row.phase_id())) < row.phase_id())
			buyRecord.Erase(key);
	}
	return StorageRacks;
}

int HolidyMall::GetBuyNum(int id) const {
	const int *count = buyRecord.Find(AsText(id));
	return count ? *count : 0;
}

int HolidyMall::ItemInventory(int id) const {
	auto *row = CSV::holiday_mall::Find(id);
	return row ? std::max(row->limit_num() - GetBuyNum(id), 0) : 0;
}

void HolidyMall::AddBuyRecord(int id, int count) {
	ResetShopInventory(); // or the day's first look into the shop would forget this purchase
	int &bought = buyRecord[AsText(id)];
	bought = NumFormat::Sum(bought, count);
}

void HolidyMall::ResetShopInventory() {
	bool isNewDay = TimeFormat::DaysSince(MallResetDay);
	for (auto &[id, count] : buyRecord) {
		auto *row = CSV::holiday_mall::Find(ToInt(id));
		if (row && row->limit_type() == LimitType::ByDay && isNewDay) count = 0;
	}
	MallResetDay = TimeFormat::GetNowDay();
	MallResetWeek = TimeFormat::GetNowTimeStampWeeks();
}

bool HolidyMall::IsShowRedHint() const {
	constexpr int Gift = 4;
	return std::ranges::any_of(StorageRacks, [this](int id) {
		auto *row = CSV::holiday_mall::Find(id);
		return row && (row->package_type() == Gift || row->price() == 0) && ItemInventory(id) > 0;
	});
}

bool HolidyMall::MallIsNull() const {
	return !StorageRacks.empty() &&
	       std::ranges::all_of(StorageRacks, [this](int id) { return ItemInventory(id) == 0; });
}

} // namespace IslandAssassin
