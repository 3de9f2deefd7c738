#pragma once

#include "game/modes/exploration/lava/LavaRelicData.h"
#include "game/save/InSlot.h"

namespace NewMap_2::LavaMap {

/// The four relics of the lava map, and whether its boss has been called.
class LavaRelicManager : public InSlot<LavaRelicManager> {
public:
	bool IsCalledBoss = false;
	std::vector<int> FinishLavaRelics; ///< in the order in which they were finished
	Records<LavaRelicData> lavaRelicDatas;

	SAVED(IsCalledBoss, FinishLavaRelics, lavaRelicDatas)

	/// The progress with that relic, which begins when it is first asked for.
	std::shared_ptr<LavaRelicData> GetLavaRelic(int id);
	void FinishRelic(int id);
	bool RelicIsFinish(int id) const;
	void CallBoss() { IsCalledBoss = true; }
};

} // namespace NewMap_2::LavaMap
