/*
 * Shows the pause picture for the player's language, with a hint that depends on whether the home
 * can be attacked meanwhile, and closes on Play. All of it is settled once, in Created.
 */
#include "game/world/mainscreen/popups/PausePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/units/HeroInfo.h"

COMPONENT_NAME(PausePanel)
SCREEN(PausePanel, .world = Screen::Still, .under = "GameHintPanel")

void PausePanel::Created() {
	constexpr int BeastsToo = 12800;
	// Elsewhere the next attack on the home comes nearer meanwhile; one that is under way stops.
	bool standsStill = PlayerData::GetHero()->MoveState.OnSurvivalMap() || InvasionRecords::IsRunning();
	for (int language = 0; language < 3; language++) {
		std::string hint = "ImageHint_" + AsText(language);
		At(hint)->Show(language == FileSaveData::Me->GSystem.language);
		// Without this the picture keeps the text that it came with.
		if (standsStill) SetText(hint, Word(BeastsToo));
	}
	OnClick("Play", &PausePanel::OnClickPlay);
}

void PausePanel::OnClickPlay() { LoadPanel::ClosePanel("PausePanel"); }
