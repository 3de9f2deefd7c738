/*
 * Fills a notice with a title and a text from its caller, and closes it from either of its two
 * buttons.
 */
#include "game/fight/encounters/popups/KillBossHintInfoPanel.h"

COMPONENT_NAME(KillBossHintInfoPanel)

void KillBossHintInfoPanel::Created() {
	for (const char *button : {"Button", "Ret"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}

void KillBossHintInfoPanel::Init(std::string title, std::string desc, bool IsHaveRet) {
	// Without a title its Line goes too. This has to run before the title is moved away below.
	for (const char *part : {"Title", "Line"}) At(part)->Show(!title.empty());
	At("Ret")->Show(IsHaveRet);
	SetText("Title", std::move(title));
	SetText("Desc", std::move(desc));
}
