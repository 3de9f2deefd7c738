#pragma once

#include "engine/base/Geometry.h"
#include "game/modes/expedition/Coordinate.h"
#include "game/save/Records.h"

namespace CSV {
class autumn_fire_button;
}

/// A building that the player put up on an exploration map. What it is stands in the row BuildID of
/// autumn_fire_button.
class OutMapBuildData {
public:
	int BuildID = 0;
	int PlaceBoxX = 0, PlaceBoxY = 0;
	int FuelConsumptionNum = 0; ///< durability used up
	bool IsUse = false;         ///< a monster was caught or hit by it
	int TriggerEventID = 0;     ///< event of that monster
	bool IsPickUp = false;      ///< what it made can be collected
	int InjuredNum = 0;
	bool IsDestory = false, IsRecycle = false;

	bool IsWork = true;                    ///< monsters pass by a building that does not
	std::vector<Coordinate> BuildRoundBox; ///< the cells it covers, once they were asked for

	SAVED(BuildID, PlaceBoxX, PlaceBoxY, FuelConsumptionNum, IsUse, TriggerEventID, IsPickUp, InjuredNum, IsDestory,
	      IsRecycle)

	int GetBuildType() const;
	bool IsCanDestory() const;
	int MaxHp() const;
	/// Takes one hit.
	void Injured();
	/// The part of its health that is lost.
	float InjuredPara() const;
	bool IsBreakdown() const;
	/// Whether it has durability left, or needs none.
	bool BuildIsCanUse() const;
	/// Wears it down for one world minute in the present weather.
	void DeleteDurability();
	void Repair() { FuelConsumptionNum = 0; }

	/// The cells it covers, the place box first.
	const std::vector<Coordinate> &GetBuildRoundBox();
	/// The cells in which a monster reaches it.
	std::vector<Coordinate> GetBuildTouchBox() const;
	/// Whether the cell is one of its own or touches one.
	bool IsNearBuild(Coordinate box);
	/// A free cell beside it, on which to put the player; its own place when both sides are taken.
	Vec2 BuildNearBox() const;

private:
	std::vector<Coordinate> Covered(const CSV::autumn_fire_button &row, int width) const;
};
