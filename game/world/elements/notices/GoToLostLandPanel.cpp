#include "game/world/elements/notices/GoToLostLandPanel.h"

#include "game/app/Words.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/ui/ListenMouseClick.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"

COMPONENT_NAME(GoToLostLandPanel)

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
	if (!ListenMouseClick::GetButtonIsCanClick()) return;
	MapJumpModule::MapJump(MapIds::WorldMap, true);
	LostLandExplorePanel::Enter();
	LoadPanel::ClosePanel(node);
}

void GoToLostLandPanel::OnClickRet() {
	if (ListenMouseClick::GetButtonIsCanClick()) LoadPanel::ClosePanel(node);
}
