#pragma once

#include "game/items/costs/Costs.h"

#include <vector>

struct Handyman;

/// What helpers wear: any eight pieces that fit, each in the bag or with one of them. Pieces of one picture are one
/// line, each level made from the one before. Part of HandyManModule.
class HandymanGear {
public:
	/// As screens tell it, from 1 on.
	static int GetEquipLv(int EquipID) { return EquipID % 10000 / 100 + 1; }
	/// Workers and scientists wear different things.
	static bool IsFit(int handymanID, int EquipID);
	/// What such pieces are called together, as a text.
	static int NameOfAll(bool ofScientists) { return ofScientists ? 2030 : 1511; }
	/// The first of the six abilities that such a piece can raise.
	static int FirstAbility(int EquipID);
	/// Whether he wears that piece, or one of its line with a higher level.
	static bool IsHaveEquip(const Handyman &handyman, int EquipID);

	/// What making so many of a piece takes. Pieces that are missing are made on the way, out of what they take. One of
	/// `BaseEquipID` is worn and counts as there; 0 for none.
	static Costs EquipCanSynthesizesMaterial(int EquipID, int num, int BaseEquipID);
	static bool EquipIsCanSynthesizes(int EquipID, int BaseEquip);
	/// Takes all of it; or nothing, and false, when something is missing.
	static bool DeleteSynthesizesMaterial(int EquipID, int BaseEquip);
	/// The piece from which that one is made; 0 for a first level.
	static int GetBaseEquip(int EquipID);
	/// Makes a piece for the bag, or out of the one that he wears there the next of its line.
	static bool Synthesize(int EquipID);
	static bool LvUp(Handyman &handyman, int slot);

	/// Puts a piece on from the bag, or from a place of a helper who wears it; what was in the slot goes into the bag.
	/// False when it is not there any more.
	static bool PutOn(Handyman &handyman, int slot, int EquipID);
	static bool PutOn(Handyman &handyman, int slot, Handyman &owner, int from);
	static void TakeOff(Handyman &handyman, int slot);
	/// What lies in the bag and fits him, each piece once.
	static std::vector<int> SparePieces(const Handyman &handyman);
	/// Fills his places with the best of that. Whether there was anything.
	static bool PutOnBest(Handyman &handyman);
};
