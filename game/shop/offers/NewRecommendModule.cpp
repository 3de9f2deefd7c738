/*
 * Chooses which packs are recommended to the player and keeps their states from one update to the
 * next. InitNewRecommend runs the steps in a fixed order: end bought packs, follow the table, add
 * new packs, sort, force those with priority 0, then fill free places. Each pack has two separate
 * values: state tells whether it waits, is shown, paused or over, and purchaseState whether it is
 * still worth buying. UpdatePurchaseState also takes a purchase on its own and changes only the
 * second, so a bought pack holds its place until EndBought ends it.
 */
#include "game/shop/offers/NewRecommendModule.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/save/GameEnd.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/FirstChargePanel.h"
#include "game/shop/offers/RecommendModule.h"
#include "game/shop/offers/selling/OfferCard.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/forever_equipment_drop_def.h"
#include "tables/recommend_commodity_def.h"
#include "tables/sales_package_def.h"
#include "tables/system_mall_package_def.h"

#include <algorithm>

using CSV::sales_package_def;
using Pack = NewRecommendPack;

Global<bool> NewRecommendModule::thisLoginUpdate;

int NewRecommendModule::Shown() const {
	// Bought packs that still hold their place are counted too.
	return int(std::ranges::count(newRecommendPackList, Pack::Shown, [](auto &pack) { return pack->state; }));
}

const Pack *NewRecommendModule::Find(int ID) const {
	auto pack = std::ranges::find(newRecommendPackList, ID, [](auto &known) { return known->ID; });
	return pack == newRecommendPackList.end() ? nullptr : pack->get();
}

// Leaves out packs that are bought or not needed, though Shown() counts them, so the result may be
// shorter than that number.
Records<Pack> NewRecommendModule::GetNewRecommendPack() const {
	Records<Pack> packs;
	for (auto &pack : newRecommendPackList)
		if (pack->state == Pack::Shown && pack->purchaseState == Pack::NotBought) packs.push_back(pack);
	return packs;
}

// The update

void NewRecommendModule::InitNewRecommend() {
	int today = TimeFormat::GetNowDay();
	// Must come before the next lines, as it compares with the day and the flag of the previous
	// update, which they overwrite.
	EndBought();
	thisLoginUpdate = true;
	// Being static, it is registered only once, however often the update runs.
	static const GameEnd forgetUpdate([] { thisLoginUpdate = false; });
	updateDay = today;
	// Stands for no purchase: only packs that are not needed any more are marked.
	UpdatePurchaseState(-1, -1);

	int waiting = UpdateStates();
	// While the first payment's pack is offered no new packs join, but those already in the list
	// go on.
	if (!FirstChargePanel::IsShow()) waiting += AddPacks();
	// Both following steps walk the list in this order, so it decides who gets or loses a place.
	SortNewRecommendPackList();
	StartForced();
	if (waiting > 0 && Shown() < RecommendCount) FillPlaces();
}

/// A bought pack keeps its place until the next day or the next run.
void NewRecommendModule::EndBought() {
	enum { NextDay = 1, NextRun };
	for (auto &pack : newRecommendPackList) {
		auto *row = sales_package_def::Find(pack->ID);
		if (!row || pack->state != Pack::Shown || pack->purchaseState == Pack::NotBought) continue;
		int rule = row->validation_rules();
		if ((rule == NextDay && TimeFormat::DaysSince(updateDay)) || (rule == NextRun && !thisLoginUpdate))
			pack->state = Pack::Finished;
	}
}

/// Follows the table and the calendar. Tells how many packs wait.
int NewRecommendModule::UpdateStates() {
	// Packs without a row go first; the code below and the sorting use the row without checking
	// it.
	std::erase_if(newRecommendPackList, [](auto &pack) { return !sales_package_def::Get(pack->ID); });
	int waiting = 0;
	for (auto &pack : newRecommendPackList) {
		TimeFormat::Since(pack->startTime); // the clock may have been set back
		// Being switched off overrules every other state. Each pack takes one step per call: one
		// that is switched on again becomes Waits here, but is not yet in the number returned.
		if (sales_package_def::Find(pack->ID)->whether_popout() == 0)
			pack->state = Pack::SwitchedOff;
		else if (pack->state == Pack::SwitchedOff)
			pack->state = Pack::Waits;
		else if (pack->state == Pack::Waits)
			waiting++;
		else if (pack->state == Pack::Shown && pack->IsExpire())
			pack->state = Pack::Expired;
	}
	return waiting;
}

/// Tells how many were added. Each is offered once.
int NewRecommendModule::AddPacks() {
	int added = 0;
	for (auto &row : sales_package_def::ms_table) {
		// Packs stay in the list after they end, and finding them there is what prevents a second
		// offer.
		if (Find(row.id()) || !PackIsRecommend(row.id()) || !PackIsRecommend_DependencyItems(row.id())) continue;
		newRecommendPackList.push_back(
		    std::make_shared<Pack>(Pack{.ID = row.id(), .state = Pack::Waits, .durationDays = row.exist_time()}));
		added++;
	}
	return added;
}

void NewRecommendModule::SortNewRecommendPackList() {
	// Read from the table anew each time; StartForced relies on these values too.
	for (auto &pack : newRecommendPackList) pack->priority = sales_package_def::Find(pack->ID)->priority();
	Util::Sort_2(newRecommendPackList, 0, [](auto &pack) { return pack->priority; });
}

/// Packs with priority 0 are shown at once, in place of the last of the others.
void NewRecommendModule::StartForced() {
	Records<Pack> others;
	int forced = 0;
	for (auto &pack : newRecommendPackList) {
		if (pack->state != Pack::Shown) continue;
		if (pack->priority == 0)
			forced++;
		else
			others.push_back(pack);
	}
	for (auto &pack : newRecommendPackList) {
		// Suppose there are 3 places, held by A with priority 0 and by B and C with others. If D
		// with priority 0 waits, C is paused, D starts and forced becomes 2. Once forced packs
		// hold all places, further ones must wait.
		if (forced >= RecommendCount) return;
		bool canStart = pack->state != Pack::Shown && pack->state != Pack::Finished;
		if (pack->priority != 0 || !canStart || pack->purchaseState != Pack::NotBought) continue;
		// If there are no others left to pause, the forced packs alone don't fill the places, so
		// one is free.
		if (!others.empty()) {
			others.back()->PauseRecommend();
			others.pop_back();
		}
		pack->StartRecommend();
		forced++;
	}
}

/// Those that had to make room come first.
void NewRecommendModule::FillPlaces() {
	// The outer loop goes over the states, so each paused pack gets its turn before any waiting
	// one. A paused pack that was bought or is not needed is finished instead of started; a
	// waiting one is passed over.
	for (Pack::State state : {Pack::Paused, Pack::Waits})
		for (auto &pack : newRecommendPackList) {
			if (pack->state != state) continue;
			if (pack->purchaseState == Pack::NotBought)
				pack->StartRecommend();
			else if (state == Pack::Paused)
				pack->state = Pack::Finished;
			// Checked only after a pack was handled, so the caller must make sure that a place is
			// free at the start.
			if (Shown() >= RecommendCount) return;
		}
}

// What is bought

/// Whether the player has bought any of these goods.
static bool HasAny(CSV::Ints types, CSV::Ints ids) {
	// Types and ids belong together by index; a type of 0 or less marks an unused entry.
	for (int i = 0; i < types.size(); i++)
		if (types[i] > 0 && PurchaseDropModule::GetBuyNum(types[i], ids[i]) > 0) return true;
	return false;
}

/// Whether the player can buy none of its goods any more.
static bool IsSoldOut(const sales_package_def &row) {
	auto packs = RecommendModule::PacksOf(row.mall_type(), row.mall_id());
	// Without the first check an empty list would count as sold out, because all_of is true for
	// it.
	return !packs.empty() && std::ranges::all_of(packs, [](auto &pack) { return OfferCard::IsAtLimit(*pack); });
}

// NotNeeded is set last and wins over Bought: buying the last one allowed makes a pack first
// Bought, then NotNeeded. The other methods only ask whether it is still NotBought, and nothing
// here sets it back to that.
void NewRecommendModule::UpdatePurchaseState(int shopType, int shopID) {
	for (auto &pack : newRecommendPackList) {
		auto *row = sales_package_def::Get(pack->ID);
		if (!row) continue;
		for (int i = 0; i < row->mall_type().size(); i++)
			if (row->mall_type()[i] == shopType && row->mall_id()[i] == shopID) pack->purchaseState = Pack::Bought;
		if (!PackIsRecommend_DependencyItems(pack->ID) || HasAny(row->have_mall_type(), row->have_mall_id()) ||
		    IsSoldOut(*row))
			pack->purchaseState = Pack::NotNeeded;
	}
}

// Who is offered what

/// Seconds of the game's calendar at which a date begins; nothing for a date that is not given.
static std::optional<int64_t> DayOf(CSV::Ints date) {
	if (date.size() < 3 || date[0] <= 0) return {};
	return DateTime{.year = date[0], .month = date[1], .day = date[2]}.Seconds();
}

bool NewRecommendModule::PackIsRecommend(int ID) const {
	constexpr int ForHunters = 4, ForGatherers = 5, Often = 4;
	auto *row = sales_package_def::Get(ID);
	if (!row || row->whether_popout() == 0) return false;

	int day = PlayerData::GetWorldInfo()->Day();
	// Both bounds are inclusive and count only from 1 up: with 3 and 5 the pack is offered on days
	// 3, 4 and 5, and with 0 there is no bound.
	if (row->min_survive_days() >= 1 && day < row->min_survive_days()) return false;
	if (row->max_survive_days() >= 1 && day > row->max_survive_days()) return false;
	int64_t now = TimeFormat::GetDateTime().Seconds();
	if (auto begin = DayOf(row->start_day()); begin && now < *begin) return false;
	if (auto end = DayOf(row->end_day()); end && now > *end) return false;
	if (HasAny(row->have_mall_type(), row->have_mall_id()) || IsSoldOut(*row)) return false;

	const EventHappenTimes &times = *PlayerData::Me->eventHappenTimes;
	// With Often at 4, the fifth click is the first that lets the pack through.
	if (ID == ForGatherers && times.clickResourceMapTimes <= Often) return false;
	if (ID == ForHunters && times.clickResourceMonsterTimes <= Often) return false;

	// The loop stops at the first condition that settles the matter: an unmet one if all are
	// required, a met one if any will do. If none does, the answer is needsAll, so a pack without
	// conditions is offered only when all are required.
	bool needsAll = row->is_require_all() == 1;
	for (int i = 0; i < row->unlock_type().size(); i++)
		if (IsUnlocked(row->unlock_type()[i], row->unlock_para1()[i]) != needsAll) return !needsAll;
	return needsAll;
}

bool NewRecommendModule::IsUnlocked(int type, int para) const {
	// The values 0, 1 and 2 are those of unlock_type in the table, so their order must not change.
	enum { Always, LoginDays, PackIsOver };
	switch (type) {
	case Always: return true;
	case LoginDays: return PlayerData::Me->eventHappenTimes->logineDays >= para;
	case PackIsOver: {
		const Pack *pack = Find(para);
		// A pack that was never in the list is not over, so whatever depends on it stays locked.
		return pack && (pack->state == Pack::Expired || pack->state == Pack::Finished ||
		                pack->purchaseState != Pack::NotBought);
	}
	default: Log::Error("未知的解锁类型 {0}", type); return false;
	}
}

/// Whether the player has an equipment of a row of forever_equipment_drop_def, with at least its stars.
static bool HasEquipment(const CSV::forever_equipment_drop_def &row) {
	const ForeverEquipSystem &equipment = *GameInfoData::Me->foreverEquipSystem;
	auto isIt = [&](const ForeverEquipInfo &piece) {
		return piece.ID == row.name_id() && piece.AddStar >= row.initial_star();
	};
	// Looks at the pieces in ForeverEquipRailDic as well as those in the bag. If initial_star is
	// 2, a piece with 3 stars will do, one with 1 will not.
	return std::ranges::any_of(equipment.ForeverEquipRailDic, [&](auto &worn) { return isIt(*worn.second); }) ||
	       std::ranges::any_of(equipment.ForeverEquipBag, [&](auto &piece) { return isIt(*piece); });
}

static bool Lacks(int type, int id) {
	if (type == PropType::ArmourPart) return !ArmorModule::IsHaveArmorPair(id);
	// Goods of other kinds never count as lacking, nor does equipment whose row is missing.
	if (type != PropType::ForeverEquipment) return false;
	auto *row = CSV::forever_equipment_drop_def::Get(id);
	return row && !HasEquipment(*row);
}

bool NewRecommendModule::PackIsRecommend_DependencyItems(int ID) {
	constexpr int ForEquipment = 3; ///< the one pack that looks at what the player wears
	auto *row = sales_package_def::Get(ID);
	// A missing row gives false; every pack but the one for equipment passes here without a look
	// at what is owned.
	if (!row || ID != ForEquipment) return row;
	auto *offer = row->mall_id().empty() ? nullptr : CSV::recommend_commodity_def::Get(row->mall_id()[0]);
	if (!offer) return true;
	for (int i = 0; i < offer->mall_type().size(); i++) {
		if (offer->mall_type()[i] != ShopType::Package) continue;
		auto *package = CSV::system_mall_package_def::Get(offer->mall_id()[i]);
		// One lacking item in any of the offer's packages is enough. If nothing is lacking the
		// pack is not offered, and UpdatePurchaseState marks it NotNeeded if it is already in the
		// list.
		for (int j = 0; package && j < package->item_type().size(); j++)
			if (Lacks(package->item_type()[j], package->item_id()[j])) return true;
	}
	return false;
}
