/*
 * Photographs the causeway and its panels in two languages and looks for blemishes in the sale of
 * an item. The test enters the map first, because the panels are filled from the units and the bag
 * of the running visit. Each exhibit names a panel, a label for its state and a function that
 * fills it, and LookAt goes through them in turn. At the end the use panel is opened again and the
 * sale is played by hand.
 */
#include "game/items/PropType.h"
#include "game/modes/expedition/OutMapCapturePanel.h"
#include "game/modes/expedition/OutMapLossPanel.h"
#include "game/modes/expedition/OutMapUsePropPanel.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/modes/expedition/causeway/CollectionEventsPanel_Backup.h"
#include "game/modes/expedition/causeway/events/OutMapEventPanel_Backup.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/units/PetData.h"
#include "game/world/MapJumpModule.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

namespace {

class CausewayGallery : public PlayingTest, public testing::WithParamInterface<int> {};
// The parameter is handed to UseScreen and becomes part of the picture names, so the two runs do
// not overwrite each other.
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, CausewayGallery, testing::Values(0, 2));

TEST_P(CausewayGallery, LooksRight) {
	game.Begin("causeway");
	UseScreen(1024, 768, GetParam());
	MapJumpModule::MapJump(3, CausewayVisit::Causeway);
	Game::Pass(1);
	TakePicture(Format("causeway-{0}", GetParam()));
	auto &units = OutMapSystem::Instance->EventDataDic;
	// The first exhibit takes the first unit, which must exist before it is dereferenced.
	ASSERT_FALSE(units.empty());
	// Shared by the exhibit and the sale below, so the final count also shows that looking at the
	// panel throws nothing away.
	int thrown = 0;
	auto thrownAway = [&](int count) { thrown += count; };
	// The functions reach their panel through Me, so it has to be open before they are called.
	const Exhibit exhibits[] = {
	    {"OutMapEventPanel_Backup", "work",
	     [&] { OutMapEventPanel_Backup::Me->Init(units.begin()->second, units.begin()->second->ID, {}); }},
	    {"CollectionEventsPanel_Backup", "chain", [] { CollectionEventsPanel_Backup::Me->Init(701504); }},
	    {"OutMapCapturePanel", "caught", [] { OutMapCapturePanel::Me->Init(*PetData::CreatPet(11002), {}); }},
	    {"OutMapLossPanel", "lost",
	     [] {
		     OutBackpack &bag = OutMapSystem::Instance->outBackpack;
		     // Twenty kinds with four digits each make the list long and its numbers wide.
		     for (int item = 10000; item < 10020; item++) bag.DropProp_OutMap(PropType::Material, item, 9999);
		     OutMapLossPanel::Me->Init(100000);
		     OutMapLossPanel::Me->InitLossList();
	     }},
	    {"OutMapUsePropPanel", "carried",
	     [&] { OutMapUsePropPanel::Me->Init({.ID = 1, .Type = 100, .Num = 5}, thrownAway, {}); }},
	};
	for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("causeway-{0}-{1}", exhibit.name, GetParam()));

	Open<OutMapUsePropPanel>()->Init({.ID = 1, .Type = 100, .Num = 5}, thrownAway, {});
	Do("tap OutMapUsePropPanel/Sell");
	EXPECT_THAT(Blemishes(OutMapUsePropPanel::Me->node->At("SellUI")), testing::IsEmpty());
	Do("tap OutMapUsePropPanel/SellUI/Num/Add");
	Do("tap OutMapUsePropPanel/SellUI/True");
	// The number starts at 1 and Add was tapped once.
	EXPECT_EQ(thrown, 2);
}

} // namespace
