#pragma once

#include "game/items/Items.h"
#include "game/items/PropInfo.h"

enum class FightType : int;
namespace CSV {
class partner_monster_def;
}

/// The fights to which helpers call the player, each a ladder of partner_monster_def. The trial has ten levels, which
/// begin anew and harder each time; the giant boss keeps its wounds; the boss of the day is fought twice. The hero gets
/// his health back after all of them. Part of HandyManModule.
class HandymanTrials {
public:
	enum Ladder { Trial = 1, Giant, OfTheDay };
	static constexpr int TrialLevels = 10;
	static constexpr ItemKind GiantBossTicket{PropType::Material, 10161};

	/// The row at which the player is on a ladder; null when there is none, and for the boss of the day once all are
	/// beaten.
	static const CSV::partner_monster_def *GetBoss(Ladder ladder);
	/// What the next victory on a ladder pays. Harder stages of the trial pay more.
	static Records<PropInfo> GetRewards(Ladder ladder);

	/// Starts the trial, once.
	static void InitTrial();
	/// Seconds until it can be tried again after a defeat.
	static double GetTrialMakeCoolNeedTime();
	/// Ends that pause when it is over.
	static void UpdateTrialByTime();
	static void UpdateTrialInfoByFight(); ///< a level was won

	/// Makes the first giant boss when the last ones have had their week.
	static void UpdateBigBoss();
	static double GetUpdateBigBossNeedTime(); ///< seconds
	static void BigBossDied();
	/// It has beaten the player, which takes a challenge. Its wounds stay.
	static void BigBossHolds(int hp);
	/// Its health, brought back into what its row allows by now.
	static void CheckBigBoss();

	/// What the first look at the helpers brings each day.
	static void UpdateHandyManSystem();
	/// Tells of the boss of the day, unless the player has heard of it today.
	static void DayBossIsShow();
	/// It waits until it was fought, and whoever has beaten it once meets it again, whenever that is.
	static void DayBossReturns();
	static void DayBossFought(bool isWon);
	static void UpdateDayBoss(); ///< it was beaten twice

	/// Sets the world's factors on monsters for a fight of that kind.
	static void SetMonsterAddon(FightType fightType, int MonsterID);
};
