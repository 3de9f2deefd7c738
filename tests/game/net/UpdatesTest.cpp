/*
 * Exercises the download and installation of data tables, the record that verifies them at each
 * start, and the backup and restoring of saves. Table tests publish an archive, log in to learn
 * what is needed, and only then start the download. Backup tests save, upload and change the local
 * games, then download and compare what lies on disk. Two tests replay the recorded disk changes
 * one by one, to show that a cut at any point leaves either the old state or the new one.
 */
#include "engine/crypto/Ciphers.h"
#include "engine/crypto/Zip.h"
#include "engine/files/Files.h"
#include "game/app/text/SetLanguage.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/updates/DataTabUpdate.h"
#include "game/net/updates/EncryptHelper.h"
#include "game/net/updates/HotUpdateVerify.h"
#include "game/net/updates/HttpTest.h"
#include "game/net/updates/Notice.h"
#include "game/net/updates/Restoring.h"
#include "game/save/files/FileCompression.h"
#include "game/save/files/GameFilePath.h"
#include "game/units/HeroInfo.h"
#include "service/mail/Publications.h"
#include "tests/DiskRecorder.h"
#include "tests/game/net/InGame.h"

using namespace NetServices;
using Names = std::vector<std::string>;

namespace {

std::string Packaged(const std::string &table) {
	return Files::Read(Paths::Packaged() + "/tab/" + table + ".dat").value();
}

std::string Archive(const std::map<std::string, std::string> &files) {
	TempFolder folder;
	ZipWriter writer(folder / "a.zip");
	for (const auto &[name, bytes] : files) writer.Add(name, bytes);
	// A zip's directory is written at its end, so the archive has to be closed before it is read
	// back.
	writer.Close();
	return Files::Read(folder / "a.zip").value();
}

/// Runs the check on the data folder as a power cut after each change of the work may have left it.
void AfterEveryCut(const std::function<void()> &work, const std::function<void()> &check) {
	// The data path is global. It points to the rebuilt folder while the checks run and is put
	// back at the end.
	std::string data = Paths::Data();
	// Recording starts before the work, so that change 0 is the first one the work makes.
	auto disk = std::make_unique<DiskRecorder>(data);
	work();
	TempFolder after;
	Paths::SetData(after.path);
	// Both ends count: three changes give four states, from none applied to all applied, and each
	// is checked with all, half and none of the unflushed data surviving, which makes 12 checks.
	for (size_t count = disk->Count(), changes = 0; changes <= count; changes++)
		for (auto survives :
		     {DiskRecorder::Unflushed::All, DiskRecorder::Unflushed::Half, DiskRecorder::Unflushed::Nothing}) {
			SCOPED_TRACE(Format("{0}, {1}", changes ? disk->Describe(changes - 1) : "before", int(survives)));
			// Rebuilt for each check, because a check may itself repair or delete files in the
			// folder.
			disk->Rebuild(changes, survives, after.path);
			check();
		}
	Paths::SetData(data);
}

class NetTables : public LoggedIn {
protected:
	DataTabUpdate update;

	DownState Download(const std::string &version, const std::string &archive) {
		Service::Change([&](Service::State &state) { Service::Publications::PublishTables(state, version, archive); });
		// The login has to follow the publishing, since its answer tells the update which tables
		// are needed.
		Login().tabNeed = Online::LogIn(game)["tabNeed"].AsText();
		update.StartDownLoad();
		game.Pass(0.2);
		return update.downState;
	}
	static Names Installed() { return Files::FilesIn(GameFilePath::GetTabPath()); }
};

TEST_F(NetTables, PublishedOnesAreInstalledOnceAndCheckedAtEachStart) {
	Online::Do("tables 07300002 local_mail box_def");
	Login().tabNeed = Online::LogIn(game)["tabNeed"].AsText();
	Online::Do("spoil /tables/ code 500");
	// The spoiled answer serves one request only, so the first attempt fails and a second one with
	// the same update object succeeds.
	for (DownState end : {DownState::下载失败, DownState::结束}) {
		update.StartDownLoad();
		game.Pass(0.2);
		EXPECT_EQ(update.downState, end);
	}
	EXPECT_EQ(update.fileNameList, (Names{"box_def", "local_mail"}));
	// The record also names a table that has no file. The restart below must still keep the two
	// that are there.
	EXPECT_TRUE(HotUpdateVerify::AddTabVerifyRecord("07300002", {"box_def", "local_mail", "missing"}));

	// A file that the record does not name is removed at the next start.
	Files::Write(GameFilePath::GetTabPath() + "stray.dat", "x");
	game.Restart();
	EXPECT_EQ(Installed(), (Names{"box_def.dat", "local_mail.dat"}));
	EXPECT_FALSE(Online::LogIn(game).Has("tabNeed"));

	// One byte too many in one table drops both of them, and the version falls back to 07300001.
	Files::Append(GameFilePath::GetTabPath() + "box_def.dat", "x");
	game.Restart();
	EXPECT_EQ(Installed(), Names());
	EXPECT_EQ(*HotUpdateVerify::TabVersion, "07300001");
}

TEST_F(NetTables, ABadArchiveInstallsNothing) {
	std::string good = Packaged("box_def");
	// No zip at all, a table outside the Tab folder, and a good table beside a damaged one: in the
	// last case even the good one must not be installed.
	for (const std::string &archive : {std::string("no archive"), Archive({{"box_def.dat", good}}),
	                                   Archive({{"Tab/box_def.dat", good}, {"Tab/local_mail.dat", "damaged"}})}) {
		// A good table left in the unpacking folder by an earlier attempt must not be taken for
		// part of this archive.
		Files::MakeFolder(GameFilePath::GetUnZipPath() + "/Tab");
		Files::Write(GameFilePath::GetUnZipPath() + "/Tab/box_def.dat", good);
		EXPECT_EQ(Download("07300002", archive), DownState::下载失败);
		EXPECT_EQ(Installed(), Names());
	}
}

TEST_F(NetTables, ANullInTheRecordMakesItInvalid) {
	// Asserted, because the empty folder expected at the end proves something only if a table was
	// installed before.
	ASSERT_EQ(Download("07300002", Archive({{"Tab/box_def.dat", Packaged("box_def")}})), DownState::结束);
	Json record = HotUpdateVerify::GetVerifyConfig();
	EncryptHelper::WriteRecord(HotUpdateVerify::VerifyFilePath(),
	                           record.Set("TabInfo", Json::Object().Set("box_def", nullptr)));
	game.Restart();
	EXPECT_FALSE(IsOpen("DataExceptionPanel"));
	EXPECT_EQ(Installed(), Names());
}

TEST_F(NetTables, TheNoticeIsKeptAndLeftOutOfTheArchive) {
	Online::Do("notice 4 Low tide");
	Json notice = Online::LogIn(game)["notice"];
	Notice::SaveNotice(notice["id"].Int(), notice["info"].AsText());
	// Writes a verification record, so that the archive below has one to leave out.
	HotUpdateVerify::AddTabVerifyRecord("07300002", {});
	game.Restart();
	EXPECT_EQ(*Notice::NoticeInfo, "Low tide");
	EXPECT_FALSE(Online::LogIn(game).Has("notice"));

	FileSaveData::SaveFile();
	ASSERT_TRUE(FileCompression::PackSaves());
	ZipReader archive(GameFilePath::GetZipPath());
	for (const auto &entry : archive.Entries())
		for (const std::string &foreign :
		     {Notice::NoticeFileName(), HotUpdateVerify::VerifyFileName(), std::string("service")})
			EXPECT_EQ(entry.name.find(foreign), std::string::npos) << entry.name;
}

TEST(NetCuts, InstallingTablesLeavesTheOldOrTheNew) {
	Game game;
	// Puts the archive where a download would leave it and unpacks it directly, without the
	// network.
	auto install = [](const char *version, const std::map<std::string, std::string> &files) {
		Names names;
		Files::Write(GameFilePath::GetZipFloderPath() + "/TabData.zip", Archive(files));
		ASSERT_TRUE(HttpTest::UnZipTab(names, version));
	};
	install("old", {{"Tab/a.dat", "old"}, {"Tab/b.dat", "old"}});
	std::set<std::string> seen;
	AfterEveryCut(
	    [&] {
		    install("new", {{"Tab/b.dat", "new"}, {"Tab/c.dat", "new"}});
	    },
	    [&] {
		    HotUpdateVerify::VerifyAssets();
		    std::string found = *HotUpdateVerify::TabVersion + ":";
		    for (const char *table : {"a.dat", "b.dat", "c.dat"})
			    found += " " + Files::Read(GameFilePath::GetTabPath() + table).value_or("-");
		    seen.insert(found);
	    });
	// Table a is not in the new archive and stays old in both outcomes. A mixture such as "new:
	// old old new" would be a third entry, and an outcome that never occurred would be missing, so
	// both fail.
	EXPECT_EQ(seen, (std::set<std::string>{"old: old old -", "new: old new new"}));
}

class NetBackups : public LoggedInGame {
protected:
	static void Save(int gold, int slot = 0) {
		// The same number goes into the hero's data and the device's data, so that OnDisk can tell
		// whether both come from one save.
		PlayerData::GetHero()->Gold = FileSaveData::Me->GSystem.GetDiamondDay = gold;
		SlotSave::Begin(slot);
	}
	void BackUp() {
		// The backup is asked for while the save begun by Save may still be under way; the end of
		// that save is awaited only afterwards.
		ServicesDataMethod::ZipFileToUp();
		SlotSave::End();
		// Gives the upload up to 60 frames, one second of game time, and lets background work
		// finish after each.
		for (int frames = 0; *ServicesDataMethod::IsStartUp && frames < 60; frames++) {
			game.Pass(1 / 60.0);
			FinishWork();
		}
		ASSERT_FALSE(*ServicesDataMethod::IsStartUp);
	}
	static bool Download() {
		// The first request yields an address and the record's path, which together locate the
		// file. The second fetches and restores it, and its outcome is the result.
		Json answer = *Online::Await([](Callback done) {
			GameHttpService::Instance->Run(
			    GameHttpService::DownFile(RequstToken(), Login().openID, Login().access_token, Login().FileID, done));
		});
		return Online::Await([&](Callback done) {
			       GameHttpService::Instance->Run(HttpTest::HttpDownload(
			           answer["url"].AsText() + answer["record"]["path"].AsText(),
			           GameFilePath::GetZipFloderPath() + "/PlayerFile.rec", HttpTest::Saves, done));
		       })
		    ->Bool();
	}
	/// The gold of the first slot and the device file's copy of it, and whether the second slot has files.
	static std::string OnDisk() {
		// Read anew, so that the folder number and the values come from disk and not from memory.
		FileSaveData::loadFileSaveResult();
		int folder = FileSaveData::Me->FolderOf(0);
		return Format("{0} {1} {2} {3}",
		              FileSaveData::CheckFileIsField(Format("{0}/HeroFile.txt", folder), "hero")["Gold"].Int(),
		              FileSaveData::CheckFileIsField("FileSave.txt", "GSystem")["GetDiamondDay"].Int(),
		              FileSaveData::IsComplete(folder), Files::Exists(GameFilePath::GetfilePath("11/HeroFile.txt")));
	}
};

TEST_F(NetBackups, OneMadeAmidSavesHoldsOneWholeSave) {
	Save(111);
	ServicesDataMethod::ZipFileToUp();
	// The gold changes in each frame and is saved whenever it divides by 3, first at 114, so that
	// saves fall into the running backup.
	for (int gold = 112; *ServicesDataMethod::IsStartUp && gold < 1000; gold++) {
		game.Pass(1 / 60.0);
		PlayerData::GetHero()->Gold = FileSaveData::Me->GSystem.GetDiamondDay = gold;
		if (gold % 3 == 0) MainApp::Me->SaveFile(false);
		FinishWork();
	}
	std::string uploaded = FileSaveData::Me->GSystem.userInformation.LastRaceTime;
	EXPECT_NE(uploaded, "");
	EXPECT_EQ(Online::LogIn(game)["lastRecTime"].AsText(), uploaded);

	MainApp::Me->GameReopen();
	// A second game made after the backup, which the restoring must remove.
	Save(5000, 1);
	ASSERT_TRUE(Download());
	int gold = FileSaveData::Me->GSystem.GetDiamondDay;
	// Which save the backup caught depends on timing, so a range is allowed; the next check
	// demands the same number in both files.
	EXPECT_TRUE(gold >= 111 && gold < 1000) << gold;
	EXPECT_EQ(OnDisk(), Format("{0} {0} True False", gold));
	EXPECT_FALSE(FileSaveData::Me->IsUsed(1));
	EXPECT_EQ(Diamonds(), 100);
	EXPECT_EQ(Login().LoginID, "ann");
}

TEST_F(NetBackups, OneOfSeveralGamesBringsBackEachOfThem) {
	Save(11);
	SlotSave::End();
	Save(22, 1);
	BackUp();
	MainApp::Me->GameReopen();
	Save(33);
	SlotSave::End();
	FileSaveData::DeleteSlot(1);
	ASSERT_TRUE(Download());
	for (auto [slot, gold] : {std::pair(0, 11), {1, 22}}) {
		ASSERT_TRUE(FileSaveData::Me->IsUsed(slot)) << slot;
		// Cleared first, so that the gold compared below was really loaded from the restored
		// folder.
		PlayerData::Clear();
		ASSERT_TRUE(PlayerData::Load(FileSaveData::Me->FolderOf(slot))) << slot;
		EXPECT_EQ(PlayerData::GetHero()->Gold, gold);
	}
}

TEST_F(NetBackups, OnANewDeviceTheySpeakTheLanguageThatWasChosenThere) {
	constexpr int Chinese = 0, English = 2;
	FileSaveData::Me->GSystem.language = Chinese;
	FileSaveData::Me->GSystem.IsSetLanguage = true;
	Save(11);
	BackUp();
	FileSaveData::DeleteSlot(0);
	// Chosen after the backup was made in Chinese; the restored device data must not bring Chinese
	// back.
	SetLanguage::Change(English);
	ASSERT_TRUE(Download());
	EXPECT_TRUE(FileSaveData::Me->IsUsed(0));
	EXPECT_EQ(FileSaveData::Me->GSystem.language, English);
}

TEST_F(NetBackups, ADamagedOrForeignOneLeavesTheGames) {
	Save(1);
	BackUp();
	MainApp::Me->GameReopen();
	Save(2);
	SlotSave::End();
	for (const char *how : {"garbage", "empty", "code 500"}) {
		Online::Do(Format("spoil /files/ {0}", how));
		EXPECT_FALSE(Download()) << how;
	}
	std::string file = GameFilePath::GetZipFloderPath() + "/PlayerFile.rec";
	// An empty device file, a list of the wrong type, and the save of another user.
	for (const char *deviceFile : {"", R"({"FileList": 7})", R"({"userID": "999"})"}) {
		// Closed in each round, so that the check below sees a panel opened by this file and not
		// by the one before.
		LoadPanel::ClosePanel("DataExceptionPanel");
		Files::Write(file, Ciphers::ToBase64(Archive({{"files/FileSave.txt", deviceFile}})));
		EXPECT_FALSE(HttpTest::analysisRec()) << deviceFile;
		EXPECT_TRUE(IsOpen("DataExceptionPanel"));
	}
	EXPECT_EQ(OnDisk(), "2 2 True False");
}

TEST_F(NetBackups, ACutWhileRestoringLeavesTheOldOrTheNew) {
	Save(1);
	SlotSave::End();
	ASSERT_TRUE(FileCompression::PackSaves() && HttpTest::ZipToRec());
	// The freshly packed save is renamed to the name of a downloaded one, so nothing has to be
	// uploaded or fetched.
	Files::Rename(GameFilePath::GetZipFloderPath() + "/RecPlayerFile.rec",
	              GameFilePath::GetZipFloderPath() + "/PlayerFile.rec");
	// The later state has two games while the backup has one, so the last value of OnDisk also
	// tells old from new.
	Save(2, 1);
	Save(2);
	SlotSave::End();
	std::set<std::string> seen;
	AfterEveryCut([] { EXPECT_TRUE(HttpTest::analysisRec()); },
	              [&] {
		              EXPECT_TRUE(Restoring::Finish());
		              seen.insert(OnDisk());
	              });
	EXPECT_EQ(seen, (std::set<std::string>{"2 2 True True", "1 1 True False"}));
}

} // namespace
