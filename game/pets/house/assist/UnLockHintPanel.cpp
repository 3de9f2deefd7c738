/*
 * Shows a text composed by the caller in a dialog that either button closes.
 */
#include "game/pets/house/assist/UnLockHintPanel.h"

COMPONENT_NAME(UnLockHintPanel)

void UnLockHintPanel::Created() {
	for (const char *button : {"True", "Ret"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}

void UnLockHintPanel::Init(std::string info) { SetText("Desc", std::move(info)); }
