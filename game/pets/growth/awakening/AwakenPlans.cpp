/*
 * Works out what it takes to awaken a pet by one level, and carries that out. Slots reads the
 * demands from the table, IsAwaken fills each slot, and ForAllAt repeats this with the earlier
 * plans reserved, so that plans do not compete for a pet or a stone. Awaken checks and pays for
 * all plans before it changes any pet, then files the costs in AwakenCosts, raises the level and
 * removes the materials.
 */
#include "game/pets/growth/awakening/AwakenPlans.h"

#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/PetOrder.h"
#include "game/pets/PetWorth.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "tables/pet_awake_def.h"
#include "tables/pet_def.h"

#include <algorithm>

namespace {

constexpr int SameSpecies = 1; // a kind of slot

using Reserved = std::span<const AwakenPlan>;

bool IsReserved(const std::shared_ptr<Pet> &pet, Reserved reserved) {
	return std::ranges::any_of(reserved, [&](const AwakenPlan &plan) { return plan.Takes(pet); });
}

bool FillWithStones(AwakenPlan &plan, Reserved reserved) {
	int need = PetData::GetRaceNeedStoneCount(*plan.pet);
	for (int id : AwakenPlans::StoneKinds(*plan.pet)) {
		// What this plan's earlier slots and the reserved plans claim is not free. With 10 held, 4
		// taken here and 3 by others, 3 are left, and a need of 4 fails. A kind of which none is
		// held is refused even for a need of 0.
		int held = BackpackModule::GetPropNum(PetData::RaceStoneType, id), taken = plan.StoneCount(id);
		for (const AwakenPlan &other : reserved) taken += other.StoneCount(id);
		if (held < 1 || held - taken < need) continue;
		plan.AddStones({id, need});
		return true;
	}
	return false;
}

bool FillWithPet(AwakenPlan &plan, const AwakenSlot &slot, Reserved reserved) {
	std::shared_ptr<Pet> least;
	for (const auto &other : PlayerData::GetPetHouse()) {
		// Keeps the pet of the lowest rank; on equal ranks the one found first stays. Claimed pets
		// never become `least`, so they cannot crowd out a free one.
		if (!AwakenPlans::Fits(*plan.pet, slot, *other) || (least && PetWorth::Rank(*least) <= PetWorth::Rank(*other)))
			continue;
		if (!plan.Takes(other) && !IsReserved(other, reserved)) least = other;
	}
	if (least) plan.materials.push_back(least);
	return bool(least);
}

// Adds to the entry of the same level, type and id, or starts one. Costs are filed under the level
// the pet has now, so this has to run before awakenLv is raised.
void NoteCost(Pet &pet, int type, int id, int num) {
	for (AwakenCost &cost : pet.AwakenCosts)
		if (cost.fromLv == pet.awakenLv && cost.Type == type && cost.ID == id) return void(cost.Num += num);
	pet.AwakenCosts.push_back({pet.awakenLv, type, id, num});
}

/// A material comes back with what it was awakened with.
void NoteMaterial(Pet &pet, Pet material) {
	// The material was passed by value, so the gaps in its records are filled in a copy. Its costs
	// then move to the present level of the awakened pet, whatever level they were paid at.
	AwakenPlans::Remember(material);
	NoteCost(pet, PropType::Pet, material.ID, 1);
	for (const AwakenCost &cost : material.AwakenCosts) NoteCost(pet, cost.Type, cost.ID, cost.Num);
}

/// What comes back when the pet begins anew: its copies, and stones of its race for whatever else was taken.
void NoteCosts(const AwakenPlan &plan) {
	Pet &pet = *plan.pet;
	Records<Pet> materials = plan.materials;
	const auto slots = AwakenPlans::Slots(pet).value_or(std::vector<AwakenSlot>());
	for (const AwakenSlot &slot : slots) {
		// Such a slot is noted as stones of the pet's own race even if a pet or another kind of
		// stone filled it.
		if (!slot.takesCopy) {
			NoteCost(pet, PetData::RaceStoneType, PetData::GetPetRaceStoneID(pet.ID),
			         PetData::GetRaceNeedStoneCount(pet));
			continue;
		}
		auto copy = std::ranges::find_if(materials, [&](auto &other) { return AwakenPlans::Fits(pet, slot, *other); });
		if (copy == materials.end()) continue;
		NoteMaterial(pet, **copy);
		// Removed from the local list so that a second slot for a copy finds another pet.
		materials.erase(copy);
	}
}

/// Whether all pets of the plans live in the house, each has one part only, and none is used up that may not go.
bool PetsAreThere(Reserved plans) {
	Records<Pet> left = PlayerData::GetPetHouse();
	// Erasing from a local list is what catches sharing: a pet named a second time, as awakened or
	// as material, is no longer found and the check fails.
	auto take = [&](const std::shared_ptr<Pet> &pet) { return std::erase(left, pet) > 0; };
	return std::ranges::all_of(plans, [&](const AwakenPlan &plan) {
		return take(plan.pet) && plan.pet->awakenLv < AwakenPlans::Full &&
		       std::ranges::all_of(plan.materials,
		                           [&](auto &material) { return take(material) && PetWorth::MayGo(*material); });
	});
}

} // namespace

void AwakenPlan::AddStones(RaceStone more) {
	auto same = std::ranges::find(stones, more.id, &RaceStone::id);
	if (same != stones.end())
		same->num += more.num;
	else
		stones.push_back(more);
}

int AwakenPlan::StoneCount(int id) const {
	auto same = std::ranges::find(stones, id, &RaceStone::id);
	return same != stones.end() ? same->num : 0;
}

bool AwakenPlan::Takes(const std::shared_ptr<Pet> &other) const {
	return other == pet || std::ranges::count(materials, other) > 0;
}

bool AwakenPlan::UsesTrained() const {
	return std::ranges::any_of(materials,
	                           [](auto &material) { return PetWorth::IsRaised(*material, material->awakenLv); });
}

bool AwakenPlans::HeroIsHome() { return PlayerData::GetHero()->MoveState.MapID == MapIds::Home; }

std::optional<std::vector<AwakenSlot>> AwakenPlans::Slots(const Pet &pet) {
	auto *step = pet.awakenLv < Full ? CSV::pet_awake_def::Find(pet.awakenLv) : nullptr;
	if (!step || !CSV::pet_def::Find(pet.ID)) return {};
	std::vector<AwakenSlot> slots;
	// The two columns are read in parallel, so each kind needs a quality at the same index. That
	// quality becomes the level the filling pet must have. A pet that pays only with copies turns
	// every slot into one for a copy.
	for (int i = 0; i < step->cost_pet().size(); i++)
		slots.push_back(
		    {step->cost_pet()[i] == SameSpecies || PetData::PaysOnlyCopies(pet.ID), step->cost_pet_quality()[i]});
	return slots;
}

std::string AwakenPlans::AskedBy(const Pet &pet, const AwakenSlot &slot) {
	enum : int { Any = 2362, OfItsRace = 2414 };
	int race = PetData::GetPetRaceID(pet.ID);
	std::string level = PetTexts::AwakeningName(slot.awakenLv);
	if (slot.takesCopy) return PetTexts::Phrase({level, PetTexts::Name(pet.ID)});
	if (race < 1) return "";
	return ToLower(
	    PetTexts::Phrase({Word(Any), race == AnyRace ? "" : Word(OfItsRace), level, Word(Words::Companion)}));
}

bool AwakenPlans::Fits(const Pet &pet, const AwakenSlot &slot, const Pet &other) {
	// Compared by address, so a pet is kept from being its own material only when both refer to
	// the same object.
	if (&other == &pet || !PetWorth::MayGo(other) || other.awakenLv != slot.awakenLv) return false;
	if (slot.takesCopy) return other.ID == pet.ID;
	int race = PetData::GetPetRaceID(pet.ID), otherRace = PetData::GetPetRaceID(other.ID);
	// A pet of AnyRace takes any race from 0 up, others only their own; one whose race is 0 or
	// below takes none.
	return race == AnyRace ? otherRace >= 0 : race > 0 && otherRace == race;
}

std::vector<int> AwakenPlans::StoneKinds(const Pet &pet) {
	if (PetData::GetPetRaceID(pet.ID) == AnyRace) return {20011, 20012, 20013, 20014, 20015};
	int own = PetData::GetPetRaceStoneID(pet.ID);
	return own > 0 ? std::vector{own} : std::vector<int>();
}

std::optional<AwakenPlan> AwakenPlans::IsAwaken(const std::shared_ptr<Pet> &pet, Reserved reserved) {
	auto slots = Slots(*pet);
	if (!slots || IsReserved(pet, reserved)) return {};
	AwakenPlan plan{pet};
	for (const AwakenSlot &slot : *slots) {
		// Stones come first, so a pet goes into a race slot only when they run short. One slot
		// that stays empty voids the whole plan.
		bool isFilled = (!slot.takesCopy && FillWithStones(plan, reserved)) || FillWithPet(plan, slot, reserved);
		if (!isFilled) return {};
	}
	return plan;
}

std::vector<AwakenPlan> AwakenPlans::ForAllAt(int awakenLv) {
	Records<Pet> pets = PlayerData::GetPetHouse();
	// The order decides who is served first: each plan reserves its pets and stones. If an earlier
	// pet takes a later one as material, the later one gets no plan.
	PetOrder::ForAwakening(pets);
	std::vector<AwakenPlan> plans;
	for (const auto &pet : pets)
		if (pet->awakenLv == awakenLv)
			if (auto plan = IsAwaken(pet, plans)) plans.push_back(*plan);
	return plans;
}

std::string AwakenPlans::Question(bool usesTrained) {
	enum : int { UseTrainedPets = 2925, AwakenThem = 2926, GoneForGood = 2927 };
	return Word(usesTrained ? UseTrainedPets : AwakenThem) + "\n\n" + InRed(Word(GoneForGood));
}

bool AwakenPlans::Awaken(Reserved plans) {
	Costs stones;
	for (const AwakenPlan &plan : plans)
		for (auto [id, num] : plan.stones) stones.push_back({PetData::RaceStoneType, id, num});
	// The pets are checked first so that a missing one costs no stones. The stones of all plans
	// are paid in one go, and past this line nothing is refused.
	if (!PetsAreThere(plans) || !stones.Pay()) return false;
	for (const AwakenPlan &plan : plans) {
		// Must come before the level is raised: the slots, the fit of the copies and the level the
		// costs are filed under all depend on the old one.
		NoteCosts(plan);
		plan.pet->awakenLv++;
		for (const auto &material : plan.materials) PetLeaving::Leave(material, PetLoseWay::觉醒);
	}
	return true;
}

void AwakenPlans::Remember(Pet &pet) {
	bool onlyCopies = PetData::PaysOnlyCopies(pet.ID);
	int stone = PetData::GetPetRaceStoneID(pet.ID);
	for (int level = 0; level < std::min(pet.awakenLv, Full); level++) {
		auto *step = CSV::pet_awake_def::Find(level);
		// Tested once per level, before its slots are added, so one level can gain several
		// entries. A pet at level 3 with entries for level 0 only gets those of 1 and 2.
		if (!step || std::ranges::count(pet.AwakenCosts, level, &AwakenCost::fromLv) > 0) continue;
		for (int i = 0; i < step->cost_pet().size(); i++) {
			if (step->cost_pet()[i] == SameSpecies || onlyCopies)
				pet.AwakenCosts.push_back(
				    {level, PropType::Pet, pet.ID,
				     PetData::GetPetAwakenConsumeCount(step->cost_pet_quality()[i], onlyCopies)});
			else if (stone > 0)
				pet.AwakenCosts.push_back({level, PetData::RaceStoneType, stone, step->rock_num()});
		}
	}
	// Entries filled in were appended behind later levels; a stable sort restores the order of
	// levels and keeps that within each.
	std::ranges::stable_sort(pet.AwakenCosts, {}, &AwakenCost::fromLv);
}
