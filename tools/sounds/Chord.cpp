/*
 * Reads a chord's name into half tones above its root and places them at the height a caller asks
 * for. The constructor fills two lists: steps answers Tone, which counts like a scale, and tones
 * answers All, which gives what sounds together.
 */
#include "tools/sounds/Chord.h"

#include "tools/sounds/Words.h"

#include <algorithm>

Chord::Chord(std::string_view name) {
	struct Kind {
		const char *name;
		int third, fifth, seventh, ninth;
	};
	// A seventh or ninth of 0 is not part of the chord.
	static constexpr Kind Kinds[] = {
	    {"", 4, 7, 0, 0},       {"m", 3, 7, 0, 0},      {"7", 4, 7, 10, 0},    {"maj7", 4, 7, 11, 0},
	    {"m7", 3, 7, 10, 0},    {"6", 4, 7, 9, 0},      {"m6", 3, 7, 9, 0},    {"sus2", 2, 7, 0, 0},
	    {"sus4", 5, 7, 0, 0},   {"7sus4", 5, 7, 10, 0}, {"add9", 4, 7, 0, 14}, {"madd9", 3, 7, 0, 14},
	    {"maj9", 4, 7, 11, 14}, {"9", 4, 7, 10, 14},    {"m9", 3, 7, 10, 14},  {"dim", 3, 6, 0, 0},
	    {"m7b5", 3, 6, 10, 0},  {"aug", 4, 8, 0, 0},    {"5", 7, 7, 0, 0}};
	std::string_view rest = name.substr(0, name.find('/'));
	// TakeTone has to cut the tone off the front of rest, as what remains is looked up as the
	// kind.
	root = bass = TakeTone(rest);
	auto kind = std::find_if(std::begin(Kinds), std::end(Kinds), [&](const Kind &k) { return rest == k.name; });
	if (root < 0 || kind == std::end(Kinds)) Fail("unknown chord '" + std::string(name) + "'");
	// "m7" gives 0 2 3 5 7 9 10. Without a seventh, tone 7 is the octave.
	steps = {0, 2, kind->third, 5, kind->fifth, 9, kind->seventh ? kind->seventh : 12};
	tones = {0, kind->third, kind->fifth};
	// A major seventh would rub against the root beside it.
	if (kind->seventh != 0 && kind->seventh != 11) tones.push_back(kind->seventh);
	// Tone still gives a major seventh, which is missing only from All.
	if (kind->ninth) tones.push_back(kind->ninth);
	if (name.find('/') != name.npos) {
		std::string_view below = name.substr(name.find('/') + 1);
		bass = TakeTone(below);
		if (bass < 0) Fail("unknown chord '" + std::string(name) + "'");
	}
}

/// The lowest such half tone that is not below `from`.
static float Above(int tone, float from) { return from + float(((tone - int(from)) % 12 + 12) % 12); }

float Chord::Tone(int number, float from) const {
	if (number == 0) return Above(bass, from);
	// Tone 10 is the third an octave up: 9 % 7 finds step 2, and 9 / 7 adds 12. Numbers must not
	// be negative.
	return Above(root, from) + float(steps[size_t((number - 1) % 7)] + (number - 1) / 7 * 12);
}

std::vector<float> Chord::All(float from) const {
	std::vector<float> all;
	// Each tone is lifted by itself: C major from 40 becomes 48, 40 and 43, hence the sorting.
	for (int tone : tones) all.push_back(Above((root + tone) % 12, from));
	std::sort(all.begin(), all.end());
	// In a "5" chord third and fifth are the same tone, which is kept once.
	all.erase(std::unique(all.begin(), all.end()), all.end());
	return all;
}
