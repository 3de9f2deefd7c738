#include "benches/Bench.h"
#include "game/home/invasion/placing/Arranging.h"
#include "game/home/invasion/units/monsters/MonsterTalents.h"
#include "game/units/Monster.h"
#include "tables/animal_attack_monster_else.h"
#include "tables/building_def.h"
#include "tables/pet_def.h"
#include "tests/game/home/invasion/Battlefield.h"

#include <chrono>

using namespace InvasionRecords;

namespace {

constexpr size_t Monsters = 100, Buildings = 150, Pets = 10;
/// Nobody falls, so that the fight is as large in its last frame as in its first.
constexpr int Life = 100000000;

template<class Row, class Test> std::vector<int> IdsOf(Test fits) {
	std::vector<int> ids;
	for (const Row &row : Row::ms_table)
		if (fits(row)) ids.push_back(row.id());
	return ids;
}

/// Somewhere around the houses.
Cell FreeCell(int building) {
	for (;;)
		if (Cell cell{Random::Range(12, 32), Random::Range(8, 26)}; Arranging().IsCanplace({building, nullptr, cell}))
			return cell;
}

/// Every kind of building that outlasts its first attack, and the pets that have a gift.
void Fortify() {
	auto buildings = IdsOf<CSV::building_def>([](auto &row) { return row.building_type() < BuildingType::OneUse; });
	auto pets = IdsOf<CSV::pet_def>([](auto &row) { return row.pet_ai_type() != 0; });
	for (size_t i = 0; i < Buildings; i++) {
		int id = buildings[i % buildings.size()];
		auto build = Battlefield::Build(id, FreeCell(id));
		build->Hp = build->MaxHp = Life;
	}
	for (size_t i = 0; i < Pets; i++) Battlefield::Post(pets[i % pets.size()], FreeCell(buildings[0]));
	for (const auto &pet : Invasion().PlacePetList) pet->Hp = pet->MaxHp = Life;
}

/// Every kind that does not blow itself up, from both sides.
void Invade() {
	auto kinds = IdsOf<CSV::animal_attack_monster_else>([](auto &row) {
		MonsterInfo sample{.ID = row.id()};
		Monster::AddTalent(sample);
		return !MonsterTalents::Find(sample, MonsterTalents::Explosion);
	});
	for (size_t i = 0; i < Monsters; i++) {
		auto monster = Invaders().emplace_back(Monster::CreateMonster(kinds[i % kinds.size()], 0, 1, false, false, 1));
		Monster::AddTalent(*monster);
		monster->IsIncarnate = true;
		monster->Hp = monster->MaxHp = Life;
		monster->x = i % 2 == 0 ? Random::Range(33, 45) : Random::Range(1, 10);
		monster->y = Random::Range(2, 28);
		HomePanel::Me->InitMonsterItem(monster, int(Invaders().size()) - 1);
	}
	for (auto &[key, house] : Invasion().HomeBuildDic) house->Hp = house->MaxHp = Life;
}

/// A minute from the charge to the melee, without drawing; a frame is to take less than 4 ms. Without a window a frame
/// waits for the searches of the one before, so they are part of the time.
void InvasionFrame(benchmark::State &state, bool isFought) {
	Game game;
	game.Begin("on-guard");
	Game::Pass(0.1);
	Battlefield::Choose(101);
	if (isFought) {
		Fortify();
		Battlefield::StartRun();
		Invade();
	}
	std::vector<double> frames;
	for (auto _ : state) {
		auto begin = std::chrono::steady_clock::now();
		Engine::Step(1 / 60.0f);
		frames.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count());
	}
	if (IsRunning() != isFought) return state.SkipWithError("the run did not last");
	auto isHurt = [](auto &unit) { return unit->MaxHp == Life && unit->Hp < Life; };
	state.counters["monsters_hurt"] = double(std::ranges::count_if(Invaders(), isHurt));
	std::ranges::sort(frames);
	state.counters["ms_of_99_in_100"] = frames[frames.size() * 99 / 100];
	state.counters["ms_of_slowest"] = frames.back();
}
BENCHMARK_CAPTURE(InvasionFrame, of_a_great_fight, true)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3600)
    ->UseRealTime();
BENCHMARK_CAPTURE(InvasionFrame, baseline_of_the_idle_map, false)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3600)
    ->UseRealTime();

} // namespace
