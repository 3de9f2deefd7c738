/*
 * Turns the text of an instrument into an Instrument and evaluates the curves in it. Read splits
 * the text at commas and gives each phrase to ReadPhrase, where the first word picks a table or a
 * branch and the position "at" moves over the words that follow. Phrases work on one Instrument in
 * the order they stand, so a later one overrides an earlier one, while filters and partials pile
 * up. The code after each Fail counts on it not returning.
 */
#include "tools/sounds/Instrument.h"

#include "engine/base/Texts.h"
#include "tools/sounds/Words.h"

#include <algorithm>
#include <cmath>
#include <map>

using Source = Instrument::Source;
using Filter = Instrument::Filter;

// Recorded has no word here: ReadPhrase sets it for a quoted name or for "drum".
static const std::map<std::string, Source> Sources = {{"sine", Source::Sine},   {"triangle", Source::Triangle},
                                                      {"saw", Source::Saw},     {"square", Source::Square},
                                                      {"noise", Source::Noise}, {"struck", Source::Struck}};
static const std::map<std::string, Filter::Kind> Filters = {
    {"low", Filter::Kind::Low}, {"high", Filter::Kind::High}, {"band", Filter::Kind::Band}};

/// Words with plain numbers: where each goes, and what makes the unit of the text ours.
struct Setting {
	float Instrument::*to;
	float unit = 1;
};
// A word demands as many numbers as it has entries, in this order: "tremolo 5 30" sets tremoloRate
// to 5 and tremolo to 30 * 0.01 = 0.3.
static const std::map<std::string, std::vector<Setting>> Settings = {
    {"vibrato", {{&Instrument::vibratoRate}, {&Instrument::vibratoCents}}},
    {"tremolo", {{&Instrument::tremoloRate}, {&Instrument::tremolo, 0.01f}}},
    {"unison", {{&Instrument::unison}, {&Instrument::detune}}},
    {"wander", {{&Instrument::wander}}},
    {"fm", {{&Instrument::fmRatio}, {&Instrument::fmDepth}}},
    {"attack", {{&Instrument::attack}}},
    {"decay", {{&Instrument::decay}}},
    {"sustain", {{&Instrument::sustain, 0.01f}}},
    {"release", {{&Instrument::release}}},
    {"drift", {{&Instrument::driftRate}, {&Instrument::drift}}},
    {"drive", {{&Instrument::drive}}},
    {"pan", {{&Instrument::pan, 0.01f}}},
    {"wide", {{&Instrument::wide, 0.01f}}},
    {"room", {{&Instrument::room, 0.01f}}},
    {"echo", {{&Instrument::echoSeconds}, {&Instrument::echo, 0.01f}}},
    {"feel", {{&Instrument::feel, 0.001f}}},
    {"strum", {{&Instrument::strum, 0.001f}}}};

/// "800", or "0:4000 0.3:200" spread over several words.
static Curve ReadCurve(const std::vector<std::string> &words, size_t &at) {
	if (at >= words.size()) Fail("a number is missing");
	// The number becomes a Curve with a single point, which At holds for all seconds.
	if (words[at].find(':') == std::string::npos) return Number(words[at++]);
	Curve curve;
	// A new Curve already has a point at second 0, which would otherwise stand before those of the
	// text.
	curve.points.clear();
	// Stops at the first word without a colon and leaves it to the caller. Points stay in the
	// order of the text, and Curve::At needs their seconds to rise.
	for (; at < words.size() && words[at].find(':') != std::string::npos; at++) {
		size_t colon = words[at].find(':');
		curve.points.push_back({Number(words[at].substr(0, colon)), Number(words[at].substr(colon + 1))});
	}
	return curve;
}

static void ReadPhrase(const std::string &phrase, Instrument &made) {
	std::vector<std::string> words = Words(phrase);
	if (words.empty()) Fail("nothing stands between two commas");
	const std::string &word = words[0];
	size_t at = 1;
	auto next = [&]() -> const std::string & {
		if (at >= words.size()) Fail("'" + word + "' needs more");
		return words[at++];
	};
	if (word[0] == '"') {
		made.source = Source::Recorded;
		// Taken from the whole phrase, as a name may hold blanks; the words then count as used up.
		made.recorded = Replace(std::string(Trim(phrase)), "\"", "");
		at = words.size();
	} else if (auto source = Sources.find(word); source != Sources.end()) {
		made.source = source->second;
		while (made.source == Source::Struck && at < words.size()) made.partials.push_back(Number(next()));
	} else if (auto filter = Filters.find(word); filter != Filters.end()) {
		// The curve moves "at" on, so it has to be read before the optional q: "low 800 2" gives q
		// 2, "low 800" gives 0.7.
		Curve frequency = ReadCurve(words, at);
		made.filters.push_back({filter->second, frequency, at < words.size() ? Number(next()) : 0.7f});
	} else if (auto setting = Settings.find(word); setting != Settings.end()) {
		for (auto [to, unit] : setting->second) made.*to = Number(next()) * unit;
	} else if (word == "drum") {
		made.source = Source::Recorded;
		// The key is the note as well, so that "x" in a bar strikes this drum.
		made.note = float(made.drum = int(Number(next())));
	} else if (word == "note") {
		made.note = Pitch(next());
	} else if (word == "root") {
		made.root = Pitch(next());
	} else if (word == "bend") {
		made.bend = ReadCurve(words, at);
	} else if (word == "shape") {
		made.shape = ReadCurve(words, at);
	} else if (word == "volume") {
		// From dB to a factor: -6 becomes about 0.5.
		made.volume = std::pow(10.0f, Number(next()) / 20);
	} else {
		Fail("unknown word '" + word + "'");
	}
	if (at < words.size()) Fail("'" + words[at] + "' is too much for '" + word + "'");
}

Instrument Instrument::Read(std::string_view text) {
	Instrument made;
	for (const std::string &phrase : Split(text, ",")) ReadPhrase(phrase, made);
	// A whole number of voices, 2.7 becoming 2. At least one, since PlayPart divides by its root.
	made.unison = std::clamp(std::floor(made.unison), 1.0f, 16.0f);
	return made;
}

// Finds the first point after the second and draws the line to it from the one before; outside the
// points the nearest value holds. With 0:4000 and 0.3:200, second 0.15 gives 4000 - 3800 * 0.5 =
// 2100. There must be at least one point.
float Curve::At(float second) const {
	size_t next = 0;
	while (next < points.size() && points[next].second <= second) next++;
	if (next == 0) return points.front().value;
	if (next == points.size()) return points.back().value;
	const Point &a = points[next - 1], &b = points[next];
	return a.value + (b.value - a.value) * (second - a.second) / (b.second - a.second);
}
