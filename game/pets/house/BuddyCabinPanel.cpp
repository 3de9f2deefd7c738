/*
 * Leads from the menu of the pet house to its other panels and keeps two red dots up to date.
 * Created binds the buttons, FirstFrame tries the VIP offer, and Frame works out both dots anew
 * from the saved progress and the pets, so no other panel has to report a change here.
 */
#include "game/pets/house/BuddyCabinPanel.h"

#include "engine/base/Random.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/pets/house/PetHouseLevel.h"
#include "game/pets/house/assist/BuddyCabinFormUpPanel.h"
#include "game/pets/house/level/BuddyCabinHousePanel.h"
#include "game/pets/house/level/UnLockPetHousePanel.h"
#include "game/pets/house/parting/BuddyCabinFreePanel.h"
#include "game/pets/house/parting/BuddyCabinResetPanel.h"
#include "game/pets/house/parting/PetParting.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/shop/offers/NoviceBenefitPushPanel.h"
#include "game/world/WorldRecords.h"
#include "tables/novice_benefits_def.h"

#include <algorithm>

COMPONENT_NAME(BuddyCabinPanel)

using WorldRecords::Progress;

/// Now and then a player without the VIP card is offered it.
static void NoviceBenefitPush() {
	constexpr int VipOffer = 28;
	auto *offer = CSV::novice_benefits_def::Find(VipOffer);
	// The table gives the chance in ten-thousandths: with 2500, draws from 0 to 2499 go on, about
	// one in four.
	if (FileSaveData::Me->GProperty.Vip.IsBuyVIP || !offer || Random::Range(0, 10000) >= offer->appear_probability())
		return;
	// This comes before the MayInterrupt test, so an offer that is held back there has already
	// been through AddADPushShop.
	auto pack = GameInfoData::Me->noviceBenefit->AddADPushShop(VipOffer);
	if (!pack || !NoviceBenefit::MayInterrupt()) return;
	pack->ResetShopData();
	if (auto push = Open<NoviceBenefitPushPanel>()) push->InitVIP(pack, nullptr);
}

void BuddyCabinPanel::Created() {
	OnClick("Shop", [] {
		if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::伙伴商店);
	});
	OnClick("List", [] {
		if (auto list = Open<BuddyCabinListPanel>()) list->Init(IntoBuddyCabinListPanelType::点击图标, 0);
	});
	OnClick("FormUp", [] { Open<BuddyCabinFormUpPanel>(); });
	OnClick("Free", [] { Open<BuddyCabinFreePanel>(); });
	OnClick("Reset", [] { Open<BuddyCabinResetPanel>(); });
	OnClick("House", [] {
		// Tested at each click and not when binding, so an unlocking takes effect while this panel
		// stays open.
		if (Progress().PetHouseIsUnLock)
			Open<BuddyCabinHousePanel>();
		else
			Open<UnLockPetHousePanel>();
	});
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

static bool CanBeReset(const std::shared_ptr<Pet> &pet) {
	// One of the two is enough: a pet with either its level or its awakening to reset counts.
	return PetReset(PetReset::Level).AppliesTo(*pet) || PetReset(PetReset::Awakening).AppliesTo(*pet);
}

void BuddyCabinPanel::FirstFrame() { NoviceBenefitPush(); }

void BuddyCabinPanel::Frame() {
	// PetHouseHaveReward looks only at levels and claims, so the unlocking has to be tested beside
	// it.
	At("House/RedPoint")->Show(Progress().PetHouseIsUnLock && PetHouseLevel::PetHouseHaveReward());
	// Once IsLookPetReset is set the dot stays off, and the pets are no longer searched.
	At("Reset/RedPoint")
	    ->Show(!Progress().IsLookPetReset && std::ranges::any_of(PlayerData::GetPetHouse(), CanBeReset));
}
