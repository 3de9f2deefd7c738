/*
 * Keeps the player's progress in chapter 2 inside GameInfoData. Access looks the object up anew at
 * each use, so Instance follows whatever GameInfoData::Me holds at that moment.
 */
#include "game/world/riddles/ChapterIIOptimizationData.h"

#include "game/app/Util.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Pet.h"
#include "game/world/clock/TimeSchedule.h"

ChapterIIOptimizationData *ChapterIIOptimizationData::Access::operator->() const {
	return &*GameInfoData::Me->ChapterIIOptimizationData;
}

void ChapterIIOptimizationData::AddFinishProcedureType(ProcedureType type) {
	// A step enters the list once, but the report and KeepGains() follow on repeats too.
	if (!IsFinishProcedure(type)) FinishProcedureType.push_back(type);
	TaskbarModule::UpdateTaskbarState_Type251(type);
	TimeSchedule::KeepGains();
}

bool ChapterIIOptimizationData::IsFinishProcedure(ProcedureType type) const {
	return Util::ArrayContain(FinishProcedureType, type);
}

float ChapterIIOptimizationData::GetPassWorldErrorTime(int id) const {
	const float *time = PassWorldErrorTime.Find(id);
	return time ? *time : 0;
}
