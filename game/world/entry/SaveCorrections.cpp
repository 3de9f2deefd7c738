#include "game/world/entry/SaveCorrections.h"

#include "engine/base/Texts.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/login/news/StartGameRewardPanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/Leaving.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/remademap/MapStores.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/TaskbarNature.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/entry/EntryNotices.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/scenes/ScenePassModule.h"
#include "tables/achievement_role_function.h"
#include "tables/animal_attack_map.h"
#include "tables/equipment_def.h"
#include "tables/role_def.h"
#include "tables/season.h"
#include "tables/weather.h"

#include <algorithm>

Global<Json> SaveCorrections::currency;

static bool InNormalWorld() { return RemakeMap::MapManager::GetMapType() == RemakeMap::MapType::主线地图; }

void SaveCorrections::ReadCurrency() {
	struct {
		int number, item;
	} balances[] = {{101, 16002}, {102, 16004}, {105, 16006}, {100000, 16014}};
	for (auto &[key, value] : currency->Members())
		for (auto [number, item] : balances)
			if (auto count = ReadInt(value.AsText()); count && ReadInt(key) == number)
				BackpackModule::ResetPropNum(PropType::Token, item, *count);
	currency = Json();
}

// The world

void SaveCorrections::CheckWeatherAndSeason() {
	constexpr int Spring = 51, Sunshine = 55;
	if (!InNormalWorld()) return;
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	for (int *weather : {&world.WeatherID, &world.NextWeatherID})
		if (!CSV::weather::Find(*weather)) *weather = Sunshine;
	if (!CSV::season::Find(world.SeasonID)) world.SeasonID = Spring;
}

void SaveCorrections::UpdateNewMapData() {
	constexpr int WorldMap = 100, Home = 1000;
	constexpr int SnowFell = 8900; ///< a text
	auto &maps = OutMapSystem::Instance->OutMapDic;
	HeroInfo &hero = *PlayerData::GetHero();
	if (hero.MoveState.OnSurvivalMap()) {
		auto *map = maps.Find(AsText(hero.MoveState.MapID));
		if (!map) {
			hero.MoveState.MapID = WorldMap;
		} else if ((*map)->MapID == MapIds::WinterMap && TimeFormat::DaysSince((*map)->intoMapRealTime)) {
			TalkingDataMoudle::GameMonitorByKeyValuePair("凛冬将至", "副本过期",
			                                             AsText(OutMapSystem::Instance->playerData.MapID));
			NewMap_2::Leaving::NewMapFinish();
			hero.MoveState.MapID = WorldMap;
			EntryNotices::Tell(DescFormat::GetWorldStockDesc(SnowFell));
		}
	}
	if (!hero.MoveState.OnSurvivalMap() && hero.MoveState.MapID != Home) hero.heroState.IsSleep = false;
}

void SaveCorrections::BringGoldHome() {
	OutMapSystem &visits = *OutMapSystem::Instance;
	int gold = 0;
	auto take = [&gold](OutBackpack &bag, bool counts) {
		for (auto *things : {&bag.propList, &bag.offeredPropList})
			std::erase_if(*things, [&](const auto &thing) {
				if (thing->Type != PropType::Gold) return false;
				if (counts) gold = NumFormat::Sum(gold, std::max(thing->Num, 0));
				return true;
			});
	};
	take(visits.outBackpack, true);
	for (auto &[id, map] : visits.OutMapDic) {
		auto stored = visits.OutMapDic_Backup.Find(id);
		if (stored) take((*stored)->outBackpack, map->IsSaveData);
		take(map->outBackpack, map->IsSaveData && !stored); // the same visit
	}
	if (gold > 0) DropModule::AddDropProp(PropType::Gold, 0, gold, DropPropWay::其他);
}

void SaveCorrections::InitAduio() {
	if (!AudioPanel::Me) return;
	AudioPanel::Me->SetBGAudio("BG");
	AudioPanel::Me->SetWeatherAudio(PlayerData::GetWorldInfo()->WeatherID);
	AudioPanel::Me->InitWeatherSound();
}

void SaveCorrections::ChapterIIReset() {
	bool &isDone = PlayerData::Me->eventHappenTimes->ChapterIIReset;
	if (isDone) return;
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
	std::erase_if(progress.KillBossID, [](int boss) { return boss >= Bosses::TideCrab && boss <= Bosses::FogBeast; });
	TimeSchedule::Me->NeedSaveFile();
}

void SaveCorrections::SpareFromFogShape() {
	ExplorationSchedule &progress = *PlayerData::Me->explorationSchedule;
	if (!progress.IsFightMutants || progress.IsDefeatedByMutants || PlayerData::GetHero()->Hp > 0) return;
	if (PlayerData::GetHero()->MoveState.MapID != MapIds::WorldMap) return;
	progress.IsDefeatedByMutants = true;
	PlayerData::GetHero()->Hp = Hero::GetHeroAttrib(Attributes::Hp);
}

// Tasks

void SaveCorrections::InitTaskDic() {
	for (auto &row : CSV::achievement_role_function::ms_table)
		if (!PlayerData::Me->TaskbarDic.Contains(AsText(row.id())))
			PlayerData::Me->TaskbarDic.Add(AsText(row.id()),
			                               std::make_shared<TaskbarNature>(TaskbarNature{.TaskbarID = row.id()}));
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
	if (!owns(Crate) && !owns(Tea)) DropModule::AddDropProp(Crate.type, Crate.id, 1, DropPropWay::其他);
}

void SaveCorrections::InitSideTask() {
	TaskbarModule::SideTipsTrigger();
	TaskbarModule::OpenOldSideTask();
}

void SaveCorrections::UpdateDayTask() { TaskbarModule::AddUnlockedTasks(*GameInfoData::Me->DayTaskMessage, 1); }
void SaveCorrections::UpdateWeekTask() { TaskbarModule::AddUnlockedTasks(*GameInfoData::Me->WeekTaskMessage, 2); }

void SaveCorrections::RecordLoginGame() {
	EventHappenTimes &times = *PlayerData::Me->eventHappenTimes;
	if (TimeFormat::DaysSince(times.lastLogineDays) == 0) return;
	times.logineDays++;
	times.lastLogineDays = TimeFormat::GetNowDay();
}

void SaveCorrections::UpdateWheelBattle() {
	auto &battle = *WheelBattle::WheelBattle::Instance;
	battle.WeeklyUpdate();
	battle.DayUpdate();
	battle.MonthUpdata();
}

// What the account and the game own

void SaveCorrections::GetStartReward() {
	GameSystem &system = FileSaveData::Me->GSystem;
	if (FileSaveData::Me->Platform != "VIVO" || !system.IsStartFromGameCenter) return;
	if (TimeFormat::DaysSince(system.GetStartRewardTime) == 0) return;
	if (auto panel = Open<StartGameRewardPanel>()) panel->Init(2);
}

void SaveCorrections::ResetRoleList() {
	constexpr int Functions = 2;
	auto &roles = FileSaveData::Me->GProperty.RoleList;
	roles.clear();
	for (auto &role : CSV::role_def::ms_table)
		if (int goods = role.initial_role_pay_id(); goods && PurchaseDropModule::GetBuyNum(Functions, goods) > 0)
			roles.push_back(role.id());
}

void SaveCorrections::InitHamdyMan() {
	constexpr int First = 10001, LastTaskAlone = 31;
	if (PlayerData::Me->mainTaskInfo->TaskID > LastTaskAlone &&
	    !PlayerData::Me->handyManSystem->PlaceHandyman.Contains(AsText(First)))
		DropModule::AddDropProp(PropType::Handyman, First, 1, DropPropWay::其他);
}

void SaveCorrections::RecylingAllHomeUnit() {
	for (auto &build : std::exchange(PlayerData::Me->DefenseBuildList, {}))
		if (auto item = PropModule::CreatProp(build->Type, build->ID, 1)) BackpackModule::PutInBackpack(item);
}

void SaveCorrections::SendSurplusGuardsHome() {
	int room = 0;
	for (const auto &map : CSV::animal_attack_map::ms_table) room = std::max(room, PetData::GetHomePetLimit(map.id()));
	if (room < 1) return; // the tables don't say
	for (auto &pet : PlayerData::GetPetHouse())
		if (PetDuty::Serves(*pet, PetProjectionType::家园防守) && --room < 0)
			PetData::TakeDown(*pet, PetProjectionType::家园防守);
}

void SaveCorrections::CheckPetProjectionType() {
	for (auto &pet : PlayerData::GetPetHouse()) {
		std::vector<std::string> unknown;
		for (auto &[key, place] : *pet->ProjectionDataDic)
			if (!IsLineUp(ToInt(key))) unknown.push_back(key);
		for (auto &key : unknown) {
			pet->ProjectionDataDic->Erase(key);
			pet->ProjectionHpDataDic->Erase(key);
		}
	}
}

void SaveCorrections::SetEquipAbrasion() {
	if (!InNormalWorld()) return; // equipment has no worth in the remade world, but lasts all the same
	auto bound = [](PropInfo &item) {
		if (item.Type == PropType::Equipment && CSV::equipment_def::Find(item.ID))
			item.Durable = std::min(item.Durable, PropModule::GetEquipAbrasion(item.ID));
	};
	for (PropInfo &item : HeroInfo::EquipArray()) bound(item);
	for (auto &item : PlayerData::GetbackpackInfo()->PropList) bound(*item);
}

void SaveCorrections::MendGrowingBells() {
	constexpr int Bell = 10075;
	auto &store = Warehouse::WarehouseSystem::Instance;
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
	auto &items = PlayerData::GetbackpackInfo()->PropList;
	for (size_t i = 0; i < items.size(); i++) {
		PropInfo &item = *items[i];
		if (item.Type != PropType::Curiosity || PropModule::PropIsStack(item.Type, item.ID) != 1) continue;
		int64_t count = 0;
		for (size_t j = i; j < items.size(); j++)
			if (items[j]->Type == item.Type && items[j]->ID == item.ID) count += items[j]->Num;
		item.Num = int(std::min(count, MaxCount));
		items.erase(std::remove_if(items.begin() + long(i) + 1, items.end(),
		                           [&](auto &other) { return other->Type == item.Type && other->ID == item.ID; }),
		            items.end());
	}
}
