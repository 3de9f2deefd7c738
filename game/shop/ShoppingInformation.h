#pragma once

#include "game/save/Records.h"

/// How many of one good were bought, and when last.
struct ShoppingInformation {
	int ShopType = 0, ShopID = 0; ///< the type selects the table of goods, the id its row
	int Num = 0;
	int BuyDay = 0; ///< real day

	SAVED(ShopType, ShopID, Num, BuyDay)
};
