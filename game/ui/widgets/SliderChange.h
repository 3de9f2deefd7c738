#pragma once

#include "engine/scene/Node.h"

#include <functional>

/// Fills a progress bar, its child "Image", in a given time.
class SliderChange : public Component {
public:
	/// Begins at 0; with a time of 0 the bar is full in the next frame. The callback gets the bar's node.
	SliderChange *Init(float SpeedTime, std::function<void(NodeRef)> callback);
	/// Stops without calling back.
	void Break() { IsWork = false; }

	void Frame() override;

private:
	float _SpeedTime = 1;
	std::function<void(NodeRef)> FinishCallBack;
	bool IsWork = false;
};
