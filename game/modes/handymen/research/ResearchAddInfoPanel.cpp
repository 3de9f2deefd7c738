#include "game/modes/handymen/research/ResearchAddInfoPanel.h"

#include "game/modes/handymen/research/GrowthList.h"
#include "game/ui/gestures/GuardedTap.h"

COMPONENT_NAME(ResearchAddInfoPanel)

void ResearchAddInfoPanel::Created() {
	for (const char *button : {"Ret", "True"}) OnGuardedTap(*node, button, [this] { LoadPanel::ClosePanel(node); });
	Find<GrowthList>("Growth")->Show();
}
