#pragma once

#include "game/app/NotYet.h"
#include "game/modes/handymen/HandyManSystem.h"

#include <string>

enum class FightType : int;

/// The handymen who were placed on the maps.
class HandyManModule {
public:
	/// Whether one of them waits for the player.
	static bool IsNeedRedPoint() { return NotYet(false); }
	static Handyman CreatHandyMan(int ID) {
		Handyman handyman;
		handyman.ID = ID;
		return handyman;
	}
	/// What they add there, in ten-thousandths; type 2 brings monster herds back sooner.
	static float GetRaceUpdataPara(int sceneID, int type) { return NotYet(0); }
	/// His trade, as screens name it.
	static std::string GetHandyManTypeDesc(int ID) {
		NotYet();
		return {};
	}
	/// Starts their trial, once.
	static void InitTrial() { NotYet(); }
	/// Makes the big boss of this week.
	static void UpdateBigBoss() { NotYet(); }
	/// Brings what they have studied back to its limits.
	static void CheckHamdyMan() { NotYet(); }
	/// Sets the world's factors on monsters for a fight of that kind.
	static void SetMonsterAddon(FightType fightType, int monsterID) { NotYet(); }
	/// What follows from a victory over the boss of the day, the giant boss, and a level of the trial.
	static void UpdateDayBoss() { NotYet(); }
	static void BigBossDied() { NotYet(); }
	static void UpdateTrialInfoByFight() { NotYet(); }
};
