/*
 * Drives the character sheet, its item pop-up and the two warehouse screens as a player would,
 * then checks both the words on the screen and the data behind them. The fixture empties the bag,
 * Give fills it through the drop code, Open brings up a page, and text commands tap, type, read
 * and look for nodes by path. Bag, hero, warehouse and save are shared global state, so a test may
 * change them behind an open panel and look at how the panel follows. Where a panel has to notice
 * such a change by itself, game time is passed before the check.
 */
#include "engine/base/Texts.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/ui/Image.h"
#include "game/app/text/DescFormat.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/sheet/BagGroups.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/house/parting/PetParting.h"
#include "game/save/FileSaveData.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "tables/equipment_def.h"
#include "tables/item_auxiliary_def.h"
#include "tables/pet_def.h"
#include "tables/system_mall_role_headframe_def.h"
#include "tables/system_mall_role_skin_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/mainscreen/MainScreen.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

/// A new hero with the character sheet at hand.
class SheetTest : public MainScreen {
protected:
	// The base must come first, because the lines after it use the panels and player data that are
	// reached through globals. The bag is emptied so that a test can count on cell 0 being the
	// first thing it gives itself.
	void SetUp() override {
		MainScreen::SetUp();
		LoadPanel::ClearPanel();
		Bag().clear();
		PlayerData::Me->explorationSchedule->IsGetShareReward = true; // no invitation comes with the first pet
	}
	// Returns the live list, so clearing it or changing an entry acts on the player's bag at once,
	// without going through the drop or delete code.
	static Records<PropInfo> &Bag() { return PlayerData::GetbackpackInfo()->PropList; }
	// Takes the path of a real drop, so the type decides where the thing ends up: type 103, for
	// example, becomes a pet in the house instead of an entry in the bag.
	static void Give(int type, int id, int num) { DropModule::AddDropProp(type, id, num, DropPropWay::其他); }
	// Panel first, page second: Init is called through PlayerInfoPanel::Me, which the tests use
	// only once the panel has been added.
	static void Open(int page) {
		LoadPanel::AddPanel("PlayerInfoPanel");
		PlayerInfoPanel::Me->Init(page);
	}
	// Relative to the panel's own node, for Find and At. Cells below is the same place with the
	// panel's name in front, as Do and Read want it; a change in the layout has to be made in
	// both.
	static constexpr const char *List = "Content/BG/1/Right/3/Scroll View/Viewport/Content/PropList/";
	static constexpr const char *Cells = "PlayerInfoPanel/Content/BG/1/Right/3/Scroll View/Viewport/Content/PropList/";
	// The brackets hold together a path with a space in it, here the one in "Scroll View".
	void TapCell(int index) { Do("tap [" + std::string(Cells) + AsText(index) + "/Button]"); }
	void TapButton(const char *path) { Do("tap [PlayerInfoPanel/Content/BG/1/" + std::string(path) + "]"); }
};

} // namespace

/// Their pictures are the same.
TEST_F(SheetTest, AMasterlyPieceCanBeToldFromAPlainOne) {
	constexpr int PlainAxe = 5011, MasterlyAxe = 5013;
	Give(102, PlainAxe, 1);
	Give(102, MasterlyAxe, 1);
	Open(3);
	auto stars = [](const char *cell) {
		return PlayerInfoPanel::Me->node->Find<Text>(List + std::string(cell) + "/Stars")->text;
	};
	// Cell 0 is the plain axe and must show an empty text, not "0★". Cell 1 holds the second axe
	// given.
	EXPECT_EQ(stars("0"), "");
	EXPECT_EQ(stars("1"), "3★");
}

/// Whoever makes a better one in the tutorial is not sent to the old one.
TEST_F(SheetTest, TheHandPointsAtTheNewAxe) {
	constexpr int PlainAxe = 5011, FineAxe = 5012, ChooseAxe = 33;
	// The first round makes a second plain axe, so the two cases cover an equal piece and a better
	// one. In both the hand must point at cell 1, the piece that came last.
	for (int made : {PlainAxe, FineAxe}) {
		Bag().clear();
		Give(102, PlainAxe, 1);
		Give(102, made, 1);
		Open(3);
		EXPECT_EQ(PlayerInfoPanel::Me->GetGuidePosition(ChooseAxe),
		          PlayerInfoPanel::Me->node->At(List + std::string("1"))->WorldPos())
		    << made;
		// The next round changes the bag and opens the sheet again, so this one is closed and
		// given a moment to go.
		LoadPanel::ClosePanel("PlayerInfoPanel");
		Game::Pass(0.1);
	}
}

TEST_F(SheetTest, SellsSomeThenTheRest) {
	Give(1, 10002, 5);
	int price = PropModule::GetPropSellValue(1, 10002);
	// With a price of 0 each comparison of gold below would hold even if nothing were sold.
	ASSERT_GT(price, 0);
	constexpr int TakeInGold = 20004;
	MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	// The earnings are only counted for a task that is running, so ID and state are set by hand
	// and the count starts from 0.
	task.TaskID = TakeInGold;
	task.TaskState = MainTaskInfo::Runs;
	task.FinishNum = 0;
	Open(3);
	TapCell(0);
	Do("tap PropInfoPanel/Sell");
	// The amount starts at 1, so two taps on Add make 3 of the 5. The sale leaves 2, which Max
	// then takes as a whole, for 5 * price in all.
	Do("tap PropInfoPanel/SellUI/Center/Add");
	Do("tap PropInfoPanel/SellUI/Center/Add");
	EXPECT_TRUE(Read("PropInfoPanel/SellUI/Center/GoldNum").ends_with(AsText(3 * price)));
	Do("tap PropInfoPanel/SellUI/True");
	EXPECT_EQ(PlayerData::GetHero()->Gold, 3 * price);
	EXPECT_EQ(task.FinishNum, 3 * price) << "what he earns is taken in";
	EXPECT_TRUE(Read("PropInfoPanel/Top/1/2").ends_with("2"));
	Do("tap PropInfoPanel/Sell");
	Do("tap PropInfoPanel/SellUI/Center/Max");
	Do("tap PropInfoPanel/SellUI/True");
	// Nothing is left to show once the last one is sold, so the pop-up closes itself and the bag
	// behind it shows its text for being empty.
	EXPECT_FALSE(IsOpen("PropInfoPanel"));
	EXPECT_EQ(PlayerData::GetHero()->Gold, 5 * price);
	EXPECT_EQ(Read("PlayerInfoPanel/Content/BG/1/Right/Null"), DescFormat::GetWorldStockDesc(89));
}

TEST_F(SheetTest, WhatBringsNoGoldIsNotForSale) {
	// Both can be used, which tells them from things that are merely worthless. Selling is barred
	// in three places, each tried in turn: the pop-up has no button, the cell refuses to be chosen
	// for a joint sale, and SellProp itself leaves the item alone.
	constexpr ItemKind Crate{2, 11007}, Draught{1, 10081};
	for (ItemKind item : {Crate, Draught}) {
		Bag().clear();
		Give(item.type, item.id, 1);
		Open(3);
		TapCell(0);
		Do("see PropInfoPanel/Use");
		Do("gone PropInfoPanel/Sell");
		Do("tap PropInfoPanel/Ret");
		TapButton("Right/3/LotSize");
		Do(std::string("see [") + Cells + "0/NoCanSale]");
		TapCell(0);
		EXPECT_EQ(Toast(), DescFormat::GetWorldStockDesc(2468));
		TapButton("Right/3/LotSize");
		// Called past the screen, since hiding the buttons alone would not keep the item in the
		// bag.
		BackpackModule::SellProp(Bag()[0], 1);
		EXPECT_EQ(BackpackModule::GetPropNum(item), 1);
	}
}

TEST_F(SheetTest, EatsOnlyWhatHelps) {
	Give(100, 1, 4);
	HeroInfo &hero = *PlayerData::GetHero();
	hero.Food = 100;
	Open(3);
	TapCell(0);
	Do("tap PropInfoPanel/Use");
	Do("tap PropInfoPanel/LotSizeUseUI/True");
	EXPECT_GT(hero.Food, 100);
	EXPECT_EQ(BackpackModule::GetPropNum(100, 1), 3);
	// GetHeroAttrib(3, true) serves as the upper limit of Food, so the hero is now full. The
	// pop-up says so in place of an amount, and confirming it must leave the count at 3.
	hero.Food = Hero::GetHeroAttrib(3, true);
	Do("tap PropInfoPanel/Use");
	EXPECT_EQ(Read("PropInfoPanel/LotSizeUseUI/Center/GoldNum"), DescFormat::GetWorldStockDesc(6602));
	Do("tap PropInfoPanel/LotSizeUseUI/Center/Max");
	Do("tap PropInfoPanel/LotSizeUseUI/True");
	EXPECT_EQ(BackpackModule::GetPropNum(100, 1), 3);
	// Max may not take all 3 that are left: one already fills the missing point, so the count goes
	// from 3 to 2.
	hero.Food -= 1; // less than one of them gives
	Do("tap PropInfoPanel/Use");
	Do("tap PropInfoPanel/LotSizeUseUI/Center/Max");
	Do("tap PropInfoPanel/LotSizeUseUI/True");
	EXPECT_EQ(BackpackModule::GetPropNum(100, 1), 2);
}

TEST_F(SheetTest, AsksBeforeTheHeartOfTheDayIsWasted) {
	constexpr ItemKind RedHeart{100, 13};
	Give(RedHeart.type, RedHeart.id, 2);
	HeroInfo &hero = *PlayerData::GetHero();
	hero.Food = 100; // it is eaten for health
	Open(3);
	TapCell(0);
	Do("tap PropInfoPanel/Use");
	// Health is still full, so the heart would do nothing and the game asks first. Declining must
	// keep both.
	Do("tap SmallHintPanel/False");
	EXPECT_EQ(BackpackModule::GetPropNum(RedHeart), 2);
	// Now it heals, so it is eaten without a question and 2 becomes 1. With health full again the
	// last tap shows that the question is not put a second time that day.
	hero.Hp -= 100;
	Do("tap PropInfoPanel/Use");
	EXPECT_EQ(BackpackModule::GetPropNum(RedHeart), 1);
	hero.Hp = Hero::GetHeroAttrib(1, true);
	Do("tap PropInfoPanel/Use");
	EXPECT_FALSE(IsOpen("SmallHintPanel")) << "today he has had one";
}

TEST_F(SheetTest, PutsOnTakesOffAndStoresEquipment) {
	Give(102, 1011, 1);
	Open(3);
	TapCell(0);
	Do("tap PropInfoPanel/Use");
	EXPECT_EQ(HeroInfo::EquipArray()[0].ID, 1011);
	EXPECT_TRUE(Bag().empty());
	// A tap on a worn piece opens the same pop-up as a tap in the bag, but there the Sell button
	// has another job.
	TapButton("Left/1/EquipList/0");
	Do("tap PropInfoPanel/Sell"); // takes it off
	EXPECT_EQ(HeroInfo::EquipArray()[0].ID, 0);
	ASSERT_EQ(Bag().size(), 1u);
	TapCell(0);
	Do("tap PropInfoPanel/PutInWarehouse");
	EXPECT_TRUE(Bag().empty());
	EXPECT_EQ(Warehouse::WarehouseSystem::Instance->GetPropNum(102, 1011), 1);
}

TEST_F(SheetTest, WhatIsThrownIsNotPutOn) {
	constexpr int Club = 1011, Harpoon = 20001, Equipment = 102;
	Give(Equipment, Harpoon, 1);
	Open(3);
	// Slot 0 is empty here, so a mark on it would promise that the harpoon can go there.
	Do("gone PlayerInfoPanel/Content/BG/1/Left/1/EquipList/0/RedPoint");
	Give(Equipment, Club, 1);
	// The club fills slot 0 without the screen, so the end of the test can tell that Use on the
	// harpoon neither replaces what is worn nor uses up the harpoon.
	PropModule::UseEquip(*BackpackModule::GetProp(Equipment, Club), OperationPlace::Normal);
	TapCell(0);
	Do("tap PropInfoPanel/Use"); // it says OK
	EXPECT_FALSE(IsOpen("PropInfoPanel"));
	EXPECT_EQ(HeroInfo::EquipArray()[0].ID, Club);
	EXPECT_EQ(BackpackModule::GetPropNum(Equipment, Harpoon), 1);
}

TEST_F(SheetTest, APieceThatIsTakenOffFindsThePlaceOfTheNextOneInAFullBag) {
	constexpr int Club = 1011, Equipment = 102;
	Give(Equipment, Club, 1);
	PropModule::UseEquip(*Bag()[0], OperationPlace::Normal);
	// Empties the bag so that the next line fills it to exactly the limit for this piece, while
	// one more is worn.
	Bag().clear();
	Give(Equipment, Club, BackpackModule::MaxSameEquips);
	Open(3);
	TapCell(0);
	// The new piece must leave the bag before the old one comes back. The other way round the old
	// one would find no room, as the bag is at MaxSameEquips; the count must end at that limit
	// with nothing in the warehouse.
	Do("tap PropInfoPanel/Use");
	EXPECT_EQ(BackpackModule::GetPropNum(Equipment, Club), int(BackpackModule::MaxSameEquips));
	EXPECT_EQ(Warehouse::WarehouseSystem::Instance->GetPropNum(Equipment, Club), 0);
	EXPECT_EQ(HeroInfo::EquipArray()[0].ID, Club);
}

TEST_F(SheetTest, SellsAndStoresSeveralAtOnce) {
	Give(102, 1011, 1);
	Give(102, 1012, 1);
	Give(102, 1013, 1);
	Bag()[0]->Durable = 0; // the warehouse takes no broken pieces
	Open(3);
	TapButton("Right/3/LotSize");
	// Both 1011 and 1012 are chosen, but 1011 is broken and stays. That leaves 1011 and 1013, so
	// cell 1 is 1013 in the sale that follows, and the gold must equal its price alone.
	TapCell(0);
	TapCell(1);
	TapButton("Right/3/PutInWarehouse");
	ASSERT_EQ(Bag().size(), 2u);
	EXPECT_EQ(Bag()[0]->ID, 1011);
	TapButton("Right/3/LotSize");
	TapCell(1);
	TapButton("Right/3/Sale");
	Do("tap PlayerInfoPanel/LotSizeSaleUI/TrueBtn");
	ASSERT_EQ(Bag().size(), 1u);
	EXPECT_EQ(PlayerData::GetHero()->Gold, PropModule::GetPropSellValue(102, 1013));
}

TEST_F(SheetTest, WhatNobodyBuysIsNotPutUpForSale) {
	Give(102, 10000, 1);
	Give(102, 1011, 1);
	Open(3);
	TapButton("Right/3/LotSize");
	TapCell(0);
	TapButton("Right/3/Sale");
	// With 10000 alone there is nothing to sell, so there is no button to agree with. Once 1011 is
	// tapped as well the button is there, and only 1011 goes.
	Do("gone PlayerInfoPanel/LotSizeSaleUI/TrueBtn");
	TapCell(0);
	TapCell(1);
	TapButton("Right/3/Sale");
	Do("tap PlayerInfoPanel/LotSizeSaleUI/TrueBtn");
	ASSERT_EQ(Bag().size(), 1u);
	EXPECT_EQ(Bag()[0]->ID, 10000);
}

TEST_F(SheetTest, SellsSeveralOnlyAsThePlayerWasAsked) {
	Give(1, 10002, 5);
	Give(1, 10001, 2);
	int price = PropModule::GetPropSellValue(1, 10002);
	Open(3);
	TapButton("Right/3/LotSize");
	TapCell(0);
	TapCell(1);
	TapButton("Right/3/Sale");
	// The question was asked for 5 of one kind and 2 of the other. Now the bag holds 9 and 0, so
	// the first tap on TrueBtn must sell nothing and only bring the text up to 9 * price. The
	// second tap agrees to what is now written and sells all 9.
	Give(1, 10002, 4); // while he thinks about it
	BackpackModule::DeleteProp(1, 10001, 2);
	Do("tap PlayerInfoPanel/LotSizeSaleUI/TrueBtn");
	EXPECT_EQ(PlayerData::GetHero()->Gold, 0);
	EXPECT_TRUE(Read("PlayerInfoPanel/LotSizeSaleUI/Desc").ends_with(AsText(9 * price)));
	Do("tap PlayerInfoPanel/LotSizeSaleUI/TrueBtn");
	EXPECT_EQ(PlayerData::GetHero()->Gold, 9 * price);
	EXPECT_TRUE(Bag().empty());
}

TEST_F(SheetTest, AnOpenBagShowsWhatComesAndGoes) {
	Give(1, 10002, 5);
	Open(3);
	// The count must go from 5 to 9 without the page being opened again, and taking away all 9
	// must bring up the text for an empty bag.
	Give(1, 10002, 4);
	game.Pass(0.1);
	EXPECT_EQ(Read(Cells + std::string("0/Num")), "9");
	BackpackModule::DeleteProp(1, 10002, 9);
	game.Pass(0.1);
	EXPECT_EQ(Read("PlayerInfoPanel/Content/BG/1/Right/Null"), DescFormat::GetWorldStockDesc(89));
}

/// A companion at home may eat of it meanwhile.
TEST_F(SheetTest, WhatIsLookedAtInTheBagIsCountedAnew) {
	constexpr int Wood = 10002;
	Give(1, Wood, 5);
	Open(3);
	TapCell(0);
	Do("tap PropInfoPanel/Sell");
	BackpackModule::DeleteProp(1, Wood, 3);
	Game::Pass(0.1);
	// The sale was opened for 5 and only 2 are left, so the amount chosen there no longer holds.
	// It is closed, the count in the pop-up becomes 2, and a new sale with Max brings in the price
	// of 2.
	Do("gone PropInfoPanel/SellUI");
	EXPECT_TRUE(Read("PropInfoPanel/Top/1/2").ends_with("2"));
	Do("tap PropInfoPanel/Sell");
	Do("tap PropInfoPanel/SellUI/Center/Max");
	Do("tap PropInfoPanel/SellUI/True");
	EXPECT_EQ(PlayerData::GetHero()->Gold, 2 * PropModule::GetPropSellValue(1, Wood));
	EXPECT_FALSE(LoadPanel::PanelIsActive("PropInfoPanel"));
}

TEST_F(SheetTest, OpenAttributesFollowTheHero) {
	Open(2);
	// The fraction is cut off, not rounded: 123.9 shows as 123, while rounding would give 124.
	PlayerData::GetHero()->Food = 123.9;
	game.Pass(1.2);
	Do("see [PlayerInfoPanel/Content/BG/1/Right/2/Scroll View/Viewport/Content/Live/Food/Slider/Text] 123/");
}

TEST_F(SheetTest, WhoLooksAtHisCompanionSeesItGrowHungry) {
	auto pet = PetData::CreatPet(10030);
	PetData::TakeIn(pet);
	Open(PlayerInfoPanel::Pets);
	// Changed after the page is open, so the 7 can only appear if the page reads the pet again
	// while it is shown.
	pet->FoodValue = 7;
	game.Pass(0.5);
	Do("see [PlayerInfoPanel/Content/BG/1/Right/4/Scroll View/Viewport/Content/Other/1] 7/");
}

TEST_F(SheetTest, TheBagShowsItsEquipmentAgain) {
	Give(102, 1011, 1);
	Open(3);
	// The panel stays open through both rounds, so the second also meets whatever the first has
	// left behind in it.
	for (int time = 1; time <= 2; time++) {
		PlayerInfoPanel::Me->SetBagShowTag(6);
		PlayerInfoPanel::Me->Init(3);
		game.Pass(0.5);
		EXPECT_GT(PlayerInfoPanel::Me->GetGuidePosition(33).x, -20000) << time;
	}
}

TEST_F(SheetTest, SortsEquipmentByKindThenStars) {
	// Rows 1 and 2 share a name_id and differ in stars; 3 and 4 differ in name_id. With these rows
	// alone in the table, the expected order does not hang on the game's own data.
	OnlyRows pieces(CSV::equipment_def::ms_table, R"([{"id": 1, "name_id": 1, "equip_star": 3},
		{"id": 2, "name_id": 1, "equip_star": 5}, {"id": 3, "name_id": 20}, {"id": 4, "name_id": 19}])");
	Records<PropInfo> bag;
	for (int id : {1, 2, 3, 4}) bag.push_back(std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = 102, .Num = 1}));
	bag.push_back(std::make_shared<PropInfo>(PropInfo{.ID = 1, .Type = 100, .Num = 1}));
	std::string order;
	for (auto &group : BagGroups::Sort(bag, 0)) {
		order += AsText(group.type) + ":";
		for (auto &member : group.members) order += AsText(member.prop->ID);
		order += " ";
	}
	// The item of type 100 falls into group 4 and comes first; the equipment is group 6. There 4
	// (name_id 19) comes before 3 (name_id 20), and name_id 1 comes last although it is the
	// lowest. Within it the five stars of 2 go before the three of 1.
	EXPECT_EQ(order, "4:1 6:4321 ");
	// A tag other than 0 narrows the bag down, so one group is left of the two.
	EXPECT_EQ(BagGroups::Sort(bag, 1).size(), 1u);
}

/// Every page and pop-up as the player sees it.
TEST_F(SheetTest, LooksRight) {
	// Spreads the counts so that cells show numbers of different lengths: 10001 % 97 is 10, which
	// gives 1 + 10 * 31 = 311, and 10080 gives 2760.
	for (int id : {10001, 10002, 10005, 10007, 10013, 10026, 10028, 10080}) Give(1, id, 1 + id % 97 * 31);
	for (int id : {1, 2, 3, 4}) Give(100, id, 12);
	for (int id : {1, 2}) Give(101, id, 3);
	for (int id : {1011, 1012, 1013}) Give(102, id, 1);
	Give(2, 11001, 2);
	// A very long number for its cell. Together with the 311 from above it still fits into a
	// 32-bit int.
	Give(1, 10001, 2000000000);
	auto pet = PetData::CreatPet(10030);
	// Each entry names the panel, the picture and the steps that bring the panel into that state.
	// They run in this order on shared data, so the entry that hands out pets must come after the
	// one without. It fills up to 3 and does not add 3, so a second run does not pile up more. The
	// pet is held by reference and has to outlive the list.
	const Exhibit exhibits[] = {
	    {"PlayerInfoPanel", "hero", [] { PlayerInfoPanel::Me->Init(1); }},
	    {"PlayerInfoPanel", "attributes", [] { PlayerInfoPanel::Me->Init(2); }},
	    {"PlayerInfoPanel", "bag", [] { PlayerInfoPanel::Me->Init(3); }},
	    {"PlayerInfoPanel", "no-pets", [] { PlayerInfoPanel::Me->Init(4); }},
	    {"PlayerInfoPanel", "pets",
	     [] {
		     while (PetData::GetPetNum() < 3) Give(103, 10030, 1);
		     PlayerInfoPanel::Me->Init(4);
	     }},
	    {"PlayerInfoPanel", "skins", [] { PlayerInfoPanel::Me->Init(5); }},
	    {"PlayerInfoPanel", "frames", [] { PlayerInfoPanel::Me->Init(6); }},
	    {"PlayerInfoPanel", "roles", [] { PlayerInfoPanel::Me->Init(7); }},
	    {"PropInfoPanel", "item", [] { PropInfoPanel::Me->Init({.type = 100, .id = 1, .num = 12, .inBag = true}); }},
	    {"PropInfoPanel", "equipment",
	     [] { PropInfoPanel::Me->Init({.type = 102, .id = 1013, .num = 1, .inBag = true, .store = [](int) {}}); }},
	    {"PropInfoPanel", "pet", [&] { PropInfoPanel::Me->Init(pet); }},
	    {"PropInfoPanel", "role", [] { PropInfoPanel::Show(401, 2, 1); }},
	    {"PropInfoPanel", "monster",
	     [] { PropInfoPanel::Me->InitMonster(Monster::CreateMonster(10001, 0, 1, false, true)); }},
	};
	// Language 0 gives names such as "sheet-hero", language 2 the same with "-en", so the pictures
	// do not overwrite each other.
	for (int language : {0, 2}) {
		UseScreen(1024, 768, language);
		for (auto &exhibit : exhibits) LookAt(exhibit, Format("sheet-{0}{1}", exhibit.name, language ? "-en" : ""));
	}
}

TEST_F(SheetTest, ChestsOfAChoiceOpenOneByOne) {
	Give(6, 2, 2); // two of three flavours
	Open(3);
	// One chest is opened in each round, so 2 goes to 1 and then to 0, though both lie in the same
	// cell. The item counted at the end comes once out of each chest.
	for (int left : {1, 0}) {
		TapCell(0);
		Do("tap PropInfoPanel/Use");
		Do("tap [OptionalChestPanel/Scroll View/Viewport/Content/0]");
		Do("tap [OptionalChestPanel/Scroll View/Viewport/Content/2]");
		Do("tap OptionalChestPanel/TrueBtn");
		Do("tap SmallHintPanel/True");
		EXPECT_EQ(BackpackModule::GetPropNum(6, 2), left);
	}
	EXPECT_EQ(BackpackModule::GetPropNum(100, 13), 2);
}

TEST_F(SheetTest, FullWarehousesHaveSeveralPages) {
	// Instance is a wrapper; calling its operator-> by hand yields the plain pointer, from which a
	// reference is taken.
	auto &store = *Warehouse::WarehouseSystem::Instance.operator->();
	for (auto &item : CSV::item_auxiliary_def::ms_table)
		store.PutInWarehouse({.ID = item.id(), .Type = 1, .Num = 1}, 1);
	Open(8);
	Do("see PropWarehousePanel/Page 1 / ");
	std::string first = Read("PropWarehousePanel/Scroll View/Viewport/Content/0/Name");
	Do("tap PropWarehousePanel/PageDown");
	Do("see PropWarehousePanel/Page 2 / ");
	EXPECT_NE(Read("PropWarehousePanel/Scroll View/Viewport/Content/0/Name"), first);
	Do("tap PropWarehousePanel/PageUp");
	Do("gone PropWarehousePanel/PageUp");
	Do("see PropWarehousePanel/Page 1 / ");
	EXPECT_EQ(Read("PropWarehousePanel/Scroll View/Viewport/Content/0/Name"), first);

	// Two are taken out without choosing again: first the one in cell 2, then the fourth, which
	// has moved up into that cell. So cell 2 must no longer show the fourth's name, and cell 0
	// must be as before, which shows that the page did not jump.
	std::string fourth = Read("PropWarehousePanel/Scroll View/Viewport/Content/3/Name");
	Do("tap [PropWarehousePanel/Scroll View/Viewport/Content/2]");
	for (int i = 0; i < 2; i++)
		Do("tap PropWarehousePanel/TakeOutBtn"); // the next one takes the place of what has gone
	EXPECT_EQ(Read("PropWarehousePanel/Scroll View/Viewport/Content/0/Name"), first);
	EXPECT_NE(Read("PropWarehousePanel/Scroll View/Viewport/Content/2/Name"), fourth);
	Do("tap PropWarehousePanel/Ret");

	// A page holds 45 pets, so 46 are just enough for a second one. The only pet with 1 star level
	// is put in last and must be the one standing alone on page 2. Once it is taken out that page
	// is gone, and the view has to fall back to page 1 of 1, without buttons for turning.
	for (int i = 0; i < 46; i++) {
		auto pet = PetData::CreatPet(10030);
		pet->StarStrengthenLV = i < 45 ? 5 : 1;
		PetData::SetPetUnitID(PlayerData::GetPetHouse(), *pet);
		store.PutInWarehouse(pet, false);
	}
	LoadPanel::AddPanel("PetWarehousePanel");
	Do("tap PetWarehousePanel/Tag/Free");
	Do("tap PetWarehousePanel/Right/BuddyCabinFreePanel/All");
	Do("tap PetWarehousePanel/Tag/Warehouse");
	Do("is PetWarehousePanel/Right/Page 1 / 2");
	Do("tap PetWarehousePanel/Right/PageDown");
	Do("is PetWarehousePanel/Right/Page 2 / 2");
	EXPECT_TRUE(Read("PetWarehousePanel/Right/Middle/LV").ends_with("1"));
	Do("tap PetWarehousePanel/Right/Down/TakeOutBtn");
	Do("is PetWarehousePanel/Right/Page 1 / 1");
	for (const char *button : {"PageUp", "PageDown"}) Do(Format("gone PetWarehousePanel/Right/{0}", button));
	EXPECT_EQ(PlayerData::GetPetHouse()[0]->StarStrengthenLV, 1);
}

TEST_F(SheetTest, TheWarehouseGivesBackAndSells) {
	auto &store = *Warehouse::WarehouseSystem::Instance.operator->();
	PropInfo axe{.ID = 1011, .Type = 102, .Num = 1, .Durable = 50}, timber{.ID = 10002, .Type = 1, .Num = 8};
	for (int i = 0; i < 12; i++) store.PutInWarehouse(axe, 1);
	store.PutInWarehouse(timber, 8);
	Open(3);
	LoadPanel::AddPanel("PropInfoPanel"); // by a second finger
	// Page 8 is a panel of its own, so going there must close the sheet and also the pop-up lying
	// over it. Further down the same is done with the tab.
	PlayerInfoPanel::Me->Init(8);
	game.Pass(0.1);
	for (const char *gone : {"PlayerInfoPanel", "PropInfoPanel"}) EXPECT_FALSE(IsOpen(gone));
	LoadPanel::ClosePanel("PropWarehousePanel");
	Open(3);
	Do("tap PlayerInfoPanel/Content/Tag/8");
	EXPECT_FALSE(IsOpen("PlayerInfoPanel"));
	game.Pass(0.2);
	TakePicture("sheet-warehouse");
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("PropWarehousePanel")), IsEmpty());

	// The order of the two kinds in the warehouse is left open, so the cell is found by its name.
	auto choose = [&](int type) {
		std::string cell = "PropWarehousePanel/Scroll View/Viewport/Content/";
		std::string name = PropModule::GetPropName(type, type == 1 ? 10002 : 1011);
		for (int i = 0; i < 2; i++)
			if (Read(cell + AsText(i) + "/Name") == name) Do("tap [" + cell + AsText(i) + "]");
	};
	choose(102);
	Do("tap PropWarehousePanel/TakeOutBtn");
	Do("tap QuantityControlPanel/Center/Max");
	Do("tap QuantityControlPanel/True");
	// Max stops at the room in the bag, not at the 12 in store: 10 come out and 2 stay. The wear
	// of 50 must come along with them.
	EXPECT_EQ(BackpackModule::GetPropNum(102, 1011), 10); // as many as may lie in the bag
	EXPECT_EQ(Bag()[0]->Durable, 50);
	Do("tap PropWarehousePanel/TakeOutBtn");
	EXPECT_FALSE(IsOpen("QuantityControlPanel")) << "there is no room for another";
	EXPECT_EQ(store.GetPropNum(102, 1011), 2);

	choose(1);
	Do("tap PropWarehousePanel/Sale");
	// More than a 32-bit int can hold, so this tries the reading of the number as well as the
	// limit. It must come down to the 8 in store.
	Do("type QuantityControlPanel/Center/InputField 9999999999");
	EXPECT_EQ(Read("QuantityControlPanel/Center/InputField/Text"), "8");
	Do("type QuantityControlPanel/Center/InputField 1");
	Do("tap QuantityControlPanel/Center/Add");
	Do("tap QuantityControlPanel/True");
	// The sale was set to 2 (1 typed and 1 added), but only 8 - 7 = 1 is left when the player
	// agrees. He must be paid for that one, not for two.
	store.DeleteProp(1, 10002, 7); // meanwhile
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(PlayerData::GetHero()->Gold, PropModule::GetPropSellValue(1, 10002));
	EXPECT_EQ(store.GetPropNum(1, 10002), 0);
}

TEST_F(SheetTest, OutfitsAreWornOnTheBody) {
	int &worn = PlayerData::Me->THisSkinInfo->HeroSkinID;
	// Puts on an outfit by writing to the save through the reference, then copies the middle of
	// the figure, so that two outfits can be compared later. In a picture of 100 by 200 that is x
	// from 40 to 59 and y from 90 to 139, or 1000 pixels.
	auto body = [&](int outfit) {
		worn = outfit;
		const Bitmap &figure = SkinInfo::FightingPicture()->texture->Pixels();
		std::vector<Pixel> pixels;
		for (int y = figure.height * 45 / 100; y < figure.height * 70 / 100; y++)
			for (int x = figure.width * 40 / 100; x < figure.width * 60 / 100; x++) pixels.push_back(figure.At(x, y));
		return pixels;
	};
	auto usual = body(0);
	for (const auto &outfit : CSV::system_mall_role_skin_def::ms_table) {
		auto dressed = body(outfit.id());
		// The loop below walks both lists with one index, so figures of different sizes must end
		// the test here.
		ASSERT_EQ(dressed.size(), usual.size());
		size_t changed = 0;
		for (size_t i = 0; i < usual.size(); i++) changed += dressed[i] != usual[i];
		// More than half of the patch must differ, so a change at the edge of the figure, such as
		// a hat, is not enough.
		EXPECT_GT(changed, usual.size() / 2) << outfit.id();
	}
}

TEST_F(SheetTest, ChangesLooksAndHeroes) {
	int frame = CSV::system_mall_role_headframe_def::ms_table.begin()->id();
	int &worn = PlayerData::Me->THisSkinInfo->HeroHeadFrameID;
	Open(6);
	Do("tap PlayerInfoPanel/Content/BG/2/Right/Use");
	EXPECT_EQ(worn, 0); // not owned
	FileSaveData::Me->GProperty.HeadframeList = {frame};
	// The same button puts the frame on and, when it is already worn, takes it off again, which
	// brings back 0.
	Do("tap PlayerInfoPanel/Content/BG/2/Right/Use");
	EXPECT_EQ(worn, frame);
	Do("tap PlayerInfoPanel/Content/BG/2/Right/Use");
	EXPECT_EQ(worn, 0);

	FileSaveData::Me->GProperty.RoleList = {1, 2, 3};
	int &hero = PlayerData::GetHero()->ID;
	Do("tap PlayerInfoPanel/Content/Tag/7");
	Do("tap [PlayerInfoPanel/Content/BG/3/Left/Scroll View/Viewport/Content/2]");
	Do("tap PlayerInfoPanel/Content/BG/3/Right/Use");
	EXPECT_EQ(hero, 2);
	// Follows directly on the first change of hero, with no time passed on purpose in between; the
	// second change must be refused although role 1 is owned.
	Do("tap [PlayerInfoPanel/Content/BG/3/Left/Scroll View/Viewport/Content/1]");
	Do("tap PlayerInfoPanel/Content/BG/3/Right/Use");
	EXPECT_EQ(hero, 2); // too soon
}

/// The exchange beside the month card's wheel gives one without a purchase.
TEST_F(SheetTest, ALookThatComesMeanwhileCanBePutOnAtOnce) {
	int frame = CSV::system_mall_role_headframe_def::ms_table.begin()->id();
	// Goes by the name of the picture on the button, and needs the sheet to be open, as it looks
	// through PlayerInfoPanel::Me.
	auto isGrey = [] {
		return PlayerInfoPanel::Me->node->Find<Image>("Content/BG/2/Right/Use")->sprite->name.ends_with("Disabled");
	};
	Open(6);
	EXPECT_TRUE(isGrey());
	// The frame arrives while another panel lies over the sheet. When that one closes, the page
	// must find out by itself that the frame is now owned.
	LoadPanel::AddPanel("SmallHintPanel");
	Give(PropType::GameHeadFrame, frame, 1);
	LoadPanel::ClosePanel("SmallHintPanel");
	Game::Pass(0.1);
	EXPECT_FALSE(isGrey());
}

TEST_F(SheetTest, FeedsDeploysAndFreesPets) {
	Give(103, 10030, 2);
	auto pet = PlayerData::GetPetHouse()[0];
	// Each kind of pet names its own food in the table, so the right item is looked up there and
	// not written down here.
	int feed = CSV::pet_def::Find(10030)->feed_item();
	Give(1, feed, 2);
	pet->FoodValue = 0;
	Open(4);
	TapButton("Right/4/Feed");
	EXPECT_GT(pet->FoodValue, 0);
	EXPECT_EQ(BackpackModule::GetPropNum(1, feed), 1);
	TapButton("Right/4/Fight");
	EXPECT_EQ(PetData::GetFightPet(), pet);
	TapButton("Right/4/Fight");
	// Without a pet in the field GetFightPet still gives back an object, so its ID of 0 is what
	// tells that nobody fights.
	EXPECT_EQ(PetData::GetFightPet()->ID, 0);
	TapButton("Left/2/Free");
	Do("tap PlayerInfoPanel/FreeHintUI/True");
	EXPECT_EQ(PetData::GetPetNum(), 1);
	EXPECT_NE(PlayerData::GetPetHouse()[0], pet);
}

TEST_F(SheetTest, ATravellersWoundsShowUntilTheHeroIsHome) {
	Give(103, 10030, 1);
	Pet &pet = *PlayerData::GetPetHouse()[0];
	// Health away from home is kept as a share in text form, so "0.5" must be shown as half of
	// MaxHp.
	pet.ProjectionHpDataDic[KeyOf(PetProjectionType::外出布阵)] = "0.5";
	// Opens the page anew on each call, so the text is built from the data as it is then. The
	// check includes the colon, or 150/100 would pass for 50/100.
	auto shown = [&] {
		Open(4);
		return Read("PlayerInfoPanel/Content/BG/1/Left/2/Scroll View/Viewport/Content/3_0/Hp");
	};
	EXPECT_TRUE(shown().ends_with(Format("：{0}/{1}", pet.MaxHp / 2, pet.MaxHp))) << shown();
	PetData::ResetOutProjectionHpData();
	EXPECT_TRUE(shown().ends_with(Format("：{0}/{0}", pet.MaxHp))) << shown();
}

TEST_F(SheetTest, AHurtGuardThatHasGrownShowsItsNewHealth) {
	Give(103, 11015, 1);
	Pet &pet = *PlayerData::GetPetHouse()[0];
	PetData::PetUp(pet, PetProjectionType::家园防守, "1_1_101");
	PetData::GetHomePetProjection();
	// GetHomePetProjection has to run first, as the guard is looked up in the list afterwards. The
	// guard is an object of its own beside the pet, with its own Hp and MaxHp.
	Pet &guard = *PlayerData::Me->homeInvasion->PlacePetList.at(0);
	guard.Hp = guard.MaxHp / 2;
	int before = guard.MaxHp;
	// Growth must keep the share of health, not the points: a guard at 50 of 100 that grows to 300
	// shows 150/300. The old MaxHp is noted beforehand to prove that it did grow.
	pet.StarStrengthenLV = 20;
	Open(4);
	EXPECT_GT(pet.MaxHp, before);
	EXPECT_THAT(Read("PlayerInfoPanel/Content/BG/1/Left/2/Scroll View/Viewport/Content/2_0/Hp"),
	            testing::EndsWith(Format("：{0}/{1}", pet.MaxHp / 2, pet.MaxHp)));
}

TEST_F(SheetTest, APetIsSetFreeForItsRewardAndNeverWhileItServes) {
	Give(103, 10030, 1);
	Pet &pet = *PlayerData::GetPetHouse()[0];
	pet.StarStrengthenLV = 10;
	// Worked out while the pet is still in the house, since it is gone once it has been set free.
	auto reward = PetRelease::RewardOf({PlayerData::GetPetHouse()[0]});
	const std::string button = "PlayerInfoPanel/Content/BG/1/Left/2/Free";
	PetData::PetUp(pet, PetProjectionType::家园防守, "1_1_101");
	PetData::GetHomePetProjection();
	Open(4);
	Do("gone " + button);
	PetData::ClearPetUpData();
	// The duty has to be over before the lock is tried, or the button could be missing for the
	// wrong reason. That it works after unlocking shows that nothing else held it back.
	PetLeaving::UpdateDuties();
	pet.IsLock = true;
	Open(4);
	Do("gone " + button);
	pet.IsLock = false;
	Open(4);
	TapButton("Left/2/Free");
	EXPECT_THAT(Read("PlayerInfoPanel/FreeHintUI/Desc"), testing::HasSubstr("10")) << "which one of its kind it is";
	Do("tap PlayerInfoPanel/FreeHintUI/True");
	EXPECT_EQ(PetData::GetPetNum(), 0);
	for (size_t i = 0; i < reward.nums.size(); i++)
		EXPECT_EQ(BackpackModule::GetPropNum(reward.types[i], reward.ids[i]), reward.nums[i]);
	// An empty reward would let the loop above pass without checking anything.
	EXPECT_FALSE(reward.nums.empty());
}

TEST_F(SheetTest, APetThatRestsIsNotDoubledWhenTheHeroComesBackToLife) {
	Give(103, 10030, 1);
	Open(4);
	TapButton("Right/4/Fight");
	// Visiting the hero's page while the pet is in the field is part of the case: what that page
	// showed must not come back as a second pet after the rest and the return to life.
	PlayerInfoPanel::Me->Init(1); // shows it beside the hero
	PlayerInfoPanel::Me->Init(4);
	TapButton("Right/4/Fight");
	EnterGameModule::ContinueGame(false);
	EXPECT_EQ(PetData::GetPetNum(), 1);
	EXPECT_EQ(PetData::GetFightPet()->ID, 0);
}

TEST_F(SheetTest, ThePetWarehouseGivesBackFreesAndBreaksDown) {
	auto &store = *Warehouse::WarehouseSystem::Instance.operator->();
	for (int i = 0; i < 4; i++) {
		auto pet = PetData::CreatPet(10030);
		PetData::SetPetUnitID(PlayerData::GetPetHouse(), *pet);
		ASSERT_TRUE(store.PutInWarehouse(pet, false));
	}
	// The lock on this one must outlast taking out, freeing and breaking down, each of which is
	// tried below.
	store.petList[3]->IsLock = true;
	LoadPanel::AddPanel("PetWarehousePanel");
	game.Pass(3);
	TakePicture("pet-warehouse");
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("PetWarehousePanel")), IsEmpty());
	Do("tap PetWarehousePanel/Right/Down/TakeOutBtn");
	EXPECT_EQ(PetData::GetPetNum(), 1);
	EXPECT_EQ(store.petList.size(), 3u);

	Do("tap PetWarehousePanel/Tag/Free");
	Do("tap PetWarehousePanel/Right/BuddyCabinFreePanel/All");
	Do("tap PetWarehousePanel/Tag/Free");
	Do("see PetWarehousePanel/Right/BuddyCabinFreePanel/All/Mark"); // the active tag leaves the choice alone
	TakePicture("pet-warehouse-free");
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("PetWarehousePanel")), IsEmpty());
	const std::string cells = "PetWarehousePanel/Right/Pets/Scroll View/Viewport/Content/";
	const std::string refund = "PetWarehousePanel/Right/BuddyCabinFreePanel/Refund/Scroll View/Viewport/Content/0/Text";
	int single = ToInt(Read(refund));
	// The refund is read before and after, with the same pets chosen. Being told of the delivery
	// must make the open page reckon anew, to twice the amount.
	FileSaveData::Me->GProperty.Vip.IsBuyVIP = true; // in the shop, to which this screen leads
	PurchaseDropModule::TellDelivered(0, 0);
	EXPECT_EQ(ToInt(Read(refund)), 2 * single);
	// Of the three pets one is locked, and its place is not fixed. If cell 0 has the lock then
	// cell 1 has none, so this always finds a free one. Taking it out of the choice leaves one pet
	// to go, and 3 becomes 2.
	int free = Canvas::Node()->At(cells + "0/Lock")->Shown() ? 1 : 0;
	Do("tap [" + cells + AsText(free) + "]"); // this one may stay
	Do("tap PetWarehousePanel/Right/BuddyCabinFreePanel/TrueBtn");
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(store.petList.size(), 2u);

	Do("tap PetWarehousePanel/Tag/Decompose");
	Do("tap PetWarehousePanel/Right/BuddyCabinFreePanel/All");
	Do("tap PetWarehousePanel/Right/BuddyCabinFreePanel/TrueBtn");
	Do("tap SmallHintPanel/True");
	ASSERT_EQ(store.petList.size(), 1u); // the locked one
	EXPECT_TRUE(store.petList[0]->IsLock);

	store.petList[0]->IsLock = false;
	store.petList[0]->StarGrowVauleString = "1.9"; // raised with others
	// Such a pet can still be chosen by hand, but All passes over it, so its mark stays off even
	// though the only pet here is chosen.
	Do("tap [" + cells + "0]");
	Do("see PetWarehousePanel/Right/BuddyCabinFreePanel/ExpText");
	Do("gone PetWarehousePanel/Right/BuddyCabinFreePanel/All/Mark"); // none of them is plain
}
