/*
 * Plays the fragment album and the talismans through the modules themselves, with a new game for
 * each test. Items come in by way of the drop module, the module under test places or spends them,
 * and the outcome is read back from the bag, the bonuses and the saved records. The steps inside a
 * test build on one another, so none can be moved alone.
 */
#include "game/fight/engine/TalismanModule.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/DebrisCollectModule.h"
#include "game/modes/forever_equipment/DebrisCollectSystem.h"
#include "game/modes/forever_equipment/talismans/Talismans.h"
#include "game/modes/minigames/ThreeConsumerData.h"
#include "game/save/GameInfoData.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/debris_collection_attribute_def.h"
#include "tables/talisman_def.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

using Module = DebrisCollectModule;

namespace {

class CollectionsTest : public testing::Test {
protected:
	Game game;
	void SetUp() override { game.Begin("ashore"); }
	static void Give(int type, int id, int count = 1) { DropModule::AddDropProp(type, id, count, DropPropWay::其他); }
	// Fragment(4) is row 705004. The row must exist, since the pointer is followed at once.
	static const CSV::debris_collection_attribute_def &Fragment(int number) {
		return *CSV::debris_collection_attribute_def::Get(705000 + number);
	}
};

TEST_F(CollectionsTest, KeepAFragmentThatStaysInTheBag) {
	EXPECT_FALSE(Module::ModuleIsHaveProp(0) || Module::IsHaveActivateModule());
	EXPECT_FALSE(Module::Insert(1, 0, Fragment(1))) << "he has none";
	Give(106, 22);
	EXPECT_TRUE(Module::ModuleIsHaveProp(0) && Module::ModuleIsHaveProp(1) && Module::IsHaveActivateModule());
	EXPECT_FALSE(Module::Insert(1, 13, Fragment(1))) << "there are thirteen places";
	EXPECT_TRUE(Module::Insert(1, 4, Fragment(1)));
	// Place 5 is empty and the bag still shows the copy, because placing does not take it out; yet
	// one fragment may not fill two places.
	EXPECT_FALSE(Module::Insert(1, 5, Fragment(1)));
	EXPECT_EQ(BackpackModule::GetPropNum(106, 22), 1);
	EXPECT_EQ(Module::GetAddAttrib(1), 8);
	EXPECT_TRUE(Module::PropIsUse(106, 22) && Module::PropIsUse(1, 106, 22));
	// ModuleIsHaveProp(0) was true while the fragment lay unplaced and turns false once it is
	// placed, though the bag count stays 1.
	EXPECT_FALSE(Module::PropIsUse(2, 106, 22) || Module::PropIsUse(106, 23) || Module::ModuleIsHaveProp(0));
	Give(106, 25);
	EXPECT_FALSE(Module::Insert(1, 4, Fragment(4))) << "the place is taken";
	EXPECT_TRUE(Module::Insert(1, 0, Fragment(4)));
	EXPECT_EQ(Module::GetAddAttrib(1), 16);
	// A saved entry that leads to no row must add nothing and break nothing: the sum stays 8 + 8 =
	// 16.
	Module::Of(1).CollectProgressDic["7"] = 99;
	EXPECT_EQ(Module::GetAddAttrib(1), 16) << "of a row that is no more";
}

TEST_F(CollectionsTest, GiveLostFragmentsBackOnce) {
	Module::ReissueProp();
	EXPECT_EQ(BackpackModule::GetPropNum(106), 0);
	WorldRecords::Progress().PassEventID.push_back(20021);
	GameInfoData::Me->threeConsumerData->ThreeConsumerLevelStartNmDic["20010"] = 1;
	auto *chest = MapInfoModule::GetMapWidgetNature(MapInfoModule::OnScene, 1001, WidgetIds::WeevilChest);
	ASSERT_TRUE(chest);
	Module::ReissueProp();
	EXPECT_EQ(BackpackModule::GetPropNum(106), 0);
	// The passed event and the noted level are not enough; only the used chest makes the loss
	// count.
	chest->SetIsUse(true);
	// The second round must add nothing: 13 stays 13 and does not become 26.
	for (int i = 0; i < 2; i++) {
		Module::ReissueProp();
		EXPECT_EQ(BackpackModule::GetPropNum(106), 13);
	}
}

TEST_F(CollectionsTest, TalismansAreMadeAndWornInTwoPlaces) {
	auto &healer = *CSV::talisman_def::Get(2);
	Give(PropType::TalismanShard, 2, 9);
	EXPECT_FALSE(Talismans::Advance(healer) || TalismanModule::IsShowRedPoint());
	// Now there are 9 + 12 = 21 shards. Two steps take 20 together and leave 1, so the third is
	// refused.
	Give(PropType::TalismanShard, 2, 12);
	EXPECT_TRUE(TalismanModule::IsShowRedPoint());
	EXPECT_TRUE(Talismans::Advance(healer) && Talismans::Advance(healer));
	EXPECT_FALSE(Talismans::Advance(healer));
	EXPECT_EQ(Talismans::Owned(2)->advanceLv, 2);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::TalismanShard, 2), 1);
	Give(PropType::TalismanShard, 1, 10);
	EXPECT_TRUE(Talismans::Advance(*CSV::talisman_def::Get(1)));
	Talismans::PutOn(2, 1);
	// Slot 1 is taken over: talisman 2 is pushed out and becomes the only unworn one.
	Talismans::PutOn(1, 1);
	EXPECT_FALSE(Talismans::IsWorn(2));
	EXPECT_EQ(Talismans::In(1)->ID, 1);
	EXPECT_THAT(Talismans::Unworn(), testing::ElementsAre(2));
	Talismans::Owned(2)->advanceLv = 5;
	EXPECT_EQ(Talismans::NextNeed(healer), 0);
}

} // namespace
