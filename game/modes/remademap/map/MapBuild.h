#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Json.h"
#include "game/items/PropInfo.h"
#include "game/world/scenes/EventDispCondition.h"

#include <functional>
#include <string>
#include <vector>

struct Sprite;

namespace RemakeMap {

/// A building on a remade map, which may burn fuel.
class MapBuild {
public:
	int id = 0;
	std::string name, desc;
	int level = 0, durability = 0, durability_per_use = 0, mapID = 0, res = 0;
	float scale = 0;
	Vec2 landOccupation;
	std::vector<TypeParaStructure> unLockConditions;
	std::vector<PropInfo> Materials;
	std::vector<int> functionIDs;
	bool isNeedFuel = false;
	std::vector<PropInfo> fuelMaterials;
	std::vector<int> fuelBurnTime; ///< seconds that one of each burns
	int BurnMaxTime = 0;           ///< seconds that it holds
	int upgradeTarget = 0;
	Vec3 position;
	bool fuelIsEnough = false;
	int BurnTime = 0;
	double BurnStartTime = 0; ///< real seconds
	bool IsShow = false, IsWorking = false;
	std::function<void(bool isWorking)> OnBuildStateChange;

	const Sprite *GetSprite() const;
	/// How many seconds that would add; nothing is taken from any bag.
	int PutInFuelPreview(const std::vector<PropInfo> &fuel) const;
	int PutInFuel(const std::vector<PropInfo> &fuel);
	void UpdateFuelState();
	void SwitchWorking(bool isWorking);

	void Save(Json &to) const;
	void Load(const Json &from);
};

} // namespace RemakeMap
