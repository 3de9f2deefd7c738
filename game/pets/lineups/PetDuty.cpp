/*
 * Decides which pet fights, which assist and which must stay out, and what strength is lent to
 * them. A duty is a key in the pet's ProjectionDataDic, and the checks here read nothing else for
 * it. The choices test the pet's present duty first and answer with an Outcome; only when nothing
 * stands against it is the former holder taken down and the pet put up.
 */
#include "game/pets/lineups/PetDuty.h"

#include "game/pets/PetLeaving.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

#include <cmath>

using enum PetProjectionType;

bool PetDuty::Serves(const Pet &pet, PetProjectionType type) { return pet.ProjectionDataDic->Contains(KeyOf(type)); }

bool PetDuty::IsOnDuty(const Pet &pet) { return Serves(pet, 出战) || Serves(pet, 助战) || Serves(pet, 家园防守); }

bool PetDuty::Travels(const Pet &pet) { return Serves(pet, 航海日志) || Serves(pet, 外出布阵); }

bool PetDuty::StaysAtHome(const Pet &pet) {
	constexpr int HomeGuard = 2;
	auto *species = CSV::pet_def::Find(pet.ID);
	// A species that the table lacks counts as staying at home, so it cannot be sent to fight or
	// assist.
	return !species || species->type() == HomeGuard;
}

/// Whoever fights beside the hero or for his home.
static bool IsLentStrength(const Pet &pet) { return PetDuty::Serves(pet, 出战) || PetDuty::Serves(pet, 家园防守); }

PetDuty::Bonus PetDuty::BonusOf(const Pet &pet, PetProjectionType fighting) {
	// Asked about 出战, a home guard gets the bonus as well; asked about another type, the pet must
	// serve in just that one.
	if (fighting == 出战 ? !IsLentStrength(pet) : !Serves(pet, fighting)) return {};
	return {PetData::GetAssistFightingAtt(), PetData::GetAssistFightingDefend()};
}

float PetDuty::Shown(Pet &pet, int attribute) {
	float value = PetData::GetBaseAttrib(pet, attribute, true);
	if (attribute == Attributes::AttackSpeed) return std::round(value);
	if (attribute >= Attributes::HomeAttack) return value;
	bool isLent = Attributes::IsAttack(attribute) || Attributes::IsDefence(attribute);
	// Both parts are cut to whole numbers before adding: 10.6 with 5.7 lent shows as 15, not 16.
	return std::trunc(value) +
	       (isLent && IsLentStrength(pet) ? std::trunc(PetData::GetAssistFightingAttrib(attribute)) : 0);
}

static PetDuty::Outcome Rest(Pet &pet) {
	for (auto type : {出战, 助战}) pet.ProjectionDataDic->Erase(KeyOf(type));
	PetLeaving::UpdateDuties();
	return PetDuty::Outcome::Rests;
}

PetDuty::Outcome PetDuty::ToggleFighting(Pet &pet) {
	if (Serves(pet, 出战)) return Rest(pet);
	if (Serves(pet, 助战)) return Outcome::IsAssisting;
	if (StaysAtHome(pet)) return Outcome::StaysAtHome; // also when it is taken back from its post
	if (Serves(pet, 家园防守)) return Outcome::IsGuarding;
	PetData::FightPetDown(OperationPlace::Normal);
	PetData::PetUp(pet, 出战, 0, 0);
	PetLeaving::UpdateDuties();
	return Outcome::Serves;
}

// Mirrors the refusals in ToggleFighting; a new one there needs its counterpart here.
bool PetDuty::MayToggleFighting(const Pet &pet) { return Serves(pet, 出战) || !(IsOnDuty(pet) || StaysAtHome(pet)); }

PetDuty::Outcome PetDuty::PickToFight(Pet &pet) { return Serves(pet, 助战) ? Rest(pet) : ToggleFighting(pet); }

PetDuty::Outcome PetDuty::PickToAssist(Pet &pet, int slot) {
	if (Serves(pet, 出战) || Serves(pet, 助战)) return Rest(pet);
	if (StaysAtHome(pet)) return Outcome::StaysAtHome; // also when it is taken back from its post
	if (Serves(pet, 家园防守)) return Outcome::IsGuarding;
	// Clears the slot before the pet takes it.
	PetData::AssistPetDown(slot);
	PetData::PetUp(pet, 助战, slot, 0);
	return Outcome::Assists;
}

void PetDuty::RetreatAll() {
	PetData::ClearPetUpData();
	PetLeaving::UpdateDuties();
}
