#pragma once

#include "game/items/PropInfo.h"

#include <string>

struct Sprite;

/// What can be bought in the game, by shop type and id (see Goods.h), and how much of it is left.
class ShopModule {
public:
	/// Whether there is anybody to buy from. Every purchase is confirmed by the game service, so without a login
	/// nothing can be paid, and the game offers nothing by itself.
	static bool HasStore();

	/// One thing about a good as text: 1 name, 2 description, 3 price, 4 the price that it had, 5 a note on the price,
	/// 6 how many can be bought (-1 without end), 7 its division, 8 what is paid with. Goods that do not exist have
	/// price "0" and no name.
	static std::string GetShopInfo(int ShopType, int ShopID, int RequestID);
	static std::string GetShopName(int ShopType, int ShopID);
	/// Null for goods that are shown without one.
	static const Sprite *GetShopIcon(int ShopType, int ShopID);
	static const Sprite *GetShopPic(int ShopType, int ShopID); ///< the large one
	/// What is inside, as one roll gives it.
	static Records<PropInfo> GetShopDrop(int ShopType, int ShopID);
	/// Whether a role or handyman inside is the player's already.
	static bool ShopIsHave(int ShopType, int ShopID);

	/// A LimitType.
	static int GetShoplimitType(int ShopType, int ShopID);
	/// Whether purchases count for the present game only.
	static bool CountsPerGame(int ShopType, int ShopID);
	/// How many can still be bought; -1 without end.
	static int GetShopInventory(int ShopType, int ShopID);

	/// Chooses the first offer for a limited time.
	static void InitShopInfo();
	/// Closes that offer when its time is up, and opens another after a pause. Nothing in the game winds this clock.
	static void UpdateLimitShop();
	static void CloseLimitShop();
	/// Goods with a limit for a day or a week can be bought again once that is over.
	static void UpdateDayShop();
	static void ClearDayShopNum(); ///< of the small shops
	static void UpdateWeekShop();
	static void ClearWeekShopNum();
};
