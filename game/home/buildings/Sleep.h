#pragma once

#include <cstdint>
#include <string>

namespace CSV {
class device_def;
}
struct HeroState;

/// The hero's sleep in his bed at home, and the time afterwards, as long as the sleep, in which he is not tired. This
/// only keeps the times: the world's clock runs faster meanwhile, and HeroEnvironment hands out the gains by the hour.
class Sleep {
public:
	static constexpr int HourChoices[] = {2, 4, 8, 12};

	/// How much more sleep gives, as a share, for the pillow and the crystal that were bought.
	static float BoughtBonus();
	/// What the hero's own talent for it adds.
	static float SleepersBonus();
	/// All of that and what the bed adds.
	static float BonusIn(const CSV::device_def &bed);
	/// In the bed of that row of device_def.
	static void Begin(int bedID, int hours);
	/// The share that has been slept; 1 or more when it is time to wake up.
	static float Progress();
	static void End();
	/// The whole hours that were slept since then, at most those that were chosen.
	static int Slept(const HeroState &state, const std::string &since);
	/// World seconds until he can sleep again; below 1 he can.
	static int64_t CoolDownLeft();
	/// Brings times that lie ahead of the world's clock back to it, and lengths to the longest that can be chosen.
	static void CorrectTimes();

	/// Notes what he has when he falls asleep, here or elsewhere.
	static void LieDown();
	/// What has changed since then, a line each.
	static std::string Gains();
};
