#pragma once

#include "game/save/Saved.h"

/// The pack for the first payment, in one game.
struct FirstChargeData {
	double firstChargeStartTime = -1; ///< real second at which it was first offered; -1 before that

	SAVED(firstChargeStartTime)
};
