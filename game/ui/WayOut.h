#pragma once

/// What the back key does on a screen: the same as a tap on the topmost screen's own way out.
namespace WayOut {

/// Taps the close button of the topmost thing that is open, or else its "no". What lies below a screen that cannot be
/// left just now stays as it is. False where nothing is open but the place where the player is, and before a game is
/// entered also on a screen without a way out.
bool Take();

} // namespace WayOut
