/*
 * Shows items that an advert can earn, and runs the caller's action once when the panel closes.
 */
#include "game/shop/adverts/AdDropPanel.h"

#include "game/items/DropModule.h"
#include "game/items/rewards/RewardList.h"
#include "game/shop/adverts/AdManager.h"

COMPONENT_NAME(AdDropPanel)

void AdDropPanel::Init(Records<PropInfo> propInfos, std::string Title, std::string Desc, std::function<void()> action) {
	PropInfos = std::move(propInfos);
	CallBack = std::move(action);
	SetText("Title", std::move(Title));
	SetText("TextDesc", std::move(Desc));
	Find<RewardList>("Reward")->Show(PropInfos);
}

void AdDropPanel::OnClickViewAd() {
	pause.Begin();
	// The items are copied into the action, so they are handed out even if the panel is gone by
	// then.
	AdManager::ShowAD([self = Ref(this), items = PropInfos] {
		DropModule::AddDropProp(items, true, 1);
		if (self) self->OnClose();
	});
}

void AdDropPanel::OnClose() {
	// Taken out before it runs, so a second close finds nothing to call.
	if (auto closed = std::exchange(CallBack, {})) closed();
	LoadPanel::ClosePanel(node);
}
