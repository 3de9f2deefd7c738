#pragma once

#include "game/app/NotYet.h"

/// The resource maps and the monsters that guard them.
class ResourceMapMoudle {
public:
	/// Each is renewed when its time has come.
	static void UpdateRescourceMonster() { NotYet(); }
	static void UpdateResourceMap_1() { NotYet(); }
	static void UpdateResourceMap_2() { NotYet(); }
};
