/*
 * Keeps the hero's sleep in two states, the one on the map and the one at home, and reckons in
 * seconds of world time. Begin notes start, length and day; Progress compares them with now; End
 * wakes him, counts the sleep and sets the rest that CoolDownLeft measures. UpdateDay has to run
 * before Begin on a new day, because Begin moves lastSleepDay and the old count would then stay.
 */
#include "game/modes/exploration/camp/MapSleep.h"

#include "engine/base/Texts.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"

#include <algorithm>

namespace NewMap_2 {

namespace {

constexpr int64_t Hour = 3600, Day = 24 * Hour;
constexpr int64_t Afternoon = 16 * Hour + Hour / 2;

OutMapPlayerData &Player() { return OutMapSystem::Instance->playerData; }
HeroState &OnMap() { return Player().heroState; }
HeroState &OfHero() { return PlayerData::GetHero()->heroState; }
int64_t Now() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }
bool IsAutumn() { return PlayerData::GetHero()->MoveState.MapID == MapIds::AutumnMap; }
/// A moment that lies ahead counts as now.
int64_t TimeOf(const std::string &text) { return std::clamp<int64_t>(ReadInt64(text).value_or(0), 0, Now()); }

int64_t DayBegins() { return IsAutumn() ? Afternoon : 0; }
/// The day to which a sleep that begins now belongs.
int SleepDay() { return int((Now() - DayBegins()) / Day); }

} // namespace

void MapSleep::UpdateDay() {
	if (Player().lastSleepDay != SleepDay()) Player().SleepTimes = 0;
}

int MapSleep::MostTimes() { return Player().maxSleepTimes; }
int MapSleep::TimesLeft() { return MostTimes() - Player().SleepTimes; }

void MapSleep::Begin(int hours) {
	auto *bed = BuildGenerate::GetFunctionBuildByType(DeviceType::Bed);
	OfHero().bedID = bed ? bed->ID : 0;
	Sleep::LieDown();
	OfHero().IsSleep = OnMap().IsSleep = true;
	OnMap().SleepCDTime = OnMap().SleepContinueTime = hours;
	OnMap().SleepStartTime = AsText(Now());
	Player().lastSleepDay = SleepDay();
}

bool MapSleep::IsAsleep() { return OfHero().IsSleep; }

float MapSleep::Progress() {
	// A sleep without a length counts as finished, which also avoids dividing by zero.
	if (OnMap().SleepContinueTime < 1) return 1;
	return float(Now() - TimeOf(OnMap().SleepStartTime)) / float(OnMap().SleepContinueTime * Hour);
}

void MapSleep::End() {
	constexpr int WokeUp = 202; // an event of the tasks
	Wake();
	OnMap().SleepEndTime = AsText(Now());
	// Replaces the planned hours that Begin had put there.
	OnMap().SleepCDTime = Sleep::Slept(OnMap(), OnMap().SleepStartTime);
	if (IsAutumn()) {
		OfHero().SleepCDTime = OnMap().SleepCDTime;
		OfHero().SleepEndTime = OnMap().SleepEndTime;
	}
	Player().SleepTimes++;
	TaskbarModule::UpdateTaskbarState_Type202_232(WokeUp);
}

void MapSleep::Wake() { OfHero().IsSleep = OnMap().IsSleep = false; }

int64_t MapSleep::CoolDownLeft() {
	// Whichever sleep ended later counts. This query therefore writes: a later sleep at home is
	// copied into the map's state.
	if (IsAutumn() && TimeOf(OfHero().SleepEndTime) > TimeOf(OnMap().SleepEndTime)) {
		OnMap().SleepCDTime = OfHero().SleepCDTime;
		OnMap().SleepEndTime = OfHero().SleepEndTime;
	}
	return TimeOf(OnMap().SleepEndTime) + OnMap().SleepCDTime * Hour - Now();
}

int64_t MapSleep::NextSleepIn() {
	int64_t rested = CoolDownLeft();
	// Both waits must be over, so the longer one counts. Away from autumn, at 20:00 with 2 hours
	// of rest to go and no sleeps left, it is 14400, not 7200.
	return TimesLeft() > 0 ? rested : std::max(rested, (SleepDay() + 1) * Day + DayBegins() - Now());
}

} // namespace NewMap_2
