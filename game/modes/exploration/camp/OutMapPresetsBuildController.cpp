/*
 * Lets a building of the map be clicked and be hit. Long-range and normal hits ignore attackers of
 * its own unit type and end in BeInjured_Direct, which lowers the HP in the shared data.
 */
#include "game/modes/exploration/camp/OutMapPresetsBuildController.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "game/modes/exploration/map/Destination.h"
#include "game/modes/exploration/units/HintManager.h"
#include "game/modes/exploration/units/Hits.h"

namespace NewMap_2 {

void OutMapPresetsBuildController::Init(std::shared_ptr<OutMapPresetsBuildData> data) {
	outMapPresetsBuildData = std::move(data);
	node->Find<Button>("Icon")->click.Add([place = node->Get<Destination>()] {
		if (place) place->OnClickItem();
	});
}

void OutMapPresetsBuildController::BeInjured_LongRange(OutMapUnitType attacker, int equipID, int bulletID) {
	if (attacker == UnitType()) return;
	// When there is no damage value for this weapon and bullet, the shot shows MISS and the HP
	// stays as it is.
	if (auto damage = DamageOf(equipID, bulletID, HitTarget::Building)) return BeInjured_Direct(*damage);
	HintManager::CreateHint_1("MISS", node->LocalPos());
}

void OutMapPresetsBuildController::BeInjured_Normal(OutMapUnitType attacker, double damage) {
	if (attacker != UnitType()) BeInjured_Direct(damage);
}

void OutMapPresetsBuildController::BeInjured_Direct(double damage) {
	HintManager::CreateHint_1(AsText(Truncate(damage)), node->LocalPos());
	outMapPresetsBuildData->HP -= damage;
	if (outMapPresetsBuildData->HP > 0) return;
	// The flag is kept in the shared data, which the removal of the node does not undo.
	outMapPresetsBuildData->isDestroy = true;
	node->Remove();
}

} // namespace NewMap_2
