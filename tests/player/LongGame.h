#pragma once

#include "tests/Game.h"
#include "tests/owned/Owned.h"
#include "tests/player/Player.h"

#include <random>

/// A game that the test player plays for hours. Every few minutes it is killed without a save, wherever he is, and
/// started again; what he owned in the last save must be there then. One seed gives one course, however fast the disk
/// and the processors are.
class LongGame {
public:
	struct Course {
		int seed = 1;
		bool isOnline = true;
		double minutesBetweenKills = 11; ///< on the average
		bool isStrict = false;           ///< what is known to slip counts, too
	};

	Game game;
	Player player;
	int kills = 0;
	int slips = 0; ///< things that changed by themselves at an entry. Each has been told

	/// `look` is called between his steps.
	explicit LongGame(Course course, std::function<void()> look = {});

	/// What the game has not written by itself is lost.
	void Kill();
	/// The game is started again, with the service or without it.
	void GoOnline(bool online);
	/// Puts that data folder in place of the present one, and enters its game.
	void GoOnFrom(const std::string &folder);
	/// Of play, and of the days in between.
	double Minutes() const { return (Clock::Date() - began) / 60; }
	/// The log begins anew with each start of the game.
	static void RequireCleanLog();
	/// The next answer to that request comes twenty seconds late. Soon after, or before, the game may be killed.
	static void DelayAnswer(const std::string &request);
	/// Of all that is saved.
	static size_t Checksum();
	/// Saves, and copies the data folder.
	void Keep(const std::string &folder) const;

private:
	bool IsTimeOver();
	/// As far as the title. Gives what the save holds that is about to be entered.
	Owned Start(double date);
	void Restart();
	void TellSlips(const Owned &saved);
	/// One start with a wrong date in between costs him nothing. Nothing of it is kept.
	void TryWrongClock();
	/// After each start.
	void SetUpMachine();

	Course course;
	std::minstd_rand chance;
	double began = Clock::Date(), ends = 0; ///< dates; the second is that of the next kill
	int framesOfWaiting = 0;                ///< for the service
};
