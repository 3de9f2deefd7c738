#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/KeyCode.h"
#include "engine/scene/Node.h"

#include <string>
#include <string_view>
#include <vector>

/// Something that a finger or the mouse does. Points are pixels of the screen from its lower left corner.
struct PointerEvent {
	Vec2 screen, delta;
	Vec2 pressed; ///< where it went down
	int finger = 0;
	NodeRef target; ///< the topmost node that was hit
	float wheel = 0;
};

/// What the player does. The topmost widget that takes taps gets an event, and hands it on to the nearest node above it
/// that hears that kind. A press that moves further than DragBegins belongs to whoever hears drags there; it then
/// no longer clicks, and whoever was told of the press is told of its end.
namespace Input {

constexpr float DragBegins = 10; ///< canvas units

struct Touch {
	int finger;
	Vec2 place, delta;
	enum class Phase { Began, Moved, Still, Ended } phase;
};
const std::vector<Touch> &Touches();

/// The first finger or the mouse; while a click is told, the finger that has clicked.
Vec2 Pointer();
bool Down(); ///< pressed in this frame
bool Held();
bool Up(); ///< released in this frame

bool Key(KeyCode key);     ///< held
bool KeyDown(KeyCode key); ///< pressed in this frame
/// How far the device leans to the right, from -1 to 1; the arrow keys stand in for it.
float TiltX();

/// What was typed in this frame, in order: a text or one of the keys, which repeat while they are held.
struct Stroke {
	KeyCode key = KeyCode::None;
	std::string text;
};
const std::vector<Stroke> &Strokes();

/// The button or other control pressed last; empty after a press elsewhere.
NodeRef Selected();
void Select(NodeRef node);
/// The topmost node that would take a tap there.
NodeRef HitTop(Vec2 screen);
/// Called in DragBegin: leaves this drag to the next node above that hears drags.
void PassDrag();

/// Takes this frame's events from the window and tells the nodes. Called by the engine.
void Frame();

/// For plays and tests: does the same as a real finger, in the next frame.
void Press(Vec2 screen, int finger = 0);
void Move(Vec2 screen, int finger = 0);
void Release(int finger = 0);
void Turn(float wheel);
void PressKey(KeyCode key, bool down);
void Type(std::string_view text);

} // namespace Input
