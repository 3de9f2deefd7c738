/*
 * Plays the pit from filling the tank to emptying the bag, on a few rows of its own with round
 * numbers. Drilling is settled afterwards: a test starts the work, moves the clock, and an update
 * or a pass of the game works off the ticks that are due. Depth, oil, hull and finds all live in
 * the record behind mining(), which tests set directly to begin near the point of interest. Some
 * tests go through the module alone, others tap the panels to see that these show and use the same
 * state. Times given to Later are seconds here.
 */
#include "engine/ui/Image.h"
#include "game/app/GameCDManager.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/handymen/ArmorMiningPanel.h"
#include "game/modes/handymen/ScienceCityPanel.h"
#include "game/modes/handymen/mining/MiningEventListPanel.h"
#include "game/modes/handymen/mining/MiningEventPanel.h"
#include "tables/science_city_def.h"
#include "tables/tar_pits_event.h"
#include "tables/tar_pits_layer.h"
#include "tests/game/modes/handymen/City.h"

namespace {

using Mine = ArmorMiningModule;

/// A suit of 60 drill, 300 tank and 300 hull in a pit of its own: a metre in ten ticks of two seconds, each at the
/// price of three. A second layer begins at 60 behind the event 1.
class MiningTest : public CityTest {
protected:
	void SetUp() override {
		CityTest::SetUp();
		Change(CSV::science_city_def::ms_table, R"([{"id": 1, "drill_time": 2}])");
		// The 600 of layer_hp against a drill of 60 gives the ten ticks a metre, and 24 * 0.125
		// its price of 3 hull. The second layer would cost 8 * 0.125 = 1.
		layers = std::make_unique<OnlyRows>(CSV::tar_pits_layer::ms_table, R"([
			{"id": 1, "depth_min": 0, "depth_max": 60, "temperature": 24, "temperature_para": 0.125, "layer_hp": 600,
				"common_drop_type": [1], "common_drop_id": [10020], "drop_num": [2], "drop_probability": [10000],
				"explore_drop_para": 1},
			{"id": 2, "depth_min": 60, "depth_max": 80, "temperature": 8, "temperature_para": 0.125, "layer_hp": 600,
				"common_drop_type": [1], "common_drop_id": [10020], "drop_num": [1], "drop_probability": [0],
				"unlock_event": 1}])");
		events = std::make_unique<OnlyRows>(CSV::tar_pits_event::ms_table, R"([
			{"id": 1, "event_depth": 50, "event_type": 1, "monster_id": 704501, "event_drop_type": [1],
				"event_drop_id": [10152], "event_drop_num": [2]},
			{"id": 2, "event_depth": 25, "event_type": 2, "event_drop_type": [1], "event_drop_id": [10152], "event_drop_num": [2]},
			{"id": 3, "event_depth": 25, "event_type": 3, "event_drop_type": [1], "event_drop_id": [10152],
				"event_drop_num": [2], "event_judge_id": 1, "event_judge_num": 120},
			{"id": 4, "event_depth": 24, "event_type": 4, "event_drop_type": [1], "event_drop_id": [10152],
				"event_drop_num": [2], "collect_time": 90, "collect_stock": 2},
			{"id": 5, "event_depth": 24, "event_type": 4, "event_drop_type": [1], "event_drop_id": [10152],
				"event_drop_num": [2], "collect_time": 0, "collect_stock": 0},
			{"id": 6, "event_depth": 0, "event_type": 2}])");
		// The suit is put on and its values are taken over only after the rows are in place, since
		// the tests count on numbers that come from both.
		WearSuit();
		Mine::ResetAttrib();
	}
	void TearDown() override {
		CityTest::TearDown(); // what a test has changed lies on top
		events.reset();
		layers.reset();
	}
	static int Finds() {
		int count = 0;
		for (auto &find : mining().BagList) count += find->Num;
		return count;
	}

	std::unique_ptr<OnlyRows> layers, events;
};

} // namespace

TEST_F(MiningTest, TheFirstVisitFillsTankAndHull) {
	// An empty record stands for a player who has never been in the pit. Only entering it may fill
	// the tank, not the stay in the city before.
	mining() = {};
	Open<ScienceCityPanel>();
	game.Pass(4); // the city has looked after the suit by now
	EXPECT_EQ(mining().Oil, 0);
	Do("tap ScienceCityPanel/Mining");
	EXPECT_EQ(mining().Oil, 300);
	EXPECT_EQ(mining().Hp, 300);
	// Any value other than full or empty will do here: a second visit must leave it as it is.
	mining().Oil = 7;
	LoadPanel::ClosePanel("ArmorMiningPanel");
	game.Pass(0.1);
	Do("tap ScienceCityPanel/Mining");
	EXPECT_EQ(mining().Oil, 7);
}

TEST_F(MiningTest, OnePassOrAThousandGiveTheSame) {
	const double hour = 3600;
	auto drill = [&](int passes) {
		mining() = {.depth = 20.25};
		Mine::ResetAttrib();
		EXPECT_EQ(Mine::StartDrilling(), "");
		for (int i = 0; i < passes; i++) {
			// With 1000 passes each lasts 3.6 seconds, which is no multiple of the 2 second tick.
			// The remainder has to carry over, or the many passes would lose ticks.
			Later(hour / passes);
			Mine::UpdateMiningState();
		}
		return std::tuple(mining().depth, mining().Oil, mining().Hp, Finds());
	};
	auto once = drill(1);
	// The comparison is exact, also for the depth, so small steps may not add up to rounding
	// errors.
	EXPECT_EQ(once, drill(1000));
	// At ten ticks a metre the 300 ticks dig 30 metres, from 20.25 to 50.25.
	EXPECT_NEAR(std::get<0>(once), 50.25, 1e-4); // 300 ticks
	EXPECT_EQ(std::get<1>(once), 0);
	EXPECT_EQ(std::get<2>(once), 300 - 30 * 3);
	EXPECT_EQ(std::get<3>(once), 30 * 2);
	EXPECT_FALSE(mining().IsWorking);
}

TEST_F(MiningTest, OnlyWholeTicksCount) {
	Mine::StartDrilling();
	Later(2);
	Mine::UpdateMiningState();
	EXPECT_EQ(mining().Oil, 300);
	Later(5);
	Mine::UpdateMiningState();
	// Seven seconds hold three whole ticks, so 3 oil are gone and one second is left over.
	EXPECT_EQ(mining().Oil, 297);
	double since = mining().MiningUpdateTime;
	Later(1.5);
	Mine::UpdateMiningState();
	// The stamp moves by whole ticks, from 6 to 8 seconds after the start, although 8.5 have
	// passed. Setting it to the present would swallow the half second.
	EXPECT_EQ(mining().MiningUpdateTime, since + 2);
}

TEST_F(MiningTest, FindsAreToldToBeInTheSuitsBag) {
	enum { Gains = 2067 };
	Do("open ArmorMiningPanel");
	// One tick digs 0.1 metres, so 20.95 becomes 21.05 and a single metre is completed. The whole
	// number has to be set along with the depth, as finds depend on the metre passed.
	mining().depthInt = 20, mining().depth = 20.95;
	Mine::StartDrilling();
	Later(2.5);
	game.Pass(0.1);
	EXPECT_EQ(Finds(), 2);
	EXPECT_THAT(Toast(), testing::HasSubstr(Word(Gains)));
	EXPECT_THAT(Toast(), testing::EndsWith("*2"));
}

TEST_F(MiningTest, WhatEndsTheWork) {
	enum { Short = 2090, Bottom = 2142, Broken = 2098 };
	struct {
		const char *how;
		double depth;
		int oil, hull;
		std::vector<int> finished;
		double endsAt;
		int oilLeft;
	} const cases[] = {
	    {"no oil", 20, 5, 300, {}, 20.5, 0},
	    {"no hull", 20.5, 300, 3, {}, 21, 295},
	    {"the closed layer", 59.5, 300, 300, {}, 60, 295},
	    {"the bottom", 79.8, 300, 300, {1}, 80, 200}, // a long absence burns oil for nothing
	};
	// Five oil dig half a metre. A hull of 3 breaks on completing metre 21, after 5 ticks. From
	// 59.5 the closed layer is also reached in 5 ticks. At the bottom digging ends after 2 ticks,
	// but all 100 ticks of the absence are charged.
	for (auto &[how, depth, oil, hull, finished, endsAt, oilLeft] : cases) {
		SCOPED_TRACE(how);
		mining() = {.depth = depth, .depthInt = int(depth), .Hp = hull, .MaxHp = 300, .Oil = oil, .MaxOil = 300};
		mining().FinishEventList = finished;
		ASSERT_EQ(Mine::StartDrilling(), "");
		Later(201);
		Mine::UpdateMiningState();
		EXPECT_FALSE(mining().IsWorking);
		EXPECT_NEAR(mining().depth, endsAt, 1e-4);
		EXPECT_EQ(mining().Oil, oilLeft);
		// Without a can in the backpack the tank cannot be refilled, so the empty one has to
		// refuse as well.
		BackpackModule::ResetPropNum(PropType::Material, Oil, 0);
		EXPECT_NE(Mine::StartDrilling(), "");
		EXPECT_FALSE(mining().IsWorking);
	}
}

TEST_F(MiningTest, ABrokenSuitIsMendedWhetherOrNotAnybodyWaits) {
	mining().Hp = 3;
	Mine::StartDrilling();
	Later(3600);
	Mine::UpdateMiningState();
	EXPECT_LT(mining().Hp, 1);
	double hours = GameCDManager::ArmorRepairTime();
	EXPECT_EQ(hours, 7);                                                  // the suit is quicker by one
	// The repair counts from the moment of the break, 20 seconds into the hour, and not from the
	// update that noticed it.
	EXPECT_NEAR(Mine::GetArmorRepairTime(), hours * 3600 - 3600 + 20, 3); // it broke after a metre
	Do("open ArmorMiningPanel");
	EXPECT_LT(mining().Hp, 1);
	Do("tap ArmorMiningPanel/Suit");
	EXPECT_TRUE(IsOpen("AdFunctionPanel"));
	LoadPanel::ClosePanel("AdFunctionPanel");
	Later(hours * 3600);
	game.Pass(0.1);
	EXPECT_EQ(mining().Hp, 300);
}

TEST_F(MiningTest, ASurveyKeepsTheOilThatWasPaidFor) {
	Give(PropType::Material, Oil, 3);
	mining().Oil = 10;
	Open<ScienceCityPanel>();
	// One can more than there is must be refused; the next call still finds all three.
	EXPECT_EQ(Mine::StartSurvey(4), Word(191));
	EXPECT_EQ(Mine::StartSurvey(3), "");
	EXPECT_EQ(Owned(PropType::Material, Oil), 0);
	// The three cans add 900 to the 10 that were in the tank, far beyond its size of 300.
	EXPECT_EQ(mining().Oil, 910);
	game.Pass(8);
	EXPECT_NEAR(mining().Oil, 902, 1); // a tick takes half as long
	EXPECT_EQ(mining().depth, 20);
	EXPECT_EQ(mining().Hp, 300);
	EXPECT_EQ(Finds(), 0);
	game.Pass(14); // one search for as long as a metre takes
	// Twenty-two seconds are 22 ticks of one second. That makes two searches of ten ticks with 2
	// finds each.
	EXPECT_EQ(Finds(), 4);
	Later(5000);
	game.Pass(0.1);
	EXPECT_FALSE(mining().IsWorking);
	EXPECT_EQ(mining().Oil, 0);
	EXPECT_EQ(Finds(), 6); // who stays away gets one more
}

TEST_F(MiningTest, ASurveyThatEndsEarlyGivesWholeCansBack) {
	Give(PropType::Material, Oil, 3);
	mining().Oil = 10;
	Open<ScienceCityPanel>();
	Mine::StartSurvey(3);
	game.Pass(3);
	Mine::Break(TimeFormat::GetNowSecondsTime());
	game.Pass(8);
	EXPECT_FALSE(mining().IsWorking);
	// About 907 oil are left when the suit breaks. The tank keeps 300, two whole cans go back to
	// the backpack, and the few units beyond that are lost.
	EXPECT_EQ(mining().Oil, 300);
	EXPECT_EQ(Owned(PropType::Material, Oil), 2);
}

TEST_F(MiningTest, TheGaugesShowWhatHappensElsewhere) {
	Open<ScienceCityPanel>(); // lets the suit work on beneath the pit
	game.Pass(0.1);
	Do("tap ScienceCityPanel/Mining");
	Do("tap ArmorMiningPanel/Start");
	// The tank lasts 600 seconds, so within the hour the suit gets from 20 to 50 metres and runs
	// dry.
	Later(3600);
	game.Pass(0.1);
	EXPECT_EQ(Read("ArmorMiningPanel/Oil/Text"), "0/300");
	EXPECT_THAT(Read("ArmorMiningPanel/Depth"), testing::HasSubstr("-50.00"));
	Mine::Break(TimeFormat::GetNowSecondsTime()); // as a door does that holds
	game.Pass(0.1);
	EXPECT_EQ(Read("ArmorMiningPanel/Hp/Text"), "0/300");
}

TEST_F(MiningTest, TheSuitAtWorkIsTheOneThatIsWorn) {
	Do("open ArmorMiningPanel");
	Do("tap ArmorMiningPanel/Start");
	// Reads the picture anew at each call, because it changes with the suit and its state.
	auto picture = [] { return ArmorMiningPanel::Me->node->Find<Image>("Suit")->sprite; };
	WearSuit(Deepwell);
	game.Pass(0.1);
	EXPECT_TRUE(mining().IsWorking);
	EXPECT_EQ(picture(), LoadSprite::GetArmorSuit("Armor_704502"));
	Mine::Break(TimeFormat::GetNowSecondsTime());
	game.Pass(0.1);
	EXPECT_EQ(picture(), LoadSprite::GetCommen("MiningArmorState_2"));
}

TEST_F(MiningTest, AClosedLayerTakesNoOil) {
	Give(PropType::Material, Oil, 2);
	// At 60 the second layer begins, which stays closed while event 1 is not finished. The refusal
	// must come before any can is used up.
	mining().depth = mining().depthInt = 60;
	EXPECT_NE(Mine::StartSurvey(2), "");
	Do("open ArmorMiningPanel");
	Do("tap ArmorMiningPanel/Look");
	EXPECT_FALSE(IsOpen("MiningLookSettingPanel"));
	Do("tap ArmorMiningPanel/Start");
	// The message names 50, the depth of the event that opens the layer.
	EXPECT_THAT(Toast(), testing::HasSubstr("50"));
	EXPECT_EQ(Owned(PropType::Material, Oil), 2);
	EXPECT_FALSE(mining().IsWorking);
}

TEST_F(MiningTest, EventsOpenBelowTheirDepthAndPayOnce) {
	enum { Amber = 10152 };
	mining().depth = 25;
	// Events 2 and 3 lie at exactly 25 and do not count yet. Event 6 at depth 0 is not listed
	// either.
	EXPECT_THAT(Mine::GetMiningEventList(), testing::ElementsAre(4, 5));
	Do("open MiningEventListPanel");
	mining().depth = 26; // the suit digs on meanwhile
	EXPECT_THAT(Mine::GetMiningEventList(), testing::ElementsAre(2, 3, 4, 5));
	Do("tap MiningEventListPanel/List/Viewport/Content/2");
	Do("tap MiningEventListPanel/Right/True");
	// The second tap must be answered with a message and pay nothing.
	Do("tap MiningEventListPanel/Right/True");
	EXPECT_EQ(Toast(), Word(2160));
	EXPECT_EQ(Owned(PropType::Material, Amber), 2);
	EXPECT_THAT(mining().FinishEventList, testing::ElementsAre(2));

	EXPECT_EQ(Mine::BreakThroughChance(3), 13); // half of what is needed
	int through = 0;
	// Each try starts with a full hull and an unfinished event, as a failure takes the one and a
	// success the other. Getting through pays 2 amber every time.
	for (int tries = 0; tries < 400; tries++) {
		mining().Hp = 300;
		bool isThrough = Mine::BreakThrough(3);
		EXPECT_EQ(mining().Hp, isThrough ? 300 : 0);
		EXPECT_EQ(Mine::IsFinished(3), isThrough);
		std::erase(mining().FinishEventList, 3);
		through += isThrough;
	}
	// 400 tries at 13 in 100 make 52. The spread is about 7, so a margin of 25 hardly ever fails
	// by chance.
	EXPECT_NEAR(through, 52, 25);
	EXPECT_EQ(Owned(PropType::Material, Amber), 2 + 2 * through);
}

TEST_F(MiningTest, OnlyWhatIsBeingGatheredTellsWhetherItIsDone) {
	enum { Amber = 10152, StillGathers = 2159, AllGathered = 2167 };
	mining().depth = 26;
	Do("open MiningEventListPanel");
	Do("tap MiningEventListPanel/List/Viewport/Content/4");
	Do("tap MiningEventListPanel/Right/True");
	EXPECT_TRUE(Mine::IsGathering(4));
	Do("tap MiningEventListPanel/List/Viewport/Content/5"); // takes no time by itself
	Do("tap MiningEventListPanel/Right/True");
	EXPECT_EQ(Toast(), Word(StillGathers));
	EXPECT_EQ(Owned(PropType::Material, Amber), 0);
	Later(90 * 60);
	// The tap on event 5 did not disturb the work on event 4, whose 90 minutes are now over.
	Do("tap MiningEventListPanel/List/Viewport/Content/4");
	Do("tap MiningEventListPanel/Right/True");
	Do("see \"" + Word(AllGathered) + "\"");
	EXPECT_EQ(Owned(PropType::Material, Amber), 2);
	EXPECT_FALSE(Mine::IsFinished(4)); // it can be had twice
	Mine::MiningEvent4Start(4);
	Later(90 * 60);
	// One tap on event 5 first brings in what event 4 has ready. That uses up its stock of 2 and
	// finishes it, and then event 5 starts.
	Do("tap MiningEventListPanel/List/Viewport/Content/5");
	Do("tap MiningEventListPanel/Right/True");
	EXPECT_EQ(Owned(PropType::Material, Amber), 4);
	EXPECT_TRUE(Mine::IsFinished(4) && Mine::IsGathering(5)) << "the next one takes no second tap";
}

TEST_F(MiningTest, ALostFightMakesOneWait) {
	mining().depth = 55;
	Do("open MiningEventListPanel");
	Mine::EventFail(1);
	EXPECT_NEAR(Mine::GetFailNowCDTime(1), 8 * 3600, 1);
	// The failure now lies five days ahead, and the wait may still be no more than its full 8
	// hours.
	mining().EventFailTimeDic["1"] += 5 * 86400; // the date was set back since
	EXPECT_NEAR(Mine::GetFailNowCDTime(1), 8 * 3600, 1);
	Do("tap MiningEventListPanel/List/Viewport/Content/1");
	Do("tap MiningEventListPanel/Right/True");
	EXPECT_TRUE(IsOpen("AdFunctionPanel"));
	LoadPanel::ClosePanel("AdFunctionPanel");
	Later(8 * 3600);
	// The event is still selected, so the tap now leads on to the fight instead of the offer to
	// shorten the wait.
	Do("tap MiningEventListPanel/Right/True");
	EXPECT_TRUE(IsOpen("SkillSetPanel"));
}

TEST_F(MiningTest, WhatASuitHasShortenedIsNotLongerInAnother) {
	constexpr int Gathering = 4, LostFight = 1;
	WearSuit(Deepwell);
	Mine::EventFail(LostFight);
	Mine::Break(TimeFormat::GetNowSecondsTime());
	// Both waits run side by side, so the longer one plus a second covers them. They are measured
	// with the suit that shortens them.
	Later(std::max(Mine::GetFailNowCDTime(LostFight), Mine::GetArmorRepairTime()) + 1);
	Mine::MiningEvent4Start(Gathering);
	Later(Mine::GetEvent4NeedTime(Gathering) + 1);
	// In the plain suit the same waits would take longer. What was already over must stay over,
	// and the mended hull must stay whole.
	WearSuit();
	EXPECT_LE(Mine::GetEvent4NeedTime(Gathering), 0);
	EXPECT_LE(Mine::GetFailNowCDTime(LostFight), 0);
	EXPECT_GT(mining().Hp, 0);
}

TEST_F(MiningTest, OneEventHasAScreenOfItsOwn) {
	enum { Amber = 10152 };
	mining().depth = 55;
	auto open = [&](int event) {
		Do("open MiningEventPanel");
		MiningEventPanel::Me->Init(event);
	};
	open(2);
	Do("tap MiningEventPanel/Reward/True");
	EXPECT_EQ(Owned(PropType::Material, Amber), 2);
	EXPECT_FALSE(IsOpen("MiningEventPanel"));
	// Against 100000 instead of 120 the suit has no chance, so the failure does not hang on luck.
	Change(CSV::tar_pits_event::ms_table, R"([{"id": 3, "event_judge_num": 100000}])");
	open(3);
	Do("tap MiningEventPanel/Test/True");
	EXPECT_EQ(mining().Hp, 0);
	EXPECT_GT(Mine::GetFailNowCDTime(3), 0);
	// The hull is at 0 by now, and the fight opens all the same.
	open(1);
	Do("tap MiningEventPanel/Fight/True");
	EXPECT_TRUE(IsOpen("FightEventPanel"));
}

TEST_F(MiningTest, TheBagIsEmptiedOnce) {
	int coal = Owned(PropType::Material, 10020);
	Mine::StartDrilling();
	Later(101);
	Mine::UpdateMiningState();
	// 101 seconds are 50 whole ticks, or 5 metres with 2 finds each.
	EXPECT_EQ(Finds(), 10);
	Do("later 1s");
	game.Restart();
	Do("resume");
	Do("open ArmorMiningBagPanel");
	Do("tap ArmorMiningBagPanel/True");
	// The bag is emptied a second time after the restart, and the backpack may still gain only 10.
	Do("open ArmorMiningBagPanel");
	Do("tap ArmorMiningBagPanel/True");
	EXPECT_EQ(Owned(PropType::Material, 10020), coal + 10);
}

TEST_F(MiningTest, ATutorialThatWasBrokenOffGoesOnInThePit) {
	auto &progress = *PlayerData::Me->explorationSchedule;
	// With this mark taken away, opening the pit begins the tutorial at step 500.
	progress.IsFinishMiningGuide = false;
	Do("open ArmorMiningPanel");
	EXPECT_EQ(progress.GuideID, 500);
	progress.GuideID = 506; // the bag will be closed
	Do("later 1s");
	game.Restart();
	Do("resume");
	game.Pass(1);
	EXPECT_TRUE(IsOpen("ScienceCityPanel") && IsOpen("ArmorMiningPanel") && IsOpen("GuidePanel"));
	// The progress is fetched anew, because the reference above dates from before the restart.
	// Step 506 needs the open bag, so the tutorial falls back to 505.
	EXPECT_EQ(PlayerData::Me->explorationSchedule->GuideID, 505);
	Do("tap GuidePanel/Pass");
	game.Pass(0.1);
	EXPECT_TRUE(PlayerData::Me->explorationSchedule->IsFinishMiningGuide);
	Do("tap ArmorMiningPanel/Ret");
	EXPECT_FALSE(IsOpen("ArmorMiningPanel"));
}
