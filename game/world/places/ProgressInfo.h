#pragma once

#include "game/save/Records.h"

/// The melting furnace.
struct MeltingCastingInfo {
	int EnergyNum = 0; ///< in tenths
	int Fuel = 0;
	int CanMakeEquipNum = 0;

	SAVED(EnergyNum, Fuel, CanMakeEquipNum)
};

/// The order on the work desk, and the melting furnace.
struct ProgressInfo {
	int ID = 0;                          ///< row of work_desk_def; 0 when the desk is idle
	int FinishNum = 0, ResidualsNum = 0; ///< pieces made, and still to make
	std::string StartTime = "0";
	std::string passTime = "0"; ///< time spent on the present piece
	int MakePropTimes = 0;      ///< pieces made there so far
	int AddPowerTimes = 0;      ///< how often the furnace was fuelled
	MeltingCastingInfo MeltingCasting;

	bool IsSeedUp = false; ///< the button that speeds it up is held

	SAVED(ID, FinishNum, ResidualsNum, StartTime, passTime, MakePropTimes, AddPowerTimes, MeltingCasting)
};
