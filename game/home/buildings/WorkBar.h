#pragma once

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

#include <algorithm>

/// Shows a bar, fills it in so many seconds, and hides it in the frame after.
inline Task FillWorkBar(NodeRef bar, int seconds) {
	float &filled = bar->Find<Image>("Image")->fill.amount;
	filled = 0;
	bar->Show(true);
	while (filled < 1) {
		co_await NextFrame();
		filled = seconds > 0 ? std::min(1.0f, filled + Clock::Step() / float(seconds)) : 1;
	}
	co_await NextFrame();
	bar->Show(false);
}
