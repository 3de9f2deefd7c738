/*
 * Keeps three records in step: the cells taken on the map, the list of things placed for each
 * type, and the player's stock. Placing takes one thing from the stock, marks its cells and lists
 * it, and taking it away reverses all of that. Fixed obstacles and closed areas are marked in the
 * same cells as things, so one look at the map tells whether something fits. The other methods
 * rely on the map that InitMapData builds from the saved lists.
 */
#include "game/modes/museum/grid/MuseumPlacing.h"

#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/modes/museum/Museum.h"
#include "tables/museum_area.h"

#include <algorithm>

namespace Museum {

void MuseumPlacing::InitMapData() {
	auto &museum = *Museum::Instance;
	// Has to come before the map is built, because an area that is not in the list is closed off
	// below. Areas already listed are skipped, so a second run adds no duplicates.
	for (const CSV::museum_area &area : CSV::museum_area::ms_table)
		if (area.default_unlock() == 1 && !IsAreaUnlocked(area.id())) museum.unlockAreaList.push_back(area.id());

	// This also forgets what waits to be confirmed, since both sets of cells start out empty.
	museum.museumMapData = {};
	for (int y = 0; y < MuseumFixedObstacle::Rows; y++)
		for (int x = 0; x < MuseumFixedObstacle::Columns; x++) {
			int area = MuseumFixedObstacle::AreaOf({x, y});
			if (MuseumFixedObstacle::IsFixed({x, y}) || (area && !IsAreaUnlocked(area)))
				museum.museumMapData.Occupy({{x, y}, 1, 1}, MuseumMapData::Both);
		}
	for (PlaceType type : placeTypes) {
		// The list is emptied and refilled one by one, so each thing is tested only against those
		// before it. Of two that overlap, the earlier one keeps its place.
		Records<PlacedInfo> placed = std::move(museum.Placed(type));
		museum.Placed(type).clear();
		for (auto &thing : placed) {
			auto row = thing->Row();
			if (row && !museum.museumMapData.IsFree(row->At(thing->Cell()), row->Layer(), false)) {
				Log::Warning("{0} {1} cannot stand at {2} in the museum", int(type), thing->ID,
				             thing->Cell().ToString());
				MuseumCollection::AddProp(ItemType(type), thing->ID, 1);
				continue;
			}
			// A thing without a row stays in the list but takes no cells, as its size is not
			// known.
			if (row)
				museum.museumMapData.Occupy(row->At(thing->Cell()), row->Layer());
			else
				Log::Warning("the museum has an unknown thing: {0} {1}", int(type), thing->ID);
			museum.Placed(type).push_back(thing);
		}
	}
}

bool MuseumPlacing::AblePlace(PlaceType type, int id, Coordinate cell, bool cache) {
	auto row = PlaceObject::Find(type, id);
	return row && Museum::Instance->museumMapData.IsFree(row->At(cell), row->Layer(), cache);
}

std::shared_ptr<PlacedInfo> MuseumPlacing::Place(PlaceType type, int id, Coordinate cell) {
	auto &museum = *Museum::Instance;
	// Both conditions are tested before anything changes, so a refusal leaves stock, map and list
	// as they were.
	if (!AblePlace(type, id, cell, false) || !MuseumCollection::GetPropCount(ItemType(type), id)) return nullptr;
	MuseumCollection::DeletePropCount(ItemType(type), id, 1);
	auto thing = std::make_shared<PlacedInfo>(PlacedInfo{id, cell.x, cell.y, type});
	auto row = thing->Row();
	museum.museumMapData.Occupy(row->At(cell), row->Layer());
	museum.Placed(type).push_back(thing);
	return thing;
}

static void GiveBack(const PlacedInfo &thing) {
	if (auto row = thing.Row()) Museum::Instance->museumMapData.Release(row->At(thing.Cell()), row->Layer());
	MuseumCollection::AddProp(ItemType(thing.type), thing.ID, 1);
}

bool MuseumPlacing::Remove(const std::shared_ptr<PlacedInfo> &thing) {
	if (!thing) return false;
	auto &placed = Museum::Instance->Placed(thing->type);
	// Compares the pointers, so an equal copy of a placed thing is not found.
	auto found = std::ranges::find(placed, thing);
	if (found == placed.end()) return false;
	placed.erase(found);
	GiveBack(*thing);
	return true;
}

void MuseumPlacing::RemoveAll() {
	for (PlaceType type : placeTypes)
		for (auto &thing : std::exchange(Museum::Instance->Placed(type), {})) GiveBack(*thing);
}

bool MuseumPlacing::AbleMove(const PlacedInfo &thing, Coordinate cell) {
	auto row = thing.Row();
	if (!row) return false;
	// Tried out on a copy, so the real map stays untouched. A thing two cells wide at x = 3 covers
	// 3 and 4; moved to x = 4 it needs 4 and 5, and without the release its own cell 4 would stand
	// in the way.
	MuseumMapData without = Museum::Instance->museumMapData;
	without.Release(row->At(thing.Cell()), row->Layer());
	return without.IsFree(row->At(cell), row->Layer(), true);
}

bool MuseumPlacing::Move(PlacedInfo &thing, Coordinate cell) {
	if (!AbleMove(thing, cell)) return false;
	auto row = thing.Row();
	auto &map = Museum::Instance->museumMapData;
	// The old cells must be released before the new ones are taken. In the other order a step from
	// cells 3 and 4 to 4 and 5 would leave cell 4 marked as free.
	map.Release(row->At(thing.Cell()), row->Layer());
	thing.x = cell.x;
	thing.y = cell.y;
	map.Occupy(row->At(cell), row->Layer());
	return true;
}

void MuseumPlacing::AddCacheObstacle(PlaceType type, int id, Coordinate cell) {
	if (auto row = PlaceObject::Find(type, id))
		Museum::Instance->museumMapData.OccupyCache(row->At(cell), row->Layer());
}

void MuseumPlacing::RemoveCacheObstacle(PlaceType type, int id, Coordinate cell) {
	if (auto row = PlaceObject::Find(type, id))
		Museum::Instance->museumMapData.ReleaseCache(row->At(cell), row->Layer());
}

void MuseumPlacing::RemoveAllCacheObstacle() { Museum::Instance->museumMapData.ClearCache(); }

bool MuseumPlacing::IsAreaUnlocked(int area) { return Util::ArrayContain(Museum::Instance->unlockAreaList, area); }

void MuseumPlacing::UnlockArea(int area) {
	// More than a guard against duplicates: releasing the cells of an open area once more would
	// also wipe the marks of things that stand there.
	if (IsAreaUnlocked(area)) return;
	Museum::Instance->unlockAreaList.push_back(area);
	for (Coordinate cell : MuseumFixedObstacle::AreaCells(area))
		Museum::Instance->museumMapData.Release({cell, 1, 1}, MuseumMapData::Both);
}

}
