#pragma once

/// The reference from which the game counts the calendar's time. It belongs to the run, not to a save.
struct TimeSystem {
	double RealTime;     ///< seconds since 1970 on the clock of UTC+8, at the moment of the reference
	double IntoGameTime; ///< that moment in seconds since the program's start
	float PlayGameTime;  ///< the same in game time
	double flowRealTime; ///< time of day that the world clock moves on with each frame
	/// Whether a server gave the reference. Until then it is the device's clock, which the player can set as he likes.
	bool IsConfirmed = false;

	/// Begins with the device's clock.
	TimeSystem();
	static TimeSystem &Me();
	/// Takes over a server's time, in milliseconds since 1970 in UTC.
	void SetServerTime(double milliseconds);
};
