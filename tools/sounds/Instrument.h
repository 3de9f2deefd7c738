#pragma once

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
	float unison = 1, detune = 0, wander = 0; ///< how many at once; cents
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

	/// From what stands behind the "=" of its line.
	static Instrument Read(std::string_view text);
};
