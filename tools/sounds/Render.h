#pragma once

#include "tools/sounds/Score.h"

#include <vector>

constexpr int SampleRate = 44100;

/// Sound on its way to a file: the samples of the left and the right side, equally many.
struct Samples {
	std::vector<float> left, right;
	explicit Samples(size_t count = 0) : left(count), right(count) {}
	size_t Count() const { return left.size(); }
	void Resize(size_t count) { left.resize(count), right.resize(count); }
};

/// Plays a score: every part, the room in which they sound, and the whole at its loudness.
Samples Render(const Score &score);

/// A whole part whose instrument is a recorded one, from the sound font.
std::vector<float> PlayRecorded(const Score::Part &part);
