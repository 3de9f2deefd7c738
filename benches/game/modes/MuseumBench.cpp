/*
 * Times four things in the museum: entering it, drawing a frame of it, one step of a sweep and
 * saving. Each benchmark builds a Visit, whose constructor begins a game and prepares the museum,
 * and whose Enter opens the panel and steps one frame. The first benchmark argument says whether
 * the museum is full (1) or empty (0). The frame and sweep benchmarks call Enter before their
 * loops, because they work on the open panel.
 */
#include "benches/Bench.h"
#include "engine/Engine.h"
#include "engine/draw/Video.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Slider.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/modes/museum/scene/MuseumEditor.h"
#include "game/modes/museum/scene/MuseumMapMove.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/world/ExplorationSchedule.h"
#include "tests/Game.h"

namespace Museum {

/// The museum of a game; a full one has every cell open, with a floor and something on it.
class Visit {
public:
	Game game;
	static constexpr int Planks = 710001, PillarBox = 710015;

	explicit Visit(bool isFull) {
		game.Begin("curator");
		MuseumCollection::Refresh();
		MuseumPlacing::InitMapData();
		Museum::Instance->finishGuide2 = true;
		PlayerData::Me->explorationSchedule->OpenFunctionList.clear(); // else luck for the day is offered
		// Areas are numbered from 1. They are unlocked in the empty museum too, so the two kinds
		// of visit differ only in what has been placed.
		for (int area = 1; area <= MuseumFixedObstacle::Areas; area++) MuseumPlacing::UnlockArea(area);
		for (int id : {Planks, PillarBox}) {
			MuseumCollection::AddProp(407, id, 2000);
			// The flag is part of the loop condition: an empty visit gets the props but places
			// none. In a full one the planks cover all cells before the first pillar box is
			// placed.
			for (int y = 0; y < MuseumFixedObstacle::Rows && isFull; y++)
				for (int x = 0; x < MuseumFixedObstacle::Columns; x++)
					MuseumPlacing::Place(PlaceType::Decoration, id, {x, y});
		}
	}
	void Enter() {
		Open<MuseumPanel>();
		Engine::Step(1 / 60.0f);
	}
};

/// Each figure is measured in the empty museum (0), too.
static void MuseumEntering(benchmark::State &state) {
	Visit visit(state.range(0));
	for (auto _ : state) {
		visit.Enter();
		// Only entering is timed. The panel is closed off the clock, so that the next iteration
		// opens it again.
		state.PauseTiming();
		LoadPanel::ClosePanel("MuseumPanel");
		Engine::Step(1 / 60.0f);
		state.ResumeTiming();
	}
}
BENCHMARK(MuseumEntering)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

static void MuseumFrameOfTheWholeMap(benchmark::State &state) {
	Visit visit(state.range(0));
	visit.Enter();
	MuseumPanel::Me->node->Find<Slider>("FunctionBtn/Slider")->Set(0);
	auto draw = [] { Video::Picture(Video::Size(), [](Painter &painter) { Canvas::Draw(painter); }); };
	draw(); // reads the pictures
	for (auto _ : state) {
		Engine::Step(1 / 60.0f);
		draw();
	}
}
BENCHMARK(MuseumFrameOfTheWholeMap)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

/// One step of a sweep over 300 cells: less than 4 ms.
static void MuseumSweepStep(benchmark::State &state) {
	Visit visit(state.range(0));
	visit.Enter();
	Ref<MuseumEditor> editor = MuseumEditor::Me;
	// The second argument chooses between clearing away (1) and placing pillar boxes (0), which
	// gives four runs together with the first.
	state.range(1) ? editor->BeginRecovery() : editor->BeginPlacing(PlaceType::Decoration, Visit::PillarBox);
	editor->SetSweeping(true);
	Ref<MuseumMapMove> map = editor->node->Get<MuseumMapMove>();
	map->sweepBegins();
	std::vector<Coordinate> cells;
	// 12 rows of 25 columns make the 300 cells.
	for (int y = 14; y < 26; y++)
		for (int x = 18; x < 43; x++) cells.push_back({x, y});
	// All iterations belong to one sweep and pass the same cells, so from the second one on these
	// have been swept before.
	for (auto _ : state) map->swept(cells);
	map->sweepEnds();
}
BENCHMARK(MuseumSweepStep)->ArgsProduct({{0, 1}, {0, 1}})->Unit(benchmark::kMillisecond);

/// With three such layouts that are kept.
static void MuseumSave(benchmark::State &state) {
	Visit visit(state.range(0));
	MuseumPresets::UnlockPreset(2);
	for (int place = 0; place < MuseumPresets::PresetCount; place++) MuseumPresets::SaveToPreset(place);
	for (auto _ : state) {
		SlotSave::Begin(FileSaveData::Me->ReadSaveID);
		SlotSave::End();
	}
}
BENCHMARK(MuseumSave)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}
