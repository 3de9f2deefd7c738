/*
 * Plays the helper screens by taps on node paths and reads back panel texts, equipment slots and
 * bag counts. The fixture first puts its own line of gear into the equipment table, and the
 * expected amounts in the gear tests follow from those rows. Panels are opened either through
 * their Init or by name through LoadPanel, and from then on a test knows them by path alone, so
 * renaming a node breaks it as surely as changed behaviour does. Short waits run through
 * game.Pass, while hours are skipped with the "later" command.
 */
#include "game/app/Words.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/modes/handymen/roster/HandymanEquipSynthesizesPanel.h"
#include "game/modes/handymen/roster/HandymanSmallHintPanel.h"
#include "game/save/FileSaveData.h"
#include "game/units/Pet.h"
#include "tables/box_def.h"
#include "tables/partner_equipment_def.h"
#include "tests/game/modes/handymen/Helpers.h"

namespace {

/// With a line of gear in three levels, each made of 2 of the one before and timber.
class HelpersScreens : public HelpersTest {
protected:
	// These have to match the ids of the rows that SetUp puts into the table.
	enum Piece { A1 = 90001, A2 = 90101, A3 = 90201 };
	void SetUp() override {
		HelpersTest::SetUp();
		// A recipe stands in the row of the product, its types, ids and amounts paired by
		// position. One A3 takes 2 A2 and 1 of material 10002, so from the first level up it costs
		// 4 A1 and 3 of that material.
		Change(CSV::partner_equipment_def::ms_table, R"([
			{"id": 90001, "type": 1, "res_id": 1, "log": 25, "upgrade_id": 90101},
			{"id": 90101, "type": 1, "res_id": 1, "log": 60, "upgrade_id": 90201, "upgrade_material_types": [507, 1],
				"upgrade_material_ids": [90001, 10002], "upgrade_material_nums": [2, 1]},
			{"id": 90201, "type": 1, "res_id": 1, "log": 150, "upgrade_material_types": [507, 1],
				"upgrade_material_ids": [90101, 10002], "upgrade_material_nums": [2, 1]}])");
	}
	static void OpenList() { Open<HandymanListPanel>()->Init(HandymanListPanel::Workers); }
};

} // namespace

TEST_F(HelpersScreens, APieceThatIsWornMovesToWhereItIsPutOn) {
	auto cook = TheCook(), deckhand = Take(Hawser);
	// Slots 5 and 7 are not the ones filled below, so a piece that was copied instead of moved
	// would still be found here.
	cook->EquipList[5] = A1;
	deckhand->EquipList[7] = A2;
	OpenList();
	Do("tap HandymanListPanel/Right/EquipList/2");
	// A cell in the list is named after the wearer, his slot and the piece.
	Do("tap HandymanEquipPanel/List/Viewport/Content/10001_5_90001");
	Do("tap HandymanEquipInfoPanel/Buttons/True");
	Do("tap HandymanListPanel/Right/EquipList/3");
	Do("tap HandymanEquipPanel/List/Viewport/Content/10002_7_90101");
	EXPECT_THAT(Read("HandymanEquipInfoPanel/Desc"), testing::HasSubstr("缆绳")) << "who is about to lose it";
	Do("tap HandymanEquipInfoPanel/Buttons/True");
	EXPECT_THAT(cook->EquipList, testing::ElementsAre(0, 0, A1, A2, 0, 0, 0, 0));
	EXPECT_THAT(deckhand->EquipList, testing::Each(0));
	// A filled slot leads straight to the piece's own panel, where it can be taken off, while the
	// empty one above opened the list to choose from.
	Do("tap HandymanListPanel/Right/EquipList/2");
	Do("tap HandymanEquipInfoPanel/Buttons/Unload");
	EXPECT_EQ(cook->EquipList[2], 0);
	EXPECT_EQ(Owned(Gear, A1), 1);
	EXPECT_FALSE(IsOpen("HandymanEquipInfoPanel") || IsOpen("HandymanEquipPanel"));
}

TEST_F(HelpersScreens, AMaterialCanBeCombinedOnTheWay) {
	auto cook = TheCook();
	cook->EquipList[0] = A2;
	Give(Gear, A1, 2);
	// The worn A2 counts as one of the two that A3 needs. The other comes from the 2 A1 and one
	// timber, and the second timber goes into A3 itself, so these amounts suffice exactly.
	BackpackModule::ResetPropNum(PropType::Material, Timber, 2);
	OpenList();
	Do("tap HandymanListPanel/Right/EquipList/0");
	Do("tap HandymanEquipInfoPanel/Buttons/Synthesize");
	const std::string panel = "HandymanEquipSynthesizesPanel/";
	EXPECT_THAT(Read(panel + "Material/0/Num"), testing::HasSubstr("1/2"));
	EXPECT_THAT(Read(panel + "Made"), testing::HasSubstr("*2"))
	    << "it can be had at once, out of two of the first level";
	// This steps down to the recipe of the material, where 2 of 2 A1 are there and nothing has to
	// be made first.
	Do("tap " + panel + "Material/0");
	EXPECT_THAT(Read(panel + "Material/0/Num"), "2/2") << "of the first level";
	EXPECT_EQ(Read(panel + "Made"), "");
	Do("tap " + panel + "Ret");
	EXPECT_TRUE(IsOpen("HandymanEquipSynthesizesPanel")) << "one level back";
	Do("tap " + panel + "Material/0");
	// The first confirmation makes the A2 and goes back up a level. There 2/2 is the worn piece
	// plus the new one, while Owned counts just the one in the bag.
	Do("tap " + panel + "True");
	EXPECT_THAT(Read(panel + "Material/0/Num"), "2/2");
	EXPECT_EQ(Owned(Gear, A2), 1);
	Do("tap " + panel + "True");
	EXPECT_FALSE(IsOpen("HandymanEquipSynthesizesPanel"));
	// The product goes straight into the slot of the piece it was made from.
	EXPECT_EQ(cook->EquipList[0], A3);
	EXPECT_EQ(Owned(Gear, A1) + Owned(Gear, A2) + Owned(PropType::Material, Timber), 0);
}

TEST_F(HelpersScreens, WhatCombiningAddsToScientistsGearIsShown) {
	// This hides the fixture's enum of the same name within the test.
	enum Piece { Magnifier = 20001 };
	auto engineer = Take(Engineer);
	engineer->EquipList[0] = Magnifier;
	Open<HandymanEquipSynthesizesPanel>()->Init(engineer, Magnifier, 0);
	EXPECT_THAT(Read("HandymanEquipSynthesizesPanel/Attrib/1"), testing::HasSubstr("160"));
}

TEST_F(HelpersScreens, WhoeverCouldBringASecondCookIsAskedAbout) {
	// The chest holds nothing but helper 10001, the cook who is already there, so opening it has
	// to raise the question.
	OnlyRows chests(CSV::box_def::ms_table, R"([{"id": 9001, "type": 1, "frags": 10, "item_types": [506],
		"item_ids": [10001], "item_nums": [1], "probability": [10000]}])");
	Give(PropType::ChestFragment, 9001, 10);
	LoadPanel::AddPanel("HandymanChestsPanel");
	// Refusing comes first: the second round starts by checking that all 10 fragments are still
	// there, and then accepting spends them.
	for (const char *answer : {"False", "True"}) {
		EXPECT_EQ(Owned(PropType::ChestFragment, 9001), 10);
		Do("tap HandymanChestsPanel/Right/OpenOne");
		Do(std::string("tap SmallHintPanel/") + answer);
	}
	EXPECT_EQ(Owned(PropType::ChestFragment, 9001), 0);
	EXPECT_EQ(Roster().size(), 1u);
}

TEST_F(HelpersScreens, TheBossOfTheDayDoesNotWaitForItsAnnouncement) {
	HandyManModule::UpdateHandyManSystem();
	HandyManModule::DayBossIsShow();
	game.Pass(0.5);
	// Read gives "not there" for a node that does not exist, so this says that the button has yet
	// to appear after half a second. After 2.5 seconds it must be there.
	EXPECT_EQ(Read("HandymanDayBossPanel/Info/True/Text"), "not there");
	game.Pass(2);
	EXPECT_NE(Read("HandymanDayBossPanel/Info/True/Text"), "not there");
}

TEST_F(HelpersScreens, AHutThatStaysOpenOvernightHandsOutTheDaysChallenge) {
	constexpr ItemKind Ticket = HandymanTrials::GiantBossTicket;
	LoadPanel::AddPanel("HandymanPanel");
	// Counted after the hut is open, so a ticket handed out on opening would not be mistaken for
	// the one of the next day.
	int before = Owned(Ticket.type, Ticket.id);
	Do("later 24h");
	game.Pass(3);
	EXPECT_EQ(Owned(Ticket.type, Ticket.id), before + 1);
}

TEST_F(HelpersScreens, WhoIsBackWithHisFindsIsNotSaidToBeOut) {
	enum { AllAreOut = 1524, OneIsBack = 13541 };
	HandyManModule::Delegate(*HandyManModule::GetHandymanByID(Hob), 1001);
	HandyManModule::Delegate(*Take(Fathom), 1002);
	// In the first round both helpers are still out. Nine hours later the same list has to use the
	// other text. The wait at the end of the second round no longer matters.
	for (int text : {AllAreOut, OneIsBack}) {
		Open<HandymanListPanel>()->Init(HandymanListPanel::Errand, 1003);
		EXPECT_EQ(Read("HandymanListPanel/NullLeft"), Word(text));
		Do("tap HandymanListPanel/Ret");
		Do("later 9h");
	}
}

TEST_F(HelpersScreens, WhoHasNoHelperYetReadsHowToGetOneBesideTheOneForHire) {
	constexpr int NoneYet = 14580;
	FileSaveData::Me->GSystem.LoginCallBack.userID = "7"; // there is a store
	Roster().Clear();
	Open<HandymanListPanel>()->Init(HandymanListPanel::Errand, 1001);
	EXPECT_NE(Read(Format("HandymanListPanel/Left/List/Viewport/Content/{0}/Light", Fathom)), "not there");
	EXPECT_EQ(Read("HandymanListPanel/Left/Why"), Word(NoneYet));
}

TEST_F(HelpersScreens, MoreHandsAreOfferedWhileThereAreAny) {
	int scene = 1004;
	// The three go to 1004, 1005 and 1006. That leaves 1001 free to be tapped and scene at 1007
	// for the last helper below.
	for (int id : {Hob, Shavings, Fathom}) HandyManModule::Delegate(*Take(id), scene++);
	LoadPanel::AddPanel("HandymanDelegatePanel");
	Do("tap HandymanDelegatePanel/List/Viewport/Content/1001/Icon");
	Do("tap GetHandymanHelpPanel/Ret");
	// Nobody is left for hire, but one may be in a barrel.
	Do("tap HandymanDelegatePanel/List/Viewport/Content/1001/Icon");
	Do("tap GetHandymanHelpPanel/HandymanShop");
	Do("see [HandymanChestsPanel/List/Viewport/Content/704005/Name]");
	Do("tap HandymanChestsPanel/Ret");
	// With Hawser sent off as well there is nobody left to offer, so the same tap must not bring
	// up the help panel.
	HandyManModule::Delegate(*Take(Hawser), scene);
	Do("tap HandymanDelegatePanel/List/Viewport/Content/1001/Icon");
	Do("gone GetHandymanHelpPanel");
}

TEST_F(HelpersScreens, TheSmallPopUpHandsOverWhatWasChosen) {
	enum Text { NotEnough = 191, NothingChosen = 2508 };
	Take(Hawser);
	Take(Engineer); // works elsewhere
	int chosen = 0;
	Vec3 middle;
	Open<HandymanSmallHintPanel>()->Init("", middle, [&](int helper) { chosen = helper; });
	// Confirming without a choice gives a toast and leaves the pop-up open, as the taps that
	// follow need it.
	Do("tap HandymanSmallHintPanel/4/True");
	EXPECT_EQ(Toast(), Word(NothingChosen));
	const std::string cells = "tap [HandymanSmallHintPanel/4/Scroll View/Viewport/Content/";
	// hand.Do returns a complaint when a command fails, so this expects that the cell cannot be
	// tapped.
	EXPECT_TRUE(hand.Do(cells + "12001]"));
	Do(cells + "10002]");
	Do("tap HandymanSmallHintPanel/4/True");
	EXPECT_EQ(chosen, Hawser);
	EXPECT_FALSE(IsOpen("HandymanSmallHintPanel"));

	std::shared_ptr<Pet> pet;
	Vec3 above = Canvas::Node()->WorldPos(); // it opens below that place
	above.y += 2.5f;
	Open<HandymanSmallHintPanel>()->Init("", above, [&](std::shared_ptr<Pet> one) { pet = one; });
	OrderedMap<std::string, std::vector<std::string>> notes;
	notes["Likes"] = {"sardines", "sleep"};
	// The notes join the pet list in the pop-up that is already open. A tap on their title closes
	// just them, and the list can still be used.
	HandymanSmallHintPanel::Me->Init(notes, above);
	EXPECT_EQ(Read("HandymanSmallHintPanel/5/Content/TextItem"), "sardines\nsleep");
	Do("tap HandymanSmallHintPanel/5/Content/TitleItem");
	Do("gone HandymanSmallHintPanel/5");
	Do(cells + "0]");
	Do("tap HandymanSmallHintPanel/4/True");
	EXPECT_TRUE(pet);

	bool isHeard = false;
	// The round without enough has to come first, as isHeard is not set back in between. It must
	// leave the callback uncalled and show the toast that is read after the loop.
	for (bool isEnough : {false, true}) {
		Open<HandymanSmallHintPanel>()->Init(
		    "", "?", middle, 1, [&] { isHeard = true; }, isEnough);
		Do("tap HandymanSmallHintPanel/1/True");
		EXPECT_EQ(isHeard, isEnough);
	}
	EXPECT_EQ(Toast(), Word(NotEnough));
}
