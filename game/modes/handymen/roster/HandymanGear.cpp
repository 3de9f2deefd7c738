/*
 * Moves gear between the bag and helpers' slots, and makes higher levels out of materials. A slot
 * holds a piece's id, or 0 when it is empty. Asking whether something can be made and paying for
 * it both use the list that Materials builds by recursion, so they agree on what it takes. A piece
 * that leaves a slot goes through IntoBag, except in LvUp, where it is used up in the making.
 */
#include "game/modes/handymen/roster/HandymanGear.h"

#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/handymen/BestFirst.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/research/ResearchWork.h"
#include "game/modes/handymen/roster/Roster.h"
#include "tables/partner_equipment_def.h"

#include <algorithm>
#include <numeric>

using Piece = CSV::partner_equipment_def;

static constexpr int Gear = PropType::HandymanEquipment;

// Ignores 0, so that callers can pass on whatever a slot held without asking whether it was empty.
static void IntoBag(int piece) {
	if (piece) DropModule::AddDropProp(Gear, piece, 1, DropPropWay::其他);
}

// The values in the type column of the gear table.
enum Wearers : int { Workers = 1, Scientists };

// Whoever is not a worker is taken for a scientist here. An unknown piece fits nobody.
bool HandymanGear::IsFit(int handymanID, int EquipID) {
	auto *piece = Piece::Find(EquipID);
	return piece && piece->type() == (HandyManModule::IsWorker(handymanID) ? Workers : Scientists);
}

int HandymanGear::FirstAbility(int EquipID) {
	auto *piece = Piece::Find(EquipID);
	return piece && piece->type() == Scientists ? HandymanAbilities::FirstScience : 1;
}

// Levels of one line share res_id, and a higher level has a higher id. With 20100 and 20200 in one
// line, wearing 20200 answers yes for 20100, but not the other way round.
bool HandymanGear::IsHaveEquip(const Handyman &handyman, int EquipID) {
	auto *wanted = Piece::Find(EquipID);
	return wanted && std::ranges::any_of(handyman.EquipList, [&](int id) {
		       auto *worn = Piece::Find(id);
		       return worn && worn->res_id() == wanted->res_id() && id >= EquipID;
	       });
}

// Making the next level

static void AddTo(Costs &costs, const Cost &cost) {
	// One entry for each type and id: needs that come from several branches of the recursion are
	// added up there, so the list states the whole amount.
	auto same = std::ranges::find_if(costs, [&](auto &c) { return c.type == cost.type && c.id == cost.id; });
	if (same == costs.end())
		costs.push_back(cost);
	else
		same->count = NumFormat::Sum(same->count, cost.count);
}

// Without a recipe the piece itself is asked for, so a missing one shows up as a cost that is not
// met. `levels` falls by one with each step down and ends the recursion even if recipes should
// lead in a circle.
static Costs Materials(int id, int num, int worn, int levels) {
	auto *piece = Piece::Find(id);
	bool hasRecipe = piece && !piece->upgrade_material_types().empty() && piece->upgrade_material_types()[0] != 0;
	if (!hasRecipe || levels < 1) return {{Gear, id, num}};
	Costs costs;
	for (Cost cost :
	     Costs::Of(piece->upgrade_material_types(), piece->upgrade_material_ids(), piece->upgrade_material_nums())
	         .Times(num)) {
		if (cost.type != Gear) {
			AddTo(costs, cost);
			continue;
		}
		// The worn piece covers one of the need: a recipe that takes 1 of it then asks the bag for
		// 0. Deeper calls pass 0 for `worn`, so it is counted at the top only.
		if (cost.id == worn) cost.count--;
		int owned = cost.Owned(), missing = cost.count - owned;
		// What is there is taken as it is, and only the rest is made. Of 3 needed with 1 owned, 1
		// is listed here and the materials for 2 are added below.
		AddTo(costs, {Gear, cost.id, std::min(owned, cost.count)});
		if (missing < 1) continue;
		for (const Cost &part : Materials(cost.id, missing, 0, levels - 1)) AddTo(costs, part);
	}
	return costs;
}

Costs HandymanGear::EquipCanSynthesizesMaterial(int EquipID, int num, int BaseEquipID) {
	constexpr int MostLevels = 100; // as many as an id can tell
	return Materials(EquipID, num, BaseEquipID, MostLevels);
}

bool HandymanGear::EquipIsCanSynthesizes(int EquipID, int BaseEquip) {
	return EquipID != 0 && EquipCanSynthesizesMaterial(EquipID, 1, BaseEquip).AreMet();
}

bool HandymanGear::DeleteSynthesizesMaterial(int EquipID, int BaseEquip) {
	return EquipID != 0 && EquipCanSynthesizesMaterial(EquipID, 1, BaseEquip).Pay();
}

// The table only points upwards, so this goes through the rows until one names the piece as its
// next level.
int HandymanGear::GetBaseEquip(int EquipID) {
	for (const Piece &piece : Piece::ms_table)
		if (piece.upgrade_id() == EquipID) return piece.id();
	return 0;
}

bool HandymanGear::Synthesize(int EquipID) {
	if (!DeleteSynthesizesMaterial(EquipID, 0)) return false;
	IntoBag(EquipID);
	return true;
}

// The worn piece is passed as the base, so none is taken from the bag in its place; it is used up
// by being overwritten. The slot changes only after everything has been paid.
bool HandymanGear::LvUp(Handyman &handyman, int slot) {
	auto *piece = Piece::Find(handyman.EquipList.at(slot));
	if (!piece || !DeleteSynthesizesMaterial(piece->upgrade_id(), piece->id())) return false;
	handyman.EquipList[slot] = piece->upgrade_id();
	return true;
}

// Wearing

bool HandymanGear::PutOn(Handyman &handyman, int slot, int EquipID) {
	// Fit comes first, so a piece that does not suit him is not taken out of the bag. Paying is
	// what removes it from there.
	if (!IsFit(handyman.ID, EquipID) || !Costs{{Gear, EquipID, 1}}.Pay()) return false;
	ResearchWork::KeepDone();
	IntoBag(std::exchange(handyman.EquipList.at(slot), EquipID));
	return true;
}

// The piece does not pass through the bag. Whether it fits is not asked here, so that is up to the
// caller. If both places are the same slot, it is emptied, filled again with the same piece, and
// nothing goes into the bag.
bool HandymanGear::PutOn(Handyman &handyman, int slot, Handyman &owner, int from) {
	ResearchWork::KeepDone();
	int piece = std::exchange(owner.EquipList.at(from), 0);
	if (!piece) return false;
	IntoBag(std::exchange(handyman.EquipList.at(slot), piece));
	return true;
}

void HandymanGear::TakeOff(Handyman &handyman, int slot) {
	ResearchWork::KeepDone();
	IntoBag(std::exchange(handyman.EquipList.at(slot), 0));
}

std::vector<int> HandymanGear::SparePieces(const Handyman &handyman) {
	std::vector<int> pieces;
	for (auto &prop : PlayerData::GetbackpackInfo()->PropList)
		if (prop->Type == Gear && IsFit(handyman.ID, prop->ID) && !Util::ArrayContain(pieces, prop->ID))
			pieces.push_back(prop->ID);
	return pieces;
}

// Each slot gets the best piece left that beats what it holds. With slots worth 5, nothing and 9,
// and pieces worth 7 and 6 in the bag, the empty slot takes 7, the 5 gives way to 6, and the 9
// stays. The result is true even if nothing was better.
bool HandymanGear::PutOnBest(Handyman &handyman) {
	std::vector<int> pieces = SparePieces(handyman);
	auto value = [](int piece) { return HandyManModule::GetEquipComprehensiveQuality(piece); };
	BestFirst(pieces, value);
	// The worst slots first, so that nothing is taken off which another slot could use.
	std::vector<int> slots(handyman.EquipList.size());
	std::iota(slots.begin(), slots.end(), 0);
	std::ranges::stable_sort(slots, {}, [&](int slot) {
		int worn = handyman.EquipList[slot];
		// An empty slot counts as -1 and so comes before one with a piece worth 0.
		return worn ? value(worn) : -1;
	});
	for (int slot : slots) {
		int worn = handyman.EquipList[slot];
		auto better = std::ranges::find_if(pieces, [&](int piece) {
			// `pieces` was gathered before the loop, so the bag is asked again: an earlier slot
			// may have taken the last one. Equal worth changes nothing.
			return BackpackModule::GetPropNum(Gear, piece) > 0 && (!worn || value(worn) < value(piece));
		});
		if (better != pieces.end()) PutOn(handyman, slot, *better);
	}
	return !pieces.empty();
}
