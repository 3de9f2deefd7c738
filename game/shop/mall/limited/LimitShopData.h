#pragma once

#include "engine/base/Json.h"

#include <functional>
#include <map>

struct Goods;

/// The weekly shop as the game service offers it: six pages, each a bundle of goods for one price. Never saved.
class LimitShopData {
public:
	static constexpr int Pages = 6;
	struct Goods {
		int shopType = 0, shopID = 0;
		bool operator==(const Goods &) const = default;
	};

	int stage = -1;   ///< grows every Friday; -1 until there is an offer
	int64_t time = 0; ///< when it was made, in seconds of the game's calendar
	std::map<int, std::vector<Goods>> goodsDic;
	Json includeGoodsArr; ///< what the order that is about to be delivered holds

	/// From the service's packed text. A bad one changes nothing.
	void Init(std::string_view data);
	/// Asks for the new offer on a Friday; false when none is due.
	bool TryUpdateInfo(std::function<void()> updated);
	/// Seconds until the first Friday after the offer; negative from then on.
	int64_t GetRemainingTime() const;
	/// The same as pairs of digits for days, hours, minutes and seconds; empty when it is over.
	std::string GetUpdateTime() const;
	std::vector<::Goods> GoodsOn(int index) const;
	/// Also true for a page with goods that cannot be bought any more.
	bool IsPurchased(int index) const;
	/// Announces the purchase to the service, and starts the payment if that agrees.
	void OnClickBuy(int index);
	/// The goods of the page that is being bought, enciphered for the service.
	std::string GetPayPara_IncludeGoodsArr() const;
	/// Delivers `includeGoodsArr`. The page is sold then, unless it holds others by now: the order was last week's.
	void BuySuccess(int index);

private:
	std::vector<Goods> currentBuyGoods;
};
