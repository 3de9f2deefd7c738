/*
 * Measures what the suit and the research cost when hero attributes are read, and how long mining
 * takes to catch up after an absence. WearSuit and FinishResearch change the current game, so they
 * are called after Begin. Both hero benchmarks share ReadAll and differ only in that preparation.
 */
#include "benches/Bench.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/items/DropModule.h"
#include "game/modes/handymen/ArmorMiningModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/save/GameInfoData.h"
#include "game/units/Hero.h"
#include "tests/Game.h"

namespace {

void WearSuit() {
	constexpr int FirstPart = 704511;
	// The parts have consecutive ids from FirstPart on, one for each place of the suit. Each is
	// granted before it is put on.
	for (int part = FirstPart; part < FirstPart + ArmorModule::Places; part++) {
		DropModule::AddDropProp(PropType::ArmourPart, part, 1, DropPropWay::其他);
		ArmorModule::Equip(part);
	}
	GameInfoData::Me->armorSystem->EquipBoxLvList = {10, 10, 10, 10, 10, 10};
}

void FinishResearch() {
	constexpr int LastLevel = 5;
	ScienceCityModule::InitProjectList();
	for (auto &project : GameInfoData::Me->technologySystem->ProjectsList) {
		if (ScienceCityModule::GetProjectLv(project->ID) == 0) continue; // the special one
		// The ids of a project's levels follow one another, so going from level 1 to 5 adds 4.
		// This holds only for projects still at level 1, as on a list just set up.
		project->ID += LastLevel - 1;
		project->Lv = LastLevel;
	}
}

void ReadAll(benchmark::State &state) {
	for (auto _ : state)
		for (int id = 1; id <= 36; id++) benchmark::DoNotOptimize(Hero::GetHeroAttrib(id));
}

/// All attributes of a hero who has finished research and wears a full suit: at most 1.5 times as long as without.
void HeroOfTheCity(benchmark::State &state) {
	Game game;
	game.Begin("settled");
	WearSuit();
	FinishResearch();
	ReadAll(state);
}
BENCHMARK(HeroOfTheCity)->Unit(benchmark::kMicrosecond);

void HeroBaselineWithoutTheCity(benchmark::State &state) {
	Game game;
	game.Begin("settled");
	ReadAll(state);
}
BENCHMARK(HeroBaselineWithoutTheCity)->Unit(benchmark::kMicrosecond);

/// A tank of 1,000 ticks is made up for in one frame: less than 10 ms.
void MiningCaughtUp(benchmark::State &state) {
	constexpr int Ticks = 1000;
	Game game;
	game.Begin("settled");
	WearSuit();
	MiningSystem &mining = *GameInfoData::Me->miningSystem;
	for (auto _ : state) {
		state.PauseTiming();
		// This is a reference to the game's own state, so the assignment resets it for each
		// iteration; fields not named here go back to their defaults.
		mining = {.Hp = 100000, .MaxHp = 100000, .Oil = Ticks, .MaxOil = Ticks};
		ArmorMiningModule::StartDrilling();
		// Drilling starts before the clock is moved, so that the time skipped counts as mining. It
		// covers 1,001 periods, one more than the oil.
		Clock::Skip(ArmorMiningModule::GetMiningFrequency(MiningSystem::Drills) * (Ticks + 1));
		state.ResumeTiming();
		ArmorMiningModule::UpdateMiningState();
	}
	state.counters["depth"] = mining.depth;
}
BENCHMARK(MiningCaughtUp)->Unit(benchmark::kMillisecond);

} // namespace
