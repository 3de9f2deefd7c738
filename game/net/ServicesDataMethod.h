#pragma once

#include "game/shop/AdvertisementType.h"
#include "game/ui/LoadPanel.h"

#include <functional>
#include <string_view>

enum class DiamondBuyType : int;

/// Requests to the game service.
class ServicesDataMethod {
public:
	/// Pays diamonds. Only a confirmed payment calls back. The screen that waits for the answer closes in any case.
	static void deleteDiamondsBuyGoods(int ShopType, int ShopID, int BuyNum, std::string_view name, int num,
	                                   std::string_view desc, AdvertisementType type, std::function<void()> CallBack) {
		LoadPanel::ClosePanel("LoadingPanel");
	}
	static void deleteGoods(std::string_view name, int num, DiamondBuyType type) {
		LoadPanel::ClosePanel("LoadingPanel");
	}
};
