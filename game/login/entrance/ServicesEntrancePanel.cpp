/*
 * Offers the ways to log in and shows the consent text that goes with the store. The password way
 * opens a form, while WeChat and Apple go through LogInAtOnce, whose panels ask the host by
 * themselves.
 */
#include "game/login/entrance/ServicesEntrancePanel.h"

#include "game/app/text/TextAsset.h"
#include "game/host/Stores.h"
#include "game/login/entrance/LoginPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(ServicesEntrancePanel)

static void LogInAtOnce(const char *panel) {
	// Set before the panel is added: its FirstFrame reads this and starts without a second press.
	System().IsClickBtnLogin = true;
	LoadPanel::AddPanel(panel);
}

void ServicesEntrancePanel::Created() {
	OnClick("Login", [this] {
		if (HasConsent()) Open<LoginPanel>();
	});
	OnClick("WX", [this] {
		if (HasConsent()) LogInAtOnce("OtherLoginWayPanel");
	});
	OnClick("AppleID", [] { LogInAtOnce("AppleIDLoginWayPanel"); });
	At("AppleID")->Show(Stores::Is({"IOS"}));

	BindConsent(node);
	if (Stores::Is({"MI"})) {
		auto addition = Find<Text>("PrivacyUI/Scroll View/Viewport/Content/1");
		addition->node->Show(true);
		addition->text = TextAsset::Load("MI_");
	}
	AskForConsent();
}
