/*
 * Checks that the tables of lasting gear agree with each other and with what the code takes for
 * granted. One part gathers what the repeatable drops hold and looks there for each piece,
 * artifact and talisman; the others go through the rows in search of numbers that would break or
 * cheapen growing. Most failures name the row, so a mistake in the data can be found at once.
 */
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "tables/animal_attack_level.h"
#include "tables/artifact_def.h"
#include "tables/artifact_show_def.h"
#include "tables/drop_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/forever_equipment_drop_def.h"
#include "tables/forever_equipment_fetters_def.h"
#include "tables/forever_equipment_strengthen_def.h"
#include "tables/talisman_def.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

#include <map>
#include <set>

namespace {

/// The drops that can be had again and again, by item type.
std::map<int, std::set<int>> Lasting() {
	constexpr int CryptByTheMinute = 92400, CampByTheMinute = 94110;
	std::set<int> drops{CryptByTheMinute, CampByTheMinute, 94210, 94211, 94212, 94213, 94214};
	for (int id = 93603; id <= 93605; id++) drops.insert(id);
	for (int id = 93701; id <= 93703; id++) drops.insert(id);
	std::map<int, std::set<int>> items;
	for (int id : drops) {
		auto *drop = CSV::drop_def::Get(id);
		// The lists of types and ids run side by side, so one index serves both. A drop that the
		// table lacks adds nothing and shows up later as items that cannot be had.
		for (int i = 0; drop && i < drop->item_type().size(); i++)
			items[drop->item_type()[i]].insert(drop->item_id()[i]);
	}
	return items;
}

TEST(GearTables, ThePlayerCanGetEverythingAgainAndAgain) {
	Game game;
	auto items = Lasting();
	std::set<int> pieces;
	// Pieces drop by their drop row, so they are first turned into the name_id by which they are
	// known; artifacts and talismans drop under their own ids.
	for (int id : items[604]) pieces.insert(CSV::forever_equipment_drop_def::Get(id)->name_id());
	for (auto &row : CSV::forever_equipment_def::ms_table) EXPECT_TRUE(pieces.contains(row.id())) << row.id();
	for (auto &row : CSV::artifact_def::ms_table) EXPECT_TRUE(items[502].contains(row.id())) << row.id();
	for (auto &row : CSV::talisman_def::ms_table) EXPECT_TRUE(items[107].contains(row.id())) << row.id();
}

TEST(GearTables, PiecesHoldTogether) {
	constexpr int Chances[] = {25, 26}; // effects that would be rolled for bonds that are not active
	Game game;
	// There must be something to draw for each of the five values from 0 to 4.
	for (int star = 0; star < 5; star++) EXPECT_TRUE(ForeverEquipment::RandomEquipID(star)) << star;
	for (auto &drop : CSV::forever_equipment_drop_def::ms_table)
		EXPECT_TRUE(drop.initial_lv() == 0 && drop.initial_grade() == 0)
		    << drop.id() << ": a reduction would pay it out";
	for (auto &piece : CSV::forever_equipment_def::ms_table) {
		EXPECT_EQ(piece.res().size(), 6) << piece.id();
		EXPECT_TRUE(CSV::forever_equipment_strengthen_def::Find(piece.id())) << piece.id();
	}
	constexpr int OnAttributes = 1, OfHero = 1;
	for (auto &bond : CSV::forever_equipment_fetters_def::ms_table) {
		EXPECT_THAT(Chances, testing::Not(testing::Contains(bond.fetters_effect_type()))) << bond.id();
		// A percentage is allowed for the hero alone.
		if (bond.fetters_effect_type() == OnAttributes && bond.fetters_effect_para1() != OfHero)
			EXPECT_FALSE(bond.is_percent()) << bond.id() << ": of companions it raises only what gear has given them";
	}
}

TEST(GearTables, ArtifactsHoldTogether) {
	constexpr int Capped[] = {23, 28};
	Game game;
	std::map<int, int> colours;
	for (auto &row : CSV::artifact_def::ms_table) {
		colours[row.color()]++;
		// Ten levels belong to each grade, so a highest grade of 5 means a highest level of 50.
		EXPECT_EQ(row.strengthen_lv_max(), 10 * row.strengthen_grade_max()) << row.id();
		// Each grade needs its own entry in the list of shard prices; more entries do no harm.
		EXPECT_GE(row.grade_material_chip().size(), row.strengthen_grade_max()) << row.id();
		// A cap of 0 would leave such an effect with nothing, so the types listed as capped need
		// one above it.
		for (int i = 0; i < row.effect_ids().size(); i++)
			if (std::ranges::count(Capped, row.effect_ids()[i])) EXPECT_GT(row.effect_max()[i], 0) << row.id();
		for (int i = 0; i < row.effect_ids().size(); i++)
			EXPECT_GT(ArtifactModule::Growth(row, i, 1, 0), 0) << row.id() << ": its levels would be paid for nothing";
	}
	// A colour with a single artifact would have no other to take the shards from.
	EXPECT_GT(colours[2], 1) << "the last stars take shards of others";
	EXPECT_GT(colours[3], 1);
	for (auto &box : CSV::artifact_show_def::ms_table) {
		// Two boxes share a scene: 1 and 2 give scene 1, 3 and 4 give scene 2, by whole-number
		// division.
		EXPECT_EQ(box.scene_id(), (box.id() + 1) / 2);
		EXPECT_FALSE(box.unlocking_type().empty());
	}
}

} // namespace
