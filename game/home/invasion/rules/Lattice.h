#pragma once

#include "engine/base/Geometry.h"
#include "game/world/routes/Cell.h"

#include <algorithm>
#include <cmath>

struct DefenseBuild;
struct HomeBuildInfo;
struct Pet;

using Routes::Cell;
using Routes::Cells;

/// Where things are on the grid of the invasion, in whole cells.
namespace Lattice {

int Columns();
int Rows();
bool Contains(Cell cell);
Vec2 MiddleOf(Cell cell);
Cell CellAt(Vec2 position);

/// Of a monster, a pet or a defence building: the lower left cell.
template<class Unit> Cell CellOf(const Unit &unit) { return {unit.x, unit.y}; }
inline float Distance(Cell a, Cell b) {
	return std::sqrt(float((a.x - b.x) * (a.x - b.x) + (a.y - b.y) * (a.y - b.y)));
}
inline bool IsAmong(Cell cell, const Cells &cells) { return std::ranges::find(cells, cell) != cells.end(); }
bool Overlap(const Cells &some, const Cells &others);

/// The cells that a thing of that row covers from a corner on; none for an unknown row.
Cells BuildingCells(int BuildID, Cell corner);
Cells PetCells(int PetID, Cell corner);
Cells DeviceCells(int DeviceID, Cell corner);
Cells Footprint(const DefenseBuild &build);
Cells Footprint(const Pet &pet);

/// Whether a saved unit can stand on the map. One that cannot is logged, and takes no part in a run.
bool IsSound(const DefenseBuild &build);
bool IsSound(const Pet &pet);
bool IsSound(const HomeBuildInfo &build);

/// The cell at which monsters get at a home building.
Cell GetHomeBuidPoint(const HomeBuildInfo &build);

} // namespace Lattice
