#pragma once

#include "game/app/NotYet.h"

struct FunctionBuild;

/// The buildings of the home that do something.
class BuildGenerate {
public:
	/// The one of a type that stands; null when there is none.
	static FunctionBuild *GetFunctionBuildByType(int BuildType) { return NotYet(nullptr); }
	static FunctionBuild *GetFunctionBuild(int BuildID) { return NotYet(nullptr); }
	/// Whether that row of device_def, or a higher one of its type, stands.
	static bool IsHaveBuild(int BuildID) { return NotYet(false); }
	/// Gives a new home its buildings.
	static void InitFunctionBuild() { NotYet(); }
	/// Raises an attribute of a building to the hero's, if that is higher.
	static void SetBuildAttrib(FunctionBuild *build, int AttribID) { NotYet(); }
};
