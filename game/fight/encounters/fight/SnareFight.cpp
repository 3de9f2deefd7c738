#include "game/fight/encounters/fight/SnareFight.h"

#include "game/app/NotYet.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "tables/pet_catch_def.h"
#include "tables/pet_def.h"

static std::shared_ptr<Snares> TappedSnare() {
	SnaresSystem &snares = *PlayerData::Me->snaresSystem;
	auto *snare = snares.PlaceSnaresDic.Find(AsText(snares.NowClickTrapID));
	return snare ? *snare : nullptr;
}

static void OfferConsolation(int snareID) {
	auto *row = CSV::pet_catch_def::Get(snareID);
	if (!row) return;
	NotYet(); // AdDropPanel::Init with the row's fail_drop_type, _id and _quantity, title 3389 and text 3373
}

const CSV::pet_def *SnareFight::GuardedPet(int monsterID) {
	auto snare = TappedSnare();
	auto *pet = snare && !snare->PetList.empty() ? CSV::pet_def::Get(snare->PetList[0]->ID) : nullptr;
	return pet && pet->extra_challenge_id() == monsterID ? pet : nullptr;
}

void SnareFight::End(int monsterID, bool isLost) {
	if (!GuardedPet(monsterID)) return;
	int snareID = TappedSnare()->ID;
	SnaresSystem &snares = *PlayerData::Me->snaresSystem;
	snares.PlaceSnaresDic.Erase(AsText(std::exchange(snares.NowClickTrapID, 0)));
	LoadPanel::ClosePanel("SnaresBossPanel");
	if (isLost) OfferConsolation(snareID);
}
