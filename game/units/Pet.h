#pragma once

#include "game/units/SkillEffectState.h"
#include "game/units/SustainedBuff.h"

/// The slot that a pet takes in a line-up for an outing or a new map.
struct PetStateData {
	int StateType = 0; ///< 0 none, 1 outing, 2 new map
	int SlotIndex = 0;

	SAVED(StateType, SlotIndex)
};

/// Part of what an awakening took: pets as they were caught, or race stones.
struct AwakenCost {
	int fromLv = 0; ///< the pet's awakening before
	int Type = 0, ID = 0, Num = 0;

	SAVED(fromLv, Type, ID, Num)
};

/// One pet, wherever it lives. Line-ups work on copies, which have numbers of their own but share the placements
/// and hit-point records of the pet that they were made from.
struct Pet {
	std::string UnitID;  ///< the species, "_" and eight digits; empty until one is given
	int ID = 0;          ///< species, a row of pet_def
	bool IsLock = false; ///< never offered as material or for release
	int FoodValue = 0, FeedTimes = 0, FeedDay = 0;
	int Hp = 0, MaxHp = 0;
	int StarLv = 0, awakenLv = 0, BreakthroughTimes = 0;
	int StarStrengthenExp = 0, StarStrengthenLV = 0, StarStrengthenTimes = 0;
	std::string StarGrowVauleString = "0"; ///< growth, a decimal number
	std::vector<int> SkillList, DisabledSkillIDs;
	OrderedMap<std::string, int> UseStrengthenPropDic; ///< strengthen items used, by item
	std::vector<AwakenCost> AwakenCosts;               ///< none of awakenings in older versions
	SkillEffectState skillState;
	/// False for a pet that went straight into the warehouse and was never taken out. Little is saved of it.
	bool outWarehouse = true;

	/// Placements by line-up type, and by the keys of the modes that have several.
	Shared<OrderedMap<std::string, std::string>> ProjectionDataDic, otherProjectionDataDic;
	/// What is left of the hit points by line-up type, as a fraction.
	Shared<OrderedMap<std::string, std::string>> ProjectionHpDataDic;
	/// The placement that is being edited.
	Shared<OrderedMap<std::string, std::string>> CopyProjectionDataDic;
	PetStateData petStateData, petStateData2; ///< outing and new map
	std::vector<int> islandList;              ///< islands on which it stands in the islands plunder
	std::string NewFightTypePosition;

	/// Defence of the home: map, cell, place on the map, and what happens there.
	int MapID = 0, placeX = 0, placeY = 0, x = 0, y = 0;
	bool IsPhantoms = false; ///< a phantom copy
	int Phantoms = -1;       ///< place of its own phantom in the list of phantoms
	bool IsSkillUse = false;
	float SkillTriggerTime = 0; ///< engine time at which the skill was armed
	SustainedBuff sustainedBuff;

	/// Formation fights: side, column, first row and size on the grid.
	int NewFightCamp = 0, NewFightColumnNum = 0, NewFightStartPoint = 0, NewFightSzie = 0;
	int CodeID = 0;           ///< code in the line-up that is being edited
	int tmp_Combat = -1;      ///< fight power, once it was worked out
	bool unitListShow = true; ///< line-up screens list it
	int AdvanceLv = 0;

	SAVED(UnitID, NewFightTypePosition, IsPhantoms, IsSkillUse, IsLock, ID, FoodValue, FeedTimes, FeedDay, Hp, MaxHp, x,
	      y, placeX, placeY, StarLv, StarStrengthenExp, StarStrengthenLV, StarStrengthenTimes, StarGrowVauleString,
	      MapID, BreakthroughTimes, SkillList, UseStrengthenPropDic, ProjectionDataDic, ProjectionHpDataDic,
	      otherProjectionDataDic, skillState, sustainedBuff, petStateData, petStateData2, awakenLv, NewFightColumnNum,
	      NewFightStartPoint, NewFightSzie, DisabledSkillIDs, islandList, outWarehouse, (AwakenCosts, UnlessEmpty))
	SAVED_FORM(CoreMembers, BreakthroughTimes, UnitID, ID, awakenLv, StarGrowVauleString, StarStrengthenExp,
	           StarStrengthenLV, outWarehouse)
	void Save(JsonWriter &to) const;
	/// As the warehouse writes it: without what a stored pet never has, and without what is empty.
	void SaveStored(JsonWriter &to) const;
	SAVED_FORM(StoredMembers, UnitID, NewFightTypePosition, (IsPhantoms, UnlessEmpty), (IsSkillUse, UnlessEmpty),
	           IsLock, ID, FoodValue, FeedTimes, FeedDay, Hp, MaxHp, StarLv, StarStrengthenExp, StarStrengthenLV,
	           StarStrengthenTimes, StarGrowVauleString, BreakthroughTimes, (SkillList, UnlessEmpty),
	           (UseStrengthenPropDic, UnlessEmpty), (ProjectionDataDic, UnlessEmpty),
	           (ProjectionHpDataDic, UnlessEmpty), (otherProjectionDataDic, UnlessEmpty), (skillState, UnlessEmpty),
	           (petStateData, UnlessEmpty), (petStateData2, UnlessEmpty), awakenLv, (DisabledSkillIDs, UnlessEmpty),
	           (islandList, UnlessEmpty), outWarehouse, (AwakenCosts, UnlessEmpty))
};
