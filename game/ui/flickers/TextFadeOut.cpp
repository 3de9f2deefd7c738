/*
 * Lowers the text's alpha in every frame and restores it before hiding, so that the next showing
 * starts fully opaque.
 */
#include "game/ui/flickers/TextFadeOut.h"

#include "engine/scene/Node.h"
#include "engine/ui/Text.h"

COMPONENT_NAME(TextFadeOut)

void TextFadeOut::ResetText() { node->Find<Text>("")->color.a = 1; }

void TextFadeOut::Frame() {
	float &alpha = node->Find<Text>("")->color.a;
	alpha -= Speed * Clock::Step();
	if (alpha > 0) return;
	ResetText();
	if (!isLoop) node->Show(false);
}
