#include "benches/Bench.h"
#include "benches/Memory.h"
#include "engine/Engine.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Video.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/MainApp.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "tests/Game.h"
#include "tests/game/world/NewGame.h"

#include <algorithm>
#include <chrono>

namespace {

constexpr int64_t Day = 86400, Hour = 3600;

/// The program with the title on the screen, and a new game if one is wanted.
struct World {
	Game game;

	explicit World(bool isEntered) {
		Game::Pass(10);
		if (!isEntered) return;
		EnterNewGame();
		MainApp::Me->IsStart();
		Game::Pass(10);
	}
};

void Draw() {
	Video::Picture(Video::Size(), [](Painter &painter) { Canvas::Draw(painter); });
}

void Frame(benchmark::State &state, bool isEntered, bool isDrawn) {
	World world(isEntered);
	if (isDrawn) Draw(); // reads the pictures
	for (auto _ : state) {
		Engine::Step(1 / 60.0f);
		if (isDrawn) Draw();
	}
}
BENCHMARK_CAPTURE(Frame, of_the_running_game, true, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frame, baseline_of_the_title, false, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frame, drawn_of_the_running_game, true, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Frame, drawn_baseline_of_the_title, false, true)->Unit(benchmark::kMillisecond);

/// The slowest frame of the two seconds in which a new hour or day sets the features to work; the first seconds of an
/// hour in which nothing begins are the baseline.
void SlowestFrame(benchmark::State &state, int64_t until, int64_t every) {
	World world(true);
	for (auto _ : state) {
		int64_t &now = PlayerData::GetWorldInfo()->TheWorldTimeLong;
		now += every - (now + until) % every;
		double slowest = 0;
		for (int frame = 0; frame < 120; frame++) {
			auto start = std::chrono::steady_clock::now();
			Engine::Step(1 / 60.0f);
			slowest =
			    std::max(slowest, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
		}
		state.SetIterationTime(slowest);
	}
}
BENCHMARK_CAPTURE(SlowestFrame, when_a_day_begins, 10, Day)->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(SlowestFrame, when_an_hour_begins, 10, Hour)->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(SlowestFrame, baseline_within_an_hour, Hour / 2, Hour)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);

/// What is resident after two world days and after sixty; the time is that of the sixty.
void Memory_after_60_days(benchmark::State &state) {
	for (auto _ : state) {
		World world(true);
		auto live = [](int days) {
			while (TimeSchedule::GetDay() < days) {
				// Somebody feeds him: for a dead hero the world would stand still.
				HeroInfo &hero = *PlayerData::GetHero();
				hero.Hp = hero.Vigor = hero.Food = 400;
				Engine::Step(1 / 15.0f);
			}
			return ResidentMegabytes();
		};
		state.counters["MB after 2"] = live(2);
		state.counters["MB after 60"] = live(60);
	}
}
BENCHMARK(Memory_after_60_days)->Unit(benchmark::kSecond)->Iterations(1);

constexpr int NoMap = 0, FullestScene = 1001;

/// Takes the hero to that map; without one, the main screen lies over the bare picture of the beach.
void Show(int map) {
	if (map == NoMap) {
		LoadPanel::ClosePanel("SceneMapPanel");
		NodeRef ground = Canvas::Node()->AddChild("Ground");
		ground->SetOrder(0);
		ground->Stretch();
		auto picture = ground->Add<Image>();
		picture->sprite = LoadSprite::GetMap(FullestScene);
		picture->cover = true;
	} else {
		VolcanicIsland::VolcanicIsland::Instance->currentSceneID = MapIds::LastOfVolcano; // with all that is there
		MapJumpModule::MapJump(map, true);
	}
	Game::Pass(10);
}

/// Without drawing it should take under 0.2 ms, and drawn no more than one and a half times the baseline.
void MapFrame(benchmark::State &state, int map, bool isDrawn) {
	World world(true);
	Show(map);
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
BENCHMARK_CAPTURE(MapFrame, of_the_volcano, MapIds::Volcano, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MapFrame, baseline_of_the_main_screen, NoMap, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MapFrame, drawn_of_the_fullest_scene, FullestScene, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(MapFrame, drawn_of_the_world_map, MapIds::WorldMap, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(MapFrame, drawn_of_the_volcano, MapIds::Volcano, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(MapFrame, drawn_baseline_of_the_main_screen, NoMap, true)->Unit(benchmark::kMillisecond);

/// As far as its first picture, for scenes that have not been seen yet. It has the fade's one second of black for that.
void BuildAScene(benchmark::State &state) {
	World world(true);
	Show(MapIds::WorldMap);
	int scene = MapIds::FirstScene;
	for (auto _ : state) {
		MapJumpModule::MapJump(scene++, true);
		Engine::Step(1 / 60.0f);
		Draw();
	}
}
BENCHMARK(BuildAScene)->Unit(benchmark::kMillisecond)->Iterations(10);

} // namespace
