#pragma once

#include "engine/base/Global.h"
#include "game/tasks/plots/HintPlotType.h"
#include "game/tasks/plots/PlotLines.h"

#include <functional>

namespace CSV {
class maintask_def;
}

/// Tells a story: the rows of plot_def with one plot_id, a line for each tap, with who speaks and perhaps a picture.
///
///     if (auto panel = Open<HintPlotPanel>())
///         panel->Init(2018, 0, HintPlotType::其他);
class HintPlotPanel : public PlotLines {
public:
	static Global<Ref<HintPlotPanel>> Me;
	void Created() override;
	void FirstFrame() override;
	void Frame() override;

	/// `EventState` is how an event ended, for tasks that wait for that.
	void Init(int plot_id, int EventState, HintPlotType type);
	/// From one of its lines on; with `isLastPlot` the story is over and only what follows is left.
	void Init(int ID, HintPlotType type, bool isLastPlot);

	/// Called at the end. It has to close the panel, which otherwise closes by itself.
	std::function<void()> _FinishCallBack;
	void SetCallBack(std::function<void()> callback) { _FinishCallBack = std::move(callback); }

	void OnClickBG();
	void NextPlot();
	void Finish();
	void OnClose();

private:
	void Begin();
	void PlacePicture(NodeRef picture, const CSV::plot_def &row) override;
	void StartFlight(bool isLast);
	void GoOnWithTask();
	void UpdateHandImage();

	int PlotTips = 0; ///< the story, when it is told from its beginning
	int ThisEventState = -1;
	HintPlotType plotType = HintPlotType::其他;
	double IntoPanelTime = 0, HandUpdateTime = 0;
	const CSV::maintask_def *maintask_Def = nullptr; ///< the main task that runs when the story begins
};
