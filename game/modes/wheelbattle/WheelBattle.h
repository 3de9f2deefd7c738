#pragma once

#include "game/items/PropInfo.h"
#include "game/modes/wheelbattle/Suggestions.h"
#include "game/save/InSlot.h"
#include "game/save/Records.h"

struct NewFightData;

namespace WheelBattle {

/// What the enemies of a stage had left when a fight against them was lost.
struct WheelBattleMonsterData {
	int layer = -1, level = -1;                             ///< -1 for none
	OrderedMap<std::string, std::vector<int>> monsterHPDic; ///< by column, in its order

	SAVED(layer, level, monsterHPDic)
};

/// The wheel battle: stage after stage, and wounds stay, on both sides. Each week begins on the highest layer that was
/// reached. Every twelfth begins on the first, but only in games that were played in the autumn of 2024, so the help
/// does not speak of it. The rules of its stages are in WheelStages.
class WheelBattle : public InSlot<WheelBattle> {
public:
	static constexpr int FirstMonthUpWeek = 2858, MonthContinueWeek = 12;
	static constexpr int maxReviveCount = 5, maxReviveByAdCount = 5;

	bool isFinishGuide = false, IsShowPlot = false;
	int week = 0, day = 0;  ///< of the last beginnings
	int MonthStartWeek = 0; ///< first of the twelve; 0 before the first time
	int maxLayer = 1, maxLevel = 0;
	int currentLayer = 1, currentLevel = 1; ///< the next fight
	int reviveCount = 0, reviveByAdCount = 0, extraReviveCount = 0;
	WheelBattleMonsterData wheelBattleMonsterData;
	std::vector<std::string> WeekChallengeRecord; ///< stages that have brought a revival, as "layer_level"

	/// How far the week was that the date has left last: a look on a wrong date ends nothing.
	struct Week {
		int week = 0, MonthStartWeek = 0, currentLayer = 1, currentLevel = 1, maxLevel = 0;
		int reviveCount = 0, reviveByAdCount = 0, extraReviveCount = 0;
		WheelBattleMonsterData wheelBattleMonsterData;
		std::vector<std::string> WeekChallengeRecord;
		bool hasGoneOn = false; ///< on an earlier date

		SAVED(week, MonthStartWeek, currentLayer, currentLevel, maxLevel, reviveCount, reviveByAdCount,
		      extraReviveCount, wheelBattleMonsterData, WeekChallengeRecord, hasGoneOn)
	};
	Records<Week> PutAside;

	SAVED(isFinishGuide, IsShowPlot, week, day, MonthStartWeek, maxLayer, maxLevel, currentLayer, currentLevel,
	      reviveCount, reviveByAdCount, extraReviveCount, wheelBattleMonsterData, WeekChallengeRecord,
	      (PutAside, UnlessEmpty))

	Suggestions suggestions; ///< asked for once a week

	/// Each looks by itself whether its time has come; in this order.
	void WeeklyUpdate();
	void DayUpdate();
	void MonthUpdata();
	/// What is left of the week, and of the twelve weeks; empty when that is over.
	std::string RefreshCountdown2() const;
	std::string MonthRefreshCountdown2() const;

	/// How many of the fallen may still be revived. An advert gives back one that was used.
	int currentReviveCount() const { return maxReviveCount - reviveCount + extraReviveCount; }
	void ConsumeRevive();
	void RecoverReviveCountByAd();
	/// The text that refuses an advert; 0 when one may be watched. One of them names maxReviveCount.
	int ReviveAdIsCanUse() const;
	/// With a card there are new ones every day, else every week.
	static bool RenewsRevivalsDaily();

	/// How many layers have been passed whole.
	int GetTaskPassLayerData() const { return currentLevel < 2 ? maxLayer - 1 : maxLayer; }
	/// Nothing is left to fight this week.
	bool IsCleared() const;

	/// A fight begins with the line-up that is saved.
	void FightBegins();
	/// Lets the enemies of the present stage begin with what an earlier fight has left them.
	void ChallengeBefore(NewFightData &fight) const;
	bool HasMonsterData() const;
	void ResetMonsterData() { wheelBattleMonsterData = {}; }
	/// A fight of the present stage is decided: the player's wounds stay, and he moves on or the enemies keep theirs.
	/// What he has won is his.
	void Settle(const NewFightData &fight, bool isWon, int rounds);
	/// What its settlement tells when it has been watched.
	struct Outcome {
		std::string stage;
		Records<PropInfo> rewards;
	} lastFight;

private:
	void BeginAnew(int layer);
	void GoOnWith(const Week &last);
	void PassLevel(int rounds);
	void PassFail(const NewFightData &fight);

	Json battleFormation; ///< the line-up of the fight that is on
};

} // namespace WheelBattle
