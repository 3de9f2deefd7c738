/*
 * Plays the island through its map and panels, with touches, taps and typed numbers, and checks
 * what is shown together with what is recorded. A test first sets the record, then calls Enter,
 * and lets game time pass before it looks, because the map follows the record while it runs.
 * Elements and herds are found on the map by node names made of their ids. GrapesForDiamonds
 * builds on the same fixture and adds a login to the service and a sown plot.
 */
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/MainApp.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/VolcanicIslandMapPanel.h"
#include "game/modes/volcanic_island/VolcanicIsland_MapWidgetPanel.h"
#include "game/modes/volcanic_island/VolcanicIsland_ViticulturePanel.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_ExchangeShopPanel.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_SpectrumPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/Monster.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/ScenePassModule.h"
#include "tests/game/net/Online.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using Island = VolcanicIsland::VolcanicIsland;
using namespace WorldRecords;

namespace {

class IslandScreens : public PlayingTest {
protected:
	void SetUp() override {
		game.Begin("settled");
		Island::Instance->firstIntoMapPlot = true;
	}
	// This is not part of SetUp, so that a test can choose the scene before the map is built from
	// it.
	void Enter() {
		MapJumpModule::MapJump(MapIds::Volcano, true);
		game.Pass(0.3);
	}
	static NodeRef Map() { return VolcanicIslandMapPanel::Me->node->At("Image"); }
	static bool Stands(int element) { return bool(Map()->Child("WidgetList/" + AsText(element))); }
	// A herd's node is named by its event and its race: "20037_15100" is event 20037 with race
	// 15100.
	static bool HasMarker(const std::string &herd) { return bool(Map()->Child("MonsterList/" + herd)); }
	static void Give(int type, int id, int count) { DropModule::AddDropProp(type, id, count, DropPropWay::其他); }
	static int Owned(int type, int id) { return BackpackModule::GetPropNum(type, id); }
};

TEST_F(IslandScreens, TheMapIsWhereItWasAndGrowsWithThePlayer) {
	Island &record = *Island::Instance;
	Enter();
	EXPECT_TRUE(Stands(500003));
	EXPECT_FALSE(Stands(500000));
	// An element has its state before it has a place on the map: 500000 is known here but does not
	// stand there yet.
	EXPECT_TRUE(MapInfoModule::FindMapWidgetNature(500000));
	EXPECT_TRUE(HasMarker("20027_15091")) << "made in the same frame as its herd";
	Monster::KillMonster(15091, 0);
	int left = Monster::GetRaceNum(15091);
	// The map is moved and one of the herd killed before leaving. Coming back must restore the
	// position and must not fill up the herd.
	Map()->SetLocalPos({-300, 120});
	game.Pass(0.1);
	MapJumpModule::MapJump(MapIds::WorldMap, true);
	game.Pass(0.1);
	record.currentSceneID = 2007;
	Enter();
	EXPECT_EQ(Vec2(Map()->LocalPos()), Vec2(-300, 120));
	EXPECT_EQ(Monster::GetRaceNum(15091), left);
	EXPECT_TRUE(Stands(500000) && Stands(500010));
	EXPECT_FALSE(Stands(500006));
	EXPECT_FALSE(HasMarker("20037_15100"));
	record.Passed(2007);
	OpenMap::Refresh();
	// The second refresh meets the widgets that the first has already made.
	OpenMap::Refresh();
	EXPECT_TRUE(Stands(500006));
	EXPECT_EQ(Map()->At("WidgetList")->Find<Image>("500010/Image")->hitAlpha, 0);
}

TEST_F(IslandScreens, ThePlotShowsWhatGrowsThere) {
	Island::Instance->currentSceneID = 2004;
	Enter();
	auto look = [this] {
		// The map needs a moment to change the picture after the plot has changed, so each look
		// waits first.
		game.Pass(0.05);
		return std::string(Map()->At("WidgetList")->Find<Image>("500009/Image")->sprite->OwnName());
	};
	auto &plot = Island::Instance->viticulture;
	std::string bare = look();
	plot.Plant();
	std::string growing = look();
	// The planting time is in seconds of the clock; 1000 lies far more than an hour back, so the
	// grapes are ripe at once.
	plot.plantUnitList[0].plantTime = "1000";
	std::string ripe = look();
	EXPECT_TRUE(bare != growing && growing != ripe && ripe != bare) << bare << " " << growing << " " << ripe;
	plot.Harvest(false);
	EXPECT_EQ(look(), bare);
}

TEST_F(IslandScreens, AMarkerComesAndGoesWithItsHerd) {
	Island::Instance->currentSceneID = 2007;
	Enter();
	Happened();
	// Using 500010 brings the nesting herd, and the test cannot go on without its marker. The kill
	// and the passed event then replace it by the marker of the roosting herd, without the map
	// being entered again.
	MapInfoModule::GetMapWidgetNature(500010)->SetIsUse(true);
	game.Pass(0.1);
	ASSERT_TRUE(HasMarker("20037_15100"));
	Monster::KillMonster(15100, 0);
	ScenePassModule::EventPass(20037);
	game.Pass(0.1);
	EXPECT_FALSE(HasMarker("20037_15100"));
	EXPECT_TRUE(HasMarker("20036_15099"));
}

TEST_F(IslandScreens, AMarkerGoesWhenItsConditionEnds) {
	constexpr int Guard = 20046;
	Island::Instance->currentSceneID = 2003;
	Enter();
	// The third round is the point: the marker must vanish again while the map stays open. Erasing
	// first in each round keeps the guard's event from being listed twice.
	for (bool isBeaten : {false, true, false}) {
		std::erase(Progress().PassEventID, Guard);
		if (isBeaten) Progress().PassEventID.push_back(Guard);
		game.Pass(0.1);
		EXPECT_EQ(HasMarker("20041_15108"), isBeaten);
	}
}

TEST_F(IslandScreens, TheStripKeepsRewardsOfAPassedSceneInSight) {
	Enter();
	// Each event has to be passed twice before scene 2000 counts as passed.
	for (int event : {20027, 20027, 20028, 20028}) ScenePassModule::EventPass(event);
	EXPECT_TRUE(IsPassed(2000));
	EXPECT_EQ(Island::Instance->currentSceneID, 2001);
	Do("until ScenePassHintPanel 10 tapping HintPlotPanel/BG");
	Do("wait 1");
	Do("tap ScenePassHintPanel/Button");
	Do("wait 1");
	// Another story may follow the hint; it is listened to only if it is there.
	if (IsOpen("HintPlotPanel")) Do("listen");
	// Both rewards belong to the scene already passed, and each is fetched by way of the strip.
	// Only after them is the strip expected to name 玄武岩蜥.
	for (const char *task : {"713001", "713002"}) {
		Do("tap VolcanicIslandMapPanel/TaskData/Image");
		Do(Format("tap [SceneTaskPanel/Task/Scroll View/Viewport/Content/{0}]", task));
		Do("tap SceneTaskPanel/Ret");
	}
	Do("see VolcanicIslandMapPanel/TaskData/Text 玄武岩蜥");
}

TEST_F(IslandScreens, WhoLeftBeforeHeWasToldThatAPlaceIsDoneHearsItOnce) {
	// The scene is entered as passed directly in the progress, before the map is open, so nobody
	// has been told of it yet.
	Progress().PassSceneID.push_back(2000);
	MapInfoModule::InitSceneTask(2000);
	for (int event : {20027, 20027, 20028, 20028}) ScenePassModule::EventPass(event);
	Enter();
	std::vector<int> told;
	// Hints of other scenes may come as well, so up to three are tapped away. The list is copied
	// while a hint is open; if none opens it stays empty and the check below fails.
	for (int i = 0; i < 3; i++) {
		game.Pass(2);
		if (!IsOpen("ScenePassHintPanel")) break;
		told = Progress().ShowPassUIIDs;
		Do("tap ScenePassHintPanel/Button");
	}
	EXPECT_THAT(told, testing::Contains(2000));
	MapJumpModule::MapJump(MapIds::WorldMap, true);
	game.Pass(0.1);
	Enter();
	game.Pass(3);
	EXPECT_FALSE(IsOpen("ScenePassHintPanel"));
}

TEST_F(IslandScreens, TheGuardSpeaksBeforeTheFirstBlow) {
	Island::Instance->currentSceneID = 2003;
	Enter();
	Do("touch 20046");
	Do("listen");
	Do("see SkillSetPanel");
	EXPECT_TRUE(Island::Instance->worldMapLanNiPlot);
	LoadPanel::ClosePanel("SkillSetPanel");
	// No story is listened to this time: the second touch must lead straight to the choice of
	// skills.
	Do("touch 20046");
	Do("see SkillSetPanel");
}

TEST_F(IslandScreens, AKillDuringTheFirstStoryLosesNoGift) {
	Enter();
	Do("touch 500003");
	Do("until HintPlotPanel");
	// The mark must not be set while the story still runs. Whoever quits here finds the gift
	// untaken next time, since mark and reward come at the story's end.
	EXPECT_FALSE(MapInfoModule::GetMapWidgetNature(500003)->IsUse());
	LoadPanel::ClosePanel("VolcanicIsland_MapWidgetPanel"); // the story's end works without its screen
	Do("listen");
	Do("see ShowRewardPanel");
	EXPECT_TRUE(MapInfoModule::GetMapWidgetNature(500003)->IsUse());
}

TEST_F(IslandScreens, AKillWhileTheCrusherWorksLeavesTheOre) {
	constexpr int Ochre = 713003, Riddle = 106, RedPowder = 40;
	auto crush = [this] {
		Do("touch 500013");
		Do("tap MapWidgetDescPanel/Button");
		Do("tap VolcanicIsland_OreCrusher/Slot");
		Do("tap VolcanicIsland_OreCrusher/Chooser/True");
		Do("tap VolcanicIsland_OreCrusher/Synthesis");
		Do("tap VolcanicIsland_OreCrusher/Batch/True");
	};
	Island::Instance->currentSceneID = 2003;
	Enter();
	Give(1, Ochre, 1);
	crush();
	// Saved while the crusher is at work, then restarted half a second later: the ore must still
	// be in the bag and no powder made.
	MainApp::Me->SaveFile(true);
	game.Pass(0.5);
	game.Restart();
	Do("resume");
	EXPECT_EQ(Owned(1, Ochre), 1);
	EXPECT_EQ(Owned(Riddle, RedPowder), 0);
	crush();
	// For five seconds, 300 frames of 1/60, ore and powder must add up to one: 1 + 0 before the
	// change and 0 + 1 after it. A frame with 0 or 2 would be one in which a save loses or doubles
	// something.
	for (int frame = 0; frame < 300; frame++) {
		game.Pass(1 / 60.0f);
		ASSERT_EQ(Owned(1, Ochre) + Owned(Riddle, RedPowder), 1);
	}
	EXPECT_EQ(Owned(Riddle, RedPowder), 1);
}

TEST_F(IslandScreens, TheSpectrumOpensInItsMiddle) {
	Enter();
	auto view = Open<VolcanicIsland::VolcanicIsland_SpectrumPanel>()->node->Find<Scroll>("Scroll View");
	game.Pass(0.1);
	EXPECT_EQ(view->Position(), Vec2(0.5f, 0.5f)) << "as its sliders say";
}

TEST_F(IslandScreens, TheTraderCountsForGood) {
	constexpr int Obsidian = 713007, Glue = 10027, Clogs = 713006, Medicine = 101, Salve = 1;
	Island::Instance->currentSceneID = 2002;
	Enter();
	Give(1, Obsidian, 102);
	std::vector<std::string> reported;
	TalkingDataMoudle::Events->Add([&](auto &event) {
		if (event.name == "火山岛") reported.push_back(event.parameters.Write());
	});
	Do("touch 500024");
	Do("tap MapWidgetDescPanel/Button");
	Do("see VolcanicIsland_ExchangeShopPanel/Detail/Name 石屐");
	for (int pairs : {1, 2}) { // who has sold or lost his still has to cross the ditch
		Do("tap VolcanicIsland_ExchangeShopPanel/Detail/Exchange");
		EXPECT_EQ(Owned(1, Clogs), pairs);
	}
	EXPECT_THAT(reported, testing::Each(testing::HasSubstr("_商店兑换\":\"石屐")));
	// The count is needed beside the check above, which an empty list would pass too.
	EXPECT_EQ(reported.size(), 2u);
	int salves = Owned(Medicine, Salve);
	Do("tap [VolcanicIsland_ExchangeShopPanel/List/Viewport/Content/713006]");
	Do("type VolcanicIsland_ExchangeShopPanel/Detail/Count/InputField 10");
	// The second tap must bring nothing more, as the ten salves were all there was.
	for (int taps = 0; taps < 2; taps++) Do("tap VolcanicIsland_ExchangeShopPanel/Detail/Exchange");
	EXPECT_EQ(Owned(Medicine, Salve), salves + 10);
	Do("tap [VolcanicIsland_ExchangeShopPanel/List/Viewport/Content/713003]");
	Do("type VolcanicIsland_ExchangeShopPanel/Detail/Count/InputField 60");
	Do("tap VolcanicIsland_ExchangeShopPanel/Detail/Exchange");
	// Each exchange gives two pieces of glue, so 60 of them make 120.
	EXPECT_EQ(Owned(1, Glue), 120);
	Do("type VolcanicIsland_ExchangeShopPanel/Detail/Count/InputField 100000000");
	for (int taps = 0; taps < 2; taps++) { // the count becomes what he can pay
		Do("tap VolcanicIsland_ExchangeShopPanel/Detail/Exchange");
		// The huge count shrinks to the two exchanges he can still pay, 120 + 2 * 2 = 124, and the
		// second tap finds nothing left to pay with.
		EXPECT_EQ(Owned(1, Glue), 124);
	}
	EXPECT_TRUE(Island::Instance->activeEnergyBall);
	// What is sold out in the first shop is listed no more, also next month.
	Do("later 40d");
	// Going to the other shop and back builds the list anew. The entry 713001 must be in it, which
	// shows that 713006 is not missing merely because the list is empty.
	Do("tap VolcanicIsland_ExchangeShopPanel/TopButton/Normal");
	Do("tap VolcanicIsland_ExchangeShopPanel/TopButton/NewMap");
	Do("see [VolcanicIsland_ExchangeShopPanel/List/Viewport/Content/713001]");
	Do("gone [VolcanicIsland_ExchangeShopPanel/List/Viewport/Content/713006]");
}

/// The vineyard with diamonds of the service.
class GrapesForDiamonds : public IslandScreens {
protected:
	static VolcanicIsland::Viticulture &Plot() { return Island::Instance->viticulture; }
	void SetUp() override {
		IslandScreens::SetUp();
		Online::LogIn(game, 100);
		Island::Instance->currentSceneID = 2004;
		Enter();
		Plot().isFinishGuide = true;
		// Sown before the panel opens, so that the panel starts with growing grapes and its offer
		// to hurry them.
		Plot().Plant();
		Open<VolcanicIsland::VolcanicIsland_ViticulturePanel>();
		game.Pass(0.1);
	}
	static void Ripen() { Plot().plantUnitList[0].plantTime = "1000"; }
	static constexpr int Grapes = 713001;
};

TEST_F(GrapesForDiamonds, BuyAHarvestAtOnce) {
	Do("tap VolcanicIsland_ViticulturePanel/Content/2/Button2");
	Do("tap SmallHintPanel/True");
	Do("until ShowRewardPanel");
	EXPECT_EQ(Owned(100, Grapes), 12);
	// Hurrying costs 20 of the 100 diamonds from the login, and yields the same twelve grapes as
	// waiting.
	EXPECT_EQ(Online::Diamonds(), 80);
}

TEST_F(GrapesForDiamonds, ARipeHarvestCostsNothing) {
	Do("tap VolcanicIsland_ViticulturePanel/Content/2/Button2");
	// The grapes ripen while the question is still open. Saying yes then must harvest without
	// paying, so all 100 diamonds remain.
	Ripen();
	game.Pass(0.1);
	Do("gone ShowRewardPanel"); // or the question would outlast what it asks about
	Do("tap SmallHintPanel/True");
	game.Pass(1);
	Do("see ShowRewardPanel");
	EXPECT_EQ(Owned(100, Grapes), 12);
	EXPECT_EQ(Online::Diamonds(), 100);
}

TEST_F(GrapesForDiamonds, WhoPaysGetsAHarvestThoughItRipenedMeanwhile) {
	Do("tap VolcanicIsland_ViticulturePanel/Content/2/Button2");
	Do("tap SmallHintPanel/True");
	// Here they ripen after the yes. The plot may already be harvested by then and have no unit to
	// change, hence the question whether it is sown.
	if (Plot().IsSown()) Ripen();
	game.Pass(2);
	// One harvest for one payment: neither 24 grapes nor none for the 20 diamonds.
	EXPECT_EQ(Owned(100, Grapes), 12);
	EXPECT_EQ(Online::Diamonds(), 80);
}

} // namespace
