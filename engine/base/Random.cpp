#include "engine/base/Random.h"

#include "engine/base/Global.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <mutex>
#include <random>

namespace {

struct Source {
	std::mt19937_64 generator{std::random_device()() ^
	                          uint64_t(std::chrono::steady_clock::now().time_since_epoch().count())};
};

std::mutex mutex;
Global<Source> source;

uint64_t Draw() {
	std::lock_guard lock(mutex);
	return source->generator();
}

/// From 0 on and below 1.
double Share() { return double(Draw() >> 11) * 0x1p-53; }

} // namespace

int Random::Range(int low, int high) {
	auto [from, to] = std::minmax(low, high);
	uint64_t span = uint64_t(int64_t(to) - from);
	return span == 0 ? from : int(from + int64_t(Draw() % span));
}

float Random::Range(float low, float high) { return float(Range(double(low), double(high))); }

double Random::Range(double low, double high) {
	auto [from, to] = std::minmax(low, high);
	return from + (to - from) * Share();
}

Vec2 Random::InDisc() {
	float angle = float(2 * M_PI * Share()), radius = float(std::sqrt(Share()));
	return {radius * std::cos(angle), radius * std::sin(angle)};
}

std::string Random::Uuid4() {
	uint64_t high = (Draw() & ~0xF000ull) | 0x4000, low = (Draw() >> 2) | 1ull << 63;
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
	std::lock_guard lock(mutex);
	source->generator.seed(seed);
}
