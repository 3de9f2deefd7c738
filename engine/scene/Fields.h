#pragma once

#include "engine/base/Geometry.h"

#include <string>
#include <string_view>
#include <vector>

/// How the values of FIELDS are read from a layout. False, and nothing changed, when the text does not fit.
/// A type without such a function is taken over by clones but cannot be set in a layout.
bool FromText(std::string_view text, bool &value);        ///< true, false, 1, 0
bool FromText(std::string_view text, int &value);
bool FromText(std::string_view text, float &value);
bool FromText(std::string_view text, std::string &value); ///< "\n" is a line break
bool FromText(std::string_view text, Vec2 &value);        ///< "3 4.5"; one number stands for both
bool FromText(std::string_view text, Color &value);       ///< "#RRGGBB" or "#RRGGBBAA"
bool FromText(std::string_view text, std::vector<float> &value);
bool FromText(std::string_view text, std::vector<std::string> &value); ///< "one|two"

template<class T>
bool SetField(T &component, std::string_view field, std::string_view text) {
	bool set = false;
	component.VisitFields([&](std::string_view name, auto &value) {
		if constexpr (requires { FromText(text, value); })
			if (name == field) set = FromText(text, value);
	});
	return set;
}
