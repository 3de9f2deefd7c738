#pragma once

/// What a mode begins anew with a day, a week or a month. It says so beside its record:
///
///     static const DateRule tasks([] { IslandAssassin::Instance->UpdataActivity(); });
///
/// Each looks by itself whether its time has come: all of them run when a game is entered, and as soon as the date has
/// changed, in no order. Here `TimeFormat::DaysSince` also brings back a saved day that lies in the future, as after a
/// wrong date, before that becomes the present one.
struct DateRule {
	explicit DateRule(void (*rule)());
	static void RunAll();
};
