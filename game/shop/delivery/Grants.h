#pragma once

#include "game/shop/Goods.h"

/// How goods are given to the player; ShopTypes.cpp says which shop type takes which way.
namespace Grants {

void Drop(const Goods &goods, int count); ///< what their row of drop_def gives
void Parts(const Goods &goods, int count);
void FirstPayment(const Goods &goods, int count);
void VIPCard(const Goods &card, int count);
void OfDiamondShop(const Goods &goods, int count);
void Package(const Goods &goods, int count);
void OfSmallShop(const Goods &goods, int count);
void OfHolidayMall(const Goods &goods, int count);
/// With the goods that are inside.
void Recommended(const Goods &goods, int count);
void MonthCard(const Goods &card, int count);
void Chest(const Goods &chest, int count);
void BlindBox(const Goods &box, int count);

/// A single item, with a line that tells of it.
void Item(int type, int id, int count);
/// These of the small shops hold hours of synthesis in the place of items.
bool IsArcaneBoost(const Goods &goods);

} // namespace Grants
