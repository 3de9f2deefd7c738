#pragma once

#include <cstdint>

/// The chance of one simulation: the same seed gives the same numbers on every machine (SplitMix64).
class Dice {
public:
	explicit Dice(uint64_t seed) : state(seed) {}

	/// From 0 on and below `count`.
	int Below(int count) {
		uint64_t mixed = state += 0x9E3779B97F4A7C15;
		mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
		mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
		return int(((mixed ^ mixed >> 31) >> 32) * uint64_t(count) >> 32);
	}

private:
	uint64_t state;
};
