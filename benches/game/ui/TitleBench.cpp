/*
 * Times a frame of the idle title, once as it comes and once with a redraw asked for beforehand.
 * Both benchmarks share one routine, which readies the screen and lets 120 frames pass untimed.
 */
#include "engine/App.h"
#include "engine/draw/Video.h"
#include "game/ui/LoadPanel.h"
#include "tests/Game.h"

#include <benchmark/benchmark.h>

namespace {

/// A frame of the title, on which nobody does anything, in a window without a graphics card.
void RestAtTheTitle(benchmark::State &state, bool whole) {
	Game game;
	setenv("SDL_VIDEODRIVER", "dummy", 1);
	Video::Open({.width = 1920, .height = 1080});
	unsetenv("SDL_VIDEODRIVER");
	LoadPanel::ClosePanel("StatementPanel");
	LoadPanel::AddPanel("StartUIPanel");
	// The tap needs its target on the screen, so the script waits for that first.
	PlayHand().Do("until StartUIPanel/AgreementUI/True");
	PlayHand().Do("tap StartUIPanel/AgreementUI/True");
	for (int frame = 0; frame < 120; frame++) App::Frame(1 / 60.0f);
	for (auto _ : state) {
		if (whole) Video::Redraw();
		App::Frame(1 / 60.0f);
	}
}

void Title_AtRest(benchmark::State &state) { RestAtTheTitle(state, false); }
BENCHMARK(Title_AtRest)->Unit(benchmark::kMillisecond)->Iterations(300);

void Title_baseline_DrawnWhole(benchmark::State &state) { RestAtTheTitle(state, true); }
BENCHMARK(Title_baseline_DrawnWhole)->Unit(benchmark::kMillisecond)->Iterations(300);

} // namespace
