#pragma once

#include "game/modes/exploration/OutMapBuildData.h"
#include "game/modes/exploration/map/Destination.h"

#include <memory>

class Costs;
namespace CSV {
class autumn_fire_button;
}

namespace NewMap_2 {

/// A building that the player has put up: a bed, a bench, a tent, a trap. He uses it, repairs it, or takes it down.
class OutMapBuildController : public Destination {
public:
	void Init(std::shared_ptr<OutMapBuildData> data);

	void Frame() override;

protected:
	void Use() override;
	bool IsNear(Coordinate box) const override { return buildData->IsNearBuild(box); }

private:
	void OnClickBuild();
	void Recover();
	void TakeDown();
	void AskToRepair();
	Costs RepairCosts() const;
	/// False, with a toast, when he has not got what it takes.
	bool Repair();
	bool BuildFunction();

	std::shared_ptr<OutMapBuildData> buildData;
	const CSV::autumn_fire_button *row = nullptr;
	bool looksBroken = false;
};

} // namespace NewMap_2
