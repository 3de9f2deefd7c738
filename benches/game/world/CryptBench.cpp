/*
 * Times the settlement of the crypt's idle rewards beside a baseline that only rolls the drops.
 * Both enter a new game first, untimed.
 */
#include "benches/Bench.h"
#include "game/items/DropModule.h"
#include "game/save/PlayerData.h"
#include "game/world/places/crypt/HangUpModule.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/cave_content_def.h"
#include "tests/Game.h"
#include "tests/game/world/NewGame.h"

namespace {

// 10,080, the number of rolls in one iteration of the baseline.
constexpr int MinutesOfAWeek = 7 * 24 * 60;

/// Should take twice as long as the bare rolls at the most.
void Crypt_settles_seven_idle_days(benchmark::State &state) {
	Game game;
	EnterNewGame();
	PlayerData::Me->monsterCryptInfo->LastGetRewardTime = "1";
	for (auto _ : state) HangUpModule::SettlementBonus();
}
BENCHMARK(Crypt_settles_seven_idle_days)->Unit(benchmark::kMicrosecond);

void Crypt_baseline_of_bare_rolls(benchmark::State &state) {
	Game game;
	EnterNewGame();
	// Looked up once outside the loop, so that the baseline holds nothing but rolls.
	int drop = CSV::cave_content_def::Get(1)->handup_rand_drop_id();
	for (auto _ : state)
		for (int minute = 0; minute < MinutesOfAWeek; minute++)
			benchmark::DoNotOptimize(DropModule::AnalysisDrop(drop, 1, 0));
}
BENCHMARK(Crypt_baseline_of_bare_rolls)->Unit(benchmark::kMicrosecond);

} // namespace
