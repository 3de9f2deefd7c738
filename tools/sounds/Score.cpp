/*
 * Reads the text file of a sound and makes a Score of it. The constructor of Reader gathers
 * players, sections and settings, also from files named by "like"; Make plays the sections only
 * after that, so a tempo holds for the whole piece wherever its line stands. Lines with bars go
 * through PlayBar, PlaySteps and PlayWord, others through PlayFreely, and both add notes to the
 * part of their player. The random numbers come from one generator with a fixed start, so the
 * order of the calls decides what each note gets.
 */
#include "tools/sounds/Score.h"

#include "engine/base/Texts.h"
#include "tools/sounds/Chord.h"
#include "tools/sounds/Words.h"

#include <algorithm>
#include <fstream>
#include <functional>
#include <map>
#include <random>
#include <stdexcept>

namespace {

/// One line of a section: who plays, what stands in its bars, and where to find it when something is wrong there.
struct Line {
	std::string player, text, file;
	int number;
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
		// Without a "play" line each section is played once, as they stand.
		if (order.empty())
			for (const Section &section : sections) order.push_back(section.name);
		double second = 0;
		for (const std::string &name : order) {
			// A name may come up several times in the order, and its section is then played again
			// at a later second.
			auto section = std::find_if(sections.begin(), sections.end(), [&](auto &s) { return s.name == name; });
			if (section == sections.end()) Fail("there is no section [" + name + "] to play");
			second += Play(*section, second);
		}
		// A length given by "seconds" wins over the sum of the sections.
		if (score.seconds == 0 && score.loop) score.seconds = second;
		// The map hands out players sorted by name, which also fixes the order of the parts in the
		// score.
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
	static void At(const std::string &file, int line, const std::function<void()> &work) {
		try {
			work();
		} catch (const std::runtime_error &error) {
			// An error in a file taken in by "like" passes through here once per file, so the
			// message leads from the outer file to the inner one.
			Fail(file + ".txt, line " + AsText(line) + ": " + error.what());
		}
	}

	void ReadFile(const std::string &name, int depth) {
		std::ifstream file(folder + "/" + name + ".txt");
		// The depth stops files that name each other in a circle.
		if (!file || depth > 8) Fail("there is no sound " + name);
		std::string line;
		for (int number = 1; std::getline(file, line); number++)
			At(name, number, [&] { ReadLine(line, name, number, depth); });
	}

	void ReadLine(const std::string &line, const std::string &file, int number, int depth) {
		// Needs a blank on both sides, so the # of a note such as f# does not start a comment.
		std::string text(Trim(line.substr(0, line.find(" # "))));
		if (text.empty() || text[0] == '#') return;
		std::vector<std::string> words = Words(text);
		auto value = [&] { return words.size() > 1 ? Number(words[1]) : (Fail("a number is missing"), 0.0f); };
		size_t equals = text.find(" = "), colon = words[0].find(':');
		if (text[0] == '|') {
			// Bars that go on in a new line are added to the last player's text; the empty bar
			// that arises where they meet is dropped by Bars.
			if (sections.empty() || sections.back().lines.empty()) Fail("nobody plays this bar");
			sections.back().lines.back().text += text;
		} else if (text[0] == '[')
			sections.push_back({text.substr(1, text.find(']') - 1), {}});
		else if (equals != text.npos) {
			std::string name(Trim(text.substr(0, equals)));
			// Replaces the whole instrument, so a line after "like" can give a name from that file
			// another sound.
			players[name].part.instrument = Instrument::Read(text.substr(equals + 3));
		} else if (colon != std::string::npos) {
			// Lines before the first heading get a section without a name.
			if (sections.empty()) sections.push_back({});
			std::string player = words[0].substr(0, colon);
			// The instrument has to be defined further up; "chords" is no player but a line for
			// the others to lean on.
			if (player != "chords" && !players.count(player)) Fail("there is no instrument '" + player + "'");
			if (player != "chords") players[player].named = true;
			sections.back().lines.push_back({player, text.substr(text.find(':') + 1), file, number});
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

	// Leaves out empty bars and writes out repeats: "| a | % | b |" gives a, a, b.
	static std::vector<std::string> Bars(const std::string &text) {
		std::vector<std::string> bars;
		for (const std::string &bar : Split(text, "|"))
			if (!Trim(bar).empty()) bars.push_back(std::string(Trim(bar)) == "%" && !bars.empty() ? bars.back() : bar);
		return bars;
	}

	/// Gives every line's notes to its player; returns how long the section lasts.
	double Play(const Section &section, double begin) {
		// Four beats at tempo 90 make 4 * 60 / 90 = 2.67 seconds.
		double bar = beats * 60 / tempo;
		size_t length = 0;
		std::vector<std::vector<Chord>> chords;
		// A round of its own before any note is played, since the chords may stand below the
		// players who need them and the longest line sets the length.
		for (const Line &line : section.lines) {
			if (line.text.find('|') == std::string::npos) continue;
			std::vector<std::string> bars = Bars(line.text);
			length = std::max(length, bars.size());
			if (line.player != "chords") continue;
			At(line.file, line.number, [&] {
				for (const std::string &names : bars) {
					chords.emplace_back();
					for (const std::string &name : Words(names)) chords.back().emplace_back(name);
				}
			});
		}
		for (const Line &line : section.lines) {
			if (line.player == "chords") continue;
			At(line.file, line.number, [&] {
				Score::Part &part = players[line.player].part;
				if (line.text.find('|') == std::string::npos) return PlayFreely(line.text, part, begin);
				std::vector<std::string> bars = Bars(line.text);
				if (bars.empty()) Fail("no bar");
				for (size_t i = 0; i < length; i++) {
					// Shorter lines and chords start over: two bars in a section of eight are
					// played four times.
					const auto *now = chords.empty() ? nullptr : &chords[i % chords.size()];
					PlayBar(bars[i % bars.size()], {part, now, begin + double(i) * bar, bar});
				}
			});
		}
		// Lines without bars do not count, so a section of nothing else takes no time and the next
		// one begins together with it.
		return double(length) * bar;
	}

	/// Where and when steps are being played.
	struct Bar {
		Score::Part &part;
		const std::vector<Chord> *chords; ///< they share the bar equally; null for none
		double begin, length;

		const Chord *ChordAt(double second) const {
			if (!chords || chords->empty()) return nullptr;
			// The tiny addition keeps a step that begins right at a change of chords from falling
			// to the chord before by rounding.
			double place = (second - begin) / length + 1e-6;
			return &(*chords)[std::min(chords->size() - 1, size_t(place * double(chords->size())))];
		}
	};

	void PlayBar(const std::string &text, const Bar &bar) {
		// Blanks around brackets make them words of their own, so "(c4" becomes "(" and "c4".
		std::vector<std::string> steps = Words(Replace(Replace(text, "(", " ( "), ")", " ) "));
		size_t at = 0;
		PlaySteps(steps, at, bar, bar.begin, bar.length);
		if (at < steps.size()) Fail("a bracket is closed that was never opened");
	}

	/// Steps share their time equally; so do those in brackets the time of one step.
	void PlaySteps(const std::vector<std::string> &steps, size_t &at, const Bar &bar, double begin, double length) {
		// Looks ahead to count the steps at this level, a bracket being one: "x (x x) ." has
		// three, so in 2.4 seconds each takes 0.8 and those inside 0.4.
		int count = 0, depth = 0;
		for (size_t i = at; i < steps.size() && depth >= 0; i++) {
			if (depth == 0 && steps[i] != ")") count++;
			depth += steps[i] == "(" ? 1 : steps[i] == ")" ? -1 : 0;
		}
		double step = length / std::max(1, count), now = begin;
		for (; at < steps.size() && steps[at] != ")"; now += step) {
			const std::string &word = steps[at++];
			if (word == "(") {
				// The inner call moves the same "at" and stops on its closing bracket, which is
				// skipped here.
				PlaySteps(steps, at, bar, now, step);
				if (at >= steps.size()) Fail("a bracket is not closed");
				at++;
			} else if (word == "_") {
				GoOn(bar.part.notes, now + step);
			} else if (word != ".") {
				PlayWord(word, bar, now, step);
			}
		}
	}

	/// Lets the last notes, however they were strummed, last until then.
	static void GoOn(std::vector<Note> &notes, double until) {
		// Notes that began less than 0.15 seconds before the last one count as its chord. They may
		// come from an earlier bar, so a note can be held across bars.
		double last = notes.empty() ? 0 : notes.back().second;
		for (auto note = notes.rbegin(); note != notes.rend() && note->second > last - 0.15; ++note)
			note->length = until - note->second;
	}

	void PlayWord(std::string word, const Bar &bar, double second, double length) {
		const Instrument &with = bar.part.instrument;
		const Chord *chord = bar.ChordAt(second);
		// The first step of a bar is a little stronger than the rest.
		float strength = second - bar.begin < 1e-6 ? 0.84f : 0.76f;
		bool sounds = true;
		// Marks are taken from the end backwards: in "x'!" the ! sets 1 and the ' then makes it
		// 0.6, while in "x!'" the ! has the last word.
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
				// A number picks a tone of the chord that sounds at this moment, so it needs one.
				if (!chord || *number < 0) Fail("'" + tone + "' needs a chord");
				pitches.push_back(chord->Tone(*number, with.root));
			} else if (tone == "chord") {
				if (!chord) Fail("there are no chords here");
				for (float pitch : chord->All(with.root)) pitches.push_back(pitch);
			} else
				pitches.push_back(Pitch(tone));
		}
		// Only now, so that a wrong tone is reported even when chance leaves the note out.
		if (!sounds) return;
		// One shift for the whole chord, up to "feel" seconds early or late; strum then spaces its
		// tones.
		double late = (Chance() - 0.5) * 2 * with.feel;
		for (size_t i = 0; i < pitches.size(); i++) {
			// A note at the very beginning must not start early, since Render turns the second
			// into an index.
			double start = std::max(0.0, second + late + double(i) * with.strum);
			bar.part.notes.push_back({start, length, pitches[i] + higher, strength * (0.93f + 0.14f * Chance())});
		}
	}

	/// "all", "40 a second c6..c7", or seconds and notes in turn: "0 c4, 0.2 e4".
	void PlayFreely(const std::string &text, Score::Part &part, double begin) {
		std::vector<std::string> words = Words(text);
		if (words.size() == 1 && words[0] == "all") {
			// Needs a "seconds" line, as Make fills in the length of a loop after the sections are
			// played; the same goes for the count below.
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
				// One note at a random place in each equal slice: 40 a second for 2 seconds gives
				// 80 slices. This is uneven, but without long gaps or heaps.
				double second = (i + Chance()) * score.seconds / count;
				// The product of two chances is mostly small, so weak notes outnumber strong ones.
				float strength = 0.25f + 0.75f * Chance() * Chance();
				part.notes.push_back({begin + second, 0.05, low + (high - low) * Chance() + higher, strength});
			}
		} else {
			for (const std::string &note : Split(text, ",")) {
				std::vector<std::string> parts = Words(note);
				if (parts.size() < 1 || parts.size() > 3) Fail("'" + note + "' is no second with its note");
				// Just a second is enough: the pitch is then the instrument's own and the length
				// 0.05.
				std::string second = parts[0], pitch = parts.size() > 1 ? parts[1] : "x";
				float strength = 0.8f;
				// The marks may stand behind the second or the pitch: "0.2!" and "0.2 e4!" both
				// set full strength.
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

	// Keeps 24 bits, as many as a float holds exactly, so the result cannot be rounded up to 1.
	float Chance() { return float(random() >> 8) / float(1 << 24); }

	const std::string folder;
	Score score;
	std::map<std::string, Player> players;
	std::vector<Section> sections;
	std::vector<std::string> play;
	float tempo = 90, beats = 4, higher = 0;
	std::mt19937 random{1};
};

} // namespace

Score Score::Read(const std::string &folder, const std::string &name) { return Reader(folder, name).Make(); }
