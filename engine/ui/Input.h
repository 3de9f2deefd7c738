#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/KeyCode.h"
#include "engine/scene/Node.h"

#include <string>
#include <vector>

/// Something that a finger or the mouse does. Points are pixels of the screen from its lower left corner.
struct PointerEvent {
	Vec2 screen, delta;
	Vec2 pressed;  ///< where it went down
	int finger = 0;
	NodeRef target; ///< the topmost node that was hit
	float wheel = 0;
};

/// What the player does. The topmost shown widget that takes taps gets an event, and hands it on to the nearest node
/// above it that hears that kind.
namespace Input {

struct Touch {
	int finger;
	Vec2 place, delta;
	enum class Phase { Began, Moved, Still, Ended } phase;
};
const std::vector<Touch> &Touches();

Vec2 Pointer();
bool Down(int button = 0); ///< pressed in this frame
bool Held(int button = 0);
bool Up(int button = 0); ///< released in this frame
bool Key(KeyCode key);   ///< held
bool KeyDown(KeyCode key);
float TiltX();
/// What was typed in this frame.
const std::string &Typed();

/// The button pressed last; empty after a press elsewhere.
NodeRef Selected();
void Select(NodeRef node);
/// The topmost node that would take a tap there, and everything there from top to bottom.
NodeRef HitTop(Vec2 screen);
std::vector<NodeRef> HitAll(Vec2 screen);

/// Takes this frame's events from the window and tells the nodes. Called by the engine.
void Frame();

/// For plays and tests: does the same as a real finger, in the next frame.
void Press(Vec2 screen, int finger = 0);
void Move(Vec2 screen, int finger = 0);
void Release(int finger = 0);
void PressKey(KeyCode key, bool down);
void Type(std::string_view text);

} // namespace Input
