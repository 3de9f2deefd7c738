/*
 * Holds the four coin recipes as a chain in which each makes what the next consumes, so 81 of
 * 10244 end as one 10248.
 */
#include "game/modes/museum/workshop/CurrencySynthesis.h"

#include <algorithm>

namespace Museum {

std::span<const CurrencySynthesis> CurrencySynthesis::All() {
	static constexpr CurrencySynthesis all[] = {
	    {10245, 10244, 3, 1}, {10246, 10245, 3, 2}, {10247, 10246, 3, 3}, {10248, 10247, 3, 4}};
	return all;
}

const CurrencySynthesis *CurrencySynthesis::Of(int targetID) {
	auto found = std::ranges::find(All(), targetID, &CurrencySynthesis::targetID);
	return found == All().end() ? nullptr : &*found;
}

}
