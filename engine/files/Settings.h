#pragma once

#include "engine/base/Json.h"

#include <string_view>

/// Small values that the program keeps on the device between runs, in "preferences.json" of the data folder.
namespace Settings {

/// Null when it was never set: `Settings::Get("Volume").Float(1)`.
Json Get(std::string_view key);
/// Null takes it away. Lasts beyond this run once Save was called.
void Set(std::string_view key, Json value);
bool Save();

} // namespace Settings
