/*
 * Answers what the running holiday allows and what its red points show, from the saved Festival
 * record and the holiday tables. Purchases and trades are counted by shop and row in that record,
 * and the checks for free goods, open layers and packages read the same counts back. Two notions
 * of "now" stand side by side: Present() follows the calendar, while Record() belongs to the
 * season last set. UpdateSeason brings them together: it pays what the old season owes, then
 * changes the record. UpdateHolidayInfo then begins the tasks of a festival.
 */
#include "game/modes/festivals/FestivalModule.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/rewards/GainToast.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/modes/festivals/holiday/FestivalChallenge.h"
#include "game/modes/festivals/holiday/FestivalTasks.h"
#include "game/modes/festivals/holiday/FestivalTrade.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/save/Season.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "tables/holiday_challenge_def.h"
#include "tables/holiday_def.h"
#include "tables/holiday_draw_def.h"
#include "tables/holiday_exchange_def.h"
#include "tables/holiday_exchange_layer_handsel.h"
#include "tables/holiday_mall.h"
#include "tables/holiday_shop_layout_def.h"
#include "tables/holiday_task_def.h"
#include "tables/holiday_task_list_def.h"

#include <algorithm>

namespace {

constexpr int Layered = 3;             ///< page of a trading shop
constexpr int FromLastFestival = 6820; ///< a text

Festival &Record() { return *GameInfoData::Me->festival; }
const CSV::holiday_def *Present() { return CSV::holiday_def::Find(ActivitiesModule::GetHappenHolidy()); }

// Makes the shop's record on first use, so call it only to write. The readers below use Find
// instead, and so leave no empty shops in the save.
FestivalShop &ShopRecord(int shop) {
	auto &record = Record().ShopDic[AsText(shop)];
	if (!record) record = std::make_shared<FestivalShop>();
	return *record;
}

// Without a present festival, 0 gives an empty list, and the checks that search it find nothing.
// Zeros in the table's list are blanks.
std::vector<int> ShopsOf(int shop) {
	if (shop != 0) return {shop};
	std::vector<int> shops;
	if (auto *festival = Present())
		for (int id : festival->shop_id())
			if (id != 0) shops.push_back(id);
	return shops;
}

// Kinds and rows are parallel lists, so the index of the kind is that of its row. With two
// activities of one kind the first one counts.
int ActivityOf(const CSV::holiday_def *festival, int type) {
	for (int i = 0; festival && i < festival->holiday_act_type().size(); i++)
		if (festival->holiday_act_type()[i] == type) return festival->holiday_act_id()[i];
	return 0;
}

bool IsLayered(int shop) {
	auto *page = CSV::holiday_shop_layout_def::Find(shop);
	return page && page->shop_type_page() == Layered;
}

} // namespace

// What was bought

int FestivalModule::GetProductBeBuyTimes(int shopID, int product) {
	auto *shop = Record().ShopDic.Find(AsText(shopID));
	const int *count = shop ? (*shop)->ExchangeRecordDic.Find(AsText(product)) : nullptr;
	return count ? *count : 0;
}

bool FestivalModule::IsOnSale(int product) {
	auto *row = CSV::holiday_mall::Find(product);
	if (!row) return false;
	if (row->shop_id() == SpringFestival::SpringFestivalData::MallID)
		return SpringFestival::SpringFestivalData::IsOpen();
	// A shop listed by some festival is open only while that one is present. A shop that no
	// festival lists is not bound to a date, so none_of lets it sell at any time.
	auto sells = [row](const CSV::holiday_def &festival) {
		return Util::ArrayContain(festival.shop_id(), row->shop_id());
	};
	return (Present() && sells(*Present())) || std::ranges::none_of(CSV::holiday_def::ms_table, sells);
}

// The shop decides who keeps the count: the spring festival and the island each have records of
// their own, and the rest goes into the festival's. The order matters, since ShopRecord would make
// a record here for a shop that is counted elsewhere.
void FestivalModule::CountPurchase(int product, int count) {
	auto *row = CSV::holiday_mall::Find(product);
	if (!row) return;
	if (row->shop_id() == SpringFestival::SpringFestivalData::MallID)
		return SpringFestival::SpringFestivalData::Instance->AddRecords(product, count);
	if (auto *mall = IslandAssassin::IslandAssassin::Instance->MallOf(row->shop_id()))
		return mall->AddBuyRecord(product, count);
	int &bought = ShopRecord(row->shop_id()).ExchangeRecordDic[AsText(product)];
	bought = NumFormat::Sum(bought, count);
}

void FestivalModule::UpdateBuyProductNum() {
	for (const auto &bought : ShopRecords::Account().shopInfoList) {
		auto *row = bought->ShopType == ShopType::HolidayMall ? CSV::holiday_mall::Find(bought->ShopID) : nullptr;
		bool isPackage = row && !row->mall_type().empty() && row->mall_type()[0] != 0;
		if (!row || row->limit_type() != LimitType::ByAccount || isPackage) continue;
		// Sets the account's number instead of adding it, so running this again does not count a
		// purchase twice.
		ShopRecord(row->shop_id()).ExchangeRecordDic[AsText(row->id())] = bought->Num;
	}
}

void FestivalModule::ClearTodayShop() {
	for (auto &[shop, record] : Record().ShopDic)
		for (auto &[product, count] : record->ExchangeRecordDic) {
			auto *row = CSV::holiday_mall::Find(ToInt(product));
			// Trades are counted in the same map under rows of holiday_exchange_def, whose numbers
			// may equal those of goods. Comparing the shop keeps a trade from being reset as if it
			// were a good. The entry stays with 0, so the map keeps its shape during the loop.
			if (row && AsText(row->shop_id()) == shop && row->limit_type() == LimitType::ByDay) count = 0;
		}
}

/// By the account if its limit is for all saves, or else here in this festival.
static bool WasBought(int type, int id) {
	// Contents of a package can come from other kinds of shop. Those have no row here and go by
	// the account's count.
	auto *row = type == ShopType::HolidayMall ? CSV::holiday_mall::Find(id) : nullptr;
	if (!row || row->limit_type() == LimitType::ByAccount) return PurchaseDropModule::GetBuyNum(type, id) > 0;
	return FestivalModule::GetProductBeBuyTimes(row->shop_id(), id) > 0;
}

bool FestivalModule::ShopIsCanBuy(int ShopID) {
	auto *row = CSV::holiday_mall::Get(ShopID);
	if (!row || WasBought(ShopType::HolidayMall, ShopID)) return false;
	// No first type means a single good, for which the check above was enough. For a package one
	// missing part will do: with two of three parts bought it is still offered, with all three it
	// is not.
	if (row->mall_type().empty() || row->mall_type()[0] == 0) return true;
	for (int i = 0; i < row->mall_type().size(); i++)
		if (!WasBought(row->mall_type()[i], row->mall_id()[i])) return true;
	return false;
}

void FestivalModule::CloseOver(const NodeRef &screen) {
	Toast(IsOver);
	LoadPanel::ClosePanel(screen);
}

// One trade in a layer opens the next, up to the number of layers in the table. With three layers,
// a trade in layer 2 gives min(3, 3) = 3, and one in layer 3 gives min(4, 3) = 3. Without trades,
// or for a shop without layers, it is 1.
int FestivalModule::GetCanExchangeMaxLayer(int ShopID) {
	auto *layers = CSV::holiday_exchange_layer_handsel::Get(ShopID);
	auto *shop = Record().ShopDic.Find(AsText(ShopID));
	int highest = 1;
	for (auto &trade : CSV::holiday_exchange_def::ms_table)
		if (layers && shop && trade.shop_id() == ShopID && (*shop)->ExchangeRecordDic.Contains(AsText(trade.id())))
			highest = std::max(highest, std::min(trade.layer() + 1, int(layers->layer().size())));
	return highest;
}

// The festival

static int SeasonOf(int day) {
	// Holiday 4 in 2026 gives 2026 * 100 + 4 = 202604. Owner() takes the last two digits back, so
	// rows of holiday_def must stay below 100. The product is a double because day * 86400 no
	// longer fits a 32-bit int from day 24856 on.
	return DateTime::From(double(day) * 86400).year * 100 + ActivitiesModule::HolidayOn(day);
}

void FestivalModule::ClaimAll() {
	Festival &record = Record();
	// Goes by the record's own season and not by the date, which may already be in another
	// festival.
	auto *festival = CSV::holiday_def::Find(record.Owner());
	// Who has not looked at it has no tasks, but may have collected enough for its boxes.
	if (!festival || (record.HolidayID != 0 && record.HolidayID != festival->id())) return;
	int beastsID = ActivityOf(festival, int(FestivalActivitiesType::挑战)),
	    bookID = ActivityOf(festival, int(FestivalActivitiesType::任务));
	GainToast::Reason reason(Word(FromLastFestival));
	// Walks a copy of the record, so that the loop does not depend on what a claim does to the
	// record's own map.
	for (auto &[id, task] : Festival(record).FestivalTaskDic) FestivalTasks::Claim(ToInt(id));
	FestivalChallenge beasts(beastsID);
	for (int beast = 0; beast < beasts.Count(); beast++) beasts.Claim(beast);
	FestivalTasks book(bookID);
	for (int box = 0; book.Stage(box) > 0; box++) book.OpenBox(box); // last, since the others bring what opens them
}

void FestivalModule::UpdateSeason() {
	Festival &record = Record();
	int season = SeasonOf(TimeFormat::GetNowDay());
	// The last day that was counted, which is why this has to run before today is counted:
	// afterwards an older save would be taken for one of the present season, and its rewards would
	// not be claimed.
	int counted = PlayerData::Me->eventHappenTimes->lastLogineDays;
	if (record.Season == 0) record.Season = counted ? SeasonOf(counted) : season; // an older save
	// Within one season this returns here, so calling it again pays nothing twice.
	if (record.Season == season) return;
	ClaimAll();
	// ClaimAll comes first because it reads Season and the tasks of the old record, which this
	// call replaces.
	ChangeSeason(record, &Festival::Season, season);
	// The draws count across all holidays, and a hint once clicked stays clicked, so both are
	// carried over from the record that was just put aside.
	record.DrawTimes = record.PutAside[0]->DrawTimes;
	record.IsClickTaskHint |= record.PutAside[0]->IsClickTaskHint;
}

void FestivalModule::UpdateHolidayInfo(int Holiday) {
	Festival &record = Record();
	// The same festival keeps its progress. 0 passes on purpose, and clears the tasks and fights
	// without beginning new ones.
	if (Holiday != 0 && Holiday == record.HolidayID) return;
	record.IsShowFestivalHint = false;
	record.FightChallengeDic.Clear();
	record.FestivalTaskDic.Clear();
	record.OptionalDic.Clear();
	// What he has received before the first look belongs to this festival, too: its record began with it.
	if (record.HolidayID != 0) record.TimePropTotalDic.Clear();
	// Set only now, as the condition above needs the previous number to tell a first look from a
	// change of festival.
	record.HolidayID = Holiday;
	auto *festival = CSV::holiday_def::Find(Holiday);
	for (int i = 0; festival && i < festival->holiday_act_type().size(); i++)
		if (festival->holiday_act_type()[i] == int(FestivalActivitiesType::任务))
			FestivalTasks(festival->holiday_act_id()[i]).Begin();
}

int FestivalModule::GetHolidyActShopID(int ShopType) { return ActivityOf(Present(), ShopType); }

std::string FestivalModule::GetActivitiesName(int type, int id) {
	switch (FestivalActivitiesType(type)) {
	case FestivalActivitiesType::挑战:
		if (auto *row = CSV::holiday_challenge_def::Get(id)) return DescFormat::GetDesc(row->challege_name());
		return "";
	case FestivalActivitiesType::任务:
		if (auto *row = CSV::holiday_task_def::Get(id)) return DescFormat::GetDesc(row->task_name());
		return "";
	case FestivalActivitiesType::抽奖:
		if (auto *row = CSV::holiday_draw_def::Get(id)) return DescFormat::GetDesc(row->draw_name());
		return "";
	default: return "";
	}
}

// Only fights get a description; other kinds give an empty text.
std::string FestivalModule::GetActivitiesDesc(int type, int id) {
	auto *row = type == int(FestivalActivitiesType::挑战) ? CSV::holiday_challenge_def::Get(id) : nullptr;
	return row ? DescFormat::GetDesc(row->challege_des()) : "";
}

// Red points

bool FestivalModule::IsHaveFreeShop(int ShopID) {
	auto shops = ShopsOf(ShopID);
	return std::ranges::any_of(CSV::holiday_mall::ms_table, [&](const CSV::holiday_mall &row) {
		// A limit of 1 gives 1 - 0 = 1 before the good is taken and 0 afterwards, which puts the
		// point out.
		return row.price() == 0 && Util::ArrayContain(shops, row.shop_id()) &&
		       row.limit_num() - GetProductBeBuyTimes(row.shop_id(), row.id()) >= 1;
	});
}

bool FestivalModule::IsHaveExShop(int ShopID) {
	auto shops = ShopsOf(ShopID);
	return std::ranges::any_of(CSV::holiday_exchange_def::ms_table, [&](const CSV::holiday_exchange_def &trade) {
		if (!Util::ArrayContain(shops, trade.shop_id()) || trade.need_item_type().empty()) return false;
		// On a layered page only the highest open layer counts. With layer 2 open, a trade left in
		// layer 1 gives no red point even if the player could pay for it.
		if (IsLayered(trade.shop_id()) && trade.layer() != GetCanExchangeMaxLayer(trade.shop_id())) return false;
		return FestivalTrade(trade).CanBeMade();
	});
}

bool FestivalModule::IsHaveFinishTask() {
	return std::ranges::any_of(Record().FestivalTaskDic, [](auto &entry) {
		// A task can be done before it is unlocked, and gives no point until then.
		return entry.second->TaskState == MainTaskInfo::Done && FestivalTasks::IsUnlocked(ToInt(entry.first));
	});
}

bool FestivalModule::IsHaveTaskReward(int TaskShopID) {
	auto *row = CSV::holiday_task_def::Find(TaskShopID);
	FestivalTasks tasks(TaskShopID);
	for (int box = 0; row && box < row->task_reward_stage().size(); box++)
		if (tasks.CanOpen(box)) return true;
	return false;
}

// Locked fights are passed over whatever their state, so neither an open nor a beaten one among
// them lights the tab.
bool FestivalModule::HasFight(int challengeID, int state) {
	FestivalChallenge challenge(challengeID);
	for (int i = 0; i < challenge.Count(); i++)
		if (challenge.IsUnlocked(i) && challenge.State(i) == state) return true;
	return false;
}

bool FestivalModule::IsHaveFightUnit(int challengeID) { return HasFight(challengeID, FestivalChallenge::Open); }
bool FestivalModule::IsHaveFightReward(int challengeID) { return HasFight(challengeID, FestivalChallenge::Beaten); }

bool FestivalModule::IsHaveWheelDiscDraw(int WheelDiscID) {
	auto *row = CSV::holiday_draw_def::Find(WheelDiscID);
	// Looks only at the first kind of ticket. If a draw takes 5 of them, 5 light the point and 4
	// do not.
	return row && !row->draw_ticket_type().empty() &&
	       BackpackModule::GetPropNum(row->draw_ticket_type()[0], row->draw_ticket_id()[0]) >=
	           row->draw_ticket_num()[0];
}
