/*
 * Compares the present day and hour with the times at which minors may play, and puts up a notice
 * when a minor plays outside them. It also adds up the minutes played today from the login answer
 * and the running session.
 */
#include "game/login/ServicesModule.h"

#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "game/app/text/TimeFormat.h"
#include "game/login/accounts/FinalNotices.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"

#include <algorithm>

namespace {

constexpr int Holidays[] = {18889, 18890, 18891, 18901, 18902, 18903, 18904, 18905, 18906, 18907}; ///< days since 1970
constexpr int ASunday = 18868, Thursday = 4, PlayHour = 20, Adult = 18;

} // namespace

bool ServicesModule::IsCanIntoGame() {
	// A time of 0 forbids nothing.
	if (TimeFormat::GetNowSecondsTime() == 0) return true;
	// Counts from a known Sunday: 0 is Sunday, 5 Friday, 6 Saturday. Day 18873 gives 5 and passes;
	// day 18890 gives 1, a Monday, and passes only as a holiday.
	int day = TimeFormat::GetNowDay(), weekday = (day - ASunday) % 7;
	return TimeFormat::GetNowHour() == PlayHour &&
	       (weekday == 0 || weekday > Thursday || std::ranges::count(Holidays, day));
}

void ServicesModule::UpdatePlayTime() {
	const GameSystem &system = FileSaveData::Me->GSystem;
	bool isMinor =
	    system.LoginCallBack.isNeedAuth && system.userInformation.IsAuth && system.userInformation.age < Adult;
	if (!PlayerData::Me->IsOpenServiceSystem || !isMinor || !Network::Reachable() || IsCanIntoGame()) return;
	// UpdatePlayTime may be called again while the notice is open; this keeps it from being shown
	// twice.
	if (!AntiAddictionPanel::Me) AntiAddictionPanel::Show(AntiAddictionPanel::WrongHour);
}

// From 22:00 up to 7:59.
bool ServicesModule::IsNight() { return TimeFormat::GetNowHour() > 21 || TimeFormat::GetNowHour() < 8; }

int64_t ServicesModule::TodayPlayTime() {
	const TimeSystem &time = TimeSystem::Me();
	if (time.RealTime <= 0) return 0;
	// Milliseconds as text: "3600000" gives 60 minutes, and an unreadable value counts as 0.
	int64_t before = ReadInt64(FileSaveData::Me->GSystem.LoginCallBack.todayOnlineTime).value_or(0) / 60000;
	return before + (time.PlayGameTime == 0 ? 0 : int64_t(Clock::Game() - time.PlayGameTime) / 60);
}
