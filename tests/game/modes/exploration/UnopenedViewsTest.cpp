/*
 * Opens panels of the exploration maps straight from code and works them through their own methods
 * and a few taps, then checks the panels, the owl's fields and the stock at home. The fixture
 * gives each test a fresh Woods, so the hero is already on the map when a test begins. Tests let
 * game time run with Pass before they look at what a call has led to.
 */
#include "game/home/yard/Visitors.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/CollectionEventsPanel.h"
#include "game/modes/exploration/OutMapMainPanel.h"
#include "game/modes/exploration/camp/OutMapPageJumpPanel.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/modes/exploration/Woods.h"

#include <gtest/gtest.h>

using namespace NewMap_2;

namespace {

/// What the maps can show, though nothing on them leads there.
class UnopenedViews : public testing::Test {
protected:
	Woods woods;

	static void Do(const std::string &line) { EXPECT_EQ(PlayHand().Do(line), std::nullopt) << line; }
	static bool IsOpen(const char *panel) { return LoadPanel::PanelIsActive(panel); }
};

TEST_F(UnopenedViews, HelpAgainstHungerAndTirednessIsOfferedOnceEach) {
	woods.Info().Vigor = woods.Info().Food = 0;
	// With vigor and food both at 0, the first two calls each open the panel, one for each need,
	// and the third finds nothing left to offer.
	for (bool isOffered : {true, true, false}) {
		OutMapMainPanel::Me->ShowAd();
		woods.game.Pass(0.1);
		EXPECT_EQ(IsOpen("AdFunctionPanel"), isOffered);
		if (isOffered) Do("see [AdFunctionPanel/Scroll View/Viewport/Content/diamond/Go]");
		// Without this, a panel left over from one round would pass for an offer made in the next.
		LoadPanel::ClosePanel("AdFunctionPanel");
	}
}

TEST_F(UnopenedViews, AChainCanAskBeforeItBegins) {
	auto owl = std::make_shared<MapWidgetNature>();
	owl->ID = 100051;
	Visitors::BeginEvents(*owl);
	int first = owl->NowEvent;
	auto chain = Open<CollectionEventsPanel>();
	chain->Init(owl, {}, CollectionEventsPanel::IntoType::TaskList);
	// Takes the owl back to a locked chain, so IsUnLock can only be true below if something later
	// has set it.
	owl->IsUnLock = false;
	owl->NowEvent = 0;
	chain->InitUnLock();
	woods.game.Pass(0.5);
	Do("tap CollectionEventsPanel/BtnList/BtnList/BtnItem/Button");
	EXPECT_TRUE(owl->IsUnLock);
	EXPECT_EQ(owl->NowEvent, first);
}

TEST_F(UnopenedViews, APlaceCanBeWorkedAtForWhatIsAtHome) {
	constexpr int Place = 701504, Stone = 10000;
	ChangedRows chest(CSV::part_respond_event_def::ms_table, R"([{"id": 701504, "type": 7, "type_para1": 96901,
		"open_auxiliary_type": 1, "open_auxiliary_id": 10000, "open_auxiliary_num": 2, "open_time": 1}])");
	// Empties the stock first, so that it holds exactly 3 whatever the save began with.
	BackpackModule::DeleteProp(PropType::Material, Stone, BackpackModule::GetPropNum(PropType::Material, Stone));
	DropModule::AddDropProp(PropType::Material, Stone, 3, DropPropWay::其他);
	auto card = Open<OutMapPageJumpPanel>();
	card->Init(Place, {});
	card->InitState_1();
	EXPECT_TRUE(card->node->At("Cost")->Shown());
	card->InitState_2();
	woods.game.Pass(0.5);
	// Half a second in, nothing is paid. After 1.5 seconds, past the open_time of 1, the price of
	// 2 is gone and 3 - 2 = 1 is left.
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Material, Stone), 3);
	woods.game.Pass(1);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Material, Stone), 1);
	EXPECT_FALSE(IsOpen("OutMapPageJumpPanel"));
	EXPECT_TRUE(IsOpen("ShowRewardPanel"));
}

} // namespace
