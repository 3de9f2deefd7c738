/*
 * Checks the file that holds what belongs to the device and not to a single save: who is logged
 * in, which folder each slot uses and which account owns the saves. A slot has two folders, its
 * own number and that number plus 10, and saving changes between them, so the older save survives
 * until the new one is complete. Many expectations below follow from that: the first save of slot
 * 1 lies in folder 11, the second in 1, the third in 11 again.
 */
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/save/files/GameFilePath.h"
#include "game/units/HeroInfo.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

namespace {

std::string Path(const std::string &file) { return GameFilePath::GetfilePath(file); }

/// Saves a slot with so much gold.
void Save(int slot, int gold) {
	PlayerData::GetHero()->ID = 1;
	PlayerData::GetHero()->Gold = gold;
	SlotSave::Begin(slot);
	SlotSave::End();
	// Keeps two saves more than a second apart, so that the newer can be told from the older by
	// its time.
	Game::Pass(1.1);
}

void LogIn(const char *user, const char *account = "") {
	FileSaveData::Me->GSystem.LoginCallBack.userID = user;
	FileSaveData::Me->GSystem.LoginCallBack.LoginID = account;
}

/// What the player is told when his data cannot be used, in the log.
std::string Exceptions(const Game &game) {
	std::string found;
	// "data exception " has 15 characters and the number after it 7. Each number found is followed
	// by a blank, which is why the expected texts end with one.
	for (const std::string &line : Split(Files::Read(game.data / "qx.log").value_or(""), "\n"))
		if (size_t at = line.find("data exception "); at != line.npos) found += line.substr(at + 15, 7) + " ";
	return found;
}

} // namespace

TEST(DeviceFile, AReloadKeepsWhoIsLoggedIn) {
	Game game;
	FileSaveData::Me->GProperty.Diamond = 5;
	FileSaveData::Me->GProperty.InvestMoney = 6;
	FileSaveData::Me->GSystem.userInformation.name = "old";
	FileSaveData::SaveFile();
	// Comes after the file was written, so the file does not know this login. The reload must not
	// undo it.
	LogIn("7");
	FileSaveData::Me->GProperty.Diamond = 50;
	FileSaveData::Me->GProperty.InvestMoney = 60;
	FileSaveData::Me->GSystem.userInformation.name = "new";
	FileSaveData::Me->GSystem.accumulatedRechargeDay = 3;
	FileSaveData::ReLoadFile();
	EXPECT_EQ(FileSaveData::UserID(), "7");
	EXPECT_EQ(FileSaveData::Me->GProperty.Diamond, 50);
	// Unlike the diamonds and the user's information, this goes back to what the file holds.
	EXPECT_EQ(FileSaveData::Me->GProperty.InvestMoney, 6);
	EXPECT_EQ(FileSaveData::Me->GSystem.userInformation.name, "new");
	EXPECT_EQ(FileSaveData::Me->GSystem.accumulatedRechargeDay, -1);
}

TEST(DeviceFile, ADamagedOneIsNeverWrittenOver) {
	Game game;
	Files::Write(Path("FileSave.txt"), "damaged, but perhaps it can be saved");
	// The failed load has to come first: it is what makes SaveFile refuse afterwards, so that the
	// damaged text stays as it was.
	EXPECT_THROW(FileSaveData::LoadFile(), SaveError);
	EXPECT_FALSE(FileSaveData::SaveFile());
	EXPECT_EQ(Files::Read(Path("FileSave.txt")), "damaged, but perhaps it can be saved");
}

TEST(DeviceFile, WithoutTheListOfFoldersTheNewestSaveIsFound) {
	for (const char *content : {"", "damaged"}) {
		Game game;
		for (int gold : {10, 20, 30}) Save(1, gold);
		Save(2, 40);
		Files::Remove(Path("SaveResult.txt"));
		// With the empty text the file stays missing, with the other it is there but cannot be
		// read.
		if (*content) Files::Write(Path("SaveResult.txt"), content);
		game.Restart();
		// One folder for each slot, counted from 0. Slot 1 was saved three times, to 11, 1 and 11,
		// and slot 2 once, to 12. The newest save of slot 1 is thus the one with 30 gold.
		EXPECT_EQ(FileSaveData::Me->useFileList, "0|11|12|3|4|5");
		PlayerData::Load(FileSaveData::Me->FolderOf(1));
		EXPECT_EQ(PlayerData::GetHero()->Gold, 30);
	}
}

TEST(DeviceFile, AnotherStoresBuildBeginsAnew) {
	struct {
		const char *before, *now;
		bool isKept;
	} const cases[] = {{"106", "108", true}, {"102", "102", true}, {"102", "103", false}};
	for (auto [before, now, isKept] : cases) {
		Game game(before);
		FileSaveData::Me->GSystem.language = 2;
		FileSaveData::Me->GSystem.IsSetLanguage = true;
		Save(1, 10);
		game.Restart(now);
		EXPECT_EQ(FileSaveData::Me->IsUsed(1), isKept) << before << " " << now;
		// The single save of slot 1 lies here. It goes with the list when the build does not
		// match, while the chosen language stays in every case.
		EXPECT_EQ(Files::Exists(Path("11/HeroFile.txt")), isKept);
		EXPECT_EQ(FileSaveData::Me->GSystem.language, 2);
	}
}

TEST(DeviceFile, SavesAreBoundToTheFirstAccount) {
	// A stamp is the user and the folder, joined by "_". In folder 2, "8_2" has the wrong user and
	// "7_12" the wrong folder, which give the same number, while "7" has no folder and gives
	// another. "_2" names no user and is accepted.
	struct {
		const char *file, *stamp; ///< what is found in a file of the last save, which lies in folder 2
		const char *exceptions;
	} const cases[] = {
	    {"2/GameInfo.txt", nullptr, ""}, // of a version that knew no owners
	    {"2/GameInfo.txt", "_2", ""},           {"2/GameInfo.txt", "8_2", "1000021 "},
	    {"2/GameInfo.txt", "7_12", "1000021 "}, {"2/GameInfo.txt", "7", "1000022 "},
	    {"12/GameInfo.txt", "8_12", ""}, // the older save goes anyway
	};
	for (auto [file, stamp, exceptions] : cases) {
		SCOPED_TRACE(std::string(file) + " " + (stamp ? stamp : "none"));
		Game game;
		// Saved twice, so that both folders are filled: the older save in 12, the newer in 2.
		Save(2, 10);
		Save(2, 20);
		Json document = PlayerData::ReadData(Path(file));
		if (stamp)
			document.Set("userID", stamp);
		else
			document.Erase("userID");
		PlayerData::WriteData(document, Path(file));
		LogIn("7");
		MainApp::Me->SetCheckFile();
		Game::Pass(1);
		EXPECT_EQ(Exceptions(game), exceptions);
		bool isBound = !*exceptions;
		EXPECT_EQ(FileSaveData::Me->hasUserID, isBound ? "true" : "false");
		// Binding the saves removes the older one. After an exception nothing is deleted.
		EXPECT_EQ(Files::Exists(Path("12/HeroFile.txt")), !isBound);
		if (!isBound) continue;
		EXPECT_EQ(PlayerData::ReadData(Path("2/GameInfo.txt"))["userID"].AsText(), "7_2");
		EXPECT_TRUE(PlayerData::Load(2));

		// From then on the device is that account's.
		game.Restart();
		// The saves now carry the stamp of user 7, so another user is turned away with a number of
		// its own.
		LogIn("8");
		MainApp::Me->SetCheckFile();
		Game::Pass(1);
		EXPECT_EQ(Exceptions(game), "1000023 ");
	}
}

TEST(DeviceFile, BelongsToAnAccount) {
	Game game;
	struct {
		const char *user, *account; ///< logged in
		const char *document;
		bool canBeNull, belongs;
	} const cases[] = {
	    {"7", "", R"({"userID":"7"})", false, true},
	    {"7", "", R"({"userID":" 7 "})", false, true},
	    {"7", "", R"({"userID":"8"})", true, false},
	    {"7", "", R"({})", true, true},
	    {"7", "", R"({"userID":""})", false, false},
	    {"", "", R"({"userID":"8"})", false, true},
	    {"7", "me", R"({"userID":"7","GSystem":{"userInformation":{"OldLoginID":"you"}}})", false, false},
	    {"7", "me", R"({"userID":"7","GSystem":{"userInformation":{"OldLoginID":"me"}}})", false, true},
	};
	// Blanks around the user do not matter, and without a login any file passes. A missing user
	// passes where null is allowed, an empty one fails where it is not. With an account, the old
	// login in the file has to match as well.
	for (const auto &test : cases) {
		LogIn(test.user, test.account);
		EXPECT_EQ(FileSaveData::CheckFile(Json::Parse(test.document).value(), test.canBeNull), test.belongs)
		    << test.document;
	}
	OrderedMap<std::string, std::string> result;
	// Case 6 is the one with the login "you". It is taken by its position, so a row added before
	// it would shift it. The account is still "me" from the last round of the loop.
	FileSaveData::CheckFile(Json::Parse(cases[6].document).value(), false, &result);
	EXPECT_EQ(result["loginID"], "you");
	EXPECT_EQ(result["fileLoginID"], "me");
}
