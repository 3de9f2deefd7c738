/*
 * Checks what happens to the hero, his bag and the fog when he enters and leaves expedition maps.
 * IntoMap and ClearMapData are called directly, without panels, and the state is read from the
 * hero, OutMapSystem and the stored data of the map. The table has one map that keeps its visit
 * and one that begins anew, told apart by quit_reset_def. The fog tests work with real files,
 * whose place depends on the save slot being played.
 */
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/GameFilePath.h"
#include "game/ui/pictures/ScratchCard.h"
#include "game/units/Attributes.h"
#include "game/units/hero/EquipManager.h"
#include "tests/game/units/hero/HeroWorld.h"

namespace {

// The fixture replaces the rows of the map table, so the limits and the kind of each map are those
// written here, whatever the game's own table says.
class Expeditions : public HeroWorld {
protected:
	static constexpr int Kept = 100005, Reset = 100001;
	OnlyRows expeditionMaps{CSV::survive_instance_def::ms_table, R"([
		{"id": 100001, "quit_reset_def": 0, "enter_count": 2}, {"id": 100003, "enter_count": -1},
		{"id": 100005, "quit_reset_def": 1, "enter_count": 0}])"};
	OutMapSystem &Visit() { return *OutMapSystem::Instance; }
};

TEST_F(Expeditions, AKeptMapGoesOnWhereItWasLeft) {
	// The gear makes the two maxima differ, so 900 outside cannot be mistaken for the health
	// inside.
	Wear(1, 12); // 500 more hit points, which he has only outside
	Hero::InitLiftAttrrib();
	hero->Hp = 900;
	OutMapUtil::IntoMap(Kept);
	EXPECT_EQ(hero->MoveState.MapID, Kept);
	double most = Hero::GetHeroAttrib(Attributes::Hp);
	EXPECT_EQ(hero->Hp, most);

	hero->Hp = most - 100;
	Visit().outBackpack.DropProp_OutMap(PropType::Equipment, 11, 1);
	// This list replaces what was dropped before. The durability of 3 marks the piece as the very
	// one that must return.
	auto piece = std::make_shared<PropInfo>(PropInfo{.ID = 11, .Type = 102, .Num = 1, .Durable = 3});
	Visit().outBackpack.propList = {piece};
	Visit().PassEventID = {8};
	Visit().outBackpack.Drop(1, 10, 2);
	OutMapUtil::ClearMapData(Kept);
	EXPECT_EQ(hero->MoveState.MapID, 1002);
	// Leaving brings back the health he had before he entered, not the most - 100 he had inside.
	EXPECT_EQ(hero->Hp, 900);
	EXPECT_TRUE(Visit().outBackpack.propList.empty() && Visit().PassEventID.empty());

	OutMapUtil::IntoMap(Kept);
	EXPECT_EQ(hero->Hp, most - 100);
	EXPECT_EQ(Visit().outBackpack.propList, Records<PropInfo>{piece});
	EXPECT_EQ(Visit().PassEventID, std::vector{8});
	EXPECT_TRUE(Visit().outBackpack.rewardPropList.empty()) << "given on leaving, and only once";
	// What was put aside has moved back into the visit, so neither store may hold a second copy.
	EXPECT_TRUE(OutMapUtil::GetOutMapData(Kept)->outBackpack.propList.empty());
	EXPECT_TRUE(OutMapUtil::GetOutMapBackupData(Kept)->outBackpack.propList.empty());
}

TEST_F(Expeditions, NobodyFindsTheFogThatAnEarlierHeroHasWiped) {
	auto fog = [](int map) { return ScratchCard::FileOf(AsText(OutMapUtil::GetFogWayImageName(map))); };
	// Writes a picture first and then enters, so the result tells whether entering has removed it.
	auto isWiped = [&](int map) {
		Files::Write(fog(map), "what he has wiped");
		OutMapUtil::IntoMap(map);
		return Files::Exists(fog(map));
	};
	EXPECT_FALSE(isWiped(Kept)) << "his first visit";
	OutMapUtil::ClearMapData(Kept);
	EXPECT_TRUE(isWiped(Kept)) << "his own way";
}

TEST_F(Expeditions, TheFogOfAnotherSaveStaysAsItIs) {
	std::string picture = AsText(OutMapUtil::GetFogWayImageName(Kept)),
	            common = GameFilePath::GetfilePath("FogWay/" + picture + ".png", true);
	// Asking for a file also switches the slot being played, and it stays switched after the call.
	auto fog = [&](int slot) {
		FileSaveData::Me->ReadSaveID = slot;
		return ScratchCard::FileOf(picture);
	};
	FileSaveData::Me->FileList = {"a game", "another", "0"};
	Files::Write(common, "of an earlier version, which had one for all");
	// Asking for the file in slot 0 is enough to take over the common picture, which is gone
	// afterwards.
	EXPECT_TRUE(Files::Exists(fog(0)));
	EXPECT_FALSE(Files::Exists(common));
	EXPECT_FALSE(Files::Exists(fog(2))) << "nobody plays there";
	Files::Write(fog(2), "what a game there has wiped");

	// The last call of fog left slot 2 active, so the slot has to be set again before the hero
	// enters.
	FileSaveData::Me->ReadSaveID = 1;
	OutMapUtil::IntoMap(Kept);
	EXPECT_FALSE(Files::Exists(fog(1)));
	EXPECT_TRUE(Files::Exists(fog(0)) && Files::Exists(fog(2)));
}

TEST_F(Expeditions, AnotherMapBeginsAnew) {
	OutMapUtil::IntoMap(Reset);
	Wear(0, 11);
	Visit().PassEventID = {8};
	hero->Hp = 10;
	OutMapUtil::ClearMapData(Reset);
	// This map hands the health on to the outside, unlike the kept one.
	EXPECT_EQ(hero->Hp, 10);
	OutMapUtil::IntoMap(Reset);
	EXPECT_EQ(HeroInfo::EquipArray()[0].ID, 0);
	EXPECT_TRUE(Visit().PassEventID.empty());
	// Both calls of IntoMap count, though the rest of the first visit is forgotten.
	EXPECT_EQ(OutMapUtil::GetOutMapData(Reset)->dayIntoCount, 2);
}

TEST_F(Expeditions, CountsTheEntriesOfADay) {
	// VIP adds one entry to a positive limit, 2 to 3, but leaves -1 and 0 alone. Map 100099 has no
	// row and gets 1 either way.
	const struct { int map, plain, vip; } Cases[] = {{100001, 2, 3}, {100003, -1, -1}, {100005, 0, 0}, {100099, 1, 1}};
	for (auto [map, plain, vip] : Cases) {
		FileSaveData::Me->GProperty.Vip.IsBuyVIP = false;
		EXPECT_EQ(OutMapUtil::GetDayMaxIntoTimes(map), plain) << map;
		FileSaveData::Me->GProperty.Vip.IsBuyVIP = true;
		EXPECT_EQ(OutMapUtil::GetDayMaxIntoTimes(map), vip) << map;
	}
}

} // namespace
