/*
 * Passes what happens in the game on to achievements, the main task, side tasks and the books of
 * tasks. Happened is the way in for events: achievements come first, through an index by event
 * type, and then the tasks, each part only when the condition table has a line for the type.
 * CheckAgain is the way in when tasks are to look at the present state again, and it leaves
 * achievements out. Achievements are moved here, with their records in TaskbarDic, while tasks are
 * handed to TaskbarModule.
 */
#include "game/tasks/TaskEvents.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskConditions.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/TaskbarNature.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/places/islands/OpenEnergyDetectionPanel.h"
#include "tables/achievement_role_function.h"
#include "tables/equipment_def.h"

namespace {

using Achievement = CSV::achievement_role_function;

/// The rows of achievements by the events that concern them, each in the order of the table: every item that the
/// player gets raises several events, and each then costs what its own rows cost.
class AchievementIndex {
public:
	// An event without rows gets an empty list. The reference holds until the next Build, which
	// clears the map.
	const std::vector<const Achievement *> &Of(int event) {
		if (version != Achievement::ms_table.Version()) Build();
		return rows[event];
	}

private:
	void Build() {
		// The index keeps pointers into ms_table, so it has to be built anew whenever the table's
		// version changes.
		version = Achievement::ms_table.Version();
		rows.clear();
		// Rows of type 201 are filed under 200, since that is the event that moves them; Happened
		// then looks up the condition by the row's own type.
		for (auto &row : Achievement::ms_table) rows[TaskCondition::EventOf(row.achievement_type())].push_back(&row);
	}

	int version = -1;
	std::unordered_map<int, std::vector<const Achievement *>> rows;
};
Global<AchievementIndex> achievements;

/// Entering a game makes a record for every row; this one is for rows that have come since.
TaskbarNature &RecordOf(int achievement) {
	auto &record = PlayerData::Me->TaskbarDic[AsText(achievement)];
	if (!record) {
		record = std::make_shared<TaskbarNature>();
		record->TaskbarID = achievement;
	}
	return *record;
}

void Move(const Achievement &row, const TaskCondition &condition, const TaskEvent &event) {
	constexpr int Made = 3, Received = 5;
	TaskbarNature &record = RecordOf(row.id());
	// With Rests, an achievement that was reached keeps its number. For the others FinishNum goes
	// on changing after that.
	if (condition.afterwards == TaskCondition::Rests && record.FinishState != TaskbarNature::Runs) return;
	if (!condition.Move({row, row.achievement_type()}, event, record.FinishNum)) return;
	// Items come too often for a report each time.
	if (event.type != Made && event.type != Received) return TaskbarModule::SetTaskFinshState(row.id());
	// Makes the same step as SetTaskFinshState but reports nothing. Only a running record is
	// changed, so a later state is not set back.
	if (record.FinishState == TaskbarNature::Runs) record.FinishState = TaskbarNature::Reached;
}

/// The main task of the exploration map on which the hero is; null elsewhere.
std::shared_ptr<MainTaskInfo> ExplorationTask() {
	auto *map = OutMapSystem::Instance->OutMapDic.Find(AsText(PlayerData::GetHero()->MoveState.MapID));
	// The shared pointer keeps the task alive while the event is worked through, even if the map
	// lets go of it.
	return map ? (*map)->mainTaskInfo->shared_from_this() : nullptr;
}

/// The side tasks as they are now: one that is met can open and close lists.
Records<MainTaskInfo> SideTasksNow() {
	// Callers walk over this copy, because adding or erasing lists in SideTaskDic during the walk
	// would upset a loop over the dictionary itself.
	Records<MainTaskInfo> tasks;
	for (auto &[list, task] : GameInfoData::Me->SideTaskDic) tasks.push_back(task);
	return tasks;
}

} // namespace

void TaskEvents::Happened(int type, int para1, int para2, int para3) {
	// Asks for the event's type, so an event whose type has no line for achievements skips the
	// index and the red hint.
	if (TaskCondition::Find(type, TaskCondition::Achievements)) {
		for (auto *row : achievements->Of(type))
			if (auto *condition = TaskCondition::Find(row->achievement_type(), TaskCondition::Achievements))
				Move(*row, *condition, {type, para1, para2, para3});
		TaskEffect();
	}
	if (!TaskCondition::Find(type, TaskCondition::Tasks)) return;
	TaskbarModule::SideTaskType(*PlayerData::Me->mainTaskInfo, type, para1, para2, para3);
	// The main task of an exploration map hears of these four types only. It gets them in addition
	// to the player's main task, not in its place.
	if (type == 5 || type == 200 || type == 245 || type == 246)
		if (auto task = ExplorationTask()) TaskbarModule::SideTaskType(*task, type, para1, para2, para3);
	SideTaskUpdateProgress(type, para1, para2, para3);
}

// Only para1 is passed on; the other two are 0, as nothing new has happened that could be counted.
void TaskEvents::CheckAgain(int type, int para1) {
	TaskbarModule::SideTaskType_2(*PlayerData::Me->mainTaskInfo, type, para1, 0, 0);
	SideTaskUpdateProgress_2(type, para1, 0, 0);
	if (type == 5 || type == 200)
		if (auto task = ExplorationTask()) TaskbarModule::SideTaskType_2(*task, type, para1, 0, 0);
}

void TaskEvents::SideTaskUpdateProgress(int type, int para1, int para2, int para3) {
	auto &data = *GameInfoData::Me;
	for (auto &task : SideTasksNow()) TaskbarModule::SideTaskType(*task, type, para1, para2, para3);
	// The last argument tells the two books apart: 0 for the day, 1 for the week.
	TaskbarModule::UpdateDWTaskState(*data.DayTaskMessage, type, para1, para2, para3, 0);
	TaskbarModule::UpdateDWTaskState(*data.WeekTaskMessage, type, para1, para2, para3, 1);
	TaskbarModule::UpdateCodexTaskState(*data.codexMessage, type, para1, para2, para3);
	TaskbarModule::UpdateFestivalTaskState(type, para1, para2, para3);
	TaskbarModule::UpdateSceneTask(type, para1, para2, para3);
	TaskbarModule::UpdateNewMapTask(type, para1, para2, para3);
	auto &holiday = IslandAssassin::IslandAssassin::Instance->holidyTaskBook;
	TaskbarModule::UpdateHolidayTaskState(holiday, type, para1, para2, para3);
}

void TaskEvents::SideTaskUpdateProgress_2(int type, int para1, int para2, int para3) {
	for (auto &task : SideTasksNow()) TaskbarModule::SideTaskType_2(*task, type, para1, para2, para3);
	if (!PlayerData::GetHero()->MoveState.OnSurvivalMap()) return;
	// Walks over a copy for the same reason as SideTasksNow: the list may change while its tasks
	// are moved.
	for (auto &task : Records<MainTaskInfo>(OutMapSystem::Instance->sceneTaskList))
		TaskbarModule::SideTaskType_2(*task, type, para1, para2, para3);
}

void TaskEvents::UpdateTaskbarState_Type67(int EquipID) {
	if (CSV::equipment_def::Get(EquipID)) Happened(67, EquipID);
}

void TaskEvents::UpdateTaskbarState_Type68() {
	// TaskID 0 means that no main task has been set up. It is made first, so that the event
	// already finds it.
	if (PlayerData::Me->mainTaskInfo->TaskID == 0) TaskbarModule::InitMainTask();
	Happened(68);
}

void TaskEvents::SetTaskFinshState(int TaskID) {
	constexpr int EnergyDetection = 608;
	auto *record = PlayerData::Me->TaskbarDic.Find(AsText(TaskID));
	// Only the step from Runs to Reached goes on from here, so calling this again neither opens
	// the panel nor reports a second time.
	if (!record || (*record)->FinishState != TaskbarNature::Runs) return;
	(*record)->FinishState = TaskbarNature::Reached;
	if (TaskID == EnergyDetection) Open<OpenEnergyDetectionPanel>();
	auto *row = Achievement::Get(TaskID);
	// A record can outlast its row. It is still marked as reached, but without a row there is no
	// name to report.
	if (!row) return;
	std::string name = DescFormat::GetDesc(row->achievement_desc());
	TalkingDataMoudle::GameMonitorByKeyValuePair("成就任务完成", "任务名", name);
}

void TaskEvents::TaskEffect() {
	// Events can also come while the main screen is not there.
	if (MainPanel::Me) MainPanel::Me->SetRedHint();
}

// Gives the Milestone value for the types 100 to 124. 116 and 121 are absent because the condition
// table has lines of their own for them, and an unknown type is not reached.
bool TaskEvents::GetExplorationScheduleState(int type) {
	auto &done = *PlayerData::Me->explorationSchedule;
	auto &island = *VolcanicIsland::VolcanicIsland::Instance;
	switch (type) {
	case 100: return done.IsShowButterfly;
	case 101: return done.IsViewTrackerResult;
	// Milestones with several parts need all of them: one lock of two still gives false.
	case 102: return done.IsFinishLocking_1 && done.IsFinishLocking_2;
	case 103: return done.IsActivateDigitalDesk_1 && done.IsActivateDigitalDesk_2 && done.IsActivateDigitalDesk_3;
	case 104:
	case 105:
	case 106:
	case 107:
	case 108:
	case 109: return true; // the event itself is the milestone
	case 110: return done.Prop_1_IsLock && done.Prop_2_IsLock && done.Prop_3_IsLock;
	case 111: return done.IsFinishJigsaw;
	case 112: return done.IsOpenLockDoor;
	case 113: return done.IsOpenCodeDoor;
	case 114: return done.IsOpenPurifier;
	case 115: return done.IsFinishSpectrum;
	case 117: return done.IsFinishEnergyDetectoin;
	case 118: return done.IsActivateStoneDesk_1 && done.IsActivateStoneDesk_2 && done.IsActivateStoneDesk_3;
	// Here one of the two is enough, whether he was beaten or the fight took place.
	case 119: return done.IsOpenSudoku;
	case 120: return done.IsDefeatedByMutants || done.IsFightMutants;
	case 122: return island.activeEnergyBall;
	case 123: return island.IsFinishFourPigment();
	case 124: return island.IsFinishThreeAltar();
	default: return false;
	}
}
