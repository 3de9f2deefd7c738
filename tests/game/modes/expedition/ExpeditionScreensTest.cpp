/*
 * Plays the expedition's panels by tapping and reading nodes, and checks what ends up in the bag,
 * at home or on the hero. A test usually opens a panel, calls its Init, and then lets Do run
 * script lines that Campaigner understands. The panels work on shared live data, namely the bag of
 * OutMapSystem, PlayerData and the worn pieces of HeroInfo, so the tests fill these directly first
 * and read them again afterwards. Things are passed as shared pointers, which lets a test check
 * that the very same piece arrived.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "game/app/Words.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/AutumnSquarePanel.h"
#include "game/modes/expedition/OutChoosePetPanel.h"
#include "game/modes/expedition/OutChoosePropPanel.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "game/modes/expedition/OutMapDrugHousePanel.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/expedition/OutMapListPanel.h"
#include "game/modes/expedition/OutMapSmithyPanel.h"
#include "game/modes/expedition/OutMapSquarePanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/bag/ItemCountPanel.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/expedition/outing/TravelSlots.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/shop/adverts/Aids.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/device_make.h"
#include "tables/survive_instance_def.h"
#include "tables/survive_slot_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/fight/campaign/Campaigner.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/UnseenScreen.h"

#include <gmock/gmock.h>

namespace {

using NewMap_2::OutMapEventSettlePanel;

constexpr int Stone = 10009, TravelFeed = 10080, Axe = 5011, Smithy = 1004, Kitchen = 1002;

// Joins the test framework with Campaigner, whose script lines, pets and panels the tests use. The
// helpers are static, so that they also work inside lambdas that capture nothing.
class ExpeditionScreens : public testing::Test, public Campaigner {
protected:
	/// What was just opened is put in its place first.
	static void Do(const std::string &line) {
		Game::Pass(0.1);
		Campaigner::Do(line);
	}
	static OutBackpack &Pack() { return OutMapSystem::Instance->outBackpack; }
	static std::shared_ptr<PropInfo> Thing(int type, int id, int count) {
		return PropModule::CreatProp(type, id, count);
	}
	/// Until the bag holds no more of it.
	static void FillWith(int id) {
		// GetRoomFor already answers in pieces, so dropping that number leaves no room for
		// another. With no room at all nothing is dropped.
		if (int room = Pack().GetRoomFor(PropType::Material, id)) Pack().DropProp_OutMap(PropType::Material, id, room);
	}
};

} // namespace

TEST_F(ExpeditionScreens, NothingPreciousStaysBehindUnasked) {
	FillWith(Stone);
	int result = 0;
	auto axe = Thing(PropType::Equipment, Axe, 1);
	// A durability of 7 sets this axe apart from a new one.
	axe->Durable = 7;
	Open<OutMapEventSettlePanel>()->Init("Spoils", {Thing(PropType::Material, Stone, 5), axe},
	                                     [&](int with) { result = with; });
	// With the pack full of stones, neither the new stones nor the axe fit. The axe is worth a
	// question, and the question also has to name the stones.
	Do("tap OutMapEventSettlePanel/Pack/TrueBtn");
	Do("see SmallHintPanel/Desc 斧");
	Do("see SmallHintPanel/Desc " + PropModule::GetPropName(PropType::Material, Stone)); // would stay behind, too
	// Declining leaves the panel open and its callback uncalled, hence the 0.
	Do("tap SmallHintPanel/False");
	EXPECT_EQ(result, 0);

	// He makes room: stones out, the axe in.
	for (int i = 0; i < 12 && Pack().GetPropCount(PropType::Equipment, Axe) == 0; i++) {
		Do("tap [OutMapEventSettlePanel/Pack/BagList/Scroll View/Viewport/Content/0]");
		Do("tap [OutMapEventSettlePanel/Pack/DropList/Scroll View/Viewport/Content/1]");
	}
	// What is left are the stack of stones and the axe behind it.
	ASSERT_EQ(Pack().propList.size(), 2u);
	EXPECT_EQ(Pack().propList[1], axe) << "the very piece";
	Do("tap OutMapEventSettlePanel/Pack/TrueBtn");
	EXPECT_EQ(result, 1) << "nobody asks about stones";
	EXPECT_FALSE(OutMapEventSettlePanel::Me);
}

TEST_F(ExpeditionScreens, WhatFitsIsTakenAlsoBehindSomethingTooHeavy) {
	constexpr int Timber = 10002, Meat = 5;
	FillWith(Timber);
	// One piece of timber less leaves room for the two pieces of meat but not for the axe. The two
	// assertions confirm this, so a change in the weights shows up here and not in the checks
	// further down.
	Pack().DeleteProp(PropType::Material, Timber, 1);
	ASSERT_EQ(Pack().GetRoomFor(PropType::Equipment, Axe), 0);
	ASSERT_GE(Pack().GetRoomFor(PropType::Food, Meat), 2);
	// The axe comes first on purpose: taking must go on to the meat after something that does not
	// fit.
	Open<OutMapEventSettlePanel>()->Init("Spoils", {Thing(PropType::Equipment, Axe, 1), Thing(PropType::Food, Meat, 2)},
	                                     {});
	Do("tap OutMapEventSettlePanel/Pack/TrueBtn");
	EXPECT_EQ(Pack().GetPropCount(PropType::Food, Meat), 2);
	EXPECT_EQ(Pack().GetPropCount(PropType::Equipment, Axe), 0);
}

TEST_F(ExpeditionScreens, WhatWeighsNothingFitsIntoAFullPack) {
	constexpr int Oddment = 8, SlagKey = 71003;
	FillWith(Stone);
	int stones = Pack().GetPropCount(PropType::Material, Stone);
	Open<OutMapEventSettlePanel>()->Init("Spoils", {Thing(PropType::Material, Stone, 5), Thing(Oddment, SlagKey, 1)},
	                                     {});
	// The five stones stay behind because the pack is full, while the key weighs nothing and must
	// not be held up by them.
	Do("tap OutMapEventSettlePanel/Pack/TrueBtn");
	EXPECT_EQ(Pack().GetPropCount(PropType::Material, Stone), stones);
	EXPECT_EQ(Pack().GetPropCount(Oddment, SlagKey), 1);
	// What a defeat takes may vary, so it is repeated 200 times to make a loss of the key show if
	// it were possible.
	for (int deaths = 0; deaths < 200; deaths++) Pack().LossShop();
	EXPECT_EQ(Pack().GetPropCount(Oddment, SlagKey), 1) << "no defeat takes it";

	// Nor one tap.
	Open<OutMapBagPanel>();
	// The two numbers are the type and the ID of the key.
	Do("pick 8 71003");
	Do("tap PropInfoPanel/Sell");
	Do("tap PropInfoPanel/SellUI/True");
	// The first confirmation is not enough for such a thing; it goes after the second question is
	// answered as well.
	EXPECT_EQ(Pack().GetPropCount(Oddment, SlagKey), 1);
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(Pack().GetPropCount(Oddment, SlagKey), 0);
}

TEST_F(ExpeditionScreens, TheWaterSkinStaysWhenTheWaterIsGone) {
	constexpr int Water = 318, Oddment = 8, Skin = 70018;
	FillWith(Stone);
	Open<OutMapEventSettlePanel>()->Init("Spoils", {Thing(PropType::Food, Water, 1)}, {});
	// The water does not fit into the full pack, yet its empty skin does and is kept.
	Do("tap OutMapEventSettlePanel/Pack/TrueBtn");
	EXPECT_EQ(Pack().GetPropCount(PropType::Food, Water), 0);
	EXPECT_EQ(Pack().GetPropCount(Oddment, Skin), 1) << "there was no room for the water";
	Pack().propList.clear();
	Pack().DropProp_OutMap(PropType::Food, Water, 1);
	// Losing the water to a defeat has to leave the skin as well. Twenty defeats give the water
	// ample chance to be lost, and none of them may take the skin.
	for (int deaths = 0; deaths < 20; deaths++) Pack().LossShop();
	EXPECT_EQ(Pack().GetPropCount(Oddment, Skin), 1);
}

TEST_F(ExpeditionScreens, WhatIsMeantForHomeLiesOnlyThere) {
	constexpr int Mailbag = 702368, Chest = 2, Letters = 11004, Tusks = 13300009; // an event, an item and a task
	OutMapSystem::Instance->playerData.MapID = 100000;
	int letters = BackpackModule::GetPropNum(Chest, Letters);
	// This Init takes an event and a result of 1 in place of a ready list of spoils.
	Open<OutMapEventSettlePanel>()->Init(Mailbag, 1, {});
	Do("see OutMapEventSettlePanel/Pack/Title " + Word(7105)); // nobody was beaten
	Do("tap OutMapEventSettlePanel/Pack/TrueBtn");
	// The letters pass the bag by and are counted at home, where there is now one more.
	EXPECT_EQ(Pack().GetPropCount(Chest, Letters), 0);
	EXPECT_EQ(BackpackModule::GetPropNum(Chest, Letters), letters + 1);

	int gold = BackpackModule::GetPropNum(PropType::Gold, 0);
	auto task = std::make_shared<MainTaskInfo>();
	task->TaskID = Tusks;
	Open<OutMapEventSettlePanel>()->Init(*task, {});
	Do("tap OutMapEventSettlePanel/Pack/TrueBtn");
	// Gold that is dropped into the pack goes home at once, too. The total rises by 100 from the
	// task and 5 from this drop, which makes 105.
	Pack().DropProp_OutMap(PropType::Gold, 0, 5);
	EXPECT_EQ(Pack().GetPropCount(PropType::Gold, 0), 0);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Gold, 0), gold + 105);
}

TEST_F(ExpeditionScreens, AfterADefeatHeLooksIntoHisPack) {
	PlayerData::GetHero()->MoveState.MapID = 100000;
	// The result of 2 brings up the side for a defeat. Its second link must be hidden, and its
	// first has to open the expedition's bag and not the panel for the player at home.
	Open<OutMapEventSettlePanel>()->Init(702350, 2, {});
	Do("gone OutMapEventSettlePanel/Fail/Center/Links/2");
	Do("tap OutMapEventSettlePanel/Fail/Center/Links/1");
	EXPECT_TRUE(OutMapBagPanel::Me);
	EXPECT_FALSE(LoadPanel::PanelIsActive("PlayerInfoPanel"));
}

TEST_F(ExpeditionScreens, OnlyTheToolThatAnEventAsksForWearsOut) {
	constexpr int Mussels = 702109, Herbs = 702105, Sickle = 7011, Knife = 20000, Hand = 6;
	// In the first round the sickle is worn and the knife needed, in the second it is the other
	// way round, so neither passes merely by being the default.
	for (auto [event, worn, carried] : {std::tuple{Mussels, Sickle, Knife}, {Herbs, Knife, Sickle}}) {
		HeroInfo::EquipArray()[Hand] = *Thing(PropType::Equipment, worn, 1);
		auto tool = Thing(PropType::Equipment, carried, 1);
		// The bag also holds another piece of the kind that is worn. That one must not be touched
		// either, even though it comes first.
		Pack().propList = {Thing(PropType::Equipment, worn, 1), tool};
		int before = HeroInfo::EquipArray()[Hand].Durable, whole = tool->Durable;
		OutMapUtil::PropConsume(event, 1);
		EXPECT_EQ(HeroInfo::EquipArray()[Hand].Durable, before) << event;
		EXPECT_EQ(Pack().propList[0]->Durable, before) << event;
		// The tool that the event asks for loses 20 although it lies in the bag.
		EXPECT_EQ(tool->Durable, whole - 20) << event;
	}
}

TEST_F(ExpeditionScreens, ACompanionAmongTheSpoilsJoinsTheOthers) {
	Open<OutMapEventSettlePanel>()->Init("Spoils", {Thing(PropType::Pet, Gull, 1)}, nullptr);
	Do("tap OutMapEventSettlePanel/Pack/TrueBtn");
	// The companion is counted like a thing but is kept apart from propList, which therefore stays
	// empty.
	EXPECT_EQ(Pack().GetPropCount(PropType::Pet, Gull), 1);
	EXPECT_TRUE(Pack().propList.empty());
}

/// What lies behind moves up meanwhile.
TEST_F(ExpeditionScreens, ADoubleTapPacksOneThing) {
	auto &home = PlayerData::GetbackpackInfo()->PropList;
	// The first two entries are alike, so when the first is packed the next axe moves to the same
	// spot.
	home = {Thing(PropType::Equipment, Axe, 1), Thing(PropType::Equipment, Axe, 1),
	        Thing(PropType::Material, Stone, 1)};
	Open<OutChoosePropPanel>()->Init(100000);
	Do("wait 0.5");
	// Worked out once and kept, so that both taps hit the same point of the screen whatever lies
	// there by then.
	Vec2 place = Canvas::ToScreen(
	    Canvas::Node()->At("OutChoosePropPanel/Left/Shelf/Scroll View/Viewport/Content/0")->WorldPos());
	for (size_t packed : {1, 2}) {
		// The second press comes about 0.15 after the first and must not pack the axe that has
		// moved up. The wait of 0.5 afterwards lets the next round count as a new tap, so the bag
		// grows to 1 and then to 2.
		for (int taps = 0; taps < 2; taps++) {
			Input::Press(place);
			Game::Pass(0.05);
			Input::Release();
			Game::Pass(0.1);
		}
		EXPECT_EQ(Pack().propList.size(), packed);
		Do("wait 0.5");
	}
}

TEST_F(ExpeditionScreens, WhatIsPackedStaysWhatItIs) {
	auto &home = PlayerData::GetbackpackInfo()->PropList;
	auto axe = Thing(PropType::Equipment, Axe, 1);
	axe->Durable = 7;
	// Wear and strengthening would be lost if packing made a new thing from type and ID.
	axe->StrengthenLv = 2;
	home = {axe, Thing(PropType::Material, Stone, 3)};
	Open<OutChoosePropPanel>()->Init(100000);
	Do("tap [OutChoosePropPanel/Left/Shelf/Scroll View/Viewport/Content/0]");
	// Compares pointers, so the axe in the bag has to be the same object as the one from home.
	EXPECT_EQ(Pack().propList, Records<PropInfo>{axe});
	EXPECT_EQ(home.size(), 1u);
	Do("tap [OutChoosePropPanel/Right/Shelf/Scroll View/Viewport/Content/0]");
	EXPECT_TRUE(Pack().propList.empty());
	// On its way back it is appended at the end, behind the stones.
	EXPECT_EQ(home.back(), axe);
	Do("tap OutChoosePropPanel/Reset");
	EXPECT_TRUE(LoadPanel::PanelIsActive("OutChoosePetPanel"));
	Open<OutChoosePropPanel>()->Init(100000);
	Do("tap OutChoosePropPanel/Go");
	// Leaving ends the choice of companions, too, and sets the destination on the hero.
	EXPECT_FALSE(LoadPanel::PanelIsActive("OutChoosePetPanel"));
	EXPECT_EQ(PlayerData::GetHero()->MoveState.DestinationID, 100000);
}

TEST_F(ExpeditionScreens, APieceIsEitherWornOrInTheBag) {
	HeroInfo::EquipArray() = {};
	auto worn = Thing(PropType::Equipment, Axe, 1), fresh = Thing(PropType::Equipment, Axe, 1);
	worn->Durable = 7;
	// The new axe comes first, so putting on whichever matches by ID would take the wrong one.
	Pack().propList = {fresh, worn, Thing(PropType::Food, 3, 2)};
	Open<OutMapBagPanel>();
	const std::string cell = "[OutMapBagPanel/Right/Shelf/Scroll View/Viewport/Content/{0}]";
	// Cells count from 0, so this is the second entry, the worn-down axe.
	Do("tap " + Format(cell, 1));
	Do("tap PropInfoPanel/Use");
	EXPECT_EQ(HeroInfo::EquipArray()[4].Durable, 7);
	EXPECT_EQ(Pack().GetPropCount(PropType::Equipment, Axe), 1);
	EXPECT_EQ(Pack().propList[0], fresh);

	Do("tap OutMapBagPanel/Left/EquipList/4");
	// For a piece on the body this button takes it off, and it goes to the end of the bag with its
	// durability of 7.
	Do("tap PropInfoPanel/Sell");
	EXPECT_EQ(HeroInfo::EquipArray()[4].ID, 0);
	EXPECT_EQ(Pack().GetPropCount(PropType::Equipment, Axe), 2);
	EXPECT_EQ(Pack().propList.back()->Durable, 7);
}

TEST_F(ExpeditionScreens, HisAttributesFollowWhatHeTakesOff) {
	constexpr int Club = 1011;
	HeroInfo::EquipArray()[0] = *Thing(PropType::Equipment, Club, 1);
	Open<OutMapBagPanel>();
	Do("tap OutMapBagPanel/Tag/2");
	// Joins the text of all attribute lines, so that a change in any of them shows without naming
	// one.
	auto attributes = [] {
		std::string all;
		for (auto &line : OutMapBagPanel::Me->node->At("Right2/Scroll View/Viewport/Content/Normal")->All<Text>())
			all += line->text + "\n";
		return all;
	};
	std::string armed = attributes();
	// The panel stays open while the club is taken off, so its lines have to be written anew for
	// the texts to differ.
	Do("tap OutMapBagPanel/Left/EquipList/0");
	Do("tap PropInfoPanel/Sell");
	EXPECT_EQ(HeroInfo::EquipArray()[0].ID, 0);
	EXPECT_NE(attributes(), armed);
}

TEST_F(ExpeditionScreens, WhatHisWorkHasPutOnMeanwhileIsNotPutOnAgain) {
	HeroInfo::EquipArray() = {};
	auto axe = Thing(PropType::Equipment, Axe, 1);
	axe->Durable = 7;
	Pack().propList = {axe};
	Open<OutMapBagPanel>();
	Do("tap [OutMapBagPanel/Right/Shelf/Scroll View/Viewport/Content/0]");
	// Puts the axe on and removes it from the bag while its info panel is still open, so the panel
	// refers to a thing that is no longer there.
	ASSERT_TRUE(PropModule::UseProp(*axe, 1, OperationPlace::NewMap));
	Pack().DeleteProp(axe, 1);
	// The tap comes too late and must do nothing: the axe stays in the hand, and none may turn up
	// in the bag or in its list.
	Do("tap PropInfoPanel/Use");
	EXPECT_EQ(HeroInfo::EquipArray()[4].ID, Axe);
	EXPECT_EQ(Pack().GetPropCount(PropType::Equipment, Axe), 0);
	Do("gone [OutMapBagPanel/Right/Shelf/Scroll View/Viewport/Content/0]");
}

TEST_F(ExpeditionScreens, APlaceThatCannotBeBoughtSaysWhenItOpens) {
	// Row 5 describes the slot that the panel calls 4, because its nodes count from 0.
	ChangedRows last(CSV::survive_slot_def::ms_table,
	                 R"([{"id": 5, "unlock_desc": {"zh": "下个月再来", "en": "Next month"},
		"unlock_type": [31], "unlock_para1": [0], "unlock_para2": [0], "unlock_para3": [0], "unlock_type_is_all": 1}])");
	Open<OutChoosePetPanel>()->Init(100000, ScenarioType::新副本);
	Do("tap OutChoosePetPanel/PetSlot/4");
	Do("see ShowHintInfoPanel/Desc 下个月再来");
}

TEST_F(ExpeditionScreens, ACompanionThatGrowsHungryOvernightCanBeFed) {
	PlayerData::GetPetHouse().clear();
	auto dog = AddPet(Dog);
	dog->ProjectionDataDic["1"] = "0";
	Open<OutChoosePetPanel>()->Init(100000, ScenarioType::新副本);
	// Remembered before the day changes, so that the test first proves that the dog did get
	// hungrier.
	int before = dog->FoodValue;
	TimeSchedule::Me->UpdateForDay();
	Game::Pass(0.5);
	EXPECT_LT(dog->FoodValue, before);
	// The panel was opened before the change of day, so its text has to follow; the part before
	// the slash is the current value.
	Do(Format("see [OutChoosePetPanel/Pets/Scroll View/Viewport/Content/0/Feed/Text] {0}/", dog->FoodValue));
}

TEST_F(ExpeditionScreens, WhoeverWasTappedGetsTheFoodAlsoWhenOthersOfHisOutingAreAsHungry) {
	PlayerData::GetPetHouse().clear();
	// The boar has level 5 and therefore stands in the first cell, although the dog was added
	// first.
	auto dog = AddPet(Dog), boarlet = AddPet(Boarlet, 5); // the list begins with the higher level
	for (const auto &pet : {dog, boarlet}) {
		TravelSlots(ScenarioType::外出场景).Add(pet);
		pet->FoodValue = 0;
	}
	// Removes whatever feed there is at home, so that the tap on a companion cannot be served from
	// the store.
	BackpackModule::DeleteProp(PropType::Material, TravelFeed,
	                           BackpackModule::GetPropNum(PropType::Material, TravelFeed));
	Open<OutChoosePetPanel>()->Init(100000, ScenarioType::新副本);
	Do("tap [OutChoosePetPanel/Pets/Scroll View/Viewport/Content/0]");
	// The aid names no companion. It has to go to the one tapped last and not to the other, who is
	// just as hungry and also on the outing.
	Aids::Give(AdvertisementType::伙伴饱食, 50, Aids::Way::Diamonds);
	EXPECT_EQ(boarlet->FoodValue, 50);
	EXPECT_EQ(dog->FoodValue, 0);
}

TEST_F(ExpeditionScreens, TravellersKeepTheirPlacesAndNewcomersGetOne) {
	PlayerData::GetPetHouse().clear();
	TravelSlots slots(ScenarioType::外出场景);
	auto dog = AddPet(Dog), boarlet = AddPet(Boarlet), gull = AddPet(Gull);
	EXPECT_TRUE(slots.Add(dog) && slots.Add(boarlet));
	// Key 51 holds the place in this line-up as text, as in 0_1.
	auto placeOf = [](const std::shared_ptr<Pet> &pet) { return pet->ProjectionDataDic["51"]; };
	// Opens the line-up and gives back the places that the dog and the boar have then.
	auto open = [&] {
		Open<OutMapSquarePanel>()->Init(701006, ScenarioType::外出场景);
		return std::vector{placeOf(dog), placeOf(boarlet)};
	};
	EXPECT_EQ(open(), (std::vector<std::string>{"0_0", "0_1"}));
	auto line = *OutMapSquarePanel::Me;
	// Moves the first member to another cell. Closing has to store this, so that the next opening
	// finds the places in moved.
	line->Drop(line->Placed().All()[0].member, {2, 3});
	auto moved = std::vector{placeOf(dog), placeOf(boarlet)};
	line->OnClose();
	Game::Pass(0.1);
	EXPECT_EQ(open(), moved);

	// One who joins without a choice at home stands on nobody.
	GameInfoData::Me->goOutConfigurationData->PetIsPort = true;
	OutMapSquarePanel::Me->OnClose();
	Game::Pass(0.1);
	slots.Add(gull);
	GameInfoData::Me->goOutConfigurationData->PetIsPort = true;
	// Gives the newcomer the dog's cell on purpose. Opening has to resolve this by moving the
	// gull, while the other two stay where they were.
	gull->ProjectionDataDic["51"] = placeOf(dog);
	EXPECT_EQ(open(), moved);
	EXPECT_NE(placeOf(gull), placeOf(dog));
	EXPECT_EQ(OutMapSquarePanel::Me->Placed().PetCount(), 3);
}

TEST_F(ExpeditionScreens, WhoeverWasChosenForTheWinterStaysAtHomeWhenHeGoesElsewhere) {
	constexpr int Woods = 100001;
	MapEntry::Prepare(MapEntry::FirstMap);
	TravelSlots(ScenarioType::新副本).Add(AddPet(Dog));
	TravelSlots(ScenarioType::新副本).Refresh();
	// A reference to the bag's own list, so the last check sees what Prepare has done to it.
	auto &pets = OutMapSystem::Instance->outBackpack.petList;
	EXPECT_TRUE(std::ranges::any_of(pets, [](const auto &pet) { return pet->ID == Dog; }));
	// Going to another map must clear the companions chosen for the first one, or the dog would
	// come along.
	MapEntry::Prepare(Woods);
	EXPECT_TRUE(pets.empty());
}

TEST_F(ExpeditionScreens, AFriendOfTheLighthouseGoesOnceMoreOnTheSameDay) {
	auto winter = OutMapUtil::GetOutMapData(100000);
	// Sets the visits of the day to the limit that applies without the purchase.
	winter->dayIntoCount = OutMapUtil::GetDayMaxIntoTimes(100000);
	EXPECT_TRUE(MapEntry::IsUsedUp(*winter));
	// The count of visits stays the same; the limit itself has to rise, to the 3 that the text
	// shows.
	FileSaveData::Me->GProperty.Vip.IsBuyVIP = true; // wherever he has bought it
	EXPECT_FALSE(MapEntry::IsUsedUp(*winter));
	EXPECT_THAT(MapEntry::CountText(*winter), testing::EndsWith("1/3"));
}

TEST_F(ExpeditionScreens, ThoseInLineUpsAreOfferedFirst) {
	auto &house = PlayerData::GetPetHouse();
	house.clear();
	AddPet(Dog, 3);
	AddPet(Boarlet, 5);
	AddPet(Gull, 5);
	// The bees have the lowest level but stand in a line-up, so they have to come before all the
	// others.
	PetData::PetUp(*AddPet(Bees, 1), PetProjectionType::助战, 0, 0);
	auto offered = [] {
		std::vector<int> species;
		for (const auto &pet : OutChoosePetPanel::Me->InOrder()) species.push_back(pet->ID);
		return species;
	};
	auto company = Open<OutChoosePetPanel>();
	company->Init(100000, ScenarioType::新副本);
	EXPECT_EQ(offered(), (std::vector{Bees, Gull, Boarlet, Dog}));
	Do("tap OutChoosePetPanel/Order");
	Do("tap OutChoosePetPanel/OrderUI/1");
	EXPECT_EQ(offered()[0], Bees);
	// InOrder works on the pet house itself, so the order is visible there as well.
	EXPECT_EQ(house[0]->ID, Bees) << "without an order, the house itself is sorted";
}

TEST_F(ExpeditionScreens, ARaisedCompanionIsFoundUnderItsOwnStars) {
	PlayerData::GetPetHouse().clear();
	AddPet(Gull)->StarLv = 2;
	Open<OutChoosePetPanel>()->Init(100000, ScenarioType::新副本);
	Do("tap OutChoosePetPanel/Search");
	const std::string first = "[OutChoosePetPanel/Pets/Scroll View/Viewport/Content/0]";
	Do("tap OutChoosePetPanel/SearchUI/StarNum/1");
	// With 1 star chosen, a companion of 2 stars must not be listed.
	Do("gone " + first);
	Do("tap OutChoosePetPanel/SearchUI/StarNum/2");
	// Repeats the first choice now that 2 is chosen as well; the gull has to appear.
	Do("tap OutChoosePetPanel/SearchUI/StarNum/1");
	Do("until " + first + " 1");
}

TEST_F(ExpeditionScreens, ALineUpAgainstNobodyTellsWhoeverOpenedIt) {
	std::vector<int> results;
	auto tell = [&](int result) { results.push_back(result); };
	constexpr int NoEvent = 1;
	// Each of the three ways in has to report 4 when the event has no opponents. Otherwise whoever
	// opened the line-up would wait for a result that does not come.
	Open<OutMapSquarePanel>()->Init(NoEvent, ScenarioType::新副本, tell);
	Open<AutumnSquarePanel>()->Init_EventID(NoEvent, tell);
	Open<AutumnSquarePanel>()->Init(NoEvent, tell);
	EXPECT_EQ(results, (std::vector{4, 4, 4}));
	// The panels need one more step to close, so their absence is checked after it.
	Game::Pass(0.1);
	EXPECT_FALSE(OutMapSquarePanel::Me || AutumnSquarePanel::Me);
}

TEST_F(ExpeditionScreens, ALineUpShowsThatHisWoundsWereTreatedMeanwhile) {
	constexpr int Boar = 702124;
	// A reference, so writing to it changes the hero himself while the panels are open.
	double &health = PlayerData::GetHero()->Hp;
	double most = health;
	health = most / 4;
	Open<AutumnSquarePanel>()->Init_EventID(Boar, nullptr);
	auto shown = [] {
		NodeRef team = AutumnSquarePanel::Me->node->At("Square/MyTeam");
		// The filled part of the bar, from 0 to 1: a quarter of the health shows as 0.25.
		return team->Child(0)->Find<Image>("BG/Hp/Image")->fill.amount;
	};
	Game::Pass(0.1);
	EXPECT_NEAR(shown(), 0.25, 0.01);
	Do("tap AutumnSquarePanel/BagBtn");
	health = most / 2;
	// Returning from the bag has to refresh the bar, which now stands at half.
	Do("tap OutMapBagPanel/Ret");
	EXPECT_NEAR(shown(), 0.5, 0.01);
}

TEST_F(ExpeditionScreens, DevicesTakeAndGiveWhatHeCarries) {
	const auto &row = *CSV::device_make::Find(30); // an axe
	// Adds twice what one axe needs, so that the largest number that can be made is 2.
	for (int i = 0; i < row.request_material_id().size(); i++)
		Pack().DropProp_OutMap(row.request_material_type()[i], row.request_material_id()[i],
		                       2 * row.request_material_num()[i]);
	// Leaves no room in the bag, so the axes fit only because their materials go.
	FillWith(TravelFeed); // what he makes of the rest weighs less
	Open<OutMapSmithyPanel>()->Init(Smithy, "Casting table");
	Do("tap OutMapSmithyPanel/Center/Right/SetNum/Max");
	Do("tap OutMapSmithyPanel/Center/Right/Button");
	EXPECT_EQ(std::ranges::count(Pack().propList, int(PropType::Equipment), &PropInfo::Type), 2);
	// The two axes have an entry each, and the feed is the third.
	EXPECT_EQ(Pack().propList.size(), 3u) << "all materials are spent";
	Do("tap OutMapSmithyPanel/Ret");
	EXPECT_FALSE(OutMapSmithyPanel::Me);

	int left = 0;
	// The count shows that leaving tells the caller exactly once.
	Open<OutMapDrugHousePanel>()->Init(Kitchen, "Cooking table", [&] { left++; });
	Do("tap OutMapDrugHousePanel/Ret");
	EXPECT_FALSE(OutMapDrugHousePanel::Me);
	EXPECT_EQ(left, 1);
}

TEST_F(ExpeditionScreens, EverythingFitsInBothLanguages) {
	// A row with long enough texts in both languages for map 100001, which the list of maps and
	// the packing screen show.
	ChangedRows maps(CSV::survive_instance_def::ms_table, R"([{"id": 100001, "chapter": 4, "enter_count": 1,
		"name": {"zh": "暮秋", "en": "Late autumn"}, "desc": {"zh": "叶子都知道路。", "en": "The leaves know the way."},
		"disp_condition": [1], "disp_condition_para1": [0], "disp_condition_para2": [0], "disp_condition_para3": [0],
		"disp_condition_para4": [0], "disp_condition_para5": [0]}])");
	for (int species : {Dog, Boarlet, Gull, Bees, Eel, Albatross, Pangolin}) AddPet(species, 5);
	// Several kinds of material and some axes give the bag and the devices something to show.
	for (int id : {10000, 10001, 10002, Stone}) Pack().DropProp_OutMap(PropType::Material, id, 6);
	Pack().DropProp_OutMap(PropType::Equipment, Axe, 3);
	OutMapUtil::GetOutMapData(100001)->Explorability = 2;
	UnseenScreen still;
	// Each step fills its panel once it is open. Panels that need nothing have an empty one, and
	// the texts for the two devices come from Word so that they follow the language.
	const Exhibit exhibits[] = {
	    {"OutChoosePetPanel", "company", [] { OutChoosePetPanel::Me->Init(0, ScenarioType::外出场景); }},
	    {"OutMapSquarePanel", "pack", [] { OutMapSquarePanel::Me->Init(701008, ScenarioType::外出场景); }},
	    {"AutumnSquarePanel", "egg",
	     [] {
		     AutumnSquarePanel::Me->Init_Common(2, 701020, PetProjectionType::小红龙试炼, NewFightType::小红龙试炼,
		                                        nullptr, {-1}, true, 0, 3, 0);
	     }},
	    {"OutMapBagPanel", "bag", [] {}},
	    {"OutMapEventSettlePanel", "spoils",
	     [] { OutMapEventSettlePanel::Me->Init("Spoils", {Thing(PropType::Material, Stone, 5)}, nullptr); }},
	    {"ItemCountPanel", "count", [] { ItemCountPanel::Ask(Thing(PropType::Equipment, 1021, 1), true, {}); }},
	    {"OutMapListPanel", "maps", [] {}},
	    {"OutChoosePropPanel", "packing", [] { OutChoosePropPanel::Me->Init(100001); }},
	    {"OutMapSmithyPanel", "casting", [] { OutMapSmithyPanel::Me->Init(Smithy, Word(56)); }},
	    {"OutMapDrugHousePanel", "cooking", [] { OutMapDrugHousePanel::Me->Init(Kitchen, Word(80), nullptr); }},
	    {"AutumnGuidePanel", "guide", [] {}},
	};
	for (int language : {0, 2}) {
		UseScreen(1024, 768, language);
		for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("expedition-{0}-{1}", exhibit.name, language));
	}
}
