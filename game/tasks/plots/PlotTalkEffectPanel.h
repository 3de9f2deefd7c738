#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Four questions that the player can ask in the science city. Each is answered by a story, once.
class PlotTalkEffectPanel : public Dialog<PlotTalkEffectPanel> {
public:
	void Created() override;
	void FirstFrame() override { Init(); }

private:
	void Init();
	void OnClickBtn(int topic);
};
