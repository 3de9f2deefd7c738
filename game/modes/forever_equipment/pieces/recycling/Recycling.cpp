/*
 * Works out what levels and grades cost, and turns pieces from the bag into materials or other
 * pieces. EquipReduction and EquipDecomposes only calculate; Recast and Reduce wrap them in the
 * same order: cut the request down to what the bag holds, work out the gains, exchange, then
 * announce the change once. A reduction adds up the very costs that LvUpNeedMaterial and
 * AdvanceUpMaterial give for each step, while a recast draws a number of pieces, then a star and
 * an ID for each.
 */
#include "game/modes/forever_equipment/pieces/recycling/Recycling.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/GrowthCurve.h"
#include "game/modes/forever_equipment/pieces/PieceBag.h"
#include "tables/forever_equipment_drop_def.h"
#include "tables/forever_equipment_strengthen_def.h"

#include <algorithm>
#include <map>
#include <numeric>
#include <span>

namespace {

// The place in the table is the star of the drawn piece. Only as many weights take part as the old
// piece has stars, so each is a share of their sum and not of 100.
constexpr int StarWeights[] = {40, 30, 20, 8, 2};

// The columns run side by side: entry i of ids, a, b and c belongs to types[i], so none may be
// shorter than types. A type of 0, or a curve value of 0 or less, gives no cost.
Costs StepCosts(int step, CSV::Ints types, CSV::Ints ids, CSV::Floats a, CSV::Floats b, CSV::Floats c) {
	Costs costs;
	for (int i = 0; i < types.size(); i++) {
		float count = types[i] ? GrowthCurve(step, a[i], b[i], c[i]) : 0;
		if (count > 0) costs.push_back({types[i], ids[i], Truncate(count)});
	}
	return costs;
}

/// One entry for each item.
void Add(Records<PropInfo> &list, int type, int id, int64_t num) {
	auto same = std::ranges::find_if(list, [&](auto &prop) { return prop->Type == type && prop->ID == id; });
	if (same != list.end())
		(*same)->Num = NumFormat::Sum((*same)->Num, num);
	else
		list.push_back(std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = NumFormat::Count(num)}));
}

/// Leaves only what the bag holds.
void KeepHeld(Records<ForeverEquipInfo> &pieces) {
	std::map<PieceBag::Piece, int> chosen; // a stack may be named twice
	std::erase_if(pieces, [&](auto &piece) {
		auto stack = PieceBag::GetForevementEquip(piece->ID, piece->Advance, piece->Lv, piece->AddStar);
		// With 5 held, and 3 and then 4 asked for, the first entry keeps 3 and the second gets 2.
		// Num is written to the record itself, so the pieces passed in must not be the bag's own
		// stacks.
		piece->Num = stack ? std::min(piece->Num, stack->Num - chosen[stack]) : 0;
		if (piece->Num < 1) return true;
		chosen[stack] += piece->Num;
		return false;
	});
}

// Takes Num as it stands, so KeepHeld has to run before.
void Exchange(const Records<ForeverEquipInfo> &pieces, const Records<PropInfo> &gains) {
	for (auto &piece : pieces)
		PieceBag::DeleteForeverEquip(piece->ID, piece->Advance, piece->Lv, piece->AddStar, piece->Num);
	for (auto &prop : gains) DropModule::AddDropProp(prop->Type, prop->ID, prop->Num, DropPropWay::退还);
}

} // namespace

Costs Recycling::LvUpNeedMaterial(int EquipID, int Lv) {
	auto *row = CSV::forever_equipment_strengthen_def::Get(EquipID);
	// An ID without a row costs nothing, and so a reduction gives nothing back for it.
	if (!row) return {};
	return StepCosts(Lv, row->lv_material_types(), row->lv_material_ids(), row->lv_material_paras1(),
	                 row->lv_material_paras2(), row->lv_material_paras3());
}

Costs Recycling::AdvanceUpMaterial(int EquipID, int Advance) {
	auto *row = CSV::forever_equipment_strengthen_def::Get(EquipID);
	if (!row) return {};
	return StepCosts(Advance, row->grade_material_types(), row->grade_material_ids(), row->grade_material_paras1(),
	                 row->grade_material_paras2(), row->grade_material_paras3());
}

Records<PropInfo> Recycling::EquipReduction(const Records<ForeverEquipInfo> &pieces) {
	Records<PropInfo> back;
	for (auto &piece : pieces) {
		auto add = [&](const Costs &costs) {
			for (const Cost &cost : costs) Add(back, cost.type, cost.id, int64_t(cost.count) * piece->Num);
		};
		// Every step from 1 up to the present one is added: two copies of level 3 give back the
		// costs of levels 1, 2 and 3, twice each. Grades follow the same way.
		for (int lv = 1; lv <= piece->Lv; lv++) add(LvUpNeedMaterial(piece->ID, lv));
		for (int grade = 1; grade <= piece->Advance; grade++) add(AdvanceUpMaterial(piece->ID, grade));
	}
	return back;
}

// Each copy draws its own number of pieces, and each of those its own star and ID. When
// RandomEquipID finds no row, that draw yields nothing.
Records<PropInfo> Recycling::EquipDecomposes(const Records<ForeverEquipInfo> &pieces) {
	Records<PropInfo> made;
	for (auto &piece : pieces)
		for (int copy = 0; copy < piece->Num; copy++)
			for (int left = GetDecomposesNum(piece->AddStar); left > 0; left--)
				if (int drop = RandomEquipID(RandomStar(piece->AddStar)))
					Add(made, PropType::ForeverEquipment, drop, 1);
	return made;
}

Records<PropInfo> Recycling::Recast(Records<ForeverEquipInfo> &pieces) {
	// Comes before the draw, so that pieces which the bag lacks yield nothing.
	KeepHeld(pieces);
	Records<PropInfo> made = EquipDecomposes(pieces);
	Exchange(pieces, made);
	(*PieceBag::changed)();
	return made;
}

Records<PropInfo> Recycling::Reduce(Records<ForeverEquipInfo> &pieces) {
	KeepHeld(pieces);
	Records<PropInfo> back = EquipReduction(pieces);
	Exchange(pieces, back);
	// Exchange has removed the grown pieces; as many come back with their stars, but with level
	// and grade 0. The change is announced only after that, when the bag is complete.
	for (auto &piece : pieces) {
		auto plain = PieceBag::CreatForeverEquip(piece->ID, 0, 0, piece->AddStar);
		plain->Num = piece->Num;
		PieceBag::AddForeverEquip(plain);
	}
	(*PieceBag::changed)();
	return back;
}

int Recycling::GetDecomposesNum(int EquipStar) {
	switch (EquipStar) {
	case 2: return 1;
	case 3: return RandomUtil::Range(1, 3);
	case 4: return RandomUtil::Range(2, 5);
	case 5: return RandomUtil::Range(3, 7);
	// Matches RecastChoosePanel::IsShow, which offers nothing below two stars for a recast.
	default: return 0;
	}
}

int Recycling::RandomStar(int EquipStar) {
	constexpr float All = 10000;
	// Taking the first EquipStar weights keeps the result below the old star: 3 stars leave 40, 30
	// and 20 for 0, 1 and 2. The clamp keeps the span within the table.
	auto weights = std::span(StarWeights).first(std::clamp(EquipStar, 0, int(std::size(StarWeights))));
	auto sum = float(std::accumulate(weights.begin(), weights.end(), 0));
	int roll = RandomUtil::Range(1, int(All));
	for (int star = 0; star < int(weights.size()); star++) {
		// With 3 stars the chances are about 4444, 3333 and 2222. A roll of 5000 misses the first,
		// drops to 556, and falls within the second, so the new piece has 1 star.
		float chance = float(weights[star]) / sum * All;
		if (chance > float(roll)) return star;
		roll -= Truncate(chance);
	}
	// With 0 stars there are no weights, and the loop does not run.
	return 0;
}

int Recycling::RandomEquipID(int DropStar) {
	std::vector<int> candidates;
	// Only rows of the wanted star without grade and level, and with is_lottery at 1, take part.
	for (const CSV::forever_equipment_drop_def &drop : CSV::forever_equipment_drop_def::ms_table)
		if (drop.initial_star() == DropStar && !drop.initial_grade() && !drop.initial_lv() && drop.is_lottery() == 1)
			candidates.push_back(drop.id());
	// The index has to stay below size(), so this relies on Range leaving out its upper bound. The
	// 0 tells EquipDecomposes to add nothing.
	return candidates.empty() ? 0 : candidates[RandomUtil::Range(0, int(candidates.size()))];
}
