#pragma once

#include "game/app/NotYet.h"

/// The goods of the diamond shop that change every day and every week.
class ShopData {
public:
	static void ResetDayShop() { NotYet(); }
	static void ResetWeekShop() { NotYet(); }
};
