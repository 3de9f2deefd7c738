#pragma once

#include <memory>

struct DefenseBuild;

/// Buildings that defend the home.
class DefendBuildModule {
public:
	/// What one of that kind is able to do, by attribute.
	static float GetDefendBuildAttrib(int BuildID, int AttribID);
	/// The part of that which comes from the home's grade.
	static float GetHomeAdvanceAttrib(int BuildID, int AttribID);
	/// How many of a kind stand on a map of the home invasion, ruins included.
	static int GetBuildNum(int mapID, int buildID);
	/// Its BuildingType; 0 without a row.
	static int TypeOf(int BuildID);
	/// Fills in what it can do in a fight besides hitting.
	static void InitDefendBuff(DefenseBuild &build);

	// On the chosen map

	/// A whole one that stands nowhere yet; null without a row.
	static std::shared_ptr<DefenseBuild> Create(int BuildID, int x, int y);
	static void Add(const std::shared_ptr<DefenseBuild> &build);
	/// Takes one from the backpack and builds it. False when there is none.
	static bool Place(int BuildID, int x, int y);
	/// Puts it back into the backpack.
	static void Recycle(std::shared_ptr<DefenseBuild> build);
	/// All that are undamaged.
	static void RecyclingAllBuild();
	/// The gold for tearing it down, and doing so.
	static float DestroyGold(const DefenseBuild &build);
	static int Demolish(DefenseBuild &build);

	/// Lets their life follow what has raised its limit.
	static void ResetBuildHp();
	/// Ruins are not repaired.
	static int GetRepairNeedGold(const DefenseBuild &build);
	static int GetRepairAllBuildNeedGold();
	static bool IsHaveRepairBuild();
	static void RepairAllBuild();
};
