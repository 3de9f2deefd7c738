/*
 * Leads to the password panel or the WeChat panel and stays open itself; whether WeChat is offered
 * is read once, when the panel is created.
 */
#include "game/login/entrance/LoginListPanel.h"

#include "game/login/entrance/LoginPanel.h"
#include "game/login/entrance/OtherLoginWayPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(LoginListPanel)

void LoginListPanel::Created() {
	OnClick("PWLogin", [] { Open<LoginPanel>(); });
	OnClick("WXLogin", [] { Open<OtherLoginWayPanel>(); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	At("WXLogin")->Show(FileSaveData::Me->GSystem.IsHaveWXAPP);
}
