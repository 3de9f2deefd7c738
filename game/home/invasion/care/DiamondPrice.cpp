/*
 * Compares prices with the player's diamonds, takes payment, and leads to the top-up shop when
 * there are too few.
 */
#include "game/home/invasion/care/DiamondPrice.h"

#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/costs/Costs.h"
#include "game/items/currency/DiamondCount.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/ShopPanel.h"

namespace DiamondPrice {

int Owned() { return BackpackModule::GetPropNum(Items::Diamond); }
std::string Shown(int price) { return Owned() < price ? InRed(AsText(price)) : AsText(price); }

void Pay(int price, std::string_view reason, std::function<void()> paid) {
	// Zero and negative prices skip the purchase, so the callback runs before Pay returns.
	if (price < 1) return paid();
	Purchase::PayDiamonds(price, reason, std::move(paid));
}

void Refuse(int word) {
	if (DiamondCount::Refuse(word)) ShopPanel::OpenTopUp();
}

} // namespace DiamondPrice
