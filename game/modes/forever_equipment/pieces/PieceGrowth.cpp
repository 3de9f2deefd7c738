/*
 * Finds the next step of a piece, what it costs, and carries it out. GetEventType decides between
 * level and grade, and Materials, CanGrow and Grow all follow it. A level costs materials alone, a
 * grade also uses up other pieces, and AddStar is a separate path paid in copies. A Choice points
 * at stacks of the bag and is matched by address, so it has to come from the bag as it stands.
 * Raise makes the change and raises PieceBag::changed.
 */
#include "game/modes/forever_equipment/pieces/PieceGrowth.h"

#include "game/modes/forever_equipment/pieces/PieceValues.h"
#include "game/modes/forever_equipment/pieces/recycling/Recycling.h"
#include "game/save/GameInfoData.h"
#include "tables/forever_equipment_strengthen_def.h"

#include <algorithm>
#include <numeric>

// With 3 stars and grade 1, level 19 still gains a level, level 20 calls for grade 2, and at grade
// 3 nothing is left. As the stars are checked first, a piece without stars cannot gain even a
// level.
PieceGrowth::ForevrEquipEventType PieceGrowth::GetEventType(const ForeverEquipInfo &piece) {
	if (piece.Advance >= piece.AddStar) return 无;
	return piece.Lv >= (piece.Advance + 1) * LevelsAGrade ? 装备升阶 : 装备升级;
}

Costs PieceGrowth::Materials(const ForeverEquipInfo &piece) {
	switch (GetEventType(piece)) {
	case 装备升级: return Recycling::LvUpNeedMaterial(piece.ID, piece.Lv + 1);
	case 装备升阶: return Recycling::AdvanceUpMaterial(piece.ID, piece.Advance + 1);
	default: return {};
	}
}

int PieceGrowth::Sum(const Choice &choice) {
	return std::accumulate(choice.begin(), choice.end(), 0, [](int sum, const Used &used) { return sum + used.count; });
}

// Compares addresses, not kinds: a different object with the same values counts as 0.
int PieceGrowth::CountOf(const Choice &choice, const ForeverEquipInfo &stack) {
	auto found = std::ranges::find_if(choice, [&](const Used &used) { return used.stack.get() == &stack; });
	return found == choice.end() ? 0 : found->count;
}

int PieceGrowth::Need(const ForeverEquipInfo &piece, Kind kind) {
	auto *row = CSV::forever_equipment_strengthen_def::Get(piece.ID);
	if (!row || piece.AddStar < 0 || piece.Advance < 0) return 0;
	// A step beyond the end of the row, or a negative count in it, means that no pieces are
	// needed.
	auto at = [](CSV::Ints counts, int step) { return step < counts.size() ? std::max(counts[step], 0) : 0; };
	if (kind == SameStar) return at(row->star_material_equip(), piece.AddStar);
	return at(kind == SameID ? row->grade_material_equip() : row->grade_material_equip_current(), piece.Advance);
}

PieceGrowth::Choice PieceGrowth::Offered(const ForeverEquipInfo &piece, Kind kind, const Choice &reserved) {
	Choice offered;
	for (auto &stack : GameInfoData::Me->foreverEquipSystem->ForeverEquipBag) {
		// For a star the copies must have exactly as many stars. For a grade fewer stars will do,
		// but the grade must be the same.
		bool fits = kind == SameStar ? stack->AddStar == piece.AddStar
		                             : stack->AddStar <= piece.AddStar && stack->Advance == piece.Advance;
		if (!fits || (kind != AnyID && stack->ID != piece.ID)) continue;
		// The piece must not be used up for itself, so one is held back when it is this very
		// stack: of 3, with 1 reserved by the other choice, 1 is offered.
		int count = stack->Num - (stack.get() == &piece) - CountOf(reserved, *stack);
		if (count > 0) offered.push_back({stack, count});
	}
	std::ranges::stable_sort(offered, {},
	                         [](const Used &used) { return std::pair(used.stack->AddStar, used.stack->Lv); });
	return offered;
}

// Takes from the front: a need of 3 with offers of 2 and 4 gives 2 and 1. When the offers fall
// short the choice is simply smaller, so callers compare its Sum with Need.
PieceGrowth::Choice PieceGrowth::Choose(const ForeverEquipInfo &piece, Kind kind, const Choice &reserved) {
	int need = Need(piece, kind);
	Choice chosen;
	for (auto &[stack, count] : Offered(piece, kind, reserved)) {
		if (need < 1) break;
		chosen.push_back({stack, std::min(count, need)});
		need -= chosen.back().count;
	}
	return chosen;
}

/// Whether the bag still has all that was chosen.
static bool IsThere(const ForeverEquipInfo &piece, PieceGrowth::Kind kind, const PieceGrowth::Choice &chosen,
                    const PieceGrowth::Choice &reserved) {
	// The bag may have changed since the choice was made. Leaving out what the other choice holds
	// keeps one piece from counting for both.
	auto offered = PieceGrowth::Offered(piece, kind, reserved);
	return std::ranges::all_of(chosen,
	                           [&](auto &used) { return used.count <= PieceGrowth::CountOf(offered, *used.stack); });
}

bool PieceGrowth::CanGrow(const ForeverEquipInfo &piece, const Choice &same, const Choice &any) {
	if (GetEventType(piece) == 无 || !Materials(piece).AreMet()) return false;
	if (GetEventType(piece) == 装备升级) return true;
	return Sum(same) >= Need(piece, SameID) && Sum(any) >= Need(piece, AnyID) && IsThere(piece, SameID, same, any) &&
	       IsThere(piece, AnyID, any, same);
}

static void UseUp(const PieceGrowth::Choice &choice) {
	for (auto &used : choice) {
		// The choice owns a pointer to the stack, so this reference stays valid even when the
		// deletion drops the stack from the bag.
		const ForeverEquipInfo &stack = *used.stack;
		PieceBag::DeleteForeverEquip(stack.ID, stack.Advance, stack.Lv, stack.AddStar, used.count);
	}
}

/// Changes the piece itself where it is worn, else one of its stack.
template<class Change> static PieceBag::Piece Raise(const PieceBag::Piece &piece, Change change) {
	auto &bag = GameInfoData::Me->foreverEquipSystem->ForeverEquipBag;
	PieceBag::Piece grown = piece;
	// A piece that is not in the bag is taken as worn and changed in place; nothing has to be
	// merged.
	if (std::ranges::find(bag, piece) == bag.end()) {
		change(*piece);
	} else {
		// One piece is split off before the change, since changing the stack would raise all of
		// it. A stack of 3 at level 4 becomes 2 at level 4 and one at level 5, which joins any
		// equals.
		auto one = PieceBag::CreatForeverEquip(piece->ID, piece->Advance, piece->Lv, piece->AddStar);
		PieceBag::DeleteForeverEquip(one->ID, one->Advance, one->Lv, one->AddStar, 1);
		change(*one);
		grown = PieceBag::AddForeverEquip(one);
	}
	(*PieceBag::changed)();
	return grown;
}

PieceBag::Piece PieceGrowth::Grow(const PieceBag::Piece &piece, const Choice &same, const Choice &any) {
	// Pay stands last, so that no materials go unless the chosen pieces have passed too.
	if (!CanGrow(*piece, same, any) || !Materials(*piece).Pay()) return nullptr;
	// Read before Raise, because the change itself can alter what the next step is.
	bool isGrade = GetEventType(*piece) == 装备升阶;
	if (isGrade) UseUp(any), UseUp(same);
	return Raise(piece, [isGrade](ForeverEquipInfo &one) { (isGrade ? one.Advance : one.Lv)++; });
}

PieceBag::Piece PieceGrowth::AddStar(const PieceBag::Piece &piece) {
	if (piece->AddStar >= PieceValues::MostStars) return nullptr;
	// Copies are chosen here without asking the player, those with the lowest level first, and
	// nothing is used up before the count is known to suffice.
	Choice copies = Choose(*piece, SameStar, {});
	if (Sum(copies) < Need(*piece, SameStar)) return nullptr;
	UseUp(copies);
	return Raise(piece, [](ForeverEquipInfo &one) { one.AddStar++; });
}
