#pragma once

#include "game/ui/ListenMouseClick.h"
#include "game/world/clock/TimeSchedule.h"

/// When the maps take taps.
namespace MapTaps {

inline bool IsPaused() { return TimeSchedule::Me && TimeSchedule::Me->IsTimeOut; }
/// Not while the world stands still, and only what the tutorial lets through. Ask once for each tap.
inline bool IsAllowed() { return !IsPaused() && ListenMouseClick::GetButtonIsCanClick(); }

} // namespace MapTaps
