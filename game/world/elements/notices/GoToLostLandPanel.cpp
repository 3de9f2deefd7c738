/*
 * Puts a question and acts on the answer. Confirming jumps to the world map, enters the Lost Land
 * and then closes the panel; the other two buttons just close it.
 */
#include "game/world/elements/notices/GoToLostLandPanel.h"

#include "game/app/Words.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/ui/Screen.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"

COMPONENT_NAME(GoToLostLandPanel)
SCREEN(GoToLostLandPanel, .taps = Screen::Guided)

void GoToLostLandPanel::Created() {
	enum : int { LostLand = 1284, Question = 1285 };
	SetText("Title", Word(LostLand));
	SetText("Desc", Word(Question));
	SetText("True/Text", Word(Words::Confirm));
	SetText("False/Text", Word(Words::Cancel));
	OnClick("True", &GoToLostLandPanel::OnClickBtn);
	OnClick("False", &GoToLostLandPanel::OnClickRet);
	OnClick("Ret", &GoToLostLandPanel::OnClickRet);
}

void GoToLostLandPanel::OnClickBtn() {
	MapJumpModule::MapJump(MapIds::WorldMap, true);
	// Comes after the jump, so that no change of map follows upon what it begins.
	LostLandExplorePanel::Enter();
	LoadPanel::ClosePanel(node);
}

void GoToLostLandPanel::OnClickRet() { LoadPanel::ClosePanel(node); }
