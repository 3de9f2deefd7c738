/*
 * Adds an item's icon and owned count to the confirm dialog. Init passes the texts to Ask, stores
 * the answers in the dialog's callbacks and keeps the type and id for the icon.
 */
#include "game/items/dialogs/SmallHintWithIconPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropInfo.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"

COMPONENT_NAME(SmallHintWithIconPanel)
SCREEN(SmallHintWithIconPanel, .taps = Screen::Guided, .parts = {{"Icon", Screen::Free}})

void SmallHintWithIconPanel::Created() {
	ConfirmPanel::Created();
	// Wired once but reads the members when pressed, so it tells about the item that Init set
	// last, with the count of that moment.
	OnClick("Icon", [this] { PropInfoPanel::Show(type, id, BackpackModule::GetPropNum(type, id)); });
}

void SmallHintWithIconPanel::Init(std::string title, std::string desc, std::string trueBtnName,
                                  std::string falseBtnName, const PropInfo &propInfo, Action TrueCallback,
                                  Action FalseCallback, Align textAnchor, bool IsIgnoreStop) {
	Ask(std::move(title), std::move(desc), textAnchor, std::move(trueBtnName), std::move(falseBtnName));
	SetHasRet(true);
	this->TrueCallback = std::move(TrueCallback);
	this->FalseCallback = std::move(FalseCallback);
	this->IsIgnoreStop = IsIgnoreStop;

	type = propInfo.Type;
	id = propInfo.ID;
	Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(type, id, -1);
	// Takes copies of type and id, so the text stays with this item, and counts afresh whenever it
	// is called. An item the player lacks gets a red 0.
	Uncovered::Keep(Find<Text>("Icon/Num"), [type = type, id = id] {
		int owned = BackpackModule::GetPropNum(type, id);
		return owned == 0 ? InRed("0") : AsText(owned);
	});
}
