#pragma once

#include "engine/scene/Node.h"
#include "game/modes/exploration/AStarFindPath.h"
#include "game/world/routes/RouteSearch.h"

#include <functional>

namespace NewMap_2 {

/// The way a unit's picture faces.
enum class OrientationEnum { Left, Right };

/// Walks a unit of the exploration map from box to box, along a way that a worker looks for. Nobody walks while the
/// world's clock stands or the hero works.
class MoveBase : public Component {
public:
	using SpeedGetter = std::function<float()>;
	using BoxReached = std::function<void(Coordinate box)>;
	static constexpr float BaseSize = 89; ///< units of the map in a second, at speed 1

	/// To the nearest of the boxes that a thing covers, or beside it where something stands on them. Until the way is
	/// found, the unit goes on as before. `callBack` hears of each box that is reached, the last one too, after
	/// `EndCallBack`.
	void Init(SpeedGetter Speed, Coordinates placeBox, BoxReached callBack, BoxReached EndCallBack = {});
	virtual void StopMove();
	bool IsMoving = false;

	void Frame() override;

protected:
	/// What the map adds for the hero: boxes that he may cross though something stands there, and others that he must
	/// not enter.
	virtual Coordinates Passable() const { return {}; }
	virtual Coordinates CannotGo() const { return {}; }
	/// Boxes that it enters only where no other way leads there.
	virtual Coordinates Avoided() const { return {}; }
	/// Asked for each box before he enters it.
	virtual bool MayEnter(Coordinate) { return true; }
	virtual void WalkBegins(const Coordinates &way) {}
	virtual void Reached(Coordinate box) {}

	virtual void MoveOrientation(OrientationEnum way) {}
	virtual void ShowWalking(bool isWalking) {}
	/// One frame of it.
	void Move();

	SpeedGetter MoveSpeed;

private:
	void Begin();
	void MoveToBox(Coordinate box);

	Routes::RouteSearch<Coordinates> search;
	Coordinates WayPathNodeList;
	size_t MoveIndex = 0; ///< the box in the way that it walks to
	Vec2 EndPosition;
	BoxReached MoveCallBack, MoveEndCallBack;
};

/// How monsters and fish move. Who owns the unit says how that looks.
class MonsterMove : public MoveBase {
public:
	std::function<void(OrientationEnum way)> turns;
	std::function<void(bool isWalking)> walks;

protected:
	void MoveOrientation(OrientationEnum way) override {
		if (turns) turns(way);
	}
	void ShowWalking(bool isWalking) override {
		if (walks) walks(isWalking);
	}
};

} // namespace NewMap_2
