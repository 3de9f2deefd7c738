/*
 * Checks that the hero's equipment is kept as one set for each map and that equipment from older
 * saves is sorted into these sets. An older save has one worn array and one backup; CheckEquip
 * decides from the map and the ID of the first piece which map the worn one belongs to. Later sets
 * are found by the present map and map type, and they survive saving and reading. The manager is a
 * single shared object, so the tests reset it in place by assigning an empty one.
 */
#include "engine/base/Json.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "tests/game/units/hero/HeroWorld.h"

namespace {

// The sets are reached by reference, so assigning {} empties the shared manager itself. SetUp
// fetches the hero and does not call that of HeroWorld.
class EquipManagerTest : public HeroWorld {
protected:
	EquipManager &sets = EquipManager::Me();
	void SetUp() override { hero = PlayerData::GetHero(); }

	/// The first piece of each set: "0:11 100001:20007".
	std::string Sets() const {
		// Follows the order of the dictionary, which is that of arrival and not of the map IDs:
		// "100001:20000 0:5 ".
		std::string text;
		for (auto &[map, set] : sets.MapEquipDic) text += Format("{0}:{1} ", map, (*set)[0].ID);
		return text;
	}
};

}

// On map 1002 a first piece from 20000 to 20014 belongs to map 100001 and one from 21001 to 21099
// to map 100002; the cases on either side of these ranges go to set 0. On map 100003 the map
// itself decides. Where the worn pieces go to such a map, the backup, here piece 5, becomes set 0;
// otherwise it is not used.
TEST_F(EquipManagerTest, OlderSavesFindTheirEquipmentInItsPlace) {
	struct {
		int map, piece;
		const char *sets;
	} cases[] = {
	    {1002, 7, "0:7 "},
	    {1002, 19999, "0:19999 "},
	    {1002, 20000, "100001:20000 0:5 "},
	    {1002, 20014, "100001:20014 0:5 "},
	    {1002, 20015, "0:20015 "},
	    {1002, 21000, "0:21000 "},
	    {1002, 21001, "100002:21001 0:5 "},
	    {1002, 21099, "100002:21099 0:5 "},
	    {1002, 21100, "0:21100 "},
	    {100003, 20007, "100003:20007 0:5 "},
	};
	for (auto &c : cases) {
		sets = {};
		EXPECT_EQ(sets.GetEquipArray(0)[0].ID, 0); // nothing lasts before
		// Written before the check has run, so this 1 must not turn up in the sets below.
		sets.GetEquipArray(0)[0].ID = 1;
		hero->MoveState.MapID = c.map;
		hero->equipArray[0].ID = c.piece;
		hero->EquipArray_Backup["0"] = std::make_shared<PropInfo>(PropInfo{.ID = 5});
		sets.CheckEquip();
		EXPECT_EQ(Sets(), c.sets);
		// Shows two things at once: a second check does not sort the equipment again, and the sets
		// hold copies, since a change to the hero's old pieces does not reach them.
		hero->equipArray[0].ID = hero->EquipArray_Backup["0"]->ID = 99;
		sets.CheckEquip();
		EXPECT_EQ(Sets(), c.sets);
	}

	// The sets are still those of the last case. A visit to another map brings its own backup,
	// which is added under its map even though the hero's equipment has already been sorted.
	auto visit = std::make_shared<OutMapData>();
	visit->MapID = 100004;
	visit->EquipArray_Backup["0"] = std::make_shared<PropInfo>(PropInfo{.ID = 8});
	OutMapSystem::Instance->OutMapDic["100004"] = visit;
	sets.CheckEquip();
	EXPECT_EQ(Sets(), "100003:20007 0:5 100004:8 ");
}

TEST_F(EquipManagerTest, EachMapHasASetThatIsSaved) {
	// Marks the sorting of old equipment as done, so that what is written into the sets from now
	// on is kept.
	sets.SetIsCheck(true);
	struct {
		// Maps 1000 and 1001 share set 0 in map type 0, the two maps from 100001 on have their
		// own, and map type 1 has set 1. Each piece gets the key plus one as its ID, so a wrong
		// set shows at once.
		int map, type, key;
	} places[] = {{1000, 0, 0}, {100001, 0, 100001}, {100002, 0, 100002}, {1001, 0, 0}, {1001, 1, 1}};
	for (auto &place : places) {
		hero->MoveState.MapID = place.map;
		RemakeMap::MapManager::SwichMapType(RemakeMap::MapType(place.type), 0);
		HeroInfo::EquipArray()[0].ID = place.key + 1;
	}
	EXPECT_EQ(Sets(), "0:1 100001:100002 100002:100003 1:2 ");
	// Clearing empties the set but keeps its entry, while a map without a set does not get one by
	// being cleared.
	sets.ClearMapEquip(100002);
	sets.ClearMapEquip(100009);
	EXPECT_EQ(Sets(), "0:1 100001:100002 100002:0 1:2 ");

	Json saved = Json::Parse(SavedText(sets)).value();
	// A set is saved with its seven places, empty ones included, so the last index is 6.
	EXPECT_EQ(saved["MapEquipDic"]["100001"].Size(), 7u);
	EXPECT_EQ(saved["MapEquipDic"]["100002"][6]["ID"].Int(), 0);
	sets = {};
	ReadSaved(sets, saved);
	EXPECT_EQ(Sets(), "0:1 100001:100002 100002:0 1:2 ");
}
