/*
 * Raises and lowers the image's alpha and counts a round at each low point; nothing changes while
 * the world stands.
 */
#include "game/ui/flickers/ImageFlicker.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(ImageFlicker)

void ImageFlicker::FirstFrame() {
	ST = Clock::Game();
	// With a delay the picture waits fully lit; without one it starts dark.
	node->Find<Image>("")->color.a = StartTime > 0 ? 1 : 0;
}

void ImageFlicker::Frame() {
	if (Screen::WorldStands()) return;
	float &alpha = node->Find<Image>("")->color.a;
	if (FlickerTimes == 0) alpha = 1;
	if (FlickerTimes == 0 || Clock::Game() - ST < StartTime) return;

	alpha += (IsFlicker ? -1 : 1) * FlickerSpeed * Clock::Step();
	if (!IsFlicker) {
		IsFlicker = alpha >= 1;
		return;
	}
	if (alpha > MinAlpha) return;
	IsFlicker = false;
	num++;
	// A count of 2.5 takes three rounds, since 2 is still below it.
	if (FlickerTimes < 0 || float(num) < FlickerTimes) return;
	// Lets the node go through all its rounds again when it is next shown.
	num = 0;
	node->Show(false);
}
