#pragma once

#include "game/items/PropInfo.h"

struct Handyman;
namespace CSV {
class partner_event_def;
}

/// Helpers go out to a scene that the player has passed, and are back with a harvest after eight hours. Part of
/// HandyManModule.
class HandymanErrands {
public:
	/// Seconds until he is back; 0 or less when he is.
	static double GetExploreNeedTime(Handyman &handyman);
	/// Who is on an errand there; null for nobody.
	static std::shared_ptr<Handyman> GetHandyman(int sceneID);
	/// Sends him off. False when he is busy, or somebody is there already.
	static bool Delegate(Handyman &handyman, int sceneID);
	/// He comes home. Grants what he has found, each item once in the list. Nothing when he is not back yet.
	static Records<PropInfo> GetHandyManReaped(Handyman &handyman);

	/// What he may find there, and what he is not good enough for.
	struct Prospects {
		Records<PropInfo> items;
		std::vector<const CSV::partner_event_def *> locked;
	};
	static Prospects GetRewardInfo(const Handyman &handyman, int sceneID);

	/// The ability that counts for a kind of event on a map.
	static int GetHandymanEventValue(const Handyman &handyman, int EventType);
	/// One condition of a find: 1 an ability, 2 a piece of gear, 3 points, 4 who he is, 5 how often something happened,
	/// 6 a scene, 7 the pet house, 8 the trial, 9 the story, 10 an item, 11 artifacts, 12 pets.
	static bool IsUnLock(const Handyman &handyman, int type, float para1, float para2, float para3);
};
