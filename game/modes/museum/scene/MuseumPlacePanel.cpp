/*
 * Runs the bar below the museum's map: its buttons and list entries call MuseumEditor, and the
 * editor's changed signal brings the result back through Refresh. The editor holds the mode and
 * the chosen thing; the panel itself remembers just the mode it last showed, to notice when
 * editing ends. Taking everything back is confirmed in a hint before it reaches the editor.
 */
#include "game/modes/museum/scene/MuseumPlacePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/reports/Asking.h"
#include "game/modes/museum/scene/MuseumEditor.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "tables/decoration_def.h"

#include <algorithm>
#include <cmath>

namespace Museum {

COMPONENT_NAME(MuseumPlacePanel)

enum : int { AskTakeAllBack = 3063, Batch = 3076, BatchDone = 3077, NothingToTakeBack = 15901 };

/// On an entry of the list: dragged upwards it comes out of the list, sideways it scrolls it.
class MuseumPlaceItemDrag : public Component {
public:
	std::function<void()> onBeginDrag;

	void DragBegin(const PointerEvent &event) override {
		// Only the lengths are compared: a way of (10, 30) takes the thing out, while (30, 10) is
		// passed on. During a sweep every drag is passed on, since the finger is not placing a
		// single piece then.
		Vec2 way = event.screen - event.pressed;
		if (std::abs(way.x) > std::abs(way.y) || MuseumEditor::Me->IsSweeping()) return Input::PassDrag();
		onBeginDrag();
	}
	void Drag(const PointerEvent &event) override { MuseumEditor::Me->DragModel(event.screen); }
};
COMPONENT_NAME(MuseumPlaceItemDrag)

static bool IsAnyOnDisplay() {
	return std::ranges::any_of(placeTypes, [](PlaceType type) { return !Museum::Instance->Placed(type).empty(); });
}

void MuseumPlacePanel::Created() {
	OnClick("Image", [this] { OnClickOpenPlace(); });
	OnClick("True", [] { MuseumEditor::Me->Confirm(); });
	OnClick("Cancel", [] { MuseumEditor::Me->Cancel(); });
	OnClick("Batch", [] { MuseumEditor::Me->SetSweeping(!MuseumEditor::Me->IsSweeping()); });
	OnClick("Recovery", [this] {
		if (!IsAnyOnDisplay()) return Toast(NothingToTakeBack);
		MuseumEditor::Me->BeginRecovery();
		OnCloseBtn();
	});
	OnClick("AllRecovery", [this] { OnClickAllRecovery(); });
	list = Find<MuseumPropList>("BuildList/List");
	list->chosen = [this](const MuseumProp &prop) { OnClickPlaceItem(prop); };
	// The number shown is what the pending change leaves, not what the collection holds, so it
	// follows edits that are not confirmed yet. The same number decides in OnClickPlaceItem
	// whether placing can begin.
	list->count = [](const MuseumProp &prop) {
		return MuseumEditor::Me->Pending().Left(*PlaceTypeOf(prop.Type), prop.ID);
	};
	list->added = [this](const NodeRef &entry, const MuseumProp &prop) {
		// The prop is captured by value because the handler runs long after the reference passed
		// in here has ended.
		entry->Add<MuseumPlaceItemDrag>()->onBeginDrag = [this, prop] { OnClickPlaceItem(prop); };
	};
}

void MuseumPlacePanel::FirstFrame() {
	MuseumEditor::Me->changed.Add(*this, [this] { Refresh(); });
	// The signal tells of later changes only, so the present state has to be drawn once by hand.
	Refresh();
}

float MuseumPlacePanel::Height() const {
	NodeRef highest = At("True");
	if (!highest->Shown()) return 0;
	// Half the button's height leads from its middle to its upper edge, and half the canvas moves
	// the zero from the middle to the lower edge. A button 60 high at -300 on a canvas 720 high
	// gives -300 + 390 = 90.
	return Canvas::FromScreen(Canvas::ToScreen(highest->WorldPos())).y + (highest->Size().y + Canvas::Size().y) / 2;
}

void MuseumPlacePanel::OnCloseBtn() { ShowList(false); }

/// What needs no choice from the list is offered above it until the player edits.
void MuseumPlacePanel::ShowList(bool isShown) {
	At("BuildList")->Show(isShown);
	for (const char *part : {"Recovery", "AllRecovery", "OperationHint"})
		At(part)->Show(isShown && MuseumEditor::Me->Now() == MuseumEditor::View);
}

void MuseumPlacePanel::OnClickOpenPlace() {
	auto mode = MuseumEditor::Me->Now();
	// While recovering or moving, the button does nothing. When the list is unfolded during
	// placing, it is shown as it was, without a new Init.
	if (mode != MuseumEditor::View && mode != MuseumEditor::Place) return;
	bool opens = !At("BuildList")->Shown();
	ShowList(opens);
	if (opens && mode == MuseumEditor::View)
		list->Init({MuseumPropList::Decorations, MuseumPropList::Elements, MuseumPropList::ElementPets});
}

void MuseumPlacePanel::OnClickPlaceItem(const MuseumProp &prop) {
	PlaceType type = *PlaceTypeOf(prop.Type);
	// Something is left to put up, so placing begins; what follows merely tells the player why it
	// cannot.
	if (MuseumEditor::Me->Pending().Left(type, prop.ID) > 0) return MuseumEditor::Me->BeginPlacing(type, prop.ID);
	auto *row = type == PlaceType::Decoration ? CSV::decoration_def::Get(prop.ID) : nullptr;
	// Nobody makes another showroom.
	if (!row || row->item_type().empty()) return Toast(Words::NoneToPlace);
	constexpr int MakeMore = 15423; // a text
	// An empty condition means that nothing locks the decoration, so the player is told to make
	// more; otherwise the condition itself is shown.
	std::string condition = MuseumCollection::LockedUntil(prop.ID);
	condition.empty() ? Toast(MakeMore) : Tell(condition);
}

void MuseumPlacePanel::OnClickAllRecovery() {
	if (!IsAnyOnDisplay()) return Toast(NothingToTakeBack);
	auto hint = Open<SmallHintPanel>();
	if (!hint) return;
	auto named = [](PlaceType type) { return PropModule::GetPropTypeDesc(ItemType(type)); };
	hint->Init(Word(Words::Note), Format(Word(AskTakeAllBack), named(PlaceType::Decoration), named(PlaceType::Element)),
	           [self = Ref<MuseumPlacePanel>(this)] {
		           if (!self) return;
		           MuseumEditor::Me->RecoverAll();
		           self->OnCloseBtn();
	           });
}

void MuseumPlacePanel::Refresh() {
	Ref<MuseumEditor> editor = MuseumEditor::Me;
	auto mode = editor->Now();
	bool isChanging = mode == MuseumEditor::Place || mode == MuseumEditor::Recover;
	At("True")->Show(isChanging);
	At("Cancel")->Show(isChanging);
	At("Batch")->Show(editor->AbleSweep());
	SetText("Batch/Text", Word(editor->IsSweeping() ? BatchDone : Batch));
	At("BatchHint")->Show(editor->IsSweeping());
	At("RecoveryHint")->Show(mode == MuseumEditor::Recover && !editor->IsSweeping());
	At("Image")->Show(mode == MuseumEditor::View || mode == MuseumEditor::Place);
	auto &thing = editor->Chosen();
	// With nothing chosen, an empty prop takes the mark off the list.
	list->Mark(thing ? MuseumProp{thing->id, ItemType(thing->type), 0} : MuseumProp());
	// Must be worked out before shownMode is overwritten. As shownMode starts at 0, which is no
	// mode, the first Refresh in View also counts as an ending and folds the list.
	bool hasEnded = mode == MuseumEditor::View && shownMode != MuseumEditor::View;
	shownMode = mode;
	if (hasEnded || mode == MuseumEditor::Move) return OnCloseBtn();
	// Whether the list is open stays as it is; the call updates the parts that ShowList ties to
	// the mode.
	ShowList(At("BuildList")->Shown());
}

}
