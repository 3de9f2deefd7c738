#pragma once

#include "game/ui/GameLink.h"
#include "game/ui/ListenMouseClick.h"

/// When the maps take taps.
namespace MapTaps {

/// Not while the world stands still, and only what the tutorial lets through. Ask once for each tap.
inline bool IsAllowed() { return !GameLink::WorldIsStopped() && ListenMouseClick::GetButtonIsCanClick(); }

} // namespace MapTaps
