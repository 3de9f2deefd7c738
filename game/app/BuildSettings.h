#pragma once

#include "engine/base/Json.h"

#include <string>
#include <string_view>

/// What differs from one build to another: keys, addresses, licence values. They stand in content/settings.json, with
/// values for development. Safe from any thread.
class BuildSettings {
public:
	/// "" for one that is not there, which is reported once.
	static std::string Get(std::string_view name);
	/// For this run only: tests try other values.
	static void Set(std::string_view name, Json value);
};
