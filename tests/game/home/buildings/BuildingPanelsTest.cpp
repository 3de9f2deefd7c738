/*
 * Follows the panels of the single buildings through building, raising, repairing and sleeping,
 * mostly by tapping as a player would. The tests give exact amounts of material, so that an empty
 * or unchanged bag proves what was paid and when. Work takes place behind a bar: its cost is
 * booked when the bar is full, and a check made too early would still see the old state, which is
 * why the scripts wait with "until" for a button to return. The last tests turn to sleep, partly
 * by calling Sleep and Hero directly.
 */
#include "game/home/AttributeNames.h"
#include "game/home/buildings/BuildingWork.h"
#include "game/home/buildings/CrystalPanel.h"
#include "game/home/buildings/Sleep.h"
#include "game/home/buildings/SleepPanel.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/LinkJump.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/device_def.h"
#include "tables/device_make.h"
#include "tables/role_attribute_relation.h"
#include "tests/game/home/AtHome.h"
#include "tests/game/net/Online.h"

using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class BuildingPanelsTest : public AtHome {};

TEST_F(BuildingPanelsTest, EachSiteIsBuiltAndRaisedForWhatItShows) {
	struct {
		int type, id;
		std::string panel;
	} sites[] = {{DeviceType::Bed, 1000, "SleepPanel"},
	             {DeviceType::Kitchen, 1002, "DrugHousePanel"},
	             {DeviceType::Smithy, 1004, "SmithyPanel"}};
	for (auto [type, id, panel] : sites) {
		SCOPED_TRACE(panel);
		FunctionBuild &build = Building(type);
		Visit(id);
		Do("see " + panel + "/NoBuild/Hint");
		// The first round builds the site and the next two raise it, for the smithy 1004, 1104 and
		// 1204.
		for (int reached : {id, id + 100, id + 200}) {
			// Asked anew in each round, because the cost belongs to the step that comes next for
			// the building as it is now.
			Costs costs = BuildingWork::StepCosts(build);
			// The bag is empty at this point, so the first material reads 0 in red, and the button
			// refuses until the costs are given.
			EXPECT_EQ(Read(panel + "/Top/Matrial/1/Num"), InRed("0/" + AsText(costs[0].count)));
			ExpectToast(panel + "/Top/Button", Word(191));
			Give(costs);
			Do("tap " + panel + "/Top/Button");
			if (reached == id) Do("see " + panel + "/NoBuild/Hint " + Word(10900)); // no button to point to
			Do("gone " + panel + "/Ret"); // nobody leaves a building half done
			EXPECT_EQ(Owned(), BagOf(costs)) << "nothing is taken before the bar is full";
			Do("until " + panel + "/Top/Button");
			EXPECT_EQ(build.ID, reached);
			EXPECT_TRUE(build.IsBuild);
			EXPECT_THAT(Owned(), IsEmpty());
		}
		EXPECT_EQ(Read(panel + "/Top/Button/Text"), Word(546));
		ExpectToast(panel + "/Top/Button", "");
		Do("tap " + panel + "/Ret");
	}
}

TEST_F(BuildingPanelsTest, ALinkToAnotherWorkshopLeavesTheChosenRecipeBehind) {
	// Both workshops use the same panel. The link switches it while it is open, so a recipe chosen
	// for the first one must not stay selected for the second, which may not make it.
	constexpr int ToTheDefenceWorkshop = 14, Rope = 10017;
	Stand(DeviceType::Workbench, 1005);
	Stand(DeviceType::DefenceWorkshop, 1003);
	Visit(1005);
	Do("tap [DrugHousePanel/Center/Left/Scroll View/Viewport/Content/301]");
	std::string rope = PropModule::GetPropName(1, Rope);
	EXPECT_THAT(Read("DrugHousePanel/Center/Right/Name"), HasSubstr(rope));
	ASSERT_TRUE(LinkJump::InitJump(ToTheDefenceWorkshop, 0, 0));
	EXPECT_THAT(Read("DrugHousePanel/Center/Right/Name"), Not(HasSubstr(rope)));
}

TEST_F(BuildingPanelsTest, AKillDuringABarChangesNothing) {
	// Worn to 1 so that the repair is possible as well as the next level; the materials cover
	// both.
	Stand(DeviceType::Kitchen, 1002).Durable = 1;
	Give(BuildingWork::StepCosts(Building(DeviceType::Kitchen)));
	Give({{1, Timber, 20}});
	for (std::string button : {"DrugHousePanel/Top/Button", "BuildRepairPanel/Repair"}) {
		Bag before = Owned();
		Visit(1002);
		if (button.starts_with("BuildRepair")) Do("tap DrugHousePanel/Top/BuildIcon");
		Do("tap " + button);
		// The missing button shows that the bar is running, so the restart falls into the middle
		// of the work. As nothing has been booked yet, bag, level and durability must all come
		// back unchanged.
		Do("gone " + button);
		SaveAndRestart();
		EXPECT_EQ(Owned(), before);
		EXPECT_EQ(Building(DeviceType::Kitchen).ID, 1002);
		EXPECT_EQ(Building(DeviceType::Kitchen).Durable, 1);
	}
}

TEST_F(BuildingPanelsTest, ARepairCostsMoreTheMoreIsWorn) {
	ChangedRows devices(CSV::device_def::ms_table, R"([{"id": 1004, "base_abrasion": 100, "repair_material_type": [1],
		"repair_material_id": [10002], "repair_material_num": [10]}])");
	FunctionBuild &smithy = Stand(DeviceType::Smithy, 1004);
	Visit(1004);
	// The price grows with the worn share, from the table's amount up to twice that: 10 * (1 + 1)
	// = 20 at durability 0, 10 * 1.5 = 15 at 50, and 10.1, cut to 10, at 99.
	for (auto [durable, timber] : {std::pair(0, 20), {50, 15}, {99, 10}}) {
		smithy.Durable = durable;
		// One short of the price, to see the refusal; the last piece then makes it exact, so the
		// bag must be empty afterwards. That also gives the next round a clean start.
		Give({{1, Timber, timber - 1}});
		Do("tap SmithyPanel/Top/BuildIcon");
		ExpectToast("BuildRepairPanel/Repair", Word(191));
		Give({{1, Timber, 1}});
		Do("tap BuildRepairPanel/Material/ClickScope");
		Do(Format("see MaterialListInfoPanel/Desc {0}/{0}", timber));
		Do("tap MaterialListInfoPanel/True");
		Do("tap BuildRepairPanel/Repair");
		Do("until BuildRepairPanel/Repair");
		EXPECT_EQ(smithy.Durable, 100);
		EXPECT_THAT(Owned(), IsEmpty());
		Do("see BuildRepairPanel/NoRepair " + Word(130));
		ExpectToast("BuildRepairPanel/Repair", Word(130));
		Do("tap BuildRepairPanel/Ret");
	}
}

TEST_F(BuildingPanelsTest, WhatABuildingLacksSaysWhereItComesFrom) {
	// The line after the break says where a material is found. The tables are searched in full, so
	// a new material without such a line is caught here.
	for (const auto &row : CSV::device_def::ms_table)
		for (const Cost &cost :
		     Costs::Of(row.upgrade_material_type(), row.upgrade_material_id(), row.upgrade_material_num()))
			EXPECT_THAT(PropModule::GetPropDesc(cost.type, cost.id), HasSubstr("\n")) << row.id();
	// The device is looked up in the loop's condition, so recipes for a device that does not exist
	// are passed over.
	for (const auto &recipe : CSV::device_make::ms_table)
		for (int i = 0; CSV::device_def::Find(recipe.make_device()) && i < recipe.request_material_id().size(); i++)
			EXPECT_THAT(PropModule::GetPropDesc(recipe.request_material_type()[i], recipe.request_material_id()[i]),
			            HasSubstr("\n"))
			    << recipe.id();
	Visit(1000);
	std::string fromTheMarsh = "来自：芦苇盐沼";
	// The source is named while reeds are lacking and left out once there are enough.
	for (int reeds : {0, 100}) {
		Give({{1, Reed, reeds}});
		Do("tap SleepPanel/Top/Matrial/ClickScope");
		EXPECT_EQ(Read("MaterialListInfoPanel/Desc").find(fromTheMarsh) != std::string::npos, reeds == 0);
		Do("tap MaterialListInfoPanel/True");
	}
}

TEST_F(BuildingPanelsTest, ARepairedBedTellsWhatItsNextStepStillTakes) {
	FunctionBuild &bed = Stand(DeviceType::Bed, 1100);
	bed.Durable = 1;
	Costs step = BuildingWork::StepCosts(bed);
	Give(step);
	Give({{1, Stone, 10}});
	Visit(1100);
	Do("tap SleepPanel/Top/BuildIcon");
	Do("tap BuildRepairPanel/Repair");
	Do("until BuildRepairPanel/Ret");
	Do("tap BuildRepairPanel/Ret");
	int left = BackpackModule::GetPropNum(step[0].type, step[0].id);
	// The repair has taken some of the very material the next step needs. The panel beneath was
	// filled before that, so it has to count again when the repair panel closes.
	EXPECT_LT(left, step[0].count);
	EXPECT_THAT(Read("SleepPanel/Top/Matrial/1/Num"), HasSubstr(Format("{0}/{1}", left, step[0].count)));
}

TEST_F(BuildingPanelsTest, AnAdvertRepairsForNothing) {
	Online::LogIn(game);
	Stand(DeviceType::Smithy, 1004).Durable = 0;
	Visit(1004);
	Do("tap SmithyPanel/Top/BuildIcon");
	// No material was given to the player, so reaching 500/500 shows that the advert paid for the
	// repair.
	Do("tap BuildRepairPanel/ViewAds");
	Do("tap AdvertisementHintPanel/1/Button");
	Do("wait 6");
	EXPECT_THAT(Read("BuildRepairPanel/Wear"), HasSubstr("500/500"));
	Do("tap AdvertisementHintPanel/4/Button");
	ExpectToast("BuildRepairPanel/ViewAds", Word(130)); // nobody watches one for a sound building
}

TEST_F(BuildingPanelsTest, WhatARepairHasSpentBuysNothingElse) {
	FunctionBuild &smithy = Stand(DeviceType::Smithy, 1004);
	smithy.Durable = 400;
	Give(BuildingWork::StepCosts(smithy));
	Visit(1004);
	Do("tap SmithyPanel/Top/BuildIcon");
	Do("tap BuildRepairPanel/Repair");
	Do("until BuildRepairPanel/Ret");
	Do("tap BuildRepairPanel/Ret");
	// The colour of a count that falls short: the repair has spent part of what was enough for the
	// next level.
	EXPECT_THAT(Read("SmithyPanel/Top/Matrial/1/Num"), HasSubstr("#ab0e0e"));
	ExpectToast("SmithyPanel/Top/Button", Word(191));
	// With durability 0 the button gives another reason, though the materials are still lacking:
	// the wear is checked before the price.
	smithy.Durable = 0;
	ExpectToast("SmithyPanel/Top/Button", Word(616));
	Do("see SmithyPanel/Top/BuildIcon/Hint");
}

TEST_F(BuildingPanelsTest, TheCrystalFillsUpAndIsRaisedButNotRepaired) {
	FunctionBuild &crystal = Building(DeviceType::Crystal);
	crystal.Durable = 0;
	// Leaves the list shorter than the indexes the crystal's attributes are read by, as a damaged
	// record might. Init has to complete it and fill the durability up.
	crystal.AttribList.resize(2);
	Give(BuildingWork::StepCosts(crystal));
	Open<CrystalPanel>()->Init(&crystal);
	int life = crystal.Durable;
	EXPECT_GT(life, 800);
	Do("see CrystalPanel/Center/Right/Attrib/1 100.00%");
	Do("tap CrystalPanel/Center/Right/Detailed");
	Do("tap CrystalPanel/HintUI/Button");
	Do("tap CrystalPanel/Top/BuildIcon");
	// A crystal has no price for a repair, and the button refuses, but raising it works and adds
	// to its durability.
	Do("gone BuildRepairPanel/Material");
	ExpectToast("BuildRepairPanel/Repair", Word(191));
	Do("tap BuildRepairPanel/Ret");
	Do("tap CrystalPanel/Top/Button");
	Do("until CrystalPanel/Top/Button");
	EXPECT_EQ(crystal.ID, 1106);
	EXPECT_GT(crystal.Durable, life);
	EXPECT_THAT(Owned(), IsEmpty());
	Do("tap CrystalPanel/Ret");
	EXPECT_FALSE(IsOpen("CrystalPanel"));
}

TEST_F(BuildingPanelsTest, SleepIsFollowedByAWaitAsLong) {
	Visit(1000);
	Do("tap SleepPanel/NoBuild/Button");
	ExpectToast("SleepPanel/Content/1/4", Word(371));
	Do("tap SleepPanel/Ret");
	Stand(DeviceType::Bed, 1000);
	Visit(1000);
	int64_t before = WorldTime();
	Do("tap SleepPanel/Content/1/4");
	// Asleep, the hero can neither leave the panel nor open the repair of the bed he lies in.
	Do("gone SleepPanel/Ret");
	Do("tap SleepPanel/Top/BuildIcon");
	EXPECT_FALSE(IsOpen("BuildRepairPanel"));
	// Content/1 offers the hours, Content/3 appears on waking and Content/4 during the wait. Four
	// hours of sleep are followed by four of waiting, so moving the world's clock by 4 * 3600
	// seconds brings the choice back.
	Do("until SleepPanel/Content/3/Button");
	EXPECT_NEAR(double(WorldTime() - before), 4 * 3600, 200);
	EXPECT_FALSE(TheHero().heroState.IsSleep);
	LoadPanel::ClosePanel("BoxDropPanel");
	Do("tap SleepPanel/Content/3/Button");
	Do("see SleepPanel/Content/4/Text 岛上的03");
	WorldTime() += 4 * 3600;
	Do("until SleepPanel/Content/1/2 0.1");
}

TEST_F(BuildingPanelsTest, ABedThatWasJustRaisedIsTheOneSleptIn) {
	Give(BuildingWork::StepCosts(Stand(DeviceType::Bed, 1000)));
	Visit(1000);
	Do("tap SleepPanel/Top/Button");
	Do("until SleepPanel/Top/Button");
	Do("tap SleepPanel/Content/1/2");
	// The panel was opened for bed 1000 and raised while open; the sleep must take the ID as it is
	// now.
	EXPECT_EQ(TheHero().heroState.bedID, 1100);
}

TEST_F(BuildingPanelsTest, ASleepTellsWhatItHasChanged) {
	HeroInfo &hero = TheHero();
	int most = Truncate(Hero::GetHeroAttrib(Attributes::Vigour));
	// Room for just 30 more, so that the gain of 500 below is cut off at the most he can have.
	hero.Vigor = most - 30;
	hero.Food = 3;
	hero.outer_injury = 1;
	hero.inner_injury = 0;
	// Notes the hero's values to compare with later, so it has to come after they are set and
	// before they change.
	Sleep::Begin(1000, 8);
	Hero::ChangeHeroVigor(500);
	Hero::ChangeHeroFood(-32);
	Hero::ChangeHeroOuterInjury(-16);
	// The text tells the real change, not the amount asked for: vigour gains 30 of 500, food loses
	// the 3 there were and the injury its 1. Inner injury did not change and has no line, whereas
	// Hp is listed even with +0.
	EXPECT_EQ(Sleep::Gains(),
	          Format("{0}+0\n{1}+30\n{2}-3\n{3}-1", AttributeName(Attributes::Hp), AttributeName(Attributes::Vigour),
	                 AttributeName(Attributes::Food), AttributeName(Attributes::OuterInjury)));
}

TEST_F(BuildingPanelsTest, TheNightWatchmanSleepsTwiceAsWellAndEatsLittle) {
	constexpr int Shipwright = 1, NightWatchman = 15, Daytime = 1;
	PlayerData::GetWorldInfo()->TimeInterval = Daytime;
	Sleep::Begin(0, 8);
	auto hourly = [](int role) {
		std::map<int, float> changes;
		// The effect is worked out for the present hero, so his ID has to match the role whose
		// rows are read.
		TheHero().ID = role;
		for (const auto &row : CSV::role_attribute_relation::ms_table)
			if (row.attri_rela_id() == role) changes[row.attri_id()] = Hero::EnvironmentEffectAttrib(row.id()).hourly;
		return changes;
	};
	auto his = hourly(NightWatchman), others = hourly(Shipwright);
	for (int attribute : {Attributes::Hp, Attributes::Vigour})
		EXPECT_EQ(his[attribute], 2 * others[attribute]) << attribute;
	// Food falls during sleep, so the greater value is the smaller loss.
	EXPECT_GT(his[Attributes::Food], others[Attributes::Food]);
}

TEST_F(BuildingPanelsTest, OddTimesKeepNobodyInBedOrOutOfIt) {
	Stand(DeviceType::Bed, 1000);
	// Neither words, nor a time far in the future, nor the smallest 64-bit number, with which a
	// subtraction can overflow, may keep the hero asleep: the panel has to reach its waking state
	// each time.
	for (const char *time : {"soon", "", "999999999999", "-9223372036854775808"}) {
		SCOPED_TRACE(time);
		TheHero().heroState = {
		    .IsSleep = true, .SleepStartTime = time, .SleepEndTime = time, .SleepContinueTime = 1, .bedID = 1000};
		Open<SleepPanel>()->Init(nullptr);
		Do("until SleepPanel/Content/3 3");
		LoadPanel::ClosePanel("SleepPanel");
	}
}

} // namespace
