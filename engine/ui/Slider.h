#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

/// A value between two bounds that the player drags. Its child "Fill Area/Fill" shows the value, its child
/// "Handle Slide Area/Handle" is the knob; either may be missing.
class Slider : public Component {
public:
	float low = 0, high = 1;
	bool whole = false; ///< whole numbers only
	bool usable = true;
	Signal<float> changed;
	FIELDS(value, low, high, whole, usable)

	float Value() const { return value; }
	void Set(float next);
	void SetQuiet(float next);

	void Shown() override;
	void PointerDown(const PointerEvent &) override;
	void Drag(const PointerEvent &) override;

private:
	float value = 0;
};
