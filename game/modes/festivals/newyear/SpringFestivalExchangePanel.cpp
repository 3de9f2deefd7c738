/*
 * Runs the New Year market: a list of goods, and beside it the chosen one with its count and
 * price. ClickShopID ties the two sides together; InitLeft sets it to the first product,
 * OnClickShopItem changes it and InitRight draws from it. An exchange only starts the payment, and
 * the panel is redrawn when PurchaseDropModule::delivered fires. UpdateShopRecodes is called
 * before the stock is read, both at the start and on a new date.
 */
#include "game/modes/festivals/newyear/SpringFestivalExchangePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/net/ServicesDataMethod.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/holiday_mall.h"

#include <algorithm>

using SpringFestival::SpringFestivalData;
using SpringFestival::SpringFestivalExchangePanel;
COMPONENT_NAME(SpringFestivalExchangePanel)
SCREEN(SpringFestivalExchangePanel, .taps = Screen::Guided, .parts = {{"Detail/Contents", Screen::Free}})

namespace {
enum { LeftToday = 2154, Title = 3032 };
constexpr int Most = 100; ///< at once
} // namespace

void SpringFestivalExchangePanel::Created() {
	SpringFestivalData::Instance->UpdateShopRecodes();
	SetText("Title", Word(Title));
	SetText("Time", Word(Words::UntilJune));
	SetText("Detail/Exchange/Text", Word(Words::Trade));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Detail/Exchange", [this] { OnClickExchange(); });
	Find<CountControl>("Detail/Count")->changed.Add([this](int count) { PutPrice(At("Detail"), Order(count)); });
	PurchaseDropModule::delivered->Add(*this, [this](int type, int id) {
		// Deliveries of other goods arrive here too. They leave the chosen count alone but still
		// need Refresh, since they may change what the player can pay.
		bool isChosen = type == ShopType::HolidayMall && id == ClickShopID;
		if (isChosen) Find<CountControl>("Detail/Count")->StartAnew();
		Refresh();
	});
	UpdateChains::dateChanged->Add(*this, [this] {
		if (!SpringFestivalData::IsOpen()) return FestivalModule::CloseOver(node);
		SpringFestivalData::Instance->UpdateShopRecodes();
		Refresh();
	});
	InitLeft();
}

void SpringFestivalExchangePanel::InitLeft() {
	Empty("List");
	for (auto &row : CSV::holiday_mall::ms_table) {
		if (row.shop_id() != SpringFestivalData::MallID) continue;
		// If the mall has no products this stays 0, and the detail side is hidden.
		if (ClickShopID == 0) ClickShopID = row.id();
		NodeRef entry = AddEntry("List", row.id());
		Put(entry, "Icon", LoadSprite::GetHolidyMallPicRes(row.res()));
		Put(entry, "Name", DescFormat::GetDesc(row.name()));
		PutPrice(entry, OrderOf(row.id(), 1));
		entry->Find<Button>("")->click.Set([this, id = row.id()] { OnClickShopItem(id); });
	}
	At("Detail")->Show(ClickShopID != 0);
	if (ClickShopID) OnClickShopItem(ClickShopID);
}

void SpringFestivalExchangePanel::OnClickShopItem(int shopID) {
	ClickShopID = shopID;
	Mark("List", shopID);
	// Without this, InitRight would carry over the count chosen for the previous product, cut only
	// to the new range.
	Find<CountControl>("Detail/Count")->Set(1);
	InitRight();
}

/// The player has more or less by now: each price shows whether he can pay it.
void SpringFestivalExchangePanel::Refresh() {
	// The rows must pass the same test as in InitLeft, because only those have an entry to be
	// found by id.
	for (auto &row : CSV::holiday_mall::ms_table)
		if (row.shop_id() == SpringFestivalData::MallID)
			PutPrice(At(Format("List/Viewport/Content/{0}", row.id())), OrderOf(row.id(), 1));
	InitRight();
}

Purchase SpringFestivalExchangePanel::OrderOf(int shopID, int count) {
	// An unknown product gives an empty order, not a failure.
	Purchase order = Purchase::Of(ShopType::HolidayMall, shopID, count).value_or(Purchase{});
	auto *row = CSV::holiday_mall::Find(shopID);
	if (row && order.priceType == PriceType::Voucher) order.item = {PropType::Token, row->price_id()};
	return order;
}

Purchase SpringFestivalExchangePanel::Order(int count) const { return OrderOf(ClickShopID, count); }

/// As many as there are and as the player can pay, at least one.
int SpringFestivalExchangePanel::MostAtOnce() const {
	// Starts from the stock, or from 100 where there is no limit, and goes down one by one: with 7
	// left and funds for 4 it stops at 4.
	int left = SpringFestivalData::Instance->GetInventoryNum(ClickShopID),
	    most = left < 0 ? Most : std::min(left, Most);
	while (most > 1 && !Order(most).IsAffordable()) most--;
	// Goods for real money go one at a time. Sold-out goods give 0, which is raised to 1 so that
	// the range from 1 stays valid.
	return Order(1).priceType == PriceType::Money ? 1 : std::max(most, 1);
}

void SpringFestivalExchangePanel::InitRight() {
	auto *row = CSV::holiday_mall::Find(ClickShopID);
	auto goods = row ? Goods::Find(ShopType::HolidayMall, ClickShopID) : std::nullopt;
	if (!goods) return;
	int left = SpringFestivalData::Instance->GetInventoryNum(ClickShopID);
	SetText("Detail/Name", DescFormat::GetDesc(row->name()));
	SetText("Detail/Desc", DescFormat::GetDesc(row->desc()));
	SetText("Detail/Limit",
	        left < 0 ? Word(Words::NoLimit)
	                 : Format(Word(row->limit_type() == LimitType::ByDay ? LeftToday : Words::LeftToBuy), left));
	ShowContents("Detail/Contents", *goods);
	auto count = Find<CountControl>("Detail/Count");
	count->SetRange(1, MostAtOnce());
	// The range has to be set first, since the count is fitted to it here.
	count->Set(count->CountInRange());
	PutPrice(At("Detail"), Order(count->Count()));
	ShowAsReady(At("Detail/Exchange"), left != 0);
}

void SpringFestivalExchangePanel::OnClickExchange() {
	Purchase order = Order(Find<CountControl>("Detail/Count")->Count());
	int left = SpringFestivalData::Instance->GetInventoryNum(ClickShopID);
	// With nothing left the count is still 1, which is more than 0 and brings the toast. Without a
	// limit left is -1 and the test is passed over.
	if (left >= 0 && order.count > left) return Toast(Words::BoughtAll);
	// The callback holds its own copy of the order, so choosing other goods meanwhile does not
	// change what is paid.
	if (order.CheckFunds()) ServicesDataMethod::SpecialRequire([order] { order.Pay(); });
}
