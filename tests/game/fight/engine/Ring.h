#pragma once

#include "engine/base/Report.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "tests/game/config/ChangedRows.h"

#include <gmock/gmock.h>

#include <optional>

inline namespace FormationTests {

/// A row of the skill table for a test. It counts in percent, and is certain in every round unless it says otherwise.
class TestSkill {
public:
	TestSkill(int overlay, int effect, const std::vector<float> &parameters);

	/// Its one group of targets; at first that is the unit itself.
	TestSkill &On(int camp, int position = 3, int column = 0, int count = 0);
	TestSkill &Ranked(int ranking, bool highest);
	/// Further columns: `"is_percent": 0`.
	TestSkill &With(const std::string &columns);
	TestSkill &Flat() { return With(R"("is_percent": 0)"); }
	TestSkill &Once() { return With(R"("trigger_start": 0)"); }
	TestSkill &Lasts(int rounds) { return With(Format(R"("trigger_still_time_para": {0})", rounds)); }
	TestSkill &When(int time, int para);
	/// It is in no set: only other skills name it.
	TestSkill &Apart(int id);

	Json row;
	bool isInSet = true;
};
inline TestSkill AtOnce(int effect, const std::vector<float> &p = {}) { return {0, effect, p}; }
inline TestSkill Buff(int effect, const std::vector<float> &p = {}) { return {1, effect, p}; }
inline TestSkill Always(int effect, const std::vector<float> &p = {}) { return {2, effect, p}; }
inline constexpr int Friends = 1, Foes = 2;

/// A unit whose numbers can be worked out by hand. It always hits, and does nothing unless it is given an attack.
struct Fighter {
	int attack = 0, defence = 0, hp = 1000, wounds = 0, speed = 10, dodge = 0, crit = 0, race = 0, level = 0;
	int column = 0, line = 0, size = 1, view = 5;
	int type = 0;     ///< a pet or a monster unless given
	int skillSet = 0; ///< of the content, in place of `skills`
	std::vector<TestSkill> skills;
};
using Fighters = std::vector<Fighter>;

/// The tables and a hero, without a screen. It listens to what is logged.
class FightTest : public testing::Test {
protected:
	FightTest();
	~FightTest();
	std::vector<std::string> logged;
};

/// Two sides of fighters, and the rows of their skills, which have the ids from 9001 on.
class Ring {
public:
	Ring(const Fighters &players, const Fighters &enemies);

	std::shared_ptr<NewFightData> data = std::make_shared<NewFightData>();
	std::optional<FightSimulation> fight;

	/// Sets the fight up when it is first called.
	Ring &Rounds(int count, NewFightType type = NewFightType::其他, uint64_t seed = 1);
	/// In the order in which they were given, the player's first.
	FightUnit &operator[](size_t number) { return *units[number]; }
	/// "1000 900 | 850".
	std::string Hp() const;

private:
	FightUnits units;
	std::optional<ChangedRows> skillRows, setRows;
};

/// Sides of the content's heroes, companions and beasts by chance, the same for the same seed.
std::shared_ptr<NewFightData> RandomSides(uint64_t seed, int mostOfASide);

} // namespace FormationTests
