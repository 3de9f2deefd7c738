#include "game/modes/islands/map/IslandsPlunderRankListPanel.h"

#include "game/app/Words.h"

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderRankListPanel)

void IslandsPlunderRankListPanel::Created() {
	constexpr int HigherIsBetter = 2604;
	RankScreen::Created();
	SetText("Content/Desc", Word(HigherIsBetter));
}

} // namespace IslandsPlunder
