#pragma once

#include "game/items/OperationPlace.h"
#include "game/save/Records.h"

#include <functional>

struct Pet;

/// Food and healing. The pet that follows the hero eats every day and in every fight; those that defend the home get
/// hurt. Part of PetData.
class PetCare {
public:
	/// The pet that follows the hero, or an empty one that belongs nowhere.
	static std::shared_ptr<Pet> GetFightPet(OperationPlace operationPlace = OperationPlace::Normal);
	static void ReduceFoodForDay();
	static void ReduceFoodForFight();
	static void ReduceFoodForDie();

	/// Feeds a pet from the backpack until it has enough. False when nothing was eaten; with no food at all the player
	/// is offered some.
	static bool AutomaticFeedFightPet(Pet &p, const std::function<void()> &Callback = nullptr);
	static bool AutomaticFeedOutPet(const std::shared_ptr<Pet> &p, const std::function<void()> &Callback = nullptr);
	/// What one piece of food gives.
	static int GetFeedUnitNum() { return 10; }
	/// Feeds one piece, which the caller takes away.
	static void FeedPet(Pet &p);

	static float GetHpVaule(int TargetUnit);

	/// The defenders on a map of the home. The dead are not healed.
	static int GetTreatPetNeedGold(const Pet &p);
	static int GetTreatAllPetNeedGold(int MapID);
	static void TreatAllPet(int MapID);
	static bool IsHaveTreatPet(int MapID);
	/// Calls back the unhurt ones.
	static void RecyclingAllPet(int MapID);
	static bool IsHaveRecyclingPet(int MapID);
	static float GetReLivePara(const Pet &p);
	/// How many guards there may be while that map is the one to defend; without a map, the present one.
	static int GetHomePetLimit(int MapID = 0);
};
