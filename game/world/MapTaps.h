#pragma once

#include "game/ui/ListenMouseClick.h"
#include "game/ui/Screen.h"

/// When the maps take taps.
namespace MapTaps {

/// Not while the world stands still, and only what the tutorial lets through. Ask once for each tap.
inline bool IsAllowed() { return !Screen::WorldStands() && ListenMouseClick::GetButtonIsCanClick(); }

} // namespace MapTaps
