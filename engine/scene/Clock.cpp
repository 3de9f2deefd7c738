/*
 * Two times advance together once a frame, and a hold stops only the scaled one, whose step is
 * then multiplied by 0. Dates come from the system clock until one is set; from then on they
 * follow real time.
 */
#include "engine/scene/Clock.h"

#include "engine/base/Global.h"
#include "engine/scene/Hold.h"

#include <chrono>
#include <ctime>
#include <optional>

namespace Clock {

namespace {

struct State {
	double game = 0, real = 0;
	float step = 0, realStep = 0;
	int64_t frame = 0;
	std::optional<double> dateAtStart;
};
Global<State> state;

} // namespace

double Game() { return state->game; }
double Real() { return state->real; }
float Step() { return state->step; }
float RealStep() { return state->realStep; }
int64_t Frame() { return state->frame; }
float Scale() { return Hold::IsOn() ? 0 : 1; }

double Date() {
	if (state->dateAtStart) return *state->dateAtStart + state->real;
	return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

// Keeps the date that real time 0 would have had: set to 1000 at real time 10 it stores 990, and 5
// seconds later Date gives 1005.
void SetDate(double secondsSince1970) { state->dateAtStart = secondsSince1970 - state->real; }

double LocalDate() {
	if (state->dateAtStart) return Date() + 8 * 3600;
	std::time_t now = std::time(nullptr);
	std::tm local{};
	localtime_r(&now, &local);
	return Date() + double(local.tm_gmtoff);
}

void Skip(double seconds) { state->real += seconds; }

void Advance(float seconds) {
	state->realStep = seconds;
	state->step = seconds * Scale();
	state->real += seconds;
	state->game += state->step;
	state->frame++;
}

} // namespace Clock
