/*
 * Searches the visible part of a screen's tree for red dots and taps the things that carry them.
 */
#include "engine/base/Texts.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"

using namespace Finger;

/// Those with a red dot, in the order of the tree.
static void Collect(const NodeRef &node, std::vector<NodeRef> &dotted) {
	for (const NodeRef &child : node->Children()) {
		// Leaves out the whole branch, so a dot under a hidden panel is not found.
		if (child->Dying() || !child->Visible()) continue;
		// The dot's parent is kept, as that is the thing to tap.
		if (child->name == "RedPoint") dotted.push_back(node);
		Collect(child, dotted);
	}
}

std::vector<NodeRef> Dotted(const std::string &path) {
	std::vector<NodeRef> dotted;
	if (NodeRef node = See(path)) Collect(node, dotted);
	return dotted;
}

bool TapDot(const std::string &path) {
	std::vector<NodeRef> dotted = Dotted(path);
	if (!dotted.empty()) Tap(dotted[0]);
	return !dotted.empty();
}
