/*
 * Simulates climbing to a target quality, one step a frame. Each step returns the quality to work
 * on next: a missing ingredient sends it down, a success below the target sends it back to the
 * top, and a failure repeats the same quality. The counters are static, so ToSimulateSynthesis
 * stops the old run and resets them before it starts another.
 */
#include "game/modes/arcane_weapons/SimulateSynthesis.h"

#include "game/app/Log.h"
#include "game/app/RandomUtil.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"

namespace Entry {

Global<SimulateSynthesis::Counts> SimulateSynthesis::SimulateSynthesisCost{SimulateSynthesis::None};
Global<SimulateSynthesis::Counts> SimulateSynthesis::SimulateHasQuality{SimulateSynthesis::None};
Global<SimulateSynthesis::Counts> SimulateSynthesis::SimulateSynthesisTimes{SimulateSynthesis::None};
Global<int> SimulateSynthesis::SimulateTimes;
Global<int> SimulateSynthesis::SimulateTargetQuality;
Global<int> SimulateSynthesis::MythSynthesisAddtionalNum;

SimulateSynthesis::Counts SimulateSynthesis::SetQualityCount(int quality) {
	Counts counts;
	int own = 1;
	// The position in the list is the quality, counted from 1: 2, 0, 1 becomes two of quality 1
	// and one of quality 3.
	for (int count : ArcaneWeaponManager::SetQualityCount(quality)) {
		if (count) counts[own] = count;
		own++;
	}
	return counts;
}

void SimulateSynthesis::ToSimulateSynthesis(int Quality) {
	Stop("Simulate");
	// The at() calls below throw on a missing key, so the reset restores one for each quality.
	for (auto *counts : {&SimulateSynthesisCost, &SimulateHasQuality, &SimulateSynthesisTimes}) *counts = None;
	for (auto *count : {&SimulateTimes, &MythSynthesisAddtionalNum}) *count = 0;
	SimulateTargetQuality = Quality;
	Run(Simulate(Quality), "Simulate");
}

Task SimulateSynthesis::Simulate(int quality) {
	while ((quality = SimulateCanSynthesis(quality))) co_await NextFrame();
}

int SimulateSynthesis::SimulateCanSynthesis(int Quality) {
	constexpr int Common = 1, Legendary = 5, All = 100;
	Counts materials = SetQualityCount(Quality);
	// Common weapons are never short: they are only counted as cost.
	for (auto [quality, count] : materials)
		if (quality > Common && SimulateHasQuality->at(quality) < count) return quality;

	SimulateTimes++;
	if (Quality == Common) Log::Error("错误");
	if (materials.empty()) return 0;
	int chance = ArcaneWeaponManager::Chance(Quality, MythSynthesisAddtionalNum);
	// With a chance of 30 the draws from 70 to 99 succeed; a failure still yields a weapon one
	// quality lower.
	int result = RandomUtil::Range(0, All) >= All - chance ? Quality : Quality - 1;
	for (auto [quality, count] : materials) {
		SimulateSynthesisCost->at(quality) += count;
		if (quality > Common) SimulateHasQuality->at(quality) -= count;
	}
	SimulateSynthesisTimes->at(result)++;
	SimulateHasQuality->at(result)++;

	if (result == SimulateTargetQuality) return 0;
	if (result == Quality) return SimulateTargetQuality;
	if (Quality == Legendary) MythSynthesisAddtionalNum++;
	return Quality;
}

} // namespace Entry
