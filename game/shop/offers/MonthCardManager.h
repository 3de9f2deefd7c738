#pragma once

#include "engine/base/Global.h"

/// The month cards that the player has bought.
class MonthCardManager {
public:
	static inline Global<bool> IsBuyMonthCard; ///< one is running
};
