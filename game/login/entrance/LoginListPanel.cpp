#include "game/login/entrance/LoginListPanel.h"

#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(LoginListPanel)

void LoginListPanel::Created() {
	OnClick("PWLogin", [] { LoadPanel::AddPanel("LoginPanel"); });
	OnClick("WXLogin", [] { LoadPanel::AddPanel("OtherLoginWayPanel"); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	At("WXLogin")->Show(FileSaveData::Me->GSystem.IsHaveWXAPP);
}
