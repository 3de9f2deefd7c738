/*
 * Makes an icon for each reward from three parallel lists. The name of the icon's node carries
 * type, ID and count, and a click reads them back from there to open the details.
 */
#include "game/items/rewards/LookRewardPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

COMPONENT_NAME(LookRewardPanel)

void LookRewardPanel::Created() {
	OnClick("Ret", &LookRewardPanel::OnClose);
	OnClick("TrueBtn", &LookRewardPanel::OnClickTrueBtn);
}

void LookRewardPanel::Init(const std::vector<int> &types, const std::vector<int> &ids, const std::vector<int> &nums) {
	SetText("Title_1", Word(Words::RewardsInside));
	SetText("Title", Word(8575));
	SetText("TrueBtn/Text", Word(Words::Confirm));
	NodeRef list = At("Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(list, "");
	// The types set the length. A shorter list of IDs or counts throws at the checked access
	// below, and surplus entries are ignored.
	for (size_t i = 0; i < types.size(); i++) {
		NodeRef item = PanelUtil::CloneObj(At("Item"), list);
		// Type 3, ID 25 and count 10 become "3_25_10". The click handler depends on this order and
		// on the name staying as it is.
		item->name = Format("{0}_{1}_{2}", types[i], ids.at(i), nums.at(i));
		item->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(types[i], ids[i], -1);
		// No count is written on the icon; it is told only in the details.
		item->Find<Text>("Text")->text = "";
		item->Find<Button>("Image")->click.Add([this, item] { OnClickRewardItem(item); });
	}
}

void LookRewardPanel::OnClickRewardItem(const NodeRef &item) {
	auto parts = Split(item->name, "_");
	int type = ToInt(parts.at(0)), id = ToInt(parts.at(1)), num = ToInt(parts.at(2));
	PropModule::ShowPropInfo(type, id, num);
}
