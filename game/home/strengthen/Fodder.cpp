/*
 * Lists what the player could give up for a line's next advance, and feeds what he chose. Each
 * entry carries its own take function, bound to the very piece or pet, so it still hits the right
 * one after places have shifted. For builds the list, and Feed later consumes it.
 */
#include "game/home/strengthen/Fodder.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/home/strengthen/Strengthening.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/PetWorth.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/units/Pet.h"
#include "tables/pet_def.h"

#include <algorithm>

static std::vector<Fodder> Pieces(int id) {
	std::vector<Fodder> pieces;
	for (int place = 0; const auto &piece : PlayerData::GetbackpackInfo()->PropList) {
		if (piece->Type == PropType::Equipment && piece->ID == id)
			pieces.push_back({place, piece->Durable, {}, [piece] { return BackpackModule::DeleteProp(piece, 1) > 0; }});
		// Counts skipped entries too, as place refers to the whole backpack.
		place++;
	}
	std::ranges::stable_sort(pieces, {}, &Fodder::worth);
	return pieces;
}

static std::vector<Fodder> Pets(int id) {
	const Records<Pet> &house = PlayerData::GetPetHouse();
	Records<Pet> pets = house;
	std::erase_if(pets, [=](const auto &pet) { return pet->ID != id || !PetWorth::MayGo(*pet); });
	// Rank decides first; how well fed a pet is only orders those of equal rank.
	std::ranges::stable_sort(pets, {}, [](const auto &pet) { return std::pair(PetWorth::Rank(*pet), pet->FoodValue); });

	auto *species = CSV::pet_def::Get(id);
	float appetite = species ? float(species->food_load()) : 0;
	std::vector<Fodder> fodder;
	for (const auto &pet : pets) {
		int place = int(std::ranges::find(house, pet) - house.begin());
		// 30 eaten of a food load of 120 gives 25; without a known load it is 0.
		int percent = appetite > 0 ? Truncate(float(pet->FoodValue) / appetite * 100) : 0;
		fodder.push_back({place, percent, {}, [pet] { return PetLeaving::Leave(pet); }});
		if (PetWorth::IsRaised(*pet))
			fodder.back().valued =
			    Format("{0} {1}{2}", PetTexts::Name(id), Word(PetWords::LevelIs), pet->StarStrengthenLV);
	}
	return fodder;
}

std::vector<Fodder> Fodder::For(const Strengthening &line) {
	auto asked = line.Fodder();
	if (!asked) return {};
	return asked->type == PropType::Pet ? Pets(asked->id) : Pieces(asked->id);
}

void Fodder::Feed(Strengthening &line, const std::vector<Fodder> &chosen) {
	// The order matters: once the line is full nothing more is taken, and what could not be taken
	// is not counted.
	for (const Fodder &fodder : chosen)
		if (line.IsHungry() && fodder.take()) line.Feed(1);
}
