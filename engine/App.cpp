/*
 * Keeps the program's ending flags, frame rate and signals in one Global, so that a new game
 * starts with fresh ones. Quit only sets a flag, which Frame does not look at; Frame steps the
 * engine first and then draws the outcome.
 */
#include "engine/App.h"

#include "engine/Engine.h"
#include "engine/base/Global.h"
#include "engine/draw/Video.h"
#include "engine/ui/Canvas.h"

#include <SDL.h>
#include <string>

namespace App {

namespace {

struct State {
	bool ending = false, told = false;
	int frameRate = 60;
	Signal<bool> paused;
	Signal<> quitting;
};
Global<State> state;

} // namespace

void Quit() { state->ending = true; }
bool Ending() { return state->ending; }

void TellQuitting() {
	// Set before the handlers run, so a handler that calls this again starts no second round.
	if (std::exchange(state->told, true)) return;
	state->quitting();
}

void Frame(float seconds) {
	Engine::Step(seconds);
	Video::Show([](Painter &painter) { Canvas::Draw(painter); });
}

void SetFrameRate(int framesPerSecond) { state->frameRate = std::clamp(framesPerSecond, 1, 1000); }
int FrameRate() { return state->frameRate; }

void OpenUrl(std::string_view address) {
	std::string text(address);
	if (!text.starts_with("https://") && !text.starts_with("http://")) {
		ReportError("not a web address: " + text);
		return;
	}
	if (!SDL_WasInit(SDL_INIT_VIDEO)) return Report(Severity::Info, "not opened without a window: " + text);
	if (SDL_OpenURL(text.c_str()) != 0) ReportError("cannot open " + text);
}

Signal<bool> &Paused() { return state->paused; }
Signal<> &Quitting() { return state->quitting; }

} // namespace App
