/*
 * Provides the base for tests that play through the pet screens: it begins a game without pets,
 * puts companions and goods in place, and taps and reads panels by their node paths. Pets are
 * written straight into the player's house, so a test can begin at any level without playing up to
 * it. Taps are carried out as game commands, after which the static helpers look at what the
 * canvas shows or the backpack holds.
 */
#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/Items.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

/// A hero on the beach who has no pets yet, with the game's own tables.
class PetScreens : public PlayingTest {
protected:
	enum Species { Dog = 10030, Crab = 11001, Boar = 11002, Gull = 11003, Fox = 11005, Foglet = 11021 };
	static constexpr ItemKind Biscuit{509, 10074}, Bell{509, 10075}, BeastStone{509, 20011}, BirdStone{509, 20012},
	    Fodder{1, 10080}, CulturePoint{500, 301};
	using Entry = IntoBuddyCabinListPanelType;

	void SetUp() override { game.Begin("ashore"); }

	static Records<Pet> &House() { return PlayerData::GetPetHouse(); }
	static ExplorationSchedule &Progress() { return *PlayerData::Me->explorationSchedule; }
	static void GoHome() { PlayerData::GetHero()->MoveState.MapID = 1000; }
	static void Give(ItemKind item, int count) {
		DropModule::AddDropProp(item.type, item.id, count, DropPropWay::其他);
	}
	static int Held(ItemKind item) { return BackpackModule::GetPropNum(item); }

	// Returns a shared pointer to the very pet in the house, which stays usable after the house is
	// cleared. Level and awakening are set without cost or check, so the caller must choose values
	// that fit together. The species must exist, because the result of CreatPet is used at once.
	static std::shared_ptr<Pet> Add(int species, int level = 0, int awakenLv = 0) {
		auto pet = House().emplace_back(PetData::CreatPet(species));
		PetData::SetPetUnitID(House(), *pet);
		pet->StarStrengthenLV = level;
		pet->awakenLv = awakenLv;
		return pet;
	}
	static std::shared_ptr<Pet> AddIn(int species, std::initializer_list<int> lineUps) {
		auto pet = Add(species);
		// Line-up 3 is the home guard, whose place also names a map; the others take just two
		// numbers.
		for (int type : lineUps) pet->ProjectionDataDic[AsText(type)] = type == 3 ? "4_4_101" : "1_0";
		return pet;
	}
	static void OpenList(Entry entry = Entry::点击图标, int slot = 0) {
		Open<BuddyCabinListPanel>()->Init(entry, slot);
	}
	static Records<Pet> Listed(const std::string &grid) { return Canvas::Node()->Find<PetGrid>(grid)->Pets(); }

	void Tap(const std::string &path) { Do("tap [" + path + "]"); }
	/// An entry of a list that scrolls.
	void Tap(const std::string &list, int entry) { Tap(list + "/Scroll View/Viewport/Content/" + AsText(entry)); }
	// Waits a moment so that the grid can fill, then turns the pet into his position. He must be
	// listed: for a missing one the search ends at the size of the list, an entry that does not
	// exist.
	void Tap(const std::string &grid, const std::shared_ptr<Pet> &pet) {
		Game::Pass(0.05);
		auto pets = Listed(grid);
		Tap(grid, int(std::ranges::find(pets, pet) - pets.begin()));
	}
	/// In a moment.
	static void TapTwice(const std::string &path) {
		// Worked out once, before the first press, so that both taps land on the same spot even if
		// the first one moves the node.
		Vec2 place = Canvas::ToScreen(Canvas::Node()->At(path)->WorldPos());
		for (int taps = 0; taps < 2; taps++) {
			Input::Press(place);
			Game::Pass(0.05);
			Input::Release();
			Game::Pass(0.1);
		}
		Game::Pass(0.5);
	}
	/// Whether a text with that part floats over the screens.
	static bool Told(std::string_view part) {
		// Toasts that are no longer visible do not count, so ask soon after the tap that should
		// raise one.
		return std::ranges::any_of(Canvas::Node()->At("GameHintPanel/SuspensionList")->All<Text>(), [&](auto &toast) {
			return toast->node->Visible() && toast->text.find(part) != std::string::npos;
		});
	}
	static bool Told(int word) { return Told(Word(word)); }
	static bool Shown(const std::string &path) {
		// A node that does not exist counts as hidden, which suits panels that are already closed.
		NodeRef node = Canvas::Node()->Child(path);
		return node && node->Visible();
	}
};
