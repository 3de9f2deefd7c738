#pragma once

#include "game/items/costs/Costs.h"

namespace CSV {
class lucky_draw_shop;
}

/// What the salvage's points, tokens and hooks are traded for. A refusal is a toast, and changes nothing.
class SalvageTrades {
public:
	/// False, with a toast, for a pet when house and warehouse are full.
	static bool HasRoomFor(int itemType);

	/// The limits of the exchange shop begin anew every month.
	static void BeginMonth();
	/// Negative without end.
	static int GetClickItemMaxNum(const CSV::lucky_draw_shop &goods);
	static bool CanExchange(const CSV::lucky_draw_shop &goods);
	static void Exchange(const CSV::lucky_draw_shop &goods);

	/// A token for that entry of the pet pool's rare group.
	static void ExchangePet(int index);

	/// Gold or copper hooks for silver ones.
	struct Hooks {
		enum Direction { 金转银, 铜转银 } direction = 金转银;
		struct Ratio {
			int given = 0, got = 0;
		};
		static constexpr int Silver = 20002;

		static bool HasDiscount();
		Ratio RatioOf(bool isDiscounted) const;
		Cost Price(int units) const;
		int GetFishhookInventory() const;
		int GetExchangMaxNum() const;
		bool Convert(int units) const;
	};
};
