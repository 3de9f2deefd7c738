#pragma once

#include "game/app/NotYet.h"
#include "game/modes/exploration/OutMapBuffManager.h"
#include "game/modes/exploration/OutMapUnitData.h"
#include "game/modes/exploration/units/IAttacked.h"

#include <memory>

namespace NewMap_2 {

/// A beast that walks about. Its node has "Unit" (its picture), "Hp", "Angry", "Stop" and "Meat".
class MonsterController : public IAttacked {
public:
	void Init(std::shared_ptr<OutMapUnitData> data, Coordinate birth) { NotYet(); }

	OutMapUnitType UnitType() const override { return OutMapUnitType::Monster; }
	void BeInjured_LongRange(OutMapUnitType attacker, int equipID, int bulletID) override { NotYet(); }
	void BeInjured_Normal(OutMapUnitType attacker, double damage) override { NotYet(); }
	void BeInjured_Direct(double damage) override { NotYet(); }
	OutMapBuffManager *Buffs() override { return &outMapBuffManager; }

private:
	OutMapBuffManager outMapBuffManager;
};

} // namespace NewMap_2
