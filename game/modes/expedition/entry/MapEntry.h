#pragma once

struct OutMapData;

/// The way to the maps of expeditions: how often a day, what is made ready for a new run, and the journey there.
class MapEntry {
public:
	static constexpr int FirstMap = 100000; ///< begins anew each time, with pets that are chosen first

	/// Whether today's entries are used up.
	static bool IsUsedUp(const OutMapData &map);
	/// "Tries left: 1/2"; empty where there is no limit.
	static std::string CountText(const OutMapData &map);
	/// Makes the records ready for a new run.
	static void Prepare(int mapID);
	/// Takes the hero to the map, at once or by a journey. False, and the player told, when today's entries are used
	/// up.
	static bool SetOut(int mapID);
};
