/*
 * Plays runs on the small map of the fixture, partly through the module alone and partly through
 * the screens. SetOut begins a run, Later moves the clock without running the game, and
 * ConclusionExploreReward then settles the rounds that are due, while game.Pass lets the game run
 * and settle them itself. The expected numbers mostly come from two limits, the time gone by and
 * the supplies left, whichever ends first. Later tests turn to packing supplies before a run and
 * to the dialogs that choose them.
 */
#include "game/app/Words.h"
#include "game/items/Backpack.h"
#include "game/items/PropModule.h"
#include "game/modes/lost_land/LostLandBossPanel.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/lost_land/run/LostLandConclusionPanel.h"
#include "game/modes/lost_land/run/SpeedUp.h"
#include "game/modes/lost_land/run/Supplies.h"
#include "game/modes/lost_land/run/TransmutesPanel.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/ui/GameHintPanel.h"
#include "game/world/WorldRecords.h"
#include "tables/lostland_searching.h"
#include "tests/game/modes/lost_land/LostLand.h"

namespace {

using Land = LostLandModule;
using LostLandRun = LostLandTest;

} // namespace

TEST_F(LostLandRun, TheFindsGoOnWhileThePlayerLooksAtThem) {
	SetOut(200);
	Open<LostLandExplorePanel>();
	// The bag is opened before anything is found and stays open, so it has to refresh itself when
	// the first round ends.
	LoadPanel::AddPanel("LostLandBagPanel");
	game.Pass(1);
	EXPECT_EQ(Read("LostLandBagPanel/Null"), Word(Words::NothingHere));
	game.Pass(120);
	EXPECT_FALSE(land().DropList.empty());
	EXPECT_NE(Read("LostLandBagPanel/Null"), Word(Words::NothingHere));
}

// After 350 seconds 3 rounds are over. With 200 supplies at 10 a round the run ends at 20 stops,
// however much later the player looks.
TEST_F(LostLandRun, EachStopPaysOnceHoweverItIsWatched) {
	enum Watching { Always, Never, PutAside, Paused };
	struct {
		const char *how;
		double later;
		Watching watching;
		int stops;
	} const cases[] = {
	    {"all the time", 350, Always, 3},
	    {"not at all", 350, Never, 3},
	    {"with the game put aside", 350, PutAside, 3},
	    {"behind a screen for which the world stands", 350, Paused, 3},
	    {"until the supplies are gone", 99999, Never, 20},
	    {"long after the end", 9 * 86400, Never, 20},
	};
	for (auto [how, later, watching, stops] : cases) {
		SCOPED_TRACE(how);
		// The checks below compare whole stocks with this run's stops, so the finds of the case
		// before must be gone.
		land().ExpendsDic.Clear();
		BackpackModule::ResetPropNum(PropType::Material, Timber, 0);
		SetOut(200);
		if (watching != Never) {
			Open<LostLandExplorePanel>();
			if (watching == Paused) LoadPanel::AddPanel("PausePanel");
			watching == PutAside ? Do(Format("later {0}s", later)) : game.Pass(later);
			LoadPanel::ClosePanel("PausePanel");
			game.Pass(0.1);
			LoadPanel::ClosePanel("LostLandExplorePanel");
		} else {
			Later(later);
			Land::ConclusionExploreReward();
			// Settling a second time at the same moment must pay nothing more.
			Land::ConclusionExploreReward();
		}
		EXPECT_EQ(land().ExploreBoxNum, stops);
		EXPECT_EQ(Owned(PropType::Points, Points), 5 * stops);
		EXPECT_EQ(Owned(PropType::Material, Timber), 3 * stops);
		EXPECT_EQ(land().ResourceValue, 200 - 10 * stops);
		EXPECT_EQ(land().IsFinishExplore, stops == 20);
		// The list of finds has to agree with the bag: both were emptied, so each entry holds the
		// full amount.
		for (auto &find : land().DropList) EXPECT_EQ(find->Num, Owned(find->Type, find->ID));
		game.Pass(0.1);
	}
}

TEST_F(LostLandRun, AKilledGameGoesOnWhereItWasSaved) {
	SetOut(1000);
	Later(250);
	Land::ConclusionExploreReward();
	Do("later 1s"); // it saves
	int stops = land().ExploreBoxNum;
	// These two rounds are settled after the save. The restart has to lose both their stops and
	// their timber, not just one of them.
	Later(250);
	Land::ConclusionExploreReward();
	game.Restart();
	Do("resume");
	EXPECT_EQ(land().ExploreBoxNum, stops);
	EXPECT_EQ(Owned(PropType::Material, Timber), 3 * stops);
}

TEST_F(LostLandRun, LoreCountsWhereverItComesFrom) {
	constexpr int Lore = 1, LoreOfTheNight = 2;
	SetOut(1000);
	Later(250);
	Land::ConclusionExploreReward();
	Land::LostLandPropDrop(PropType::Points, Lore, 17, false);
	// Two stops at 5 each and the 17 make 27, so more than 17 shows that both sources were added.
	EXPECT_GT(land().ExploreExperience, 17);
	EXPECT_EQ(land().ExploreExperience, Owned(PropType::Points, Lore));

	Change(CSV::lostland_map_def::ms_table, R"([{"id": 1, "exp_id": 2}])"); // as on the second map
	SetOut(1000);
	Land::LostLandPropDrop(PropType::Points, LoreOfTheNight, 17, false);
	// Exactly 17, because setting out again starts the count anew.
	EXPECT_EQ(land().ExploreExperience, 17);
}

TEST_F(LostLandRun, TheMapFollowsWhatHasJustChanged) {
	constexpr int NightShore = 10001, UnderWater = 11018; // far from where he begins
	Land::InitLostLandInfo(NightShore);
	NodeRef map = Open<LostLandExplorePanel>()->node->At("Image");
	game.Pass(0.1);
	Vec2 atHero(map->LocalPos());
	// The box is opened while the screen is already up, so the tap works only if the screen takes
	// in the change.
	Land::UnLockBox(UnderWater);
	Do("tap LostLandExplorePanel/Image/Boxes/11018");
	Do("tap LostLandTrellisPanel/True");
	EXPECT_GT(Distance(Vec2(map->LocalPos()), atHero), 100);
	map->SetLocalPos({-336, -210}); // it lies behind the camp's button
	Land::RaiseBox(UnderWater);
	Do("tap LostLandExplorePanel/Image/Boxes/11018");
	Do("tap LostLandTrellisPanel/True");
	LostLandExplorePanel::Me->FollowHero();
	game.Pass(0.1);
	EXPECT_LT(Distance(Vec2(map->LocalPos()), atHero), 20);
}

TEST_F(LostLandRun, ToastsLeaveTheSuppliesInSight) {
	SetOut(1000);
	NodeRef screen = Open<LostLandExplorePanel>()->node;
	game.Pass(0.1);
	// The two nodes have different parents, so their centres are brought to screen coordinates
	// before they are compared. A smaller y is higher up.
	auto middleOf = [](NodeRef node) { return Canvas::ToScreen(node->ToWorld().Apply(node->Box().Center())); };
	GameHintPanel::InitSuspension("谢谢！正缺这些。");
	game.Pass(1.5); // it has risen
	NodeRef toast = Canvas::Node()->At("GameHintPanel/SuspensionList")->Children().front();
	EXPECT_LT(middleOf(toast).y, middleOf(screen->At("ResourcesValue")).y - 40);
	EXPECT_NEAR(toast->LocalPos().x, 0, 1);
	LoadPanel::AddPanel("LostLandBagPanel");
	game.Pass(0.1);
	EXPECT_LT(toast->LocalPos().x, -100) << "beside its title";
}

TEST_F(LostLandRun, TheClockMayBeSetBack) {
	SetOut(1000);
	// All three times get the same value, the start of the round moved far ahead, which looks as
	// if the clock had gone back.
	land().StartTime = land().LastUpdateProgressTime = land().lostLandExploreState.ThisRoundStartTime += 1e6;
	// This call has to take up the new time. Otherwise the 150 seconds below would not reach the
	// start, and no stop would be made instead of one.
	Land::ConclusionExploreReward();
	Later(150);
	Land::ConclusionExploreReward();
	EXPECT_EQ(land().ExploreBoxNum, 1);
}

TEST_F(LostLandRun, ABoxThatIsShutIsPassedOver) {
	ChangeBox(2, R"("is_locked": 1)");
	ChangeBox(3, R"("limit_time": 1)");
	SetOut(1000);
	std::string way;
	for (int i = 0; i < 6; i++) {
		way += AsText(land().NextBoxID);
		Land::UpdateRound(1);
	}
	// Box 2 is locked and left out each time. Box 3 may be visited once, so it appears in the
	// first lap only: 3, 4, 5, 1, then 4, 5. The next box is now 1, and the step after it can lead
	// to the opened box 2.
	EXPECT_EQ(way, "345145");
	Land::UnLockBox(2);
	Land::UpdateRound(1);
	EXPECT_EQ(land().NextBoxID, 2);
}

TEST_F(LostLandRun, TheHeroWalksAlongAllPointsOfTheWay) {
	ChangeBox(1, R"("route_xs": [150, 150], "route_ys": [0, 100])");
	ChangeBox(2, R"("route_xs": [], "route_ys": [])");
	SetOut(1000); // from 100 0 by 150 0 and 150 100 to 200 0
	auto place = [] {
		Land::ResetMovePosition();
		auto &state = land().lostLandExploreState;
		return Vec2{float(state.NowPositionX), float(state.NowPositionY)};
	};
	// Each of the three legs takes a third of the round, whatever its length. The times add up: 50
	// seconds are half of the second leg, 90 are seven tenths of the third, and at 189 he stays at
	// the end, since no round was settled.
	for (auto [later, expected] :
	     {std::pair{0.0, Vec2{100, 0}}, {50.0, Vec2{150, 50}}, {40.0, Vec2{185, 30}}, {99.0, Vec2{200, 0}}}) {
		Later(later);
		EXPECT_LT(Distance(place(), expected), 1) << later;
	}
	land().NextBoxID = 0; // the run has ended
	Land::ResetMoveSpeed();
	EXPECT_EQ(land().lostLandExploreState.MoveSpeed, 0);
}

TEST_F(LostLandRun, TheGateSaysFinishedWhenTheLastRoundIsOver) {
	// 35 pays for three rounds of 10, so the run lasts 300 seconds. No round is settled here; the
	// answer has to come from the clock.
	SetOut(35);
	Later(299);
	EXPECT_FALSE(Land::IsFinishExplor());
	Later(1);
	EXPECT_TRUE(Land::IsFinishExplor());
}

TEST_F(LostLandRun, WhoIsFightingHearsOfTheEndAfterwards) {
	SetOut(35);
	Open<LostLandExplorePanel>();
	Open<LostLandBossPanel>()->Init(50101, {}, FightType::迷失之地Boss);
	// More rounds are asked for than the supplies allow, so the run finishes while the fight is
	// still open. The message has to wait until the boss panel is closed.
	Land::UpdateRound(10);
	EXPECT_TRUE(land().IsFinishExplore);
	game.Pass(0.1);
	EXPECT_FALSE(IsOpen("ShowHintInfoPanel"));
	LoadPanel::ClosePanel("LostLandBossPanel");
	game.Pass(0.1);
	EXPECT_TRUE(IsOpen("ShowHintInfoPanel"));
}

TEST_F(LostLandRun, ShortRunsAddUpToTheHoursOfTheRankList) {
	constexpr int Hours = 204;
	PlayerData::Me->RankInfoList.clear();
	// Each run is worth 20 * 100 = 2000 seconds, so the sums are 2000, 4000, 6000 and 8000, which
	// make 0, 1, 1 and 2 full hours. Rounding each run by itself would leave the list at 0.
	for (int hours : {0, 1, 1, 2}) {
		SetOut(1000);
		land().ExploreBoxNum = 20; // 2000 seconds
		Land::Conclude();
		auto &told = PlayerData::Me->RankInfoList;
		auto list = std::ranges::find(told, Hours, &RankInfo::type);
		ASSERT_NE(list, told.end());
		EXPECT_EQ((*list)->score, hours);
	}
}

TEST_F(LostLandRun, OddSavedValuesCanBeLeftBehind) {
	struct {
		const char *what;
		std::function<void()> spoil;
	} const cases[] = {
	    {"a map without a row", [] { land().MapID = 77; }},
	    {"a box outside the ring", [] { land().NowBoxId = land().NextBoxID = 10007; }},
	    {"a box without a row", [] { land().NowBoxId = land().NextBoxID = -4; }},
	    {"an event without a row",
	     [] { land().EventList = {std::make_shared<EventInfo>(EventInfo{.ID = 77, .Type = 2})}; }},
	    {"every box shut",
	     [this] {
		     for (int id = 1; id <= 5; id++) ChangeBox(id, R"("is_locked": 1)");
	     }},
	    {"levels beyond the highest", [] { land().BoxLvDic["1"] = 99, land().BoxLvDic["2"] = -99; }},
	};
	for (auto &[what, spoil] : cases) {
		SCOPED_TRACE(what);
		SetOut(1000);
		// Spoiled only after setting out, as if the values were met in a run that is already under
		// way.
		spoil();
		LostLandExplorePanel::Enter();
		game.Pass(2 * Round + 5);
		LoadPanel::ClosePanel("HintPlotPanel"); // the island has stories of its own
		// Which messages and events show up depends on the case, so these taps are optional.
		// Settling and confirming the conclusion are not: they must work for each odd value.
		if (IsOpen("ShowHintInfoPanel")) Do("tap ShowHintInfoPanel/Button");
		if (!land().EventList.empty()) Do("tap [LostLandExplorePanel/FunctionBtn/Scroll View/Viewport/Content/0]");
		Do("tap LostLandExplorePanel/SettleBtn");
		if (IsOpen("SmallHintPanel")) Do("tap SmallHintPanel/True");
		Do("tap LostLandConclusionPanel/True");
		EXPECT_TRUE(land().IsEndExplore);
	}
}

TEST_F(LostLandRun, SpeedingUpEndsRoundsAndShortensTheNext) {
	constexpr int Hourglass = 703001; // 300 seconds each
	BackpackModule::ResetPropNum(PropType::Material, Hourglass, 2);
	SetOut(1000);
	Later(30);
	// Three are asked for but two are owned. The use has to be refused as a whole, without any
	// time gained.
	EXPECT_FALSE(SpeedUp::Use(0, 3));
	EXPECT_EQ(land().PropSpeedUpTime, 0);
	EXPECT_TRUE(SpeedUp::Use(0, 1));
	// The 30 seconds and the 300 of the hourglass make 330: three rounds are over and 70 seconds
	// of the fourth remain. The whole run is bounded by the map's 60 minutes here, as supplies of
	// 1000 would last 10000 seconds.
	EXPECT_EQ(land().ExploreBoxNum, 3);
	EXPECT_NEAR(Land::GetThisRoundTime(), 70, 1);
	EXPECT_NEAR(Land::GetExploreRemainingTime(), 3600 - 330, 1);
	EXPECT_EQ(Owned(PropType::Material, Hourglass), 1);
}

TEST_F(LostLandRun, WhatIsPackedIsTakenWhenHeSetsOut) {
	constexpr int Stone = 10000, Stew = 7;
	auto &bag = PlayerData::GetbackpackInfo()->PropList;
	bag = {PropModule::CreatProp(1, Timber, 500), PropModule::CreatProp(1, Stone, 10),
	       PropModule::CreatProp(100, Stew, 9)};
	land().MapID = 1;
	land().ResourceValue = 0;
	Supplies supplies;
	EXPECT_EQ(supplies.SetOut(), Supplies::Start::TooLittle);
	supplies.Choose(); // a quarter of each, and the rest in timber, for of stones and ore there is too little
	// The timber is compared with itself, so this line checks only the 10 stones and the missing
	// ore. The total of 1000 below settles how much timber was added.
	EXPECT_EQ(supplies.MaterialNumList, (std::array{supplies.MaterialNumList[0], 10, 0}));
	EXPECT_EQ(supplies.FoodDic[Stew], 2);
	EXPECT_EQ(supplies.GetAllResourceValue(), 1000);

	Supplies more = supplies;
	more.FoodDic[Stew] = 10;
	// One dish more than is owned refuses the whole start, and the timber must not be taken before
	// that is known.
	EXPECT_EQ(more.SetOut(), Supplies::Start::ItemsAreGone);
	EXPECT_EQ(Owned(1, Timber), 500);
	EXPECT_EQ(supplies.SetOut(), Supplies::Start::Begun);
	EXPECT_EQ(land().ResourceValue, 1000);
	EXPECT_EQ(Owned(1, Timber), 500 - supplies.MaterialNumList[0]);
	EXPECT_EQ(Owned(100, Stew), 7);
	// Neither of the two refused starts counts as a journey.
	EXPECT_EQ(land().ExploreTimes, 1);
}

TEST_F(LostLandRun, WhatWasLeftOfALargerMapIsNotCut) {
	PlayerData::GetbackpackInfo()->PropList = {PropModule::CreatProp(1, Timber, 500)};
	land().MapID = 1;
	// 50 timber at a rate of 4 is worth 200. On top of 900 that is cut to the limit of 1000, but
	// 1990 is already above it and stays as it is, with or without packing.
	for (auto [left, packed, expected] : {std::tuple{1990, 0, 1990}, {1990, 50, 1990}, {900, 50, 1000}}) {
		land().ResourceValue = left;
		Supplies supplies;
		supplies.MaterialNumList[0] = packed;
		EXPECT_EQ(supplies.SetOut(), Supplies::Start::Begun);
		EXPECT_EQ(land().ResourceValue, expected) << left << " " << packed;
	}
}

TEST_F(LostLandRun, AnotherMapsRoomFinishesNoTask) {
	Change(CSV::lostland_map_def::ms_table, R"([{"id": 2, "materials_limit": 2000}])");
	Change(CSV::lostland_searching::ms_table, R"([{"id": 1, "map": 1, "term_ids": 10, "term_paras3": 1200}])");
	auto isDone = [] {
		LostLandModule::UpdateFinishTask();
		return WorldRecords::Has(land().FinishTaskList, 1);
	};
	land().MapID = 2; // chosen, and left again
	// Map 2 has room for 2000, more than the 1200 wanted, but the task belongs to map 1. There
	// 1000 is too little, and 20 percent more reaches 1200 exactly.
	EXPECT_FALSE(isDone());
	land().MapID = 1;
	EXPECT_FALSE(isDone());
	land().AddResourceValueLimit = 20;
	EXPECT_TRUE(isDone());
}

TEST_F(LostLandRun, WhatTheDialogShowsIsPacked) {
	constexpr int Stew = 7;
	PlayerData::GetbackpackInfo()->PropList = {PropModule::CreatProp(1, Timber, 500),
	                                           PropModule::CreatProp(100, Stew, 9)};
	land().MapID = 1;
	land().ResourceValue = 0;
	Supplies supplies;
	supplies.MaterialNumList[0] = 200; // worth 800 of 1000
	int timber = 0, stew = 0;
	Open<MaterialsTransmutesPanel>()->Init(supplies, 0, [&](int units) { timber = units; });
	Do("tap MaterialsTransmutesPanel/True");
	EXPECT_EQ(timber, 200);
	Open<MaterialsTransmutesPanel>()->Init(supplies, 0, [&](int units) { timber = units; });
	Do("tap MaterialsTransmutesPanel/Count/Max");
	Do("tap MaterialsTransmutesPanel/True");
	// The 200 units leave room worth 200, which is 50 more at 4 each. The dialog hands back the
	// new total of 250, not the 50 that were added.
	EXPECT_EQ(timber, 250) << "the most is no less than what is packed";
	Open<FoodTransmutesPanel>()->Init(supplies, [&](int, int units) { stew = units; });
	Do("tap FoodTransmutesPanel/True");
	// Confirming a count of 0 only shows a hint: nothing is handed back, and the dialog stays open
	// for the taps that follow.
	EXPECT_EQ(stew, 0);
	Do("see \"" + Word(Words::NothingChosen) + "\"");
	Do("tap FoodTransmutesPanel/Count/Add");
	Do("tap FoodTransmutesPanel/True");
	EXPECT_EQ(stew, 1);
}

TEST_F(LostLandRun, WithoutFoodThereIsNothingToCount) {
	PlayerData::GetbackpackInfo()->PropList = {PropModule::CreatProp(1, Timber, 500)};
	land().MapID = 1;
	land().ResourceValue = 0;
	// There is no callback, so the dialog must offer no way to confirm. Only the button for
	// leaving remains.
	Open<FoodTransmutesPanel>()->Init({}, {});
	Do("see FoodTransmutesPanel/Null " + Word(16720));
	for (const char *part : {"Icon", "Count", "True"}) Do(std::string("gone FoodTransmutesPanel/") + part);
	Do("tap FoodTransmutesPanel/False");
	Do("gone FoodTransmutesPanel");
}
