/*
 * Checks what the passing of world time sets off: the daily save, the counters of day and week,
 * the work desk and the clearing of old festival purchases. Some tests run the game across
 * midnight or for a second, others call the update itself with prepared records. Table rows are
 * replaced for the length of a test, so the expected numbers follow from the rows written here.
 */
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/save/GameInfoData.h"
#include "game/save/files/GameFilePath.h"
#include "game/shop/FileShopInfo.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/ui/LoadPanel.h"
#include "game/world/places/ProgressInfo.h"
#include "game/world/places/workdesk/WorkDesk.h"
#include "tables/holiday_package_def.h"
#include "tables/holiday_package_mall_def.h"
#include "tables/work_desk_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/world/EnteredGame.h"

namespace {

class UpdateChainsTest : public EnteredGame {
protected:
	/// Lives through a world midnight and what it starts.
	void PassMidnight() {
		// Starts 100 world seconds before midnight, so that the 15 seconds carry the clock across
		// it.
		World().TheWorldTimeLong = (World().Day() + 1) * 86400 - 100;
		game.Pass(15);
		SlotSave::End();
	}
	bool IsStopped() { return LoadPanel::PanelIsActive("DataExceptionPanel"); }
};

TEST_F(UpdateChainsTest, EachDayIsSaved) {
	game.Pass(2); // the tutorial's end is saved too
	SlotSave::End();
	// Read only after the earlier save has ended: the test expects the one save at midnight to
	// move slot 0 to this folder's twin.
	int folder = FileSaveData::Me->FolderOf(0);
	PassMidnight();
	EXPECT_EQ(FileSaveData::Me->FolderOf(0), FileSaveData::TwinOf(folder));
	EXPECT_NE(TheHero().lastOfflineTime, "");
	EXPECT_FALSE(IsStopped());
}

TEST_F(UpdateChainsTest, ADeviceFileOfSomebodyElseStopsTheGameAndDeletesNothing) {
	PassMidnight();
	std::string save = GameFilePath::GetfilePath(Format("{0}/HeroFile.txt", FileSaveData::Me->FolderOf(0)));
	ASSERT_TRUE(Files::Exists(save));
	// The login says 17 and the device file 18; this mismatch has to stop the game at the next
	// midnight while both files stay.
	FileSaveData::Me->GSystem.LoginCallBack.userID = "17";
	Files::Write(GameFilePath::GetfilePath("FileSave.txt"), R"({"userID": "18"})");
	PassMidnight();
	EXPECT_TRUE(IsStopped());
	EXPECT_TRUE(Files::Exists(save));
	EXPECT_TRUE(Files::Exists(GameFilePath::GetfilePath("FileSave.txt")));
}

TEST_F(UpdateChainsTest, CountsOfADayAndAWeekBeginAnew) {
	int today = TimeFormat::GetNowDay(); // a Monday
	auto &day = *GameInfoData::Me->todayActivityRecord, &week = *GameInfoData::Me->weekActivityRecord;
	struct {
		// As today is a Monday, a record one day old already belongs to last week and loses both
		// counts. An age of today gives day 0, a record without a real date. The sizes below are 1
		// if kept and 0 if not.
		int age;
		bool isTodayKept, isWeekKept;
	} cases[] = {{0, true, true}, {1, false, false}, {today, false, false}};
	for (auto [age, isTodayKept, isWeekKept] : cases) {
		day = week = {.day = today - age, .MakePropTimesDic = {}};
		day.MakePropTimesDic["1"] = week.MakePropTimesDic["1"] = 1;
		UpdateChains::UpdateRecord();
		EXPECT_EQ(day.MakePropTimesDic.size(), isTodayKept) << age;
		EXPECT_EQ(week.MakePropTimesDic.size(), isWeekKept) << age;
		EXPECT_EQ(day.day, today);
	}
}

TEST_F(UpdateChainsTest, TheWorkDeskMakesOnePieceAtATime) {
	OnlyRows recipes(CSV::work_desk_def::ms_table, R"([{"id": 3, "process_item_type": 1, "process_item_id": 10000,
		"process_item_quantity": 2, "need_time": 100}])");
	int had = BackpackModule::GetPropNum(1, 10000);
	ProgressInfo &order = *PlayerData::Me->progressInfo;
	order = {.ID = 3, .ResidualsNum = 2};
	struct {
		int64_t passed;
		int made, left;
		const char *time;
	} steps[] = {{60, 0, 2, "60"}, {350, 1, 1, "310"}, {1, 2, 0, "0"}, {500, 2, 0, "0"}};
	for (auto [passed, made, left, time] : steps) {
		WorkDesk::UpdateProcess(passed);
		EXPECT_EQ(BackpackModule::GetPropNum(1, 10000) - had, made * 2);
		EXPECT_EQ(order.ResidualsNum, left);
		EXPECT_EQ(order.passTime, time);
	}
	EXPECT_EQ(order.MakePropTimes, 2);
	EXPECT_EQ(order.ID, 0);
}

TEST_F(UpdateChainsTest, PurchasesOfAFestivalAreForgottenAfterTheirSale) {
	int today = TimeFormat::GetNowDay(); // 2026-03-02, day 4 of a festival that began on 27 February
	OnlyRows festivals(CSV::holiday_package_mall_def::ms_table, R"([{"id": 1, "holiday_start_time": [2026, 2, 27],
		"package_id": [1, 2, 3, 4], "package_sell_start_time": [3, 1, 3, 1], "package_sell_continue": [2, 3, 2, 3]}])");
	OnlyRows packages(CSV::holiday_package_def::ms_table,
	                  R"([{"id": 1}, {"id": 2}, {"id": 3}, {"id": 4, "package_type": 1}])");
	auto &bought = PlayerData::Me->ThisFileShopInfo->shopInfoList;
	bought.clear();
	// Their sale: days 3 and 4, 1 to 3, 3 and 4 (but bought on day 1), and one that is kept for good.
	for (auto [id, day] : {std::pair(1, 4), {2, 2}, {3, 1}, {4, 1}})
		bought.push_back(std::make_shared<ShoppingInformation>(
		    ShoppingInformation{.ShopType = 10, .ShopID = id, .Num = 1, .BuyDay = today - 4 + day}));
	// Day 0 lies before today, so the next update does the clearing.
	PlayerData::Me->ThisFileShopInfo->FestivalUpdateDay = 0;
	game.Pass(1);
	std::string left;
	for (auto &shop : bought) left += AsText(shop->ShopID);
	// 1 is still on sale on day 4. The sale of 2 ended on day 3, and 3 was bought before its sale
	// began, so both go. 4 stays through its package_type, although its days are over.
	EXPECT_EQ(left, "14");
}

} // namespace
