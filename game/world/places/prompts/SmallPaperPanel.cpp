#include "game/world/places/prompts/SmallPaperPanel.h"

#include "game/ui/ListenMouseClick.h"
#include "game/ui/LoadPanel.h"
#include "game/world/clock/TimeSchedule.h"

COMPONENT_NAME(SmallPaperPanel)

void SmallPaperPanel::Init(std::string desc, std::function<void()> action, bool forceQuit) {
	SetText("Desc", std::move(desc));
	callAction = std::move(action);
	this->forceQuit = forceQuit;
}

void SmallPaperPanel::OnClickTrueBtn() {
	bool isStopped = TimeSchedule::Me && TimeSchedule::Me->IsTimeOut;
	if (!forceQuit && (isStopped || !ListenMouseClick::GetButtonIsCanClick())) return;
	LoadPanel::ClosePanel(node);
	if (callAction) callAction();
}
