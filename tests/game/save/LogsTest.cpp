/*
 * Checks two histories that are kept with a game: lines of text that begin with their time in
 * seconds, and records of valuable pets. Lines are dropped by age in Init, but only once the
 * server's time is known, and by number when a new one is added. Pet records are found by UnitID;
 * they take in gains and losses as these happen, and a sync with the pet house fills in the rest.
 */
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/save/GameInfoData.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"
#include "game/units/Pet.h"
#include "tables/pet_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

using Group = RecordModule::RecordGroupName;

TEST(RecordModule, KeepsLinesForTheirTime) {
	Game game;
	RecordModule &log = GameInfoData::Me->recordModule;
	constexpr int64_t Now = 1'772'413'200;
	auto ago = [](int days) { return AsText(Now - days * 86400) + "#a#b"; };
	log.recordDic["车轮战挑战"] = {ago(8), ago(6), ago(-1), "no time"};
	log.recordDic["支付记录"] = {ago(31), ago(8)};
	log.recordDic["unknown"] = {ago(8)};
	log.Init();
	EXPECT_EQ(log.recordDic["车轮战挑战"].size(), 4u) << "the device's clock may be wrong";
	// Milliseconds, and eight hours behind Now; the stamps run eight hours ahead of it, so the
	// line added below bears Now itself. Of the two lines that are eight days old, only 支付记录 keeps
	// its own, while ago(-1), a day in the future, is dropped.
	TimeSystem::Me().SetServerTime((Now - 8 * 3600) * 1000.0);
	log.Init();
	EXPECT_EQ(log.recordDic["车轮战挑战"], (std::vector<std::string>{ago(6), "no time"}));
	EXPECT_EQ(log.recordDic["支付记录"], std::vector{ago(8)});
	EXPECT_TRUE(log.recordDic["unknown"].empty());

	RecordModule::AddRecord(Group::博物馆, "解除绑定");
	EXPECT_EQ(log.recordDic["博物馆"], std::vector{AsText(Now) + "#解除绑定"});
}

TEST(RecordModule, TheOldestOfAHundredLinesMakesRoom) {
	Game game;
	auto &lines = GameInfoData::Me->recordModule.recordDic["支付记录"];
	// The stamps run from 1050 to 1099 and then from 1000 to 1049, so the oldest stands in the
	// middle. A front of 1001 afterwards shows that age decides, not the place in the list.
	for (int i = 0; i < 100; i++) lines.push_back(AsText(1000 + (i + 50) % 100) + "#");
	RecordModule::AddRecord(Group::支付记录, "new");
	EXPECT_EQ(lines.size(), 100u);
	EXPECT_EQ(lines.front(), "1001#");
	EXPECT_TRUE(lines.back().ends_with("#new"));
}

TEST(PetRecords, FollowValuablePets) {
	Game game;
	ChangedRows pets(CSV::pet_def::ms_table, R"([{"id": 9001, "star_level": 2}, {"id": 9002, "star_level": 3}])");
	// Each of these three fails for another reason: too few stars, no UnitID, an ID below zero.
	PetRecords::Me->AddPetData({.UnitID = "9001_1", .ID = 9001}, DropPropWay::捕捉);
	PetRecords::Me->AddPetData({.UnitID = "", .ID = 9002}, DropPropWay::捕捉);
	PetRecords::Me->AddPetData({.UnitID = "1_1", .ID = -5}, DropPropWay::捕捉);
	EXPECT_TRUE(PetRecords::Me->PetRecordsDatas.empty());

	Pet pet{.UnitID = "9002_1", .ID = 9002, .awakenLv = 1};
	PetRecords::Me->AddPetData(pet, DropPropWay::捕捉);
	PetRecords::Me->AddPetData(pet, DropPropWay::月卡);
	PetRecords::Me->RecordsLostWay({.UnitID = "9002_9"}, PetLoseWay::分解);
	PetRecords::Me->RecordsLostWay(pet, PetLoseWay::放生);
	auto known = PetRecords::Me->PetRecordsDatas["9002_1"];
	EXPECT_EQ(SavedText(known), R"({"ID":"9002_1","AwakeLv":1,"LoseWay":"放生","DropWay":"捕捉"})");

	auto kept = std::make_shared<Pet>(Pet{.ID = 9002, .awakenLv = 3});
	pet.awakenLv = 2;
	PlayerData::GetPetHouse() = {kept, std::make_shared<Pet>(pet), std::make_shared<Pet>(Pet{.ID = 9001})};
	PetRecords::Me->SyncPetData();
	// Counted before the lookups below, because [] would add a missing record. The pet 9001 in the
	// house gets none.
	EXPECT_EQ(PetRecords::Me->PetRecordsDatas.size(), 2u);
	EXPECT_EQ(PetRecords::Me->PetRecordsDatas["9002_1"].AwakeLv, 2);
	EXPECT_EQ(PetRecords::Me->PetRecordsDatas[kept->UnitID].AwakeLv, 3);
}
