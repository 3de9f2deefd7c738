#include "benches/Bench.h"
#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/items/DropModule.h"
#include "game/modes/lost_land/LostLandEvents.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"
#include "tests/Game.h"

namespace {

constexpr int Shore = 10001;

/// Ten hours on the second map with supplies for all of them, the longest exploration there is.
void BeLongAway() {
	constexpr double Hours = 10, Plenty = 1e6;
	Random::Seed(1);
	Land() = {};
	Land().ResourceValue = Plenty;
	LostLandModule::InitLostLandInfo(Shore);
	Clock::Skip(Hours * 3600 - 1);
}

/// All its rounds are over in one frame. That may take twice as long as granting the same finds alone.
void LostLandSettled(benchmark::State &state) {
	Game game;
	game.Begin("settled");
	for (auto _ : state) {
		state.PauseTiming();
		BeLongAway();
		state.ResumeTiming();
		LostLandModule::ConclusionExploreReward();
	}
	state.counters["stops"] = Land().ExploreBoxNum;
}
BENCHMARK(LostLandSettled)->Unit(benchmark::kMillisecond);

void LostLandBaselineOfTheSameFinds(benchmark::State &state) {
	Game game;
	game.Begin("settled");
	BeLongAway();
	LostLandModule::ConclusionExploreReward();
	auto grant = [](int type, int id, int count) { DropModule::AddDropProp(type, id, count, DropPropWay::其他); };
	for (auto _ : state) {
		for (auto &[box, stops] : Land().AllStayBoxDic) {
			auto *row = CSV::lostland_grid_def::Get(ToInt(box));
			auto *event = LostLandEvents::Of(row->id());
			for (int i = 0; i < stops; i++) {
				grant(row->exp_types()[0], row->exp_ids()[0], row->exp_values()[0]);
				if (event->event_type() == LostLandEvents::Finds)
					DropModule::AddDropProp(DropModule::AnalysisDrop(event->drop_id(), 1, 0));
			}
		}
	}
}
BENCHMARK(LostLandBaselineOfTheSameFinds)->Unit(benchmark::kMillisecond);

} // namespace
