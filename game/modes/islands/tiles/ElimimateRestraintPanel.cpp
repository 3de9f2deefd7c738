/*
 * Fills a sheet of six lines about extra damage and offers its close button to the guide.
 */
#include "game/modes/islands/tiles/ElimimateRestraintPanel.h"

#include "game/app/Words.h"
#include "game/ui/Screen.h"

namespace IslandsPlunder {

COMPONENT_NAME(ElimimateRestraintPanel)
SCREEN(ElimimateRestraintPanel, .taps = Screen::Guided)

void ElimimateRestraintPanel::Created() {
	constexpr int MoreDamage = 3201;
	constexpr const char *Shares[] = {"20%", "20%", "20%", "10%", "10%", "30%"};
	// The counter runs along from 1, so the first share goes to Lines/1 and 30% to Lines/6. One
	// more share would need a node named 7.
	for (int line = 1; const char *share : Shares)
		SetText("Content/Lines/" + AsText(line++) + "/Text", share + Word(MoreDamage));
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
}

Vec3 ElimimateRestraintPanel::GetGuidePosition(int GuideID) const {
	constexpr int Close = 4007;
	return PositionOf(GuideID == Close ? At("Content/Ret") : NodeRef());
}

} // namespace IslandsPlunder
