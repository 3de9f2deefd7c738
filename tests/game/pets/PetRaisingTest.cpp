/*
 * Checks how a pet is raised: levels, growth by using up other pets or points, stars, and the
 * reset that gives materials back. Most tests open the real panel, tap its buttons and compare the
 * pet's fields and the goods held. Others call PetLevelUp directly, where a plan from NextLevel or
 * ToMax is handed to Pay. The recurring rule is that a step is paid in full or not at all, and
 * that nothing is spent beyond a limit.
 */
#include "game/pets/growth/advance/BuddyCabinAddStarPanel.h"
#include "game/pets/growth/advance/BuddyCabinAdvancePanel.h"
#include "game/pets/growth/advance/PetAdvance.h"
#include "game/pets/growth/levelup/BuddyCabinStrengthenPanel.h"
#include "game/pets/house/parting/PetParting.h"
#include "game/tasks/MainTaskInfo.h"
#include "tables/animal_attack_items.h"
#include "tables/maintask_def.h"
#include "tables/pet_def.h"
#include "tables/pet_strengthen2_def.h"
#include "tests/game/net/Online.h"
#include "tests/game/pets/PetScreens.h"

using testing::ElementsAre;

namespace {

class PetRaising : public PetScreens {
protected:
	const std::string Level = "BuddyCabinStrengthenPanel/", Advance = "BuddyCabinAdvancePanel/";
};

TEST_F(PetRaising, LevelsCostWhatWasShown) {
	auto pet = Add(Boar);
	Give(Biscuit, 28);
	Open<BuddyCabinStrengthenPanel>()->Init(pet);
	EXPECT_EQ(Read(Level + "Costs/1/Num"), "28/1");
	Tap(Level + "Buttons/LvUp");
	EXPECT_EQ(pet->StarStrengthenLV, 1);
	Tap(Level + "Buttons/LvMax");
	// Declining the offer must cost nothing, so the count below is still 28 less the one biscuit
	// of the first level.
	Tap(Level + "MaxUI/False");
	EXPECT_EQ(Held(Biscuit), 27);
	Tap(Level + "Buttons/LvMax");
	Tap(Level + "MaxUI/True");
	EXPECT_EQ(pet->StarStrengthenLV, 10);
	// Level 1 took 1 biscuit and levels 2 to 10 took 25, which makes the 26 uses checked below.
	// The next level needs six, so the last 2 stay.
	EXPECT_EQ(Held(Biscuit), 2) << "nothing goes into a level that cannot be finished";
	EXPECT_EQ(pet->StarStrengthenTimes, 26);

	Tap(Level + "Buttons/LvMax");
	EXPECT_TRUE(Told(191));
	Tap(Level + "DirectUI/False");
	EXPECT_FALSE(Shown(Level + "DirectUI"));
}

TEST_F(PetRaising, EveryScreenTellsTheAttackThatCounts) {
	constexpr int Albatross = 11020; // whose own attack is thunder
	auto pet = Add(Albatross);
	ChangedRows sticks(CSV::animal_attack_items::ms_table, R"([{"id": 103, "effect_paras2": [4]}])");
	pet->UseStrengthenPropDic["103"] = 10; // adds to the plain one
	std::string attack = AsText(Truncate(PetData::GetPetAtt(*pet, true)));
	// The two attack values must differ, or a screen that shows the wrong one would pass.
	ASSERT_NE(attack, AsText(Truncate(PetData::GetPetAtt_2(*pet))));
	OpenList();
	Game::Pass(0.1);
	EXPECT_THAT(Read("BuddyCabinListPanel/Details/Attributes/3"), testing::EndsWith(attack));
	Open<BuddyCabinStrengthenPanel>()->Init(pet);
	EXPECT_EQ(Read(Level + "Gains/Lines/2/Now"), attack);
	Open<BuddyCabinAdvancePanel>()->Init(pet);
	EXPECT_EQ(Read(Advance + "Gains/Lines/4/Now"), attack);
	EXPECT_EQ(Read(Advance + "Gains/Lines/4/Next"), attack) << "nothing is chosen yet";
}

TEST_F(PetRaising, ATaskThatAsksForALevelHearsOfIt) {
	MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	ChangedRows level(CSV::maintask_def::ms_table,
	                  R"([{"id": 1, "task_type": 237, "type_para1": 0, "type_para2": 2}])");
	// Set by hand, so that the change to Done can come from nothing but the payments.
	task.TaskState = MainTaskInfo::Runs;
	auto pet = Add(Boar);
	Give(Biscuit, 2);
	// Each round pays for one level. After the first the pet has level 1 and the task still runs;
	// after the second it has the 2 that type_para2 asks for.
	for (int state : {MainTaskInfo::Runs, MainTaskInfo::Done}) {
		PetLevelUp::Pay(*pet, *PetLevelUp::NextLevel(*pet), false);
		EXPECT_EQ(task.TaskState, state);
	}
}

TEST_F(PetRaising, TheCapLeadsToAwakening) {
	auto pet = Add(Boar, 28);
	Give(Biscuit, 500);
	// The list is opened beneath on purpose: the last check is that going on to the awakening
	// closes it as well.
	OpenList();
	Open<BuddyCabinStrengthenPanel>()->Init(pet);
	Tap(Level + "Buttons/LvMax");
	Tap(Level + "MaxUI/True");
	// A pet that was never awakened stops at 30, so two levels are gained from 28, however many
	// biscuits are offered.
	EXPECT_EQ(pet->StarStrengthenLV, 30);
	EXPECT_FALSE(Shown(Level + "Buttons/LvUp"));
	Tap(Level + "Buttons/GoToAwaken");
	EXPECT_TRUE(IsOpen("AwakenPanel"));
	EXPECT_FALSE(IsOpen("BuddyCabinListPanel"));
}

TEST_F(PetRaising, AnAwakenedPetIsToldOfTheBellUntilItHasHeardIt) {
	auto pet = Add(Boar, 120, 5);
	// Opens the panel anew for each reading, as the pet's fields are changed between the two.
	auto hint = [&] {
		Open<BuddyCabinStrengthenPanel>()->Init(pet);
		return Read(Level + "AwakenHint");
	};
	EXPECT_EQ(hint(), "用成长铃突破，才能继续强化");
	// Level 120 without a breakthrough asked for the bell. With one breakthrough and level 180
	// there is nothing left to ask for.
	pet->StarStrengthenLV = 180;
	pet->BreakthroughTimes = 1;
	EXPECT_EQ(hint(), "它已经练到最高等级了");
}

TEST_F(PetRaising, ALevelForDiamondsSpendsNoMaterials) {
	Online::LogIn(game, 20);
	auto pet = Add(Boar, 10); // 116 experience: six biscuits, at two diamonds each
	Give(Biscuit, 5);
	Open<BuddyCabinStrengthenPanel>()->Init(pet);
	Tap(Level + "Buttons/DirectLv");
	// Spoils one answer: the first purchase fails and must change neither level nor diamonds,
	// while the same tap further down goes through.
	Online::Do("spoil /pay/consumeGoods code 500");
	Tap(Level + "DirectUI/True");
	EXPECT_EQ(pet->StarStrengthenLV, 10) << "refused";
	EXPECT_EQ(Held(Items::Diamond), 20);

	LoadPanel::ClosePanel("ShowHintInfoPanel");
	Tap(Level + "DirectUI/True");
	EXPECT_EQ(pet->StarStrengthenLV, 11);
	// Six biscuits at two diamonds make 12, and 20 - 12 = 8. The five biscuits held neither lower
	// the price nor are spent. The 8 diamonds left do not pay for another level, so the last tap
	// is refused.
	EXPECT_EQ(Online::Diamonds(), 8);
	EXPECT_EQ(Held(Biscuit), 5);
	Tap(Level + "DirectUI/True");
	EXPECT_TRUE(Told(456));
	EXPECT_EQ(pet->StarStrengthenLV, 11);
}

TEST_F(PetRaising, TheSecondBandAsksForGoldTooAndABrokenOneForNothing) {
	// Going from 49 to 50 still has a single cost; the second one begins with the level after 50.
	EXPECT_EQ(PetLevelUp::NextLevel(*Add(Boar, 49, 2))->costs.size(), 1u);
	auto pet = Add(Boar, 50, 2); // 3600 experience, 60 a use
	// 3600 / 60 = 60 uses, which come to 2 biscuits and 50 gold for each use.
	EXPECT_THAT(PetLevelUp::NextLevel(*pet)->costs, ElementsAre(Cost{509, 10074, 120}, Cost{201, 0, 3000}));
	// An experience of 0 must yield no plan at all, not a level for free, and ToMax must stop
	// there as well.
	ChangedRows broken(CSV::pet_strengthen2_def::ms_table, R"([{"id": 2, "exp": 0}])");
	EXPECT_FALSE(PetLevelUp::NextLevel(*pet));
	EXPECT_EQ(PetLevelUp::ToMax(*pet).levels, 0);
}

TEST_F(PetRaising, AResetReturnsWhatAllLevelsTook) {
	auto pet = Add(Boar);
	// The first round pays through ToMax alone, the second pays its first five levels through
	// NextLevel. The refund must match either way.
	for (int surplus : {0, 1}) { // one level at a time, on both buttons
		int paid = 0;
		for (int level = 0; level < 30; level++) {
			auto next = PetLevelUp::NextLevel(*pet);
			ASSERT_TRUE(next);
			int count = next->costs.at(0).count;
			// Exactly one level's worth is given, so that ToMax cannot plan more than one level
			// and paid stays the true sum.
			Give(Biscuit, count);
			paid += count;
			ASSERT_TRUE(PetLevelUp::Pay(*pet, surplus && level < 5 ? *next : PetLevelUp::ToMax(*pet), false));
		}
		EXPECT_EQ(pet->StarStrengthenLV, 30);
		PetReset(PetReset::Level).CarryOut({pet});
		EXPECT_EQ(Held(Biscuit), paid);
		// The refund is removed before the second round; otherwise ToMax would spend it on several
		// levels at once.
		BackpackModule::ResetPropNum(Biscuit.type, Biscuit.id, 0);
	}
}

TEST_F(PetRaising, TheTablesLetAPetGrow) {
	for (int level : {0, 50, 120}) {
		auto plan = PetLevelUp::NextLevel(Pet{.BreakthroughTimes = 1, .StarStrengthenLV = level});
		// Priced one by one, since in a sum a cost worth nothing would hide behind the others.
		for (const Cost &cost : plan->costs)
			EXPECT_GT((LevelPlan{.costs = {cost}}).InDiamonds(), 0) << "else levels could be had for nothing";
	}
	// The side tasks pay for each level that the next of them asks for.
	constexpr int ReachLevel = 237;
	auto pet = Add(Boar);
	for (const auto &task : CSV::maintask_def::ms_table) {
		// Whole-number division keeps the ids 10700 to 10799.
		if (task.id() / 100 != 107) continue;
		// All that is held goes into levels before the task is checked, and its reward comes
		// after. So each task is measured against what the earlier ones paid.
		PetLevelUp::Pay(*pet, PetLevelUp::ToMax(*pet), false);
		if (task.task_type() == ReachLevel) EXPECT_GE(pet->StarStrengthenLV, task.type_para2()) << task.id();
		DropModule::AddDropProp(task.reward_auxiliary_type(), task.reward_auxiliary_id(), task.reward_auxiliary_num(),
		                        1, false, DropPropWay::其他);
	}
	EXPECT_EQ(pet->StarStrengthenLV, 30);
}

TEST_F(PetRaising, AdvanceTakesPetsUpToTheLimit) {
	ChangedRows rich(CSV::pet_def::ms_table, R"([{"id": 11003, "grow_value_add": 0.375}])");
	auto pet = Add(Boar), first = AddIn(Gull, {50}), second = Add(Gull), third = Add(Gull), locked = Add(Gull);
	pet->StarGrowVauleString = "1.5";
	locked->IsLock = true;
	Open<BuddyCabinAdvancePanel>()->Init(pet);
	EXPECT_THAT(Listed(Advance + "Pets"), ElementsAre(first, second, third));
	// 1.5 + 0.375 = 1.875, and the second Gull would make 2.25, which is cut to the limit of 2.
	// The third has no room left and is refused, so it survives in the house.
	for (const auto &material : {first, second, third}) Tap(Advance + "Pets", material);
	EXPECT_TRUE(Told(1487));
	Tap(Advance + "True");
	Tap("SmallHintPanel/True"); // one travels
	EXPECT_EQ(pet->StarGrowVauleString, "2");
	EXPECT_THAT(House(), ElementsAre(pet, third, locked));
	Tap(Advance + "Ret");
	EXPECT_EQ(BuddyCabinListPanel::Me->GetClickPet(), pet);
}

TEST_F(PetRaising, NoTrainedPetIsLostOnceThePointsHaveReachedTheLimit) {
	auto pet = Add(Boar), trained = Add(Gull, 2);
	pet->StarGrowVauleString = "1.5";
	Give(CulturePoint, 120);
	Open<BuddyCabinAdvancePanel>()->Init(pet);
	Tap(Advance + "Pets", trained);
	Tap(Advance + "True");
	// The use of a trained pet has to be confirmed. Declining keeps him, and the points are spent
	// next while he was already chosen.
	Tap("SmallHintPanel/False");
	Tap(Advance + "CulturePoint");
	Tap(Advance + "Culture/Count/Max");
	Tap(Advance + "Culture/True");
	EXPECT_EQ(pet->StarGrowVauleString, "2");
	// 50 points closed the gap of 0.5, a hundredth each. Max took no more than there was room for,
	// although 120 were held.
	EXPECT_EQ(Held(CulturePoint), 70);
	// Growth is full now, so this tap must neither ask again nor use up the pet picked earlier.
	Tap(Advance + "True");
	EXPECT_FALSE(IsOpen("SmallHintPanel"));
	EXPECT_EQ(House().size(), 2u);

	pet->StarGrowVauleString = "1.875";
	// The gap of 0.125 is worth 12.5 points, and the tie is rounded to 12.
	EXPECT_EQ(PetAdvance::MostPoints(*pet), 12) << "halves go to the even neighbour";
}

TEST_F(PetRaising, StarsCostAllOrNothing) {
	constexpr ItemKind FogCrystal{1, 10105};
	auto pet = Add(Foglet);
	Give(Bell, 5);
	Give(FogCrystal, 74);
	Open<BuddyCabinAddStarPanel>()->Init(pet);
	// With 74 of 75 crystals the step must fail whole: the bells, of which there are enough, stay
	// too.
	Tap("BuddyCabinAddStarPanel/True");
	EXPECT_EQ(Held(Bell), 5);
	Give(FogCrystal, 1);
	Tap("BuddyCabinAddStarPanel/True");
	EXPECT_EQ(pet->StarLv, 6);
	EXPECT_EQ(Held(Bell) + Held(FogCrystal), 0);
	EXPECT_FALSE(Shown("BuddyCabinAddStarPanel/Next"));
	// Six stars are the most here, so the button has nothing more to buy and closes the panel.
	Tap("BuddyCabinAddStarPanel/True");
	EXPECT_FALSE(IsOpen("BuddyCabinAddStarPanel"));
}

} // namespace
