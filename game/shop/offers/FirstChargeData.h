#pragma once

#include "engine/base/Global.h"
#include "game/save/Saved.h"

/// The pack for the first payment, in one game.
struct FirstChargeData {
	double firstChargeStartTime = -1; ///< real second at which it was first offered; -1 before that

	SAVED(firstChargeStartTime)

	static inline Global<bool> isShow; ///< what the login says; the main screen does not go by it
};
