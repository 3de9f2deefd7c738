#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <stdexcept>
#include <string>

/// What the player wanted to do could not be done just now: something came in between.
struct Interrupted : std::runtime_error {
	using runtime_error::runtime_error;
};

/// A player's finger and patience. It reaches the game as a real one does, by pressing and dragging on the screen, and
/// lets time pass in long frames, so that days go by quickly. Paths are below the canvas.
namespace Finger {

/// Empty unless it is shown.
NodeRef See(const std::string &path);

/// Drags the map or the list in which it lies until it is in reach. Throws Interrupted when it is not there or covered.
void Tap(const std::string &path);
void Tap(NodeRef target);
/// False instead.
bool TryTap(NodeRef target);
void TapAt(Vec2 screen);
/// A command of the plays, for rubbing, dragging and holding. Throws Interrupted when it fails.
void Do(const std::string &command);
/// Leans the device to the left and then to the right, until something comes about.
bool TiltUntil(const std::function<bool()> &isSo);

/// While one lives, the player's time ends as soon as that is so: what he is about to do ends with Interrupted.
class Limit {
public:
	explicit Limit(std::function<bool()> isOver);
	~Limit();
};

void Pass(double seconds);
/// Whether it came about within that time.
bool WaitFor(const std::function<bool()> &isSo, double seconds);

} // namespace Finger
