/*
 * Draws the board and the list from the jigsaw record, and turns each drag into a call of the Drop
 * rule that the owner supplied. It keeps no pieces of its own: after a drop ShowPieces fills every
 * place again from the record. Only the source and index of the dragged piece are remembered, from
 * the start of a drag to its end.
 */
#include "game/world/places/doors/JigsawBoard.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/ui/gestures/UIDragByMocha.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/places/PuzzleRecords.h"

#include <algorithm>

static constexpr auto List = "Scroll View/Viewport/Content";
static constexpr int Placed = 867;
static constexpr float ScrollStep = 1.f / 17;

void JigsawBoard::Init(Rules rules) {
	this->rules = std::move(rules);
	const JigsawInfo &jigsaw = this->rules.Jigsaw();
	OnClick("Left", [this] { ScrollBy(-1); });
	OnClick("Right", [this] { ScrollBy(1); });
	for (int slot = 0; slot < int(jigsaw.JigsawSchedule.size()); slot++) {
		// Cloned in slot order, because ShowPieces finds the slots by child index and not by name.
		NodeRef place = PanelUtil::CloneObj(At("Slot"), At("Board"));
		place->name = AsText(slot);
		place->SetLocalPos(this->rules.SlotCentre(slot));
	}
	SetText("Item/Text", Word(Placed));
	for (size_t index = 0; index < jigsaw.DebrisList.size(); index++)
		PanelUtil::CloneObj(At("Item"), At(List))->name = AsText(index);
	ShowPieces();
}

void JigsawBoard::ShowPieces() {
	const JigsawInfo &jigsaw = rules.Jigsaw();
	for (int slot = 0; int piece : jigsaw.JigsawSchedule) Fill(At("Board")->Child(slot++), piece);
	for (int index = 0; int piece : jigsaw.DebrisList) {
		NodeRef entry = At(List)->Child(index++);
		// A piece on the board keeps its entry in the list, emptied and with the text shown, so
		// that the entries still match the indexes of DebrisList.
		bool isPlaced = Util::ArrayContain(jigsaw.JigsawSchedule, piece);
		entry->At("Text")->Show(isPlaced);
		Fill(entry, isPlaced ? 0 : piece);
	}
	ShowAsReady(At("GluingBtn"), !Util::ArrayContain(jigsaw.JigsawSchedule, 0)); // with a gap it cannot be whole
}

void JigsawBoard::Fill(NodeRef place, int piece) {
	// The old picture has to go first, or each redraw would put another on top of it.
	DeleteNoUsePanel::DeleteChild(place, "Text");
	if (piece == 0) return;
	NodeRef picture = PanelUtil::CloneObj(At("Piece"), place);
	picture->name = "Image";
	picture->SetSize(place->Size());
	picture->Get<Image>()->sprite = LoadSprite::GetJigsawDebris(piece);
	auto begin = [this](int source, int index) {
		dragSource = source;
		dragIndex = index;
	};
	auto end = [this](Vec2 point) {
		rules.Drop(dragSource, dragIndex, point);
		// A drop can change two slots and a list entry at once, so all places are drawn again.
		ShowPieces();
	};
	picture->Get<UIDragByMocha>()->Init(begin, end, At("Dragged"));
}

void JigsawBoard::ScrollBy(int steps) {
	auto list = Find<Scroll>("Scroll View");
	// The clamp stops the list at its ends: from 0.98 a step to the right would give about 1.04
	// and becomes 1.
	list->SetPosition({std::clamp(list->Position().x + float(steps) * ScrollStep, 0.f, 1.f), 1});
}
