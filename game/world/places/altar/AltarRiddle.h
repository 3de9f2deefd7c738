#pragma once

#include "game/items/costs/Costs.h"

/// The end of the first chain: the offering at the altar, the three elements that the sunbeam finds, and the stone
/// table.
class AltarRiddle {
public:
	/// False when the offering is not complete.
	static bool Sacrifice();

	static Costs ElementMaterial();
	/// Elements count from 1.
	static bool IsElementLocked(int element);
	/// False when the material is missing.
	static bool LockElement(int element);

	/// Gives what lies on it, once.
	static void SearchStoneTable();
};
