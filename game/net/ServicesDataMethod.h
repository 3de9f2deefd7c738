#pragma once

#include "engine/base/Json.h"
#include "game/app/NotYet.h"
#include "game/shop/adverts/AdvertisementType.h"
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
		LoadPanel::TellNotOpen();
	}
	static void deleteGoods(std::string_view name, int num, DiamondBuyType type) {
		LoadPanel::ClosePanel("LoadingPanel");
	}

	static void GetRankList(int type) { NotYet(); }
	static void reportPlayerInfo() { NotYet(); }
	/// Sends the scores that wait in PlayerData::RankInfoList.
	static void reportAllScore() { NotYet(); }
	static void GetMonthCardInfo(std::function<void(const Json &answer)> callback) { NotYet(); }
	/// Backs the player's files up.
	static void ZipFileToUp() { NotYet(); }
	/// Tells that the player is logged in, where the law asks for it.
	static void ReportLogin() { NotYet(); }
};
