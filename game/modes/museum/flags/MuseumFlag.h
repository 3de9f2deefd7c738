#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "game/items/costs/Costs.h"
#include "game/save/Records.h"

struct PropInfo;
namespace CSV {
class museum_flag;
}

namespace Museum {

/// One of the museum's flags. There is one of each type; it is raised level by level, and as long as the game runs it
/// gathers minutes that are paid out in goods.
class MuseumFlag {
public:
	static constexpr int FlagPatternType = 410; ///< of items
	static constexpr int flagTypeList[] = {1, 2, 3};
	static constexpr int StarCount = 10; ///< levels of a stage

	int flagType = 0;
	int currentFlagID = 1; ///< row of museum_flag
	int selectPattern = 1; ///< row of museum_flag_pattern
	double totalTime = 0;  ///< seconds that wait to be paid out
	int lastRewardDay = 0; ///< the day of todayRewardTime
	double todayRewardTime = 0;

	SAVED(flagType, currentFlagID, selectPattern, totalTime, lastRewardDay, todayRewardTime)

	/// Sets a level or pattern right that the tables do not have.
	void Loaded();

	/// Its row, or null when the table has none for its type.
	const CSV::museum_flag *Row() const;
	/// The next level's row; null at the top.
	const CSV::museum_flag *NextRow() const;
	/// Goes on to the next level, if there is one.
	void FlagUpgradation();

	/// What it adds to an attribute of the heroes (objectType 1) or the pets (2), flat and as a share of 1.
	int GetFlagAttribute(int objectType, int attributeID) const;
	float GetFlagAttributePercent(int objectType, int attributeID) const;
	/// The bonuses of a level, a line for each; they are for the player or for another owner.
	static std::string GetAttributeDesc(int id, bool isOwn = true);

	/// Lets its time go on to that second of the game's clock.
	void OnUpdate(double currentTime);
	/// Full periods that wait to be paid out.
	int Periods() const;
	/// What so many of them bring.
	std::vector<PropInfo> Goods(int periods) const;
	/// The same, which begins to gather anew: what has not filled a period is lost.
	std::vector<PropInfo> OnReceive();
	bool HasReward() const { return Periods() > 0; }

private:
	mutable const CSV::museum_flag *museum_Flag = nullptr; ///< of currentFlagID, once it was looked up
	double lastUpdateTime = -1;                            ///< -1 while its time stands still
};

/// The player's flags and their patterns.
class MuseumFlags {
public:
	/// Item ids of the decorations that stand for flags; they cannot be made.
	static bool IsFlagDecoration(int decorationID);
	/// Whether flags of that type stand on the map and gather time.
	static bool IsOpened(int flagType);

	/// Makes a flag of each type, and lets its decoration follow its level.
	static void UpdateFlagItem();
	/// The flag for which that decoration stands; null for others.
	static MuseumFlag *GetFlag(int decorationID);
	/// What the next level takes.
	static Cost UpgradeCost(const MuseumFlag &flag);
	/// The next level, paid with what the bag holds of it. False, and nothing taken, when that is too little.
	static bool Upgrade(MuseumFlag &flag);
	/// Puts what a flag has brought into the bag, and returns it to be shown.
	static std::vector<PropInfo> Receive(MuseumFlag &flag);

	static int GetFlagAttribute(int objectType, int attributeID);
	static float GetFlagAttributePercent(int objectType, int attributeID);
	static void OnUpdateFlag();

	static void DropFlagPattern(int id, int count);
	static bool HasPattern(int id);
	/// Gives the patterns that are free, and those whose conditions are met by now.
	static void UpdateFlagPatterns();
	/// Notes a place in a rank list, which may bring a pattern.
	static void ReceivedRank(int rankType, int rank);

	/// A flag has another level or pattern, or another minute of it has passed.
	static Global<Signal<>> flagsChanged;
};

}
