#pragma once

#include "game/app/NotYet.h"

/// The collections of fragments.
class DebrisCollectModule {
public:
	/// What they add to a hero's attribute.
	static int GetAddAttrib(int AttribID) { return NotYet(0); }
	/// Gives back fragments that were lost.
	static void ReissueProp() { NotYet(); }
	/// Whether an item was put into a collection for good.
	static bool PropIsUse(int type, int id) { return NotYet(false); }
	static bool PropIsUse(int module, int type, int id) { return NotYet(false); } ///< into that one
	/// Whether a collection can be activated, and whether the player holds something that one of them lacks.
	static bool IsHaveActivateModule() { return NotYet(false); }
	static bool ModuleIsHaveProp(int module) { return NotYet(false); }
};
