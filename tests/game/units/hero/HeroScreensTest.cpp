/*
 * Plays through the screens of the anvil, the equipment list and the change of role as a player
 * would, by tapping and reading what appears. Each test opens a panel by name, taps paths below it
 * and compares texts, toasts and the saved records behind them. Time passes explicitly after
 * opening and tapping, because the screens need it to settle. One test looks at the panels in two
 * screen shapes and languages and searches them for blemishes.
 */
#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/Backpack.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/BagEquipListPanel.h"
#include "game/units/hero/RoleChange.h"
#include "game/world/places/ProgressInfo.h"
#include "tables/equipment_def.h"
#include "tables/role_def.h"
#include "tables/smelter_make_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using testing::EndsWith;
using testing::IsEmpty;

namespace {

/// The program with a hero who owns some things.
class HeroScreensTest : public PlayingTest {
protected:
	// The panel opened last; Tap and Said look for their paths below it, so Open has to come
	// first.
	NodeRef panel;

	// The pieces include the same ID twice and differ in durability, 55 for 1011 and 65 for 1013.
	// The furnace has energy 755, shown as 75.5%, and allows exactly one forging.
	void SetUp() override {
		PlayingTest::SetUp();
		LoadPanel::AddPanel("StartUIPanel");
		Hero::CreateHero(0, 1, "Ann");
		for (int id : {1011, 2012, 1021, 3021, 1013, 1012, 1011})
			PlayerData::GetbackpackInfo()->PropList.push_back(
			    std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = 102, .Num = 1, .Durable = id % 100 * 5}));
		PlayerData::Me->progressInfo->MeltingCasting = {.EnergyNum = 755, .CanMakeEquipNum = 1};
	}
	// A failed ASSERT leaves this function but not the test that called it.
	void Open(const char *name) {
		LoadPanel::AddPanel(name);
		panel = LoadPanel::GetPanelTrans(name);
		ASSERT_TRUE(panel) << name;
		game.Pass(0.5);
	}
	// Waits half a second after the tap, so that callers can read the result straight away.
	void Tap(const std::string &path) {
		Do("tap [" + panel->name + "/" + path + "]");
		game.Pass(0.5);
	}
	std::string Said(const char *path) const { return panel->Find<Text>(path)->text; }
};

} // namespace

TEST_F(HeroScreensTest, LookRight) {
	struct {
		const char *name;
		int width, height, language;
	} screens[] = {{"4x3", 1024, 768, 0}, {"21x9-en", 1680, 720, 2}};
	for (auto &screen : screens) {
		UseScreen(screen.width, screen.height, screen.language);
		for (const char *name : {"AnvilPanel", "ChangeRolePanel", "BagEquipListPanel"}) {
			Open(name);
			// The equipment list shows nothing until it is told a type and place; for the other
			// two panels there is no Me and the step is skipped.
			if (BagEquipListPanel::Me) BagEquipListPanel::Me->Init(1, OperationPlace::Normal);
			game.Pass(0.2);
			TakePicture(std::string(name) + "-" + screen.name);
			EXPECT_THAT(Blemishes(panel), IsEmpty()) << name << " " << screen.name;
			// Each role fills the panel with its own texts and picture, so each one is tapped and
			// searched.
			if (panel->name == "ChangeRolePanel")
				for (const auto &role : CSV::role_def::ms_table) {
					Tap("Left/Scroll View/Viewport/Content/" + AsText(role.id()));
					EXPECT_THAT(Blemishes(panel), IsEmpty()) << role.id() << " " << screen.name;
				}
			// Closed before the next one opens, so that panels do not cover one another in the
			// pictures.
			LoadPanel::ClosePanel(panel);
			game.Pass(0.1);
		}
	}
}

// The one forging allowed is used up by the first tap on Make. The second is refused with another
// toast, and the count stays at 0 instead of going below it.
TEST_F(HeroScreensTest, TheAnvilForgesWhatTheFurnaceAllows) {
	Open("AnvilPanel");
	EXPECT_EQ(Said("Button/GoTo/Hint"), "能量：75.5%");
	int second = CSV::smelter_make_def::ms_table.begin()[1].equipment_id();
	// A plain description makes the end of the text known, whatever the real table says about this
	// piece.
	ChangedRows plain(CSV::equipment_def::ms_table, Format(R"([{"id": {0}, "equip_desc": "Nothing."}])", second));
	Tap("Left/Viewport/Content/" + AsText(second) + "/Image");
	EXPECT_THAT(Said("Right/Scroll View/Viewport/Content/Text"),
	            EndsWith("</color>\n----------------------------\nNothing."));

	Tap("Button/Make");
	EXPECT_EQ(Toast(), Word(1026));
	EXPECT_EQ(Said("Button/Make/Hint"), "可以打造：0");
	EXPECT_EQ(PlayerData::Me->progressInfo->MeltingCasting.CanMakeEquipNum, 0);
	Tap("Button/Make");
	EXPECT_EQ(Toast(), Word(1024));
	EXPECT_EQ(PlayerData::Me->progressInfo->MeltingCasting.CanMakeEquipNum, 0);
	Tap("Ret");
	EXPECT_FALSE(LoadPanel::PanelIsActive("AnvilPanel"));
}

// More stars come first, then the lower name_id, and equal pieces keep their order in the bag: 3
// with five stars, then 2 and 8, 4 and 1. The six-star piece, the one with map_attack, the one of
// another type and the item of Type 1 do not appear.
TEST_F(HeroScreensTest, EquipmentIsListedByStarsAndNames) {
	OnlyRows pieces(CSV::equipment_def::ms_table, R"([
		{"id": 1, "equip_type": 2, "equip_star": 4, "name_id": 30}, {"id": 2, "equip_type": 2, "equip_star": 4, "name_id": 10},
		{"id": 3, "equip_type": 2, "equip_star": 5, "name_id": 99}, {"id": 4, "equip_type": 2, "equip_star": 4, "name_id": 20},
		{"id": 5, "equip_type": 2, "equip_star": 6}, {"id": 6, "equip_type": 2, "equip_star": 1, "map_attack": 1},
		{"id": 7, "equip_type": 3, "equip_star": 1}, {"id": 8, "equip_type": 2, "equip_star": 4, "name_id": 10}])");
	auto &bag = PlayerData::GetbackpackInfo()->PropList;
	bag.clear();
	// Durability equals the ID, so the number shown on an entry tells which piece it is.
	for (int id = 1; id <= 8; id++)
		bag.push_back(std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = 102, .Num = 1, .Durable = id}));
	bag.push_back(std::make_shared<PropInfo>(PropInfo{.ID = 1, .Type = 1, .Num = 1}));
	Open("BagEquipListPanel");
	auto listed = [&](int type, OperationPlace place) {
		// Init can be called again on an open panel. Entries of the earlier list may still be
		// among the children, which is why dying ones are skipped below.
		BagEquipListPanel::Me->Init(type, place);
		std::string ids;
		for (NodeRef entry : panel->At("Scroll View/Viewport/Content")->Children())
			if (!entry->Dying()) ids += entry->Find<Text>("Durability")->text + " ";
		return ids;
	};
	EXPECT_EQ(listed(2, OperationPlace::Normal), "3 2 8 4 1 ");
	EXPECT_EQ(Said("Null"), "");
	EXPECT_EQ(listed(2, OperationPlace::NewMap), "");
	EXPECT_EQ(Said("Null"), Word(2229));

	// Two hints for an empty list: the piece is nowhere, or it lies in the warehouse.
	constexpr int NowhereToBeFound = 12284, OnlyStored = 13881;
	bag.clear();
	auto store = [](int id) {
		auto &stored = Warehouse::WarehouseSystem::Instance->propInfoList;
		stored.push_back(std::make_shared<Warehouse::WarehouseSystem::WarehouseProp>(102, id, 1, 60));
	};
	// Neither of these counts as stored equipment of the wanted type, as 6 has map_attack and 7 is
	// of type 3. The hint changes once piece 2 is stored.
	store(6); // to be thrown
	store(7);
	EXPECT_EQ(listed(2, OperationPlace::Normal), "");
	EXPECT_EQ(Said("Null"), Word(NowhereToBeFound));
	store(2);
	EXPECT_EQ(listed(2, OperationPlace::Normal), "");
	EXPECT_EQ(Said("Null"), Word(OnlyStored));
}

TEST_F(HeroScreensTest, TheHeroChangesEveryFiveMinutes) {
	HeroInfo &hero = *PlayerData::GetHero();
	// Both taps are needed: the first selects a role, the second uses it. The toast tells how it
	// went.
	auto choose = [&](int role) {
		Tap("Left/Scroll View/Viewport/Content/" + AsText(role));
		Tap("Right/Use");
		return Toast();
	};
	Open("ChangeRolePanel");
	EXPECT_EQ(choose(1), Word(1616));
	EXPECT_EQ(choose(2), Word(1617));
	EXPECT_EQ(hero.ID, 2);
	EXPECT_EQ(choose(2), Word(1616));
	// The change to role 2 has started the wait, so going back is refused and the hero stays as he
	// is.
	EXPECT_EQ(choose(1), Word(1620));
	EXPECT_EQ(hero.ID, 2);
	EXPECT_FALSE(RoleChange::IsReady(1));
	// Role 3 is not owned, and the wait does not hold back a tap that leads to the shop.
	EXPECT_TRUE(RoleChange::IsReady(3)) << "the shop can be looked at";
	game.Pass(300);
	EXPECT_TRUE(RoleChange::IsReady(1));
	EXPECT_EQ(choose(1), Word(1617));
	EXPECT_EQ(hero.ID, 1);

	choose(3); // not owned: to the shop
	// The shop is not the panel opened by the test, so its full path is given instead of using
	// Tap.
	Do("tap ShopPanel/Ret");
	EXPECT_EQ(hero.ID, 1);
	FileSaveData::Me->GProperty.RoleList = {3};
	// The hero changed back to role 1 a moment ago, so the wait is running again. Setting the time
	// to "0" ends it without letting five minutes pass.
	hero.ChangeRoleTime = "0";
	EXPECT_EQ(choose(3), Word(1617));
	EXPECT_EQ(hero.ID, 3);
}
