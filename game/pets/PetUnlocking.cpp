/*
 * Decides from the player's progress whether the conditions for a pet or another thing are met.
 * IsOpen answers a single condition by its type, and PetIsOpen asks for all conditions of a
 * species. They call each other, because one species can depend on another, and hand down a chain
 * of the species being asked about to notice circles. Nothing is stored, so each call reads the
 * progress afresh.
 */
#include "game/pets/PetUnlocking.h"

#include "game/app/Util.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/pet_def.h"

namespace {

/// The pet that is being looked at. Pets can wait for other pets, from which the question then came.
struct Question {
	int petID;
	// Null for the first question. It points into the stack of the calling function, so a question
	// must not be kept.
	const Question *above;
};

}

static bool IsOpen(int type, float para1, float para2, const Question *above);

static bool PetIsOpen(int petID, const Question *above) {
	// If 5 waits for 7 and 7 for 5, the chain meets 5 again and the answer is no. Without this the
	// calls would never end.
	for (auto *question = above; question; question = question->above)
		if (question->petID == petID) return false; // they wait for each other
	auto *kind = CSV::pet_def::Find(petID);
	if (!kind) return false;
	Question now{petID, above};
	// The three lists are read in step, so each condition needs both parameters in the table. A
	// species without conditions is open.
	for (int i = 0; i < kind->unlock_type().size(); i++)
		if (!IsOpen(kind->unlock_type()[i], float(kind->unlock_para1()[i]), float(kind->unlock_para2()[i]), &now))
			return false;
	return true;
}

static bool IsOpen(int type, float para1, float para2, const Question *above) {
	PlayerData &player = *PlayerData::Me;
	const ExplorationSchedule &progress = *player.explorationSchedule;
	int id = int(para1);
	switch (type) {
	case -1:
		return true;
	case 1:
		return float(progress.PetHouseLv) >= para1;
	case 2:
		return Util::ArrayContain(progress.HadSnaresList, id);
	case 3:
		return PetIsOpen(id, above);
	case 5:
		return PurchaseDropModule::GetBuyNum(id, int(para2)) > 0;
	case 7:
		return float(player.mainTaskInfo->TaskID) >= para1;
	case 8:
		return Util::ArrayContain(progress.PassEventID, id);
	case 9:
		return Util::ArrayContain(progress.PassSceneID, id);
	case 10:
		return Util::ArrayContain(player.eventHappenTimes->PlotPlayed, id);
	case 11: {
		auto widget = MapInfoModule::FindMapWidgetNature(id);
		return widget && widget->IsUse();
	}
	case 12: return MonthCardManager::Runs();
	case 13:
		return float(PlayerData::GetWorldInfo()->Day()) >= para1;
	case 14:
		return float(player.monsterCryptInfo->Lv) >= para1;
	case 15:
		return Util::ArrayContain(player.homeInvasion->PassLvList, id);
	case 16: {
		const NewFightTowerSystem &tower = GameInfoData::Me->newFightTypeSystem->towerSystem;
		auto chapter = float(tower.NowChapter);
		// With 3 and 5 asked, chapter 3 at level 5 is enough, and so is chapter 4 at any level;
		// chapter 3 at level 4 is not.
		return chapter > para1 || (chapter == para1 && float(tower.Lv) >= para2);
	}
	default:
		// A type not handled above counts as unmet and keeps its species closed.
		return false;
	}
}

bool PetUnlocking::UnLockConditionIsFinish(int type, float para1, float para2, float para3) {
	return IsOpen(type, para1, para2, nullptr);
}

bool PetUnlocking::IsSpeciesOpen(const CSV::pet_def &species) { return PetIsOpen(species.id(), nullptr); }

bool PetUnlocking::IsSecret(const CSV::pet_def &species) {
	const std::vector<int> &met = PlayerData::Me->explorationSchedule->HadPetList;
	// Going through the conditions comes last, as it may lead through other species.
	return species.is_unknow() == 1 && !Util::ArrayContain(met, species.id()) && !IsSpeciesOpen(species);
}
