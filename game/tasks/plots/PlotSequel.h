#pragma once

#include "game/tasks/plots/HintPlotType.h"

/// What follows a story that belongs to a feature. Part of HintPlotPanel.
class PlotSequel {
public:
	/// `PlotTips` is the story, 0 when it was not told from its beginning; `rowID` its last row. False when nothing
	/// follows a story of that type.
	static bool Follow(HintPlotType type, int PlotTips, int rowID);
	/// Shows a page that was found, and when it is closed, a further story.
	static void ShowPage(int page, int story);
};
