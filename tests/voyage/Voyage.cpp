// One game from an empty data folder to the last clue, played by the test player (docs/voyage.md).
// usage: voyage [--role 1|2] [--seed N] [--offline] [--aloud] [--keep FOLDER]
#include "engine/net/Network.h"
#include "game/save/GameInfoData.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/escape/EscapeClues.h"
#include "tables/maintask_def.h"
#include "tests/Game.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

#include <cstdio>
#include <filesystem>
#include <iostream>

namespace {

constexpr int LastTaskOfCoast = 24, LastTask = 30;
constexpr double SecondsBetweenKills = 11 * 60;

struct Options {
	int role = 1, seed = 1;
	bool offline = false, aloud = false;
	std::string keep; ///< a folder for the saves after each stage
};

/// The game, its player, and the stages of his way.
class Voyage {
public:
	explicit Voyage(Options options) : options(options) {
		player.thinksAloud = options.aloud;
		player.betweenSteps = [this] {
			if (Clock::Date() - lastKill > SecondsBetweenKills) Kill();
		};
	}

	/// Whether he came to the end.
	bool Sail() try {
		std::puts("minutes  in all  waiting  day  fights  deaths");
		Stage("the tutorial", [&] { Begin(); });
		Story(1, LastTaskOfCoast);
		Chain(FirstChain::FirstTask, FirstChain::LastTask, FirstChain::WorkOn);
		Stage(
		    "the stone table", [] { return WorldRecords::Progress().IsSearchStone; },
		    [&] { FirstChain::WorkOn(player, FirstChain::LastTask + 1); });
		Story(LastTaskOfCoast + 1, LastTask);
		Chain(SecondChain::FirstTask, SecondChain::LastTask, SecondChain::WorkOn);
		Stage(
		    "the chart", [] { return !Chart::HasClueToPlace(); }, [&] { Chart::PlaceClues(player); });
		std::printf("killed %d times; the longest wait took %.0f s\n", kills, player.longestWait);
		return true;
	} catch (const std::runtime_error &stuck) {
		std::string picture =
		    Format("voyage-{0}-{1}{2}-failed.png", options.role, options.seed, options.offline ? "-offline" : "");
		PlayHand().Do("shot " + picture);
		std::printf("stuck at %s (%s): %s\n", stage.c_str(), picture.c_str(), stuck.what());
		return false;
	}

private:
	void Begin() {
		if (options.offline)
			Network::Pretend(false);
		else
			game.GoOnline();
		Random::Seed(options.seed);
		for (const char *step : {"until StartUIPanel 12", "wait 1", "tap StartUIPanel/AgreementUI/True",
		                         "tap StartUIPanel/StartUI/AgreeTrueBtn", "tap StartUIPanel/StartUI/PrivacyTrueBtn",
		                         "tap StartUIPanel/StartUI/Start", "wait 1"})
			Finger::Do(step);
		for (int role = 1; role < options.role; role++) Finger::Do("tap SelectPeoplePanel/Right");
		Finger::Do("tap SelectPeoplePanel/True");
		Finger::Do("until MainPanel 120 tapping StoryPanel/Next StoryPanel/BG");
		player.FollowTutorial();
	}

	/// Without a save: what the game has not written by itself is lost.
	void Kill() {
		player.Note("is killed");
		game.Restart();
		if (options.offline) Network::Pretend(false);
		Random::Seed(options.seed * 1000 + ++kills);
		lastKill = Clock::Date();
		Finger::Do("resume");
	}

	void Story(int first, int last) {
		for (int task = first; task <= last; task++)
			Stage("task " + AsText(task), [&] { player.FollowStory(task + 1); });
	}

	/// A kill may throw him back to the task before, so he works on the one that he has.
	void Chain(int first, int last, void (*workOn)(Player &, int)) {
		auto present = [&] {
			for (const auto &[list, task] : GameInfoData::Me->SideTaskDic)
				if (task->TaskID >= first && task->TaskID <= last)
					return task->TaskID + (task->TaskState > MainTaskInfo::Done);
			return 0;
		};
		for (int task = first; task <= last; task++)
			Stage(
			    "side task " + AsText(task), [&] { return present() > task; },
			    [&] { present() ? workOn(player, present()) : player.Linger("the chain to begin"); });
	}

	void Stage(const std::string &name, const std::function<bool()> &isReached, const std::function<void()> &step) {
		Stage(name, [&] { player.Pursue(isReached, step); });
	}

	void Stage(const std::string &name, const std::function<void()> &play) {
		stage = name;
		double since = Clock::Date(), waits = player.allWaits;
		int fights = player.fights, deaths = player.deaths;
		play();
		std::printf("%7.1f %7.1f %8.1f %4d %7d %7d  %s\n", (Clock::Date() - since) / 60, (Clock::Date() - began) / 60,
		            (player.allWaits - waits) / 60, PlayerData::GetWorldInfo()->Day(), player.fights - fights,
		            player.deaths - deaths, name.c_str());
		std::fflush(stdout);
		if (!options.keep.empty()) Keep(options.keep + "/" + name);
	}

	void Keep(const std::string &folder) {
		Finger::Do("later 1s");
		std::filesystem::create_directories(folder);
		std::filesystem::copy(game.data.path, folder, std::filesystem::copy_options::recursive);
	}

	Options options;
	Game game;
	Player player;
	std::string stage;
	double began = Clock::Date(), lastKill = began;
	int kills = 0;
};

} // namespace

int main(int count, char **arguments) {
	Options options;
	for (int i = 1; i < count; i++) {
		std::string_view option = arguments[i];
		if (option == "--role" && i + 1 < count)
			options.role = ToInt(arguments[++i]);
		else if (option == "--seed" && i + 1 < count)
			options.seed = ToInt(arguments[++i]);
		else if (option == "--keep" && i + 1 < count)
			options.keep = arguments[++i];
		else if (option == "--offline")
			options.offline = true;
		else if (option == "--aloud")
			options.aloud = true;
		else
			return std::puts("usage: voyage [--role 1|2] [--seed N] [--offline] [--aloud] [--keep FOLDER]"), 2;
	}
	return Voyage(options).Sail() ? 0 : 1;
}
