/*
 * Uses food, medicine, chests, aids and equipment through PropModule::UseProp and follows what
 * changes in the hero, the bag and the running effects. Small tables keep the amounts easy to work
 * out by hand. Time comes from TimeSystem, which the tests move forwards and backwards themselves,
 * so daily limits and lasting effects can be tried without waiting. Within a test the uses add up,
 * and their order matters.
 */
#include "tests/game/items/ItemWorld.h"

#include "game/app/text/TimeFormat.h"
#include "game/items/using/FunctionPropManager.h"
#include "game/save/GameInfoData.h"
#include "game/save/TimeSystem.h"

namespace {

class PropUsingTest : public ItemWorld {
protected:
	OnlyRows meals{CSV::food_def::ms_table, R"([
		{"id": 1, "increase_hp": 10, "increase_vigor": -2, "increase_food": 30, "change_attribute_id": [4, 0],
			"change_attribute_value": [3, 9]},
		{"id": 2, "increase_vigor": 5, "increase_food": 45},
		{"id": 8, "increase_vigor": 40, "increase_food": 30}, {"id": 13, "increase_hp": 300}, {"id": 206, "increase_food": 1},
		{"id": 414, "time": 60, "change_attribute_id": [4], "change_attribute_value": [5]},
		{"id": 416, "time": 60, "change_attribute_id": [4], "change_attribute_value": [5]}])"};
	OnlyRows medicines{CSV::drug_def::ms_table,
	                   R"([{"id": 100, "increase_hp": -5, "increase_inner_injury": -20, "clear_life_buff": 21},
		{"id": 101, "increase_hp": 250, "increase_vigor": 50}, {"id": 102, "increase_hp": 80, "increase_inner_injury": -10}])"};
	OnlyRows things{CSV::item_auxiliary_def::ms_table, R"([
		{"id": 1, "type_para1": 1}, {"id": 2, "type_para1": 2}, {"id": 3, "type_para1": 99}, {"id": 4},
		{"id": 5, "type_para1": 1, "type_para5": 2}, {"id": 6, "type_para1": 1}, {"id": 11035, "type_para1": 1}])"};
	OnlyRows drops{CSV::drop_def::ms_table, R"([
		{"id": 1, "item_type": [1], "item_id": [7], "min_item_num": [2], "max_item_num": [2], "max_rand_pos": [10000]},
		{"id": 2, "item_type": [1], "item_id": [7], "min_item_num": [1], "max_item_num": [1]}])"};

	// The record is made up on the spot and claims 99 pieces, so nothing has to lie in the bag;
	// num says how many of them are used.
	bool Use(int type, int id, int num = 1) {
		return PropModule::UseProp({.ID = id, .Type = type, .Num = 99}, num, OperationPlace::Normal);
	}
	// Moves the shared clock; negative seconds turn it back.
	static void Pass(double seconds) { TimeSystem::Me().RealTime += seconds; }
};

} // namespace

TEST_F(PropUsingTest, FoodAndMedicineDoAsMuchAsWasTaken) {
	hero->Hp = hero->Vigor = hero->Food = 100;
	hero->inner_injury = 50;
	EXPECT_TRUE(Use(100, 1, 3));
	EXPECT_EQ(hero->Hp, 130);
	EXPECT_EQ(hero->Vigor, 94);
	EXPECT_EQ(hero->Food, 190);
	// The meal gives attribute 4 three points each time, 3 * 3 = 9, and attribute ids count from 1
	// while the list counts from 0. The second entry with id 0 stands for no attribute, and its 9
	// is not added anywhere.
	EXPECT_EQ(hero->AttribList[3], "9");
	hero->IsCanSceneMapFight = false;
	EXPECT_TRUE(Use(101, 100, 2));
	// Two doses cost 2 * 5 health, from 130 to 120, and take 2 * 20 off the injury.
	EXPECT_EQ(hero->Hp, 120);
	EXPECT_EQ(hero->inner_injury, 10);
	EXPECT_TRUE(hero->IsCanSceneMapFight);
}

TEST_F(PropUsingTest, WhatDoesNothingIsKept) {
	world->TheWorldTimeLong = 1000;
	struct {
		int type, id, num;
		// False means that the item must not be taken from the player. Chest 3 names a drop that
		// does not exist and is refused, whereas chest 2 has a drop that hits nothing and still
		// counts as opened. Aid 4 has no kind of effect, and type 1 cannot be used at all.
		bool used;
	} cases[] = {{100, 1, 0, false},   {100, 99, 1, false}, {101, 99, 1, false}, {2, 99, 1, false},
	             {2, 3, 1, false},     {2, 2, 1, true},     {10, 4, 1, false},   {10, 99, 1, false},
	             {102, 999, 1, false}, {102, 11, 1, true},  {1, 1, 1, false}};
	for (auto &c : cases) EXPECT_EQ(Use(c.type, c.id, c.num), c.used) << c.type << " " << c.id;
	RemakeMap::MapManager::SwichMapType(RemakeMap::MapType::主线重做, 1);
	EXPECT_FALSE(Use(102, 11));
}

TEST_F(PropUsingTest, TellsWhatWouldDoNothingForTheHero) {
	OnlyRows salves(CSV::drug_def::ms_table, R"([{"id": 1, "increase_hp": 80, "increase_outer_injury": -8},
		{"id": 3, "clear_life_buff": 21}, {"id": 100, "increase_hp": 250}])");
	auto helps = PropUsing::IsOfUse;
	// The hero is in full health and has no injury, so a salve for both would be wasted; below,
	// either one missing is enough to make it useful.
	EXPECT_FALSE(helps(101, 1));
	EXPECT_FALSE(helps(100, 13));
	EXPECT_TRUE(helps(100, 1)) << "it makes him stronger for good";
	EXPECT_TRUE(helps(100, 416)) << "or for a while";
	hero->Hp -= 10;
	EXPECT_TRUE(helps(101, 1));
	hero->Hp += 10;
	hero->outer_injury = 5;
	EXPECT_TRUE(helps(101, 1));

	EXPECT_FALSE(helps(101, 3));
	// The buff is kept under its id as text, so the medicine that clears 21 finds it by the key
	// "21".
	hero->BuffDic.Add("21", {.ID = 21});
	EXPECT_TRUE(helps(101, 3));
	EXPECT_FALSE(helps(101, 100));
	// Medicine 100 also lets the hero fight on the map again, which makes it useful to him in full
	// health.
	hero->IsCanSceneMapFight = false;
	EXPECT_TRUE(helps(101, 100));
}

TEST_F(PropUsingTest, ChestsGiveWhatIsInThem) {
	EXPECT_TRUE(Use(2, 1, 3));
	// Three chests with 2 pieces each make 6, and as type 1 stacks, the next 2 * 2 join the same
	// entry.
	EXPECT_EQ(Text(), "1:7x6");
	EXPECT_TRUE(Use(2, 11035, 2));
	EXPECT_EQ(Text(), "1:7x10");
}

TEST_F(PropUsingTest, SomeFoodIsLimitedToTenADay) {
	// The hero is hungry enough that the daily limit, and not a full stomach, decides the numbers.
	hero->Hp = hero->Food = 100;
	auto most = [] { return PropModule::GetUsePropMaxNum(100, 206, 5); };
	EXPECT_EQ(most(), 5);
	Use(100, 206, 8);
	EXPECT_EQ(most(), 2);
	// With 2 left, a use of 3 is refused as a whole and is not cut down to 2, as the next line
	// shows.
	EXPECT_FALSE(Use(100, 206, 3));
	EXPECT_TRUE(Use(100, 206, 2));
	EXPECT_FALSE(Use(100, 206)) << "from the small bag of an expedition, which asks nothing";
	EXPECT_EQ(most(), 0);
	Pass(86400);
	EXPECT_EQ(most(), 5);
	// The new day starts from 0: after 8 there are 2 left again, so nothing of yesterday's 10 is
	// carried over.
	Use(100, 206, 8);
	EXPECT_EQ(most(), 2);
	Use(100, 13);
	EXPECT_EQ(hero->EatRedHeartDay, TimeFormat::GetNowDay());
}

TEST_F(PropUsingTest, LastingMealsBeginAnewOnEachSurvivalMapAndElsewhere) {
	auto records = [this] {
		std::string text;
		for (auto &eaten : hero->PropAmplificationDatas)
			text += Format("{0}:{1}x{2} ", eaten.MapID, eaten.PropID, eaten.PropNum);
		return text;
	};
	hero->MoveState.MapID = 100001;
	Use(100, 414, 3);
	Pass(30);
	int earlier = hero->PropAmplificationDatas[0].GetSecondTime;
	Use(100, 414);
	// Eating again renews the entry of this map and does not add a second one. Its count becomes
	// that of the last use, so 3 and then 1 read as x1 below.
	EXPECT_EQ(hero->PropAmplificationDatas[0].GetSecondTime, earlier + 30);
	hero->MoveState.MapID = 100002;
	Use(100, 414);
	EXPECT_EQ(records(), "100001:414x1 100002:414x1 ");
	// Map 1002 is no survival map, so its meals are recorded under 0. Each pair of map and meal
	// has its own entry.
	hero->MoveState.MapID = 1002;
	Use(100, 414);
	Use(100, 414);
	Use(100, 416, 4);
	EXPECT_EQ(records(), "100001:414x1 100002:414x1 0:414x1 0:416x4 ");
	Pass(60);
	// The row gives 60 minutes, of which one has passed.
	EXPECT_NEAR(Hero::MealLeft(414), 59 * 60, 1) << "as its description tells";
	hero->MoveState.MapID = 100003;
	EXPECT_EQ(Hero::MealLeft(414), 0) << "here he has had none";
}

TEST_F(PropUsingTest, AsManyAsMakeSense) {
	struct {
		int add;
		double now, most;
		int count;
	} cases[] = {{10, 95, 100, 0}, {10, 80, 100, 2}, {0, 80, 100, -1}, {-10, 35, 100, -3}, {3, 0, 100, 33}};
	for (auto &c : cases) EXPECT_EQ(PropModule::GetPropAttribCanUseNum(c.add, c.now, c.most), c.count);
	hero->Hp = 1000;
	hero->Vigor = 400;
	hero->Food = 400; // of 500, so that three meals of 30 fit
	EXPECT_EQ(PropModule::GetUsePropMaxNum(100, 1, 9), 3);
	EXPECT_EQ(PropModule::GetUsePropMaxNum(100, 1, 2), 2);
	hero->Vigor = 100; // a coconut gives a little of that, too
	EXPECT_EQ(PropModule::GetUsePropMaxNum(100, 2, 99), 2);
	hero->Vigor = Hero::GetHeroAttrib(2, true) - 10;
	// Vigour lacks just 10, less than one portion's 40, but the 100 of missing food have room for
	// three portions of 30.
	EXPECT_EQ(PropModule::GetUsePropMaxNum(100, 8, 99), 3) << "honey against hunger, though it gives still more vigour";
	hero->Vigor = 100;
	hero->Food = 480;
	// The 20 missing points are less than one portion of 45, yet one is allowed as long as
	// something is lacking.
	EXPECT_EQ(PropModule::GetUsePropMaxNum(100, 2, 99), 1);
	hero->Food = 500;
	// With food full, vigour decides: 300 are missing, at 5 each.
	EXPECT_EQ(PropModule::GetUsePropMaxNum(100, 2, 99), 60);
	hero->inner_injury = 60; // of 100: three times 20
	EXPECT_EQ(PropModule::GetUsePropMaxNum(101, 100, 9), 3);
	hero->Hp -= 300;
	// One dose of 250 fits into the lost 300 and a second does not; the missing vigour, which
	// would take six, does not raise the count.
	EXPECT_EQ(PropModule::GetUsePropMaxNum(101, 101, 9), 1);
	// The injury of 60 asks for six doses of 10, although the health they restore would be full
	// sooner.
	EXPECT_EQ(PropModule::GetUsePropMaxNum(101, 102, 9), 6);
	EXPECT_EQ(PropModule::GetUsePropMaxNum(1, 1, 9), 9);
	EXPECT_EQ(PropModule::GetUsePropMaxNum(2, 1, 2'000'000'000), 100'000) << "the game would stand still for hours";

	std::string line = PropModule::GetPropEffectDesc(101, 100, 2);
	// Losses are set in red: two doses cost 2 * 5 health. The healing of 2 * 20 comes last in the
	// line.
	EXPECT_NE(line.find("<color=#ab0e0e>"), std::string::npos) << line;
	EXPECT_NE(line.find("-10</color>  "), std::string::npos) << line;
	EXPECT_TRUE(line.ends_with("40  ")) << line;
}

TEST_F(PropUsingTest, AnAidOutlastsAClockThatIsWrongForAWhile) {
	constexpr int Hour = 3600, Days = 5 * 86400;
	auto helps = [] { return FunctionPropManager::IsHaveFunctionProp(FunctionPropType::制作翻倍); };
	Use(10, 5); // two hours
	Pass(Days);
	EXPECT_FALSE(helps());
	// An aid that looks finished must stay on record, because the clock may turn out to have been
	// ahead.
	Pass(-Days);
	EXPECT_TRUE(helps()) << "it was not over";
	// The clock now stands almost five days before the start of the aid, which must not end it.
	Pass(Hour - Days);
	EXPECT_TRUE(helps());
	Pass(Days);
	EXPECT_TRUE(helps()) << "the clock is right again";
	// Counted from the start, two hours and a second have passed by the right clock, so the
	// detours have neither shortened nor lengthened the aid.
	Pass(Hour + 1);
	EXPECT_FALSE(helps());
	Use(10, 5);
	Pass(-Days); // it was wrong before
	EXPECT_TRUE(helps());
	// The aid began under a clock five days ahead. It gets its two hours from the corrected time
	// on, and not the five days as well.
	Pass(2 * Hour + 1);
	EXPECT_FALSE(helps());
}

TEST_F(PropUsingTest, AidsAddTheirTimes) {
	using enum FunctionPropType;
	auto &running = GameInfoData::Me->FunctionPropManager->FunctionPropDict;
	Use(10, 5);
	Pass(3600);
	Use(10, 5);
	ASSERT_EQ(running.size(), 1u);
	// The second aid has the same kind as the first, so it joins the running entry: 2 + 2 hours in
	// all, of which one is used up.
	EXPECT_EQ(running[0].continueTime, 4 * 3600);
	EXPECT_NEAR(FunctionPropManager::SecondsLeft(5), 3 * 3600, 1) << "as the workshops tell";
	Pass(3 * 3600 - 1);
	EXPECT_TRUE(FunctionPropManager::IsHaveFunctionProp(制作翻倍));
	Pass(2);

	// The time of the next one is not swallowed by what is over.
	Use(10, 5);
	Pass(3600);
	EXPECT_TRUE(FunctionPropManager::IsHaveFunctionProp(制作翻倍));
	// One without an end makes it endless, and it stays so.
	Use(10, 6);
	// Aid 5 would add two hours, but an endless entry must not be turned into a limited one by it.
	Use(10, 5);
	Pass(1e6);
	EXPECT_TRUE(FunctionPropManager::IsHaveFunctionProp(制作翻倍));
	// Being endless lies in the stored time alone: with an ordinary number written there, the aid
	// is long over.
	running[0].continueTime = 5;
	EXPECT_FALSE(FunctionPropManager::IsHaveFunctionProp(制作翻倍));
}
