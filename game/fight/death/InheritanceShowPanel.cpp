/*
 * Shows the whole content of one box by group, with a heading and then a container of entries for
 * each. Init keeps no reference to the box once it returns, so a caller may pass a local copy, as
 * a claim does.
 */
#include "game/fight/death/InheritanceShowPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/death/Inheritance.h"
#include "game/items/PropModule.h"
#include "game/items/sheet/BagGroups.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

namespace Dead {

COMPONENT_NAME(InheritanceShowPanel)

void InheritanceShowPanel::Created() {
	Singleton_Simple::Created();
	SetText("Content/Title", DescFormat::GetWorldStockDesc(3641));
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
}

void InheritanceShowPanel::Init(const InheritanceData &box) {
	NodeRef view = At("Content/Scroll View/Viewport"), list = view->At("Content");
	// Removes the rows of a box shown earlier, or the new ones would be added below them.
	DeleteNoUsePanel::DeleteChild(list, "");
	for (const auto &group : BagGroups::Sort(box.InheritancePropInfos, 0)) {
		PanelUtil::CloneObj(view->At("TitleItem"), list)->Find<Text>("Text")->text =
		    BagGroups::GetBagTypeName(group.type);
		NodeRef items = PanelUtil::CloneObj(view->At("PropContent"), list);
		for (const auto &member : group.members) {
			const PropInfo &prop = *member.prop;
			NodeRef item = PanelUtil::CloneObj(view->At("Item"), items);
			item->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(prop.Type, prop.ID, -1);
			item->Find<Text>("Text")->text = AsText(prop.Num);
			// The click comes after Init has returned, when the item may no longer exist, so its
			// values are copied.
			item->Get<Button>()->click.Add(
			    [type = prop.Type, id = prop.ID, num = prop.Num] { PropModule::ShowPropInfo(type, id, num); });
		}
	}
}

} // namespace Dead
