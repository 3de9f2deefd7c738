#pragma once

/// The tasks of scenes, which are passed once all theirs are done, and of the exploration map on which the hero is.
/// Part of TaskbarModule.
class SceneBooks {
public:
	/// An event reaches the tasks of all scenes, unless the hero is on an exploration map.
	static void UpdateSceneTask(int type, int para1, int para2, int para3);
	/// The same for those of the exploration map, while it is open.
	static void UpdateNewMapTask(int type, int para1, int para2, int para3);
};
