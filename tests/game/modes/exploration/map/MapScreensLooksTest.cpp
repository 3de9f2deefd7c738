/*
 * Looks at the exploration maps as a player sees them, in several languages and window sizes.
 * Blemishes and Misprints search a panel for faults in its layout and texts, and both must come
 * back empty. The first test fills the rucksack, the pets and the tasks before it looks, since
 * crowded screens are the hardest to fit. The later ones change one thing at a time, such as a
 * pet, the language or the window, and look again.
 */
#include "engine/ui/Canvas.h"
#include "game/app/text/SetLanguage.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/OutMapFinishPanel.h"
#include "game/modes/exploration/OutMapJigsawPanel.h"
#include "game/modes/exploration/OutMapMainPanel.h"
#include "game/modes/exploration/events/MapTasks.h"
#include "game/modes/exploration/puzzles/OutMapTorchesPanel.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "tests/game/modes/exploration/Woods.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using namespace NewMap_2;

namespace {

/// The maps with what lies over them, for somebody who has been there for weeks: in each map and language.
class MapScreensLooks : public testing::TestWithParam<std::tuple<int, int>> {};
// Three maps in two languages make six runs of the test.
INSTANTIATE_TEST_SUITE_P(InBothLanguages, MapScreensLooks,
                         testing::Combine(testing::Values(100000, 100001, 100002), testing::Values(0, 2)));

TEST_P(MapScreensLooks, EverythingFits) {
	auto [map, language] = GetParam();
	Woods woods(false);
	UseScreen(1024, 768, language);
	OutBackpack &bag = Woods::Visit().outBackpack;
	woods.Enter(map);
	bag.petList.clear();
	for (int pet : {11031, 11020, 10030}) bag.petList.push_back(PetData::CreatPet(pet));
	// Large counts of 29 materials give the widest numbers and the fullest bag.
	for (int item = 10000; item <= 10028; item++) bag.DropProp_OutMap(PropType::Material, item, 9999);
	for (int task : {702721, 702402, 702404}) MapTasks::Accept(MapTasks::Offered(task));
	OutMapMainPanel::Me->InitTaskList();
	Woods::Visit().playerData.liveDay = 128;
	for (const char *story : {"HintPlotPanel", "AutumnGuidePanel"}) LoadPanel::ClosePanel(story);
	woods.game.Pass(1);
	// Names bound by auto [map, language] cannot be captured by a lambda in C++17, so they are
	// copied under the same names.
	auto look = [&, map = map, language = language](const char *what) {
		TakePicture(Format("map-{0}-{1}-{2}", map, what, language));
		EXPECT_THAT(Blemishes(OutMapMainPanel::Me->node), testing::IsEmpty()) << map << what;
	};
	look("hud");
	EXPECT_THAT(Misprints(NewSceneMapPanel::Me->node), testing::IsEmpty());
	EXPECT_EQ(PlayHand().Do("tap OutMapMainPanel/SmallBag/Icon"), std::nullopt);
	woods.game.Pass(0.5);
	look("bag");
	// The panels below are looked at in one map, so the other two stop here.
	if (map != Woods::Map) return;
	const Exhibit exhibits[] = {
	    {"OutMapFinishPanel", "won", [&] { OutMapFinishPanel::Me->Init(100000, FightSimulation::Won, bag.propList); }},
	    {"OutMapTorchesPanel", "torches",
	     [] {
		     OutMapTorchesPanel::Me->Init({}, {});
		     OutMapTorchesPanel::Me->node->At("Unlock")->Show(false);
	     }},
	    {"OutMapJigsawPanel", "jigsaw", [] { OutMapJigsawPanel::Me->Init(2, {}, JigsawType::解迷, {}, 300); }},
	    {"OutMapDeadPanel", "dead", [] {}},
	};
	for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("map-{0}-{1}", exhibit.name, language));
}

TEST(ExplorationMaps, WhoFellIsNoCompanionAnyMore) {
	Woods woods(false);
	woods.Enter(MapIds::WinterMap);
	LoadPanel::ClosePanel("HintPlotPanel");
	auto &pets = Woods::Visit().outBackpack.petList;
	pets.clear();
	for (int pet : {11031, 11020}) pets.push_back(PetData::CreatPet(pet));
	// Copies of the pointers, so the pets can still be compared whatever happens to the list.
	auto fallen = pets[0], other = pets[1];
	fallen->Hp = 0;
	auto list = Open<BuddyCabinListPanel>();
	list->Init(IntoBuddyCabinListPanelType::新副本, 0);
	woods.game.Pass(0.1);
	// The fallen one is still in the rucksack's list; the panel has to leave it out.
	EXPECT_THAT(list->node->Find<PetGrid>("Pets")->Pets(), testing::ElementsAre(other));
	EXPECT_FALSE(list->node->At("Details/Hunger")->Visible()) << "no feed is needed there";
}

TEST(ExplorationMaps, SpeakAChosenLanguageAtOnceAndTheJoystickStillMovesHim) {
	constexpr int English = 2;
	Woods woods(false);
	woods.Enter(MapIds::LavaMap);
	LoadPanel::ClosePanel("HintPlotPanel");
	// Changed while the map is open, so texts already on the screen must be set anew and not just
	// those of panels opened later.
	SetLanguage::Change(English);
	woods.game.Pass(1);
	EXPECT_THAT(Misprints(NewSceneMapPanel::Me->node), testing::IsEmpty());
	EXPECT_THAT(Misprints(OutMapMainPanel::Me->node), testing::IsEmpty());
	Vec3 before = Woods::Hero().node->LocalPos();
	EXPECT_EQ(PlayHand().Do("drag OutMapMainPanel/LeftDown/Rocker OutMapMainPanel/RightDown"), std::nullopt);
	// The rocker is dragged to the right, so he must have moved that way, which shows that the
	// change of language did not cut it off.
	EXPECT_GT(Woods::Hero().node->LocalPos().x, before.x);
}

TEST(ExplorationMaps, TheSmallBagStaysInAWindowThatChanges) {
	Woods woods(false);
	woods.Enter(MapIds::LavaMap);
	LoadPanel::ClosePanel("HintPlotPanel");
	// Places are counted from the middle of the canvas, so half its width less the bag's x is the
	// distance to the right edge.
	auto fromTheEdge = [] { return Canvas::Size().x / 2 - OutMapMainPanel::Me->node->At("SmallBag")->LocalPos().x; };
	float before = fromTheEdge();
	// One window is much wider and one nearly square; in both the distance may differ by 1 at most
	// from the first.
	for (Vec2 window : {Vec2{2400, 1080}, Vec2{1024, 768}}) {
		Video::Open({.headless = true, .width = int(window.x), .height = int(window.y)});
		woods.game.Pass(0.1);
		EXPECT_NEAR(fromTheEdge(), before, 1);
	}
	EXPECT_EQ(PlayHand().Do("tap OutMapMainPanel/SmallBag/Icon"), std::nullopt);
}

TEST(ExplorationMaps, WhereTheTasksLieDependsOnTheWindowOfNow) {
	Woods woods(false);
	woods.Enter(Woods::Map);
	for (const char *story : {"HintPlotPanel", "AutumnGuidePanel"}) LoadPanel::ClosePanel(story);
	// Looked up and read at each call, so that it gives the place in the window of that moment.
	auto place = [] { return OutMapMainPanel::Me->node->At("LeftUp/TaskList")->LocalPos(); };
	Vec3 before = place();
	auto look = [&](int width, int height) {
		Video::Open({.headless = true, .width = width, .height = height});
		woods.game.Pass(0.1);
	};
	look(2400, 1080);
	EXPECT_GT(place().x, before.x + 100) << "beside the bars of a low window";
	look(1024, 768);
	// Must be exactly the first place again. A shift added at each change of the window would
	// leave the list too far to the right.
	EXPECT_EQ(place(), before);
}

} // namespace
