/*
 * Keeps the list of who stands where and changes it under the rules of the board. Put is the gate
 * for single placements: it refuses duplicates, taken cells and pets beyond the limit, and the
 * arranging methods lean on those refusals instead of checking themselves. Move tries everything
 * on a copy and takes it over only when it has worked out.
 */
#include "game/fight/lineups/LineUp.h"

#include "game/fight/engine/NewFightUnitCode.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"
#include "tables/role_def.h"

#include <algorithm>
#include <map>

namespace {

constexpr int Lines = NewFightUnitCode::Lines;

bool Overlaps(const LineUp::Placed &one, BoardCell cell, int size) {
	return one.cell.players == cell.players && one.cell.column == cell.column && one.cell.line < cell.line + size &&
	       cell.line < one.cell.line + one.size;
}

const CSV::role_def *Role() { return CSV::role_def::Get(PlayerData::GetHero()->ID); }

int ViewOf(const LineUp::Member &member) {
	return member ? PetData::GetPetGroupAttackVision(*member) : Role() ? Role()->group_attack_vision() : 0;
}

} // namespace

BoardCell BoardCell::Read(std::string_view text) {
	auto parts = Split(text, "_");
	return parts.size() < 2 ? BoardCell() : BoardCell{ToInt(parts[0], -1), ToInt(parts[1], -1)};
}

// Columns count from 0 and reach from 1: a reach of 2 gives column 1, and a reach of 4 is held at
// column 2.
BoardCell LineUp::HeroStart() { return {std::clamp(ViewOf(nullptr) - 1, 0, 2), 0}; }

int LineUp::SizeOf(const Member &member) {
	if (!member) return Role() ? Role()->group_grid() : 0;
	auto *species = CSV::pet_def::Find(member->ID);
	return species ? species->group_grid() : 0;
}

const LineUp::Placed *LineUp::Find(const Member &member) const {
	auto found = std::ranges::find(placed, member, &Placed::member);
	return found != placed.end() ? &*found : nullptr;
}

const LineUp::Placed *LineUp::At(BoardCell cell) const {
	auto found = std::ranges::find_if(placed, [&](const Placed &one) { return Overlaps(one, cell, 1); });
	return found != placed.end() ? &*found : nullptr;
}

int LineUp::PetCount() const { return int(placed.size()) - (Find(nullptr) ? 1 : 0); }

bool LineUp::IsFree(BoardCell cell, int size) const {
	return NewFightUnitCode::IsOnGrid(cell.column, cell.line, size) && cell.column <= MaxColumn &&
	       std::ranges::none_of(placed, [&](const Placed &one) { return Overlaps(one, cell, size); });
}

bool LineUp::Put(const Member &member, BoardCell cell) {
	int size = SizeOf(member);
	if (Find(member) || !IsFree(cell, size) || (member && IsFull())) return false;
	placed.push_back({member, cell, size});
	return true;
}

void LineUp::TakeOff(const Member &member) {
	std::erase_if(placed, [&](const Placed &one) { return one.member == member; });
}

void LineUp::Clear(bool withHero) {
	std::erase_if(placed, [&](const Placed &one) { return withHero || one.member; });
}

// Moving

bool LineUp::Move(const Member &member, BoardCell cell) {
	if (!Find(member)) return false;
	const Placed moved = *Find(member);
	if (!NewFightUnitCode::IsOnGrid(cell.column, cell.line, moved.size) || cell.column > MaxColumn) return false;

	// Every refusal below simply drops this copy, so a failed move leaves the real line-up
	// untouched.
	LineUp next = *this;
	next.TakeOff(moved.member);
	std::vector<Placed> inTheWay;
	for (const Placed &one : next.placed)
		if (Overlaps(one, cell, moved.size)) inTheWay.push_back(one);
	// Units in the way never change halves, so a move to the other half needs free cells.
	if (!inTheWay.empty() && (cell.players != moved.cell.players || !next.HasRoomFor(inTheWay, moved.cell)))
		return false;

	std::ranges::sort(inTheWay, {}, [](const Placed &one) { return one.cell.line; });
	// All of them leave before any is put back, so that they do not block each other.
	for (const Placed &one : inTheWay) next.TakeOff(one.member);
	next.placed.push_back({moved.member, cell, moved.size});
	// HasRoomFor looks at sums, not at a real packing, and the moved unit may now stand in that
	// same column. So a place can still be missing here, and then only those who may leave drop
	// off the board.
	for (const Placed &one : inTheWay)
		if (!next.PutAround(one, moved.cell) && !(one.member ? petsMayLeave : heroMayLeave)) return false;
	*this = std::move(next);
	return true;
}

bool LineUp::HasRoomFor(const std::vector<Placed> &others, BoardCell column) const {
	int free = 0, run = 0, longest = 0;
	for (column.line = 0; column.line < Lines; column.line++) {
		// For lines that are free, free, taken, free, the total is 3 and the longest run is 2.
		// Units of size 1 and 2 pass, since 3 - 1 - 2 = 0; two of size 2 fail, since the total
		// falls below 0.
		run = At(column) ? 0 : run + 1;
		free += run > 0;
		longest = std::max(longest, run);
	}
	return std::ranges::all_of(others,
	                           [&](const Placed &one) { return one.size <= longest && (free -= one.size) >= 0; });
}

/// In its own line if it can, else in the next below, else from the top.
bool LineUp::PutAround(const Placed &displaced, BoardCell column) {
	for (int step = 0; step < Lines; step++) {
		column.line = (displaced.cell.line + step) % Lines;
		if (Put(displaced.member, column)) return true;
	}
	return false;
}

// Arranging

void LineUp::ArrangeHero() {
	// With a reach of 3 he may stay in columns 0 to 2. If he does, the Put below refuses him as
	// already standing.
	if (const Placed *hero = Find(nullptr); hero && hero->cell.column >= ViewOf(nullptr)) TakeOff(nullptr);
	Put(nullptr, HeroStart());
}

void LineUp::ArrangeFromFront(const std::vector<Member> &members, const std::function<bool(const Member &)> &allowed) {
	for (int column = 0; column <= MaxColumn; column++)
		for (int line = 0; line < Lines; line++)
			for (const Member &member : members)
				if (At({column, line}) || (allowed(member) && Put(member, {column, line}))) break;
}

void LineUp::FillColumn(int column, const std::vector<Member> &members) {
	int line = 0;
	while (line < Lines && At({column, line})) line++;
	// The line advances only past someone who was placed, so a smaller member can take the spot
	// that a larger one did not fit.
	for (const Member &member : members)
		if (Put(member, {column, line})) line += SizeOf(member);
}

template<class Groups> void LineUp::FillColumns(Groups &byColumn) {
	// Groups are keyed from 1, so those with key 3 go to column 2. Every column gets its own group
	// first; otherwise the leftovers of one group could take the room of another. In the second
	// pass Put refuses those who already stand.
	for (int column = 0; column <= MaxColumn; column++) FillColumn(column, byColumn[column + 1]);
	for (int column = 0; column <= MaxColumn; column++)
		for (const auto &[view, group] : byColumn) FillColumn(column, group);
}

void LineUp::ArrangeByView(const std::vector<Member> &members) {
	std::map<int, std::vector<Member>, std::greater<>> byView;
	for (const Member &member : members)
		if (SizeOf(member) > 0) byView[ViewOf(member)].push_back(member);
	FillColumns(byView);
}

void LineUp::ArrangeParty(const std::vector<Member> &pets, bool withHero) {
	constexpr int LastOfPets = 4;
	std::map<int, std::vector<Member>> byColumn;
	for (const Member &pet : pets)
		if (SizeOf(pet) > 0) byColumn[std::clamp(ViewOf(pet), 1, LastOfPets)].push_back(pet);
	// Read before the hero joins. With pets in groups 2 and 3 he gets group 4, which is column 3,
	// right behind them. Without pets he gets group 2, which is column 1.
	int last = byColumn.empty() ? 1 : byColumn.rbegin()->first;
	if (withHero) byColumn[last + 1].push_back(nullptr);
	FillColumns(byColumn);
}
