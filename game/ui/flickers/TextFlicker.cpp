/*
 * Widens the node up to MaxSize, waits there, then restores its look before hiding it for the next
 * showing.
 */
#include "game/ui/flickers/TextFlicker.h"

#include "engine/scene/Node.h"
#include "engine/ui/Text.h"

COMPONENT_NAME(TextFlicker)

void TextFlicker::Frame() {
	if (node->scale.x < MaxSize) {
		node->scale = {node->scale.x + Clock::Step(), node->scale.y + Clock::Step() * speed, 0};
		return;
	}
	// 0 means not yet noted, so the time is taken once.
	if (BigTime == 0) BigTime = Clock::Game();
	if (Clock::Game() - BigTime <= ShowTime) return;
	BigTime = 0;
	node->scale = {1, 1, 1};
	node->Find<Text>("")->color.a = 1;
	node->Show(false);
}
