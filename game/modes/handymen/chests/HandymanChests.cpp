/*
 * Decides which chests can and should be opened, and opens them. The fragments in the backpack
 * limit the number, and the talents already owned limit what can still be found. Opening rolls for
 * every content, grants the finds at once, then takes the fragments and counts the chests; the
 * returned records are for showing only.
 */
#include "game/modes/handymen/chests/HandymanChests.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/shop/FileShopInfo.h"
#include "game/world/WorldRecords.h"
#include "tables/box_def.h"
#include "tables/system_mall_talent_def.h"

#include <algorithm>

using Chest = CSV::box_def;

bool HandymanChests::GetBoxRedPoint(int BoxType) {
	return std::ranges::any_of(Chest::ms_table, [&](const Chest &chest) {
		return (BoxType == 0 || chest.type() == BoxType) && IsWorthOpening(chest);
	});
}

bool HandymanChests::IsWorthOpening(const Chest &chest) { return GetShopMaxNum(chest) > 0 && IsAnythingLeft(chest); }

int HandymanChests::GetShopMaxNum(const Chest &chest) {
	// A price below 1 counts as not for sale, which also keeps the division below from a zero.
	// With 57 fragments at 5 each, 11 chests would be paid for, and the cap makes that 10.
	if (chest.frags() < 1) return 0;
	return std::min(BackpackModule::GetPropNum(PropType::ChestFragment, chest.id()) / chest.frags(), MostAtOnce);
}

/// The others are known or not: to learn them again brings nothing.
static bool RaisesAttributes(int talent) {
	auto *row = CSV::system_mall_talent_def::Find(talent);
	return row && std::ranges::any_of(row->change_attribute_value(), [](auto value) { return value != 0; });
}

// Contents other than talents are never full. A talent that raises attributes is full at five
// copies, another at one; talent 10 is full at one even if its row has attribute values.
bool HandymanChests::IsFullTalent(const Chest &chest, int content) {
	constexpr int OnlyOnce = 10, Most = 5;
	if (chest.item_types()[content] != PropType::GameTalent) return false;
	int talent = chest.item_ids()[content];
	bool addsUp = talent != OnlyOnce && RaisesAttributes(talent);
	return std::ranges::count(PlayerData::Me->ThisFileShopInfo->TalentList, talent) >= (addsUp ? Most : 1);
}

bool HandymanChests::IsAnythingLeft(const Chest &chest) {
	for (int i = 0; i < chest.item_types().size(); i++)
		if (!IsFullTalent(chest, i)) return true;
	return false;
}

bool HandymanChests::CheckIsHaveSameHandyman(const Chest &chest) {
	for (int i = 0; i < chest.item_types().size(); i++)
		if (chest.item_types()[i] == PropType::Handyman && Roster().Contains(AsText(chest.item_ids()[i]))) return true;
	return false;
}

/// Every content has its own chance. Whether anything was found.
static bool Search(const Chest &chest, Records<PropInfo> &found) {
	bool isAny = false;
	for (int i = 0; i < chest.item_types().size(); i++) {
		// Chances are in ten-thousandths: 2500 hits about one time in four. Full talents are
		// passed over before any roll.
		if (HandymanChests::IsFullTalent(chest, i) || Random::Range(0, 10000) >= chest.probability()[i]) continue;
		PropInfo item{.ID = chest.item_ids()[i], .Type = chest.item_types()[i], .Num = chest.item_nums()[i]};
		// Has to be asked before the grant below, which may itself bring the helper into the
		// roster.
		bool isHere = item.Type == PropType::Handyman && Roster().Contains(AsText(item.ID));
		DropModule::AddDropProp(item.Type, item.ID, item.Num, DropPropWay::兑换获取);
		if (!isHere) DropModule::Merge(found, item); // a helper is worth nothing the second time
		// Set for a known helper too, so such a chest is paid for although nothing is added to the
		// found records.
		isAny = true;
	}
	return isAny;
}

// Chests opened and chests paid for are counted apart. If 7 of 10 gave something at 5 fragments
// each, 35 fragments go, while OpenBoxTimes rises by 10.
static void Open(const Chest &chest, int opened, int paid) {
	BackpackModule::DeleteProp(PropType::ChestFragment, chest.id(), paid * chest.frags());
	int &times = WorldRecords::Happened().OpenBoxTimes;
	times = NumFormat::Sum(times, opened);
}

Records<PropInfo> HandymanChests::OpenOne(const Chest &chest) {
	constexpr int MostRounds = 21;
	Records<PropInfo> found;
	if (GetShopMaxNum(chest) < 1) return found;
	bool isAny = false;
	// Stops after the first round that finds anything; that round may still bring several
	// contents.
	for (int round = 0; round < MostRounds && !isAny; round++) isAny = Search(chest, found);
	Open(chest, 1, isAny);
	return found;
}

Records<PropInfo> HandymanChests::OpenMax(const Chest &chest) {
	Records<PropInfo> found;
	int chests = GetShopMaxNum(chest), paid = 0;
	// Here each chest gets a single search, and a true result adds one to those to be paid for.
	for (int i = 0; i < chests; i++) paid += Search(chest, found);
	if (chests > 0) Open(chest, chests, paid);
	return found;
}
