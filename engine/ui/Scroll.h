#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

/// Shows a part of something larger: its child "Viewport" is the window, "Viewport/Content" what moves. Drags move it
/// with some momentum; what it cannot use itself it hands on to a scroll view around it.
class Scroll : public Component {
public:
	bool sideways = false, upright = true;
	bool free = true; ///< off while something in it is dragged
	Signal<Vec2> moved;
	FIELDS(sideways, upright, free)

	/// 0 left or bottom, 1 right or top.
	Vec2 Position() const;
	void SetPosition(Vec2 position);
	NodeRef Content() const;

	void LateFrame() override;
	void DragBegin(const PointerEvent &) override;
	void Drag(const PointerEvent &) override;
	void DragEnd(const PointerEvent &) override;
	void Wheel(const PointerEvent &) override;

private:
	Vec2 speed;
	bool held = false;
};
