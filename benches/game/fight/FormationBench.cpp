/*
 * Times simulated fights between two formations, without any screen. Sides builds both once, and
 * each pass runs a new simulation over that same data with the next seed, so passes differ but a
 * whole run can be repeated. The variants change one thing each: no skills, extra rows in the
 * skill table, or more units, where the slowest round counts. Their figures are meant to be
 * compared with one another.
 */
#include "benches/Bench.h"
#include "engine/Engine.h"
#include "game/config/BinaryStream.h"
#include "game/config/CSVManager.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "tables/group_skill_passivity_def.h"

#include <chrono>

namespace {

constexpr int Rounds = 10;

/// The hero and companions against as many boars, each with the three skills that a companion has at level 10. All see
/// the enemy, and are too tough to fall within ten rounds.
class Sides {
public:
	std::shared_ptr<NewFightData> data = std::make_shared<NewFightData>();

	Sides(int ofASide, bool withSkills) {
		constexpr int Species[] = {10030, 11002, 11003, 11004, 11005, 11006, 11007, 11010, 11020, 11030, 11031, 11034};
		constexpr int Level = 10, Lines = 4, Boar = 50101, FirstSet = 31, Sets = 12;
		CSVManager::LoadAll("tab");
		EquipManager::Me().SetIsCheck(true);
		Hero::CreateHero(0, 1, "Ann");
		PlayerData::GetHero()->StrengthenLv = Level;
		data->HeroUnitInfo = {.UnitID = 1};
		// Starts at 1 because the hero is one of the side: six means five companions, on 0_1, 0_2,
		// 0_3, 1_0 and 1_1. The twelve species repeat from the thirteenth companion on.
		for (int i = 1; i < ofASide; i++) {
			auto pet = PetData::CreatPet(Species[(i - 1) % std::size(Species)]);
			pet->StarStrengthenLV = Level;
			pet->awakenLv = 4;
			data->UnitList.push_back(PetData::UnitAt(Format("{0}_{1}", i / Lines, i % Lines), *pet));
			data->UnitList.back()->NewFightSzie = 1;
		}
		NewFightTypeModule::InitHeroUnit_2(*data, true, NewFightType::推塔);
		// The boars fill columns of four, so number 5 stands in column 1 at point 1. Its skill set
		// is 31 + (5 + 6) % 12 = 42, and number 6 begins again with 31.
		for (int i = 0; i < ofASide; i++) {
			data->MonsterUnitList.push_back(Monster::CreateMonster(Boar, 0, 1, false, false));
			data->MonsterSquareDic[i / Lines].push_back(
			    std::make_shared<FightUnit>(FightUnit{.UnitType = UnitTypes::Monster,
			                                          .UnitID = Boar,
			                                          .UnitIndex = i,
			                                          .resTabID = 1,
			                                          .UnitLv = Level,
			                                          .SkillSetID = FirstSet + (i + 6) % Sets,
			                                          .ColumnNum = i / Lines,
			                                          .StartPoint = i % Lines,
			                                          .ViewRange = 5,
			                                          .MaxHp = 20000,
			                                          .NewFightAttPara = {1, 0.3f, 1, 1}}));
		}
		// Comes last, when both sides are filled, or units added later would keep their skills.
		if (!withSkills) data->ForAllUnits([](FightUnit &unit) { unit.SkillSetID = 0; });
	}
	~Sides() { Engine::End(); }

	/// Calls `round(fight)` ten times for a new fight of them, and says how many records that made.
	template<class Round> size_t Fight(uint64_t seed, Round &&round) const {
		// The units are shared by all fights of these sides, so the damage noted in the last one
		// has to be cleared. The method is const, yet what `data` points to can be changed.
		ForUnits(data->MonsterSquareDic, [](FightUnit &unit) { unit.Damage = 0; });
		FightSimulation fight(data, NewFightType::推塔, 0, 0, seed);
		fight.SetUp();
		for (int i = 0; i < Rounds; i++) round(fight);
		size_t records = 0;
		for (const auto &[number, ofRound] : fight.RoundFightProgressDic) records += ofRound.size();
		return records;
	}
};

/// The skill table with so many copies of its first row behind it.
std::shared_ptr<const CSV::TableRows> WithUnusedSkills(int count) {
	// The tables have to be loaded by now, which building a Sides does.
	const CSV::CSVTable &table = CSV::group_skill_passivity_def::ms_table;
	std::string_view rows = table.Rows()->File();
	// Puts the header with the row count before the bytes and reads the result as a table; a count
	// that does not match the bytes is a fault.
	auto tableOf = [&](size_t rowCount, std::string_view bytes) {
		BinaryStream file;
		for (int word : {0, int(rowCount), 0}) file.Write(word);
		file.Write(bytes, false);
		return CSV::TableRows::Read(table.Shape(), file.GetBuffer());
	};
	// The length of a row is not known, as texts and lists vary, so the first one is found by
	// trial: one byte more each time until it reads as a table of one row. It starts behind the
	// id, which every row has.
	size_t length = sizeof(int);
	while (tableOf(1, rows.substr(0, length)).fault != CSV::TableRows::Fault::None) length++;
	BinaryStream all;
	all.Write(rows, false);
	for (int i = 0; i < count; i++) {
		// Each copy gets an id of its own, from 100000 on, and then the first row's bytes without
		// their id. 2,000 copies end at 101999.
		all.Write(100000 + i);
		all.Write(rows.substr(sizeof(int), length - sizeof(int)), false);
	}
	return tableOf(table.size() + count, all.GetBuffer()).rows;
}

void Measure(benchmark::State &state, const Sides &sides) {
	uint64_t seed = 0;
	size_t records = 0;
	// The seed also counts the fights: after 500 passes it is 500. Making the simulation and
	// setting it up are part of the time.
	for (auto _ : state) records += sides.Fight(seed++, [](FightSimulation &fight) { fight.RunRound(); });
	// The library divides this by the time taken, which gives fights per second.
	state.counters["fights"] = {double(seed), benchmark::Counter::kIsRate};
	// An average: 12,000 records in 500 fights show as 24. A change here tells that the fights
	// themselves have changed, not just their speed.
	state.counters["records"] = double(records) / double(seed);
	state.counters["skill rows"] = double(CSV::group_skill_passivity_def::ms_table.size());
}

} // namespace

// The sides are built before the loop starts and live until Measure returns, so neither building
// nor ending them is timed.
static void FormationWithoutSkills(benchmark::State &state) { Measure(state, Sides(6, false)); }
BENCHMARK(FormationWithoutSkills)->Unit(benchmark::kMicrosecond);

/// At least 1,000 fights a second, and at most 4 times the time without skills.
static void FormationSixAgainstSix(benchmark::State &state) { Measure(state, Sides(6, true)); }
BENCHMARK(FormationSixAgainstSix)->Unit(benchmark::kMicrosecond);

/// At most 1.1 times that.
static void FormationWithUnusedSkills(benchmark::State &state) {
	Sides sides(6, true);
	auto rows = WithUnusedSkills(2000);
	// Hands over a plain pointer without ownership, so `rows` is held here while the fights are
	// measured.
	CSV::group_skill_passivity_def::ms_table.Set(rows.get());
	sides.Fight(0, [](FightSimulation &) {}); // the table is indexed once, not for each fight
	Measure(state, sides);
}
BENCHMARK(FormationWithUnusedSkills)->Unit(benchmark::kMicrosecond);

/// The time is that of the slowest round of each fight: under 4 ms.
static void FormationSlowestRoundOfTwenty(benchmark::State &state) {
	using Watch = std::chrono::steady_clock;
	Sides sides(20, true);
	uint64_t seed = 0;
	for (auto _ : state) {
		// Begins at zero for each fight. Rounds of 1, 3 and 2 ms count as 3, and the reported time
		// is the mean of these over the fifty fights. Setting up a fight is left out.
		std::chrono::duration<double> slowest{};
		sides.Fight(seed++, [&](FightSimulation &fight) {
			auto start = Watch::now();
			fight.RunRound();
			// The type is named because the clock's difference has another one than `slowest`.
			slowest = std::max<decltype(slowest)>(slowest, Watch::now() - start);
		});
		state.SetIterationTime(slowest.count());
	}
}
BENCHMARK(FormationSlowestRoundOfTwenty)->UseManualTime()->Iterations(50)->Unit(benchmark::kMicrosecond);
