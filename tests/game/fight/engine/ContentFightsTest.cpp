/*
 * Plays whole fights with the skills in the tables and checks that they end, keep their rules and
 * leave readable texts. Random fights are inspected by Watch after each turn, and their records
 * show which effects have acted. Effects that are always on leave no such record, so the second
 * test compares Course with and without a skill to prove that it matters. The last test writes out
 * the texts of the passive skills in three languages.
 */
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/save/FileSaveData.h"
#include "tables/group_skill_effect_def.h"
#include "tables/group_skill_passivity_def.h"
#include "tables/group_skill_set_def.h"
#include "tables/pet_def.h"
#include "tables/role_def.h"
#include "tests/game/fight/engine/Ring.h"

#include <cmath>
#include <set>

using namespace Effects;
using testing::IsEmpty;
using ContentFights = FightTest;

namespace {

/// Looks at a fight after every turn, and keeps the first thing that is wrong.
class Watch {
public:
	// The hook captures this, so a Watch must stay where it was built for as long as the fight
	// runs, and must be built before the first turn to see it.
	explicit Watch(FightSimulation &fight) : fight(fight) {
		fight.afterTurn = [this] { LookAtTurn(); };
	}
	std::string fault;

	void LookAtUnits() {
		fight.fightData->ForAllUnits([&](const FightUnit &unit) {
			if (!std::isfinite(unit.Damage) || !std::isfinite(unit.TotalDamage)) fault = "damage is no number";
			// A unit fills Size lines of its column from StartPoint down. Each of these cells must
			// be above zero while it lives and must not be once it is dead.
			for (int line = unit.StartPoint; line < unit.StartPoint + unit.Size; line++)
				if ((fight.fightData->Matrix(unit.IsPlayers())[line][unit.ColumnNum] > 0) == unit.IsDead())
					fault = "a cell is wrong";
			for (const ShieldData &shield : unit.ShieldDatas)
				if (!std::isfinite(shield.ShieldNum)) fault = "a shield is no number";
		});
	}

	void LookAtRecords(std::set<int> &effects) {
		for (const auto &[number, records] : fight.RoundFightProgressDic) {
			for (const auto &record : records) {
				for (const auto &[effect, hits] : record->DefendCode) {
					// Plain attacks are left out, since only skills are being collected. An effect
					// counts once it has hit somebody, except purification, which counts even with
					// an empty list of hits.
					if (!IsAttack(*record) && (!hits.empty() || IsPurification(effect))) effects.insert(effect);
					for (const UnitFightRecord &hit : hits)
						if (!std::isfinite(hit.InjureNum)) fault = "an amount is no number";
				}
			}
		}
	}

private:
	static bool IsAttack(const FightRecord &record) { return record.SkillID.empty() && !record.DefendCode.empty(); }

	/// Nobody attacks who was dead after the last turn, or barred before and after the skills that begin the round.
	void LookAtTurn() {
		const auto &records = fight.RoundFightProgressDic[fight.RoundNum];
		// The exchange stores the current round and returns the last one seen, so this branch runs
		// once, at the first turn of a new round.
		if (std::exchange(round, fight.RoundNum) != fight.RoundNum) {
			seen = 0;
			dead.clear();
			// A code listed twice was barred both before and after the opening skills. One listed
			// once was barred at only one of these moments and may attack.
			for (int code : fight.CannotAttDic[round])
				if (std::ranges::count(fight.CannotAttDic[round], code) > 1) dead.insert(code);
		}
		// New records are held against the set left by the previous turn, before it is rebuilt
		// below. Otherwise a unit that attacked and then fell in the same turn would be reported.
		for (; seen < records.size(); seen++)
			if (IsAttack(*records[seen]) && dead.contains(records[seen]->AttCode)) fault = "the dead attack";
		dead.clear();
		fight.fightData->ForAllUnits([&](const FightUnit &unit) {
			if (unit.IsDead()) dead.insert(NewFightUnitCode::GetUnitCode(*fight.fightData, unit));
		});
		LookAtUnits();
	}

	int round = 0;
	size_t seen = 0; ///< records of that round
	std::set<int> dead;
	FightSimulation &fight;
};

// Gathers the skill sets of roles and of pet species other than type 2, and expects no two owners
// to share a set.
std::set<int> SetsOfThePlayer() {
	std::set<int> sets;
	for (const auto &role : CSV::role_def::ms_table)
		EXPECT_TRUE(sets.insert(role.group_skill_set()).second) << role.id();
	for (const auto &species : CSV::pet_def::ms_table)
		if (species.type() != 2) EXPECT_TRUE(sets.insert(species.group_skill_set()).second) << species.id();
	return sets;
}

/// The hit points after each round of a fight in which a unit of that set has one skill of it, or none. Nothing else
/// there depends on the dice, so a difference is the skill's own doing. Scenes differ in how hard the enemy hits, and
/// in whether the unit stands in front.
std::string Course(int scene, int set, const Skill &skill, bool withIt, uint64_t seed) {
	constexpr int Venom = 8;
	// Eight scenes give might 1 to 4, each from the front and from the second column: scene 5 has
	// might 3 and column 1, so the first enemy attacks with 270.
	int might = 1 + scene / 2, column = scene % 2;
	TestSkill blast = AtOnce(Hurt, {3, 0, 0}).On(Foes), mend = AtOnce(Heal, {2, 0, 0}).On(Friends);
	TestSkill poison = Buff(Hurt, {1, 0, 0}).On(Foes).Once(),
	          disarm = Buff(Disarm, {10000, 0, 0}).On(Foes).Flat().Once().Lasts(1);
	// The poison takes number 8 unless skill 8 is itself on trial, where two different skills
	// would share one number.
	if (skill.id != Venom) poison.row.Set("id", Venom);
	// The unit on trial is ring[0]. The others supply wounds, healing, a buff, criticals, poison
	// and disarming, without which a skill that answers to such things would have nothing to act
	// on.
	Ring ring(
	    {{.attack = 50, .defence = 30, .hp = 800, .level = 30, .column = column, .skillSet = set},
	     {.attack = 40, .defence = 10, .hp = 1500, .line = 1, .skills = {mend}},
	     {.attack = 30, .hp = 300, .column = 1, .line = 1, .view = 1, .skillSet = 112}},
	    {{.attack = 90 * might,
	      .defence = 20,
	      .hp = 2500,
	      .wounds = 500,
	      .speed = 9,
	      .skills = {Buff(Raise, {101, 50, 0, 0}).Once(), mend}},
	     {.attack = 60, .defence = 20, .hp = 2000, .speed = 9, .crit = 10000, .line = 1, .skills = {blast, disarm}},
	     {.attack = 120 * might, .defence = 20, .hp = 900, .speed = 14, .column = 1, .view = 2, .skills = {poison}}});
	// The rest of the set is switched off in both runs, and the skill on trial only in the run
	// without it, so the two runs differ in that one skill.
	for (const Skill *other : UnitSkills::UnlockedSkills(120, set))
		if (other->id != skill.id || !withIt) ring[0].DisabledSkillIDs.push_back(other->id);
	std::string hp;
	// The hit points of all twelve rounds are strung together, so a difference that has evened out
	// by the end still shows.
	for (int round = 0; round < 12; round++) hp += ring.Rounds(1, NewFightType::其他, seed).Hp();
	return hp;
}

} // namespace

TEST_F(ContentFights, ThousandsEndAndKeepTheirRules) {
	std::set<int> recorded;
	int wins = 0;
	constexpr int Fights = 2000;
	for (uint64_t seed = 0; seed < Fights; seed++) {
		// The seed settles both the sides and the dice, so the seed printed by a failing check is
		// enough to play that fight again.
		FightSimulation fight(RandomSides(seed, 5), NewFightType::其他, 0, 0, seed);
		Watch watch(fight);
		fight.SetUp();
		for (int round = 1; round <= 30 && !fight.IsLoadEnd; round++) {
			fight.RunRound();
			// The units are looked at once more when the round is over, in case they changed after
			// its last turn.
			watch.LookAtUnits();
		}
		ASSERT_TRUE(fight.IsLoadEnd) << seed;
		int dealt = 0, taken = 0;
		fight.fightData->ForAllUnits([&](const FightUnit &unit) {
			dealt += unit.fightStatistic.DSP;
			taken += unit.fightStatistic.TakeDamage;
		});
		ASSERT_NEAR(dealt, taken, 5) << "the report of " << seed; // fractions are cut
		watch.LookAtRecords(recorded);
		ASSERT_EQ(watch.fault, "") << seed;
		wins += fight.FightResult == FightSimulation::Won;
	}
	// Between 101 and 1899 wins of 2000 will do. This guards the test itself: sides that nearly
	// always won or lost would exercise little.
	EXPECT_GT(wins, Fights / 20);
	EXPECT_LT(wins, Fights - Fights / 20);
	EXPECT_THAT(logged, IsEmpty());
	// What is always on leaves no record of its own: the next test sees those act.
	for (const auto &row : CSV::group_skill_passivity_def::ms_table)
		if (row.is_overlay() != Skill::AlwaysOn && (row.id() < 101 || row.id() > 105))
			EXPECT_TRUE(recorded.contains(row.effect_id())) << row.effect_id();
}

TEST_F(ContentFights, EverySkillOfThePlayerChangesAFight) {
	constexpr int Scenes = 8;
	std::set<int> acting;
	for (int set : SetsOfThePlayer()) {
		for (const Skill *skill : UnitSkills::UnlockedSkills(120, set)) {
			bool changes = false;
			for (int scene = 0; scene < Scenes && !changes; scene++) {
				std::string without = Course(scene, set, *skill, false, 0);
				// The control: without the skill, two seeds must give the same course. If they did
				// not, a difference found below could be mere luck.
				ASSERT_EQ(Course(scene, set, *skill, false, 1), without);
				// Three seeds, because a skill that acts by chance may stay idle in one of them.
				for (uint64_t seed = 0; seed < 3; seed++) changes |= Course(scene, set, *skill, true, seed) != without;
			}
			EXPECT_TRUE(changes) << skill->id << " " << skill->Name();
			acting.insert(skill->effect);
			// Follow-ups have no trial of their own, so they count as acting along with the skill
			// that brings them.
			for (const Skill *followUp : skill->followUps) acting.insert(followUp->effect);
		}
	}
	acting.insert(DragonPride); // no set has it: see ADragonWantsTheFrontToItself
	for (const auto &effect : CSV::group_skill_effect_def::ms_table)
		EXPECT_TRUE(acting.contains(effect.id())) << effect.id();
}

TEST_F(ContentFights, NoTextKeepsAPlaceholder) {
	constexpr int English = 2;
	Ring ring({{}}, {{}});
	// No round is fought. The units are only set up, so that buffs can be made between them.
	ring.Rounds(0);
	for (int language : {0, 1, 2}) {
		FileSaveData::Me->GSystem.language = language;
		for (int level : {1, 120}) {
			ring[0].UnitLv = level;
			for (const auto &row : CSV::group_skill_passivity_def::ms_table) {
				const Skill &skill = *Skill::Find(row.id());
				std::vector<std::string> texts = {
				    SkillTexts::GetSinleSkillSetDesc(level, skill.id, 50), SkillTexts::getTriggerTimeDesc(skill.id),
				    SkillTexts::GetBuffDesc(*SkillDispatch::CreateBuff(ring[0], ring[1], skill.id, 1))};
				if (skill.IsOfMonthCard() || IsPurification(skill.effect))
					texts.push_back(SkillTexts::GetBuffDesc(*SkillDispatch::CreateSideBuff(skill, 1)));
				if (skill.IsOfMonthCard() || std::set<int>{Taunt, Freeze, Sink, Collapse}.contains(skill.effect))
					texts.push_back(SkillTexts::GetPassiveDesc({.SkillID = skill.id}));
				for (const std::string &text : texts)
					EXPECT_TRUE(!text.empty() && text.find_first_of("{_") == text.npos && text.find("%%") == text.npos)
					    << skill.id << text;
				// English text must not keep the full-width semicolon or the Chinese list comma,
				// which would betray pieces joined for another language.
				for (const char *mark : {"；", "、"})
					EXPECT_TRUE(language != English || Join(texts, "").find(mark) == std::string::npos) << skill.id;
			}
		}
	}
	EXPECT_THAT(logged, IsEmpty());
}
