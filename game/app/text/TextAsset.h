#pragma once

#include <string>
#include <string_view>

/// The long texts that the game comes with, from content/texts.
class TextAsset {
public:
	/// The text "Commom_" in the player's language; the simplified Chinese one where that is missing.
	static std::string Load(std::string_view name);
};
