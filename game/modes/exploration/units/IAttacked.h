#pragma once

#include "engine/scene/Node.h"

#include <vector>

struct BulletCollision;

namespace NewMap_2 {

class OutMapBuffManager;

/// The kinds of units on an exploration map.
enum class OutMapUnitType { None = -1, Player, Monster, Fish, Build, PresetBuild, TransmitObject, Scene };

/// A unit that can be hit. Nobody is hurt by his own kind.
class IAttacked : public Component {
public:
	virtual OutMapUnitType UnitType() const = 0;
	/// By a thrown weapon, or an arrow (`bulletID` above 0). How much that hurts is in its row.
	virtual void BeInjured_LongRange(OutMapUnitType attacker, int equipID, int bulletID) = 0;
	virtual void BeInjured_Normal(OutMapUnitType attacker, double damage) = 0;
	virtual void BeInjured_Direct(double damage) = 0;
	/// None for units that take no buffs.
	virtual OutMapBuffManager *Buffs() { return nullptr; }

	/// Else missiles fly past it.
	virtual bool CanBeHit() const { return true; }
	/// Where its picture stands on the map: its child "Unit", "Image" or "Icon".
	Rect HitBox() const;

	/// Those that something meets on the open map, the nearest first, and those within a circle.
	static std::vector<Ref<IAttacked>> Along(const BulletCollision &flight);
	static std::vector<Ref<IAttacked>> Within(Vec2 middle, float radius);
};

} // namespace NewMap_2
