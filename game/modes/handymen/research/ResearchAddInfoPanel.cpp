/*
 * Fills its growth list once, on creation, and has two buttons that both just close it.
 */
#include "game/modes/handymen/research/ResearchAddInfoPanel.h"

#include "game/modes/handymen/research/GrowthList.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(ResearchAddInfoPanel)
SCREEN(ResearchAddInfoPanel, .taps = Screen::Guided)

void ResearchAddInfoPanel::Created() {
	for (const char *button : {"Ret", "True"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	Find<GrowthList>("Growth")->Show();
}
