#pragma once

#include <string_view>

/// With this option and the name of a game, the program opens every screen of that game once and prints the figures.
constexpr std::string_view MeasureTourOption = "--measure-tour";
int MeasureTour(std::string_view name);
