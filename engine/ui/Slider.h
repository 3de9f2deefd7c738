#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/Control.h"

/// A value between two bounds that the player drags from left to right. Its child "Fill Area/Fill" shows the value,
/// its child "Handle Slide Area/Handle" is the knob; either may be missing. In a list a swipe across it moves the list.
class Slider : public Control {
public:
	float low = 0, high = 1;
	bool whole = false; ///< whole numbers only
	Signal<float> changed;
	FIELDS_AFTER(Control, low, high, whole, value)

	float Value() const { return value; }
	void Set(float next);
	void SetQuiet(float next); ///< tells nobody

	void Created() override;
	void PointerDown(const PointerEvent &) override;
	void Click(const PointerEvent &) override;
	void DragBegin(const PointerEvent &) override;
	void Drag(const PointerEvent &) override;

private:
	void Follow(const PointerEvent &);
	void ShowValue();
	bool IsInList() const;
	float value = 0;
};
