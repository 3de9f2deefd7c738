/*
 * Draws the shop of one feature from the rows of small_mall. Init stores the shop, the tab and the
 * chosen goods, and ResetUIState draws everything from these three, in one of three layouts that
 * the page's first row selects. ClickShopID is shared by the layouts: it is the card on view in
 * the first and the entry at the counter in the third. A delivery or a new date runs ResetUIState
 * again. Buying goes from a card's button through the stock and funds checks to InitConfirmedUI,
 * which asks and pays.
 */
#include "game/shop/mall/SmallShopPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/Counter.h"
#include "game/shop/mall/Stock.h"
#include "game/ui/gestures/ScrollItem.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/small_mall.h"

#include <algorithm>

using namespace ShopRecords;

COMPONENT_NAME(SmallShopPanel)

namespace {
enum { FirstTitle = 6310, TimeLeft = 3382 };
// Page ids are built from these in PageID, so a shop's tabs must stay below PagesAShop, or its
// pages would run into those of the next shop.
constexpr int Tabs = 3, PagesAShop = 100;

// The first row in table order speaks for its page: its type selects the layout and its page name
// is the caption of the tab. It counts even if is_disp keeps its goods off the page.
const CSV::small_mall *FirstRowOf(int page) {
	for (const auto &row : CSV::small_mall::ms_table)
		if (row.page_id() == page) return &row;
	return nullptr;
}

// Stores the day of the latest visit with the feature that owns the shop. The arcane weapons keep
// no such day.
void NoteVisit(SmallShopType shop) {
	int today = TimeFormat::GetNowDay();
	switch (shop) {
	case SmallShopType::帮工商店: PlayerData::Me->handyManSystem->LookShopDay = today; break;
	case SmallShopType::伙伴商店: PlayerData::Me->handyManSystem->LookPetShopDay = today; break;
	case SmallShopType::家园入侵商店: PlayerData::Me->homeInvasion->LookShopDay = today; break;
	case SmallShopType::科技迷城商店: GameInfoData::Me->technologySystem->LookShopDay = today; break;
	case SmallShopType::秘器: break;
	}
}
} // namespace

void SmallShopPanel::Created() {
	ShopModule::ClearDayShopNum();
	ClosesOn("Ret");
	for (int tab = 1; tab <= Tabs; tab++) OnClick(Format("Tabs/{0}", tab), [this, tab] { OnClickTag(tab); });
	OnClick("Single/Left", [this] { ScrollViewChange(-1); });
	OnClick("Single/Right", [this] { ScrollViewChange(1); });
	// Swipes take the same way as the two arrows, so both stop at the first and the last goods.
	Find<ScrollItem>("Single")->TurnPages([this](int pages) { ScrollViewChange(pages); });
	// The type and id of what was delivered don't matter here: any delivery may change what is
	// left, so the whole page is drawn anew.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { ResetUIState(); });
	// A shop that is open when the date changes counts as visited on the new day too, and limits
	// by the day have to be read again.
	UpdateChains::dateChanged->Add(*this, [this] {
		NoteVisit(ThisShopType);
		ResetUIState();
	});
}

// The three fields have to be set before ResetUIState, which reads them all. The number of the
// shop type is added to FirstTitle, 6310 for the handymen up to 6314 for arcane weapons, so the
// order of SmallShopType must match the order of these words.
void SmallShopPanel::Init(SmallShopType shopType, int tab, int goods) {
	ThisShopType = shopType;
	ClickTag = tab;
	ClickShopID = goods;
	SetText("Title", Word(FirstTitle + int(shopType)));
	At("Points")->Show(shopType == SmallShopType::科技迷城商店);
	At("Vouchers")->Show(shopType < SmallShopType::科技迷城商店); // the arcane one takes diamonds alone
	NoteVisit(shopType);
	ResetUIState();
}

// The handymen are shop 0, so their tab 1 is page 101; arcane weapons are shop 4, and their tab 3
// is page 503.
int SmallShopPanel::PageID(int tab) const { return (int(ThisShopType) + 1) * PagesAShop + tab; }

SmallShopPanel::Layout SmallShopPanel::GetShopUIType() const {
	auto *first = FirstRowOf(PageID(ClickTag));
	// The table counts layouts from 0 and the enum has Nothing there, hence the 1: page_type 0
	// becomes OneAtATime and 2 becomes BesideCounter. Another number, or a page without rows,
	// gives Nothing.
	return first && first->page_type() >= 0 && first->page_type() < BesideCounter ? Layout(first->page_type() + 1)
	                                                                              : Nothing;
}

std::vector<Goods> SmallShopPanel::Listed() const {
	std::vector<Goods> listed;
	for (const auto &row : CSV::small_mall::ms_table)
		if (row.page_id() == PageID(ClickTag) && row.is_disp() == 1)
			listed.push_back(*Goods::Find(ShopType::SmallMall, row.id()));
	return listed;
}

void SmallShopPanel::OnClickTag(int tab) {
	// A tap on the tab that is open already changes nothing, so the chosen goods and the scroll
	// position stay.
	if (std::exchange(ClickTag, tab) == tab) return;
	// The old choice belongs to another page. With 0, ResetUIState takes the first goods of the
	// new one.
	ClickShopID = 0;
	ResetUIState();
	ScrollTo("Listed/List", 1);
}

void SmallShopPanel::SetTagImage() {
	for (int tab = 1; tab <= Tabs; tab++) {
		auto *first = FirstRowOf(PageID(tab));
		// A tab shows as soon as its page has a row, even when none of its goods are on display.
		At(Format("Tabs/{0}", tab))->Show(first);
		if (first) PutTab(At(Format("Tabs/{0}", tab)), DescFormat::GetDesc(first->page_name()), tab == ClickTag);
	}
}

void SmallShopPanel::ShowTag() {
	bool hasBought = false;
	for (const auto &row : CSV::small_mall::ms_table)
		hasBought |= row.page_id() == 1 && PurchaseDropModule::GetExpendsBuyNum(ShopType::SmallMall, row.id()) > 0;
	At("Tabs/2")->Show(hasBought);
}

void SmallShopPanel::ResetUIState() {
	SetTagImage();
	std::vector<Goods> listed = Listed();
	Layout layout = listed.empty() ? Nothing : GetShopUIType();
	// Only a missing choice is replaced. After a delivery the player therefore stays with the
	// goods that he was looking at. This comes before the layouts are filled, as two of them start
	// from ClickShopID.
	if (!ClickShopID && !listed.empty()) ClickShopID = listed[0].id;
	At("Single")->Show(layout == OneAtATime);
	At("Cards")->Show(layout == Cards);
	At("Listed")->Show(layout == BesideCounter);
	if (layout == OneAtATime) InitShop1();
	if (layout == Cards) InitShop2();
	if (layout == BesideCounter) InitShop3();
}

void SmallShopPanel::InitShop1() {
	std::vector<Goods> listed = Listed();
	auto shown = std::ranges::find(listed, ClickShopID, &Goods::id);
	// Goods that are not on this page leave the card as it was.
	if (shown == listed.end()) return;
	FillCard("Single", *shown);
	bool isCheaper = shown->hasDiscount && !Stock::Of(*shown).IsOut();
	PutBefore(At("Single"), shown->priceType, isCheaper ? ToInt(shown->before) : 0);
	// The second of five goods reads "2/5".
	SetText("Single/Page", Format("{0}/{1}", shown - listed.begin() + 1, listed.size()));
	At("Single/Left")->Show(shown != listed.begin());
	At("Single/Right")->Show(shown + 1 != listed.end());
}

void SmallShopPanel::ScrollViewChange(int pages) {
	std::vector<Goods> listed = Listed();
	// One test covers both ends because size_t has no negative numbers: from index 0, a step of -1
	// wraps to a huge value, and from index 4 of five, a step of 1 gives 5. Neither is below the
	// size, so the card stays.
	size_t next = std::ranges::find(listed, ClickShopID, &Goods::id) - listed.begin() + pages;
	if (next >= listed.size()) return;
	ClickShopID = listed[next].id;
	InitShop1();
}

void SmallShopPanel::InitShop2() {
	Empty("Cards");
	// FillCard takes a path and not a node, since ShowContents needs the path of the list inside
	// the card. The name of the new entry completes it.
	for (const Goods &goods : Listed()) FillCard("Cards/Viewport/Content/" + AddEntry("Cards", goods.id)->name, goods);
}

// Fills the single card as well as each one in "Cards", which therefore need the same parts
// inside.
void SmallShopPanel::FillCard(const std::string &path, const Goods &goods) {
	NodeRef card = At(path);
	Purchase purchase = *Purchase::Of(goods.type, goods.id);
	Stock stock = Stock::Of(goods);
	Put(card, "Icon", IconOf(goods));
	Put(card, "Name", purchase.name);
	Put(card, "Desc", DescFormat::GetDesc(goods.desc));
	Put(card, "Limit", stock.Text());
	Put(card, "Buy/Text", stock.IsOut() ? Stock::GoneText(goods) : purchase.PriceText());
	ShowAsReady(card->At("Buy"), !stock.IsOut());
	PutLabel(card, "Discount", goods.hasDiscount && !stock.IsOut() ? goods.discount : "");
	ShowContents(path + "/Contents", goods);
	// The action keeps copies of the purchase and the stock as they were when the card was drawn.
	// They stay current because a delivery draws the page again. Check comes first, so a player is
	// told that goods are out before his funds are looked at.
	Tap(card, "Buy", [purchase, stock] {
		if (stock.Check(1) && purchase.CheckFunds()) InitConfirmedUI(purchase);
	});
}

void SmallShopPanel::InitShop3() {
	Empty("Listed/List");
	// The id is copied into the action, as the goods themselves are gone once the loop ends.
	for (const Goods &goods : Listed()) AddGoods("Listed/List", goods, [this, id = goods.id] { OnClickType3Item(id); });
	// The new entries carry no mark yet, and the counter may show old numbers, so the choice is
	// made again.
	OnClickType3Item(ClickShopID);
}

void SmallShopPanel::OnClickType3Item(int id) {
	Mark("Listed/List", ClickShopID = id);
	Find<Counter>("Listed/Counter")->Show(ShopType::SmallMall, id);
}

void SmallShopPanel::InitConfirmedUI(const Purchase &purchase) {
	// Read before the question is put, because the panel may be closed by the time the player
	// confirms. Without an open panel nothing is reported.
	bool isReported = Me && Me->ThisShopType == SmallShopType::科技迷城商店;
	purchase.Ask([purchase, isReported] {
		if (purchase.Pay() && isReported)
			TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "商店购买", purchase.name);
	});
}

void SmallShopPanel::Frame() {
	// Runs in each frame so that the time counts down while the player watches.
	if (ThisShopType == SmallShopType::秘器 && At("Listed")->Shown()) UpdateTime();
}

/// How long the chosen boost still lasts.
void SmallShopPanel::UpdateTime() {
	// The id of the chosen goods is also what the warehouse is asked for. With no seconds left the
	// hint is emptied.
	int64_t left = Entry::ArcaneWeaponWarehouse::SecondsLeft(ClickShopID);
	Find<Counter>("Listed/Counter")
	    ->SetHint(left ? Word(TimeLeft) + Word(Words::Colon) + TimeFormat::GetTimeFormat_2(left, "时分秒", "") : "");
}
