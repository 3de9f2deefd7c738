#pragma once

struct Pet;

/// Awakening, which costs other pets and the stones of the pet's race. Part of PetData.
class PetAwakening {
public:
	/// The item type of race stones.
	static constexpr int RaceStoneType = 509;

	/// Whether any pet of the pet house could awaken now, without using up one that was raised.
	static bool IsPetAwaken();
	/// -1 for pets that use none.
	static int GetPetRaceStoneID(int petID);
	static int GetRaceNeedStoneCount(const Pet &pet);
	/// How many untrained pets one at this level is worth, itself included. Some species pay every step with copies of
	/// themselves alone.
	static int GetPetAwakenConsumeCount(int petAwakenLv, bool onlyCopies = false);
	static bool PaysOnlyCopies(int petID);
};
