#include "game/tasks/UnLcokCondition.h"

#include "game/items/BackpackModule.h"

bool UnLcokCondition::ConditionIsFinish(int type, float para1, float para2, float para3, OperationPlace) {
	// Other types belong to features that are not there yet.
	return type == 0 || (type == 5 && BackpackModule::GetPropNum(int(para1), int(para2)) >= int(para3));
}
