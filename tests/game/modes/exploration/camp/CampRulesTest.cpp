/*
 * Checks the rules of sleep and trade on the maps by calling MapSleep and HunterShop directly,
 * with no panel between. World time is set by hand, so hours and days go by in one step, and GoTo
 * chooses the map whose rules apply. The trade test swaps two tables for a few rows of its own, so
 * its prices and stock are the ones written in it.
 */
#include "engine/base/Texts.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/camp/HunterShop.h"
#include "game/modes/exploration/camp/MapSleep.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/part_respond_event_def.h"
#include "tables/part_respond_exchange_normal.h"
#include "tests/game/units/hero/HeroWorld.h"

using namespace NewMap_2;

namespace {

// World time is counted in seconds, so a day is 86400.
constexpr int64_t Hour = 3600, Day = 24 * Hour;
constexpr int AutumnMap = 100001, WinterMap = 100000;

class CampRules : public HeroWorld {
protected:
	static OutMapSystem &Visit() { return *OutMapSystem::Instance; }
	static void SetTime(int64_t time) { PlayerData::GetWorldInfo()->TheWorldTimeLong = time; }
	// Both records of the map change together, or the hero and the visit would disagree about
	// where he is.
	void GoTo(int map) { hero->MoveState.MapID = Visit().playerData.MapID = map; }
};

// On the autumn map the count of sleeps starts anew at 17:00, on the winter map at midnight.
// Someone who slept on day 5 at 17:00 in autumn has none left on day 6 at 16:00 and one an hour
// later.
TEST_F(CampRules, ASleepersDayBeginsInTheAutumnAfternoon) {
	const struct {
		int map;
		int64_t slept, now;
		int left;
	} Cases[] = {
	    {AutumnMap, 5 * Day + 16 * Hour, 5 * Day + 17 * Hour, 1}, // the day before
	    {AutumnMap, 5 * Day + 17 * Hour, 6 * Day + 16 * Hour, 0},
	    {AutumnMap, 5 * Day + 17 * Hour, 6 * Day + 17 * Hour, 1},
	    {AutumnMap, 5 * Day + 17 * Hour, 7 * Day, 1},
	    {WinterMap, 5 * Day + 17 * Hour, 5 * Day + 23 * Hour, 0},
	    {WinterMap, 5 * Day + 17 * Hour, 6 * Day, 1},
	};
	for (auto [map, slept, now, left] : Cases) {
		GoTo(map);
		Visit().playerData.maxSleepTimes = 1;
		Visit().playerData.SleepTimes = 0;
		SetTime(slept);
		// The clock may have jumped back since the last case, so the day is settled before the
		// sleep is counted in it.
		MapSleep::UpdateDay();
		// The clock stands still between Begin and End: even a sleep of no length uses up the only
		// one.
		MapSleep::Begin(0);
		MapSleep::End();
		EXPECT_EQ(MapSleep::TimesLeft(), 0);
		SetTime(now);
		MapSleep::UpdateDay();
		EXPECT_EQ(MapSleep::TimesLeft(), left) << map << " " << slept << " " << now;
		if (left > 0) continue;
		// For the second case now is day 6, 16:00, and the wait is 3600 seconds, so told is 17:00.
		// One second earlier there must still be none left, and on the second itself one.
		int64_t told = now + MapSleep::NextSleepIn();
		for (int late : {-1, 0}) {
			SetTime(told + late);
			MapSleep::UpdateDay();
			EXPECT_EQ(MapSleep::TimesLeft(), late + 1) << map << " " << slept << " " << now;
		}
	}
}

TEST_F(CampRules, HeIsNotTiredForAsLongAsHeSlept) {
	GoTo(WinterMap);
	SetTime(10 * Day);
	MapSleep::Begin(6);
	EXPECT_TRUE(hero->heroState.IsSleep);
	SetTime(10 * Day + 3 * Hour);
	EXPECT_FLOAT_EQ(MapSleep::Progress(), 0.5f);
	SetTime(10 * Day + 6 * Hour);
	EXPECT_FLOAT_EQ(MapSleep::Progress(), 1);
	MapSleep::End();
	EXPECT_FALSE(hero->heroState.IsSleep);
	EXPECT_EQ(MapSleep::CoolDownLeft(), 6 * Hour);
	// The end now lies almost 89 days ahead, yet the wait stays limited to the six hours he slept.
	Visit().playerData.heroState.SleepEndTime = AsText(99 * Day); // a clock that was set back
	EXPECT_EQ(MapSleep::CoolDownLeft(), 6 * Hour);
}

TEST_F(CampRules, TheHunterTakesTheWholePriceAndNoMoreThanHeSells) {
	// One shop has two lists of offers: 50 for trade on the map and 51 for OperationPlace::Normal.
	OnlyRows widgets(CSV::part_respond_event_def::ms_table, R"([{"id": 7, "type_para4": [50], "type_para5": [51]}])");
	OnlyRows offers(CSV::part_respond_exchange_normal::ms_table, R"([
		{"id": 1, "exchange_normal_id": 50, "exchange_normal_time": -1, "reward_auxiliary_type": 1,
			"reward_auxiliary_id": 10001, "reward_auxiliary_num": 2, "need_auxiliary_type": [1],
			"need_auxiliary_id": [10000], "need_auxiliary_num": [1000], "is_display": 1},
		{"id": 2, "exchange_normal_id": 50, "exchange_normal_time": 3, "reward_auxiliary_type": 1,
			"reward_auxiliary_id": 10002, "reward_auxiliary_num": 1, "need_auxiliary_type": [1],
			"need_auxiliary_id": [10000], "need_auxiliary_num": [1], "is_display": 1}])");
	GoTo(WinterMap);
	OutBackpack &bag = Visit().outBackpack;
	bag.DropProp_OutMap(PropType::Material, 10000, 5);
	HunterShop shop(WinterMap, 7, OperationPlace::NewMap);
	ASSERT_EQ(shop.Offers().size(), 2u);
	const auto &dear = *shop.Offers()[0], &cheap = *shop.Offers()[1];
	// At 1000 apiece this comes to 4294968000, which is 704 more than 32 bits can count before
	// starting over. The bag holds 5, so nothing changes hands.
	shop.Exchange(dear, 4294968); // a price that once was 704
	EXPECT_EQ(bag.GetPropCount(PropType::Material, 10001), 0);
	shop.Exchange(cheap, 2);
	// Three are for sale and two are sold, so asking for two more gives nothing, not the one that
	// is left. The bag has paid once: 5 - 2 = 3.
	shop.Exchange(cheap, 2);
	EXPECT_EQ(bag.GetPropCount(PropType::Material, 10002), 2);
	EXPECT_EQ(bag.GetPropCount(PropType::Material, 10000), 3);
	EXPECT_EQ(shop.Left(cheap), 1);
	EXPECT_EQ(HunterShop(WinterMap, 7, OperationPlace::Normal).ShopID(), 51);
}

} // namespace
