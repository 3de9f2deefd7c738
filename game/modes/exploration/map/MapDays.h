#pragma once

#include "engine/scene/Node.h"

#include <cstdint>

namespace NewMap_2 {

/// The days of a visit to an exploration map: how many the hero has lived there, what comes back with a new one, the
/// weather and the night.
class MapDays : public Component {
public:
	void Begin(bool isEnterMap);
	void Frame() override;

	/// Whole days between two world seconds.
	static int PastDay(int64_t from, int64_t to) { return to > from ? int((to - from) / 86400) : 0; }
	/// What was used up on an earlier day can be used again, where its row says so.
	static void UpdateEventCD();

private:
	static void UpdateEnvironment(bool isEnterMap);
	void CountDays();
	void ShowNight();

	int64_t begin = -1; ///< world second of the first day; below 0 when nobody knows
	float torchTimer = 1;
};

} // namespace NewMap_2
