#include "benches/Bench.h"
#include "engine/draw/Video.h"
#include "engine/scene/Hold.h"
#include "engine/ui/Canvas.h"
#include "game/fight/encounters/FightEventPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "tests/Game.h"
#include "tests/game/world/NewGame.h"

namespace {

/// A drawn frame of a fight that nobody can win, stopped after the first turn of that round. By round 30 the log has
/// some 240 lines; such a frame should take at most 1.5 times as long as one of round 1.
void FightFrame(benchmark::State &state, int round) {
	constexpr int Boar = 50101, Unbeatable = 1000000;
	Game game;
	Game::Pass(10);
	EnterNewGame();
	auto boar = Monster::CreateMonster(Boar, 0, 1, false, false, 1);
	boar->Hp = boar->MaxHp = Unbeatable;
	auto screen = Open<FightEventPanel>();
	screen->Init(0, boar, false, false, 1, FightType::其他);
	while (screen->GetFight().RoundNum < round) {
		PlayerData::GetHero()->Hp = 500;
		Game::Pass(0.1);
	}
	Game::Pass(1.5);
	Clock::Hold pause;
	pause.Begin();

	auto draw = [] { Video::Picture(Video::Size(), [](Painter &painter) { Canvas::Draw(painter); }); };
	draw(); // reads the pictures
	for (auto _ : state) {
		Engine::Step(1 / 60.0f);
		draw();
	}
}
BENCHMARK_CAPTURE(FightFrame, drawn_in_round_30, 30)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FightFrame, drawn_baseline_in_round_1, 1)->Unit(benchmark::kMillisecond);

} // namespace
