#pragma once

#include "game/items/costs/Costs.h"

#include <span>

namespace Museum {

/// The museum's coins: three of one grade make one of the next.
struct CurrencySynthesis {
	static constexpr int Type = 1; ///< of the items

	int targetID, consumeID, consumeCount;
	int lv; ///< grade of what is made

	Costs Consumed() const { return {{Type, consumeID, consumeCount}}; }

	static std::span<const CurrencySynthesis> All();
	/// Null for what is not made this way.
	static const CurrencySynthesis *Of(int targetID);
};

}
