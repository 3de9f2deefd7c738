/*
 * Keeps the progress of each lava relic in a record found by its ID, and the finished ones in a
 * separate list of ids.
 */
#include "game/modes/exploration/LavaRelicManager.h"

#include "game/app/Util.h"

#include <algorithm>

namespace NewMap_2::LavaMap {

static const LavaRelicManager::Key key("LavaRelicManager");

std::shared_ptr<LavaRelicData> LavaRelicManager::GetLavaRelic(int id) {
	auto found = std::ranges::find(lavaRelicDatas, id, [](const auto &relic) { return relic->ID; });
	if (found != lavaRelicDatas.end()) return *found;
	auto relic = std::make_shared<LavaRelicData>();
	relic->ID = id;
	lavaRelicDatas.push_back(relic);
	return relic;
}

void LavaRelicManager::FinishRelic(int id) {
	// Without this test a relic finished twice would stand in the list twice.
	if (!RelicIsFinish(id)) FinishLavaRelics.push_back(id);
}

bool LavaRelicManager::RelicIsFinish(int id) const { return Util::ArrayContain(FinishLavaRelics, id); }

} // namespace NewMap_2::LavaMap
