#include "game/tasks/UnLcokCondition.h"

#include "game/app/Util.h"
#include "game/items/BackpackModule.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/ExplorationSchedule.h"

static bool IsIn(const std::vector<int> &list, float id) { return Util::ArrayContain(list, int(id)); }

bool UnLcokCondition::ConditionIsFinish(int type, float para1, float para2, float para3, OperationPlace) {
	const ExplorationSchedule &progress = *PlayerData::Me->explorationSchedule;
	switch (type) {
	case 0: return true;
	case 5: return BackpackModule::GetPropNum(int(para1), int(para2)) >= int(para3);
	case 8: return int(para3) < PlayerData::Me->mainTaskInfo->TaskID;
	case 34: return IsIn(progress.OpenFunctionList, para1);
	case 36: return IsIn(progress.PassSceneID, para1) == (int(para2) == 1);
	default: return false; // other types belong to features that are not there yet
	}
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
