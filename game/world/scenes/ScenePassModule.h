#pragma once

class MapWidgetNature;

/// How far the player is with each scene: its events, its widgets, its tasks, and the scene as a whole.
class ScenePassModule {
public:
	static void EventPass(int EventID);
	/// Notes when a widget was used, from which its renewal counts, and lets the open map show what follows.
	static void WidgetUseTime(MapWidgetNature &widgetNature);
	/// Counts that a widget was finished; by its id for one of the map that is shown.
	static void WidgetFinish(MapWidgetNature &mapWidgetNature);
	static void WidgetFinish(int widgetID);

	/// Whether a scene has a list of tasks and all of them are done. Looks again at those that ask for a building.
	static bool TaskIsFinish(int SceneID);
	/// Counts and rewards a scene whose tasks are done, unless that has happened. True when it did so now.
	static bool PassScene(int SceneID);
	/// What follows when a whole scene is passed.
	static void ScenePassAction(int SceneID);

	/// The scene can be played again: its herds are back, its tasks open, its widgets unused.
	static void ClearSceneState(int SceneID);
	/// The same, and its widgets forget all that happened to them.
	static void EditorClearSceneState(int SceneID);

	/// Whether a part of a riddle's story can be read and was not: of a scene's first riddle, or of any by its row.
	static bool IsHaveNewFinishEvent(int MapID);
	static bool IsHaveNewFinishEventByEventID(int EventID);
	/// Whether the first (1) or second (2) locked part of that story can be read; and how it is noted that it was.
	static bool IsRiddlePartOpen(int EventID, int part);
	static int RiddlePartID(int EventID, int part) { return EventID * 100 + part; }
};
