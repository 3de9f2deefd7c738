/*
 * Matches the table of monsters against the bosses beaten so far, to tell what is left on the
 * present map and how many have fallen on a given one.
 */
#include "game/modes/lost_land/LostLandModule.h"

#include "game/modes/lost_land/run/Land.h"
#include "game/world/WorldRecords.h"
#include "tables/lostland_monster_def.h"

#include <algorithm>

using Boss = CSV::lostland_monster_def;

bool LostLandModule::IsHaveBoss() {
	return std::ranges::any_of(Boss::ms_table, [](const Boss &boss) {
		return boss.monster_map() == Land().MapID && !WorldRecords::Has(Land().BossList, boss.id());
	});
}

int LostLandModule::GetLostLandChallengeLv(int MapID) {
	return int(std::ranges::count_if(Land().BossList, [MapID](int id) {
		auto *boss = Boss::Find(id);
		// Ids without a row are not counted.
		return boss && boss->monster_map() == MapID;
	}));
}
