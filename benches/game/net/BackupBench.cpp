#include "benches/Bench.h"
#include "engine/base/Texts.h"
#include "engine/net/Traffic.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/units/Pet.h"
#include "tests/game/net/Online.h"
#include "tests/game/world/NewGame.h"

#include <thread>

namespace {

using Steady = std::chrono::steady_clock;

/// A game of some size, whose player is logged in. Its frames do not wait for the network, as at a window.
void Prepare(Game &game) {
	Online::LogIn(game);
	EnterNewGame();
	MainApp::Me->IsStart();
	for (int i = 0; i < 700; i++) {
		auto pet = std::make_shared<Pet>();
		pet->ID = 11001;
		pet->UnitID = Format("11001_{0}", Random::Range(10000000, 99999999));
		PlayerData::GetPetHouse().push_back(pet);
	}
	game.Pass(30); // entering a game brings a save and a backup of its own
	Traffic::KeepInStep(false);
}

/// Seconds of the longest frame from the one in which a save begins until all that follows from it is over.
double LongestFrame(bool withBackup) {
	double longest = 0;
	for (int frame = 0; frame < 2 || SlotSave::Running() || *ServicesDataMethod::IsStartUp; frame++) {
		auto start = Steady::now();
		if (frame == 0) MainApp::Me->SaveFile(true);
		if (frame == 1 && withBackup) ServicesDataMethod::ZipFileToUp();
		Engine::Step(1 / 60.0f);
		longest = std::max(longest, std::chrono::duration<double>(Steady::now() - start).count());
		std::this_thread::sleep_until(start + std::chrono::milliseconds(16));
	}
	return longest;
}

void Measure(benchmark::State &state, bool withBackup) {
	Game game;
	Prepare(game);
	for (auto _ : state) state.SetIterationTime(LongestFrame(withBackup));
	if (withBackup && FileSaveData::Me->GSystem.userInformation.LastRaceTime.empty())
		state.SkipWithError("no backup was made");
}

/// May be twice its baseline.
void Backup_LongestFrame(benchmark::State &state) { Measure(state, true); }
BENCHMARK(Backup_LongestFrame)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);

void Backup_LongestFrame_baseline_PlainSave(benchmark::State &state) { Measure(state, false); }
BENCHMARK(Backup_LongestFrame_baseline_PlainSave)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);

} // namespace
