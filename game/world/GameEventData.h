#pragma once

#include "game/save/Records.h"

/// How strong a map event has grown: it gains a level with every win against it.
struct GameEventData {
	int ID = 0, Lv = 0;

	SAVED(ID, Lv)
};

/// How fast the fights of one kind of map event may run.
struct EventSpeedUpInfo {
	int SpeedUpEventType = 0; ///< row of speed_ratio_def
	int UnLockIndex = 0;      ///< highest step unlocked
	int SetIndex = 0;         ///< step that the player chose

	SAVED(SpeedUpEventType, UnLockIndex, SetIndex)
};

/// The growth level of one of the game's systems.
struct SystemGrowsData {
	int SystemType = 0; ///< 1 the mutation notes, 2 the land of disorder
	int SystemID = 0;
	int Lv = 0;

	int MaxLv = 120;

	SAVED(SystemType, SystemID, Lv)
};
