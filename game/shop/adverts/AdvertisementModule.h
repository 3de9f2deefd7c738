#pragma once

#include "game/shop/adverts/AdvertisementType.h"

#include <string_view>

struct AdvertisementInfo;

/// The owl's visits, the day's medicines, and what follows a watched advert.
class AdvertisementModule {
public:
	static constexpr int TrackLength = 100; ///< adverts, after which each chapter brings its bonus
	static constexpr int MostDrives = 2;    ///< of the owl, in a day

	static AdvertisementInfo &Info();

	/// Real seconds for which the owl stays away, and those that are left of them.
	static float GetOwlUpdateTime();
	static double GetResidualsTime();
	/// Brings the owl back with three new gifts when its time has come.
	static void UpdateOwl();
	static bool CanDriveOwl(); ///< a new day begins the count anew
	/// It leaves, having been paid or chased off.
	static void SendOwlAway(bool isDriven);

	/// A new day brings new medicines.
	static void UpdateGetDrugNum();
	/// How many of today's were taken for health (1), vigour (2) or food (3); null for another attribute.
	static int *DrugsTaken(int AttribID);

	/// The bonus of chapter 2 for those who have come to the end of the track; once.
	static void HandOutChapter2AttribReward();
	/// An advert that the request panel asked for was watched.
	static void HandOutReward();
	static void TellTasks();
	/// For the statistics, with the type of the advert in hand.
	static void Report(std::string_view event);
	static std::string_view NameOf(AdvertisementType type);
};
