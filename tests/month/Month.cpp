// A month after the story: the test player comes back every evening for half an hour (docs/month.md).
#include "engine/base/Texts.h"
#include "game/fight/snapshots/CombatPower.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"
#include "game/units/PetData.h"
#include "tests/SourceFolder.h"
#include "tests/month/Belongings.h"
#include "tests/month/Pastimes.h"
#include "tests/player/Finger.h"
#include "tests/player/LongGame.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

#include <cstdio>
#include <numeric>

namespace {

constexpr const char *Usage = "usage: month [--days N] [--seed N] [--kill MINUTES] [--from FOLDER] [--keep FOLDER] "
                              "[--only NAME] [--strict] [--aloud]";

struct Options {
	int days = 30, seed = 1, minutesBetweenKills = 17;
	std::string from = SourceFolder() + "/tests/game/save/played/end-of-the-story";
	std::string keep; ///< a folder for the last save
	std::string only; ///< names of pastimes, to try them out
	bool isStrict = false, aloud = false;
};

/// What one pastime has taken and given.
struct Account {
	int firstDay = 0, goalDay = 0, rounds = 0;
	int lastDay = 0; ///< on which he had enough of it
	double minutes = 0;
	int strength = 0;
	Belongings gains;
};

class Month {
public:
	explicit Month(Options options)
	    : options(options), course({options.seed, true, double(options.minutesBetweenKills), options.isStrict}),
	      accounts(AllPastimes().size()) {
		course.player.thinksAloud = options.aloud;
	}

	bool Live() try {
		course.GoOnFrom(options.from);
		Finger::Do(Format("later {0}s", int(SecondsUntilFirstEvening())));
		for (day = 1; day <= options.days; day++) {
			if (day == WithoutConnection || day == WithoutConnection + 1) course.GoOnline(day != WithoutConnection);
			Records<PropInfo> bag = day == WithEmptyBag ? EmptyBag() : Records<PropInfo>();
			SpendEvening();
			for (const auto &prop : bag) BackpackModule::PutInBackpack(prop);
			evenings.push_back(Strength());
			Finger::Do(Format("later {0}s", int(SecondsUntilEvening())));
		}
		LongGame::RequireCleanLog();
		Print();
		if (!options.keep.empty()) course.Keep(options.keep);
		return AllGoalsReached() && course.slips == 0;
	} catch (const std::runtime_error &stuck) {
		std::string picture = Format("month-{0}-failed.png", options.seed);
		PlayHand().Do("shot " + picture);
		Print();
		std::printf("stuck on day %d at %s (%s): %s\n", day, present.c_str(), picture.c_str(), stuck.what());
		return false;
	}

private:
	enum Evening { WithoutConnection = 9, WithEmptyBag = 25 };

	/// Gives what lay there. The coins stay, since the service counts them.
	static Records<PropInfo> EmptyBag() {
		auto &bag = PlayerData::GetbackpackInfo()->PropList;
		auto coins = std::ranges::partition(bag, [](auto &prop) { return prop->Type != PropType::Token; });
		Records<PropInfo> taken(bag.begin(), coins.begin());
		bag.erase(bag.begin(), coins.begin());
		Finger::Do("later 1s"); // which saves, or it would all be back after the next kill
		return taken;
	}

	void SpendEvening() {
		constexpr double HalfAnHour = 30 * 60;
		double begin = Clock::Date();
		rounds = 0;
		auto isOver = [&] { return Clock::Date() - begin > HalfAnHour; };
		while (!isOver()) {
			int chosen = Choose();
			present = chosen < 0 ? "nothing" : AllPastimes()[chosen].name;
			if (chosen < 0) {
				constexpr double Patience = 5 * 60;
				double idle = Clock::Date();
				course.player.Pursue([&] { return Clock::Date() - idle > Patience || Choose() >= 0; },
				                     [&] { Finger::Pass(10); });
				if (Choose() < 0) break;
				continue;
			}
			Enjoy(AllPastimes()[chosen], accounts[chosen], isOver);
		}
		if (!isOver()) course.player.Note("goes home early");
		bool isOfInterest = day == WithoutConnection && options.only.empty();
		if (isOfInterest && rounds == 0) throw std::runtime_error("without a connection there is nothing to do");
	}

	bool IsChosen(const Pastime &pastime) const {
		return options.only.empty() || options.only.find(pastime.name) != std::string::npos;
	}

	/// What he has not seen yet, then what he has spent the least time with.
	int Choose() const {
		int best = -1;
		for (size_t i = 0; i < accounts.size(); i++) {
			const Pastime &pastime = AllPastimes()[i];
			if (!IsChosen(pastime) || accounts[i].lastDay == day || !pastime.isOffered()) continue;
			if (pastime.isUrgent()) return int(i);
			if (best < 0 || accounts[i].minutes < accounts[best].minutes) best = int(i);
		}
		return best;
	}

	void Enjoy(const Pastime &pastime, Account &account, const std::function<bool()> &isOver) {
		course.player.Note("turns to " + pastime.name);
		double begin = Clock::Date();
		int strength = Strength(), roundsBefore = rounds;
		Belongings before = Belongings::Now();
		if (!account.firstDay) account.firstDay = day;
		try {
			course.player.Pursue([&] { return rounds > roundsBefore || isOver() || !pastime.isOffered(); },
			                     [&] { rounds += Play(pastime); });
		} catch (const EnoughForToday &reason) {
			course.player.Note(reason.what());
			account.lastDay = day;
		} catch (const std::runtime_error &) {
			// What needs the service tells him so, and has to let him go.
			if (day != WithoutConnection) throw;
			course.player.Note(Format("leaves {0} for another day", pastime.name));
			course.player.Pursue([] { return Screens::TopDialog().empty(); }, [] {});
			account.lastDay = day;
		}
		account.rounds += rounds - roundsBefore;
		account.minutes += (Clock::Date() - begin) / 60;
		account.strength += Strength() - strength;
		account.gains += Belongings::Now() - before;
		if (!account.goalDay && pastime.isGoalReached()) account.goalDay = day;
	}

	/// A step of it. He first comes back from where he had set out for last evening, or before a kill.
	bool Play(const Pastime &pastime) {
		bool isAway = Screens::IsExploring() && !pastime.isUrgent();
		if (isAway) Screens::LeaveExploration();
		return !isAway && pastime.play(course.player);
	}

	/// Of himself and his five strongest companions.
	static int Strength() {
		std::vector<int> pets;
		for (const auto &pet : PlayerData::GetPetHouse()) pets.push_back(CombatPower::GetCombat(*pet, false));
		std::ranges::sort(pets, std::greater());
		pets.resize(5);
		return std::accumulate(pets.begin(), pets.end(), CombatPower::GetCombat(*PlayerData::GetHero()));
	}

	/// A Monday in May: a new month and another festival begin two weeks later.
	static double SecondsUntilFirstEvening() {
		constexpr double FirstEvening = 1779104400; // 2026-05-18 19:40 on the clock of UTC+8
		return std::max(FirstEvening - Clock::Date(), 0.0);
	}
	/// He comes at twenty to eight, on the player's own clock.
	static double SecondsUntilEvening() {
		constexpr int Day = 24 * 3600, Evening = 19 * 3600 + 40 * 60;
		int now = int((int64_t(Clock::Date()) + TimeSystem::ZoneAhead) % Day);
		return (Evening - now + Day) % Day;
	}

	bool AllGoalsReached() const {
		bool all = true;
		for (size_t i = 0; i < accounts.size(); i++) {
			if (accounts[i].goalDay || !IsChosen(AllPastimes()[i])) continue;
			std::printf("%s did not bring what a first evening should\n", AllPastimes()[i].name.c_str());
			all = false;
		}
		return all;
	}

	void Print() const {
		std::puts("first day  goal  rounds  minutes  strength   gold");
		for (size_t i = 0; i < accounts.size(); i++) {
			const Account &each = accounts[i];
			std::printf("%9d %5d %7d %8.1f %9d %6d  %s: %s\n", each.firstDay, each.goalDay, each.rounds, each.minutes,
			            each.strength, each.gains.Worth(), AllPastimes()[i].name.c_str(), each.gains.Best(4).c_str());
		}
		std::printf("his strength, evening after evening:");
		for (int strength : evenings) std::printf(" %d", strength);
		std::printf("\nseed %d: killed %d times, died %d times; the saved game has the checksum %zx\n", options.seed,
		            course.kills, course.player.deaths, LongGame::Checksum());
	}

	Options options;
	LongGame course;
	std::vector<Account> accounts; ///< as the pastimes
	std::vector<int> evenings;
	std::string present;
	int day = 0, rounds = 0; ///< of this evening
};

} // namespace

int main(int count, char **arguments) {
	Options options;
	for (int i = 1; i < count; i++) {
		std::string_view option = arguments[i];
		bool hasValue = i + 1 < count;
		if (option == "--aloud")
			options.aloud = true;
		else if (option == "--strict")
			options.isStrict = true;
		else if (option == "--days" && hasValue)
			options.days = ToInt(arguments[++i]);
		else if (option == "--seed" && hasValue)
			options.seed = ToInt(arguments[++i]);
		else if (option == "--kill" && hasValue)
			options.minutesBetweenKills = ToInt(arguments[++i]);
		else if (option == "--from" && hasValue)
			options.from = arguments[++i];
		else if (option == "--keep" && hasValue)
			options.keep = arguments[++i];
		else if (option == "--only" && hasValue)
			options.only = arguments[++i];
		else
			return std::puts(Usage), 2;
	}
	return Month(options).Live() ? 0 : 1;
}
