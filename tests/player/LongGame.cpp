#include "tests/player/LongGame.h"

#include "engine/base/Jobs.h"
#include "engine/files/Files.h"
#include "engine/net/Network.h"
#include "game/app/Log.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/files/SlotFile.h"
#include "game/world/WorldBaseInfo.h"
#include "service/Service.h"
#include "tests/owned/Entry.h"
#include "tests/player/Finger.h"

#include <filesystem>
#include <fstream>

LongGame::LongGame(Course course, std::function<void()> look) : course(course), chance(uint32_t(course.seed)) {
	if (course.isOnline) game.GoOnline();
	SetUpMachine();
	player.isTimeOver = [this] { return IsTimeOver(); };
	player.betweenSteps = [this, look = std::move(look)] {
		if (look) look();
		if (player.isTimeOver()) Kill();
	};
}

/// Where something is taken or given. In each run of the game the first answer of one of them is late.
static constexpr const char *Exchanges[] = {"/mail/receiveMail",         "/match/challengeResult",
                                            "/match/reportScore2",       "/match/getRewardList",
                                            "/match/occupyIslandResult", "/match/reportMuseumIntrusionResult",
                                            "/match/getAllInfo",         "/match/receiveMuseumResource"};
static constexpr int Lateness = 20;   ///< seconds
static constexpr int WrongClocks = 4; ///< after every fourth kill the game is also tried with a wrong clock

/// While an answer is late, or soon after it has come, the game ends.
bool LongGame::IsTimeOver() {
	constexpr int Unusual = 24; // most answers come with the next frame
	bool isWaiting = Finger::See("LoadingPanel") || Finger::See("PayStateHintPanel");
	framesOfWaiting = isWaiting ? framesOfWaiting + 1 : 0;
	if (framesOfWaiting == Unusual)
		ends = std::min(ends, Clock::Date() + std::uniform_real_distribution(0.0, 2.0 * Lateness)(chance));
	return Clock::Date() > ends;
}

void LongGame::SetUpMachine() {
	if (!course.isOnline) Network::Pretend(false);
	WorkAtOnce();
	Random::Seed(course.seed * 1000 + kills);
	ends = Clock::Date() + course.minutesBetweenKills * 60 * std::uniform_real_distribution(0.5, 1.5)(chance);
	framesOfWaiting = 0;
	if (course.isOnline) DelayAnswer(Exchanges[kills % std::size(Exchanges)]);
}

void LongGame::DelayAnswer(const std::string &request) { Service::Do(Format("spoil {0} late {1}", request, Lateness)); }

void LongGame::RequireCleanLog() {
	constexpr std::string_view OntoCauseway = "打开了原新地图"; // is logged each time, and is no fault
	std::ifstream log(Log::GetLogPath());
	for (std::string line; std::getline(log, line);)
		if (line.find("Error  :") != line.npos && !line.ends_with(OntoCauseway))
			throw std::runtime_error("the game logged: " + line);
}

void LongGame::Kill() {
	constexpr int MostLost = 5 * 60 * 200; // five minutes of play, in world seconds
	player.Note("is killed");
	RequireCleanLog();
	int64_t time = PlayerData::GetWorldInfo()->TheWorldTimeLong;
	bool isCalm = !PlayerData::Me->homeInvasion->InvasionIsHappen; // else beasts go on with their work there
	if (kills % WrongClocks == 0 && isCalm) TryWrongClock();
	Restart();
	if (PlayerData::GetWorldInfo()->TheWorldTimeLong >= time - MostLost) return;
	std::printf("a save is lost\n");
	slips++;
}

void LongGame::GoOnFrom(const std::string &folder) {
	using enum std::filesystem::copy_options;
	double date = Clock::Date();
	Engine::End(); // the service has its files open, and would crash
	std::filesystem::copy(folder, game.data.path, recursive | overwrite_existing);
	Clock::SetDate(date);
	Restart();
}

Owned LongGame::Start(double date) {
	Clock::SetDate(date);
	game.Restart();
	SetUpMachine();
	Finger::Do("until StartUIPanel 30"); // only now the game knows its slots
	return Owned::Saved(FileSaveData::Me->FolderOf(FileSaveData::Me->ReadSaveID));
}

void LongGame::TellSlips(const Owned &saved) {
	Finger::WaitFor([] { return !Owned::AwaitsOrders(); }, 10);
	for (auto &[slip, isKnown] : Entry::Slips(saved, Owned::Now())) {
		std::printf("%s: %s\n", isKnown ? "as is known" : "by itself there changed", slip.c_str());
		slips += !isKnown || course.isStrict;
	}
}

void LongGame::Restart() {
	kills++;
	Owned saved = Start(Clock::Date());
	Finger::Do("resume");
	TellSlips(saved);
}

void LongGame::GoOnline(bool online) {
	RequireCleanLog();
	course.isOnline = online;
	game.StartsOnline(online);
	Restart();
}

void LongGame::TryWrongClock() {
	using enum std::filesystem::copy_options;
	constexpr double Day = 24 * 3600, WrongDates[] = {30 * Day, 100 * Day, 370 * Day};
	double date = Clock::Date();
	Engine::End(); // nobody writes any more
	TempFolder kept;
	std::filesystem::copy(game.data.path, kept.path, recursive | overwrite_existing);

	Owned saved = Start(date + WrongDates[kills / WrongClocks % std::size(WrongDates)]);
	Finger::Do("resume");
	Finger::Pass(3);
	Finger::Do("later 1s"); // which saves
	Start(date);
	Finger::Do("resume");
	TellSlips(saved);

	Engine::End();
	Files::Remove(game.data.path);
	std::filesystem::copy(kept.path, game.data.path, recursive);
	Clock::SetDate(date);
}

size_t LongGame::Checksum() {
	std::string text;
	for (const SlotFile &file : SlotFile::All()) text += file.Text(0, nullptr);
	return std::hash<std::string>()(text);
}

void LongGame::Keep(const std::string &folder) const {
	Finger::Do("later 1s");
	std::filesystem::remove_all(folder); // he may have been at this stage before
	std::filesystem::create_directories(folder);
	std::filesystem::copy(game.data.path, folder, std::filesystem::copy_options::recursive);
}
