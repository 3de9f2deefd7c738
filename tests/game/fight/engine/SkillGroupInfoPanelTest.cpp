/*
 * Opens the skill panel for single pets and reads its rows back: tips, descriptions and the button
 * that switches a skill off. The last test uses the panel only to carry a fight that runs as a
 * task, one round a frame.
 */
#include "game/fight/engine/SkillGroupInfoPanel.h"

#include "game/fight/engine/FightSimulation.h"
#include "game/units/PetData.h"
#include "tables/group_skill_set_def.h"
#include "tables/pet_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/fight/engine/Ring.h"
#include "tests/game/ui/Looks.h"

namespace {

constexpr int Dog = 10030, Booby = 11031, RedLizard = 11016;

class SkillGroupInfo : public testing::Test {
protected:
	SkillGroupInfo() { game.Begin("ashore"); }
	static NodeRef Row(int skill) {
		return SkillGroupInfoPanel::Me->node->At("Type1/Scroll View/Viewport/Content/" + AsText(skill));
	}
	static std::string Shown(int skill, const char *path) {
		// A hidden text counts as empty, so "" means that nothing is shown.
		return Row(skill)->Find<Text>(path)->Active() ? Row(skill)->Find<Text>(path)->text : "";
	}
	Game game;
};

} // namespace

TEST_F(SkillGroupInfo, SwitchesASkillOffWithItsUpgrades) {
	auto dog = PetData::CreatPet(Dog);
	dog->StarStrengthenLV = 9;
	Open<SkillGroupInfoPanel>()->Init(dog, true);
	EXPECT_EQ(Shown(1, "Title/Tips"), "");
	EXPECT_EQ(Shown(30, "Title/Tips"), "(10级开启)");

	Row(1)->Find<Button>("Desc/Disable")->click();
	// Skill 9 goes off together with skill 1. Switching 1 on again leaves 9 off, so each upgrade
	// has to be switched back by hand.
	EXPECT_THAT(dog->DisabledSkillIDs, testing::ElementsAre(1, 9));
	EXPECT_EQ(Shown(9, "Desc/Disable/Text"), "启用");
	Row(1)->Find<Button>("Desc/Disable")->click();
	EXPECT_THAT(dog->DisabledSkillIDs, testing::ElementsAre(9));
	EXPECT_EQ(Shown(1, "Desc/Disable/Text"), "停用");
}

TEST_F(SkillGroupInfo, ASkillThatNeverOpensShowsOnlyItsFollowUps) {
	// The -1 marks the first skill of the set as one that never opens. It has to be in the table
	// before Init fills the panel.
	ChangedRows set(CSV::group_skill_set_def::ms_table, R"([{"id": 41, "skill_unlock_type": [-1, 0, 0, 0]}])");
	Open<SkillGroupInfoPanel>()->Init(PetData::CreatPet(Booby), false);
	EXPECT_EQ(Shown(66, "Title/Tips"), "暂未开放");
	EXPECT_THAT(Shown(66, "Desc"), testing::StartsWith("暂未开放\n被扎中的敌人受到125"));
	EXPECT_EQ(Shown(66, "Desc/Disable/Text"), "");
}

TEST_F(SkillGroupInfo, EverySpeciesLooksRight) {
	for (int language : {0, 2}) {
		UseScreen(1024, 768, language);
		for (const auto &species : CSV::pet_def::ms_table) {
			if (language == 0 && species.id() != Dog && species.id() != RedLizard) continue; // English takes more room
			auto pet = PetData::CreatPet(species.id());
			// At level 8 the dog's skill 30, which opens at 10, is still locked, so locked rows
			// are seen too.
			pet->StarStrengthenLV = 8;
			LookAt({"SkillGroupInfoPanel", "", [&] { SkillGroupInfoPanel::Me->Init(pet, true); }, 0.1},
			       Format("skills-{0}-{1}", species.id(), language));
		}
	}
}

TEST_F(SkillGroupInfo, AScreenRunsAFightARoundAFrame) {
	// Two equal rings, because a fight changes its units and the second must start fresh.
	Ring one({{.attack = 100}}, {{.attack = 90}}), other({{.attack = 100}}, {{.attack = 90}});
	FightSimulation atOnce(one.data, NewFightType::其他, 0, 0, 1), slowly(other.data, NewFightType::其他, 0, 0, 1);
	atOnce.Run();
	Tasks::Run(*Open<SkillGroupInfoPanel>(), slowly.PreloadFightProgress());
	for (size_t frame = 1; !slowly.IsLoadEnd; frame++) {
		// The first round is done as soon as the task starts, and each step adds one. The check
		// also ends the loop if a frame brings no round.
		ASSERT_EQ(slowly.RoundFightProgressDic.size(), frame);
		Engine::Step(1 / 60.0f);
	}
	EXPECT_GT(slowly.RoundNum, 3);
	EXPECT_TRUE(slowly.FightProcessToText() == atOnce.FightProcessToText());
}
