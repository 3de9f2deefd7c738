/*
 * Overwrites the name, gold and pets of the running game with large values, and the name in the
 * service's store as well. A game must have begun before, since its hero is changed in place.
 */
#include "tests/game/ui/Veteran.h"

#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "service/Service.h"
#include "service/players/Players.h"
#include "tables/pet_def.h"

void BecomeVeteran() {
	constexpr int English = 2, Level = 90, Awakening = 4;
	HeroInfo &hero = *PlayerData::GetHero();
	hero.nickName = FileSaveData::Me->GSystem.language == English ? "Wilhelmina Wells" : "潮水退去之后还站在原地看灯塔的人";
	hero.Gold = 7654321;
	// The old pets go first, so that the house holds just one of each species taken below.
	PlayerData::GetPetHouse().clear();
	for (auto &species : CSV::pet_def::ms_table) {
		if (species.type() != 1 && species.type() != 3) continue;
		auto pet = PetData::CreatPet(species.id());
		pet->StarStrengthenLV = Level;
		pet->awakenLv = Awakening;
		PlayerData::GetPetHouse().push_back(pet);
	}
	// The service keeps a nickname of its own, which must agree with the hero's.
	Service::Change([&](Service::State &state) {
		state.store.Run("UPDATE players SET nickname = ? WHERE id = ?", {hero.nickName, Service::Players::Last(state)});
	});
}
