#include "game/world/mainscreen/popups/PausePanel.h"

#include "engine/base/Texts.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(PausePanel)
SCREEN(PausePanel, .world = Screen::Still, .under = "GameHintPanel")

void PausePanel::Created() {
	for (int language = 0; language < 3; language++)
		At("ImageHint_" + AsText(language))->Show(language == FileSaveData::Me->GSystem.language);
	OnClick("Play", &PausePanel::OnClickPlay);
}

void PausePanel::OnClickPlay() { LoadPanel::ClosePanel("PausePanel"); }
