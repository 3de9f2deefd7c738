/*
 * Times frames of the fight replay and drops on the line-up screens, each beside a cheaper or
 * older screen as baseline. The game is brought to the wanted screen before the loop, and the loop
 * then steps it by sixtieths of a second. Nothing is drawn here, so the figures are for the game's
 * own work.
 */
#include "benches/Bench.h"
#include "engine/Engine.h"
#include "game/fight/campaign/NewFightSquarePanel.h"
#include "game/fight/campaign/crack/CrackSquarePanel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/fight/lineups/LineUp.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tests/Game.h"
#include "tests/game/fight/campaign/Campaigner.h"

namespace {

/// Should take less than half a millisecond.
void ReplayFrameOfTwentyAgainstTwenty(benchmark::State &state) {
	Campaigner player;
	auto data = std::make_shared<NewFightData>();
	auto dog = Campaigner::AddPet(Campaigner::Dog, 20);
	// Fills five columns of four from the same pet: number 7 goes to column 1, place 3.
	for (int cell = 0; cell < 20; cell++)
		data->UnitList.push_back(PetData::UnitAt(BoardCell{cell / 4, cell % 4}.Text(), *dog));
	NewFightTypeModule::InitHeroUnit_2(*data, true, NewFightType::其他);
	// The enemies are copied from the hero's squares, so that side has to be set up first. The
	// unit is taken by value: through a reference the hero's own units would turn into enemies.
	ForUnits(data->HeroSquareDic, [&](FightUnit copy) {
		copy.UnitType = UnitTypes::OwnPetAsEnemy;
		data->MonsterSquareDic[copy.ColumnNum].push_back(std::make_shared<FightUnit>(copy));
	});
	Open<NewFightPanel>()->Init(0, data, NewFightType::陷阱挑战);
	// Lets the game run on before the loop, so that opening the screen does not count.
	Game::Pass(2);
	for (auto _ : state) Engine::Step(1 / 60.0f);
}
// 3,000 steps are 50 seconds of game time, the same for the baseline.
BENCHMARK(ReplayFrameOfTwentyAgainstTwenty)->Iterations(3000)->Unit(benchmark::kMicrosecond);

void ReplayBaselineOfTheMainScreen(benchmark::State &state) {
	Campaigner player;
	for (auto _ : state) Engine::Step(1 / 60.0f);
}
BENCHMARK(ReplayBaselineOfTheMainScreen)->Iterations(3000)->Unit(benchmark::kMicrosecond);

/// A drop with the frame that follows it, with a hundred pets in the house.
template<class Screen> void DropUnits(benchmark::State &state, int level) {
	Campaigner player;
	for (int i = 0; i < 100; i++) Campaigner::AddPet(Campaigner::Dog, i % 30 + 1);
	auto screen = Open<Screen>();
	screen->Init(level);
	screen->OnClickSquareBtn();
	// The unit that the opened screen has on the first cell is the one moved about.
	LineUp::Member pet = screen->Placed().At({0, 0})->member;
	for (auto _ : state) {
		// Takes the unit off when it is placed and puts it back when it is not, so the line-up is
		// the same again after two passes, and 200 passes are 100 of each.
		screen->Drop(pet, screen->Placed().Find(pet) ? BoardCell() : BoardCell{0, 0});
		Engine::Step(1 / 60.0f);
	}
}

/// Should fit into a frame, and take twice as long as the baseline at the most.
void LineUpDropInTheCampaign(benchmark::State &state) { DropUnits<NewFightSquarePanel>(state, Campaigner::FirstLayer); }
BENCHMARK(LineUpDropInTheCampaign)->Iterations(200)->Unit(benchmark::kMicrosecond);

void LineUpBaselineInTheCrack(benchmark::State &state) { DropUnits<CrackSquarePanel>(state, 101); }
BENCHMARK(LineUpBaselineInTheCrack)->Iterations(200)->Unit(benchmark::kMicrosecond);

} // namespace
