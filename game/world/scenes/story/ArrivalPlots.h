#pragma once

#include "game/tasks/plots/HintPlotType.h"

#include <functional>

/// The stories that begin when the hero comes to a map, and how the maps tell any story.
class ArrivalPlots {
public:
	static constexpr double Pause = 0.5; ///< seconds in which the player first sees the map

	/// False when the main task has nothing to tell here and now.
	static bool TellMainTaskPlot();
	static void TellSideTaskPlots();

	static void Tell(int plot, HintPlotType type = HintPlotType::其他);
	/// Closes the story's panel at its end, and then goes on.
	static void Tell(int plot, std::function<void()> then);
	/// What he is to hear once counts as heard at its end: a game that ends before tells it again.
	static void TellOnce(int plot);
	/// For the stories that follow the clue to the water's riddle: once, when nothing else has the player's attention.
	static void TellAfterWaterClue(int plot, HintPlotType type);
};
