/*
 * Plays the item panels as a player would: a panel is opened, its buttons are tapped by their
 * paths, and the texts on screen and the counts in the bag are read back. Several tests first put
 * their own rows into a table so that amounts and chances are fixed. The steps of a test build on
 * each other, because choices and counts from earlier taps carry over to later ones. The last test
 * fills the panels with fixed contents and looks at them in two languages.
 */
#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/boxes/BoxDropModule.h"
#include "game/items/boxes/BoxDropPanel.h"
#include "game/items/boxes/OptionalChestPanel.h"
#include "game/items/boxes/PropChoosePanel.h"
#include "game/items/readers/LettersPanel.h"
#include "game/items/readers/ManuscriptsPanel.h"
#include "game/items/readers/PictureLettersPanel.h"
#include "game/items/readers/PocketWatchPanel.h"
#include "game/items/readers/Reading.h"
#include "game/items/rewards/GetPropHintPanel.h"
#include "game/items/rewards/LookRewardPanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/box_drop.h"
#include "tables/game_para.h"
#include "tables/optional_box_def.h"
#include "tables/pet_catch_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

namespace {

class ItemPanelsTest : public PlayingTest {
protected:
	static void Give(int type, int id, int num) { DropModule::AddDropProp(type, id, num, DropPropWay::其他); }
	// The panel comes from P::Me and not from AddPanel, so the name and the type P have to belong
	// together; with a mismatch the caller would get some other panel's pointer or none.
	template<class P> static Ref<P> Open(const char *name) {
		LoadPanel::AddPanel(name);
		return P::Me;
	}
	// Each entry is copied into a record of its own, so the list does not refer to the temporary
	// initializer.
	static Records<PropInfo> Props(std::initializer_list<PropInfo> props) {
		Records<PropInfo> list;
		for (auto &prop : props) list.push_back(std::make_shared<PropInfo>(prop));
		return list;
	}
};

} // namespace

// Two of three contents have to be chosen, and the number of chests multiplies them. The gift is
// made at the confirmation, with the chests that are left at that moment.
TEST_F(ItemPanelsTest, ChestsGiveWhatIsChosenForEachOfThem) {
	ChangedRows chest(CSV::optional_box_def::ms_table,
	                  R"([{"id": 900, "name": "chest", "select_desc": "choose", "type": 1,
		"type_para1": 2, "items_type": [1, 1, 1], "items_id": [10001, 10002, 10003], "items_num": [5, 1, 600000]}])");
	Give(6, 900, 4);
	Open<OptionalChestPanel>("OptionalChestPanel")->Init(900);
	std::string place = "OptionalChestPanel/Scroll View/Viewport/Content/";
	Do("tap [" + place + "0]");
	Do("tap OptionalChestPanel/TrueBtn");
	EXPECT_FALSE(IsOpen("SmallHintPanel")); // two have to be chosen
	Do("tap [" + place + "1]");
	Do("tap [" + place + "2]"); // too many
	// The third tap was turned down, so the first two stay chosen and the counter stands at 2/2.
	EXPECT_EQ(Read("OptionalChestPanel/Hint"), "choose<color=#ab0e0e>(2/2)</color>");
	Do("tap OptionalChestPanel/Center/Delete");
	Do("tap OptionalChestPanel/Center/Max");
	// Max has already set all 4 chests, so Add changes nothing and the Delete after it leads to 3
	// of 4.
	Do("tap OptionalChestPanel/Center/Add");
	Do("tap OptionalChestPanel/Center/Delete");
	EXPECT_TRUE(Read("OptionalChestPanel/Center/PropNum").ends_with("3/4"));
	Do("tap OptionalChestPanel/TrueBtn");
	// The button has opened the confirmation and nothing has been given yet.
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10001), 0);

	// One is lost while the player thinks about it.
	BackpackModule::DeleteProp(6, 900, 2);
	Do("tap SmallHintPanel/True");
	EXPECT_FALSE(IsOpen("OptionalChestPanel"));
	// Three chests were asked for but 2 of the 4 remain, so both are opened: 2 * 5 of the first
	// item and 2 * 1 of the second.
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10001), 10);
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10002), 2);
	EXPECT_EQ(BackpackModule::GetPropNum(6, 900), 0);
}

TEST_F(ItemPanelsTest, MoreThanCanBeGivenAtOnceIsRefused) {
	ChangedRows chest(CSV::optional_box_def::ms_table, R"([{"id": 900, "items_type": [1, 200], "items_id": [10001, 200],
		"items_num": [11000000, 300]}])");
	Give(6, 900, 4);
	Open<OptionalChestPanel>("OptionalChestPanel")->Init(900);
	Do("tap [OptionalChestPanel/Scroll View/Viewport/Content/0]");
	// One chest becomes two, which would give 22000000 of the item at once. The refusal comes as a
	// hint, and the chests are kept.
	Do("tap OptionalChestPanel/Center/Add");
	Do("tap OptionalChestPanel/TrueBtn");
	EXPECT_EQ(Read("SmallHintPanel/Desc"), DescFormat::GetWorldStockDesc(3241));
	Do("tap SmallHintPanel/True");
	// With 499999900 diamonds in hand, the 300 from even one chest would make 500000200. That is
	// refused with a message of its own.
	FileSaveData::Me->GProperty.Diamond = 499999900;
	Do("tap [OptionalChestPanel/Scroll View/Viewport/Content/0]");
	Do("tap [OptionalChestPanel/Scroll View/Viewport/Content/1]");
	Do("tap OptionalChestPanel/TrueBtn");
	EXPECT_EQ(Read("SmallHintPanel/Desc"), DescFormat::GetWorldStockDesc(3242));
	EXPECT_EQ(BackpackModule::GetPropNum(6, 900), 4);
}

// A row's rand_pos decides whether a box is found at all, and then the ranges of its items are
// tried in order. The first item has the empty range from 0 to 0, the other two both cover
// everything, so the second one wins and the third is not given as well.
TEST_F(ItemPanelsTest, BoxesGiveTheFirstThingThatIsHit) {
	OnlyRows boxes(CSV::box_drop::ms_table, R"([
		{"id": 1, "rand_pos": 10000, "item_type": [1, 1, 1], "item_id": [10001, 10002, 10003], "min_rand_pos": [0, 0, 0],
			"max_rand_pos": [0, 10000, 10000]},
		{"id": 2, "rand_pos": 0}, {"id": 3, "rand_pos": 10000}])");
	// Numbers on either side of the known events, and an event whose row has a chance of 0, must
	// leave the screen empty.
	for (int event : {-1, 1, 13}) BoxDropModule::EventHappen(GameEventType(event));
	EXPECT_FALSE(IsOpen("BoxDropPanel"));
	BoxDropModule::EventHappen(GameEventType::战斗);
	EXPECT_EQ(BackpackModule::GetPropNum(1), 1);
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10002), 1);
	Do("tap BoxDropPanel/Icon");
	EXPECT_EQ(Read("PropInfoPanel/Title"), PropModule::GetPropName(1, 10002));
	Do("tap PropInfoPanel/Ret");
	Do("tap BoxDropPanel/TrueBtn");
	// Row 3 is certain to be found but lists no items. Its panel can be closed like any other, and
	// the count stays at 1.
	BoxDropModule::EventHappen(GameEventType::挖掘); // an empty one
	Do("tap BoxDropPanel/TrueBtn");
	EXPECT_EQ(BackpackModule::GetPropNum(1), 1);
}

TEST_F(ItemPanelsTest, OfTwoFindsAtOnceEachIsShown) {
	OnlyRows boxes(CSV::box_drop::ms_table, R"([
		{"id": 2, "rand_pos": 10000, "item_type": [1], "item_id": [10001], "max_rand_pos": [10000]},
		{"id": 3, "rand_pos": 10000, "item_type": [1], "item_id": [10002], "max_rand_pos": [10000]}])");
	for (auto event : {GameEventType::砍伐, GameEventType::挖掘}) BoxDropModule::EventHappen(event);
	// The finds are shown in reverse: the later one, 10002 from row 3, lies on top, and closing it
	// uncovers 10001. A panel that replaced the other would lose the first find.
	for (int item : {10002, 10001}) {
		EXPECT_EQ(Read("BoxDropPanel/Name"), PropModule::GetPropName(1, item) + "*1");
		Do("tap BoxDropPanel/TrueBtn");
	}
	EXPECT_FALSE(IsOpen("BoxDropPanel"));
}

TEST_F(ItemPanelsTest, OneOfSeveralItemsIsChosen) {
	// The callback writes to this variable by reference, so it stands outside the lambda that
	// opens the panel and outlives each panel.
	int chosen = -1;
	auto open = [&] {
		Open<PropChoosePanel>("PropChoosePanel")
		    ->Init("choose", Props({{.ID = 10001, .Type = 1, .Num = 3}, {.ID = 10002, .Type = 1, .Num = 1}}), -1,
		           [&](int index) { chosen = index; });
	};
	std::string place = "PropChoosePanel/Content/Scroll View/Viewport/Content/";
	open();
	Do("tap [" + place + "0]");
	// One item can be chosen at a time, so this tap moves the choice from 0 to 1.
	Do("tap [" + place + "1]");
	Do("tap PropChoosePanel/Content/TrueBtn");
	EXPECT_EQ(chosen, 1);
	chosen = -1;
	open();
	Do("tap [" + place + "1]");
	// A second tap on the same item takes the choice back. Together with the long press, which
	// does not choose either, nothing is chosen when the button is tapped.
	Do("tap [" + place + "1]");
	Do("hold [" + place + "0] 1"); // only asks what it is
	EXPECT_EQ(Read("PropInfoPanel/Title"), PropModule::GetPropName(1, 10001));
	Do("tap PropInfoPanel/Ret");
	Do("tap PropChoosePanel/Content/TrueBtn");
	EXPECT_EQ(chosen, -1);
	EXPECT_FALSE(IsOpen("PropChoosePanel"));
}

TEST_F(ItemPanelsTest, ASnareTellsWhatItCatchesAndWhereItIsSet) {
	enum : int { Noose = 1, SetInScene = 12280, ClearFirstScene = 12281, FirstScene = 1001 };
	// The sheet is opened anew at each call, so its text follows the scenes passed by then.
	auto told = [] {
		PropModule::ShowPropInfo(PropType::Snare, Noose, 1);
		return Read("PropInfoPanel/Main/1/Scroll View/Viewport/Content/Text");
	};
	std::string effect = DescFormat::GetDesc(CSV::pet_catch_def::Get(Noose)->effect_desc());
	EXPECT_THAT(told(), testing::AllOf(testing::HasSubstr(effect), testing::HasSubstr(Word(ClearFirstScene))));
	// Passing the first scene changes the second part of the text from the condition to the place;
	// the effect is told in both cases.
	PlayerData::Me->explorationSchedule->PassSceneID.push_back(FirstScene);
	EXPECT_THAT(told(), testing::AllOf(testing::HasSubstr(effect), testing::HasSubstr(Word(SetInScene))));
}

/// The pass promises a trained companion for money, and its sheet shows that one.
TEST_F(ItemPanelsTest, ATrainedCompanionIsAsStrongOnItsSheetAsInTheHouse) {
	constexpr int TrainedLizard = 1;
	PropModule::ShowPropInfo(PropType::GrownPet, TrainedLizard, 1);
	Give(PropType::GrownPet, TrainedLizard, 1);
	// The companion just given is the last in the pet house. Its attribute 5 is truncated before
	// the comparison, as the sheet shows whole numbers.
	float fire = PetData::GetBaseAttrib(*PlayerData::GetPetHouse().back(), 5, true);
	EXPECT_THAT(Read("PropInfoPanel/Main/4/Scroll View/Viewport/Content/Normal/1"),
	            testing::EndsWith(AsText(Truncate(fire))));
}

TEST_F(ItemPanelsTest, CuriositiesJoinOnOneIcon) {
	Give(7, 15001, 2);
	Give(7, 15001, 3);
	Give(7, 15002, 1);
	NodeRef list = Canvas::Node()->Child("GetPropHintPanel/Scroll View/Viewport/Content");
	// Three gifts make two icons: the 2 and 3 of item 15001 are added up to 5, and 15002 gets an
	// icon of its own.
	ASSERT_EQ(list->Count(), 2);
	EXPECT_EQ(list->Child(0)->Find<Text>("Text")->text, "5");
	EXPECT_NE(list->Child(0)->Find<Text>("Name")->text, list->Child(1)->Find<Text>("Name")->text);
	Do("tap [GetPropHintPanel/Scroll View/Viewport/Content/*/Image]");
	EXPECT_TRUE(Read("PropInfoPanel/Top/1/2").ends_with("5"));
	Do("tap PropInfoPanel/Ret");
	Do("tap GetPropHintPanel");
	EXPECT_FALSE(IsOpen("GetPropHintPanel"));
}

TEST_F(ItemPanelsTest, TheWatchTellsItsHour) {
	auto &clue = *PlayerData::Me->explorationSchedule;
	clue.PocketWatch_Hour = 15;
	clue.PocketWatch_Minutes = 5;
	clue.PocketWatch_Seconds = 40;
	auto watch = Open<PocketWatchPanel>("PocketWatchPanel");
	EXPECT_EQ(Read("PocketWatchPanel/Time/Text"), "15:05:40");
	EXPECT_EQ(Read("PocketWatchPanel/TimeSlot/Text"), "PM");
	// The hour hand turns 30 degrees an hour and is not brought back below a full turn: 15 * 30 =
	// 450. The 5 minutes do not move it, just as the 40 seconds do not move the minute hand from 5
	// * 6 = 30.
	EXPECT_EQ(watch->node->At("HourHand")->angles.z, -450);
	EXPECT_EQ(watch->node->At("MinuteHand")->angles.z, -30);
	clue.PocketWatch_Hour = 12;
	// The panel takes over a changed time when it is set up again. Noon itself already belongs to
	// PM.
	watch->Init();
	EXPECT_EQ(Read("PocketWatchPanel/TimeSlot/Text"), "PM");
	Do("tap PocketWatchPanel/Ret");
	EXPECT_FALSE(IsOpen("PocketWatchPanel"));
	Open<ManuscriptsPanel>("ManuscriptsPanel")->Init("a b");
	// The plain space becomes a non-breaking one, so that a line is not wrapped at it.
	EXPECT_EQ(Read("ManuscriptsPanel/Desc"), "a\u00A0b");
}

/// Every screen with what the game has for it, as the player sees it.
TEST_F(ItemPanelsTest, WhatComesBeyondTheFogSaysThatItIsForHome) {
	constexpr int LateWoods = 100001, Home = 1000;
	for (auto [map, told] : {std::pair{Home, "木材*2"}, {LateWoods, "木材（带回家）*2"}}) {
		PlayerData::GetHero()->MoveState.MapID = map;
		DropModule::ShowHint(1, 10002, 2);
		// A moment has to pass before the hint can be read as a toast.
		game.Pass(0.1);
		EXPECT_EQ(Toast(), told);
	}
	PlayerData::GetHero()->MoveState.MapID = Home;
}

TEST_F(ItemPanelsTest, LookRight) {
	ChangedRows boxes(CSV::box_drop::ms_table, R"([
		{"id": 1, "item_type": [508], "item_id": [2], "max_rand_pos": [10000]},
		{"id": 2, "item_type": [1], "item_id": [10001], "max_rand_pos": [10000]}])");
	auto &clue = *PlayerData::Me->explorationSchedule;
	// The watch gets a fixed time, so its picture is the same at each run.
	clue.PocketWatch_Hour = 10;
	clue.PocketWatch_Minutes = 10;
	clue.PocketWatch_Seconds = 35;
	// Each entry names the panel, the picture and the step that fills the panel. These steps go
	// through the panel's Me, so the panel has to be open before they run.
	const Exhibit exhibits[] = {
	    {"BoxDropPanel", "box-chest", [] { BoxDropPanel::Me->Init(1); }},
	    {"BoxDropPanel", "box-item", [] { BoxDropPanel::Me->Init(2); }},
	    {"OptionalChestPanel", "choose-contents",
	     [] {
		     // The chests are given first, because the panel counts how many the player owns.
		     DropModule::AddDropProp(6, 2, 12, DropPropWay::其他);
		     OptionalChestPanel::Me->Init(2);
	     }},
	    {"PropChoosePanel", "choose-item",
	     [] {
		     PropChoosePanel::Me->Init(DescFormat::GetWorldStockDesc(689), DropModule::DropIDToPropList(10001), 1, {});
	     }},
	    {"GetPropHintPanel", "curiosities",
	     [] {
		     // The amounts differ in width: 15001 gives 41, 15002 gives 81 and 15003 gives 1.
		     for (int id : {15001, 15002, 15003}) GetPropHintPanel::Me->Init(7, id, id % 3 * 40 + 1);
	     }},
	    {"LookRewardPanel", "possible-rewards",
	     [] {
		     LookRewardPanel::Me->Init({1, 100, 102, 201, 1, 1}, {10001, 1, 1011, 1, 10002, 10005}, {1, 1, 1, 1, 1, 1});
	     }},
	    {"LettersPanel", "letter", [] {}},
	    {"MagneticTapePanel", "tape", [] {}},
	    {"ManuscriptsPanel", "manuscript",
	     [] {
		     ManuscriptsPanel::Me->Init(Reading::Lines({939, 940, 941, 942}));
	     }},
	    {"PictureLettersPanel", "picture-letter", [] { PictureLettersPanel::Me->Init(14); }},
	    {"PocketWatchPanel", "watch", [] {}},
	};
	for (int language : {0, 2}) {
		UseScreen(1024, 768, language);
		// The language becomes part of the name, so the watch is kept as items-watch and as
		// items-watch-en, and neither overwrites the other.
		for (auto &exhibit : exhibits) LookAt(exhibit, Format("items-{0}{1}", exhibit.name, language ? "-en" : ""));
	}
}
