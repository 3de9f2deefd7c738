#include "engine/Engine.h"
#include "game/app/MainApp.h"
#include "game/config/CSVManager.h"
#include "game/items/PropInfo.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/equipment_def.h"
#include "tables/pet_def.h"

#include <benchmark/benchmark.h>

namespace {

/// A hero who wears and owns what a player of some weeks has, and two hundred grown pets.
struct Household {
	HeroInfo *hero;
	std::vector<std::shared_ptr<Pet>> pets;

	Household() {
		CSVManager::LoadAll("tab");
		EquipManager::Me().SetIsCheck(true);
		Hero::CreateHero(0, 1, "Ann");
		hero = PlayerData::GetHero();
		for (int place = 0; place < 7; place++)
			for (const auto &piece : CSV::equipment_def::ms_table)
				if (piece.equip_type() == place + 1) HeroInfo::EquipArray()[place] = {.ID = piece.id(), .Durable = 50};
		auto &account = FileSaveData::Me->GProperty;
		account.TalentList = account.SkinList = account.HeadframeList = account.HomeSkinList = {1, 2, 3, 4, 5, 6};
		hero->StrengthenLv = 30;
		const auto &kinds = CSV::pet_def::ms_table;
		for (int i = 0; i < 200; i++) {
			auto pet = PetData::CreatPet(kinds.begin()[i % kinds.size()].id());
			pet->StarStrengthenLV = i % 100;
			pets.push_back(pet);
		}
	}
	~Household() { Engine::End(); }

	float HeroPass() const {
		float sum = 0;
		for (int id = 1; id <= 36; id++) sum += Hero::GetHeroAttrib(id);
		return sum;
	}
	float PetsPass() const {
		float sum = 0;
		for (const auto &pet : pets)
			for (int id = 1; id <= 37; id++) sum += PetData::GetBaseAttrib(*pet, id, true);
		return sum;
	}
};

} // namespace

static void HeroNothingChanged(benchmark::State &state) {
	Household all;
	for (auto _ : state) benchmark::DoNotOptimize(all.HeroPass());
}
BENCHMARK(HeroNothingChanged)->Unit(benchmark::kMicrosecond);

static void PetsNothingChanged(benchmark::State &state) {
	Household all;
	for (auto _ : state) benchmark::DoNotOptimize(all.PetsPass());
}
BENCHMARK(PetsNothingChanged)->Unit(benchmark::kMicrosecond);

// The same after a change to what is asked for: the hero wears another piece, every pet has grown.

static void HeroAfterAChange(benchmark::State &state) {
	Household all;
	PropInfo &worn = HeroInfo::EquipArray()[0];
	for (auto _ : state) {
		worn.StrengthenLv = (worn.StrengthenLv + 1) % 10;
		benchmark::DoNotOptimize(all.HeroPass());
	}
}
BENCHMARK(HeroAfterAChange)->Unit(benchmark::kMicrosecond);

static void PetsAfterAChange(benchmark::State &state) {
	Household all;
	for (auto _ : state) {
		for (const auto &pet : all.pets) pet->StarStrengthenLV = (pet->StarStrengthenLV + 1) % 100;
		benchmark::DoNotOptimize(all.PetsPass());
	}
}
BENCHMARK(PetsAfterAChange)->Unit(benchmark::kMicrosecond);
