#pragma once

#include "game/modes/museum/collection/PlaceObject.h"

namespace Museum {

/// What the player has put up or picked to take back, and not confirmed. Nothing is taken or changed before `Confirm`.
class MuseumChange {
public:
	struct Piece {
		PlaceType type = PlaceType::Decoration;
		int id = 0;
		Coordinate cell;
	};

	/// How many of it are left to place.
	int Left(PlaceType type, int id) const;
	/// False when it does not fit there, or none is left.
	bool Add(const Piece &piece);
	const std::vector<Piece> &Added() const { return added; }
	/// Takes the last ones off again until there are no more than that.
	void Shorten(size_t count);

	/// Where the next of a row would stand: on in the direction from `before`, which may be none, to the last one, or
	/// else at another side of it. None when there is no room.
	static Coordinate NextCell(const Piece &last, Coordinate before);

	void TakeBack(const std::shared_ptr<PlacedInfo> &thing);
	bool TakesBack(const std::shared_ptr<PlacedInfo> &thing) const;
	const Records<PlacedInfo> &TakenBack() const { return takenBack; }

	/// The collection value that the museum would have.
	int Score() const;
	bool IsEmpty() const { return added.empty() && takenBack.empty(); }
	/// Returns what stands there now, and did not before.
	Records<PlacedInfo> Confirm();
	void Cancel();

private:
	std::vector<Piece> added;
	Records<PlacedInfo> takenBack;
};

}
