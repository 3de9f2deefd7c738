/*
 * The tests set the shared world clock by hand and check how units, things, functions and
 * buildings of a map react at their next update or query. The clock is the WorldTime of
 * EnvironmentData::Instance, so a test that moves it moves it for whatever reads that instance.
 * Other tests write records to Json and load them into fresh objects, or feed an EnvironmentData
 * of their own hour by hour and day by day.
 */
#include "game/app/text/TimeFormat.h"
#include "game/modes/remademap/map/EnvironmentData.h"
#include "game/modes/remademap/map/Map.h"
#include "game/modes/remademap/map/SurvivalMap.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

using namespace RemakeMap;

namespace {

class RemadeMap : public testing::Test {
protected:
	Game game;
	// Returns a reference, so a test can assign the time or add to it and the records see the
	// change at their next call.
	static int64_t &Now() { return EnvironmentData::Instance->WorldTime; }
};

TEST_F(RemadeMap, AUnitIsBackAfterAWhileAsOftenAsItMay) {
	Now() = 1000;
	MapUnitBase unit;
	unit.CDTime = 60;
	unit.LimitTimes = 2;
	unit.Dead();
	// The wait must be exceeded: dead at 1000 with a CDTime of 60, the unit is still dead at 1060
	// and back at 1061.
	Now() += 60;
	unit.OnUpdate();
	EXPECT_TRUE(unit.IsDead);
	Now()++;
	unit.OnUpdate();
	EXPECT_FALSE(unit.IsDead);
	// This is the second death and LimitTimes is 2, so even 1000 more seconds do not bring the
	// unit back.
	unit.Dead();
	Now() += 1000;
	unit.OnUpdate();
	EXPECT_TRUE(unit.IsDead) << "used up for good";
}

TEST_F(RemadeMap, AThingShowsByItsConditionsAndGoesForGood) {
	MapThing thing;
	thing.OnUpdate();
	EXPECT_TRUE(thing.IsShow());
	thing.showConditions = {{.type = 14}}; // never
	thing.OnUpdate();
	EXPECT_FALSE(thing.IsShow());
	thing.showConditions.clear();
	thing.decide_cd = 100;
	thing.dispLastTime = int(Now()) + 1;
	thing.OnUpdate();
	EXPECT_FALSE(thing.IsShow());
	// dispLastTime stays as it was; a decide_cd of zero is enough to show the thing again.
	thing.decide_cd = 0;
	thing.OnUpdate();
	EXPECT_TRUE(thing.IsShow());
	thing.thingAfterUse = ThingAfterUse::消失;
	thing.Dead();
	thing.OnUpdate();
	EXPECT_FALSE(thing.IsShow());
}

TEST_F(RemadeMap, AFunctionRestsAfterItsUse) {
	Now() = 500;
	MapUnitFunction function;
	// 86400 + 3600 + 60 + 1, that is one of each unit. The odd second does not appear in the text.
	function.CDTime = 90061;
	int ended = 0;
	function.OnOperateEnd = [&](int) { ended++; };
	EXPECT_FALSE(function.IsCD());
	function.OperateEnd({});
	EXPECT_EQ(ended, 1);
	EXPECT_TRUE(function.IsCD());
	EXPECT_EQ(function.GetCDString(), "岛上过1天1小时1分后可操作");
	EXPECT_FALSE(function.IsCanOperate());
	// Unlike a unit's wait, the rest is over at exactly CDTime seconds, here at 500 + 90061.
	Now() += 90061;
	EXPECT_FALSE(function.IsCD());
	EXPECT_EQ(function.GetCDString(), "岛上过0天0小时0分后可操作");
	EXPECT_TRUE(function.IsCanOperate());
	function.useEquipDurability = 1;
	EXPECT_FALSE(function.IsCanOperate());
}

TEST_F(RemadeMap, ABuildingBurnsWhatItHolds) {
	MapBuild oven;
	oven.isNeedFuel = true;
	oven.BurnMaxTime = 100;
	// fuelBurnTime goes by the index of fuelMaterials: 10020 is second and burns 30, so three of
	// them give 90. The other prop on offer is no fuel here and adds nothing.
	oven.fuelMaterials = {{.ID = 10002, .Type = 1}, {.ID = 10020, .Type = 1}};
	oven.fuelBurnTime = {10, 30};
	std::vector<PropInfo> offer = {{.ID = 10020, .Type = 1, .Num = 3}, {.ID = 1, .Type = 100, .Num = 50}};
	EXPECT_EQ(oven.PutInFuelPreview(offer), 90);
	EXPECT_EQ(oven.PutInFuel(offer), 90);
	// The same offer is worth 90 again, but only 10 are left up to BurnMaxTime.
	EXPECT_EQ(oven.PutInFuel(offer), 10);
	oven.fuelIsEnough = true;
	oven.UpdateFuelState();
	EXPECT_TRUE(oven.fuelIsEnough);
	// Moves the start back instead of the clock forward, so that more than the full 100 has burnt.
	oven.BurnStartTime -= 101;
	oven.UpdateFuelState();
	EXPECT_FALSE(oven.fuelIsEnough);
	EXPECT_EQ(oven.BurnTime, 0);
}

TEST_F(RemadeMap, ComesBackAsItWasSaved) {
	Map map;
	map.id = 3;
	Json bare = Json::Object();
	map.Save(bare);
	// Fields that still have their defaults are left out of what is saved.
	EXPECT_EQ(bare.Write(), R"({"id":3})");

	MapUnit unit;
	// Numbers and truth values may come as text. The type inside mapUnit decides which class Load
	// creates; 2 gives a MapThing.
	unit.Load(
	    Json::Parse(R"({"id": "7", "mapUnit": {"id": 9, "type": 2, "UseTimes": "4", "isShow": "True"}})").value());
	auto *thing = dynamic_cast<MapThing *>(unit.mapUnit.get());
	ASSERT_TRUE(thing);
	EXPECT_EQ(thing->UseTimes, 4);
	EXPECT_TRUE(thing->isShow);
	map.units = {unit};
	map.mapBuilds.resize(1);
	map.mapBuilds[0].position = {2, 5, 0};
	Json full = Json::Object();
	map.Save(full);
	EXPECT_EQ(full["units"][0]["mapUnit"]["UseTimes"].Int(), 4);
	MapBuild again;
	again.Load(full["mapBuilds"][0]);
	EXPECT_EQ(again.position.y, 5);
}

template<class T> T SavedAndLoaded(const T &record) {
	Json saved = Json::Object();
	record.Save(saved);
	T again;
	// Goes through text instead of handing the tree over, so that writing and parsing are tested
	// along with the fields.
	again.Load(Json::Parse(saved.Write()).value());
	return again;
}

TEST_F(RemadeMap, ItsAreasFunctionsAndSeasonsAreKept) {
	MapArea area;
	area.IsUnlocked = true;
	EXPECT_TRUE(SavedAndLoaded(area).IsUnlocked);
	MapUnitFunction function;
	function.type = 3;
	int begun = 0;
	function.OnOperateStart = [&](int type) { begun = type; };
	function.OperateStart({});
	EXPECT_EQ(begun, 3);
	// More than 32 bits can hold, so a narrowing anywhere on the way would show.
	function.OperateTime = 5'000'000'000;
	EXPECT_EQ(SavedAndLoaded(function).OperateTime, 5'000'000'000);
	EnvironmentData world;
	world.WorldTime = 3 * 86400 + 5 * 3600;
	world.seasonDay = 90;
	EnvironmentData again = SavedAndLoaded(world);
	EXPECT_EQ(again.Day(), 3);
	EXPECT_EQ(again.Hour(), 5);
	EXPECT_EQ(again.seasonDay, 90);
}

TEST_F(RemadeMap, ASeasonAndAWeatherLastTheirTime) {
	EnvironmentData world;
	int seasons = 0, weathers = 0;
	world.OnSeasonChange = [&] { seasons++; };
	world.OnWeatherChange = [&] { weathers++; };
	world.seasonDay = 2;
	world.weatherHour = 3;
	// Three hours are not yet more than weatherHour, hence two changes in five hourly updates.
	for (int hour = 1; hour <= 5; hour++) {
		world.WorldTime = hour * 3600;
		world.UpdateWeather();
	}
	EXPECT_EQ(weathers, 2) << "one at the beginning, one after more than three hours";
	for (int day = 1; day <= 3; day++) {
		world.WorldTime = day * 86400;
		world.UpdateSeason();
	}
	EXPECT_EQ(seasons, 1);
	EXPECT_EQ(world.weatherStartHour, 0) << "a new season begins with a new weather";
}

TEST_F(RemadeMap, MeasuresItsAreasAndItsTemperature) {
	MapArea area;
	EXPECT_FALSE(area.CheckPointInBuildArea({}));
	// The position is the centre: x reaches from 80 to 120 and y from -10 to 10, edges included.
	// The third coordinate does not count.
	area.buildAreas = {{.realPosition = {100, 0}, .realSize = {40, 20}}};
	EXPECT_TRUE(area.CheckPointInBuildArea({120, -10, 5}));
	EXPECT_FALSE(area.CheckPointInBuildArea({121, 0, 0}));
	Map map;
	map.TemeratureAtNight = {1, 2, 3, 4};
	EnvironmentData &environment = *EnvironmentData::Instance;
	environment.Temperature = 10;
	environment.TimePeriod = 1;
	// Season is an index from zero: 2 picks the third value, 10 + 3. Season 4 lies behind the end
	// and leaves the temperature as it is.
	environment.Season = 2;
	EXPECT_EQ(map.GetRedressTemerature(), 13);
	environment.Season = 4;
	EXPECT_EQ(map.GetRedressTemerature(), 10);
}

TEST_F(RemadeMap, UnitsOfASurvivalMapAreOneLineOfText) {
	SurvivalMap::SurvivalMapUnitData unit(12, 3, 2.5f, 100), again;
	EXPECT_EQ(unit.DataToString(), "ID: 12 GrowthLevel: 3 GrowthExp: 2.5 DeadTime: 100");
	EXPECT_TRUE(again.StringToData(unit.DataToString()));
	EXPECT_EQ(again.DataToString(), unit.DataToString());
	// A line that breaks off is refused, yet the ID read before that point stays in the record.
	EXPECT_FALSE(again.StringToData("ID: 5 GrowthLevel:  3"));
	EXPECT_EQ(again.UnitID, 5);
	EXPECT_FALSE(SurvivalMap::SurvivalMapModule().GetMapData(1));
}

} // namespace
