/*
 * Keeps the chest store and the wheel of a game in step with the service, and opens chests. `told`
 * holds the service's answers for this run, while the members are saved with the game; ResetByTime
 * carries the first over into the second and signals a change. A paid chest takes two steps:
 * OrderConfirmed notes what it holds, and BuyChest uses that note up at delivery. The free chest
 * is asked for and opened in one answer. Both end in OpenChest, which grants the items and counts
 * the purchase.
 */
#include "game/shop/mall/limited/NewLimitStoreData.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/Items.h"
#include "game/items/PropInfo.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Payload.h"
#include "game/net/requests/Request.h"
#include "game/save/GameEnd.h"
#include "game/save/GameInfoData.h"
#include "game/save/RecordModule.h"
#include "game/save/Records.h"
#include "game/shop/Goods.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/limited/LimitChestRewardPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "tables/limited_time_shop_treasure_chest.h"
#include "tables/the_timeonesome_mean.h"
#include "tables/time_limited_store_lottery.h"

#include <algorithm>

using namespace NetServices;

Global<LimitShopData> NewLimitStoreData::newLimitStoreData_V3;
Global<Signal<>> NewLimitStoreData::renewed;

namespace {

using Chest = CSV::limited_time_shop_treasure_chest;

enum { GoodIsGone = 3170, HasChanged = 3171 };
constexpr std::string_view OtherPeriod = "17963", TakenAlready = "17964"; ///< codes
constexpr const char *Event = "新限时商店";
constexpr double Pause = 60; ///< seconds between two questions to the service
constexpr int64_t SecondsADay = 86400;

/// What the service has told in this run.
struct Told {
	// What the service drew for one paid chest, kept between the confirmation of its order and the
	// delivery.
	struct Opening {
		int multiple, diamonds;
		int tokens; ///< that the player has with it; -1 when the service did not say
	};
	int storeUpdateDay = 0, freeState = 0, navigationLing = 0;
	int refresh_time = 0, existence_time_treasure_chest = 0; ///< days after the first
	std::map<int, Opening> openings;                         ///< of paid chests, until they are delivered
	double lastUpdateTime = 0, lastQueryTime = 0;
	// Set while a question for the period is out, so that there is one at a time.
	bool requesting = false;
};
Global<Told> told;
/// The next game asks for itself.
const GameEnd forgetAnswers([] { told->lastUpdateTime = told->lastQueryTime = 0; });

// Null for an unknown chest, after logging it; the callers turn that into 0 or an empty result.
const Chest *FindChest(int id) {
	const Chest *chest = Chest::Find(id);
	if (!chest) Log::Error("宝箱不存在：{0}", id);
	return chest;
}

std::vector<int> SortedMultiples(int id) {
	std::vector<int> all;
	if (const Chest *chest = FindChest(id))
		for (int one : chest->multiple()) all.push_back(one);
	std::ranges::sort(all);
	return all;
}

// The two lists of the table belong together by position: with multiples 2, 5 and drops 71, 72,
// multiple 5 gives 72. An unknown chest or multiple gives 0, which callers take as nothing to
// open. If a multiple is repeated, its last entry counts.
int DropOf(int id, int multiple) {
	int drop = 0;
	if (const Chest *chest = FindChest(id))
		for (int i = 0; i < chest->multiple().size(); i++)
			if (chest->multiple()[i] == multiple) drop = chest->treasure_chestid()[i];
	return drop;
}

// The last day counts in full. With last day 106, day 104 shows 2 days plus the time to midnight,
// day 106 shows 0 days plus that time, and from day 107 on it stays at zero.
std::string Countdown(int lastDay) {
	int days = lastDay - TimeFormat::GetNowDay();
	if (days < 0) return TimeFormat::GetTimeFormat_2(0, "时分秒", "");
	return AsText(days) + Word(Words::DaysUnit) + NewLimitStoreData::GetDayRemainingTime();
}

int WheelDays() {
	auto *settings = CSV::the_timeonesome_mean::Get(1);
	return settings ? settings->lottery_refresh_time() : 0;
}

// Sets the count to the limit instead of adding to it, so it can be repeated at each reset.
void SellOutFreeChest(NewLimitStoreData &store) {
	store.StoreProducts[AsText(store.freeGiftPackID)] = store.GetChestLimitNum(store.freeGiftPackID);
}

/// Of the free chest.
void TakeRefusal(const Json &answer) {
	// Fields missing from the refusal keep their old value.
	told->storeUpdateDay = answer["storeUpdateDay"].Int(told->storeUpdateDay);
	told->freeState = answer["freeState"].Int(told->freeState);
	// Has to precede the sell-out below: a new period clears the counts, and would clear that one
	// too.
	NewLimitStoreData::OfGame().ResetByTime();
	if (CodeOf(answer) == OtherPeriod) Toast(HasChanged);
	if (CodeOf(answer) != TakenAlready) return;
	SellOutFreeChest(NewLimitStoreData::OfGame());
	Toast(GoodIsGone);
}

} // namespace

NewLimitStoreData &NewLimitStoreData::OfGame() { return *GameInfoData::Me->newLimitStoreData; }

// The count from the login replaces the saved one, so LoggedIn has to run first; until then it is
// 0.
void NewLimitStoreData::Loaded() { NavigationOrder = told->navigationLing; }

void NewLimitStoreData::LoggedIn(const Json &loginData) {
	const Json &store = loginData["newLimitStore"];
	// The values follow the order of the fields in Told. The fields not named start afresh, among
	// them the time of the last question, so the next UpdateRequest asks again.
	told = Told{store["storeUpdateDay"].Int(), store["freeState"].Int(), store["navigationLing"].Int(),
	            store["refresh_time"].Int(), store["existence_time_treasure_chest"].Int()};
	newLimitStoreData_V3->Init(loginData["limitShop_3"].Text());
}

// For a blind box the list of goods is kept and must be an array. For a chest the diamonds default
// to -1, which tells a missing number, refused, from a true 0, accepted. The multiple must also
// lead to a drop, or OpenChest would have nothing to grant.
bool NewLimitStoreData::OrderConfirmed(int type, int id, const std::string &transactionID, const Json &data) {
	if (type == ShopType::BlindBox) return (newLimitStoreData_V3->includeGoodsArr = data["includeGoodsArr"]).IsArray();
	if (type != ShopType::Chest) return true;
	int multiple = data["multiple"].Int(), diamonds = data["randomDiamonds"].Int(-1);
	if (diamonds < 0 || DropOf(id, multiple) < 1) return false;
	told->openings[id] = {multiple, diamonds, data["navigationLing"].Int(-1)};
	RecordModule::AddRecord(RecordModule::RecordGroupName::新限时商店,
	                        Format("{0}_{1}_{2}_{3}", id, transactionID, multiple, diamonds));
	return true;
}

void NewLimitStoreData::UpdateRequest(Action loading, Action callback) {
	if (told->requesting) return;
	// An answer from just before midnight is seconds old but belongs to another day, so age alone
	// is not enough.
	bool isOfToday = int(told->lastUpdateTime / SecondsADay) == TimeFormat::GetNowDay();
	if (isOfToday && TimeFormat::Since(told->lastUpdateTime) <= Pause) {
		OfGame().ResetByTime();
		return callback ? callback() : void();
	}
	told->requesting = true;
	if (loading) loading();
	// `now` is the time of asking, so the age of an answer includes its travel.
	ServicesDataMethod::GetRandomMultipleGiftPackInfo(
	    [now = TimeFormat::GetNowSecondsTime(), callback](const Json &answer) {
		    // Cleared before the checks; a failed answer would otherwise block every later
		    // question.
		    told->requesting = false;
		    Json data = Payload::Decipher(answer["resData"].Text());
		    if (CodeOf(answer) != Codes::Done || !data.Has("storeupdateday")) return;
		    // Set on success alone, so after a failure the next call may ask at once.
		    told->lastUpdateTime = now;
		    told->storeUpdateDay = data["storeupdateday"].Int();
		    told->freeState = data["freestate"].Int();
		    if (const Json &event = data["islandAssassin"]; event.IsObject())
			    IslandAssassin::IslandAssassin::Switch(event);
		    // Comes before the callback, which then reads the counts of the new period.
		    OfGame().ResetByTime();
		    if (callback) callback();
	    });
}

// `callback` is run unchecked and must not be empty, unlike that of UpdateRequest.
void NewLimitStoreData::QueryTokens(Action callback) {
	if (TimeFormat::Since(told->lastQueryTime) <= Pause) return callback();
	// Set before the answer: a call within the next minute runs its callback at once, with the
	// count the game has by then.
	told->lastQueryTime = TimeFormat::GetNowSecondsTime();
	ServicesDataMethod::QueryNavigationLing([callback](const Json &answer) {
		Json data = Payload::Decipher(answer["data"].Text());
		if (CodeOf(answer) != Codes::Done || !data.Has("navigationling")) return;
		OfGame().NavigationOrder = data["navigationling"].Int();
		callback();
	});
}

// Signals after both parts are brought up to date, and once even if both changed, so listeners see
// a finished state.
void NewLimitStoreData::ResetByTime() {
	int period = StoreUpdateDay, wheel = PrizePoolID;
	BeginAnew();
	if (StoreUpdateDay != period || PrizePoolID != wheel) (*renewed)();
}

void NewLimitStoreData::BeginAnew() {
	// Any other day number counts as a new period, not just a later one. The reset must come
	// before the free chest is sold out, or it would wipe that count.
	if (StoreUpdateDay != told->storeUpdateDay) ResetStore();
	StoreUpdateDay = told->storeUpdateDay;
	if (told->freeState != 0) SellOutFreeChest(*this);

	int today = TimeFormat::GetNowDay();
	// With 7 days, a wheel begun on day 100 lasts through day 107 and the next starts on 108,
	// which agrees with Countdown. A wheel number the table lacks starts a new one as well.
	if (CSV::time_limited_store_lottery::Find(PrizePoolID) && TimeFormat::DaysSince(PrizePoolUpdateDay) <= WheelDays())
		return;
	PrizePoolUpdateDay = today;
	ResetPrizePool();
}

// Picks are positions in the options of one wheel and mean nothing on the next. After the last
// wheel the first returns: with wheels 1 to 3, 2 leads to 3 and 3 to 1.
void NewLimitStoreData::ResetPrizePool() {
	BigPrizeTimes = 0;
	PrizePoolChooseDic.Clear();
	PrizePoolRecords.Clear();
	PrizePoolID = CSV::time_limited_store_lottery::Find(NumFormat::Sum(PrizePoolID, 1)) ? PrizePoolID + 1 : 1;
}

// A negative stage is not known yet and must not wipe the pages bought.
void NewLimitStoreData::InitStage() {
	bool isKnown = newLimitStoreData_V3->stage >= 0;
	if (!isKnown || stage == newLimitStoreData_V3->stage) return;
	stage = newLimitStoreData_V3->stage;
	purchasedIndexList.clear();
}

std::string NewLimitStoreData::GetDayRemainingTime() {
	// At 23:00 this is 86400 - 82800 = 3600 seconds; at midnight a full day.
	return TimeFormat::GetTimeFormat_2(SecondsADay - int64_t(TimeFormat::GetNowSecondsTime()) % SecondsADay, "时分秒",
	                                   "");
}

std::string NewLimitStoreData::GetStoreUpdateTime() const { return Countdown(StoreUpdateDay + told->refresh_time); }
std::string NewLimitStoreData::GetChestUpdateTime() const {
	return Countdown(StoreUpdateDay + told->existence_time_treasure_chest);
}
std::string NewLimitStoreData::GetDrawUpdateTime() const { return Countdown(PrizePoolUpdateDay + WheelDays()); }

// The first row of that type wins; 0 means there is none.
int NewLimitStoreData::GetChestIDByType(int Type) {
	for (const Chest &chest : Chest::ms_table)
		if (chest.type() == Type) return chest.id();
	return 0;
}

int NewLimitStoreData::GetChestPrice(int ID) { return FindChest(ID) ? FindChest(ID)->price() : 0; }
int NewLimitStoreData::GetChestLimitNum(int ID) { return FindChest(ID) ? FindChest(ID)->limit_times() : 0; }
int NewLimitStoreData::GetChestDropIDNum(int ID) {
	return FindChest(ID) ? FindChest(ID)->treasure_chestid().size() : 0;
}

std::string NewLimitStoreData::GetDiscountsDesc(int ID) {
	return FindChest(ID) ? DescFormat::GetDesc(FindChest(ID)->discounts_desc()) : "";
}

// A chest never bought has no entry and counts as 0: limit 3 with 1 bought leaves 2.
int NewLimitStoreData::GetChestInventory(int ID) const {
	const int *bought = StoreProducts.Find(AsText(ID));
	return NumFormat::Count(int64_t(GetChestLimitNum(ID)) - (bought ? *bought : 0));
}

void NewLimitStoreData::AddBuyRecords(int ProductID) { StoreProducts[AsText(ProductID)]++; }

int NewLimitStoreData::GetMaxMultiple(int ID) {
	std::vector<int> all = SortedMultiples(ID);
	return all.empty() ? 0 : all.back();
}

int NewLimitStoreData::GetNextMultiple(int ID, int multiple) {
	std::vector<int> all = SortedMultiples(ID);
	if (all.empty()) return 0;
	// The test against the largest keeps upper_bound from returning the end. With 2, 5 and 10: 0
	// gives 2, 2 gives 5, 10 gives 2.
	return multiple >= GetMaxMultiple(ID) ? all[0] : *std::ranges::upper_bound(all, multiple);
}

Records<PropInfo> NewLimitStoreData::GetChestPreviewByID(int ID, int multiple) {
	int drop = DropOf(ID, multiple);
	return drop < 1 ? Records<PropInfo>() : DropModule::AnalysisDrop_6(drop, 1);
}

bool NewLimitStoreData::OpenChest(int ID, int multiple, int diamonds) {
	// Checked before anything changes, so false means that nothing was granted or counted.
	if (DropOf(ID, multiple) < 1) return false;
	Records<PropInfo> items = GetChestPreviewByID(ID, multiple);
	// The service's number replaces the diamonds of the drop: if the drop lists 100 and the
	// service says 30, the player gets 30; with 0, none.
	std::erase_if(items, [](auto &item) { return item->Type == PropType::Diamond; });
	if (diamonds > 0)
		items.insert(items.begin(), PropModule::CreatProp(Items::Diamond.type, Items::Diamond.id, diamonds));
	DropModule::AddDropProp(items, true, 1);
	NavigationOrder = NumFormat::Sum(NavigationOrder, FindChest(ID)->ling());
	// A new period clears the counts, so it has to begin before this purchase is added.
	ResetByTime();
	AddBuyRecords(ID);
	if (auto reward = Open<LimitChestRewardPanel>()) reward->Init(items, multiple);
	return true;
}

void NewLimitStoreData::BuyChest(int ID) {
	// Taking the note out lets one confirmation open one chest; without a note nothing is given.
	auto paid = told->openings.extract(ID);
	if (!paid) return;
	auto [multiple, diamonds, tokens] = paid.mapped();
	if (!OpenChest(ID, multiple, diamonds)) return;
	if (tokens >= 0) NavigationOrder = tokens; // a login since the payment has brought them already
	TalkingDataMoudle::GameMonitorByKeyValuePair(Event, "购买礼包" + Split(FindChest(ID)->name(), "#")[0],
	                                             Format("{0}倍_{1}钻石", multiple, diamonds));
}

void NewLimitStoreData::BuyFreeChest(int ID, const Json &data) {
	int multiple = data["multiple"].Int(), diamonds = data["adddiamonds"].Int();
	// Taken before OpenChest, whose ResetByTime then starts the right period for this purchase.
	told->storeUpdateDay = data["storeupdateday"].Int(told->storeUpdateDay);
	RecordModule::AddRecord(RecordModule::RecordGroupName::新限时商店,
	                        Format("{0}_免费_{1}_{2}", ID, multiple, diamonds));
	OfGame().OpenChest(ID, multiple, diamonds);
	// Must wait until OpenChest is done. Set earlier, its ResetByTime would sell the chest out and
	// the purchase would be added on top: 2 bought with a limit of 1.
	told->freeState = data["freestate"].Int();
	TalkingDataMoudle::GameMonitorByKeyValuePair(Event, "购买免费礼包", Format("{0}倍_{1}钻石", multiple, diamonds));
	PurchaseDropModule::SaveNow();
}

void NewLimitStoreData::BuyFreeRandomMultipleGiftPack(int id, Action answered) {
	if (told->freeState != 0) return Toast(Words::BoughtAll);
	Json request = Payload::Filler().Set("goodsID", Goods::ProductKey(ShopType::Chest, id));
	ServicesDataMethod::BuyFreeRandomMultipleGiftPack(Payload::Encipher(request), [=](const Json &answer) {
		Json data = Payload::Decipher(answer["resData"].Text());
		if (CodeOf(answer) == Codes::Done && data.Has("multiple"))
			BuyFreeChest(id, data);
		else
			TakeRefusal(answer);
		// Comes last, so a panel that rebuilds itself here sees the counts after a grant or a
		// refusal.
		if (answered) answered();
	});
}
