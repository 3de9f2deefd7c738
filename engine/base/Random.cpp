/*
 * Draws random numbers from two generators, one behind Random and one behind Whim, so draws for
 * one leave the other's sequence unchanged. Draw takes 64 bits at a time under a mutex that both
 * share, and the other helpers shape them into whole numbers, fractions or ranges. Seed gives both
 * generators the same start.
 */
#include "engine/base/Random.h"

#include "engine/base/Global.h"
#include "engine/base/Whim.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <mutex>
#include <random>

namespace {

struct Chance {
	std::mt19937_64 generator{std::random_device()() ^
	                          uint64_t(std::chrono::steady_clock::now().time_since_epoch().count())};
};

std::mutex drawing;
Global<Chance> rules, whims;

uint64_t Draw(Chance &source) {
	std::lock_guard lock(drawing);
	return source.generator();
}

/// From 0 on and below 1.
double Share(Chance &source) { return double(Draw(source) >> 11) * 0x1p-53; }

int Whole(Chance &source, int low, int high) {
	auto [from, to] = std::minmax(low, high);
	// In 64 bits the distance cannot overflow, even from -2147483648 to 2147483647. Equal bounds
	// draw nothing, so the sequence does not move on.
	uint64_t span = uint64_t(int64_t(to) - from);
	return span == 0 ? from : int(from + int64_t(Draw(source) % span));
}

double Between(Chance &source, double low, double high) {
	auto [from, to] = std::minmax(low, high);
	return from + (to - from) * Share(source);
}

} // namespace

int Random::Range(int low, int high) { return Whole(rules, low, high); }
float Random::Range(float low, float high) { return float(Between(rules, low, high)); }

int Whim::Range(int low, int high) { return Whole(whims, low, high); }
float Whim::Range(float low, float high) { return float(Between(whims, low, high)); }

Vec2 Whim::InDisc() {
	// The square root spreads the points evenly over the area: a quarter of them fall within
	// radius 0.5, which holds a quarter of the disc.
	float angle = float(2 * M_PI * Share(whims)), radius = float(std::sqrt(Share(whims)));
	return {radius * std::cos(angle), radius * std::sin(angle)};
}

std::string Random::Uuid4() {
	// The fixed bits make the 13th digit 4 and the 17th one of 8, 9, a or b, as a version 4 UUID
	// requires.
	uint64_t high = (Draw(rules) & ~0xF000ull) | 0x4000, low = (Draw(rules) >> 2) | 1ull << 63;
	std::string id = "xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx";
	int digit = 0;
	for (char &place : id) {
		if (place == '-') continue;
		uint64_t half = digit < 16 ? high : low;
		place = "0123456789abcdef"[half >> (60 - digit % 16 * 4) & 15];
		digit++;
	}
	return id;
}

void Random::Seed(uint64_t seed) {
	std::lock_guard lock(drawing);
	rules->generator.seed(seed);
	whims->generator.seed(seed);
}
