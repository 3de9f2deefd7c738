/*
 * Ties the invasion's grid to world positions and to the table rows that say how large a thing is.
 * The grid's size is read from MapLatticeData's two lists at each call, so nothing is kept here.
 * Footprints are built by Block from the lower left cell, while the IsSound overloads go through
 * CanStand, which looks up the row and that one cell.
 */
#include "game/home/invasion/rules/Lattice.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "game/home/MapLatticeData.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/units/Pet.h"
#include "tables/animal_attack_device.h"
#include "tables/building_def.h"
#include "tables/pet_def.h"

namespace Lattice {

/// At most as large as the map, whatever a row says.
static Cells Block(Cell corner, int wide, int high) {
	// The limit is on the size, not on the place: with 10 columns, a width of 99 from column 8
	// becomes 10 and gives columns 8 to 17. Whoever needs cells on the map has to ask Contains. A
	// width or height of 0 gives no cells.
	wide = std::min(wide, Columns());
	high = std::min(high, Rows());
	Cells cells;
	for (int i = 0; i < wide; i++)
		for (int j = 0; j < high; j++) cells.push_back(corner + Cell{i, j});
	return cells;
}

template<class Row> static Cells Scope(int id, Cell corner) {
	auto *row = Row::Find(id);
	return row ? Block(corner, row->operation_scope_x(), row->operation_scope_y()) : Cells();
}

int Columns() { return int(MapLatticeData::GetMapCheckX().size()); }
int Rows() { return int(MapLatticeData::GetMapCheckY().size()); }
bool Contains(Cell cell) { return cell.x >= 0 && cell.x < Columns() && cell.y >= 0 && cell.y < Rows(); }
Vec2 MiddleOf(Cell cell) { return MapLatticeData::BoxToPosition({float(cell.x), float(cell.y)}); }

// The fraction is cut off, not rounded: a box of 3.7, 2.2 is cell 3, 2.
Cell CellAt(Vec2 position) {
	Vec2 box = MapLatticeData::PostionToBox(position);
	return {int(box.x), int(box.y)};
}

// An empty list overlaps nothing, so a thing with an unknown row never blocks another.
bool Overlap(const Cells &some, const Cells &others) {
	return std::ranges::any_of(some, [&](Cell cell) { return IsAmong(cell, others); });
}

Cells BuildingCells(int BuildID, Cell corner) { return Scope<CSV::building_def>(BuildID, corner); }
Cells PetCells(int PetID, Cell corner) { return Scope<CSV::pet_def>(PetID, corner); }

Cells DeviceCells(int DeviceID, Cell corner) {
	auto *row = CSV::animal_attack_device::Find(DeviceID);
	return row ? Block(corner, row->device_position_cover_x(), row->device_position_cover_y()) : Cells();
}

Cells Footprint(const DefenseBuild &build) { return BuildingCells(build.ID, CellOf(build)); }
Cells Footprint(const Pet &pet) { return PetCells(pet.ID, CellOf(pet)); }

template<class Row> static bool CanStand(int id, Cell cell) {
	// Tests the corner alone, not the whole footprint.
	if (Row::Find(id) && Contains(cell)) return true;
	ReportOnce(Format("Defender {0} cannot stand on cell {1}, {2}", id, cell.x, cell.y));
	return false;
}

bool IsSound(const DefenseBuild &build) { return CanStand<CSV::building_def>(build.ID, CellOf(build)); }
bool IsSound(const Pet &pet) { return CanStand<CSV::pet_def>(pet.ID, CellOf(pet)); }
bool IsSound(const HomeBuildInfo &build) { return CanStand<CSV::animal_attack_device>(build.ID, {build.X, build.Y}); }

Cell GetHomeBuidPoint(const HomeBuildInfo &build) {
	auto *row = CSV::animal_attack_device::Find(build.ID);
	// The row's position is an offset from the corner: a building at 5, 3 with an offset of 1, -1
	// is reached at 6, 2. Without a row it is the corner itself.
	return Cell{build.X, build.Y} +
	       (row ? Cell{row->animal_attack_position_x(), row->animal_attack_position_y()} : Cell());
}

} // namespace Lattice
