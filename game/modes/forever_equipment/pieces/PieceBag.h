#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"

/// The pieces of lasting gear that the player holds and wears. Equal ones lie in one stack.
class PieceBag {
public:
	using Piece = std::shared_ptr<ForeverEquipInfo>;
	static constexpr int Places = 5; ///< in which pieces are worn, numbered from 0
	/// The player has put a piece on or off, let one grow or recycled some.
	static Global<Signal<>> changed;

	static Piece CreatForeverEquip(int EquipID, int Advance, int Lv, int AddStar);
	/// By a row of forever_equipment_drop_def; null when there is no such row.
	static Piece CreatForeverEquip(int DropTabID);

	/// Puts it on the stack of its equals, or keeps it as a new one. Gives the stack.
	static Piece AddForeverEquip(Piece piece);
	static Piece GetForevementEquip(int ID, int Advance, int Lv, int AddStar);
	/// Takes as many of that kind as there are, up to `Num`.
	static void DeleteForeverEquip(int ID, int Advance, int Lv, int AddStar, int Num);
	/// Takes as many from one stack.
	static void DeleteForeverEquip(const Piece &stack, int Num);
	/// Sorts the bag: by grade, level and star, the lowest first.
	static void SORT();

	static Piece Worn(int place);
	/// Where a piece with that id is worn, -1 for nowhere. Nobody wears two of a kind.
	static int GetSameIDEquipRaic(int ID);
	/// Moves one piece of a stack to a place. What was worn there, or is of the same kind, goes back into the bag.
	static void Wear(const ForeverEquipInfo &stack, int place);
	static void TakeOff(int place);
};
