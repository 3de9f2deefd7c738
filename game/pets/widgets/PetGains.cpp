/*
 * Rebuilds the lines from the list of gains at each call, cloning the layout's "Item" once for
 * each gain.
 */
#include "game/pets/widgets/PetGains.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"

COMPONENT_NAME(PetGains)

PetGain::PetGain(std::string label, std::string now, std::string next)
    : label(std::move(label)), now(std::move(now)), next(std::move(next)) {}

// A missing `next` becomes an empty text, by which Show later knows to hide the arrow.
PetGain::PetGain(std::string label, float now, std::optional<float> next)
    : PetGain(std::move(label), AsText(Truncate(now)), next ? AsText(Truncate(*next)) : "") {}

void PetGains::Show(const std::vector<PetGain> &gains) {
	NodeRef lines = At("Lines");
	Util::RemoveChildren(lines);
	for (const PetGain &gain : gains) {
		NodeRef line = Util::CloneObj(At("Item"), lines);
		// The clone is already among the children when they are counted, so the first line is
		// called "1".
		line->name = AsText(lines->Count());
		line->Find<Text>("Label")->text = gain.label;
		line->Find<Text>("Now")->text = gain.now;
		line->Find<Text>("Next")->text = gain.next;
		line->At("Arrow")->Show(!gain.next.empty());
	}
}
