#pragma once

#include "engine/scene/Node.h"
#include "game/modes/expedition/causeway/HexagonMap.h"
#include "game/world/routes/RouteSearch.h"

#include <functional>

namespace NewMapUnitActive {

class SpineAnimationController;

/// Walks a unit of the hex map from box to box, along a way that a worker looks for.
class UnitMove : public Component {
public:
	using BoxReached = std::function<void(Coordinate box)>;

	/// To the box that covers a point, at so many boxes a second. `callBack` hears of each box on the way but the
	/// first. Without a box there it goes on as before; while the way is being searched, too.
	void Init(float Speed, Vec2 position, BoxReached callBack);

	bool IsMoving = false;

	void Created() override;
	void Frame() override;

private:
	void Begin();
	void Move();
	void StepTo(Coordinate box);

	static constexpr float BaseSize = 89; ///< units of the map in a step
	Routes::RouteSearch<HexagonMap::Path> search;
	HexagonMap::Path WayPathNodeList;
	size_t MoveIndex = 0; ///< the box in the way that it walks to
	Vec2 EndPosition;
	float MoveSpeed = BaseSize, Size = 1;
	BoxReached MoveCallBack;
	bool IsPlayer = false;
	Ref<SpineAnimationController> animationController;
};

} // namespace NewMapUnitActive
