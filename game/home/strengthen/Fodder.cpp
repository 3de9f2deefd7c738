#include "game/home/strengthen/Fodder.h"

#include "engine/base/Texts.h"
#include "game/home/strengthen/Strengthening.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/pets/PetLeaving.h"
#include "game/save/PlayerData.h"
#include "game/units/Pet.h"
#include "tables/pet_def.h"

#include <algorithm>

static std::vector<Fodder> Pieces(int id) {
	std::vector<Fodder> pieces;
	for (int place = 0; const auto &piece : PlayerData::GetbackpackInfo()->PropList) {
		if (piece->Type == PropType::Equipment && piece->ID == id)
			pieces.push_back({place, piece->Durable, [piece] { return BackpackModule::DeleteProp(piece, 1) > 0; }});
		place++;
	}
	return pieces;
}

static std::vector<Fodder> Pets(int id) {
	auto *species = CSV::pet_def::Get(id);
	float appetite = species ? float(species->food_load()) : 0;
	std::vector<Fodder> pets;
	for (int place = 0; const auto &pet : PlayerData::GetPetHouse()) {
		int percent = appetite > 0 ? Truncate(float(pet->FoodValue) / appetite * 100) : 0;
		if (pet->ID == id && !pet->IsLock) pets.push_back({place, percent, [pet] { return PetLeaving::Leave(pet); }});
		place++;
	}
	return pets;
}

std::vector<Fodder> Fodder::For(const Strengthening &line) {
	auto asked = line.Fodder();
	if (!asked) return {};
	std::vector<Fodder> all = asked->type == PropType::Pet ? Pets(asked->id) : Pieces(asked->id);
	std::ranges::stable_sort(all, {}, &Fodder::worth);
	return all;
}

void Fodder::Feed(Strengthening &line, const std::vector<Fodder> &chosen) {
	for (const Fodder &fodder : chosen)
		if (line.IsHungry() && fodder.take()) line.Feed(1);
}
