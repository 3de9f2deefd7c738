/*
 * Reads from the arrow and equipment tables what a shot does to a target. An arrow's row, if there
 * is one, decides the damage alone; otherwise the weapon's row does.
 */
#include "game/modes/exploration/units/Hits.h"

#include "tables/equipment_def.h"
#include "tables/survive_arrow_def.h"

#include <algorithm>

namespace NewMap_2 {

std::optional<int> DamageOf(int equipID, int bulletID, HitTarget target, int unitID) {
	if (auto *arrow = bulletID > 0 ? CSV::survive_arrow_def::Find(bulletID) : nullptr) {
		// Bonuses know monsters by their own number, and count the player and buildings as one.
		int kind = int(target == HitTarget::Monster ? HitTarget::Monster : HitTarget::Player);
		// The three lists run in parallel, and the first match wins: base 10 with bonuses 5 and 3
		// for the same monster gives 15, not 18.
		for (int i = 0; i < arrow->other_damage_obj_type().size(); i++)
			if (arrow->other_damage_obj_type()[i] == kind &&
			    (target != HitTarget::Monster || arrow->other_damage_obj()[i] == unitID))
				return arrow->base_damage() + arrow->other_damage()[i];
		return arrow->base_damage();
	}
	if (auto *weapon = CSV::equipment_def::Find(equipID)) return int(weapon->harm());
	return {};
}

bool GivesBuffs(int bulletID, HitTarget target) {
	auto *arrow = bulletID > 0 ? CSV::survive_arrow_def::Find(bulletID) : nullptr;
	return arrow && std::ranges::any_of(arrow->buff_target_type(), [&](int type) { return type == int(target); });
}

} // namespace NewMap_2
