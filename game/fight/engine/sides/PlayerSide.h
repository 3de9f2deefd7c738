#pragma once

#include "game/fight/engine/records/NewFightData.h"

enum class PetProjectionType : int;
struct NewFightTypeSystem;

/// Builds the player's side from the fight's HeroUnitInfo and UnitList, and carries its hit points into and out of a
/// fight. A builder replaces the units and the grid of the side. Part of NewFightTypeModule.
class PlayerSide {
public:
	/// For the campaign's fight data: everybody unhurt. Whoever stands behind the last open column leaves the line-up.
	static void InitHeroUnit(NewFightTypeSystem &system, int maxColumn);
	/// For all other fights: the living, with the hit points that they have. With isFullHP the hero is unhurt.
	static void InitHeroUnit_2(NewFightData &fightData, bool isFullHP, NewFightType type);
	/// The same on the enemy's side, to replay a fight that the opponent has simulated.
	static void InitHeroUnit_3(NewFightData &fightData, bool isFullHP, NewFightType type);

	/// One unhurt unit at "column_line_size", not yet on a side. Null when the text is no such place.
	static std::shared_ptr<FightUnit> CreatNewFightTypeUnit(NewFightData &fightData, int type, int id, int index,
	                                                        const std::string &position);
	static void AddUnit(NewFightData &fightData, const std::shared_ptr<FightUnit> &unit);
	/// The cells of the others keep their old codes until the grid is written anew.
	static void DeleteUnit(NewFightData &fightData, const FightUnit &unit);
	static void DeleteUnitType(NewFightData &fightData, int type);

	/// Before a fight: unhurt, or with the wounds that Hp tells. Both clear the statistics.
	static void ResetUnitHp(NewFightData &fightData);
	static void ResetUnitState(NewFightData &fightData);
	/// After one: the pets' records get the Hp of their units.
	static void ResetBagUnitHp(NewFightData &fightData);
	static void UnitStateRecover(const Records<Pet> &pets);

	/// The last column that the campaign has opened, and how wide the closed ones are on the screen.
	static int GetMaxColum(const NewFightTypeSystem &system);
	static float GetMaskWidth(const NewFightTypeSystem &system);

	// An outing costs each pet food.
	static bool PetFoodIsEnought(const Records<Pet> &pets);
	static void DeleteOutPetFood(PetProjectionType type);
	/// Counts the outing for each species, and reports it.
	static void OutPetTalkingData(const Records<Pet> &pets);
};
