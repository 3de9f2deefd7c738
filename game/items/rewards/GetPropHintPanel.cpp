/*
 * Keeps one icon for each pair of type and ID and adds up what further calls of Init bring: 2 and
 * then 3 show as 5. Created has to run first, since it finds the list and the template that Init
 * clones.
 */
#include "game/items/rewards/GetPropHintPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/ui/widgets/PanelUtil.h"

COMPONENT_NAME(GetPropHintPanel)

void GetPropHintPanel::Created() {
	contentParent = At("Scroll View/Viewport/Content");
	propItemUI = At("Item");
	node->Get<Button>()->click.Add([this] { OnClickTrue(); });
}

// The pointer goes into a vector, so it holds only until another entry is added.
GetPropHintPanel::Shown *GetPropHintPanel::Find(int type, int ID) {
	for (Shown &shown : propInfos)
		if (shown.prop.Type == type && shown.prop.ID == ID) return &shown;
	return nullptr;
}

void GetPropHintPanel::Init(int type, int ID, int count) {
	Shown *shown = Find(type, ID);
	if (!shown) {
		NodeRef icon = PanelUtil::CloneObj(propItemUI, contentParent);
		icon->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(type, ID, -1);
		icon->Find<Text>("Name")->text = PropModule::GetPropName(type, ID); // curiosities share a picture
		// Captures type and ID instead of the entry, which may move when the vector grows. The
		// click looks it up again and so tells the count reached by then.
		icon->Find<Button>("Image")->click.Add([this, type, ID] { OnClickItem(type, ID); });
		shown = &propInfos.emplace_back(Shown{{.ID = ID, .Type = type}, icon});
	}
	shown->prop.Num += count;
	shown->icon->Find<Text>("Text")->text = AsText(shown->prop.Num);
}

void GetPropHintPanel::OnClickItem(int type, int ID) {
	if (Shown *shown = Find(type, ID)) PropModule::ShowPropInfo(type, ID, shown->prop.Num);
}

void GetPropHintPanel::OnClickTrue() { LoadPanel::ClosePanel("GetPropHintPanel"); }
