/*
 * Shows a species first and then lays over it what differs for a companion or a secret. Show and
 * ShowSecret both start with ShowSpecies, which resets colour, level, race and stars, so their own
 * settings must follow that call.
 */
#include "game/pets/widgets/PetPortrait.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/pets/widgets/PetCell.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

COMPONENT_NAME(PetPortrait)

void PetPortrait::ShowSpecies(int petID) {
	auto *species = CSV::pet_def::Get(petID);
	// An unknown species hides the whole portrait; a later call with a known one brings it back.
	node->Show(species);
	if (!species) return;
	auto picture = Find<Image>("Picture");
	picture->sprite = LoadSprite::GetUnitPicture(species->res_id());
	picture->color = {};
	SetName(PetTexts::Name(petID));
	SetText("Level", "");
	ShowRace(At("Race"), petID);
	ShowStars(At("Stars"), species->star_level());
}

void PetPortrait::Show(const Pet &pet) {
	ShowSpecies(pet.ID);
	Find<Image>("Picture")->color = PetData::GetPetColor(pet.awakenLv);
	// A pet at level 12 that can reach 30 at its present awakening reads "12/30".
	SetText("Level", Word(PetWords::LevelIs) +
	                     Format("{0}/{1}", pet.StarStrengthenLV, PetData::GetPetLvUpperLimit(pet, pet.awakenLv)));
	ShowStars(At("Stars"), pet.StarLv);
}

void PetPortrait::ShowSecret(int petID, std::string name) {
	ShowSpecies(petID);
	// Black at full opacity leaves only the outline of the picture. Race and stars are taken away
	// below, as they would tell too much.
	Find<Image>("Picture")->color = {0, 0, 0, 1};
	SetName(std::move(name));
	At("Race")->Show(false);
	ShowStars(At("Stars"), 0);
}
