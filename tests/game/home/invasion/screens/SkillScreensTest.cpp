/*
 * Taps through the skill panels of the home invasion and compares what they show with what is
 * owned and with the strength of buildings and pets. A test stocks the backpack with Give, opens
 * the tree with OpenSkills and then either pays for a level or writes it straight into the record
 * that Learn returns. Changed table rows stand in for conditions that the real tables do not
 * offer. TearDown ends each test by requiring an empty error log.
 */
#include "game/home/invasion/HomeInvasionSkill.h"
#include "game/home/invasion/skills/HomeStorage.h"
#include "game/units/Attributes.h"
#include "tables/animal_attack_skill.h"
#include "tables/animal_attack_storage_strength.h"
#include "tests/game/home/invasion/screens/AtTheGate.h"
#include "tests/game/net/Online.h"

namespace {

// Keys for Word, so the expected toasts follow the text table instead of repeating its sentences
// here.
constexpr int NotMet = 1717, TopLevel = 1761, ParentsFirst = 5905, EnlargeFirst = 17745;
constexpr int ThickPlanks = 1, Shelf = 3;

class SkillScreens : public AtTheGate {
protected:
	void OpenSkills() { Tap("MainPanel/HomeInvasion/Skill"); }
	void TearDown() override { EXPECT_EQ(Errors(), ""); }
};

TEST_F(SkillScreens, ALevelCostsItsMaterialsAndStrengthensWhatStandsThere) {
	auto wall = Build(Wall, {26, 18});
	int life = wall->MaxHp;
	Give({{SkillPoints, Notes, 10}, {Trophy, Claw, 9}});
	OpenSkills();
	Tap("HomeSkillPanel/1/1");
	// Level 0 already gives 1% and level 1 gives 4%, a gain of 3 a level, so level 10 gives 1 + 10
	// * 3 = 31%.
	EXPECT_EQ(Read("HomeSkillLvUpPanel/SkillDesc"), "工事生命+1%，下一级+4%");
	Tap("HomeSkillLvUpPanel/TrueBtn");
	// Ten points were given and the first level took eight.
	EXPECT_EQ(Read("HomeSkillPanel/Top/Num"), "2/60");
	EXPECT_EQ(Read("HomeSkillPanel/1/1/Lv"), "1/10");

	ExpectToast("HomeSkillLvUpPanel/TrueBtn", Word(Costs::NotEnough));
	// Nine less the two of the first level: the refused tap must take nothing.
	EXPECT_EQ(Owned(Trophy, Claw), 7);
	HomeInvasionSkill::Learn(ThickPlanks)->Lv = 9;
	// A price above the capacity could never be saved up, so this message has to win over the one
	// about missing materials.
	ExpectToast("HomeSkillLvUpPanel/TrueBtn", Format(Word(EnlargeFirst), 60)); // it takes 84
	HomeInvasionSkill::Learn(ThickPlanks)->Lv = 10;
	ExpectToast("HomeSkillLvUpPanel/TrueBtn", Word(TopLevel));
	// The level was written behind the open panel, so it is opened anew before its text is read.
	Tap("HomeSkillLvUpPanel/Ret");
	Tap("HomeSkillPanel/1/1");
	EXPECT_EQ(Read("HomeSkillLvUpPanel/SkillDesc"), "工事生命+31%");
	Tap("HomeSkillLvUpPanel/Ret");
	Tap("HomeSkillPanel/Ret");
	game.Pass(0.1);
	EXPECT_NEAR(wall->MaxHp, life * 1.31, 1);
	// An undamaged wall stays whole, as its life grows along with its maximum.
	EXPECT_EQ(wall->Hp, wall->MaxHp);
}

TEST_F(SkillScreens, WhatNeedsNoLearningHelpsFromTheFirstVisitOn) {
	float plain = DefendBuildModule::GetDefendBuildAttrib(Wall, Attributes::Hp);
	SaveAndKill();
	// Skill 1 works at level 0, though the panel still shows it as 0/10.
	EXPECT_FLOAT_EQ(DefendBuildModule::GetDefendBuildAttrib(Wall, Attributes::Hp), plain * 1.01f);
	OpenSkills();
	EXPECT_EQ(Read("HomeSkillPanel/1/1/Lv"), "0/10");
	Do("see HomeSkillPanel/1/5/Lock");
}

TEST_F(SkillScreens, ALockedSkillWantsItsParentsAndItsConditions) {
	auto range = [] { return DefendBuildModule::GetDefendBuildAttrib(Tower, Attributes::HomeVision); };
	float before = range();
	Give({{Trophy, Claw, 11}});
	OpenSkills();
	Tap("HomeSkillPanel/1/5");
	ExpectToast("HomeSkillUnLockPanel/TrueBtn", Word(NotMet));
	Win({103});
	{
		// The changed row lasts only to the closing brace. While it does, parent 2 is not
		// fulfilled; after it, the same tap succeeds.
		ChangedRows parent(CSV::animal_attack_skill::ms_table, R"([{"id": 2, "unlock_type": [5]}])");
		ExpectToast("HomeSkillUnLockPanel/TrueBtn", Word(ParentsFirst));
	}
	EXPECT_EQ(Owned(Trophy, Claw), 11);
	Tap("HomeSkillUnLockPanel/TrueBtn");
	EXPECT_EQ(Owned(Trophy, Claw), 1);
	EXPECT_EQ(range(), before + 0.5f);
	Do("gone HomeSkillPanel/1/5/Lock");
}

TEST_F(SkillScreens, CompanionsAndNewTowersAreAsStrongAsTheSkillsSay) {
	auto dog = PetData::CreatPet(Dog);
	auto strength = [&](int id) { return PetData::GetBaseAttrib(*dog, id, true); };
	float life = strength(Attributes::Hp), attack = strength(Attributes::FirstAttack);
	for (int skill : {1, 3, 4}) HomeInvasionSkill::Learn(skill)->Lv = 10;
	// The dog was made before the skills were learned, so its strength has to be worked out when
	// asked for.
	EXPECT_EQ(strength(Attributes::Hp), life + 110);
	EXPECT_EQ(strength(Attributes::FirstAttack), attack + 11);

	auto tower = DefendBuildModule::Create(Tower, 26, 18);
	DefendBuildModule::Add(tower);
	int whole = tower->Hp;
	// Create has already counted the skills in, so entering the home must not add them again.
	DefendBuildModule::ResetBuildHp();
	EXPECT_EQ(tower->Hp, whole) << "it gains nothing when the home is entered next";
}

TEST_F(SkillScreens, EverySkillStandsInTheTreeAndDoesSomething) {
	OpenSkills();
	for (auto &skill : CSV::animal_attack_skill::ms_table) {
		// A skill missing from both tabs is taken for one of tab 2 and then fails at the "see"
		// step.
		int tab = Widget("HomeSkillPanel/1")->Child(AsText(skill.id())) ? 1 : 2;
		Tap(Format("HomeSkillPanel/Tips/{0}", tab));
		HomeInvasionSkill::Learn(skill.id());
		Do(Format("see HomeSkillPanel/{0}/{1}", tab, skill.id()));
		// Asks with the row's own first effect and parameters. Zero would mean that nothing
		// answers to them.
		EXPECT_GT(HomeInvasionSkill::GetHomeBuildAddPara(skill.effect_ids()[0], int(skill.effect_paras1()[0]),
		                                                 int(skill.effect_paras2()[0]), skill.is_percent()[0]),
		          0)
		    << skill.id();
	}
}

TEST_F(SkillScreens, TheStoreOfPointsIsEnlargedForMaterials) {
	BackpackModule::DeleteProp(PropType::Material, Timber, Owned(PropType::Material, Timber));
	OpenSkills();
	Tap("HomeSkillPanel/Top/Add");
	ExpectToast("StoragePanel/TrueBtn", Word(Costs::NotEnough));
	Give({{PropType::Material, Timber, 17}});
	Tap("StoragePanel/TrueBtn");
	EXPECT_EQ(Read("HomeSkillPanel/Top/Num"), "0/102");
	EXPECT_EQ(Owned(PropType::Material, Timber), 1);

	Invasion().StorageStrengthDic[AsText(Shelf)]->Lv = 10;
	Tap("HomeSkillPanel/Top/Add");
	EXPECT_EQ(Read("StoragePanel/Limit"), Word(Words::AtHighestLevel)) << "and not what another level would cost";
	ExpectToast("StoragePanel/TrueBtn", Word(TopLevel));
}

TEST_F(SkillScreens, AStoreAsksForEachMaterialFromItsOwnLevelOn) {
	// The counts below fit 10 * (level + 2 - 3) for the first material and 1 * (level + 2 - 5) for
	// the second: level 2 asks for 10, level 4 for 30 and 1.
	ChangedRows store(CSV::animal_attack_storage_strength::ms_table, R"([{"id": 3, "expand_effect_para": [2, 3, 5],
		"expand_items_limit": [3, 5], "expand_items_para1": [0, 0], "expand_items_para2": [10, 1], "expand_items_para3": [0, 0]}])");
	auto &row = *CSV::animal_attack_storage_strength::Get(Shelf);
	auto counts = [&](int level) {
		std::vector<int> all;
		for (const Cost &cost : HomeStorage::Materials(row, level)) all.push_back(cost.count);
		return all;
	};
	EXPECT_EQ(counts(1), std::vector<int>());
	EXPECT_EQ(counts(2), std::vector{10});
	EXPECT_EQ(counts(4), (std::vector{30, 1}));
	// With f(n) = 2n² + 3n + 5, level 0 gets the whole of f(1) = 10, while level 2 gets only the
	// growth f(3) - f(2) = 32 - 19 = 13.
	EXPECT_EQ(HomeStorage::GetAddLimitNum(row, 0), 10);
	EXPECT_EQ(HomeStorage::GetAddLimitNum(row, 2), 13);
}

TEST_F(SkillScreens, PointsCanBeHadForDiamonds) {
	Online::LogIn(game, 10);
	OpenSkills();
	Tap("HomeSkillPanel/Top/Exchange");
	Tap("CurrencyExchangePanel/True");
	EXPECT_EQ(Online::Diamonds(), 9);
	EXPECT_EQ(Read("HomeSkillPanel/Top/Num"), "2/60");

	// Fills the store to the brim: 2 + 58 = 60.
	Give({{SkillPoints, Notes, 58}});
	Tap("HomeSkillPanel/Top/Exchange");
	Do("see CurrencyExchangePanel/Limit 19"); // the week's, though there is no room now
	ExpectToast("CurrencyExchangePanel/True", Word(1809));
	EXPECT_EQ(Online::Diamonds(), 9);
}

} // namespace
