#pragma once

/// How fights and work wear out what the hero carries.
class GearWear {
public:
	static constexpr int Smock = 10001, SmockSlot = 2; ///< the beekeeper's

	/// Rolls whether careful hands make one use cost nothing.
	static bool IsSpared();
	/// What one use of a piece costs, before any bonus.
	static int CostOf(int equipID);

	/// After an attack, and after a hit taken. For a piece that breaks he puts on another of its kind.
	static void WearWeapons();
	static void WearArmour();
	/// After a fight of an expedition: weapon and gloves. Others come from the bag of that place.
	static void WearOnExpedition();
	/// After a stroke of work. False when the tool broke and he has no other: it stays in his hand then, where it can
	/// still be mended.
	static bool WearTool(int slot);
	static void DropIfBroken(int slot);

	static bool WearsSmock();
	static void WearSmock();
};
