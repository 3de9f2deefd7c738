#pragma once

#include "game/app/NotYet.h"

/// The campaign: chapters of layers, each a formation fight.
class NewFightTowerModule {
public:
	/// The layer that comes next, a row of group_layers_def; -1 for none.
	static int GetNowLayerID() { return NotYet(-1); }
};
