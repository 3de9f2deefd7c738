#pragma once

#include <functional>
#include <memory>
#include <string>

struct FunctionBuild;

/// What a building of the home is for: `device_type` of its rows.
namespace DeviceType {
enum : int { Bed = 1, Apothecary, Kitchen, DefenceWorkshop, Smithy, Workbench, Crystal };
}

/// The buildings of the home that do something. Each is a row of device_def, which says both what it is and its level;
/// the ids of one building rise with its levels. Lookups give null when there is none.
class BuildGenerate {
public:
	static constexpr int LastOfFirstLevel = 1099, IdsOfLevel = 100;

	/// A record for that row, in no list yet.
	static std::shared_ptr<FunctionBuild> CreateFunctionBuild(int BuildID);
	/// Gives a new home its buildings.
	static void InitFunctionBuild();
	/// Adds the buildings that come with that one.
	static void FunctionBuildRelation(int BuildID);
	/// Adds those that a game from before they existed lacks.
	static void AddLeaveOutBuild();
	/// Leaves the highest building of each type.
	static void DeleteRepeatBuild();

	/// Whether that row, or a higher one of its type, is in the list; and whether it stands.
	static bool FunctionListIsHaveBuild(int BuildID);
	static bool IsHaveBuild(int BuildID);
	static FunctionBuild *GetFunctionBuild(int BuildID); ///< built or not
	static FunctionBuild *GetFunctionBuildByType(int BuildType); ///< one that stands
	/// For a screen that keeps one of the list; null for any other, and for one without a row.
	static std::shared_ptr<FunctionBuild> Hold(const FunctionBuild *build);

	/// Builds it, or raises it to its next level. The caller takes the materials.
	static void BuildLvUp(FunctionBuild &build);
	static void FunctionBuildDevice(FunctionBuild &build);

	/// The durability of that row when nothing is worn, at the home's present grade.
	static int GetBuildAbrasion(int DeviceID);
	/// A step of the home after which its buildings last longer. What is whole stays whole, and what is worn by half is
	/// so afterwards too.
	static void WithDurability(const std::function<void()> &step);
	static float GetBuildAttrib(const FunctionBuild *build, int AttribID);
	/// Raises an attribute of a building, or all of them, to the hero's, if that is higher.
	static void SetBuildAttrib(FunctionBuild *build, int AttribID);
	static void RetSetBuidAttrib(FunctionBuild *build);

	static std::string GetBuildTypeDesc(int Type);
};
