/*
 * Puts a sized blank between the characters of a node's text and remembers the result.
 */
#include "game/ui/widgets/TextSpacing.h"

#include "engine/base/Texts.h"
#include "engine/scene/Node.h"
#include "engine/ui/Text.h"

COMPONENT_NAME(TextSpacing)

void TextSpacing::ResetSpacing() {
	std::string &text = node->Find<Text>("")->text;
	if (text == OldDesc) return;
	std::string blank = "<size=" + AsText(SpacingSize) + "> </size>", spread;
	// Nothing precedes the first character, so "abc" gets two blanks.
	for (size_t i = 0, count = Length(text); i < count; i++) spread += (i > 0 ? blank : "") + Substring(text, i, 1);
	text = OldDesc = std::move(spread);
}
