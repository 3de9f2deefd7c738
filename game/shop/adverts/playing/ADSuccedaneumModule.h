#pragma once

#include "game/shop/adverts/AdvertisementType.h"

#include <optional>

/// Chooses the good that is shown when no advert can be had.
class ADSuccedaneumModule {
public:
	static constexpr double ShowTime = 15; ///< real seconds, after which it counts as a watched advert

	struct Good {
		int type = 0, id = 0;
	};
	/// Nothing when the shop has no package at all.
	static std::optional<Good> GetPushShop(AdvertisementType type);
	/// A limit below 1 is none. With `package_type` 1 the account's purchases count, else the game's.
	static bool ShopIsCanBuy(int ShopType, int ShopID, int limit_buy_times, int package_type);
};
