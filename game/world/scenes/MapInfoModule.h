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

	/// The state of a widget of the map that is shown. Null, and one line in the log, when it has none.
	static MapWidgetNature *GetMapWidgetNature(int wightID);
	/// The same without a word, for a widget that may well stand elsewhere, and to be held on to.
	static std::shared_ptr<MapWidgetNature> FindMapWidgetNature(int wightID);
	/// On any map; null when it has none.
	static MapWidgetNature *GetMapWidgetNature(int MapType, int MapID, int wightID);
	/// On the map that its row names; null when it has none.
	static std::shared_ptr<MapWidgetNature> StateOf(const CSV::part_respond_event_def &row);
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
