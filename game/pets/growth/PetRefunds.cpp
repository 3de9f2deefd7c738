/*
 * Works out what a pet's growth has cost and gives it back. The collecting methods append to three
 * parallel lists, where the same index means the same item, and Pet_Free_Reset_RewardDrop grants
 * what they hold. Strengthening costs are not stored but replayed level by level, while awakening
 * costs are read from the pet's own record. The collecting must come before the Reset methods,
 * since these clear the levels and records it reads.
 */
#include "game/pets/growth/PetRefunds.h"

#include "engine/base/Texts.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/pets/growth/awakening/AwakenPlans.h"
#include "game/pets/house/parting/PetParting.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"
#include "tables/pet_strengthen2_def.h"

#include <algorithm>
#include <cmath>

using Numbers = std::vector<int>;

namespace {

/// The share of what a pet has cost that its release returns. Where that is doubled, nobody may make a profit.
float ReturnedShare(const CSV::pet_strengthen2_def &band) {
	// With a factor of 2 the share is at most 0.5, so the doubled return does not exceed the cost.
	return std::min(band.pet_release_extra_scale(), 1.0f / float(PetRelease::Factor()));
}

/// The three lists as one: items of a kind are counted together.
struct Rewards {
	Numbers &types, &ids, &nums;

	void Add(int type, int id, int num) {
		for (size_t i = 0; i < types.size(); i++) {
			if (types[i] != type || ids[i] != id) continue;
			nums[i] += num;
			return;
		}
		// Amounts below 1 open no entry of their own, so a share that was cut down to 0 does not
		// show up.
		if (num < 1) return;
		types.push_back(type);
		ids.push_back(id);
		nums.push_back(num);
	}
};

}

float PetRefunds::CostAfterArtifacts(int type, int id, int num) {
	auto off = [&](int isPercent) {
		return ArtifactModule::GetArtifactAddPara_28(StrengthenWayEnum::伙伴升级, type, id, isPercent);
	};
	// The fixed discount comes off first, then the percentage, each capped so that the cost cannot
	// fall below 0. For 100 items, 10 off and 20 percent leave 90 * 0.8 = 72.
	return (float(num) - std::min(off(0), float(num))) * (1 - std::min(off(1), 100.0f) / 100);
}

void PetRefunds::ResetPetReward(const Pet &pet, Numbers &RewardType, Numbers &RewardID, Numbers &RewardNum,
                                bool IscostPara) {
	Rewards rewards{RewardType, RewardID, RewardNum};
	int left = 0; // experience beyond the level reached
	// Replays the strengthening from level 0. Steps give whole portions of experience, so what is
	// left over counts towards the next level. At 100 a step, a level of 250 takes 3 steps and
	// leaves 50; the next one of 260 then needs 210, again 3 steps, and leaves 90.
	for (int level = 0; level < std::min(pet.StarStrengthenLV, PetData::MaxLv); level++) {
		auto *band = CSV::pet_strengthen2_def::Get(level < 50 ? 1 : level < 120 ? 2 : 3);
		if (!band || band->exp() < 1) continue;
		int need = PetData::StrengthenNeedExp(level);
		int steps = Truncate(std::ceil(double(need - left) / band->exp()));
		left += band->exp() * steps - need;
		for (int i = 0; i < band->cost_item_type().size(); i++) {
			int type = band->cost_item_type()[i], id = band->cost_item_id()[i];
			float spent = CostAfterArtifacts(type, id, band->cost_item_quantity()[i] * steps);
			// Fractions are dropped for each level and item, not once for the total.
			rewards.Add(type, id, Truncate(IscostPara ? spent * ReturnedShare(*band) : spent));
		}
	}
}

void PetRefunds::GetPetFreeReward(const Pet &pet, Numbers &RewardType, Numbers &RewardID, Numbers &RewardNum) {
	Rewards rewards{RewardType, RewardID, RewardNum};
	using Band = CSV::pet_strengthen2_def;
	// The star level of the species picks the column of amounts: 1 takes the first, 6 the last.
	// Other star levels get no fixed reward.
	constexpr CSV::Ints (Band::*counts[])() const = {&Band::reward_para1, &Band::reward_para2, &Band::reward_para3,
	                                                 &Band::reward_para4, &Band::reward_para5, &Band::reward_para6};
	auto *kind = CSV::pet_def::Find(pet.ID);
	// The limits lie one higher than in ResetPetReward, which asks for the level being paid for. A
	// pet that has reached level 50 has paid for levels 0 to 49, so it still belongs to band 1.
	auto *band = Band::Get(pet.StarStrengthenLV < 51 ? 1 : pet.StarStrengthenLV < 121 ? 2 : 3);
	if (kind && band && kind->star_level() >= 1 && kind->star_level() <= 6) {
		CSV::Ints count = (band->*counts[kind->star_level() - 1])();
		for (int i = 0; i < count.size(); i++)
			if (count[i] > 0)
				rewards.Add(band->pet_release_reward_type()[i], band->pet_release_reward_id()[i], count[i]);
	}
	ResetPetReward(pet, RewardType, RewardID, RewardNum, true);
}

void PetRefunds::GetPetResetStrengthenLvReward(const Pet &pet, Numbers &RewardType, Numbers &RewardID,
                                               Numbers &RewardNum) {
	if (pet.BreakthroughTimes > 0)
		Rewards{RewardType, RewardID, RewardNum}.Add(PetData::breakthroughPropType, PetData::breakthroughPropID,
		                                             PetData::breakthroughPropCount);
	ResetPetReward(pet, RewardType, RewardID, RewardNum, false);
}

void PetRefunds::GetPetResetAwakenReward(const Pet &pet, Numbers &RewardType, Numbers &RewardID, Numbers &RewardNum,
                                         Records<Pet> &RewardPets) {
	if (!CSV::pet_def::Find(pet.ID)) return;
	Rewards rewards{RewardType, RewardID, RewardNum};
	// The pet is const, so Remember works on a copy, and the costs are read from that copy.
	Pet awakened = pet;
	AwakenPlans::Remember(awakened);
	for (const AwakenCost &cost : awakened.AwakenCosts) {
		// A cost belongs to the step that starts at fromLv. At awakening level 2 the steps from 0
		// and 1 are returned, and later ones are skipped.
		if (cost.fromLv >= pet.awakenLv) continue;
		if (cost.Type != PropType::Pet) rewards.Add(cost.Type, cost.ID, cost.Num);
		// Pets come back as newly created ones, one for each counted, and no more than MaxPets for
		// a single cost.
		for (int i = 0; cost.Type == PropType::Pet && i < std::min(cost.Num, int(PetData::MaxPets)); i++)
			if (auto material = PetData::CreatPet(cost.ID)) RewardPets.push_back(material);
	}
}

void PetRefunds::Pet_Free_Reset_RewardDrop(const Numbers &RewardType, const Numbers &RewardID, const Numbers &RewardNum,
                                           const Records<Pet> &RewardPets, DropPropWay way) {
	for (size_t i = 0; i < RewardNum.size(); i++) {
		if (RewardNum[i] < 1) continue;
		DropModule::AddDropProp(RewardType[i], RewardID[i], RewardNum[i], way);
		if (RewardType[i] != PropType::HeroAttribute) DropModule::ShowHint(RewardType[i], RewardID[i], RewardNum[i]);
	}
	for (const auto &pet : RewardPets) {
		PetData::TakeIn(pet);
		DropModule::ShowHint(PropType::Pet, pet->ID, 1); // several of a kind are added up
	}
}

/// With less growth a pet can bear less.
static void LimitHp(Pet &pet) {
	// Must run after the growth fields are reset, because the new maximum is computed from them.
	// Hp is lowered if it exceeds the maximum, but never raised.
	pet.MaxHp = Truncate(PetData::GetBaseAttrib(pet, Attributes::Hp, true));
	pet.Hp = std::min(pet.Hp, pet.MaxHp);
}

void PetRefunds::ResetPetStrengthenLv(Pet &pet) {
	pet.StarStrengthenTimes = pet.StarStrengthenLV = pet.StarStrengthenExp = pet.BreakthroughTimes = 0;
	LimitHp(pet);
}

void PetRefunds::ResetPetAwaken(Pet &pet) {
	pet.awakenLv = 0;
	// Costs left here would be returned again after the next awakening.
	pet.AwakenCosts.clear();
	LimitHp(pet);
}
