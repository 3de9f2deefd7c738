/*
 * Checks that hero, backpack, pets and surroundings are kept apart by world and follow the player
 * when the map changes. For the current world the stores in GameInfoData and the records in
 * PlayerData share their objects, and JoinWithPlayer restores that after loading. Map 1 belongs to
 * one world and map 1000 to the other, which is saved under 0.
 */
#include "game/modes/remademap/MapStores.h"
#include "engine/base/Json.h"
#include "game/items/Backpack.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "game/world/WorldBaseInfo.h"

#include <gtest/gtest.h>

using namespace RemakeMap;

namespace {

class MapStores : public testing::Test {
protected:
	// The stores are global, so each test clears them before and after itself.
	void SetUp() override { PlayerData::Clear(); }
	void TearDown() override { PlayerData::Clear(); }

	static void Carry(int item) {
		PlayerData::GetbackpackInfo()->PropList.push_back(std::make_shared<PropInfo>(PropInfo{.ID = item}));
	}
	/// Saves and loads the stores and the player's own records, as the slot's files do.
	static void SaveAndLoad() {
		GameInfoData &stores = *GameInfoData::Me;
		PlayerData &player = *PlayerData::Me;
		// The record is emptied between writing and reading, so that nothing but the text can
		// bring its contents back.
		auto again = [](auto &record) {
			Json saved = Json::Parse(SavedText(record)).value();
			record = {};
			ReadSaved(record, saved);
		};
		again(stores.MapManager);
		again(stores.HeroDataManager);
		again(stores.BackpackManager);
		again(stores.PetHouseManager);
		again(stores.EnvironmentDataManager);
		// Hero and backpack are read into new objects, apart from those in the stores, until
		// JoinWithPlayer links the two sides.
		Shared<HeroInfo> hero;
		ReadSaved(*hero, Json::Parse(SavedText(*player.hero)).value());
		player.hero = hero;
		Shared<Backpack> backpack;
		ReadSaved(*backpack, Json::Parse(SavedText(*player.backpackInfo)).value());
		player.backpackInfo = backpack;
		JoinWithPlayer();
	}
};

}

TEST_F(MapStores, EachWorldKeepsItsOwn) {
	PlayerData::GetHero()->ID = 3;
	PlayerData::GetWorldInfo()->WeatherID = 55;
	Carry(10);

	// A world entered for the first time begins with a blank hero and an empty backpack; hero 3
	// and item 10 wait in the world that was left.
	MapManager::SwichMapType(MapType::主线重做, 1);
	EXPECT_EQ(PlayerData::GetHero()->ID, 0);
	EXPECT_TRUE(PlayerData::GetbackpackInfo()->PropList.empty());
	PlayerData::GetHero()->ID = 4;
	PlayerData::GetWorldInfo()->WeatherID = 56;
	PlayerData::GetWorldInfo()->TheWorldTimeLong = 5000;
	PetHouseManager::AddPet(1, std::make_shared<Pet>());
	SaveAndLoad();
	EXPECT_EQ(PlayerData::GetHero()->ID, 4);
	EXPECT_EQ(PlayerData::GetWorldInfo()->TheWorldTimeLong, 5000);
	// World 0 is read by its number while the other one is current, so its weather was saved and
	// loaded too.
	EXPECT_EQ(PlayerData::GetWorldInfo(0)->WeatherID, 55);
	EXPECT_EQ(PlayerData::GetPetHouse().size(), 1);

	MapManager::SwichMapType(MapType::主线地图, 1000);
	EXPECT_EQ(PlayerData::GetHero()->ID, 3);
	EXPECT_EQ(PlayerData::GetWorldInfo()->WeatherID, 55);
	EXPECT_EQ(PlayerData::GetbackpackInfo()->PropList[0]->ID, 10);
	EXPECT_TRUE(PlayerData::GetPetHouse().empty());

	// Nothing of this game reaches the next one.
	MapManager::SwichMapType(MapType::主线重做, 1);
	PlayerData::Clear();
	EXPECT_EQ(MapManager::GetMapType(), MapType::主线地图);
	EXPECT_TRUE(GameInfoData::Me->HeroDataManager.heroDatas.empty());
}

TEST_F(MapStores, TakeWhatIsGivenToTheWorldOfAMap) {
	constexpr int Remade = 1, Home = 1000;
	Shared<HeroInfo> hero;
	Shared<Backpack> backpack;
	Shared<WorldBaseInfo> world;
	auto pet = std::make_shared<Pet>();
	HeroDataManager::AddHeroData(Remade, hero);
	BackpackManager::AddItem(Remade, backpack);
	EnvironmentDataManager::AddWorldBaseInfo(Remade, world);
	PetHouseManager::AddPet(Remade, pet);
	// Giving something to a world that is not current leaves the player's own records alone.
	EXPECT_NE(PlayerData::GetHero(), &*hero);

	MapManager::SwichMapType(MapType::主线重做, Remade);
	// Addresses are compared: the player gets the given objects themselves, not copies.
	EXPECT_EQ(PlayerData::GetHero(), &*hero);
	EXPECT_EQ(PlayerData::GetbackpackInfo(), &*backpack);
	EXPECT_EQ(PlayerData::GetWorldInfo(), &*world);
	// Removing the pet under the other map must not touch this world's house.
	PetHouseManager::RemovePet(Home, pet);
	EXPECT_EQ(PlayerData::GetPetHouse(), Records<Pet>{pet});
	PetHouseManager::RemovePet(Remade, pet);
	EXPECT_TRUE(PlayerData::GetPetHouse().empty());
}

// The first items go into the backpack that the store shares with the player; the file then holds it twice.
TEST_F(MapStores, WhatWasTakenAfterLoadingStaysAway) {
	Carry(10);
	PlayerData::GetHero()->ID = 3;
	SaveAndLoad();
	// If store and player held separate backpacks after loading, item 10 would still lie in one of
	// them.
	PlayerData::GetbackpackInfo()->PropList.clear();
	EXPECT_TRUE(PlayerData::GetbackpackInfo()->PropList.empty());
	PlayerData::GetHero()->ID = 5;
	EXPECT_EQ(HeroDataManager::GetHeroData()->ID, 5);
}

TEST_F(MapStores, AreWrittenByTheNumberOfTheWorld) {
	EXPECT_EQ(SavedText(GameInfoData::Me->HeroDataManager), R"({"heroDatas":{}})");
	PetHouseManager::AddPet(1, std::make_shared<Pet>());
	PetHouseManager::AddPet(1000, Shared<Records<Pet>>());
	Json saved = Json::Parse(SavedText(GameInfoData::Me->PetHouseManager)).value()["petHouses"];
	// World 1 was added first and is written first, though 0 is the lower number.
	EXPECT_EQ(saved.Members()[0].first, "1");
	EXPECT_EQ(saved["0"].Write(), "[]");
	// Text where a number belongs, and a world whose key is no number, are refused with SaveError.
	EXPECT_THROW(ReadSaved(*HeroDataManager::GetHeroData(), Json::Parse(R"({"ID":"x"})").value()), SaveError);
	EXPECT_THROW(ReadSaved(GameInfoData::Me->HeroDataManager, Json::Parse(R"({"heroDatas":{"x":{}}})").value()),
	             SaveError);
}
