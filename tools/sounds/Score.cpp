#include "tools/sounds/Score.h"

#include "engine/base/Texts.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <functional>
#include <map>
#include <optional>
#include <stdexcept>

namespace {

[[noreturn]] void Fail(const std::string &what) { throw std::runtime_error(what); }

float Number(std::string_view text) {
	auto number = ReadFloat(text);
	if (!number) Fail("'" + std::string(text) + "' is no number");
	return *number;
}

/// The half tone of a letter and its signs, "c#" or "bb"; takes them off the text. -1 when it does not begin so.
int TakeTone(std::string_view &text) {
	constexpr int Tones[] = {9, 11, 0, 2, 4, 5, 7}; // a to g
	if (text.empty()) return -1;
	char letter = char(text[0] | 32);
	if (letter < 'a' || letter > 'g') return -1;
	int tone = Tones[letter - 'a'];
	text.remove_prefix(1);
	for (; !text.empty() && (text[0] == '#' || text[0] == 'b'); text.remove_prefix(1)) tone += text[0] == '#' ? 1 : -1;
	return (tone + 12) % 12;
}

/// "c4", "f#3" or "440hz".
std::optional<float> ReadPitch(std::string_view text) {
	if (text.ends_with("hz")) return 69 + 12 * std::log2(Number(text.substr(0, text.size() - 2)) / 440);
	int tone = TakeTone(text);
	auto octave = ReadInt(text);
	if (tone < 0 || !octave) return {};
	return float(12 * (*octave + 1) + tone);
}
float Pitch(std::string_view text) {
	auto pitch = ReadPitch(text);
	if (!pitch) Fail("'" + std::string(text) + "' is no note");
	return *pitch;
}

/// "800", or "0:4000 0.3:200" spread over several words.
Curve ReadCurve(const std::vector<std::string> &words, size_t &at) {
	if (at >= words.size()) Fail("a number is missing");
	if (words[at].find(':') == std::string::npos) return Number(words[at++]);
	Curve curve;
	curve.points.clear();
	for (; at < words.size() && words[at].find(':') != std::string::npos; at++) {
		size_t colon = words[at].find(':');
		curve.points.push_back({Number(words[at].substr(0, colon)), Number(words[at].substr(colon + 1))});
	}
	return curve;
}

std::vector<std::string> Words(std::string_view text) {
	std::vector<std::string> words = Split(Replace(std::string(text), "\t", " "), " ");
	std::erase(words, "");
	return words;
}

Instrument ReadInstrument(std::string_view text) {
	using Source = Instrument::Source;
	static const std::map<std::string, Source> Sources = {{"sine", Source::Sine},   {"triangle", Source::Triangle},
	                                                      {"saw", Source::Saw},     {"square", Source::Square},
	                                                      {"noise", Source::Noise}, {"struck", Source::Struck}};
	Instrument made;
	for (const std::string &phrase : Split(text, ",")) {
		std::vector<std::string> words = Words(phrase);
		if (words.empty()) Fail("nothing stands between two commas");
		std::string word = words[0];
		size_t at = 1;
		auto number = [&] {
			if (at >= words.size()) Fail("'" + word + "' needs a number");
			return Number(words[at++]);
		};
		auto optional = [&](float otherwise) { return at < words.size() ? Number(words[at++]) : otherwise; };
		auto filter = [&](Instrument::Filter::Kind kind) {
			Curve frequency = ReadCurve(words, at);
			made.filters.push_back({kind, frequency, optional(0.7f)});
		};
		if (word[0] == '"') {
			made.source = Source::Recorded;
			made.recorded = Replace(std::string(Trim(phrase)), "\"", "");
			at = words.size();
		} else if (word == "drum") {
			made.source = Source::Recorded;
			made.note = float(made.drum = int(number()));
		} else if (auto source = Sources.find(word); source != Sources.end()) {
			made.source = source->second;
			while (made.source == Source::Struck && at < words.size()) made.partials.push_back(number());
		} else if (word == "note" && at < words.size())
			made.note = Pitch(words[at++]);
		else if (word == "root" && at < words.size())
			made.root = Pitch(words[at++]);
		else if (word == "bend")
			made.bend = ReadCurve(words, at);
		else if (word == "vibrato")
			made.vibratoRate = number(), made.vibratoCents = number();
		else if (word == "tremolo")
			made.tremoloRate = number(), made.tremolo = number() / 100;
		else if (word == "unison")
			made.unison = int(std::clamp(number(), 1.0f, 16.0f)), made.detune = number();
		else if (word == "wander")
			made.wander = number();
		else if (word == "fm")
			made.fmRatio = number(), made.fmDepth = number();
		else if (word == "attack")
			made.attack = number();
		else if (word == "decay")
			made.decay = number();
		else if (word == "sustain")
			made.sustain = number() / 100;
		else if (word == "release")
			made.release = number();
		else if (word == "shape")
			made.shape = ReadCurve(words, at);
		else if (word == "low")
			filter(Instrument::Filter::Kind::Low);
		else if (word == "high")
			filter(Instrument::Filter::Kind::High);
		else if (word == "band")
			filter(Instrument::Filter::Kind::Band);
		else if (word == "drift")
			made.driftRate = number(), made.drift = number();
		else if (word == "drive")
			made.drive = number();
		else if (word == "volume")
			made.volume = std::pow(10.0f, number() / 20);
		else if (word == "pan")
			made.pan = number() / 100;
		else if (word == "wide")
			made.wide = number() / 100;
		else if (word == "room")
			made.room = number() / 100;
		else if (word == "echo")
			made.echoSeconds = number(), made.echo = number() / 100;
		else if (word == "feel")
			made.feel = number() / 1000;
		else if (word == "strum")
			made.strum = number() / 1000;
		else
			Fail("unknown word '" + word + "'");
		if (at < words.size()) Fail("'" + words[at] + "' is too much for '" + word + "'");
	}
	return made;
}

/// What sounds together for a while. Its tones are counted as musicians do: 1 the root, 3 the third, 8 the octave.
class Chord {
public:
	explicit Chord(std::string_view text) {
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
		std::string_view rest = text.substr(0, text.find('/'));
		root = bass = TakeTone(rest);
		auto kind = std::find_if(std::begin(Kinds), std::end(Kinds), [&](const Kind &k) { return rest == k.name; });
		if (root < 0 || kind == std::end(Kinds)) Fail("unknown chord '" + std::string(text) + "'");
		steps = {0, 2, kind->third, 5, kind->fifth, 9, kind->seventh ? kind->seventh : 12};
		tones = {0, kind->third, kind->fifth};
		// A major seventh would rub against the root beside it.
		if (kind->seventh != 0 && kind->seventh != 11) tones.push_back(kind->seventh);
		if (kind->ninth) tones.push_back(kind->ninth);
		if (text.find('/') != text.npos) {
			std::string_view below = text.substr(text.find('/') + 1);
			bass = TakeTone(below);
			if (bass < 0) Fail("unknown chord '" + std::string(text) + "'");
		}
	}
	/// A tone, with the root no lower than `from`; 0 is the bass.
	float Tone(int number, float from) const {
		if (number == 0) return Above(bass, from);
		return Above(root, from) + float(steps[size_t((number - 1) % 7)] + (number - 1) / 7 * 12);
	}
	/// All its tones within one octave, so that one chord leads gently into the next.
	std::vector<float> All(float from) const {
		std::vector<float> all;
		for (int tone : tones) all.push_back(Above((root + tone) % 12, from));
		std::sort(all.begin(), all.end());
		all.erase(std::unique(all.begin(), all.end()), all.end());
		return all;
	}

private:
	static float Above(int tone, float from) { return from + float(((tone - int(from)) % 12 + 12) % 12); }
	int root, bass;
	std::vector<int> steps, tones;
};

/// One line of a section: who plays, and what stands in each bar.
struct Line {
	std::string player, text;
	int number; ///< in its file
};
struct Section {
	std::string name;
	std::vector<Line> lines;
};

class Reader {
public:
	Reader(const std::string &folder, const std::string &name) : folder(folder) { ReadFile(name, 0); }

	Score Make() {
		std::vector<std::string> order = play;
		if (order.empty())
			for (const Section &section : sections) order.push_back(section.name);
		double second = 0;
		for (const std::string &name : order) {
			auto section = std::find_if(sections.begin(), sections.end(), [&](auto &s) { return s.name == name; });
			if (section == sections.end()) Fail("there is no section [" + name + "] to play");
			second += Play(*section, second);
		}
		if (score.seconds == 0 && score.loop) score.seconds = second;
		for (auto &[name, player] : players) {
			// An instrument that has no line of its own sounds once.
			if (!player.named) player.part.notes.push_back({0, score.seconds, player.part.instrument.note + higher, 1});
			if (!player.part.notes.empty()) score.parts.push_back(player.part);
		}
		return score;
	}

private:
	struct Player {
		Score::Part part;
		bool named = false;
	};

	/// Adds the file and line to what goes wrong inside.
	static void At(const std::string &name, int line, const std::function<void()> &work) {
		try {
			work();
		} catch (const std::runtime_error &error) {
			Fail(name + ".txt, line " + AsText(line) + ": " + error.what());
		}
	}

	void ReadFile(const std::string &name, int depth) {
		std::ifstream file(folder + "/" + name + ".txt");
		if (!file || depth > 8) Fail("there is no sound " + name);
		file_ = name;
		std::string line;
		for (int number = 1; std::getline(file, line); number++)
			At(name, number, [&] { ReadLine(line, number, depth); });
	}

	void ReadLine(std::string line, int number, int depth) {
		std::string text(Trim(line.substr(0, line.find(" # "))));
		if (text.empty() || text[0] == '#') return;
		std::vector<std::string> words = Words(text);
		auto value = [&] { return words.size() > 1 ? Number(words[1]) : (Fail("a number is missing"), 0.0f); };
		size_t equals = text.find(" = "), colon = words[0].find(':');
		if (text[0] == '|') {
			if (sections.empty() || sections.back().lines.empty()) Fail("nobody plays this bar");
			sections.back().lines.back().text += text;
		} else if (text[0] == '[')
			sections.push_back({text.substr(1, text.find(']') - 1), {}});
		else if (equals != text.npos) {
			std::string name(Trim(text.substr(0, equals)));
			players[name].part.instrument = ReadInstrument(text.substr(equals + 3));
		} else if (colon != std::string::npos) {
			if (sections.empty()) sections.push_back({});
			std::string player = words[0].substr(0, colon);
			if (player != "chords" && !players.count(player)) Fail("there is no instrument '" + player + "'");
			if (player != "chords") players[player].named = true;
			sections.back().lines.push_back({player, text.substr(text.find(':') + 1), number});
		} else if (words[0] == "like" && words.size() > 1)
			ReadFile(words[1], depth + 1);
		else if (words[0] == "play")
			play.assign(words.begin() + 1, words.end());
		else if (words[0] == "loop")
			score.loop = true;
		else if (words[0] == "tempo")
			tempo = value();
		else if (words[0] == "beats")
			beats = value();
		else if (words[0] == "seconds")
			score.seconds = value();
		else if (words[0] == "loudness")
			score.loudness = value();
		else if (words[0] == "room")
			score.roomSeconds = value();
		else if (words[0] == "higher")
			higher = value();
		else
			Fail("unknown word '" + words[0] + "'");
	}

	static std::vector<std::string> Bars(const std::string &text) {
		std::vector<std::string> bars;
		for (const std::string &bar : Split(text, "|"))
			if (!Trim(bar).empty()) bars.push_back(std::string(Trim(bar)) == "%" && !bars.empty() ? bars.back() : bar);
		return bars;
	}

	/// Gives every line's notes to its player; returns how long the section lasts.
	double Play(const Section &section, double begin) {
		double bar = beats * 60 / tempo;
		size_t length = 0;
		std::vector<std::vector<Chord>> chords;
		for (const Line &line : section.lines) {
			if (line.text.find('|') == std::string::npos) continue;
			std::vector<std::string> bars = Bars(line.text);
			length = std::max(length, bars.size());
			if (line.player != "chords") continue;
			At(file_, line.number, [&] {
				for (const std::string &names : bars) {
					chords.emplace_back();
					for (const std::string &name : Words(names)) chords.back().emplace_back(name);
				}
			});
		}
		for (const Line &line : section.lines) {
			if (line.player == "chords") continue;
			At(file_, line.number, [&] {
				Score::Part &part = players[line.player].part;
				if (line.text.find('|') == std::string::npos) return PlayFreely(line.text, part, begin);
				std::vector<std::string> bars = Bars(line.text);
				if (bars.empty()) Fail("no bar");
				for (size_t i = 0; i < length; i++) {
					const auto *now = chords.empty() ? nullptr : &chords[i % chords.size()];
					PlayBar(bars[i % bars.size()], part, now, begin + double(i) * bar, bar);
				}
			});
		}
		return double(length) * bar;
	}

	/// The steps of a bar share its time equally; so do those in brackets the time of one step.
	void PlayBar(const std::string &text, Score::Part &part, const std::vector<Chord> *chords, double begin,
	             double length) {
		std::vector<std::string> steps = Words(Replace(Replace(text, "(", " ( "), ")", " ) "));
		size_t at = 0;
		PlaySteps(steps, at, part, chords, begin, length, begin, length);
		if (at < steps.size()) Fail("a bracket is closed that was never opened");
	}

	void PlaySteps(const std::vector<std::string> &steps, size_t &at, Score::Part &part,
	               const std::vector<Chord> *chords, double begin, double length, double bar, double barLength) {
		int count = 0, depth = 0;
		for (size_t i = at; i < steps.size() && depth >= 0; i++) {
			if (depth == 0 && steps[i] != ")") count++;
			depth += steps[i] == "(" ? 1 : steps[i] == ")" ? -1 : 0;
		}
		double step = length / std::max(1, count), now = begin;
		for (; at < steps.size() && steps[at] != ")"; now += step) {
			const std::string &word = steps[at++];
			if (word == "(") {
				PlaySteps(steps, at, part, chords, now, step, bar, barLength);
				if (at >= steps.size()) Fail("a bracket is not closed");
				at++;
			} else if (word == "_") {
				// Goes on from wherever the last notes stand, also across the bar.
				if (part.notes.empty()) continue;
				double last = part.notes.back().second;
				for (auto note = part.notes.rbegin(); note != part.notes.rend() && note->second > last - 0.15; ++note)
					note->length = now + step - note->second;
			} else if (word != ".") {
				const Chord *chord = nullptr;
				if (chords && !chords->empty()) {
					double place = (now - bar) / barLength + 1e-6;
					chord = &(*chords)[std::min(chords->size() - 1, size_t(place * double(chords->size())))];
				}
				PlayWord(word, part, chord, now, step, now - bar < 1e-6);
			}
		}
	}

	void PlayWord(std::string word, Score::Part &part, const Chord *chord, double second, double length, bool first) {
		const Instrument &with = part.instrument;
		float strength = first ? 0.84f : 0.76f;
		bool sounds = true;
		for (; !word.empty() && std::string_view("!'?").find(word.back()) != std::string_view::npos; word.pop_back()) {
			if (word.back() == '!') strength = 1;
			if (word.back() == '\'') strength *= 0.6f;
			if (word.back() == '?') sounds = Chance() < 0.5f;
		}
		std::vector<float> pitches;
		for (const std::string &tone : Split(word, "+")) {
			if (tone == "x")
				pitches.push_back(with.note);
			else if (auto number = ReadInt(tone)) {
				if (!chord || *number < 0) Fail("'" + tone + "' needs a chord");
				pitches.push_back(chord->Tone(*number, with.root));
			} else if (tone == "chord") {
				if (!chord) Fail("there are no chords here");
				for (float pitch : chord->All(with.root)) pitches.push_back(pitch);
			} else
				pitches.push_back(Pitch(tone));
		}
		if (!sounds) return;
		double late = (Chance() - 0.5) * 2 * with.feel;
		for (size_t i = 0; i < pitches.size(); i++) {
			double start = std::max(0.0, second + late + double(i) * with.strum);
			part.notes.push_back({start, length, pitches[i] + higher, strength * (0.93f + 0.14f * Chance())});
		}
	}

	/// "all", "40 a second c6..c7", or seconds and notes in turn: "0 c4, 0.2 e4".
	void PlayFreely(const std::string &text, Score::Part &part, double begin) {
		std::vector<std::string> words = Words(text);
		if (words.size() == 1 && words[0] == "all") {
			part.notes.push_back({begin, score.seconds, part.instrument.note + higher, 1});
		} else if (words.size() >= 3 && words[1] == "a" && words[2] == "second") {
			float low = part.instrument.note, high = low;
			if (words.size() > 3) {
				size_t dots = words[3].find("..");
				low = Pitch(words[3].substr(0, dots));
				high = dots == std::string::npos ? low : Pitch(words[3].substr(dots + 2));
			}
			int count = int(Number(words[0]) * score.seconds);
			for (int i = 0; i < count; i++) {
				double second = (i + Chance()) * score.seconds / count;
				float strength = 0.25f + 0.75f * Chance() * Chance();
				part.notes.push_back({begin + second, 0.05, low + (high - low) * Chance() + higher, strength});
			}
		} else {
			for (const std::string &note : Split(text, ",")) {
				std::vector<std::string> parts = Words(note);
				if (parts.size() < 1 || parts.size() > 3) Fail("'" + note + "' is no second with its note");
				std::string second = parts[0], pitch = parts.size() > 1 ? parts[1] : "x";
				float strength = 0.8f;
				for (std::string *word : {&second, &pitch}) {
					if (word->ends_with('!')) strength = 1, word->pop_back();
					if (word->ends_with('\'')) strength = 0.5f, word->pop_back();
				}
				double length = parts.size() > 2 ? Number(parts[2]) : 0.05;
				part.notes.push_back({begin + Number(second), length,
				                      (pitch == "x" ? part.instrument.note : Pitch(pitch)) + higher, strength});
			}
		}
	}

	float Chance() { return float(random() >> 8) / float(1 << 24); }

	const std::string folder;
	std::string file_;
	Score score;
	std::map<std::string, Player> players;
	std::vector<Section> sections;
	std::vector<std::string> play;
	float tempo = 90, beats = 4, higher = 0;
	std::mt19937 random{1};
};

} // namespace

float Curve::At(float second) const {
	size_t next = 0;
	while (next < points.size() && points[next].second <= second) next++;
	if (next == 0) return points.front().value;
	if (next == points.size()) return points.back().value;
	const Point &a = points[next - 1], &b = points[next];
	return a.value + (b.value - a.value) * (second - a.second) / (b.second - a.second);
}

Score Score::Read(const std::string &folder, const std::string &name) { return Reader(folder, name).Make(); }
