#pragma once

#include "game/world/places/PlacePanel.h"

/// One of the four talking turtles: what it says, what it may have, and the fight against it.
class TurtlesPanel : public PlaceDialog<TurtlesPanel> {
public:
	/// Turtle 1 to 4.
	void Init(int TurtlesIndex);

	void Created() override { ClosesOn({"Ret"}); }

private:
	void Fight(int TurtlesIndex, int monster);
};
