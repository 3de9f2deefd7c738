/*
 * Finds the rows of function_open_def whose condition holds but whose id is not in
 * OpenFunctionList, and queues a popup that shows them. A task step that led here is handed on
 * when the popup is over. The list is only read here, so a feature is found again by each call
 * until its id has been added.
 */
#include "game/world/clock/FunctionOpening.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/mainscreen/FunctionIconMovePanel.h"
#include "game/world/mainscreen/FunctionpenHintPanel.h"
#include "tables/function_open_def.h"
#include "tables/partner_def.h"

#include <algorithm>

/// Whether a handyman of the usual kind has been placed.
static bool HasHandyman() {
	auto &placed = PlayerData::Me->handyManSystem->PlaceHandyman;
	return std::any_of(placed.begin(), placed.end(), [](auto &entry) {
		// An entry whose ID has no row in partner_def does not count.
		auto *row = CSV::partner_def::Get(entry.second->ID);
		return row && row->type() == 0;
	});
}

bool FunctionOpening::FunctionIsOpen(int type, int para1) {
	switch (type) {
	case 1: return Util::ArrayContain(PlayerData::Me->explorationSchedule->PassSceneID, para1);
	case 2: {
		auto &task = PlayerData::Me->mainTaskInfo;
		// With para1 = 5, task 6 will do in whatever state, task 5 only in state 3.
		return task->TaskID > para1 || (task->TaskID == para1 && task->TaskState == 3);
	}
	case 3: return HasHandyman();
	case 6: return int(PlayerData::Me->artifactBag->ArtifactDic.size()) >= para1;
	default: return false;
	}
}

std::vector<int> FunctionOpening::NewFunctions() {
	// The museum opens only after the islands have been announced. The campaign's own story announces it; if the game
	// ends in that moment, it is done here.
	constexpr int Campaign = 7, Islands = 10, Museum = 11;
	bool hasCampaign = GameInfoData::Me->newFightTypeSystem->towerSystem.IsOpen;
	auto &open = PlayerData::Me->explorationSchedule->OpenFunctionList;
	std::vector<int> found;
	for (auto &row : CSV::function_open_def::ms_table) {
		if (Util::ArrayContain(open, row.id())) continue;
		// Islands found in this same pass are not in the list yet, so the museum waits for a later
		// call.
		if (row.id() == Museum && !Util::ArrayContain(open, Islands)) continue;
		bool isOpen = FunctionIsOpen(row.function_open_type(), row.function_open_para1());
		if (isOpen || (row.id() == Campaign && hasCampaign)) found.push_back(row.id());
	}
	return found;
}

static void Announce(std::vector<int> functions, std::function<void()> afterwards = nullptr) {
	Singleton<PopupWindowManager>::Instance->PopupWindow({{
	    .popup =
	        [functions] {
		        Open<FunctionpenHintPanel>();
		        if (FunctionpenHintPanel::Me) FunctionpenHintPanel::Me->Init(functions);
	        },
	    .finished = [] { return !FunctionpenHintPanel::Me && !FunctionIconMovePanel::Me; },
	    .callback = std::move(afterwards),
	    .awaitSeconds = 0.1f,
	}});
}

void FunctionOpening::OpenFunctionRightNow() {
	if (auto functions = NewFunctions(); !functions.empty()) Announce(std::move(functions));
}

void FunctionOpening::OpenFunctionRightNow(MainTaskInfo &task) {
	auto functions = NewFunctions();
	if (functions.empty()) return TaskbarModule::GetNewTask(task);
	// The popup may come much later. The weak pointer keeps no task alive for it, and a task that
	// is gone by then is not continued.
	Announce(std::move(functions), [task = task.weak_from_this()] {
		if (auto done = task.lock()) TaskbarModule::GetNewTask(*done);
	});
}

void FunctionOpening::UpdateFunction() {
	// Runs on the clock, so StopCoroutines also ends this wait.
	TimeSchedule::Me->DelayCallback(0.5f, [] { OpenFunctionRightNow(); });
}
