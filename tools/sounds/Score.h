#pragma once

#include "tools/sounds/Instrument.h"

#include <string>
#include <vector>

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
