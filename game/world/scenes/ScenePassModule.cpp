/*
 * Records how far the player is with events, widgets and scenes, and sets off what follows. The
 * saved records change first; then the task bar, the statistics and the open map are told.
 * PassScene is the gate for a whole scene: it asks TaskIsFinish, notes the scene once and then
 * calls ScenePassAction, which does no checks of its own. ClearSceneState takes the notes back so
 * that a scene can be passed anew, but leaves the counts of passes. The riddle queries change
 * nothing.
 */
#include "game/world/scenes/ScenePassModule.h"

#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/VolcanicIslandMapPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/Toast.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/MapIds.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "game/world/scenes/tasks/SceneTasks.h"
#include "game/world/worldmap/ResourceMapMoudle.h"
#include "tables/instance_def.h"
#include "tables/instance_event_def.h"
#include "tables/maintask_def.h"
#include "tables/part_respond_event_def.h"
#include "tables/riddle_event_def.h"

#include <algorithm>

using namespace WorldRecords;

// Events and widgets

void ScenePassModule::EventPass(int EventID) {
	// The list holds an event once, while the number beside it grows each time: after three passes
	// there is one entry and a count of 3.
	AddOnce(Progress().PassEventID, EventID);
	int &passes = Progress().PassEventNumDic[AsText(EventID)];
	passes = NumFormat::Sum(passes, 1);
	TalkingDataMoudle::GameMonitorByKeyValuePair("完成事件", std::vector<std::string>{"ID", "数量"}, {EventID, passes});
	if (VolcanicIslandMapPanel::Me) VolcanicIsland::VolcanicIsland::Instance->EventPass(EventID);
	// Comes after the list and the count have changed, so whatever reads them from here on finds
	// the new values.
	TaskbarModule::UpdateTaskbarState_Type4();
	TaskbarModule::UpdateTaskbarState_Type4(EventID);
	TaskbarModule::UpdateTaskbarState_Type7();
	TaskbarModule::UpdateTaskbarState_Type200_201(EventID);
}

void ScenePassModule::WidgetUseTime(MapWidgetNature &widgetNature) {
	widgetNature.UseTime = AsText(PlayerData::GetWorldInfo()->TheWorldTimeLong);
	// Both clocks are noted, the world's and the real one, before the map is refreshed; otherwise
	// it would show the widget by its former times.
	widgetNature.RealUseTime = TimeFormat::GetNowSecondsTime();
	OpenMap::Refresh();
	// A widget without a row is still noted above; only the report is left out.
	if (auto *row = CSV::part_respond_event_def::Find(widgetNature.ID))
		TalkingDataMoudle::GameMonitorByKeyValuePair("元件CD", DescFormat::GetDesc(row->name()),
		                                             AsText(widgetNature.UseTimes));
}

void ScenePassModule::WidgetFinish(MapWidgetNature &mapWidgetNature) {
	mapWidgetNature.finishTimes = NumFormat::Sum(mapWidgetNature.finishTimes, 1);
	TaskbarModule::UpdateTaskbarState_Type245(mapWidgetNature.ID);
	TimeSchedule::KeepGains();
}

void ScenePassModule::WidgetFinish(int widgetID) {
	// A widget that has no state yet is not counted.
	if (auto *widget = MapInfoModule::GetMapWidgetNature(widgetID)) WidgetFinish(*widget);
}

// The whole scene

bool ScenePassModule::TaskIsFinish(int SceneID) {
	constexpr int Building = 1;
	auto *tasks = Progress().SceneTaskDic.Find(AsText(SceneID));
	// A scene without a list is not finished, whereas an empty list counts as finished, since
	// all_of holds for nothing.
	return tasks && std::ranges::all_of(Records<MainTaskInfo>(*tasks), [&](auto &task) {
		       auto isDone = [&] { return task->TaskState >= MainTaskInfo::Done; };
		       // UpdateSceneTask may change this very task, so its state is asked again afterwards
		       // through isDone instead of being kept in a variable.
		       if (!isDone() && task->Row() && task->Row()->task_type() == Building)
			       TaskbarModule::UpdateSceneTask(Building, 0, 0, 0);
		       return isDone() || !task->Row(); // nobody could ever do one that has left the table
	       });
}

bool ScenePassModule::PassScene(int SceneID) {
	// Asking can itself finish the last task, which then passes the scene.
	// Those of the volcanic island have to be passed in their order.
	if (VolcanicIsland::VolcanicIsland::IsScene(SceneID) && !VolcanicIsland::VolcanicIsland::Instance->IsOpen(SceneID))
		return false;
	// The order matters. TaskIsFinish can pass the scene on its way, so AddOnce comes last: it
	// then finds the scene noted and fails, and the scene is not counted and rewarded twice.
	if (IsPassed(SceneID) || !TaskIsFinish(SceneID) || !AddOnce(Progress().PassSceneID, SceneID)) return false;
	int &passes = Progress().PassSceneNumDic[AsText(SceneID)];
	passes = NumFormat::Sum(passes, 1);
	ScenePassAction(SceneID);
	return true;
}

static void PassOnVolcano(int SceneID) {
	constexpr int FirstSceneStory = 1110;
	VolcanicIsland::VolcanicIsland::Instance->Passed(SceneID);
	OpenMap::Refresh();
	TalkingDataMoudle::GameMonitorByKeyValuePair("火山岛", "通关_" + GetSceneInfo::GetSceneName(SceneID), "*");
	// The other scenes of the island have no story here. The entry below counts as finished when
	// HintPlotPanel is no longer active.
	if (SceneID != MapIds::Volcano) return;
	// After what he has just won there, and the announcement that it is cleared.
	Singleton<PopupWindowManager>::Instance->PopupWindow(
	    {{.popup = [] { ArrivalPlots::Tell(FirstSceneStory); },
	      .finished = [] { return !LoadPanel::PanelIsActive("HintPlotPanel"); }}});
}

void ScenePassModule::ScenePassAction(int SceneID) {
	constexpr int CanGoFaster = 2692;
	if (SceneID == MapIds::PalmShade) Toast(CanGoFaster);
	ResourceMapMoudle::Passed(SceneID);
	// Either way the open map is refreshed, on the island only after it has been told of the pass.
	if (VolcanicIslandMapPanel::Me)
		PassOnVolcano(SceneID);
	else
		OpenMap::Refresh();
	TalkingDataMoudle::GameEventMonitor(GetSceneInfo::GetSceneName(SceneID) + "_完成");
	TaskbarModule::UpdateTaskbarState_Type2();
	// A scene can be passed with no map open; then nothing is announced here, and InitTaskData
	// makes up for it when the scene is entered.
	if (OpenMap::Me) OpenMap::Me->ShowPassUI(SceneID);
}

void ScenePassModule::ClearSceneState(int SceneID) {
	constexpr int StandsOnScene = 2;
	// For an id without a row in instance_def the passed marks of the scene and its events stay,
	// while widgets and tasks are reset all the same.
	bool isScene = CSV::instance_def::Find(SceneID);
	if (isScene) std::erase(Progress().PassSceneID, SceneID);
	ResourceMapMoudle::Reopened(SceneID);
	for (auto &row : CSV::part_respond_event_def::ms_table) {
		// Adding returns a state only where there was none, and a first state needs no reset.
		// Widgets that had one go on to the lines below.
		if (row.instance_id() != SceneID || MapInfoModule::AddMapWidgetNature(row.id())) continue;
		auto widget = MapInfoModule::StateOf(row);
		// Only use, purchases and level go back. Puzzle progress, finishTimes and UseTimes are
		// kept; EditorClearSceneState is the way to lose them too.
		widget->SetIsUse(false);
		widget->ShopBuyTimes.Clear();
		widget->Lv = 0;
	}
	for (auto &event : CSV::instance_event_def::ms_table) {
		if (event.instance_id() != SceneID) continue;
		if (isScene) std::erase(Progress().PassEventID, event.id());
		// Only events of this kind put a monster's race back, by the id of its strengthened form.
		if (event.event_happen_type() == StandsOnScene)
			Monster::AddRace(Monster::GetStrengthenMonsterID(event.event_target()));
	}
	SceneTasks::HandInAll(SceneID); // what was earned there is not forgotten
	// Has to stand between its neighbours: HandInAll still needs the list, and InitSceneTask adds
	// only tasks that the game has not got, so with the old list in place the finished ones would
	// stay.
	Progress().SceneTaskDic.Erase(AsText(SceneID));
	std::erase(Progress().ShowPassUIIDs, SceneID);
	MapInfoModule::InitSceneTask(SceneID);
}

void ScenePassModule::EditorClearSceneState(int SceneID) {
	// With the states gone, AddMapWidgetNature succeeds for the scene's widgets in
	// ClearSceneState, and each begins with a first state.
	MapInfoModule::DeleteAllMapWidgetNature(MapInfoModule::OnScene, SceneID);
	ClearSceneState(SceneID);
}

// The stories of riddles

bool ScenePassModule::IsRiddlePartOpen(int EventID, int part) {
	auto *row = CSV::riddle_event_def::Get(EventID);
	// The first condition holds for both parts: the second part needs this one and its own.
	if (!row || !PetData::UnLockConditionIsFinish(row->unlock_type_1(), row->unlock1_para1(), row->unlock1_para2(),
	                                              row->unlock1_para3()))
		return false;
	return part == 1 || PetData::UnLockConditionIsFinish(row->unlock_type_2(), row->unlock2_para1(),
	                                                     row->unlock2_para2(), row->unlock2_para3());
}

bool ScenePassModule::IsHaveNewFinishEventByEventID(int EventID) {
	auto isNew = [&](int part) {
		// Parts are noted by a joint number: part 2 of event 12 is 1202. One that was read is not
		// new, whatever its conditions say.
		return !Has(Happened().FinishPuzzleEvents, RiddlePartID(EventID, part)) && IsRiddlePartOpen(EventID, part);
	};
	return isNew(1) || isNew(2);
}

bool ScenePassModule::IsHaveNewFinishEvent(int MapID) {
	for (auto &row : CSV::riddle_event_def::ms_table)
		if (row.instance_id() == MapID) return IsHaveNewFinishEventByEventID(row.id());
	return false;
}
