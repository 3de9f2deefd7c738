/*
 * Lets the player pick one of several texts. Open copies the hidden list onto a cover laid over
 * the whole panel; a tap on an entry closes that and calls Set, a tap on the cover only closes it.
 * Both ways of setting go through SetQuiet, which keeps the index in range.
 */
#include "engine/ui/Choice.h"

#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

#include <algorithm>

static void SetText(NodeRef node, const std::string &text) {
	if (!node) return;
	if (auto widgets = node->All<Text>(); !widgets.empty()) widgets.front()->text = text;
}

void Choice::Created() { SetQuiet(index); }

void Choice::SetQuiet(int next) {
	// With no items the index becomes 0 and the label stays as it is.
	index = std::clamp(next, 0, std::max(0, int(items.size()) - 1));
	if (!items.empty()) SetText(node->Child("Label"), items[index]);
}

void Choice::Set(int next) {
	int before = index;
	SetQuiet(next);
	// Compared after clamping: asking for 5 of three items while 2 is chosen tells nobody.
	if (index != before) changed(index);
}

void Choice::Click(const PointerEvent &) {
	if (usable && !open) Open();
}

void Choice::Open() {
	NodeRef list = node->Child("List"), panel = node;
	if (!list || items.empty()) return;
	while (panel->Parent() && panel->Parent() != Canvas::Node()) panel = panel->Parent();
	open = panel->AddChild("Choices");
	open->Stretch();
	open->Add<Button>()->click.Add([self = Ref<Choice>(this)] {
		if (self) self->Close();
	});
	NodeRef shown = list->Clone(list->Parent());
	Vec2 size = shown->Size();
	shown->MoveTo(open, true);
	shown->anchorMin = shown->anchorMax = {0.5f, 0.5f}; // as wide as before, whatever surrounds it now
	shown->size = size;
	shown->SetWorldPos(list->WorldPos());
	NodeRef item = shown->Child("Item");
	// Only the copies are shown; the item they are made from stays hidden.
	for (int i = 0; item && i < int(items.size()); i++) {
		NodeRef entry = item->Clone(item->Parent());
		entry->name = std::to_string(i);
		SetText(entry, items[i]);
		if (auto button = entry->Get<Button>())
			button->click.Add([self = Ref<Choice>(this), i] {
				if (!self) return;
				// Closes first, so listeners of changed find the list gone.
				self->Close();
				self->Set(i);
			});
		entry->Show(true);
	}
	shown->Show(true);
}

void Choice::Close() {
	if (open) open->Remove();
	open = {};
}

void Choice::Hidden() {
	Control::Hidden();
	// The cover hangs on the panel, not on this node, and would otherwise stay.
	Close();
}
