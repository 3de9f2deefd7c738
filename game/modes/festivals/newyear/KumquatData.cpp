/*
 * Grows the kumquat tree and picks what it bears. AddExp pays manure for experience and at each
 * fifth level calls ToDrop, which draws a table row and notes its id in DropRecords. Items are
 * handed over at once, but attributes exist only as records that Sum adds up, so Reset takes them
 * back by clearing the list.
 */
#include "game/modes/festivals/KumquatData.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/ui/Toast.h"
#include "tables/kumquat_drop_def.h"
#include "tables/role_attribute_def.h"

#include <algorithm>

using namespace SpringFestival;

static constexpr int Attribute = -1; ///< in place of an item's type

static const CSV::kumquat_drop_def *AttributeOf(int drop) {
	auto *row = CSV::kumquat_drop_def::Find(drop);
	return row && row->item_type() == Attribute ? row : nullptr;
}

// At 50 experience a manure, a level takes 10 manure below level 10, 30 below level 20 and 40 from
// there on.
int KumquatData::NeedExp() const { return Lv < 10 ? 500 : Lv < 20 ? 1500 : 2000; }

bool KumquatData::AddExp() {
	constexpr int Manure = 10241, Helping = 50, DropsEach = 5;
	if (!Costs{{PropType::Material, Manure, 1}}.Pay()) return Toast(Costs::NotEnough), false;
	Exp += Helping;
	if (Exp < NeedExp()) return true;
	Lv++;
	Exp = 0;
	if (Lv % DropsEach == 0) ToDrop();
	return true;
}

int KumquatData::GetDropAttribTimes() const {
	return int(std::ranges::count_if(DropRecords, [](int drop) { return AttributeOf(drop) != nullptr; }));
}

int KumquatData::Sum(int AttribID) const {
	int sum = 0;
	for (int drop : DropRecords)
		if (auto *row = AttributeOf(drop); row && row->item_id() == AttribID) sum += row->item_num();
	return sum;
}

int KumquatData::AttribAdd(int AttribID) { return SpringFestivalData::Instance->kumquatData.Sum(AttribID); }

void KumquatData::Reset() { Lv = Exp = 0, DropRecords.clear(); }

std::string KumquatData::DropName(int drop) {
	auto *row = CSV::kumquat_drop_def::Find(drop);
	if (!row) return "";
	if (row->item_type() != Attribute)
		return Format("{0}*{1}", PropModule::GetPropName(row->item_type(), row->item_id()), row->item_num());
	auto *attribute = CSV::role_attribute_def::Get(row->item_id());
	return attribute ? Format("{0}+{1}", DescFormat::GetDesc(attribute->attribute_name()), row->item_num()) : "";
}

void KumquatData::ToDrop() {
	constexpr int Bands[] = {4000, 7000, 8500, 9500, 10000}; ///< of rarity
	// The first band above the roll decides: 3999 gives rarity 1, 4000 gives 2 and 9999 gives 5.
	// The chances are thus 40, 30, 15, 10 and 5 percent.
	int rarity = int(std::ranges::upper_bound(Bands, RandomUtil::Range(0, 10000)) - Bands) + 1;
	bool isFull = GetDropAttribTimes() >= MaxDropAttribTimes;
	std::vector<const CSV::kumquat_drop_def *> fruit;
	for (auto &row : CSV::kumquat_drop_def::ms_table)
		if (row.rarity() == rarity && (!isFull || row.item_type() >= 1)) fruit.push_back(&row);
	// Once the tree has borne its full number of attributes, a rarity without items leaves nothing
	// to pick, and the level passes without fruit.
	if (fruit.empty()) return;
	auto &row = *fruit[RandomUtil::Range(0, int(fruit.size()))];
	DropRecords.push_back(row.id());
	Toast(DropName(row.id()));
	if (row.item_type() != Attribute)
		DropModule::AddDropProp(row.item_type(), row.item_id(), row.item_num(), DropPropWay::其他);
}
