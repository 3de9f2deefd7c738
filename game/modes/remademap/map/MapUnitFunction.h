#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Json.h"
#include "game/world/scenes/EventDispCondition.h"

#include <functional>
#include <string>
#include <vector>

namespace RemakeMap {

/// Something that can be done with a creature on a remade map: its button, its cost, and how long it rests afterwards.
class MapUnitFunction {
public:
	int type = 0;
	std::string name;
	int useEquipDurability = 0; ///< of a tool; below 1 none is needed
	float useTime = 0;
	std::vector<TypeParaStructure> costs;
	int dropID = 0;
	bool IsInfluencingSubject = false;
	float CDTime = 0;        ///< world seconds
	Vec3 PlacementPosition;  ///< of its button
	int64_t OperateTime = 0; ///< when the last use ended
	std::function<void(int type)> OnOperateStart, OnOperateEnd;

	/// The slot of the tool that it takes; 0 for none.
	int useEquipType() const { return type == 2 ? 5 : type == 3 ? 6 : 0; }

	bool IsCD() const;
	std::string GetCDString() const;
	/// A toast says why not.
	bool IsCanOperate() const;
	void OperateStart(const std::function<void()> &action);
	void OperateEnd(const std::function<void()> &action);

	void Save(Json &to) const;
	void Load(const Json &from);

private:
	double Left() const; ///< world seconds that it still rests
};

} // namespace RemakeMap
