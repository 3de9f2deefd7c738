#include "benches/Bench.h"
#include "tests/game/world/routes/PlainPlanner.h"

using Routes::Cell, Routes::Cells;

namespace {

constexpr int Columns = 50, Lines = 30;

/// Five walls across the map, with their gaps by turns at the top and at the bottom.
Cells Walls() {
	Cells walls;
	for (int wall = 1; wall <= 5; wall++)
		for (int y = 0; y < Lines - 2; y++) walls.push_back({wall * 8, wall % 2 == 1 ? y : Lines - 1 - y});
	return walls;
}

/// With a new planner, as every request has one.
template<class Planner> std::optional<Cells> Across(const Cells &walls) {
	Planner planner(Lines, Columns);
	planner.Initialize(walls);
	return planner.Plan({0, Lines / 2}, Cells{{Columns - 1, Lines / 2}});
}

/// The planner is to be at least five times as fast as its baseline.
void RouteSearch(benchmark::State &state, std::optional<Cells> (*search)(const Cells &)) {
	Cells walls = Walls();
	auto route = search(walls);
	if (!route || route != Across<PlainPlanner>(walls)) return state.SkipWithError("not the route of the plain lists");
	for (auto _ : state) benchmark::DoNotOptimize(search(walls));
	state.counters["cells"] = double(route->size());
}
BENCHMARK_CAPTURE(RouteSearch, planner, Across<Routes::AStarRoutePlanner>)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RouteSearch, baseline_of_plain_lists, Across<PlainPlanner>)->Unit(benchmark::kMicrosecond);

} // namespace
