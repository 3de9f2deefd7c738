#pragma once

#include "game/items/Items.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

/// What goods are paid with.
namespace PriceType {
enum : int { Free = -1, Money, Diamonds, Gold, Voucher, Points };
}

/// The one way in which a screen buys goods, whatever they are paid with:
///
///     if (auto purchase = Purchase::Of(ShopType::Package, id); purchase && purchase->CheckFunds()) purchase->Ask();
///
/// The screen learns the outcome through PurchaseDropModule::delivered, and may be gone by then. Limits are the
/// screen's to check, for each shop counts in its own way.
struct Purchase {
	int type = 0, id = 0, count = 1;
	std::string name;
	int priceType = PriceType::Money;
	int price = 0; ///< of one piece
	ItemKind item; ///< what is paid with, unless that is money; a screen with an item of its own puts that here

	/// Nothing for goods that do not exist. Money buys one piece at a time.
	static std::optional<Purchase> Of(int type, int id, int count = 1);

	int64_t Total() const { return priceType == PriceType::Free ? 0 : int64_t(price) * count; }
	/// "￥6", "60钻石"
	std::string PriceText() const;
	/// Money always is.
	bool IsAffordable() const;
	/// How many pieces the player could pay and keep, up to `most`; 1 at the least.
	int MostAffordable(int most) const;
	/// The same with a toast of what is missing; for diamonds also with the way to the top-up, if that is wanted.
	bool CheckFunds(bool offersTopUp = true) const;
	/// What he should know before he pays: lines below the question, or nothing.
	std::string Warnings() const;
	/// "Buy … for …?", with them.
	std::string Question() const;
	/// The same below what the goods bring, for those that no shelf describes.
	std::string QuestionWithDesc() const;
	/// Asks that. On yes it pays, or calls `confirmed` to do so.
	void Ask(std::function<void()> confirmed = {}) const;
	/// Pays without asking; what costs nothing arrives at once. False, and nothing is taken, when the funds are short,
	/// nobody is logged in to pay money, or the goods would give nothing.
	bool Pay() const;

	/// CheckFunds for a plain price in diamonds.
	static bool CheckDiamonds(int diamonds);
	/// Diamonds for what is no goods of a table. `paid` does the granting; the game is saved after it.
	static void PayDiamonds(int diamonds, std::string_view reason, std::function<void()> paid, int type = 0, int id = 0,
	                        int count = 1);
	/// The same for what can come by itself, or be over, before the payment is confirmed: then `isMoot` says so, and
	/// the diamonds go back.
	static void PayDiamonds(int diamonds, std::string_view reason, std::function<void()> paid,
	                        std::function<bool()> isMoot);
};
