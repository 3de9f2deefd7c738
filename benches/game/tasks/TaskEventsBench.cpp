#include "benches/Bench.h"
#include "engine/base/Texts.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/TaskbarNature.h"
#include "game/units/Hero.h"
#include "game/world/entry/EnterGameModule.h"
#include "tables/achievement_role_function.h"
#include "tests/Game.h"

namespace {

struct Tasks : BenchFixture {
	std::unique_ptr<Game> game;

	void SetUp(benchmark::State &) override {
		game = std::make_unique<Game>();
		PlayerData::Clear();
		Hero::CreateHero(0, 1, "Ann");
		EnterGameModule::CreateGame();
		game->Pass(1);
	}
	void TearDown(benchmark::State &) override { game.reset(); }
};

/// What every item that the player gets tells the tasks: timber, for which achievements wait.
BENCHMARK_F(Tasks, Item_received)(benchmark::State &state) {
	for (auto _ : state) {
		TaskbarModule::UpdateTaskbarState_Type5(1, 10002, 1);
		TaskbarModule::UpdateTaskbarState_Type5_2();
		TaskbarModule::UpdateTaskbarState_Type222();
		TaskbarModule::UpdateTaskbarState_Type223(1, 1);
	}
}

/// Baseline: only walking through all achievements for each of these events, with a look at the records that count.
BENCHMARK_F(Tasks, Item_received_baseline_WalkOfTheTable)(benchmark::State &state) {
	for (auto _ : state)
		for (int type : {5, 222, 223})
			for (auto &row : CSV::achievement_role_function::ms_table)
				if (row.achievement_type() == type)
					benchmark::DoNotOptimize(PlayerData::Me->TaskbarDic.Find(AsText(row.id())));
}

} // namespace
