#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

#include <functional>
#include <vector>

/// The hero wakes up: his lids open, fall shut, and open for good while it gets light.
class OpenEyesPanel : public Panel {
public:
	static Global<Ref<OpenEyesPanel>> Me;

	/// Called once, when he is awake.
	void SetCallBack(std::function<void()> callback) { EndCallBack = std::move(callback); }

	std::vector<float> MaskYPointList = {180, 20, 200, 50, 1200};     ///< how wide the eyes are after each stage
	std::vector<float> OpenTimeList = {0.8f, 0.5f, 0.8f, 0.5f, 0.5f}; ///< seconds that it takes

	void Created() override;

private:
	Task WakeUp();
	void Open(float height);

	std::function<void()> EndCallBack;
};
