/*
 * Looks up, creates and deletes the stored states of map widgets, and sets up the tasks of scenes.
 * Widget states lie in the player's data in two levels, first by a key for the map or maze, then
 * by the widget's id, and every access builds its key through the same two helpers. Scene tasks
 * lie in the progress record, in one list for each scene.
 */
#include "game/world/scenes/MapInfoModule.h"

#include "engine/base/Report.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/maintask_def.h"
#include "tables/part_respond_event_def.h"
#include "tables/riddle_module_def.h"

using namespace WorldRecords;

// A scene uses its bare id, other types put theirs in front: type 3 with id 12 gives "3_12". This
// keeps maps with equal ids apart. Changing the form would leave states stored under the old keys
// unfound.
static std::string KeyOf(int MapType, int MapID) {
	return MapType == MapInfoModule::OnScene ? AsText(MapID) : Format("{0}_{1}", MapType, MapID);
}

static std::string KeyOfMaze(int MazeID) { return "Maze_" + AsText(MazeID); }

// Uses Find on both levels, so looking for something never creates an empty map.
static std::shared_ptr<MapWidgetNature> Stored(const std::string &mapKey, int wightID) {
	auto *map = PlayerData::Me->MapWidgetDic.Find(mapKey);
	auto *widget = map ? map->Find(AsText(wightID)) : nullptr;
	return widget ? *widget : nullptr;
}

// Replaces any state already under this key, so callers look first. The dictionary owns the
// widget; the returned pointer does not keep it alive.
static MapWidgetNature *Store(const std::string &mapKey, int wightID) {
	auto widget = std::make_shared<MapWidgetNature>();
	widget->ID = wightID;
	PlayerData::Me->MapWidgetDic[mapKey][AsText(wightID)] = widget;
	return widget.get();
}

std::shared_ptr<MapWidgetNature> MapInfoModule::FindMapWidgetNature(int wightID) {
	auto *row = CSV::part_respond_event_def::Find(wightID);
	return row ? StateOf(*row) : nullptr;
}

MapWidgetNature *MapInfoModule::GetMapWidgetNature(int wightID) {
	auto widget = FindMapWidgetNature(wightID);
	if (!widget) ReportOnce("未找到元件：" + AsText(wightID));
	return widget.get();
}

MapWidgetNature *MapInfoModule::GetMapWidgetNature(int MapType, int MapID, int wightID) {
	return Stored(KeyOf(MapType, MapID), wightID).get();
}

std::shared_ptr<MapWidgetNature> MapInfoModule::StateOf(const CSV::part_respond_event_def &row) {
	return Stored(KeyOf(row.instance_type(), row.instance_id()), row.id());
}

// Returns a widget only when it has just been created. Null means that the row is unknown or that
// a state exists already, which is left untouched.
MapWidgetNature *MapInfoModule::AddMapWidgetNature(int wightID) {
	constexpr int RiddleType = 14;
	auto *row = CSV::part_respond_event_def::Find(wightID);
	if (!row || StateOf(*row)) return nullptr;
	MapWidgetNature *widget = Store(KeyOf(row->instance_type(), row->instance_id()), wightID);
	widget->x = row->instance_position_x();
	widget->y = row->instance_position_y();
	if (row->type() == RiddleType)
		if (auto *riddle = CSV::riddle_module_def::Find(Truncate(row->type_para1())))
			widget->NowEvent = riddle->start_unit();
	return widget;
}

void MapInfoModule::DeleteAllMapWidgetNature(int MapType, int MapID) {
	// Raw pointers from GetMapWidgetNature do not keep these states alive and must not be used
	// afterwards.
	PlayerData::Me->MapWidgetDic.Erase(KeyOf(MapType, MapID));
}

// Creates the state on first asking and so does not return null. Unlike AddMapWidgetNature it
// consults no table, and sets nothing but the id.
MapWidgetNature *MapInfoModule::GetMazeWidgetNature(int MazeID, int wightID) {
	auto widget = Stored(KeyOfMaze(MazeID), wightID);
	return widget ? widget.get() : Store(KeyOfMaze(MazeID), wightID);
}

void MapInfoModule::DeleteMazeWidgetNature(int MazeID) { PlayerData::Me->MapWidgetDic.Erase(KeyOfMaze(MazeID)); }

// The tasks of scenes

MainTaskInfo *MapInfoModule::FindSceneTask(int SceneID, int TaskID) {
	if (auto *tasks = Progress().SceneTaskDic.Find(AsText(SceneID)))
		for (auto &task : *tasks)
			if (task->TaskID == TaskID) return task.get();
	return nullptr;
}

static void Seed(const CSV::maintask_def &row) {
	// The goal_id is the scene's id here. The last test makes repeated calls harmless: a task
	// already in the list is neither doubled nor set back to Runs.
	if (row.is_use() != 1 || row.goal_id() <= 0 || MapInfoModule::FindSceneTask(row.goal_id(), row.id())) return;
	auto task = std::make_shared<MainTaskInfo>();
	task->TaskType = MainTaskInfo::OfScene;
	task->TaskID = row.id();
	task->TaskState = MainTaskInfo::Runs;
	Progress().SceneTaskDic[AsText(row.goal_id())].push_back(task);
}

void MapInfoModule::InitSceneTask() {
	for (auto &row : CSV::maintask_def::ms_table) Seed(row);
}

// Does the same for the tasks of one scene, leaving the lists of the others alone.
void MapInfoModule::InitSceneTask(int MapID) {
	for (auto &row : CSV::maintask_def::ms_table)
		if (row.goal_id() == MapID) Seed(row);
}
