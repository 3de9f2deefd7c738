/*
 * Builds pets from rows of the species table and turns their numbers into colours, words and
 * skills. CreatPet and CreatAddAttributePet both start from Newborn and then set the growth, while
 * CreatIdenticalPet goes by way of the saved form. Nothing here puts a pet into the house; that is
 * left to the caller. An unknown species gives null, an empty text or list, -1 or false, so
 * callers have to check.
 */
#include "game/pets/PetKinds.h"

#include "engine/base/Json.h"
#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/units/PetData.h"
#include "tables/pet_add_attribute.h"
#include "tables/pet_def.h"
#include "tables/race_def.h"

#include <algorithm>

// Starts with full health and food. Growth is left to the caller, as its source differs.
static std::shared_ptr<Pet> Newborn(const CSV::pet_def &kind) {
	auto pet = std::make_shared<Pet>();
	pet->ID = kind.id();
	pet->Hp = pet->MaxHp = kind.hp();
	pet->FoodValue = kind.food_load();
	pet->StarLv = kind.star_level();
	return pet;
}

std::shared_ptr<Pet> PetKinds::CreatPet(int PetID) {
	auto *kind = CSV::pet_def::Find(PetID);
	if (!kind) {
		Log::Error("宠物数据出错，无法生成宠物");
		return nullptr;
	}
	auto pet = Newborn(*kind);
	pet->StarGrowVauleString = AsText(kind->grow_value());
	return pet;
}

std::shared_ptr<Pet> PetKinds::CreatAddAttributePet(int ID) {
	auto *grown = CSV::pet_add_attribute::Find(ID);
	auto *kind = grown ? CSV::pet_def::Find(grown->pet_id()) : nullptr;
	if (!kind) {
		Log::Error("附加宠物数据出错，无法生成宠物");
		return nullptr;
	}
	auto pet = Newborn(*kind);
	pet->StarGrowVauleString = AsText(grown->add_growth());
	pet->awakenLv = grown->add_awake();
	pet->StarStrengthenLV = grown->add_level();
	// Both counts are worked out from the level just set; a change to the level alone would leave
	// them behind.
	pet->BreakthroughTimes = PetData::GetPetBreakthroughTimesBuyLv(grown->add_level());
	pet->StarStrengthenTimes = PetData::GetZeroLvStrengthenToTargetLvNeedTimes(grown->add_level());
	return pet;
}

std::shared_ptr<Pet> PetKinds::CreatIdenticalPet(const Pet &pet) {
	auto twin = std::make_shared<Pet>();
	// Writing and reading back builds every member anew, where a plain copy could share the
	// dictionaries. Only what a save holds comes across.
	ReadSaved(*twin, Json::Parse(SavedText(pet)).value());
	twin->IsLock = false;
	return twin;
}

Color PetKinds::GetPetColor(int awakenLv) {
	constexpr Color colors[] = {lv1Color, lv2Color, lv3Color, lv4Color, lv5Color, lv6Color};
	// Awakening counts from 0 and the colours from 1, so level 2 gets lv3Color; anything above 5
	// keeps the last.
	return colors[std::clamp(awakenLv, 0, 5)];
}

std::string PetKinds::GetPetTypeString(int PetType) {
	constexpr int words[] = {1389, 766, 1762, 765};
	return PetType >= 0 && PetType <= 3 ? DescFormat::GetWorldStockDesc(words[PetType]) : "";
}

std::string PetKinds::GetPetTypeDesc(int PetID) {
	// Starts at type 1, unlike the list in GetPetTypeString, which starts at 0. Type 2 also has
	// another word here: 767 instead of 1762.
	constexpr int words[] = {766, 767, 765};
	auto *kind = CSV::pet_def::Get(PetID);
	return kind && kind->type() >= 1 && kind->type() <= 3 ? DescFormat::GetWorldStockDesc(words[kind->type() - 1]) : "";
}

std::string PetKinds::GetAIDesc(int AIType) {
	constexpr int words[] = {1738, 1739, 2227, 2235, 2236};
	return DescFormat::GetWorldStockDesc(AIType >= 1 && AIType <= 5 ? words[AIType - 1] : Words::None);
}

int PetKinds::GetPetRaceID(int petID) {
	auto *kind = CSV::pet_def::Find(petID);
	return kind ? kind->pet_type() : -1;
}

std::string PetKinds::GetPetRaceName(int petID) {
	auto *race = CSV::race_def::Find(GetPetRaceID(petID));
	return race ? DescFormat::GetDesc(race->race_name()) : "";
}

std::vector<int> PetKinds::GetPetSkillSetID(int petID) {
	auto *kind = CSV::pet_def::Find(petID);
	if (!kind) return {};
	if (PetIsHaveSpecies(petID, 1)) return {112, kind->group_skill_set()};
	return {kind->group_skill_set()};
}

bool PetKinds::PetIsHaveSpecies(int petID, int type) {
	auto *kind = CSV::pet_def::Find(petID);
	return kind && Util::ArrayContain(kind->species(), type);
}
