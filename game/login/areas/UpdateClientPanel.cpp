/*
 * Says that a newer version of the program exists and settles what follows when the player puts it
 * off. With a table update named by the login he goes on to UpdateTabPanel, otherwise straight
 * into the game.
 */
#include "game/login/areas/UpdateClientPanel.h"

#include "game/app/Words.h"
#include "game/login/LoginWays.h"
#include "game/login/rating/JumpAppStoreWebModule.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(UpdateClientPanel)

namespace {

enum { MustUpdate = 2581, MayUpdate = 2582 };

} // namespace

void UpdateClientPanel::Created() {
	bool isCompulsory = Login().versionInfo && Login().versionInfo->compel;
	SetText("Image/Text", Word(isCompulsory ? MustUpdate : MayUpdate));
	At("Image/Button_2")->Show(!isCompulsory);
	OnClick("Image/Button_1", &UpdateClientPanel::OnClickGotoAppStore);
	OnClick("Image/Button_2", &UpdateClientPanel::OnClickCancel);
}

void UpdateClientPanel::FirstFrame() {
	// Without version information there is nothing to tell, so the panel goes on as if put off.
	if (!Login().versionInfo) OnClickCancel();
}

void UpdateClientPanel::OnClickGotoAppStore() {
	if (Login().versionInfo) JumpAppStoreWebModule::JumpAppStoreOrWeb(Login().versionInfo->url);
}

void UpdateClientPanel::OnClickCancel() {
	Login().tabNeed.empty() ? LoginWays::IntoGame() : LoadPanel::AddPanel("UpdateTabPanel");
	LoadPanel::ClosePanel(node);
}
