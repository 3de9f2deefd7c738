#pragma once

#include "game/world/places/PlacePanel.h"

/// A training room that is still locked. It sends the hero to its door.
class IntoLockStrengthPanel : public PlaceDialog<IntoLockStrengthPanel> {
public:
	/// Building 1 or 2.
	void Init(int buideTags);

	void Created() override { ClosesOn({"Ret"}); }

private:
	void GoToDoor(int door);
};
