#pragma once

/// How far the player is with each scene.
class ScenePassModule {
public:
	/// The scene and all that stands on it begin anew.
	static void EditorClearSceneState(int SceneID) {}
};
