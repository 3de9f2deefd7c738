/*
 * Works out what a pet eats and how much of it, and turns items of the backpack into food value.
 * Fodder and capacity come from the species' row; Feed pays for many pieces at once, while FeedOne
 * asks Refusal first and then uses up a single piece.
 */
#include "game/pets/growth/PetFeeding.h"

#include "game/app/Log.h"
#include "game/items/BackpackModule.h"
#include "game/items/costs/Costs.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/ui/Toast.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

#include <cmath>

enum : int { IsFull = 351, NoFeedLeft = 12282 }; // texts
static constexpr int MostFeedings = 100;

/// 0, and a line in the log, for a species that cannot eat.
static int Capacity(const Pet &pet) {
	auto *species = CSV::pet_def::Get(pet.ID);
	if (species && species->food_load() < 1) Log::Error("pet_def {0} has no food_load", pet.ID);
	return species ? species->food_load() : 0;
}

ItemKind PetFeeding::Fodder(const Pet &pet) {
	auto *species = CSV::pet_def::Find(pet.ID);
	return {PropType::Material, species ? species->feed_item() : 0};
}

int PetFeeding::FodderAtHand(const Pet &pet) { return BackpackModule::GetPropNum(Fodder(pet)); }

int PetFeeding::Refusal(const Pet &pet) {
	if (pet.FoodValue >= Capacity(pet)) return IsFull;
	return FodderAtHand(pet) < 1 ? NoFeedLeft : 0;
}

// The smallest of stock, feedings left and room. Room is rounded up, so a last piece that fits in
// part still counts: 25 missing at 10 a piece gives 2.5, hence 3.
int PetFeeding::MostPieces(const Pet &pet) {
	float room = std::ceil((float(Capacity(pet)) - float(pet.FoodValue)) / float(PetData::GetFeedUnitNum()));
	return std::min({FodderAtHand(pet), Truncate(double(MostFeedings) - pet.FeedTimes), Truncate(room)});
}

bool PetFeeding::Feed(Pet &pet, int pieces) {
	int capacity = Capacity(pet);
	auto [type, id] = Fodder(pet);
	if (pieces < 1 || capacity < 1 || !Costs{{type, id, pieces}}.Pay()) return false;
	// With 90 of 100 and two pieces of 20 the sum is 130, cut to 100.
	int fed = int(std::min<int64_t>(pet.FoodValue + int64_t(pieces) * PetData::GetFeedUnitNum(), capacity));
	PetData::Change(pet, [=](Pet &each) { each.FoodValue = fed; });
	return true;
}

bool PetFeeding::FeedOne(Pet &pet) {
	int refusal = Refusal(pet);
	Toast(refusal ? refusal : PetWords::HasEaten);
	if (refusal) return false;
	// Refusal has already made sure that a piece is there to be deleted below.
	PetData::Change(pet, PetData::FeedPet);
	auto [type, id] = Fodder(pet);
	BackpackModule::DeleteProp(type, id, 1);
	return true;
}
