/*
 * Turns the words of a sound's text into numbers and half tones; whatever cannot be read ends in
 * Fail, which throws, except that TakeTone answers -1.
 */
#include "tools/sounds/Words.h"

#include "engine/base/Texts.h"

#include <cmath>
#include <stdexcept>

void Fail(const std::string &what) { throw std::runtime_error(what); }

std::vector<std::string> Words(std::string_view text) {
	std::vector<std::string> words = Split(Replace(std::string(text), "\t", " "), " ");
	std::erase(words, "");
	return words;
}

float Number(std::string_view text) {
	auto number = ReadFloat(text);
	if (!number) Fail("'" + std::string(text) + "' is no number");
	return *number;
}

int TakeTone(std::string_view &text) {
	constexpr int Tones[] = {9, 11, 0, 2, 4, 5, 7}; // a to g
	if (text.empty()) return -1;
	// Setting this bit turns a capital into its small letter.
	char letter = char(text[0] | 32);
	if (letter < 'a' || letter > 'g') return -1;
	int tone = Tones[letter - 'a'];
	text.remove_prefix(1);
	for (; !text.empty() && (text[0] == '#' || text[0] == 'b'); text.remove_prefix(1)) tone += text[0] == '#' ? 1 : -1;
	// Keeps flats below c in range: "cb" gives -1, so 11.
	return (tone + 12) % 12;
}

float Pitch(std::string_view text) {
	if (text.ends_with("hz")) return 69 + 12 * std::log2(Number(text.substr(0, text.size() - 2)) / 440);
	std::string_view rest = text;
	int tone = TakeTone(rest);
	auto octave = ReadInt(rest);
	if (tone < 0 || !octave) Fail("'" + std::string(text) + "' is no note");
	// For "f#3" the tone is 6, so 12 * (3 + 1) + 6 = 54.
	return float(12 * (*octave + 1) + tone);
}
