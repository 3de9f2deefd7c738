/*
 * Makes up the offer of one more challenge from the arena's record and table row; without a row,
 * ID and price are 0.
 */
#include "game/modes/arena/PVPRecoveryTimesPanel.h"

#include "game/modes/arena/ChallengesSystemData.h"
#include "game/modes/arena/PVPModule.h"
#include "tables/pvp_arena_def.h"

COMPONENT_NAME(PVPRecoveryTimesPanel)

TryPurchase::Offer PVPRecoveryTimesPanel::Next() const {
	const ChallengesSystemData &arena = PVPModule::Arena();
	auto *row = CSV::pvp_arena_def::Get(1);
	return {row ? row->rank_list_id() : 0, arena.ChallengesTimes, arena.maxTimes, {}, row ? row->diamond_cost() : 0};
}
