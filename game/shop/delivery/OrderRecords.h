#pragma once

#include "game/save/Saved.h"

/// The orders for money that were delivered or are being checked, so that each is delivered once. A game saves those
/// that it knows of; within a run they stay known when another game is entered.
class OrderRecords {
public:
	std::vector<std::string> Orders; ///< in the order of their delivery

	SAVED(Orders)

	/// Whether orders that were delivered before are refused.
	static bool IsGuarded();
	/// Tells the player that one was.
	static void Refuse();

	static bool OrderIsUse(const std::string &order);       ///< it was delivered
	static bool LocalOrderIsTrue(const std::string &order); ///< it is being checked
	static bool OrderIsCanPlace(const std::string &order) { return !OrderIsUse(order) && !LocalOrderIsTrue(order); }
	static void AddProcessingOrders(const std::string &order);
	static void ClearLocalOrder(const std::string &order);
	static void AddOrder(const std::string &order);
	/// Whether any saved game has it. This reads their files.
	static bool IsInAnySave(const std::string &order);
};
