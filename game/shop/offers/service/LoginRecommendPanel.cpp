#include "game/shop/offers/service/LoginRecommendPanel.h"

#include "game/save/FileSaveData.h"
#include "game/shop/offers/RecommendModule.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(LoginRecommendPanel)
SCREEN(LoginRecommendPanel, .isOffer = true)

void LoginRecommendPanel::FirstFrame() {
	event = "推送_限定推送";
	auto &units = FileSaveData::Me->GSystem.LoginCallBack.loginRecommendMsg.recommendPack;
	if (!Begin(AtLogin, units)) return units.clear(); // or its button would come back
	recommendPackList = RecommendModule::RandomSortList(recommendPackList);
	ShowCards(true);
}

/// A pack without a limit stays on sale, though without what only a first purchase gets.
void LoginRecommendPanel::PurchaseSuccess(Pack pack) {
	constexpr int Endless = -1;
	ShowReward(*pack);
	if (pack->limitType != Endless) return OfferPanel::PurchaseSuccess(pack);
	if (Pack anew = RecommendModule::ScreeningPurchasedRecommend(*pack)) {
		anew->flag = pack->flag;
		*pack = *anew;
	}
	RefillCards();
}
