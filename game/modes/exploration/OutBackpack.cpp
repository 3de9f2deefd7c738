/*
 * Counts, removes and adds items on propList alone, leaving rewardPropList untouched.
 */
#include "game/modes/exploration/OutBackpack.h"

#include "game/items/DropTables.h"
#include "game/items/PropType.h"
#include "game/tasks/TaskbarModule.h"

#include <algorithm>

int OutBackpack::GetPropCount(int type, int id) const {
	int count = 0;
	for (auto &prop : propList)
		if (prop->Type == type && prop->ID == id) count += std::max(prop->Num, 0);
	return count;
}

void OutBackpack::DeleteProp(int type, int id, int count) {
	// One pass can empty several stacks: taking 5 from stacks of 3 and 4 erases the first and
	// leaves 2 in the second. Once count is 0, the first test keeps the rest.
	std::erase_if(propList, [&](auto &prop) {
		if (count <= 0 || prop->Type != type || prop->ID != id) return false;
		int taken = std::clamp(prop->Num, 0, count);
		count -= taken;
		return (prop->Num -= taken) <= 0;
	});
}

void OutBackpack::DropProp_OutMap(const std::shared_ptr<PropInfo> &propInfo) {
	if (propInfo->Type != PropType::Equipment && propInfo->Num > 0)
		DropTables::Merge(propList, *propInfo);
	else if (propInfo->Durable > 0)
		propList.push_back(propInfo);
	TaskbarModule::UpdateTaskbarState_Type5(propInfo->Type, propInfo->ID, propInfo->Num);
}
