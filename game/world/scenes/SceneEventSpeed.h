#pragma once

#include "game/app/NotYet.h"

/// How fast fights and gathering on scenes may be shown. The player unlocks one speed after the other.
class SceneEventSpeed {
public:
	/// Looks for speeds that have been unlocked: 1 by main tasks, 2 by chapters, 0 by anything.
	static void UpdateSpeed(int type) { NotYet(); }
};
