#include "game/pets/snares/PetSnares.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/PropModule.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/instance_def.h"
#include "tables/pet_catch_def.h"
#include "tables/pet_def.h"
#include "tables/role_def.h"

#include <algorithm>
#include <map>

SnaresSystem &AllSnares() { return *PlayerData::Me->snaresSystem; }

static bool IsEverywhere(const CSV::pet_catch_def &row) {
	return !row.pet_aim_map_id().empty() && row.pet_aim_map_id()[0] == 0;
}

bool PetSnares::SnaresIsInMap(const CSV::pet_catch_def &pet_Catch_Def, int SceneID) {
	return IsEverywhere(pet_Catch_Def) || Util::ArrayContain(pet_Catch_Def.pet_aim_map_id(), SceneID);
}

/// One of the pets that the snare is made for, if chance wants it; one draw for all of them. 0 for none.
static int DrawTarget(const CSV::pet_catch_def &row, int SceneID) {
	if (!PetData::SnaresIsInMap(row, SceneID)) return 0;
	int draw = Random::Range(1, 10000);
	for (int i = 0; i < row.pet_aim_id().size(); i++) {
		if (row.pet_aim_id()[i] == 0 || draw >= row.pet_aim_rand()[i]) continue;
		if (IsEverywhere(row) || row.pet_aim_map_id()[i] == SceneID) return row.pet_aim_id()[i];
	}
	return 0;
}

/// The number of stars by the rising thresholds; 0 when the draw hits one exactly.
static int DrawStars(CSV::Ints thresholds) {
	int draw = Random::Range(0, 10000);
	for (int i = 0; i < thresholds.size(); i++)
		if (draw < thresholds[i] && (i == 0 || draw > thresholds[i - 1])) return i + 1;
	return 0;
}

/// Whoever lives in the scene and can be caught by now, by stars.
static std::map<int, std::vector<int>> Inhabitants(int SceneID) {
	std::map<int, std::vector<int>> pets;
	if (auto *scene = CSV::instance_def::Find(SceneID)) {
		for (int id : scene->pet_list()) {
			auto *kind = CSV::pet_def::Find(id);
			if (kind && PetData::IsSpeciesOpen(*kind)) pets[kind->star_level()].push_back(id);
		}
	}
	return pets;
}

/// A pet that lives in the scene, with the number of stars drawn or the next best. 0 for none.
static int DrawInhabitant(const CSV::pet_catch_def &row, int SceneID) {
	int stars = DrawStars(row.catch_star_rand());
	auto pets = Inhabitants(SceneID);
	if (pets.empty()) return 0;

	if (stars > pets.rbegin()->first) {
		stars = pets.rbegin()->first;
	} else if (!pets.contains(stars) && row.surely_obtain() == 0) {
		CSV::Ints thresholds = row.catch_star_rand();
		auto isPossible = [&](int k) { return pets.contains(k) && k < thresholds.size() && thresholds[k] != 0; };
		stars = isPossible(1) ? 1 : isPossible(2) ? 2 : isPossible(3) ? 3 : pets.begin()->first;
	}
	auto chosen = pets.find(stars);
	if (stars < 1 || chosen == pets.end()) return 0;
	return chosen->second[Random::Range(0, int(chosen->second.size()))];
}

bool PetSnares::MayCatch(int snareID, int SceneID) {
	auto *row = CSV::pet_catch_def::Find(snareID);
	if (!row) return false;
	bool hasTarget =
	    SnaresIsInMap(*row, SceneID) && std::ranges::any_of(row->pet_aim_rand(), [](int chance) { return chance > 0; });
	return hasTarget || !Inhabitants(SceneID).empty();
}

bool PetSnares::RarestIsLocked(int SceneID) {
	auto *scene = CSV::instance_def::Find(SceneID);
	auto open = Inhabitants(SceneID);
	int most = open.empty() ? 0 : open.rbegin()->first;
	return scene && std::ranges::any_of(scene->pet_list(), [most](int id) {
		       auto *kind = CSV::pet_def::Find(id);
		       return kind && kind->star_level() > most;
	       });
}

int PetSnares::SnaresReaped(Snares &snares) {
	if (snares.SceneID == 0) snares.SceneID = PlayerData::GetHero()->MoveState.StartPlaceID;
	snares.StateID = Snares::Reaped;
	auto *row = CSV::pet_catch_def::Get(snares.ID);
	int id = row ? DrawTarget(*row, snares.SceneID) : 0;
	if (row && id == 0) id = DrawInhabitant(*row, snares.SceneID);
	auto pet = id ? PetData::CreatPet(id) : nullptr;
	if (!pet) {
		TalkingDataMoudle::GameMonitorByKeyValuePair("陷阱", "捕捉失败", "*");
		return 0;
	}
	snares.PetList.push_back(pet);
	TalkingDataMoudle::GameMonitorByKeyValuePair("陷阱", "捕捉成功", AsText(id));
	return id;
}

bool PetSnares::PetIsRun(Snares &snares) {
	if (snares.PetList.empty()) return false;
	int id = snares.PetList[0]->ID;
	auto *row = CSV::pet_catch_def::Get(snares.ID);
	auto *kind = CSV::pet_def::Get(id);
	bool isTarget = row && SnaresIsInMap(*row, snares.SceneID) && Util::ArrayContain(row->pet_aim_id(), id);
	snares.StateID = Snares::EscapeDecided;
	return snares.petIsRun = !isTarget && kind && Random::Range(1, 10000) < kind->run_rand();
}

bool PetSnares::PetIsCallBoss(Snares &snares) {
	if (PlayerData::Me->explorationSchedule->SnaresCaptureTimes < 1) return false;
	snares.StateID = Snares::BossCalled;
	return snares.IsCallBoss = true;
}

Records<PropInfo> PetSnares::SnaresFailDrop(const Snares &snares) {
	Records<PropInfo> props;
	auto *row = CSV::pet_catch_def::Get(snares.ID);
	for (int i = 0; row && i < row->fail_drop_type().size(); i++) {
		if (row->fail_drop_quantity()[i] < 1) continue;
		auto prop =
		    PropModule::CreatProp(row->fail_drop_type()[i], row->fail_drop_id()[i], row->fail_drop_quantity()[i]);
		if (prop) props.push_back(prop);
	}
	return props;
}

Records<PropInfo> PetSnares::SnaresExtraDrop(const Snares &snares) { return {}; }

double PetSnares::GetSnaresPassTime(Snares &snares) { return TimeFormat::Since(snares.PlaceTime); }

int PetSnares::GetSnaresMaxNum() {
	auto *role = CSV::role_def::Get(PlayerData::GetHero()->ID);
	return role ? role->base_trap_quantity() : 0;
}
