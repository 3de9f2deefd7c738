/*
 * Lists all talismans on the left and the slots with their effects on the right, and lets the
 * player wear, make and advance them. Talismans holds the actual state; the page reads it anew for
 * each redraw and keeps just the id last tapped and the picture being dragged. Created wires the
 * fixed buttons but fills nothing, so InitTalisman has to be called to show content. A talisman
 * gets into a slot by a drag from the left or by a choice in Select, and both end in PutOn.
 * Wearing redraws the right half, advancing both halves.
 */
#include "game/modes/forever_equipment/talismans/TalismanPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/engine/TalismanModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/forever_equipment/talismans/Talismans.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"
#include "game/ui/gestures/OnDragHandler.h"
#include "tables/talisman_def.h"

#include <algorithm>
#include <cmath>

COMPONENT_NAME(TalismanPage)

/// A talisman shows whether it is owned, and in its frame how far it has come.
static void ShowTalisman(NodeRef item, int id) {
	auto owned = Talismans::Owned(id);
	// The suffix picks between two sets of pictures. Talisman 7, owned at level 3, uses 7_1 and
	// Frame_3_1; if it is not owned, it uses 7_2 and Frame_1_2.
	std::string state = owned ? "_1" : "_2";
	item->Find<Image>("")->sprite = LoadSprite::GetTalismanImage(owned ? "BG_1" : "BG_2");
	item->Find<Image>("Image")->sprite = LoadSprite::GetTalismanImage(AsText(id) + state);
	item->Find<Image>("Image2")->sprite =
	    LoadSprite::GetTalismanImage("Frame_" + AsText(owned ? owned->advanceLv : 1) + state);
}

void TalismanPage::Created() {
	for (int slot = 1; slot <= Talismans::Slots; slot++)
		OnClick("Right/Down/Button_" + AsText(slot), [this, slot] {
			// Checked at the tap and not when wiring, as the slot may have been filled or emptied
			// since. A full slot is cleared at once, an empty one opens the choice.
			if (Talismans::In(slot))
				OnClickSlot(slot);
			else
				OnClickSwitch(slot);
		});
	for (const char *dialog : {"Info", "Select"}) {
		At(dialog)->Show(false);
		At(dialog)->Find<Button>("Ret")->click.Set([this, dialog] { At(dialog)->Show(false); });
	}
	OnClick("Info/Button", [this] { OnClickAdvance(); });
}

void TalismanPage::InitTalisman() {
	InitTalismanLeft();
	InitTalismanRight();
}

void TalismanPage::InitTalismanLeft() {
	NodeRef list = At("Left/Scroll View/Viewport/Content");
	Util::RemoveChildren(list);
	std::vector<const CSV::talisman_def *> rows;
	for (const CSV::talisman_def &row : CSV::talisman_def::ms_table) rows.push_back(&row);
	// Highest level first. The -1 puts talismans that are not owned behind all owned ones, and
	// ties keep the order of the table.
	std::ranges::stable_sort(rows, std::greater(), [](auto *row) {
		auto owned = Talismans::Owned(row->id());
		return owned ? owned->advanceLv : -1;
	});
	for (auto *row : rows) {
		int id = row->id();
		NodeRef item = Util::CloneObj(At("Left/Item"), list);
		item->name = AsText(id);
		item->Find<Text>("Name")->text = DescFormat::GetDesc(row->name());
		item->At("RedPoint")->Show(TalismanModule::IsShowRedPoint(id));
		NodeRef picture = item->At("Talisman");
		ShowTalisman(picture, id);
		item->Find<Button>("Talisman")->click.Set([this, id] { OnClickItem(id); });
		auto drag = picture->Add<OnDragHandler>();
		drag->Init([this, id](NodeRef) { OnBeginDrag(id); }, [this](NodeRef, Vec2 at) { OnDrag(at); },
		           [this, id](NodeRef, Vec2 at) { OnEndDrag(id, at); });
		// Decided when the row is built. A talisman that has just been made can be dragged because
		// OnClickAdvance rebuilds the list.
		drag->isAbleDrag = bool(Talismans::Owned(id));
	}
}

void TalismanPage::InitTalismanRight() {
	std::string effects;
	for (int slot = 1; slot <= Talismans::Slots; slot++) {
		auto worn = Talismans::In(slot);
		NodeRef item = At("Right/Down/Button_" + AsText(slot) + "/Item");
		item->Show(bool(worn));
		// An empty slot hides its picture and adds no effect. If all are empty, the text says so
		// instead of staying blank.
		if (!worn) continue;
		ShowTalisman(item, worn->ID);
		effects += TalismanModule::GetEffectDesc(worn->ID, worn->advanceLv) + "\n";
	}
	SetText("Right/Up/Scroll View/Viewport/Content/Desc", effects.empty() ? Word(Words::None) : effects);
}

// On and off

void TalismanPage::OnClickSlot(int index) {
	Talismans::TakeOff(index);
	InitTalismanRight();
}

void TalismanPage::OnClickSwitch(int index) {
	constexpr int NoneLeft = 16202;
	At("Select")->Show(true);
	NodeRef list = At("Select/Scroll View/Viewport/Content");
	Util::RemoveChildren(list);
	// Built afresh at each opening, so that talismans put on since are no longer offered.
	for (int id : Talismans::Unworn()) {
		NodeRef item = Util::CloneObj(At("Select/Item"), list);
		item->name = AsText(id);
		ShowTalisman(item->At("Talisman"), id);
		// The slot is captured with the id, so the choice goes to the slot whose tap opened the
		// dialog.
		item->Find<Button>("Talisman")->click.Set([this, id, index] {
			At("Select")->Show(false);
			PutOn(id, index);
		});
	}
	SetText("Select/Null", list->Count() ? "" : Word(NoneLeft));
}

void TalismanPage::PutOn(int id, int index) {
	Talismans::PutOn(id, index);
	InitTalismanRight();
}

void TalismanPage::OnBeginDrag(int id) {
	// Clears a picture left over from a drag that never reached its end, so that two are not on
	// screen together.
	if (tmp_Go) tmp_Go->Remove();
	// The copy hangs under the page and not in the list, so a rebuild of the list does not remove
	// it.
	tmp_Go = Util::CloneObj(At("Left/Item/Talisman"), node);
	tmp_Go->name = AsText(id);
	ShowTalisman(tmp_Go, id);
}

void TalismanPage::OnDrag(Vec2 position) {
	if (tmp_Go) tmp_Go->SetWorldPos(position);
}

void TalismanPage::OnEndDrag(int id, Vec2 position) {
	if (!tmp_Go) return;
	// The picture goes in any case, whether or not the drop hits a slot.
	tmp_Go->Remove();
	tmp_Go = {};
	constexpr float Near = 1;
	for (int slot = 1; slot <= Talismans::Slots; slot++) {
		Vec3 place = At("Right/Down/Button_" + AsText(slot))->WorldPos();
		// The first slot within 1 unit takes the drop. With a slot at (3, 1), a drop at (3.3, 1.4)
		// is 0.5 away and counts. If no slot is that near, nothing changes.
		if (std::hypot(place.x - position.x, place.y - position.y) > Near) continue;
		// A talisman that is already worn stays in its slot; dragging does not move it to another.
		if (!Talismans::IsWorn(id)) PutOn(id, slot);
		return;
	}
}

// Making and advancing

void TalismanPage::OnClickItem(int id) {
	// Kept because the button in the dialog acts on this id later, in OnClickAdvance.
	ClickItemID = id;
	InitInfoPanel();
}

void TalismanPage::InitInfoPanel() {
	enum { Highest = 2689, OnceRaised = 14161 };
	auto *row = CSV::talisman_def::Get(ClickItemID);
	if (!row) return;
	auto owned = Talismans::Owned(ClickItemID);
	int need = Talismans::NextNeed(*row);
	At("Info")->Show(true);
	SetText("Info/Title", DescFormat::GetDesc(row->name()));
	// A talisman that is not owned shows the effect it would have at level 1. An owned one at
	// level 2 shows that of level 2 and, if it can still rise, that of level 3 below.
	std::string effect = TalismanModule::GetEffectDesc(ClickItemID, owned ? owned->advanceLv : 1);
	if (owned && need > 0)
		effect += "\n" + Word(OnceRaised) + "\n" + TalismanModule::GetEffectDesc(ClickItemID, owned->advanceLv + 1);
	SetText("Info/Desc", effect);
	ShowTalisman(At("Info/Talisman"), ClickItemID);
	// Above 0, need brings up the cost and the button. At 0 they are hidden and the line for the
	// highest level stands in their place; below 0 neither appears.
	for (const char *part : {"Info/T1", "Info/Material", "Info/Button"}) At(part)->Show(need > 0);
	SetText("Info/MaxAdvance", need ? "" : Word(Highest));
	SetText("Info/Button/Text", Word(owned ? Words::Breakthrough : Words::Combine));
	Find<CostLine>("Info/Material")->Show({PropType::TalismanShard, ClickItemID, need});
}

void TalismanPage::OnClickAdvance() {
	enum { Advanced = 1185, FewShards = 1567 };
	auto *row = CSV::talisman_def::Get(ClickItemID);
	if (!row) return;
	std::string name = DescFormat::GetDesc(row->name());
	if (!Talismans::Advance(*row)) return Toast(Format(Word(FewShards), name));
	// Read after the advance has succeeded, so it is the new level. Level 1 means the talisman was
	// just made, which gets a different message and a different event from a rise.
	int level = Talismans::Owned(ClickItemID)->advanceLv;
	Toast(level > 1 ? Advanced : Words::Assembled);
	if (level > 1)
		TalkingDataMoudle::GameMonitorByKeyValuePair("护符", "护符进阶", name + "_" + AsText(level) + "阶");
	else
		TalkingDataMoudle::GameMonitorByKeyValuePair("护符", "合成护符", name);
	// The open dialog shows the next need, and the lists follow with new frames and order. The
	// callback goes last, when the page is up to date, and may be unset.
	InitInfoPanel();
	InitTalisman();
	if (changed) changed();
}
