#pragma once

#include "game/app/Singleton.h"
#include "game/modes/remademap/MapStores.h"
#include "game/world/WorldBaseInfo.h"

namespace RemakeMap {

/// The other island is a world of its own: who goes there has another backpack, other companions and another clock.
/// This takes him there and back, and lets that clock go.
class MapMaster : public Singleton<MapMaster> {
public:
	static constexpr int TimeSpeed = 180; ///< world seconds in a real one

	float TimeSpeedPara = 1, UITimeSpeedPara = 1;

	/// Follow the normal world's clock, for all the good it does while nobody is there.
	static void TimeStart();
	static void TimeStop();
	/// Opens its screen instead of those of the normal world, and lets its time run.
	static void StartInRemakeMap();
	/// To the other island (1, 1), or home (0, 1000). What a new day or hour has begun in this world ends first.
	static void JumpMap(MapType type, int mapID);

	void Frame() override;

private:
	Task Jump(MapType type, int mapID);
	void CountTime();
	void NoticeChanges();
	static Task HourTask();
	void AskToRevive();

	double Et = 0, St = 0; ///< real seconds × TimeSpeed: now, and up to when world time was made of it
	bool IsNeedUpdate = false, TimeIsRun = false, isJumping = false;
	TimeUpadteInfo tinfo;
};

} // namespace RemakeMap
