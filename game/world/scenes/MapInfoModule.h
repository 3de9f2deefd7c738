#pragma once

#include "game/app/NotYet.h"

class MapWidgetNature;

/// What stands on the maps.
class MapInfoModule {
public:
	/// The state of a widget of the map that is shown; null when it has none.
	static MapWidgetNature *GetMapWidgetNature(int wightID) { return NotYet(nullptr); }
	/// The same on a map of a type: 0 scenes, 1 the home's invasion, 2 exploration maps.
	static MapWidgetNature *GetMapWidgetNature(int MapType, int MapID, int wightID);
	/// Adds the tasks of scenes that the game has not got yet.
	static void InitSceneTask() { NotYet(); }
};
