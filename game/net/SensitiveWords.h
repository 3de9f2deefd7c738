#pragma once

#include "engine/base/Global.h"

#include <string>
#include <string_view>
#include <vector>

/// Masks words that do not belong into names. Letters of another case are other letters.
class SensitiveWords {
public:
	static Global<std::vector<std::string>> SentiWords;

	static void SetSentiWords(std::vector<std::string> Words) { SentiWords = std::move(Words); }
	static bool IsHaveSentiWords(std::string_view Words);
	/// An asterisk for each character of a word, three at the most.
	static std::string BlockSensitiveWords(std::string str);
};
