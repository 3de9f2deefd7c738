/*
 * Adds a button for changing one's name to the common ranking screen, and leads its rewards to
 * this mode's list.
 */
#include "game/modes/worldboss/BossofWorldChartsPanel.h"

#include "game/app/Words.h"
#include "game/login/accounts/ResetNamePanel.h"
#include "game/modes/worldboss/RewardExplainPanel.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(BossofWorldChartsPanel)
SCREEN(BossofWorldChartsPanel, .taps = Screen::Guided, .parts = {{"Content/ResetName", Screen::Free}})

void BossofWorldChartsPanel::Created() {
	constexpr int Rename = 1330; // a text
	// This override hides the base's Created, whose set-up runs only through this call.
	RankScreen::Created();
	SetText("Content/ResetName/Text", Word(Rename));
	OnClick("Content/ResetName", [] { Open<ResetNamePanel>(); });
}

void BossofWorldChartsPanel::ShowRewards() { Open<RewardExplainPanel>(); }
