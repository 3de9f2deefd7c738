#pragma once

#include "game/app/NotYet.h"
#include "game/modes/exploration/OutMapUnitData.h"
#include "game/modes/exploration/units/IAttacked.h"

#include <memory>

namespace NewMap_2 {

/// A fish in the lake. Its node is that of an event: "Image" is its picture, "Num" its name.
class FishController : public IAttacked {
public:
	void Init(std::shared_ptr<OutMapUnitData> data, Coordinate birth) { NotYet(); }

	OutMapUnitType UnitType() const override { return OutMapUnitType::Fish; }
	void BeInjured_LongRange(OutMapUnitType attacker, int equipID, int bulletID) override { NotYet(); }
	void BeInjured_Normal(OutMapUnitType, double) override {}
	void BeInjured_Direct(double) override {}
};

} // namespace NewMap_2
