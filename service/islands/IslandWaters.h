#pragma once

#include "service/Feature.h"

#include <map>

namespace CSV {
class island_def;
}

namespace Service {

/// The islands of an area, channel by channel: who holds them, who waits for them, who fights for one right now, and
/// what the rivals do. Reading them brings them up to date; what a request changes has to be kept.
class IslandWaters {
public:
	static constexpr int Special = 1000; ///< the channel where tiles decide
	static constexpr int64_t Nobody = -1, GivenUp = -2;

	/// A place in an island's queue. Power is the strength of a line-up, or the milliseconds that the tiles took.
	struct Waiting {
		int64_t user = 0;
		bool hasWon = false;
		int rounds = 0, power = 0;
	};
	struct Island {
		int id = 0;         ///< channel × 1000 + row of island_def
		int64_t holder = 0; ///< 0 for nobody
		int64_t since = 0;
		int power = 0;
		int64_t fighter = 0, fightSince = 0; ///< a player whose fight is on; 0 for none
		std::vector<Waiting> queue;          ///< the first of them comes next

		const CSV::island_def &Row() const;
		bool IsSpecial() const { return id / 1000 == Special; }
		int Rate() const;    ///< minutes for one yield
		int64_t End() const; ///< of the present stay
		int64_t ProtectedUntil() const;
		const Waiting *Find(int64_t user) const;
	};

	IslandWaters(State &state, int area);
	void Keep();

	static const Json &Rules();
	static std::vector<int> Channels(); ///< all are open
	static bool IsTruce(int64_t time);

	std::vector<Island> &All() { return islands; }
	Island *Find(int id); ///< null for none
	/// The islands that a player holds, or for which he waits.
	std::vector<int> HeldBy(int64_t user) const;
	std::vector<int> AwaitedBy(int64_t user) const;

	/// Ends a stay without a fight, and pays it. `why` is Nobody or GivenUp. The first of the queue moves in.
	void End(Island &island, int64_t time, int64_t why);
	/// Gives the island to who has won it. His harvest, in minutes, comes off what the one before him is paid.
	int Take(Island &island, int64_t winner, int power, int64_t time);
	/// False when the queue has no room for him. He may take the place of somebody who fared worse.
	bool Join(Island &island, const Waiting &candidate, int64_t time);
	/// The fight for it is over, or was given up.
	void EndFight(Island &island, int64_t time);
	/// A rival takes it now, whoever holds it. False when none of them has a place left.
	bool Raid(Island &island);

	/// The line-up with which somebody holds an island or waits for it. Rivals always have theirs.
	Json CrewOf(const Island &island, int64_t user);
	void KeepCrew(const Island &island, int64_t user, const Json &crew);

	/// What a player still has to be paid ("income") or told ("record").
	static void Tell(State &state, int64_t user, std::string_view kind, const Json &entry);
	/// All of that, in the order in which it happened: each with its "kind", and its "entry" as a text.
	static std::vector<Json> TakeNews(State &state, int64_t user);

private:
	void Read();
	void Live(int64_t now);
	void EndStays(int64_t until);
	void MoveIn(Island &island, int64_t time);
	void MoveRivals(int channel, int64_t time);
	void Settle(Island &island, int64_t user, int power, int64_t time);
	void Dismiss(Island &island, int64_t time, int role, int64_t other);
	bool SparesOne(int channel, int64_t time) const;
	int64_t IDOf(const Json &rival) const; ///< by his number
	/// One who may still hold another island; 0 for none.
	int64_t ChooseRival(int channel);
	int PowerOf(int64_t rival, int channel) const;
	bool Wins(int power, const Island &island);
	void Score(int64_t user, int points, int64_t time);

	State &state;
	const int area;
	int64_t until = 0; ///< everything before that has happened
	std::vector<Island> islands;
	std::map<int64_t, int64_t> raids; ///< when a rival last attacked a player
};

using Island = IslandWaters::Island;

} // namespace Service
