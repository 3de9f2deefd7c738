/*
 * Moves pieces between the bag, a list of shared stacks, and the worn places, a map keyed by the
 * place number as text. A stack is told by id, star, level and grade, and adding merges by these
 * four. Wear and TakeOff raise `changed` themselves after the move; the functions that add or
 * delete do not, so whoever calls them directly has to.
 */
#include "game/modes/forever_equipment/pieces/PieceBag.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/ListenMouseClick.h"
#include "tables/forever_equipment_drop_def.h"

#include <algorithm>
#include <tuple>

Global<Signal<>> PieceBag::changed;

static ForeverEquipSystem &Gear() { return *GameInfoData::Me->foreverEquipSystem; }

// Num and IsUse are left out on purpose of the comparison: they say how many there are and where,
// not what kind it is.
static bool IsSameKind(const ForeverEquipInfo &a, const ForeverEquipInfo &b) {
	return a.ID == b.ID && a.AddStar == b.AddStar && a.Lv == b.Lv && a.Advance == b.Advance;
}

PieceBag::Piece PieceBag::CreatForeverEquip(int EquipID, int Advance, int Lv, int AddStar) {
	return std::make_shared<ForeverEquipInfo>(
	    ForeverEquipInfo{.ID = EquipID, .AddStar = AddStar, .Lv = Lv, .Advance = Advance});
}

PieceBag::Piece PieceBag::CreatForeverEquip(int DropTabID) {
	auto *drop = CSV::forever_equipment_drop_def::Get(DropTabID);
	if (!drop) return nullptr;
	return CreatForeverEquip(drop->name_id(), drop->initial_grade(), drop->initial_lv(), drop->initial_star());
}

PieceBag::Piece PieceBag::AddForeverEquip(Piece piece) {
	auto &bag = Gear().ForeverEquipBag;
	auto stack = std::ranges::find_if(bag, [&](auto &held) { return IsSameKind(*held, *piece); });
	// Without an equal, the given object itself becomes the stack. Otherwise just its Num is added
	// and the object stays outside the bag, so callers should go on with the result.
	if (stack == bag.end()) return bag.emplace_back(std::move(piece));
	(*stack)->Num = NumFormat::Sum((*stack)->Num, piece->Num);
	return *stack;
}

PieceBag::Piece PieceBag::GetForevementEquip(int ID, int Advance, int Lv, int AddStar) {
	auto &bag = Gear().ForeverEquipBag;
	ForeverEquipInfo wanted{.ID = ID, .AddStar = AddStar, .Lv = Lv, .Advance = Advance};
	auto stack = std::ranges::find_if(bag, [&](auto &held) { return IsSameKind(*held, wanted); });
	return stack == bag.end() ? nullptr : *stack;
}

void PieceBag::DeleteForeverEquip(int ID, int Advance, int Lv, int AddStar, int Num) {
	ListenMouseClick::NoteCost();
	ForeverEquipInfo wanted{.ID = ID, .AddStar = AddStar, .Lv = Lv, .Advance = Advance};
	// Several stacks may be drawn on: to take 5 from stacks of 3 and 4, the first is emptied and
	// erased and the second keeps 2. The predicate lowers Num as it goes, and once that is 0 the
	// remaining stacks stay untouched.
	std::erase_if(Gear().ForeverEquipBag, [&](auto &held) {
		if (Num < 1 || !IsSameKind(*held, wanted)) return false;
		int taken = std::min(held->Num, Num);
		held->Num -= taken;
		Num -= taken;
		return held->Num < 1;
	});
}

void PieceBag::DeleteForeverEquip(const Piece &stack, int Num) {
	stack->Num -= Num;
	// Erases by a copy of the pointer, because `stack` may refer to an element of the bag itself,
	// which shifts during the erasing.
	if (stack->Num < 1) std::erase(Gear().ForeverEquipBag, Piece(stack));
}

// Grade outweighs level, and level outweighs star. Equal ranks may change places: 2a, 2b, 1
// becomes 1, 2b, 2a, where a stable sort would keep 2a before 2b.
void PieceBag::SORT() {
	auto &bag = Gear().ForeverEquipBag;
	auto rank = [](const Piece &piece) { return std::tuple(piece->Advance, piece->Lv, piece->AddStar); };
	// By exchange: this settles the order of pieces that are as good.
	for (size_t i = 0; i < bag.size(); i++)
		for (size_t j = i + 1; j < bag.size(); j++)
			if (rank(bag[i]) > rank(bag[j])) std::swap(bag[i], bag[j]);
}

PieceBag::Piece PieceBag::Worn(int place) {
	auto *piece = Gear().ForeverEquipRailDic.Find(AsText(place));
	return piece ? *piece : nullptr;
}

int PieceBag::GetSameIDEquipRaic(int ID) {
	for (auto &[place, piece] : Gear().ForeverEquipRailDic)
		if (piece->ID == ID) return ToInt(place, -1);
	return -1;
}

// Does nothing for an empty place, nor for the -1 that GetSameIDEquipRaic gives when the id is not
// worn.
static void PutBack(int place) {
	auto piece = PieceBag::Worn(place);
	if (!piece) return;
	Gear().ForeverEquipRailDic.Erase(AsText(place));
	piece->IsUse = false;
	PieceBag::AddForeverEquip(piece);
}

void PieceBag::Wear(const ForeverEquipInfo &stack, int place) {
	constexpr int LastingGearWorn = 2; // of what is done only once
	// Works on a copy from here on, as `stack` may be the very entry that the deletion lowers or
	// erases.
	auto piece = CreatForeverEquip(stack.ID, stack.Advance, stack.Lv, stack.AddStar);
	if (!GetForevementEquip(piece->ID, piece->Advance, piece->Lv, piece->AddStar)) return;
	DeleteForeverEquip(piece->ID, piece->Advance, piece->Lv, piece->AddStar, 1);
	// Both calls are needed: the same id may be worn elsewhere while another piece fills the
	// target. If it is the same place, the second call finds it empty.
	PutBack(GetSameIDEquipRaic(piece->ID));
	PutBack(place);
	piece->IsUse = true;
	Gear().ForeverEquipRailDic[AsText(place)] = piece;
	TaskbarModule::SetTask1000State(LastingGearWorn);
	(*changed)();
}

void PieceBag::TakeOff(int place) {
	PutBack(place);
	(*changed)();
}
