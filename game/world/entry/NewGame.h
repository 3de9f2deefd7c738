#pragma once

/// What a new hero begins with. Part of EnterGameModule.
class NewGame {
public:
	/// The pocket watch stopped at a time at which no two of its hands lie on the same number.
	static void InitExplorationSchedule();
	/// What the player reached in other games helps this hero.
	static void InitAchievementReward();
	static void InitialSupplies(int HeroID);
};
