/*
 * Keeps the pieces put down so far in a list and answers questions about it together with the
 * saved records. IsCanplace holds a candidate against everything that occupies cells, while
 * GetBuilNum and HasRoomForPet count pending pieces as already used. Commit hands each piece to
 * the module for its kind, then sorts the defences and saves.
 */
#include "game/home/invasion/placing/Arranging.h"

#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/HomeObstacles.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/BackpackModule.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"

#include <algorithm>

using namespace InvasionRecords;

static bool IsSting(const Arranging::Piece &piece) {
	return !piece.pet && DefendBuildModule::TypeOf(piece.BuildID) == BuildingType::Sting;
}

Cells Arranging::Piece::Footprint() const {
	return pet ? Lattice::PetCells(pet->ID, cell) : Lattice::BuildingCells(BuildID, cell);
}

bool Arranging::IsCanplace(const Piece &piece) const {
	Cells wanted = piece.Footprint();
	std::vector<Piece> others = pieces;
	// Standing defences and posted guards become Pieces, too, so that one loop compares all
	// footprints. A defence without Hp no longer blocks its cells.
	for (const auto &build : Defences())
		if (build->Hp > 0) others.push_back({build->ID, nullptr, Lattice::CellOf(*build)});
	for (const auto &pet : Invasion().PlacePetList)
		if (pet->MapID == Invasion().MapID) others.push_back({0, pet, {pet->placeX, pet->placeY}});
	for (const Piece &other : others) {
		// It does not matter which of the two came first, but two pets, or two pieces of type
		// Sting, still exclude each other.
		bool mayShare = (piece.pet && IsSting(other)) || (other.pet && IsSting(piece));
		if (!mayShare && Lattice::Overlap(wanted, other.Footprint())) return false;
	}
	auto *map = CurrentMap();
	for (int i = 0; map && i < map->device_id().size(); i++)
		if (Lattice::Overlap(wanted, Lattice::DeviceCells(map->device_id()[i],
		                                                  {map->device_position_x()[i], map->device_position_y()[i]})))
			return false;
	return !HomeObstacles::Me || !Lattice::Overlap(wanted, HomeObstacles::Me->HomeFixedObstacles);
}

int Arranging::GetBuilNum(int BuildID) const {
	int owned = BackpackModule::GetPropNum(BuildingType::ItemType(DefendBuildModule::TypeOf(BuildID)), BuildID);
	// With 5 owned and 2 pending, 3 are left.
	return owned - int(std::ranges::count(pieces, BuildID, &Piece::BuildID));
}

bool Arranging::HasRoomForPet() const {
	auto waiting = std::ranges::count_if(pieces, [](const Piece &piece) { return piece.pet != nullptr; });
	return int(Invasion().PlacePetList.size()) + waiting < PetData::GetHomePetLimit();
}

bool Arranging::Holds(const std::shared_ptr<Pet> &pet) const {
	return std::ranges::count(pieces, pet, &Piece::pet) > 0;
}

bool Arranging::Commit() {
	bool hasPet = false;
	// The exchange empties the list before anything is placed, so a second Commit finds nothing
	// and gives false.
	for (const Piece &piece : std::exchange(pieces, {})) {
		if (piece.pet)
			HomeGuards::Deploy(*piece.pet, piece.cell.x, piece.cell.y);
		else
			DefendBuildModule::Place(piece.BuildID, piece.cell.x, piece.cell.y);
		hasPet |= piece.pet != nullptr;
	}
	HomeInvasionModule::SortDefendBuild();
	if (hasPet) PetData::GetHomePetProjection();
	SaveSoon();
	return hasPet;
}
