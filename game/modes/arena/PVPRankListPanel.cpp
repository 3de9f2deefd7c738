/*
 * Fits the common rank screen to the arena: a tap on a row opens that player's line-up, and a box
 * for the guide shows only while one is running.
 */
#include "game/modes/arena/PVPRankListPanel.h"

#include "game/app/Words.h"
#include "game/modes/arena/OpponentDataPanel.h"
#include "game/ui/Screen.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(PVPRankListPanel)
SCREEN(PVPRankListPanel, .taps = Screen::Guided, .parts = {{"GuideBox", Screen::Free}})

void PVPRankListPanel::Created() {
	RankScreen::Created();
	SetText("Content/Desc", Word(Words::HigherIsBetter));
	At("GuideBox")->Show(bool(GuidePanel::Me));
	OnClick("GuideBox/3007", [this] {
		// The guide may have ended since the panel was made, so it is checked again.
		if (GuidePanel::Me) GuidePanel::Me->OnClickGuide(GetGuidePosition(3007));
		At("GuideBox")->Show(false);
	});
}

void PVPRankListPanel::ShowRow(NodeRef item, const RankRow &row) { OpponentDataPanel::OpenFrom(item, row); }

Vec3 PVPRankListPanel::GetGuidePosition(int GuideID) const {
	if (GuideID == 3007) return PositionOf(At("GuideBox/3007"));
	return GuideID == 3008 ? PositionOf(At("Content/Ret")) : PositionOf({});
}
