/*
 * Writes down what a node and its visible descendants show, going from parent to child, so that
 * two moments of a screen can be compared as maps.
 */
#include "tests/game/ui/Seen.h"

#include "engine/base/Texts.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

static void AddSeen(const Node &node, const std::string &path, Seen &seen) {
	auto text = node.Get<Text>();
	auto image = node.Get<Image>();
	auto control = node.Get<Control>();
	// Makes an entry even for a node that shows nothing, so its coming or going is noticed.
	std::string &own = seen[path];
	if (text) own += text->text;
	if (image && image->sprite) own += Format(" [{0}]", image->sprite->name);
	if (control && !control->usable) own += " cannot be used";
	// Numbers children of one name, as in Item#0 and Item#1, lest they share an entry.
	std::map<std::string, int> namesakes;
	for (const NodeRef &child : node.Children())
		if (child->Visible() && !child->Dying())
			AddSeen(*child, Format("{0}/{1}#{2}", path, child->name, namesakes[child->name]++), seen);
}

Seen See(const Node &node) {
	Seen seen;
	AddSeen(node, "", seen);
	return seen;
}
