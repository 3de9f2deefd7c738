#pragma once

#include "service/Feature.h"

namespace Service {

/// One purchase for money.
struct Order {
	std::string id; ///< the transaction id by which the game asks
	int64_t user = 0;
	std::string productID;
	int price = 0; ///< in whole units of money
	bool isPaid = false;
};

/// Orders are made by the game or by the desk host, and paid at the host. A paid one is credited once, and confirmed as
/// often as the game asks.
namespace Orders {

/// Priced from the tables. Without an id it gets one. Nothing for goods that are not sold for money, or a taken id.
std::optional<Order> Make(State &state, int64_t user, const std::string &productID, std::string id = {});
std::optional<Order> Find(State &state, const std::string &id);
/// False when there is no such order. One that is paid already stays as it is.
bool MarkPaid(State &state, const std::string &id);
/// The oldest first.
std::vector<Order> PaidBy(State &state, int64_t user);

} // namespace Orders

} // namespace Service
