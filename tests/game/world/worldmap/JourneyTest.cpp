/*
 * Sends the hero across the world map and checks what the walk costs, which events he meets and
 * what stops or ends it. The tests set a destination with Hero::SetMoveDestination, then either
 * step Journey::Walk themselves and read event and arrival from its result, or let game.Pass run
 * the game so that panels and sound take part. Hero, clock and whereabouts are shared records, so
 * a test with several rounds first puts back what the round before used up.
 */
#include "game/world/worldmap/travel/Journey.h"
#include "engine/scene/Hold.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Hero.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/LinkJump.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/worldmap/travel/MoveEventModule.h"
#include "tables/box_drop.h"
#include "tables/game_para.h"
#include "tables/instance_event_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/world/scenes/OnTheMaps.h"

#include <gtest/gtest.h>

using namespace WorldRecords;

namespace {

/// The hero stands at the beach on the world map.
class JourneyTest : public OnTheMaps {
protected:
	static constexpr int Lighthouse = 1005, Volcano = 2000;
	void SetUp() override {
		OnTheMaps::SetUp();
		Enter(MapIds::WorldMap);
	}
	/// An event that befalls everybody, on a day on which that can happen.
	static OnlyRows Always(int type) {
		// Five days on leaves behind the early days on which he is spared: further down he meets
		// nothing on day 1 and, when hurt, nothing on day 3 either.
		World().TheWorldTimeLong += 5 * 86400;
		return {CSV::instance_event_def::ms_table,
		        R"([{"id": 1, "instance_id": 1, "event_happen_type": 1, "event_target": 50101,
			"rand_season": [10000, 10000, 10000, 10000], "rand_weather": [10000, 10000, 10000, 10000, 10000, 10000],
			"rand_time": [10000, 10000], "begin_ui_disp": ["Oh."], "end_ui_disp": ["Ow."], "event_type": )" +
		            AsText(type) + "}]"};
	}
	/// Gives how many events he met.
	static int WalkUntil(float share, float frame) {
		// The share is checked before a step, so the last step ends somewhat past the limit: asked
		// for 0.55, he stands near 0.62. With a limit of 1 he walks until the arrival clears
		// IsMoving.
		int events = 0;
		while (Whereabouts().IsMoving && Journey::Share() <= share) events += Journey::Walk(frame, true).eventID != 0;
		return events;
	}
};

TEST_F(JourneyTest, IsChargedOnceAndTakesEachChanceOnceAtAnyFrameRate) {
	OnlyRows events = Always(7);
	for (float frame : {0.0005f, 1 / 60.0f, 0.7f}) {
		SCOPED_TRACE(frame);
		// Each round starts again at 1001 with 300 of both, so 285 means that the whole trip took
		// 15 once, whether it was cut into tiny frames or into steps of 0.7 seconds.
		Hero::IntoMap(1001);
		TheHero().Food = TheHero().Vigor = 300;
		Hero::SetMoveDestination(MapIds::Home);
		EXPECT_EQ(WalkUntil(1, frame), 3);
		// WalkUntil has already consumed the arrival; a further frame must not report it a second
		// time.
		EXPECT_FALSE(Journey::Walk(frame, true).hasArrived);
		EXPECT_EQ(TheHero().Food, 285);
		EXPECT_EQ(TheHero().Vigor, 285);
		EXPECT_EQ(Journey::Position(), GetSceneInfo::GetPosition(MapIds::Home));
	}
}

TEST_F(JourneyTest, NobodyWaitsBesideARoadAtSea) {
	OnlyRows events = Always(7);
	Hero::IntoMap(MapIds::Home);
	Hero::SetMoveDestination(Volcano);
	EXPECT_EQ(WalkUntil(1, 0.1f), 2); // the last quarter is water
}

TEST_F(JourneyTest, GoesOnFromASaveWithTheChancesThatAreLeft) {
	OnlyRows events = Always(7);
	Hero::SetMoveDestination(Lighthouse);
	EXPECT_EQ(WalkUntil(0.55f, 0.1f), 2);
	SaveAndRestart();
	EXPECT_NEAR(Journey::Share(), 0.62f, 0.1f);
	// Food goes back to 300 after the restart, so the 34 missing at the end were taken between the
	// restart and the arrival. Two events before the save and one after it make three, as on an
	// unbroken walk.
	TheHero().Food = 300;
	EXPECT_EQ(WalkUntil(1, 0.1f), 1);
	EXPECT_EQ(TheHero().Food, 300 - 34);
}

TEST_F(JourneyTest, AFrameWithoutTimeDoesNothingAndAWayWithoutLengthIsOverAtOnce) {
	Hero::SetMoveDestination(Lighthouse);
	// While the clock is held, game.Pass brings a frame in which no time goes by. He must stay on
	// his way with a share of exactly 0.
	Clock::Hold pause;
	pause.Begin();
	game.Pass(0.1);
	pause.End();
	EXPECT_TRUE(Whereabouts().IsMoving);
	EXPECT_EQ(Journey::Share(), 0);
	{
		// With this value at 0 the way takes no time, so the first frame ends it. The braces
		// confine the change: the next trip must be over at once without it.
		ChangedRows standsStill(CSV::game_para::ms_table, R"([{"id": 9, "para": 0}])");
		EXPECT_TRUE(Journey::Walk(0.01f, true).hasArrived);
	}
	Hero::IntoMap(10002);
	Hero::SetMoveDestination(10003);
	EXPECT_TRUE(Journey::Walk(0.01f, true).hasArrived);
	Hero::SetMoveDestination(4711);
	// The || calls Walk first, so IsMoving is read after that frame. 4711 leads nowhere: he
	// neither arrives nor stays on his way.
	EXPECT_FALSE(Journey::Walk(0.01f, true).hasArrived || Whereabouts().IsMoving);
}

TEST_F(JourneyTest, APositionThatIsNoNumberOrOffTheWayIsMended) {
	for (const char *x : {"", "north", "NaN", "1e38", "-60"}) {
		Enter(1001);
		Hero::SetMoveDestination(Lighthouse);
		Whereabouts().Position_x = x;
		Enter(MapIds::WorldMap);
		// A NaN that got through to the icon would fail here too, since no comparison with NaN is
		// true.
		EXPECT_LT(Distance(Vec2(At("PlayerHandPanel/Icon")->LocalPos()), GetSceneInfo::GetPosition(1001)), 60) << x;
	}
}

TEST_F(JourneyTest, TheYoungTheHurtAndTheGuidedAreSpared) {
	OnlyRows events = Always(MoveEventModule::Mishap);
	// Sets the clock outright, which undoes the five days from Always. The calls below lie on both
	// sides of the limits: with 800 Hp he is spared on day 1 but not on day 2, with 100 Hp still
	// on day 3 but not on day 4.
	auto meets = [](int day, double hp) {
		World().TheWorldTimeLong = day * 86400;
		TheHero().Hp = hp;
		Hero::IntoMap(1001);
		Hero::SetMoveDestination(Lighthouse);
		return WalkUntil(1, 0.1f);
	};
	EXPECT_EQ(meets(1, 800), 0);
	EXPECT_EQ(meets(3, 100), 0);
	EXPECT_EQ(meets(2, 800), 3);
	EXPECT_EQ(meets(4, 100), 3);
	FileSaveData::Me->GProperty.functionAccess.Chick = true;
	EXPECT_EQ(meets(4, 100), 0);
	OnlyRows tooShort(
	    CSV::instance_event_def::ms_table,
	    R"([{"id": 1, "instance_id": 1, "event_happen_type": 1, "rand_season": [10000, 10000, 10000, 10000]}])");
	EXPECT_EQ(meets(4, 100), 0);
}

TEST_F(JourneyTest, AnEventStopsTheWalkUntilItsPopUpIsClosed) {
	OnlyRows events = Always(MoveEventModule::Mishap);
	Hero::SetMoveDestination(Lighthouse);
	// At most 600 frames, ten seconds of game time, so a pop-up that never comes fails the test
	// instead of hanging it. The extra second after it shows that the walk stands still at a
	// quarter of the way.
	for (int frame = 0; frame < 600 && !IsOpen("MoveEventPanel_Fall"); frame++) game.Pass(1 / 60.0);
	game.Pass(1);
	EXPECT_NEAR(Journey::Share(), 0.25f, 0.01f);
	EXPECT_FALSE(IsOpen("ScreenPanel"));
	// Makes closing the first pop-up bring up a second one. The walk must stay at 0.25 through
	// both and go on after the last.
	OnlyRows finds(CSV::box_drop::ms_table, R"([{"id": 6, "rand_pos": 10000}])");
	Do("tap MoveEventPanel_Fall/True");
	game.Pass(0.5);
	EXPECT_NEAR(Journey::Share(), 0.25f, 0.01f);
	Do("tap BoxDropPanel/TrueBtn");
	EXPECT_GT(Journey::Share(), 0.27f);
	EXPECT_TRUE(IsOpen("ScreenPanel"));
}

TEST_F(JourneyTest, StepsAreHeardOnlyWhileHeWalks) {
	AudioPanel::Me->SetGSystem();
	auto steps = AudioPanel::Me->node->Find<Sound>("Move");
	Hero::SetMoveDestination(Lighthouse);
	for (bool stands : {false, true, false}) {
		stands ? LoadPanel::AddPanel("PausePanel") : LoadPanel::ClosePanel("PausePanel");
		game.Pass(0.3);
		EXPECT_EQ(steps->Playing(), !stands);
	}
	Whereabouts().DestinationID = Volcano;
	Whereabouts().Position_x = Whereabouts().Position_y = "180"; // off its beach
	game.Pass(0.1);
	EXPECT_TRUE(Whereabouts().IsMoving);
	EXPECT_FALSE(steps->Playing());
}

TEST_F(JourneyTest, TheFadeJumpsOnceWhileItIsBlack) {
	PlayerData::Me->StayTime = 50;
	Do("tap WorldMapPanel/Fog/1");
	Do("tap ChapterSceneListPanel/SceneList/Viewport/Content/1001/Image");
	// Looked at right after the tap, while the cover is fully black: the scene has already
	// replaced the map beneath it. The entry count of 1 further down shows that the rest of the
	// fade does not jump again.
	EXPECT_EQ(At("SceneOverloadPanel")->Get<Image>()->color, (Color{0, 0, 0, 1}));
	EXPECT_TRUE(IsOpen("SceneMapPanel") && !IsOpen("WorldMapPanel") && !IsSeen("PlayerHandPanel/Icon"));
	game.Pass(1.5);
	EXPECT_FALSE(IsOpen("SceneOverloadPanel"));
	EXPECT_EQ(Progress().IntoSceneNumDic["1001"], 1);
	EXPECT_LT(PlayerData::Me->StayTime, 5);

	EXPECT_EQ(Progress().GoToWorldMapTimes, 0);
	Enter(MapIds::Home);
	Enter(MapIds::WorldMap);
	EXPECT_EQ(Progress().GoToWorldMapTimes, 1);
}

TEST_F(JourneyTest, EachPlaceOpensItsScreenOnArrival) {
	const std::pair<int, const char *> places[] = {{-1, "TrackerPanel"},          {-3, "EnergyLockPanel"},
	                                               {-4, "DigitalConsolePanel"},   {-5, "BridgePanel"},
	                                               {-9, "TurtlesPanel"},          {-10, "AltarsPanel"},
	                                               {-11, "ResourceMonsterPanel"}, {-12, "ResourceMapPanel"},
	                                               {-14, "PurifierPanel"},        {-18, "SpectrumStoneInfoPanel"},
	                                               {-19, "SudokuPanel"},          {-20, "CodeDoorPanel"},
	                                               {-21, "OpenDoorPanel"},        {-23, "Chapter2IslandPanel"},
	                                               {-28, "EnergyStonePanel"},     {-29, "ProcessingPanel"},
	                                               {-1011, "BossInfoPanel"},      {-1013, "Chapter2BossInfoPanel"}};
	// A value of 0 lets him arrive in the first frame, so 0.05 seconds are enough for each place.
	ChangedRows atOnce(CSV::game_para::ms_table, R"([{"id": 9, "para": 0}])");
	for (auto [place, panel] : places) {
		TheHero().Food = TheHero().Vigor = 300;
		Hero::SetMoveDestination(place);
		game.Pass(0.05);
		EXPECT_TRUE(IsOpen(panel)) << place;
		Tidy();
	}
}

TEST_F(JourneyTest, LinksLeadToTheirScreens) {
	const std::pair<int, const char *> links[] = {
	    {2, "DayAndWeekTaskPanel"}, {31, "PlayerInfoPanel"}, {10304, "BuddyCabinListPanel"}, {10302, "AwakenPanel"}};
	for (auto [link, panel] : links) {
		EXPECT_TRUE(LinkJump::InitJump(link, 0, 0) && IsOpen(panel)) << link;
		Tidy();
	}
	EXPECT_FALSE(LinkJump::InitJump(17, 0, 0) || LinkJump::InitJump(1000, 0, 0));
	EXPECT_EQ(Toast(), Word(2442));
}

} // namespace
