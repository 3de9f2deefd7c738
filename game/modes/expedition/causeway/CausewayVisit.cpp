#include "game/modes/expedition/causeway/CausewayVisit.h"

#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/causeway/HexagonMap.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tables/survive_instance_def.h"

/// For a companion whose original has no number either.
static constexpr const char *IsCopy = "0";

void CausewayVisit::Begin(int mapID) {
	End();
	OutMapUtil::LoadMapData(mapID);
	OutMapPlayerData &player = OutMapSystem::Instance->playerData;
	if (auto *map = CSV::survive_instance_def::Get(mapID); map && player.MapID != mapID)
		player.BoxPosition = HexagonMap::BoxText({map->birth_point_x(), map->birth_point_y()});
	player.MapID = mapID;
	player.maxSleepTimes = OutMapUtil::GetSleepLimitTimes();
	player.IsMoving = player.isFighting = false;

	OutBackpack &bag = OutMapSystem::Instance->outBackpack;
	bag.PetIsPort = false;
	bag.petList.clear();
	PetData::OutPetUp();
	for (const auto &pet : GameInfoData::Me->goOutConfigurationData->PetList) {
		auto copy = std::make_shared<Pet>(DeepCopy(*pet));
		if (copy->UnitID.empty()) copy->UnitID = IsCopy;
		bag.petList.push_back(copy);
	}
}

/// Each piece as it is; what is not kept in the backpack goes where it belongs.
static void TakeHome(const std::shared_ptr<PropInfo> &thing) {
	if (thing->ID < 1 || thing->Num < 1) return;
	if (PropModule::PropIsStack(thing->Type, thing->ID) < 0)
		DropModule::AddDropProp(thing->Type, thing->ID, thing->Num, DropPropWay::其他);
	else
		BackpackModule::PutInBackpack(thing);
}

/// The companions were copies. Who has joined him out there has no number yet, and moves in.
static void TakeIn(const std::shared_ptr<Pet> &pet) {
	if (pet->ID < 1 || !pet->UnitID.empty()) return;
	PetData::SetPetUnitID(PlayerData::GetPetHouse(), *pet);
	PetRecords::Me->AddPetData(*pet, DropPropWay::其他);
	PetData::TakeIn(pet);
}

/// What they have lost out there they lack until they are home, as after every other fight of an outing.
static void KeepWounds(const Records<Pet> &copies) {
	if (HeroMoveState::IsHome(PlayerData::GetHero()->MoveState.MapID)) return;
	for (const auto &copy : copies)
		if (auto own = PetData::Original(copy); copy->ID > 0 && own != copy)
			own->ProjectionHpDataDic[KeyOf(PetProjectionType::外出布阵)] = AsText(PetData::PartOfHp(*copy));
}

void CausewayVisit::SendCompanionsHome() {
	for (auto &pet : OutMapSystem::Instance->outBackpack.petList) {
		if (pet->UnitID.empty()) continue;
		pet = std::make_shared<Pet>(); // the place stays, as one that nobody has taken
		pet->UnitID = IsCopy;
	}
}

bool CausewayVisit::HasFinds() {
	return OutMapSystem::Instance->playerData.MapID == Causeway &&
	       !OutMapSystem::Instance->outBackpack.propList.empty();
}

void CausewayVisit::End() {
	int mapID = OutMapSystem::Instance->playerData.MapID;
	const HeroInfo &hero = *PlayerData::GetHero();
	if (mapID != Causeway || hero.MoveState.MapID == mapID) return;
	if (hero.Hp <= 0) return; // it comes home once he is up, and so leaves nothing among the keepsakes
	OutBackpack &bag = OutMapSystem::Instance->outBackpack;
	for (auto *things : {&bag.propList, &bag.offeredPropList})
		for (const auto &thing : std::exchange(*things, {})) TakeHome(thing);
	KeepWounds(bag.petList);
	for (const auto &pet : std::exchange(bag.petList, {})) TakeIn(pet);
	OutMapUtil::StoreMapData(mapID);
	TaskbarModule::UpdateTask();
}
