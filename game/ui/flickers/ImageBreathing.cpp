/*
 * Changes scale and alpha in step, both steered by one direction that turns when the width reaches
 * MinSzie or MaxSzie.
 */
#include "game/ui/flickers/ImageBreathing.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

COMPONENT_NAME(ImageBreathing)

void ImageBreathing::Shown() {
	grows = false;
	// Set at the first showing only, so hiding and showing again does not restart the delay.
	if (!begun) beginsAt = Clock::Game() + StartTime;
	begun = true;
}

void ImageBreathing::Frame() {
	if (Clock::Game() < beginsAt) return;
	if (grows ? node->scale.x >= MaxSzie : node->scale.x <= MinSzie) {
		grows = !grows;
		return;
	}
	float direction = grows ? 1 : -1, size = direction * (grows ? outSpeed : inSpeed) * Clock::Step();
	node->scale = {node->scale.x + size, node->scale.y + size, 0};
	auto image = node->Find<Image>("");
	image->color = Color{1, 1, 1, image->color.a + direction * AlphaSpeed * Clock::Step()};
}
