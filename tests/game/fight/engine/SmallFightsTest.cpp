/*
 * Runs whole fights of a few units with made-up skills and compares what is left with results
 * worked out by hand. A table row names the two sides, the rounds to fight and the expected
 * outcome; a Ring turns it into a fight, plays the rounds and reports the hit points. Most numbers
 * are chosen so that a wrong order of steps or a wrong target ends in another result. The last
 * tests look past the hit points at the result of the fight, the round it ended in and the state
 * of single units.
 */
#include "tests/game/fight/engine/Ring.h"

using namespace Effects;

namespace {

/// The hit points of all units after some rounds, worked out by hand.
struct Case {
	const char *name;
	// Skills get the ids 9001, 9002 and so on through the players and then the enemies. Some rows
	// rely on it: with one skill on the player's side, the first enemy skill is 9002.
	Fighters players, enemies;
	// Players, a bar, then enemies, each side in the order it is written in the row and not in the
	// order of its cells. A blow may take a unit below zero, so -700 is a proper value.
	const char *hp;
	// Effects that run out need at least one round more than they last, or the row could not show
	// that they end.
	int rounds = 1;
};

class SmallFights : public FightTest {
protected:
	// Each row gets a fight of its own, so nothing carries over from one to the next. The name is
	// printed on a mismatch, since the failing line is the same for the whole table.
	void Expect(const std::vector<Case> &cases) {
		for (const Case &c : cases) EXPECT_EQ(Ring(c.players, c.enemies).Rounds(c.rounds).Hp(), c.hp) << c.name;
		// Checked once after the whole table: anything logged by any of its fights fails the test,
		// even when all the hit points are right.
		EXPECT_THAT(logged, testing::IsEmpty());
	}
};

// What a fighter leaves out takes a default. The rows build on 1000 hit points, no attack and a
// speed of 10, so Plain takes 100 from Idle in a round and gets nothing back.
const Fighter Plain{.attack = 100}, Idle{};
// Adds a normal attack of 100 to the skills. Where only the skills should do damage, Caster is
// used, whose own blow takes nothing.
Fighter Striker(std::vector<TestSkill> skills) { return {.attack = 100, .skills = std::move(skills)}; }
Fighter Caster(std::vector<TestSkill> skills) { return {.skills = std::move(skills)}; }
// The percentage is of the target's highest hit points, not of the caster's attack: 100 from a
// unit of 1000 and 50 from one of 500. Two blasts take 200 from 1000, not 190, because what is
// left does not matter.
TestSkill Blast(float percent = 10) { return AtOnce(Hurt, {percent, 0, 0}).On(Foes); }
// 10000 stands for a certain chance. Flat is needed: the row "no control in percent" gives the
// same 10000 without it, and the stun does not happen.
TestSkill Sure(int effect) { return Buff(effect, {10000, 0, 0}).On(Foes).Flat(); }
// Writes the target fields over those the skill came with, so a Blast that is meant for all foes
// reaches just the unit that struck.
TestSkill OnAttacker(TestSkill skill) { return skill.With(R"("object_camp": [2], "object_select_type": [2])"); }
// One unit in each of the first three columns. The one in the middle has 500 hit points, so a
// share of 10 percent shows as 50 there and as 100 on the others. It copies Idle at start-up and
// therefore has to stand below it.
const Fighters ThreeDeep = {Idle, {.hp = 500, .column = 1}, {.column = 2}};

} // namespace

// The row "all in turn" fixes the order of the steps. Attack 100 is raised to 120, half of the
// defence of 60 makes it 150, and softening to 40 percent leaves 60. The guard takes 15 of that,
// and the critical hit turns 45 into 67, its fraction dropped. The flat reduction of 10 leaves 57.
// True damage of 20 skips the softening, guard and reduction but is critical too, which adds 30.
// The 87 in all leave 913, and a tenth of them, cut to 8, returns to the attacker.
TEST_F(SmallFights, TheDamageChain) {
	// Other numbers to know before changing a step: defence takes at most four fifths, so 101
	// against 9999 still does 20. A reduction of all damage is applied twice to a skill, 100 to 50
	// to 25. Those who shelter a friend take a fifth of what is left, not of the blow: 20, then 16
	// of the remaining 80, which leaves 64 for the target. Anger stops growing at half health:
	// with 80 percent lost it counts two steps of 25, so the attack is 120.
	Expect({
	    {"attack alone", {Plain}, {Idle}, "1000 | 900"},
	    {"defence of half the attack halves it", {Plain}, {{.defence = 50}}, "1000 | 950"},
	    {"defence takes four fifths at most", {{.attack = 101}}, {{.defence = 9999}}, "1000 | 980"},
	    {"nothing against nothing", {Idle}, {Idle}, "1000 | 1000"},
	    {"a miss", {Plain}, {{.dodge = 10000000}}, "1000 | 1000"},
	    {"a critical hit", {{.attack = 100, .crit = 10000}}, {Idle}, "1000 | 850"},
	    {"a beast against scales", {{.attack = 100, .race = 1}}, {{.race = 3}}, "1000 | 890"},
	    {"40 pierce, and 60 meet the defence",
	     {Striker({Always(Pierce, {40, 0, 0})})},
	     {{.defence = 30}},
	     "1000 | 930"},
	    {"true damage is critical too",
	     {{.attack = 100, .crit = 10000, .skills = {Always(TrueDamage, {20, 0, 0})}}},
	     {Idle},
	     "1000 | 820"},
	    {"of two true damages the last counts",
	     {Striker({Always(TrueDamage, {20, 0, 0}), Always(TrueDamage, {5, 0, 0})})},
	     {Idle},
	     "1000 | 895"},
	    {"half its defence on top",
	     {{.attack = 100, .defence = 40, .skills = {Buff(DefenceToDamage, {50, 0, 0})}}},
	     {Idle},
	     "1000 | 880"},
	    {"softened to 70, exposed to 105",
	     {Striker({Buff(Expose, {150, 0, 0}).On(Foes)})},
	     {{.speed = 20, .skills = {Buff(Soften, {70, 0, 0})}}},
	     "1000 | 895"},
	    {"a reduction of attacks spares skills",
	     {Striker({Blast()})},
	     {Caster({Always(Reduce, {7, 30, 0, 0})})},
	     "1000 | 830"},
	    {"one of all damage meets a skill twice",
	     {Caster({Blast()})},
	     {Caster({Always(Reduce, {0, 50, 0, 0})})},
	     "1000 | 975"},
	    {"a cap of 5 percent", {{.attack = 200}}, {Caster({Always(DamageCap, {5, 0})})}, "1000 | 950"},
	    {"a shield of 150 lasts a blow and a half",
	     {Plain},
	     {Caster({AtOnce(Raise, {103, 15, 0, 0}).Once().Lasts(5)})},
	     "1000 | 950",
	     2},
	    {"a shield runs out", {Plain}, {Caster({AtOnce(Raise, {103, 50, 0, 0}).Once().Lasts(1)})}, "1000 | 900", 2},
	    {"a guard takes 30", {Plain}, {Idle, {.column = 1, .skills = {Buff(Guard, {30, 0})}}}, "1000 | 930 970"},
	    {"friends of its column take a fifth each",
	     {Plain},
	     {Caster({Always(Sheltered, {20, 0}).On(Friends, 1)}),
	      {.line = 1, .skillSet = 112},
	      {.line = 2, .skillSet = 112},
	      {.column = 1, .skillSet = 112}},
	     "1000 | 936 980 984 1000"},
	    {"reflection grows with its owner's level",
	     {Plain},
	     {{.level = 10, .skills = {Always(Reflect, {20, 1, 0})}}},
	     "970 | 900"},
	    {"reflection of skills", {Caster({Blast()})}, {Caster({Always(Reflect, {50, 0, 0, 4})})}, "950 | 900"},
	    {"life steal",
	     {{.attack = 100, .wounds = 500, .skills = {Always(LifeSteal, {25, 0, 0})}}},
	     {Idle},
	     "525 | 900"},
	    {"anger counts down to half",
	     {{.attack = 100, .wounds = 800, .skills = {Always(Anger, {100, 25, 10, 0})}}},
	     {Idle},
	     "200 | 880"},
	    {"whoever life steal has healed beyond his health is as angry as unhurt",
	     {{.attack = 100, .wounds = -500, .skills = {Always(Anger, {100, 25, 10, 0})}}},
	     {Idle},
	     "1500 | 900"},
	    {"strikes of 100 and 60", {Striker({Always(Strikes, {100, 60})})}, {Idle}, "1000 | 840"},
	    {"all in turn: 120 + 30, 60 left, 45 after the guard, 67 critical, 57, and 30 true",
	     {{.attack = 100,
	       .defence = 60,
	       .crit = 10000,
	       .skills = {Buff(Raise, {100, 20, 0, 0}), Buff(DefenceToDamage, {50, 0, 0}),
	                  Always(TrueDamage, {20, 0, 0}).Flat()}}},
	     {Caster({Buff(Soften, {40, 0, 0}), Always(Reduce, {2, 10, 0, 0}).Flat(), Always(Reflect, {10, 0, 0})}),
	      {.column = 1, .skills = {Buff(Guard, {25, 0})}}},
	     "992 | 913 985"},
	});
}

// The front column is tried first, and within it the line nearest to the attacker, the upper one
// on a tie. View limits how far a unit reaches across the columns, so a unit in the second column
// with a view of 1 hits nothing until FarSight adds 1. Hiding, taunts, marks and confusion change
// the choice. Speed orders the blows; on equal speed the player's side begins.
TEST_F(SmallFights, WhomAttacksHit) {
	// In some rows only the exact number tells the order. "Of equals the column filled first" ends
	// at 0 because the blow of 1000 falls first and ends the fight; with the blow of 100 before it
	// the enemy would stand at -100. For the mark and the pursuit, the highest hit points are
	// picked: 1000 before 950. The mark then moves to the 950, which ends at 850, while the
	// pursuit strikes the same unit twice, down to 800.
	Expect({
	    {"the nearest line, upper first",
	     {{.attack = 100, .line = 1}},
	     {{.line = 2}, {.line = 0}, {.column = 1, .line = 1}},
	     "1000 | 1000 900 1000"},
	    {"a tall unit aims lower", {{.attack = 100, .size = 3}}, {Idle, {.line = 1}}, "1000 | 1000 900"},
	    {"too short a view", {Idle, {.attack = 100, .column = 1, .view = 1}}, {Idle}, "1000 1000 | 1000"},
	    {"a longer one",
	     {Idle, {.attack = 100, .column = 1, .view = 1, .skills = {Buff(FarSight, {1, 0, 0}).Flat()}}},
	     {Idle},
	     "1000 1000 | 900"},
	    {"blinded", {{.attack = 100, .view = 1}}, {Caster({Buff(Blind, {1, 0, 0}).On(Foes).Flat()})}, "1000 | 1000"},
	    {"fission goes on behind", {Striker({Always(Fission, {2, 60, 0, 0})})}, ThreeDeep, "1000 | 940 440 1000"},
	    {"reach", {Striker({Buff(Reach, {5})})}, ThreeDeep, "1000 | 1000 500 900"},
	    {"a mark is chosen anew",
	     {Striker({Always(Mark).On(Foes, 3, 0, 1).Ranked(2, true)})},
	     {{.hp = 950}, {.column = 1}},
	     "1000 | 850 900",
	     2},
	    {"a pursuit stays",
	     {Striker({Always(Pursuit).On(Foes, 3, 0, 1).Ranked(2, true)})},
	     {{.hp = 950}, {.column = 1}},
	     "1000 | 950 800",
	     2},
	    {"hidden in one round of two",
	     {Plain},
	     {Caster({Always(Hide).Lasts(1).With(R"("trigger_type_para": 2)")}), {.column = 1}},
	     "1000 | 900 800",
	     3},
	    {"who resists hiding sees",
	     {Striker({Always(Resist, {1, 10, 10000, 0, 0})})},
	     {Caster({Buff(Hide)}), {.column = 1}},
	     "1000 | 900 1000"},
	    {"a taunt ends with its unit",
	     {Plain},
	     {Idle, {.hp = 100, .column = 1, .skills = {Buff(Taunt).On(Foes).Lasts(5)}}},
	     "1000 | 900 0",
	     2},
	    {"confused", {Plain, {.line = 1}}, {Caster({Sure(ConfuseAttack)})}, "1000 900 | 1000"},
	    {"on a tie the player is first", {{.attack = 1000}}, {{.attack = 1000}}, "1000 | 0"},
	    {"else the faster", {{.attack = 1000}}, {{.attack = 1000, .speed = 11}}, "0 | 1000"},
	    {"of equals the column filled first",
	     {{.attack = 1000, .column = 1}, {.attack = 100}},
	     {Idle},
	     "1000 1000 | 0"},
	});
}

// The second number given to On chooses the rule: 1 is the caster's own column, 2 a column counted
// from the front, 3 a ranking, 4 a column counted from the back, 5 the column before and 6 the one
// behind. Counting past the last column stops there, so the fifth of three is the third. With 4 as
// the first number, the skill takes over the targets of the skill whose id follows.
TEST_F(SmallFights, WhomSkillsHit) {
	// Puts the caster between a friend in column 0 and one in column 3. From column 2 the column
	// before is 0, because the empty column 1 is passed over; from column 0 there is none, and the
	// skill hits nobody.
	auto from = [](int column, TestSkill skill) {
		return Fighters{Idle, {.column = column, .line = 1, .skills = {skill}}, {.column = 3}};
	};
	// A skill set apart as 9100 does nothing by itself here; it acts through the skill it refers
	// to. The follow-up adds 5 percent to its leader's 10, giving 850, and stays silent in the
	// second round when its leader fires once. If the leader is upgraded to 30 percent, the
	// follow-up goes along: 300 + 50 leave 650. Skill 1176 is known by its id and gives its caster
	// 40 for each of three targets, 500 to 620.
	Expect({
	    {"all", {Caster({Blast()})}, ThreeDeep, "1000 | 900 450 900"},
	    {"the two lowest",
	     {Caster({Blast().On(Foes, 3, 0, 2).Ranked(2, false)})},
	     {Idle, {.hp = 500, .line = 1}, {.hp = 700, .line = 2}},
	     "1000 | 1000 450 630"},
	    {"the second column from the front", {Caster({Blast().On(Foes, 2, 2)})}, ThreeDeep, "1000 | 1000 450 1000"},
	    {"far behind is the last", {Caster({Blast().On(Foes, 2, 5)})}, ThreeDeep, "1000 | 1000 500 900"},
	    {"the second from the back", {Caster({Blast().On(Foes, 4, 2)})}, ThreeDeep, "1000 | 1000 450 1000"},
	    {"its own column", from(2, Blast().On(Foes, 1)), ThreeDeep, "1000 1000 1000 | 1000 500 900"},
	    {"the column before", from(2, Blast().On(Friends, 5)), {Idle}, "900 1000 1000 | 1000"},
	    {"none before the first", from(0, Blast().On(Friends, 5)), {Idle}, "1000 1000 1000 | 1000"},
	    {"the column behind", from(2, Blast().On(Friends, 6)), {Idle}, "1000 1000 900 | 1000"},
	    {"its side without itself", from(2, Blast().On(5)), {Idle}, "900 1000 900 | 1000"},
	    {"not those of a species",
	     {Caster({Blast().With(R"("skill_invalid_type": [1], "skill_invalid_id": [10030])")})},
	     {Idle},
	     "1000 | 1000"},
	    {"not those with a skill",
	     {Caster({Blast().With(R"("skill_invalid_type": [2], "skill_invalid_id": [9002])")})},
	     {Caster({Always(Mark)}), {.line = 1}},
	     "1000 | 1000 900"},
	    {"the attacker", {Plain, {.line = 1, .view = 0}}, {Caster({OnAttacker(Blast()).When(1, 2)})}, "900 1000 | 900"},
	    {"locked to the attack",
	     {Striker({Blast().When(2, 2).With(R"("is_lock_object": 1)")})},
	     ThreeDeep,
	     "1000 | 800 500 1000"},
	    {"a follow-up shares the targets",
	     {Caster({Blast().On(Foes, 4, 1), Blast(5).On(4, 9001).Apart(9100)})},
	     ThreeDeep,
	     "1000 | 1000 500 850"},
	    {"and rests with its skill",
	     {Caster({Blast().Once(), Blast(5).On(4, 9001).Apart(9100)})},
	     {Idle},
	     "1000 | 850",
	     2},
	    {"an upgrade replaces, and leads the follow-up",
	     {Caster({Blast().With(R"("expand_passivity_id": 9002)"), Blast(30), Blast(5).On(4, 9001).Apart(9100)})},
	     {Idle},
	     "1000 | 650"},
	    {"a confused skill",
	     {Caster({Blast()}), {.line = 1}},
	     {{.speed = 20, .skills = {Sure(ConfuseSkills)}}},
	     "1000 900 | 1000"},
	    {"skill 1176 repays its caster for each target",
	     {{.wounds = 500, .skills = {Blast().With(R"("id": 1176)")}}},
	     ThreeDeep,
	     "620 | 900 450 900"},
	    {"a wild card", {Striker({Always(WildCard, {9100}), Blast().Apart(9100)})}, ThreeDeep, "1000 | 800 500 1000"},
	});
}

// Strengthening and weakening buffs follow different rules when they meet. A later raise replaces
// an earlier one even if it is smaller (110 damage, not 150), the stronger exposure stays (200,
// not 150), and a fourth harm is refused, so three times 10 percent lower the attack to 70 and the
// 50 never counts. A buff marked as stacking grows each round: 110, 120 and 130 leave 640.
TEST_F(SmallFights, BuffsAndControl) {
	// Poison takes its share once in each round it lasts: 2 percent of 1000 for three rounds is
	// 60. A fourth parameter of 2 holds it back until its second round, which leaves two bites and
	// 960.
	auto poison = [](std::vector<float> p = {2, 0, 0}) { return Buff(Hurt, p).On(Foes).Once().Lasts(3); };
	// Aimed at the foes, so an enemy who carries it weakens the player.
	auto lower = [](float percent) { return Buff(Lower, {100, percent, 0, 0}).On(Foes); };
	// Heals its caster by a tenth of the highest hit points, 100 here, before wounds and weakening
	// cut it.
	TestSkill mend = AtOnce(Heal, {10, 0, 0});
	// Some results show how fractions are treated. With 62.5 percent lost, 4 percent for each 10
	// gives 6.25 * 4 = 25, so the switch is proportional and does not count whole steps. Weakening
	// on both ends multiplies: 100 halved and then cut by 20 percent heals 40. Enemies meant to
	// act first have a speed of 20, since control or wounds that came after the player's turn
	// would change nothing. The silenced striker carries a blast of 20 percent, so that the 900
	// can come from its attack alone.
	Expect({
	    {"every third round from the second",
	     {Caster({Blast().With(R"("trigger_start_para": 2, "trigger_type_para": 3)")})},
	     {Idle},
	     "1000 | 800",
	     7},
	    {"a buff of two rounds", {Striker({Buff(Raise, {100, 50, 0, 0}).Once().Lasts(2)})}, {Idle}, "1000 | 600", 3},
	    {"one until round 2",
	     {Striker({Buff(Raise, {100, 50, 0, 0}).Lasts(2).With(R"("trigger_still_time": 1)")})},
	     {Idle},
	     "1000 | 600",
	     3},
	    {"stacks", {Striker({Buff(Raise, {4, 10, 0, 0, 1})})}, {Idle}, "1000 | 640", 3},
	    {"a raise replaces any other",
	     {Striker({Buff(Raise, {100, 50, 0, 0}), Buff(Raise, {100, 10, 0, 0})})},
	     {Idle},
	     "1000 | 890"},
	    {"the stronger exposure stays",
	     {Striker({Buff(Expose, {200, 0, 0}).On(Foes), Buff(Expose, {150, 0, 0}).On(Foes)})},
	     {Idle},
	     "1000 | 800"},
	    {"a fourth harm is refused", {Plain}, {Caster({lower(10), lower(10), lower(10), lower(50)})}, "1000 | 930"},
	    {"poison", {Caster({poison()})}, {Idle}, "1000 | 940", 5},
	    {"poison that begins in its second round", {Caster({poison({2, 0, 0, 2})})}, {Idle}, "1000 | 960", 5},
	    {"flat damage stops at twice the attack",
	     {{.attack = 100, .level = 60, .view = 0, .skills = {AtOnce(Hurt, {7, 0.05f, 0}).On(Foes).Flat()}}},
	     {Idle},
	     "1000 | 793"},
	    {"damage by the hit points of the start",
	     {Caster({AtOnce(HurtByHp, {10, 0, 0}).On(Foes)})},
	     {Idle},
	     "1000 | 800",
	     2},
	    {"healing stops at the top", {{.wounds = 150, .skills = {mend}}}, {Idle}, "1000 | 1000", 2},
	    {"a severe wound gives 30 percent back",
	     {{.wounds = 500, .skills = {mend}}},
	     {{.speed = 20, .skills = {Buff(SevereWound, {30, 0}).On(Foes).Once().Lasts(2)}}},
	     "660 | 1000",
	     3},
	    {"weakened on both ends",
	     {{.wounds = 500, .skills = {mend}}},
	     {{.speed = 20,
	       .skills = {Buff(WeakenGiven, {0, 0, Heal, 50, 0, 0}).On(Foes),
	                  Buff(WeakenTaken, {1, 2, 0, 20, 0, 0}).On(Foes)}}},
	     "540 | 1000"},
	    {"resisted", {Caster({Blast()})}, {Caster({Always(Resist, {2, 2, 10000, 0, 0})})}, "1000 | 1000"},
	    {"disarmed", {Striker({Blast()})}, {{.speed = 20, .skills = {Sure(Disarm)}}}, "1000 | 900"},
	    {"silenced", {Striker({Blast(20)})}, {{.speed = 20, .skills = {Sure(Silence)}}}, "1000 | 900"},
	    {"stunned", {Striker({Blast()})}, {{.speed = 20, .skills = {Sure(Stun)}}}, "1000 | 1000"},
	    {"no control in percent", {Plain}, {Caster({Buff(Stun, {10000, 0, 0}).On(Foes)})}, "1000 | 900"},
	    {"frozen for two rounds", {Plain}, {Caster({Buff(Freeze, {50}).On(Foes).Once().Lasts(1)})}, "1000 | 900", 3},
	    {"a cleansing waits for its moment",
	     {Caster({AtOnce(Cleanse, {1}).On(Friends).Once()})},
	     {Caster({poison().With(R"("trigger_start_para": 2)")})},
	     "1000 | 1000",
	     4},
	    {"a dispelling finds another player's side",
	     {Striker({AtOnce(Dispel, {1}).On(Foes), Buff(Raise, {100, 50, 0, 0})})},
	     {{.type = UnitTypes::OpponentPet, .skills = {Buff(Soften, {10, 0, 0})}}},
	     "1000 | 850"},
	    {"an antidote", {Caster({AtOnce(RemoveListed, {9002})})}, {{.speed = 20, .skills = {poison()}}}, "1000 | 1000"},
	    {"another player's units ignore buffs on one attack",
	     {Idle},
	     {{.attack = 100, .type = UnitTypes::OpponentPet, .skills = {Buff(Raise, {4, 50, 0, 0})}}},
	     "900 | 1000"},
	    {"attack made a share of the caster's",
	     {{.attack = 40, .view = 0, .skills = {Buff(Assimilate, {4, 50, 0}).On(Foes)}}},
	     {Plain},
	     "980 | 1000"},
	    {"hit points too", {{.hp = 400, .skills = {AtOnce(Assimilate, {104, 50, 0}).On(Foes)}}}, {Idle}, "400 | 200"},
	    {"only by the weaker",
	     {{.attack = 40, .speed = 11, .view = 0, .skills = {Buff(AssimilateIfWeaker, {14, 4, 50, 0}).On(Foes)}}},
	     {Plain},
	     "900 | 1000"},
	    {"4 percent attack for each 10 lost",
	     {{.attack = 100, .wounds = 625, .skills = {Always(AttributeSwitch, {1, 10, 4, 4, 0})}}},
	     {Idle},
	     "375 | 875"},
	    {"a halo ends with its owner",
	     {Plain,
	      {.hp = 100,
	       .line = 1,
	       .skills = {Always(Halo, {9100}).On(Friends), Always(Raise, {100, 50, 0, 0}).Apart(9100)}}},
	     {{.attack = 100, .line = 1}},
	     "900 0 | 750",
	     2},
	    {"or shines for two rounds after its death",
	     {Plain,
	      {.hp = 100,
	       .line = 1,
	       .skills = {Always(Halo, {9100}).On(Friends).With(R"("trigger_start": 3, "trigger_start_para": 3)"),
	                  Always(Raise, {100, 50, 0, 0}).Apart(9100)}}},
	     {{.attack = 100, .line = 1}},
	     "700 0 | 500",
	     4},
	    {"a detonating one",
	     {Striker({Always(DetonatingHalo, {9100}).On(Foes),
	               AtOnce(Hurt, {5, 0, 0}).With(R"("trigger_start": 4)").Apart(9100)})},
	     {{.skillSet = 112}},
	     "1000 | 850"},
	    {"more highest hit points for a round",
	     {{.wounds = 100, .skills = {Buff(Raise, {1, 50, 0, 0}).Once().Lasts(1)}}},
	     {Idle},
	     "1400 | 1000"},
	});
}

// Covers what happens around a unit's fall and what is set off by being hit. A revival works once:
// the second blow of 1000 takes the 300 down to -700. A unit at the brink keeps 1 hit point and is
// no longer aimed at, so the next blow goes to the unit behind it. An answer does not call forth
// another answer, otherwise two units that answer each other would never finish.
TEST_F(SmallFights, FallingAndAnswering) {
	// Makes a skill fire when its owner falls, after it has no hit points left.
	const char *atDeath = R"("trigger_start": 3)";
	// Numbers worth tracing: the collapse strips the raise between two blows, so the first does
	// 200 * 1.5 = 300 and the second 100 * 1.5 = 150, leaving 550. Sink waits until 20 percent are
	// lost, which is after the second blow, and costs the attacker round 3, so three blows of four
	// land. The last three rows want no change at all from a switch that leads back to its source,
	// has a step of zero or starts from an attribute that gives it nothing to count.
	Expect({
	    {"felled just before its blow",
	     {Plain, {.line = 1}},
	     {Caster({OnAttacker(Blast(100)).When(1, 1)})},
	     "0 0 | 1000"},
	    {"it rises once", {{.attack = 1000}}, {Caster({Always(Revive, {30, 0, 0})})}, "1000 | 300"},
	    {"not twice", {{.attack = 1000}}, {Caster({Always(Revive, {30, 0, 0})})}, "1000 | -700", 2},
	    {"from poison too",
	     {Caster({Buff(Hurt, {100, 0, 0}).On(Foes)})},
	     {Caster({Always(Revive, {30, 0, 0})})},
	     "1000 | 300"},
	    {"a friend wakes it",
	     {{.wounds = 1000}, {.line = 1, .skills = {AtOnce(Revive, {25, 0, 0}).On(Friends)}}},
	     {Idle},
	     "250 1000 | 1000"},
	    {"held at the brink, and passed over",
	     {{.attack = 1000}},
	     {Caster({Buff(Brink, {2, 0, 0})}), {.hp = 5000, .column = 1}},
	     "1000 | 1 4000",
	     2},
	    {"until its time is up",
	     {{.attack = 1000}},
	     {Caster({AtOnce(Brink, {2, 0, 0})}), {.hp = 5000, .column = 1}},
	     "1000 | 0 3000",
	     3},
	    {"or it is saved",
	     {{.attack = 1000, .skills = {Buff(Disarm, {10000, 0, 0}).Flat().When(2, 2)}}},
	     {Caster({Buff(Brink, {3, 50, 0})}),
	      {.column = 1, .skills = {AtOnce(Heal, {10, 0, 0}).On(5).Once().With(R"("trigger_start_para": 2)")}}},
	     "1000 | 151 1000",
	     5},
	    {"a chance blow that is survived", {Caster({AtOnce(ChanceBlow, {10000, 6}).On(Foes)})}, {Idle}, "1000 | 940"},
	    {"and one that is not", {Caster({AtOnce(ChanceBlow, {0, 6}).On(Foes)})}, {Idle}, "1000 | 0"},
	    {"a last blow with its follow-up",
	     {{.attack = 1000}},
	     {Caster({Blast().With(atDeath), Blast(5).On(4, 9001).Apart(9100)})},
	     "850 | 0"},
	    {"an answer to critical hits only",
	     {Plain, {.attack = 100, .crit = 10000, .line = 1}},
	     {Caster({OnAttacker(Blast()).With(R"("trigger_start": 4, "trigger_start_para": 3)")})},
	     "1000 900 | 750"},
	    {"answers are not answered",
	     {Striker({Blast().With(R"("trigger_start": 4, "trigger_start_para": 5)")})},
	     {{.view = 0, .skills = {Blast().With(R"("trigger_start": 4)")}}},
	     "900 | 900"},
	    {"numbed after 200, for round 3", {Plain}, {Caster({OnAttacker(Always(Sink, {20, 100}))})}, "1000 | 700", 4},
	    {"a collapse strips buffs",
	     {{.attack = 100, .crit = 10000, .skills = {Buff(Raise, {100, 100, 0, 0}).Once()}}},
	     {Caster({Always(Collapse, {100, 0})})},
	     "1000 | 550",
	     2},
	    {"a switch that leads back gives nothing",
	     {Striker({Always(AttributeSwitch, {14, 10, 4, 4, 0}), Always(AttributeSwitch, {4, 10, 14, 14, 0}),
	               Always(AttributeSwitch, {1, 10, 1, 1, 0})})},
	     {Idle},
	     "1000 | 900"},
	    {"so does one without a step",
	     {{.attack = 100, .wounds = 500, .skills = {Always(AttributeSwitch, {1, 0, 4, 4, 0})}}},
	     {Idle},
	     "500 | 900"},
	    {"or without a start",
	     {Striker({Always(AttributeSwitch, {16, 10, 4, 4, 0}), Buff(Raise, {16, 5, 0, 0}).Flat()})},
	     {{.view = 0}},
	     "1000 | 900"},
	});
}

// A fight ends when a side has nobody left who can stand, or when 30 rounds are over. Who has won
// is looked at right after a blow or a skill, but a death by poison is noticed at the start of the
// next round.
TEST_F(SmallFights, EndWhenASideHasFallen) {
	const struct {
		const char *name;
		Fighters players, enemies;
		// The result is 1 for a win and 2 for all else in the table: a loss, both sides fallen or
		// time run out. The round is where the counter stands at the end, so 31 means that all 30
		// rounds were fought.
		int result, round;
	} cases[] = {
	    {"a win", {Plain}, {Idle}, 1, 10},
	    {"nobody wins", {Idle}, {Idle}, 2, 31},
	    {"no enemy at all", {Idle}, {}, 1, 1},
	    {"killed by a skill just before the blow", {Striker({Blast(100).When(2, 1)})}, {Idle}, 1, 1},
	    {"killed by reflection", {{.attack = 100, .hp = 50}}, {Caster({Always(Reflect, {50, 0, 0})})}, 2, 1},
	    {"both fall", {{.attack = 1000, .hp = 50}}, {Caster({Always(Reflect, {50, 0, 0})})}, 2, 1},
	    {"the guard falls too", {{.attack = 2000}}, {Idle, {.column = 1, .skills = {Buff(Guard, {50, 0})}}}, 1, 1},
	    {"poison is noticed in the next round", {Caster({Buff(Hurt, {100, 0, 0}).On(Foes)})}, {{.view = 0}}, 1, 2},
	    {"or after the last one",
	     {Caster({Buff(Hurt, {100, 0, 0}).On(Foes).With(R"("trigger_start_para": 30)")})},
	     {{.view = 0}},
	     1,
	     31},
	    {"only the brink is left",
	     {Caster({Buff(Brink, {5, 0, 0})})},
	     {Caster({Buff(Hurt, {100, 0, 0}).On(Foes)})},
	     2,
	     2},
	};
	for (auto &c : cases) {
		Ring ring(c.players, c.enemies);
		// More rounds than a fight can have, so that each one comes to its own end.
		ring.Rounds(40);
		EXPECT_TRUE(ring.fight->IsLoadEnd) << c.name;
		EXPECT_EQ(ring.fight->FightResult, c.result) << c.name;
		EXPECT_EQ(ring.fight->RoundNum, c.round) << c.name;
	}
}

// Once a fight is decided, nothing that was still due at the end of the round happens. In the
// first fight the player's poison would take all of his 1000 hit points, but his blow has already
// won.
TEST_F(SmallFights, AfterTheLastBlowPoisonHurtsNobodyAndTheFallenHangOn) {
	Ring ring({{.attack = 1000}}, {Caster({Buff(Hurt, {100, 0, 0}).On(Foes)})});
	ring.Rounds(1);
	EXPECT_EQ(ring.fight->FightResult, FightSimulation::Won);
	EXPECT_EQ(ring[0].HpLeft(), 1000);

	// Speeds set the order: the enemy at 20 strikes the first unit down to the brink, then the
	// second at 5 fells the enemy. The brink must hold the first unit at 1 after the victory
	// instead of letting it drop to 0.
	Ring brink({{.hp = 50, .skills = {AtOnce(Brink, {5, 0, 0})}}, {.attack = 1000, .speed = 5, .column = 1}},
	           {{.attack = 100, .speed = 20}});
	brink.Rounds(1);
	EXPECT_EQ(brink.fight->FightResult, FightSimulation::Won);
	EXPECT_EQ(brink[0].HpLeft(), 1);
}

// The same attack of 100 becomes 125 when the unit has the front column to itself, stays 100 when
// it shares that column, and falls to 80 when it stands in column 3 behind two others.
TEST_F(SmallFights, ADragonWantsTheFrontToItself) {
	constexpr int Pangolin = 11030;
	const struct {
		Fighters players;
		int state, attack;
	} cases[] = {{{Plain}, 1, 125},
	             {{Plain, {.line = 1}}, 0, 100},
	             {{{.attack = 100, .column = 3}, Idle, {.column = 1}}, 2, 80}};
	for (auto &c : cases) {
		Ring ring(c.players, {Idle});
		// Set before the first round, since the damage of that round already depends on the
		// species.
		ring[0].UnitID = Pangolin;
		ring.Rounds(1);
		EXPECT_EQ(NewFightSkillModule::UnitDragonsState(*ring.data, ring[0]), c.state);
		// Units are counted from the players on, so this index is the one enemy, and its Damage is
		// what the blow did to it.
		EXPECT_EQ(ring[c.players.size()].Damage, c.attack);
	}
}
