#pragma once

#include "game/save/Records.h"

#include <functional>

/// The shelves of the shop in which the vouchers of the recharge rewards are spent, in one game. They are filled anew
/// each day, or for diamonds. Goods are rows of accumulated_recharge_exchange_def.
struct AccumulatedRechargeExchangeData {
	Counts ExchangeAllRecord, ExchangeTodayRecord;
	Counts ShopTodayRecord; ///< what stands there, in its order, with the day's stock; below 1 without end
	int RefreshShopTimes = 0;
	int UpdateDay = 0;

	SAVED(ExchangeAllRecord, ExchangeTodayRecord, ShopTodayRecord, RefreshShopTimes, UpdateDay)

	/// That of the present game.
	static AccumulatedRechargeExchangeData &Present();

	void ResetByDay();
	/// Who asks for others gets first what was not there.
	void FillShelves(bool areOthersAsked = false);
	/// How many are left for good, and today; below 0 without end.
	int ShopAllInventory(int ID) const;
	int ShopTodayInventory(int ID);
	/// Gives the goods and takes their price.
	void ExchangeShop(int ID);

	static std::string RefreshCountdown();
	int GetRefreshPrice() const;
	void RefreshShop(std::function<void()> callback);
	/// Whether the player can afford anything that is left on the shelves.
	bool IsShowRedPoint();
};
