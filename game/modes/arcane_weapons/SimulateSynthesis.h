#pragma once

#include "game/app/Singleton.h"

#include <map>

namespace Entry {

/// Plays the combining of weapons with random draws until one of a chosen quality is made, and counts what that took,
/// lower weapons included. The player's own stay untouched. No screen starts it: it is there to check the odds.
class SimulateSynthesis : public Singleton<SimulateSynthesis> {
public:
	using Counts = std::map<int, int>; ///< by quality, 1 to 5
	static inline const Counts None{{1, 0}, {2, 0}, {3, 0}, {4, 0}, {5, 0}};

	static Global<Counts> SimulateSynthesisCost;  ///< weapons used up
	static Global<Counts> SimulateHasQuality;     ///< weapons made and not used up yet
	static Global<Counts> SimulateSynthesisTimes; ///< how often this quality came out
	static Global<int> SimulateTimes;             ///< combinations in all
	static Global<int> SimulateTargetQuality;
	static Global<int> MythSynthesisAddtionalNum; ///< legendary ones that failed, each of which helps the next

	/// How many weapons of which quality go into one of that quality.
	static Counts SetQualityCount(int quality);
	/// Begins anew, with one combination a frame. A run that is still under way ends.
	void ToSimulateSynthesis(int Quality);

private:
	Task Simulate(int quality);
	/// Combines once, unless something is missing. Returns the quality to try next, 0 at the end.
	static int SimulateCanSynthesis(int Quality);
};

} // namespace Entry
