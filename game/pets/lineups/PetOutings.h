#pragma once

#include "game/save/Records.h"

struct Pet;

/// Where the player sets out for with up to five pets.
enum class ScenarioType : int {
	航海日记, ///< the campaign; unused
	新副本,   ///< a map of an expedition
	外出场景  ///< the island
};

/// The pets taken along on an outing or an exploration map, in their five places. Part of PetData.
class PetOutings {
public:
	static void OutPetUp();
	static void OutPetDown(int index);
	/// Keeps the hit points that a fight has left.
	static void UpdateOutProjectionHpData();
	/// At home everybody recovers.
	static void ResetOutProjectionHpData();

	static void NewMapPetUp();
	static void NewMapPetDown(int index);
	static void NewMapPetAllDown();

	static std::shared_ptr<Pet> GetOutPetByIndex(int index, ScenarioType scenarioType);
	static std::shared_ptr<Pet> GetOutPetByID(int id);
	static int GetPetNumCanOut();
};
