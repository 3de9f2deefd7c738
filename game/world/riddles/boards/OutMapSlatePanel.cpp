/*
 * Keeps a small array of rune ids as the state of the puzzle and draws the six slots from it. Init
 * reads the row, fills the examples and puts the offered runes in the second half of the array. A
 * drop swaps two entries, redraws and checks the answer; a tap on a rune just checks. The slots
 * are found by number, so Slot and the array must agree on which half is which.
 */
#include "game/world/riddles/boards/OutMapSlatePanel.h"

#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/ui/Screen.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/riddles/DragPiece.h"
#include "tables/puzzle_rune_drag.h"

COMPONENT_NAME(OutMapSlatePanel)
SCREEN(OutMapSlatePanel, .world = Screen::Still)

/// Hides the widget for a rune of 0.
static void ShowRune(NodeRef widget, int id) {
	widget->Show(id != 0);
	if (id == 0) return;
	auto picture = widget->Find<Image>("");
	picture->sprite = LoadSprite::GetOutMapSlate(id);
	picture->NativeSize();
}

static int Element(CSV::Ints list, int index) { return index < list.size() ? list[index] : 0; }

NodeRef OutMapSlatePanel::Slot(int index) const {
	// With three runes, index 1 is "Answer/2" and index 4 is "Offer/2" (4 % 3 + 1).
	return At(Format(index < Runes ? "Answer/{0}" : "Offer/{0}", index % Runes + 1));
}

void OutMapSlatePanel::Created() {
	OnClick("Ret", &OutMapSlatePanel::OnClose);
	for (int index = 0; index < std::ssize(runes); index++) {
		NodeRef rune = Slot(index)->At("Rune");
		DragPiece::Bind(rune, [this, index](Vec2 place) { PutInBox(index, place); });
		rune->Find<Button>("")->click.Add([this] { CheckAnswer(); });
	}
}

void OutMapSlatePanel::Init(int id, std::function<void()> action) {
	FinishCallBack = std::move(action);
	row = CSV::puzzle_rune_drag::Get(id);
	if (!row) return OnClose();
	InitTop();
	InitDragBox();
}

void OutMapSlatePanel::InitTop() {
	constexpr int Examples = 4;
	for (int i = 0; i < Examples; i++) {
		NodeRef example = At(Format("Examples/{0}", i + 1));
		example->Show(i < row->left_id().size());
		ShowRune(example->At("Left"), Element(row->left_id(), i));
		ShowRune(example->At("Symbol"), Element(row->symbol_id(), i));
		ShowRune(example->At("Right"), Element(row->right_id(), i));
	}
	SetText("Hint", DescFormat::GetDesc(row->ui_tips1()));
}

void OutMapSlatePanel::InitDragBox() {
	for (int i = 0; i < Runes; i++) {
		runes[i] = 0;
		runes[Runes + i] = Element(row->pic_id(), i);
		// The answer slot and the offer slot with the same number are shown or hidden together;
		// PutInBox passes over hidden ones.
		for (int slot : {i, Runes + i}) Slot(slot)->Show(i < row->pic_id().size());
		// The arrows stand between answer slots, so there is one fewer: Arrow2 takes symbol 1 of
		// the list.
		if (i > 0) ShowRune(At(Format("Answer/Arrow{0}", i)), Element(row->answer_symbol_id(), i - 1));
	}
	ShowRunes();
}

void OutMapSlatePanel::ShowRunes() {
	for (int index = 0; index < std::ssize(runes); index++) ShowRune(Slot(index)->At("Rune"), runes[index]);
}

void OutMapSlatePanel::PutInBox(int from, Vec2 place) {
	constexpr float Reach = 0.5f;
	for (int to = 0; to < std::ssize(runes); to++) {
		// Measured to the slot and not to its rune, because runes are what gets dragged.
		if (to == from || !Slot(to)->Shown() || Distance(place, Vec2(Slot(to)->WorldPos())) >= Reach) continue;
		std::swap(runes[from], runes[to]);
		break;
	}
	ShowRunes();
	CheckAnswer();
}

void OutMapSlatePanel::CheckAnswer() {
	bool isRight = true;
	for (int i = 0; i < Runes; i++) {
		// An empty answer slot ends the check without a plot. The loop therefore goes on after a
		// wrong rune, since a later slot may still be empty.
		if (runes[i] == 0) return;
		isRight &= runes[i] == Element(row->answer_pic_id(), i);
	}
	if (int plot = isRight ? row->right_plot_id() : row->error_plot_id()) MapElementModule::Tell(plot);
	if (!isRight) return;
	// Closed first: what follows may be another slate.
	LoadPanel::ClosePanel(node);
	if (FinishCallBack) FinishCallBack();
}

void OutMapSlatePanel::OnClose() {
	LoadPanel::ClosePanel("PuzzlePanel");
	LoadPanel::ClosePanel(node);
}
