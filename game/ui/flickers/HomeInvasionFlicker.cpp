/*
 * Swings the bar's alpha between 0 and 1 while its fill lies strictly between 0.9 and 1, and
 * otherwise holds it at 1.
 */
#include "game/ui/flickers/HomeInvasionFlicker.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

COMPONENT_NAME(HomeInvasionFlicker)

void HomeInvasionFlicker::Frame() {
	node->Find<Text>("Hint")->color.a = 1;
	auto bar = node->Find<Image>("Slider");
	float &alpha = bar->color.a;
	if (bar->fill.amount <= 0.9f || bar->fill.amount >= 1) {
		alpha = 1;
		return;
	}
	alpha += (IsFlicker ? -1 : 1) * FlickerSpeed * Clock::Step();
	// The direction turns only at the ends, so each fade runs its full way.
	if (alpha >= 1)
		IsFlicker = true;
	else if (alpha <= 0)
		IsFlicker = false;
}
