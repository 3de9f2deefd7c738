#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/tasks/plots/HintPlotType.h"

#include <functional>
#include <memory>
#include <optional>

class MainTaskInfo;
namespace CSV {
class plot_def;
}

/// A picture flies from a story to where it belongs on the screen, and grows smaller on its way. Then the story goes
/// on. Without the screen on which it belongs it does not fly.
class MainTaskAnimation : public Panel {
public:
	static Global<Ref<MainTaskAnimation>> Me;

	/// A row of a story that HintPlotPanel tells. The callback is its own.
	void Init(int PlotID, bool IsEnd, HintPlotType hType, bool isLastPlot, std::function<void()> callback);
	/// A row of the story of a task, which PlotPanel tells.
	void Init(MainTaskInfo &task, int PlotID, bool IsEnd);

	void Created() override { Me = this; }
	void Frame() override;

private:
	void Begin(int PlotID, bool isLast, float scale);
	std::optional<Vec3> FindDestination();
	void IconMove();
	Task IconMove2();
	void AnimationFinish();

	NodeRef ImageTrans;
	const CSV::plot_def *plot_Def = nullptr;
	int NowPlotID = 0;
	bool isLast = false; ///< of the story's rows

	std::weak_ptr<MainTaskInfo> mainTaskInfo; ///< whose story it is
	bool isOfTask = false;
	HintPlotType plotType = HintPlotType::其他;
	std::function<void()> callback;

	Vec3 DestinationPosition;
	float MoveSpeed = 200; ///< scene units a second
};
