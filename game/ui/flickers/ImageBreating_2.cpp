/*
 * Swaps two dots whenever BreatTime has passed; between swaps it lowers the alpha of the light.
 */
#include "game/ui/flickers/ImageBreating_2.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

COMPONENT_NAME(ImageBreating_2)

void ImageBreating_2::Frame() {
	double now = Clock::Game();
	auto light = node->Find<Image>("Image");
	if (now - ST > BreatTime) {
		ST = now;
		// Taken from what is shown now, so after a swap exactly one dot shows.
		bool small = !node->At("SmallPoint")->Shown();
		node->At("SmallPoint")->Show(small);
		node->At("BigPoint")->Show(!small);
		if (small) {
			light->color = {};
			WaitST = now;
		}
	} else if (now - WaitST > 0.1) {
		// With a BreatTime of 0.25 the alpha falls by 3.2 a second.
		light->color = Color{1, 1, 1, light->color.a - 0.8f / BreatTime * Clock::Step()};
	}
}
