#pragma once

#include "game/items/costs/Costs.h"

namespace CSV {
class holiday_draw_def;
}

/// A festival's wheel. A draw is paid and given at once; the pointer only shows it.
class FestivalWheel {
public:
	static constexpr int Places = 12;

	/// A row of holiday_draw_def; one that does not exist has no places.
	explicit FestivalWheel(int id);
	const CSV::holiday_draw_def *Row() const { return row; }

	int Count() const;
	/// For so many draws.
	Costs Price(int times) const;
	/// The places that were drawn; none, and nothing is taken, when there are too few tickets.
	std::vector<int> Draw(int times) const;

private:
	int Roll() const; ///< -1 for a blank

	const CSV::holiday_draw_def *row;
};
