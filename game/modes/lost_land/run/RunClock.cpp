/*
 * Works out the times, costs and limits of the exploration from the map's row, the skills and the
 * common effects, afresh with each call. Without a map, round time, cost, capacity and longest
 * time are 0. ResourceConsumption alone changes Land(); the rest just reads it.
 */
#include "game/modes/lost_land/run/RunClock.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/modes/lost_land/camp/LostLandSkillModule.h"
#include "game/modes/lost_land/run/Land.h"

#include <algorithm>
#include <cmath>

namespace {

/// Effects of artifacts, the home and bonds of equipment.
enum CommonEffect { LessSpending = 3, ShorterRounds = 4, MoreCapacity = 9 };

/// What skills and other effects leave of a number.
float Reduced(float number, int skillEffect, CommonEffect effect) {
	// The skill gives the percentage that remains, the effect a share to take off. Skill 90, share
	// 0.1, number 300 and a fixed 20 leave 0.8 * 300 - 20 = 220.
	float share =
	    LostLandSkillModule::GetSkillEffect(skillEffect) / 100 - CommonEffectModule::GetAllEffectAddPara(effect, 0, 0);
	return std::max(std::max(share, 0.0f) * number - CommonEffectModule::GetAllEffectAddNum(effect, 0, 0), 0.0f);
}

/// For how many rounds the supplies last, with the present one. None where a round costs nothing.
std::optional<double> RoundsPaid() {
	float cost = RunClock::GetRoundResourceConsumption();
	if (cost <= 0) return {};
	return std::floor(Land().ResourceValue / cost);
}

} // namespace

double RunClock::GetExploreRoundTime() {
	return Map() ? Reduced(float(Map()->time_round()), LostLandSkillModule::ShorterRounds, ShorterRounds) : 0;
}

float RunClock::GetRoundResourceConsumption() {
	return Map() ? Reduced(float(Map()->energy_cost_per_round()), LostLandSkillModule::LessSpending, LessSpending) : 0;
}

bool RunClock::ResourceIsEnough() { return Land().ResourceValue >= GetRoundResourceConsumption(); }

void RunClock::ResourceConsumption() {
	float cost = GetRoundResourceConsumption();
	Land().ResourceValue = std::max(Land().ResourceValue - cost, 0.0);
	Land().ExpendsResourceValue += cost;
}

int RunClock::GetResourceValueLimit() {
	if (!Map()) return 0;
	const LostLandInfo &land = Land();
	// AddResourceValueLimit is in percent: 50 and an effect of 0.25 make 1.75, so 1000 becomes
	// 1750 before the fixed bonus.
	float share = CommonEffectModule::GetAllEffectAddPara(MoreCapacity, Map()->id(), 0) +
	              float(land.AddResourceValueLimit + 100) / 100;
	return Truncate(CommonEffectModule::GetAllEffectAddNum(MoreCapacity, Map()->id(), 0) +
	                share * float(Map()->materials_limit()));
}

double RunClock::GetExploreMaxTime() {
	constexpr double Minute = 60;
	return Map() ? Map()->max_time() * Minute : 0;
}

double RunClock::GetExploreRemainingTime() {
	// Seconds from speed-up items count as passed: 3600 at most, 1000 gone and 600 skipped leave
	// 2000.
	return GetExploreMaxTime() - TimeFormat::Since(Land().StartTime) - Land().PropSpeedUpTime;
}

double RunClock::GetThisRoundTime() {
	double round = GetExploreRoundTime();
	return std::clamp(round - TimeFormat::Since(Land().lostLandExploreState.ThisRoundStartTime), 0.0, round);
}

double RunClock::GetResidualsTime() {
	auto rounds = RoundsPaid();
	if (!rounds) return GetExploreRemainingTime();
	// A round is paid on arrival, so the present one is among those counted. Three rounds of 300
	// with 100 seconds to go make 100 + 600.
	return GetThisRoundTime() + GetExploreRoundTime() * (*rounds - 1);
}

bool RunClock::IsFinishExplor() {
	auto rounds = RoundsPaid();
	if (!rounds) return GetExploreRemainingTime() <= 0;
	return TimeFormat::Since(Land().lostLandExploreState.ThisRoundStartTime) >= GetExploreRoundTime() * *rounds;
}

int RunClock::RoundsIn(double seconds) {
	double rounds = seconds / GetExploreRoundTime();
	// A round time of 0 gives infinity or NaN, which must not reach the cast.
	return std::isfinite(rounds) ? Truncate(rounds) : 0;
}
