#pragma once

struct FunctionBuild;

/// The buildings of the home that do something.
class BuildGenerate {
public:
	/// The one of a type that stands; null when there is none.
	static FunctionBuild *GetFunctionBuildByType(int BuildType) { return nullptr; }
	/// Raises an attribute of a building to the hero's, if that is higher.
	static void SetBuildAttrib(FunctionBuild *build, int AttribID) {}
};
