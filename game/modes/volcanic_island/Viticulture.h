#pragma once

#include "game/items/PropInfo.h"
#include "game/save/Records.h"

#include <string>
#include <vector>

namespace VolcanicIsland {

/// The grape plot: what grows there and when it is ripe. It gives and shows nothing itself.
class Viticulture {
public:
	static constexpr int WidgetID = 500009;
	static constexpr int MatureTime = 3600, AccelerateTIme = 300; ///< seconds
	static constexpr int PlantCount = 1;
	static constexpr int FertilizerType = 1, FertilizerID = 20103;

	struct PlantUnit {
		std::string plantTime = "0"; ///< real second of the sowing
		bool mature = false;

		SAVED(plantTime, mature)
	};

	std::vector<PlantUnit> plantUnitList; ///< one at the most
	bool isFinishGuide = false;

	/// False when something grows there already.
	bool Plant();
	bool IsSown() const { return !plantUnitList.empty(); }
	/// Notes it too.
	bool IsRipe();
	/// What the plant bears; it is gone afterwards. Nothing, and it stays, while it is not ripe, unless that is forced.
	Records<PropInfo> Harvest(bool forceHarvest);
	/// How long the plant still takes, in words.
	std::string GetResidueTime();
	void Accelerate();

	SAVED(plantUnitList, isFinishGuide)

private:
	double Elapsed();
};

} // namespace VolcanicIsland
