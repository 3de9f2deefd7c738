// How bought goods become the player's.

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/MainApp.h"
#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/items/PropInfo.h"
#include "game/items/PropType.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/save/Records.h"
#include "game/save/SlotSave.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/ShopTypes.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/Grants.h"
#include "game/shop/delivery/OrderRecords.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/offers/NewRecommendModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Uncovered.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/mainscreen/MainPanel.h"

#include <algorithm>
#include <set>

using namespace LimitType;
using namespace ShopRecords;

namespace {

// Id of the package whose purchase ReportPurchase also reports as an event of its own.
constexpr int GamePass = 2500;
constexpr const char *Purchases = "购买商品信息";

// Deliver adds an entry when no game is running; HasComeAtTheTitle and ExpectOrder take it out
// again.
Global<std::set<std::pair<int, int>>> deliveredAtTheTitle; ///< types and ids, in this run

/// Counts the deliveries that lie inside each other, so that only the outermost one saves.
struct Nesting {
	// Depth is 1 in a delivery by itself and 2 in goods inside it. The destructor counts down on
	// every way out, so ToDrop finds 0 after the outermost one.
	static inline Global<int> depth;
	Nesting() { ++*depth; }
	~Nesting() { --*depth; }
};

/// Lasting goods may have come with the login before their order is recovered, and must not come again with that.
bool IsSoldOut(const Goods &goods) { return ShopTypeRow::Of(goods.type).isSoldOut(goods.type, goods.id); }

bool ReachesEveryGame(const Goods &goods) { return ShopTypeRow::Of(goods.type).reachesEveryGame(goods.type, goods.id); }

/// The title delivers lasting goods before their order is recovered. The second test holds after one more kill too.
bool HasComeAtTheTitle(const Goods &goods) {
	bool isCountedByGame =
	    goods.type == ShopType::GiftPack || (goods.type == ShopType::Package && goods.limitType == ByGame);
	// The entry is looked up and erased in one step, so it answers for one order only and the next
	// order of the same goods is delivered in the usual way. Where the game itself keeps the
	// count, being sold out does not prove a delivery at the title.
	return deliveredAtTheTitle->erase({goods.type, goods.id}) || (IsSoldOut(goods) && !isCountedByGame);
}

/// At the title there was no game to put them into.
void GrantMissedItems(const Goods &goods, int count) {
	auto grant = [count](int type, int id, int each) {
		// Diamonds and the types from Right to HomeDecoration belong to the account and were kept
		// at the title. The test relies on the order of the PropType values.
		bool isOfAccount = type == PropType::Diamond || (type >= PropType::Right && type <= PropType::HomeDecoration);
		// Multiplied in 64 bits, as the product of two ints may not fit into one; NumFormat::Count
		// turns it back into a count.
		if (!isOfAccount) Grants::Item(type, id, NumFormat::Count(int64_t(each) * count));
	};
	if (ReachesEveryGame(goods)) return;
	if (goods.drop)
		for (const auto &item : ShopModule::GetShopDrop(goods.type, goods.id)) grant(item->Type, item->ID, item->Num);
	for (const Goods::Part &part : goods.parts) {
		// Follows Grants::Recommended: there a part with a mallType is other goods, opened in turn
		// with the part's own count. In other types each part is an item.
		if (goods.type != ShopType::Recommended || !part.mallType)
			grant(part.type, part.id, part.count);
		else if (auto inner = Goods::Find(part.mallType, part.mallID))
			GrantMissedItems(*inner, part.count);
	}
}

/// Cards and the limited stores keep their own counts, and so do the small shops for the present game.
void Record(const Goods &goods, int count) {
	if (goods.type >= ShopType::MonthCard) return;
	// A role has noted the goods that sell it by itself.
	if (goods.type == ShopType::Function) PurchaseDropModule::DeleteShopNote(goods.type, goods.id);
	PurchaseDropModule::SetShopInfo(goods.type, goods.id, count);
	// Grants::OfSmallShop has made this entry for the small shops itself, so a second one here
	// would count the purchase twice.
	if (goods.type != ShopType::SmallMall && ShopModule::CountsPerGame(goods.type, goods.id))
		PurchaseDropModule::SetExpendsShopInfo(goods.type, goods.id, count);
}

/// What reports call the screen on which the player buys; empty when none of them is open.
std::string_view PurchaseWay() {
	constexpr std::pair<const char *, const char *> Ways[] = {
	    {"IslandAssassinMainPanel", "岛屿刺客界面"},
	    {"NoviceBenefitPushPanel", "新手福利推送界面"},
	    {"NoviceBenefitShopPanel", "新手福利界面"},
	    {"NewRecommendPanel", "新推送界面"},
	    {"LoginRecommendPanel", "登录推送界面"},
	    {"FixedRecommendPanel", "固定推送界面"},
	    {"RecommendPanel", "推送界面"},
	    {"FestivalPanel", "节日界面"},
	    {"CodexPanel", "宝典界面"},
	    {"FeastsGiftPanel", "节日礼包界面"},
	    {"SmallShopPanel", "小商店界面"},
	    {"LostLandShopPanel", "迷失之地界面"},
	    {"SelectPeoplePanel", "进入游戏选择角色界面"},
	    {"ShopPanel", "赞助商店"},
	};
	// The first open panel in the list gives the name. ShopPanel stands last, so a more special
	// screen open along with it wins.
	for (auto [panel, way] : Ways)
		if (LoadPanel::PanelIsActive(panel)) return way;
	return {};
}

void Note(std::string_view event, std::string_view key, std::string_view value) {
	TalkingDataMoudle::GameMonitorByKeyValuePair(event, key, value);
}

void ReportPurchase(const Goods &goods) {
	constexpr int DailyAndWeekly[] = {200, 300, 202, 302};
	std::string name = DescFormat::GetDesc(goods.name);
	if (LoadPanel::PanelIsActive("ShopPanel")) Note(Purchases, "赞助商店", name);
	if (goods.type == ShopType::Package && goods.id == GamePass) TalkingDataMoudle::GameEventMonitor("购买宝典");
	if (goods.type == ShopType::Diamond && Util::ArrayContain(DailyAndWeekly, goods.id)) Note(Purchases, name, "*");
	std::string_view way = PurchaseWay();
	// What follows happens once: BuyShopTimes goes from 0 to 1 and stays there. It is raised
	// before the price type is looked at, so a first purchase for diamonds uses it up without a
	// report. With none of the listed screens open, nothing is counted.
	if (way.empty() || System().BuyShopTimes >= 1) return;
	System().BuyShopTimes++;
	if (goods.priceType != PriceType::Money) return;
	Note(Purchases, "第一次购买", name);
	Note(Purchases, "第一次购买途径", way);
	Note("生存天数信息", Util::SurvivalDayInterval(PlayerData::Me->WorldInfo->Day()), name);
}

bool IsPlaying() { return MainApp::Me && MainApp::Me->IsCanStart; }

bool IsDead() {
	// The hero is asked for his health only while a game is running; at the title the panels alone
	// decide.
	return LoadPanel::PanelIsActive(2, {"DeadPanel", "OutMapDeadPanel"}) ||
	       (IsPlaying() && PlayerData::GetHero()->Hp <= 0);
}

void TellScreens(const Goods &goods) {
	ReportPurchase(goods);
	PurchaseDropModule::TellDelivered(goods.type, goods.id);
	if (goods.type == ShopType::Recharge && IsDead()) ShopPanel::OpenTopUp();
}

void UpdateOffers(const Goods &goods) {
	if (goods.type == ShopType::LimitTime) Note(Purchases, "限时礼包购买", DescFormat::GetDesc(goods.name));
	GameInfoData::Me->newRecommendModule->UpdatePurchaseState(goods.type, goods.id);
	if (MainPanel::Me) MainPanel::Me->InitNewRecommend();
}

// Goods inside a recommendation come with isTold false: they cause no report and no delivered
// event of their own, but the offers are still updated for them.
void Announce(const Goods &goods, bool isTold) {
	if (isTold) TellScreens(goods);
	UpdateOffers(goods);
}

/// What comes inside other goods was paid for with them, however empty its own shelf is.
bool IsPaidInside(const Goods &goods) {
	// Deliver has counted itself before it asks, so goods bought by themselves are at depth 1, and
	// the test has to be for more than 1.
	return *Nesting::depth > 1 && (goods.type == ShopType::GiftPack || goods.type == ShopType::Package);
}

// Gives the goods, records them and tells of them. Sold-out goods are not given, yet they are
// still announced. The grant may call ToDrop for goods inside and so come back here one level
// deeper.
void Deliver(const Goods &goods, int count, bool isTold) {
	Nesting nesting;
	if (!IsSoldOut(goods) || IsPaidInside(goods)) {
		ShopTypeRow::Of(goods.type).grant(goods, count);
		Record(goods, count);
		if (!IsPlaying()) deliveredAtTheTitle->insert({goods.type, goods.id});
		// The price is added once, whatever the count; Purchase::Of sets the count of goods for
		// money to 1.
		if (goods.priceType == PriceType::Money)
			System().RechargeAmount = NumFormat::Sum(System().RechargeAmount, goods.price);
	}
	Announce(goods, isTold);
}

} // namespace

// Purchase::Pay asks this before it takes anything. Month cards and the holiday mall have tests of
// their own. Types above MonthCard and the arcane boosts pass without a look at their contents,
// and other goods must hold at least one thing.
bool PurchaseDropModule::CanDeliver(int type, int id) {
	auto goods = Goods::Find(type, id);
	if (!goods || IsSoldOut(*goods)) return false;
	if (type == ShopType::MonthCard) return MonthCardManager::IsSold(id);
	if (type == ShopType::HolidayMall) return FestivalModule::IsOnSale(id);
	if (type > ShopType::MonthCard || Grants::IsArcaneBoost(*goods)) return true;
	if (!goods->Contents().empty()) return true;
	Log::Error("goods {0}_{1} hold nothing", type, id);
	return false;
}

void PurchaseDropModule::PurchaseDrop(int ShopType, int ShopID, const std::string &transactionID, int BuyNum,
                                      bool isCallBcak) {
	// With the guard on, an order must be under check and not yet delivered; otherwise nothing is
	// given.
	if (OrderRecords::IsGuarded() &&
	    (OrderRecords::OrderIsUse(transactionID) || !OrderRecords::LocalOrderIsTrue(transactionID)))
		return OrderRecords::Refuse();
	// Asked before AddOrder, after which each order counts as delivered.
	bool isNew = !OrderRecords::OrderIsUse(transactionID);
	OrderRecords::AddOrder(transactionID);
	auto goods = Goods::Find(ShopType, ShopID);
	// HasComeAtTheTitle comes last because it uses up the entry of the title; a repeated order or
	// unknown goods must not do that.
	if (!isNew || !goods || !HasComeAtTheTitle(*goods)) return ToDrop(ShopType, ShopID, BuyNum, isCallBcak);
	GrantMissedItems(*goods, BuyNum);
	// This way does not pass through Grants::OfHolidayMall, so the purchase is counted here.
	if (ShopType == ShopType::HolidayMall && !ReachesEveryGame(*goods)) FestivalModule::CountPurchase(ShopID, BuyNum);
	Announce(*goods, isCallBcak);
	SaveNow();
}

void PurchaseDropModule::TellDelivered(int ShopType, int ShopID) {
	(*delivered)(ShopType, ShopID);
	Uncovered::Tell();
}

// PayMoney calls this before a new order. An entry left from an earlier delivery would make the
// new order look as if its goods had come already.
void PurchaseDropModule::ExpectOrder(int ShopType, int ShopID) { deliveredAtTheTitle->erase({ShopType, ShopID}); }

// Without an order's id nothing proves a payment, so while the guard is on, goods with a price in
// money are refused. Goods for money that cost 0 go through.
void PurchaseDropModule::PurchaseDrop(int ShopType, int ShopID, int BuyNum, bool isCallBcak) {
	auto goods = Goods::Find(ShopType, ShopID);
	if (goods && goods->priceType == PriceType::Money && goods->price > 0 && OrderRecords::IsGuarded())
		return OrderRecords::Refuse();
	ToDrop(ShopType, ShopID, BuyNum, isCallBcak);
}

void PurchaseDropModule::ToDrop(int ShopType, int ShopID, int BuyNum, bool isCallBcak) {
	if (auto goods = Goods::Find(ShopType, ShopID)) Deliver(*goods, BuyNum, isCallBcak);
	// Goods inside others arrive here with the depth above 0 and leave the saving to the outermost
	// call, so that a save holds the whole purchase.
	if (*Nesting::depth == 0) SaveNow();
}

void PurchaseDropModule::SaveNow() {
	SlotSave::End();
	// Without a running game only FileSaveData is written, and no backup is asked for.
	if (!IsPlaying()) return void(FileSaveData::SaveFile());
	MainApp::Me->SaveFile(false);
	ServicesDataMethod::BackUpSoon();
}
