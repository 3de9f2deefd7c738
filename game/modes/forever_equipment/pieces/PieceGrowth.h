#pragma once

#include "game/items/costs/Costs.h"
#include "game/modes/forever_equipment/pieces/PieceBag.h"

#include <vector>

/// How a piece of lasting gear grows. A worn piece stays where it is; of a stack one piece leaves, and joins its new
/// equals.
class PieceGrowth {
public:
	static constexpr int LevelsAGrade = 10; ///< and a piece has as many grades as stars
	enum ForevrEquipEventType : int {
		装备升级, ///< a level
		装备升阶, ///< a grade
		装备升品, ///< a star
		装备重铸, ///< recast: it becomes other pieces
		装备还原, ///< reduced: it gives its materials back
		无        ///< nothing
	};
	/// The next step besides a star: a level, at the last one of a grade the next grade, or nothing while the stars do
	/// not reach further.
	static ForevrEquipEventType GetEventType(const ForeverEquipInfo &piece);
	/// The materials of that step.
	static Costs Materials(const ForeverEquipInfo &piece);

	/// Other pieces, which a new grade uses up, and how many of each stack.
	struct Used {
		PieceBag::Piece stack;
		int count;
	};
	using Choice = std::vector<Used>;
	static int Sum(const Choice &choice);
	static int CountOf(const Choice &choice, const ForeverEquipInfo &stack);

	/// What pieces have to be to be used up for this one.
	enum Kind { SameID, AnyID, SameStar };
	static int Need(const ForeverEquipInfo &piece, Kind kind);
	/// The stacks that can give some, and how many besides those that another choice holds. Those with the fewest
	/// stars and levels stand first, as whoever lets the game choose takes them in this order.
	static Choice Offered(const ForeverEquipInfo &piece, Kind kind, const Choice &reserved);
	/// As many of these as are needed.
	static Choice Choose(const ForeverEquipInfo &piece, Kind kind, const Choice &reserved);

	/// Whether everything for the next step is there and chosen.
	static bool CanGrow(const ForeverEquipInfo &piece, const Choice &same, const Choice &any);
	/// Takes that step. Gives the piece or the stack that it joined; null, and takes nothing, when something is
	/// missing.
	static PieceBag::Piece Grow(const PieceBag::Piece &piece, const Choice &same, const Choice &any);
	/// Adds a star, for copies with as many stars.
	static PieceBag::Piece AddStar(const PieceBag::Piece &piece);
};
