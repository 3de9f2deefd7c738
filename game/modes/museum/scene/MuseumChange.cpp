/*
 * Keeps a draft of changes to the museum: pieces put up and things picked to be taken back. Added
 * pieces are entered as cached obstacles, so that later ones are tested against them, and each way
 * of dropping them must clear those obstacles too. Score values the museum as if the draft were
 * done; Confirm carries it out, and Cancel forgets it.
 */
#include "game/modes/museum/scene/MuseumChange.h"

#include "game/app/Util.h"
#include "game/modes/museum/Museum.h"

#include <algorithm>

namespace Museum {

int MuseumChange::Left(PlaceType type, int id) const {
	auto isSame = [=](const Piece &piece) { return piece.type == type && piece.id == id; };
	// The draft takes nothing from the stock, so its pieces are subtracted here: 5 owned and 2
	// added leave 3.
	return MuseumCollection::GetPropCount(ItemType(type), id) - int(std::ranges::count_if(added, isSame));
}

bool MuseumChange::Add(const Piece &piece) {
	if (Left(piece.type, piece.id) < 1 || !MuseumPlacing::AblePlace(piece.type, piece.id, piece.cell, true))
		return false;
	MuseumPlacing::AddCacheObstacle(piece.type, piece.id, piece.cell);
	added.push_back(piece);
	return true;
}

void MuseumChange::Shorten(size_t count) {
	while (added.size() > count) {
		const Piece &piece = added.back();
		// The obstacle goes before the piece, because `piece` refers to the element that pop_back
		// destroys.
		MuseumPlacing::RemoveCacheObstacle(piece.type, piece.id, piece.cell);
		added.pop_back();
	}
}

Coordinate MuseumChange::NextCell(const Piece &last, Coordinate before) {
	auto row = PlaceObject::Find(last.type, last.id);
	if (!row) return Coordinate::none;
	Coordinate cell = last.cell;
	// Right, down, left, up, each a full size away: for a 2 by 1 piece at (4,4) these are (6,4),
	// (4,3), (2,4) and (4,5).
	const Coordinate sides[] = {{cell.x + row->size_x, cell.y},
	                            {cell.x, cell.y - row->size_y},
	                            {cell.x - row->size_x, cell.y},
	                            {cell.x, cell.y + row->size_y}};
	int way = 0;
	// From (4,6) to (4,4) the row runs down, so way is 1. Without a previous cell, or off a
	// straight line, it begins with the right.
	if (before != Coordinate::none && before.x == cell.x && before.y != cell.y) way = before.y > cell.y ? 1 : 3;
	if (before != Coordinate::none && before.y == cell.y && before.x > cell.x) way = 2;
	for (int side : {way, 0, 1, 2, 3})
		if (MuseumPlacing::AblePlace(last.type, last.id, sides[side], true)) return sides[side];
	return Coordinate::none;
}

void MuseumChange::TakeBack(const std::shared_ptr<PlacedInfo> &thing) {
	if (!TakesBack(thing)) takenBack.push_back(thing);
}

bool MuseumChange::TakesBack(const std::shared_ptr<PlacedInfo> &thing) const {
	// Compares the pointers, so two equal things at different places stay apart.
	return Util::ArrayContain(takenBack, thing);
}

int MuseumChange::Score() const {
	Records<PlacedInfo> placed;
	for (PlaceType type : placeTypes)
		std::ranges::copy_if(Museum::Instance->Placed(type), std::back_inserter(placed),
		                     [this](auto &thing) { return !TakesBack(thing); });
	for (const Piece &piece : added)
		placed.push_back(std::make_shared<PlacedInfo>(PlacedInfo{piece.id, piece.cell.x, piece.cell.y, piece.type}));
	return MuseumScore::GetScore(placed);
}

Records<PlacedInfo> MuseumChange::Confirm() {
	// The cached obstacles lie on the very cells that the pieces are about to take, so they go
	// first. Removal comes before placing, and both before the score is worked out.
	MuseumPlacing::RemoveAllCacheObstacle();
	for (auto &thing : std::exchange(takenBack, {})) MuseumPlacing::Remove(thing);
	Records<PlacedInfo> placed;
	for (const Piece &piece : std::exchange(added, {}))
		if (auto thing = MuseumPlacing::Place(piece.type, piece.id, piece.cell)) placed.push_back(thing);
	MuseumScore::UpdateScore();
	MuseumScore::RecordsRankScore();
	return placed;
}

void MuseumChange::Cancel() {
	MuseumPlacing::RemoveAllCacheObstacle();
	added.clear();
	takenBack.clear();
}

}
