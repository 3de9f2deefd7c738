/*
 * Times the opening of the character sheet at the bag, once with 500 entries and once with an
 * empty bag as the baseline. The bag is filled once, before the loop. Each iteration then opens
 * the panel and steps one frame on the clock, and closes it again with the clock paused, so that
 * the next iteration has to open it anew.
 */
#include "benches/Bench.h"
#include "game/items/Backpack.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "tables/equipment_def.h"
#include "tables/item_auxiliary_def.h"
#include "tests/Game.h"
#include "tests/game/world/NewGame.h"

namespace {

/// Opening the character sheet at the bag, with the first frame that shows it; one frame at 60 Hz has 16.7 ms.
void Bag_opened(benchmark::State &state, int entries) {
	Game game;
	EnterNewGame();
	game.Pass(3);
	auto &bag = PlayerData::GetbackpackInfo()->PropList;
	bag.clear();
	auto fill = [&](const auto &table, int type, int count) {
		for (int i = 0; i < count; i++) {
			// The index wraps, so a table shorter than count repeats its ids: with 40 rows, i = 45
			// takes row 5.
			int id = (table.begin() + i % int(table.size()))->id();
			bag.push_back(std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = 1, .Durable = 50}));
		}
	};
	// Of 500 entries, 300 come from this table and 200 from the next.
	fill(CSV::equipment_def::ms_table, 102, entries * 3 / 5);
	fill(CSV::item_auxiliary_def::ms_table, 1, entries * 2 / 5);
	for (auto _ : state) {
		LoadPanel::AddPanel("PlayerInfoPanel");
		PlayerInfoPanel::Me->Init(PlayerInfoPanel::Bag);
		Engine::Step(1 / 60.0f);
		state.PauseTiming();
		LoadPanel::ClosePanel("PlayerInfoPanel");
		Engine::Step(1 / 60.0f);
		state.ResumeTiming();
	}
}
BENCHMARK_CAPTURE(Bag_opened, with_500_entries, 500)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Bag_opened, baseline_empty, 0)->Unit(benchmark::kMillisecond);

} // namespace
