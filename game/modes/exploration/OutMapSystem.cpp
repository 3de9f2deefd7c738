/*
 * Counts the buildings of one kind on a map: from the running visit's own list for the current
 * map, otherwise from OutMapDic, with 0 for an unknown map.
 */
#include "game/modes/exploration/OutMapSystem.h"

#include "engine/base/Texts.h"

static const OutMapSystem::Key key("outMapSystem");

int OutMapSystem::GetBuildNum(int mapID, int buildID) const {
	const Records<OutMapBuildData> *builds = &outMapBuildDatas;
	if (mapID != playerData.MapID) {
		auto map = OutMapDic.Find(AsText(mapID));
		if (!map) return 0;
		builds = &(*map)->outMapBuildDatas;
	}
	return int(std::count_if(builds->begin(), builds->end(), [&](auto &build) { return build->BuildID == buildID; }));
}
