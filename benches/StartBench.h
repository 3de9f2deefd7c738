#pragma once

#include <string_view>

/// The program's start can be measured only once in a process, so the benchmark starts others with this option. They
/// print their times.
constexpr std::string_view MeasureStartOption = "--measure-start";
int MeasureStart();
