/*
 * Lists the materials that OutMapUtil reports as lost for MapID, each in a row cloned from a
 * template, with a click for details. MapID has to be set before InitLossList is called.
 */
#include "game/modes/expedition/OutMapLossPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/ui/widgets/PanelUtil.h"

COMPONENT_NAME(OutMapLossPanel)

void OutMapLossPanel::Created() {
	for (const char *way : {"Ret", "True"}) OnClick(way, [this] { LoadPanel::ClosePanel(node); });
	SetText("True/Text", Word(Words::Confirm));
}

void OutMapLossPanel::InitLossList() {
	NodeRef list = At("Scroll View/Viewport/Content");
	// Old rows go first, so that a second call rebuilds the list instead of lengthening it.
	for (const NodeRef &item : list->Children()) item->Remove();
	int index = 0;
	for (const auto &lost : OutMapUtil::MaterialLoss(MapID)) {
		NodeRef item = PanelUtil::CloneObj(At("Item"), list);
		item->name = AsText(index++);
		item->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(lost->Type, lost->ID);
		item->Find<Text>("Name")->text = PropModule::GetPropName(lost->Type, lost->ID);
		item->Find<Text>("Num")->text = AsText(lost->Num);
		// The click comes long after the loop, so it keeps its own copy of the entry.
		item->Find<Button>("Image")->click.Add([lost = *lost] { PropInfoPanel::Show(lost.Type, lost.ID, lost.Num); });
	}
}
