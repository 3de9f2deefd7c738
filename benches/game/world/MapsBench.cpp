#include "engine/Engine.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Video.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/LoadSprite.h"
#include "game/app/MainApp.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/Game.h"
#include "tests/game/world/NewGame.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int NoMap = 0, FullestScene = 1001;

/// A new game on that map; without one, the main screen over the bare picture of the beach.
struct OnMap {
	Game game;

	explicit OnMap(int map) {
		Game::Pass(10);
		EnterNewGame();
		MainApp::Me->IsStart();
		if (map == NoMap) {
			LoadPanel::ClosePanel("SceneMapPanel");
			NodeRef ground = Canvas::Node()->AddChild("Ground");
			ground->SetOrder(0);
			ground->Stretch();
			auto picture = ground->Add<Image>();
			picture->sprite = LoadSprite::GetMap(FullestScene);
			picture->cover = true;
		} else {
			MapJumpModule::MapJump(map, true);
		}
		Game::Pass(10);
	}
};

void Draw() {
	Video::Picture(Video::Size(), [](Painter &painter) { Canvas::Draw(painter); });
}

/// Without drawing it should take under 0.2 ms, and drawn no more than one and a half times the baseline.
void MapFrame(benchmark::State &state, int map, bool isDrawn) {
	OnMap world(map);
	if (isDrawn) Draw(); // reads the pictures
	int64_t morning = PlayerData::GetWorldInfo()->TheWorldTimeLong;
	for (auto _ : state) {
		PlayerData::GetWorldInfo()->TheWorldTimeLong = morning; // or the hero would starve on the way
		Engine::Step(1 / 60.0f);
		if (isDrawn) Draw();
	}
}
BENCHMARK_CAPTURE(MapFrame, of_the_fullest_scene, FullestScene, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MapFrame, of_the_world_map, MapIds::WorldMap, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MapFrame, baseline_of_the_main_screen, NoMap, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MapFrame, drawn_of_the_fullest_scene, FullestScene, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(MapFrame, drawn_of_the_world_map, MapIds::WorldMap, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(MapFrame, drawn_baseline_of_the_main_screen, NoMap, true)->Unit(benchmark::kMillisecond);

/// As far as its first picture, for scenes that have not been seen yet. It has the fade's one second of black for that.
void BuildAScene(benchmark::State &state) {
	OnMap world(MapIds::WorldMap);
	int scene = MapIds::FirstScene;
	for (auto _ : state) {
		MapJumpModule::MapJump(scene++, true);
		Engine::Step(1 / 60.0f);
		Draw();
	}
}
BENCHMARK(BuildAScene)->Unit(benchmark::kMillisecond)->Iterations(10);

} // namespace
