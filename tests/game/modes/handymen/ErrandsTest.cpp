/*
 * Follows a helper from being sent out to his harvest, including the ways in which his absence is
 * shortened or checked. The fixture replaces the rows for scenes, finds and drops with a few of
 * its own, so that the yields can be worked out by hand. A test sends Old Hob out through the
 * module or the panels, moves the clock with Later, and reads the result from the module, the
 * backpack or the screen. Moving the clock runs nothing of the game, so panels see the new time
 * only after a pass or a tap.
 */
#include "game/app/Words.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/events/LostLandUnLockPanel.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"
#include "game/world/WorldRecords.h"
#include "tables/drop_def.h"
#include "tables/instance_event_def.h"
#include "tables/lostland_grid_def.h"
#include "tables/monster_grow.h"
#include "tables/partner_def.h"
#include "tables/partner_event_def.h"
#include "tests/game/modes/handymen/Helpers.h"

namespace {

using Rules = HandyManModule;

/// On Wreck Beach there is one wood for 20 trees, of which each helper brings 2 timber and something that he leaves.
class HelpersErrands : public HelpersTest {
protected:
	static constexpr int Beach = 1001;
	void SetUp() override {
		HelpersTest::SetUp();
		events = std::make_unique<OnlyRows>(
		    CSV::instance_event_def::ms_table,
		    R"([{"id": 9001, "instance_id": 1001, "event_happen_type": 2, "event_type": 2, "event_target": 9001, "drop_id": 9001},
			{"id": 9002, "instance_id": 1002, "event_happen_type": 2, "event_type": 2, "event_target": 9001, "drop_id": 9001}])");
		// The first find is certain, the second waits for a term, and the third names no
		// probability.
		finds = std::make_unique<OnlyRows>(
		    CSV::partner_event_def::ms_table,
		    R"([{"id": 1, "instance_id": 1001, "item_type": 1, "item_id": 10017, "item_num": 5, "probability": 10000},
			{"id": 2, "instance_id": 1001, "unlock_term_ids": [4], "unlock_term_paras1": [10002], "unlock_term_paras2": [0],
				"unlock_term_paras3": [0], "item_type": 1, "item_id": 10016, "item_num": 1, "probability": 10000},
			{"id": 3, "instance_id": 1001, "item_type": 1, "item_id": 10016, "item_num": 1}])");
		Change(CSV::monster_grow::ms_table, R"([{"id": 9001, "max_unit_num": 20}])");
		Change(CSV::drop_def::ms_table,
		       R"([{"id": 9001, "item_type": [1, 7], "item_id": [10002, 15001], "min_item_num": [2, 1],
			"max_item_num": [2, 1], "min_rand_pos": [0, 0], "max_rand_pos": [10000, 10000]}])");
		Change(CSV::partner_def::ms_table, R"([{"id": 10001, "log": 3000, "dig": 4000}])");
	}
	// Tests here use Change only on tables other than these two, so the order does not matter. A
	// test that changes one of them must let the base class undo its changes first, as the mining
	// tests do.
	void TearDown() override {
		events.reset();
		finds.reset();
		HelpersTest::TearDown();
	}
	std::unique_ptr<OnlyRows> events, finds;
};

} // namespace

TEST_F(HelpersErrands, AHarvestIsWhatTheSceneAndTheHelperGiveOnce) {
	auto cook = TheCook();
	int timber = Owned(PropType::Material, Timber);
	ASSERT_TRUE(Rules::Delegate(*cook, Beach));
	auto prospects = Rules::GetRewardInfo(*cook, Beach);
	// The timber and the finds 1 and 3 are open; find 2 is the locked one.
	EXPECT_EQ(prospects.items.size(), 3u); // the third find is rare, but open
	EXPECT_EQ(prospects.locked.size(), 1u);
	// An errand takes 8 hours, and 7.9 is just short of it. Asking too early must give nothing and
	// leave him where he is.
	Later(7.9);
	EXPECT_TRUE(Rules::GetHandyManReaped(*cook).empty());
	EXPECT_EQ(cook->PlaceSceneID, Beach);
	Later(0.2);
	auto harvest = Rules::GetHandyManReaped(*cook);
	ASSERT_EQ(harvest.size(), 2u);
	// 3000 * 20 / 10000 is 6, and at 2 timber each that makes 20 + 12 = 32.
	EXPECT_EQ(harvest[0]->Num, 20 + 3000 * 20 / 10000 * 2);
	// The division is in whole numbers: 21000 / 10000 gives 2, so the sum is 5 + 10 = 15 and not
	// 15.5.
	EXPECT_EQ(harvest[1]->Num, 5 + 7000 * 3 / 10000 * 5);
	EXPECT_EQ(Owned(PropType::Material, Timber), timber + 32);
	EXPECT_EQ(Handymen().Integral, 20);
	EXPECT_TRUE(Rules::IsFree(*cook));
	EXPECT_TRUE(Rules::GetHandyManReaped(*cook).empty()) << "a second time";
}

TEST_F(HelpersErrands, ADateThatWasSetBackKeepsNobodyAway) {
	auto cook = TheCook();
	Rules::Delegate(*cook, Beach);
	// His departure now lies thirty days ahead, as after the player's clock was set back. The wait
	// must still not exceed one whole errand.
	cook->placeTime += 30 * 86400;
	EXPECT_LE(Rules::GetExploreNeedTime(*cook), 8 * 3600);
	Later(8.1);
	EXPECT_LE(Rules::GetExploreNeedTime(*cook), 0);
}

TEST_F(HelpersErrands, AHelpBringsHimBackSooner) {
	auto cook = TheCook();
	Rules::Delegate(*cook, Beach);
	// The aid is meant for the helper named here, so he is set before it is given.
	PlayerData::Me->ThisAdvertisementInfo->HandymanID = Hob;
	Aids::Give(AdvertisementType::帮工加速, 2, Aids::Way::Advert);
	// Two of the eight hours are gone; the 5 seconds allow for time that passes during the test.
	EXPECT_NEAR(Rules::GetExploreNeedTime(*cook), 6 * 3600, 5);
}

TEST_F(HelpersErrands, AnOfferToHurryHimSaysWhenHeIsBack) {
	constexpr int WaitIsOver = 6400;
	Rules::Delegate(*TheCook(), Beach);
	PlayerData::Me->ThisAdvertisementInfo->HandymanID = Hob;
	Open<AdFunctionPanel>()->Init(AdvertisementType::帮工加速);
	// The panel stays open throughout, so its text has to change by itself when he returns. The
	// two waits stop shortly before and after the 8 hours.
	Later(7.9);
	game.Pass(0.1);
	EXPECT_NE(Read("AdFunctionPanel/Desc"), Word(WaitIsOver));
	Later(0.2);
	game.Pass(0.1);
	EXPECT_EQ(Read("AdFunctionPanel/Desc"), Word(WaitIsOver));
}

TEST_F(HelpersErrands, NobodyWatchesAnAdvertToHurryHimWhoIsBack) {
	Rules::Delegate(*TheCook(), Beach);
	PlayerData::Me->ThisAdvertisementInfo->HandymanID = Hob;
	Open<AdFunctionPanel>()->Init(AdvertisementType::帮工加速);
	AdvertisementHintPanel::Ask(AdvertisementType::帮工加速);
	// He returns while the question lies over the offer. The tap must then close both panels.
	Later(8.1);
	Do("tap AdvertisementHintPanel/1/Button");
	EXPECT_FALSE(IsOpen("AdvertisementHintPanel") || IsOpen("AdFunctionPanel"));
}

TEST_F(HelpersErrands, AStayOpensABoxOfTheLostLand) {
	Change(CSV::lostland_grid_def::ms_table,
	       R"([{"id": 10019, "map_id": 10000, "is_locked": 1, "unlock_term_ids": [6], "unlock_term_paras1": [1],
			"unlock_term_paras2": [3001], "unlock_term_paras3": [2]}])");
	PlayerData::Me->ThisLostLandInfo->NowClickGridID = 10019;
	// The same tap serves three states: it first asks for a helper, then changes nothing while he
	// is away, and at last takes him back and opens the box.
	auto open = [this] {
		Open<LostLandUnLockPanel>()->Init(10019);
		Do("tap LostLandUnLockPanel/True");
	};
	open();
	ASSERT_TRUE(IsOpen("HandymanListPanel"));
	Do("tap HandymanListPanel/Buttons/Place");
	EXPECT_TRUE(IsOpen("HandymanListPanel")) << "he is not good enough";
	auto cook = TheCook();
	// With this piece put on he meets what the box asks for, and the same button now sends him
	// off.
	cook->EquipList[0] = 10002;
	Do("tap HandymanListPanel/Buttons/Place");
	EXPECT_FALSE(IsOpen("HandymanListPanel"));
	EXPECT_FALSE(Rules::IsFree(*cook));
	open();
	EXPECT_FALSE(Rules::IsFree(*cook)) << "his time is not over";
	// Just past the 2 that the row gives as its third parameter.
	Later(2.01);
	game.Pass(0.1);
	open();
	EXPECT_TRUE(Rules::IsFree(*cook));
	EXPECT_FALSE(LostLandModule::IsLocked(*CSV::lostland_grid_def::Get(10019)));
	EXPECT_FALSE(IsOpen("LostLandUnLockPanel"));
}
