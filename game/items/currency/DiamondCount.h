#pragma once

#include "engine/base/Json.h"
#include "game/app/Words.h"

#include <string>

/// The player's diamonds, as screens speak of them. The game service keeps them: without a login nobody knows how many
/// there are.
namespace DiamondCount {

bool IsKnown();
/// "–" while that is not known.
std::string Text();
/// How many of that price there are, as HaveAndNeed says it.
std::string OutOf(int price);
/// "40 diamonds", in red while they are too few.
std::string Price(int price);
/// Says that they are too few, in the words of this text. While nobody knows, it tells the reason instead and gives
/// false, for buying more would not help:
///
///     if (DiamondCount::Refuse()) ShopPanel::OpenTopUp();
bool Refuse(int text = Words::NotEnoughDiamonds);
/// The same when the service has refused a price: after a refund, or a purchase elsewhere, it holds fewer "diamonds"
/// than the game knew of, which are shown from now on.
void Refused(const Json &answer);

} // namespace DiamondCount
