#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/tasks/HintPlotType.h"

#include <functional>

/// A picture flies from a story to where it belongs on the screen.
class MainTaskAnimation : public Panel {
public:
	static inline Global<Ref<MainTaskAnimation>> Me;

	/// Of a story told by HintPlotPanel, which is opened again when the picture has arrived.
	void Init(int PlotID, bool IsEnd, HintPlotType hType, bool isLastPlot, std::function<void()> callback) {}
};
