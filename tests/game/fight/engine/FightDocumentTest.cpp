/*
 * Pins the JSON document of a finished fight: how it is written, and what reading it does to
 * another simulation. Skirmish gives a small fight whose numbers can be worked out by hand, and
 * random sides cover the round trip. A document is applied whole or refused without a trace, while
 * one that names only some members leaves the rest alone. The tournament test reads a fight from
 * the side of the team that was challenged.
 */
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tests/game/fight/engine/Ring.h"

using namespace Effects;
using FightDocument = FightTest;

namespace {

/// Two rounds with a buff, a shield, a critical and a reflected hit, and a unit that sees nothing.
Ring Skirmish() {
	// The codes that appear below are 20200 and 20300 for the two pets and 30100 for the enemy:
	// the type, then the column counted from one, then the place within that column. Only the
	// first pet acts, since the other two see nobody.
	return {{{.attack = 400,
	          .speed = 57,
	          .crit = 10000,
	          .column = 1,
	          .skills = {Buff(Raise, {100, 25, 0, 0}).Once().Lasts(1)}},
	         {.column = 2, .view = 1}},
	        {{.hp = 1001,
	          .view = 0,
	          .skills = {AtOnce(Raise, {103, 10, 0, 0}).Once().Lasts(1), Always(Reflect, {10, 0, 0})}}}};
}

} // namespace

TEST_F(FightDocument, HasItsMembersInTheirOrder) {
	Ring ring = Skirmish();
	// The buff and the totems are set because empty ones would be left out: EnemyDailyBuffIDs has
	// no entry here and must not appear among the names.
	DailyBuff::DailyBuffModule::Instance->buffIdList = {3};
	ring.data->EnemyTotemFightData.Init("705554,0,705611_10000_2");
	Json document = ring.Rounds(30).fight->FightProcessToJson();
	auto names = [](const Json &object) {
		std::vector<std::string> all;
		for (const auto &member : object.Members()) all.push_back(member.first);
		return Join(all, " ");
	};
	// Names are compared as one string, so a swapped, missing or additional member fails alike.
	EXPECT_EQ(names(document), "fightData RoundFightProgressDic OrderDic NoViewDic CannotAttDic CannotUseSkillDic "
	                           "InjuredUnitDatas FightResult");
	EXPECT_EQ(names(document["fightData"]), "HeroSquareDic MonsterSquareDic PlayerDailyBuffIDs EnemyTotemFightData");
	const Json &monster = document["fightData"]["MonsterSquareDic"]["0"][0];
	EXPECT_EQ(names(monster),
	          "ColumnNum StartPoint endangeredData UnitHpDatas ShieldNumDic dailyBuffFightData DeadRound");
	// The shield is 10 per cent of 1001, or 100.1. It is held as a float, and the digits are that
	// float written out in full.
	EXPECT_EQ(monster["ShieldNumDic"]["1"].Write(), R"({"0":0.0,"1":0.0,"2":100.0999984741211,"3":0.0})");
	EXPECT_EQ(monster["UnitHpDatas"][3].Write(), R"({"RoundNum":1,"fightTimes":3,"HpNum":351,"MaxHpNum":1001})");
	// There are only two rounds: the enemy has 351 left after the first, and even without the
	// raise a critical of 400 * 1.5 = 600 finishes it.
	EXPECT_EQ(document["OrderDic"].Write(), R"({"1":["2_1_0_57_100"],"2":["2_1_0_57_100"]})");
	EXPECT_EQ(document["NoViewDic"]["1"].Write(), R"(["2_2_0_100","3_0_0_100"])");
	EXPECT_EQ(document["InjuredUnitDatas"]["-1"].Write(),
	          R"([{"UnitType":3,"UnitID":10030,"UnitIndex":-1,"MaxHp":1001,"Hp":1001,"ColumnNum":0,"StartPoint":0,)"
	          R"("Size":1,"AwakeLv":0,"SkillSetID":9003,"UnitRace":0}])");

	const Json &records = document["RoundFightProgressDic"]["1"];
	const std::string head = R"({"AttCode":20200,"TriggerTime":0,"TriggerTimePara":0,"IsGiddiness":false,)"
	                         R"("IsBeProtection":false,"ProtectionID":0,)";
	EXPECT_EQ(
	    records[0].Write(),
	    head +
	        R"("BaseDamage":0,"SkillID":[9001],"skillEffectsRecords":{"10100":[{"AttUnitCode":0,"DefendUnitCode":0,)"
	        R"("SkillID":0,"EffectID":0,"PointToCamp":0,"PointToType":2,"PointTypeTargetNum":0,"PointToUnitCode":[]}]},)"
	        R"("DefendCode":{"10100":[{"UnitCode":20200,"UnitHp":1000,"AttUnitHp":0,"InjuredDesc":"","AttDesc":"",)"
	        R"("InjureNum":0.0,"SpecialDamageList":[],"SpecialDamageList2":[]}]},"EndBuff":{"20200":[{"IsUse":false,)"
	        R"("ID":9001,"EffectID":10100,"type":1,"AddRound":1,"ContinueRound":1,"AttCode":20200,"DefendCode":20200,)"
	        R"("StackNum":1}]}})");
	// Attack 400 raised by 25 per cent gives 500, and the critical makes it 750. The shield takes
	// 100.1 of that, so 1001 - 649.9 leaves 351. The enemy reflects 10 per cent of the full 750,
	// which brings the attacker from 1000 to 925.
	EXPECT_EQ(records[2].Write(),
	          head + R"("BaseDamage":500,"DefendCode":{"0":[{"UnitCode":30100,"UnitHp":351,"AttUnitHp":925,)"
	                 R"("InjuredDesc":"750_暴击","AttDesc":"75_反伤","InjureNum":0.0,"SpecialDamageList":[],)"
	                 R"("SpecialDamageList2":[]}]},"UnitHpDic":{"20200":925,"20300":1000,"30100":351}})");
}

TEST_F(FightDocument, ComesBackAsItWasWritten) {
	for (uint64_t sides = 0; sides < 40; sides++) {
		FightSimulation fought(RandomSides(sides, 6), NewFightType::其他, 0, 0, sides);
		// These members are filled by hand so that the round trip covers them too.
		fought.fightData->EnemyMonthCardSkill = {102, 103};
		fought.fightData->EnemyDailyBuffIDs = {4};
		fought.fightData->EnemyTotemFightData.Init("705554,0,705611_10000_2|705530,0,");
		fought.Run();
		// The reader has the same sides but never runs, so the course of the fight can only have
		// come from the document.
		FightSimulation read(RandomSides(sides, 6), NewFightType::其他);
		ASSERT_TRUE(read.AnalyzeFightProcessJson(fought.FightProcessToJson())) << sides;
		// Compared inside ASSERT_TRUE, so that a failure prints the seed and not two whole
		// documents.
		ASSERT_TRUE(read.FightProcessToText() == fought.FightProcessToText()) << sides;
	}
}

TEST_F(FightDocument, TheOpponentReadsItWithHisOwnTeamAsTheEnemy) {
	constexpr NewFightType Tournament = NewFightType::巅峰对决;
	// Builds new data on each call, since fighter and reader must not share units. The reader's
	// own hero and pet become the enemies 40100 and 50200, and overwriting HeroSquareDic leaves
	// the challenger alone on the other side.
	auto sides = [] {
		auto data = std::make_shared<NewFightData>();
		data->HeroUnitInfo = {.UnitID = 1, .StartPoint = 2};
		data->UnitList = {PetData::UnitAt("1_0", *PetData::CreatPet(11030))};
		NewFightTypeModule::InitHeroUnit_3(*data, true, Tournament);
		Ring challenger({{.attack = 200, .skillSet = 36}}, {});
		data->HeroSquareDic = challenger.data->HeroSquareDic;
		return data;
	};
	FightSimulation fought(sides(), Tournament), read(sides(), Tournament);
	fought.Run();
	read.fightData->IsUseServerData = true;
	ASSERT_TRUE(read.AnalyzeFightProcessJson(fought.FightProcessToJson()));
	const FightUnit &hero = *read.GetUnitInfoByCode(40100), &pet = *read.GetUnitInfoByCode(50200);
	EXPECT_EQ(*hero.AttribDic.Find("1"), "850");
	EXPECT_EQ(*hero.AttribDic.Find("100"), "32");
	EXPECT_EQ(pet.Size, 2);
	EXPECT_LE(pet.UnitHpDatas.back().HpNum, 0);
	// The result stays as the challenger sees it: Won, although it is the reader's own pet that
	// lies dead.
	EXPECT_EQ(read.FightResult, FightSimulation::Won);
}

TEST_F(FightDocument, IsTakenWholeOrNotAtAll) {
	// Accepted cases are other spellings of the same value, unknown members, or a unit that is not
	// in the fight. Refused ones name a unit by a code that fits nobody, lack a part, or hold a
	// value of the wrong kind or size, such as 1e300 for a float.
	const struct {
		const char *written, *instead;
		bool isTaken;
	} cases[] = {
	    {R"("AttCode":20200)", R"("AttCode":"20200")", true},
	    {R"("AttCode":20200)", R"("AttCode":20200.0,"Unknown":[1])", true},
	    {R"("IsGiddiness":false)", R"("IsGiddiness":"FALSE")", true},
	    {R"("InjureNum":0.0)", R"("InjureNum":0)", true},
	    {R"("FightResult":1)", R"("FightResult":"1")", true},
	    {R"("0":0.0)", R"("0":"0")", true},
	    {R"("HeroSquareDic":{"1":[)", R"("HeroSquareDic":{"4":[],"1":[{"ColumnNum":1,"StartPoint":3,"DeadRound":5},)",
	     true},
	    {R"("AttCode":20200)", R"("AttCode":20201)", false},
	    {R"("UnitCode":30100)", R"("UnitCode":30400)", false},
	    {R"("20300":1000)", R"("-5":1000)", false},
	    {R"("20300":1000)", R"("x":1000)", false},
	    {R"("PointToUnitCode":[])", R"("PointToUnitCode":[0])", false},
	    {"2_1_0_57_100", "2_1_1_57_100", false},
	    {"2_1_0_57_100", "2_1", false},
	    {"3_0_0_100", "3_x_0_100", false},
	    {R"("IsGiddiness":false)", R"("IsGiddiness":"maybe")", false},
	    {R"("InjureNum":0.0)", R"("InjureNum":1e300)", false},
	    {R"("FightResult":1)", R"("FightResult":[])", false},
	    {R"("MonsterSquareDic":{"0")", R"("MonsterSquareDic":{"3")", false},
	    {R"("MaxHpNum":1001)", R"("MaxHpNum":{})", false},
	};
	std::string text = Skirmish().Rounds(30).fight->FightProcessToText();
	for (auto &c : cases) {
		// Without this check a pattern that no longer occurs would replace nothing, and a case
		// expected to be accepted would pass without testing anything.
		ASSERT_THAT(text, testing::HasSubstr(c.written));
		// Reading writes into the units, so each case starts from new ones.
		Ring ring = Skirmish();
		FightSimulation read(ring.data, NewFightType::其他);
		std::string before = read.FightProcessToText();
		EXPECT_EQ(read.AnalyzeFightProcessJson(*Json::Parse(Replace(text, c.written, c.instead))), c.isTaken)
		    << c.instead;
		// An accepted variant must be written back in the usual spelling, the same as the
		// untouched text. A refused one must leave the reader as it was, even where the bad value
		// comes late in the document.
		EXPECT_TRUE(read.FightProcessToText() == (c.isTaken ? text : before)) << c.instead;
	}
}

TEST_F(FightDocument, WhatItDoesNotNameStays) {
	Ring ring = Skirmish();
	FightSimulation &fight = *ring.Rounds(30).fight;
	ring[0].dailyBuffFightData = {.DailyDay = 1, .DailyBuffProvideSkillSets = {5}, .buffIDList = {6}};
	ASSERT_TRUE(
	    fight.AnalyzeFightProcessJson(*Json::Parse(R"({"NoViewDic": {"4": ["3_0_0"]}, "fightData": {"HeroSquareDic":
		{"1": [{"ColumnNum": 1, "StartPoint": 0, "dailyBuffFightData": {"DailyDay": 2, "buffIDList": [7]}}]}}})")));
	EXPECT_EQ(fight.OrderDic.size(), 2u);
	// A dictionary that is named is replaced and not merged: round 4 alone remains, while
	// OrderDic, which is not named, keeps both its rounds.
	EXPECT_EQ(fight.NoViewDic.size(), 1u);
	// Within a unit the day is overwritten and the unnamed list stays. A buffIDList that already
	// holds 6 is not replaced by the document's 7.
	EXPECT_EQ(SavedText(ring[0].dailyBuffFightData),
	          R"({"DailyDay":2,"DailyBuffProvideSkillSets":[5],"buffIDList":[6]})");
}
