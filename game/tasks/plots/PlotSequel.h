#pragma once

#include "game/tasks/plots/HintPlotType.h"

/// What follows a story of a type of its own. Part of HintPlotPanel.
class PlotSequel {
public:
	/// A mode says it in its own folder, beside what tells the story:
	///
	///     static const PlotSequel::Of altar(HintPlotType::迷失之地祭坛, [] { Open<LostLandULockAltarPanel>(); });
	struct Of {
		Of(HintPlotType type, void (*follow)());
	};

	/// `PlotTips` is the story, 0 when it was not told from its beginning; `rowID` its last row. False when nothing
	/// follows a story of that type.
	static bool Follow(HintPlotType type, int PlotTips, int rowID);
	/// Shows a page that was found, and when it is closed, a further story.
	static void ShowPage(int page, int story);
};
