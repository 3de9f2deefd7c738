/*
 * Checks the words that describe skills and buffs to the player, in Chinese and English. Some
 * tests put made-up skills on a fighter in a Ring, which numbers them 9001, 9002 and so on in the
 * order written, and ask the text functions for those ids; others ask for ids of the game's own
 * tables. The language is read from the shared save object, so a test that depends on it sets it
 * before asking.
 */
#include "game/fight/engine/SkillGroupInfoPanel.h"
#include "game/save/FileSaveData.h"
#include "tests/game/fight/engine/Ring.h"

using namespace Effects;
using SkillWords = FightTest;

// A percentage is its base plus growth times level: 5 + 0.05 * 60 gives 8.0%. A flat amount
// multiplies the growth by the attack, here 1000, and stops at twice the attack, so the second
// case is 100 + 2000. Chances count hundredths of a percent and lose their fraction, so 2599 reads
// 25. A placeholder without a value stays as written.
TEST_F(SkillWords, PlaceholdersShowTheNumbersOfTheLevel) {
	const struct {
		TestSkill skill;
		const char *desc, *atLevel60;
	} cases[] = {
	    {AtOnce(Heal, {5, 0.05f, 3}).With(R"("trigger_type_rand": 2599)"), "{a} {b} {c}。", "25 8.0% 3"},
	    {AtOnce(Hurt, {100, 0.05f, 0}).Flat(), "{b}", "2100"},
	    {Buff(Stun, {2550, 0, 0}).Flat(), "{prob} {b}", "25% 2550"},
	    {Buff(Reach, {3}), "{b} {c}", "3 {c}"},
	    {Buff(Raise, {100, 10, 0.125f, 2}), "{b} {c}", "17.5% 2"},
	    {Buff(WeakenTaken, {0, 0, Heal, 10, 0.5f, 0}), "{b}", "40%"},
	    {Always(Anger, {101, 10, 2, 0.1f}), "{a} {b} {c}。", "10% 防御 8%。"},
	    {Always(AttributeSwitch, {1, 20, 14, 14, 0.1f}), "{a} {b} {c} {d}", "生命 20% 攻击速度 20%"},
	    {Always(Strikes, {100, 60}), "{a} {b} {c}", "100 100% 60%"},
	    {Buff(Brink, {2, 50, 0.5f}), "{d}", "80%"},
	    {Always(Halo, {1177}), "A", "A\n充电：恢复4.0%生命"},
	    {Always(WildCard, {1177, 1177}), "A。", "A\n\u00A0\u00A0恢复4.0%生命;\n\u00A0\u00A0恢复4.0%生命;"},
	};
	// A copy for each turn, because the row is changed and the table is const.
	for (auto c : cases) {
		c.skill.row.Set("desc", c.desc);
		Ring ring({{.skills = {c.skill}}}, {});
		EXPECT_EQ(SkillTexts::GetSinleSkillSetDesc(60, 9001, 1000), c.atLevel60);
	}
	Ring ring({{.skills = {Buff(Raise, {100, 10}).With(R"("desc": "{a} {b}")"),
	                       AtOnce(Hurt, {5, 0.5f, 3}).With(R"("desc": "{b} {c}")")}}},
	          {});
	EXPECT_EQ(SkillGroupInfoPanel::GetValue(3, 9001), "100 {b}");
	EXPECT_EQ(SkillGroupInfoPanel::GetValue(3, 9002), "6.5% 3");
}

TEST_F(SkillWords, ASetShowsTheHighestRankThatIsOpen) {
	constexpr int DogSet = 31;
	// Joins the names in the order they come, so the expected strings also catch a wrong order or
	// a rank listed twice.
	auto names = [](int level, std::vector<int> off = {}) {
		std::string all;
		for (const auto &[name, text] : SkillTexts::GetSkillSetDesc(level, {DogSet}, 100, off)) all += name + " ";
		return all;
	};
	EXPECT_EQ(names(4), "打起精神 ");
	EXPECT_EQ(names(5), "打起精神 扑咬 ");
	// 好狗 takes the place of 打起精神 instead of standing beside it.
	EXPECT_EQ(names(20, {4}), "好狗 扑咬 ");
	EXPECT_EQ(*SkillTexts::GetSkillSetDesc(5, {DogSet}, 100).Find("扑咬"),
	          "每两回合，有70%的机会扑向一个敌人，造成28点伤害\n时机：<color=red>每2回合一次</"
	          "color>，效果<color=red>持续1回合</color>");
}

TEST_F(SkillWords, BuffsAndHitsTellTheirAmounts) {
	Ring ring({{.level = 10}}, {{}});
	ring.Rounds(0);
	// Indices count the players first: ring[0] is the player of level 10, ring[1] the enemy.
	EXPECT_EQ(SkillTexts::GetBuffDesc(*SkillDispatch::CreateBuff(ring[0], ring[1], 7, 1)),
	          "攻击降低22.0%；\n效果<color=red>持续2回合</color>");
	EXPECT_THAT(SkillTexts::GetBuffDesc(*SkillDispatch::CreateBuff(ring[0], ring[1], 71, 1)),
	            testing::StartsWith("受到的治疗效果降低42.0%"));
	EXPECT_EQ(SkillTexts::GetBuffDesc({.ID = 8}), "每回合失去2%生命");

	// A positive number is a loss, in red; a negative one is healing, in green with a plus. Id 8
	// has no hint as a skill but has one as a buff.
	EXPECT_EQ(SkillTexts::GetSkillDamageHint(1, 35), "<color=#ab0e0e>35</color>");
	EXPECT_EQ(SkillTexts::GetSkillDamageHint(3, -35), "<color=green>+35</color>");
	EXPECT_EQ(SkillTexts::GetSkillDamageHint(8, 35), "");
	EXPECT_EQ(SkillTexts::GetBuffDamageHint(8, 35), "<color=#ab0e0e>35</color>");
	EXPECT_EQ(SkillTexts::GetBuffDamageHint(101, -35), "<color=green>热茶+35</color>");
	FileSaveData::Me->GSystem.language = 2;
	EXPECT_EQ(SkillTexts::InPlayersLanguage("85_暴击 12(反伤)"), "85_Critical 12(Thorns)");
}

TEST_F(SkillWords, WhatGrowsFromRoundToRoundIsToldAsItWas) {
	constexpr int OneMoreLap = 78;
	Ring ring({{.skills = {Buff(Raise, {100, 5, 0, 0, 1}).With(Format(R"("id": {0})", OneMoreLap))}}}, {{}});
	ring.Rounds(4);
	// The texts are read after all four rounds, yet round n must still say 5 * n percent. Records
	// that shared one growing buff would all tell the last amount.
	std::vector<std::string> told;
	for (const auto &[round, records] : ring.fight->RoundFightProgressDic)
		for (const auto &record : records)
			for (const auto &[code, buffs] : record->EndBuff)
				for (const auto &buff : buffs) told.push_back(SkillTexts::GetBuffDesc(*buff));
	using testing::StartsWith;
	EXPECT_THAT(told, testing::ElementsAre(StartsWith("攻击提高5.0%"), StartsWith("攻击提高10.0%"),
	                                       StartsWith("攻击提高15.0%"), StartsWith("攻击提高20.0%")));
}

TEST_F(SkillWords, TauntsFrostNumbnessAndPanicLastARoundLongerThanTheirBuff) {
	constexpr int OverHere = 10, Boo = 7, WindFromTheSouth = 59, DoNotTouch = 57, StirredUp = 53;
	for (int skill : {OverHere, Boo, WindFromTheSouth, DoNotTouch, StirredUp})
		EXPECT_EQ(SkillTexts::getBuffTriggerTimeDesc(skill), "<color=red>持续2回合</color>") << skill;
}

TEST_F(SkillWords, TheyTellWhenASkillComes) {
	struct {
		const char *row, *inChinese, *inEnglish;
	} cases[] = {
	    {R"("trigger_start": 1, "trigger_start_para": 1, "trigger_type_para": 0)", "每回合一次", "every round"},
	    {R"("trigger_start": 1, "trigger_start_para": 2, "trigger_type_para": 3)", "从第2回合起，每3回合一次",
	     "from round 2, once in 3 rounds"}};
	for (auto &c : cases) {
		// One ring serves both languages, so the text has to be put together at the call and not
		// when the skill is loaded.
		Ring ring({{.skills = {AtOnce(Heal, {5, 0.05f, 3}).With(c.row)}}}, {});
		for (auto [language, text] : {std::pair(0, c.inChinese), {2, c.inEnglish}}) {
			FileSaveData::Me->GSystem.language = language;
			EXPECT_EQ(SkillTexts::getTriggerTimeDesc(9001), Format("<color=red>{0}</color>", text));
		}
	}
}
