/*
 * Shows lists of goods beside a counter that sells the chosen one, either function goods or goods
 * for diamonds. Select notes whether the list has news, then MallPage::Select calls Refresh, which
 * asks Listed for the ids and marks the special goods as seen. That order matters, because after
 * Listed the news is gone. Some function goods first need a right to buy that costs gold; the
 * counter asks InitBuyAccessUI about it. The lists of the day and the week also have a clock and
 * can be exchanged for others through AdFunctionPanel.
 */
#include "game/shop/mall/pages/GoodsPage.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/Items.h"
#include "game/items/costs/Costs.h"
#include "game/save/GameInfoData.h"
#include "game/shop/ActivityRecord.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/Aids.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/Counter.h"
#include "game/shop/mall/ShopData.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/world/elements/MapElementModule.h"
#include "tables/system_mall_diamond_def.h"
#include "tables/system_mall_function_def.h"

#include <algorithm>

using namespace ShopRecords;

COMPONENT_NAME(GoodsPage)

namespace {
enum {
	OfThisGame = 410,
	PayForAccess = 592,
	OnlyOnce = 593,
	TooLittleGold = 595,
	HasAccess = 596,
	NeedsAccess = 597,
	RightToBuy = 613,
	NewGoodsIn = 668,
	WaitsAtHome = 6921,
	NoOthers = 11080
};
// The first two are sub-tabs of the diamond shop, the last two ids of its goods.
constexpr int DayList = 1, WeekList = 2, DaysSpecial = 200, WeeksSpecial = 300;
constexpr int64_t Day = 86400;

/// When others were last offered for a price. With the next day or week they come for nothing.
Global<int> offerDay, offerWeek;
const Aids::Of daily(AdvertisementType::每日商店刷新, {.isOver = [] { return *offerDay != TimeFormat::GetNowDay(); }});
const Aids::Of weekly(AdvertisementType::每周商店刷新,
                      {.isOver = [] { return *offerWeek != TimeFormat::GetNowTimeStampWeeks(); }});
} // namespace

void GoodsPage::Created() {
	OnClick("Refresh", &GoodsPage::OnClickRefresh);
	// True means that the question about access was put in place of the purchase.
	Find<Counter>("Counter")->intercept = [this] { return InitBuyAccessUI(); };
}

// Looking at the list or buying the special goods within the period is enough to end the news.
// Other sub-tabs have none.
bool GoodsPage::HasNews(int subTab) {
	if (subTab == DayList)
		return !GameShop().IsLookDayShop && !ActivityRecord::GetTodayShopBuyTimes(ShopType::Diamond, DaysSpecial);
	return subTab == WeekList && !GameShop().IsLookWeekShop &&
	       !ActivityRecord::GetWeekShopBuyTimes(ShopType::Diamond, WeeksSpecial);
}

int GoodsPage::Type() const { return tab == ShopPanel::Functions ? ShopType::Function : ShopType::Diamond; }

bool GoodsPage::IsDrawn() const { return tab == ShopPanel::DiamondShop && (subTab == DayList || subTab == WeekList); }

// Besides collecting ids, it marks the special goods as seen, so it should run only when the list
// is really being shown.
std::vector<int> GoodsPage::Listed() {
	// Indexed by sub-tab less one: sub-tab 2 lists mall type 3. Type 2 is left out, as
	// AppearancePage lists it.
	constexpr int MallTypes[] = {1, 3, 4, 5};
	std::vector<int> ids;
	if (tab == ShopPanel::Functions) {
		// The range of subTab is tested first, since it guards the index into MallTypes at the end
		// of the condition.
		for (const auto &row : CSV::system_mall_function_def::ms_table)
			if (subTab >= 1 && subTab <= 4 && row.is_disp() == 1 && row.mall_type() == MallTypes[subTab - 1])
				ids.push_back(row.id());
		return ids;
	}
	ShopData &data = *GameInfoData::Me->shopData;
	data.Init();
	for (auto &shop : subTab == DayList    ? data.DayShops
	                  : subTab == WeekList ? data.WeekShops
	                                       : ShopData::NormalShops(ShopData::Normal))
		if (auto *row = CSV::system_mall_diamond_def::Find(shop->ShopID); row && row->is_disp() == 1)
			ids.push_back(row->id());
	// The marks are only ever set here, so a list without the special goods leaves an earlier mark
	// standing.
	GameShop().IsLookDayShop |= Util::ArrayContain(ids, DaysSpecial);
	GameShop().IsLookWeekShop |= Util::ArrayContain(ids, WeeksSpecial);
	return ids;
}

void GoodsPage::Select(int tab, int subTab, int goods) {
	// Read before the base call, which refreshes the page and thereby clears the news.
	hadNews = tab == ShopPanel::DiamondShop && HasNews(subTab);
	MallPage::Select(tab, subTab, goods);
}

void GoodsPage::Refresh() {
	std::vector<int> ids = Listed();
	ListGoods(Type(), ids);
	At("Refresh")->Show(IsDrawn());
	At("Time")->Show(IsDrawn());
	At("Note")->Show(Type() == ShopType::Function);
	if (Type() != ShopType::Diamond) return;
	for (int id : ids) {
		Paint(EntryOf(id), AsText(CSV::system_mall_diamond_def::Get(id)->ui_color()));
		bool isSpecial = id == DaysSpecial || id == WeeksSpecial;
		// Goes by hadNews, since HasNews would already be false by now. SoldOut is read from the
		// entry that ListGoods has just built.
		EntryOf(id)->At("RedPoint")->Show(hadNews && isSpecial && !EntryOf(id)->At("SoldOut")->Shown());
	}
}

void GoodsPage::ShowChosen() {
	auto counter = Find<Counter>("Counter");
	counter->Show(Type(), chosen);
	if (IsDrawn()) counter->SetHint(Word(ElementBag::LeavesBackpackAtHome() ? WaitsAtHome : OfThisGame));
	auto *row = tab == ShopPanel::Functions ? CSV::system_mall_function_def::Find(chosen) : nullptr;
	if (!row) return;
	// No gold is asked for, or the goods were bought before. Their description is then the more
	// useful hint.
	bool isFreeToBuy = row->buy_need_gold() < 1 || PurchaseDropModule::GetBuyNum(Type(), chosen) > 0;
	// Goods that need 500 gold for access first show that price; once it is paid, AccessPrice is 0
	// and the hint says that access is there.
	counter->SetHint(isFreeToBuy     ? DescFormat::GetDesc(row->function_desc())
	                 : AccessPrice() ? Format(Word(NeedsAccess), AccessPrice())
	                                 : Word(HasAccess));
}

/// Gold that must still be paid before the chosen goods can be bought.
int GoodsPage::AccessPrice() const {
	// Access is asked for only on the first sub-tab of the functions. An id in BuyAccessList costs
	// nothing more, and a negative price counts as 0.
	auto *row = tab == ShopPanel::Functions && subTab == 1 ? CSV::system_mall_function_def::Find(chosen) : nullptr;
	return row && !Util::ArrayContain(Account().BuyAccessList, chosen) ? std::max(row->buy_need_gold(), 0) : 0;
}

bool GoodsPage::InitBuyAccessUI() {
	int gold = AccessPrice();
	if (gold == 0) return false;
	Ask(Word(RightToBuy), Format(Word(PayForAccess), gold) + "\n" + Word(OnlyOnce),
	    [self = Ref(this), gold, id = chosen] {
		    // When the payment fails, nothing is recorded and access stays closed.
		    if (!Costs{{Items::Gold.type, Items::Gold.id, gold}}.Pay()) return Toast(TooLittleGold);
		    Account().BuyAccessList.push_back(id);
		    PurchaseDropModule::SaveNow();
		    Toast(HasAccess); // the goods themselves are still to be bought
		    if (self) self->ShowChosen();
	    });
	return true;
}

void GoodsPage::OnClickRefresh() {
	bool isDay = subTab == DayList;
	int kind = isDay ? ShopData::Day : ShopData::Week;
	if (!ShopData::HasOthers(kind)) return Toast(NoOthers);
	offerDay = TimeFormat::GetNowDay();
	offerWeek = TimeFormat::GetNowTimeStampWeeks();
	if (auto offer = Open<AdFunctionPanel>())
		offer->Init(isDay ? AdvertisementType::每日商店刷新 : AdvertisementType::每周商店刷新,
		            [self = Ref(this), kind] {
			            // The goods are exchanged even if the page has closed meanwhile; only the
			            // redrawing needs it.
			            ShopData::BringOthers(kind);
			            if (!self) return;
			            // Select with goods 0 and the same tabs keeps what was chosen. Clearing it
			            // makes ListGoods take the first entry and scroll back to it.
			            self->chosen = 0; // the new ones come first
			            self->Select(self->tab, self->subTab, 0);
		            });
}

void GoodsPage::Frame() {
	if (IsDrawn()) UpdateShopUpdateTime();
}

void GoodsPage::UpdateShopUpdateTime() {
	// Monday as 1 gives 6 and Sunday gives 0, whether it is counted as 0 or 7.
	int daysToMonday = (7 - TimeFormat::GetNowWeeks()) % 7;
	// What is left of today, plus whole days for the weekly list. On Wednesday at 18:00 that is
	// 21600 + 4 * 86400 = 367200 seconds.
	int64_t left = Day - int64_t(TimeFormat::GetNowSecondsTime()) % Day + (subTab == WeekList ? daysToMonday * Day : 0);
	SetText("Time", Word(NewGoodsIn) + "\n" +
	                    TimeFormat::GetTimeFormat_2(left, subTab == WeekList ? "日时分秒" : "时分秒", ""));
}
