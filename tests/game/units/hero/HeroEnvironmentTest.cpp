/*
 * Checks what season, weather, time of day, sleep, maps and meals do to the hero. The environment
 * has two results for an attribute: a bonus that lasts while the conditions do, and an hourly
 * change that the update methods write into the hero's values. The tests set the conditions in the
 * world and hero records, ask for the two numbers, and then let whole hours pass to see them
 * arrive. Open panels matter as well, since some rules depend on whether a panel's Me is set.
 * Meals are followed by moving the clock.
 */
#include "engine/scene/Clock.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/save/TimeSystem.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/device_def.h"
#include "tables/map_role_attribute_relation.h"
#include "tests/game/units/hero/HeroWorld.h"

class HeroEnvironmentTest : public HeroWorld {
protected:
	// In each pair the first number is the bonus and the second the hourly change. The numbers for
	// attribute 2 have different digits, so a sum shows which parts went into it. The first row
	// has another attri_rela_id, and its 1000 would stand out if it were counted.
	static constexpr const char *Rows = R"([
		{"id": 1, "attri_rela_id": 15, "attri_id": 2, "day": [1000, 1000]},
		{"id": 2, "attri_rela_id": 1, "attri_id": 2, "spring": [1, -1], "summer": [2, -2], "autumn": [3, -3],
			"winter": [4, -4], "sunshine": [10, -10], "rain": [20, 8], "cloud": [30, -30], "fog": [40, -40],
			"snow": [50, -50], "rainstorm": [60, -60], "day": [100, 0.5], "night": [200, 0.25], "wake": [1000, 0],
			"sleep": [2000, 40]},
		{"id": 3, "attri_rela_id": 1, "attri_id": 6, "spring": [-5, 0.5], "sunshine": [0, 0], "rain": [0, 0], "day": [0, 0],
			"wake": [0, 0]},
		{"id": 4, "attri_rela_id": 1, "attri_id": 5, "spring": [0, 7], "sunshine": [0, 0], "day": [0, 0],
			"wake": [0, 0]}])";
	OnlyRows relations{CSV::role_attribute_relation::ms_table, Rows};
	// The same rows for both tables, so that any difference between EnvironmentEffectAttrib and
	// EnvironmentEffectAttrib_2 comes from their rules and not from their numbers.
	OnlyRows survivalRelations{CSV::survive_role_attribute_relation::ms_table, Rows};
	OnlyRows mapRelations{CSV::map_role_attribute_relation::ms_table, R"([
		{"id": 1, "map_id": 100005, "attri_id": 1, "sunshine": [0, -100], "day": [0, 0], "wake": [0, 0]}])"};
	// Bed 1000 adds its whole share of 1, which doubles what sleep gives. Other bed IDs in the
	// tests have no row.
	OnlyRows beds{CSV::device_def::ms_table, R"([{"id": 1000, "device_para": 1}])"};
	// Lasts 30 minutes. The entry for attribute 0 is there to be ignored.
	OnlyRows meals{CSV::food_def::ms_table, R"([
		{"id": 413, "time": 30, "change_attribute_id": [4, 0, 5], "change_attribute_value": [10, 99, 3]}])"};

	// The world is set before the hero's limits are worked out, since they depend on it. Vigor
	// comes last, so that it starts at exactly 400.
	void SetUp() override {
		HeroWorld::SetUp();
		world->SeasonID = 51;
		world->WeatherID = 55;
		world->TimeInterval = 1;
		Hero::InitLiftAttrrib();
		hero->Vigor = 400;
	}
	// A bare node with the component is enough, because the rules ask for T::Me; it has to be set
	// here by hand.
	template<class T> static Ref<T> Open() {
		Ref<T> panel = Scene::Root()->AddChild("panel")->Add<T>();
		T::Me = panel;
		return panel;
	}
};

TEST_F(HeroEnvironmentTest, EachTimeAndWeatherHasItsPart) {
	struct {
		int season, weather, interval;
		float bonus, hourly;
	} cases[] = {
	    {51, 55, 1, 1111, -10.5f}, {52, 57, 0, 1232, -31.75f}, {53, 58, 1, 1143, -42.5f},
	    {54, 59, 1, 1154, -53.5f}, {54, 60, 2, 1264, -63.75f}, {51, 56, 1, 1121, 4.5f}, // rain bears 3 off 8
	};
	for (auto &c : cases) {
		world->SeasonID = c.season;
		world->WeatherID = c.weather;
		world->TimeInterval = c.interval;
		auto effect = Hero::EnvironmentEffectAttrib(2);
		EXPECT_EQ(effect.bonus, c.bonus) << c.season << " " << c.weather;
		EXPECT_EQ(effect.hourly, c.hourly) << c.season << " " << c.weather;
		EXPECT_EQ(Hero::GetEnvironmentEffect(2), c.bonus);
	}
	// The rows write speed as 6, while the hero's attribute is 29, so the number has to be
	// translated before the rows are searched.
	EXPECT_EQ(Hero::GetEnvironmentEffect(29), -5 + 0);
	EXPECT_EQ(Hero::GetEnvironmentEffect(6), 0); // an attack, though 6 is also the rows' word for speed

	// Rain on the roof of the home, more resistance than rain, and a home seen from inside.
	hero->MoveState.MapID = 1000;
	EXPECT_EQ(Hero::EnvironmentEffectAttrib(2).bonus, 1101);
	hero->MoveState.MapID = 1002;
	// Resistance is now 13 against a rain of 8. The rest is cut at 0 and does not turn into a
	// loss, which leaves -1 + 0.5.
	Hero::ChangeAttrib(30, 10);
	EXPECT_EQ(Hero::EnvironmentEffectAttrib(2).hourly, -0.5f);
	// With the home open, the season's 1 falls away besides the rain's 20. The survival form takes
	// no notice of the panel and keeps 1121.
	Open<HomeFunctionPanel>();
	EXPECT_EQ(Hero::EnvironmentEffectAttrib(2).bonus, 1100);
	EXPECT_EQ(Hero::EnvironmentEffectAttrib_2(2).bonus, 1121);
}

// Sleep gives 40 an hour, and the shares are added before they multiply it. For role 15 in bed
// 1000 with both extras that is 40 × (1 + 1 + 0.5 + 0.25 + 0.25) = 120. In a bed without a row the
// bought shares do not count; role 15 keeps its half in the world but not on survival maps.
TEST_F(HeroEnvironmentTest, SleepAndTheTutorial) {
	hero->heroState.IsSleep = true;
	struct {
		int role, bed;
		double bought, crystal;
		float world, survival;
	} cases[] = {{1, 1000, 0, 0, 80, 80},        {15, 1000, 0, 0, 100, 100}, {15, 1000, 0.25, 0, 110, 110},
	             {15, 1000, 0.25, 0.25, 120, 120}, {15, 7, 0, 0, 60, 40},      {1, 7, 0.25, 0.25, 40, 40}};
	for (auto &c : cases) {
		hero->ID = c.role;
		hero->heroState.bedID = c.bed;
		FileSaveData::Me->GProperty.functionAccess.SleepPara = c.bought;
		FileSaveData::Me->GProperty.functionAccess.CrystalPara = c.crystal;
		EXPECT_EQ(Hero::EnvironmentEffectAttrib(2).hourly, c.world - 10.5f) << c.role << " in " << c.bed;
		EXPECT_EQ(Hero::EnvironmentEffectAttrib_2(2).hourly, c.survival - 10.5f) << c.role << " in " << c.bed;
	}
	hero->heroState.IsSleep = false;
	// While the tutorial is open, its step decides how much of the hourly change remains: half at
	// 40, nothing at 120. The bonus is not touched.
	Open<GuidePanel>();
	PlayerData::Me->explorationSchedule->GuideID = 40;
	EXPECT_EQ(Hero::EnvironmentEffectAttrib(2).hourly, -5.25f);
	PlayerData::Me->explorationSchedule->GuideID = 120;
	EXPECT_EQ(Hero::EnvironmentEffectAttrib(2).hourly, 0);
	EXPECT_EQ(Hero::EnvironmentEffectAttrib(2).bonus, 1111);
}

TEST_F(HeroEnvironmentTest, ABetterBedDoesMoreOfEverythingAlsoToHisFood) {
	// Takes the place of the fixture's rows for this test, so the hourly change is that of sleep
	// alone.
	OnlyRows asleep{CSV::role_attribute_relation::ms_table, R"([
		{"id": 1, "attri_rela_id": 1, "attri_id": 1, "spring": [0, 0], "sunshine": [0, 0], "day": [0, 0], "sleep": [0, 30]},
		{"id": 3, "attri_rela_id": 1, "attri_id": 3, "spring": [0, 0], "sunshine": [0, 0], "day": [0, 0], "sleep": [0, -4]},
		{"id": 4, "attri_rela_id": 1, "attri_id": 4, "spring": [0, 0], "sunshine": [0, 0], "day": [0, 0], "sleep": [0, -2]}
	])"};
	hero->heroState.IsSleep = true;
	hero->heroState.bedID = 1000;
	EXPECT_EQ(Hero::EnvironmentEffectAttrib(1).hourly, 60);
	EXPECT_EQ(Hero::EnvironmentEffectAttrib(3).hourly, -8);
	EXPECT_EQ(Hero::EnvironmentEffectAttrib(4).hourly, -4) << "injuries heal faster";
}

// The number returned matches how many values the hour moves. The environment moves three: vigor
// by -10.5, speed by 0.5 and outer injury by 7. The map's own effect moves five.
TEST_F(HeroEnvironmentTest, AnHourOfTheWorld) {
	EXPECT_EQ(Finish(Hero::EnvironmentEffectForUpdate()), 3);
	EXPECT_EQ(hero->Vigor, 389.5);
	// The hourly change of speed is stored among the hero's own changes, where attribute 29 has
	// index 28.
	EXPECT_EQ(hero->AttribList[28], "0.5");
	EXPECT_EQ(hero->outer_injury, 7);
	EXPECT_EQ(hero->Food, 500);

	hero->MoveState.MapID = 1001;
	EXPECT_EQ(Finish(Hero::UpdateMapEffect()), 5);
	EXPECT_EQ(hero->Hp, 996);
	EXPECT_EQ(hero->Vigor, 386.5);
	EXPECT_EQ(hero->Food, 498);
	EXPECT_EQ(hero->inner_injury, 5);
	EXPECT_EQ(hero->outer_injury, 13);

	// This map adds its own row to the others: sunshine costs 100 hit points an hour, from 996 to
	// 896.
	hero->MoveState.MapID = 100005;
	Finish(Hero::EnvironmentEffectForUpdate());
	EXPECT_EQ(hero->Hp, 896);
	EXPECT_EQ(hero->outer_injury, 20);

	hero->Hp = 0; // he has fallen, and no hour puts him on his feet
	hero->MoveState.MapID = 1001;
	Finish(Hero::UpdateMapEffect());
	EXPECT_EQ(hero->Hp, 0);
	hero->MoveState.MapID = 100005;

	// In the remade world neither update does anything.
	RemakeMap::MapManager::SwichMapType(RemakeMap::MapType::主线重做, 1);
	EXPECT_EQ(Finish(Hero::EnvironmentEffectForUpdate()) + Finish(Hero::UpdateMapEffect()), 0);
}

// An hour on 100000 costs 10 hit points unless piece 100004 is worn in place 2. On 100002 the 10
// are lost in each case, but the 7 food are spared by piece 21001 in place 1 or by the safe zone.
TEST_F(HeroEnvironmentTest, ShelterOnSurvivalMaps) {
	Open<NewMap_2::NewSceneMapPanel>();
	struct {
		int map, place, worn;
		bool safe;
		double hp, food;
	} cases[] = {
	    {100000, 2, 0, false, 990, 500},     {100000, 2, 100004, false, 1000, 500}, {100002, 1, 0, false, 990, 493},
	    {100002, 1, 21001, false, 990, 500}, {100002, 1, 0, true, 990, 500},
	};
	for (auto &c : cases) {
		hero->MoveState.MapID = c.map;
		hero->IsInSaftZone = c.safe;
		hero->Hp = 1000;
		hero->Food = 500;
		Wear(c.place, c.worn);
		Finish(Hero::UpdateMapEffect());
		EXPECT_EQ(hero->Hp, c.hp) << c.map << " " << c.worn;
		EXPECT_EQ(hero->Food, c.food) << c.map << " " << c.worn;
	}
	// With this panel open, the hourly environment is left out and just the map's effect remains.
	EXPECT_EQ(Finish(Hero::EnvironmentEffectForUpdate()), 0);
}

TEST_F(HeroEnvironmentTest, MealsLastTheirTimeWhereTheyWereEaten) {
	auto now = int64_t(TimeFormat::GetNowSecondsTime());
	// Two portions eaten at home: 2 × 10 attack and 2 × 3 for attribute 5.
	Hero::AddChangeAttribProp({100, 413, 2, now, 0});
	// Eaten 1700 seconds ago on another map, so it adds nothing to the 120 here. It goes into the
	// list directly and is first counted by InitPropChangeAttrib.
	hero->PropAmplificationDatas.push_back({100, 413, 1, now - 1700, 100005});
	Hero::InitPropChangeAttrib();
	EXPECT_EQ(Hero::GetHeroAttrib(4), 120);
	EXPECT_EQ(Hero::GetPropChangeAttrib(5), 6);
	EXPECT_EQ(Hero::GetPropChangeAttrib(0), 0);

	// Time passes in steps of one second, then the meals are looked at once.
	auto pass = [](int seconds) {
		for (int i = 0; i < seconds; i++) Engine::Step(1);
		Hero::UpdataPropChangeAttribByTime();
	};
	pass(200); // the meal of the survival map is over, and takes nothing from the other
	EXPECT_TRUE(hero->PropAmplificationDatas[1].IsOver());
	EXPECT_EQ(Hero::GetPropChangeAttrib(4), 20);
	// 1790 of the 1800 seconds are over, so the meal still works; the next 20 end it.
	pass(1590);
	EXPECT_EQ(Hero::GetPropChangeAttrib(4), 20);
	pass(20);
	EXPECT_EQ(Hero::GetPropChangeAttrib(4), 0);
	EXPECT_TRUE(hero->PropAmplificationDatas[0].IsOver());
}

// A meal found to be over has to be kept, as the clock may have been wrong. Five days ahead it
// gives nothing, and back at ten minutes it works again. A clock earlier than the meal itself does
// not end it either. At 10 + 25 = 35 minutes it is past its 30.
TEST_F(HeroEnvironmentTest, AMealGoesOnWhenAWrongClockIsPutRight) {
	Hero::AddChangeAttribProp({100, 413, 1, int64_t(TimeFormat::GetNowSecondsTime()), 0});
	auto gives = [](double passed) {
		TimeSystem::Me().RealTime += passed;
		Hero::UpdataPropChangeAttribByTime();
		return Hero::GetPropChangeAttrib(4);
	};
	constexpr double Days = 5 * 86400, Minute = 60;
	EXPECT_EQ(gives(10 * Minute), 10);
	EXPECT_EQ(gives(Days), 0);
	EXPECT_EQ(gives(-Days), 10);
	EXPECT_EQ(gives(-Days), 10);
	EXPECT_EQ(gives(Days), 10);
	EXPECT_EQ(gives(25 * Minute), 0) << "but no longer than it lasts";
}
