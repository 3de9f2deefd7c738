#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "engine/scene/Task.h"

/// What happens when a world day, hour or minute begins, and what is looked after all the time: the rules of many
/// features, one after the other. A frame lies between two of them, so that no frame has to carry them all. A rule that
/// fails does not keep the others from their turn. Part of TimeSchedule.
class UpdateChains {
public:
	/// What a new day brings, without what a passing clock does besides.
	void UpdateForDay();

	/// Tells every record which date it is on the player's calendar, all within the frame: nobody sees half of a new
	/// day. A game that is entered begins with it.
	void BeginDate();

	/// Whether any of the chains has rules left. Who wants to exchange the records under them stops the clock, and
	/// waits.
	static bool AreAtWork();

	/// A new day has begun on the player's calendar, and perhaps a week, a month or a festival: all records know it by
	/// now. Who is open shows itself anew.
	static Global<Signal<>> dateChanged;

	/// Begins new counts of what the player bought and made today and this week, when those are over.
	static void UpdateRecord();

	/// The calendar of festivals, in which 2021-01-01 was day 1: today, and the day on which the present one began.
	static int GetNowDay();
	static int GetHoliOpenDay();

	/// Whether it is daytime, by season.
	static void SetTimeInterval();

protected:
	/// The clock has come to another world day, hour or minute.
	void DayChange();
	void HourChange();
	void MinuteChange();
	/// Has another date begun since? Then the records and the open screens hear of it.
	void FollowDate();
	/// Time goes on. The last round is followed by the next one, or by another after 10 seconds if it hangs.
	void KeepUp();

private:
	static Task WaitDayUpdate();
	static Task WaitHourChange();
	static Task WaitEveryTimeUpdate();
	static Task UpdateFestivalShop();
	static void UpdateMonthCard();

	bool IsWaitEveryTimeUpdate = false; ///< a round is under way
	double lastCallWaitEveryTimeUpdateTime = 0;
	int date = 0;         ///< the day of which the records know
	int askedForCard = 0; ///< day of the month card on which the service was last asked for it
};
