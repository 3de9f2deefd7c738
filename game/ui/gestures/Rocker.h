#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

/// A joystick: a plate that is dragged, and in it a knob called "Rocker" that follows the finger.
class Rocker : public Component {
public:
	float ignoringValues = 0.05f; ///< a finger that is nearer than this to where its drag began gives no direction
	float sensitivity = 70;       ///< canvas units that the knob moves at most
	FIELDS(ignoringValues, sensitivity)

	Signal<> begins; ///< a drag

	/// From the middle to the finger, at most 1 long; (0, 0) while nobody drags.
	Vec2 Direction() const { return direction; }
	/// The same in canvas units and at any length. Stays after the drag.
	Vec2 EndOffset() const { return endOffset; }

	void Frame() override;
	void Hidden() override { direction = {}; }
	void DragBegin(const PointerEvent &event) override;
	void Drag(const PointerEvent &event) override;
	void DragEnd(const PointerEvent &) override { direction = {}; }

private:
	Vec2 direction, endOffset;
	Vec2 beginDragPosition; ///< on the canvas
};
