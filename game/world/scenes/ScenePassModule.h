#pragma once

#include "game/app/NotYet.h"

/// How far the player is with each scene.
class ScenePassModule {
public:
	/// Whether a scene has tasks and all of them are done. Looks again at those that ask for a building.
	static bool TaskIsFinish(int SceneID);
	/// What follows when a whole scene is passed.
	static void ScenePassAction(int SceneID) { NotYet(); }
	/// The scene and all that stands on it begin anew.
	static void EditorClearSceneState(int SceneID) { NotYet(); }
};
