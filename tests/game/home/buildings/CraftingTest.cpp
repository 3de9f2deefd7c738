/*
 * Plays the crafting screens and the making behind them in a running game. RopeRecipe writes rows
 * as JSON, OnlyRows puts them in place of the real recipes, and OpenWorkshop shows a building's
 * screen, after which the tests tap widgets and compare bag, vigour and toasts. The first two
 * tests instead run through the real tables and check that their recipes can be made and are worth
 * making. Rows must be in place before a workshop opens, since its list is drawn from them.
 */
#include "game/home/buildings/crafting/DrugHousePanel.h"
#include "game/home/buildings/crafting/MakeProp.h"
#include "game/home/buildings/crafting/Recipe.h"
#include "game/home/buildings/crafting/SmithyPanel.h"
#include "game/items/using/FunctionPropManager.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/shop/ActivityRecord.h"
#include "game/world/WorldRecords.h"
#include "tables/building_def.h"
#include "tables/device_def.h"
#include "tables/food_def.h"
#include "tests/game/home/AtHome.h"

#include <algorithm>
#include <map>
#include <set>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class CraftingTest : public AtHome {
protected:
	static constexpr int Rope = 10017;
	/// A recipe that makes a rope of three fibres; `more` are further columns.
	static std::string RopeRecipe(int id, int device, const std::string &more = "") {
		std::string row = Format(R"("id": {0}, "make_device": {1}, "disp_type": 1, "disp_id": 10017, "target_type": [1],
			"target_id": [10017], "target_rand": [10000], "request_material_type": [1], "request_material_id": [10001],
			"request_material_num": [3], "request_vigor": 20, "lock_desc": "locked")",
		                         id, device);
		// A default is added only when `more` does not name the column, so no key appears twice in
		// a row. With `"make_show_type": 0` as `more`, the row still gets `limit_type` -1 and
		// `unlock_is_show` 1.
		for (auto [column, usual] : {std::pair("limit_type", -1), {"make_show_type", 1}, {"unlock_is_show", 1}})
			if (more.find(column) == std::string::npos) row += Format(R"(, "{0}": {1})", column, usual);
		return "{" + row + (more.empty() ? "" : ", " + more) + "}";
	}
	static constexpr const char *Locked = R"("unlock_type": [36], "unlock_para1": [1002], "unlock_para2": [1])";

	// Closes whatever is open first, so a second call draws the screen anew with the present
	// rights. Every type but the smithy goes to DrugHousePanel, in step with PanelOf.
	static void OpenWorkshop(FunctionBuild &build) {
		LoadPanel::ClearPanel();
		build.Type == DeviceType::Smithy ? Open<SmithyPanel>()->Init(&build) : Open<DrugHousePanel>()->Init(&build);
	}
	static std::string PanelOf(int type) { return type == DeviceType::Smithy ? "SmithyPanel" : "DrugHousePanel"; }
	static NodeRef List(int type) { return Widget(PanelOf(type) + "/Center/Left/Scroll View/Viewport/Content"); }
};

TEST_F(CraftingTest, EveryRecipeCanBeMadeForWhatItShows) {
	for (int scene = 1001; scene <= 1010; scene++) {
		WorldRecords::Progress().PassSceneID.push_back(scene);
		WorldRecords::Progress().PassSceneNumDic[AsText(scene)] = 1;
	}
	Rights().UnlockTurret = true; // one plan is sold
	std::set<int> levelsWithRecipes, defences;
	for (const auto &row : CSV::device_make::ms_table) {
		SCOPED_TRACE(row.id());
		auto *device = CSV::device_def::Find(row.make_device());
		if (!device) continue; // of an exploration map
		int type = device->device_type();
		levelsWithRecipes.insert(row.make_device());
		if (type == DeviceType::DefenceWorkshop) defences.insert(row.disp_id());
		// The bag holds just the materials of one piece, so the counter must read the same number
		// twice, such as 3/3. A single kind of item afterwards shows both that the materials went
		// and that the product came.
		EmptyBag();
		Give(Recipe(row).Materials());
		OpenWorkshop(Stand(type, row.make_device()));
		List(type)->Find<Button>(AsText(row.id()))->click();
		EXPECT_EQ(Read(PanelOf(type) + "/Center/Right/Material/1/Num"),
		          Format("{0}/{0}", row.request_material_num()[0]));
		Widget(PanelOf(type))->Find<Button>("Center/Right/Button")->click();
		Bag made = Owned();
		ASSERT_EQ(made.size(), 1u);
		EXPECT_THAT(std::vector<int>(row.target_id()), testing::Contains(made.begin()->first.second));
	}
	// The reverse check: a workshop level without a recipe of its own, or a defence building that
	// no workshop makes, fails here.
	for (const auto &row : CSV::device_def::ms_table)
		if (row.device_type() != DeviceType::Bed && row.device_type() != DeviceType::Crystal)
			EXPECT_TRUE(levelsWithRecipes.contains(row.id())) << row.id() << " brings nothing new";
	for (const auto &row : CSV::building_def::ms_table) EXPECT_TRUE(defences.contains(row.id())) << row.id();
}

/// What eating it brings, whichever bar it fills.
static int Nourishes(int food) {
	auto &row = *CSV::food_def::Get(food);
	return row.increase_hp() + row.increase_vigor() + row.increase_food();
}

TEST_F(CraftingTest, NoDishFeedsLessThanItsPartsOneByOne) {
	std::map<int, int> alone; // what a food brings raw, or cooked with nothing else to eat
	auto foods = [](const CSV::device_make &row) {
		return std::ranges::count(row.request_material_type(), PropType::Food);
	};
	for (const auto &row : CSV::food_def::ms_table) alone[row.id()] = Nourishes(row.id());
	// Replaces the raw value by that of the dish when a recipe takes one unit of one food and one
	// other material; the food is read from the first slot. If a food brings 5 raw and 12 cooked,
	// it counts 12 from here on, and a meal of two must bring at least 24.
	for (const auto &row : CSV::device_make::ms_table)
		if (row.disp_type() == PropType::Food && foods(row) == 1 && row.request_material_num()[0] == 1 &&
		    row.request_material_type().size() == 2)
			alone[row.request_material_id()[0]] = Nourishes(row.disp_id());
	for (const auto &row : CSV::device_make::ms_table) {
		if (row.disp_type() != PropType::Food || foods(row) == 0) continue;
		if (!CSV::food_def::Get(row.disp_id())->change_attribute_id().empty()) continue; // eaten for something else
		int parts = 0;
		for (int i = 0; i < row.request_material_id().size(); i++)
			if (row.request_material_type()[i] == PropType::Food)
				parts += alone[row.request_material_id()[i]] * row.request_material_num()[i];
		EXPECT_GE(Nourishes(row.disp_id()), parts) << row.id();
	}
}

TEST_F(CraftingTest, AMaterialTellsHowManyOfItThePlayerOwns) {
	OnlyRows recipes(CSV::device_make::ms_table, "[" + RopeRecipe(1, 1005) + "]");
	EmptyBag();
	Give({{1, Fibre, 7}});
	OpenWorkshop(Stand(DeviceType::Workbench, 1005));
	Do("tap [" + PanelOf(DeviceType::Workbench) + "/Center/Left/Scroll View/Viewport/Content/1]");
	Do("tap " + PanelOf(DeviceType::Workbench) + "/Center/Right/Material/1/Icon");
	EXPECT_TRUE(Read("PropInfoPanel/Top/1/2").ends_with("7"));

	Give({{1, Fibre, 2}}); // by whatever lies above
	// Closing the info panel must refresh the screen below: 7 fibres and the 2 given meanwhile
	// make 9, against the 3 for one rope.
	Do("tap PropInfoPanel/Ret");
	EXPECT_EQ(Read(PanelOf(DeviceType::Workbench) + "/Center/Right/Material/1/Num"), "9/3");
}

TEST_F(CraftingTest, RefusalsChangeNothing) {
	// `level` is added to the workshop's id to give the device that the recipe asks for: with 100,
	// workbench 1005 faces a recipe for 1105. Amounts fall one short of the need, 19 vigour of 20
	// and 2 fibres of 3.
	struct {
		std::string columns;
		int level, fibres;
		std::function<void(FunctionBuild &)> prepare;
		std::string toast;
	} cases[] = {
	    {"", 0, 3, [](auto &build) { build.IsBuild = false; }, Word(371)},
	    {"", 0, 3, [](auto &build) { build.Durable = 0; }, Word(616)},
	    {Locked, 0, 3, {}, "locked"},
	    {"", 100, 3, {}, Word(332)},
	    {"", 0, 3, [](auto &) { TheHero().Vigor = 19; }, Word(656)},
	    {R"("limit_type": 1)", 0, 3, {}, Word(2125)},
	    {R"("limit_type": 2)", 0, 3, {}, Word(2126)},
	    {R"("limit_type": 0, "limit_times": 5)", 0, 3, {}, Word(2126)},
	    {"", 0, 2, {}, Word(191)},
	    {"", 0, 3, [](auto &) { EmptyBag(); }, Word(191)}, // gone since the screen was drawn
	};
	for (auto [type, id] : {std::pair(DeviceType::Smithy, 1004), {DeviceType::Workbench, 1005}})
		for (auto &c : cases) {
			SCOPED_TRACE(Format("{0} {1} {2}", id, c.columns, c.toast));
			OnlyRows recipes(CSV::device_make::ms_table, "[" + RopeRecipe(1, id + c.level, c.columns) + "]");
			EmptyBag();
			Give({{1, Fibre, c.fibres}});
			TheHero().Vigor = 300;
			OpenWorkshop(Stand(type, id));
			Do("tap [" + PanelOf(type) + "/Center/Left/Scroll View/Viewport/Content/1]");
			// Runs after the recipe was tapped, so the screen was drawn before the change and the
			// refusal must come from the check at the button. The bag is recorded only then, as
			// one case empties it here.
			if (c.prepare) c.prepare(Building(type));
			Bag before = Owned();
			GameHintPanel::ClearSuspension();
			Do("tap " + PanelOf(type) + "/Center/Right/Button");
			EXPECT_EQ(Toast(), c.toast);
			EXPECT_EQ(Owned(), before);
			LoadPanel::ClearPanel();
		}
}

// The workbench stands at 1105. Rows 4 and 6 can be made and lead; 1, 2 and 3 follow as locked,
// the last for want of a higher level. Row 5 is left out because `make_show_type` 0 lists a recipe
// only at its own level, 7 and 8 because `unlock_is_show` 0 hides what is locked, and 9 because it
// belongs to another device.
TEST_F(CraftingTest, WhatCanBeMadeIsListedFirst) {
	std::vector<std::string> rows = {
	    RopeRecipe(1, 1005, Locked),
	    RopeRecipe(2, 1105, R"("is_make_pay7": 1)"),
	    RopeRecipe(3, 1205),
	    RopeRecipe(4, 1005),
	    RopeRecipe(5, 1005, R"("make_show_type": 0)"),
	    RopeRecipe(6, 1105, R"("make_show_type": 0)"),
	    RopeRecipe(7, 1205, R"("unlock_is_show": 0)"),
	    RopeRecipe(8, 1005, std::string(Locked) + R"(, "unlock_is_show": 0)"),
	    RopeRecipe(9, 1002),
	};
	OnlyRows recipes(CSV::device_make::ms_table, "[" + Join(rows, ",") + "]");
	Give({{1, Fibre, 3}});
	OpenWorkshop(Stand(DeviceType::Workbench, 1105));
	std::vector<std::string> listed;
	for (const NodeRef &entry : List(DeviceType::Workbench)->Children())
		listed.push_back(entry->name + (entry->At("Image")->Shown() ? " locked" : "") +
		                 (entry->At("Click")->Shown() ? " chosen" : ""));
	EXPECT_THAT(listed, ElementsAre("4", "6", "1 locked", "2 locked chosen", "3 locked"));
	ExpectToast("DrugHousePanel/Center/Right/Button", Word(379));
}

TEST_F(CraftingTest, TheCountStopsAtWhatCanBeMade) {
	OnlyRows recipes(CSV::device_make::ms_table,
	                 "[" + RopeRecipe(1, 1005, R"("limit_type": 1, "limit_times": 3)") + "]");
	const std::string Right = "DrugHousePanel/Center/Right/", Field = Right + "SetNum/InputField";
	Give({{1, Fibre, 7}});
	OpenWorkshop(Stand(DeviceType::Workbench, 1005));
	// Seven fibres make 7 / 3 = 2 ropes, fewer than the limit of 3, so Max, Add and 5000 all end
	// at 2. Text that is no number gives 1.
	for (auto [command, count] : {std::pair("tap " + Right + "SetNum/Max", "2"),
	                              {"tap " + Right + "SetNum/Add", "2"},
	                              {"type " + Field + " many", "1"},
	                              {"type " + Field + " 5000", "2"}}) {
		Do(command);
		EXPECT_EQ(Read(Field + "/Text"), count) << command;
	}
	Do("see " + Right + "Material/1/Num 7/6");
	double vigour = TheHero().Vigor;
	Do("tap " + Right + "Button");
	EXPECT_EQ(Owned(), BagOf({{1, Fibre, 1}, {1, Rope, 2}}));
	EXPECT_GT(TheHero().Vigor, vigour - 10) << "at home it only has to be there";
	Do("see " + Right + "Times 1/3");
	EXPECT_EQ(Read(Field + "/Text"), "1") << "of what is left";
	game.Pass(4);
	// With 30 more fibres only the limit binds: this tap makes the last of the three, and the next
	// is refused.
	Give({{1, Fibre, 30}});
	Do("tap " + Right + "Button");
	EXPECT_EQ(Read(Right + "Button/Text"), Word(2132));
	game.Pass(4);
	ExpectToast(Right + "Button", Word(2125));
	Do("later 1d"); // and the open screen knows
	Do("wait 1");
	Do("see " + Right + "Times 3/3");
	EXPECT_NE(Read(Right + "Button/Text"), Word(2132));
}

TEST_F(CraftingTest, WhoTiresOverTheCountMakesWhatHeStillCan) {
	OnlyRows recipes(CSV::device_make::ms_table, "[" + RopeRecipe(1, 1005) + "]");
	Give({{1, Fibre, 9}});
	OpenWorkshop(Stand(DeviceType::Workbench, 1005));
	TheHero().Vigor = 60;
	Do("tap DrugHousePanel/Center/Right/SetNum/Max");
	// At 60 vigour Max chose 60 / 20 = 3 ropes. One point less is enough for 2, so the press makes
	// those and leaves 9 - 6 = 3 fibres.
	TheHero().Vigor = 59;
	Do("tap DrugHousePanel/Center/Right/Button");
	EXPECT_EQ(Owned(), BagOf({{1, Fibre, 3}, {1, Rope, 2}}));
}

TEST_F(CraftingTest, BadLuckEndsWithThePromisedPiece) {
	ChangedRows recipes(CSV::device_make::ms_table, R"([{"id": 30, "target_rand": [10000, 0, 0],
		"target_rand_pay5": [0, 0, 10000], "device_make_security_times": 2}])");
	MakeProp::ToMakeProp(30, 3, OperationPlace::Normal);
	EXPECT_EQ(Owned(), BagOf({{102, 5011, 3}})) << "no smithy has listed it yet";
	EmptyBag();
	OpenWorkshop(Stand(DeviceType::Smithy, 1004));
	// Two misses are counted, the third piece is the promised 5013 and sets the count back to 0,
	// and the fourth is a miss again. That leaves three 5011, one 5013 and a count of 1.
	MakeProp::ToMakeProp(30, 4, OperationPlace::Normal);
	EXPECT_EQ(Owned(), BagOf({{102, 5011, 3}, {102, 5013, 1}}));
	EXPECT_EQ(PlayerData::Me->PropMakeTimesDic["30"], 1);
	EXPECT_EQ(Read("SmithyPanel/Center/Right/Image/3/1"), "5%");
	Rights().JuniorBlacksmith = true;
	OpenWorkshop(Building(DeviceType::Smithy));
	EXPECT_EQ(Read("SmithyPanel/Center/Right/Image/3/1"), "13%");
	// One miss is too few for the promise, yet the count drops to 0, so it is the right that
	// brings the good piece. The achievement counts all pieces made, 3 + 4 + 1 = 8.
	MakeProp::ToMakeProp(30, 1, OperationPlace::Normal);
	EXPECT_EQ(PlayerData::Me->PropMakeTimesDic["30"], 0);
	EXPECT_EQ(FileSaveData::Me->GAchievement.MakeProp, 8);
}

TEST_F(CraftingTest, OnlyWhatWasOrderedIsPaidAndCounted) {
	OnlyRows recipes(CSV::device_make::ms_table,
	                 "[" + RopeRecipe(1, 1005, R"("limit_type": 2)") + "," + RopeRecipe(2, 1002) + "]");
	Give({{1, Fibre, 9}});
	Rights().DrugArts = 10000;
	MakeProp::ToMakeProp(2, 2, OperationPlace::Normal);
	EXPECT_EQ(Owned(), BagOf({{1, Fibre, 9}, {1, Rope, 2}})) << "the kitchen saves them";
	ASSERT_TRUE(FunctionPropManager::UseFunctionProp({.ID = 14001, .Type = PropType::Aid, .Num = 1}));
	// The aid used above doubles the yield: 3 orders cost 9 fibres and add 6 ropes to the 2
	// already there. The weekly record counts the orders, not the pieces.
	MakeProp::ToMakeProp(1, 3, OperationPlace::Normal);
	EXPECT_EQ(Owned(), BagOf({{1, Rope, 8}}));
	EXPECT_EQ(ActivityRecord::GetWeekMakePropTimes(1), 3);
}

TEST_F(CraftingTest, FarFromHomeItTakesVigourAndTheOtherBag) {
	OnlyRows recipes(CSV::device_make::ms_table, "[" + RopeRecipe(1, 1005) + "]");
	OutBackpack &bag = OutMapSystem::Instance->outBackpack;
	bag.DropProp_OutMap(std::make_shared<PropInfo>(PropInfo{.ID = Fibre, .Type = 1, .Num = 7}));
	TheHero().Vigor = 100;
	// `NewMap` changes both the bag and the vigour rule: 6 of the 7 fibres leave the outdoor bag,
	// the ropes go into it, and 2 * 20 vigour is really spent.
	MakeProp::ToMakeProp(1, 2, OperationPlace::NewMap);
	EXPECT_EQ(bag.GetPropCount(1, Fibre), 1);
	EXPECT_EQ(bag.GetPropCount(1, Rope), 2);
	EXPECT_EQ(TheHero().Vigor, 60);
	EXPECT_THAT(Owned(), IsEmpty());
}

TEST_F(CraftingTest, TheTabsShowOnlyWhatStands) {
	// With no building standing, the panel stays shut. A kitchen alone opens it, but the second
	// tab answers with the same word 371 that an unbuilt workshop gives in RefusalsChangeNothing.
	Open<DrugHousePanel>()->Init();
	EXPECT_FALSE(IsOpen("DrugHousePanel"));
	Stand(DeviceType::Kitchen, 1002);
	Open<DrugHousePanel>()->Init();
	ExpectToast("DrugHousePanel/Tag/2", Word(371));
	Stand(DeviceType::Apothecary, 1001);
	Do("tap DrugHousePanel/Tag/2");
	EXPECT_TRUE(List(DeviceType::Apothecary)->At("201/Click")->Shown());
}

} // namespace
