/*
 * Links a fight to the snare that the player tapped last, found by NowClickTrapID. End and Leave
 * do nothing when there is no matching guard or no open panel, so callers need not check first.
 */
#include "game/fight/encounters/fight/SnareFight.h"

#include "game/pets/snares/SnareResults.h"
#include "game/pets/snares/SnaresBossPanel.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "tables/pet_def.h"

static std::shared_ptr<Snares> TappedSnare() {
	SnaresSystem &snares = *PlayerData::Me->snaresSystem;
	auto *snare = snares.PlaceSnaresDic.Find(AsText(snares.NowClickTrapID));
	return snare ? *snare : nullptr;
}

const CSV::pet_def *SnareFight::GuardedPet(int monsterID) {
	auto snare = TappedSnare();
	auto *pet = snare && !snare->PetList.empty() ? CSV::pet_def::Get(snare->PetList[0]->ID) : nullptr;
	// Only the first pet in the snare counts, and only if its species names this monster as its
	// extra challenge.
	return pet && pet->extra_challenge_id() == monsterID ? pet : nullptr;
}

void SnareFight::End(int monsterID) {
	if (GuardedPet(monsterID)) SnareResults::DismissBoss();
}

void SnareFight::Leave(bool isLost) {
	if (SnaresBossPanel::Me) SnaresBossPanel::Me->WasFought(isLost);
}
