/*
 * Clears the list, then puts one copy of the "Item" template into it per reward, so Show may be
 * called again on the same widget.
 */
#include "game/items/rewards/RewardList.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PieceNames.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

#include <algorithm>

COMPONENT_NAME(RewardList)
SCREEN(RewardList, .taps = Screen::Free)

void RewardList::Show(const Records<PropInfo> &rewards, bool tellsNone) {
	NodeRef content = At("Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(content, "");
	for (auto &prop : rewards) {
		int type = prop->Type, id = prop->ID, num = prop->Num;
		NodeRef item = PanelUtil::CloneObj(At("Item"), content);
		item->name = Format("{0}_{1}_{2}", type, id, num);
		item->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(type, id, -1);
		// Hides counts below 1 as well as 0, unless `tellsNone` is set.
		item->Find<Text>("Num")->text = num > 0 || tellsNone ? AsText(num) : "";
		item->Find<Text>("Name")->text = PieceNames::OfItem(type, id);
		// The pop-up gets a count of at least 1, even for a reward listed with 0.
		item->Find<Button>("Icon")->click.Add([=] { PropInfoPanel::Show(type, id, std::max(num, 1)); });
	}
}
