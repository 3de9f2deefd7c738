/*
 * Times the reading of attributes for a richly equipped hero and for two hundred pets. Each
 * benchmark builds a household, which loads the tables and fills the player's data from them, and
 * then repeats a pass that sums the attributes. Two benchmarks leave everything as it is between
 * passes; the other two change a level before each pass, so the pairs show what a change costs.
 */
#include "benches/Bench.h"
#include "engine/Engine.h"
#include "engine/base/Texts.h"
#include "game/app/MainApp.h"
#include "game/config/CSVManager.h"
#include "game/items/PropInfo.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/DebrisCollectModule.h"
#include "game/modes/forever_equipment/DebrisCollectSystem.h"
#include "game/modes/forever_equipment/pieces/PieceBag.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/addition_attribute_equipment_def.h"
#include "tables/artifact_def.h"
#include "tables/artifact_show_def.h"
#include "tables/debris_collection_attribute_def.h"
#include "tables/equipment_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/pet_def.h"

namespace {

/// A hero who wears and owns what a player of some weeks has, and two hundred grown pets.
struct Household {
	HeroInfo *hero;
	std::vector<std::shared_ptr<Pet>> pets;

	Household() {
		// The loops below and the making of hero and pets draw on the tables, so these come first.
		CSVManager::LoadAll("tab");
		EquipManager::Me().SetIsCheck(true);
		Hero::CreateHero(0, 1, "Ann");
		hero = PlayerData::GetHero();
		// Place 0 takes type 1, place 6 type 7. Each matching row overwrites the one before, so
		// the last of its type in the table stays on.
		for (int place = 0; place < 7; place++)
			for (const auto &piece : CSV::equipment_def::ms_table)
				if (piece.equip_type() == place + 1) HeroInfo::EquipArray()[place] = {.ID = piece.id(), .Durable = 50};
		auto &account = FileSaveData::Me->GProperty;
		account.TalentList = account.SkinList = account.HeadframeList = account.HomeSkinList = {1, 2, 3, 4, 5, 6};
		hero->StrengthenLv = 30;
		WearLastingGear();
		const auto &kinds = CSV::pet_def::ms_table;
		// The kinds repeat once the table is through, and the levels run from 0 to 99 twice: pets
		// 5 and 105 both get 5.
		for (int i = 0; i < 200; i++) {
			auto pet = PetData::CreatPet(kinds.begin()[i % kinds.size()].id());
			pet->StarStrengthenLV = i % 100;
			pets.push_back(pet);
		}
	}
	// This runs before the members are destroyed, so the pets are still held while the engine
	// ends.
	~Household() { Engine::End(); }

	/// Every artifact at its best and on show, every fragment in its album, both totems full.
	static void WearLastingGear() {
		for (const auto &row : CSV::artifact_def::ms_table)
			PlayerData::Me->artifactBag->ArtifactDic[AsText(row.id())] =
			    std::make_shared<ArtifactInfo>(ArtifactInfo{.ID = row.id(),
			                                                .Lv = row.strengthen_lv_max(),
			                                                .type = row.type(),
			                                                .AdvanceLv = row.strengthen_grade_max(),
			                                                .Num = 1});
		for (const auto &box : CSV::artifact_show_def::ms_table)
			PlayerData::Me->ArtifactShowDic[AsText(box.id())] = box.artifact_id();
		for (const auto &row : CSV::debris_collection_attribute_def::ms_table) {
			Counts &places = DebrisCollectModule::Of(row.corresponding_collection_id()).CollectProgressDic;
			// The key is the size before the insertion: in an empty album the first fragment gets
			// 0, the next 1.
			places[AsText(int(places.size()))] = row.id();
		}
		// Counts only the pieces put on; once it reaches PieceBag::Places, the remaining rows are
		// passed over.
		int place = 0;
		for (const auto &row : CSV::forever_equipment_def::ms_table)
			if (place < PieceBag::Places)
				PieceBag::Wear(*PieceBag::AddForeverEquip(PieceBag::CreatForeverEquip(row.id(), 5, 50, 5)), place++);
		auto &weapons = *Entry::ArcaneWeaponWarehouse::Instance;
		for (const auto &row : CSV::addition_attribute_equipment_def::ms_table) {
			auto weapon = Entry::ArcaneWeapon::Make(row.id());
			weapons.AddWeapon(weapon);
			// Every weapon is owned, but of each type only as many are worn as there are places.
			if (weapons.GetWearedCount(row.type()) < weapons.Places) weapons.Wear(*weapon);
		}
	}

	// The sum gives the caller one value that depends on all 36 reads.
	float HeroPass() const {
		float sum = 0;
		for (int id = 1; id <= 36; id++) sum += Hero::GetHeroAttrib(id);
		return sum;
	}
	// With 200 pets and 37 attributes this makes 7,400 reads a pass.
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
	// A reference, so that the new level lands in the hero's own equipment and not in a copy.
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
		// Level 99 goes back to 0, so each pass finds every pet at another level than the last
		// did. This loop is timed along with the reads.
		for (const auto &pet : all.pets) pet->StarStrengthenLV = (pet->StarStrengthenLV + 1) % 100;
		benchmark::DoNotOptimize(all.PetsPass());
	}
}
BENCHMARK(PetsAfterAChange)->Unit(benchmark::kMicrosecond);
