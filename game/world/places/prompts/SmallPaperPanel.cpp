/*
 * Shows a note and, on a click, closes it before running its action, which may be empty. Without
 * forceQuit the click is ignored while the world stands still.
 */
#include "game/world/places/prompts/SmallPaperPanel.h"

#include "game/ui/ListenMouseClick.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(SmallPaperPanel)

void SmallPaperPanel::Init(std::string desc, std::function<void()> action, bool forceQuit) {
	SetText("Desc", std::move(desc));
	callAction = std::move(action);
	this->forceQuit = forceQuit;
}

void SmallPaperPanel::OnClickTrueBtn() {
	if (!forceQuit && (Screen::WorldStands(node) || !ListenMouseClick::GetButtonIsCanClick())) return;
	LoadPanel::ClosePanel(node);
	if (callAction) callAction();
}
