#pragma once

#include "engine/base/Random.h"
#include "game/modes/expedition/EventTools.h"
#include "game/modes/expedition/ExpeditionRuns.h"
#include "game/save/Records.h"

#include <utility>
#include <vector>

class OutMapBuildData;

/// The rules of expeditions under one name. Tools, and entering and leaving maps, have files of their own.
class OutMapUtil : public EventTools, public ExpeditionRuns {
public:
	/// Whether any map of expeditions is shown.
	static bool IsHaveMapUnLock();
	/// How often the player may enter a map on one day; -1 for no limit.
	static int GetDayMaxIntoTimes(int mapID);
	static int GetSleepLimitTimes() { return 1; }
	static int GetMaxReliveTimes() { return 1; }

	/// Takes from the bag what a defeat on that map costs. Gives one entry for each kind that was hit.
	static Records<PropInfo> MaterialLoss(int mapID);
	/// The standing tent that is nearest to the player; null without one.
	static std::shared_ptr<OutMapBuildData> GetNearTent();
	/// The number of the picture that covers a map.
	static int GetFogWayImageName(int mapID) { return mapID % 100 + 1; }

	template<class T> static void RandomSort(std::vector<T> &list) {
		for (size_t left = list.size(); left > 1; left--)
			std::swap(list[left - 1], list[size_t(Random::Range(0, int(left)))]);
	}
};
