#include "benches/Bench.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/units/FishController.h"
#include "game/modes/exploration/units/MonsterController.h"
#include "tables/map_data.h"
#include "tests/Game.h"

#include <algorithm>
#include <chrono>
#include <vector>

using namespace NewMap_2;

namespace {

constexpr int Woods = 100001, Winter = 100000;
constexpr int Things = 600, Beasts = 40, Fish = 10;

template<class Action> double InMs(Action act) {
	auto begin = std::chrono::steady_clock::now();
	act();
	return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
}

double StepInMs() {
	return InMs([] { Engine::Step(1 / 60.0f); });
}

void Visit(int map) {
	OutMapUtil::GetOutMapData(map)->IsLoadPlot = true; // its story has been told
	MapEntry::Prepare(map);
	OutMapUtil::IntoMap(map);
}

Coordinate SomeBox() {
	return {Random::Range(0, *AStarFindPath::nColumnCount), Random::Range(0, *AStarFindPath::nRowCount)};
}

/// All beasts follow baits that move on every two seconds, and take no notice of the hero.
void Crowd() {
	auto shy = std::ranges::find_if(CSV::map_data::ms_table, [](auto &row) { return row.monster_flee_radius() > 3; });
	auto one = [&] {
		OutMapUnitData unit{.MapDataID = (*shy).id(), .MaxTimes = 1, .ID = ToInt((*shy).name())};
		return std::make_shared<OutMapUnitData>(unit);
	};
	auto &map = *NewSceneMapPanel::Me;
	RoleController::Me->Hide(1000);
	for (int i = 0; i < Things; i++) map->AddObject("SundriesItem", SomeBox());
	for (int i = 0; i < Beasts; i++) {
		Coordinate box = SomeBox();
		map->AddObject("MonsterItem", box)->Add<MonsterController>()->Init(one(), box);
	}
	for (int i = 0; i < Fish; i++) {
		Coordinate box = map->lakeData->GetInteriorEdgeRandomBoxs();
		map->AddObject("SundriesItem", box)->Add<FishController>()->Init(one(), box);
	}
}

void Lure() {
	NodeRef baits = NewSceneMapPanel::Me->node->At("Map/Transmit"), bait = baits->Child("Bait");
	if (!bait) bait = baits->AddChild("Bait");
	bait->SetLocalPos(AStarFindPath::GetBoxPosition(SomeBox()));
	for (auto &beast : NewSceneMapPanel::Me->Objects()->All<MonsterController>())
		beast->Buffs()->AddBuff(OutMapBuffManager::BaitBuffID, bait);
}

/// A minute on the map, without drawing; a frame is to take less than 4 ms. Without a window a frame waits for the
/// searches of the one before, so they are part of the time.
void ExplorationFrame(benchmark::State &state, bool isCrowded) {
	Game game;
	game.Begin("settled");
	Visit(Woods);
	Game::Pass(2);
	if (isCrowded) Crowd();
	std::vector<double> frames;
	Coordinate ends[] = {RoleController::Me->GetBox(), {18, 4}};
	for (auto _ : state) {
		if (isCrowded && !RoleController::Me->IsMoving()) {
			std::swap(ends[0], ends[1]);
			RoleController::Me->Target(Coordinates{ends[0]});
		}
		if (isCrowded && frames.size() % 120 == 0) Lure();
		frames.push_back(StepInMs());
	}
	if (RoleController::MapStands()) return state.SkipWithError("the visit did not last");
	std::ranges::sort(frames);
	state.counters["ms_of_99_in_100"] = frames[frames.size() * 99 / 100];
	state.counters["ms_of_slowest"] = frames.back();
}
BENCHMARK_CAPTURE(ExplorationFrame, of_a_crowded_map, true)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3600)
    ->UseRealTime();
BENCHMARK_CAPTURE(ExplorationFrame, baseline_of_the_idle_map, false)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3600)
    ->UseRealTime();

/// The slowest frame of an entry is to take less than 50 ms, also the one in which the map opens.
void ExplorationEntry(benchmark::State &state) {
	double opening = 0, slowest = 0;
	for (auto _ : state) {
		state.PauseTiming();
		Game game;
		game.Begin("settled");
		state.ResumeTiming();
		opening = std::max(opening, InMs([] { Visit(Winter); }));
		for (int frames = 0; frames < 60; frames++) slowest = std::max(slowest, StepInMs());
	}
	state.counters["ms_of_opening"] = opening;
	state.counters["ms_of_slowest"] = slowest;
}
BENCHMARK(ExplorationEntry)->Unit(benchmark::kMillisecond)->Iterations(3)->UseRealTime();

} // namespace
