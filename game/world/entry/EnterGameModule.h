#pragma once

#include "game/world/entry/PurchaseDelivery.h"
#include "game/world/entry/SaveCorrections.h"

/// Enters a game: the clock starts, the main screen and the map of the hero open, and the records of the save are
/// brought up to date.
class EnterGameModule : public SaveCorrections, public PurchaseDelivery {
public:
	/// Makes a running game of a new hero (Hero::CreateHero), with supplies, on the first scene and at the first step
	/// of the tutorial.
	static void CreateGame();
	/// Goes on with a game that was loaded, or after the hero was revived (getRankList false).
	static void ContinueGame(bool getRankList);

	/// Counts a day on which the game was started, once.
	static void CountStartDay();

private:
	static void InitAdverts();

	static void InitExplorationSchedule();
	static void InitAchievementReward();
	static void InitialSupplies(int HeroID);

	static void MoveGuide();
	static void CorrectPlace(int guide);
	static void OpenMap();
	static void ResumeGuide(int guide);
	static void RecordScores();
};
