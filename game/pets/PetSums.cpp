/*
 * Adds up the single attack or defence attributes of a pet, keeps the total within bounds and cuts
 * off its fraction. Most public functions pair one of the summing templates with something that
 * gives the value for an attribute id: the present one, the book's, a preview of growth, or the
 * help of assisting pets. That help is drawn from the placements in the pet house, which
 * Assistants sorts by place. The day's buffs on a total enter only through BuffedSum; the other
 * sums contain at most those that the single attributes bring along.
 */
#include "game/pets/PetSums.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/pet_def.h"
#include "tables/pet_home_strengthen_def.h"

#include <cmath>

using namespace Attributes;

/// The sum of some attributes, whole and within the bounds of the one that stands for them.
template<class Value> static float Sum(int first, int last, int bounds, Value &&value) {
	float sum = 0;
	for (int id = first; id <= last; id++) sum += value(id);
	// The fraction is cut once, from the total: 10.6 and 5.7 give 16, where cutting each first
	// would give 15.
	return std::trunc(Bounded(bounds, sum));
}
template<class Value> static float Attack(Value &&value) { return Sum(FirstAttack, LastAttack, AllAttacks, value); }
template<class Value> static float Defence(Value &&value) { return Sum(FirstDefence, LastDefence, AllDefences, value); }
/// The attack of the species' own kind; 0 for an unknown species.
template<class Value> static float OwnAttack(int petID, Value &&value) {
	auto *kind = CSV::pet_def::Find(petID);
	// Kinds of attack count from 1, so kind 1 is FirstAttack itself and kind 3 is FirstAttack + 2.
	// With the id as first, last and bounds, the sum is this one attribute within its own limits.
	int id = kind ? kind->atk_type() + FirstAttack - 1 : 0;
	return kind ? Sum(id, id, id, value) : 0;
}

/// With the buffs of the day on all attacks or defences together.
template<class Value> static float BuffedSum(int first, int last, int all, bool IsAddDailyBuff, Value &&value) {
	float sum = 0;
	for (int id = first; id <= last; id++) sum += value(id);
	if (IsAddDailyBuff) {
		auto &buffs = *DailyBuff::DailyBuffModule::Instance;
		// The fixed bonus comes before the percentage: 200 with 50 and 25 percent gives 312.5,
		// later cut to 312. The other way round it would be 300.
		sum = (sum + float(buffs.GetBuffEffect(all, 2, 0))) * (1 + float(buffs.GetBuffEffect(all, 2, 1)) / 100);
	}
	// The bounds come after the buffs, so a buff cannot lift the total beyond them.
	return std::trunc(Bounded(all, sum));
}
template<class Value> static float AllAttack(bool IsAddDailyBuff, Value &&value) {
	return BuffedSum(FirstAttack, LastAttack, AllAttacks, IsAddDailyBuff, value);
}
template<class Value> static float AllDefence(bool IsAddDailyBuff, Value &&value) {
	return BuffedSum(FirstDefence, LastDefence, AllDefences, IsAddDailyBuff, value);
}

float PetSums::GetPetAtt(Pet &p, bool IsAddDailyBuff) {
	// The flag is passed on twice: for the buffs in each single attribute, and for those on all
	// attacks together.
	return AllAttack(IsAddDailyBuff, [&](int id) { return PetData::GetBaseAttrib(p, id, IsAddDailyBuff); });
}
float PetSums::GetPetDefend(Pet &p, bool IsAddDailyBuff) {
	return AllDefence(IsAddDailyBuff, [&](int id) { return PetData::GetBaseAttrib(p, id, IsAddDailyBuff); });
}
float PetSums::GetPetAtt_2(Pet &p) {
	// The single attribute is asked for with its buffs, but the buff on all attacks together is
	// not added.
	return OwnAttack(p.ID, [&](int id) { return PetData::GetBaseAttrib(p, id, true); });
}

float PetSums::GetPetBookAtt(Pet &p) {
	return Attack([&](int id) { return PetData::GetBookBaseAttrib(p, id); });
}
float PetSums::GetPetBookDefend(Pet &p) {
	return Defence([&](int id) { return PetData::GetBookBaseAttrib(p, id); });
}

/// The assisting pets of the pet house by their place.
static OrderedMap<std::string, std::shared_ptr<Pet>> Assistants() {
	OrderedMap<std::string, std::shared_ptr<Pet>> pets;
	std::string key = KeyOf(PetProjectionType::助战);
	for (const auto &pet : PlayerData::GetPetHouse()) {
		const std::string *placement = pet->ProjectionDataDic->Find(key);
		if (!placement) continue;
		// The place is the part before the first underscore: "3_0", the form in which
		// PetRoster::RecyclingPet writes it, gives "3".
		std::string place = Split(*placement, "_")[0];
		// The first pet found keeps a place; a second one there is logged and left out.
		if (!pets.Add(place, pet)) Log::Error("助战投影获取错误：{0},{1}", pet->ID, place);
	}
	return pets;
}

OrderedMap<std::string, std::shared_ptr<Pet>> PetSums::GetAssistPetProjection() {
	auto pets = Assistants();
	// Assistants gives the pets of the house themselves. Each is replaced by a copy here, which
	// still shares its placements with the original, as PetRoster::AreOne expects.
	for (auto &[place, pet] : pets) pet = std::make_shared<Pet>(*pet);
	return pets;
}

float PetSums::GetAssistFightingAttrib(int AttribID) {
	auto *level = CSV::pet_home_strengthen_def::Find(PlayerData::Me->explorationSchedule->PetHouseLv);
	float sum = 0;
	// Each assisting pet adds its attribute times battle_para: at 0.2, pets with 100 and 50 help
	// with 30. A house level without a row in the table gives no help.
	if (level)
		for (const auto &[place, pet] : Assistants())
			if (pet->ID > 0) sum += level->battle_para() * PetData::GetFightBaseAttrib(*pet, AttribID, true);
	return sum;
}

// The fractions of all assisting pets are added before the total is cut, as
// GetAssistFightingAttrib does not round.
float PetSums::GetAssistFightingAtt() { return Attack(GetAssistFightingAttrib); }
float PetSums::GetAssistFightingAtt_2(int petID) { return OwnAttack(petID, GetAssistFightingAttrib); }
float PetSums::GetAssistFightingDefend() { return Defence(GetAssistFightingAttrib); }

float PetSums::GetPetFightAttrib(Pet &pet, int AttribID) {
	// Assisting pets help with attacks and defences only; other attributes are the pet's own.
	if (!IsAttack(AttribID) && !IsDefence(AttribID)) return PetData::GetBaseAttrib(pet, AttribID, true);
	return PetData::GetFightBaseAttrib(pet, AttribID, true) + GetAssistFightingAttrib(AttribID);
}

namespace {

/// A pet as it would be with other growth; gives its attributes.
struct Preview {
	// Only a reference, so a preview must not outlive its pet. It stands first because the
	// defaults below read it.
	Pet &pet;
	int level = pet.StarStrengthenLV, star = pet.StarLv;
	float growth = ToFloat(pet.StarGrowVauleString);
	int awaken = pet.awakenLv;

	float operator()(int id) const {
		return PetData::GetNextLvFightBaseAttrib(pet, level, star, growth, awaken, id, true);
	}
};

}

// Each of these replaces one value and leaves the others at the pet's present ones: at level 4,
// NextLevel asks for level 5 with the same stars, growth and awakening.
static Preview NextLevel(Pet &p) { return {.pet = p, .level = p.StarStrengthenLV + 1}; }
static Preview NextStar(Pet &p) { return {.pet = p, .star = p.StarLv + 1}; }
static Preview NextAwakening(Pet &p) { return {.pet = p, .awaken = p.awakenLv + 1}; }
// GrowValue is the new growth as a whole, not an amount to add.
static Preview Advanced(Pet &p, float GrowValue) { return {.pet = p, .growth = GrowValue}; }

// Previews always include the day's buffs. Those ending in _2 go through OwnAttack and so lack the
// buff on the total.
float PetSums::GetPetNextLvAtt(Pet &p) { return AllAttack(true, NextLevel(p)); }
float PetSums::GetPetNextLvAtt_2(Pet &p) { return OwnAttack(p.ID, NextLevel(p)); }
float PetSums::GetPetNextLvDefend(Pet &p) { return AllDefence(true, NextLevel(p)); }
float PetSums::GetPetNextStarAtt(Pet &p) { return AllAttack(true, NextStar(p)); }
float PetSums::GetPetNextStarDefend(Pet &p) { return AllDefence(true, NextStar(p)); }
float PetSums::GetPetNextAdvanceAtt(Pet &p, float GrowValue) { return AllAttack(true, Advanced(p, GrowValue)); }
float PetSums::GetPetNextAdvanceAtt_2(Pet &p, float GrowValue) { return OwnAttack(p.ID, Advanced(p, GrowValue)); }
float PetSums::GetPetNextAdvanceDefend(Pet &p, float GrowValue) { return AllDefence(true, Advanced(p, GrowValue)); }
float PetSums::GetPetNextAwakenAtt(Pet &p) { return AllAttack(true, NextAwakening(p)); }
float PetSums::GetPetNextAwakenAtt_2(Pet &p) { return OwnAttack(p.ID, NextAwakening(p)); }
float PetSums::GetPetNextAwakenDefend(Pet &p) { return AllDefence(true, NextAwakening(p)); }
