/*
 * Follows the egg at home through its trial: it asks for materials, makes the hero wait, sends him
 * into a fight and rewards him, until a dragon hatches after the third stage. StateID holds the
 * stage and a set of flags the steps already taken within it. One test plays all stages in order;
 * the others write such a state directly and begin in the middle. Stories may cover the buttons,
 * so some taps first have to click them away.
 */
#include "game/home/invasion/EggsInfo.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/Attributes.h"
#include "game/units/PetData.h"
#include "tables/home_test.h"
#include "tests/game/home/AtHome.h"

namespace {

constexpr int RedLizard = 11016, Dragon = 11040, IronOre = 10009, Missing = 17741;

class EggTrial : public AtHome {
protected:
	static EggsInfo &Egg() { return *PlayerData::Me->HomeEggsInfo; }
	// Setting the task does not change the picture by itself, so the egg's image is updated right
	// after.
	static void ReachTask(int task) {
		PlayerData::Me->mainTaskInfo->TaskID = task;
		HomeFunctionPanel::Me->UpdateEggImage();
	}

	void SetUp() override {
		AtHome::SetUp();
		ReachTask(3);
	}
	void TapEgg() {
		Do("bring HomeFunctionPanel/Image/Egg");
		Do("tap HomeFunctionPanel/Image/Egg");
	}
	// Keeps tapping the story's background until the button can be reached, with 30 as the bound,
	// then taps the button.
	void TapAfterStories(const std::string &button) {
		Do("until " + button + " 30 tapping HintPlotPanel/BG");
		Do("tap " + button);
	}
};

TEST_F(EggTrial, LiesThereFromTheThirdTaskOn) {
	EXPECT_TRUE(Widget("HomeFunctionPanel/Image/Egg")->Shown());
	ReachTask(2);
	EXPECT_FALSE(Widget("HomeFunctionPanel/Image/Egg")->Shown());
}

TEST_F(EggTrial, ThreeStagesOfMaterialsWaitingAndAFightHatchADragon) {
	// The attributes are counted from 1 but stored from 0, and their values are kept as text. So
	// much attack is meant to carry the hero through the fights below.
	TheHero().AttribList[Attributes::FirstAttack - 1] = "3000";
	Give({{PropType::Pet, RedLizard, 1}});
	for (auto &stage : CSV::home_test::ms_table) {
		// The table's rows must come in the order of the stages, since each reward moves the egg
		// to the next one.
		ASSERT_EQ(Egg().StateID, stage.id());
		Give(Costs::Of(stage.test_material_type(), stage.test_material_id(), stage.test_material_num()));
		TapEgg();
		TapAfterStories("HomeTestPanel/State_1/TrueBtn");
		Do("tap HomeTestPanel/State_3/TrueBtn");
		// Exactly the needed amount was given, so nothing may be left once the stage has begun.
		EXPECT_EQ((Owned()[{PropType::Material, stage.test_material_id()[0]}]), 0);
		// Only the start of the time is compared: an hour less up to ten seconds, which leaves
		// room for the taps.
		Do("see HomeTestPanel/State_1/Hint 00:59:5");
		Do("later 1h"); // it goes on by itself
		game.Pass(0.1);
		if (stage.fight_type() == 0) {
			TapAfterStories("HomeTestPanel/State_1/TrueBtn");
			Do("tap SkillSetPanel/Fight");
			Do("until FightEventPanel/Ret 60");
			Do("tap FightEventPanel/Ret");
		} else {
			TapAfterStories("AutumnSquarePanel/Ret"); // the thieves wait until he is ready
			TapEgg();
			Do("tap AutumnSquarePanel/FightBtn");
			Do("until HomeTestPanel 120 tapping HintPlotPanel/BG");
		}
		TapAfterStories("HomeTestPanel/Reward/TrueBtn");
	}
	// A pet that he does not have is reported as -1, so 0 or more means that the dragon has joined
	// him.
	EXPECT_GE(PetData::GetPetMaxLv(Dragon), 0);
	game.Pass(0.5);
	EXPECT_FALSE(Widget("HomeFunctionPanel/Image/Egg")->Shown());
}

TEST_F(EggTrial, TakesNothingUntilLizardAndMaterialsAreThere) {
	Egg().StateID = 3;
	Give({{PropType::Material, Timber, 12}});
	TapEgg();
	Do("tap HomeTestPanel/State_1/TrueBtn");
	ExpectToast("HomeTestPanel/State_3/TrueBtn", PetTexts::Name(RedLizard) + Word(Missing));
	Give({{PropType::Pet, RedLizard, 1}});
	// A lizard in the warehouse has no level for GetPetMaxLv, yet the egg accepts it: the hint now
	// complains about the materials instead.
	PetLeaving::PutInWarehouse(PlayerData::GetPetHouse().back());
	ASSERT_EQ(PetData::GetPetMaxLv(RedLizard), -1);
	ExpectToast("HomeTestPanel/State_3/TrueBtn", Word(Costs::NotEnough));
	// The timber alone would suffice for its part, but nothing is taken while the ore is lacking.
	EXPECT_EQ((Owned()[{PropType::Material, Timber}]), 12);

	Give({{PropType::Material, IronOre, 5}});
	Do("tap HomeTestPanel/State_3/TrueBtn");
	Do("tap HomeTestPanel/State_1/TrueBtn");
	TapEgg();
	EXPECT_TRUE(IsOpen("AdFunctionPanel")) << "which shortens the wait";
}

TEST_F(EggTrial, ItsRewardComesOnceThoughTheGameIsKilledOverIt) {
	// Stands after the won fight of the first stage with only the reward to come.
	Egg() = {.IsGiveMaterial = true,
	         .IsLoadStartPlot = true,
	         .IsLoadMonsterPlot = true,
	         .IsKillMonster = true,
	         .IsResetData = true};
	Give({{PropType::Chest, 11007, 1}}); // which the story would replace
	TapEgg();
	Do("see HomeTestPanel/Reward/TrueBtn");
	// Taken while the reward is still on show, before its button is tapped: the items are granted
	// when the panel opens. After the restart the egg is at stage 2 and the bag must be unchanged.
	Bag rewarded = Owned();
	EXPECT_EQ(TheHero().Gold, 60);
	SaveAndRestart();
	EXPECT_EQ(Egg().StateID, 2) << "a hatched egg would lie there until he taps it";
	TapEgg();
	EXPECT_EQ(Owned(), rewarded);
	Do("see HomeTestPanel/State_1/TrueBtn");
}

TEST_F(EggTrial, GoesOnHoweverTheRewardIsClosed) {
	// The last stage, also won already; leaving by the return button must hatch the egg just as
	// the reward's own button does.
	Egg() = {.StateID = 3,
	         .IsGiveMaterial = true,
	         .IsLoadMonsterPlot = true,
	         .IsLoadEndPlot = true,
	         .IsKillMonster = true,
	         .IsResetData = true};
	TapEgg();
	Do("tap HomeTestPanel/Ret");
	game.Pass(0.5);
	EXPECT_FALSE(Widget("HomeFunctionPanel/Image/Egg")->Shown()) << "it has hatched";
}

} // namespace
