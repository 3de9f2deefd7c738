#include "game/home/invasion/DefendBuildModule.h"

#include "engine/base/Texts.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/save/PlayerData.h"

#include <algorithm>

int DefendBuildModule::GetBuildNum(int mapID, int buildID) {
	auto *builds = PlayerData::Me->DefenseBuildDic.Find(AsText(mapID));
	if (!builds) return 0;
	return int(std::ranges::count(*builds, buildID, [](auto &build) { return build->ID; }));
}
