#pragma once

#include "engine/scene/Clock.h"

#include <cstdint>
#include <string>

/// The reference from which the game counts the calendar's time. It belongs to the run, not to a save.
struct TimeSystem {
	/// Seconds by which the game's calendar, that of UTC+8, is ahead of what a service tells in UTC.
	static constexpr int ZoneAhead = 8 * 3600;

	double RealTime;     ///< seconds since 1970 on the clock of UTC+8, at the moment of the reference
	double IntoGameTime; ///< that moment in seconds since the program's start
	float PlayGameTime;  ///< the same in game time
	double flowRealTime; ///< time of day that the world clock moves on with each frame
	/// Whether a server gave the reference. Until then it is the device's clock, which the player can set as he likes.
	bool IsConfirmed = false;
	double DeviceAhead; ///< by how much the device's clock was ahead of the frames' time at the reference

	/// Begins with the device's clock.
	TimeSystem();
	static TimeSystem &Me();

	/// The date that the game goes by, in seconds since 1970: UTC, but moved so that a clock of UTC+8 shows what the
	/// player's own does. His day then ends at his midnight.
	static double Date(double utc = Clock::Date());
	/// Decides at the start how far it is moved, for a device whose clock is `zone` seconds ahead of UTC. Where that
	/// would put the date before the last save, as after a flight west, it stays as it was until a later start. On
	/// made-up time nobody calls this, and nothing is moved; nor is it with a foreign game service, whose time counts.
	static void Follow(double zone);

	/// A clock before 2025, when nobody had the game, has lost its time, as after an empty battery, and nobody could
	/// tell an old moment from a new one by it. For this run the date then goes on from the newest save. False when the
	/// clock is to be believed, or nothing was saved yet.
	static bool GoOnFromLastSave();

	/// In every frame. The frames' time stands while the device sleeps, and knows nothing of a clock that is set. The
	/// date then goes on as the device's does; that of a foreign game service is asked for anew. True at such a moment,
	/// and when summer time begins or ends: the device's clock is `zone` seconds ahead of UTC.
	bool KeepUp(double zone = Clock::LocalDate() - Clock::Date());

	/// The seconds left of an effect that the player wants to last for `length`; 0 when it is over. When the clock was
	/// wrong for a while and is put right, it goes on where it was. `before` keeps its true beginning while that lies
	/// ahead, and 0 otherwise; `start` keeps it, below 0, once it is over.
	static double Left(double &start, double &before, double length);
	static double Left(int64_t &start, int64_t &before, double length);
	static double Left(std::string &start, double &before, double length);

	/// Takes over a server's time, in milliseconds since 1970 in UTC.
	void SetServerTime(double milliseconds);
};
