/*
 * Plays the pet-house screens as a player would, by tapping node paths, and then checks the house,
 * the items held and the progress. A test first fills its world with Add, AddIn and Give, opens
 * one panel and follows the confirmations from there, so the taps depend on which panel the one
 * before has left open. Refusals are checked beside successes by the number of the message told.
 * The paid reset also goes through an online account, whose balance and failures the test sets.
 */
#include "game/app/media/ColorUtil.h"
#include "game/pets/house/BuddyCabinPanel.h"
#include "game/pets/house/assist/BuddyCabinFormUpPanel.h"
#include "game/pets/house/parting/BuddyCabinFreePanel.h"
#include "game/pets/house/parting/BuddyCabinResetPanel.h"
#include "game/save/FileSaveData.h"
#include "tests/game/net/Online.h"
#include "tests/game/pets/PetScreens.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

namespace {

class PetHouse : public PetScreens {
protected:
	const std::string Free = "BuddyCabinFreePanel/", Reset = "BuddyCabinResetPanel/", FormUp = "BuddyCabinFormUpPanel/";
};

TEST_F(PetHouse, OpensForThreeThingsAndPaysEachRewardOnce) {
	auto find = [](int thing) {
		Give({106, thing}, 1);
		LoadPanel::ClosePanel("SolvingPuzzlesInfoPanel");
	};
	Open<BuddyCabinPanel>();
	find(11);
	find(12);
	Tap("BuddyCabinPanel/House");
	Tap("UnLockPetHousePanel/True");
	// With only 11 and 12 in hand the confirmation takes nothing. The same button is tapped again
	// once 13 is found, without going back through House, and this time the things are used up.
	EXPECT_EQ(Held({106, 11}), 1);
	find(13);
	Tap("UnLockPetHousePanel/True");
	EXPECT_EQ(Held({106, 11}), 0);

	Tap("BuddyCabinPanel/House");
	Tap("BuddyCabinHousePanel/LvUp");
	EXPECT_TRUE(Told(191));
	// One gold more than the price of 40, so that the 1 left over shows exactly what was taken.
	Give({1, 10002}, 8), Give({1, 10010}, 5), Give(Items::Gold, 41);
	Tap("BuddyCabinHousePanel/LvUp");
	EXPECT_EQ(Progress().PetHouseLv, 2);
	EXPECT_EQ(Held(Items::Gold), 1);

	const std::string rows = "BuddyCabinHouseRewardPanel/Scroll View/Viewport/Content/";
	Tap("BuddyCabinHousePanel/Reward");
	// Row 3 is above the house's level 2 and is refused with 1477. Row 1 is tapped twice: the
	// first tap pays with 1479, the second only tells 1478.
	for (auto [level, told] : {std::pair("3", 1477), {"1", 1479}, {"1", 1478}}) {
		Tap(rows + level + "/Button");
		EXPECT_TRUE(Told(told)) << level;
	}
	Tap("BuddyCabinHouseRewardPanel/All");
	// Level 1 was collected by its own row, so All adds just level 2 and leaves 3 out.
	EXPECT_THAT(Progress().GetRewardLv, ElementsAre(1, 2));
	EXPECT_EQ(Held(Biscuit), 10);
	EXPECT_FALSE(Shown("BuddyCabinPanel/House/RedPoint"));
}

TEST_F(PetHouse, TheLineUpIsPickedFromTheList) {
	auto boar = Add(Boar), first = Add(Gull, 30), second = Add(Fox);
	auto pick = [&](const std::shared_ptr<Pet> &pet) {
		Tap("BuddyCabinListPanel/Pets", pet);
		Tap("BuddyCabinListPanel/Details/Fight");
		EXPECT_FALSE(IsOpen("BuddyCabinListPanel"));
	};
	Open<BuddyCabinFormUpPanel>();
	Tap(FormUp + "Feed");
	EXPECT_TRUE(Told(1441));
	Tap(FormUp + "Pet");
	pick(boar);
	// Both go into place 1, so first pushes second out, and second must lose its placement with
	// it.
	for (const auto &assistant : {second, first}) {
		Tap(FormUp + "Assist/Slots", 1);
		pick(assistant);
	}
	EXPECT_TRUE(second->ProjectionDataDic->empty()) << "replaced";
	// 6% of 66 is 3.96, and the fraction is dropped, not rounded up to 4.
	EXPECT_EQ(Read(FormUp + "Assist/Attack"), Word(1409) + "+3") << "6% of 66";

	// One tap uses one fodder and adds 10: 66 becomes 76, which is 38% of 200, and the second
	// fodder stays.
	boar->FoodValue = 66;
	Give(Fodder, 2);
	Tap(FormUp + "Feed");
	EXPECT_THAT(Read(FormUp + "Food"), HasSubstr("76/200（38%）"));
	EXPECT_EQ(Held(Fodder), 1);
	Tap(FormUp + "Assist/Slots", 2);
	EXPECT_EQ(Read("UnLockHintPanel/Desc"), "伙伴小屋2级开放");
}

TEST_F(PetHouse, SetsFreeThePlainOnesAndPaysAVipDouble) {
	FileSaveData::Me->GProperty.Vip.IsBuyVIP = true;
	auto plain = Add(Fox), raised = Add(Boar), rare = Add(Foglet), travels = AddIn(Gull, {50}),
	     fights = AddIn(Dog, {1}), locked = Add(Boar);
	locked->IsLock = true;
	raised->StarGrowVauleString = "1.9"; // with others, not with biscuits
	Open<BuddyCabinFreePanel>();
	Tap(Free + "All");
	// The fighting and the locked pet are not listed at all. Of the four that are, All marks only
	// plain, as the house shows after the confirmation: travels, rare and raised are still there.
	EXPECT_THAT(Listed(Free + "Pets"), ElementsAre(travels, rare, plain, raised));
	EXPECT_EQ(Read(Free + "Refund/Scroll View/Viewport/Content/0/Text"), "4");
	Tap(Free + "True");
	EXPECT_THAT(Read("SmallHintPanel/Desc"), HasSubstr(Word(2410)));
	Tap("SmallHintPanel/True");
	EXPECT_THAT(House(), UnorderedElementsAre(raised, rare, travels, fights, locked));
	EXPECT_EQ(Held(Biscuit), 4);

	raised->StarLv = 5; // more than its kind has
	Tap(Free + "SearchBtn");
	Tap(Free + "Search/StarNum/5");
	Tap(Free + "Search/StarNum/2");
	EXPECT_THAT(Listed(Free + "Pets"), ElementsAre(rare));
	Tap(Free + "Search/PetType/4");
	EXPECT_EQ(Read(Free + "Pets/Null"), Word(2558)) << "there are others, whom the filter hides";
}

TEST_F(PetHouse, WhoGuardsTheMuseumOrAnIslandIsNotSetFreeWithThePlainOnes) {
	Add(Fox);
	auto inMuseum = Add(Fox), onIsland = Add(Fox);
	// Neither duty is a placement of the kind AddIn makes: one is kept in otherProjectionDataDic,
	// the other in islandList. Marking the plain ones has to look at both, or these foxes would go
	// with the first.
	inMuseum->otherProjectionDataDic["61_1"] = "0_0";
	onIsland->islandList = {5};
	Open<BuddyCabinFreePanel>();
	Tap(Free + "All");
	Tap(Free + "True");
	Tap("SmallHintPanel/True");
	EXPECT_THAT(House(), UnorderedElementsAre(inMuseum, onIsland));
}

TEST_F(PetHouse, AResetGivesBackWhatWasSpent) {
	auto pet = Add(Boar, 10, 3);
	Open<BuddyCabinResetPanel>();
	Tap(Reset + "Pets", pet);
	Tap(Reset + "True");
	EXPECT_EQ(pet->StarStrengthenLV, 0);
	EXPECT_EQ(Held(Biscuit), 26);
	Tap(Reset + "AwakenTop");
	Tap(Reset + "Pets", pet);
	Tap(Reset + "True");
	EXPECT_EQ(pet->awakenLv, 0);
	// Three awakenings used 1 + 1 + 2 boars, so four come back beside the pet itself.
	EXPECT_EQ(House().size(), 5u) << "one, one, and one that had been awakened with another";
	EXPECT_TRUE(Told("小野猪*4"));
	EXPECT_EQ(Held(BeastStone), 6);
	EXPECT_EQ(Read(Reset + "Pets/Null"), Word(2388));
}

TEST_F(PetHouse, AResetAboveLevel30NeedsTheWholePriceAndNoMore) {
	Online::LogIn(game, 39);
	// Two pets are just above level 30 and one is exactly on it, which tests the limit from both
	// sides. The fourth is tapped when three are picked already.
	Records<Pet> pets{Add(Boar, 31, 1), Add(Gull, 31, 1), Add(Dog, 30), Add(Fox, 1)};
	Open<BuddyCabinResetPanel>();
	for (const auto &pet : pets) Tap(Reset + "Pets", pet);
	EXPECT_EQ(Read(Reset + "Price/Num"), InRed("40")) << "he has 39";
	Tap(Reset + "True");
	EXPECT_TRUE(Told(456));

	Online::LogIn(game, 40);
	Online::Do("spoil /pay/consumeGoods code 500");
	// The spoiled call makes the first round fail, so the pet keeps level 31 and no biscuits
	// arrive. The second round goes through and brings level 0.
	for (int level : {31, 0}) {
		LoadPanel::ClosePanel("ShowHintInfoPanel");
		Tap(Reset + "True");
		Tap("SmallHintPanel/True");
		EXPECT_EQ(pets[0]->StarStrengthenLV, level);
		EXPECT_EQ(Held(Biscuit) > 0, level == 0);
	}
	// All 40 went in the successful round, so the failed one had cost nothing.
	EXPECT_EQ(Online::Diamonds(), 0);
	EXPECT_EQ(pets[3]->StarStrengthenLV, 1) << "a fourth was not picked";
}

} // namespace
