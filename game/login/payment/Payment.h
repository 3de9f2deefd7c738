#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "game/login/payment/ProductID.h"

/// The purchase for which the player is waiting, from its start to the one ending that it has.
class Payment {
public:
	/// Covers the screen.
	static void Begin(ProductID product);
	static std::optional<ProductID> UnderWay();
	/// Whether one for that product began less than a minute ago. Stores can take long to report what was paid.
	static bool HasJustBegun(ProductID product);
	/// Delivered or called off.
	static void End();
	static void Fail(const std::string &reason);
	/// Without an answer nobody knows whether he has paid. If so, the goods come with the next entry.
	static void StayUnconfirmed();
	static Global<Signal<>> Ended; ///< either way

	/// Why a minor of that age may not spend so much, with that many hundredths spent this month; empty when he may.
	static std::string RefusalFor(int age, int price, int64_t money);
};
