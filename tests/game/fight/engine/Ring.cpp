/*
 * Builds small fights for tests. A TestSkill collects the columns of one skill row, and Ring turns
 * Fighters into units, numbers their skills and writes the rows into the skill tables. Rounds then
 * creates the simulation on its first call and drives it, and Hp reads the result. The tables and
 * the hero come from FightTest, so its constructor has to run before a Ring or RandomSides is
 * made.
 */
#include "tests/game/fight/engine/Ring.h"

#include "engine/Engine.h"
#include "game/config/CSVManager.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tables/group_monster_gather.h"
#include "tables/group_skill_passivity_def.h"
#include "tables/group_skill_set_def.h"
#include "tables/pet_def.h"
#include "tables/role_def.h"

inline namespace FormationTests {

// These defaults aim at the unit itself. Later calls set the same columns again, as On does with
// object_camp, so the last call wins.
TestSkill::TestSkill(int overlay, int effect, const std::vector<float> &parameters) {
	With(R"("name": "Test", "object_camp": [0], "trigger_start": 1, "trigger_start_para": 1, "trigger_type_rand": 10000,
		"is_percent": 1, "effect_limit": 100)");
	Json list = Json::Array();
	for (float parameter : parameters) list.Add(parameter);
	row.Set("is_overlay", overlay).Set("effect_id", effect).Set("effect_para", list);
}

TestSkill &TestSkill::With(const std::string &columns) {
	Json given = Json::Parse("{" + columns + "}").value();
	for (const auto &[column, value] : given.Members()) row.Set(column, value);
	return *this;
}

TestSkill &TestSkill::On(int camp, int position, int column, int count) {
	return With(Format(R"("object_camp": [{0}], "object_position": [{1}], "object_position_para1": [{2}],
		"object_position_para2": [{3}])",
	                   camp, position, column, count));
}

TestSkill &TestSkill::Ranked(int ranking, bool highest) {
	return With(
	    Format(R"("object_select_type": [1], "object_select_type_para1": [{0}], "object_select_type_para2": [{1}])",
	           ranking, int(highest)));
}

TestSkill &TestSkill::When(int time, int para) {
	return With(Format(R"("attack_trigger_start": {0}, "attack_trigger_start_para": {1})", time, para));
}

TestSkill &TestSkill::Apart(int id) {
	// The id set here also keeps Ring from giving the skill the next free number.
	isInSet = false;
	row.Set("id", id);
	return *this;
}

FightTest::FightTest() {
	CSVManager::LoadAll("tab");
	EquipManager::Me().SetIsCheck(true);
	Hero::CreateHero(0, 1, "Ann");
	// Listening starts last, so whatever is logged while the tables load does not count in a
	// test's messages.
	ListenToReports([this](Severity, std::string_view text) { logged.emplace_back(text); });
}

FightTest::~FightTest() {
	// The listener writes to a member of this object, so it is removed before the object goes and
	// before the engine ends.
	ListenToReports({});
	Engine::End();
}

static FightUnit UnitOf(const Fighter &fighter, bool players) {
	constexpr int Dog = 10030;
	FightUnit unit{.UnitType = fighter.type ? fighter.type
	                           : players    ? UnitTypes::Pet
	                                        : UnitTypes::Monster,
	               .UnitID = Dog,
	               .UnitIndex = -1,
	               .resTabID = 1,
	               .UnitLv = fighter.level,
	               .UnitRace = fighter.race,
	               .AwakeLv = fighter.view,
	               .SkillSetID = fighter.skillSet,
	               .ColumnNum = fighter.column,
	               .StartPoint = fighter.line,
	               .Size = fighter.size,
	               .ViewRange = fighter.view,
	               .MaxHp = fighter.hp,
	               .Hp = fighter.hp - fighter.wounds,
	               .Damage = float(fighter.wounds)};
	// Attack and defence are each stored under two numbers, which must agree. Wounds are not an
	// attribute: they lower Hp and fill Damage, so 300 wounds of 1000 give Hp 700 and MaxHp 1000.
	const std::pair<int, int> attributes[] = {
	    {1, fighter.hp},     {4, fighter.attack}, {100, fighter.attack}, {9, fighter.defence}, {101, fighter.defence},
	    {14, fighter.speed}, {15, 100},           {16, fighter.dodge},   {23, fighter.crit},   {24, 150}};
	for (auto [id, value] : attributes) unit.AttribDic[AsText(id)] = AsText(value);
	return unit;
}

Ring::Ring(const Fighters &players, const Fighters &enemies) {
	Json skills = Json::Array(), sets = Json::Array();
	int nextId = 9001;
	for (const Fighters *side : {&players, &enemies}) {
		for (const Fighter &fighter : *side) {
			auto unit = std::make_shared<FightUnit>(UnitOf(fighter, side == &players));
			data->Side(side == &players)[fighter.column].push_back(unit);
			// A plain pointer for access by number. The columns in data own the unit.
			units.push_back(unit.get());
			Json ids = Json::Array();
			for (TestSkill skill : fighter.skills) {
				if (!skill.row.Has("id")) skill.row.Set("id", nextId++);
				if (skill.isInSet) ids.Add(skill.row["id"]);
				skills.Add(skill.row);
			}
			// A fighter without skills keeps the content's set named by skillSet. One with skills
			// gets a set of its own, 9000 plus its number, even if all of them are Apart and the
			// set is empty.
			if (fighter.skills.empty()) continue;
			unit->SkillSetID = 9000 + int(units.size());
			sets.Add(Json().Set("id", unit->SkillSetID).Set("skill_id", ids));
		}
	}
	if (skills.Size() == 0) return;
	skillRows.emplace(CSV::group_skill_passivity_def::ms_table, skills.Write());
	setRows.emplace(CSV::group_skill_set_def::ms_table, sets.Write());
}

Ring &Ring::Rounds(int count, NewFightType type, uint64_t seed) {
	// Type and seed count only on the first call. Rounds(1, type) followed by Rounds(30) goes on
	// with the same fight to 31 rounds, and a count of 0 only sets up.
	if (!fight) fight.emplace(data, type, 0, 0, seed).SetUp();
	while (count-- > 0) fight->RunRound();
	return *this;
}

std::string Ring::Hp() const {
	std::vector<std::string> sides[2];
	// Values below zero are kept, so a blow beyond the last hit point shows as "-80".
	for (const FightUnit *unit : units) sides[!unit->IsPlayers()].push_back(AsText(Truncate(unit->HpLeft())));
	return Join(sides[0], " ") + " | " + Join(sides[1], " ");
}

// All chance comes from one Dice, so adding or moving a draw changes the sides of every seed. The
// saved hero is overwritten with the drawn one.
std::shared_ptr<NewFightData> RandomSides(uint64_t seed, int mostOfASide) {
	Dice dice(seed);
	auto pick = [&](const auto &table) -> auto & { return table.begin()[dice.Below(int(table.size()))]; };
	auto data = std::make_shared<NewFightData>();
	HeroInfo &hero = *PlayerData::GetHero();
	hero.ID = pick(CSV::role_def::ms_table).id();
	hero.StrengthenLv = dice.Below(25);
	data->HeroUnitInfo = {.UnitID = hero.ID, .ColumnNum = dice.Below(2)};

	int nextLine[NewFightUnitCode::Columns] = {};
	nextLine[data->HeroUnitInfo.ColumnNum] = 1;
	// Only a pet that was placed counts. A species of type 2, or one too large for the rest of its
	// column, is drawn again. With mostOfASide 6 there are at most five pets beside the hero.
	for (int pets = dice.Below(mostOfASide); pets > 0;) {
		const CSV::pet_def &species = pick(CSV::pet_def::ms_table);
		int column = dice.Below(NewFightUnitCode::Columns);
		if (species.type() == 2 || !NewFightUnitCode::IsOnGrid(column, nextLine[column], species.group_grid()))
			continue;
		auto pet = PetData::CreatPet(species.id());
		pet->StarStrengthenLV = dice.Below(40);
		pet->awakenLv = dice.Below(4);
		data->UnitList.push_back(PetData::UnitAt(Format("{0}_{1}", column, nextLine[column]), *pet));
		nextLine[column] += species.group_grid();
		pets--;
	}
	NewFightTypeModule::InitHeroUnit_2(*data, true, NewFightType::其他);

	float strength = 1 + float(dice.Below(3));
	NewFightTypeModule::InitMonsterUnit_2(*data, pick(CSV::group_monster_gather::ms_table).id(),
	                                      {strength, strength, 1}, dice.Below(40));
	ForUnits(data->MonsterSquareDic, [&](FightUnit &unit) {
		// About half of the monsters trade their own skills for a random set.
		if (dice.Below(2)) unit.SkillSetID = pick(CSV::group_skill_set_def::ms_table).id();
	});
	return data;
}

} // namespace FormationTests
