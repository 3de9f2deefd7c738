/*
 * Shows the packs from the login data as shuffled cards and decides what a purchase leaves on
 * sale. Begin sets up the list, and the cards are drawn from its shuffled form. After a purchase,
 * a pack with a limit is left to OfferPanel, and one without is renewed in place.
 */
#include "game/shop/offers/service/LoginRecommendPanel.h"

#include "game/save/FileSaveData.h"
#include "game/shop/offers/RecommendModule.h"
#include "game/shop/offers/selling/OfferCard.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(LoginRecommendPanel)
SCREEN(LoginRecommendPanel, .isOffer = true)

static Records<recommendUnit> &Offered() {
	return FileSaveData::Me->GSystem.LoginCallBack.loginRecommendMsg.recommendPack;
}

bool LoginRecommendPanel::IsSoldOut() {
	auto packs = RecommendModule::ScreeningPurchasedRecommend(Offered());
	// An empty list does not count as sold out, though all_of alone would say so.
	return !packs.empty() && std::ranges::all_of(packs, [](auto &pack) { return OfferCard::IsAtLimit(*pack); });
}

void LoginRecommendPanel::FirstFrame() {
	event = "推送_限定推送";
	auto &units = Offered();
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
		// The new version is written into the same object, so whoever shares the pack sees it; its
		// flag is carried over first. If there is no new version, the pack stays as it was.
		anew->flag = pack->flag;
		*pack = *anew;
	}
	RefillCards();
}
