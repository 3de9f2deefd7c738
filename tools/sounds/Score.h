#pragma once

#include <random>
#include <string>
#include <string_view>
#include <vector>

/// A value that may change with the seconds since a note began: straight lines between points.
struct Curve {
	struct Point {
		float second, value;
	};
	std::vector<Point> points;

	Curve(float value = 0) : points{{0, value}} {}
	float At(float second) const;
};

/// How an instrument sounds; docs/sounds.md tells what each word means.
struct Instrument {
	enum class Source { Sine, Triangle, Saw, Square, Noise, Struck, Recorded };
	Source source = Source::Sine;
	std::vector<float> partials; ///< of Struck: multiples of the note's frequency
	std::string recorded;        ///< of Recorded: the instrument's name there
	int drum = 0;                ///< of Recorded: the key of the drum set instead

	float note = 60, root = 48; ///< MIDI numbers, as all pitches
	Curve bend;
	float vibratoRate = 0, vibratoCents = 0, tremoloRate = 0, tremolo = 0;
	int unison = 1;
	float detune = 0, wander = 0; ///< cents
	float fmRatio = 0, fmDepth = 0;

	float attack = 0.004f, decay = 0, sustain = 0, release = 0.06f; ///< without a decay it stays at its height
	Curve shape{1};

	struct Filter {
		enum class Kind { Low, High, Band } kind;
		Curve frequency;
		float q;
	};
	std::vector<Filter> filters;
	float driftRate = 0, drift = 0; ///< dB
	float drive = 0;

	float volume = 1, pan = 0, wide = 0, room = 0; ///< pan from -1 (left) to 1
	float echoSeconds = 0, echo = 0;
	float feel = 0.006f, strum = 0; ///< seconds
};

struct Note {
	double second, length;
	float pitch, strength;
};

/// A sound or a piece of music as its text describes it.
struct Score {
	struct Part {
		Instrument instrument;
		std::vector<Note> notes;
	};
	std::vector<Part> parts;
	double seconds = 0; ///< 0: until all has died away
	bool loop = false;
	float loudness = -20, roomSeconds = 1.6f;

	/// Throws a std::runtime_error that names file and line. `folder` holds the sounds that others begin with.
	static Score Read(const std::string &folder, const std::string &name);
};
