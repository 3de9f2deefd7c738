/*
 * Passes steps of the riddles on to the tasks and the analytics. Reach does so when a step is
 * taken, while CatchUp goes through the running side tasks and reports those steps again that the
 * saved progress shows as done.
 */
#include "game/world/places/Milestones.h"

#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/places/Places.h"
#include "tables/maintask_def.h"

namespace {

constexpr int BossKilled = 6; ///< a condition of tasks

/// Tasks take the steps from 104 to 109 as done whenever they are reported, so their state is looked up here.
bool IsBehind(int step) {
	const ExplorationSchedule &done = WorldRecords::Progress();
	// A bridge level above 0 also counts as lifted fog, so both this step and the sunlight before
	// it stay done when IsDisperse is not set.
	bool fogWasLifted = done.IsDisperse || done.BridgeLv > 0;
	switch (step) {
	case Milestones::Sunlight: return done.CollectSunshine_Hour >= 0 || fogWasLifted;
	case Milestones::FogLifted: return fogWasLifted;
	case Milestones::Bridge: return done.BridgeLv >= done.MaxBridgeLv;
	case Milestones::Altar: return done.IsSummoningMutantLizardMan;
	case Milestones::CryptLevel: return true; // its tasks compare the level themselves
	}
	// Covers 100 to 103 and 110 to 120, of which 116 was answered above. Other numbers, such as
	// 107 or 109, have no flag to look up and count as not done.
	bool hasOwnFlag = (step >= Milestones::Picture && step < Milestones::Sunlight) ||
	                  (step >= Milestones::HiddenElements && step <= Milestones::Mutant);
	return hasOwnFlag && TaskbarModule::GetExplorationScheduleState(step);
}

} // namespace

// The tasks hear of the step before KeepGains is called, so what they change is in place by then.
void Milestones::Reach(Step step, std::initializer_list<std::string_view> labels) {
	TaskbarModule::UpdateTaskbarState_Type100_120(step);
	Announce(labels);
	TimeSchedule::KeepGains();
}

void Milestones::Announce(std::initializer_list<std::string_view> labels) {
	for (std::string_view label : labels) TalkingDataMoudle::GameEventMonitor(label);
}

void Milestones::CatchUp() {
	for (auto &[list, task] : RecordMap<MainTaskInfo>(GameInfoData::Me->SideTaskDic)) {
		auto *row = task->TaskState == MainTaskInfo::Runs ? CSV::maintask_def::Find(task->TaskID) : nullptr;
		// BossKilled is 6, which IsBehind would answer with false, so it is tested apart and such
		// tasks are passed on without a look at the progress.
		if (row && (row->task_type() == BossKilled || IsBehind(row->task_type())))
			TaskbarModule::SideTaskType(*task, row->task_type(), 0, 0, 0);
	}
}
