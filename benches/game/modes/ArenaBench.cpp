/*
 * Compares how badly the opening of three screens stalls the game. Each benchmark hands
 * LongestFrame a panel name and a function that opens that panel. LongestFrame sets up the player
 * once, then in each iteration opens the panel, times the frames one by one and reports only the
 * longest. The name has to belong to the panel that is opened, because it is used to close it
 * before the next iteration.
 */
#include "benches/Bench.h"
#include "engine/Engine.h"
#include "game/fight/campaign/NewFightSquarePanel.h"
#include "game/modes/arena/PVPSquarePanel.h"
#include "game/modes/arena/WildKingMainPanel.h"
#include "game/ui/LoadPanel.h"
#include "tests/game/fight/campaign/Campaigner.h"

#include <algorithm>
#include <chrono>

namespace {

/// The longest frame in the second after a screen was opened, with 200 pets in the house.
void LongestFrame(benchmark::State &state, const char *panel, const std::function<void()> &open) {
	Campaigner player;
	for (int i = 0; i < 200; i++) Campaigner::AddPet(Campaigner::Dog, i % 30 + 1);
	Game::Pass(1);
	for (auto _ : state) {
		using Clock = std::chrono::steady_clock;
		double longest = 0;
		auto time = [&](const std::function<void()> &step) {
			// The result is in seconds, the unit that SetIterationTime expects.
			auto start = Clock::now();
			step();
			longest = std::max(longest, std::chrono::duration<double>(Clock::now() - start).count());
		};
		// Opening and the first step count as one frame, since the player waits for both together;
		// 60 more frames follow.
		time([&] { open(), Engine::Step(1 / 60.0f); });
		for (int frame = 0; frame < 60; frame++) time([] { Engine::Step(1 / 60.0f); });
		state.SetIterationTime(longest);
		// With manual time, closing and settling down stay out of the figure.
		LoadPanel::ClosePanel(panel);
		Game::Pass(0.1);
	}
}

void ArenaBaselineOfTheCampaignsLineUp(benchmark::State &state) {
	LongestFrame(state, "NewFightSquarePanel", [] { Open<NewFightSquarePanel>()->Init(Campaigner::FirstLayer); });
}
BENCHMARK(ArenaBaselineOfTheCampaignsLineUp)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

/// These two should take twice as long as the baseline at the most.
void ArenaHub(benchmark::State &state) {
	LongestFrame(state, "WildKingMainPanel", [] { Open<WildKingMainPanel>(); });
}
BENCHMARK(ArenaHub)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

void ArenaLineUp(benchmark::State &state) {
	LongestFrame(state, "PVPSquarePanel", [] { Open<PVPSquarePanel>()->Init({}); });
}
BENCHMARK(ArenaLineUp)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
