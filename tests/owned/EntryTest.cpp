#include "tests/owned/Entry.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "tests/Game.h"

TEST(Entry, SnaresCatchSomethingButNothingOfThemIsLost) {
	Game game;
	game.Begin("trapper");
	auto &places = PlayerData::Me->snaresSystem->PlaceSnaresDic;
	auto snare = places["10011"] = std::make_shared<Snares>(Snares{.ID = 1, .SceneID = 1001});
	Owned set = Owned::Now();
	snare->StateID = 1;
	snare->PetList.push_back(std::make_shared<Pet>(Pet{.ID = 11002}));
	Owned full = Owned::Now();
	snare->PetList.clear();
	Owned empty = Owned::Now();
	places.Clear();
	Owned gone = Owned::Now();

	EXPECT_TRUE(Entry::Slips(set, full).empty());
	EXPECT_FALSE(Entry::Slips(full, empty).empty());
	EXPECT_FALSE(Entry::Slips(set, gone).empty());
}
