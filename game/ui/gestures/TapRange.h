#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"

/// Seconds after which a press is no tap but a long one. Many players tap slowly.
constexpr float LongPress = 0.6f;

/// Whether the finger has gone so far from where it was pressed that this is no tap. A finger is never quite still.
inline bool IsNoTap(Vec2 pressed) { return Distance(Input::Pointer(), pressed) > Input::DragBegins * Canvas::Scale(); }
/// The same of the finger that the event is about, which may be the second.
inline bool IsNoTap(const PointerEvent &event) {
	return Distance(event.screen, event.pressed) > Input::DragBegins * Canvas::Scale();
}
