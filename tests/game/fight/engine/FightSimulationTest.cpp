/*
 * Runs whole fights and checks what they leave: hit points, statistics, hints and reports. Some
 * tests compare the full texts of fights between random sides. The others build a Ring of a few
 * fighters whose results can be worked out by hand. The first call of Rounds sets a Ring up, so
 * units, worn items, month cards and map events have to be ready before it. Hit points are
 * compared as text, the player's side before the enemy's.
 */
#include "engine/base/Random.h"
#include "engine/scene/Node.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/engine/TalismanModule.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/items/Backpack.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/save/files/SlotFile.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/units/HeroInfo.h"
#include "game/units/TalismanSystem.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/Wuxing_def.h"
#include "tables/addition_attribute_effect_def.h"
#include "tables/addition_attribute_equipment_def.h"
#include "tables/group_monster_gather.h"
#include "tables/group_skill_passivity_def.h"
#include "tables/talisman_def.h"
#include "tables/talisman_effect_def.h"
#include "tests/game/fight/engine/Ring.h"

using namespace Effects;
using testing::ElementsAre;
using testing::IsEmpty;
using Simulation = FightTest;

static std::string Document(uint64_t sides, uint64_t seed) {
	FightSimulation fight(RandomSides(sides, 6), NewFightType::其他, 0, 0, seed);
	fight.Run();
	return fight.FightProcessToText();
}

TEST_F(Simulation, OneSeedGivesOneFightWhoeverLooksOn) {
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	// Guards against a seed that is ignored: more than 20 of the 30 pairs of sides must fight
	// differently with seed 8 than with seed 7.
	int movedByTheSeed = 0;
	for (uint64_t sides = 0; sides < 30; sides++) {
		std::string atOnce = Document(sides, 7);
		movedByTheSeed += Document(sides, 8) != atOnce;

		FightSimulation fight(RandomSides(sides, 6), NewFightType::其他, 0, 0, 7);
		float usual = world.MonsterAttAddOn;
		// Between rounds the loop disturbs shared state that the fight must not depend on. The
		// doubling begins after SetUp, so the monsters' addition has to be taken in by then.
		for (fight.SetUp(); !fight.IsLoadEnd;) {
			world.MonsterAttAddOn *= 2;
			fight.RunRound();
			Random::Range(0, 100);
			NewFightSkillModule::SetFightData(fight.fightData);
			fight.fightData->ForAllUnits([&](FightUnit &unit) {
				for (int id : {1, 14, 100}) NewFightTypeModule::GetUnitAttrib(*fight.fightData, unit, id);
				NewFightSkillModule::Hide(unit);
				NewFightSkillModule::IsCanUseSkill(unit);
				NewFightSkillModule::IsCanAtt(unit);
			});
			// The static fight data and round number are left wrong, so the next RunRound cannot
			// rely on what it finds there.
			NewFightSkillModule::SetFightData(nullptr);
			NewFightSkillModule::SetNowRoundNum(17);
		}
		// Put back before the check, because a failing ASSERT leaves the test at once and the next
		// sides need the usual value.
		world.MonsterAttAddOn = usual;
		ASSERT_TRUE(fight.FightProcessToText() == atOnce) << sides;
	}
	EXPECT_GT(movedByTheSeed, 20);
}

TEST_F(Simulation, TakesOneDrawFromRandom) {
	auto sides = RandomSides(3, 6);
	Random::Seed(5);
	// Finds the number that follows a single DrawSeed. A fight without a given seed must leave
	// Random at the same place, so its rounds may not draw from it.
	FightSimulation::DrawSeed();
	int next = Random::Range(0, 1000000);
	Random::Seed(5);
	FightSimulation(sides, NewFightType::其他).Run();
	EXPECT_EQ(Random::Range(0, 1000000), next);
}

TEST_F(Simulation, TheLastFightsRoundDoesNotMoveTheStart) {
	// The skill raises attribute 1, the hit points, by 50 percent from round 5 on. If the leftover
	// round 9 counted, MaxHp would be 1500.
	Ring ring({{.skills = {Always(Raise, {1, 50, 0, 0}).With(R"("trigger_start_para": 5)")}}}, {{}});
	NewFightSkillModule::SetNowRoundNum(9);
	NewFightTypeModule::ResetUnitHp(*ring.data);
	EXPECT_EQ(ring[0].MaxHp, 1000);
	EXPECT_EQ(ring.Rounds(0, NewFightType::推塔)[0].UnitHpDatas[0].MaxHpNum, 1000);
}

TEST_F(Simulation, ChangesNoSaveAndNoRow) {
	auto sides = RandomSides(11, 6);
	auto everything = [&] {
		JsonWriter to;
		for (const SlotFile &file : SlotFile::All()) file.members.Write(file.root, to);
		for (const auto &pet : sides->UnitList) WriteSaved(*pet, to);
		return to.text + std::string(CSV::group_monster_gather::ms_table.Rows()->File()) +
		       std::string(CSV::group_skill_passivity_def::ms_table.Rows()->File());
	};
	GameInfoData::Me->newFightTypeSystem->MonsterDeadTimesDic[AsText(sides->MonsterGatherID)] = 3;
	std::string before = everything();
	FightSimulation(sides, NewFightType::新副本秋天, 3000006).Run();
	EXPECT_TRUE(everything() == before);
}

TEST_F(Simulation, TheNextFightOfARunKeepsOnlyWounds) {
	MonthCardManager::IsBuyMonthCard = true;
	MonthCardManager::Present().MonthCardSkillIDs = {0, 103, 0};
	Ring ring({{.attack = 500, .skills = {Always(Halo, {21}).On(Friends), Always(Pursuit).On(Foes)}}},
	          {{.attack = 100}});
	// Card skill 103 takes a tenth off the enemy's 100, and one blow lands before the enemy falls:
	// 1000 - 90 = 910.
	EXPECT_EQ(ring.Rounds(30).Hp(), "910 | -80");
	auto measured = ring[0].UnitHpDatas.size();

	NewFightTypeModule::PassFight(*ring.data);
	NewFightTypeModule::ResetUnitState(*ring.data);
	// Only the enemy is made whole. The player keeps the 90 damage, so the second fight goes from
	// 910 to 820.
	ring[1].Damage = 0;
	ring.fight->Run();
	EXPECT_EQ(ring.Hp(), "820 | -80");
	// Counted after the second fight: records, effects or halo skills left over from the first
	// would make these sizes larger.
	EXPECT_EQ(ring[0].UnitHpDatas.size(), measured);
	EXPECT_EQ(ring[0].UnitHpDatas[0].HpNum, 910);
	EXPECT_EQ(ring[0].passiveEffectsDatas.size(), 1u);
	EXPECT_EQ(ring.data->HeroBuffInfos.size(), 1u);
	EXPECT_EQ(ring.fight->HeroHaloSkillIDs.begin()->second.size(), 2u);
}

TEST_F(Simulation, MonthCardSkillsWorkForWhoeverHoldsTheCard) {
	// Without a skill, one round of blows of 500 and 100 leaves 900 | 500. Skill 102 makes 110 of
	// the 100, and 103 makes 450 of the 500. For 104 the player has no attack, so the enemy stays
	// at the 500 its wounds leave, and its blow grows to 130.
	const std::pair<int, const char *> cases[] = {{0, "900 | 500"},   {101, "900 | 520"}, {102, "890 | 500"},
	                                              {103, "900 | 550"}, {104, "870 | 500"}, {105, "900 | 700"}};
	MonthCardManager::Present().MonthCardSkillIDs = {101}; // but the card has run out
	for (auto [skill, hp] : cases) {
		Ring ring({{.attack = skill == 104 ? 0 : 500}},
		          {{.attack = 100, .defence = skill == 104 ? 200 : 0, .wounds = skill == 104 ? 500 : 0}});
		ring.data->EnemyMonthCardSkill = {skill};
		EXPECT_EQ(ring.Rounds(1).Hp(), hp) << skill;
	}
}

TEST_F(Simulation, SnapshotsFightWithTheirWounds) {
	Ring ring({{.attack = 100, .wounds = 300, .type = UnitTypes::Hero, .skills = {Buff(Raise, {100, 50, 0, 0})}}},
	          {{.attack = 50, .wounds = 400, .type = UnitTypes::OpponentHero}});
	ring.data->IsUseServerData = true; // which also lays no buffs
	// UnitOf stores the attack under 4 as well as 100. With 100 erased, the value has to come from
	// the other entry.
	for (int i : {0, 1}) ring[i].UnitID = 1, ring[i].AttribDic.Erase("100");
	EXPECT_EQ(NewFightTypeModule::GetUnitAttrib(*ring.data, ring[1], 100), 50);
	// Old wounds count: 700 - 50 and 600 - 100. Had the raise of 50 percent been laid, the enemy
	// would be at 450.
	EXPECT_EQ(ring.Rounds(1, NewFightType::模拟挑战).Hp(), "650 | 500");
	EXPECT_EQ(FightSimulation::GetReceivedDamage(ring.data->HeroSquareDic), 3500);
	ring.Rounds(30);
	EXPECT_EQ(FightSimulation::GetReceivedDamage(ring.data->MonsterSquareDic), 10000);
	// The statistics leave old wounds out. The enemy's 600 take six blows of 100, and it strikes
	// five times for 50 before the sixth.
	EXPECT_EQ(ring[0].fightStatistic.DSP, 600);
	EXPECT_EQ(ring[0].fightStatistic.TakeDamage, 250);
}

TEST_F(Simulation, TheReportCountsTheDamageOfSkills) {
	Ring ring({{.skills = {AtOnce(Hurt, {10, 0, 0}).On(Foes), Buff(Hurt, {5, 0, 0}).On(Foes)}}}, {{}});
	EXPECT_EQ(ring.Rounds(1).Hp(), "1000 | 850");
	EXPECT_EQ(ring[0].fightStatistic.DSP, 150);
	EXPECT_EQ(ring[1].fightStatistic.TakeDamage, 150);
}

TEST_F(Simulation, BuffsOfTheDayBringSkills) {
	Ring ring({{.attack = 100}}, {{}});
	ring[0].dailyBuffFightData.DailyBuffProvideSkillSets = {777, 31};
	ring[0].SkillSetID = 112;
	EXPECT_EQ(ring.Rounds(1).Hp(), "1000 | 888");
}

TEST_F(Simulation, WhoWasHurtByATrapBeginsWounded) {
	OutMapSystem &maps = *OutMapSystem::Instance;
	maps.playerData.MapID = 100001;
	(maps.EventDataDic["0"] = std::make_shared<OutMapUnitData>())->IsInjured = true;
	Ring ring({{}}, {{}});
	// Rounds(0) sets up without fighting, so the missing 200 can only come from the set-up.
	EXPECT_EQ(ring.Rounds(0, NewFightType::新副本秋天)[1].Hp, 800);
	EXPECT_EQ(ring[1].Damage, 200);
}

TEST_F(Simulation, SomeModesReportTheirResult) {
	using enum NewFightType;
	std::string events;
	TalkingDataMoudle::Events->Add(
	    [&](auto &event) { events += Format("{0}/{1}/{2} ", event.name, event.Action(), event.Label()); });
	const struct {
		NewFightType type;
		int attack;
		const char *events;
	} cases[] = {{推塔, 1000, ""},
	             {模拟挑战, 1000, ""},
	             {群岛掠夺, 1000, "群岛掠夺/挑战成功/* 孤岛刺客/悬赏令掉落途径/群岛掠夺_胜利 "},
	             {野王争霸赛_PVP挑战, 0, "孤岛刺客/悬赏令掉落途径/野王争霸赛_PVP挑战_失败 "},
	             {巅峰对决, 1000, "孤岛刺客/悬赏令掉落途径/巅峰对决_胜利 "},
	             {博物馆, 0, "孤岛刺客/悬赏令掉落途径/博物馆_失败 "}};
	for (auto &c : cases) {
		events.clear();
		// An attack of 1000 wins with the first blow. With 0 on both sides nobody falls, which is
		// reported as a defeat. RunRound is still called after a fight has ended, and the result
		// must not be reported again.
		Ring({{.attack = c.attack}}, {{}}).Rounds(40, c.type);
		EXPECT_EQ(events, c.events);
	}
}

TEST_F(Simulation, TotemsWorkForTheirSide) {
	// A combination of no elements is always complete.
	const struct {
		const char *combination, *hp;
		int hinted;
		const char *hint;
	} cases[] = {
	    {R"("effect_type": 1, "effect_para1": 3)", "360 | 800", 0, "<Color=green>A+30</Color>"},
	    {R"("effect_type": 2, "effect_para1": 50)", "400 | 800", 0, "<Color=green>A+50</Color>"},
	    {R"("effect_type": 3, "effect_para1": 70, "effect_para2": 50)", "360 | 770", 1, "<Color=#ab0e0e>A-15</Color>"},
	    {R"("effect_type": 4, "effect_para1": 100, "effect_para2": 100, "effect_para3": 30)", "390 | 800", 1,
	     "<Color=#ab0e0e>A 攻击-30</Color>"},
	    {R"("effect_type": 5, "effect_para1": 100, "effect_para2": 50)", "300 | 750", 0, "<Color=orange>A</Color>"},
	    {R"("effect_type": 6)", "300 | 600", 1, "<Color=#ab0e0e>A-200</Color>"}};
	for (auto &c : cases) {
		OnlyRows combinations(CSV::Wuxing_def::ms_table, Format(R"([{"id": 1, "name": "A", {0}}])", c.combination));
		Ring ring({{.attack = 100, .wounds = 500}}, {{.attack = 100}});
		// Without a totem, two rounds of blows of 100 leave 300 | 800. Type 1 gives back 30 a
		// round, so 360. Type 3 cuts each blow to 70 and costs the enemy 15 each time: 500 - 140
		// and 1000 - 230. Type 4 lowers the enemy's attack by 30 each round, to 70 and then 40,
		// which leaves 390.
		EXPECT_EQ(ring.Rounds(2).Hp(), c.hp) << c.combination;
		EXPECT_THAT(ring[c.hinted].HaloSkillTriggerHintDic[1].begin()->second, ElementsAre(c.hint));
	}
}

TEST_F(Simulation, TotemsGiveSkillsBetweenPlayers) {
	OnlyRows abilities(CSV::addition_attribute_effect_def::ms_table, R"([{"id": 1, "type": 2, "effect_type": 3,
		"effect_para1": 9100, "effect_num_min": 2, "effect_num_max": 2, "trigger_probability_min": 10000, "trigger_probability_max": 10000}])");
	OnlyRows weapons(CSV::addition_attribute_equipment_def::ms_table,
	                 R"([{"id": 1, "type": 2, "equipment_quantity_limit": 1, "effect_id": [1], "effect_num_max": 1}])");
	auto &store = *Entry::ArcaneWeaponWarehouse::Instance;
	auto weapon = Entry::ArcaneWeapon::Make(1);
	store.AddWeapon(weapon);
	ASSERT_TRUE(store.Wear(*weapon));
	for (auto [type, hp] : {std::pair{NewFightType::模拟挑战, "1000 | 800"}, {NewFightType::裂缝, "1000 | 1000"}}) {
		// The skill is listed with the enemy only to get its row into the table. Apart keeps it
		// out of the enemy's set, so it can act only through the weapon.
		Ring ring({{.skillSet = 112}}, {{.skills = {AtOnce(Hurt, {10, 0, 0}).On(Foes).Apart(9100)}}});
		EXPECT_EQ(ring.Rounds(1, type).Hp(), hp);
	}
}

class Talismans : public FightTest {
protected:
	// Replaces the whole list with one talisman of level 1. Slot 0 means that it is owned but not
	// worn.
	static void Wear(int id, int slot = 1) {
		GameInfoData::Me->talismanSystem->talismanList = {std::make_shared<TalismanInfo>(TalismanInfo{id, 1, slot})};
	}
	OnlyRows kinds{CSV::talisman_def::ms_table, R"([
		{"id": 1, "effect_ids": [1], "trigger_tips": "Warded", "advance_max": 2, "advance_chip": [5, 10]},
		{"id": 2, "effect_ids": [2], "trigger_tips": "Mended"}, {"id": 3, "effect_ids": [3]}, {"id": 4, "effect_ids": [4]}])"};
	OnlyRows effects{CSV::talisman_effect_def::ms_table, R"([{"id": 1, "effect_paras1": [100]},
		{"id": 2, "effect_desc": ["{0}:{1}", "{1}"], "effect_paras1": [50, 30], "effect_paras2": [20, 10]},
		{"id": 3, "effect_paras1": [10], "effect_paras2": [20]}, {"id": 4, "effect_paras1": [50], "effect_paras2": [15]}])"};
};

TEST_F(Talismans, WorkWhenWornAndNotBetweenPlayers) {
	const struct {
		int talisman;
		Fighter player, enemy;
		const char *with, *without;
	} cases[] = {
	    {1, {.attack = 100}, {.skills = {Buff(Disarm, {10000, 0, 0}).On(Foes).Flat()}}, "1000 | 800", "1000 | 1000"},
	    {2, {.wounds = 400}, {.attack = 350}, "200 | 1000", "-100 | 1000"},
	    {3, {.attack = 100}, {}, "1000 | 760", "1000 | 800"},
	    {4,
	     {.wounds = 500, .skills = {AtOnce(Heal, {10, 0, 0})}},
	     {.skills = {Buff(Hurt, {5, 0, 0}).On(Foes).Once()}},
	     "800 | 1000",
	     "600 | 1000"},
	};
	for (auto &c : cases) {
		Wear(c.talisman);
		// Without the talismans, a disarmed player deals nothing, 600 - 2 * 350 is -100, and 500 +
		// 2 * 100 healed - 2 * 50 hurt is 600. Talisman 2 adds one mending of 300, and talisman 3
		// makes 240 of two blows of 100.
		EXPECT_EQ(Ring({c.player}, {c.enemy}).Rounds(2).Hp(), c.with) << c.talisman;
		EXPECT_EQ(Ring({c.player}, {c.enemy}).Rounds(2, NewFightType::模拟挑战).Hp(), c.without) << c.talisman;
		Wear(c.talisman, 0);
		EXPECT_EQ(Ring({c.player}, {c.enemy}).Rounds(2).Hp(), c.without) << c.talisman;
	}
}

TEST_F(Talismans, LeaveTheirLines) {
	Wear(1);
	Ring warded({{}}, {{.skills = {Buff(Silence, {10000, 0, 0}).On(Foes).Flat()}}});
	EXPECT_THAT(warded.Rounds(1).fight->RoundFightProgressDic[1][0]->DefendCode[Silence][0].SpecialDamageList2,
	            ElementsAre("<color=while>Warded</color>"));
	Wear(2);
	// Speed 20 beats the player's 10, so the enemy strikes first and the mending shows in the
	// first step of round 1, as talisman 2 and 300 points.
	Ring mended({{.wounds = 400}}, {{.attack = 350, .speed = 20}});
	EXPECT_THAT(mended.Rounds(1).fight->RoundFightProgressDic[1][0]->UnitTriggerTalisman[20100], ElementsAre("2_300"));
	EXPECT_EQ(NewFightSkillModule::GetTalismanDamageHint(2, 300), "<color=green>Mended +300</color>");
	EXPECT_EQ(TalismanModule::GetEffectDesc(2, 1), "50:20\n10\n");
}

TEST_F(Talismans, ShowADotWhenTheShardsSuffice) {
	TalismanSystem &own = *GameInfoData::Me->talismanSystem;
	// Level 0 means not owned and costs 5 shards to gain, and the next level costs 10. Level 2 is
	// advance_max, so 99 shards bring no dot.
	const struct {
		int level, shards;
		bool dot;
	} cases[] = {{0, 4, false}, {0, 5, true}, {1, 9, false}, {1, 10, true}, {2, 99, false}};
	for (auto &c : cases) {
		own.talismanList.clear();
		if (c.level > 0) own.talismanList.push_back(std::make_shared<TalismanInfo>(TalismanInfo{1, c.level}));
		own.talismanShardsDic["1"] = c.shards;
		EXPECT_EQ(TalismanModule::IsShowRedPoint(), c.dot) << c.level << " " << c.shards;
	}
}

TEST_F(Simulation, UnsoundSkillsAreLoggedOnceAndLeftOut) {
	TestSkill blast = AtOnce(Hurt, {10, 0, 0}).On(Foes);
	// Ids count from 9001, so the first two skills expand into each other and the fourth, 9004,
	// names itself. The third lacks parameters and the fifth has an unknown effect. Only the last
	// skill works, taking 100 in each of three rounds. The other six are logged once each.
	Ring ring({{.skills = {TestSkill(blast).With(R"("expand_passivity_id": 9002)"),
	                       TestSkill(blast).With(R"("expand_passivity_id": 9001)"), AtOnce(Hurt, {10}).On(Foes),
	                       Always(Halo, {9004}), AtOnce(12345), Always(WildCard, {777}), blast}}},
	          {{}});
	EXPECT_EQ(ring.Rounds(3).Hp(), "1000 | 700");
	EXPECT_EQ(NewFightSkillModule::GetSinleSkillSetDesc(1, 9004, 0), "");
	EXPECT_EQ(logged.size(), 6u) << Join(logged, "\n");
}
