/*
 * Turns the arena's table row into items, gives the fixed part and the bounty, and picks who tells
 * the player. While the fight's screen is up, the bounty is kept for the settlement; otherwise
 * Grant shows everything itself.
 */
#include "game/modes/arena/ArenaRewards.h"

#include "engine/base/Global.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/save/GameEnd.h"
#include "tables/pvp_arena_def.h"

using Bounties = IslandAssassin::IslandAssassin;

static Global<Records<PropInfo>> bounty;
static const GameEnd forgetBounty([] { bounty->clear(); });

static void Add(Records<PropInfo> &items, CSV::Ints types, CSV::Ints ids, CSV::Ints counts, int coins) {
	for (int i = 0; i < types.size(); i++) {
		// Coins take their number from the service's answer, not the table: a reward of 40 makes
		// the coin entry 40, whatever its count says. Entries of 0 are left out.
		int count = types[i] == PropType::Token ? coins : counts[i];
		if (count > 0) DropModule::Merge(items, {.ID = ids[i], .Type = types[i], .Num = count});
	}
}

static void AddFixed(Records<PropInfo> &items, bool isWon) {
	auto *row = CSV::pvp_arena_def::Get(1);
	if (!row) return;
	if (isWon)
		Add(items, row->victory_drop_item_typr(), row->victory_drop_item_id(), row->victory_drop_item_quantity(), 0);
	else
		Add(items, row->defeat_drop_item_typr(), row->defeat_drop_item_id(), row->defeat_drop_item_quantity(), 0);
}

void ArenaRewards::Grant(const Json &answer, bool isWon) {
	Records<PropInfo> items;
	AddFixed(items, isWon);
	DropModule::AddDropProp(items, false, 1);
	Records<PropInfo> found = Bounties::GiveBounty(Bounties::BountyOrderDropType::争霸赛, isWon);
	if (NewFightPanel::Shows(NewFightType::野王争霸赛_PVP挑战)) return void(*bounty = found);
	// This list is only for display. The fixed items were given above, and the coins by
	// PVPModule::AnalysisRankData, which the report calls before Grant.
	Records<PropInfo> all = Of(answer, isWon);
	if (found.empty()) {
		for (const auto &item : all) DropModule::ShowHint(item->Type, item->ID, item->Num);
		return;
	}
	for (const auto &item : found) DropModule::Merge(all, *item);
	Bounties::ShowBounty(all);
}

// The exchange leaves the store empty, so a second call gets nothing.
Records<PropInfo> ArenaRewards::TakeBounty() { return std::exchange(*bounty, {}); }

Records<PropInfo> ArenaRewards::Of(const Json &answer, bool isWon) {
	Records<PropInfo> items;
	auto *row = answer.IsObject() ? CSV::pvp_arena_def::Get(1) : nullptr;
	if (!row) return items;
	Add(items, row->drop_item_type(), row->drop_item_id(), row->drop_item_quantity(), answer["reward"].Int());
	AddFixed(items, isWon);
	return items;
}
