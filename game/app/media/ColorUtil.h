#pragma once

#include <string>
#include <string_view>

class ColorUtil {
public:
	/// The dark red of warnings and of conditions that are not met.
	static constexpr std::string_view HDRed = "#AB0E0E";
	static std::string GetHDRedString(std::string_view str) {
		return "<color=" + std::string(HDRed) + ">" + std::string(str) + "</color>";
	}
};

/// A text in the red of what is missing or not met.
inline std::string InRed(std::string_view text) { return "<color=#ab0e0e>" + std::string(text) + "</color>"; }
