/*
 * Plays whole logins on a pretended device against a service whose answers can be spoilt, and
 * checks that saved games, accounts and backups survive kills, dying disks, damaged files, changes
 * of player and play on other devices. SaveGame marks a game by its gold, LoadGame reads a slot
 * back, and KeptGames tells which games were put aside. Tests steer the other side through
 * Online::Do and Service::Change, and restart with Kill followed by Start or LogIn. Player, save
 * and login state are global, so identities, faults and clock changes must be set before the step
 * that should meet them. The last tests hand login answers and area lists straight to their
 * parsers.
 */
#include "engine/base/Random.h"
#include "engine/crypto/Ciphers.h"
#include "engine/net/Network.h"
#include "game/app/Words.h"
#include "game/fight/death/DeadPanel.h"
#include "game/host/DeskHost.h"
#include "game/host/stores/DeskLogin.h"
#include "game/login/accounts/AreaData.h"
#include "game/login/accounts/ResetNamePanel.h"
#include "game/login/areas/LoginData.h"
#include "game/login/areas/SelectAreaBase.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/net/updates/HotUpdateVerify.h"
#include "game/net/updates/UploadNote.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/save/files/GameFilePath.h"
#include "game/save/files/KeptSaves.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/entry/EntryNotices.h"
#include "game/world/entry/EntryUpdates.h"
#include "service/core/State.h"
#include "tests/game/login/Logins.h"

#include <filesystem>
#include <random>
#include <set>

namespace {

/// Games are told apart by their gold.
void SaveGame(int slot, int gold) {
	// The hero of the game before would otherwise still be in memory. The gold must be set before
	// Begin, as that is what the slot is recognised by later.
	PlayerData::Clear();
	Hero::CreateHero(0, 1, "Ann");
	PlayerData::GetHero()->Gold = gold;
	SlotSave::Begin(slot);
	SlotSave::End();
}

/// -1 when it does not load.
int LoadGame(int slot) {
	// Replaces the game in memory, so a test that wants to go on with its own hero must save
	// before it calls this.
	PlayerData::Clear();
	// Asks whether the slot is used before it loads. An unused slot and one that fails to load
	// both give -1, so gold of -1 must not be used as a mark.
	bool isLoaded = FileSaveData::Me->IsUsed(slot) && PlayerData::Load(FileSaveData::Me->FolderOf(slot));
	return isLoaded ? int(PlayerData::GetHero()->Gold) : -1;
}

// Looks through all folders below kept. With the error code, a folder that does not exist gives an
// empty set and no exception. Being a set, it does not tell whether one game was kept twice;
// KeptSaves::All() is counted for that.
std::set<int> KeptGames() {
	std::set<int> games;
	std::error_code none;
	for (const auto &file : std::filesystem::recursive_directory_iterator(GameFilePath::GetfilePath("kept"), none))
		if (file.path().filename() == "HeroFile.txt")
			games.insert(PlayerData::ReadData(file.path())["hero"]["Gold"].Int());
	return games;
}

// Callers change the service's store or kill the device right after this, so it settles before it
// returns.
void BackUp() {
	ServicesDataMethod::ZipFileToUp();
	Device::Settle();
}

// The network is taken away between Kill and Start, so that the start never sees it. Callers come
// back online with Kill and LogIn.
void StartOffline(Device &device) {
	device.Kill();
	Network::Pretend(false);
	device.Start();
}

// Gold 77 is saved before there is any account, 78 with the account, and 79 offline again. Each
// must load after the next change between offline and online, and since one player owns them all,
// nothing may be put aside.
TEST(Login, AGameBegunOfflineJoinsTheFirstAccountAndStillLoadsOffline) {
	Device device;
	StartOffline(device);
	EXPECT_TRUE(device.IsOpen("StartUIPanel"));
	SaveGame(1, 77);
	device.Kill();
	device.LogIn();
	EXPECT_EQ(LoadGame(1), 77);
	SaveGame(1, 78);
	StartOffline(device);
	EXPECT_EQ(LoadGame(1), 78);
	SaveGame(1, 79);
	device.Kill();
	device.LogIn();
	EXPECT_EQ(LoadGame(1), 79);
	EXPECT_TRUE(KeptGames().empty());
}

// The seeds are fixed, so a run that fails fails again in the same way.
class RandomLogins : public testing::TestWithParam<unsigned> {};
INSTANTIATE_TEST_SUITE_P(Seeds, RandomLogins, testing::Values(1, 2, 3));

TEST_P(RandomLogins, DownloadsAndKillsLoseNoGame) {
	std::mt19937 chance(GetParam());
	Device device;
	std::set<int> saved;
	// The step is also the gold of the game saved in it, which makes each game of a run unique.
	for (int step = 1; step <= 14; step++) {
		SCOPED_TRACE(step);
		device.Kill();
		// A quarter of the starts are offline. This must follow Kill, as in StartOffline.
		if (chance() % 4 == 0) Network::Pretend(false);
		DeskLogin::SetIdentity(chance() % 2 ? "ann" : "bob");
		LoadPanel::ClosePanel("StatementPanel");
		LoginWays::Begin();
		bool isCutShort = chance() % 4 == 0;
		// A login that is cut short gets 0 to 23 frames, the others 40, which is two thirds of a
		// second at 60 frames a second.
		for (int frames = isCutShort ? int(chance() % 24) : 40; frames > 0; frames--) {
			Game::Pass(1 / 60.0);
			// The offer to download is accepted whenever it comes up, so games here give way to
			// those of the backup as well as to another player's.
			if (NodeRef offer = Canvas::Node()->Child("DataSynchronizationPanel/HintUI"); offer && offer->Visible())
				offer->Find<Button>("True")->click();
		}
		ASSERT_FALSE(device.IsOpen("DataExceptionPanel"));
		// The next step begins with Kill, which is what cuts this login off.
		if (isCutShort) continue;
		ASSERT_TRUE(device.IsOpen("StartUIPanel"));
		// Only an unused slot gets a game. Writing over a used one would lose a game through the
		// test itself.
		if (int slot = int(chance() % 5); !FileSaveData::Me->IsUsed(slot)) SaveGame(slot, *saved.insert(step).first);
		if (chance() % 2) BackUp();

		// Whatever was saved must be in a slot or among the kept games, and nothing else may be.
		// Empty slots add -1, which is taken out again.
		std::set<int> found = KeptGames();
		for (int slot = 0; slot < 5; slot++) found.insert(LoadGame(slot));
		found.erase(-1);
		ASSERT_FALSE(device.IsOpen("DataExceptionPanel"));
		ASSERT_EQ(found, saved);
	}
	// Without a single game put aside, the run would have proved nothing.
	EXPECT_FALSE(KeptGames().empty());
}

// Each round starts as a new player on a disk that bears one change more than in the round before,
// until a start gets through whole. Every point at which the disk can die is thus met once.
TEST(Login, AsAnotherLosesNoGameWhereverItIsCutShort) {
	Device device;
	std::set<int> saved;
	bool isCutShort = true;
	for (int changes = 0; isCutShort; changes++) {
		SCOPED_TRACE(changes);
		// Ends the test if the disk dies in every round, which would otherwise loop for ever.
		ASSERT_LT(changes, 100);
		device.LogIn();
		ASSERT_FALSE(device.IsOpen("DataExceptionPanel"));
		// After a whole login as the new player, the games of all earlier rounds lie among the
		// kept ones, including the one whose move was cut off.
		ASSERT_EQ(KeptGames(), saved);
		SaveGame(0, *saved.insert(changes + 1).first);
		device.Kill();
		DeskLogin::SetIdentity(Format("player {0}", changes));
		{
			// The block ends the dying disk, so the login that follows can finish what was broken
			// off.
			DyingDisk disk(changes);
			device.Start();
			isCutShort = disk.HasDied();
		}
		device.Kill();
	}
	device.LogIn();
	EXPECT_EQ(KeptGames(), saved);
	// One game is saved in each round, so more than 10 means that at least ten starts were really
	// cut short.
	EXPECT_GT(saved.size(), 10u);
}

// Follows one player's game and role list after a second player has logged in: both may stay on
// the device, but not in the second player's backup or in the spare copy of the device file.
TEST(Login, AnotherAccountsGamesStayOutOfTheBackupAndOfTheTwin) {
	Device device;
	device.LogIn();
	FileSaveData::Me->GProperty.RoleList = {3};
	SaveGame(0, 5);
	device.Kill();
	DeskLogin::SetIdentity("a second player");
	device.LogIn();
	device.Do("see SmallHintPanel kept/2026-03-02-1");
	EXPECT_EQ(KeptGames(), std::set{5});
	SaveGame(1, 6);
	BackUp();
	std::string archive = Files::Read(GameFilePath::GetZipPath()).value_or("");
	EXPECT_NE(archive.find("11/HeroFile"), archive.npos);
	// Searching for 0/HeroFile also finds 10/HeroFile, so both folders of slot 0 are covered. The
	// check before this one fails if the archive is missing, so these two cannot pass on an empty
	// text.
	for (const char *name : {"0/HeroFile", "login-id"}) EXPECT_EQ(archive.find(name), archive.npos) << name;

	// Only the file itself goes, its twin stays. What is read after the kill comes without the
	// first player's slot and role list.
	Files::Remove(GameFilePath::GetfilePath("FileSave.txt"));
	device.Kill();
	EXPECT_FALSE(FileSaveData::Me->IsUsed(0));
	EXPECT_TRUE(FileSaveData::Me->GProperty.RoleList.empty());
}

// Tries each kind of damage on each file of three folders, one at a time, and expects the login
// after it to bring back the same user, game and diamonds.
TEST(Login, ADamagedFileCostsNeitherTheGameNorTheAccount) {
	using Damage = std::pair<const char *, void (*)(std::string &)>;
	// No function means that the file is removed. The one called changed flips the lowest bit of
	// the middle byte and leaves the length as it was.
	const Damage damages[] = {
	    {"empty", [](std::string &bytes) { bytes.clear(); }},
	    {"cut", [](std::string &bytes) { bytes.resize(bytes.size() / 2); }},
	    {"zeroed", [](std::string &bytes) { std::ranges::fill(bytes, '\0'); }},
	    {"changed", [](std::string &bytes) { bytes[bytes.size() / 2] ^= 1; }},
	    {"gone", nullptr},
	};
	Device device;
	// A player was here before, so the device also holds what it notes about a change of player.
	// He saved no game, so nothing is kept.
	DeskLogin::SetIdentity("an earlier player");
	device.LogIn();
	device.Kill();
	DeskLogin::SetIdentity("ann");
	device.LogIn();
	std::string user = FileSaveData::UserID();
	Online::Do("diamonds 70");
	SaveGame(0, 5);
	device.Kill();
	device.LogIn();
	// Set again before each try, so that hundreds of logins do not carry the clock away from the
	// files.
	double date = Clock::Date();
	Engine::End();

	// The state to return to is copied after the engine has ended, when the game no longer writes.
	// The loops list the files of this copy, so they do not shift while the device's own folder
	// changes.
	TempFolder whole;
	auto all = std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing;
	std::filesystem::copy(device.game.data.path, whole.path, all);
	for (const char *folder : {"", "device/", "service/"})
		for (const std::string &file : Files::FilesIn(whole / folder))
			for (auto [name, damage] : damages) {
				SCOPED_TRACE(folder + file + " " + name);
				std::string path = device.game.data / (folder + file), bytes = Files::Read(path).value();
				damage ? (damage(bytes), Files::Write(path, bytes)) : Files::Remove(path);
				Clock::SetDate(date);
				device.Kill();
				device.LogIn();
				EXPECT_EQ(FileSaveData::UserID(), user);
				EXPECT_EQ(LoadGame(0), 5);
				EXPECT_EQ(Online::Diamonds(), 70);
				EXPECT_TRUE(KeptGames().empty());
				Engine::End();
				// The folder is emptied before the copy comes back, as files that the login added
				// would otherwise stay for the next try.
				Files::Remove(device.game.data.path);
				std::filesystem::copy(whole.path, device.game.data.path, all);
			}
}

// The way back of the test with the dying disk above: ann's game gives way to bob, and the start
// that should return it is cut off one change later in each round.
TEST(Login, GamesThatGaveWayComeBackWhereverThatIsCutShort) {
	Device device;
	device.LogInAs("ann");
	SaveGame(0, 5);
	bool isCutShort = true;
	for (int changes = 0; isCutShort; changes++) {
		SCOPED_TRACE(changes);
		ASSERT_LT(changes, 100);
		device.LogInAs("bob");
		device.Kill();
		DeskLogin::SetIdentity("ann");
		{
			DyingDisk disk(changes);
			device.Start();
			isCutShort = disk.HasDied();
		}
		// This login has a sound disk. It must bring the game back and leave no second copy among
		// the kept ones.
		device.LogInAs("ann");
		ASSERT_EQ(LoadGame(0), 5);
		EXPECT_TRUE(KeptGames().empty());
	}
}

/// The account's backup still holds the hero.
TEST(Login, AsAnotherLeavesWhatAGivenUpHeroHasEarned) {
	Device device;
	device.LogInAs("ann");
	SaveGame(0, 5);
	BackUp();
	device.LogInAs("bob");
	device.LogInAs("ann");
	EXPECT_EQ(LoadGame(0), 5);
	// These belong to the account and not to a hero, so they must outlast the deletion below.
	FileSaveData::Me->GAchievement.SurvivalDays = 12;
	FileSaveData::Me->KeepsakePlaces = 2;
	// Deleted after the backup was sent. When ann returns, her files hold no game while her backup
	// does, and the last check wants the slot to stay empty.
	FileSaveData::DeleteSlot(0);
	device.LogInAs("bob"); // who has no game, and no backup that he would have to download
	EXPECT_EQ(FileSaveData::Me->GAchievement.SurvivalDays, 0);
	EXPECT_FALSE(device.IsOpen("SmallHintPanel")) << "no game was put aside";
	device.LogInAs("ann");
	EXPECT_EQ(FileSaveData::Me->GAchievement.SurvivalDays, 12);
	EXPECT_EQ(FileSaveData::Me->KeepsakePlaces, 2);
	EXPECT_EQ(LoadGame(0), -1);
}

// The notice about the kept games cannot be shown when a forced update holds the login up. It has
// to wait for the next login that gets through, and then appear once.
TEST(Login, TellsWhereTheGamesWentAlsoAfterAKill) {
	Device device;
	device.LogIn();
	SaveGame(0, 5);
	device.Kill();
	DeskLogin::SetIdentity("a second player");
	Online::Do(R"(login versionInfo {"version": "9", "url": "https://example.org/new", "compel": true})");
	device.Start();
	// With compel set there is no second button to decline with, and the first one only opens the
	// address: the panel stays and the title is not reached.
	device.DoAll({"gone UpdateClientPanel/Image/Button_2", "tap UpdateClientPanel/Image/Button_1",
	              "see UpdateClientPanel", "gone StartUIPanel"});
	EXPECT_NE(device.Logged().find("https://example.org/new"), std::string::npos);
	device.Kill();
	device.LogIn();
	device.Do("see SmallHintPanel kept/2026-03-02-1");
	device.Kill();
	device.LogIn();
	device.Do("gone SmallHintPanel");
}

// Each area has games of its own. The first login lands in area 1, so choosing 0 empties the slot
// and choosing 1 brings gold 5 back.
TEST(Login, ToAnotherAreaTellsHowTheGamesComeBack) {
	Device device("TARVIK");
	device.LogIn();
	SaveGame(0, 5);
	// Goes through the login by hand, from a fresh start to the title, with the given area picked
	// from the list.
	auto choose = [&](int area) {
		device.Kill();
		device.Start();
		device.DoAll(
		    {"tap OtherLoginWayPanel/LoginWay/WX", "until SelectAreaPanel/Button", "tap SelectAreaPanel/Tags/2"});
		device.Do(Format("tap [SelectAreaPanel/Scroll View/Viewport/Content/{0}]", area));
		device.DoAll({"tap SelectAreaPanel/Button", "until StartUIPanel"});
	};
	choose(0);
	device.Do("see SmallHintPanel 再选那个区时");
	EXPECT_EQ(LoadGame(0), -1);
	choose(1);
	EXPECT_EQ(LoadGame(0), 5);
}

TEST(Login, AReportOfAssetsCanBeTriedAgainAndAddsNoDiamonds) {
	Device device;
	Online::LogIn(device.game, 40);
	SaveGame(0, 1);
	device.Kill();
	// Used before the first try and again before the second, so that the service still asks for
	// the report when it is repeated.
	auto askForReport = [] {
		for (const char *command : {"login needReport true", "login reportType 1"}) Online::Do(command);
	};
	askForReport();
	Online::Do("spoil /pay/oldGoodsReport code 500");
	device.Start();
	device.Do("see AssetSynchronizationPanel/FinishUI/Reason 500");
	askForReport();
	device.DoAll({"tap AssetSynchronizationPanel/FinishUI/True", "wait 0.6",
	              "see AssetSynchronizationPanel/FinishUI/Desc 同步完成", "tap AssetSynchronizationPanel/FinishUI/True",
	              "see StartUIPanel"});
	// A report that is sent twice must not be paid out: both the service and the device still
	// count the 40 diamonds of the start.
	EXPECT_EQ(Online::Diamonds(), 40);
	EXPECT_EQ(FileSaveData::Me->GProperty.Diamond, 40);
}

/// He plays on after a backup whose answer is lost, and his next login leaves him that.
static void LoseAnswerAndPlayOn(Device &device) {
	// Only the answer is spoilt here, the backup itself is stored. The device cannot tell this
	// from a backup that never arrived, which is what code 500 stands for in other tests.
	Online::Do("spoil /record/save garbage");
	BackUp();
	SaveGame(0, 2);
	device.Kill();
	device.LogIn();
	EXPECT_EQ(LoadGame(0), 2);
}

TEST(Login, ABackupWhoseAnswerWasLostIsNotForcedOverNewerPlay) {
	Device device;
	device.LogIn();
	SaveGame(0, 1);
	LoseAnswerAndPlayOn(device);
	// The login has settled the matter, so no note of an unanswered backup is left for this
	// player.
	EXPECT_FALSE(UploadNote::IsFor(FileSaveData::UserID(), {}));
}

TEST(Login, TheSameWhenTheClockWasSetBackBefore) {
	Device device;
	device.LogIn();
	SaveGame(0, 1);
	BackUp();
	// Two days back, so the next backup carries an earlier time than the one the account already
	// has. A comparison of times alone would take the wrong one for the newest.
	Clock::SetDate(Clock::Date() - 2 * 86400);
	device.Kill();
	device.LogIn();
	LoseAnswerAndPlayOn(device);
}

TEST(Login, ABackupThatNeverArrivedHidesNoOtherDevicesGames) {
	Device device;
	device.LogIn();
	SaveGame(0, 1);
	BackUp();
	// The device now knows a different backup from the one the account holds, just as if another
	// device had sent that.
	User().LastRaceTime = "before another device went on";
	Clock::Skip(86400); // the game was left open here meanwhile
	Online::Do("spoil /record/save code 500");
	SaveGame(0, 2);
	BackUp();
	device.Kill();
	device.Start();
	// The failed backup must not count as sent. If it did, the account's newest would pass for
	// this device's own and the offer would not come.
	device.Do("see DataSynchronizationPanel/HintUI");
}

TEST(Login, AGameThatWasLeftOpenReplacesNoNewerGamesOfAnotherDevice) {
	Device device;
	device.LogIn();
	SaveGame(0, 1);
	BackUp();
	// Times in this table are milliseconds, so this is 1000 seconds, less than the hour skipped
	// next. The game here is later by the clock, and still must not replace the other device's.
	Service::Change([](Service::State &state) { state.store.Run("UPDATE backups SET time = time + 1000000"); });
	Clock::Skip(3600);
	SaveGame(0, 2);
	BackUp();
	device.Kill();
	device.Start();
	device.Do("tap DataSynchronizationPanel/HintUI/True");
	device.Do("until StartUIPanel");
	EXPECT_EQ(LoadGame(0), 1);
	EXPECT_TRUE(KeptGames().contains(2));
}

/// As if another device had sent its games so much later.
void GoOnElsewhere(int seconds) {
	Service::Change(
	    [&](Service::State &state) { state.store.Run("UPDATE backups SET time = time + ?", {seconds * 1000}); });
}

/// Another device was logged in before there was any backup, too.
TEST(Login, OfANewAccountTheFirstDevicesGamesStayTheNewestAndAnotherAreasDoNotCount) {
	// In the first round the only backup belongs to another area and must be ignored: gold 2
	// stays. In the second it is the same player's, so gold 1 is downloaded and 2 is put aside.
	for (bool isOfOtherArea : {false, true}) {
		SCOPED_TRACE(isOfOtherArea);
		Device device;
		device.LogIn();
		SaveGame(0, 1);
		BackUp();
		if (isOfOtherArea)
			Service::Change([](Service::State &state) {
				// Adds the same account as a player of the other area, with the next id, and the
				// update after it hands him the backup.
				state.store.Run("INSERT INTO players (id, account, area, open_id) "
				                "SELECT id + 1, account, 1 - area, 'o' FROM players JOIN backups ON user = id");
				state.store.Run("UPDATE backups SET user = user + 1");
			});
		// As if this device had logged in while the account had no backup yet, so it cannot know
		// that one has come since.
		User().LastRaceTime = Login().FileID = "";
		SaveGame(0, 2);
		BackUp();
		device.Kill();
		device.Start();
		if (!isOfOtherArea) device.DoAll({"tap DataSynchronizationPanel/HintUI/True", "until StartUIPanel"});
		EXPECT_EQ(LoadGame(0), isOfOtherArea ? 2 : 1);
		EXPECT_EQ(KeptGames().contains(2), !isOfOtherArea);
	}
}

/// He has gone on there for some minutes, and sent that.
TEST(Login, AfterALostAnswerAnotherDevicesBackupIsNotTakenForThisOnes) {
	Device device;
	device.LogIn();
	SaveGame(0, 1);
	BackUp();
	// The archive with gold 1 is held back here, to be put into the store below as the other
	// device's backup.
	std::string elsewhere = Files::Read(GameFilePath::GetZipPath()).value();
	SaveGame(0, 2);
	Online::Do("spoil /record/save garbage");
	BackUp();
	Service::Change([&](Service::State &state) {
		// Two minutes later than the backup whose answer was lost, and with other contents. It
		// comes close enough to be mistaken for that one by its time.
		state.store.Run("UPDATE backups SET time = time + 120000, record = ?", {Ciphers::ToBase64(elsewhere)});
	});
	// Sent by a device that is still waiting to learn about its last backup. It must not write
	// over the other device's, so gold 1 is what the login brings.
	BackUp();
	device.Kill();
	device.Start();
	device.DoAll({"tap DataSynchronizationPanel/HintUI/True", "until StartUIPanel"});
	EXPECT_EQ(LoadGame(0), 1);
	EXPECT_TRUE(KeptGames().contains(2));
}

TEST(Login, AHeroWhoWasGivenUpLivesOnOnNoOtherDevice) {
	Device device;
	device.Prepare();
	device.LogIn();
	device.Continue();
	device.Settle();
	// The hero is given up through the panels, as a player would do it, and not by a call, so that
	// whatever sends the backup on this way takes part.
	Open<DeadPanel>();
	device.DoAll({"tap DeadPanel/ReliveButton/Reopen", "tap SecondaryConfirmationPanel/True", "wait 0.2",
	              "tap SecondaryConfirmationPanel/True", "until SelectPeoplePanel", "wait 1"});
	// The other device has only the backup from before.
	std::string sent = std::exchange(User().LastRaceTime, "before");
	EXPECT_NE(sent, "");
	// Writes the changed mark to disk. The kill would otherwise drop it, and the start would see
	// nothing to download.
	FileSaveData::SaveFile();
	device.Kill();
	device.Start();
	device.DoAll({"tap DataSynchronizationPanel/HintUI/True", "until StartUIPanel"});
	// The newest backup was made after the hero was given up, so the download must leave the
	// device without a game.
	EXPECT_FALSE(SelectAreaBase::IsHaveFile());
}

// Each of four rounds downloads a backup over the game that lies here. Only the latest game that
// gave way may be kept, and the volume set on this device must survive the backup's.
TEST(Login, OfGamesThatGoOnElsewhereOnlyTheLastAreKept) {
	Device device;
	device.LogInAs("ann");
	for (int change = 1; change <= 4; change++) {
		System().MusicVolume = "0.9"; // as the other device has it
		SaveGame(0, change);
		BackUp();
		System().MusicVolume = "0.2";
		FileSaveData::SaveFile();
		Clock::Skip(60);
		GoOnElsewhere(1800);
		device.Kill();
		device.Start();
		device.DoAll({"tap DataSynchronizationPanel/HintUI/True", "until StartUIPanel"});
		// Counts the kept folders themselves, as a set of golds would not show a pile of copies.
		EXPECT_EQ(KeptSaves::All().size(), 1u);
		EXPECT_EQ(System().MusicVolume, "0.2");
		EXPECT_TRUE(KeptGames().contains(change));
	}
	// Who is put aside after them still comes back.
	SaveGame(0, 9);
	// Clearing away older kept games must not touch one that was put aside for a change of player.
	device.LogInAs("bob");
	device.LogInAs("ann");
	EXPECT_EQ(LoadGame(0), 9);
}

TEST(Login, AGameThatWasLeftOpenReplacesNothingWhenTheServiceFailsToTellOfNewerOnes) {
	for (const char *fault : {"code 500", "garbage", "lost"}) {
		SCOPED_TRACE(fault);
		Device device;
		device.LogIn();
		SaveGame(0, 1);
		BackUp();
		// The other device is 300 seconds ahead and this one plays on after 240, so the game here
		// is the older of the two by a minute.
		GoOnElsewhere(300);
		Clock::Skip(240);
		SaveGame(0, 2);
		// The question for newer backups fails in three ways: with an error, with nonsense and
		// without an answer. In none of them may the device take silence for leave to overwrite.
		Online::Do(Format("spoil /record/list {0}", fault));
		BackUp();
		device.Kill();
		device.Start();
		device.Do("tap DataSynchronizationPanel/HintUI/True");
		device.Do("until StartUIPanel");
		EXPECT_EQ(LoadGame(0), 1);
	}
}

TEST(Login, WhoHasGoneOnElsewhereHearsSoInTheGameThatWasLeftOpen) {
	Device device;
	device.Prepare();
	device.LogIn();
	device.Continue();
	BackUp();
	GoOnElsewhere(1000);
	Clock::Skip(3600);
	// This backup is where the device learns of the newer one, since it has not been restarted.
	BackUp();
	device.Do("until SmallHintPanel 30");
	device.Do(Format("is SmallHintPanel/Desc {0}", Word(11920)));
	device.Do("tap SmallHintPanel/True");
	// A further backup meets the same newer one, but the player has already been told.
	BackUp();
	device.Do("wait 5");
	EXPECT_FALSE(device.IsOpen("SmallHintPanel")) << "told once";
}

TEST(Login, WhoWakesADeviceHearsThatAnotherHasGoneOn) {
	Device device;
	device.Prepare();
	device.LogIn();
	device.Continue();
	BackUp();
	// Nobody has gone on elsewhere yet, so this first waking must stay silent.
	EntryNotices::WakeUp(3600);
	device.DoAll({"wait 2", "gone SmallHintPanel"});
	GoOnElsewhere(1800);
	// The session has run out as well, so the game must get past that before it can ask about
	// backups.
	Online::Do("expire"); // it slept for long
	EntryNotices::WakeUp(3600);
	device.DoAll({"until SmallHintPanel/Desc 20 tapping OfflinePanel/Content/Hint/Ret", "see SmallHintPanel 另一台设备",
	              "tap SmallHintPanel/True"});
	EntryNotices::WakeUp(3600);
	device.DoAll({"wait 2", "gone SmallHintPanel"}); // once is enough
}

TEST(Login, WhoComesBackToAnOlderGamePaysForNothingInIt) {
	Device device;
	device.Prepare("customer");
	device.LogIn();
	Online::Do("diamonds 500");
	// The diamonds were given on the service's side. Logging in again brings them into the game.
	device.Kill();
	device.LogIn();
	device.Continue();
	device.Do("wait 40"); // his game is sent, and he has turned to another device
	GoOnElsewhere(1800);
	// Tries both ways to pay, a purchase in the shop and a top-up. Each must stop with the notice
	// about the other device, and the diamonds must still be 500.
	device.DoAll({"wait 20", "tap MainPanel/UpLeft/Shop", "wait 1", "tap ShopPanel/Tabs/3", "tap ShopPanel/SubTabs/3",
	              "tap ShopPanel/Pages/Goods/Counter/Buy", "tap SmallHintPanel/True",
	              "see ShowHintInfoPanel 另一台设备", "tap ShowHintInfoPanel/Button", "tap ShopPanel/Tabs/5",
	              "tap [ShopPanel/Pages/TopUp/List/Viewport/Content/2/Buy]", "tap SmallHintPanel/True",
	              "see ShowHintInfoPanel 另一台设备"});
	EXPECT_EQ(Online::Diamonds(), 500);
}

TEST(Login, WhoContinuesAGameHasTheAccountsNewest) {
	Device device;
	device.Prepare();
	device.LogIn();
	device.Settle();
	std::string atTheTitle = User().LastRaceTime;
	device.Continue();
	device.Do("wait 1");
	// The marks are texts and are compared character by character, which gives the order of time
	// as long as they have the same number of digits.
	EXPECT_GT(User().LastRaceTime, atTheTitle) << "a game that lies open elsewhere would win";
}

// Watches when the game sends backups by itself: soon after a purchase or a letter, not again at
// once for the next purchase, and once when the player rests.
TEST(Login, WhatWasBoughtAndWhatWasDoneBeforeARestIsInABackup) {
	Device device;
	device.Prepare();
	device.LogIn();
	Online::Do("mail 100:11:2 From the attic");
	device.Kill();
	device.LogIn();
	device.Continue();
	device.Do("tap SmallHintPanel/True"); // there is mail
	BackUp();
	std::string last = User().LastRaceTime;
	// Tells whether a backup was acknowledged since it was last asked, and remembers the new mark.
	// Each call therefore opens the next period, which is why one call below ignores the result.
	auto sent = [&] {
		std::string before = std::exchange(last, User().LastRaceTime);
		return before != last;
	};
	// Goes in rounds of about ten seconds with a drag in each, so that the player does not count
	// as resting. Waiting alone, as at the end of the test, is the opposite case.
	auto playFor = [&](int seconds) {
		for (; seconds > 0; seconds -= 10) {
			device.Do("drag MainPanel/UpRight/TimeBG SceneMapPanel");
			device.Do("wait 9");
		}
	};
	playFor(30); // what has come with the game goes then
	sent();
	MailSystem::MailBoxSystem::LookAgain();
	playFor(80);
	EXPECT_FALSE(sent()) << "whoever only asks the service has got nothing";
	// Three purchases in a row, which may lead to one backup.
	for (int goods = 0; goods < 3; goods++) PurchaseDropModule::SaveNow();
	playFor(10);
	EXPECT_TRUE(sent());
	// Comes shortly after a backup, so it is held back at first and goes out during the next 30
	// seconds.
	PurchaseDropModule::SaveNow();
	playFor(10);
	EXPECT_FALSE(sent()) << "whoever buys again and again does not send each time";
	playFor(30);
	EXPECT_TRUE(sent());
	playFor(80);
	EXPECT_FALSE(sent());
	device.DoAll({"tap MainPanel/UpRight/Set", "tap SystemPanel/Game/Mail", "tap MailPanel/Right/ReceiveBtn",
	              "tap SmallHintPanel/True", "tap MailPanel/Ret"});
	playFor(10);
	EXPECT_TRUE(sent()) << "the service gives a letter once";
	// No drag here: the rest itself is what brings this backup, and the longer one after it brings
	// no second.
	device.Do("wait 32");
	EXPECT_TRUE(sent()) << "he may have turned to another device";
	device.Do("wait 90");
	EXPECT_FALSE(sent()) << "once is enough";
}

TEST(Login, OnlyWhoMissesSomethingHearsWhereGamesWentThatAnotherDeviceHasGoneOnWith) {
	enum Case { AllSent, PlayedSince, DeletedElsewhere };
	for (Case now : {AllSent, PlayedSince, DeletedElsewhere}) {
		SCOPED_TRACE(now);
		Device device;
		device.LogIn();
		SaveGame(0, 1);
		BackUp();
		Clock::Skip(60);
		if (now == PlayedSince) SaveGame(0, 2);
		// Only the entry in the list changes. The game itself still holds gold 1, so that is what
		// must be kept in this case as in the first.
		if (now == DeletedElsewhere) FileSaveData::Me->FileList[0] = "Keldmoor-100,2026-03-02 09:00:00";
		FileSaveData::SaveFile();
		GoOnElsewhere(1800);
		device.Kill();
		device.Start();
		device.Do(now == PlayedSince ? "see DataSynchronizationPanel 另外保留"
		                             : "see DataSynchronizationPanel 另一台设备上继续");
		device.Do("tap DataSynchronizationPanel/HintUI/True");
		device.Do("until StartUIPanel");
		// The games are put aside in all three cases, but the notice appears only when something
		// here is not in the other device's backup.
		EXPECT_EQ(device.IsOpen("SmallHintPanel"), now != AllSent);
		EXPECT_TRUE(KeptGames().contains(now == PlayedSince ? 2 : 1));
	}
}

TEST(Login, GamesThatGaveWayComeBackUnlessAnotherDeviceHasGoneOn) {
	Device device;
	device.LogInAs("ann");
	SaveGame(0, 1);
	BackUp();
	SaveGame(0, 2);
	// Two players take turns on the device. In the first round bob has no game yet, in the second
	// he finds his 7; ann's 2 returns each time, and only bob's game is left among the kept ones.
	for (int round = 0; round < 2; round++) {
		device.LogInAs("bob");
		EXPECT_EQ(LoadGame(0), round ? 7 : -1);
		SaveGame(0, 7);
		device.LogInAs("ann");
		EXPECT_EQ(LoadGame(0), 2);
		EXPECT_EQ(KeptGames(), std::set{7}) << "a family would fill the disk";
	}
	// The same when the answer to his last backup was lost.
	Online::Do("spoil /record/save garbage");
	// Gold 1 is in the backup, but the device never heard so. Its own later game with 2 must still
	// come back after bob's turn.
	SaveGame(0, 1);
	BackUp();
	SaveGame(0, 2);
	device.LogInAs("bob");
	device.LogInAs("ann");
	EXPECT_EQ(LoadGame(0), 2);
	std::string user = FileSaveData::UserID();
	device.LogInAs("bob");
	Service::Change([&](Service::State &state) {
		// One second on this player's backup alone is enough to count as another device having
		// gone on. Now the backup wins and gold 2 stays kept.
		state.store.Run("UPDATE backups SET time = time + 1000 WHERE user = ?", {ToInt(user)});
	});
	device.Kill();
	DeskLogin::SetIdentity("ann");
	device.Start();
	device.Do("see DataSynchronizationPanel/HintUI");
	device.Do("tap DataSynchronizationPanel/HintUI/True");
	device.Do("until StartUIPanel");
	EXPECT_EQ(LoadGame(0), 1);
	EXPECT_TRUE(KeptGames().contains(2));
}

TEST(Login, WhoseAccountIsGoneFromTheDeviceIsToldOnce) {
	Device device;
	// The account is there, then gone, then there again, so the notice must come in the middle
	// round and in no other.
	for (bool isGone : {false, true, false}) {
		device.game.StartsOnline(false);
		device.Kill();
		// The service's folder is removed while the game is set to start offline, between two
		// kills, so that no running service can write it back.
		if (isGone) EXPECT_TRUE(Files::Remove(device.game.data / "service"));
		device.game.StartsOnline(true);
		device.Kill();
		device.LogIn();
		EXPECT_EQ(Device::IsOpen("SmallHintPanel"), isGone);
	}
}

TEST(Login, WithoutItsDeviceFileANewerGameStays) {
	Device device;
	device.LogIn();
	SaveGame(0, 1);
	BackUp();
	Clock::SetDate(Clock::Date() + 60);
	SaveGame(0, 2);
	device.Kill();
	device.LogIn(); // now the files name their owner
	Device::Settle();
	// The twin has to go too, or the device file would simply be restored from it.
	for (const char *file : {"FileSave.txt", "FileSave.txt.twin"}) Files::Remove(GameFilePath::GetfilePath(file));
	device.Kill();
	device.LogIn();
	// The backup holds gold 1 and the game here is a minute newer. Without the device file, that
	// must still be seen.
	EXPECT_EQ(LoadGame(0), 2);
}

TEST(Login, WithoutTheirDeviceFileGamesStillGiveWayToAnotherPlayers) {
	Device device;
	device.LogIn();
	SaveGame(0, 1);
	for (const char *file : {"FileSave.txt", "FileSave.txt.twin"}) Files::Remove(GameFilePath::GetfilePath(file));
	DeskLogin::SetIdentity("bob");
	device.Kill();
	device.LogIn();
	Device::Settle();
	EXPECT_FALSE(device.IsOpen("DataExceptionPanel"));
	// The files cannot be matched with a player any more, yet the game must be put aside and not
	// be shown to bob or deleted.
	EXPECT_EQ(KeptGames(), std::set{1});
}

TEST(Login, AGameThatIsDamagedOrGoneHereComesBackFromTheBackup) {
	// A slot has two copies, the last and the one before. Each case spoils both, first one file in
	// them and then the whole folders, so that only the backup can help.
	const std::pair<const char *, const char *> cases[] = {{"0/GameFile.txt", "10/GameFile.txt"}, {"0", "10"}};
	for (auto &[last, before] : cases) {
		SCOPED_TRACE(last);
		Device device;
		device.LogIn();
		SaveGame(0, 1);
		PlayerData::GetWorldInfo(0)->TheWorldTimeLong = 3 * 86400;
		// A second save of the same slot, so that there is a copy before the last one.
		SlotSave::Begin(0);
		SlotSave::End();
		BackUp();
		device.Kill();
		for (std::string path : {last, before}) {
			path = GameFilePath::GetfilePath(path);
			EXPECT_TRUE(Files::IsFolder(path) ? Files::Remove(path) : Files::Write(path, "damaged"));
		}
		device.Kill();
		device.LogIn();
		device.Do("tap StartUIPanel/StartUI/Start");
		device.Do("see SmallHintPanel/Desc 2026-03-02");
		// Declining must leave everything as it was, so that the same question can be accepted
		// next.
		device.Do("tap SmallHintPanel/False"); // as yet, he only looks
		device.Do("tap ReadSavePanel/Into");
		// The first download fails and leads back to the title, from where the same way is gone
		// once more.
		Online::Do("spoil /record/get code 503");
		device.Do("tap SmallHintPanel/True");
		device.Do("tap DataSynchronizationPanel/FinishUI/True");
		device.Do("until StartUIPanel/StartUI/Start");
		device.Do("tap StartUIPanel/StartUI/Start");
		device.Do("tap SmallHintPanel/True");
		device.Do("until StartUIPanel/StartUI/Start");
		EXPECT_EQ(LoadGame(0), 1);
	}
}

TEST(Login, ADamagedGameStaysInTheBackupWhileAnotherIsPlayed) {
	Device device;
	device.LogIn();
	SaveGame(0, 1);
	SaveGame(1, 2);
	BackUp();
	for (const char *file : {"0/GameFile.txt", "10/GameFile.txt"})
		if (std::string path = GameFilePath::GetfilePath(file); Files::Exists(path)) Files::Write(path, "damaged");
	// Two backups are made while slot 0 is unreadable. The second builds on one that was itself
	// made without a readable slot 0, so the old game must be carried along both times.
	for (int gold : {3, 4}) {
		SaveGame(1, gold);
		BackUp();
	}
	device.Kill();
	device.LogIn();
	device.Do("tap StartUIPanel/StartUI/Start");
	FileSaveData::Me->ReadSaveID = 0;
	device.DoAll({"tap ReadSavePanel/Into", "tap SmallHintPanel/True", "until StartUIPanel/StartUI/Start"});
	EXPECT_EQ(LoadGame(0), 1);
	EXPECT_EQ(LoadGame(1), 4);
}

/// The login knew of an older backup, or of none.
TEST(Login, GamesFromABackupThatThisRunHasSentAreTheAccountsNewest) {
	// With 0 the login found no backup at all, with 1 it found one without slot 1. In both, the
	// backup to restore from was sent after that login, and the device must know of it.
	for (int backups : {0, 1}) {
		SCOPED_TRACE(backups);
		Device device;
		device.LogIn();
		SaveGame(0, 1);
		if (backups > 0) BackUp(), device.Kill(), device.LogIn();
		SaveGame(1, 2);
		BackUp();
		for (const char *folder : {"0", "10"}) Files::Remove(GameFilePath::GetfilePath(folder));
		device.Do("tap StartUIPanel/StartUI/Start");
		FileSaveData::Me->ReadSaveID = 0;
		device.Do("tap ReadSavePanel/Into");
		device.Do("tap SmallHintPanel/True");
		device.Do("until StartUIPanel/StartUI/Start");
		ASSERT_EQ(LoadGame(0), 1);
		SaveGame(0, 3);
		// After the restoring, the device must count as up to date. Otherwise this backup would be
		// held back, or the login would bring back gold 1.
		BackUp();
		device.Kill();
		device.LogIn();
		EXPECT_EQ(LoadGame(0), 3);
	}
}

/// The account's backup holds 1 gold, and is another device's; the game that lies here holds 2.
static void StartWithOtherGames(Device &device) {
	device.LogIn();
	SaveGame(0, 1);
	BackUp();
	// Changed before the save, which comes with the rest to disk, so that the start below finds a
	// mark that does not fit the backup.
	User().LastRaceTime = "another device's";
	SaveGame(0, 2);
	device.Kill();
	device.Start();
}

TEST(Login, WhoCannotDownloadGoesOnWithWhatIsHere) {
	// A network error lets the player go on after one failure. The message that there is no such
	// backup is tried four times before the device goes on with its own game.
	for (auto [code, tries, reason] : {std::tuple{504, 1, "504： 网络限制"}, {503, 4, "503：存档不存在"}}) {
		SCOPED_TRACE(code);
		Device device;
		StartWithOtherGames(device);
		// Each command spoils one answer, so as many are given as there will be tries.
		for (int i = 0; i < tries; i++) Online::Do(Format("spoil /record/get code {0}", code));
		device.Do("tap DataSynchronizationPanel/HintUI/True");
		for (int i = 0; i < tries; i++) {
			device.Do(Format("see DataSynchronizationPanel/FinishUI/Reason {0}", reason));
			device.Do("tap DataSynchronizationPanel/FinishUI/True");
		}
		device.Do("until StartUIPanel");
		EXPECT_EQ(LoadGame(0), 2);
		EXPECT_TRUE(KeptGames().empty());
		// The player goes on with the older state by necessity, so this backup must not replace
		// the account's newer one. The next login proves it by offering gold 1 again.
		BackUp();
		device.Kill();
		device.Start();
		device.Do("tap DataSynchronizationPanel/HintUI/True"); // he is asked again
		device.Do("until StartUIPanel");
		EXPECT_EQ(LoadGame(0), 1) << "the newer games were replaced by older ones";
	}
}

TEST(Login, ADownloadThatFailsCanBeTriedAgain) {
	Device device;
	StartWithOtherGames(device);
	// Four spoilt answers, but three messages: both for the files end in the one 下载失败. The next
	// try then succeeds and puts gold 2 aside.
	for (const char *fault : {"/record/get signature", "/record/get code 503", "/files/ code 500", "/files/ garbage"})
		Online::Do(Format("spoil {0}", fault));
	device.Do("tap DataSynchronizationPanel/HintUI/True");
	for (const char *reason : {"校验", "503：存档不存在", "下载失败"}) {
		device.Do(Format("see DataSynchronizationPanel/FinishUI/Reason {0}", reason));
		device.Do("tap DataSynchronizationPanel/FinishUI/True");
	}
	EXPECT_TRUE(device.IsOpen("StartUIPanel"));
	EXPECT_EQ(LoadGame(0), 1);
	EXPECT_TRUE(KeptGames().contains(2));
}

TEST(Login, OfTheDesktopSaysWhyItFailedAndGoesOnOffline) {
	Device device;
	device.LogIn();
	SaveGame(0, 9);
	// Breaks the login at one stage after the other, from the host's own window to the final
	// answer. Each must end in the same notice and an offline game with an empty user ID.
	for (const char *fault : {"host Login refuse", "host Login silent", "service spoil /account/vbLogin/Login code 215",
	                          "service spoil /user/getAreaInfo signature", "service spoil /user/selectArea empty",
	                          "service spoil /user/registerForChannel code 900", "service login diamonds null"}) {
		SCOPED_TRACE(fault);
		device.Kill();
		device.Do(fault);
		device.Start();
		// Long enough for the host that stays silent as well, which is noticed only by waiting.
		device.Do("until ShowHintInfoPanel 11");
		device.Do("see ShowHintInfoPanel 离线");
		device.Do("tap ShowHintInfoPanel/Button");
		EXPECT_TRUE(device.IsOpen("StartUIPanel"));
		EXPECT_FALSE(device.IsOpen("LoadingPanel"));
		EXPECT_EQ(FileSaveData::UserID(), "");
		EXPECT_EQ(LoadGame(0), 9);
	}
}

TEST(Login, OfAStoreThatNeverAnswersCanBeAskedAgain) {
	Device device("HUAWEI");
	device.Do("host signIn silent");
	device.Start();
	// The store is given more than 90 seconds before the button comes back, so that a slow player
	// is not interrupted, and at most 101.
	device.DoAll({"wait 90", "gone AndroidLoginPanel/LoginBtn", "wait 11", "tap AndroidLoginPanel/LoginBtn",
	              "tap SelectAreaPanel/Button", "until StartUIPanel"});
}

// One login meets a failure at each stage in turn: the store, the check of its token, the list of
// areas and the registration. After each, the player goes on from the panel he is on.
TEST(Login, OfAStoreCanBeTriedAgain) {
	Device device("HUAWEI");
	device.Do("host signIn refuse");
	Online::Do("spoil /pay/accessTokenHWVerify code 210");
	device.Start();
	device.Do("tap AndroidLoginPanel/LoginBtn");
	device.Do("see SmallHintPanel 用户名或者密码错误");
	device.Do("tap SmallHintPanel/True");
	Online::Do("spoil /user/getAreaInfo code 500");
	device.Do("tap AndroidLoginPanel/LoginBtn");
	device.Do("tap SmallHintPanel/True");
	Online::Do("spoil /user/registerForChannel code 5");
	device.Do("tap SelectAreaPanel/Button");
	// A code without a text of its own is shown with its number.
	device.Do("is SelectAreaPanel/LoginFailUI/Reason 未知错误5");
	device.Do("tap SelectAreaPanel/LoginFailUI/True");
	device.Do("tap SelectAreaPanel/Button");
	device.Do("until StartUIPanel");
	EXPECT_EQ(AreaData::Instance->currentSelectAreaID, 1);
}

TEST(Login, WithAppleAndTencentAndASilentWeChat) {
	{
		// Lives in a block of its own, so that this device is gone before the next one is made.
		Device device("IOS");
		device.Start();
		device.Do("host Login silent");
		device.Do("tap ServicesEntrancePanel/WX");
		device.Do("until ShowHintInfoPanel 9");
		device.Do("tap ShowHintInfoPanel/Button");
		device.Do("host AppleSignIn refuse");
		device.Do("tap ServicesEntrancePanel/AppleID");
		device.Do("see AppleIDLoginWayPanel/LoginFailUI/Reason Apple没有确认你的身份");
		device.Do("tap AppleIDLoginWayPanel/LoginFailUI/True");
		device.Do("tap AppleIDLoginWayPanel/LoginWay/WX");
		device.Do("tap SelectAreaPanel/Button");
		EXPECT_EQ(User().OldLoginID, DeskLogin::Identity());
	}
	Device device("YYB");
	device.Start();
	device.Do("gone StartUIPanel/StartUI");
	// Both ways are used on the same device, and switching accounts must lead back to the choice
	// between them.
	for (const char *way : {"QQ", "WX"}) {
		device.Do(Format("tap StartUIPanel/LoginUI/{0}", way));
		device.Do("see StartUIPanel/StartUI/Start");
		device.Do("tap StartUIPanel/StartUI/SwitchAccounts");
		device.Do("gone StartUIPanel/StartUI");
	}
}

TEST(Login, LeadsThroughUpdatesAndTheRealName) {
	Device device;
	SaveGame(0, 1);
	FileSaveData::Me->GProperty.shopInfoList.push_back(
	    std::make_shared<ShoppingInformation>(ShoppingInformation{2, 1100, 1}));
	// All obstacles are laid out before the start, so one login has to pass them one by one.
	for (const char *command :
	     {"tables 07300002 word_stock", R"(login versionInfo {"version": "9", "url": "file:///", "compel": false})",
	      "login needReport true", "login reportType 1", "login isAuth true", "spoil /tables/ garbage"})
		Online::Do(command);
	device.Start();
	// The steps stand in the order in which the login reaches them. The update is not forced, so
	// it can be declined; the tables arrive damaged once and are fetched again; the session runs
	// out just before the name is sent.
	for (const char *step : {"tap UpdateClientPanel/Image/Button_1", "tap UpdateClientPanel/Image/Button_2",
	                         "tap UpdateTabPanel/FinishUI/True", "see AssetSynchronizationPanel/FinishUI/Desc 同步完成",
	                         "tap AssetSynchronizationPanel/FinishUI/True", "type AuthPanel/NameInputField 安小岛",
	                         "type AuthPanel/IdNoInputField 11010120150101001X", "service expire",
	                         "tap AuthPanel/Button", "until StartUIPanel", "see AntiAddictionPanel/Text 未成年人"})
		device.Do(step);
	EXPECT_EQ(*HotUpdateVerify::TabVersion, "07300002");
	EXPECT_EQ(User().age, 11);
	// The log must hold neither the number typed in, nor the token, nor the identity, even after
	// failures.
	for (const std::string &secret :
	     {std::string("11010120150101001X"), System().LoginCallBack.access_token, DeskLogin::Identity()})
		EXPECT_EQ(device.Logged().find(secret), std::string::npos);
}

TEST(Login, TakesNewTablesWithoutANewProgram) {
	Device device;
	Online::Do("tables 07300002 word_stock");
	device.Start();
	device.Do("until StartUIPanel 20 tapping UpdateTabPanel/FinishUI/True");
	EXPECT_EQ(*HotUpdateVerify::TabVersion, "07300002");
}

TEST(Login, WithoutTheRealNameBeginsAgain) {
	Device device;
	Online::Do("login isAuth true");
	device.Start();
	device.Do("until AuthPanel");
	NodeRef first = Canvas::Node()->Child("AuthPanel");
	Online::Do("login isAuth true");
	device.Do("tap AuthPanel/Ret");
	// The reference turns false once its node is destroyed, which shows that the panel seen next
	// is a new one.
	EXPECT_FALSE(first);
	device.Do("until AuthPanel");
	EXPECT_FALSE(device.IsOpen("StartUIPanel"));
}

class LoginDataTest : public testing::Test {
protected:
	Game game;
	// A complete and valid answer with the given members put over it, so each test names only what
	// matters to it.
	static Json Data(const char *changes = "{}") {
		Json data = *Json::Parse(
		    R"({"userID": 7, "diamonds": "12", "needReport": true, "isAuth": "false", "lastLoginTime": "1", "openID": "o",
			"reportType": 0, "todayOnlineTime": "0", "age": 0, "realName": "", "email": "", "uname": "ann"})");
		Json changed = *Json::Parse(changes);
		for (auto &[name, value] : changed.Members()) data.Set(name, value);
		return data;
	}
	static bool Take(const char *changes) { return LoginData::AnalysisLoginData(Data(changes), LoginKind::Channel); }
};

// Each answer has one bad member among valid ones. It must be refused as a whole and leave the
// saved text unchanged, so everything has to be checked before anything is taken over.
TEST_F(LoginDataTest, ThatIsDamagedChangesNothing) {
	User().userID = "6";
	SaveGame(0, 1);
	std::string before = FileSaveData::Text();
	for (const char *damage :
	     {R"({"userID": ""})", R"({"userID": "7_1"})", R"({"diamonds": "many"})", R"({"diamonds": 3000000000})",
	      R"({"isAuth": "maybe"})", R"({"realName": null})", R"({"uname": null})", R"({"monthCard": "{}"})",
	      R"({"currency": []})", R"({"funcs_json": {"a": "b"}})", R"({"accumulateRecharge_6": 1})",
	      R"({"curTime": "soon"})"}) {
		// The 3000000000 diamonds are a proper number, but more than the 2147483647 that a signed
		// 32-bit value holds.
		EXPECT_FALSE(Take(damage)) << damage;
		EXPECT_EQ(FileSaveData::Text(), before) << damage;
	}
	EXPECT_EQ(LoadGame(0), 1);
}

// Numbers and whole objects may come as texts. Optional members that make no sense, such as
// tabNeed without a dash or a broken versionInfo, are left empty and do not spoil the login.
TEST_F(LoginDataTest, IsTakenOverAlsoFromTexts) {
	ASSERT_TRUE(Take(
	    R"({"funcs_json": "{\"Keldmoor_2_1100_Game\": 1}", "tabNeed": "nodash", "versionInfo": "{", "fixedRecommend": {"recommendPack": 3},
		"recommend": {"state": "0", "recommendPack": [{"state": 1}, {"state": 2}]}, "accumulateRecharge_6": 30, "accumulateEndTime": 999,
		"reissue": [{"info": "sorry", "itemsJson": [{"type": 1, "id": 2, "num": 3}]}], "preUnregTime": "5000"})"));
	const LoginCallBack &login = System().LoginCallBack;
	EXPECT_EQ(FileSaveData::Me->GProperty.Diamond, 12);
	EXPECT_TRUE(login.HasShopList && login.ShopList.Contains("Keldmoor_2_1100_Game"));
	EXPECT_TRUE(login.tabNeed.empty() && !login.versionInfo);
	EXPECT_EQ(login.recommend.state, "1");
	EXPECT_EQ(login.reissueList.at(0)->itemsJson.at(0)->num, 3);
	// Milliseconds become whole seconds on a clock eight hours ahead: 999 gives 0 + 28800, and the
	// 5000 below gives 5 + 28800 = 28805.
	EXPECT_EQ(System().accumulatedRechargeEndTime, 28800);
	EXPECT_EQ(System().logoutState.LogoutTime, 28805);
}

TEST_F(LoginDataTest, OfTheLastAccountReachesNoOther) {
	ASSERT_TRUE(Take(
	    R"({"funcs_json": {"Keldmoor_2_1100_Game": 1}, "accumulateRecharge_6": 30, "accumulateEndTime": 999, "hasMail": true,
		"resetNickName": {"nickName": "rude"}, "currency": {"101": 5}, "monthCard": {"stage": 1, "card": []},
		"reissue": [{"info": "sorry", "itemsJson": [{"type": 1, "id": 2, "num": 3}]}]})"));
	EXPECT_TRUE(*ResetNamePanel::forceResetNickname && *MonthCardManager::IsKnown);
	System().GetStartRewardTime = 20'000; // he has had his gift for starting from the game centre
	// Another user whose answer lacks all the optional members. What the first one left must be
	// reset, not merely not overwritten.
	ASSERT_TRUE(Take(R"({"userID": 8})"));
	EXPECT_EQ(System().GetStartRewardTime, 0);
	EXPECT_FALSE(*ResetNamePanel::forceResetNickname || *MonthCardManager::IsKnown);
	EXPECT_FALSE(*MailSystem::MailBoxSystem::globalHasSystemMail);
	EXPECT_TRUE(EntryUpdates::currency->IsNull());
	EXPECT_EQ(System().accumulatedRecharge, -1);
	EXPECT_FALSE(Login().HasShopList || !Login().ShopList.empty() || !Login().reissueList.empty());
}

TEST_F(LoginDataTest, SwitchesTheFestivalOnAndOff) {
	const auto &festival = *IslandAssassin::IslandAssassin::Instance;
	ASSERT_TRUE(Take(R"({"islandAssassin": {"activityIsEnable": 1, "openHolidyAddition": "1"}})"));
	EXPECT_TRUE(festival.ActivityIsEnable && festival.OpenHolidyAddition);
	// An answer that does not mention the festival switches it off.
	ASSERT_TRUE(Take("{}"));
	EXPECT_FALSE(festival.ActivityIsEnable || festival.OpenHolidyAddition);
}

TEST_F(LoginDataTest, AsksForADownloadOfWhatAnotherDeviceHasBackedUp) {
	constexpr int64_t Sent = 1'772'442'000; // on the game's clock
	// Makes the service's time in milliseconds from the game's in seconds, which is eight hours
	// ahead. For 1 minute: 1772442000 - 28800 + 60 = 1772413260, times 1000.
	auto madeAfter = [](int minutes) { return AsText((Sent - 8 * 3600 + minutes * 60) * 1000); };
	struct {
		const char *user;
		std::string known, newest;
		bool wasUnheard, isNeeded;
	} const cases[] = {
	    {"7", "50", "50", false, false},
	    {"7", "40", "50", false, true},
	    {"7", "", "50", false, true},
	    {"7", "60", "50", false, false}, // the service went back to an earlier state
	    {"8", "50", "50", false, true},
	    {"7", "40", madeAfter(1), true, false},
	    {"7", "40", madeAfter(30), true, true},
	    {"7", "40", madeAfter(-600), true, true},
	    {"7", "40", madeAfter(-1440), true, false},
	};
	// An unheard backup explains a newer one only if the times fit: one minute after it does, 30
	// minutes or 600 minutes before do not. At -1440 it fits again, since that is the backup noted
	// a day earlier.
	for (auto &[user, known, newest, wasUnheard, isNeeded] : cases) {
		User().userID = user;
		User().LastRaceTime = known;
		if (wasUnheard)
			for (int64_t sent : {Sent - 86400, Sent})
				ASSERT_TRUE(UploadNote::Write("8", sent, "a") && UploadNote::Write("7", sent, "b"));
		std::string data = R"({"recordID": "1", "lastRecTime": ")" + newest + "\"}";
		ASSERT_TRUE(Take(data.c_str()));
		EXPECT_EQ(System().LoginCallBack.IsNeedDownFile, isNeeded) << user << " " << known << " " << newest;
		// The answer for player 7 settles his notes whatever it said, while those of player 8 stay
		// for the checks below.
		EXPECT_FALSE(UploadNote::IsFor("7", {}));
	}
	// A digest, when there is one, decides: the same one fits even after 30 minutes, a different
	// one does not even after one. Without it, the time must be close.
	auto isFor = [](std::string made, const char *digest) {
		return UploadNote::IsFor("8", Json::Object().Set("lastRecTime", made).Set("recordDigest", digest));
	};
	EXPECT_TRUE(isFor(madeAfter(1), "")) << "another player's waits for him";
	EXPECT_TRUE(isFor(madeAfter(30), "a"));
	EXPECT_FALSE(isFor(madeAfter(1), "another device's"));
}

TEST(AreaData, SelectsByItsTags) {
	AreaData areas;
	auto fill = [&](const char *text) { return areas.Fill(*Json::Parse(text)); };
	for (const char *bad :
	     {"7", R"({"allAreaInfo": {}})", R"({"allAreaInfo": {"x": {"userID": 1}}})", R"({"allAreaInfo": {"0": 3}})"})
		EXPECT_FALSE(fill(bad)) << bad;
	// The last ID is a text and is accepted like a number. An ID of -1 marks an area without a
	// role.
	ASSERT_TRUE(fill(R"({"allAreaInfo": {"0": {"userID": 5}, "1": {"userID": -1}, "2": {"userID": "6"}}})"));
	// Choosing a tag also selects the first area of its list, or -1 when the list is empty.
	EXPECT_TRUE(areas.Choose(AreaData::Recent).empty());
	EXPECT_EQ(areas.currentSelectAreaID, -1);
	// Areas are listed from the highest number down, so 2 comes first and is selected.
	EXPECT_EQ(areas.Choose(AreaData::All), (std::vector{2, 1, 0}));
	EXPECT_EQ(areas.currentSelectAreaID, 2);
	// Filling again replaces the earlier areas. Area 2 is gone, and as 1 has no role, only 0 is
	// left under this tag.
	ASSERT_TRUE(fill(R"({"allAreaInfo": {"0": {"userID": 5}, "1": {"userID": -1}}})"));
	EXPECT_EQ(areas.Choose(AreaData::WithRole), std::vector{0});
	EXPECT_EQ(areas.currentSelectAreaID, 0);
}

} // namespace
