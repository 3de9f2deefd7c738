/*
 * Shows one item with its name, kind and description, and a list of the ways to get it. Init fills
 * the panel and keeps the item, which OnClickGo later hands to LinkJump along with the chosen way.
 */
#include "game/modes/festivals/holiday/PropGetWayPanel.h"

#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/world/LinkJump.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/item_type_def.h"

COMPONENT_NAME(PropGetWayPanel)
SCREEN(PropGetWayPanel, .taps = Screen::Guided)

void PropGetWayPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	UpdateChains::dateChanged->Add(*this, [this] { LoadPanel::ClosePanel(node); }); // its festival may be over
}

void PropGetWayPanel::Init(int type, int id) {
	pType = type;
	pID = id;
	auto *kind = CSV::item_type_def::Find(type);
	PutIcon(At("Item"), type, id, 1);
	SetText("Name", PropModule::GetPropName(type, id));
	SetText("Kind", kind ? DescFormat::GetDesc(kind->type_name()) : "");
	SetText("Desc", PropModule::GetPropDesc(type, id));
	SetText("Ways", Word(Words::WhereToFindIt));
	// Init may run again on an open panel, so old entries go first.
	Empty("List");
	for (const auto &[jump, text] : PropModule::GetPropGetWay(type, id)) {
		NodeRef entry = AddEntry("List", jump);
		Put(entry, "Text", text);
		// The empty path is the entry itself, so a tap anywhere on the row works like its button.
		for (const char *button : {"", "Go"}) entry->Find<Button>(button)->click.Set([this, jump] { OnClickGo(jump); });
	}
}

void PropGetWayPanel::OnClickGo(int jumpID) {
	// Copied first, because the jump may close this panel, and the member must not be read after
	// that.
	NodeRef me = node;
	if (LinkJump::InitJump(jumpID, pType, pID)) LoadPanel::ClosePanel(me);
}
