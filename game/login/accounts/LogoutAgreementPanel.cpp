/*
 * Fills a scrolling sheet from a text asset; all three buttons merely close it, and none records
 * consent.
 */
#include "game/login/accounts/LogoutAgreementPanel.h"

#include "game/app/text/TextAsset.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(LogoutAgreementPanel)

void LogoutAgreementPanel::Created() {
	SetText("Scroll View/Viewport/Content/0", TextAsset::Load("LogoutAgreement_"));
	for (const char *button : {"True", "False", "Ret"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}
