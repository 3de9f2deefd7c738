/*
 * Gathers what several shop screens need for selling: paying diamonds, opening the mall, and
 * writing prices. SpendOrTopUp compares the balance first and either goes on to Purchase or leads
 * to the mall. The price functions differ in form, and ShowPrice adds the colour.
 */
#include "game/shop/offers/selling/Selling.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/currency/DiamondCount.h"
#include "game/login/payment/Payment.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"

namespace {

enum { DiamondsOnTag = 443 };
constexpr int TopUpPage = 5;

} // namespace

bool Selling::IsPaying() { return Payment::UnderWay().has_value(); }

void Selling::SpendOrTopUp(int price, std::string_view reason, std::function<void()> paid,
                           std::function<bool()> isMoot) {
	// A balance equal to the price is enough. With less, neither callback is used, and the mall
	// opens only if Refuse returns true.
	if (BackpackModule::GetPropNum(Items::Diamond) < price) {
		if (DiamondCount::Refuse()) OpenMall(TopUpPage, 0);
		return;
	}
	Purchase::PayDiamonds(price, reason, std::move(paid), std::move(isMoot));
}

void Selling::OpenMall(int page, int tab, int goods) {
	if (auto mall = Open<ShopPanel>()) mall->Init(page, tab, goods);
}

std::string Selling::Money(int price) {
	constexpr int Yuan = 5037;
	// The word is itself a pattern into which the price is put.
	return Format(Word(Yuan), price);
}

std::string Selling::PriceWithUnit(int priceType, int price) {
	if (priceType == PriceType::Money) return Money(price);
	// The words for units follow one another in the order of the price types, so the type is added
	// to the first one's number. An unknown type would point at some other word, hence the check.
	bool hasUnit = priceType > PriceType::Money && priceType <= PriceType::Gold;
	return AsText(price) + (hasUnit ? Word(Words::YuanUnit + priceType) : "");
}

std::string Selling::PriceTag(int priceType, int price) {
	if (priceType == PriceType::Money) return "¥" + AsText(price);
	return AsText(price) + Word(priceType == PriceType::Diamonds ? DiamondsOnTag : Words::GoldUnit);
}

void Selling::ShowPrice(const Ref<Text> &place, std::string text, int priceType, int price) {
	Purchase purchase{
	    .priceType = priceType, .price = price, .item = priceType == PriceType::Gold ? Items::Gold : Items::Diamond};
	// Price and text are copied into the function, which chooses the colour anew whenever it is
	// called.
	Uncovered::Keep(place, [purchase, text] { return purchase.IsAffordable() ? text : InRed(text); });
}
