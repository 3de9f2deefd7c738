#pragma once

#include <memory>

class Costs;
struct Pet;

/// The pets that stand guard on the maps of the invasion.
class HomeGuards {
public:
	/// `type` of their rows.
	enum Role { Fighter = 1, Guard, AllRounder };
	/// 0 without a row.
	static int RoleOf(const Pet &pet);

	/// Whether a pet of the pet house has no duty that keeps it from being placed.
	static bool IsFree(const Pet &pet);
	/// Puts a pet of the pet house on a cell of the chosen map. `PetData::GetHomePetProjection` then makes it a unit.
	static void Deploy(Pet &pet, int x, int y);
	/// Sends a placed one back to the pet house.
	static void Withdraw(std::shared_ptr<Pet> pet);
	/// Puts all back on their posts, rid of what the last run did to them besides wounds.
	static void Regroup();

	/// One that can take more now than when it was posted is as badly hurt as before.
	static void KeepWounds(Pet &pet);

	/// What brings a fallen one back: between the runs, and during one.
	static Costs RevivalCosts(const Pet &pet);
	static int RevivalDiamonds(const Pet &pet);

	/// Home-pet items, by rows of animal_attack_items.
	static constexpr int ItemType = 602;
	static bool PetIsCanUseProp(const Pet &pet, int itemID);
	/// The item would lengthen a patrol that has no end.
	static bool EffectIsMax(const Pet &pet, int itemID);
	/// How many more the pet may take in its life; and how many of these are in the backpack.
	static int Allowance(const Pet &pet, int itemID);
	static int GetMaxNum(const Pet &pet, int itemID);
	/// Takes them from the backpack.
	static void Strengthen(Pet &pet, int itemID, int count);

	/// Whether one place more would still leave no room on this map: guards on another one count, too.
	static bool IsOverfull();
	static constexpr int StillFull = 20480; ///< a text that says so
	/// Further places for guards.
	static bool CanBuyPlace();
	static int PlacePrice();
};
