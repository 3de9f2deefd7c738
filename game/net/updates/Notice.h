#pragma once

#include "engine/base/Global.h"
#include "game/app/NotYet.h"

/// The game service's notice to all players.
class Notice {
public:
	static inline Global<int> NoticeID{1}; ///< of the newest notice that is known
	/// Reads the one that was kept from the last time.
	static void ReadNotice() { NotYet(); }
};
