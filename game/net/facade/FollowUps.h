#pragma once

#include <string_view>

enum class DiamondBuyType : int;

/// Who is told when the game service has confirmed something. Screens are told only while they are open.
class FollowUps {
public:
	/// Diamonds were paid for the reason that this text names.
	static void Bought(std::string_view desc, int ShopType, int ShopID, int BuyNum);
	static void Paid(DiamondBuyType type, int num);
	static void Deliver(int ShopType, int ShopID, int BuyNum);
	static void RefreshFestival(int ShopType);

	/// A frame after any of that.
	static void DiamondsSpent();
	/// A rank list was loaded, or could not be; `withBoss`: the world boss's match too.
	static void RankListLoaded(bool withBoss);
};
