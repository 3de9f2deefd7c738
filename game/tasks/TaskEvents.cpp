#include "game/tasks/TaskEvents.h"

void TaskEvents::Happened(int type, int para1, int para2, int para3) {}
void TaskEvents::CheckAgain(int type, int para1) {}
void TaskEvents::UpdateTaskbarState_Type67(int EquipID) {}
void TaskEvents::UpdateTaskbarState_Type68() {}
void TaskEvents::SetTaskFinshState(int TaskID) {}
void TaskEvents::TaskEffect() {}
bool TaskEvents::GetExplorationScheduleState(int type) { return false; }
void TaskEvents::SideTaskUpdateProgress(int type, int para1, int para2, int para3) {}
void TaskEvents::SideTaskUpdateProgress_2(int type, int para1, int para2, int para3) {}
