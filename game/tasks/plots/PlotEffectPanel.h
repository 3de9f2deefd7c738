#pragma once

#include "game/tasks/plots/HintPlotType.h"
#include "game/ui/dialogs/Dialog.h"

/// The screen goes black for a moment between the two stories of the science city. When it clears, the city is there.
class PlotEffectPanel : public Dialog<PlotEffectPanel> {
public:
	void Created() override;
	void Init(HintPlotType type);

private:
	Task Fade();
	void SetAlpha(float alpha);
};
