/*
 * Checks the encounter rules one blow at a time: how an exchange is written, how chances, order,
 * damage and targets come about, what skills and cards do, and which words describe it. Most tests
 * change table rows or unit state on the Arena fixture and then call the rule directly. Exchanges
 * are judged through their text, so those tests lean on the round trip that the first test pins.
 * The PlayingTest cases instead walk the loaded tables and look for missing or misplaced words.
 */
#include "game/fight/encounters/rules/FightRule.h"

#include "game/fight/encounters/rules/EventActionDesc.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/fight/encounters/rules/SkillCards.h"
#include "game/fight/encounters/rules/SkillEffect.h"
#include "game/fight/encounters/views/HangUpFightAnimatoin.h"
#include "tables/instance_event_def.h"
#include "tables/instance_event_desc.h"
#include "tables/monster_def.h"
#include "tables/monster_riddle_def.h"
#include "tables/pet_def.h"
#include "tests/game/fight/encounters/Arena.h"

#include <array>
#include <set>

using testing::ElementsAre;

class FightRuleTest : public Arena {
protected:
	// FightProcess hands its result to the callback as text, which is parsed back here. Without a
	// callback the default Exchange is returned, in which no blow lands.
	static Exchange Turn(int unit, MonsterInfo &monster) {
		Exchange result;
		FightRule::FightProcess(unit, monster, [&](const std::string &text) { result = Exchange::Read(text); });
		return result;
	}
};

TEST(Exchange, IsWrittenAndReadByPlace) {
	// The empty braces are a strike back that did not happen. It is still written, as False, False
	// and 0, so the number of fields stays the same.
	Exchange exchange{1, 3, {true, true, 37}, {}, {true, false, 12}, {true, false, 5}};
	std::string text =
	    "攻击单位=1|被攻击单位=3|是否命中=True|是否暴击=True|攻击伤害=37|是否被反击=False|反击是否暴击=False|"
	    "反击伤害=0|是否连击=True|连击是否暴击=False|连击伤害=12|连击后是否被反击=True|连击后反击是否暴击=False|"
	    "连击后反击伤害=5";
	EXPECT_EQ(exchange.Text(), text);
	EXPECT_EQ(Exchange::Read(Replace(text, "True", "TRUE")), exchange);
}

TEST(FightRolls, FollowTheirChances) {
	auto share = [](auto roll) {
		int hits = 0;
		for (int i = 0; i < 4000; i++) hits += roll();
		return hits / 4000.0;
	};
	EXPECT_EQ(share([] { return FightRule::IsAccuracy(0, 0); }), 0);
	EXPECT_EQ(share([] { return FightRule::IsAccuracy(1, 0); }), 1);
	// Accuracy is a share of the sum, 90 / (90 + 30) = 0.75, while the other rolls take the
	// difference out of 10000, (5000 - 2000) / 10000 = 0.3. With 4000 rolls the standard deviation
	// is about 0.007, so a margin of 0.04 rarely fails by bad luck.
	EXPECT_NEAR(share([] { return FightRule::IsAccuracy(90, 30); }), 0.75, 0.04);
	EXPECT_EQ(share([] { return FightRule::IsCrit(5000, 5000); }), 0);
	EXPECT_NEAR(share([] { return FightRule::IsDoubleHit(5000, 2000); }), 0.3, 0.04);
	EXPECT_EQ(share([] { return FightRule::IsStrikeBack(12000, 2000); }), 1);
}

TEST_F(FightRuleTest, TheFastestActsFirst) {
	auto pet = TakePet();
	struct Case {
		int hero, pet, beast;
		std::vector<int> order;
	};
	// Equal speeds have no single precedence. Hero and pet tied with the beast at 10 act as 1, 2,
	// 3, but tied at 5 behind a faster beast the pet comes before the hero.
	for (auto [hero, dog, beast, order] : {Case{10, 10, 10, {1, 2, 3}}, {5, 5, 7, {3, 2, 1}}, {7, 5, 7, {1, 3, 2}}}) {
		ChangeHero(Format("\"attack_speed\": {0}", hero));
		ChangeBeast(Format("\"attack_speed\": {0}", beast));
		Change(CSV::pet_def::ms_table, "[{\"id\": 9002, \"attack_speed\": " + AsText(dog) + "}]");
		EXPECT_EQ(FightRule::FightOrder(*One(), true), order);
	}
	auto beast = One();
	EXPECT_THAT(FightRule::FightOrder(*beast, false), ElementsAre(1, 3));
	// Passing true only allows the pet to act: with no food it is dropped all the same, and an
	// imprisoned beast loses its turn.
	beast->skillState.IsImprison = true;
	pet->FoodValue = 0;
	EXPECT_THAT(FightRule::FightOrder(*beast, true), ElementsAre(1));
}

TEST_F(FightRuleTest, OnlyAPetsDefencesMakeUpForEachOther) {
	ChangeHero(R"("fire_defend": 50)");
	Change(CSV::pet_def::ms_table, R"([{"id": 9002, "fire_defend": 50}])");
	auto pet = TakePet();
	auto beast = One();
	// Both have 50 points of fire defence, yet the hero still takes about 30 while the pet takes
	// nothing: only the pet's surplus is set against other damage. As a phantom it loses that and
	// takes 30 like the hero.
	EXPECT_THAT(FightRule::MonsterVsHeroDamge(*beast), About(30));
	EXPECT_EQ(FightRule::MonsterVsPetDamge(*beast, *pet), 0);
	pet->IsPhantoms = true;
	EXPECT_THAT(FightRule::MonsterVsPetDamge(*beast, *pet), About(30));
	EXPECT_THAT(FightRule::PetVsMonsterDamge(*beast, *pet), About(10));
}

TEST_F(FightRuleTest, AnExchangeEndsWhereSomebodyWouldFall) {
	// 10000 makes the critical, the second blow and the strike back certain, so that what is
	// missing from an exchange below is missing because somebody fell.
	ChangeHero(R"("crit_rand": 10000, "double_hit_rand": 10000)");
	ChangeBeast(R"("strike_back_rand": 10000)");
	auto beast = One();
	Exchange all = Turn(EventUnit::Hero, *beast);
	EXPECT_THAT(all.hit.damage, About(100, 2));
	EXPECT_THAT(all.back.damage, About(30));
	EXPECT_EQ(all.second.damage, all.hit.damage / 2) << "half of the plain blow, and critical by itself";
	EXPECT_TRUE(all.secondBack.lands);

	// The first blow of about 100 leaves the beast standing at 120, but the second of about 50
	// fells it, so no answer follows. Next, a hero with 30 falls to the strike back before his
	// second blow, and a beast with 100 falls before it can strike back at all.
	beast->Hp = 120;
	EXPECT_FALSE(Turn(EventUnit::Hero, *beast).secondBack.lands);
	TheHero().Hp = 30;
	EXPECT_FALSE(Turn(EventUnit::Hero, *beast).second.lands);
	beast->Hp = 100;
	EXPECT_FALSE(Turn(EventUnit::Hero, *beast).back.lands);

	ChangeHero(R"("accuracy": 0)");
	ChangeBeast(R"("shield": 100000)");
	// A miss does not end the exchange: the beast, which the same blow would have felled, is still
	// standing and strikes back.
	Exchange miss = Turn(EventUnit::Hero, *beast);
	EXPECT_TRUE(!miss.hit.lands && miss.back.lands && !miss.second.lands);
}

TEST_F(FightRuleTest, TheMonsterGoesForWhomItCanSee) {
	auto pet = TakePet();
	auto beast = One();
	auto target = [&] { return Turn(EventUnit::Monster, *beast).defender; };
	EXPECT_EQ(target(), EventUnit::Hero);
	// The flags pile up from here on, so each step shows which rule outranks the last: sight beats
	// invisibility, PetHate beats sight, and a fallen pet is no target even under PetHate.
	TheHero().skillState.IsInvisibility = true;
	EXPECT_EQ(target(), EventUnit::Pet);
	beast->skillState.IsLook = true;
	EXPECT_EQ(target(), EventUnit::Hero);
	FileSaveData::Me->GProperty.functionAccess.PetHate = true;
	EXPECT_EQ(target(), EventUnit::Pet);
	pet->Hp = 0;
	EXPECT_EQ(target(), EventUnit::Hero);
}

TEST_F(FightRuleTest, ABoughtSkillHasItsOwnNumbers) {
	int skill =
	    Skill(106, "50",
	          R"("is_percent": 1, "is_percent_function": 1, "effect_para_function": [50], "effect_id_function": 105)");
	EXPECT_EQ(SkillEffect::SkillEffect_106(2000, EventUnit::Pet, skill, 2), 20);
	// Two skills in the list have effect 106, and the earlier one is returned.
	EXPECT_EQ(SkillModule::FindSkillByEffectID({Skill(100), skill, Skill(106)}, 106), skill);
	// Once bought, a skill is read from its _function columns: 50 per cent of 2000 is 1000, and
	// its effect becomes 105, so a search for 106 finds nothing and returns 0. The revival below
	// likewise takes on a chance of 0.
	FileSaveData::Me->GProperty.BuySkillList = {skill};
	EXPECT_EQ(SkillEffect::SkillEffect_106(2000, EventUnit::Pet, skill, 1), 1000);
	EXPECT_EQ(SkillModule::FindSkillByEffectID({skill}, 106), 0);
	int revival = Skill(100, "20", R"("trigger_type_rand_function": 0)");
	EXPECT_TRUE(SkillEffect::SkillEffect_100(revival));
	FileSaveData::Me->GProperty.BuySkillList = {revival};
	EXPECT_FALSE(SkillEffect::SkillEffect_100(revival));

	EXPECT_EQ(SkillEffect::SkillEffect_110(500, Skill(110, "0, 10, 2", R"("is_percent": 1)")), 100);
	EXPECT_EQ(SkillEffect::SkillEffect_104(*One(), Skill(104, "50, 200", R"("is_percent": 1)"), 40), 30);
	EXPECT_EQ(SkillEffect::SkillEffect_110(500, Skill(110, "7")), 0) << "too few numbers";
	EXPECT_TRUE(SkillModule::IsSkillSetUp(Skill(100)));
	EXPECT_FALSE(SkillModule::IsSkillSetUp(Skill(100, "0", R"("disp_condition_type": 2)")));
}

TEST_F(FightRuleTest, TheHeroHasOtherWordsWithEmptyHands) {
	OnlyRows words(CSV::instance_event_desc::ms_table, R"([
		{"id": 1, "target_type": 1, "event_desc_id": 2, "equipment": 1, "attack_action": ["axe"]},
		{"id": 2, "target_type": 1, "event_desc_id": 2, "attack_action": ["hands"]},
		{"id": 3, "target_type": 3, "event_desc_id": 1, "action_target": 9000, "dodge_action": ["hop"]}])");
	auto line = [](int unit, int id, int event, int moment) {
		return EventActionDesc::GetActionDesc(unit, id, event, moment);
	};
	// Row 1 comes first but asks for equipment, so bare hands fall through to row 2. With the axe
	// worn, row 1 wins although row 2 would still fit.
	EXPECT_EQ(line(EventUnit::Hero, Tree, Tree, EventActionDesc::Attack), "hands");
	Wear(Axe, 10);
	EXPECT_EQ(line(EventUnit::Hero, Tree, Tree, EventActionDesc::Attack), "axe");
	EXPECT_EQ(line(EventUnit::Hero, Tree, Tree, EventActionDesc::Success), "") << "an empty list";
	EXPECT_EQ(line(EventUnit::Monster, Beast, 0, EventActionDesc::Dodge), "hop");
	// The beast has words only under event_desc_id 1, which event 0 falls back on. The tree's
	// event asks for 2, and no other row stands in for it.
	EXPECT_EQ(line(EventUnit::Monster, Beast, Tree, EventActionDesc::Dodge), "");
	EXPECT_EQ(line(EventUnit::Monster, Beast, 0, 6), "");
}

/// "Teeth in your hand" is no way to tell that the dog was bitten.
TEST_F(PlayingTest, WhatHappensToTheCompanionIsNotToldAsThePlayers) {
	for (auto &row : CSV::instance_event_desc::ms_table) {
		if (row.target_type() != EventUnit::Monster || row.event_desc_id() != EventKind::Fight) continue;
		using enum EventActionDesc::DescType;
		// Ten draws for each moment, since a row may hold several lines and one call returns one
		// of them.
		for (int moment : {Attack, BeingAttacked, Dodge})
			for (int i = 0; i < 10; i++) {
				auto line = EventActionDesc::GetActionDesc(EventUnit::Monster, row.action_target(), 0, moment, false);
				EXPECT_EQ(line.find("你"), line.npos) << row.id() << ": " << line;
			}
	}
}

/// A fight tells what both sides do, whoever they are and wherever they meet.
TEST_F(PlayingTest, WhoeverFightsHasWordsOfItsOwnOrOfItsLike) {
	auto speaks = [](int unit, int id, int event) {
		using enum EventActionDesc::DescType;
		return std::ranges::none_of(std::array{Attack, BeingAttacked, Dodge}, [=](int moment) {
			return EventActionDesc::GetActionDesc(unit, id, event, moment).empty();
		});
	};
	std::set<int> worked; // a tree, a heap: nothing that fights
	for (auto &event : CSV::instance_event_def::ms_table) {
		if (!CSV::monster_def::Find(event.event_target()) || event.event_type() > EventKind::PickUp) continue;
		if (event.event_type() != EventKind::Fight) worked.insert(event.event_target());
		EXPECT_TRUE(speaks(EventUnit::Monster, event.event_target(), event.id())) << event.id();
	}
	// This has to follow the loop over events, which fills the set of targets that are worked on.
	// Those need words for their own event only, not for a fight without one.
	for (auto &beast : CSV::monster_def::ms_table)
		if (!worked.contains(beast.id())) EXPECT_TRUE(speaks(EventUnit::Monster, beast.id(), 0)) << beast.id();
	for (auto &boss : CSV::monster_riddle_def::ms_table)
		EXPECT_TRUE(speaks(EventUnit::Monster, boss.id(), 0)) << boss.id();
	for (auto &pet : CSV::pet_def::ms_table) {
		if (pet.id() == HangUpFightAnimatoin::Sparring) continue; // only ever seen from afar
		// One row must fill all three lists; two rows that complete each other do not count.
		bool speaks = std::ranges::any_of(CSV::instance_event_desc::ms_table, [&](auto &row) {
			return row.target_type() == EventUnit::Pet && row.action_target() == pet.id() &&
			       !row.attack_action().empty() && !row.being_attacked_action().empty() && !row.dodge_action().empty();
		});
		EXPECT_TRUE(speaks) << pet.id();
	}
}

TEST_F(FightRuleTest, CardsAreCarriedUpToTheLimit) {
	EXPECT_EQ(SkillCards::All().size(), 8);
	EXPECT_EQ(std::ranges::count_if(SkillCards::All(), SkillCards::IsUsable), 1);
	auto pet = TakePet();
	for (int card : {1, 3, 4, 5}) SkillCards::Toggle(card);
	EXPECT_THAT(TheHero().SkillList, ElementsAre(1, 6, 8));
	FileSaveData::Me->GProperty.functionAccess.CardLimit = 1;
	// Card 5 did not fit in the first round. It is toggled before 3 is put down, so it gets in by
	// the raised limit and not by a freed place. Card numbers are not skill numbers: putting down
	// 3 takes skill 6 away.
	for (int card : {5, 3}) SkillCards::Toggle(card);
	EXPECT_THAT(TheHero().SkillList, ElementsAre(1, 8, 5));
	EXPECT_THAT(pet->SkillList, ElementsAre(2, 9));
}
