#pragma once

#include "game/save/Records.h"

/// A building of the home that does something: workbench, cooker, bed and the like.
struct FunctionBuild {
	int ID = 0; ///< row of device_def
	bool IsBuild = false;
	int Durable = 0; ///< at 0 it is a ruin
	int Type = 0;
	std::vector<std::string> AttribList; ///< values of the attributes 1 to 36, in this order

	int Damage = 0; ///< taken in the running fight

	SAVED(ID, IsBuild, Durable, Type, AttribList)
};
