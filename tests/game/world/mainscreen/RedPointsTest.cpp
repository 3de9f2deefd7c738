/*
 * Checks when the red dots on the main screen's buttons light up and go out. The dots are looked
 * at in passes spread over a short time, so each test changes a record, lets a pass go by and then
 * reads the widget. Some tests ask for a pass with SetRedHint, others leave it out to show that a
 * change is noticed as time goes on. Within a test the steps build on each other: one cause is
 * silenced before the next is raised, so that a dot has a single reason.
 */
#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/Backpack.h"
#include "game/items/PropType.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/save/GameInfoData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/ActivityRecord.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/box_def.h"
#include "tables/debris_collection_attribute_def.h"
#include "tables/holiday_mall.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/world/mainscreen/MainScreen.h"

namespace {

class RedPointsTest : public MainScreen {
protected:
	static constexpr float APass = 0.6f; ///< seconds in which all dots have been looked at
	bool IsRed(const std::string &button) { return Widget(button + "/RedPoint")->Shown(); }
	// Asks for a pass and waits until it must be over. IsRed alone tells how the dot stands now,
	// which may still be the result of an older look.
	bool IsRedSoon(const std::string &button) {
		MainPanel::Me->SetRedHint();
		game.Pass(APass);
		return IsRed(button);
	}
};

} // namespace

// Three causes are taken in turn: no visit today, a month card's gift not yet taken, and a task
// that is done. The dot has to go out between them, or the next cause would prove nothing.
TEST_F(RedPointsTest, TheDayTasksWaitForAVisitAGiftOrAReward) {
	constexpr const char *Button = "UpLeft/DayTask";
	EventHappenTimes &times = *PlayerData::Me->eventHappenTimes;
	DayOrWeekTaskMassage &day = *GameInfoData::Me->DayTaskMessage;
	EXPECT_TRUE(IsRedSoon(Button)) << "never opened";
	times.DayTaskInitList.push_back("Into3");
	times.DayTaskIntoDay = TimeFormat::GetNowDay();
	EXPECT_FALSE(IsRedSoon(Button));
	MonthCardManager::IsBuyMonthCard = true;
	EXPECT_TRUE(IsRedSoon(Button)) << "the card's gift waits";
	MonthCardManager::GetMonthCardRewardDay = MonthCardManager::CardDay();
	EXPECT_FALSE(IsRedSoon(Button));
	(*day.ThisTaskDic.begin()).second->TaskState = MainTaskInfo::Done;
	EXPECT_TRUE(IsRedSoon(Button));
}

// A request that comes while a pass is running may concern a button already looked at. It must
// therefore lead to another pass, and several such requests to no more than the one that is
// needed.
TEST_F(RedPointsTest, RequestsDuringAPassMakeOneMore) {
	OnlyRows fragments(CSV::debris_collection_attribute_def::ms_table, R"([{"id": 1, "auxiliary_type": 1,
		"auxiliary_id": 10000}])");
	EXPECT_TRUE(IsRedSoon("RightDown/Bag")) << "a fragment for an album";
	MainPanel::Me->SetRedHint();
	game.Pass(0.1); // the bag has been looked at
	// Emptying the backpack takes away the reason for the dot, but the running pass has already
	// dealt with the bag. The dot is thus still red right after the three requests and goes out
	// only in the pass that follows; if the requests were dropped, it would stay red.
	PlayerData::GetbackpackInfo()->PropList.clear();
	for (int i = 0; i < 3; i++) MainPanel::Me->SetRedHint();
	EXPECT_TRUE(IsRed("RightDown/Bag"));
	game.Pass(APass);
	EXPECT_FALSE(IsRed("RightDown/Bag"));
}

TEST_F(RedPointsTest, TheShopShowsItsNewGoods) {
	constexpr int Mall = 4, OfTheDay = 200;
	FileShopInfo &shop = *PlayerData::Me->ThisFileShopInfo;
	// No SetRedHint here: the shop's dot has to follow the records without being asked.
	auto isRed = [&] {
		game.Pass(APass);
		return IsRed("UpLeft/Shop");
	};
	EXPECT_TRUE(isRed());
	shop.LookShopDay = TimeFormat::GetNowDay();
	// The visit of the day and the look at the week's goods are both noted, yet the dot stays
	// until the goods of the day have been bought once.
	shop.IsLookWeekShop = true;
	EXPECT_TRUE(isRed()) << "the goods of the day";
	ActivityRecord::SetTodayShopBuyTimes(Mall, OfTheDay, 1);
	EXPECT_FALSE(isRed());
}

TEST_F(RedPointsTest, EveryChestIsLookedAt) {
	std::string rows;
	// Twelve chests that each need 5 fragments. Only the last one gets them below, so a look that
	// stopped early would miss it. For id 2 the format gives a comma and then the row with "id":
	// 2; the first row has no comma.
	for (int id = 1; id <= 12; id++)
		rows += Format(R"({0}{"id": {1}, "frags": 5, "item_types": [1], "item_ids": [10018], "item_nums": [1]})",
		               id > 1 ? "," : "", id);
	OnlyRows chests(CSV::box_def::ms_table, "[" + rows + "]");
	game.Pass(APass);
	EXPECT_FALSE(IsRed("RightDown/Box"));
	PlayerData::GetbackpackInfo()->PropList.push_back(
	    std::make_shared<PropInfo>(PropInfo{.ID = 12, .Type = PropType::ChestFragment, .Num = 5}));
	game.Pass(APass);
	EXPECT_TRUE(IsRed("RightDown/Box"));
}

TEST_F(RedPointsTest, ANewDayIsSeenWithoutATap) {
	EventHappenTimes &times = *PlayerData::Me->eventHappenTimes;
	times.DayTaskInitList.push_back("Into3");
	times.DayTaskIntoDay = TimeFormat::GetNowDay();
	EXPECT_FALSE(IsRedSoon("UpLeft/DayTask"));
	// The clock jumps a day ahead, which makes the noted visit yesterday's. Nothing asks for a
	// pass, so the main screen has to find the new day itself.
	TimeSystem::Me().RealTime += 86400;
	game.Pass(1);
	EXPECT_TRUE(IsRed("UpLeft/DayTask"));
}

TEST_F(RedPointsTest, AwakeningIsNewsAsLongAsItsMaterialsAreThere) {
	constexpr int Dog = 11002;
	// A reference into the hero's saved state: assigning to it below moves the hero between home
	// and the first scene.
	int &place = PlayerData::GetHero()->MoveState.MapID;
	place = MapIds::Home;
	auto isRedSoon = [&] {
		MainPanel::Me->SetRedHint(); // as each screen that closes does
		game.Pass(APass);
		// The dot in the list is matched by one on the pet button. They must agree at each step,
		// whichever value the step expects.
		EXPECT_EQ(Widget("RightDown/Pet/Image")->Shown(), Widget("RightDown/List2/Awaken/Image")->Shown());
		return Widget("RightDown/Pet/Image")->Shown();
	};
	EXPECT_FALSE(isRedSoon());
	// Three dogs are enough for an awakening, which makes the dot light up for the first time.
	for (int i = 0; i < 3; i++) PetData::TakeIn(PetData::CreatPet(Dog));
	EXPECT_TRUE(isRedSoon());
	Widget("RightDown/List2/Awaken")->Get<Button>()->click();
	LoadPanel::ClosePanel("AwakenPanel");
	EXPECT_FALSE(isRedSoon()) << "he has looked";
	place = MapIds::FirstScene;
	EXPECT_FALSE(isRedSoon());
	place = MapIds::Home;
	EXPECT_FALSE(isRedSoon()) << "nothing has come since";
	place = MapIds::FirstScene;
	// One more dog arrives while the hero is away. The dot stays dark there but must not be
	// forgotten: it lights up on the return home. Coming home without a new pet, as just before,
	// is no news.
	PetData::TakeIn(PetData::CreatPet(Dog));
	EXPECT_FALSE(isRedSoon()) << "it works only at home";
	place = MapIds::Home;
	EXPECT_TRUE(isRedSoon());
	// With a single pet left the materials are gone, so the dot goes out although nobody has
	// looked since.
	PlayerData::GetPetHouse().resize(1);
	EXPECT_FALSE(isRedSoon());
}

TEST_F(RedPointsTest, AFestivalsBeastsCallOnceADay) {
	auto isRed = [&] {
		game.Pass(APass);
		return IsRed("UpLeft/Festival");
	};
	EXPECT_TRUE(isRed());
	LoadPanel::AddPanel("FestivalPanel");
	game.Pass(0.1);
	LoadPanel::ClosePanel("FestivalPanel");
	// Free goods would keep the dot red on their own. Counting each as bought up to its limit
	// leaves the beasts as the reason under test.
	for (auto &row : CSV::holiday_mall::ms_table) // what is free is taken
		if (row.price() == 0) FestivalModule::CountPurchase(row.id(), row.limit_num());
	// Makes sure that there is something to fight. Otherwise the dark dot below could come from a
	// festival without beasts instead of from today's visit.
	ASSERT_TRUE(FestivalModule::IsHaveFightUnit(FestivalModule::GetHolidyActShopID(1)));
	EXPECT_FALSE(isRed());
	TimeSystem::Me().RealTime += 86400;
	EXPECT_TRUE(isRed());
}

TEST_F(RedPointsTest, TheDayTasksAreSeenWhereverTheyWereOpened) {
	EXPECT_TRUE(IsRedSoon("UpLeft/DayTask"));
	// The panel is opened directly and not by a tap on the button, so the visit has to be noted by
	// the panel itself. The first test writes the same record by hand.
	LoadPanel::AddPanel("DayAndWeekTaskPanel");
	game.Pass(0.1);
	LoadPanel::ClosePanel("DayAndWeekTaskPanel");
	EXPECT_FALSE(IsRedSoon("UpLeft/DayTask"));
}
