#pragma once

struct Pet;

/// Strengthening: experience, levels and their limits, and the growth value. Part of PetData.
class PetGrowth {
public:
	static constexpr int MaxLv = 180;
	/// What a pet pays to grow beyond level 120, once.
	static constexpr int breakthroughPropType = 509, breakthroughPropID = 10075, breakthroughPropCount = 1;

	/// Experience from a level to the next one.
	static int StrengthenNeedExp(const Pet &pet);
	static int StrengthenNeedExp(int lv);
	/// The caller heeds the limit of the level.
	static void AddStrengthenExp(Pet &pet, int Exp, bool isTips);
	static int GetPetLvUpperLimit(const Pet &pet, int awakenLv);
	static int GetPetBreakthroughTimesBuyLv(int StarStrengthenLV) { return StarStrengthenLV > 120 ? 1 : 0; }

	/// How many steps of strengthening a level stands for: all, and those of each of the three bands.
	static int GetZeroLvStrengthenToTargetLvNeedTimes(int lv);
	static int GetPet_50_StrengthenTimes(int lv);
	static int GetPet_120_StrengthenTimes(int lv);
	static int GetPet_180_StrengthenTimes(int lv);
	static int GetZeroStrengthenToTargetLvNeedExp(int lv);

	/// Adds the growth of a species, up to the limit of the pet's own.
	static void AddGrowVaule(Pet &pet, int petID);
};
