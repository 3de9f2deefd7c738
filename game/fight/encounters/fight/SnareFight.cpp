#include "game/fight/encounters/fight/SnareFight.h"

#include "game/pets/snares/SnareResults.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "tables/pet_def.h"

static std::shared_ptr<Snares> TappedSnare() {
	SnaresSystem &snares = *PlayerData::Me->snaresSystem;
	auto *snare = snares.PlaceSnaresDic.Find(AsText(snares.NowClickTrapID));
	return snare ? *snare : nullptr;
}

const CSV::pet_def *SnareFight::GuardedPet(int monsterID) {
	auto snare = TappedSnare();
	auto *pet = snare && !snare->PetList.empty() ? CSV::pet_def::Get(snare->PetList[0]->ID) : nullptr;
	return pet && pet->extra_challenge_id() == monsterID ? pet : nullptr;
}

void SnareFight::End(int monsterID, bool isLost) {
	if (!GuardedPet(monsterID)) return;
	std::shared_ptr<Snares> snare = TappedSnare();
	SnareResults::DismissBoss();
	LoadPanel::ClosePanel("SnaresBossPanel");
	if (isLost) SnareResults::OfferFailDrops(*snare);
}
