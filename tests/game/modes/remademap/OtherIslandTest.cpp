/*
 * Sends the hero to a second map with its own hero state, bag, companions and clock, and checks
 * what crosses between the two worlds. GoThere makes the jump and the Export button brings him
 * back; the same accessors then give the data of whichever world he is in, so values are read
 * before and after each crossing. What he gains there must reach the normal world once, and time
 * away from the game still counts for the normal world. The later tests build small maps by hand
 * and drive their views, dragging and building directly.
 */
#include "game/app/MainApp.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/remademap/MapMaster.h"
#include "game/modes/remademap/RemakeMapPanel.h"
#include "game/modes/remademap/views/MapAnimator.h"
#include "game/modes/remademap/views/MapAreaDragControls.h"
#include "game/modes/remademap/views/MapUnitManager.h"
#include "game/modes/remademap/views/PlaceBuild.h"
#include "game/modes/remademap/views/RemakeMapManager.h"
#include "game/save/Saved.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "game/units/RaceInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/entry/EntryNotices.h"
#include "tables/monster_grow.h"
#include "tests/game/ui/Playing.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace RemakeMap;

namespace {

class OtherIsland : public PlayingTest {
protected:
	void SetUp() override { game.Begin("settled"); }
	// Four seconds let the change of worlds finish. A failed assertion here leaves just this
	// helper, so the test calling it goes on.
	void GoThere() {
		MapMaster::JumpMap(MapType::主线重做, 1);
		game.Pass(4);
		ASSERT_TRUE(RemakeMapPanel::Me);
	}
	static MapType Place() { return MapManager::GetMapType(); }
	// The clock of the world the hero is in at the moment of the call. Tests call it anew after
	// each crossing to get the right one.
	static int64_t &WorldTime() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }
};

TEST_F(OtherIsland, ItsHeroHasTheSameRoleAndArrivesFull) {
	// A copy, because the hero is compared with it after the other world has come and gone.
	const HeroInfo normal = *PlayerData::GetHero();
	int64_t before = WorldTime();
	GoThere();
	HeroInfo &hero = *PlayerData::GetHero();
	EXPECT_EQ(hero.ID, normal.ID);
	EXPECT_EQ(hero.Hp, Hero::GetRoleBaseAttrib(normal.ID, 1));
	EXPECT_GT(hero.Hp, 0);
	EXPECT_FALSE(IsOpen("SmallHintPanel"));
	EXPECT_TRUE(PlayerData::GetbackpackInfo()->PropList.empty());

	int64_t there = WorldTime();
	game.Pass(60);
	// Sixty seconds of play make 10800 seconds of world time, which is 180 for each one.
	EXPECT_NEAR(double(WorldTime() - there), 10800, 10);
	hero.Hp = 0;
	game.Pass(0.2);
	// A second message arrives over the one about the hero's death. The first tap must answer the
	// newer message alone, so the hero stays at zero until the second tap revives him.
	Open<SmallHintPanel>()->Init_2("", "A late answer.", "OK", "", {});
	Do("wait 0.6"); // to read it
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(hero.Hp, 0);
	Do("wait 0.6");
	Do("tap SmallHintPanel/True");
	EXPECT_GT(hero.Hp, 0);
	EXPECT_FALSE(IsOpen("SmallHintPanel"));

	Do("tap RemakeMapPanel/Export");
	game.Pass(4);
	EXPECT_EQ(Place(), MapType::主线地图);
	EXPECT_TRUE(IsOpen("HomeFunctionPanel"));
	EXPECT_EQ(PlayerData::GetHero()->Hp, normal.Hp);
	// A minute running at the normal rate would have added 10800, so staying under 3000 shows that
	// the clock rested. The slack covers the seconds spent on the crossings.
	EXPECT_LT(WorldTime() - before, 3000) << "the normal world stood still";
}

/// What the hero calls his own in the world in which he is.
std::string Belongings() {
	std::string all = SavedText(*PlayerData::GetbackpackInfo());
	for (auto &pet : PlayerData::GetPetHouse()) all += SavedText(*pet);
	return all + SavedText(PlayerData::GetHero()->EquipArray()[0]);
}

// Saves and quits on the other island. The next start must lead back there and still keep the
// normal world's belongings intact for the way home.
TEST_F(OtherIsland, AGameThatGoesOnThereEntersTheNormalWorldFirst) {
	ASSERT_GT(PlayerData::GetPetHouse().size(), 0u);
	const std::string before = Belongings();
	GoThere();
	// Shows that the text can tell the two worlds apart; otherwise the equality at the end would
	// mean nothing.
	EXPECT_NE(Belongings(), before);
	MainApp::Me->SaveFile(true);
	game.Pass(1);
	game.Restart();
	Do("until StartUIPanel/StartUI/Start 30");
	Do("wait 1");
	Do("tap StartUIPanel/StartUI/Start");
	Do("until RemakeMapPanel 20");
	game.Pass(1);
	EXPECT_EQ(Place(), MapType::主线重做);
	EXPECT_TRUE(RemakeMapPanel::Me);
	Do("back");
	game.Pass(4);
	EXPECT_EQ(Place(), MapType::主线地图);
	EXPECT_EQ(Belongings(), before);
}

TEST_F(OtherIsland, WhatHasComeThereIsBroughtHome) {
	constexpr int Timber = 10002;
	auto owned = [] { return BackpackModule::GetPropNum(1, Timber); };
	int before = owned();
	GoThere();
	DropModule::AddDropProp(1, Timber, 50, DropPropWay::其他);
	EXPECT_EQ(owned(), 50) << "in the other bag";
	// The second round trip carries nothing, so the total must stay at before + 50. Goods left
	// behind in the other bag would be added again.
	for (int i = 0; i < 2; i++) {
		Do("tap RemakeMapPanel/Export");
		game.Pass(4);
		EXPECT_EQ(owned(), before + 50);
		GoThere();
		EXPECT_EQ(owned(), 0);
	}
}

TEST_F(OtherIsland, GoldAndCompanionsThatComeThereAreBroughtHome) {
	constexpr int Booby = 11031;
	auto gold = [] { return PlayerData::GetHero()->Gold; };
	auto companions = [] { return PlayerData::GetPetHouse().size(); };
	int hadGold = gold();
	size_t hadCompanions = companions();
	GoThere();
	DropModule::AddDropProp(PropType::Gold, 0, 500, DropPropWay::其他);
	DropModule::AddDropProp(PropType::Pet, Booby, 2, DropPropWay::其他);
	// Twice for the same reason as with the timber: what has been brought home must be gone from
	// the island, or it would arrive again.
	for (int i = 0; i < 2; i++) {
		Do("tap RemakeMapPanel/Export");
		game.Pass(4);
		EXPECT_EQ(gold(), hadGold + 500);
		EXPECT_EQ(companions(), hadCompanions + 2);
		GoThere();
		EXPECT_EQ(gold(), 0);
		EXPECT_EQ(companions(), 0u);
	}
}

TEST_F(OtherIsland, ATimeAwayCountsForTheNormalWorld) {
	constexpr double Hour = 3600;
	auto &herd = *PlayerData::Me->RaceDic.begin()->second;
	game.Pass(2);
	GoThere();
	// The first night is spent on the island and the second at home; both must shorten the herd's
	// waiting time and show the panel for the absence.
	for (int night = 0; night < 2; night++) {
		herd.DeadTime = "5000000";
		EntryNotices::WakeUp(5 * Hour);
		game.Pass(2);
		EXPECT_TRUE(IsOpen("OfflinePanel"));
		EXPECT_LT(ToInt(herd.DeadTime), 5000000);
		LoadPanel::ClosePanel("OfflinePanel");
		game.Pass(1);
		if (night > 0) continue;
		Do("tap RemakeMapPanel/Export");
		game.Pass(4);
	}
}

TEST_F(OtherIsland, HerdsComeBackByTheNormalWorldsClockMeanwhile) {
	auto row = std::ranges::find_if(CSV::monster_grow::ms_table, [](auto &herd) {
		return herd.renew() > 0 && PlayerData::Me->RaceDic.Contains(AsText(herd.id()));
	});
	// Looked up at each use, so that it gives the herd as it stands after the crossing too.
	auto herd = [&]() -> RaceInfo & { return *PlayerData::Me->RaceDic[AsText(row->id())]; };
	constexpr int Day = 86400;
	// Set before leaving, while the call still means the normal world's clock. Day 900 as the
	// herd's death then lies 100 days back by that clock.
	WorldTime() = 1000 * Day;
	GoThere();
	for (auto &team : herd().RaceModelList) team.Num = 0;
	herd().Num = 0;
	herd().DeadTime = AsText(900 * Day);
	EntryNotices::WakeUp(3600);
	game.Pass(2);
	EXPECT_GT(herd().Num, 0);
	EXPECT_EQ(Place(), MapType::主线重做);
}

TEST_F(OtherIsland, ItsMapShowsWhatStandsThere) {
	GoThere();
	RemakeMapManager &view = **RemakeMapManager::Instance;
	auto map = std::make_shared<Map>();
	map->areas.resize(1);
	map->areas[0].realPosition = {9000, 0};
	map->areas[0].realSize = {100, 100};
	map->units.resize(1);
	auto boar = std::make_shared<MapEvent>();
	boar->type = MapUnitBase::Creature;
	boar->id = 101;
	boar->name = "Boar";
	boar->unitFunctions.resize(3);
	// Three functions at 0, 60 and 120, so the last one tells whether the ring has opened to its
	// full width.
	for (int i = 0; i < 3; i++) boar->unitFunctions[size_t(i)].PlacementPosition = {float(i) * 60, 50, 0};
	map->units[0].id = 11;
	map->units[0].mapUnit = boar;
	view.Init(map);
	view.InitUnit();
	game.Pass(0.1);
	Do("see RemakeMapPanel/Unit/11/Content/Name Boar");
	NodeRef ring = view.node->At("Unit/11/Content/Function");
	Do("tap RemakeMapPanel/Unit/11/Content/Image");
	game.Pass(0.6);
	EXPECT_TRUE(ring->Shown());
	EXPECT_EQ(ring->Child(2)->LocalPos().x, 120);
	Do("tap RemakeMapPanel/Unit/11/Content/Image");
	game.Pass(0.6);
	EXPECT_FALSE(ring->Shown());
	// The ring is hidden, but its buttons are back in their places, ready for the next opening.
	EXPECT_EQ(ring->Child(2)->LocalPos().x, 120);
	for (auto state : {MapUnitStateType::Dead, MapUnitStateType::Show}) {
		map->units[0].OnUnitStateChange(state);
		EXPECT_EQ(view.node->At("Unit/11/Content")->Shown(), state == MapUnitStateType::Show);
	}

	NodeRef picture = view.node->At("Map");
	float whole = picture->scale.x;
	view.MapFocusingArea(0);
	game.Pass(1.2);
	// The area is small and far out, so the zoom ends where the picture is twice as wide as the
	// screen.
	float close = 2 * Canvas::Size().x / picture->Size().x;
	EXPECT_NEAR(picture->scale.x, close, 0.01f);
	// The picture stops with its edge at the screen's edge: for a screen 1000 wide it is 2000 wide
	// and shifted by -500. Going further would show what lies behind it.
	EXPECT_NEAR(picture->LocalPos().x, -(picture->Size().x * close - Canvas::Size().x) / 2, 1);
	picture->Get<MapAreaDragControls>()->IsEnableDrag = true;
	Do("drag RemakeMapPanel/Map RemakeMapPanel/Export");
	EXPECT_NEAR(picture->LocalPos().x, -(picture->Size().x * close - Canvas::Size().x) / 2, 1) << "it fills the screen";
	view.ComeBack();
	game.Pass(1.2);
	EXPECT_EQ(picture->scale.x, whole);
}

TEST_F(OtherIsland, AFingerMovesTheMapUnlessThatRests) {
	GoThere();
	NodeRef picture = RemakeMapPanel::Me->node->At("Map");
	auto drag = picture->Get<MapAreaDragControls>();
	drag->IsEnableDrag = true;
	// Twice the screen leaves room to move, so a picture that stays put does so because of the
	// rest and not because of the limits.
	drag->SetRectData({}, Canvas::Size() * 2);
	for (bool rests : {true, false}) {
		if (rests) drag->MoveSleep();
		Do("drag RemakeMapPanel/Map RemakeMapPanel/Export");
		EXPECT_EQ(picture->LocalPos() == Vec3(), rests);
		// The rest wears off by itself within this second, as nothing else wakes the map before
		// the next drag.
		game.Pass(1);
	}
}

TEST_F(OtherIsland, ABuildingIsPutUpWhereTheFingerLeavesIt) {
	GoThere();
	RemakeMapManager &view = **RemakeMapManager::Instance;
	auto map = std::make_shared<Map>();
	auto spring = std::make_shared<MapThing>();
	spring->type = MapUnitBase::Thing;
	spring->res = 1;
	spring->name = "Spring";
	map->units.resize(1);
	map->units[0].id = 12;
	map->units[0].mapUnit = spring;
	map->mapBuilds.resize(1);
	view.Init(map);
	view.InitUnit();
	view.InitBuild();
	view.OnUpdate();
	EXPECT_TRUE(spring->IsShow());
	EXPECT_TRUE(map->mapBuilds[0].fuelIsEnough) << "it needs none";
	Do("see RemakeMapPanel/Unit/12/Content/Name Spring");
	spring->name = "Well";
	// The label does not follow the name by itself; the content has to be set up again.
	view.node->At("Unit/12")->Get<RemarkThingManager>()->InitContent();
	Do("see RemakeMapPanel/Unit/12/Content/Name Well");
	EXPECT_EQ(view.node->At("Map")->Count(), 1);

	// The builder copies a model under the given parent and hands the building over through the
	// callback, so all three are set before anything is selected.
	auto builder = view.node->Add<PlaceBuild>();
	builder->modelItem = view.node->At("UnitItem/Content");
	builder->modelParent = view.node->At("Unit");
	auto oven = std::make_shared<MapBuild>(), placed = std::shared_ptr<MapBuild>();
	builder->PlaceCallback = [&](std::shared_ptr<MapBuild> building) { placed = std::move(building); };
	builder->OnSeletedBuild(oven);
	builder->CreateBuildModel(*oven);
	game.Pass(0.1);
	// The spring and the model being placed.
	EXPECT_EQ(view.node->At("Unit")->Count(), 2);
	builder->Place();
	// The very building that was selected is handed over, not a copy of it.
	EXPECT_EQ(placed, oven);
	builder->Remove();
	game.Pass(0.1);
	EXPECT_EQ(view.node->At("Unit")->Count(), 1);
	bool works = false;
	oven->OnBuildStateChange = [&](bool isWorking) { works = isWorking; };
	oven->SwitchWorking(true);
	EXPECT_TRUE(works);
}

TEST_F(OtherIsland, WhoeverWaitsForTheHerosWorkHearsOnWhatItWas) {
	GoThere();
	NodeRef tree = RemakeMapPanel::Me->node->AddChild("Tree"), felled;
	auto player = RemakeMapPanel::Me->node->Add<RemakePlayerManager>();
	player->BehaviorEnd(); // nobody waits
	player->BehaviorEndCallback = [&](NodeRef what) { felled = what; };
	// Beginning the work must not call back yet; the tree given here is what the callback receives
	// at the end.
	player->ToDo(RemakePlayerManager::PlayerBehaviorType::Felling, tree);
	EXPECT_FALSE(felled);
	player->BehaviorEnd();
	EXPECT_EQ(felled, tree);
}

} // namespace
