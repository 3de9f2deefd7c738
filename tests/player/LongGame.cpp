#include "tests/player/LongGame.h"

#include "engine/base/Jobs.h"
#include "engine/net/Network.h"
#include "game/app/Log.h"
#include "game/save/PlayerData.h"
#include "game/save/files/SlotFile.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/player/Finger.h"

#include <filesystem>
#include <fstream>

LongGame::LongGame(Course course, std::function<void()> look) : course(course) {
	if (course.isOnline) game.GoOnline();
	SetUpMachine();
	player.betweenSteps = [this, look = std::move(look)] {
		if (look) look();
		if (Clock::Date() - lastKill > this->course.minutesBetweenKills * 60) Kill();
	};
}

void LongGame::SetUpMachine() const {
	if (!course.isOnline) Network::Pretend(false);
	WorkAtOnce();
	Random::Seed(course.seed * 1000 + kills);
}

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
	Restart();
	if (PlayerData::GetWorldInfo()->TheWorldTimeLong < time - MostLost) throw std::runtime_error("a save is lost");
}

void LongGame::GoOnFrom(const std::string &folder) {
	using enum std::filesystem::copy_options;
	std::filesystem::copy(folder, game.data.path, recursive | overwrite_existing);
	Restart();
}

void LongGame::Restart() {
	game.Restart();
	kills++;
	SetUpMachine();
	lastKill = Clock::Date();
	Finger::Do("resume");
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
