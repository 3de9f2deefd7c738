#include "game/ui/dialogs/DisplayImagePanel.h"

#include "engine/ui/Image.h"
#include "game/ui/ListenMouseClick.h"

COMPONENT_NAME(DisplayImagePanel)

void DisplayImagePanel::Created() { OnClick("Ret", &DisplayImagePanel::OnClickRet); }

void DisplayImagePanel::Init(const Sprite *info) {
	Find<Image>("")->sprite = info;
	// The tutorial stays above it.
	if (NodeRef guide = LoadPanel::GetPanelTrans("GuidePanel"))
		node->SetOrder(guide->Order() - (node->Order() < guide->Order()));
}

void DisplayImagePanel::OnClickRet() {
	if (ListenMouseClick::GetButtonIsCanClick()) LoadPanel::ClosePanel("DisplayImagePanel");
}
