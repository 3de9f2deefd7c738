#include "game/pets/lineups/PetOutings.h"

#include "engine/base/Texts.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

#include <algorithm>

using enum PetProjectionType;

static constexpr int Places = 5;

namespace {

/// The two kinds of outings: the line-up, and the record and number that say in which place a pet travels.
struct Outing {
	PetProjectionType type;
	PetStateData Pet::*place;
	int state;

	bool Has(const Pet &pet) const {
		return pet.ID > 0 && (pet.*place).StateType == state && pet.ProjectionDataDic->Contains(KeyOf(type));
	}
	bool Has(const Pet &pet, int index) const { return Has(pet) && (pet.*place).SlotIndex == index; }

	/// Fills the places with the pets that hold them; the later one where two do.
	void Fill(Records<Pet> &list) const {
		list.clear();
		for (int i = 0; i < Places; i++) list.push_back(std::make_shared<Pet>());
		for (const auto &pet : PlayerData::GetPetHouse()) {
			size_t at = size_t((pet.get()->*place).SlotIndex);
			if (!Has(*pet) || at >= list.size()) continue;
			auto unit = PetData::UnitAt(pet->ProjectionDataDic[KeyOf(type)], *pet, PetData::HpLeft(*pet, type));
			if (unit) list[at] = unit;
		}
	}
	void TakeDown(int index) const {
		for (const auto &pet : PlayerData::GetPetHouse()) {
			if (!Has(*pet, index)) continue;
			*pet.*place = {};
			PetData::TakeDown(*pet, type);
		}
	}
};

}

static constexpr Outing Out{外出布阵, &Pet::petStateData, 1}, NewMap{新副本, &Pet::petStateData2, 2};

/// Calls for each place of the outing and each pet of the pet house that travels there.
template<class Do> static void ForTravellers(Do &&act) {
	const auto &list = GameInfoData::Me->goOutConfigurationData->PetList;
	for (size_t i = 0; i < list.size(); i++)
		for (const auto &pet : PlayerData::GetPetHouse())
			if (Out.Has(*pet, int(i))) act(*list[i], *pet);
}

void PetOutings::OutPetUp() { Out.Fill(GameInfoData::Me->goOutConfigurationData->PetList); }

void PetOutings::OutPetDown(int index) { Out.TakeDown(index); }

void PetOutings::UpdateOutProjectionHpData() {
	ForTravellers([](const Pet &unit, Pet &pet) {
		if (unit.ID > 0) pet.ProjectionHpDataDic[KeyOf(外出布阵)] = AsText(PetData::PartOfHp(unit));
	});
}

void PetOutings::ResetOutProjectionHpData() {
	// Also those that left the others on the way
	for (const auto &pet : PlayerData::GetPetHouse())
		if (std::string *left = pet->ProjectionHpDataDic->Find(KeyOf(外出布阵))) *left = "1";
}

void PetOutings::NewMapPetUp() {
	OutMapSystem &maps = *OutMapSystem::Instance;
	if (maps.playerData.MapID == 100000) NewMap.Fill(maps.outBackpack.petList);
}

/// Whoever followed the hero on an exploration map follows him no more.
static void EndFollowing() { PetData::PetAllDownByType(新副本出战); }

void PetOutings::NewMapPetDown(int index) {
	NewMap.TakeDown(index);
	EndFollowing();
}

void PetOutings::NewMapPetAllDown() {
	PetData::PetAllDownByType(新副本);
	EndFollowing();
}

std::shared_ptr<Pet> PetOutings::GetOutPetByIndex(int index, ScenarioType scenarioType) {
	bool isNewMap = scenarioType == ScenarioType::新副本;
	if (!isNewMap && scenarioType != ScenarioType::外出场景) return nullptr;
	const Outing &outing = isNewMap ? NewMap : Out;
	const auto &pets = isNewMap ? OutMapSystem::Instance->outBackpack.petList : PlayerData::GetPetHouse();
	auto found = std::ranges::find_if(pets, [&](const auto &pet) { return outing.Has(*pet, index); });
	return found == pets.end() ? nullptr : *found;
}

std::shared_ptr<Pet> PetOutings::GetOutPetByID(int id) {
	for (const auto &pet : PlayerData::GetPetHouse())
		if (pet->ID == id && pet->ProjectionDataDic->Contains(KeyOf(外出布阵))) return pet;
	return nullptr;
}

int PetOutings::GetPetNumCanOut() {
	return int(std::ranges::count_if(PlayerData::GetPetHouse(), [](const auto &pet) {
		if (pet->ProjectionDataDic->Contains(KeyOf(外出布阵))) return true;
		auto *kind = CSV::pet_def::Find(pet->ID);
		return kind && kind->type() != 2;
	}));
}
