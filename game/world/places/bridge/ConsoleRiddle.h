#pragma once

#include "game/items/costs/Costs.h"

/// The way to the bridge: three desks of the data console that want as many pieces as the pocket watch says, sunlight
/// of the right hour that lifts the fog, and the repair of one stage each time the fog is away.
class ConsoleRiddle {
public:
	static constexpr int Desks = 3, MostPieces = 10;
	static constexpr int Collector = 4; ///< row of riddle_def, and the item
	static constexpr int NoSunlight = -1;
	static constexpr int FogHasLifted = 305; ///< a row of the word table

	/// Desks count from 1.
	struct Desk {
		Cost piece;
		bool &isActive;
		int &pieces;
		int clue; ///< its number on the watch
	};
	static Desk GetDesk(int number);
	static bool AllActive();
	/// The sum of the clue's digits, less ten when it would not fit.
	static int PiecesWanted(int clue);

	/// These tell the player why they refuse.
	static void PutIn(int desk);
	static void TakeBack(int desk);
	static void Activate(int desk);

	static bool HasCollector();
	static void Collect(int hour);
	/// A row of the word table, or 0 if the collector's sunlight would do it.
	static int WhyNoFogLifts();
	static void UseSunlight();
	/// World seconds until the fog is back.
	static int64_t DispersalLeft();

	static bool IsBridgeFinished();
	static Costs StageCosts();
	/// Pays the next stage and lets the fog return. False when something is missing.
	static bool RepairStage();
};
