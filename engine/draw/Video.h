#pragma once

#include "engine/draw/KeyCode.h"
#include "engine/draw/Painter.h"

#include <functional>
#include <string>

/// The window, or the picture in memory that stands in for it, and what the player does to it.
namespace Video {

struct Options {
	bool headless = false;     ///< no window: drawn by the software renderer, only when a picture is asked for
	int width = 0, height = 0; ///< 0: as the player left it, or the usual size, as far as the screen has room for it
	std::string memory;        ///< a file that keeps how the player left the window; without one nothing does
	std::string title = "Keldmoor";
};
/// False, with the reason reported, when no window can be had.
bool Open(const Options &options);
void Close();
/// A message in a window of its own, until the player has read it. No other window is needed.
void Tell(const std::string &title, const std::string &text);
/// There is no window, and so time is made up.
bool IsHeadless();
/// The player has put the window out of sight, and has not asked to quit since.
bool IsMinimized();

/// Size of the drawing surface in pixels.
Vec2 Size();
/// Draws a frame with `draw` and shows it, at the pace of the screen. Only what has changed is drawn again, so `draw`
/// is called several times or, after its first look, not at all. Headless it does nothing.
void Show(const std::function<void(Painter &)> &draw);
/// The next frame is drawn whole.
void Redraw();
/// What the window shows.
Bitmap Shown();
/// Draws a frame into a picture of its own, on a clear ground; none without a renderer.
std::shared_ptr<Texture> Picture(Vec2 pixels, const std::function<void(Painter &)> &draw);

/// What happened at the window since the last call, in order. Points are pixels from the lower left corner.
struct Event {
	enum class Kind { Press, Move, Release, KeyDown, KeyUp, Typed, Pause, Resume, Quit, Wheel, Resized };
	Kind kind;
	int finger = 0; ///< 0 the first finger or the mouse
	Vec2 point;     ///< for Wheel how far it turned
	KeyCode key = KeyCode::None;
	std::string text; ///< for Typed
};
std::vector<Event> TakeEvents();
/// Shows or hides the system's text entry at that place.
void TextEntry(bool on, Rect pixels = {});

} // namespace Video
