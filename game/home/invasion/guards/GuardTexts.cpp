/*
 * Makes the lines about a guard, mostly a label followed by a value from its table row, its duty
 * or its attributes. WhyNone differs: it goes through the possible reasons for an empty list and
 * returns the first that fits.
 */
#include "game/home/invasion/guards/GuardTexts.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/save/Records.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/animal_attack_map.h"
#include "tables/pet_def.h"

#include <algorithm>

namespace GuardTexts {

enum { AttackKindIs = 1411, GiftIs = 1736, Patrols, Everywhere = 1816 };

std::string Role(const Pet &pet) {
	int role = HomeGuards::RoleOf(pet);
	// A role that is neither fighter nor guard is called an all-rounder.
	return Word(role == HomeGuards::Fighter ? Words::Fighter
	            : role == HomeGuards::Guard ? Words::HomeGuard
	                                        : Words::AllRounder);
}

std::string Gift(const Pet &pet) {
	return Word(GiftIs) + PetData::GetAIDesc(CSV::pet_def::Find(pet.ID)->pet_ai_type());
}

std::string Patrol(const Pet &pet) {
	// A negative range stands for the whole map and reads as a word, while 0 is still shown as a
	// number.
	int range = PetData::GetPetPatrolRange(pet);
	return Word(Patrols) + (range < 0 ? Word(Everywhere) : AsText(range));
}

std::string AttackKind(const Pet &pet) {
	return Word(AttackKindIs) + DescFormat::GetDesc(CSV::pet_def::Find(pet.ID)->atk_type_desc());
}
std::string Attack(Pet &pet) {
	// The bonus of the pet's duty is added to its own attack; Defence does likewise.
	return Word(PetWords::AttackIs) + AsText(PetDuty::BonusOf(pet).attack + PetData::GetPetAtt(pet, true));
}
std::string Defence(Pet &pet) {
	return Word(PetWords::DefenceIs) + AsText(PetDuty::BonusOf(pet).defence + PetData::GetPetDefend(pet, true));
}
std::string Attribute(Pet &pet, int id) { return InvasionTexts::AttributeLine(id, PetDuty::Shown(pet, id)); }

std::string WhyNone(bool isAnyFree) {
	enum { NoneIsFree = 12260, NoneGuards = 14680, GuardElsewhere = 17120 };
	if (isAnyFree) return PetTexts::WhyNone(PetWords::NoneMatches);
	for (const auto &pet : InvasionRecords::Invasion().PlacePetList)
		if (auto *map = CSV::animal_attack_map::Find(pet->MapID); map && map != InvasionRecords::CurrentMap())
			return Format(Word(GuardElsewhere), DescFormat::GetDesc(map->map_name()));
	// Relies on the order of the role values: whatever lies above Fighter can guard.
	auto guards = [](const auto &pet) { return HomeGuards::RoleOf(*pet) > HomeGuards::Fighter; };
	return PetTexts::WhyNone(std::ranges::any_of(PlayerData::GetPetHouse(), guards) ? NoneIsFree : NoneGuards);
}

} // namespace GuardTexts
