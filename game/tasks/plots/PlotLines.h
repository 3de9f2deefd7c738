#pragma once

#include "engine/ui/Panel.h"

namespace CSV {
class plot_def;
}

/// What all panels that tell a story have in common: they show its rows of plot_def one by one, each with who speaks,
/// what is said, and perhaps a picture.
class PlotLines : public Panel {
public:
	void Frame() override;

	/// Where a row's picture stands: in the middle of what the line leaves free.
	static float PictureY(const CSV::plot_def &row);

protected:
	/// The rows of a story. A first one that was given stays.
	void FindRows(int plot_id);
	/// Shows the present row.
	void InitPlot();
	virtual void PlacePicture(NodeRef picture, const CSV::plot_def &row);

	static float PlotY(); ///< where the lines stand

	int NowPlotID = 0, StartPlotID = 0, EndPlotID = 0; ///< rows

private:
	void OpenPlotState(int StateID);
	void ShowLine(const CSV::plot_def &row);
	void ShowPicture(const CSV::plot_def &row);
};
