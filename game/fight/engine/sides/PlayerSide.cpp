/*
 * Makes fight units out of the hero and the pets' records, readies them for a fight, and writes
 * what is left back to the pets. Units hold their own hit points, so wounds reach a Pet only
 * through ResetBagUnitHp. The builders fill the columns first and write the grid afterwards,
 * because a cell code is made of the column and the unit's index in it. The remaining functions
 * tell which columns are open and keep account of food and outings.
 */
#include "game/fight/engine/sides/PlayerSide.h"

#include "game/app/text/DescFormat.h"
#include "game/config/GamePara.h"
#include "game/fight/engine/TalismanModule.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/fight/engine/records/ShareLeft.h"
#include "game/fight/engine/rounds/ThisFight.h"
#include "game/fight/engine/sides/FightAttributes.h"
#include "game/fight/engine/sides/FightGrid.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/pet_def.h"
#include "tables/role_def.h"

#include <algorithm>
#include <cmath>

namespace {

// FightGrid::GetColorString gives this level the last of its colours.
constexpr int HeroAwakeLv = 6;
constexpr int FoodOfAnOuting = 54; // a row of game_para

int FullHp(Pet &pet) { return Truncate(PetData::GetBaseAttrib(pet, Attributes::Hp, true)); }

// Only column, start and size come from the given place; all else is read from the player's hero,
// who has to exist.
FightUnit HeroUnit(const FightUnit &place) {
	const HeroInfo &hero = *PlayerData::GetHero();
	auto *role = CSV::role_def::Get(hero.ID);
	int hp = Truncate(Hero::GetHeroAttrib(Attributes::Hp));
	return {.UnitType = UnitTypes::Hero,
	        .UnitID = hero.ID,
	        .UnitLv = hero.StrengthenLv,
	        .AwakeLv = HeroAwakeLv,
	        .SkillSetID = role ? role->group_skill_set() : 0,
	        .ColumnNum = place.ColumnNum,
	        .StartPoint = place.StartPoint,
	        .Size = place.Size,
	        .MaxHp = hp,
	        .Hp = hp};
}

// The index is the pet's place in UnitList, by which FightAttributes and ResetBagUnitHp find the
// record again, so the list must keep its order while the units are in use. Hit points start full;
// AsTheyAre then puts in the pet's own.
FightUnit PetUnit(Pet &pet, size_t index) {
	auto *species = CSV::pet_def::Get(pet.ID);
	int hp = FullHp(pet);
	return {.UnitType = UnitTypes::Pet,
	        .UnitID = pet.ID,
	        .UnitIndex = int(index),
	        .UnitLv = pet.StarStrengthenLV,
	        .UnitRace = species ? species->pet_type() : 0,
	        .AwakeLv = pet.awakenLv + 1,
	        .SkillSetID = species ? species->group_skill_set() : 0,
	        .DisabledSkillIDs = pet.DisabledSkillIDs,
	        .ColumnNum = pet.NewFightColumnNum,
	        .StartPoint = pet.NewFightStartPoint,
	        .Size = pet.NewFightSzie,
	        .MaxHp = hp,
	        .Hp = hp};
}

void Put(FightSide &side, FightUnit unit) {
	auto &column = side[unit.ColumnNum];
	column.push_back(std::make_shared<FightUnit>(std::move(unit)));
}

/// The hero and the living pets with the hit points that they have, and what a talisman adds to these.
std::vector<FightUnit> AsTheyAre(const NewFightData &fight, bool isFullHP, NewFightType type) {
	std::vector<FightUnit> units;
	if (fight.HeroUnitInfo.UnitID != 0) {
		units.push_back(HeroUnit(fight.HeroUnitInfo));
		// The flag concerns the hero alone; pets below come with their own hit points in either
		// case.
		if (!isFullHP) units.back().Hp = Truncate(PlayerData::GetHero()->Hp);
	}
	// Empty and dead entries are skipped but still counted, so that each UnitIndex fits the whole
	// list.
	for (size_t index = 0; index < fight.UnitList.size(); index++)
		if (Pet &pet = *fight.UnitList[index]; pet.ID > 0 && pet.Hp > 0)
			units.emplace_back(PetUnit(pet, index)).Hp = pet.Hp;
	// Fresh data with nothing but the pets, so that a fight marked IsUseServerData does not lead
	// the reads past the records.
	NewFightData own{.UnitList = fight.UnitList};
	for (FightUnit &unit : units) {
		auto blessed = [&](float hp) {
			return Truncate(hp + TalismanModule::Blessing(type, unit.UnitType, Attributes::Hp, hp));
		};
		// As the fight reckons it: of two roundings an unhurt one would have a scratch.
		int most = blessed(FightAttributes::GetUnitBaseAttrib(own, unit, Attributes::Hp));
		// If the talisman adds a tenth, 50 of 100 becomes 55 of 110, and an unhurt unit gets
		// exactly the new maximum.
		unit.Hp = unit.Hp >= unit.MaxHp ? most : std::min(blessed(float(unit.Hp)), most);
		// Only now, as the line above still compares with the old maximum.
		unit.MaxHp = most;
		if (IsBetweenPlayers(type)) unit.fightType = type;
	}
	return units;
}

/// The highest hit points before round 1, whatever round the last fight has left behind.
int StartHp(NewFightData &fight, FightUnit &unit) {
	int round = std::exchange(*FightContext::NowRoundNum, 0);
	int hp = Truncate(FightAttributes::GetUnitAttrib(fight, unit, Attributes::Hp));
	// The round is shared, so whoever reads it next must not find the 0.
	FightContext::NowRoundNum = round;
	return hp;
}

// Follows a fixed order: the maximum is reckoned anew, Hp is raised to it if asked, and Damage is
// the difference. A maximum of 120 with 90 left gives a Damage of 30.
void MakeReady(NewFightData &fight, bool unhurt) {
	ForUnits(fight.HeroSquareDic, [&](FightUnit &unit) {
		unit.MaxHp = StartHp(fight, unit);
		if (unhurt) unit.Hp = unit.MaxHp;
		unit.Damage = float(unit.MaxHp) - float(unit.Hp);
		unit.UnitState = 0;
		unit.DamageString.clear();
		unit.fightStatistic = {};
	});
}

float FoodNeeded() { return GamePara(FoodOfAnOuting); }

} // namespace

void PlayerSide::InitHeroUnit(NewFightTypeSystem &system, int maxColumn) {
	NewFightData &fight = *system.fightData;
	// The place is kept both in the system and in the fight, and an ID of 0 takes the hero out of
	// both.
	if (fight.HeroUnitInfo.ColumnNum > maxColumn) fight.HeroUnitInfo.UnitID = system.HeroUnitInfo.UnitID = 0;
	auto isTooFarBack = [&](const auto &pet) { return pet->ID > 0 && pet->NewFightColumnNum > maxColumn; };
	// Taking down comes before erasing, while the list still holds these pets. The erasing tests
	// the same condition again, so it relies on the column number still being there.
	for (const auto &pet : fight.UnitList)
		if (isTooFarBack(pet)) PetData::TakeDown(*pet, PetProjectionType::航海日志);
	std::erase_if(fight.UnitList, isTooFarBack);
	std::erase_if(system.UnitList, isTooFarBack);

	fight.HeroSquareDic.Clear();
	if (fight.HeroUnitInfo.UnitID != 0) Put(fight.HeroSquareDic, HeroUnit(fight.HeroUnitInfo));
	// Counted after the erasing, so that each UnitIndex fits the shortened list.
	for (size_t index = 0; index < fight.UnitList.size(); index++)
		if (fight.UnitList[index]->ID > 0) Put(fight.HeroSquareDic, PetUnit(*fight.UnitList[index], index));
	NewFightUnitCode::InitHeroMatrix(fight);
}

void PlayerSide::InitHeroUnit_2(NewFightData &fightData, bool isFullHP, NewFightType type) {
	fightData.HeroSquareDic.Clear();
	for (FightUnit &unit : AsTheyAre(fightData, isFullHP, type)) {
		// In this kind of fight the hero's hit points carry over as a share, whatever isFullHP
		// says. The share is taken of a maximum that already includes the talisman; no entry means
		// unhurt.
		if (type == NewFightType::车轮战 && unit.UnitType == UnitTypes::Hero) {
			const std::string *left = PlayerData::GetHero()->ProjectionHpDataDic.Find(KeyOf(PetProjectionType::车轮战));
			unit.Hp = left ? HpOfShare(ToFloat(*left), unit.MaxHp) : unit.MaxHp;
		}
		Put(fightData.HeroSquareDic, std::move(unit));
	}
	NewFightUnitCode::InitHeroMatrix(fightData);
}

void PlayerSide::InitHeroUnit_3(NewFightData &fightData, bool isFullHP, NewFightType type) {
	using namespace Attributes;
	// Both sides are emptied, though only the enemy's is filled here.
	fightData.HeroSquareDic.Clear();
	fightData.MonsterSquareDic.Clear();
	// The opponent's side may be a snapshot already, but these units have their records.
	NewFightData own{.UnitList = fightData.UnitList};
	for (FightUnit &unit : AsTheyAre(fightData, isFullHP, type)) {
		// Written down while the unit still has its own type, because the base value is looked up
		// by type.
		for (int id : {Hp, AllAttacks, AllDefences})
			unit.AttribDic.Add(AsText(id), AsText(FightAttributes::GetUnitBaseAttrib(own, unit, id)));
		// From here on the records are no longer asked for this unit, and its base comes from
		// AttribDic, so the change has to follow the loop above.
		unit.UnitType = unit.UnitType == UnitTypes::Hero ? UnitTypes::OpponentHero : UnitTypes::OpponentPet;
		Put(fightData.MonsterSquareDic, std::move(unit));
	}
	NewFightUnitCode::InitMatrices(fightData);
}

std::shared_ptr<FightUnit> PlayerSide::CreatNewFightTypeUnit(NewFightData &fightData, int type, int id, int index,
                                                             const std::string &position) {
	auto place = Split(position, "_");
	// Lets a short text such as "2_1" be read like a full one, with its last part empty, and drops
	// whatever follows the third.
	place.resize(3);
	auto unit = std::make_shared<FightUnit>(FightUnit{.UnitType = type,
	                                                  .UnitID = id,
	                                                  .UnitIndex = index,
	                                                  .ColumnNum = ToInt(place[0], -1),
	                                                  .StartPoint = ToInt(place[1], -1),
	                                                  .Size = ToInt(place[2], -1)});
	if (!NewFightUnitCode::IsOnGrid(unit->ColumnNum, unit->StartPoint, unit->Size)) return nullptr;
	// Comes last because the attributes are read from the finished unit.
	unit->Hp = unit->MaxHp = StartHp(fightData, *unit);
	return unit;
}

// The code is made before the unit is appended, when the size of the column is the index it will
// get: after two others that is 2. Appending first would make the code point one too far.
void PlayerSide::AddUnit(NewFightData &fightData, const std::shared_ptr<FightUnit> &unit) {
	auto &column = fightData.HeroSquareDic[unit->ColumnNum];
	NewFightUnitCode::SetUnitMatrixCode(fightData, *unit,
	                                    NewFightUnitCode::CellCode(unit->ColumnNum, int(column.size())));
	column.push_back(unit);
}

// Compares addresses, so another unit with equal values stays. The side may hold the last
// reference, so a caller who needs the unit afterwards must keep one.
void PlayerSide::DeleteUnit(NewFightData &fightData, const FightUnit &unit) {
	NewFightUnitCode::SetUnitMatrixCode(fightData, unit, 0);
	if (auto *column = fightData.HeroSquareDic.Find(unit.ColumnNum))
		std::erase_if(*column, [gone = &unit](const auto &one) { return one.get() == gone; });
}

void PlayerSide::DeleteUnitType(NewFightData &fightData, int type) {
	// Walks a copy, because DeleteUnit erases from the columns of the side itself. The copy also
	// keeps each unit alive until its turn is over.
	ForUnits(FightSide(fightData.HeroSquareDic), [&](const FightUnit &unit) {
		if (unit.UnitType == type) DeleteUnit(fightData, unit);
	});
}

void PlayerSide::ResetUnitHp(NewFightData &fightData) { MakeReady(fightData, true); }
void PlayerSide::ResetUnitState(NewFightData &fightData) { MakeReady(fightData, false); }

void PlayerSide::ResetBagUnitHp(NewFightData &fightData) {
	ForUnits(fightData.HeroSquareDic, [&](const FightUnit &unit) {
		// Only pets with a record in UnitList are written back; the hero's hit points are left
		// alone.
		if (unit.UnitType != UnitTypes::Pet || size_t(unit.UnitIndex) >= fightData.UnitList.size()) return;
		Pet &pet = *fightData.UnitList[unit.UnitIndex];
		// What talismans and skills lend ends with the fight, or each one would heal, and beyond what the pet can bear.
		float lent = TalismanModule::Blessing(unit, Attributes::Hp, 1);
		// With a tenth lent, 55 hit points go back as 50. Rounding to the nearest keeps a tiny
		// error in the division from costing a point, and the cap is the pet's own full value.
		int left = std::min(int(std::nearbyint(float(unit.Hp) / (1 + lent))), FullHp(pet));
		// A survivor keeps at least 1 even if the division rounds to 0, since AsTheyAre would
		// leave out a pet with none.
		pet.Hp = unit.Hp > 0 ? std::max(left, 1) : 0;
	});
}

void PlayerSide::UnitStateRecover(const Records<Pet> &pets) {
	// Dead pets are revived too, and the stored maximum is brought up to date along with Hp.
	for (const auto &pet : pets)
		if (pet->ID > 0) pet->Hp = pet->MaxHp = FullHp(*pet);
}

int PlayerSide::GetMaxColum(const NewFightTypeSystem &system) {
	// Columns count from 0: chapters up to 2 open columns 0 and 1, chapter 3 gives 2, and from
	// chapter 5 on the answer stays 4.
	return std::clamp(system.towerSystem.NowChapter, 2, FightGrid::MaxColumn) - 1;
}

float PlayerSide::GetMaskWidth(const NewFightTypeSystem &system) {
	// With column 2 as the last open one, two are closed and the mask is 178 wide.
	return FightGrid::BoxXSize * float(FightGrid::MaxColumn - 1 - GetMaxColum(system));
}

// Empty places need no food, so a list without pets passes.
bool PlayerSide::PetFoodIsEnought(const Records<Pet> &pets) {
	return std::ranges::all_of(pets,
	                           [](const auto &pet) { return pet->ID <= 0 || float(pet->FoodValue) >= FoodNeeded(); });
}

void PlayerSide::DeleteOutPetFood(PetProjectionType type) {
	auto &house = PlayerData::GetPetHouse();
	// This is the player's own list, so the empty entries are gone for good.
	std::erase_if(house, [](const auto &pet) { return pet->ID < 1; });
	// Who pays is decided by the pet's entry for this projection, not by a line-up. Nothing here
	// asks whether the food suffices; PetFoodIsEnought answers that beforehand.
	for (const auto &pet : house)
		if (pet->ProjectionDataDic->Contains(KeyOf(type))) AddWhole(pet->FoodValue, -FoodNeeded());
}

void PlayerSide::OutPetTalkingData(const Records<Pet> &pets) {
	// Gathered first, so that two pets of one species make one report with the final count: after
	// 4 earlier outings they raise it to 5 and 6, and only 6 is told.
	OrderedMap<std::string, std::string> told;
	for (const auto &pet : pets) {
		auto *species = CSV::pet_def::Find(pet->ID);
		if (!species) continue;
		int &outings = PlayerData::Me->explorationSchedule->PetOutTimesDic[AsText(pet->ID)];
		AddWhole(outings, 1);
		told[AsText(pet->ID) + "_" + DescFormat::GetDesc(species->pet_name())] = AsText(outings);
	}
	for (const auto &[key, count] : told) TalkingDataMoudle::GameMonitorByKeyValuePair("外出伙伴配置", key, count);
}
