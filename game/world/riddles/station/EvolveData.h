#pragma once

#include "game/units/Pet.h"

/// The evolution of one pet. It is out of the pet house from the start until the result is received.
struct EvolveData {
	float EvolutionTime = 0;     ///< world second of its start; 0 when there never was one
	float EvolutionDuration = 0; ///< world days
	float EvolutionProgress = 0; ///< only kept for the files
	int EvolveTarget = 0;        ///< row of pet_evolve, and the new species
	std::shared_ptr<Pet> EvolvingPet;

	SAVED(EvolutionTime, EvolutionDuration, EvolutionProgress, EvolveTarget, (EvolvingPet, UnlessEmpty))

	void Init(std::shared_ptr<Pet> pet, int target, float duration);
	void ClearData() { *this = {}; }

	bool IsEvolving() const { return EvolutionTime > 0; }
	bool IsEvolveFinished() const;
	/// 1 at its end, and more afterwards.
	float m_EvolutionProgress() const;
	std::string EvolveCountdown() const;

	/// Gives the player the result, once; or the pet as it was, when none can be made.
	std::shared_ptr<Pet> Evovle();
};
