/*
 * Lets the player pick one row of the attribute table for a collection. Init clones an item for
 * each row that belongs to Type and passes CanInsert, and names it after the row's id. The taps
 * keep ClickPropID, SetPropClickBG lights the item whose name matches it, and TrueBtn hands the id
 * to the callback.
 */
#include "game/modes/forever_equipment/collections/DebrisCollectPropListPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/forever_equipment/DebrisCollectModule.h"
#include "game/ui/Screen.h"
#include "game/ui/gestures/ListenClickEventType.h"
#include "tables/debris_collection_attribute_def.h"

COMPONENT_NAME(DebrisCollectPropListPanel)
SCREEN(DebrisCollectPropListPanel, .taps = Screen::Guided, .parts = {{"TrueBtn", Screen::Free}})

static constexpr const char *List = "Scroll View/Viewport/Content";

void DebrisCollectPropListPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("TrueBtn", [this] {
		LoadPanel::ClosePanel(node);
		if (m_callBack) m_callBack(ClickPropID);
	});
}

void DebrisCollectPropListPanel::Init(int Type, std::function<void(int id)> callback) {
	m_callBack = std::move(callback);
	// Init starts afresh: a choice or items from an earlier call would otherwise carry over to
	// another collection.
	ClickPropID = 0;
	Util::RemoveChildren(At(List));
	for (const CSV::debris_collection_attribute_def &row : CSV::debris_collection_attribute_def::ms_table) {
		if (row.corresponding_collection_id() != Type || !DebrisCollectModule::CanInsert(row)) continue;
		NodeRef item = Util::CloneObj(At("Item"), At(List));
		item->name = AsText(row.id());
		item->Find<Image>("Image")->sprite =
		    LoadSprite::GetMaterialSprite(row.auxiliary_type(), row.auxiliary_id(), -1);
		auto gestures = item->At("Image")->Add<ListenClickEventType>();
		gestures->ClickOBJEvent.Add([this, id = row.id()](NodeRef) {
			if (!Screen::TakesTap(node)) return;
			// A second tap on the same item takes the choice back: with 7 chosen, a tap on 7 gives
			// 0.
			ClickPropID = ClickPropID == id ? 0 : id;
			SetPropClickBG();
		});
		gestures->LongClickOBJEvent.Add([type = row.auxiliary_type(), id = row.auxiliary_id()](NodeRef) {
			// A long press opens nothing while an info panel is already there.
			if (!PropInfoPanel::Me) PropInfoPanel::Show(type, id, 1);
		});
	}
	constexpr int NoShardLeft = 16840;
	SetText("Null", At(List)->Count() ? "" : Word(NoShardLeft));
	SetPropClickBG();
}

void DebrisCollectPropListPanel::SetPropClickBG() {
	// With ClickPropID 0 no item is lit, as long as no row has the id 0.
	for (NodeRef item : At(List)->Children()) item->At("Light")->Show(item->name == AsText(ClickPropID));
}
