// One game from an empty data folder to the last clue, played by the test player (docs/voyage.md).
#include "game/save/PlayerData.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/player/Finger.h"
#include "tests/player/LongGame.h"
#include "tests/voyage/Aims.h"
#include "tests/voyage/Novelties.h"

#include <cstdio>

namespace {

constexpr const char *Usage =
    "usage: voyage [--role 1|2] [--seed N] [--kill MINUTES] [--offline] [--aloud] [--keep FOLDER]";

struct Options {
	int role = 1, seed = 1;
	int minutesBetweenKills = 11;
	bool offline = false, aloud = false;
	std::string keep; ///< a folder for the saves after each stage
};

/// What one aim has taken.
struct Stage {
	std::string name;
	double minutes = 0, waiting = 0, doneAt = 0;
	int day = 0, fights = 0, deaths = 0;
};

/// The game, its player, and the stages of his way.
class Voyage {
public:
	// The names in this list mean the parameter, not the member. The callback runs on this very
	// object, so a Voyage must stay where it was built.
	explicit Voyage(Options options)
	    : options(options), course({options.seed, !options.offline, double(options.minutesBetweenKills)},
	                               [this] { novelties.Look(course.Minutes()); }) {
		player.thinksAloud = options.aloud;
	}

	/// Whether he came to the end.
	bool Sail() try {
		Spend("the tutorial", [&] { Begin(); });
		// Aims are told apart by their address below, so this list must neither change nor move
		// during the voyage.
		const std::vector<Aim> aims = AllAims();
		while (const Aim *aim = PresentAim(aims))
			Spend(aim->name, [&] {
				// Ends as soon as another aim is the present one, be it a later one or an earlier
				// one that was lost again.
				player.Pursue([&] { return PresentAim(aims) != aim; },
				              [&] {
					              // Asked again right before the step, so that none is taken for
					              // an aim that has just been reached or has to wait.
					              if (PresentAim(aims) == aim) aim->step(player);
				              });
			});
		LongGame::RequireCleanLog();
		PrintStages();
		PrintFigures();
		// Slips fail the voyage even when he has reached the last aim.
		return course.slips == 0;
	} catch (const std::runtime_error &stuck) {
		// Role 2 with seed 7 and no network gives "voyage-2-7-offline-failed.png". Exceptions that
		// are not runtime errors pass through.
		std::string picture =
		    Format("voyage-{0}-{1}{2}-failed.png", options.role, options.seed, options.offline ? "-offline" : "");
		PlayHand().Do("shot " + picture);
		// The stage he is stuck in is not in this table, since Spend adds it only after its play
		// has returned. The line below names it.
		PrintStages();
		std::printf("stuck at %s (%s): %s\n", stage.c_str(), picture.c_str(), stuck.what());
		return false;
	}

private:
	void Begin() {
		for (const char *step : {"until StartUIPanel 12", "wait 1", "tap StartUIPanel/AgreementUI/True",
		                         "tap StartUIPanel/StartUI/AgreeTrueBtn", "tap StartUIPanel/StartUI/PrivacyTrueBtn",
		                         "tap StartUIPanel/StartUI/Start", "wait 1"})
			Finger::Do(step);
		// The first role needs no tap, the second needs one.
		for (int role = 1; role < options.role; role++) Finger::Do("tap SelectPeoplePanel/Right");
		Finger::Do("tap SelectPeoplePanel/True");
		Finger::Do("until MainPanel 120 tapping StoryPanel/Next StoryPanel/BG");
		player.FollowTutorial();
	}

	/// Books what it takes on that stage, which then is the last of the list.
	void Spend(const std::string &name, const std::function<void()> &play) {
		constexpr double LongestVoyage = 8 * 60; // minutes
		// Set before anything can throw, as Sail names it when he is stuck.
		stage = name;
		// Looked at only when a stage begins: this ends a voyage that keeps changing between aims,
		// not one that stays within a single aim.
		if (course.Minutes() > LongestVoyage) throw std::runtime_error("he goes round in circles");
		Stage spent{name};
		// A stage he returns to goes on from its earlier sums and moves to the end. With 3 fights
		// before and 2 now, it stays one row with 5.
		if (auto earlier = std::ranges::find(stages, name, &Stage::name); earlier != stages.end()) {
			spent = *earlier;
			stages.erase(earlier);
		}
		player.Note("turns to " + name);
		// The player's counters run through the whole game, so a stage gets the difference between
		// their values before and after it.
		double since = course.Minutes(), waits = player.allWaits;
		int fights = player.fights, deaths = player.deaths;
		play();
		spent.minutes += course.Minutes() - since;
		// Waits are counted in seconds and booked in minutes: 90 become 1.5.
		spent.waiting += (player.allWaits - waits) / 60;
		spent.fights += player.fights - fights;
		spent.deaths += player.deaths - deaths;
		// Time and day are those of the latest visit and are replaced, not added up.
		spent.doneAt = course.Minutes();
		spent.day = PlayerData::GetWorldInfo()->Day();
		stages.push_back(spent);
		if (!options.keep.empty()) course.Keep(options.keep + "/" + name);
	}

	void PrintStages() const {
		std::puts("minutes  in all  waiting  day  fights  deaths");
		for (const Stage &each : stages)
			std::printf("%7.1f %7.1f %8.1f %4d %7d %7d  %s\n", each.minutes, each.doneAt, each.waiting, each.day,
			            each.fights, each.deaths, each.name.c_str());
	}

	void PrintFigures() const {
		std::printf("killed %d times; the longest wait took %.0f s\n", course.kills, player.longestWait);
		std::printf("in the first two hours nothing new opened for %s\n", novelties.LongestLull().c_str());
		std::printf("his health fell to %.0f %%, his food to %.0f %%, his companion's to %.0f %%; he ate %d times and "
		            "slept %d times\n",
		            100 * player.leastHealth, 100 * player.leastFood, 100 * player.leastFeed, player.meals,
		            player.nights);
		std::printf("the saved game has the checksum %zx\n", LongGame::Checksum());
	}

	Options options;
	Novelties novelties;
	// Must stand below novelties, which its callback uses: members are built in this order and
	// destroyed in reverse.
	LongGame course;
	// Refers into course and so has to come after it.
	Player &player = course.player;
	std::vector<Stage> stages;
	std::string stage;
};

} // namespace

int main(int count, char **arguments) {
	Options options;
	for (int i = 1; i < count; i++) {
		std::string_view option = arguments[i];
		// An option that lacks its value matches no branch and ends in the usage text with exit
		// code 2.
		if (option == "--role" && i + 1 < count)
			options.role = ToInt(arguments[++i]);
		else if (option == "--seed" && i + 1 < count)
			options.seed = ToInt(arguments[++i]);
		else if (option == "--kill" && i + 1 < count)
			options.minutesBetweenKills = ToInt(arguments[++i]);
		else if (option == "--keep" && i + 1 < count)
			options.keep = arguments[++i];
		else if (option == "--offline")
			options.offline = true;
		else if (option == "--aloud")
			options.aloud = true;
		else
			return std::puts(Usage), 2;
	}
	// 0 for a voyage without slips to the end, 1 for any other.
	return Voyage(options).Sail() ? 0 : 1;
}
