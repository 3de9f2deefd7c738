#pragma once

#include "game/app/NotYet.h"
#include "game/home/strengthen/GameStrengthenInfo.h"

/// The strengthen rooms of the home.
class StrengthenMoudle {
public:
	/// How far a kind of equipment (1), pet (2) or building (3) has been strengthened; null for other types.
	static StrengthenAttrib *GetStrengthenAttrib(int type, int ID);
	/// Brings levels of that type that are too high back to their limits.
	static void CorrectStrengthenAndAdvanced(int type) { NotYet(); }
};
