#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "game/items/Backpack.h"
#include "game/save/FileEncryption.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameFilePath.h"
#include "game/save/GameInfoData.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotFile.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

namespace {

class Slots : public testing::Test {
protected:
	Slots() {
		ResetGlobals();
		Paths::SetData(data.path);
	}
	~Slots() override {
		Paths::SetData(before);
		ResetGlobals();
	}

	/// Saves as the game does, with so much gold to tell the saves apart.
	static bool Save(int slot, int gold) {
		auto &device = *FileSaveData::Me;
		PlayerData::GetHero()->ID = 1;
		PlayerData::GetHero()->Gold = gold;
		FileToken token;
		token.Init();
		token.token = token.time = AsText(gold);
		device.ReadSaveID = slot;
		device.FileList[slot] = "Keldmoor-0,2026-03-02 09:00:00";
		int folder = FileSaveData::TwinOf(device.FolderOf(slot));
		if (!PlayerData::Save(folder, &token)) return false;
		device.SetFolderOf(slot, folder);
		return FileSaveData::SaveFileSaveResult();
	}
	/// A new run of the program on the same data.
	static void Restart() {
		ResetGlobals();
		FileSaveData::loadFileSaveResult();
		FileSaveData::LoadFile();
		FileSaveData::MendSlots();
	}
	/// What the slot holds after it was loaded; -1 when it cannot be.
	static int Gold(int slot) {
		PlayerData::Clear();
		return PlayerData::Load(FileSaveData::Me->FolderOf(slot)) ? PlayerData::GetHero()->Gold : -1;
	}
	static std::string Path(const std::string &file) { return GameFilePath::GetfilePath(file); }
	static void Damage(const std::string &file) { Files::Write(Path(file), "not a save"); }

	TempFolder data;
	std::string before = Paths::Data();
};

} // namespace

TEST_F(Slots, TheTwoFoldersOfASlotAreWrittenInTurn) {
	for (int gold : {10, 20, 30}) {
		EXPECT_TRUE(Save(2, gold));
		EXPECT_EQ(FileSaveData::Me->useFileList, gold == 20 ? "0|1|2|3|4|5" : "0|1|12|3|4|5");
		Restart();
		EXPECT_EQ(Gold(2), gold);
		EXPECT_TRUE(FileToken::VerifyToken());
	}
}

/// What loading slot 2 gives, whose last save of 20 gold lies in folder 2 and the one before, of 10, in folder 12.
TEST_F(Slots, DamageIsMetByTheOtherFolder) {
	struct {
		const char *damaged; ///< files; "-" before files and folders that are removed
		int gold;            ///< -1: a message says why not, -2: both folders are damaged
		bool isOneSave = true;
	} const cases[] = {
	    {"", 20},
	    {"2/HeroFile.txt", 10},
	    {"2/PetRecords.txt", 10},
	    {"-2/HeroFile.txt", 10},
	    {"-2/GameInfo.txt", 10},
	    {"-2/MapWidget.txt", 20},
	    {"2/GameFile.txt 12/GameFile.txt", -2},
	    {"-2", 10},
	    {"-2 -12", 0, false},
	};
	for (const auto &test : cases) {
		SCOPED_TRACE(test.damaged);
		ResetGlobals();
		Save(2, 10);
		Save(2, 20);
		for (const std::string &file : Split(test.damaged, " ")) {
			if (file.starts_with("-"))
				Files::Remove(Path(file.substr(1)));
			else if (!file.empty())
				Damage(file);
		}
		ResetGlobals();
		FileSaveData::loadFileSaveResult();
		FileSaveData::LoadFile();
		int gold = -2;
		try {
			gold = Gold(2);
		} catch (const SaveError &) {
		}
		EXPECT_EQ(gold, test.gold);
		if (gold >= 0) EXPECT_EQ(FileToken::VerifyToken(), test.isOneSave);
		// The next save must not touch the folder that was loaded.
		if (gold > 0) EXPECT_EQ(FileSaveData::Me->FolderOf(2), gold == 20 ? 2 : 12);
	}
}

TEST_F(Slots, AFileWithoutTheRightOwnerStopsTheLoad) {
	struct {
		const char *user, *file, *stamp; ///< the stamp that is put into the file, and who is logged in when it is read
		int gold;
	} const cases[] = {
	    {"7", "2/HeroFile.txt", "7_2", 20},
	    {"7", "2/HeroFile.txt", "_2", 20}, // begun offline: belongs to the first who logs in
	    {"7", "2/HeroFile.txt", "8_2", -1},
	    {"7", "2/HeroFile.txt", "7_12", -1},
	    {"7", "2/GameFile.txt", "7", -1},
	    {"7", "2/GameInfo.txt", "", -1},
	    {"7", "12/MonsterRace.txt", "8_12", -1},
	    {"7", "12/MonsterRace.txt", "_12", 20},
	    {"7", "2/PetRecords.txt", "8_2", 20}, // passed over
	    {"", "2/HeroFile.txt", "7_2", -1},
	};
	for (const auto &test : cases) {
		SCOPED_TRACE(std::string(test.user) + " " + test.file + " " + test.stamp);
		ResetGlobals();
		FileSaveData::Me->GSystem.LoginCallBack.userID = test.user;
		Save(2, 10);
		Save(2, 20);
		Json file = PlayerData::ReadData(Path(test.file));
		file.Set("userID", test.stamp);
		PlayerData::WriteData(file, Path(test.file));
		EXPECT_EQ(Gold(2), test.gold);
	}
}

TEST_F(Slots, OneGameLeavesNothingToTheNext) {
	Save(0, 10);
	PetRecords::Me->PetRecordsDatas["1_1"].ID = "1_1";
	GameInfoData::Me->IslandAssassin = Json::Object();
	GameInfoData::Me->MapManager.CurrentMapType = RemakeMap::MapType::主线重做;
	PlayerData::Me->isPaying = true;
	Save(1, 20);
	EXPECT_EQ(Gold(0), 10);
	EXPECT_TRUE(PetRecords::Me->PetRecordsDatas.empty());
	EXPECT_TRUE(GameInfoData::Me->IslandAssassin.IsNull());
	EXPECT_TRUE(PlayerData::Me->isPaying);
	EXPECT_EQ(Gold(1), 20) << "the remade world's hero";
	EXPECT_TRUE(PetRecords::Me->PetRecordsDatas.Contains("1_1"));
}
