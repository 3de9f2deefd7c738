#include "benches/Bench.h"
#include "engine/scene/Scene.h"
#include "game/world/riddles/PuzzlePanel.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tests/Game.h"
#include "tests/game/world/NewGame.h"

namespace {

/// The spots of a finger that has gone to and fro over so many pixels of the picture's height, in small steps.
std::vector<PicturePoint> Strokes(int height) {
	std::vector<PicturePoint> spots;
	for (int y = 10; y < height; y += 20)
		for (int x = 0; x < 520; x += 5) spots.push_back({x, y});
	return spots;
}

/// Opening the sooty tablet, up to its first picture. One that is nearly clean may take three times as long as a new
/// one.
void Dirt_opened(benchmark::State &state, int wipedHeight) {
	constexpr int Tablet = 400001, Wiping = 11;
	Game game;
	EnterNewGame();
	game.Pass(3);
	MapWidgetNature tablet;
	tablet.ID = Tablet;
	tablet.NowEvent = Wiping;
	tablet.puzzleProgress.IsLoadStartPlot = true;
	tablet.puzzleProgress.ScrapePoint = Strokes(wipedHeight);
	for (auto _ : state) {
		auto riddle = Open<PuzzlePanel>();
		riddle->Init(tablet);
		NodeRef dirt = riddle->node->At("Puzzle_Clean/Picture/Dirt");
		Video::Picture(dirt->Size(), [&](Painter &painter) { Scene::Draw(painter, {.tx = 260, .ty = 180}, *dirt); });
		state.PauseTiming();
		riddle->OnClose();
		Engine::Step(1 / 60.0f);
		state.ResumeTiming();
	}
	state.counters["clean"] = tablet.puzzleProgress.ScrapePara;
	state.counters["spots"] = double(tablet.puzzleProgress.ScrapePoint.size());
}
BENCHMARK_CAPTURE(Dirt_opened, nearly_clean, 320)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Dirt_opened, baseline_fresh, 0)->Unit(benchmark::kMillisecond);

} // namespace
