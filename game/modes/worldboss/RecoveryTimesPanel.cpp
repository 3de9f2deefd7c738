/*
 * Works out the price and conditions of the next extra try from the settings and the number bought
 * so far.
 */
#include "game/modes/worldboss/RecoveryTimesPanel.h"

#include "game/modes/worldboss/BossOfWorld.h"
#include "game/modes/worldboss/BossOfWorldModule.h"
#include "tables/Boss_of_World_def.h"

COMPONENT_NAME(RecoveryTimesPanel)

TryPurchase::Offer RecoveryTimesPanel::Next() const {
	const BossOfWorld &boss = BossOfWorldModule::Record();
	auto *row = BossOfWorldModule::Settings();
	if (!row) return {};
	Costs materials = Costs::Of(row->cost_item_type(), row->cost_item_id(), row->cost_item_quantity());
	// Grows evenly: a base of 10 with 5 added costs 10, 15 and 20 after 0, 1 and 2 purchases. Each
	// material needs its own entry in the additions.
	for (size_t i = 0; i < materials.size(); i++)
		materials[i].count += row->cost_item_quantity_add()[int(i)] * boss.mBoughtTimes;
	// With a value of 2, the third purchase is the first that asks for diamonds, on top of the
	// materials.
	bool takesDiamonds = boss.mBoughtTimes >= row->diamond_cost_times();
	return {row->rank_list_id(),
	        boss.HaveFightTimes,
	        row->battle_time_limit(),
	        materials,
	        takesDiamonds ? row->diamond_cost() : 0,
	        BossOfWorldModule::BossOfWorldIsOpen() ? 0 : BossOfWorldModule::Sleeps};
}
