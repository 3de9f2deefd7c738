#pragma once

#include "game/fight/engine/NewFightType.h"

class NewFightPanel;

/// All that the fight screen does differently for one type of fight. A mode describes its own in a file of its folder,
/// and names only what differs from these defaults:
///
///     static const FightMode::Of crack(NewFightType::裂缝, {.leavesWounds = false, .settle = Settle});
///
/// What is reported as soon as the result is known is said beside it, with a FightSimulation::Report.
struct FightMode {
	using Step = void (*)(NewFightPanel &screen);
	using Question = bool (*)(const NewFightPanel &screen);
	static constexpr int CampaignSpeeds = 5, OtherSpeeds = 6; ///< rows of speed_ratio_def
	static constexpr int FirstRoundToPause = 6;
	static constexpr int Certain = 10000;

	const char *(*backdrop)() = [] { return "NewFight_2"; };
	bool showsCells = false;
	int speeds = OtherSpeeds;
	float baseSpeed = 1;
	bool hasTutorial = false;
	bool canPause = true;
	/// The hero's hit points in the save follow the replay.
	bool leavesWounds = true;
	/// The world's clock stands still until its screen is closed.
	bool stopsWorld = false;

	// What a win counts for, and who hears of the end.
	bool passesEvent = false, notesRounds = false, monstersGrow = true;
	bool tellsDefeat = true, reportsScene = true;

	/// The screen stands. The replay waits for a story that is begun here.
	Step opened = nullptr;
	/// Asked in each frame until the skip button has appeared.
	Question offersSkip = nullptr;
	/// Whether the pause offers to quit, and what that does. Without them it is an escape, or the settlement of a fight
	/// whose result was reported.
	Question offersQuit = nullptr;
	Step quit = nullptr;
	/// Out of Certain, and the seconds before it can be tried; -1 for never.
	int (*escapeChance)() = [] { return Certain; };
	int (*escapeWait)() = [] { return 0; };
	/// After each action, and when the capture button is tapped.
	Step showCapture = nullptr, capture = nullptr;
	/// Builds the enemy's side for the next fight of a run.
	Step nextEnemy = nullptr;
	/// True when it has handed the result on, and nothing else is to come of it.
	bool (*handsOver)(NewFightPanel &screen) = nullptr;
	Step settle = nullptr;

	/// An unknown type is fought like NewFightType::其他.
	static const FightMode &For(NewFightType type);
	struct Of {
		Of(NewFightType type, const FightMode &mode);
	};

	// Answers and steps that several modes share.
	static bool FromPauseOn(const NewFightPanel &screen);
	static void Skip(NewFightPanel &screen);
};
