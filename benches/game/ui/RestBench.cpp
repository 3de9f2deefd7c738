/*
 * Times single frames of a game left alone, on the title and on the main screen over a scene or
 * the home. Each case prepares its screen and hands over to one shared loop, which runs plain
 * frames or asks for a redraw before each. The two cases of a pair differ in that request alone.
 */
#include "benches/Bench.h"
#include "engine/App.h"
#include "engine/draw/Video.h"
#include "game/ui/LoadPanel.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "tests/Game.h"

namespace {

/// A window without a graphics card.
void OpenWindow() {
	// SDL reads this when its video starts, so it must be set before the window opens.
	setenv("SDL_VIDEODRIVER", "dummy", 1);
	Video::Open({.width = 1920, .height = 1080});
	unsetenv("SDL_VIDEODRIVER");
}

/// Frames in which nobody does anything.
void Rest(benchmark::State &state, bool whole) {
	// 120 frames of 1/60 s, two seconds of the game, pass before the timing starts.
	for (int frame = 0; frame < 120; frame++) App::Frame(1 / 60.0f);
	for (auto _ : state) {
		if (whole) Video::Redraw();
		App::Frame(1 / 60.0f);
	}
}

void Title(benchmark::State &state, bool whole) {
	Game game;
	OpenWindow();
	LoadPanel::ClosePanel("StatementPanel");
	LoadPanel::AddPanel("StartUIPanel");
	PlayHand().Do("until StartUIPanel/AgreementUI/True");
	PlayHand().Do("tap StartUIPanel/AgreementUI/True");
	Rest(state, whole);
}
BENCHMARK_CAPTURE(Title, at_rest, false)->Unit(benchmark::kMillisecond)->Iterations(300);
BENCHMARK_CAPTURE(Title, baseline_drawn_whole, true)->Unit(benchmark::kMillisecond)->Iterations(300);

/// The main screen, with that map below it.
void MainScreen(benchmark::State &state, int map, bool whole) {
	Game game;
	game.Begin("settled");
	MapJumpModule::MapJump(map, true);
	if (map == MapIds::FirstScene) PlayHand().Do("listen");
	// Clearing comes after these seconds, so that panels opened on arrival go too.
	Game::Pass(3);
	LoadPanel::ClearPanel();
	OpenWindow();
	Rest(state, whole);
}
BENCHMARK_CAPTURE(MainScreen, in_a_scene, MapIds::FirstScene, false)->Unit(benchmark::kMillisecond)->Iterations(300);
BENCHMARK_CAPTURE(MainScreen, baseline_in_a_scene_drawn_whole, MapIds::FirstScene, true)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(300);
BENCHMARK_CAPTURE(MainScreen, at_home, MapIds::Home, false)->Unit(benchmark::kMillisecond)->Iterations(300);
BENCHMARK_CAPTURE(MainScreen, baseline_at_home_drawn_whole, MapIds::Home, true)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(300);

} // namespace
