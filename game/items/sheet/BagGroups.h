#pragma once

#include "game/items/PropInfo.h"

#include <string>
#include <vector>

/// How the bag is sorted for the player: by what things are for, and equipment by kind, the best first.
class BagGroups {
public:
	/// The group of equipment, where each kind begins a row of its own.
	static constexpr int Equipment = 6;
	struct Member {
		int index; ///< in the bag
		std::shared_ptr<PropInfo> prop;
		int kind = 0, place = 0; ///< of equipment: name_id and equip_type
		int rank = 0, star = 0;
	};
	struct Group {
		int type;
		std::vector<Member> members;
	};

	/// The groups that hold anything, in their order. What lies in a collection of fragments for good is left out.
	static std::vector<Group> Sort(const Records<PropInfo> &bag, int ShowPropType);
	/// What the screen shows with that setting: 0 everything, 1 equipment, 2 food, 3 traps, 4 materials, 5 the rest.
	static std::vector<int> GetBagShopPropType(int ShowPropType);
	static std::string GetBagTypeName(int type);
};
