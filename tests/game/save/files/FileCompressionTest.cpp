/*
 * Packs the saves of a device into an archive and restores them, against real files in a temporary
 * folder. The fixture writes the device's file and a few others, and the tests then compare folder
 * and archive through Get, Put and ZipReader. PackSaves and RestoreSaves share the archive at
 * GetZipPath, so tests of restoring write their own archive there first and call CleanUp before
 * the next.
 */
#include "game/save/files/FileCompression.h"
#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "engine/crypto/Zip.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/files/GameFilePath.h"
#include "tests/TempFolder.h"

#include <gmock/gmock.h>

using testing::UnorderedElementsAre;

namespace {

/// A device with a few files in its data folder.
class PlayerFiles : public testing::Test {
protected:
	PlayerFiles() {
		ResetGlobals();
		Paths::SetData(data.path);
		GameSystem &system = FileSaveData::Me->GSystem;
		// One marker in all three login fields lets a single search of the archived file find any
		// of them.
		system.userInformation.OldPassWorld = system.userInformation.OldLoginID = system.OPPOLoginID = "secret";
		FileSaveData::Me->Platform = "VIVO";
		// Has to follow the assignments above, since the tests read these values back from
		// FileSave.txt.
		FileSaveData::SaveFile();
		// Each file holds its own path as content, so a test can tell an untouched file from a
		// replaced one. Only the two HeroFile.txt belong in the archive.
		for (const char *file :
		     {"3/HeroFile.txt", "13/HeroFile.txt", "13/HeroFile.txt.meta", "Zip/old.zip", "tab/pet_def.dat", "qx.log"})
			Put(file, file);
	}
	~PlayerFiles() override {
		Paths::SetData(before);
		ResetGlobals();
	}
	static std::string Path(const std::string &file) { return GameFilePath::GetfilePath(file); }
	static void Put(const std::string &file, std::string_view content) {
		Files::MakeFolder(Files::FolderOf(Path(file)));
		Files::Write(Path(file), content);
	}
	static std::string Get(const std::string &file) { return Files::Read(Path(file)).value_or("none"); }

	TempFolder data;
	std::string before = Paths::Data();
};

} // namespace

TEST_F(PlayerFiles, TheArchiveHoldsTheSavesAndNoLogin) {
	ASSERT_TRUE(FileCompression::PackSaves());
	std::vector<std::string> names;
	ZipReader archive(GameFilePath::GetZipPath());
	for (const auto &entry : archive.Entries()) names.push_back(entry.name);
	// Folders have entries of their own, which end in a slash.
	EXPECT_THAT(names, UnorderedElementsAre("StreamingAssets/", "StreamingAssets/FileSave.txt", "StreamingAssets/3/",
	                                        "StreamingAssets/3/HeroFile.txt", "StreamingAssets/13/",
	                                        "StreamingAssets/13/HeroFile.txt"));

	// ReadData takes a path, so the archived file is first copied out to the disk.
	Put("copy.txt", *archive.Read("StreamingAssets/FileSave.txt"));
	Json device = PlayerData::ReadData(Path("copy.txt"));
	EXPECT_EQ(device.Write().find("secret"), std::string::npos);
	EXPECT_EQ(device["Platform"].AsText(), "VIVO");
	// The login is left out of the archived copy only; the file on the device keeps it.
	EXPECT_EQ(PlayerData::ReadData(Path("FileSave.txt"))["GSystem"]["userInformation"]["OldPassWorld"].AsText(),
	          "secret");
}

TEST_F(PlayerFiles, AnArchiveOfAnyPlatformIsRestored) {
	for (const char *root : {"StreamingAssets", "files", "Documents"}) {
		ZipWriter archive(GameFilePath::GetZipPath());
		archive.Add(std::string(root) + "/3/HeroFile.txt", root);
		archive.Add(std::string(root) + "/FileSave.txt", "{}");
		ASSERT_TRUE(archive.Close());
		EXPECT_TRUE(FileCompression::RestoreSaves());
		// The root's name is the content, so each round proves that its own archive was restored.
		EXPECT_EQ(Get("3/HeroFile.txt"), root);
		EXPECT_EQ(Get("FileSave.txt"), "{}");
		// A slot the archive doesn't hold keeps its files.
		EXPECT_EQ(Get("13/HeroFile.txt"), "13/HeroFile.txt");
		FileCompression::CleanUp();
	}
}

TEST_F(PlayerFiles, ABadArchiveChangesNothing) {
	std::string device = Get("FileSave.txt");
	// The bad entries are a device file with unreadable content, files used as folders, a file in
	// place of a slot's folder, and paths that start outside the root.
	for (const char *name : {"StreamingAssets/FileSave.txt", "StreamingAssets/FileSave.txt/a", "StreamingAssets/4",
	                         "StreamingAssets/4/HeroFile.txt/a", "../3/HeroFile.txt", "/tmp/HeroFile.txt"}) {
		ZipWriter archive(GameFilePath::GetZipPath());
		// A good entry comes first, so a restore that wrote files before judging all entries would
		// change slot 3 and fail below.
		archive.Add("StreamingAssets/3/HeroFile.txt", "new");
		archive.Add(name, "garbage");
		archive.Close();
		EXPECT_FALSE(FileCompression::RestoreSaves()) << name;
		EXPECT_EQ(Get("3/HeroFile.txt"), "3/HeroFile.txt") << name;
		EXPECT_EQ(Get("FileSave.txt"), device) << name;
		FileCompression::CleanUp();
	}
	Put("Zip/PlayerFile.zip", "no archive");
	EXPECT_FALSE(FileCompression::RestoreSaves());
	EXPECT_FALSE(FileCompression::UnZip(""));
	EXPECT_FALSE(FileCompression::Zip(Path("missing"), Path("a.zip")));
	EXPECT_FALSE(Files::Exists(Path("a.zip")));
}

TEST_F(PlayerFiles, WithAPasswordTheFilesAreTurnedIntoTheirComplement) {
	ASSERT_TRUE(FileCompression::Zip(Path("13"), Path("a.zip"), " word "));
	// The archive's password is the result of encrypt, not the word itself. Spaces around the word
	// don't count, as " word " was used to pack.
	ZipReader archive(Path("a.zip"), FileCompression::encrypt("word"));
	// The content begins with '1', 0x31, which is stored as 0xCE.
	EXPECT_EQ((*archive.Read("13/HeroFile.txt"))[0], char(~'1'));
	EXPECT_FALSE(FileCompression::UnZip(Path("a.zip"), Path("b"), "another"));
	EXPECT_TRUE(FileCompression::UnZip(Path("a.zip"), Path("b"), "word"));
	EXPECT_EQ(Get("b/13/HeroFile.txt"), "13/HeroFile.txt");
}
