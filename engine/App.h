#pragma once

#include "engine/base/Signal.h"

#include <string_view>

/// The running program as the system sees it.
namespace App {

/// Asks the program to end. The frame is finished first; then `quitting` tells everybody who has something to save.
void Quit();
bool Ending();
/// Tells `quitting`, once. Called by the main loop.
void TellQuitting();

/// One frame, shown at the window if there is one.
void Frame(float seconds);

void SetFrameRate(int framesPerSecond);
int FrameRate();

/// Shows a page in the system's browser. Only web addresses are opened; without a window they are only logged.
void OpenUrl(std::string_view address);

/// The window went to the background (true) or came back (false).
Signal<bool> &Paused();
Signal<> &Quitting();

} // namespace App
