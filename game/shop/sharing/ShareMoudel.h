#pragma once

#include "game/app/NotYet.h"

/// Sharing the game with friends.
class ShareMoudel {
public:
	/// Something happened that is worth sharing. Type 2: an item was received, its type and id follow.
	static void ShowPropupUI(int type, int para1, int para2, int para3) { NotYet(); }
};
