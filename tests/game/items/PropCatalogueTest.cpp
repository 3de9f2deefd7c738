/*
 * Goes through the game's item tables and asks PropModule and ItemDetails for names, descriptions,
 * effects and values of what stands there. The first tests walk whole tables, so a new row with a
 * missing text fails with its type and id in the message. The last two put in rows of their own to
 * pin down which row a text is taken from and how values are rounded.
 */
#include "game/app/text/DescFormat.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/ItemDetails.h"
#include "tables/activity_points_def.h"
#include "tables/animal_attack_items.h"
#include "tables/artifact_def.h"
#include "tables/box_def.h"
#include "tables/building_def.h"
#include "tables/drop_def.h"
#include "tables/drug_def.h"
#include "tables/element_pet_def.h"
#include "tables/equipment_def.h"
#include "tables/exp_def.h"
#include "tables/food_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/forever_equipment_drop_def.h"
#include "tables/item_auxiliary_def.h"
#include "tables/item_type_def.h"
#include "tables/monster_attribute.h"
#include "tables/museum_flag_pattern.h"
#include "tables/part_respond_exchange_normal.h"
#include "tables/partner_equipment_def.h"
#include "tables/riddle_def.h"
#include "tables/system_mall_role_skin_def.h"
#include "tables/system_mall_talent_def.h"
#include "tables/talisman_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

TEST(PropCatalogue, EverythingThatDropsHasANameAndAPlace) {
	Game game;
	for (const CSV::drop_def &drop : CSV::drop_def::ms_table)
		for (int i = 0; i < drop.item_type().size(); i++) {
			// Types and ids are parallel lists, so the same index has to be used in both.
			int type = drop.item_type()[i], id = drop.item_id()[i];
			EXPECT_NE(PropModule::GetPropName(type, id), "") << type << " " << id;
			// PropIsStack answers 0 or 1 for known types and -1 for an unknown one, so this
			// catches drops whose type has no place in the tables.
			EXPECT_GE(PropModule::PropIsStack(type, id), 0) << type << " " << id;
		}
}

TEST(PropCatalogue, WhatTradersTakeSaysWhereItComesFrom) {
	Game game;
	for (const auto &offer : CSV::part_respond_exchange_normal::ms_table)
		for (int i = 0; i < offer.need_auxiliary_id().size(); i++) {
			int type = offer.need_auxiliary_type()[i], id = offer.need_auxiliary_id()[i];
			// These two are currencies and are exempt from telling where they come from.
			if (type == PropType::Diamond || type == PropType::Gold) continue;
			// The source stands on a line of its own, so a description without a line break lacks
			// it.
			EXPECT_NE(PropModule::GetPropDesc(type, id).find('\n'), std::string::npos) << type << " " << id;
		}
}

/// Every row of a table that describes items of that type.
template<class Row> static void ExpectDescribed(int type) {
	// An empty table would let the loop pass without checking anything. The assertion leaves just
	// this helper, and the other tables are still gone through.
	ASSERT_GT(Row::ms_table.size(), 0) << type;
	for (const Row &row : Row::ms_table) {
		EXPECT_NE(PropModule::GetPropName(type, row.id()), "") << type << " " << row.id();
		EXPECT_NE(PropModule::GetPropDesc(type, row.id()), "") << type << " " << row.id();
	}
}

TEST(PropCatalogue, WhatHasATableOfItsOwnIsNamedAndDescribed) {
	Game game;
	ExpectDescribed<CSV::activity_points_def>(PropType::Activity);
	ExpectDescribed<CSV::artifact_def>(PropType::Artifact);
	ExpectDescribed<CSV::artifact_def>(PropType::ArtifactShard);
	ExpectDescribed<CSV::element_pet_def>(PropType::MuseumElementPet);
	ExpectDescribed<CSV::exp_def>(PropType::Points);
	ExpectDescribed<CSV::museum_flag_pattern>(PropType::MuseumFlagPattern);
	ExpectDescribed<CSV::system_mall_talent_def>(PropType::Talent);
	ExpectDescribed<CSV::talisman_def>(PropType::TalismanShard);
}

/// Below each bar of the main screen stands what fills it, and below health what heals the injuries that are told
/// there.
template<class Row> static void ExpectOfferedWhereItHelps() {
	for (const Row &row : Row::ms_table) {
		// Injuries are healed by negative values, so a medicine with -20 for inner injury belongs
		// below the health bar even if it takes health away.
		bool heals = row.increase_hp() > 0 || row.increase_inner_injury() < 0 || row.increase_outer_injury() < 0;
		int gains[] = {int(heals), int(row.increase_vigor()), int(row.increase_food())};
		// The bars are health, vigour and food in this order, the same as in quick_use_type.
		// Something with vigour 5 and food 45 must be offered at the second and third bar and must
		// not be at the first.
		for (int bar = 0; bar < 3; bar++)
			EXPECT_EQ(row.quick_use_type()[bar] == 1, gains[bar] > 0) << row.id() << " " << bar;
	}
}

TEST(PropCatalogue, FoodAndMedicineAreOfferedWhereTheyHelp) {
	Game game;
	ExpectOfferedWhereItHelps<CSV::food_def>();
	ExpectOfferedWhereItHelps<CSV::drug_def>();
}

// Asks for the effect alone, since a description that is filled in does not prove that the sheet
// also tells what the thing does.
template<class Row> static void ExpectEffectToldFor(int type) {
	for (const Row &row : Row::ms_table)
		EXPECT_NE(ItemDetails::EffectOf(type, row.id()), "") << type << " " << row.id();
}

TEST(PropCatalogue, SheetsTellWhatThingsDo) {
	Game game;
	ExpectEffectToldFor<CSV::animal_attack_items>(PropType::HomePetItem);
	ExpectEffectToldFor<CSV::artifact_def>(PropType::Artifact);
	ExpectEffectToldFor<CSV::partner_equipment_def>(PropType::HandymanEquipment);
	ExpectEffectToldFor<CSV::system_mall_role_skin_def>(PropType::RoleSkin);
	ExpectEffectToldFor<CSV::building_def>(PropType::FirstBuilding);
	// Both levels of the net have an effect text, and the texts have to differ, or the player
	// could not see what the better one brings.
	EXPECT_NE(ItemDetails::EffectOf(304, 5101), ItemDetails::EffectOf(304, 5102)) << "a better net tells in what";
	EXPECT_TRUE(ItemDetails::InsideOf(PropType::ChoiceChest, 1).find("猎弓 2★") != std::string::npos);
	EXPECT_TRUE(ItemDetails::InsideOf(PropType::Chest, 11006).find("船匠大锤") != std::string::npos);
	// The end of the text is compared, so these two levels have to be the last ones listed, in
	// rising order.
	EXPECT_TRUE(ItemDetails::InsideOf(PropType::ChestFragment, 704002).ends_with("木头剑 Lv2，木头剑 Lv3"));
	constexpr int NetTrap = 5102, PowderKeg = 6102; // the second levels of them
	EXPECT_EQ(PropModule::GetPropLv(304, NetTrap), 2);
	EXPECT_EQ(PropModule::GetPropLv(305, PowderKeg), 2);
}

// Gear may carry a protection only if some beast has the chance it works against; otherwise the
// player would wear a number without any effect. Gear without the protection passes whatever the
// beasts do.
TEST(PropCatalogue, GearHindersOnlyWhatBeastsDo) {
	Game game;
	using Gear = CSV::equipment_def;
	using Beast = CSV::monster_attribute;
	// The type of the member pointer picks the table: a column of Gear searches the equipment, the
	// other kind searches the monsters. One lambda thus serves both sides of a case.
	auto any = [](auto column) {
		using Row = std::conditional_t<std::is_same_v<decltype(column), int (Gear::*)() const>, Gear, Beast>;
		return std::ranges::any_of(Row::ms_table, [=](const Row &row) { return (row.*column)() > 0; });
	};
	struct {
		int (Gear::*hinders)() const;
		int (Beast::*chance)() const;
		const char *what;
	} cases[] = {{&Gear::block_rand, &Beast::double_hit_rand, "second hits"},
	             {&Gear::defeat_rand, &Beast::strike_back_rand, "striking back"},
	             {&Gear::toughness_rand, &Beast::crit_rand, "critical hits"}};
	// Reads as "if any gear hinders it, some beast does it".
	for (auto &c : cases) EXPECT_TRUE(!any(c.hinders) || any(c.chance)) << c.what;
}

TEST(PropCatalogue, SomeTypesFindTheirTextsInAnotherRow) {
	Game game;
	ChangedRows chests(CSV::box_def::ms_table, R"([{"id": 1, "name": "chest"}])");
	// Drop 900 points to row 901 for its name. Row 900 of the equipment exists as well and is
	// called "wrong", so taking the id directly would show.
	ChangedRows drops(CSV::forever_equipment_drop_def::ms_table, R"([{"id": 900, "name_id": 901}])");
	ChangedRows equipment(
	    CSV::forever_equipment_def::ms_table,
	    R"([{"id": 900, "name": "wrong"}, {"id": 901, "name": "ring"}, {"id": 902, "name": "crown"}])");
	ChangedRows types(CSV::item_type_def::ms_table, R"([{"id": 200, "type_name": "diamond", "type_tips4": "shines"}])");
	struct {
		int type, id;
		// Item 902 has no drop row here and falls back to the equipment row with its own id. Types
		// 200 and 2000 ignore the id and share the name of type row 200, while a missing chest and
		// an unknown type give an empty name.
		std::string name;
	} cases[] = {{508, 1, "chest" + DescFormat::GetWorldStockDesc(1979)},
	             {508, 99, ""},
	             {604, 900, "ring"},
	             {604, 902, "crown"},
	             {200, 7, "diamond"},
	             {2000, 7, "diamond"},
	             {777, 1, ""}};
	for (auto &c : cases) EXPECT_EQ(PropModule::GetPropName(c.type, c.id), c.name) << c.type << " " << c.id;
	EXPECT_EQ(PropModule::GetPropDesc(2000, 1), "shines");
}

TEST(PropCatalogue, ValuesInDiamondsRoundUp) {
	Game game;
	ChangedRows things(CSV::item_auxiliary_def::ms_table,
	                   R"([{"id": 900, "converted_to_diamonds": 0.25, "weight": 1.5}, {"id": 901}])");
	ChangedRows riddles(CSV::riddle_def::ms_table, R"([{"id": 900, "is_stack": 1}, {"id": 901}])");
	struct {
		// Type 201 goes 53 to a diamond and a part counts as a whole one: 53 gives 1, 54 gives 2
		// and 107, one more than 2 * 53, gives 3. Item 900 is worth 5 * 0.25 = 1.25, so 2.
		// Negative counts, rows without a value and the types 703 and 100 give 0, even where the
		// id matches a row with a value.
		int type, id, count, diamonds;
	} cases[] = {{201, 0, 53, 1}, {201, 0, 54, 2}, {201, 0, 107, 3}, {201, 0, 0, 0},  {1, 900, 5, 2},
	             {1, 901, 5, 0},  {1, 900, -5, 0}, {703, 900, 5, 0}, {100, 900, 5, 0}};
	for (auto &c : cases) EXPECT_EQ(PropModule::GetEquivalenceDiamond(c.type, c.id, c.count), c.diamonds) << c.count;
	EXPECT_EQ(PropModule::GetPropWeight(103, 900), 1.5f);
	// For type 106 the riddle's own row decides and not the type, so two items of one type can
	// differ.
	EXPECT_EQ(PropModule::PropIsStack(106, 900), 1);
	EXPECT_EQ(PropModule::PropIsStack(106, 901), 0);
	EXPECT_EQ(PropModule::PropIsStack(777, 1), -1);
}
