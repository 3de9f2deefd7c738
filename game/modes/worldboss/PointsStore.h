#pragma once

#include "game/items/costs/Costs.h"

#include <functional>
#include <vector>

namespace CSV {
class Boss_of_World_mall;
}

/// The stores that take the coins of the rank lists. All of them count their purchases in the world boss's record,
/// which the games on a device share.
class PointsStore {
public:
	using Row = CSV::Boss_of_World_mall;
	static constexpr int Unlimited = -1;

	/// Purchases of earlier weeks and months no longer count.
	static void UpdateShop();
	/// The rank list in whose coins a store is paid; 0 for none.
	static int ListOf(int store);
	/// The goods of a store, in their order.
	static std::vector<const Row *> Goods(int store);
	/// How many more may be bought now.
	static int Left(const Row &goods);
	/// How many can be chosen, where a store sells so many at once; at least 1.
	static int Most(const Row &goods, int atOnce);
	static Costs Price(const Row &goods, int count);

	/// Coins are spent at the service, and only then the rest of the price is taken and the goods are there. `bought`
	/// runs afterwards. A purchase that cannot be made says why.
	static void Buy(const Row &goods, int count, std::function<void()> bought);
};
