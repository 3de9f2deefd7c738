/*
 * Runs the whole game on a data folder of its own and checks what MainApp is in charge of: the way
 * to the title, the store's name, loading and mending saves, saving on pause and quit, the back
 * key and uncaught exceptions. Restart starts again on the same folder, so it meets whatever the
 * test wrote or damaged before. PlayAndSave supplies the save that such a start has to find, or
 * has to drop.
 */
#include "game/app/MainApp.h"
#include "engine/App.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/files/Disk.h"
#include "engine/files/Files.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"
#include "game/app/Log.h"
#include "game/host/Host.h"
#include "game/login/channels/Channels.h"
#include "game/net/SensitiveWords.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/DiskRecorder.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

#include <thread>

using testing::HasSubstr;

namespace {

std::string LogText() { return Files::Read(Log::GetLogPath()).value_or(""); }

/// A game in the first slot, saved once.
void PlayAndSave() {
	FileSaveData::Me->FileList[0] = "new";
	MainApp::Me->IsStart();
	PlayerData::GetHero()->ID = 2;
	PlayerData::GetHero()->Gold = 77;
	MainApp::Me->SaveFile(false);
	// Callers look at the files or restart right afterwards, so the saving has to be brought to
	// its end here.
	SlotSave::End();
}

TEST(MainApp, StartsWithTheStatementAndLeadsToTheTitle) {
	Game game;
	ASSERT_TRUE(LoadPanel::PanelIsActive("StatementPanel"));
	auto text = Canvas::Node()->Find<Text>("StatementPanel/Text");
	// The times add up to 3.9, 4.1, 7.8 and 8.1 seconds: the text changes at about four seconds
	// and the title comes at about eight.
	game.Pass(3.9);
	EXPECT_TRUE(text->text.starts_with("抵制不良游戏  拒绝盗版游戏\n")) << text->text;
	game.Pass(0.2);
	EXPECT_EQ(Split(text->text, "\n").size(), 6u) << text->text;
	game.Pass(3.7);
	EXPECT_FALSE(LoadPanel::PanelIsActive("StartUIPanel"));
	game.Pass(0.3);
	EXPECT_TRUE(LoadPanel::PanelIsActive("StartUIPanel"));
	EXPECT_FALSE(LoadPanel::PanelIsActive("StatementPanel"));
	EXPECT_EQ(LogText(), "") << "a start without faults has nothing to tell";
}

TEST(MainApp, EachStoreHasItsNameAndComponent) {
	struct {
		const char *id, *name;
		const ComponentType *type;
	} cases[] = {
	    {"100", "IOS", nullptr},
	    {"102", "VIVO", &TypeOf<Android_Vivo>()},
	    {"104", "MI", &TypeOf<Android_MI>()},
	    {"107", "TARVIK", nullptr},
	    {"108", "3839", nullptr},
	    {"109", "HONOR", &TypeOf<Android_Honor>()},
	    {"110", "110", nullptr},
	    {"360", "360", &TypeOf<Android_360>()},
	};
	for (auto &[id, name, type] : cases) {
		Game game(id);
		// An id without a name of its own, such as 110, serves as the name itself.
		EXPECT_EQ(MainApp::Me->NowPlatform, name);
		EXPECT_EQ(MainApp::Me->GetPlatformType(), ToInt(id));
		EXPECT_EQ(FileSaveData::Me->Platform, name);
		EXPECT_EQ(FindChannel(name), type) << name;
		// The store's component sits on the same node as three others, so a store without one
		// leaves three.
		EXPECT_EQ(MainApp::Me->node->Components().size(), type ? 4u : 3u) << name;
	}
}

TEST(MainApp, SavesStayWithTheStoreTheyWereMadeFor) {
	struct {
		const char *before, *after, *stored;
		bool kept;
	} cases[] = {{"108", "106", "3839", true}, {"102", "103", "OPPO", false}, {"110", "110", "110", true}};
	// A save made under 108 lives on under 106, and the stored name stays 3839. One made under 102
	// is dropped under 103, folder and all, and the new name is stored.
	for (auto &[before, after, stored, kept] : cases) {
		Game game(before);
		PlayAndSave();
		game.Restart(after);
		EXPECT_EQ(FileSaveData::Me->Platform, stored);
		EXPECT_EQ(FileSaveData::Me->IsUsed(0), kept) << before << " then " << after;
		// The first save of slot 0 goes to folder 10.
		EXPECT_EQ(Files::Exists(game.data / "10/HeroFile.txt"), kept);
	}
}

TEST(MainApp, StartsOnWhateverLiesInTheDataFolder) {
	Game game;
	PlayAndSave();
	// Taken after the save, as this is the label that the starts below have to bring back.
	std::string label = FileSaveData::Me->FileList[0];
	const std::pair<std::string, std::string> cases[] = {
	    {"SaveResult.txt", "torn"}, {"tab/word_stock.dat", "not from us"},   {"FileSave.txt", ""},
	    {"FileSave.txt", "torn"},   {"FileSave.txt", "\n{\"FileList\": 7}"},
	};
	// The cases share one folder, so each start must also leave things in a state from which the
	// next damage can be mended.
	for (auto &[file, content] : cases) {
		SCOPED_TRACE(file + ": " + content);
		Files::MakeFolder(Files::FolderOf(game.data / file));
		Files::Write(game.data / file, content);
		game.Restart();
		EXPECT_TRUE(LoadPanel::PanelIsActive("StatementPanel"));
		EXPECT_FALSE(LoadPanel::PanelIsActive("DataExceptionPanel"));
		EXPECT_EQ(FileSaveData::Me->FileList[0], label);
		EXPECT_TRUE(PlayerData::Load(FileSaveData::Me->FolderOf(0)));
		EXPECT_EQ(PlayerData::GetHero()->Gold, 77);
	}
	EXPECT_FALSE(Files::Exists(game.data / "tab/word_stock.dat")) << "nobody vouches for it";
	// The empty FileSave.txt is not put aside, so "torn" gets number 1 and the text with the wrong
	// FileList gets number 2.
	EXPECT_EQ(Files::Read(game.data / "FileSave-damaged-1.txt"), "torn") << "kept for a rescue";
	EXPECT_EQ(Files::Read(game.data / "FileSave-damaged-2.txt"), cases[4].second);
}

TEST(MainApp, ADamagedDeviceFileLosesNothingWhileItsTwinIsSound) {
	Game game;
	// The frame list belongs to the device and not to a slot, so it shows whether the device file
	// was restored. Five days of 86400 seconds give the slot the day that its label shows at the
	// end.
	FileSaveData::Me->GProperty.HeadframeList = {7};
	PlayerData::GetWorldInfo(0)->TheWorldTimeLong = 5 * 86400;
	PlayAndSave();
	auto expectAfter = [&](const std::function<void()> &damage, std::vector<int> frames) {
		damage();
		game.Restart();
		EXPECT_EQ(FileSaveData::Me->GProperty.HeadframeList, frames);
		EXPECT_TRUE(FileSaveData::Me->IsUsed(0));
	};
	std::string file = game.data / "FileSave.txt", twin = file + ".twin";
	expectAfter([&] { Files::Write(file, "torn"); }, {7});
	expectAfter([&] { Files::Remove(file); }, {7});
	expectAfter([&] { Files::Write(twin, "torn"); }, {7});
	expectAfter([&] { Files::Write(file, ""); }, {7}); // the start before has mended the twin
	// With both copies gone the frames fall back to their defaults, yet the slot is found again
	// from its own folder.
	expectAfter([&] { Files::Write(file, "torn"), Files::Write(twin, "torn"); }, GameProperty().HeadframeList);
	EXPECT_TRUE(FileSaveData::Me->FileList[0].starts_with("Keldmoor-5,")) << "its day, found in the slot itself";
}

TEST(MainApp, StandsStillWhenDamageCannotBePutAside) {
	struct : Disk {
		// Only renaming fails, which is what putting a damaged file aside needs.
		int Rename(const std::string &, const std::string &) override { return EACCES; }
	} disk;
	Game game;
	Files::Write(game.data / "FileSave.txt", "torn");
	Disk &real = Disk::Current();
	// Put in after the first start, so only the restart meets the failing disk.
	Disk::Use(&disk);
	game.Restart();
	EXPECT_TRUE(LoadPanel::PanelIsActive("DataExceptionPanel"));
	EXPECT_THAT(LogText(), HasSubstr("Error  :  游戏启动异常："));
	// Longer than the eight seconds or so after which the title would have come.
	game.Pass(10);
	EXPECT_FALSE(LoadPanel::PanelIsActive("StartUIPanel"));
	PlayHand().Do("tap DataExceptionPanel/Button");
	EXPECT_TRUE(App::Ending());
	// Quitting could write again from here on, so the last check shows that the damaged file is
	// left alone even then.
	Disk::Use(&real);
	App::TellQuitting();
	EXPECT_EQ(Files::Read(game.data / "FileSave.txt"), "torn");
}

TEST(MainApp, SavesWhenThePlayerLooksAwayOrLeaves) {
	Game game;
	App::Paused()(true);
	EXPECT_FALSE(Files::Exists(game.data / "SaveResult.txt")) << "nothing is played yet";
	PlayAndSave();
	// Saves take turns between folders 10 and 0, so the folder tells whether one was made: the
	// first goes to 10, the pause below to 0, and two more end at 0 again.
	EXPECT_EQ(FileSaveData::Me->FolderOf(0), 10);
	// An ordinary save leaves the time of leaving empty; only the pause fills it in.
	EXPECT_EQ(PlayerData::GetHero()->lastOfflineTime, "");
	App::Paused()(true);
	EXPECT_EQ(FileSaveData::Me->FolderOf(0), 0);
	EXPECT_EQ(PlayerData::GetHero()->lastOfflineTime, "1772442000") << "2026-03-02 09:00 in UTC+8";
	App::Paused()(false);
	App::Quit();
	App::TellQuitting();
	EXPECT_EQ(FileSaveData::Me->FolderOf(0), 0) << "two more saves";
	MainApp::DataException(1000001);
	App::Paused()(true);
	// One more save would have moved the slot to folder 10.
	EXPECT_EQ(FileSaveData::Me->FolderOf(0), 0) << "damaged data never replaces a save";
}

TEST(MainApp, WhoLeavesWhileTheDiskIsFullCanMakeRoom) {
	Game game;
	PlayAndSave();
	DiskRecorder disk(game.data.path);
	disk.SetRoom(100);
	PlayerData::GetHero()->Gold = 78;
	// Plays the part of the player: the report that asks to try once more lifts the limit, so a
	// later attempt can store the 78.
	ListenToReports([&](Severity severity, std::string_view text) {
		if (severity == Severity::Info && text.find("再试一次") != text.npos) disk.SetRoom(UINT64_MAX);
	});
	App::TellQuitting();
	Log::Start();
	game.Restart();
	EXPECT_TRUE(PlayerData::Load(FileSaveData::Me->FolderOf(0)));
	EXPECT_EQ(PlayerData::GetHero()->Gold, 78);
}

TEST(MainApp, TheBackKeyAsksBeforeLeaving) {
	struct Recorder : Host {
		std::string called;
		void Call(std::string_view method, const std::vector<Argument> &) override { called = method; }
	};
	struct {
		const char *id, *hostMethod;
	} cases[] = {{"110", ""}, {"101", ""}, {"102", "QuitGame"}, {"103", "ExitGame"}, {"360", "doSdkQuit"}};
	for (auto &[id, hostMethod] : cases) {
		Game game(id);
		auto host = std::make_shared<Recorder>();
		Host::Me = host;
		Input::PressKey(KeyCode::Back, true);
		game.Pass(0.1);
		EXPECT_EQ(host->called, hostMethod);
		// Either the store's own dialog is called or the game shows its panel, never both and
		// never neither.
		EXPECT_EQ(LoadPanel::PanelIsActive("QuitPanel"), host->called.empty()) << id;
	}
}

TEST(MainApp, KnowsTheWordsToMask) {
	Game game;
	// The empty last entry alone would not prove that words were loaded.
	ASSERT_GT(MainApp::Me->SentiWords.size(), 2u);
	EXPECT_EQ(MainApp::Me->SentiWords.back(), "") << "behind the last line feed";
	EXPECT_EQ(*SensitiveWords::SentiWords, MainApp::Me->SentiWords);
}

TEST(MainApp, WhatNobodyCatchesIsLoggedAtLeast) {
	Game game;
	// The death test runs the thread in a child process. The log is read by the parent afterwards,
	// so the entry must have reached the file before the child died.
	EXPECT_DEATH(std::thread([] { throw std::runtime_error("lost"); }).join(), "MyHandler caught : lost");
	EXPECT_THAT(LogText(), HasSubstr("Error  :  Sender : Keldmoor  MyHandler caught : lost"));
}

} // namespace
