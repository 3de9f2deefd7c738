/*
 * Checks the rows the game ships with, where the other museum tests put in small tables of their
 * own. The fixture loads the whole tab folder, and All turns the rows of three tables into
 * PlaceObjects, the form in which the museum handles them. The tests hold the tables to what the
 * code relies on: levels that fit the same cells, ids without gaps, a row for every showcase that
 * must be built, and rewards within a player's reach.
 */
#include "game/config/CSVManager.h"
#include "game/modes/museum/Museum.h"
#include "game/save/PlayerData.h"
#include "tables/decoration_def.h"
#include "tables/element_def.h"
#include "tables/element_pet_def.h"
#include "tables/free_diamonds.h"
#include "tables/museum_flag.h"
#include "tables/museum_resource_machine.h"
#include "tables/museum_reward.h"
#include "tables/museum_showroom_build.h"
#include "tables/museum_signin_reward.h"
#include "tables/pet_def.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

using Museum::MuseumShowroom;
using Museum::PlacedInfo;
using Museum::PlaceObject;
using Museum::PlaceType;
using TheMuseum = Museum::Museum;

namespace {

/// The game's own rows.
class MuseumTables : public testing::Test {
protected:
	Game game;
	// Stops the test if loading fails, since the loops below would find nothing wrong in empty
	// tables.
	void SetUp() override { ASSERT_TRUE(CSVManager::LoadAll("tab")); }

	static std::vector<PlaceObject> All() {
		std::vector<PlaceObject> all;
		for (auto &row : CSV::decoration_def::ms_table)
			all.push_back(*PlaceObject::Find(PlaceType::Decoration, row.id()));
		for (auto &row : CSV::element_def::ms_table) all.push_back(*PlaceObject::Find(PlaceType::Element, row.id()));
		for (auto &row : CSV::element_pet_def::ms_table)
			all.push_back(*PlaceObject::Find(PlaceType::ElementPet, row.id()));
		return all;
	}
};

TEST_F(MuseumTables, ThingsGrowWhereTheyStand) {
	std::map<std::pair<PlaceType, int>, PlaceObject> first;
	for (const PlaceObject &thing : All()) {
		// try_emplace keeps the first row of a family and returns it for the later ones, so they
		// are compared with the first, and the first with itself. Equal sizes let a placed thing
		// change its level without touching its neighbours.
		auto &other = first.try_emplace({thing.type, thing.family}, thing).first->second;
		EXPECT_TRUE(thing.size_x == other.size_x && thing.size_y == other.size_y && thing.size_x > 0) << thing.id;
		EXPECT_GE(thing.score, other.score) << thing.id;
	}
	std::set<int> pets;
	// Collects the pets that can be shown from level 0 on, then asks that every pet but 10000 is
	// among them.
	for (auto &row : CSV::element_pet_def::ms_table)
		if (row.unclock_para2()[0] == 0) pets.insert(row.unclock_para1()[0]);
	for (auto &pet : CSV::pet_def::ms_table)
		if (pet.id() != 10000) EXPECT_TRUE(pets.contains(pet.id())) << "whoever has it can show " << pet.id();
}

TEST_F(MuseumTables, FlagsBeginWithNothingAndRiseWithoutAGap) {
	std::map<int, int> last;
	for (auto &row : CSV::museum_flag::ms_table) {
		// Must be asked before last is written at the end of the loop, or no row would count as
		// the first of its type.
		bool isFirst = !last.contains(row.type());
		EXPECT_TRUE(isFirst || row.id() == last[row.type()] + 1) << row.id();
		EXPECT_EQ(isFirst, row.attribute_id().empty()) << "it works for every hero from his first day";
		EXPECT_EQ(isFirst, row.time() == 0);
		last[row.type()] = row.id();
	}
	EXPECT_EQ(last.size(), 3u);
	EXPECT_EQ(CSV::museum_flag::ms_table.size(), 3u * 3 * Museum::MuseumFlag::StarCount);
	// The gifts are numbered 1, 2, 3 and on without a gap, because currentSignInID counts through
	// them.
	int day = 0;
	for (auto &row : CSV::museum_signin_reward::ms_table) EXPECT_EQ(row.id(), ++day);
}

TEST_F(MuseumTables, EveryShowcaseAndEveryMachineHasItsRow) {
	for (auto type : MuseumShowroom::showRoomTypeList)
		for (int index = 1; index <= MuseumShowroom::ShowcaseCount(type); index++)
			EXPECT_EQ(bool(TheMuseum::BuildRow(type, index)), index > MuseumShowroom::DefaultShowcases)
			    << type << " " << index;
	for (auto &row : CSV::museum_resource_machine::ms_table) {
		// Rounds up to whole minutes: 16 percent of 60 gives (960 + 99) / 100 = 10, which passes,
		// and 17 percent gives 11, which does not.
		int firstTime = (row.takeout_percent() * row.max_time() + 99) / 100; // minutes
		EXPECT_LE(firstTime, 10) << row.id();
		EXPECT_EQ(row.lv() < row.max_lv(), !row.upgrade_type().empty()) << row.id();
	}
}

/// Also without what only later modes and money bring.
TEST_F(MuseumTables, EveryRewardCanBeReached) {
	Records<PlacedInfo> placed;
	int exhibit = 0, pet = 0;
	for (const PlaceObject &thing : All()) {
		bool isOpen = thing.unclock_id[0] != 1;
		// Ten of each, because the score counts no more than ten of a tab. Things that need an
		// artifact are left out.
		for (int i = 0; isOpen && i < 10; i++)
			placed.push_back(std::make_shared<PlacedInfo>(PlacedInfo{.ID = thing.id, .type = thing.type}));
		if (isOpen && thing.type == PlaceType::Element) exhibit = thing.id;
		if (thing.type == PlaceType::ElementPet) pet = thing.id;
	}
	auto &room = TheMuseum::Instance->museumShowroom;
	for (auto type : MuseumShowroom::showRoomTypeList)
		for (int index = 1; index <= MuseumShowroom::ShowcaseCount(type); index++) {
			// Opens what is still locked, so that the showroom adds its full share to the score.
			if (!room.IsUnlock(type, index)) room.unlockShowcaseDic[type].push_back(index);
			room.showcaseDic[type][index] = type == MuseumShowroom::Artifact ? exhibit : pet;
		}
	int most = 0;
	std::set<int> diamonds;
	for (auto &tier : CSV::museum_reward::ms_table) {
		most = std::max(most, tier.score());
		auto check = [&](CSV::Ints types, CSV::Ints ids) {
			for (int i = 0; i < types.size(); i++) {
				if (types[i] != 2000) continue;
				auto *row = CSV::free_diamonds::Find(ids[i]);
				// insert fails for a receive_id seen before, so two rewards cannot share one
				// payment. The row must also exist and be of type 2.
				EXPECT_TRUE(row && row->type() == 2 && diamonds.insert(row->receive_id()).second) << tier.id();
			}
		};
		check(tier.item_type(), tier.item_id());
		check(tier.item_type_2(), tier.item_id_2());
	}
	// Guards the check above, which would pass without a word if no reward had diamonds.
	EXPECT_FALSE(diamonds.empty());
	EXPECT_GE(TheMuseum::GetScore(placed), most);
}

}
