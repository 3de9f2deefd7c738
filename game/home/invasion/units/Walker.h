#pragma once

#include "game/home/invasion/units/AIModule.h"
#include "game/home/invasion/units/PathRequest.h"

/// What monsters and pets on guard have alike: they choose where to go, have a route looked for, walk it, and attack
/// whom they meet.
class Walker {
public:
	UnitActive unitActive = UnitActive::无;

protected:
	~Walker() = default;
	/// One step of that. Who has nothing to do rests for a second, and then does what `afterRest` says.
	void UpdateUnitActive(UnitActive afterRest, float now);

	virtual Cell Place() const = 0;
	virtual Cells Obstacles() const = 0;
	virtual void LockOnTarget() = 0;
	virtual void Move() = 0;
	virtual void FindTarget() = 0;
	virtual void Att() = 0;

	Cell Destination;
	Route route;
	float AttSpeed = 1, AttST = 0, MoveST = 0;

private:
	float NullStateST = 0;
};
