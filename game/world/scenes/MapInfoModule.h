#pragma once

#include <memory>

class MainTaskInfo;
class MapWidgetNature;
namespace CSV {
class part_respond_event_def;
}

/// The saved states of what stands on the maps, and the task lists of the scenes.
class MapInfoModule {
public:
	/// What `MapType` and a widget's instance_type say.
	enum MapKind { OnScene, OnInvadedHome, OnExplorationMap };

	/// The state of a widget on the map that its row names; null when it has none. Those in mazes have another for each
	/// maze.
	static std::shared_ptr<MapWidgetNature> StateOf(const CSV::part_respond_event_def &row);
	static std::shared_ptr<MapWidgetNature> FindMapWidgetNature(int wightID);
	/// The same with one line in the log when it has none.
	static MapWidgetNature *GetMapWidgetNature(int wightID);
	/// On any map; null when it has none.
	static MapWidgetNature *GetMapWidgetNature(int MapType, int MapID, int wightID);
	/// Gives a widget its first state. Null when it has one already, or no row.
	static MapWidgetNature *AddMapWidgetNature(int wightID);
	static void DeleteAllMapWidgetNature(int MapType, int MapID);

	/// Made when it is first asked for.
	static MapWidgetNature *GetMazeWidgetNature(int MazeID, int wightID);
	static void DeleteMazeWidgetNature(int MazeID);

	static MainTaskInfo *FindSceneTask(int SceneID, int TaskID);
	/// Adds the tasks that the game has not got yet: of all scenes, or of one.
	static void InitSceneTask();
	static void InitSceneTask(int MapID);
};
