#include "game/world/mainscreen/popups/PausePanel.h"

#include "engine/base/Texts.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/world/clock/TimeSchedule.h"

COMPONENT_NAME(PausePanel)

void PausePanel::Created() {
	for (int language = 0; language < 3; language++)
		At("ImageHint_" + AsText(language))->Show(language == FileSaveData::Me->GSystem.language);
	OnClick("Play", &PausePanel::OnClickPlay);
}

void PausePanel::OnClickPlay() {
	TimeSchedule::Me->IsTimeOut = false;
	LoadPanel::ClosePanel("PausePanel");
}
