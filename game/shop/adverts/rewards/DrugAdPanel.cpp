/*
 * Shows one medicine that an advert can bring and how often it can still be had today. Init looks
 * up the offer and the times taken and keeps the id and the remaining times; OnClickViewAd refuses
 * when none remain, and otherwise hands the id to the advert through the shared
 * AdvertisementModule::Info.
 */
#include "game/shop/adverts/rewards/DrugAdPanel.h"

#include "game/items/rewards/RewardList.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/advertisement_drug_reward.h"

COMPONENT_NAME(DrugAdPanel)
SCREEN(DrugAdPanel, .taps = Screen::Guided)

enum { LeftToday = 1089, AllForToday = 1110 };

void DrugAdPanel::Created() {
	AdvertOffer::Created();
	// An open panel must count afresh when the date changes, so Init runs again with the id it
	// already has.
	UpdateChains::dateChanged->Add(*this, [this] { Init(ClickAttribID); });
}

void DrugAdPanel::Init(int AttribID) {
	ClickAttribID = AttribID;
	AdvertisementModule::UpdateGetDrugNum();
	auto *row = CSV::advertisement_drug_reward::Get(AttribID);
	if (!row) return;
	int *taken = AdvertisementModule::DrugsTaken(AttribID);
	// No record means none taken, and more taken than allowed gives 0 and not a negative number.
	ViewTimes = std::max(row->time() - (taken ? *taken : 0), 0);
	PropInfo medicine{.ID = row->drop_item_id(), .Type = row->drop_item_type(), .Num = row->drop_item_quantity()};
	Find<RewardList>("RewardInfo/List")->Show({std::make_shared<PropInfo>(medicine)});
	SetText("RewardInfo/Times", Format(Word(LeftToday), ViewTimes));
	ShowAsReady(At("ViewAd"), ViewTimes > 0);
}

void DrugAdPanel::OnClickViewAd() {
	if (ViewTimes < 1) return Toast(AllForToday);
	AdvertisementModule::Info().AttribID = ClickAttribID;
	AdvertisementHintPanel::Ask(AdvertisementType::属性药剂);
	OnClose();
}
