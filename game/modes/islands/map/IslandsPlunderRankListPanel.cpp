/*
 * Lets the common ranking screen set itself up, then fills in its description.
 */
#include "game/modes/islands/map/IslandsPlunderRankListPanel.h"

#include "game/app/Words.h"

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderRankListPanel)

void IslandsPlunderRankListPanel::Created() {
	RankScreen::Created();
	SetText("Content/Desc", Word(Words::HigherIsBetter));
}

} // namespace IslandsPlunder
