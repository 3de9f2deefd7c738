#pragma once

#include "engine/scene/Node.h"

/// What the buttons of the main screen are called, in the player's language.
class ButtonNames {
public:
	static void SetBtnName(Node &screen);
};
