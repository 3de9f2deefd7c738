#pragma once

#include "game/login/payment/ProductID.h"
#include "game/net/requests/Request.h"

/// A payment as a store has reported it, and how the game service is asked about it.
struct PaidOrder {
	std::string message;       ///< what the device remembers until it is delivered
	std::string productID, id; ///< by this id it is delivered once
	std::function<void(int extraDiamonds, const Json &parameters, NetServices::Callback)> ask;
	double patience = 0;          ///< seconds until one that is not confirmed yet is asked for again; 0 for never
	std::string record;           ///< for the game's log of payments; empty for the message
	std::string transactionID;    ///< where the store has a second number for it
	std::function<void()> unpaid; ///< called when the service says that nothing was paid, of which nobody is told then
};

/// Takes a reported payment to its goods, the same way for every store: the game service confirms it, the goods are
/// delivered and saved, and only then the order is forgotten. So a kill at any point leaves it to be found again.
///
/// An order for which the player is not waiting was lost earlier. It waits for a game, and fails without a word.
class PayCheck {
public:
	static void Begin(PaidOrder order);
	/// Before he pays for something: when he has paid for it already and nobody knew, that order is delivered, and he
	/// pays nothing more. Else `buy` is called; not when the service cannot tell.
	static void SettleEarlier(ProductID product, std::function<void()> buy);
	/// An order of these goods begins in the present game.
	static void Expect(const ProductID &product);
	/// Notes on the device that this order is to be asked for when a game is entered.
	static void Remember(const std::string &message, const std::string &productID);
	/// Its goods wait for the game in which they were bought, as long as there is that one.
	static bool IsOfAnotherGame(const std::string &message);
};
