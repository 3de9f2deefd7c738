/*
 * Checks how a round of a museum raid carries wounds from one fight to the next, how it is rated
 * in stars, and how a raid's result turns into goods. No fight is played out: finished ones are
 * built from hit points and damage, stored in the round by FightEnd, and read back through
 * ReadHPData or Stars. The goods are worked out from small tables set up in the test, so the
 * expected numbers can be followed from the rows given there.
 */
#include "game/modes/museum/raids/attack/FightRound.h"
#include "game/items/PropInfo.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/attack/RaidSettlement.h"
#include "tables/museum_plunder_assessment.h"
#include "tables/museum_resource_machine.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gmock/gmock.h>

using Museum::FightRound;
using Museum::MuseumCombatProcess;

namespace {

// The raider stands on square 1 and the guard on square 2. Damage may exceed MaxHp, which is how a
// test makes somebody fall.
NewFightData Fight(int hp, float damage, int guardHp, float guardDamage) {
	NewFightData fight;
	fight.HeroSquareDic[1] = {
	    std::make_shared<FightUnit>(FightUnit{.UnitType = UnitTypes::Pet, .MaxHp = hp, .Damage = damage})};
	fight.MonsterSquareDic[2] = {std::make_shared<FightUnit>(
	    FightUnit{.UnitType = UnitTypes::OpponentHero, .MaxHp = guardHp, .Damage = guardDamage})};
	return fight;
}

TEST(FightRound, WhoeverWinsStaysWithHisWounds) {
	Json guard = Json::Object().Set("hero", 1), partner = Json::Object().Set("hero", 2);
	FightRound round(2, {guard, guard}, partner);
	EXPECT_EQ(round.GetRoundString(), "2-1 / 3");
	round.FightEnd(true, Fight(100, 60, 100, 130));
	EXPECT_EQ(round.GetRoundString(), "2-2 / 3");
	// The new fight starts without damage, and ReadHPData fills it in side by side: 60 of 100 lost
	// leaves the hero 40, while the guard's 130 went with the one who fell.
	NewFightData next = Fight(100, 0, 100, 0);
	round.ReadHPData(next, true);
	round.ReadHPData(next, false);
	EXPECT_EQ(next.HeroSquareDic[1][0]->Hp, 40);
	EXPECT_EQ(next.HeroSquareDic[1][0]->Damage, 60);
	EXPECT_FALSE(next.MonsterSquareDic[2][0]->IsDead()) << "the next one is unhurt";

	EXPECT_TRUE(round.Teammate().IsNull());
	// Now the raider falls and the guard survives with 1 of 55, so the partner steps in.
	round.FightEnd(false, Fight(100, 100, 55, 54));
	EXPECT_EQ(round.Teammate(), partner);
	// With at most 50 hit points, 54 damage would leave fewer than none, so the survivor is held
	// at 1.
	next = Fight(100, 0, 50, 0);
	round.ReadHPData(next, false);
	EXPECT_EQ(next.MonsterSquareDic[2][0]->Hp, 1) << "who lives goes on living";
	EXPECT_FALSE(round.RoundIsEnd());
	round.FightEnd(false, next);
	EXPECT_TRUE(round.RoundIsEnd());

	FightRound last(3, {guard}, partner);
	EXPECT_EQ(FightRound(3, {guard}, {}).GetRoundString(), "3 / 3");
	// 50 less 49.5 leaves 0.5, which counts as dead.
	last.FightEnd(false, Fight(100, 100, 50, 49.5f));
	next = Fight(100, 0, 50, 0);
	last.ReadHPData(next, false);
	EXPECT_TRUE(next.MonsterSquareDic[2][0]->IsDead()) << "half a hit point is none";
}

TEST(FightRound, Stars) {
	struct Case {
		const char *name;
		bool isTeam, isWon, guardFell;
		int rounds, theirStrength, stars;
	} cases[] = {
	    {"a quick win", false, true, false, 20, 100, 3},
	    {"a long one", false, true, false, 21, 100, 2},
	    {"a loss", false, false, false, 30, 100, 0},
	    {"that felled their hero", false, false, true, 3, 100, 1},
	    {"a leader's own long win", true, true, false, 25, 100, 3},
	    {"a team's long stand against stronger ones", true, false, false, 20, 300, 2},
	    {"a shorter one", true, false, true, 12, 300, 2},
	    {"against equals", true, false, false, 20, 100, 1},
	};
	Game game;
	// These rows set an opponent of 300 against the raid's 100 apart from one of equal strength:
	// the same 20 rounds earn 2 stars or 1.
	Museum::Museum::Instance->museumConfig.rewardMultiple = {{2, 2}, {0, 1}};
	for (auto &one : cases) {
		MuseumCombatProcess raid;
		raid.isTeam = one.isTeam;
		raid.combatFormationDic[1].formationIndex = 1;
		raid.combatDic[1] = 100;
		raid.opponentDefenseFormationTotalCombat = one.theirStrength;
		FightRound round(1, {Json::Object()}, {});
		NewFightData fight = Fight(100, 0, 100, one.guardFell ? 100 : 10);
		round.FightEnd(one.isWon, fight);
		EXPECT_EQ(round.Stars(raid, one.isWon, fight, one.rounds), one.stars) << one.name;
	}
	// Two guards are set and one has fallen, so the round is not over and even a won fight earns
	// nothing yet.
	MuseumCombatProcess team;
	team.isTeam = true;
	FightRound round(1, {Json::Object(), Json::Object()}, {});
	NewFightData fight = Fight(100, 0, 100, 100);
	round.FightEnd(true, fight);
	EXPECT_EQ(round.Stars(team, true, fight, 5), 0) << "a team's round counts as a whole";
}

TEST(RaidGoods, AreMultipliedSharedAndRegained) {
	Game game;
	OnlyRows machines(CSV::museum_resource_machine::ms_table, R"([
		{"id": 1, "resource_machine_id": 2, "lv": 3, "output_interval": 60, "max_time": 600, "output_type": [1],
			"output_id": [10244], "output_num": [5]}])");
	OnlyRows assessment(CSV::museum_plunder_assessment::ms_table, R"([
		{"id": 1, "star": 0},
		{"id": 2, "star": 3, "reward_type": [1, 505], "reward_id": [10244, 16010], "reward_num": [3, 2]}])");
	auto goods = [](MuseumCombatProcess &raid, const char *answer) {
		std::vector<std::pair<int, int>> list;
		for (auto &prop : Museum::RaidSettlement::GoodsOf(raid, *Json::Parse(answer)))
			list.emplace_back(prop->ID, prop->Num);
		return list;
	};
	using testing::ElementsAre;
	using testing::Pair;
	MuseumCombatProcess raid;
	EXPECT_THAT(goods(raid, R"({"rewardMultiple": 2})"), ElementsAre());
	// 90 at 5 for every 60 makes 7.5, cut down to 7. There is no machine row for "7_1", so it adds
	// nothing.
	EXPECT_THAT(goods(raid, R"({"plunderInfo": {"2_3": 90, "7_1": 50}})"), ElementsAre(Pair(10244, 7)));
	raid.totalStar = 3;
	// The row for 3 stars adds 3 to the 7, and 10 times 1.5 is 15; of the other prop 2 times 1.5
	// is 3.
	EXPECT_THAT(goods(raid, R"({"rewardMultiple": 1.5, "plunderInfo": {"2_3": 90}})"),
	            ElementsAre(Pair(10244, 15), Pair(16010, 3)));
	Museum::MuseumRecord::Record written{.star = 3, .rewardMultiple = 1.5};
	written.plunderInfo["2_3"] = 90;
	EXPECT_EQ(written.Goods()[0]->Num, 15) << "the records tell the same";
	raid.revengeRecord = std::make_shared<Museum::MuseumRecord::Record>();
	raid.revengeRecord->plunderInfo["2_3"] = 100;
	// 100 in the machine made 8, of which 50 percent is 4. The star goods are multiplied by 0.1
	// but do not drop below 1, hence 4 + 1 and 1.
	EXPECT_THAT(goods(raid, R"({"rewardMultiple": 0.1, "revengePara": 50})"),
	            ElementsAre(Pair(10244, 5), Pair(16010, 1)))
	    << "what was lost is not scaled";
	raid.revengeRecord = nullptr;
	raid.teamRecord = std::make_shared<Museum::MuseumRecord::TeamRecord>();
	raid.teamRecord->rewardPercent = 30;
	// A team member gets his percentage after the multiplying: 3 times 10 is 30, of which 30
	// percent is 9, and 20 gives 6.
	EXPECT_THAT(goods(raid, R"({"rewardMultiple": 10})"), ElementsAre(Pair(10244, 9), Pair(16010, 6)));
}

} // namespace
