#pragma once

#include "game/save/Records.h"

/// One talisman that the player owns.
struct TalismanInfo {
	int ID = 0; ///< row of talisman_def
	int advanceLv = 0;
	int slotIndex = 0; ///< where it is worn; 0 when it is not

	SAVED(ID, advanceLv, slotIndex)
};

/// The talismans and shards that the player owns.
struct TalismanSystem {
	Records<TalismanInfo> talismanList;
	Counts talismanShardsDic; ///< by talisman

	SAVED(talismanList, talismanShardsDic)
};
