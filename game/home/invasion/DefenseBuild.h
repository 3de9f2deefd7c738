#pragma once

#include "game/units/SustainedBuff.h"

/// `building_type` of the rows of building_def.
namespace BuildingType {
enum : int { Door = 1, Wall, Tower, Sting, Trap, OneUse };
/// Such a one is walked over.
constexpr bool LiesOnGround(int type) { return type > Tower; }
/// As what it lies in the backpack.
constexpr int ItemType(int type) { return type + 299; }
} // namespace BuildingType

/// What a defence tower can do; set from its table row when an invasion begins.
struct DefendBuff {
	bool IsDetect = false; ///< sees hidden monsters
	float DetectPara = 1;
	bool IsCanFreezing = false;
	float Freezing = 0, FreezingTime = 0, FreezingCDTime = 0;
	float FreezST = 0; ///< time of the last freeze
	bool IsCanExplosion = false;
	float ExplosionRange = 0;
	/// How far its blast reaches, in cells as every other range.
	float BlastRadius() const { return ExplosionRange * 40; }
	bool IsCanManacle = false;
	float ManacleTarget = 0, ManacleTime = 0, ManacleCDTime = 0;
	float ManacleST = 0; ///< time of the last shackle
};

/// A defence tower on the home grid.
struct DefenseBuild {
	int ID = 0, Type = 0, Hp = 0, MaxHp = 0;
	bool IsPlace = false;
	int x = 0, y = 0;
	int PlaceTime = 0; ///< number of invasions fought when it was placed
	SustainedBuff sustainedBuff;

	DefendBuff defendBuff;

	SAVED(ID, Type, Hp, MaxHp, IsPlace, x, y, PlaceTime, sustainedBuff)
};
