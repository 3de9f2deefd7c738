/*
 * Repairs a loaded save in place, in three areas: the world and its story, pets and defence
 * buildings, and items. The methods don't call one another; each reads PlayerData or a system
 * built on it, returns early if its case is not given, and writes the mended state back. Two of
 * them keep a flag in the save because the repaired state can't be told from an unrepaired one;
 * the others judge by the state itself.
 */
#include "game/world/entry/SaveCorrections.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/remademap/MapStores.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/save/PlayerData.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/scenes/ScenePassModule.h"
#include "tables/animal_attack_map.h"
#include "tables/equipment_def.h"
#include "tables/forever_equipment_fetters_def.h"
#include "tables/season.h"
#include "tables/weather.h"

#include <algorithm>

// The world and its story

void SaveCorrections::CheckWeatherAndSeason() {
	constexpr int Spring = 51, Sunshine = 55;
	if (!RemakeMap::MapManager::OnMainIsland()) return;
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	// Only numbers that the tables lack are replaced; a valid weather or season is left alone.
	for (int *weather : {&world.WeatherID, &world.NextWeatherID})
		if (!CSV::weather::Find(*weather)) *weather = Sunshine;
	if (!CSV::season::Find(world.SeasonID)) world.SeasonID = Spring;
}

/// The tutorial has grown steps since the first versions.
void SaveCorrections::MoveGuide() {
	if (WorldRecords::Progress().ResetGuideTimes == 1) return;
	// The flag is needed because old and new numbers overlap: step 4 becomes 6, and a second run
	// would make it 8.
	WorldRecords::Progress().ResetGuideTimes = 1;
	int &step = WorldRecords::Progress().GuideID;
	// Only one branch may apply. Step 42 becomes 46, which the first range would carry on to 49 if
	// the tests ran one after another. Steps below 4 and above 48 keep their number.
	if (step >= 44 && step <= 48)
		step = 49;
	else if (step >= 41 && step <= 43)
		step += 4;
	else if (step >= 4 && step <= 40)
		step += 2;
}

void SaveCorrections::ChapterIIReset() {
	bool &isDone = PlayerData::Me->eventHappenTimes->ChapterIIReset;
	if (isDone) return;
	// A reference into the save: once set, chapter progress made after the reset is not wiped at a
	// later entry.
	isDone = true;
	for (int scene : {1010, 1009, 1008, 1007, 1006}) ScenePassModule::EditorClearSceneState(scene);
	for (int task : {11001, 11002, 12001}) TaskbarModule::DeleteSideTask(task);

	ExplorationSchedule &progress = *PlayerData::Me->explorationSchedule;
	progress.jigsawInfo = {};
	progress.codeDoorInfo = {};
	progress.sudokuInfo = {};
	progress.spectrumInfo = {};
	progress.energyDetectoinInfo = {};
	for (bool *flag : {&progress.IsFinishJigsaw,         &progress.IsOpenLockDoor,
	                   &progress.IsOpenCodeDoor,         &progress.IsOpenPurifier,
	                   &progress.IsOpenSudoku,           &progress.IsStartSpectrum,
	                   &progress.IsFinishSpectrum,       &progress.IsFinishSpectrumAnimation,
	                   &progress.IsStartEnergyDetectoin, &progress.IsFinishEnergyDetectoin,
	                   &progress.IsUnLockStrength_1,     &progress.IsUnLockStrength_2,
	                   &progress.IsUnLockStrength_3,     &progress.IsDefeatedByMutants,
	                   &progress.IsFightMutants,         &progress.IsArriveIsland_1,
	                   &progress.IsArriveIsland_2,       &progress.IsActivateStoneDesk_1,
	                   &progress.IsActivateStoneDesk_2,  &progress.IsActivateStoneDesk_3,
	                   &progress.IsHaveTalkWithOldMan})
		*flag = false;
	// Only the bosses numbered from TideCrab to FogBeast can be met anew; other kills stay on
	// record.
	std::erase_if(progress.KillBossID, [](int boss) { return boss >= Bosses::TideCrab && boss <= Bosses::FogBeast; });
	TimeSchedule::Me->NeedSaveFile();
}

void SaveCorrections::SpareFromFogShape() {
	ExplorationSchedule &progress = *PlayerData::Me->explorationSchedule;
	// Applies to a hero who is down after the fight has begun but before the defeat was recorded.
	if (!progress.IsFightMutants || progress.IsDefeatedByMutants || PlayerData::GetHero()->Hp > 0) return;
	if (PlayerData::GetHero()->MoveState.MapID != MapIds::WorldMap) return;
	// Recording the defeat lets the story go on, and also keeps this from reviving him a second
	// time.
	progress.IsDefeatedByMutants = true;
	PlayerData::GetHero()->Hp = Hero::GetHeroAttrib(Attributes::Hp);
}

void SaveCorrections::ReplaceSoldCrate() {
	constexpr int OpenTheCrate = 3; // a task
	constexpr ItemKind Crate{PropType::Chest, 11007}, Tea{8, 15007};
	const MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	if (task.TaskID != OpenTheCrate || task.TaskState != MainTaskInfo::Runs) return;
	auto owns = [](ItemKind item) {
		return BackpackModule::GetPropNum(item) + Warehouse::WarehouseSystem::Instance->GetPropNum(item.type, item.id) >
		       0;
	};
	// Either item, carried or in the warehouse, is enough for no new crate to be given.
	if (!owns(Crate) && !owns(Tea)) DropModule::AddDropProp(Crate.type, Crate.id, 1, DropPropWay::其他);
}

// Pets and buildings

void SaveCorrections::SendSurplusGuardsHome() {
	int room = 0;
	// The largest limit of all maps counts, so a pet stays on duty if any one map has a place for
	// it.
	for (const auto &map : CSV::animal_attack_map::ms_table) room = std::max(room, PetData::GetHomePetLimit(map.id()));
	if (room < 1) return; // the tables don't say
	for (auto &pet : PlayerData::GetPetHouse())
		if (PetDuty::Serves(*pet, PetProjectionType::家园防守) && --room < 0)
			PetData::TakeDown(*pet, PetProjectionType::家园防守);
}

void SaveCorrections::CheckPetProjectionType() {
	for (auto &pet : PlayerData::GetPetHouse()) {
		// Keys are gathered first, because erasing from the dictionary while walking through it
		// would upset the loop.
		std::vector<std::string> unknown;
		for (auto &[key, place] : *pet->ProjectionDataDic)
			if (!IsLineUp(ToInt(key))) unknown.push_back(key);
		for (auto &key : unknown) {
			pet->ProjectionDataDic->Erase(key);
			// Health is kept under the same key and has to go along with the line-up.
			pet->ProjectionHpDataDic->Erase(key);
		}
	}
}

void SaveCorrections::RecylingAllHomeUnit() {
	// The list is emptied before the first building is handed back, so none can be returned twice.
	for (auto &build : std::exchange(PlayerData::Me->DefenseBuildList, {}))
		if (auto item = PropModule::CreatProp(build->Type, build->ID, 1)) BackpackModule::PutInBackpack(item);
}

// Items

void SaveCorrections::BringGoldHome() {
	OutMapSystem &visits = *OutMapSystem::Instance;
	int gold = 0;
	// Gold is removed from both lists of a bag in any case; counts says only whether it is also
	// paid out.
	auto take = [&gold](OutBackpack &bag, bool counts) {
		for (auto *things : {&bag.propList, &bag.offeredPropList})
			std::erase_if(*things, [&](const auto &thing) {
				if (thing->Type != PropType::Gold) return false;
				// A negative number adds nothing, so it can't lessen the gold from other bags.
				if (counts) gold = NumFormat::Sum(gold, std::max(thing->Num, 0));
				return true;
			});
	};
	take(visits.outBackpack, true);
	for (auto &[id, map] : visits.OutMapDic) {
		auto stored = visits.OutMapDic_Backup.Find(id);
		// The backup and the live bag hold the same gold, so just one is paid. With 500 in the
		// backup and 700 in the live bag of a map whose data is saved, 500 are paid and both are
		// cleared.
		if (stored) take((*stored)->outBackpack, map->IsSaveData);
		take(map->outBackpack, map->IsSaveData && !stored); // the same visit
	}
	if (gold > 0) DropModule::AddDropProp(PropType::Gold, 0, gold, DropPropWay::其他);
}

/// How long a piece can last. What was made while a bond of lasting gear was worn keeps what that gave it.
static int LongestLasting(int equipment) {
	constexpr int Durability = 5; // the kind of effect
	float flat = 0, share = 0;
	for (const auto &bond : CSV::forever_equipment_fetters_def::ms_table) {
		if (ForeverEquipment::BondIsActivate(bond.id())) continue; // counted already
		flat += ForeverEquipment::GetEquipBondAdd(bond.id(), Durability, 0, 0, 0);
		// The last argument picks the share in percent, where 0 picked the flat amount; hence the
		// division by 100.
		share += ForeverEquipment::GetEquipBondAdd(bond.id(), Durability, 0, 0, 1) / 100;
	}
	// With a present limit of 120, a base of 100, a flat 10 and a share of 0.2 the bound is 120 +
	// 30 = 150.
	return PropModule::GetEquipAbrasion(equipment) +
	       Truncate(flat + share * float(PropModule::GetEquipBaseAbrasion(equipment)));
}

void SaveCorrections::SetEquipAbrasion() {
	if (!RemakeMap::MapManager::OnMainIsland())
		return; // equipment has no worth in the remade world, but lasts all the same
	auto bound = [](PropInfo &item) {
		// Only ever lowers the value; worn pieces are not mended by it.
		if (item.Type == PropType::Equipment && CSV::equipment_def::Find(item.ID))
			item.Durable = std::min(item.Durable, LongestLasting(item.ID));
	};
	for (PropInfo &item : HeroInfo::EquipArray()) bound(item);
	for (auto &item : PlayerData::GetbackpackInfo()->PropList) bound(*item);
}

void SaveCorrections::MendGrowingBells() {
	constexpr int Bell = 10075;
	auto &store = Warehouse::WarehouseSystem::Instance;
	// Both counts are read before anything is deleted, as they decide how many bells are made
	// anew. The number 10075 stays, only the type changes, so a later run finds no bells of the
	// old type.
	int carried = BackpackModule::GetPropNum(PropType::Material, Bell),
	    stored = store->GetPropNum(PropType::Material, Bell);
	if (carried > 0) BackpackModule::DeleteProp(PropType::Material, Bell, carried);
	if (stored > 0) store->DeleteProp(PropType::Material, Bell, stored);
	int count = NumFormat::Sum(carried, stored);
	auto bells = count > 0 ? PropModule::CreatProp(PropType::GrowthMaterial, Bell, count) : nullptr;
	if (bells) BackpackModule::PutInBackpack(bells);
}

void SaveCorrections::MergeProp() {
	constexpr int64_t MaxCount = 2'100'000'000;
	constexpr int OnceApart[] = {PropType::Curiosity, PropType::HandymanEquipment};
	auto &items = PlayerData::GetbackpackInfo()->PropList;
	for (size_t i = 0; i < items.size(); i++) {
		PropInfo &item = *items[i];
		if (!Util::ArrayContain(OnceApart, item.Type) || PropModule::PropIsStack(item.Type, item.ID) != 1) continue;
		// Summed in 64 bits, since two large stacks can exceed an int: 1.5 billion twice is 3
		// billion, which is then cut to MaxCount.
		int64_t count = 0;
		for (size_t j = i; j < items.size(); j++)
			if (items[j]->Type == item.Type && items[j]->ID == item.ID) count += items[j]->Num;
		item.Num = int(std::min(count, MaxCount));
		// Erases only behind i, so the first stack keeps its place and takes the whole count, and
		// the loop can go on with the next index.
		items.erase(std::remove_if(items.begin() + long(i) + 1, items.end(),
		                           [&](auto &other) { return other->Type == item.Type && other->ID == item.ID; }),
		            items.end());
	}
}
