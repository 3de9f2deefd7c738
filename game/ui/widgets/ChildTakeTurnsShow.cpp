/*
 * Shows the next child whenever more than the interval of game time has passed, and starts again
 * at the first after the last.
 */
#include "game/ui/widgets/ChildTakeTurnsShow.h"

#include "engine/scene/Node.h"

COMPONENT_NAME(ChildTakeTurnsShow)

void ChildTakeTurnsShow::ShowOnly(int child) {
	index = child;
	for (int i = 0; i < node->Count(); i++) node->Child(i)->Show(i == index);
}

void ChildTakeTurnsShow::Frame() {
	// The test for no children also keeps the modulo below from dividing by zero.
	if (Clock::Game() - timer <= interval || node->Count() == 0) return;
	timer = Clock::Game();
	ShowOnly((index + 1) % node->Count());
}
