#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Node.h"
#include "game/modes/expedition/Coordinate.h"

/// The player's unit on the hex map. It goes where he taps, and each step costs food and vigour.
class RoleController : public Component {
public:
	/// To a box, or as near as the way leads.
	void Target(Coordinate Box);
	Signal<Coordinate> MoveListener; ///< each box that he reaches

	void Frame() override;

private:
	void WalkTo(Vec2 point);
	void MoveCallBack(Coordinate box);
	void PutAmongObjects();
};
