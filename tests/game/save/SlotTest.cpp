#include "engine/base/Global.h"
#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/scene/Clock.h"
#include "game/modes/museum/Museum.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/save/files/GameFilePath.h"
#include "game/save/files/SlotFile.h"
#include "game/units/HeroInfo.h"
#include "game/units/RaceInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tests/DiskRecorder.h"
#include "tests/SourceFolder.h"
#include "tests/TempFolder.h"
#include "tests/game/save/ExpectBack.h"

#include <gtest/gtest.h>

#include <csignal>
#include <spawn.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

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
		Clock::Advance(1);
		PlayerData::GetHero()->ID = 1;
		PlayerData::GetHero()->Gold = gold;
		FileSaveData::Me->ReadSaveID = slot;
		SlotSave::Begin(slot);
		SlotSave::End();
		return FileSaveData::Me->isSaveEnd;
	}
	/// Each save has its number in the device file and in all of the slot's.
	static bool SaveNumber(int number) {
		FileSaveData::Me->GProperty.InvestMoney = number;
		PlayerData::Me->StayTime = number;
		PlayerData::Me->RaceDic["1"] = std::make_shared<RaceInfo>(RaceInfo{.ID = number});
		PlayerData::Me->MapWidgetDic["1"]["1"] = std::make_shared<MapWidgetNature>();
		PlayerData::Me->MapWidgetDic["1"]["1"]->ID = number;
		GameInfoData::Me->receiveLocalMailList = {number};
		PetRecords::Me->PetRecordsDatas["1"].AwakeLv = number;
		return Save(2, number);
	}

	/// What was found in the slot, 0 for nothing; all its files must be of one save.
	static int Number() {
		int number = FileSaveData::Me->IsUsed(2) ? Gold(2) : 0;
		if (number == 0) return 0;
		EXPECT_TRUE(FileToken::VerifyToken());
		EXPECT_EQ(PlayerData::Me->StayTime, number);
		EXPECT_EQ(PlayerData::Me->RaceDic["1"]->ID, number);
		EXPECT_EQ(PlayerData::Me->MapWidgetDic["1"]["1"]->ID, number);
		EXPECT_EQ(GameInfoData::Me->receiveLocalMailList, std::vector{number});
		EXPECT_EQ(PetRecords::Me->PetRecordsDatas["1"].AwakeLv, number);
		return number;
	}

	/// A new run of the program on the same data.
	static void Restart() {
		ResetGlobals();
		SlotSave::Resume();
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
		int gold;            ///< -1: a message says why not, -2: both folders are damaged or gone
	} const cases[] = {
	    {"", 20},
	    {"2/HeroFile.txt", 10},
	    {"2/PetRecords.txt", 10},
	    {"-2/HeroFile.txt", 10},
	    {"-2/GameInfo.txt", 10},
	    {"-2/MapWidget.txt", 10},
	    {"-2/MapWidget.txt 12/HeroFile.txt", 20},
	    {"2/GameFile.txt 12/GameFile.txt", -2},
	    {"-2", 10},
	    {"-2/HeroFile.txt -12", -2},
	    {"-2 -12", -2},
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
		if (gold >= 0) EXPECT_TRUE(FileToken::VerifyToken());
		// The next save must not touch the folder that was loaded.
		if (gold > 0) EXPECT_EQ(FileSaveData::Me->FolderOf(2), gold == 20 ? 2 : 12);
	}
}

TEST_F(Slots, AFileThatWasCutIsMetByTheOtherFolder) {
	Save(2, 10);
	Save(2, 20);
	for (const SlotFile &file : SlotFile::All()) {
		std::string path = Path(file.In(2)), whole = Files::Read(path).value();
		for (size_t length = 0; length < whole.size(); length += 1 + length / 4) {
			Files::Write(path, whole.substr(0, length));
			EXPECT_EQ(Gold(2), 10) << file.name << " of " << length << " bytes";
			FileSaveData::Me->SetFolderOf(2, 2);
		}
		Files::Write(path, whole);
	}
	EXPECT_EQ(Gold(2), 20);
}

TEST_F(Slots, AKillWhileItSavedIsNoError) {
	Save(2, 10);
	Save(2, 20);
	for (const SlotFile &file : SlotFile::All()) Damage(file.In(12));
	testing::internal::CaptureStderr();
	EXPECT_EQ(Gold(2), 20);
	EXPECT_EQ(testing::internal::GetCapturedStderr().find("Error"), std::string::npos);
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

// What stands in the folder "old" is never changed. A feature that saves something new adds its keys there.
TEST_F(Slots, OldFilesComeBackAsTheyWere) {
	std::filesystem::copy(SourceFolder() + "/tests/game/save/old", data.path, std::filesystem::copy_options::recursive);
	Restart();
	ASSERT_TRUE(PlayerData::Load(FileSaveData::Me->FolderOf(2)));
	EXPECT_TRUE(FileToken::VerifyToken());
	auto expectBack = [](const std::string &file, const std::string &now) {
		Json old = PlayerData::ReadData(SourceFolder() + "/tests/game/save/old/" + file);
		// What has moved elsewhere since is read, and no longer written.
		for (auto [record, key] : {std::pair("Museum", "receivedTeamRewardList")})
			if (Json changed = old[record]; changed.Erase(key)) old.Set(record, changed);
		ExpectBack(old, Json::Parse(now).value(), file);
	};
	for (const SlotFile &file : SlotFile::All()) expectBack(file.In(2), file.Text(2, nullptr));
	Json device = PlayerData::ReadData(SourceFolder() + "/tests/game/save/old/FileSave.txt"),
	     system = device["GSystem"];
	system.Erase("UnsettledTokens"); // since then they tell whose they are
	ExpectBack(device.Set("GSystem", system), Json::Parse(FileSaveData::Text()).value(), "FileSave.txt");
	ASSERT_EQ(FileSaveData::Me->GSystem.UnsettledRequests.size(), 1u);
	EXPECT_EQ(FileSaveData::Me->GSystem.UnsettledRequests[0].Token, "1234567");
	expectBack("SaveResult.txt", FileSaveData::ResultText());
}

TEST_F(Slots, OneGameLeavesNothingToTheNext) {
	auto &museum = Museum::Museum::Instance;
	museum->makeDecorationList = {{710008, 407, 3}};
	museum->shopBuyTimes["1"] = 2;
	Save(0, 10);
	PlayerData::Clear();
	museum->unbind = true;
	PetRecords::Me->PetRecordsDatas["1_1"].ID = "1_1";
	GameInfoData::Me->accumulatedRechargeExchangeData_5 = Json::Object();
	GameInfoData::Me->MapManager.CurrentMapType = RemakeMap::MapType::主线重做;
	PlayerData::Me->isPaying = true;
	Save(1, 20);
	EXPECT_EQ(Gold(0), 10);
	EXPECT_EQ(museum->makeDecorationList.size(), 1u);
	EXPECT_FALSE(museum->unbind);
	EXPECT_TRUE(PetRecords::Me->PetRecordsDatas.empty());
	EXPECT_TRUE(GameInfoData::Me->accumulatedRechargeExchangeData_5.IsNull());
	EXPECT_TRUE(PlayerData::Me->isPaying);
	EXPECT_EQ(Gold(1), 20) << "the remade world's hero";
	EXPECT_TRUE(museum->makeDecorationList.empty() && museum->shopBuyTimes.empty());
	EXPECT_TRUE(PetRecords::Me->PetRecordsDatas.Contains("1_1"));
}

/// Saves slot 2 again and again, and looks what a run of the program finds that begins after a power cut.
class PulledPlug : public Slots {
protected:
	/// Expects that the slot is one of two saves, whole, and the device file from the same or the next.
	void ExpectSave(int earliest, int latest, size_t changes, DiskRecorder::Unflushed unflushed) {
		SCOPED_TRACE(changes == 0 ? "before all" : "after " + recorder.Describe(changes - 1));
		recorder.Rebuild(changes, unflushed, after.path);
		Paths::SetData(after.path);
		Restart();
		int number = Number(), device = FileSaveData::Me->GProperty.InvestMoney;
		EXPECT_TRUE(number >= earliest && number <= latest) << number << " instead of " << earliest;
		EXPECT_TRUE(device >= number && device <= latest) << "device file of save " << device;
		Paths::SetData(data.path);
	}

	TempFolder after;
	DiskRecorder recorder{data.path};
};

TEST_F(PulledPlug, LosesNoSave) {
	std::vector<size_t> done;
	for (int number = 1; number <= 4; number++) {
		EXPECT_TRUE(SaveNumber(number));
		done.push_back(recorder.Count());
	}
	for (size_t changes = 0; changes <= recorder.Count(); changes++) {
		int complete = int(std::upper_bound(done.begin(), done.end(), changes) - done.begin());
		for (auto unflushed : DiskRecorder::EveryCase) ExpectSave(complete, complete + 1, changes, unflushed);
	}
}

TEST_F(PulledPlug, LosesNoSaveAfterACallThatFailedOrOnAFullDisk) {
	auto run = [&](int trouble, std::function<void()> cause) {
		SCOPED_TRACE(trouble);
		ResetGlobals();
		Files::Remove(data.path);
		Files::MakeFolder(data.path);
		EXPECT_TRUE(SaveNumber(1) && SaveNumber(2));
		cause();
		bool isSaved = SaveNumber(3);
		recorder.FailAfter(SIZE_MAX, 0);
		recorder.SetRoom(UINT64_MAX);
		size_t before = recorder.Count();
		ExpectSave(isSaved ? 3 : 2, 3, before, DiskRecorder::Unflushed::Nothing);
		// The game goes on, and the next save must not destroy what is there.
		Restart();
		int last = Gold(2);
		EXPECT_TRUE(SaveNumber(4));
		// One plug in three is enough for each trouble: together they are pulled everywhere.
		for (size_t changes = before + size_t(trouble) % 3; changes <= recorder.Count(); changes += 3)
			ExpectSave(std::min(last, isSaved ? 3 : 2), 4, changes, DiskRecorder::EveryCase[changes % 4]);
		return !isSaved;
	};
	int call = 0;
	while (run(call, [&] { recorder.FailAfter(call, EIO); })) call++;
	EXPECT_GT(call, 15);
	for (int room = 0; run(room, [&] { recorder.SetRoom(room); });) room = room * 2 + 500;
}

/// What the killed program does: goes on from the last save, and saves as often as it can.
TEST_F(Slots, DISABLED_SaveUntilKilled) {
	prctl(PR_SET_PDEATHSIG, SIGKILL); // also when the test that started it dies
	Paths::SetData(std::getenv("SAVES_TO_KILL"));
	Restart();
	for (int number = Number() + 1;; number++) SaveNumber(number);
}

TEST_F(Slots, SurviveTwentyKills) {
	TempFolder left; // what the killed ones cannot remove
	std::string saves = "SAVES_TO_KILL=" + data.path, folders = "TMPDIR=" + left.path;
	int last = 0;
	for (int kill = 0; kill < 20; kill++) {
		const char *arguments[] = {"/proc/self/exe", "--gtest_filter=Slots.DISABLED_SaveUntilKilled",
		                           "--gtest_also_run_disabled_tests", "--gtest_brief=1", nullptr};
		// Nothing else of this one's environment: told to run one shard of the tests, the child would find none.
		char *environment[] = {saves.data(), folders.data(), nullptr};
		pid_t child = 0;
		ASSERT_EQ(posix_spawn(&child, arguments[0], nullptr, nullptr, const_cast<char **>(arguments), environment), 0);
		// Once it has saved, the kill comes at any moment.
		std::string result = Files::Read(Path("SaveResult.txt")).value_or("");
		for (int wait = 0; wait < 30'000 && Files::Read(Path("SaveResult.txt")).value_or("") == result; wait++)
			usleep(1000);
		usleep(useconds_t(Random::Range(0, 50'000)));
		::kill(child, SIGKILL);
		waitpid(child, nullptr, 0);
		Restart();
		int number = Number();
		ASSERT_GT(number, last);
		last = number;
	}
}
