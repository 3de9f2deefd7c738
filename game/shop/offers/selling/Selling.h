#pragma once

#include "engine/ui/Text.h"

#include <functional>
#include <string>
#include <string_view>

/// Small things that offers, cards and gifts share.
namespace Selling {

/// Whether a payment of money has begun and not ended.
bool IsPaying();
/// Pays diamonds for something that is no goods. With too few it leads to where they are sold. What has come by itself
/// before the payment is confirmed (`isMoot`) costs nothing.
void SpendOrTopUp(int price, std::string_view reason, std::function<void()> paid, std::function<bool()> isMoot = {});
void OpenMall(int page, int tab, int goods = 0);

/// "¥6", or in Chinese "6元", as in a sentence.
std::string Money(int price);
/// The same, "60 diamonds", "60 gold"; the bare number for a type that there is not.
std::string PriceWithUnit(int priceType, int price);
/// As on a price tag, where money has its sign in front.
std::string PriceTag(int priceType, int price);
/// Such a price, which is red while the player cannot pay it.
void ShowPrice(const Ref<Text> &place, std::string text, int priceType, int price);

} // namespace Selling
