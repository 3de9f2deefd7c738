/*
 * Answers from the item type's table row whether an item can be lost, sold or left behind unasked.
 * A type without a row can be neither lost nor sold.
 */
#include "game/items/ItemProtection.h"

#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "tables/item_type_def.h"

#include <algorithm>

/// A list of ids; -1 stands for all, 0 for none.
static bool Names(CSV::Ints list, int id) {
	constexpr int AllOfThem = -1, NoneOfThem = 0;
	// Only the first entry is looked at for the two special values, so one further back is an
	// ordinary id.
	if (list.empty() || list[0] == NoneOfThem) return false;
	return list[0] == AllOfThem || std::ranges::count(list, id) > 0;
}

bool ItemProtection::CanBeLost(int type, int id) {
	auto *row = CSV::item_type_def::Find(type);
	// The list names what is kept, hence the negation.
	return row && !Names(row->is_intrude(), id);
}

bool ItemProtection::IsForSale(int type, int id) {
	auto *row = CSV::item_type_def::Find(type);
	// The type's permission is not enough: equipment in the remade world has a price of 0 and so
	// is refused.
	return row && row->is_sell() == 1 && PropModule::GetPropSellValue(type, id) > 0;
}

bool ItemProtection::IsPrecious(int type, int id) {
	if (type == PropType::Equipment || type == PropType::Pet) return true;
	auto *row = CSV::item_type_def::Find(type);
	return row && Names(row->when_go_out_is_throw(), id);
}
