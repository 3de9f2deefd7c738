#pragma once

class MapWidgetNature;

/// What stands on the maps.
class MapInfoModule {
public:
	/// The state of a widget of the map that is shown; null when it has none.
	static MapWidgetNature *GetMapWidgetNature(int wightID) { return nullptr; }
	/// Adds the tasks of scenes that the game has not got yet.
	static void InitSceneTask() {}
};
