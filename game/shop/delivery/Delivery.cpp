// How bought goods become the player's.

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/MainApp.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropInfo.h"
#include "game/items/PropType.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/save/Records.h"
#include "game/save/SlotSave.h"
#include "game/shop/ActivityRecord.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/OrderRecords.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/offers/NewRecommendModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/entry/EnterGameModule.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/holiday_mall.h"
#include "tables/holiday_package_def.h"

#include <algorithm>
#include <set>

using namespace LimitType;
using namespace ShopRecords;

namespace {

constexpr int SmallCaveChest = 101, LargeCaveChest = 100, GamePass = 2500;
constexpr const char *Purchases = "购买商品信息";

Global<std::set<std::pair<int, int>>> deliveredAtTheTitle; ///< types and ids, in this run

/// Counts the deliveries that lie inside each other, so that only the outermost one saves.
struct Nesting {
	static inline Global<int> depth;
	Nesting() { ++*depth; }
	~Nesting() { --*depth; }
};

bool IsArcaneBoost(const Goods &goods) {
	constexpr int Boosts[] = {5001, 5002};
	return goods.type == ShopType::SmallMall && Util::ArrayContain(Boosts, goods.id);
}

/// These of the holiday mall hold other goods in the place of items.
bool IsHolidayBundle(const Goods &goods) {
	constexpr int Bundles[] = {302, 306};
	return Util::ArrayContain(Bundles, goods.id);
}

bool IsLastingHolidayPackage(const Goods &goods) {
	return CSV::holiday_package_def::Get(goods.id)->package_type() == 1;
}

/// Lasting goods may have come with the login before their order is recovered, and must not come again with that.
bool IsSoldOut(const Goods &goods) {
	int bought = PurchaseDropModule::GetBuyNum(goods.type, goods.id);
	bool isFirst = PurchaseDropModule::IsFirstBuyShop(goods.type, goods.id);
	switch (goods.type) {
	case ShopType::FirstPay:
	case ShopType::Function:
	case ShopType::Appearance: return !isFirst;
	case ShopType::VIP: return Account().Vip.IsBuyVIP;
	case ShopType::LimitTime: return goods.kind == Goods::SoldOnce && !isFirst;
	case ShopType::GiftPack:
	case ShopType::Package: return goods.limit > 0 && ShopModule::GetShopInventory(goods.type, goods.id) == 0;
	case ShopType::Holiday: return IsLastingHolidayPackage(goods) && !isFirst;
	case ShopType::SmallMall:
	case ShopType::HolidayMall:
	case ShopType::Recommended: return goods.limitType == ByAccount && goods.limit > 0 && bought >= goods.limit;
	default: return false;
	}
}

void GrantItem(int type, int id, int count) {
	if (type == 0) return;
	DropModule::AddDropProp(type, id, count, DropPropWay::商品购买);
	DropModule::ShowHint(type, id, count);
}

void GrantItems(const Goods &goods) {
	for (const Goods::Part &part : goods.parts) GrantItem(part.type, part.id, part.count);
}

void GrantDrop(const Goods &goods, int count) {
	if (goods.drop) DropModule::AddDropProp(DropModule::AnalysisDrop(goods.drop, float(count), 0));
}

/// Each chest has a roll of its own.
void OpenCaveChests(const Goods &chest, int count) {
	Records<PropInfo> found = DropModule::AnalysisDropTimes(chest.drop, count);
	DropModule::AddDropProp(found, true, 1);
	if (auto panel = Open<ShowRewardPanel>()) panel->Init(found);
}

void GrantOfDiamondShop(const Goods &goods, int count) {
	if (goods.limitType == ByWeek) ActivityRecord::SetWeekShopBuyTimes(goods.type, goods.id, count);
	if (goods.limitType == ByDay) ActivityRecord::SetTodayShopBuyTimes(goods.type, goods.id, count);
	if (goods.id == SmallCaveChest || goods.id == LargeCaveChest)
		OpenCaveChests(goods, count);
	else
		GrantDrop(goods, count);
}

void GrantOfSmallShop(const Goods &goods, int count) {
	if (goods.limitType == ByAccount || goods.limitType == ByGame)
		PurchaseDropModule::SetExpendsShopInfo(goods.type, goods.id, count);
	if (goods.limitType == ByDay) PurchaseDropModule::SetDayBuyShopData(goods.type, goods.id, count);
	if (!IsArcaneBoost(goods)) return GrantDrop(goods, count);
	Entry::ArcaneWeaponWarehouse::AddHours(goods.id, count);
	Toast(Words::Bought);
}

void GrantOfHolidayMall(const Goods &goods, int count) {
	const auto &row = *CSV::holiday_mall::Get(goods.id);
	FestivalModule::CountPurchase(goods.id, count);
	const int *choice = GameInfoData::Me->festival->OptionalDic.Find(AsText(goods.id));
	if (choice && *choice >= 0 && *choice < row.optional_items_type().size())
		GrantItem(row.optional_items_type()[*choice], row.optional_items_id()[*choice],
		          row.optional_items_num()[*choice]);
	if (!IsHolidayBundle(goods))
		for (const Goods::Part &part : goods.parts)
			GrantItem(part.type, part.id, NumFormat::Count(int64_t(part.count) * count));
	if (!IsHolidayBundle(goods)) return;
	for (const Goods::Part &part : goods.parts)
		if (part.mallType && part.mallType != ShopType::Package)
			PurchaseDropModule::ToDrop(part.mallType, part.mallID, 1, true);
}

void GrantRecommended(const Goods &goods, int count) {
	if (goods.limitType == ByDay) PurchaseDropModule::SetDayBuyShopData(goods.type, goods.id, count);
	for (const Goods::Part &part : goods.parts) {
		if (part.mallType)
			PurchaseDropModule::ToDrop(part.mallType, part.mallID, part.count, false);
		else
			GrantItem(part.type, part.id, part.count);
	}
}

void GrantVIP(const Goods &card) {
	Account().Vip.IsBuyVIP = true;
	Account().Vip.BuyVIPTime = AsText(PlayerData::Me->WorldInfo->TheWorldTimeLong);
	GameShop().GetGiftNum = 1;
	IslandsPlunder::IslandsPlunder::Instance->UpateIslands();
	GrantDrop(card, 1);
}

void Grant(const Goods &goods, int count) {
	switch (goods.type) {
	case ShopType::FirstPay:
		Account().functionAccess.InitialDropIDList.push_back(goods.drop);
		return EnterGameModule::PurchaseDrop(goods.drop);
	case ShopType::VIP: return GrantVIP(goods);
	case ShopType::Diamond: return GrantOfDiamondShop(goods, count);
	case ShopType::Package: GameShop().GetGiftIDList.push_back(goods.id); return GrantItems(goods);
	case ShopType::Holiday: return GrantItems(goods);
	case ShopType::SmallMall: return GrantOfSmallShop(goods, count);
	case ShopType::HolidayMall: return GrantOfHolidayMall(goods, count);
	case ShopType::Recommended: return GrantRecommended(goods, count);
	case ShopType::MonthCard:
		MonthCardManager::Deliver(goods.id);
		return IslandsPlunder::IslandsPlunder::Instance->UpateIslands();
	case ShopType::Chest: return NewLimitStoreData::OfGame().BuyChest(goods.id);
	case ShopType::BlindBox: return NewLimitStoreData::newLimitStoreData_V3->BuySuccess(goods.id);
	default: return GrantDrop(goods, count);
	}
}

/// Whether entering a game brings the items of these goods, once the account has them.
bool ReachesEveryGame(const Goods &goods) {
	switch (goods.type) {
	case ShopType::FirstPay: return true;
	case ShopType::Function: return goods.id == Goods::WelcomePack;
	case ShopType::Holiday: return IsLastingHolidayPackage(goods);
	case ShopType::Package:
	case ShopType::SmallMall:
	case ShopType::HolidayMall: return goods.limitType == ByAccount;
	default: return false;
	}
}

/// The title delivers lasting goods before their order is recovered. The second test holds after one more kill too.
bool HasComeAtTheTitle(const Goods &goods) {
	bool isCountedByGame =
	    goods.type == ShopType::GiftPack || (goods.type == ShopType::Package && goods.limitType == ByGame);
	return deliveredAtTheTitle->erase({goods.type, goods.id}) || (IsSoldOut(goods) && !isCountedByGame);
}

/// At the title there was no game to put them into.
void GrantMissedItems(const Goods &goods, int count) {
	auto grant = [count](int type, int id, int each) {
		bool isOfAccount = type == PropType::Diamond || (type >= PropType::Right && type <= PropType::HomeDecoration);
		if (!isOfAccount) GrantItem(type, id, NumFormat::Count(int64_t(each) * count));
	};
	if (ReachesEveryGame(goods)) return;
	if (goods.drop)
		for (const auto &item : ShopModule::GetShopDrop(goods.type, goods.id)) grant(item->Type, item->ID, item->Num);
	for (const Goods::Part &part : goods.parts) {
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
	if (way.empty() || System().BuyShopTimes >= 1) return;
	System().BuyShopTimes++;
	if (goods.priceType != PriceType::Money) return;
	Note(Purchases, "第一次购买", name);
	Note(Purchases, "第一次购买途径", way);
	Note("生存天数信息", Util::SurvivalDayInterval(PlayerData::Me->WorldInfo->Day()), name);
}

bool IsPlaying() { return MainApp::Me && MainApp::Me->IsCanStart; }

bool IsDead() {
	return LoadPanel::PanelIsActive(2, {"DeadPanel", "OutMapDeadPanel"}) ||
	       (IsPlaying() && PlayerData::GetHero()->Hp <= 0);
}

void TellScreens(const Goods &goods) {
	ReportPurchase(goods);
	(*PurchaseDropModule::delivered)(goods.type, goods.id);
	if (goods.type == ShopType::Recharge && IsDead()) ShopPanel::OpenTopUp();
}

void UpdateOffers(const Goods &goods) {
	if (goods.type == ShopType::LimitTime) Note(Purchases, "限时礼包购买", DescFormat::GetDesc(goods.name));
	GameInfoData::Me->newRecommendModule->UpdatePurchaseState(goods.type, goods.id);
	if (MainPanel::Me) MainPanel::Me->InitNewRecommend();
}

void Announce(const Goods &goods, bool isTold) {
	if (isTold) TellScreens(goods);
	UpdateOffers(goods);
}

void Deliver(const Goods &goods, int count, bool isTold) {
	Nesting nesting;
	if (!IsSoldOut(goods)) {
		Grant(goods, count);
		Record(goods, count);
		if (!IsPlaying()) deliveredAtTheTitle->insert({goods.type, goods.id});
		if (goods.priceType == PriceType::Money)
			System().RechargeAmount = NumFormat::Sum(System().RechargeAmount, goods.price);
	}
	Announce(goods, isTold);
}

} // namespace

bool PurchaseDropModule::CanDeliver(int type, int id) {
	auto goods = Goods::Find(type, id);
	if (!goods || IsSoldOut(*goods)) return false;
	if (type == ShopType::MonthCard) return MonthCardManager::IsSold(id);
	if (type > ShopType::MonthCard || type == ShopType::HolidayMall || IsArcaneBoost(*goods)) return true;
	if (!goods->Contents().empty()) return true;
	Log::Error("goods {0}_{1} hold nothing", type, id);
	return false;
}

void PurchaseDropModule::PurchaseDrop(int ShopType, int ShopID, const std::string &transactionID, int BuyNum,
                                      bool isCallBcak) {
	if (OrderRecords::IsGuarded() &&
	    (OrderRecords::OrderIsUse(transactionID) || !OrderRecords::LocalOrderIsTrue(transactionID)))
		return OrderRecords::Refuse();
	bool isNew = !OrderRecords::OrderIsUse(transactionID);
	OrderRecords::AddOrder(transactionID);
	auto goods = Goods::Find(ShopType, ShopID);
	if (!isNew || !goods || !HasComeAtTheTitle(*goods)) return ToDrop(ShopType, ShopID, BuyNum, isCallBcak);
	GrantMissedItems(*goods, BuyNum);
	if (ShopType == ShopType::HolidayMall && !ReachesEveryGame(*goods)) FestivalModule::CountPurchase(ShopID, BuyNum);
	Announce(*goods, isCallBcak);
	SaveNow();
}

void PurchaseDropModule::ExpectOrder(int ShopType, int ShopID) { deliveredAtTheTitle->erase({ShopType, ShopID}); }

void PurchaseDropModule::PurchaseDrop(int ShopType, int ShopID, int BuyNum, bool isCallBcak) {
	auto goods = Goods::Find(ShopType, ShopID);
	if (goods && goods->priceType == PriceType::Money && goods->price > 0 && OrderRecords::IsGuarded())
		return OrderRecords::Refuse();
	ToDrop(ShopType, ShopID, BuyNum, isCallBcak);
}

void PurchaseDropModule::ToDrop(int ShopType, int ShopID, int BuyNum, bool isCallBcak) {
	if (auto goods = Goods::Find(ShopType, ShopID)) Deliver(*goods, BuyNum, isCallBcak);
	if (*Nesting::depth == 0) SaveNow();
}

void PurchaseDropModule::SaveNow() {
	SlotSave::End();
	if (IsPlaying())
		MainApp::Me->SaveFile(false);
	else
		FileSaveData::SaveFile();
}
