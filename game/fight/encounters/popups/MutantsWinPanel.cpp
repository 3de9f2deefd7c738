/*
 * Shows two texts, the second in red, and on confirmation closes itself and opens the
 * MagneticTapePanel.
 */
#include "game/fight/encounters/popups/MutantsWinPanel.h"

#include "game/app/Words.h"
#include "game/fight/encounters/EventStage.h"
#include "game/items/costs/Costs.h"
#include "game/items/readers/MagneticTapePanel.h"

COMPONENT_NAME(MutantsWinPanel)

void MutantsWinPanel::Created() {
	constexpr int ItGivesIn = 946, WhatItKept = 947; // texts
	SetText("Desc", Word(ItGivesIn) + "\n" + InRed(Word(WhatItKept)));
	OnClick("True", [this] {
		LoadPanel::ClosePanel(node);
		Open<MagneticTapePanel>();
	});
}
