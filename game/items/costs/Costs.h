#pragma once

#include "game/app/media/ColorUtil.h"
#include "game/config/CSVRecord.h"
#include "game/items/OperationPlace.h"

#include <string>
#include <vector>

/// "3/5", in red while there are too few.
std::string HaveAndNeed(int64_t have, int64_t need);
/// So many of one item that something takes from the player.
struct Cost {
	int type = 0, id = 0, count = 0;

	int Owned() const;
	bool IsMet() const { return Owned() >= count; }
	bool operator==(const Cost &) const = default;
};

/// All the items that something takes. Count them when the player acts, not when the screen was drawn:
///
///     Costs costs = Costs::Of(row.material_type(), row.material_id(), row.material_num());
///     if (!costs.Pay()) return Toast(Costs::NotEnough);
///
/// Diamonds are not paid this way: the game service takes them.
class Costs : public std::vector<Cost> {
public:
	using vector::vector;
	static constexpr int NotEnough = 191; ///< the text that refuses

	/// From the three parallel lists of a table row.
	static Costs Of(CSV::Ints types, CSV::Ints ids, CSV::Ints counts);
	Costs Times(int factor) const;
	/// The same, to be taken from another bag.
	Costs In(OperationPlace place) const;
	/// How many of it lie there.
	int Owned(const Cost &cost) const;

	/// Whether the player has all of it. An item that is named twice is needed twice.
	bool AreMet() const;
	/// How often he could pay it, up to `most`.
	int TimesMet(int most) const;
	/// What the missing part is worth, for screens that offer to make up for it.
	int MissingInDiamonds() const;

	/// Takes all of it; or nothing, and false, when something is missing.
	bool Pay() const;
	/// Takes as much of it as there is.
	void Take() const;

private:
	Costs Joined() const;

	OperationPlace place = OperationPlace::Normal;
};
