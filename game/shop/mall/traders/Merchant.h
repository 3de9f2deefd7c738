#pragma once

#include "game/items/costs/Costs.h"
#include "game/save/Records.h"
#include "tables/part_respond_exchange_normal.h"

/// The rules of one trader's exchanges. What he has given away is counted in the record of the place where he stands.
struct Merchant {
	using Row = CSV::part_respond_exchange_normal;
	enum Period { Daily, Weekly, Pool, Monthly }; ///< a pool is weekly, and shared by all his offers
	static constexpr int MostAtOnce = 50, ResetPrice = 300;

	int ShopID = 0;
	Counts *ShopBuyTimes = nullptr;
	int *day = nullptr, *week = nullptr, *month = nullptr; ///< to which the counts belong; any may be missing
	int mostAtOnce = MostAtOnce;
	bool isForGood = false; ///< his limits never begin anew

	/// Forgets the counts of periods that are over.
	void UpdataShowBuyTimes();
	std::vector<const Row *> Offers() const;
	/// -1 without end.
	int Limit(const Row &row) const;
	int Left(const Row &row) const;
	/// Nobody needs it twice, whenever the counts begin anew.
	static bool IsOwned(const Row &row);
	/// Beyond its pool an exchange costs more, and is not counted.
	bool IsBeyondPool(const Row &row) const;
	static float PriceFactor();
	int Most(const Row &row) const;
	/// The same of what the player can pay, but at least one.
	int MostAffordable(const Row &row) const;
	bool CanPay(const Row &row, int times) const;
	Costs Price(const Row &row, int times) const;
	/// Equipment counts in the warehouse too.
	static int Owned(const Cost &cost);
	/// False, mostly with a toast, when nothing was exchanged.
	bool Exchange(const Row &row, int times);
	void ResetExchangeNum();

private:
	bool IsShow(const Row &row) const;
	int GetExchangeNum() const;
	int CountOf(const Row &row) const;
};
