/*
 * Keeps lists of occupied cells, one for each kind of occupant, and answers from them where pets
 * and monsters can go. Created fills them from the records; afterwards the Change methods adjust
 * single occupants, while the Set methods rebuild a whole list. Defences and pets have two lists
 * each, one of them without the types that the chosen level lets monsters pass, so a change of
 * level calls for ResetObstaclse.
 */
#include "game/home/invasion/rules/HomeObstacles.h"

#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/LevelAssists.h"
#include "game/world/WorldRecords.h"
#include "tables/pet_def.h"

using namespace InvasionRecords;
using Lattice::IsAmong;
using WorldRecords::Has;

Global<Ref<HomeObstacles>> HomeObstacles::Me;

// Leaves out cells that the set already has, so each stands in it once.
static void Take(Cells &set, const Cells &cells) {
	for (Cell cell : cells)
		if (!IsAmong(cell, set)) set.push_back(cell);
}

static void Free(Cells &set, const Cells &cells) {
	for (Cell cell : cells) std::erase(set, cell);
}

void HomeObstacles::Created() {
	Me = this;
	SetHomeFixedObstacles();
	ResetObstaclse();
	SetMonsterObstacles();
	SetHomeBuildObstacles();
}

Cells HomeObstacles::DefenceCells(const std::vector<int> &butTypes) {
	Cells cells;
	for (const auto &build : Defences()) {
		int type = DefendBuildModule::TypeOf(build->ID);
		// Ruins and things that lie on the ground block nobody. IsSound is asked before Footprint,
		// so a record that does not fit the map adds no cells.
		if (build->Hp > 0 && Lattice::IsSound(*build) && !BuildingType::LiesOnGround(type) && !Has(butTypes, type))
			Take(cells, Lattice::Footprint(*build));
	}
	return cells;
}

Cells HomeObstacles::GuardCells(const std::vector<int> &butTypes) {
	Cells cells;
	if (Has(butTypes, 0)) return cells;
	// PlacePetList also holds the guards of other maps, hence the comparison of MapID.
	for (const auto &pet : Invasion().PlacePetList)
		if (pet->Hp > 0 && pet->MapID == Invasion().MapID && Lattice::IsSound(*pet) &&
		    !Has(butTypes, CSV::pet_def::Find(pet->ID)->pet_type()))
			Take(cells, Lattice::Footprint(*pet));
	return cells;
}

void HomeObstacles::SetHomeFixedObstacles() {
	HomeFixedObstacles.clear();
	// The two barrier columns belong together by index: entry i of each makes one cell.
	if (auto *map = CurrentMap())
		for (int i = 0; i < map->home_barrier_x().size(); i++)
			Take(HomeFixedObstacles, {{map->home_barrier_x()[i], map->home_barrier_y()[i]}});
}

void HomeObstacles::SetDefendBuildForMonsterObstacles(const std::vector<int> &DeleteBuildType) {
	DefendBuildForMonsterObstacles = DefenceCells(DeleteBuildType);
}

void HomeObstacles::SetPetForMonsterObstacles(const std::vector<int> &DeletePetType) {
	PetForMonsterObstacles = GuardCells(DeletePetType);
}

void HomeObstacles::SetMonsterObstacles() {
	// Returns before the clearing, so outside a run the set stays as it was.
	if (!IsRunning()) return;
	MonsterObstacles.clear();
	// A monster takes the one cell that it is in. Fallen and hidden ones take none.
	for (const auto &monster : Invaders())
		if (monster->Hp > 0 && monster->IsShow) Take(MonsterObstacles, {Lattice::CellOf(*monster)});
}

void HomeObstacles::SetHomeBuildObstacles() {
	HomeBuildObstacles.clear();
	for (auto &[key, build] : Invasion().HomeBuildDic)
		if (build->Hp > 0) Take(HomeBuildObstacles, Lattice::DeviceCells(build->ID, {build->X, build->Y}));
}

// Reads the level anew at each call, so it must run again once another level is chosen.
void HomeObstacles::ResetObstaclse() {
	LevelAssists assists(Invasion().Lv);
	SetDefendBuildObstacles();
	SetPetObstacles();
	SetDefendBuildForMonsterObstacles(assists.buildings.passable);
	SetPetForMonsterObstacles(assists.pets.passable);
}

// The old cell goes first: if both are the same, it is still in the set at the end. A move from 5,
// 3 to 0, 3 only frees the old cell.
void HomeObstacles::ChangeMonsterObstacles(Cell oldPoint, Cell newPoint) {
	std::erase(MonsterObstacles, oldPoint);
	if (newPoint.x >= 1) Take(MonsterObstacles, {newPoint});
}

// Frees before it takes, because the footprints before and after a step can overlap. The other way
// round, the shared cells would be lost.
void HomeObstacles::ChangePetObstacles(const Pet &pet, Cell oldPoint, Cell newPoint) {
	Free(PetObstacles, Lattice::PetCells(pet.ID, oldPoint));
	Take(PetObstacles, Lattice::PetCells(pet.ID, newPoint));
}

// Freeing a cell that a set does not have does nothing, so a pet that monsters may walk through
// needs no special case.
void HomeObstacles::ChangePetObstacles(const Pet &pet) {
	for (Cells *set : {&PetObstacles, &PetForMonsterObstacles}) Free(*set, Lattice::Footprint(pet));
}

void HomeObstacles::ChangeDefendBuildObstacles(const DefenseBuild &build) {
	for (Cells *set : {&DefendBuildObstacles, &DefendBuildForMonsterObstacles}) Free(*set, Lattice::Footprint(build));
}

// Works on its own copy, so the stored sets stay as they are. A cell that is in both sets appears
// twice in the result.
Cells HomeObstacles::WithFixed(Cells cells) const {
	cells.insert(cells.end(), HomeFixedObstacles.begin(), HomeFixedObstacles.end());
	return cells;
}

// The reference is to the live set, which later moves change. An empty set is built again on each
// call, so a list of monsters without visible living ones is walked every time.
const Cells &HomeObstacles::GetMonsterObstacles() {
	if (MonsterObstacles.empty()) SetMonsterObstacles();
	return MonsterObstacles;
}

// Pets and monsters do not count here, only barriers and defences.
bool HomeObstacles::StopsPet(Cell cell) const {
	return IsAmong(cell, HomeFixedObstacles) || IsAmong(cell, DefendBuildObstacles);
}

bool HomeObstacles::StopsMonster(Cell cell) const {
	return IsAmong(cell, HomeFixedObstacles) || IsAmong(cell, DefendBuildForMonsterObstacles) ||
	       IsAmong(cell, PetForMonsterObstacles);
}
