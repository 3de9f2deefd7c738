/*
 * Fills the image from 0 to 1 over game time and then calls back with its node; Init() may be
 * called again at any time to start over.
 */
#include "game/ui/widgets/SliderChange.h"

#include "engine/ui/Image.h"

COMPONENT_NAME(SliderChange)

SliderChange *SliderChange::Init(float SpeedTime, std::function<void(NodeRef)> callback) {
	_SpeedTime = SpeedTime;
	FinishCallBack = std::move(callback);
	node->Find<Image>("Image")->fill.amount = 0;
	IsWork = true;
	return this;
}

void SliderChange::Frame() {
	if (!IsWork) return;
	float &amount = node->Find<Image>("Image")->fill.amount;
	// Times up to 0.001 fill it at once, which avoids dividing by zero. With 2 seconds, a step of
	// 0.02 adds 0.01.
	amount = _SpeedTime <= 0.001f ? 1 : std::min(1.0f, amount + Clock::Step() / _SpeedTime);
	if (amount < 1) return;
	IsWork = false;
	// Copied, because the callback may call Init() and replace it.
	if (auto finished = FinishCallBack) finished(node);
}
