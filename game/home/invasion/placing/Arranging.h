#pragma once

#include "game/home/invasion/rules/Lattice.h"

#include <memory>

struct Pet;

/// What the player has put on the map but not confirmed. Nothing is spent or changed before `Commit`.
class Arranging {
public:
	/// A kind of building, or a pet of the pet house.
	struct Piece {
		int BuildID = 0;
		std::shared_ptr<Pet> pet;
		Cell cell;

		Cells Footprint() const;
	};

	/// Whether its cells are free. Pets and spikes may share theirs.
	bool IsCanplace(const Piece &piece) const;
	/// How many of that kind are left to place.
	int GetBuilNum(int BuildID) const;
	bool HasRoomForPet() const;
	bool Holds(const std::shared_ptr<Pet> &pet) const;

	void Add(Piece piece) { pieces.push_back(std::move(piece)); }
	void Clear() { pieces.clear(); }
	bool IsEmpty() const { return pieces.empty(); }
	/// Gives whether a pet was among them; all guards stand on their posts anew then.
	bool Commit();

private:
	std::vector<Piece> pieces;
};
