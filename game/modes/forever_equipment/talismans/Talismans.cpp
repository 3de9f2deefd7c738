/*
 * Keeps the owned talismans in one list of the save, where slotIndex tells the slot a talisman is
 * worn in, and 0 that it is not worn. Lookups give shared records out of that list, so a change to
 * one changes the saved state. Advancing asks NextNeed for the price, pays it, and only then
 * raises the level or adds a record.
 */
#include "game/modes/forever_equipment/talismans/Talismans.h"

#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/save/GameInfoData.h"
#include "tables/talisman_def.h"

#include <algorithm>

static Records<TalismanInfo> &List() { return GameInfoData::Me->talismanSystem->talismanList; }

template<class Value> static Talismans::Talisman FindBy(Value TalismanInfo::*member, int value) {
	auto found = std::ranges::find_if(List(), [=](auto &talisman) { return talisman.get()->*member == value; });
	return found == List().end() ? nullptr : *found;
}

Talismans::Talisman Talismans::Owned(int id) { return FindBy(&TalismanInfo::ID, id); }
Talismans::Talisman Talismans::In(int slot) { return FindBy(&TalismanInfo::slotIndex, slot); }

std::vector<int> Talismans::Unworn() {
	std::vector<int> ids;
	for (auto &talisman : List())
		if (!talisman->slotIndex) ids.push_back(talisman->ID);
	return ids;
}

void Talismans::PutOn(int id, int slot) {
	auto talisman = Owned(id);
	// Leaves before TakeOff, so an id that is not owned does not empty the slot.
	if (!talisman) return;
	TakeOff(slot);
	talisman->slotIndex = slot;
}

void Talismans::TakeOff(int slot) {
	if (auto worn = In(slot)) worn->slotIndex = 0;
}

int Talismans::NextNeed(const CSV::talisman_def &row) {
	auto owned = Owned(row.id());
	int level = owned ? owned->advanceLv : 0;
	// The present level is the index of the next price: with chips of 10 and 20 and a maximum of
	// 2, one not yet owned needs 10, level 1 needs 20, level 2 gives 0.
	return level >= 0 && level < row.advance_max() && level < row.advance_chip().size() ? row.advance_chip()[level] : 0;
}

bool Talismans::Advance(const CSV::talisman_def &row) {
	int need = NextNeed(row);
	if (need < 1 || !Costs{{PropType::TalismanShard, row.id(), need}}.Pay()) return false;
	if (auto owned = Owned(row.id()))
		owned->advanceLv++;
	else
		List().push_back(std::make_shared<TalismanInfo>(TalismanInfo{.ID = row.id(), .advanceLv = 1}));
	return true;
}
