#pragma once

#include <cstdint>

/// The engine's time. It moves once a frame, by what the frame is given: the length of the last frame at the
/// window, a made-up step without one.
namespace Clock {

double Game(); ///< scaled seconds since the start; stands still at scale 0
double Real(); ///< seconds since the start
float Step();  ///< scaled length of this frame
float RealStep();
constexpr float FixedStep = 0.02f; ///< seconds of game time between two fixed steps
int64_t Frame();                   ///< number of this frame

float Scale(); ///< 0 while somebody holds game time (Hold.h), else 1

/// Seconds since 1970 in UTC on the device's clock. Without a window it starts at a fixed date and follows Real.
double Date();
void SetDate(double secondsSince1970);
/// The same as the device's local clock shows it, counted without a zone. Without a window always 8 hours ahead.
double LocalDate();

/// So many real seconds went by between two frames, as when the program was put aside.
void Skip(double seconds);

/// Called by the engine at the begin of each frame.
void Advance(float seconds);

} // namespace Clock
