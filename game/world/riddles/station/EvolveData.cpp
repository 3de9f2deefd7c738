/*
 * Keeps one evolving pet with its start and duration, and makes the result when it is fetched.
 * Progress and countdown are worked out from the world clock on each call, so nothing has to be
 * updated meanwhile.
 */
#include "game/world/riddles/station/EvolveData.h"

#include "game/app/Words.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/TimeFormat.h"
#include "game/pets/growth/awakening/AwakenPlans.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/pet_def.h"
#include "tables/pet_evolve.h"

#include <algorithm>

static constexpr int Minute = 60, Hour = 3600, Day = 86400;

static int64_t Now() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }

void EvolveData::Init(std::shared_ptr<Pet> pet, int target, float duration) {
	EvolvingPet = std::move(pet);
	EvolveTarget = target;
	EvolutionDuration = duration;
	EvolutionTime = float(Now());
}

bool EvolveData::IsEvolveFinished() const {
	// The start is in seconds and the duration in days: 2 days begun at 1000 end after 173800.
	return EvolutionTime == 0 || EvolutionTime + EvolutionDuration * Day < float(Now());
}

float EvolveData::m_EvolutionProgress() const {
	return EvolutionDuration > 0 ? (float(Now()) - EvolutionTime) / (EvolutionDuration * Day) : 1;
}

std::string EvolveData::EvolveCountdown() const {
	double left = double(EvolutionTime) + double(EvolutionDuration) * Day - double(Now());
	if (!(left > 0)) return "00:00:00";
	// With 129600 seconds left, this shows 1 day and 12:00.
	auto seconds = WholeMinutes(left);
	return AsText(seconds / Day) + Word(Words::DaysUnit) + TimeFormat::SetDoubleDigit(seconds % Day / Hour) + ":" +
	       TimeFormat::SetDoubleDigit(seconds % Hour / Minute);
}

static std::shared_ptr<Pet> Evolved(std::shared_ptr<Pet> pet, const CSV::pet_evolve &row) {
	if (row.extend_awakening() != 0) {
		// Must come before the ID changes, since it relies on the old species.
		AwakenPlans::Remember(*pet); // with companions of the species that it was
		pet->ID = row.id();
		if (row.extend_level() == 0) pet->StarStrengthenLV = 0;
		if (auto *kind = CSV::pet_def::Find(pet->ID)) pet->StarLv = std::max(pet->StarLv, kind->star_level());
		return pet;
	}
	// Without the inherited awakening a new pet is made, and only the level may carry over. If
	// none can be made, the old pet is returned.
	auto made = PetData::CreatAddAttributePet(row.pet_add_id());
	if (made && row.extend_level() != 0) made->StarStrengthenLV = pet->StarStrengthenLV;
	return made ? made : pet;
}

std::shared_ptr<Pet> EvolveData::Evovle() {
	// Empties the field as it reads it, so a second call finds nothing and returns null.
	auto pet = std::exchange(EvolvingPet, nullptr);
	if (!pet) return nullptr;
	if (auto *row = CSV::pet_evolve::Get(EvolveTarget)) pet = Evolved(pet, *row);
	PetData::TakeIn(pet);
	return pet;
}
