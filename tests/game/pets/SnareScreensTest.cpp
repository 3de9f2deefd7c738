/*
 * Plays the catching of pets from the setting of a snare to the boss that may follow, mostly by
 * tapping panels and reading their texts. The shared state is the player's PlaceSnaresDic, keyed
 * by the slot number as text. A test either sets a snare the way a player does or puts one there
 * in the state it needs, then opens SnaresReapedPanel on that slot. The outcome is read from the
 * items held, the pet house and whether the slot is free again. Where chance would decide, the
 * rows for catching are replaced first, since the game is drawn from them.
 */
#include "game/items/PropModule.h"
#include "game/modes/minigames/CommonTurntablePanel.h"
#include "game/pets/snares/BuddyCabinCapturePanel.h"
#include "game/pets/snares/SnareResults.h"
#include "game/pets/snares/SnaresBossPanel.h"
#include "game/pets/snares/SnaresReapedPanel.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/units/HeroInfo.h"
#include "tables/group_monster_grow.h"
#include "tables/instance_def.h"
#include "tables/pet_catch_def.h"
#include "tables/pet_def.h"
#include "tables/pet_evolve.h"
#include "tests/game/net/Online.h"
#include "tests/game/pets/PetScreens.h"

namespace {

class SnareScreens : public PetScreens {
protected:
	static constexpr int Slot = 10041; ///< of a scene that is not the hero's, whose map therefore leaves it alone
	// Type first, then id. Snares are items of type 5, and their item id is also the ID of the
	// Snares object that stands in a slot.
	static constexpr ItemKind Noose{5, 1}, Basket{5, 5}, BelledNet{5, 1005}, Rope{1, 10017};
	const std::string Capture = "BuddyCabinCapturePanel/", Result = "SnaresReapedPanel/Frame/";

	static SnaresSystem &All() { return *PlayerData::Me->snaresSystem; }
	// Replaces whatever stood in the slot with a copy of the argument. The tests use StateID 1 for
	// a snare that caught nothing, 2 for one with a pet in its list and 3 for one whose boss is
	// due.
	static std::shared_ptr<Snares> Put(Snares snares) {
		return All().PlaceSnaresDic[AsText(Slot)] = std::make_shared<Snares>(snares);
	}
	/// A boarlet that runs from a noose, for a player who has emptied snares before.
	static void BeginEscape() {
		// Set before the panel opens. With 0 the loss of the pet would count as the loss of a
		// first catch, which has a test of its own.
		Progress().SnaresCaptureTimes = 1;
		Put({.ID = Noose.id, .petIsRun = true, .StateID = 2, .PetList = {PetData::CreatPet(Boar)}});
		Open<SnaresReapedPanel>()->Init(Slot);
	}
	// Asks for more than one free slot: no snare may stand anywhere, and the number of the slot in
	// use must be back at 0.
	static bool IsFree() { return All().PlaceSnaresDic.empty() && All().NowClickTrapID == 0; }
};

TEST_F(SnareScreens, ASnareIsSetWaitsAndCatches) {
	Open<BuddyCabinCapturePanel>()->Init(1004);
	Tap(Capture + "Slots/0");
	EXPECT_EQ(Read("BuddyCabinSnaresPanel/Details/Name"), PropModule::GetPropName(Noose.type, Noose.id))
	    << "the first that he has";
	// He has no basket yet, so the choice is accepted but the setting is refused. The panel stays
	// open, and after two are given the same button works and takes one of them.
	Tap("BuddyCabinSnaresPanel/Scroll View/Viewport/Content/" + AsText(Basket.id));
	Tap("BuddyCabinSnaresPanel/True");
	EXPECT_TRUE(Told(12283));
	Give(Basket, 2);
	Tap("BuddyCabinSnaresPanel/True");
	EXPECT_EQ(Held(Basket), 1);
	EXPECT_EQ(Read(Capture + "Slots/0/Text"), "还要等 00:00:59");
	EXPECT_EQ(Read(Capture + "Here"), Word(1483) + "1/1");
	// Tapping a slot that still waits also opens the panel with the offers of help, which is left
	// open on purpose for the next step.
	Tap(Capture + "Slots/0");
	EXPECT_TRUE(Told(1497));

	// A minute is longer than the 59 seconds that were left, so the offer on the screen is now out
	// of date when it is tapped.
	Do("later 1m");
	Tap("AdFunctionPanel/Scroll View/Viewport/Content/diamond/Go");
	EXPECT_TRUE(Told(6400)) << "nobody pays for a wait that is over";
	EXPECT_FALSE(IsOpen("AdFunctionPanel"));
	Tap(Capture + "Slots/0");
	Do("until " + Result + "Success");
	Tap(Result + "Ret");
	// An ASSERT, because the next line reads the first pet and must not do so in an empty house.
	ASSERT_EQ(House().size(), 1u);
	EXPECT_EQ(House()[0]->ID, Boar);
	EXPECT_TRUE(IsFree()) << "no boss comes after the first";
	EXPECT_EQ(Progress().SnaresCaptureTimes, 1);
	EXPECT_EQ(Read(Capture + "Slots/0/Text"), Word(1480));
}

/// The storehouse's lizards all wait for a larger pet house.
TEST_F(SnareScreens, WhereNobodyCanBeCaughtYetASnareIsOnlySetAfterAQuestion) {
	PlayerData::GetHero()->MoveState.StartPlaceID = 1010;
	// The level of the house is what keeps the lizards away. The noose is still held after the
	// first tap, and it is taken when the question is answered with yes.
	Progress().PetHouseLv = 1;
	int nooses = Held(Noose);
	Open<BuddyCabinCapturePanel>()->Init(1004);
	Tap(Capture + "Slots/0");
	Tap("BuddyCabinSnaresPanel/Scroll View/Viewport/Content/" + AsText(Noose.id));
	Tap("BuddyCabinSnaresPanel/True");
	EXPECT_EQ(Held(Noose), nooses);
	Tap("SmallHintPanel/True");
	EXPECT_EQ(Held(Noose), nooses - 1);
}

/// Whoever is set free can be found again, and an awakening takes others of the same species.
TEST_F(SnareScreens, EverybodyInTheCatalogueCanBeCaughtAgainAndAgain) {
	auto livesSomewhere = [](int species) {
		return std::ranges::any_of(CSV::instance_def::ms_table, [species](const CSV::instance_def &scene) {
			return std::ranges::count(scene.pet_list(), species) > 0;
		});
	};
	for (auto &species : CSV::pet_def::ms_table) {
		// An evolved pet does not live in a scene itself. For it the scenes are searched for the
		// species it belongs to, while any other is looked up by its own id.
		auto *evolved = CSV::pet_evolve::Find(species.id());
		if (species.is_show_in_book() != 1) continue;
		EXPECT_TRUE(livesSomewhere(evolved ? evolved->belong_id() : species.id())) << species.id();
	}
}

TEST_F(SnareScreens, AmerigoComesToTheStationForAMonthCard) {
	constexpr int Parcel = 1007, Station = 1009, Amerigo = 11034;
	for (bool hasCard : {false, true}) {
		// One draw for each case is enough, because a parcel brings the rarest open species:
		// without the card Amerigo is not open, with it he outranks the others at the station.
		MonthCardManager::IsBuyMonthCard = hasCard;
		Snares snares{.ID = Parcel, .SceneID = Station};
		EXPECT_EQ(PetData::SnaresReaped(snares) == Amerigo, hasCard);
	}
}

TEST_F(SnareScreens, ThePostmansParcelBringsTheRarestWhoLiveThere) {
	constexpr int Parcel = 1007;
	for (auto &scene : CSV::instance_def::ms_table) {
		// The highest star level among the scene's species that are in the table and open now. It
		// stays 0 where there is none, and then the loop below does not run.
		int most = 0;
		for (int id : scene.pet_list())
			if (auto *kind = CSV::pet_def::Find(id); kind && PetData::IsSpeciesOpen(*kind))
				most = std::max(most, kind->star_level());
		// The draw is random, so it is repeated 50 times for each scene, with a new snare each
		// time so that nothing kept in an earlier one can decide the result.
		for (int i = 0; most > 0 && i < 50; i++) {
			Snares snares{.ID = Parcel, .SceneID = scene.id()};
			auto *caught = CSV::pet_def::Find(PetData::SnaresReaped(snares));
			ASSERT_TRUE(caught) << scene.id();
			EXPECT_EQ(caught->star_level(), most) << scene.id();
			EXPECT_FALSE(PetData::PetIsRun(snares)) << scene.id() << ": " << caught->id();
		}
	}
}

/// Amerigo, the rarest at the station, waits for a month card.
TEST_F(SnareScreens, WhereTheRarestIsLockedAParcelIsOnlySetAfterAQuestion) {
	constexpr ItemKind Parcel{5, 1007};
	PlayerData::GetHero()->MoveState.StartPlaceID = 1009;
	Progress().PassSceneID = {1002};
	Give(Parcel, 1);
	Open<BuddyCabinCapturePanel>()->Init(1004);
	Tap(Capture + "Slots/0");
	Tap("BuddyCabinSnaresPanel/Scroll View/Viewport/Content/1007");
	Tap("BuddyCabinSnaresPanel/True");
	EXPECT_EQ(Held(Parcel), 1);
	// Saying no keeps the parcel and leaves the panel open. With the card the rarest is no longer
	// locked, so the next tap sets the parcel without a question.
	Tap("SmallHintPanel/False");
	MonthCardManager::IsBuyMonthCard = true;
	Tap("BuddyCabinSnaresPanel/True");
	EXPECT_EQ(Held(Parcel), 0);
}

TEST_F(SnareScreens, TheParcelIsOfferedWhileItCanBeBought) {
	Open<BuddyCabinCapturePanel>()->Init(1004);
	Tap(Capture + "Slots/0");
	Tap("BuddyCabinSnaresPanel/Scroll View/Viewport/Content/1007");
	// No parcel was given, so the tap on True cannot set one. The offer to buy needs the service,
	// which is why the same tap opens it only in the second round.
	for (bool isLoggedIn : {false, true}) {
		if (isLoggedIn) Online::LogIn(game, 0);
		Tap("BuddyCabinSnaresPanel/True");
		EXPECT_EQ(IsOpen("NoviceBenefitPushPanel"), isLoggedIn);
	}
}

TEST_F(SnareScreens, WhoHasSetThemAllIsToldWhereTheyStand) {
	// A key is the scene's number followed by the slot's digit: 10021 and 10022 are two slots of
	// scene 1002. Three snares therefore stand in two places, and the message names two.
	for (int place : {10071, 10021, 10022}) All().PlaceSnaresDic[AsText(place)] = std::make_shared<Snares>();
	Open<BuddyCabinCapturePanel>()->Init(1004);
	Tap(Capture + "Slots/0");
	EXPECT_TRUE(Told(1500));
	EXPECT_TRUE(Told("现在放在：椰影林、旧采石场"));
}

TEST_F(SnareScreens, TheWaitCanBeShortened) {
	Online::LogIn(game, 25);
	Give(BelledNet, 1);
	// Sets the snare without the choosing panel, but still needs the item, which is given just
	// before.
	SnareSlots::Set(Slot, BelledNet.id);
	Open<BuddyCabinCapturePanel>()->Init(1004);
	Tap(Capture + "Slots/0");
	Tap("AdFunctionPanel/Scroll View/Viewport/Content/diamond/Go");
	// Compares bytes, not characters: the three Chinese characters take 9 in UTF-8, the blank 1
	// and "00:59" 5, together 15. The seconds are cut off, since they may have moved on.
	EXPECT_EQ(Read(Capture + "Slots/0/Text").substr(0, 15), "还要等 00:59");
}

TEST_F(SnareScreens, ADoubleTapPaysForOneHelp) {
	constexpr const char *Diamonds = "AdFunctionPanel/Scroll View/Viewport/Content/diamond/Go";
	Online::LogIn(game, 100);
	Give(BelledNet, 1);
	SnareSlots::Set(Slot, BelledNet.id);
	Open<BuddyCabinCapturePanel>()->Init(1004);
	Tap(Capture + "Slots/0");
	TapTwice(Diamonds);
	// The price is measured, not written down. If both taps had paid, this would be twice the
	// price p, and one more tap would leave 100 - 3p where the check below asks for 100 - 4p.
	int price = 100 - Online::Diamonds();
	Tap(Diamonds);
	EXPECT_EQ(Online::Diamonds(), 100 - 2 * price) << "he wants one more";
}

TEST_F(SnareScreens, AWaitThatEndsWhileItIsPaidForCostsNothing) {
	Online::LogIn(game, 25);
	Give(BelledNet, 1);
	SnareSlots::Set(Slot, BelledNet.id);
	Open<BuddyCabinCapturePanel>()->Init(1004);
	Tap(Capture + "Slots/0");
	// The answer to the payment is held back for 5 seconds, which leaves time to end the wait
	// while the payment is under way.
	Online::Do("spoil /pay/consumeGoods late 5");
	Tap("AdFunctionPanel/Scroll View/Viewport/Content/diamond/Go");
	// Moves the setting of the snare back by a day, 86400 seconds, so that its wait is over when
	// the answer arrives. The 6 seconds that follow outlast the delay of 5.
	SnareSlots::Find(Slot)->PlaceTime -= 86400;
	game.Pass(6);
	EXPECT_EQ(Online::Diamonds(), 25) << "the service has given them back";
	EXPECT_FALSE(LoadPanel::PanelIsActive("LoadingPanel"));
}

TEST_F(SnareScreens, SlotsOpenByASnareOrForMaterials) {
	// Opening the third slot costs 5 ropes, so 6 are enough for the red point to show and one is
	// left over.
	Give(Rope, 6);
	Open<BuddyCabinCapturePanel>()->Init(1004);
	EXPECT_EQ(Read(Capture + "Slots/1/Text"), Word(758));
	EXPECT_TRUE(Shown(Capture + "Slots/2/RedPoint"));
	Tap(Capture + "Slots/2");
	Tap("CommonUnLockPanel/TrueBtn");
	EXPECT_EQ(Held(Rope), 1);
	EXPECT_EQ(Read(Capture + "Slots/2/Text"), Word(1480));

	Give(BelledNet, 1);
	// The second slot is not for sale: it opens through a snare that stands in this list. The
	// panel is already on the screen, so InitUp is called to make it read the list again.
	Progress().firstSnaresResponseList = {BelledNet.id};
	// Three snares elsewhere use up what a player may set at once. The tap on the newly opened
	// slot therefore ends in the message, yet the list of new snares is emptied.
	for (const char *elsewhere : {"10021", "10022", "10023"})
		All().PlaceSnaresDic[elsewhere] = std::make_shared<Snares>(Snares{.ID = 1});
	BuddyCabinCapturePanel::Me->InitUp();
	EXPECT_TRUE(Shown(Capture + "Slots/1/RedPoint"));
	Tap(Capture + "Slots/1");
	EXPECT_TRUE(Told(1500));
	EXPECT_TRUE(Progress().firstSnaresResponseList.empty());
}

TEST_F(SnareScreens, AnEmptySnareLeavesItsDrops) {
	// No pet in the list and state 1: the panel shows its failure side, and confirming it hands
	// out the drops and frees the slot.
	Put({.ID = BelledNet.id, .StateID = 1});
	Open<SnaresReapedPanel>()->Init(Slot);
	Tap(Result + "Failure/True");
	EXPECT_EQ(Held(Biscuit), 3);
	EXPECT_TRUE(IsFree());
}

TEST_F(SnareScreens, WhoeverLosesHisFirstCatchIsToldSo) {
	BeginEscape();
	// Has to come after BeginEscape, which sets the count to 1. The panel looks at the count
	// later, when the pet is lost.
	Progress().SnaresCaptureTimes = 0;
	// Nobody taps anything. Time runs in steps of 0.1 up to 10 seconds and stops as soon as the
	// panel has closed itself.
	for (int tenths = 0; tenths < 100 && IsOpen("SnaresReapedPanel"); tenths++) game.Pass(0.1);
	EXPECT_TRUE(Told(10860));
	EXPECT_TRUE(IsFree());
}

TEST_F(SnareScreens, ADamagedSnareFreesItsSlot) {
	// An id that no snare has, a catch and a boss without any pet, and a state that does not
	// exist. Opening such a snare must clear it away instead of leaving the slot blocked.
	for (Snares damaged :
	     {Snares{.ID = 4711}, {.ID = 1, .StateID = 2}, {.ID = 1, .StateID = 3}, {.ID = 1, .StateID = 9}}) {
		Put(damaged);
		Open<SnaresReapedPanel>()->Init(Slot);
		EXPECT_TRUE(IsFree()) << damaged.StateID;
		EXPECT_FALSE(IsOpen("SnaresReapedPanel"));
	}
}

/// A snare whose pets are always played for on a wheel of so many sectors, or in another game.
std::string Wheel(int sectors, int game = 2) {
	// {0} and {1} are filled in, while the other braces belong to the JSON. A bound of 10000
	// covers the whole range of the draw, so this one game is always chosen.
	return Format(
	    R"([{"id": 1, "widget_type": [{0}], "widget_rand": [10000], "widget_para1": [{1}], "widget_para2": [0]}])",
	    game, sectors);
}

TEST_F(SnareScreens, APetThatIsWonBackCallsItsBoss) {
	// A wheel with a single sector cannot miss, so the pet is won back for certain.
	ChangedRows sure(CSV::pet_catch_def::ms_table, Wheel(1));
	BeginEscape();
	Do("until CommonTurntablePanel");
	Tap("CommonTurntablePanel/True");
	Do("until " + Result + "Success 15");
	game.Pass(1);
	Tap(Result + "Success/True");
	EXPECT_EQ(House().size(), 1u);
	// Closes the boss without an answer, as if the player had left. The snare remains, and opening
	// it again leads straight to the boss and not to a second pet.
	LoadPanel::ClosePanel("SnaresBossPanel");
	Open<SnaresReapedPanel>()->Init(Slot);
	Tap("SnaresBossPanel/Ret");
	EXPECT_EQ(House().size(), 1u) << "not given again";
	EXPECT_TRUE(IsFree());
}

TEST_F(SnareScreens, GamesAreDrawnByRisingBounds) {
	ChangedRows games(CSV::pet_catch_def::ms_table,
	                  R"([{"id": 1, "widget_type": [1, 2, 6], "widget_rand": [1000, 7000, 9000],
		"widget_para1": [11, 12, 16], "widget_para2": [0, 0, 0]}])");
	std::map<int, int> drawn;
	for (int i = 0; i < 5000; i++) {
		Snares snares{.ID = 1};
		// The first draw is kept in the snare, so asking again gives the same game. That is why
		// each round needs a new snare.
		int game = SnareResults::DrawMiniGame(snares)->para1;
		drawn[game]++;
		ASSERT_EQ(SnareResults::DrawMiniGame(snares)->para1, game) << "drawn once";
	}
	// The bounds 1000, 7000 and 9000 cut a range of 10000. The first game gets the 1000 below its
	// bound and the 1000 above the last one, so 2000 of 10000, or 1000 of 5000 draws. The second
	// gets 6000, or 3000 draws, and the third 2000, or 1000 draws. A tolerance of 100 is about
	// three standard deviations.
	EXPECT_NEAR(drawn[11], 1000, 100) << "also what reaches no bound";
	EXPECT_NEAR(drawn[12], 3000, 100);
	EXPECT_NEAR(drawn[16], 1000, 100);
}

/// Whoever ends the game while he is losing has one more try.
TEST_F(SnareScreens, AGameThatWasCutShortCanBeBegunOnceMore) {
	Snares snares{.ID = 1};
	int begun = 0;
	// The limit of 9 ends the loop if tries should never run out. Two are counted as unpaid before
	// none is left, and a paid one then opens another.
	for (; begun < 9 && SnareResults::HasTryLeft(snares); begun++) SnareResults::CountTry(snares, false);
	EXPECT_EQ(begun, 2);
	SnareResults::CountTry(snares, true);
	EXPECT_TRUE(SnareResults::HasTryLeft(snares)) << "what was paid for is not lost";
}

TEST_F(SnareScreens, AGameThatGivesNoAnswerIsLost) {
	// Four ways to get no result: the player leaves and confirms it, the panel is closed from
	// outside, the game is of a kind that does not exist, and the wheel has no sectors. The last
	// two need no action, since no game can be played.
	const std::pair<std::string, std::function<void()>> cases[] = {
	    {Wheel(6),
	     [&] {
		     Tap("CommonTurntablePanel/Ret");
		     EXPECT_TRUE(IsOpen("CommonTurntablePanel")) << "the free spin is not given up with one tap";
		     Tap("SmallHintPanel/True");
	     }},
	    {Wheel(6), [] { LoadPanel::ClosePanel("CommonTurntablePanel"); }},
	    {Wheel(6, 9), [] {}},
	    {Wheel(0), [] {}},
	};
	for (const auto &[row, act] : cases) {
		// Must be in place before BeginEscape, because the game is drawn from these rows. The 8
		// seconds then let the escape run until the game is due.
		ChangedRows snare(CSV::pet_catch_def::ms_table, row);
		BeginEscape();
		Game::Pass(8);
		act();
		Game::Pass(0.1);
		EXPECT_FALSE(IsOpen("SnaresReapedPanel")) << row;
		EXPECT_TRUE(IsFree() && House().empty()) << row;
		EXPECT_TRUE(Told(10860)) << row;
		EXPECT_TRUE(IsOpen("AdDropPanel")) << row;
		// Closed by hand, so that the next round's check cannot be met by the panel of this one.
		LoadPanel::ClosePanel("AdDropPanel");
	}
}

TEST_F(SnareScreens, APangolinsBossBringsAFormation) {
	constexpr int Pangolin = 11030;
	// The list counts from 0 and the attributes from 1, hence the - 1. Values are kept as text. So
	// much attack lets the hero win against the formation.
	PlayerData::GetHero()->AttribList[Attributes::FirstAttack - 1] = "3000";
	Put({.ID = Noose.id, .StateID = 3, .PetList = {PetData::CreatPet(Pangolin)}});
	Open<SnaresReapedPanel>()->Init(Slot);
	Tap("SnaresBossPanel/True");
	EXPECT_EQ(Read("AutumnSquarePanel/MonsterLv"), Word(1401) + "1");
	Tap("AutumnSquarePanel/FightBtn");
	Do("until ShowRewardPanel 120");
	EXPECT_TRUE(IsFree());
	EXPECT_FALSE(IsOpen("NewFightPanel"));
}

TEST_F(SnareScreens, TheFormationBossGrowsWithEachWin) {
	ChangedRows growth(CSV::group_monster_grow::ms_table, R"([{"id": 77, "grade_max": 2, "drop_max": 4}])");
	ChangedRows boss(CSV::pet_def::ms_table,
	                 R"([{"id": 11002, "extra_challenge_fight_type": 1, "extra_challenge_id": 77,
		"extra_challenge_drop_id": 97102}])");
	// The level is read before the fight and the biscuits add up. A defeat leaves level 1 and
	// gives none. The first win, still at level 1, gives 10 and raises the level to 2. The next
	// gives 30, making 40, and since grade_max is 2 the last is again at level 2 and makes 70.
	for (auto [result, level, biscuits] : {std::tuple(0, 1, 0), {1, 1, 10}, {1, 2, 40}, {1, 2, 70}}) {
		Put({.ID = Noose.id, .StateID = 3, .PetList = {PetData::CreatPet(Boar)}});
		Open<SnaresReapedPanel>()->Init(Slot);
		EXPECT_EQ(SnareBoss::Of(Boar)->Level(), level);
		// Reports the result directly, so no fight has to be played out.
		SnaresBossPanel::Me->FormationIsDecided(result == 1);
		EXPECT_EQ(Held(Biscuit), biscuits);
		EXPECT_TRUE(IsFree());
	}
}

} // namespace
