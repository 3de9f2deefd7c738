#pragma once

#include "engine/base/Json.h"
#include "engine/scene/Task.h"

/// Keeps the game's calendar with the time of the game service, renews a login that has run out, and reports accounts
/// that the law wants to be watched. Part of TimeSchedule. A build without a game service asks nobody.
class ServiceTime {
public:
	/// Wants the service's time, at most every 5 seconds. The request waits until somebody is logged in.
	void SetIsGetServiceTime();
	/// Asks at once, at the start of the program.
	void GetServiceTime();
	/// Asks when the last time was 5 minutes ago.
	void UpdateTime();

	bool IsGetServiceTime = false; ///< a request waits
	bool IsResetToken = false;     ///< the login has run out and is to be renewed first

protected:
	/// In every frame.
	void SendRequests();
	void WatchPlayTime();
	/// Twice a world day, at 6:30 and 12:30.
	void Heartbeat(int hour, int minute);

private:
	static Task WaitCallTime();
	static void TakeTime(const Json &answer);
	void ResetToken();

	double LastGetServiceTime = 0, lastUpdateTime = 0; ///< real seconds since the start; 0 for never
	bool IsreportHeartbeat = false;                    ///< the one of this half hour was sent
};
