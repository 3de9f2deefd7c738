#pragma once

#include "game/units/hero/EquipManager.h"

/// How long the hero has worn a piece, in world seconds. Only torches care: they burn while they are worn.
class WornTime {
public:
	static constexpr int Torch = 20014, TorchBurnsFor = 86400;

	/// Of a piece that he wears now.
	static double Of(const PropInfo &piece);
	static void Begin(PropInfo &piece);
	static void End(PropInfo &piece);
	/// On the way to another map the hero leaves one set there and puts on the other. Until he is back it is not worn,
	/// and no torch in it burns.
	static void ChangeSet(EquipSet &left, EquipSet &next);
};
