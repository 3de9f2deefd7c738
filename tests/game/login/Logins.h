#pragma once

#include "engine/files/Disk.h"
#include "engine/files/Files.h"
#include "engine/ui/Canvas.h"
#include "game/app/Log.h"
#include "game/host/stores/DeskLogin.h"
#include "game/login/LoginWays.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "tests/game/net/Online.h"

#include <gtest/gtest.h>

#include <atomic>
#include <unistd.h>

/// While it lives, data folders are made in memory. A killed game's files are the same there, and hundreds of saves do
/// not wait for the disk.
class FoldersInMemory {
public:
	FoldersInMemory() : isSet(!std::getenv("TMPDIR") && access(Place, W_OK) == 0 && setenv("TMPDIR", Place, 1) == 0) {}
	~FoldersInMemory() {
		if (isSet) unsetenv("TMPDIR");
	}

private:
	static constexpr const char *Place = "/dev/shm";
	bool isSet;
};

/// Takes so many more changes, and none after them: with a kill, the program has ended in the middle of its writing.
class DyingDisk : Disk {
public:
	explicit DyingDisk(int changes) : left(changes) { Use(this); }
	~DyingDisk() override { Use(nullptr); }
	bool HasDied() const { return left < 0; }

private:
	int Write(const std::string &file, std::string_view bytes, std::optional<uint64_t> at) override {
		return Lives() ? Disk::Write(file, bytes, at) : EIO;
	}
	int Rename(const std::string &from, const std::string &to) override {
		return Lives() ? Disk::Rename(from, to) : EIO;
	}
	int Remove(const std::string &path) override { return Lives() ? Disk::Remove(path) : EIO; }
	bool Lives() { return --left >= 0; }

	std::atomic<int> left;
};

/// A game for one store channel, which is started, killed and logged in as a player's is; only the statement is
/// skipped.
class Device : FoldersInMemory {
public:
	Game game;

	explicit Device(const std::string &channel = "110")
	    : game(*MainApp::PlatformID(channel)), id(*MainApp::PlatformID(channel)) {
		game.GoOnline();
	}
	void Kill() { game.Restart(id); }
	/// As far as it goes without a tap.
	static void Start() {
		LoadPanel::ClosePanel("StatementPanel");
		GameSystem &system = FileSaveData::Me->GSystem;
		system.IsLookAgree = system.IsLookAdAgree = system.IsLookPrivacy = true;
		system.IsChoosePrivacy = system.IsChooseUserProtocol = true;
		LoginWays::Begin();
		Settle();
	}
	/// To the title, by the way that needs no typing.
	void LogIn() {
		Start();
		if (IsOpen("OtherLoginWayPanel"))
			Do("tap OtherLoginWayPanel/LoginWay/WX");
		else if (IsOpen("ServicesEntrancePanel"))
			Do("tap ServicesEntrancePanel/WX");
		if (IsOpen("OtherLoginWayPanel")) Settle();
		if (IsOpen("SelectAreaPanel")) Do("tap SelectAreaPanel/Button");
		if (!IsOpen("StartUIPanel")) Settle();
		ASSERT_TRUE(IsOpen("StartUIPanel"));
		ASSERT_NE(FileSaveData::UserID(), "");
	}
	/// After a new start, on the desktop's own channel.
	void LogInAs(const std::string &player) {
		Kill();
		DeskLogin::SetIdentity(player);
		LogIn();
	}
	/// Saves a prepared game, and starts again.
	void Prepare(const std::string &name = "ashore") {
		EXPECT_FALSE(PreparedGame::Save(SourceFolder() + "/tests/plays/games/" + name + ".json"));
		Kill();
	}
	/// From the title into the only game.
	void Continue() {
		for (const char *panel : {"StartGameRewardPanel", "ShowHintInfoPanel", "SmallHintPanel"})
			LoadPanel::ClosePanel(panel);
		Do("tap StartUIPanel/StartUI/Start");
		Do("until MainPanel");
		Settle();
	}

	void Do(const std::string &command) {
		Game::Pass(1 / 60.0);
		auto problem = hand.Do(command);
		EXPECT_FALSE(problem) << command << ": " << *problem;
	}
	void DoAll(std::initializer_list<const char *> commands) {
		for (const char *command : commands) Do(command);
	}
	static void Settle() { PlayHand().Do("wait 0.6"); }
	static bool IsOpen(const char *panel) { return LoadPanel::PanelIsActive(panel); }
	static std::string Logged() { return Files::Read(Log::GetLogPath()).value_or(""); }

private:
	std::string id;
	PlayHand hand;
};

inline UserInformation &User() { return System().userInformation; }
