#pragma once

struct SDL_Window;

/// The display can go away before the game, as at a logout. X11's library would end the program there and then, in the
/// middle of a frame.
namespace LostDisplay {

/// Calls `lost` instead, from within the call that noticed it. From then on nothing may be asked of the window.
void Outlive(SDL_Window *window, void (*lost)());

} // namespace LostDisplay
