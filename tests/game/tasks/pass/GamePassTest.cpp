/*
 * Checks the season pass from its tables to its screens: points and tasks raise the level, levels
 * pay rewards in a free and two bought tiers, and a new season pays what is left and starts over.
 * Tests set the state in `Book()` directly or through game events, then act by taps or by calls to
 * `GamePass`. `GamePassTest` uses the real tables where sums don't matter, while `CountedPass`
 * replaces the level table so that every payment can be calculated. The calendar is moved to just
 * before midnight, or by whole days, to reach the end of a season.
 */
#include "engine/base/DateTime.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/items/PropType.h"
#include "game/pets/PetKinds.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/gamepass_def.h"
#include "tables/gamepass_lv_def.h"
#include "tables/gamepass_task_def.h"
#include "tables/holiday_def.h"
#include "tests/game/tasks/Calendar.h"
#include "tests/game/tasks/pass/PassWorld.h"

#include <random>

using testing::ElementsAre;

namespace {

constexpr int Stone = 10000, Fibre = 10001, Timber = 10002, Vine = 10003, Rope = 10017;
constexpr int Meals = 22001, Materials = 22002, Finds = 22003, Trees = 22004; // tasks
constexpr int NotEnoughDiamonds = 456, NothingToClaim = 2188;                 // texts
const std::string Rewards = "Content/2/1/", Strip = Rewards + "Reward/Scroll View/Viewport/Content/",
                  Tasks = "Content/2/2/Scroll View/Viewport/Content/";

using GamePassTest = PassWorld;

// Expects the id to be among the current tasks, as the entry is dereferenced unchecked. It looks
// in the book anew on each call, so after a change of season it gives the new season's task.
MainTaskInfo &TaskOf(int id) { return *GamePass::Book().ThisTaskDic[AsText(id)]; }

TEST_F(GamePassTest, SeasonsFollowEachOtherUntilTheEndOf2035) {
	auto dayOf = [](DateTime date) { return int(date.Seconds() / 86400); };
	int next = dayOf({2025, 1, 1});
	for (const CSV::gamepass_def &season : CSV::gamepass_def::ms_table) {
		EXPECT_EQ(ActivitiesModule::GetNowYearMonthDay(season.start_time()), next) << season.id();
		// `pass_continue` leaves out the first day: a season that starts on day 100 with 30 there
		// is followed by one on day 131. A gap or an overlap between two rows fails at the later
		// one.
		next += season.pass_continue() + 1;
	}
	EXPECT_EQ(next, dayOf({2036, 1, 1}));
}

TEST_F(GamePassTest, ItsOwnTasksCarryANewPlayerToLevelFive) {
	auto happen = [] {
		for (int kind : {1, 2, 5}) TaskbarModule::SideTaskUpdateProgress(205, PropType::Food, kind, 0);
		TaskbarModule::UpdateTaskbarState_Type223(PropType::Material, 5);
		for (int event : {202, 203}) TaskbarModule::UpdateTaskbarState_Type202_232(event);
	};
	for (int i = 0; i < 12; i++) happen();
	for (int mapEvents : {Finds, Trees, 22006}) TaskOf(mapEvents).TaskState = MainTaskInfo::Done;
	// Asks for the list again after each task, because handing in can raise the level and bring
	// new ones. Done tasks stand first, so a refusal of the first means that none is left to hand
	// in.
	while (GamePass::HandIn(GamePass::OpenTasks().at(0))) {
	}
	EXPECT_EQ(Book().Lv, 5);
}

TEST_F(GamePassTest, TasksStandByHowNearTheyAreAndAreHandedInOnce) {
	TaskOf(Materials).FinishNum = 2;
	TaskOf(Finds).FinishNum = 4;
	TaskOf(Trees).TaskState = MainTaskInfo::Done; // of level 2
	Book().Exp = 30;
	auto listed = [&] {
		std::vector<int> ids;
		for (auto &row : Part("Content/2/2/Scroll View/Viewport/Content")->Children()) ids.push_back(ToInt(row->name));
		return ids;
	};
	OpenPass();
	Tap("Content/2/Tips/2");
	// Ordered by progress, 4 before 2 before 0. Trees is done but missing, as its level has not
	// been reached.
	EXPECT_THAT(listed(), ElementsAre(Finds, Materials, Meals));
	Tap(Tasks + AsText(Finds));
	EXPECT_EQ(Book().Exp, 30) << "it is not met";
	TaskOf(Meals).TaskState = MainTaskInfo::Done;
	Tap(Tasks + AsText(Meals));
	EXPECT_EQ(TextOf("Content/2/Lv/Text"), "2");
	// The task brings 40 points: 30 + 40 = 70, of which level 1 takes 60.
	EXPECT_EQ(Book().Exp, 10);
	EXPECT_THAT(listed(), ElementsAre(Trees, Finds, Materials, 22005));
	EXPECT_FALSE(GamePass::HandIn({Meals, 40}));
}

TEST_F(GamePassTest, TheStripShowsTheLevelAndTheNextPrize) {
	Book().Lv = 7;
	OpenPass();
	auto strip = Part(Rewards + "Reward/Scroll View")->Get<Scroll>();
	EXPECT_NEAR(strip->Position().x, 0.2, 0.001);
	EXPECT_EQ(TextOf(Rewards + "Reward/MarkLv/Lv"), "10" + Word(2178));
	EXPECT_FALSE(Part(Strip + "7/Icon_1")->Shown()) << "no free item";
	EXPECT_EQ(Part(Strip + "10/Icon_2/Icon")->Get<Image>()->color, PetKinds::GetPetColor(1));
	EXPECT_EQ(Part(Strip + "10/Icon_3/Icon")->Get<Image>()->color, Color());
	EXPECT_FALSE(Part(Rewards + "Reward/GoBack")->Shown());
	// What lies ahead is judged by the scroll position and not by the level: 10 at 0.2, 30 at 0.9,
	// and nothing at the end.
	strip->SetPosition({0.9f, 1});
	game.Pass(0.1);
	EXPECT_EQ(TextOf(Rewards + "Reward/MarkLv/Lv"), "30" + Word(2178));
	EXPECT_TRUE(Part(Rewards + "Reward/MarkCard")->Shown());
	strip->SetPosition({1, 1});
	game.Pass(0.1);
	EXPECT_FALSE(Part(Rewards + "Reward/MarkCard")->Shown()) << "no further one";
	Tap(Rewards + "Reward/GoBack");
	EXPECT_NEAR(strip->Position().x, 0.2, 0.001);
	Tap(Strip + "8/Icon_1");
	EXPECT_TRUE(IsOpen("PropInfoPanel"));
}

TEST_F(GamePassTest, ALevelWithoutAFreeItemHasNothingToClaim) {
	Book().GetFreeRewardIDList = {1, 2, 3, 4, 5, 6};
	Book().Lv = 7;
	OpenPass();
	Tap(Rewards + "GetReward");
	EXPECT_EQ(Toast(), Word(NothingToClaim));
	Book().Lv = 8;
	Tap(Rewards + "GetReward");
	// Level 7 gives nothing by itself, yet it is entered as claimed together with 8, which leaves
	// no gap in the list.
	EXPECT_THAT(Book().GetFreeRewardIDList, ElementsAre(1, 2, 3, 4, 5, 6, 7, 8));
}

TEST_F(GamePassTest, ANewSeasonBeginsAfreshUnderTheOpenScreenAndKeepsTheTiers) {
	Deliver(2601);
	Book().Lv = 6;
	TaskOf(Meals).TaskState = MainTaskInfo::HandedIn;
	// Ten seconds before the season ends. The claim and the open purchase view come first, so that
	// midnight finds both a filled list and a view to close.
	SetCalendar({2026, 4, 30, 23, 59, 50});
	OpenPass();
	Tap(Rewards + "GetReward");
	Tap(Rewards + "BuyExp");
	EXPECT_EQ(TextOf(Rewards + "Hint"), Format(Word(2184), 1));
	EXPECT_EQ(Book().GetExtraRewardIDList.size(), 6u);
	game.Pass(10);
	EXPECT_EQ(TextOf("Content/2/Lv/Text"), "1");
	// The new season covers May and June, 31 + 30 = 61 days.
	EXPECT_EQ(TextOf(Rewards + "Hint"), Format(Word(2184), 61));
	EXPECT_FALSE(Part("BuyExpUI")->Shown());
	EXPECT_EQ(TaskOf(Meals).TaskState, MainTaskInfo::Runs);
	Tap(Rewards + "GetReward");
	// The list was emptied and fills again without another delivery, which shows that the bought
	// tier is still owned.
	EXPECT_THAT(Book().GetExtraRewardIDList, ElementsAre(1));
}

TEST_F(GamePassTest, PointsThatMidnightBringsAreSeenAtOnce) {
	OpenPass();
	// The first 10 points stay below the 60 that level 1 takes; with 60 more there are 70, so
	// level 2 begins with 10. That is why the same "10/" is expected twice.
	for (auto [points, level] : {std::pair(10, "1"), {60, "2"}}) {
		TaskbarModule::GetCodexExp(points);
		(*UpdateChains::dateChanged)();
		EXPECT_EQ(TextOf("Content/2/Lv/Text"), level);
		EXPECT_THAT(TextOf("Content/2/Activetion"), testing::HasSubstr("10/"));
	}
}

TEST_F(GamePassTest, WhatWasNotClaimedComesWithTheEndOfItsSeason) {
	SetCalendar({2026, 4, 30, 23, 59, 50});
	Deliver(2601);
	OpenPass();
	GamePass::GrantLevels(9);
	// Counted after the delivery and the levels but before midnight, so a rise can only come from
	// the end of the season.
	int ropes = Owned(Rope), timber = Owned(Timber);
	game.Pass(15);
	EXPECT_EQ(Book().Lv, 1);
	EXPECT_GT(Owned(Rope), ropes) << "of the tier that was bought";
	EXPECT_GT(Owned(Timber), timber) << "a free one";
	EXPECT_TRUE(Book().GetFreeRewardIDList.empty());
}

TEST_F(GamePassTest, ATierThatIsBoughtOnTheLastEveningPaysForTheFirstLevel) {
	constexpr int OfFirstLevel = 200;
	SetCalendar({2026, 4, 30, 23, 59, 50});
	// Read before the delivery: the 200 must come exactly once, whether the delivery or the end of
	// the season pays it.
	int gold = BackpackModule::GetPropNum(Items::Gold);
	Deliver(2601);
	game.Pass(15);
	EXPECT_EQ(BackpackModule::GetPropNum(Items::Gold), gold + OfFirstLevel);
}

/// Level n gives n of one material in each tier, and a vine more in the second.
class CountedPass : public PassWorld {
protected:
	// As level n pays n, reaching level L must have paid L * (L + 1) / 2 in a tier, for example
	// 210 at level 20, and a level that is skipped or paid twice changes the sum. The vine is
	// marked in `extra_light`, which keeps it apart in previews. There are rows beyond 30, the
	// highest level the tests allow.
	static std::string Levels() {
		std::vector<std::string> rows;
		for (int level = 1; level <= 32; level++)
			rows.push_back(Format(R"({"id": {0}, "exp": 100, "base_items_type": 1, "base_items_id": {1},
				"base_items_num": {0}, "extra_items_type": [1, 1], "extra_items_id": [{2}, {3}], "extra_items_num": [{0}, 1],
				"extra_light": [0, 1], "extra_items_type2": [1], "extra_items_id2": [{4}], "extra_items_num2": [{0}]})",
			                      level, Stone, Fibre, Vine, Timber));
		return "[" + Join(rows, ",") + "]";
	}
	// A member of the fixture, so it is in place before `SetUp` begins the game.
	OnlyRows levels{CSV::gamepass_lv_def::ms_table, Levels()};
};

class CountedPassInAnyOrder : public CountedPass, public testing::WithParamInterface<int> {};

TEST_P(CountedPassInAnyOrder, PaysEveryRewardOnce) {
	const int stones = Owned(Stone), fibres = Owned(Fibre), timber = Owned(Timber);
	// The seed alone decides order and amounts, so a failure can be repeated. Another standard
	// library may shuffle differently from the same seed.
	std::mt19937 chance(GetParam());
	// e adds points, l grants levels, c claims and compares, 2 and 3 deliver a tier, and r
	// restarts from the save.
	std::string steps = "eeeeeellllcccccc23rr";
	std::ranges::shuffle(steps, chance);
	// The added c makes sure that whatever came last is also claimed and compared.
	for (char step : steps + "c") {
		// Between 0 and 449 points, so at 100 a level one step can pass up to four levels or none.
		if (step == 'e') TaskbarModule::GetCodexExp(int(chance() % 450));
		if (step == 'l') GamePass::GrantLevels(1 + int(chance() % 4));
		if (step == '2' || step == '3') Deliver(step == '2' ? 2601 : 2602);
		// The comma keeps both calls under the `if`; as a statement of its own, the resume would
		// run on every step.
		if (step == 'r') game.Restart(), Do("resume");
		GamePass::CatchUp(GamePass::StandAlone);
		ASSERT_LE(Book().Lv, 30) << steps;
		if (step != 'c') continue;
		GamePass::Claim(GamePass::StandAlone);
		int sum = Book().Lv * (Book().Lv + 1) / 2;
		EXPECT_EQ(Owned(Stone) - stones, sum) << steps;
		// A tier pays for all levels up to the present one, even those claimed before it was
		// bought: at level 5 it goes from 0 to 15 at once.
		EXPECT_EQ(Owned(Fibre) - fibres, GamePass::Owns(GamePass::Second) ? sum : 0) << steps;
		EXPECT_EQ(Owned(Timber) - timber, GamePass::Owns(GamePass::Third) ? sum : 0) << steps;
	}
	EXPECT_TRUE(GamePass::Owns(GamePass::Second) && GamePass::Owns(GamePass::Third));
	// Holds for every seed, because package 2602 lifts the level to at least 20.
	EXPECT_GE(Book().Lv, 20);
}
// The end of the range is excluded, so the seeds are 1 to 4.
INSTANTIATE_TEST_SUITE_P(Seeds, CountedPassInAnyOrder, testing::Range(1, 5));

TEST_F(CountedPass, ItsEndPaysWhoNeverLooked) {
	const int stones = Owned(Stone), timber = Owned(Timber);
	TaskOf(Meals).TaskState = MainTaskInfo::Done;
	// From 2 March, 60 days lead to 1 May and the later 61 to 1 July, each the start of a new
	// season.
	Do("later 60d");
	game.Pass(3);
	// The old season's book is kept in `PutAside`, where the finished task must have been handed
	// in without any screen being opened.
	EXPECT_EQ(Book().PutAside.at(0)->ThisTaskDic[AsText(Meals)]->TaskState, MainTaskInfo::HandedIn);

	Deliver(2602);
	game.Restart();
	Do("resume");
	Do("later 61d");
	game.Pass(3);
	EXPECT_EQ(Owned(Timber) - timber, 210) << "the gold pass begins at level 20";
	// Only a lower bound, since the stones of the first season are in this count as well.
	EXPECT_GE(Owned(Stone) - stones, 210);
	EXPECT_EQ(Book().Lv, 1);
}

TEST_F(CountedPass, WhatLiesAheadIsSummedUpUnlessHighlighted) {
	Book().Lv = 4;
	// From level 4, two levels ahead are 5 and 6: the fibres add up to 5 + 6 = 11, while each
	// highlighted vine keeps an entry of its own.
	EXPECT_THAT(GamePass::PrizesAhead(2, {GamePass::Second}),
	            ElementsAre(Prize{1, Vine, 1, true}, Prize{1, Vine, 1, true}, Prize{1, Fibre, 11}));
}

TEST_F(CountedPass, BrokenRowsAreLeftOut) {
	ChangedRows unpaid(
	    CSV::gamepass_lv_def::ms_table,
	    R"([{"id": 1, "extra_items_type": [], "extra_items_id": [], "extra_items_num": [], "extra_light": []}])");
	ChangedRows unpriced(CSV::gamepass_def::ms_table, R"([{"id": 8, "every_lv_dia": 0}])");
	ChangedRows unknown(CSV::gamepass_task_def::ms_table,
	                    R"([{"id": 1, "maintask_id": [7777], "active_points": [1]}])");
	// Rebuilds the tasks from the changed table; the book was filled when the game began.
	TaskbarModule::UpdateCodexTask();
	Deliver(2601);
	int stones = Owned(Stone);
	OpenPass();
	EXPECT_FALSE(Part(Strip + "1/Icon_2")->Shown());
	Tap(Rewards + "GetReward");
	// The free stone of level 1 is paid although the bought tier's lists are empty.
	EXPECT_EQ(Owned(Stone), stones + 1);
	Tap(Rewards + "BuyExp");
	// With a price of 0 the purchase view must not open at all.
	EXPECT_FALSE(Part("BuyExpUI")->Shown());
	EXPECT_TRUE(GamePass::OpenTasks().empty());
}

/// On the tab and on the screen of its own.
class BothPlaces : public CountedPass, public testing::WithParamInterface<GamePass::Place> {};
INSTANTIATE_TEST_SUITE_P(Pass, BothPlaces, testing::Values(GamePass::OnTab, GamePass::StandAlone));

TEST_P(BothPlaces, LevelsAreBoughtWithDiamonds) {
	Online::LogIn(game, 250);
	Book().Lv = 8;
	OpenPass(GetParam());
	Tap(Rewards + "BuyExp");
	Tap("BuyExpUI/ChooseNum/Max");
	// At 30 diamonds a level, 250 pay for 8 levels, which cost 240.
	EXPECT_EQ(TextOf("BuyExpUI/TrueBtn/Text"), "240 " + Word(404));
	Do("type " + screen + "/BuyExpUI/ChooseNum/InputField 3");
	for (const char *fault : {"code 500", "lost"}) {
		fault == std::string("lost") ? Online::Lose("/pay/consumeGoods")
		                             : Online::Do("spoil /pay/consumeGoods code 500");
		Tap("BuyExpUI/TrueBtn");
		// A lost answer is only given up after a time limit, so the loop waits up to 130 seconds
		// and stops as soon as the loading panel closes.
		for (int seconds = 0; seconds < 130 && IsOpen("LoadingPanel"); seconds++) game.Pass(1);
		EXPECT_FALSE(IsOpen("LoadingPanel")) << fault;
		EXPECT_EQ(Book().Lv, 8) << fault;
		for (const char *notice : {"ShowHintInfoPanel", "SmallHintPanel"}) LoadPanel::ClosePanel(notice);
	}
	Tap("BuyExpUI/TrueBtn");
	EXPECT_EQ(TextOf("Content/2/Lv/Text"), "11");
	EXPECT_FALSE(Part("BuyExpUI")->Shown());
	// 250 - 3 * 30 = 160: the two failed attempts cost nothing.
	EXPECT_EQ(Online::Diamonds(), 160);
	game.Restart();
	Online::LogIn(game);
	Do("resume");
	EXPECT_EQ(Format("{0} {1}", Book().Lv, Book().BuyLv), "11 3");
}

TEST_P(BothPlaces, NothingIsBoughtForTooFewDiamonds) {
	Online::LogIn(game, 29);
	OpenPass(GetParam());
	Tap(Rewards + "BuyExp");
	Tap("BuyExpUI/ChooseNum/Max");
	// Even with 29 diamonds Max stays at one level, so the refusal comes from the purchase button.
	EXPECT_EQ(TextOf("BuyExpUI/TrueBtn/Text"), "30 " + Word(404)) << "what one level costs";
	Tap("BuyExpUI/TrueBtn");
	EXPECT_EQ(Toast(), Word(NotEnoughDiamonds));
	EXPECT_TRUE(IsOpen("GoToShopPanel"));
	EXPECT_TRUE(Part("BuyExpUI")->Shown());
	EXPECT_EQ(Book().Lv, 1);
}

TEST_P(BothPlaces, ATierThatIsDeliveredPaysForTheLevelsBefore) {
	int fibres = Owned(Fibre), vines = Owned(Vine);
	Book().Lv = 3;
	OpenPass(GetParam());
	// The third icon differs by place: on the tab it is the single vine of the second tier, on the
	// own screen the 3 timber of the third.
	EXPECT_EQ(TextOf(Strip + "3/Icon_3/Text"), GetParam() == GamePass::OnTab ? "1" : "3");
	Tap(Rewards + "GetReward");
	EXPECT_EQ(Owned(Fibre), fibres);
	Tap(Rewards + "Reward/BoxType/2");
	Tap("BuyBoxUI/TrueBtn");
	// Declines the confirmation, so the tier comes from the delivery below and not from this
	// purchase.
	Tap("ConfirmedUI/False");
	Tap("BuyBoxUI/Ret");
	Deliver(GetParam() == GamePass::OnTab ? 2500 : 2601);
	EXPECT_FALSE(Part(Rewards + "BuyBox")->Shown());
	Tap(Rewards + "GetReward");
	game.Pass(5);
	Tap(Rewards + "GetReward");
	EXPECT_EQ(Toast(), Word(NothingToClaim));
	// Levels 1 to 3 pay 1 + 2 + 3 = 6 fibres and one vine each, once, despite the repeated claims.
	EXPECT_EQ(Format("{0} {1}", Owned(Fibre) - fibres, Owned(Vine) - vines), "6 3");
}

TEST_F(GamePassTest, LevelsComeAlsoWhenTheScreenHasGone) {
	Online::LogIn(game, 30);
	OpenPass();
	Tap(Rewards + "BuyExp");
	// The answer comes after the screen has closed; the level that was paid for must still be
	// granted.
	Online::Do("spoil /pay/consumeGoods late 2");
	Tap("BuyExpUI/TrueBtn");
	LoadPanel::ClosePanel(screen);
	game.Pass(3);
	EXPECT_EQ(Book().Lv, 2);
}

TEST_F(GamePassTest, LooksRight) {
	Book().Lv = 4;
	Book().Exp = 50;
	// At level 4 this puts claimed, claimable and unreached prizes into one picture.
	Book().GetFreeRewardIDList = {1, 2};
	TaskOf(Meals).TaskState = MainTaskInfo::Done;
	for (int language : {0, 2}) {
		UseScreen(language ? 1024 : 1366, 768, language);
		auto name = [&](const char *what) { return Format("pass-{0}-{1}", what, language); };
		OpenPass();
		Look(name("rewards"));
		for (auto [button, view] : {std::pair{"HelpBtn", "HelpUI"}, {"1/BuyExp", "BuyExpUI"}}) {
			Tap(std::string("Content/2/") + button);
			Look(name(view), view);
			Tap(std::string(view) + "/Ret");
		}
		Tap("Content/2/Tips/2");
		Look(name("tasks"));
		Tap("Content/2/Tips/1");
		Tap(Rewards + "Reward/BoxType/3");
		Look(name("preview"), "BuyBoxUI");
		Tap("BuyBoxUI/TrueBtn");
		Look(name("confirm"), "ConfirmedUI");
		EXPECT_THAT(TextOf("ConfirmedUI/Text"), testing::HasSubstr("68"));
		LoadPanel::ClosePanel(screen);
		// The tab is pictured with a festival in one language and without in the other.
		OnlyRows festival(CSV::holiday_def::ms_table,
		                  language ? R"([{"id": 3, "start_time": [2020, 1, 1], "end_time": [2099, 1, 1]}])" : "[]");
		OpenPass(GamePass::OnTab);
		Look(name("tab"));
		LoadPanel::ClosePanel(screen);
	}
}

} // namespace
