/*
 * Runs one state a call: resting, asking for a route and waiting for it are done here, while
 * choosing, walking and fighting are left to the derived class.
 */
#include "game/home/invasion/units/Walker.h"

void Walker::UpdateUnitActive(UnitActive afterRest, float now) {
	using enum UnitActive;
	switch (unitActive) {
	case 无:
		if (now - NullStateST <= 1) return;
		NullStateST = now;
		unitActive = afterRest;
		return;
	case 锁定目标: return LockOnTarget();
	case 寻路:
		route.Search(Place(), Destination, Obstacles());
		unitActive = 思考;
		return;
	case 思考:
		if (route.HasArrived()) unitActive = 移动;
		return;
	case 移动: return Move();
	case 攻击目标查找: return FindTarget();
	case 攻击: return Att();
	}
}
