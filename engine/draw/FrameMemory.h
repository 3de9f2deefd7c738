#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <vector>

/// Remembers what the last frame showed, so that only what has changed since is drawn again.
class FrameMemory {
public:
	/// One call of the painter: where on the screen it draws, and a number that any difference changes.
	struct Stroke {
		uint64_t key;
		Rect pixels;
	};

	/// The parts of the screen on which this frame differs from the last one, none when it looks the same.
	std::vector<Rect> Changes(std::vector<Stroke> frame, Rect screen);
	/// The screen has lost its picture: the next frame is drawn whole.
	void Forget() { isKnown = false; }

private:
	std::vector<Stroke> last;
	bool isKnown = false;
};

/// Mixes values into one number. They have no gaps between their members.
class Fingerprint {
public:
	template<class... T> Fingerprint &Add(const T &...values) {
		(Mix(&values, sizeof values), ...);
		return *this;
	}
	void Mix(const void *bytes, size_t count);
	uint64_t value = 0x9E3779B97F4A7C15u;
};
