#pragma once

#include "service/Feature.h"

#include <algorithm>

/// The Summit: each week a cup for every area. This is what the cup holds, its rounds, and their calendar.
namespace Service::Summit {

constexpr int FirstWeek = 2872; ///< of the first cup, from Monday, 6 January 2025 on
constexpr int FirstPoints = 100, PointsForWin = 20, PointsForLoss = -10;
constexpr int Rounds = 9, Evenings = 4;
constexpr int EndOf[Evenings] = {3, 5, 7, Rounds}; ///< the first round after each evening

enum Phase { Rests, Starts, IsCalled, Arranges, IsReady, Fights, HasFought };
enum Result { Open, Won, Lost, HadNoFoe };

struct Entrant {
	int64_t user = 0;
	int strength = 0, points = FirstPoints;
	int rank = 0; ///< 0 while he is in
	bool hadBye = false, isReady = false, hasQuit = false;
	int head = 0, headRing = 0, skin = 0;

	bool IsIn() const { return rank == 0; }
};

/// As it is kept.
struct Cup {
	int area = 0, week = 0;
	int round = 0; ///< the next one, which the game calls "ms"
	std::vector<Entrant> entrants;

	// The battles of one player; all others are drawn. He alone can be at this desk. Until the next evening it is known
	// who fought.
	int64_t player = 0;
	int phase = Rests, result = Open;
	int seconds = 0;            ///< of the countdown that runs
	int turn = 0;               ///< only the step that was announced last counts
	int64_t pushes = 0;         ///< so many have been sent
	std::vector<int64_t> pairs; ///< of this round; the last of an odd number has a bye

	bool IsOver() const { return round >= Rounds; }
	int Evening() const { return int(std::ranges::upper_bound(EndOf, round) - EndOf); }
	Entrant *Find(int64_t user) {
		auto found = std::ranges::find(entrants, user, &Entrant::user);
		return found == entrants.end() ? nullptr : &*found;
	}
	/// Who is still in, the best first.
	std::vector<Entrant *> In() {
		std::vector<Entrant *> in;
		for (Entrant &entrant : entrants)
			if (entrant.IsIn()) in.push_back(&entrant);
		std::ranges::sort(in, {}, [](Entrant *one) { return std::tuple(-one->points, -one->strength, one->user); });
		return in;
	}
	/// Null without a battle under way.
	Entrant *Foe() {
		auto found = std::ranges::find(pairs, player);
		if (phase <= Starts || found == pairs.end()) return nullptr;
		size_t foe = size_t(found - pairs.begin()) ^ 1;
		return foe < pairs.size() ? Find(pairs[foe]) : nullptr;
	}
};

// Keeping it

/// With all rivals, when nobody has asked for it before. After a wrong date, with the evenings that are still to come.
Cup Load(State &state, int area, int week);
void Keep(State &state, const Cup &cup);
/// From what is kept.
Cup Read(int area, int week, const Json &from);

// The calendar

/// When an evening begins.
int64_t StartOf(int week, int evening);

enum Stage { BeforeEntry, Entry, Closed, Preparation, Battles, Between, Over };
/// The game calls it "state".
int StageOf(const Cup &cup, int64_t now);

// Rounds

/// Neighbours meet. Of an odd number one by chance has no foe, and nobody twice while others never had that luck.
void Pair(State &state, Cup &cup);
/// On the lowest rank that is free.
void PutOut(Cup &cup, Entrant &entrant);
/// The winners of all battles go on, and the player by his result.
void EndRound(State &state, Cup &cup);
/// Without anybody who looks on.
void DrawEvening(State &state, Cup &cup, int evening);
/// The next evening, for which nobody came. When the date turns out to have been wrong, it is still to come.
void DrawUnseen(State &state, Cup &cup);
/// Somebody has come, so the evenings before are over for good.
void BelieveDate(State &state, const Cup &cup);

} // namespace Service::Summit
