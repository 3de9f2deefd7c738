/*
 * Checks through the real screens that feeding, locking and disabling a skill reach both a copied
 * pet and its original in the house. Each test places pets, has the copies made, taps a control
 * and then compares both objects. The last one checks which guards are sent home when too many are
 * placed.
 */
#include "game/fight/engine/SkillGroupInfoPanel.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/world/entry/SaveCorrections.h"
#include "tests/game/pets/PetScreens.h"

namespace {

/// Guards and those on an expedition are copies. Whatever is done to one is done to the companion itself.
class PetCopies : public PetScreens {
protected:
	const std::string Sheet = "PlayerInfoPanel/Content/BG/1/";
	static Records<Pet> &Guards() { return PlayerData::Me->homeInvasion->PlacePetList; }
};

TEST_F(PetCopies, AGuardThatIsFedOnTheSheetHasEaten) {
	auto dog = AddIn(Dog, {3});
	dog->FoodValue = 20;
	PetData::GetHomePetProjection();
	Give(Fodder, 5);
	LoadPanel::AddPanel("PlayerInfoPanel");
	PlayerInfoPanel::Me->Init(4);
	// Three pieces of 10 raise 20 to 50, and two of the five are left.
	for (int i = 0; i < 3; i++) Tap(Sheet + "Right/4/Feed");
	EXPECT_EQ(dog->FoodValue, 50);
	EXPECT_EQ(Guards()[0]->FoodValue, 50);
	EXPECT_EQ(Held(Fodder), 2);
	EXPECT_FALSE(Shown(Sheet + "Left/2/Free")) << "it is on duty";
}

TEST_F(PetCopies, LocksAndSkillsOfAnExpeditionHoldAtHome) {
	auto boar = AddIn(Boar, {201});
	boar->petStateData2 = {2, 0};
	OutMapSystem &maps = *OutMapSystem::Instance;
	maps.playerData.MapID = 100000;
	PetData::NewMapPetUp();
	auto copy = maps.outBackpack.petList.at(0);
	// If both were the same object, the comparisons below would hold without anything being
	// carried over.
	ASSERT_NE(copy, boar);
	OpenList(Entry::新副本);
	Tap("BuddyCabinListPanel/Details/Lock");
	EXPECT_TRUE(copy->IsLock);
	EXPECT_TRUE(boar->IsLock);

	Open<SkillGroupInfoPanel>()->Init(copy, true);
	NodeRef skill = Canvas::Node()->At("SkillGroupInfoPanel/Type1/Scroll View/Viewport/Content")->Child(0);
	Tap("SkillGroupInfoPanel/Type1/Scroll View/Viewport/Content/" + skill->name + "/Desc/Disable");
	// The row's node is named after the skill id, which is how the tapped row is matched with the
	// stored id.
	EXPECT_EQ(boar->DisabledSkillIDs.at(0), ToInt(skill->name));
	EXPECT_EQ(boar->DisabledSkillIDs, copy->DisabledSkillIDs);
}

TEST_F(PetCopies, OnlyMoreGuardsThanAnyMapHoldsAreSentHome) {
	constexpr int Most = 3; // on the roomier of two maps
	Records<Pet> guards;
	for (int i = 0; i < Most + 1; i++) {
		guards.push_back(Add(Dog));
		guards.back()->ProjectionDataDic["3"] = Format("{0}_4_1002", 4 * i);
	}
	// The current map has only two places, yet three guards stay: the limit is that of the
	// roomiest map.
	PlayerData::Me->homeInvasion->MapID = 1001; // with two places
	// The second pass must find nothing more to remove.
	for (int times = 0; times < 2; times++) {
		SaveCorrections::SendSurplusGuardsHome();
		EXPECT_EQ(PetData::GetHomePetNum(), Most);
	}
	EXPECT_TRUE(guards.back()->ProjectionDataDic->empty());
}

} // namespace
