/*
 * Turns a switch on or off and shows the child that matches. Click goes through Set, which changes
 * the state by way of SetQuiet and then signals; Others finds the rest of the group for both.
 */
#include "engine/ui/Toggle.h"

#include "engine/scene/Node.h"

static NodeRef Part(Node &node, std::string_view name) {
	if (auto part = node.Child(name)) return part;
	for (auto &child : node.Children())
		if (auto part = child->Child(name)) return part;
	return {};
}

void Toggle::Created() { ShowState(); }

void Toggle::ShowState() {
	if (auto mark = Part(*node, "Checkmark")) mark->Show(on);
	if (auto off = Part(*node, "Off")) off->Show(!on);
}

std::vector<Ref<Toggle>> Toggle::Others() const {
	if (group.empty()) return {};
	// Climbs past unnamed parents to the nearest named one, or to the root if none has a name.
	Node *area = node->Parent().Get();
	while (area && area->name.empty() && area->Parent()) area = area->Parent().Get();
	if (!area) return {};
	auto all = area->All<Toggle>();
	std::erase_if(all,
	              [this](auto &toggle) { return toggle == this || toggle->group != group || !toggle->node->Shown(); });
	return all;
}

void Toggle::SetQuiet(bool value) {
	on = value;
	ShowState();
	if (!on) return;
	for (auto &other : Others()) {
		other->on = false;
		other->ShowState();
	}
}

void Toggle::Set(bool value) {
	if (on == value) return;
	// Gathered before SetQuiet turns them off; afterwards nobody could tell which had been on.
	std::vector<Ref<Toggle>> left;
	if (value)
		for (auto &other : Others())
			if (other->on) left.push_back(other);
	SetQuiet(value);
	for (auto &other : left)
		if (other) other->changed(false);
	changed(value);
}

void Toggle::Click(const PointerEvent &) {
	// The one of a group that is on stays on.
	if (usable && !(on && !group.empty())) Set(!on);
}
