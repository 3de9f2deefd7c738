#include "game/tasks/UnLcokCondition.h"

#include "game/items/BackpackModule.h"

bool UnLcokCondition::ConditionIsFinish(int type, float para1, float para2, float para3, OperationPlace) {
	// Other types belong to features that are not there yet.
	return type == 0 || (type == 5 && BackpackModule::GetPropNum(int(para1), int(para2)) >= int(para3));
}

bool UnLcokCondition::ConditionIsFinish(CSV::Ints type, CSV::Floats para1, CSV::Floats para2, CSV::Floats para3,
                                        int isNeedFinishAll, OperationPlace operationPlace) {
	if (type.empty() || type[0] == 0) return true;
	if (type[0] == -1) return false;
	for (int i = 0; i < type.size(); i++)
		if (ConditionIsFinish(type[i], para1[i], para2[i], para3[i], operationPlace) != (isNeedFinishAll == 1))
			return isNeedFinishAll != 1;
	return isNeedFinishAll == 1;
}
