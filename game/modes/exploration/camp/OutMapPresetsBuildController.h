#pragma once

#include "game/modes/exploration/OutMapData.h"
#include "game/modes/exploration/units/IAttacked.h"

#include <memory>

namespace NewMap_2 {

/// A building that belongs to the map. It stands in the way until it is destroyed.
class OutMapPresetsBuildController : public IAttacked {
public:
	void Init(std::shared_ptr<OutMapPresetsBuildData> data);

	OutMapUnitType UnitType() const override { return OutMapUnitType::PresetBuild; }
	void BeInjured_LongRange(OutMapUnitType attacker, int equipID, int bulletID) override;
	void BeInjured_Normal(OutMapUnitType attacker, double damage) override;
	void BeInjured_Direct(double damage) override;

private:
	std::shared_ptr<OutMapPresetsBuildData> outMapPresetsBuildData;
};

} // namespace NewMap_2
