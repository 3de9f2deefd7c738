/*
 * Fills the reward dialog in its different ways and checks the rows it lists, what reaches the
 * backpack and which panels are open afterwards. Successive rewards share one panel: Open makes
 * one only when Me is empty, so a later Init adds to what is already listed. The names of the row
 * nodes carry the totals, which lets a test compare a whole list at once.
 */
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeapon.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class ShowRewardTest : public PlayingTest {
protected:
	static ShowRewardPanel &Open() {
		if (!ShowRewardPanel::Me) LoadPanel::AddPanel("ShowRewardPanel");
		return **ShowRewardPanel::Me;
	}
	static std::vector<std::string> Rows() {
		std::vector<std::string> rows;
		for (auto &row : Canvas::Node()->At("ShowRewardPanel/Scroll View/Viewport/Content")->Children())
			rows.push_back(row->name);
		return rows;
	}
};

TEST_F(ShowRewardTest, SeveralRewardsAddUpInOneDialog) {
	Records<PropInfo> won{PropModule::CreatProp(1, 10002, 2), PropModule::CreatProp(1, 10004, 1),
	                      PropModule::CreatProp(1, 10002, 3)};
	// The 2 and 3 of item 10002 become one row of 5, and the second Init raises it to 10. The
	// title is that of the latest call.
	Open().Init("first", won, 0, "", {});
	EXPECT_THAT(Rows(), ElementsAre("1_10002_5", "1_10004_1"));
	Open().Init("second", won, 0, "again", {});
	EXPECT_THAT(Rows(), ElementsAre("1_10002_10", "1_10004_2"));
	Do("is ShowRewardPanel/Title second");
	EXPECT_EQ(won[0]->Num + won[1]->Num + won[2]->Num, 6) << "the caller's list is his own";
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10002), 0) << "shown, not given";
}

TEST_F(ShowRewardTest, WhatWasGatheredJoinsTheRewardOfThePlaceThatItCleared) {
	Open().Init({DropModule::DropText(1, 10105, 6), DropModule::DropText(1, 10026, 4)}, false, false, true);
	// Drop texts and props end in the same rows: 4 gathered and 5 won of item 10026 make 9.
	Open().Init("", {PropModule::CreatProp(1, 10026, 5)}, 0, "", {});
	EXPECT_THAT(Rows(), ElementsAre("1_10105_6", "1_10026_9"));
}

TEST_F(ShowRewardTest, WhatWasToFollowAListFollowsAlsoWhenADeliveryCameOnTopOfIt) {
	std::string followed;
	Open().Init("a", {PropModule::CreatProp(1, 10026, 5)}, 0, "", [&] { followed += "a"; });
	Open().Init({DropModule::DropText(1, 10105, 6)}, false, false, true);
	Open().Init("b", {PropModule::CreatProp(1, 10026, 5)}, 0, "", [&] { followed += "b"; });
	// Passes false last, where the delivery before passed true. The earlier true must still hold,
	// so the map opens after the tap, and both callbacks run in their order.
	Open().Init({DropModule::DropText(1, 10105, 6)}, false, false, false);
	Do("tap ShowRewardPanel/Button");
	EXPECT_EQ(followed, "ab");
	EXPECT_TRUE(IsOpen("WorldMapPanel")) << "the place that was cleared is left";
}

TEST_F(ShowRewardTest, NobodyGoesOnGatheringInAPlaceThatHeHasLeft) {
	LoadPanel::AddPanel("OtherEventPanel");
	Open().Init({DropModule::DropText(1, 10105, 6)}, false, false, true);
	Do("tap ShowRewardPanel/Button");
	EXPECT_TRUE(IsOpen("WorldMapPanel"));
	EXPECT_FALSE(IsOpen("OtherEventPanel"));
}

TEST_F(ShowRewardTest, GivesOnlyWhatItUnderstands) {
	int closed = 0;
	// The second text has no number for its ID, the third is empty and the fourth has no 掉落数量.
	// They are skipped in the list and in the backpack alike, and the good one before them still
	// counts.
	Open().Init("",
	            {DropModule::DropText(1, 10002, 3), "掉落类型=1|掉落ID=?|掉落数量=3", "", "掉落类型=1|掉落ID=10004"}, 1,
	            [&] { closed++; });
	EXPECT_THAT(Rows(), ElementsAre("1_10002_3"));
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10002), 3);
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10004), 0);
	Do("gone ShowRewardPanel/Ret");
	Do("tap ShowRewardPanel/Button");
	EXPECT_EQ(closed, 1);
	EXPECT_FALSE(IsOpen("ShowRewardPanel"));
}

TEST_F(ShowRewardTest, FliesInWithWeaponsThatCanBeLookedAt) {
	auto weapon = std::make_shared<Entry::ArcaneWeapon>();
	weapon->id = 705510;
	Open().Init({weapon});
	// The start is given in units a hundred times those of LocalPos: -6 means -600, so x is near
	// -300 after half of the one second.
	Open().AppearanceEffect({-6, 4, 0}, 1);
	game.Pass(0.5);
	EXPECT_NEAR(ShowRewardPanel::Me->node->LocalPos().x, -300, 20) << "half the way";
	game.Pass(1);
	EXPECT_EQ(ShowRewardPanel::Me->node->LocalPos().x, 0);
	EXPECT_EQ(ShowRewardPanel::Me->node->scale.x, 1);
	Do("tap [ShowRewardPanel/Scroll View/Viewport/Content/*/Image]");
	EXPECT_TRUE(IsOpen("ArcaneWeaponInfoPanel"));
}

TEST_F(ShowRewardTest, WhatAnnouncesItselfNeedsNoDialog) {
	// Me must be empty at once, because Open would otherwise hand out the panel that is closing.
	// One ordinary reward beside the drop of type 7 is enough to keep the dialog.
	Open().Init({DropModule::DropText(7, 1, 1)}, false, false, false);
	EXPECT_FALSE(IsOpen("ShowRewardPanel"));
	EXPECT_FALSE(ShowRewardPanel::Me) << "the next reward opens a new one in the same frame";
	Open().Init({DropModule::DropText(7, 1, 1), DropModule::DropText(1, 10002, 1)}, false, false, false);
	EXPECT_TRUE(IsOpen("ShowRewardPanel"));
}

} // namespace
