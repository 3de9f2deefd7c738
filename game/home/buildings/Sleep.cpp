/*
 * Keeps the times of the hero's sleep and of the wait after it in his saved state, measured on the
 * world's clock. Begin notes his attributes and the start, Progress is asked until it reaches 1,
 * End fixes how long the wait lasts, and Gains compares his attributes with those noted. Lengths
 * are in hours, times in world seconds stored as text.
 */
#include "game/home/buildings/Sleep.h"

#include "engine/base/Texts.h"
#include "game/home/AttributeNames.h"
#include "game/items/boxes/BoxDropModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/device_def.h"

#include <algorithm>

namespace {

constexpr int64_t Hour = 3600;
constexpr int WokeUp = 202; ///< an event of the tasks

HeroState &State() { return PlayerData::GetHero()->heroState; }
int64_t Now() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }
// Text that is no number, or a negative one, counts as time 0.
int64_t TimeOf(const std::string &text) { return std::max<int64_t>(0, ReadInt64(text).value_or(0)); }

// LieDown stores the values in this order and Gains pairs them up again by position, so both have
// to go through this same list.
constexpr struct {
	int attribute;
	int (*value)();
} Changing[] = {{Attributes::Hp, Hero::GetHeroHp},
                {Attributes::Vigour, Hero::GetHeroVigor},
                {Attributes::Food, Hero::GetHeroFood},
                {Attributes::InnerInjury, Hero::GetHeroInnerInjury},
                {Attributes::OuterInjury, Hero::GetHeroOuterInjury}};

} // namespace

float Sleep::BoughtBonus() {
	const FunctionAccess &rights = FileSaveData::Me->GProperty.functionAccess;
	return float(rights.SleepPara + rights.CrystalPara);
}

float Sleep::SleepersBonus() {
	constexpr int Barnaby = 15;
	return PlayerData::GetHero()->ID == Barnaby ? 0.5f : 0;
}

float Sleep::BonusIn(const CSV::device_def &bed) { return bed.device_para() + BoughtBonus() + SleepersBonus(); }

void Sleep::Begin(int bedID, int hours) {
	HeroState &state = State();
	LieDown();
	state.IsSleep = true;
	state.bedID = bedID;
	// The wait starts out as long as the chosen sleep; End replaces it with the hours really
	// slept.
	state.SleepCDTime = state.SleepContinueTime = hours;
	state.SleepStartTime = AsText(Now());
}

float Sleep::Progress() {
	if (State().SleepContinueTime < 1) return 1;
	// After 5400 seconds of a sleep of 2 hours this is 5400 / 7200, or 0.75.
	return float(Now() - TimeOf(State().SleepStartTime)) / float(State().SleepContinueTime * Hour);
}

void Sleep::End() {
	HeroState &state = State();
	state.IsSleep = false;
	state.SleepEndTime = AsText(Now());
	state.SleepCDTime = Slept(state, state.SleepStartTime);
	TaskbarModule::UpdateTaskbarState_Type202_232(WokeUp);
	BoxDropModule::EventHappen(GameEventType::睡眠);
}

int Sleep::Slept(const HeroState &state, const std::string &since) {
	int64_t seconds = std::max<int64_t>(0, Now() - TimeOf(since));
	// Rounds up, so an hour begun counts as slept: 3601 seconds make 2 hours. The chosen length
	// caps the result.
	return int(std::min<int64_t>(state.SleepContinueTime, (seconds + Hour - 1) / Hour));
}

// If he slept 2 hours and woke 1800 seconds ago, 7200 - 1800 = 5400 seconds are left.
int64_t Sleep::CoolDownLeft() { return TimeOf(State().SleepEndTime) - Now() + State().SleepCDTime * Hour; }

void Sleep::CorrectTimes() {
	// A start in the future would make the progress negative, and an end in the future would
	// lengthen the wait.
	for (std::string *time : {&State().SleepStartTime, &State().SleepEndTime})
		if (TimeOf(*time) > Now()) *time = AsText(Now());
	for (int *hours : {&State().SleepContinueTime, &State().SleepCDTime})
		*hours = std::min(*hours, std::ranges::max(HourChoices));
}

void Sleep::LieDown() {
	auto &before = PlayerData::Me->eventHappenTimes->BeforeSleep;
	before.clear();
	for (auto [attribute, value] : Changing) before.push_back(value());
}

std::string Sleep::Gains() {
	const auto &before = PlayerData::Me->eventHappenTimes->BeforeSleep;
	if (before.size() != std::size(Changing)) return ""; // an earlier version sent him to bed
	std::vector<std::string> lines;
	for (size_t i = 0; i < before.size(); i++) {
		auto [attribute, value] = Changing[i];
		int64_t change = int64_t(value()) - before[i];
		// Attributes with ids up to that of Food are listed even when unchanged, then as "+0"; the
		// others need a change. A loss brings its own minus sign.
		if (change != 0 || attribute <= Attributes::Food)
			lines.push_back(AttributeName(attribute) + (change < 0 ? "" : "+") + AsText(change));
	}
	return Join(lines, "\n");
}
