/*
 * Tries the rules of Entry::Slips on a running game. The tests take an inventory, change the
 * game's data or its calendar, and judge the difference to a second inventory. Where a rule reads
 * the live game, its state has to be set before Slips is called.
 */
#include "tests/owned/Entry.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/holiday/FestivalChallenge.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"
#include "tests/Game.h"
#include "tests/game/tasks/Calendar.h"

TEST(Entry, SnaresCatchSomethingButNothingOfThemIsLost) {
	Game game;
	game.Begin("trapper");
	auto &places = PlayerData::Me->snaresSystem->PlaceSnaresDic;
	// The local pointer and the dictionary share one snare, so the changes below show up in the
	// inventories.
	auto snare = places["10011"] = std::make_shared<Snares>(Snares{.ID = 1, .SceneID = 1001});
	Owned set = Owned::Now();
	snare->StateID = 1;
	snare->PetList.push_back(std::make_shared<Pet>(Pet{.ID = 11002}));
	Owned full = Owned::Now();
	// Only the catch is emptied and the state stays, so the slip between full and empty can come
	// from the lost pet alone.
	snare->PetList.clear();
	Owned empty = Owned::Now();
	places.Clear();
	Owned gone = Owned::Now();

	EXPECT_TRUE(Entry::Slips(set, full).empty());
	EXPECT_FALSE(Entry::Slips(full, empty).empty());
	EXPECT_FALSE(Entry::Slips(set, gone).empty());
}

TEST(Entry, ABeastLeavesSomethingOnlyWhileAnInvasionRuns) {
	constexpr int Claw = 15501;
	Game game;
	game.Begin("settled");
	Owned before = Owned::Now();
	DropModule::AddDropProp(HomeInvasionModule::SpecialItem, Claw, 1, DropPropWay::其他);
	// The claw is the same in both rounds; the flag alone decides whether it is explained.
	for (bool isRunning : {false, true}) {
		PlayerData::Me->homeInvasion->InvasionIsHappen = isRunning;
		EXPECT_EQ(Entry::Slips(before, Owned::Now()).empty(), isRunning);
	}
}

TEST(Entry, OnlyWhoWasOnTheCausewayBringsWounds) {
	Game game;
	game.Begin("settled");
	auto pet = std::make_shared<Pet>(Pet{.UnitID = "11002_1", .ID = 11002});
	PlayerData::GetPetHouse().push_back(pet);
	std::string &health = pet->ProjectionHpDataDic[KeyOf(PetProjectionType::外出布阵)];
	for (bool wasAlong : {false, true}) {
		// The first round leaves the health at 0.5, so it is put back before the next inventory.
		health = "1";
		if (wasAlong) OutMapSystem::Instance->outBackpack.petList = {pet};
		Owned before = Owned::Now();
		health = "0.5";
		// In the second round this empties a list that the first inventory had counted, and that
		// loss is the cause which explains the wound. In the first round the list was empty all
		// along.
		OutMapSystem::Instance->outBackpack.petList.clear();
		EXPECT_EQ(Entry::Slips(before, Owned::Now()).empty(), wasAlong);
	}
}

TEST(Entry, AFestivalPaysWhenItIsOverAlsoOnAWrongDate) {
	constexpr int Spring = 3;
	Game game;
	game.Begin("settled");
	FestivalModule::UpdateHolidayInfo(Spring);
	GameInfoData::Me->festival->FightChallengeDic["0"] = FestivalChallenge::Beaten;
	Owned earned = Owned::Now();
	SetCalendar({2026, 6, 1});
	game.Pass(0.1);
	Owned paid = Owned::Now();
	EXPECT_TRUE(Entry::Slips(earned, paid).empty());
	SetCalendar({2026, 3, 2, 12});
	game.Pass(0.1);
	// Judged from the unpaid state again, so the later date must be explained by itself.
	EXPECT_TRUE(Entry::Slips(earned, Owned::Now()).empty());
	// Without any change the check above would hold for no reason.
	EXPECT_FALSE(earned.ChangesTo(Owned::Now()).empty());
}
