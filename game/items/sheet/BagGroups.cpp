/*
 * Turns the flat bag into groups for display. Sort creates a group per type that the setting
 * allows, hands the records out to them with their bag index, drops empty groups and orders the
 * members. The order of the groups is that of the list from GetBagShopPropType.
 */
#include "game/items/sheet/BagGroups.h"

#include "game/app/text/DescFormat.h"
#include "game/modes/forever_equipment/DebrisCollectModule.h"
#include "tables/equipment_def.h"
#include "tables/item_type_def.h"

#include <algorithm>
#include <map>
#include <tuple>

/// Tools first. Kinds that are not listed count as the first one.
static int Rank(int kind) {
	// The place in this list is the rank: kind 19 gives 0, kind 1 gives 3.
	constexpr int Order[] = {19, 20, 21, 1,  2,  3,  4,  5,  6,  7,  8,  9,  10,
	                         11, 12, 13, 14, 15, 16, 17, 18, 22, 23, 24, 25, 26};
	auto found = std::ranges::find(Order, kind);
	return found == std::end(Order) ? 0 : int(found - Order);
}

std::vector<BagGroups::Group> BagGroups::Sort(const Records<PropInfo> &bag, int ShowPropType) {
	std::vector<Group> groups;
	for (int type : GetBagShopPropType(ShowPropType)) groups.push_back({type, {}});
	std::map<std::pair<int, int>, bool> collected; // finding out takes long
	for (int index = 0; index < int(bag.size()); index++) {
		const auto &prop = bag[index];
		auto *kind = CSV::item_type_def::Find(prop->Type);
		// An item type without a table row counts as 0, which no setting lists, so the item is
		// skipped.
		auto group = std::ranges::find(groups, kind ? kind->bag_type() : 0, &Group::type);
		if (group == groups.end()) continue;
		auto [known, isNew] = collected.try_emplace({prop->Type, prop->ID});
		// Asked once per type and id in a call, however many stacks of it the bag holds.
		if (isNew) known->second = DebrisCollectModule::PropIsUse(prop->Type, prop->ID);
		if (known->second) continue;
		Member member{.index = index, .prop = prop};
		auto *equipment = group->type == Equipment ? CSV::equipment_def::Find(prop->ID) : nullptr;
		if (equipment) {
			member.kind = equipment->name_id();
			member.place = equipment->equip_type();
			member.rank = Rank(member.kind);
			member.star = equipment->equip_star();
		}
		group->members.push_back(std::move(member));
	}
	std::erase_if(groups, [](const Group &group) { return group.members.empty(); });
	for (Group &group : groups)
		std::ranges::sort(group.members, [](const Member &a, const Member &b) {
			// The star is negated to put the highest first: of equal rank, star 2 at index 9
			// precedes star 1 at index 4. The index settles ties, and keeps things other than
			// equipment in bag order, as their rank and star are 0.
			return std::tuple(a.rank, -a.star, a.index) < std::tuple(b.rank, -b.star, b.index);
		});
	return groups;
}

std::vector<int> BagGroups::GetBagShopPropType(int ShowPropType) {
	switch (ShowPropType) {
	case 0: return {10, 9, 13, 1, 2, 3, 4, 5, 6, 7, 8, 11, 12};
	case 1: return {6};
	case 2: return {4, 5, 13};
	case 3: return {9, 2};
	case 4: return {1};
	case 5: return {10, 3, 7, 8, 11, 12};
	default: return {};
	}
}

std::string BagGroups::GetBagTypeName(int type) {
	// Types 1 to 8 use the texts 114 to 121.
	if (type >= 1 && type <= 8) return DescFormat::GetWorldStockDesc(type + 113);
	switch (type) {
	case 9: return DescFormat::GetWorldStockDesc(2213);
	case 10: return DescFormat::GetWorldStockDesc(2214);
	case 11: return DescFormat::GetWorldStockDesc(2570);
	case 12: return DescFormat::GetWorldStockDesc(2658);
	case 13: {
		// Group 13 borrows its name from the row of item type 10.
		auto *aids = CSV::item_type_def::Get(10);
		return aids ? DescFormat::GetDesc(aids->type_name()) : "";
	}
	default: return "";
	}
}
