/*
 * Tests arranging walls, towers and pets on the map, taking them back, and the clock that stands
 * still meanwhile. Pick chooses something from the side list and a cell command puts it on the
 * map, where it is merely arranged: the side button True makes it count, Cancel drops it. Towers
 * and pets must also be ticked with Accept first, walls need no tick. The second half enters a
 * panel or mode that stops the clock and follows one way out of it after another, expecting the
 * clock to run again at the end.
 */
#include "engine/ui/Image.h"
#include "game/app/text/DescFormat.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/ui/Screen.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/animal_attack_map.h"
#include "tests/game/home/invasion/screens/AtTheGate.h"
#include "tests/game/net/Online.h"

namespace {

using InvasionRecords::Defences;

constexpr int IsTaken = 344, NoneLeft = 355, NoMorePlaces = 1953;
// The tick beside the model being dragged; the side button True places no tower that was not
// ticked here.
const std::string Accept = "HomePanel/Image/OperationModel/VirtualList/ModelTrue/True";

using Placing = AtTheGate;

TEST_F(Placing, WallsGoWhereTheMapIsTappedAndAreSpentOnConfirming) {
	auto left = [] { return Read(Entry(SideList(), Wall) + "/Num"); };
	// Cancel comes first: that the second round starts with 6 again shows that both arranged walls
	// were given back.
	for (const char *answer : {"Cancel", "True"}) {
		Pick(Walls, Wall);
		EXPECT_EQ(left(), "6");
		Do("cell 26 17");
		Do("cell 26 18");
		for (const char *taken : {"cell 26 18", "cell 31 13"}) { // the same again, and a rock
			GameHintPanel::ClearAllSuspensions();
			Do(taken);
			EXPECT_EQ(Toast(), Word(IsTaken));
		}
		// Two walls went down and 6 - 2 is 4; the refused cells cost nothing. Defences stays empty
		// until True is tapped.
		EXPECT_EQ(left(), "4");
		EXPECT_TRUE(Defences().empty());
		Tap(SideButton(answer));
	}
	ASSERT_EQ(Defences().size(), 2u);
	// The wall tapped second stands first, so the order in Defences is not the order of placing.
	EXPECT_EQ(Lattice::CellOf(*Defences()[0]), (Cell{26, 18}));

	Pick(Walls, Wall);
	// Four walls are left after the two confirmed ones, so the fifth cell, x = 31, is the one that
	// gets the refusal.
	for (int x = 27; x <= 31; x++) Do(Format("cell {0} 17", x));
	EXPECT_EQ(Toast(), Word(NoneLeft));
}

TEST_F(Placing, WhatThereIsNoneOfSaysWhereItComesFrom) {
	constexpr int MadeInTheWorkshop = 13542, BetterGate = 1102;
	OpenTab(Gates);
	ExpectToast(Entry(SideList(), BetterGate) + "/Image", Word(MadeInTheWorkshop));
	EXPECT_FALSE(Widget(SideButton("Cancel"))->Shown()) << "nothing is being placed";
}

TEST_F(Placing, GuardsAtAnotherPlaceAreMissedWithItsName) {
	constexpr int OrePath = 1002;
	// Deploy is meant to work on the other map, so MapID is changed for the loop and put back
	// before the list is opened.
	int here = std::exchange(Invasion().MapID, OrePath);
	for (const auto &pet : PlayerData::GetPetHouse()) HomeGuards::Deploy(*pet, 26, 14);
	Invasion().MapID = here;
	PetData::GetHomePetProjection();
	OpenTab(Pets);
	EXPECT_THAT(Read(SideList() + "/Null"),
	            testing::HasSubstr(DescFormat::GetDesc(CSV::animal_attack_map::Get(OrePath)->map_name())));
}

TEST_F(Placing, WhoIsPutAwayDuringARunIsListedNoMore) {
	constexpr int AllRounders = 2;
	StartRun();
	OpenTab(AllRounders);
	size_t before = Entries(SideList()).size();
	ASSERT_GT(before, 0u);
	// Entries of the side list are named by the pet's index in GetPetHouse.
	auto pet = PlayerData::GetPetHouse()[size_t(ToInt(Entries(SideList())[0]))];
	Open<BuddyCabinListPanel>()->Init(IntoBuddyCabinListPanelType::点击图标, 0);
	PetLeaving::PutInWarehouse(pet);
	// The pet list stayed open underneath and must show the change as soon as this panel is
	// closed.
	Tap("BuddyCabinListPanel/Ret");
	EXPECT_EQ(Entries(SideList()).size(), before - 1);
}

TEST_F(Placing, ATowersModelIsDraggedAndRedWhereItCannotStand) {
	auto isRed = [] {
		// Compares with the default colour, so any tint at all counts as red.
		return Widget("HomePanel/Image/OperationModel/VirtualList/Model/Image")->Get<Image>()->color != Color();
	};
	Vec3 view = Widget("HomePanel/Image")->LocalPos();
	Pick(Towers, Tower);
	Do("cell 31 13");
	EXPECT_TRUE(isRed());
	ExpectToast(Accept, Word(IsTaken));
	Tap(SideList() + "/Close");
	// With the side list closed, a tap on a building that already stands tries its place for the
	// tower, which is refused like the rock.
	ExpectToast("HomePanel/Image/BuildList/3/Image", Word(IsTaken));
	Do("cell 29 19");
	EXPECT_FALSE(isRed());
	Tap(Accept);
	Tap(SideButton("True"));
	ASSERT_EQ(Defences().size(), 1u);
	EXPECT_EQ(Lattice::CellOf(*Defences()[0]), (Cell{29, 19}));
	EXPECT_EQ(Widget("HomePanel/Image")->LocalPos(), view) << "the map stays where it is";
}

TEST_F(Placing, OnlyWhatWasTickedIsPlacedAlsoAtTheScreensEdge) {
	constexpr int NotTicked = 12781;
	Pick(Towers, Tower);
	Do("cell 38 16");
	ExpectToast(SideButton("True"), Word(NotTicked));
	EXPECT_TRUE(Defences().empty());
	// Confirming without a tick left nothing placed, so the tower is picked anew before it is
	// ticked.
	Pick(Towers, Tower);
	Do("cell 38 16");
	Tap(Accept);
	ExpectToast(SideButton("True"), "");
	EXPECT_EQ(Defences().size(), 1u);
}

TEST_F(Placing, TakingBackDropsWhatWasOnlyArranged) {
	constexpr int NothingToTakeBack = 15901;
	int owned = Owned(301, Wall);
	Pick(Walls, Wall);
	Do("cell 26 16");
	// With nothing standing yet, taking back is refused and the arranged wall stays, so True can
	// still place it.
	ExpectToast(SideList() + "/Recovery", Word(NothingToTakeBack));
	Tap(SideButton("True"));
	ASSERT_EQ(Defences().size(), 1u);

	Pick(Walls, Wall);
	Do("cell 26 17");
	Tap(SideList() + "/Recovery");
	Do("gone HomePanel/Image/OperationModel/VirtualList/New/*");
	Tap(SideButton("True"));
	// The second wall was dropped on the way to taking back: one stands and one was spent, not
	// two.
	EXPECT_EQ(Defences().size(), 1u);
	EXPECT_EQ(Owned(301, Wall), owned - 1);
}

TEST_F(Placing, AnAwakenedGuardKeepsItsColour) {
	constexpr int Awakened = 2;
	Give({{PropType::Pet, Crab, 1}});
	PlayerData::GetPetHouse().back()->awakenLv = Awakened;
	// The crab just given is the last in the pet house, and pets are picked by their index there.
	Pick(Pets, int(PlayerData::GetPetHouse().size()) - 1);
	Do("cell 26 14");
	Tap(Accept);
	Tap(SideButton("True"));
	auto colour = [] { return Widget("HomePanel/Image/PetList/0/Image")->Get<Image>()->color; };
	EXPECT_EQ(colour(), PetData::GetPetColor(Awakened));
	BeginRecovery();
	EXPECT_NE(colour(), PetData::GetPetColor(Awakened)) << "marked";
	Tap(SideButton("True"));
	EXPECT_EQ(colour(), PetData::GetPetColor(Awakened));
}

TEST_F(Placing, APetJoinsARunAsLongAsThereIsAPlaceAndCanBeTakenOutOfIt) {
	Give({{PropType::Pet, Crab, 1}});
	Post(Crab, {26, 14});
	// Given but not posted, so that a pet is left to ask for a place once the dog has taken the
	// last one.
	Give({{PropType::Pet, RedLizard, 1}});
	StartRun();
	Pick(2, 0); // the dog
	Do("cell 29 15");
	Tap(Accept);
	OpenTab(1);
	ExpectToast(SideList() + "/Scroll View/Viewport/Content/*/Image", Word(NoMorePlaces));
	Tap(SideButton("True"));
	ASSERT_TRUE(GuardAt({29, 15}));
	// The crab posted before the run has index 0, so the dog that joined is 1.
	Do("see HomePanel/Image/InvasionList/1_Pet/Image");

	BeginRecovery();
	TapPet(1);
	Tap("RecyclingPanel/TrueBtn");
	Tap(SideButton("True"));
	EXPECT_EQ(Invasion().PlacePetList.size(), 1u);
	Do("gone HomePanel/Image/InvasionList/1_Pet/Image");
	EXPECT_EQ(Errors(), "");
}

/// Something that stops the clock, and the taps that lead out of it.
struct WayOut {
	const char *name;
	enum { Building, HurtPet, FallenPet, PlacingMode, RecoveryMode } opens;
	bool isInRun;
	std::vector<std::string> taps;
	// Enough for the ways that pay. Those with 18 or 10 cannot afford the treatment and are led
	// through AdFunctionPanel instead.
	int gold = 1000;
};
// GoogleTest finds this by its parameter type and names the tests with it, so each name must be
// unique and free of spaces.
void PrintTo(const WayOut &way, std::ostream *out) { *out << way.name; }

const WayOut WaysOut[] = {
    {"ClosingABuilding", WayOut::Building, true, {"DefendBuildPanel/Ret"}},
    {"TearingDown", WayOut::Building, true, {"DefendBuildPanel/Destory/Button"}},
    {"RepairingAll", WayOut::Building, true, {"DefendBuildPanel/Repair/Button", "TreatPanel/TrueBtn"}},
    {"RepairingOne",
     WayOut::Building,
     true,
     {"DefendBuildPanel/Repair/Button", "TreatPanel/FalseBtn", "DefendBuildPanel/Ret"}},
    {"RepairingAllWithoutGold",
     WayOut::Building,
     true,
     {"DefendBuildPanel/Repair/Button", "TreatPanel/TrueBtn", "AdFunctionPanel/Ret"},
     18},
    {"ClosingAPet",
     WayOut::HurtPet,
     true,
     {"HomePetInfoPanel/HelpBtn", "HomePetInfoPanel/HelpHintUI/True", "HomePetInfoPanel/Ret"}},
    {"HealingAll", WayOut::HurtPet, true, {"HomePetInfoPanel/Use", "TreatPanel/TrueBtn"}},
    {"HealingOne", WayOut::HurtPet, true, {"HomePetInfoPanel/Use", "TreatPanel/Ret"}},
    {"HealingAllWithoutGold",
     WayOut::HurtPet,
     true,
     {"HomePetInfoPanel/Use", "TreatPanel/TrueBtn", "AdFunctionPanel/Ret"},
     10},
    {"Reviving", WayOut::FallenPet, true, {"HomePetInfoPanel/Use"}},
    {"ConfirmingInARun", WayOut::PlacingMode, true, {"PlacePetPanel/1/True"}},
    {"CancellingInARun", WayOut::PlacingMode, true, {"PlacePetPanel/1/Cancel"}},
    {"APetWhileTakingBack",
     WayOut::RecoveryMode,
     true,
     {"HomePanel/Image/InvasionList/0_Pet/Image", "HomePetInfoPanel/Ret", "PlacePetPanel/1/True"}},
    {"Confirming", WayOut::PlacingMode, false, {"HomeBuildPlacePanel/1/True"}},
    {"Cancelling",
     WayOut::PlacingMode,
     false,
     {"HomeBuildPlacePanel/1/BuildList/Close", "HomeBuildPlacePanel/1/Cancel"}},
    {"FromPlacingToTakingBack",
     WayOut::PlacingMode,
     false,
     {"HomeBuildPlacePanel/1/BuildList/Recovery", "HomeBuildPlacePanel/1/True"}},
    {"ARepairWhileTakingBack",
     WayOut::RecoveryMode,
     false,
     {"HomePanel/Image/DefendBuildList/0/Image", "DefendBuildPanel/Repair/Button", "TreatPanel/TrueBtn",
      "HomeBuildPlacePanel/1/True"}},
};

class TheClock : public AtTheGate, public testing::WithParamInterface<WayOut> {
protected:
	void SetUp() override {
		AtTheGate::SetUp();
		Invasion().BuyHomePetLimitTimes = 1;
		for (int x : {26, 29}) Build(Tower, {x, 21}), Post(Crab, {x, 14});
		Gold() = GetParam().gold;
		if (GetParam().opens == WayOut::FallenPet) Online::LogIn(game, 10);
		if (GetParam().isInRun) StartRun();
		// Damage is done after StartRun, so there is something to repair, heal or revive; for
		// FallenPet the pets drop to 0 Hp instead of half.
		for (const auto &build : Defences()) build->Hp /= 2;
		for (const auto &pet : Invasion().PlacePetList)
			pet->Hp = GetParam().opens == WayOut::FallenPet ? 0 : pet->Hp / 2;
	}
	void Enter() {
		switch (GetParam().opens) {
		case WayOut::Building: return TapBuilding(0);
		case WayOut::HurtPet:
		case WayOut::FallenPet: return TapPet(0);
		// During a run pets are picked from tab 2 of the run's own list, otherwise from the Pets
		// tab.
		case WayOut::PlacingMode: return Pick(GetParam().isInRun ? 2 : Pets, 0);
		case WayOut::RecoveryMode: return BeginRecovery();
		}
	}
};

TEST_P(TheClock, StandsUntilTheLastTapAndThenRunsAgain) {
	Enter();
	for (const std::string &tap : GetParam().taps) {
		// The clock must stand through the whole way, not just at its start: RepairingOne is
		// checked before each of its three taps. Taps in AdFunctionPanel are left out of this.
		if (!tap.starts_with("AdFunctionPanel")) EXPECT_TRUE(InvasionRecords::IsPaused()) << "before " << tap;
		Tap(tap);
	}
	EXPECT_TRUE(IsClockRunning());
	EXPECT_EQ(Screen::WorldSpeed(), 1);
	Do("see MainPanel/UpRight/HomeInvasion");
}

INSTANTIATE_TEST_SUITE_P(After, TheClock, testing::ValuesIn(WaysOut), testing::PrintToStringParamName());

TEST_F(Placing, TheClockAlsoRunsAgainWhenTheModeEndsWithoutATap) {
	// Two ends without True or Cancel: the game is killed, or the hero leaves the map. Neither may
	// leave the clock standing.
	std::function<void()> ends[] = {[this] { Kill(); }, [] { Travel(MapIds::Home); }};
	for (auto &end : ends) {
		Do("later 1s");
		Pick(Walls, Wall);
		EXPECT_FALSE(IsClockRunning());
		end();
		EXPECT_TRUE(IsClockRunning());
		Do("see MainPanel/UpRight/Day");
	}
}

} // namespace
