#pragma once

#include "game/modes/expedition/Coordinate.h"
#include "game/save/Records.h"

/// An event unit of an exploration map: monster, animal or person.
struct OutMapUnitData {
	int MapDataID = 0;       ///< row of map_data that placed it; 0 until it was looked up
	std::string NowPosition; ///< column_row
	std::string BoxPosition; ///< where it was placed
	int UseTimes = 0, MaxTimes = 0;
	double CDTime = 0;
	int ID = 0; ///< row of survive_instance_event
	bool IsCDState = false;
	int nowEvent = 0;
	bool IsInjured = false;
	int UnitLossHp = 0;
	bool IsDead = false;

	SAVED(MapDataID, NowPosition, BoxPosition, UseTimes, MaxTimes, CDTime, ID, IsCDState, nowEvent, IsInjured,
	      UnitLossHp, IsDead)

	void LossHp(int num) { UnitLossHp += num; }
	void LossHp(double num);
	/// The row of map_data that placed this unit; 0 when there is none.
	int GetMapDataID() const;
};
