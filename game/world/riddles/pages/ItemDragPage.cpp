/*
 * Offers a row of items to be dragged onto a picture until enough right ones are in. Begin loads
 * the offered and the right items, InitDragProp draws what is left, and DragEndProp judges a drop,
 * saves it and reports the end. If right_select_is_order is 1, the items must come in the order of
 * the list and PutOnIndex tells how far it has got; otherwise any order will do and PutOnDataList
 * tells what is in.
 */
#include "game/world/riddles/pages/ItemDragPage.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/ui/Uncovered.h"
#include "game/ui/gestures/ListenClickEventType.h"
#include "game/world/riddles/DragPiece.h"
#include "game/world/riddles/RiddleChain.h"
#include "tables/puzzle_table_drag.h"

COMPONENT_NAME(ItemDragPage)

namespace {

enum : int { OrderMatters = 2801, DragThem = 3021 };

// Three of item 20 of type 1 give "1_20_3". The count is part of the key, so the same item with
// another count is a different entry.
std::string KeyOf(const Cost &item) { return Format("{0}_{1}_{2}", item.type, item.id, item.count); }
bool IsSameKind(const Cost &a, const Cost &b) { return a.type == b.type && a.id == b.id; }

} // namespace

void ItemDragPage::Created() {
	PuzzlePage::Created();
	SetText("Hint2", Word(DragThem));
	Uncovered::screens->Add(*this, [this] {
		if (row) InitDragProp();
	});
	OnClick("True", [this] { host->Confirm("_蜂与花（拖花）_"); });
}

bool ItemDragPage::Begin(int puzzleID) {
	row = CSV::puzzle_table_drag::Get(puzzleID);
	if (!row) return false;
	offered = Costs::Of(row->item_type(), row->item_id(), row->item_num());
	right = Costs::Of(row->right_item_type(), row->right_item_id(), row->right_item_num());
	// PropIsPutIn walks the right items up to this index, so a saved value beyond the list would
	// lead it past the end.
	Progress().PutOnIndex = std::clamp(Progress().PutOnIndex, 0, int(right.size()));
	SetText("Title", DescFormat::GetDesc(row->title_name()));
	SetText("Hint", RiddleChain::IsVolcanoAltar(nature->ID) ? Word(OrderMatters) : "");
	ShowPicture(At("Picture"), Format("DragViewUnit/{0}", IsComplete() ? row->ui_right_res() : row->ui_res()));
	InitDragProp();
	return true;
}

bool ItemDragPage::PropIsPutIn(const Cost &item) const {
	if (row->right_select_is_order() != 1) return Util::ArrayContain(Progress().PutOnDataList, KeyOf(item));
	// With PutOnIndex 2, the kinds of the first two right items are in, whatever their counts.
	return std::any_of(right.begin(), right.begin() + Progress().PutOnIndex,
	                   [&](auto &put) { return IsSameKind(put, item); });
}

bool ItemDragPage::PutInIsTrue(const Cost &item) const {
	if (row->right_select_is_order() != 1) return !PropIsPutIn(item) && Util::ArrayContain(right, item);
	// Only the next item in line fits: with PutOnIndex 1 that is right[1]. After the last one
	// nothing fits.
	return Progress().PutOnIndex < std::ssize(right) && IsSameKind(right[Progress().PutOnIndex], item);
}

// This goes by the list of keys in both modes, which is why DragEndProp fills it even when the
// order matters.
bool ItemDragPage::IsComplete() const { return std::ssize(Progress().PutOnDataList) >= row->select_max(); }

void ItemDragPage::InitDragProp() {
	SetText("True/Text", Word(IsComplete() ? Words::Finished : Words::Confirm));
	for (int i = 0; i < MostItems; i++) {
		bool isOffered = i < std::ssize(offered) && !PropIsPutIn(offered[i]);
		At(Format("Items/{0}", i))->Show(isOffered);
		if (isOffered) ShowItem(i);
	}
}

void ItemDragPage::ShowItem(int index) {
	constexpr float Spread = 500, RowY = -80;
	Cost item = offered[index];
	NodeRef place = At(Format("Items/{0}", index));
	auto count = float(offered.size());
	// Centres the row and gives each item an equal share of the width: four items lie 125 apart,
	// at -187.5, -62.5, 62.5 and 187.5.
	place->SetLocalPos({Spread / count * (float(index) - (count - 1) / 2), RowY});

	auto picture = place->Find<Image>("");
	picture->sprite = LoadSprite::GetPuzzleRes(Format("DragPropPic/{0}", row->item_res()[index]));
	picture->color.a = item.IsMet() ? 1 : 0.5f;
	std::string held = Format("({0}/{1})", item.Owned(), item.count);
	place->Find<Text>("Name")->text =
	    PropModule::GetPropName(item.type, item.id) + "\n" + (item.IsMet() ? held : InRed(held));

	auto gestures = place->Find<ListenClickEventType>("");
	gestures->LongClickOBJEvent.Set([item](NodeRef) { PropInfoPanel::ShowOwned(item); });
	gestures->ClickOBJEvent.Set([item](NodeRef) {
		if (!item.IsMet()) PropInfoPanel::ShowOwned(item); // it says where to find some
	});
	// The handler of an earlier draw is taken off first, as the player may no longer own enough.
	// The new one keeps its own copy of the item, which it needs after this method has returned.
	DragPiece::Bind(place, {});
	if (item.IsMet()) DragPiece::Bind(place, [this, item](Vec2 point) { DragEndProp(item, point); });
}

void ItemDragPage::DragEndProp(const Cost &item, Vec2 place) {
	NodeRef picture = At("Picture");
	// The box is in the picture's own space, so the drop is brought there first. A drop outside it
	// is no mistake and changes nothing.
	if (!picture->Box().Contains(picture->ToWorld().Inverse().Apply(place))) return;
	if (!PutInIsTrue(item)) return TellMistake(row->error_plot());
	Progress().PutOnIndex++;
	// A key goes in only once, so an item that is right twice in the order moves PutOnIndex twice
	// but counts once for IsComplete.
	if (!Util::ArrayContain(Progress().PutOnDataList, KeyOf(item))) Progress().PutOnDataList.push_back(KeyOf(item));
	InitDragProp();
	if (!IsComplete()) return;
	ShowPicture(picture, Format("DragViewUnit/{0}", row->ui_right_res()));
	// This stays last, since the chain may move on at once and the record would then be another
	// unit's.
	host->Solved();
}
