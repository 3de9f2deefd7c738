#pragma once

#include "engine/ui/Text.h"
#include "game/ui/tweens/Move.h"

#include "engine/base/Texts.h"

#include <functional>
#include <memory>
#include <vector>

struct Pet;

/// The top cell of a unit, on the player's half of the board or on the other.
struct BoardCell {
	int column = -1, line = -1;
	bool players = true;

	/// From "2_0"; off the board when the text is no such place.
	static BoardCell Read(std::string_view text);
	std::string Text() const { return Format("{0}_{1}", column, line); }
	bool IsOnBoard() const { return column >= 0 && line >= 0; }
	bool operator==(const BoardCell &) const = default;
};

/// Who stands where while the player arranges a formation, and the rules of moving them. No two ever share a cell.
class LineUp {
public:
	/// A pet, or null for the hero.
	using Member = std::shared_ptr<Pet>;
	struct Placed {
		Member member;
		BoardCell cell;
		int size;
	};

	int MaxColumn = 4;    ///< the last that is open
	int PetLimitNum = -1; ///< below 1 for any number; the hero does not count
	/// Who cannot be pushed off the board: the hero, or nobody of the party.
	bool heroMayLeave = true, petsMayLeave = true;

	/// Where the hero stands until the player puts him elsewhere: in the third column, or as far back as he can strike
	/// from.
	static BoardCell HeroStart();
	/// In cells; 0 for one who takes no part in formations.
	static int SizeOf(const Member &member);

	const std::vector<Placed> &All() const { return placed; }
	/// Null for none.
	const Placed *Find(const Member &member) const;
	const Placed *At(BoardCell cell) const;
	int PetCount() const;
	/// Whether no further pet may join.
	bool IsFull() const { return PetLimitNum >= 1 && PetCount() >= PetLimitNum; }

	/// False when it stands already, does not fit there, or would be one too many.
	bool Put(const Member &member, BoardCell cell);
	/// Those in the way go to the column that it leaves, or off the board. False when nothing has changed.
	bool Move(const Member &member, BoardCell cell);
	void TakeOff(const Member &member);
	void Clear(bool withHero);

	/// Puts the hero where he starts, unless he stands where he can strike.
	void ArrangeHero();
	/// Fills the columns from the front with the first of them that fit and are allowed at that moment.
	void ArrangeFromFront(const std::vector<Member> &members, const std::function<bool(const Member &)> &allowed);
	/// Each as far back as it can see from, and those who find no room there wherever there is some.
	void ArrangeByView(const std::vector<Member> &members);
	/// The same for those who travel together: the pets use the first four columns, and the hero stands behind those
	/// that see farthest. Whoever stands already stays there.
	void ArrangeParty(const std::vector<Member> &pets, bool withHero);

private:
	/// Each group into its column, and those who find no room there wherever there is some.
	template<class Groups> void FillColumns(Groups &byColumn);
	bool IsFree(BoardCell cell, int size) const;
	bool HasRoomFor(const std::vector<Placed> &others, BoardCell column) const;
	bool PutAround(const Placed &displaced, BoardCell column);
	/// Puts them below each other from the first free line on, passing over those who do not fit.
	void FillColumn(int column, const std::vector<Member> &members);

	std::vector<Placed> placed;
};
