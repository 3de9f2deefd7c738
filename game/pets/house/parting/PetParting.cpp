/*
 * Works out and carries out what the player gets back when pets are set free or reset. Both ways
 * gather a PetRefund from PetData and end in Grant, but at different moments: the reward for
 * freeing is reckoned from the pets that have really left, the refund of a reset before the pets
 * are changed.
 */
#include "game/pets/house/parting/PetParting.h"

#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/PetWorth.h"
#include "game/save/FileSaveData.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/PetData.h"
#include "tables/pet_strengthen2_def.h"

static void Grant(const PetRefund &refund, DropPropWay way) {
	PetData::Pet_Free_Reset_RewardDrop(refund.types, refund.ids, refund.nums, refund.pets, way);
}

// Setting free

bool PetRelease::IsPlain(const Pet &pet) { return pet.StarLv <= 2 && !PetWorth::IsRaised(pet); }

int PetRelease::Factor() { return FileSaveData::Me->GProperty.Vip.IsBuyVIP ? 2 : 1; }

PetRefund PetRelease::RewardOf(const Records<Pet> &pets) {
	PetRefund reward;
	for (const auto &pet : pets) PetData::GetPetFreeReward(*pet, reward.types, reward.ids, reward.nums);
	return reward;
}

void PetRelease::Release(const Records<Pet> &pets) {
	Records<Pet> gone;
	for (const auto &pet : pets) {
		// Leave is tried only for a pet that may go, and one that it does not let go brings no
		// reward.
		if (!PetWorth::MayGo(*pet) || !PetLeaving::Leave(pet, PetLoseWay::放生)) continue;
		gone.push_back(pet);
		TalkingDataMoudle::GameMonitorByKeyValuePair("伙伴放生", "放生",
		                                             PropModule::GetPropName(PropType::Pet, pet->ID));
	}
	Reward(gone);
}

void PetRelease::Reward(const Records<Pet> &gone) {
	PetRefund reward = RewardOf(gone);
	// Multiplied in 64 bits, so that doubling cannot overflow before Count makes an int of it
	// again.
	for (int &num : reward.nums) num = NumFormat::Count(int64_t(num) * Factor());
	Grant(reward, DropPropWay::其他);
}

// Beginning anew

bool PetReset::AppliesTo(const Pet &pet) const {
	return !pet.IsLock && (kind == Level ? pet.StarStrengthenLV : pet.awakenLv) > 0;
}

void PetReset::Undo(Pet &pet) const {
	kind == Level ? PetData::ResetPetStrengthenLv(pet) : PetData::ResetPetAwaken(pet);
}

std::shared_ptr<Pet> PetReset::After(const Pet &pet) const {
	auto copy = PetData::CreatIdenticalPet(pet);
	Undo(*copy);
	return copy;
}

PetRefund PetReset::RefundOf(const Records<Pet> &pets) const {
	PetRefund refund;
	for (const auto &pet : pets) {
		if (kind == Level)
			PetData::GetPetResetStrengthenLvReward(*pet, refund.types, refund.ids, refund.nums);
		else
			PetData::GetPetResetAwakenReward(*pet, refund.types, refund.ids, refund.nums, refund.pets);
	}
	return refund;
}

int PetReset::PriceOf(const Records<Pet> &pets) const {
	constexpr int FreeUpTo = 30;
	// The strengthening level decides for both kinds, so an awakening reset is priced by it too.
	// Levels 30, 31 and 45 make two costly pets, and the price is twice the table's cost for the
	// kind.
	auto costly = std::ranges::count_if(pets, [](const auto &pet) { return pet->StarStrengthenLV > FreeUpTo; });
	auto *prices = CSV::pet_strengthen2_def::Get(1);
	if (!prices) return -1;
	return NumFormat::Count(int64_t(costly) *
	                        (kind == Level ? prices->level_reset_cost() : prices->awake_reset_cost()));
}

void PetReset::CarryOut(Records<Pet> pets) const {
	// Checked anew because time may have passed since the picking: a pet may have been locked,
	// reset or lost while the payment ran.
	std::erase_if(
	    pets, [&](const auto &pet) { return !AppliesTo(*pet) || !Util::ArrayContain(PlayerData::GetPetHouse(), pet); });
	// Has to come before Undo, which takes away the very levels that the refund is reckoned from.
	PetRefund refund = RefundOf(pets);
	for (const auto &pet : pets) {
		Undo(*pet);
		if (kind == Level) DropModule::ShowHint(PropType::Pet, pet->ID, 1);
	}
	Grant(refund, DropPropWay::退还);
}
