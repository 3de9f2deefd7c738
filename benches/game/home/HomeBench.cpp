/*
 * Times frames at home, with and without drawing, and the crafting of an order. Each benchmark
 * begins a game from a named prepared state, and its baseline differs only in that state or in the
 * size of the order.
 */
#include "benches/Bench.h"
#include "engine/draw/Video.h"
#include "engine/ui/Canvas.h"
#include "game/home/buildings/crafting/MakeProp.h"
#include "tests/Game.h"

namespace {

/// The first beach is the baseline.
void HomeFrame(benchmark::State &state, const char *prepared, bool isDrawn) {
	Game game;
	game.Begin(prepared);
	// Lets the beginning settle, so that it is not in the first frames measured.
	Game::Pass(2);
	auto draw = [] { Video::Picture(Video::Size(), [](Painter &painter) { Canvas::Draw(painter); }); };
	if (isDrawn) draw(); // reads the pictures
	for (auto _ : state) {
		Engine::Step(1 / 60.0f);
		if (isDrawn) draw();
	}
}
BENCHMARK_CAPTURE(HomeFrame, at_home, "at-home", false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(HomeFrame, baseline_on_the_beach, "ashore", false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(HomeFrame, drawn_at_home, "at-home", true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(HomeFrame, drawn_baseline_on_the_beach, "ashore", true)->Unit(benchmark::kMillisecond);

/// The largest order is made within one frame.
void CraftRopes(benchmark::State &state, int count) {
	constexpr int RopeRecipe = 301;
	Game game;
	game.Begin("at-home");
	for (auto _ : state) MakeProp::ToMakeProp(RopeRecipe, count, OperationPlace::Normal);
}
// Ten passes in one game, so this makes 10,000 pieces where the baseline makes 10.
BENCHMARK_CAPTURE(CraftRopes, a_thousand, 1000)->Unit(benchmark::kMillisecond)->Iterations(10);
BENCHMARK_CAPTURE(CraftRopes, baseline_of_one, 1)->Unit(benchmark::kMillisecond)->Iterations(10);

} // namespace
