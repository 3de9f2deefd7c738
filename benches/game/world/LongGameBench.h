#pragma once

#include <string_view>

/// With one of these options and the name of a game, the program opens every screen of that game once and prints the
/// figures: of the work alone, or with drawing.
constexpr std::string_view MeasureTourOption = "--measure-tour", MeasureDrawnTourOption = "--measure-drawn-tour";
int MeasureTour(std::string_view name, bool draws);
