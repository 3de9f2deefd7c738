#pragma once

#include "game/items/costs/UnlockTerms.h"

namespace CSV {
class holiday_exchange_def;
class holiday_exchange_layer_handsel;
}

/// One trade of a festival's exchange pages: what it takes and gives, how often it was made, and what unlocks it. On a
/// page with layers, each layer opens with the first trade in the one before, and has a bonus.
class FestivalTrade {
public:
	/// A row of holiday_exchange_def, which has to exist.
	explicit FestivalTrade(const CSV::holiday_exchange_def &row) : row(&row) {}
	/// Those of a shop, in their order.
	static std::vector<FestivalTrade> Of(int shop);
	/// Whether nothing can be traded in that layer any more.
	static bool LayerIsNull(int shop, int layer);

	const CSV::holiday_exchange_def &Row() const { return *row; }
	Costs Price() const;
	int Made() const;
	bool IsUsedUp() const;

	UnlockTerms Terms() const;
	bool IsUnlocked() const;
	/// Takes what that costs, and opens the trade for good. False when something is missing.
	bool Unlock() const;

	/// Whether it can be made now, in a layer that is open.
	bool CanBeMade() const;
	/// Makes it once; a toast tells what has come, or why nothing has.
	bool Make() const;

private:
	void GiveBonus() const;

	const CSV::holiday_exchange_def *row;
};
