/*
 * Scales down the attack and health, or the defence, of the monsters in a prepared fight,
 * depending on the one item used.
 */
#include "game/modes/expedition/FightPropModule.h"

#include "engine/base/Texts.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/items/Items.h"
#include "game/items/PropType.h"

static constexpr ItemKind Spray{PropType::Material, 10213}, Torch{PropType::Equipment, 100003};

enum Factor : size_t { Attack = 1, Defence = 2 };

static void Weaken(NewFightTypeUnitInfo &unit, Factor factor, float by) {
	// A unit whose factor list is too short is left as it is.
	if (unit.NewFightAttPara.size() > factor) unit.NewFightAttPara[factor] *= by;
}

void FightPropModule::UseFightProp(int type, int ID, NewFightData &newFightData) {
	constexpr float AttackLeft = 0.7f, HealthLeft = 0.8f, DefenceLeft = 0.5f;
	ItemKind item{type, ID};
	for (const auto &[column, units] : newFightData.MonsterSquareDic)
		for (const auto &unit : units) {
			if (item == Torch) Weaken(*unit, Defence, DefenceLeft);
			if (item != Spray) continue;
			Weaken(*unit, Attack, AttackLeft);
			// Health 101 becomes 80, and the 21 taken are added to the damage.
			int left = Truncate(float(unit->Hp) * HealthLeft);
			unit->Damage += float(unit->Hp - left);
			unit->Hp = left;
		}
}
