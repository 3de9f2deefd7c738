/*
 * Looks for listed words in a text and masks them.
 */
#include "game/net/SensitiveWords.h"

#include "engine/base/Texts.h"

#include <algorithm>

Global<std::vector<std::string>> SensitiveWords::SentiWords;

static bool Holds(std::string_view text, const std::string &word) {
	// An empty word would be found in any text and make every name a bad one.
	return !word.empty() && text.find(word) != text.npos;
}

bool SensitiveWords::IsHaveSentiWords(std::string_view Words) {
	return std::ranges::any_of(*SentiWords, [Words](const std::string &word) { return Holds(Words, word); });
}

std::string SensitiveWords::BlockSensitiveWords(std::string str) {
	constexpr size_t LongestMask = 3;
	// Each word meets the text as earlier ones left it: with "ab" listed before "abc", the text
	// "abc" ends as "**c".
	for (const std::string &word : *SentiWords)
		if (Holds(str, word))
			str = Replace(std::move(str), word, std::string(std::min(Length(word), LongestMask), '*'));
	return str;
}
