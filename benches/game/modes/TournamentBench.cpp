#include "benches/Bench.h"
#include "engine/Engine.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/PeakPVPData.h"
#include "game/modes/tournament/PeakPVPPanel.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"
#include "tests/game/net/Online.h"

#include <algorithm>
#include <chrono>

namespace {

double TimeOf(const std::function<void()> &step) {
	using Clock = std::chrono::steady_clock;
	auto start = Clock::now();
	step();
	return std::chrono::duration<double>(Clock::now() - start).count();
}

/// The longest frame of a second at the tournament's main screen, after something has happened.
void LongestFrame(benchmark::State &state, const std::function<void()> &prepare, const std::function<void()> &happens,
                  const double *onlyThis = nullptr) {
	Game game;
	game.Begin("boss-hunter");
	Online::LogIn(game, 100);
	PeakPVP::PeakPVPData::Instance->isFirstEnroll = false;
	PeakPVP::PeakPVPPanel::Enter();
	Game::Pass(2);
	prepare();
	for (auto _ : state) {
		double longest = TimeOf([&] { happens(), Engine::Step(1 / 60.0f); });
		for (int frame = 0; frame < 60; frame++) longest = std::max(longest, TimeOf([] { Engine::Step(1 / 60.0f); }));
		state.SetIterationTime(onlyThis ? *onlyThis : longest);
		PeakPVP::PeakPVP::CloseOtherPanel();
		Game::Pass(1);
	}
}

void TournamentBaselineOfTheRestingScreen(benchmark::State &state) {
	LongestFrame(
	    state, [] {}, [] {});
}
BENCHMARK(TournamentBaselineOfTheRestingScreen)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

/// These two should take 3 ms more than the baseline at the most.
void TournamentAtEight(benchmark::State &state) {
	LongestFrame(
	    state, [] {},
	    [] { Online::Do(R"(push onEvent {"eventType": 2001, "content": {"time": 20, "confirmToken": 5}})"); });
}
BENCHMARK(TournamentAtEight)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

/// Of thirty rounds, five against five.
void TournamentReport(benchmark::State &state) {
	static Json record;
	auto fight = [] {
		auto &house = PlayerData::GetPetHouse();
		house.clear();
		for (int id : {11002, 11003, 11004, 10030, 11020}) {
			house.push_back(PetData::CreatPet(id));
			house.back()->ProjectionDataDic[KeyOf(PetProjectionType::巅峰对决)] = Format("{0}_0", house.size() - 1);
		}
		auto &battle = PeakPVP::PeakPVP::Instance->battleData;
		Json lineUp = PeakPVP::PeakPVPBattleData::GetBattleFormation(), tough = Json::Array();
		for (const Json &pet : lineUp["petList"].Elements()) {
			Json attributes = pet["attribute"];
			tough.Add(Json(pet).Set("attribute", attributes.Set("1", "100000000").Set("4", "1")));
		}
		Json own = Json::Object().Set("userID", FileSaveData::UserID());
		Json other = Json::Object().Set("userID", 7).Set("battleArrayData", lineUp.Set("petList", tough));
		battle.Init_BattleUserList(Json::Object().Set("battleUserList", Json::Array().Add(own).Add(other)));
		battle.Fight();
		Game::Pass(2);
		record = (*battle.battleData)["fightData"];
		PeakPVP::PeakPVP::CloseOtherPanel();
		Game::Pass(1);
	};
	// Only what is done at once: on made-up time the next frame also waits for the service, as no player's does.
	// Copying the record stands for writing it down after the fight.
	double sending = 0;
	auto send = [&] { PeakPVP::PeakPVP::Instance->PreloadFightProgressFinish(1, 30, 10000, 0, record); };
	LongestFrame(
	    state, fight, [&] { sending = TimeOf(send); }, &sending);
}
BENCHMARK(TournamentReport)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
