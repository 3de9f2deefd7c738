/*
 * Runs the tabs of the mall and decides what stands below them. Init stores the pair of tabs,
 * PageName turns it into a page, and ShowPage shows that page and hides its neighbours. The weekly
 * shop is the exception: it is a separate panel, and `page` is null while it is chosen. Deliveries
 * and diamond payments redraw the present page through ResetShopInfo, and a new date selects it
 * again. The static methods open the mall from elsewhere or handle purchases that have no page
 * here.
 */
#include "game/shop/mall/ShopPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/login/channels/Channels.h"
#include "game/modes/exploration/OutMapHunterShopPanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/PlayerData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/limited/LimitShopV3Panel.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/mall/pages/GoodsPage.h"
#include "game/shop/mall/pages/MallPage.h"
#include "game/shop/offers/NoviceBenefitPushPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/system_limit_time_content.h"
#include "tables/system_mall_appear_def.h"
#include "tables/system_mall_function_def.h"

#include <algorithm>

using namespace ShopRecords;

COMPONENT_NAME(ShopPanel)
SCREEN(ShopPanel, .world = Screen::SlowAsMenu)

namespace {

enum { FirstTab = 424, NoneYet = 452, TheseAreYours = 453, BoughtGoods = 454, CanBeRestored = 2247, Restore = 2248 };
// Word numbers of the sub-tabs, one row for each Tab in its order. The length of a row decides how
// many sub-tabs are shown, and MostSubTabs has to cover the longest.
const std::initializer_list<int> SubTabTexts[] = {
    {429, 430, 432, 1072}, {431, 434, 771, 859, 433}, {436, 437, 438, 435}, {439, 440, 441, 442}, {6306}};
constexpr int MostSubTabs = 5;

bool StoreCanRestore() { return FileSaveData::Me->Platform == "HUAWEI"; }

void RestorePurchases() {
	if (!StoreCanRestore() || !Android_Huawei::Me) return;
	Android_Huawei::Me->ResumeBuying();
	Android_Huawei::Me->ReissueShop();
}

/// Meanwhile the offer for a limited time stays open.
void SetBuysLimitShop(bool isBuying) { PlayerData::GetHero()->IsBuyLimitShop = isBuying; }

} // namespace

void ShopPanel::Created() {
	GameShop().LookShopDay = TimeFormat::GetNowDay();
	// A main tab opens at its first sub-tab, with no goods singled out.
	for (int tab = Offers; tab <= TopUp; tab++) OnClick(Format("Tabs/{0}", tab), [this, tab] { Init(tab, 1, 0); });
	for (int sub = 1; sub <= MostSubTabs; sub++)
		OnClick(Format("SubTabs/{0}", sub), [this, sub] { Init(ClickTips, sub, 0); });
	OnClick("Ret", &ShopPanel::OnClose);
	OnClick("Recover", OnClickRecover);
	// Any delivery ends the wait of the limited offer, whose flag may have been up since the
	// player confirmed.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) {
		SetBuysLimitShop(false);
		ResetShopInfo();
	});
	ServicesDataMethod::diamondsPaid->Add(*this, [this](DiamondBuyType, int) { ResetShopInfo(); });
	UpdateChains::dateChanged->Add(*this, [this] {
		GameShop().LookShopDay = TimeFormat::GetNowDay();
		if (IsWeeklyShop() && LimitShopV3Panel::Me) return ShowTabs(); // it sees to itself
		Init(ClickTips, ClickTipsType, 0);
	});
}

bool ShopPanel::IsWeeklyShop() const {
	return ClickTips == Offers && ClickTipsType == WeeklyShop && NewLimitStoreData::ChestIsShow();
}

/// Null where the page stays as it is.
const char *ShopPanel::PageName() const {
	// In the order of SubTabOfOffers, hence the sub-tab minus 1. The empty name is not the same as
	// null: it makes ShowPage open the weekly panel, whereas null makes Init leave the page alone.
	// If the weekly shop has no way in, "Store" takes its place.
	const char *OfOffers[] = {"Packages", "VIP", IsWeeklyShop() ? "" : "Store", "PiggyBank"};
	constexpr int Roles = 5, CaveChests = 4;
	switch (ClickTips) {
	case Offers: return ClickTipsType >= Packages && ClickTipsType <= Bank ? OfOffers[ClickTipsType - 1] : nullptr;
	case Functions: return ClickTipsType == Roles ? "Looks" : "Goods";
	case DiamondShop: return ClickTipsType == CaveChests ? "Chests" : "Goods";
	case Looks: return "Looks";
	default: return "TopUp";
	}
}

void ShopPanel::Init(int TipsID, int TipsType, int ShopID) {
	ClickTips = std::clamp<int>(TipsID, Offers, TopUp);
	ClickTipsType = TipsType;
	ShowTabs(); // first, for a look at a page takes its red dot away
	if (const char *name = PageName()) ShowPage(name, ShopID);
	// Last, because it asks the page that ShowPage has just set.
	ShowRecovery();
}

template<class Row> static int GoodsWith(int type, int propType, int propID) {
	// The first row whose contents hold the item wins. The 0 for no match opens the page without
	// singling out any goods.
	for (const Row &row : Row::ms_table) {
		auto goods = Goods::Find(type, row.id());
		for (const auto &part : goods ? goods->Contents() : std::vector<Goods::Part>())
			if (part.type == propType && part.id == propID) return row.id();
	}
	return 0;
}

void ShopPanel::OpenAt(int tab, int subTab, int propType, int propID) {
	int goods = tab == Looks ? GoodsWith<CSV::system_mall_appear_def>(ShopType::Appearance, propType, propID)
	                         : GoodsWith<CSV::system_mall_function_def>(ShopType::Function, propType, propID);
	if (auto shop = ::Open<ShopPanel>()) shop->Init(tab, subTab, goods);
}

void ShopPanel::OpenTopUp() {
	// Who was looking at goods wants to go back to them.
	bool isDead = LoadPanel::PanelIsActive("DeadPanel") || LoadPanel::PanelIsActive("OutMapDeadPanel"),
	     hasTabs = Me && !isDead && Me->At("Tabs")->Shown();
	// The bool serves as the sub-tab: 1 keeps the main tabs for the way back, 0 makes ShowTabs
	// hide them.
	if (auto shop = ::Open<ShopPanel>()) shop->Init(TopUp, hasTabs, 0);
}

/// Without a name it is the weekly shop, a panel of its own.
void ShopPanel::ShowPage(std::string_view name, int ShopID) {
	// These stores are panels of their own, so hiding the pages would not remove them.
	for (const char *store : {"LimitShopV3Panel", "LimitStorePanel", "NewLimitDrawPanel"})
		if (LoadPanel::PanelIsActive(store)) LoadPanel::ClosePanel(store);
	// The empty name of the weekly shop matches no page, so all of them are hidden.
	for (const NodeRef &one : At("Pages")->Children()) one->Show(one->name == name);
	page = name.empty() ? Ref<MallPage>() : At("Pages")->Find<MallPage>(name);
	if (page)
		page->Select(ClickTips, ClickTipsType, ShopID);
	else
		::Open<LimitShopV3Panel>();
}

void ShopPanel::ResetShopInfo() {
	// Without a page the weekly panel is in front, and only the tabs and the recovery button are
	// redrawn here.
	if (page) page->Refresh();
	ShowTabs();
	ShowRecovery();
}

void ShopPanel::ShowRecovery() { At("Recover")->Show(StoreCanRestore() && page && page->OffersRecovery()); }

void ShopPanel::ShowTabs() {
	At("Tabs")->Show(ClickTips != TopUp || ClickTipsType != 0);
	for (int tab = Offers; tab <= TopUp; tab++)
		PutTab(At(Format("Tabs/{0}", tab)), Word(FirstTab + tab - 1), tab == ClickTips);
	// Tab 3 is the DiamondShop. Its dot gathers the news of its first two sub-tabs, which also
	// carry dots of their own below.
	At("Tabs/3/RedPoint")->Show(GoodsPage::HasNews(1) || GoodsPage::HasNews(2));
	auto texts = SubTabTexts[ClickTips - 1];
	for (int sub = 1; sub <= MostSubTabs; sub++) {
		NodeRef tab = At(Format("SubTabs/{0}", sub));
		tab->Show(sub <= int(texts.size()));
		// The top-up that stands alone has sub-tab 0, and its first sub-tab is marked all the
		// same.
		if (tab->Shown()) PutTab(tab, Word(texts.begin()[sub - 1]), sub == std::max(ClickTipsType, 1));
		tab->At("RedPoint")->Show(ClickTips == DiamondShop && GoodsPage::HasNews(sub));
	}
}

void ShopPanel::Frame() {
	// Brings the weekly panel back if it was closed while its sub-tab is still chosen. The test of
	// `page` matters: InitContentType_2 puts the "Store" page under the same tabs, and the panel
	// must not open over it.
	if (IsWeeklyShop() && !page && !LimitShopV3Panel::Me) ::Open<LimitShopV3Panel>();
}

void ShopPanel::OnClose() {
	// The weekly panel does not belong to this node, so it has to be closed separately.
	if (LimitShopV3Panel::Me) LoadPanel::ClosePanel("LimitShopV3Panel");
	auto &hunter = NewMap_2::OutMapHunterShopPanel::Me;
	// With the hunter's shop present on the autumn map, leaving becomes a flight to the place of
	// its gift. Otherwise the panel just closes.
	if (hunter && PlayerData::GetHero()->MoveState.MapID == MapIds::AutumnMap)
		Run(NoviceBenefitPushPanel::FlyTo(node, hunter->GetGiftPosition(), "ShopPanel"), "leaving");
	else
		LoadPanel::ClosePanel(node);
}

void ShopPanel::InitConfirmedUI(const Purchase &purchase) {
	// Both steps keep a copy of the purchase, because the answers come after the caller's
	// reference may have gone.
	purchase.Ask([purchase] { ServicesDataMethod::SpecialRequire([purchase] { purchase.Pay(); }); });
}

void ShopPanel::OnClickRecover() {
	if (StoreCanRestore()) return RestorePurchases();
	if (auto hint = ::Open<SmallHintPanel>())
		hint->Init_2(Word(Words::Note), Word(CanBeRestored), Word(Restore), Word(Words::Cancel), RestorePurchases,
		             Align::MiddleCenter, true);
}

void ShopPanel::OnClickBuyBeginnerbag(int number) {
	constexpr int BeforeTheFirst = 99;
	// The first bag is number 1 and has id 100. A number without a purchase does nothing.
	if (auto purchase = Purchase::Of(ShopType::FirstPay, BeforeTheFirst + number)) InitConfirmedUI(*purchase);
}

void ShopPanel::OnClickBuyLimitBag() {
	auto purchase = Purchase::Of(ShopType::LimitTime, GameShop().LimitShopID);
	auto question = purchase ? ::Open<SmallHintPanel>() : nullptr;
	if (!question) return;
	auto pay = [purchase] {
		// If Pay succeeds, the flag stays up until the delivery takes it down, and if it fails, it
		// falls at once. It is set before CloseLimitShop is called, so that the offer is judged by
		// the outcome.
		SetBuysLimitShop(purchase->Pay());
		ShopModule::CloseLimitShop();
	};
	auto cancel = [] { SetBuysLimitShop(false); };
	// Raised before the player answers. From here each way out has to settle it: paying,
	// cancelling, a service that does not respond, or the "Ret" button.
	SetBuysLimitShop(true);
	question->Init_3(
	    Word(Words::Note), purchase->Question(), Word(Words::Confirm), Word(Words::Cancel),
	    [pay, cancel] { ServicesDataMethod::SpecialRequire(pay, cancel); }, cancel, Align::MiddleCenter, true);
	// Added to what the button already does. Without it, leaving this way would keep the offer
	// marked as being bought.
	question->node->Find<Button>("Ret")->click.Add(cancel);
}

void ShopPanel::OnClickMaterial(int ShopType, int ShopID, int number) {
	auto items = ShopModule::GetShopDrop(ShopType, ShopID);
	// `number` counts from 1. A 0 becomes the largest size_t and fails the same test as a number
	// past the end.
	if (size_t index = number - 1; index < items.size())
		PropInfoPanel::Show(items[index]->Type, items[index]->ID, items[index]->Num);
}

void ShopPanel::OnClickPurchasedInfo() {
	std::string list;
	// Lists only offers that can be bought once and have been. The closing sentence is added only
	// if there are any.
	for (const auto &row : CSV::system_limit_time_content::ms_table)
		if (row.goods_type() == Goods::SoldOnce && PurchaseDropModule::GetBuyNum(ShopType::LimitTime, row.id()) >= 1)
			list += DescFormat::GetDesc(row.goods_name()) + Word(Words::Colon) + DescFormat::GetDesc(row.goods_desc()) +
			        "\n";
	if (auto hint = ::Open<LongHintPanel>())
		hint->Init(Word(BoughtGoods), list.empty() ? Word(NoneYet) : list + "\n" + Word(TheseAreYours));
}
