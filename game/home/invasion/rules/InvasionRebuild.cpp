/*
 * Keeps track of what the player removes between two runs, prices the return to the former state
 * and carries it out. NoteAsGone records an old building that is taken away, GetOldPlaceTimes
 * strikes the record when it is put back, and SetPlacePetInObList marks pets that now stand in the
 * gap. ReductionPrice and BuildReductionDifficulty read these records; Reduction acts on them and
 * clears them. Whether a building is old follows from comparing its PlaceTime with InvasionTimes.
 */
#include "game/home/invasion/rules/InvasionRebuild.h"

#include "engine/base/Texts.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/save/Records.h"
#include "game/units/PetData.h"
#include "tables/animal_attack_def.h"
#include "tables/building_def.h"
#include "tables/pet_def.h"

#include <algorithm>

using namespace InvasionRecords;

template<class Row> static float Worth(int id) {
	auto *row = Row::Get(id);
	return row ? float(row->sell_value()) : 0;
}

// The sell value times the factor of the building's type, the full price in diamonds.
static float PriceOfNew(int BuildID) {
	return InvasionRebuild::BuildValue(DefendBuildModule::TypeOf(BuildID)) * Worth<CSV::building_def>(BuildID);
}

/// During a run all are.
static bool IsOld(const DefenseBuild &build) { return IsRunning() || build.PlaceTime < Invasion().InvasionTimes; }

void InvasionRebuild::ForgetRecords() {
	Invasion().homeRecyclingList.clear();
	Invasion().PlacePetInObList.clear();
}

void InvasionRebuild::InitReductionState() {
	ForgetRecords();
	std::erase_if(Defences(), [](auto &build) { return build->Hp < 1; });
}

// A building placed since the last run leaves no record, so Reduction does not bring it back.
void InvasionRebuild::NoteAsGone(const DefenseBuild &build) {
	if (!IsOld(build)) return;
	HomeRecyclingInfo record{build.x, build.y, build.PlaceTime, build.ID};
	Invasion().homeRecyclingList.push_back(std::make_shared<HomeRecyclingInfo>(record));
}

// If the run counter is 7 and a building with PlaceTime 4 was taken away, the same one on the same
// cell gets 4 and stays old. Another kind gets 7, counts as new, and leaves the record in place.
int InvasionRebuild::GetOldPlaceTimes(int X, int Y, int BuildID) {
	auto &records = Invasion().homeRecyclingList;
	auto there = std::ranges::find_if(records, [=](auto &record) { return record->X == X && record->Y == Y; });
	if (there == records.end() || (*there)->BuildID != BuildID) return Invasion().InvasionTimes;
	int placeTime = (*there)->PlaceTime;
	// The building stands again, so its record must go, or it would be priced and built a second
	// time. The time is read first because erasing ends the iterator.
	records.erase(there);
	return placeTime;
}

void InvasionRebuild::SetPlacePetInObList(int PetID, int X, int Y) {
	auto isUnder = [cells = Lattice::PetCells(PetID, {X, Y})](auto &record) {
		return Lattice::Overlap(cells, Lattice::BuildingCells(record->BuildID, {record->X, record->Y}));
	};
	// The pet's ID is stored in the field BuildID; Reduction compares it with pet IDs there.
	if (std::ranges::any_of(Invasion().homeRecyclingList, isUnder))
		Invasion().PlacePetInObList.push_back(std::make_shared<HomeRecyclingInfo>(HomeRecyclingInfo{X, Y, 0, PetID}));
}

float InvasionRebuild::BuildValue(int buildType) {
	auto *rules = CSV::animal_attack_def::Get(1);
	if (!rules || buildType < BuildingType::Door || buildType > BuildingType::OneUse) return 1;
	// The factors must stand in the order of BuildingType from Door to OneUse, as the type is the
	// index. Types outside that range have the factor 1.
	const float factors[] = {rules->door_dia_para(),  rules->wall_dia_para(), rules->tower_dia_para(),
	                         rules->sting_dia_para(), rules->trap_dia_para(), rules->one_use_dia_para()};
	return factors[buildType - BuildingType::Door];
}

// Adds up fractions of diamonds and cuts to a whole number once, at the end. Something damaged
// costs its repair gold divided by 100, so 250 gold counts as 2.5; something destroyed costs its
// price as new, or a pet's revival diamonds.
int InvasionRebuild::ReductionPrice() {
	constexpr float GoldForADiamond = 100;
	float price = 0;
	bool isNeeded = false;
	for (const auto &build : Defences()) {
		if (build->Hp >= build->MaxHp) continue;
		isNeeded = true;
		price += build->Hp < 1 ? PriceOfNew(build->ID)
		                       : float(DefendBuildModule::GetRepairNeedGold(*build)) / GoldForADiamond;
	}
	for (const auto &pet : Invasion().PlacePetList) {
		if (pet->Hp >= pet->MaxHp) continue;
		isNeeded = true;
		price += pet->Hp < 1 ? float(HomeGuards::RevivalDiamonds(*pet))
		                     : float(PetData::GetTreatPetNeedGold(*pet)) / GoldForADiamond;
	}
	// The limits hold for damage alone, and the minimum applies only if there is some. With limits
	// 10 and 100, damage of 4 costs 10, and a removed building worth 6 then makes it 16.
	if (auto *rules = CSV::animal_attack_def::Get(1); rules && isNeeded)
		price = std::min(std::max(price, float(rules->repair_dia_min())), float(rules->repair_dia_max()));
	// What was taken into the bag or sold stays so, and what is built in its place has its full price.
	for (const auto &record : Invasion().homeRecyclingList) price += PriceOfNew(record->BuildID);
	return Truncate(price);
}

// A building worth 100 at half life and a removed one worth 50 give a total of 150, of which 50 is
// kept: the result is two thirds. Buildings placed since the run are left out, but guards all
// count. Life below zero counts as zero.
float InvasionRebuild::BuildReductionDifficulty() {
	float total = 0, kept = 0;
	auto count = [&](float worth, float share) {
		total += worth;
		kept += std::max(share, 0.0f) * worth;
	};
	for (const auto &build : Defences())
		if (IsOld(*build)) count(Worth<CSV::building_def>(build->ID), LifeShare(*build));
	for (const auto &pet : Invasion().PlacePetList) count(Worth<CSV::pet_def>(pet->ID), LifeShare(*pet));
	for (const auto &record : Invasion().homeRecyclingList) count(Worth<CSV::building_def>(record->BuildID), 0);
	return total > 0 ? (total - kept) / total : 0;
}

/// Companions can stand among spikes only.
static bool IsBuiltOver(const Pet &pet) {
	if (pet.MapID != Invasion().MapID) return false;
	Cells cells = Lattice::PetCells(pet.ID, {pet.placeX, pet.placeY});
	return std::ranges::any_of(Defences(), [&](auto &build) {
		return DefendBuildModule::TypeOf(build->ID) != BuildingType::Sting &&
		       Lattice::Overlap(cells, Lattice::Footprint(*build));
	});
}

// The order matters: new buildings leave before the removed ones return to their cells, and pets
// are checked once those stand. The records are forgotten last, since the loops before need them.
void InvasionRebuild::Reduction() {
	// Walks a copy, so that recycling may change the real list.
	for (const auto &build : Records<DefenseBuild>(Defences())) {
		if (IsOld(*build))
			build->Hp = build->MaxHp;
		else
			DefendBuildModule::Recycle(build);
	}
	for (const auto &record : Invasion().homeRecyclingList) {
		auto build = DefendBuildModule::Create(record->BuildID, record->X, record->Y);
		if (!build) continue;
		// Keeps the recorded time, so that the building still counts as old.
		build->PlaceTime = record->PlaceTime;
		DefendBuildModule::Add(build);
	}
	auto &pets = Invasion().PlacePetList;
	for (const auto &record : Invasion().PlacePetInObList) {
		auto inTheWay = std::ranges::find_if(
		    pets, [&](auto &pet) { return pet->x == record->X && pet->y == record->Y && pet->ID == record->BuildID; });
		if (inTheWay != pets.end()) HomeGuards::Withdraw(*inTheWay);
	}
	// Withdraw erases from the list itself, hence the copy.
	for (const auto &pet : Records<Pet>(pets)) // placed where something had fallen
		if (IsBuiltOver(*pet)) HomeGuards::Withdraw(pet);
	for (const auto &pet : pets) pet->Hp = pet->MaxHp;
	SortDefendBuild();
	ForgetRecords();
}

// Sorts from the first standing building on and leaves what comes before it alone, so things on
// the ground must already be in front. Rows 3, 9, 5 become 9, 5, 3; buildings in the same row keep
// their order.
void InvasionRebuild::SortDefendBuild() {
	auto &builds = Defences();
	auto stands = [](auto &build) { return !BuildingType::LiesOnGround(DefendBuildModule::TypeOf(build->ID)); };
	std::stable_sort(std::ranges::find_if(builds, stands), builds.end(), [](auto &a, auto &b) { return a->y > b->y; });
}
