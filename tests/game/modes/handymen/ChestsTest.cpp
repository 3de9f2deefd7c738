/*
 * Checks the chests that helpers open with fragments: what an opening costs, what it gives, and
 * when it is refused. Each test writes one chest row with chosen contents, hands out fragments,
 * opens the chest through the rules and compares results, fragments and belongings. Chances are 0
 * or 10000, which is certain, so nothing depends on luck.
 */
#include "game/shop/FileShopInfo.h"
#include "game/world/WorldRecords.h"
#include "tables/box_def.h"
#include "tests/game/modes/handymen/Helpers.h"

namespace {

using Rules = HandyManModule;

class HelpersChests : public HelpersTest {
protected:
	/// Ten fragments each; `contents` are the lists of a row.
	const CSV::box_def &Chest(const std::string &contents, int fragments) {
		Change(CSV::box_def::ms_table, "[{\"id\": 9001, \"type\": 1, \"frags\": 10, " + contents + "}]");
		BackpackModule::ResetPropNum(PropType::ChestFragment, 9001, 0);
		if (fragments) Give(PropType::ChestFragment, 9001, fragments);
		return *CSV::box_def::Get(9001);
	}
	static int Fragments() { return Owned(PropType::ChestFragment, 9001); }
	static constexpr const char *Certain =
	    R"("item_types": [1], "item_ids": [10002], "item_nums": [3], "probability": [10000])";
	static constexpr const char *Empty =
	    R"("item_types": [1], "item_ids": [10002], "item_nums": [3], "probability": [0])";
};

} // namespace

TEST_F(HelpersChests, AChestTakesItsFragmentsAndGivesWhatWasFound) {
	auto &chest = Chest(Certain, 125);
	// `opened` is a reference and follows the counter, while `timber` keeps the number from
	// before.
	int timber = Owned(PropType::Material, Timber), &opened = WorldRecords::Happened().OpenBoxTimes;
	// The 125 fragments would pay for twelve openings, but one go is limited to ten. Their finds
	// are merged into a single entry of 30.
	EXPECT_EQ(Rules::GetShopMaxNum(chest), 10);
	EXPECT_EQ(Rules::OpenMax(chest)[0]->Num, 30);
	EXPECT_EQ(Fragments(), 25);
	EXPECT_EQ(Rules::OpenOne(chest)[0]->Num, 3);
	EXPECT_EQ(Rules::OpenOne(chest)[0]->Num, 3);
	EXPECT_TRUE(Rules::OpenOne(chest).empty());
	EXPECT_EQ(Fragments(), 5);
	EXPECT_FALSE(Rules::GetBoxRedPoint(1) && Rules::GetShopMaxNum(chest));
	EXPECT_EQ(Owned(PropType::Material, Timber), timber + 36);
	EXPECT_EQ(opened, 12);
}

TEST_F(HelpersChests, AChestWithNothingInsideCostsNothing) {
	auto &chest = Chest(Empty, 30);
	EXPECT_TRUE(Rules::OpenMax(chest).empty());
	EXPECT_EQ(Fragments(), 30);
	EXPECT_TRUE(Rules::OpenOne(chest).empty());
	EXPECT_EQ(Fragments(), 30);
}

TEST_F(HelpersChests, TalentsComeAsOftenAsTheyCount) {
	auto &chest = Chest(
	    R"("item_types": [1402, 1402, 1402], "item_ids": [10, 102, 2], "item_nums": [1, 1, 1],
		"probability": [10000, 10000, 10000])",
	    100);
	Rules::OpenMax(chest);
	auto &talents = PlayerData::Me->ThisFileShopInfo->TalentList;
	EXPECT_EQ(std::ranges::count(talents, 10), 1);
	EXPECT_EQ(std::ranges::count(talents, 102), 1) << "to have it twice brings nothing";
	// Talent 2 counts up to five times and the others once. OpenMax therefore stops after five of
	// ten possible openings, when nothing is left to win, and 50 fragments remain.
	EXPECT_EQ(std::ranges::count(talents, 2), 5);
	EXPECT_EQ(Fragments(), 50);
	EXPECT_FALSE(Rules::IsAnythingLeft(chest));
	EXPECT_FALSE(Rules::IsWorthOpening(chest));
}

TEST_F(HelpersChests, AHelperIsReceivedOnlyOnce) {
	auto &chest = Chest(
	    R"("item_types": [506, 1], "item_ids": [10010, 10002], "item_nums": [1, 3], "probability": [10000, 10000])", 30);
	EXPECT_EQ(Rules::OpenOne(chest).size(), 2u);
	// Two openings are paid for, but the helper is already there, so only the timber comes, in one
	// entry.
	auto again = Rules::OpenMax(chest);
	ASSERT_EQ(again.size(), 1u);
	EXPECT_EQ(again[0]->Type, PropType::Material);
	EXPECT_EQ(Fragments(), 0);
}
