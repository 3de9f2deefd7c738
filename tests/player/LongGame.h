#pragma once

#include "tests/Game.h"
#include "tests/player/Player.h"

/// A game that the test player plays for hours. Every few minutes it is killed without a save, between two of his steps,
/// and started again. One seed gives one course, however fast the disk and the processors are.
class LongGame {
public:
	struct Course {
		int seed = 1;
		bool isOnline = true;
		double minutesBetweenKills = 11;
	};

	Game game;
	Player player;
	int kills = 0;

	/// `look` is called between his steps.
	explicit LongGame(Course course, std::function<void()> look = {});

	/// What the game has not written by itself is lost.
	void Kill();
	/// Puts that data folder in place of the present one, and enters its game.
	void GoOnFrom(const std::string &folder);
	/// Of play, and of the days in between.
	double Minutes() const { return (Clock::Date() - began) / 60; }
	/// The log begins anew with each start of the game.
	static void RequireCleanLog();
	/// Of all that is saved.
	static size_t Checksum();
	/// Saves, and copies the data folder.
	void Keep(const std::string &folder) const;

private:
	void Restart();
	/// After each start.
	void SetUpMachine() const;

	Course course;
	double began = Clock::Date(), lastKill = began;
};
