/*
 * Measures granting items and rolling drops in bulk, with the real tables and a fixed random seed.
 * The fixture's SetUp reads the drop table into two lists, one of items and one of row ids, and
 * the benchmarks pick from them at random. The rolls have a baseline that only draws random
 * numbers.
 */
#include "benches/Bench.h"
#include "engine/Engine.h"
#include "engine/base/Random.h"
#include "game/config/CSVManager.h"
#include "game/items/Backpack.h"
#include "game/items/DropModule.h"
#include "game/save/PlayerData.h"
#include "tables/drop_def.h"

namespace {

/// The game's own tables, and a new save.
struct Items : BenchFixture {
	struct Item {
		int type, id, num;
	};
	std::vector<Item> all; ///< everything that drops anywhere
	std::vector<int> rows; ///< of drop_def

	void SetUp(benchmark::State &) override {
		CSVManager::LoadAll("tab");
		PlayerData::Clear();
		Random::Seed(1);
		for (const CSV::drop_def &row : CSV::drop_def::ms_table) {
			rows.push_back(row.id());
			// The three columns run in parallel, so one index reads a type with its id and number.
			// A maximum of 0 is raised to 1, so that something is granted.
			for (int i = 0; i < row.item_type().size(); i++)
				all.push_back({row.item_type()[i], row.item_id()[i], std::max(row.max_item_num()[i], 1)});
		}
	}
	void TearDown(benchmark::State &) override {
		// The library runs one fixture object several times; without clearing, the next SetUp
		// would append the tables again.
		all.clear();
		rows.clear();
		Engine::End();
	}
	// The list must not be empty, and Range has to leave out its upper bound, as size() is no
	// valid index.
	template<class List> static const auto &Any(const List &list) { return list[Random::Range(0, int(list.size()))]; }
};

BENCHMARK_F(Items, Grant10000)(benchmark::State &state) {
	for (auto _ : state) {
		// Emptying the data is not timed, and it keeps the bag from growing from one iteration to
		// the next.
		state.PauseTiming();
		PlayerData::Clear();
		state.ResumeTiming();
		for (int i = 0; i < 10'000; i++) {
			const Item &item = Any(all);
			DropModule::AddDropProp(item.type, item.id, item.num, DropPropWay::其他);
		}
	}
	state.counters["entries"] = double(PlayerData::GetbackpackInfo()->PropList.size());
}

BENCHMARK_F(Items, Roll100000Drops)(benchmark::State &state) {
	for (auto _ : state)
		for (int i = 0; i < 100'000; i++) benchmark::DoNotOptimize(DropModule::AnalysisDrop_3(Any(rows), 1));
}

/// Baseline of both: as many random numbers as the rolls draw.
BENCHMARK_F(Items, Roll100000Drops_baseline_RandomNumbers)(benchmark::State &state) {
	// A row with 4 entries costs 5 draws here: one to pick the row and one for each entry.
	for (auto _ : state)
		for (int i = 0; i < 100'000; i++)
			for (int entries = CSV::drop_def::Find(Any(rows))->item_type().size(); entries > 0; entries--)
				benchmark::DoNotOptimize(Random::Range(0, 10000));
}

} // namespace
