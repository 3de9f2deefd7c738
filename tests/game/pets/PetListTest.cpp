/*
 * Plays the companion list and the screens reached from it: the warehouse, feeding, breakthrough,
 * awakening and the codex. OpenList shows the list for one entry point, which decides who is
 * listed, in what order and with which buttons; taps then change the chosen pet, and the tests
 * look at the pets and the panel. One pet may be recorded in several places at once, in the house,
 * as the hero's fighter and among the home defenders, so many checks make sure that these agree
 * after a change. Pauses give the list time to build its cells and scroll.
 */
#include "engine/ui/Scroll.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/PetOrder.h"
#include "game/pets/growth/AwakenPanel.h"
#include "game/pets/house/BuddyCabinBookPanel.h"
#include "game/pets/house/BuddyCabinInfoPanel.h"
#include "game/pets/widgets/PetTexts.h"
#include "tables/game_para.h"
#include "tables/pet_def.h"
#include "tests/game/pets/PetScreens.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class PetList : public PetScreens {
protected:
	const std::string Pets = "BuddyCabinListPanel/Pets", Details = "BuddyCabinListPanel/Details/";

	static std::shared_ptr<Pet> Chosen() { return BuddyCabinListPanel::Me->GetClickPet(); }
	static Records<Pet> &Defenders() { return PlayerData::Me->homeInvasion->PlacePetList; }
	// Collects the visible buttons in the order of this array, not of the screen, so the expected
	// texts must keep the same order.
	std::string Buttons() const {
		std::vector<std::string> shown;
		for (const char *name : {"Strengthen", "GoToAwaken", "Breakthrough", "Advance", "Feed", "Fight", "True"})
			if (Shown(Details + name)) shown.push_back(name);
		return Join(shown, " ");
	}
};

TEST_F(PetList, EachEntryListsItsOwnPets) {
	auto fights = AddIn(Boar, {1}), assists = AddIn(Boar, {2}), guards = AddIn(Dog, {3}), both = AddIn(Gull, {50, 51}),
	     out = AddIn(Gull, {51}), afterBoss = AddIn(Fox, {59}), afterWoods = AddIn(Fox, {202}), crab = Add(Crab);
	// A pet on duty 56 appears under none of the entries below, and neither does the next one,
	// whose ID is changed to 4711 after it was added.
	AddIn(Fox, {56});
	Add(Dog)->ID = 4711;
	// Order counts in the comparison as well as content. The row with the empty list stays last,
	// because the check after the loop reads the panel it leaves open.
	const std::pair<Entry, Records<Pet>> cases[] = {
	    {Entry::点击图标, {fights, assists, guards, both, out, afterBoss, afterWoods, crab}},
	    {Entry::伙伴上阵, {fights, both, out, afterBoss, afterWoods}},
	    {Entry::伙伴助阵, {assists, both, out, afterBoss, afterWoods}},
	    {Entry::野外副本, {both, out, crab}},
	    {Entry::新副本, {}},
	};
	for (const auto &[entry, expected] : cases) {
		OpenList(entry);
		EXPECT_EQ(Listed(Pets), expected) << int(entry);
	}
	EXPECT_EQ(Read("BuddyCabinListPanel/Null"), "") << "there is nobody to choose";
}

TEST_F(PetList, EachScreenHasItsOrder) {
	auto boar = Add(Boar), gull = Add(Gull), levelled = Add(Dog, 9), awake = Add(Dog, 0, 1), abroad = AddIn(Dog, {201}),
	     fights = AddIn(Crab, {1});
	auto sorted = [](void (*sort)(Records<Pet> &)) {
		// Sorts a copy, so that one order cannot influence the next through the house.
		Records<Pet> pets = House();
		sort(pets);
		return pets;
	};
	// Duty comes first for the list, which puts even the unraised fights and abroad in front. For
	// awakening only the fighter leads, and by strength duty does not matter: fights falls behind
	// all three dogs.
	EXPECT_THAT(sorted(PetOrder::ForList), ElementsAre(fights, abroad, awake, levelled, gull, boar));
	EXPECT_THAT(sorted(PetOrder::ForAwakening), ElementsAre(fights, awake, levelled, abroad, boar, gull));
	EXPECT_THAT(sorted(PetOrder::ByStrength), ElementsAre(awake, levelled, abroad, fights, boar, gull));
	OpenList(Entry::野外副本);
	EXPECT_EQ(Buttons(), "") << "who is at home cannot be called from the causeway";
	OpenList();
	EXPECT_EQ(House().front(), fights) << "the house itself is sorted";
}

TEST_F(PetList, OffersTheNextStepOfGrowth) {
	auto pet = Add(Boar);
	// Levels 30 and 60 ask for an awakening before strengthening goes on; at 60 two awakenings are
	// not enough. At 120 a breakthrough is needed, after which the pet can rise to 180, where
	// neither button is left.
	const struct {
		int level, awakenLv, breakthroughs;
		const char *buttons;
	} cases[] = {{29, 0, 0, "Strengthen Advance Feed"},
	             {30, 0, 0, "GoToAwaken Advance Feed"},
	             {60, 2, 0, "GoToAwaken Advance Feed"},
	             {119, 5, 0, "Strengthen Advance Feed"},
	             {120, 5, 0, "Breakthrough Advance Feed"},
	             {120, 5, 1, "Strengthen Advance Feed"},
	             {180, 5, 1, "Advance Feed"}};
	for (auto [level, awakenLv, breakthroughs, buttons] : cases) {
		pet->StarStrengthenLV = level, pet->awakenLv = awakenLv, pet->BreakthroughTimes = breakthroughs;
		OpenList();
		EXPECT_EQ(Buttons(), buttons) << level;
		// One round also follows the button to see that the awakening screen opens with this pet.
		// The list closes on the way, and the next round opens it again.
		if (level != 60) continue;
		Tap(Details + "GoToAwaken");
		Do("see AwakenPanel/Single/Right/Pet/Name 小野猪");
		EXPECT_FALSE(IsOpen("BuddyCabinListPanel"));
		LoadPanel::ClosePanel("AwakenPanel");
	}
	OpenList(Entry::查看属性);
	EXPECT_EQ(Buttons(), "True");
	// The pet is still at level 180, where Advance and Feed were shown. With this row at 0,
	// Advance disappears as well.
	ChangedRows onlyAtHome(CSV::game_para::ms_table, R"([{"id": 112, "para": 0}])");
	OpenList();
	EXPECT_EQ(Buttons(), "Feed");
}

TEST_F(PetList, TellsToPackFeedOnlyForWhoComesAlong) {
	constexpr int RedLizard = 11016;
	for (auto [species, eatsOnTheWay] : {std::pair<int, bool>{Gull, true}, {RedLizard, false}}) {
		// With the house emptied, the new pet is the only one the list can choose, so the details
		// are about its species.
		House().clear();
		Add(species);
		OpenList();
		EXPECT_EQ(Shown(Details + "Hunger"), eatsOnTheWay) << species;
	}
}

TEST_F(PetList, WhoMovesToTheTopOfALongListStaysInView) {
	for (int i = 0; i < 40; i++) Add(Gull);
	OpenList();
	Game::Pass(0.2);
	auto scroll = Canvas::Node()->Find<Scroll>(Pets + "/Scroll View");
	// Position 0 is the bottom and 1 the top. The last pet is tapped there and then moves to the
	// front, so the view has to jump the whole way to follow it.
	scroll->SetPosition({0, 0});
	Tap(Pets, Listed(Pets).back());
	Tap(Details + "FramUp");
	EXPECT_EQ(scroll->Position().y, 1);
}

TEST_F(PetList, OnePetFightsAtATime) {
	auto first = AddIn(Boar, {1}), second = Add(Gull), crab = Add(Crab), guards = AddIn(Dog, {3});
	OpenList();
	Tap(Pets, second);
	Tap(Details + "FramUp");
	EXPECT_EQ(PetData::GetFightPet(), second);
	EXPECT_TRUE(first->ProjectionDataDic->empty());
	// The hero carries a pet record of its own, which must change together with the placements.
	EXPECT_EQ(PlayerData::GetHero()->pet.ID, Gull);
	EXPECT_EQ(Chosen(), second) << "though it has moved up";
	// The crab only serves at home, and the dog is on guard there. Each gets its own refusal, and
	// the fighter stays in place.
	for (auto [pet, refusal] : {std::pair(crab, 380), {guards, 1588}}) {
		Tap(Pets, pet);
		Tap(Details + "FramUp");
		EXPECT_TRUE(Told(refusal));
		EXPECT_EQ(PetData::GetFightPet(), second);
	}
}

TEST_F(PetList, APlaceBeginsWithWhoStandsThereOrWithSomebodyFree) {
	auto fights = AddIn(Boar, {1}), assists = AddIn(Boar, {2}), last = Add(Gull);
	// Nobody stands in support place 2, so the choice falls on the gull, the only one without a
	// duty, and not on a boar that serves elsewhere.
	const std::tuple<Entry, int, std::shared_ptr<Pet>> cases[] = {{Entry::伙伴上阵, 0, fights},
	                                                              {Entry::伙伴助阵, 1, assists},
	                                                              {Entry::伙伴助阵, 2, last},
	                                                              {Entry::点击图标, 0, fights}};
	for (auto &[entry, slot, expected] : cases) {
		LoadPanel::ClosePanel("BuddyCabinListPanel");
		Game::Pass(0.05);
		OpenList(entry, slot);
		EXPECT_EQ(Chosen(), expected) << int(entry) << ", place " << slot;
	}
}

TEST_F(PetList, RetreatAndWarehouseTakeCopiesOffDuty) {
	auto fights = AddIn(Boar, {1, 50}), guards = AddIn(Dog, {3}), last = Add(Gull);
	// The placement alone does not make a defender: the list has to be built from it before the
	// test can see who leaves it.
	PetData::GetHomePetProjection();
	PetLeaving::UpdateDuties();
	ASSERT_EQ(Defenders().size(), 1u);
	OpenList();
	Tap(Details + "PutInWarehouse");
	Tap("SmallHintPanel/False");
	EXPECT_EQ(PetData::GetFightPet(), fights) << "he would have lost his places by a slip";
	Tap(Details + "PutInWarehouse");
	Tap("SmallHintPanel/True");
	EXPECT_EQ(PlayerData::GetHero()->pet.ID, 0);
	EXPECT_THAT(Warehouse::WarehouseSystem::Instance->petList, ElementsAre(fights));
	// The choice passes to the next pet in the list, and the dog's post is untouched by the boar's
	// departure.
	EXPECT_EQ(Chosen(), guards);
	EXPECT_EQ(Defenders().size(), 1u);

	Tap("BuddyCabinListPanel/OneKeyRetreat");
	Tap("SmallHintPanel/True");
	EXPECT_TRUE(guards->ProjectionDataDic->empty());
	EXPECT_TRUE(Defenders().empty());
	// No confirmation is tapped this time, because after the retreat the dog has no duty to lose.
	Tap(Details + "PutInWarehouse");
	EXPECT_EQ(Chosen(), last);
	Tap(Details + "PutInWarehouse");
	EXPECT_EQ(Chosen(), nullptr);
}

/// The next one is chosen by then.
TEST_F(PetList, ADoubleTapPutsOneAwayAndTakesOneOut) {
	for (int count = 0; count < 4; count++) Add(Gull);
	OpenList();
	Do("wait 0.5");
	// Each double tap changes the count by one: 4, 3, 2 and, after taking out, 3. The second pair
	// has to work again, so the block on repeated taps must wear off.
	TapTwice(Details + "PutInWarehouse");
	EXPECT_EQ(House().size(), 3u);
	TapTwice(Details + "PutInWarehouse");
	EXPECT_EQ(House().size(), 2u);
	Tap("BuddyCabinListPanel/Warehouse");
	Do("wait 0.5");
	TapTwice("PetWarehousePanel/Right/Down/TakeOutBtn");
	EXPECT_EQ(House().size(), 3u);
}

TEST_F(PetList, WhoeverWasRaisedIsInSightAfterwards) {
	for (int count = 0; count < 80; count++) Add(Gull);
	auto last = House().back();
	OpenList();
	Do("wait 0.5");
	// Among 80 pets the last one lies far below the visible rows, so the list must scroll to it
	// again after the advance screen closes.
	BuddyCabinListPanel::Me->SetSelectPet(last);
	BuddyCabinListPanel::Me->Redraw();
	Do("wait 0.5");
	Tap(Details + "Advance");
	Tap("BuddyCabinAdvancePanel/Ret");
	Do("wait 0.5");
	EXPECT_EQ(Chosen(), last);
	auto see = [&](const std::string &grid) {
		auto listed = Listed(grid);
		// Cells are named by their position in the list, so the place is looked up anew for each
		// grid. A pet that is missing would give an index past the last cell.
		int place = int(std::ranges::find(listed, last) - listed.begin());
		Do(Format("see [{0}/Scroll View/Viewport/Content/{1}]", grid, place));
	};
	see(Pets);
	AwakenPanel::OpenFor(last);
	Do("wait 0.5");
	see("AwakenPanel/Single/Pets");
}

TEST_F(PetList, ADefenderThatWasReadFromASaveLeavesWithItsPet) {
	auto guards = AddIn(Dog, {3});
	PetData::GetHomePetProjection();
	// Puts an equal pet in place of the same object, as happens after loading. Leave must
	// therefore recognise the defender by more than its pointer.
	Defenders()[0] = PetData::CreatIdenticalPet(*Defenders()[0]);
	PetLeaving::UpdateDuties();
	ASSERT_EQ(Defenders().size(), 1u);
	EXPECT_TRUE(PetLeaving::Leave(guards));
	EXPECT_TRUE(Defenders().empty());
	// The pet has left the house already, so a second call reports failure.
	EXPECT_FALSE(PetLeaving::Leave(guards));
}

TEST_F(PetList, TellsWhereAllCompanionsAre) {
	constexpr int AllAreStored = 12287;
	OpenList();
	EXPECT_EQ(Read(Pets + "/Null"), Word(PetWords::NoPets));
	Add(Boar);
	OpenList();
	EXPECT_EQ(Read(Pets + "/Null"), "");
	// The house is as empty as at the start, but now the warehouse holds a pet, and the text has
	// to say so.
	Tap(Details + "PutInWarehouse");
	EXPECT_EQ(Read(Pets + "/Null"), Word(AllAreStored));
}

TEST_F(PetList, TellsWhyNobodyCanTakeAPlace) {
	constexpr int AllStayAtHome = 16860, AllAreBusy = 16861;
	Add(Crab);
	OpenList(Entry::伙伴上阵);
	EXPECT_EQ(Read(Pets + "/Null"), Word(AllStayAtHome));
	// The crab is still there. One pet that could come but has a duty is enough to change the
	// reason.
	AddIn(Boar, {2});
	OpenList(Entry::伙伴上阵);
	EXPECT_EQ(Read(Pets + "/Null"), Word(AllAreBusy));
}

TEST_F(PetList, FeedsNoMoreThanFits) {
	auto pet = Add(Boar);
	OpenList();
	Tap(Details + "Feed");
	EXPECT_TRUE(Told(351));
	pet->FoodValue = 175;
	Tap(Details + "Feed");
	EXPECT_TRUE(Told(12282));
	Give(Fodder, 10);
	Tap(Details + "Feed");
	// Nine are asked for, but only 25 points are missing. At 10 points each, three fodder fill the
	// pet, the surplus is lost at 200, and seven of ten remain.
	Do("type PetFeedPanel/Count/InputField 9");
	Tap("PetFeedPanel/True");
	EXPECT_EQ(pet->FoodValue, 200);
	EXPECT_EQ(Held(Fodder), 7);
	EXPECT_THAT(Read(Details + "Food"), HasSubstr("200/200"));
}

TEST_F(PetList, BreaksThroughForABell) {
	auto pet = Add(Boar, 120, 5);
	OpenList();
	// Without a bell the confirmation changes nothing. With two, one breakthrough uses one bell,
	// so bells / 2 gives the expected 0 and 1.
	for (int bells : {0, 2}) {
		Give(Bell, bells);
		Tap(Details + "Breakthrough");
		Tap("SmallHintWithIconPanel/True");
		EXPECT_EQ(pet->BreakthroughTimes, bells / 2);
	}
	EXPECT_EQ(Held(Bell), 1);
	EXPECT_THAT(Read(Details + "Pet/Level"), HasSubstr("120/180"));
}

TEST_F(PetList, AFullHouseGetsItsCellsOverSeveralFrames) {
	for (int i = 0; i < 100; i++) Add(Boar);
	OpenList();
	NodeRef cells = Canvas::Node()->At(Pets + "/Scroll View/Viewport/Content");
	// Only 30 cells exist right after opening; the other 70 follow while time passes. Code that
	// needs a later cell must wait for it.
	EXPECT_EQ(cells->Count(), 30);
	Game::Pass(0.1);
	EXPECT_EQ(cells->Count(), 100);
}

TEST_F(PetList, TheCodexFiltersAndKeepsSecrets) {
	const std::string cells = "BuddyCabinBookPanel/Scroll View/Viewport/Content/";
	Open<BuddyCabinBookPanel>()->Init_All();
	EXPECT_EQ(Read(cells + "11021/Name"), "???????");
	EXPECT_TRUE(Shown(cells + "11005/Lock"));
	EXPECT_FALSE(Shown(cells + "11002/Lock"));
	Tap("BuddyCabinBookPanel/SearchBtn");
	Tap("BuddyCabinBookPanel/Search/PetType/2");
	// The second race replaces the first, while the star filter is added to it and is switched off
	// by a second tap.
	Tap("BuddyCabinBookPanel/Search/PetType/1");
	Tap("BuddyCabinBookPanel/Search/StarNum/5");
	EXPECT_EQ(Canvas::Node()->At(cells.substr(0, cells.size() - 1))->Count(), 1);
	Tap("BuddyCabinBookPanel/Search/StarNum/5");
	EXPECT_TRUE(Shown(cells + "11002"));
	EXPECT_FALSE(Shown(cells + "11003")) << "one race at a time";
	Open<BuddyCabinBookPanel>()->Init_Selected("Who may play", {11002});
	// The selection holds just 11002, which belongs to race 1, so filtering by race 2 leaves
	// nothing.
	Tap("BuddyCabinBookPanel/Search/PetType/2");
	EXPECT_EQ(Read("BuddyCabinBookPanel/Title"), "Who may play");
	EXPECT_EQ(Read("BuddyCabinBookPanel/Null"), Word(2558));

	Open<BuddyCabinInfoPanel>()->Init(Foglet);
	EXPECT_EQ(Read("BuddyCabinInfoPanel/Race"), Word(2393) + Word(45) + "????????");
	EXPECT_THAT(Read("BuddyCabinInfoPanel/Conditions"), HasSubstr(Word(545)));
	Progress().HadPetList.push_back(Foglet);
	Open<BuddyCabinInfoPanel>()->Init(Foglet);
	EXPECT_EQ(Read("BuddyCabinInfoPanel/Name"), Word(1558) + "小雾团")
	    << "won on the beach, long before it can be caught";
	// Having owned the pet is one way to learn its name. The record is cleared so that the second
	// way, a passed scene together with house level 5, is tested on its own.
	Progress().HadPetList.clear();
	Progress().PassSceneID.push_back(1006);
	Progress().PetHouseLv = 5;
	Open<BuddyCabinInfoPanel>()->Init(Foglet);
	EXPECT_EQ(Read("BuddyCabinInfoPanel/Name"), Word(1558) + "小雾团");
}

} // namespace
