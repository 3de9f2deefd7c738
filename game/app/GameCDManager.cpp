/*
 * Works out waiting times afresh on each call and stores nothing, so callers keep the starting
 * moment themselves. Most times come from a table row found by its ID, and a missing row gives 0.
 * Bonuses from other modules are then taken off without a lower limit, so a result can fall below
 * 0.
 */
#include "game/app/GameCDManager.h"

#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/animal_attack_def.h"
#include "tables/home_test.h"
#include "tables/instance_disorder_def.h"
#include "tables/instance_variation_def.h"
#include "tables/monster_grow.h"
#include "tables/pet_catch_def.h"

/// Hours off, by what they shorten: 1 the time between invasions, 2 the egg of the home trial.
static float HoursOff(int what) { return CommonEffectModule::GetAllEffectAddNum(23, what, 0); }

float GameCDManager::GetMonsterRaceReliveCD(int MapID, int MonsterID) {
	auto *row = CSV::monster_grow::Find(MonsterID);
	// The parameter is a share in ten-thousandths: 0 leaves the row's full time, 10000 brings it
	// to 0.
	return row ? (1 - HandyManModule::GetRaceUpdataPara(MapID, 2) / 10000) * row->renew() : 0;
}

float GameCDManager::GetResourceMapCD(int MapID) {
	auto *row = CSV::instance_disorder_def::Find(MapID);
	return row ? row->renew_time() : 0;
}

float GameCDManager::GetResourceMonsterCD(int ID) {
	auto *row = CSV::instance_variation_def::Find(ID);
	return row ? row->renew_time() : 0;
}

float GameCDManager::GetHomeEggsCD(int StateID) {
	auto *row = CSV::home_test::Find(StateID);
	// The bonus is taken off only when the row exists; an unknown state gives plain 0.
	return row ? row->waiting_time() - HoursOff(2) : 0;
}

float GameCDManager::HomeInvationCD() {
	auto *row = CSV::animal_attack_def::Get(1);
	float hours = row ? row->animal_attack_time() : 0;
	bool halved = PurchaseDropModule::GetBuyNum(2, 1158) >= 1;
	// Halving comes before the bonus hours are taken off: 24 hours with 3 off become 12 - 3 = 9,
	// not 10.5. Without a table row the result is 0 less the bonus.
	return (halved ? hours / 2 : hours) - HoursOff(1);
}

// Both armour times start from a fixed 8 rather than a table, and each has its own suit effect: 1
// for repair, 2 for the fight.
float GameCDManager::ArmorRepairTime() { return 8 - float(ArmorModule::GetSuitEffect(1)); }
double GameCDManager::ArmorFightCDTime() { return 8 - ArmorModule::GetSuitEffect(2); }

float GameCDManager::GetSnaresCD(int SnaresID) {
	auto *row = CSV::pet_catch_def::Find(SnaresID);
	return row ? row->wait_time() : 0;
}

float GameCDManager::GetResearchTime(int ProjectID, int TaskID, int TaskLv) {
	return ScienceCityModule::GetResearchTime(ProjectID, TaskID, TaskLv);
}

float GameCDManager::GetAdvanceTime(int ProjectID) { return ScienceCityModule::GetAdvanceTime(ProjectID); }
