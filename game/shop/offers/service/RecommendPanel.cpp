/*
 * Shows the timed offer from the login data with its countdown, and asks the service for another
 * when there is nothing to show or all is bought. A purchase is marked in the login data as well,
 * so that the offer there agrees with what was sold.
 */
#include "game/shop/offers/service/RecommendPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/FileSaveData.h"
#include "game/shop/offers/RecommendModule.h"
#include "game/ui/Screen.h"
#include "game/world/mainscreen/MainPanel.h"

COMPONENT_NAME(RecommendPanel)
SCREEN(RecommendPanel, .isOffer = true)

namespace {

enum Reasons { AllBought = 1, NothingToShow }; ///< to ask for another offer
constexpr int CellsOfSingle = 4;

recommendMsg &Recommended() { return FileSaveData::Me->GSystem.LoginCallBack.recommend; }

} // namespace

void RecommendPanel::FirstFrame() {
	event = "推送_随机推送";
	// An end time that cannot be read becomes 0.
	endTime = ReadDouble(Recommended().recommendEndTime).value_or(0);
	if (!Begin(Timed, Recommended().recommendPack)) return ServicesDataMethod::GetNewRecommend(NothingToShow);
	bool isSingle = recommendPackList.size() == 1;
	// A lone pack is padded to four cells. This must be set before ShowCards draws it.
	if (isSingle) leastCells = CellsOfSingle;
	ShowCards(isSingle);
}

void RecommendPanel::Frame() {
	SetText("Content/SurplusTime", Word(Words::TimeLeft) + Countdown(endTime, false));
	OfferPanel::Frame();
}

void RecommendPanel::PurchaseSuccess(Pack pack) {
	ShowReward(*pack);
	OfferPanel::PurchaseSuccess(pack);
	// Found by type and id, as the pack need not be the same object as the unit in the login data.
	for (auto &unit : Recommended().recommendPack)
		if (unit->type == pack->type && unit->id == pack->id) unit->state = 1;
	RecommendModule::NoteBought(Recommended());
	// While any pack on the screen still has state 0, no new offer is requested.
	if (std::ranges::any_of(recommendPackList, [](auto &one) { return one->state == 0; })) return;
	Recommended().state = "1";
	ServicesDataMethod::GetNewRecommend(AllBought);
	if (MainPanel::Me) MainPanel::Me->SetRecommendButton();
}
