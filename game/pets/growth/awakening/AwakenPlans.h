#pragma once

#include "game/save/Records.h"

#include <optional>
#include <span>

struct Pet;

/// So many race stones of one kind.
struct RaceStone {
	int id = 0, num = 0;
};

/// One material of an awakening: a pet of the same species, or else one of the same race or stones in its place.
struct AwakenSlot {
	bool takesCopy = false;
	int awakenLv = 0; ///< that the pet in it must have
};

/// A pet that is to be awakened, and what is used up for it.
struct AwakenPlan {
	std::shared_ptr<Pet> pet;
	Records<Pet> materials;
	std::vector<RaceStone> stones; ///< each kind once

	void AddStones(RaceStone more);
	int StoneCount(int id) const;
	/// Whether that pet is the one awakened, or a material.
	bool Takes(const std::shared_ptr<Pet> &other) const;
	/// Whether more has been put into a material than its slot asks for.
	bool UsesTrained() const;
};

/// What an awakening asks for, finding that in the pet house and the backpack, and carrying it out.
class AwakenPlans {
public:
	static constexpr int Full = 5;    ///< the highest level
	static constexpr int AnyRace = 5; ///< its pets take those and the stones of every race

	/// Pets are awakened only there.
	static bool HeroIsHome();
	/// None for a pet that is fully awakened, or that the tables do not know.
	static std::optional<std::vector<AwakenSlot>> Slots(const Pet &pet);
	/// What that slot takes, in words; nothing for a pet without a race.
	static std::string AskedBy(const Pet &pet, const AwakenSlot &slot);
	/// Whether another pet may fill that slot.
	static bool Fits(const Pet &pet, const AwakenSlot &slot, const Pet &other);
	/// The stones that may fill its slots for the race, in the order in which they are taken.
	static std::vector<int> StoneKinds(const Pet &pet);

	/// Chooses the materials that would be missed least, from what the other plans leave. None when it cannot be
	/// awakened with those.
	static std::optional<AwakenPlan> IsAwaken(const std::shared_ptr<Pet> &pet,
	                                          std::span<const AwakenPlan> reserved = {});
	/// Plans for as many pets of that level as can be awakened together.
	static std::vector<AwakenPlan> ForAllAt(int awakenLv);
	/// What the player is asked before.
	static std::string Question(bool usesTrained);
	/// Carries all of them out; or none, and false, when they share a pet or take what the player no longer has.
	static bool Awaken(std::span<const AwakenPlan> plans);
	/// Notes what a pet's awakenings took, as far as it does not remember that: it came with some, or an older version
	/// carried them out.
	static void Remember(Pet &pet);
};
