/*
 * Pins down small rules that single records keep in their own methods, such as how seconds become
 * days and hours, what a saved clock may do and how uses and places are counted. The tests build
 * the records directly and need neither a running game nor a save folder.
 */
#include "engine/base/Json.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/modes/minigames/ThreeConsumerData.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/shop/salvage/Salvage.h"
#include "game/world/WorldBaseInfo.h"

#include <gtest/gtest.h>

TEST(WorldBaseInfo, TellsTheTime) {
	// The last case is 30000 days and 3661 seconds: 30000 * 24 + 1 gives hour 720001, and 3600 -
	// 61 leaves 3539 seconds to the next. On the full hour a whole 3600 are left, not 0.
	const struct {
		int64_t seconds;
		int day, hour, minute, totalHour;
		float toNextHour;
	} Cases[] = {
	    {0, 0, 0, 0, 0, 3600},
	    {86399, 0, 23, 59, 23, 1},
	    {86400, 1, 0, 0, 24, 3600},
	    {86400LL * 30000 + 3661, 30000, 1, 1, 720001, 3539},
	};
	for (auto &expected : Cases) {
		WorldBaseInfo world;
		world.TheWorldTimeLong = expected.seconds;
		EXPECT_EQ(world.Day(), expected.day);
		EXPECT_EQ(world.Hour(), expected.hour);
		EXPECT_EQ(world.Minute(), expected.minute);
		EXPECT_EQ(world.TotalHour(), expected.totalHour);
		EXPECT_EQ(world.UpdateTime(), expected.toNextHour);
	}
}

TEST(WorldBaseInfo, ItsSavedClockNeverMovesBack) {
	WorldBaseInfo world;
	ReadSaved(world, Json::Parse(R"({"WorldTime":"5000"})").value());
	EXPECT_EQ(world.TheWorldTimeLong, 5000);
	auto saved = [&](int64_t now) {
		world.TheWorldTimeLong = now;
		return Json::Parse(SavedText(world)).value()["WorldTime"].AsText();
	};
	// The 5000 that was read is a lower bound for what is written, even though the running clock
	// stands at 4000.
	EXPECT_EQ(saved(4000), "5000");
	EXPECT_EQ(saved(6000), "6000");
	EXPECT_THROW(ReadSaved(world, Json::Parse(R"({"WorldTime":"soon"})").value()), SaveError);
}

TEST(ThreeConsumerData, AToolComesWithThreeUses) {
	ThreeConsumerData game;
	game.AddFunctionPropNum(7, 5);
	EXPECT_TRUE(game.ThreeConsumerPropNumDic.empty());
	// The 5 added before this were lost, as the tool had no entry yet. Asking for it makes one
	// with three uses, so the next 2 count: 3 + 2 = 5.
	EXPECT_EQ(game.GetFunctionPropNum(7), 3);
	game.AddFunctionPropNum(7, 2);
	game.InitFunctionBtnNum(7);
	EXPECT_EQ(game.GetFunctionPropNum(7), 5);
	game.DeleteFunctionPropNum(7, 6);
	// 5 - 6 is kept as -1 and not raised to 0.
	EXPECT_EQ(game.GetFunctionPropNum(7), -1);
}

TEST(RankRecord, CountsTheFirstTenPlaces) {
	RankRecord record;
	record.ReceivedRank_10(3, 11);
	EXPECT_TRUE(record.rankDataDic.empty());
	for (int place : {10, 10, 2}) record.ReceivedRank_10(3, place);
	EXPECT_EQ(SavedText(record), R"({"rankDataList":{"3":{"10":2,"2":1}}})");
	EXPECT_EQ(record.GetRankCount(3, 10, false), 2);
	EXPECT_EQ(record.GetRankCount(3, 5, false), 0);
	// With true, all places up to the given one count: up to 5 there is only the single place 2,
	// up to 10 it is 1 + 2 = 3.
	EXPECT_EQ(record.GetRankCount(3, 5, true), 1);
	EXPECT_EQ(record.GetRankCount(3, 10, true), 3);
	EXPECT_EQ(record.GetRankCount(4, 10, true), 0);
}

TEST(Salvage, CountsFishHooks) {
	Salvage salvage;
	EXPECT_EQ(salvage.GetFishhookExchangeRecord("2"), 0);
	salvage.AddFishhookExchangeRecord("2", 5);
	salvage.AddFishhookExchangeRecord("2", 5);
	EXPECT_EQ(salvage.GetFishhookExchangeRecord("2"), 10);
}

TEST(EggsInfo, BeginsAnewOnce) {
	EggsInfo eggs;
	for (int stage : {4, 5}) {
		eggs.StateID = stage;
		eggs.IsGetReward = true;
		eggs.ResetData();
		// Only stage 4 goes back to 1 and loses its reward mark; stage 5 keeps both.
		EXPECT_EQ(eggs.StateID, stage == 4 ? 1 : 5);
		EXPECT_EQ(eggs.IsGetReward, stage == 5);
	}
}
