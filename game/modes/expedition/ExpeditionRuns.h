#pragma once

#include <memory>

struct OutMapData;

/// Entering and leaving the maps of expeditions (rows of survive_instance_def). The visit that is on lies in
/// OutMapSystem. A map with quit_reset_def 1 is a kept one: its visit is put aside when the hero leaves, and goes on
/// when he comes again; on such a map he has health, vigour and food of their own. Part of OutMapUtil.
class ExpeditionRuns {
public:
	/// Made when they are first asked for: what is kept of a map, and its visit that was put aside.
	static std::shared_ptr<OutMapData> GetOutMapData(int mapID);
	static std::shared_ptr<OutMapData> GetOutMapBackupData(int mapID);
	static bool IsKept(int mapID);

	/// The fog over it is whole again. All games of this device share its picture.
	static void CoverWithFog(int mapID);

	/// On a new day each map can be entered as often again.
	static void CountTripsAnew();

	/// Takes the hero there, for the food that it costs.
	static void IntoMap(int mapID);
	/// Ends the visit, and takes the hero back to where he came from; the caller opens that screen.
	static void ClearMapData(int mapID);

	/// Something that the present visit has brought for home, with a toast. From a kept map it comes when the hero
	/// leaves, else at once.
	static void DropReward(int type, int ID, int count);

	/// The same for a map on which the hero stays what he is, and where he is: they only bring back the visit of a kept
	/// map, if there is one, and put it aside. The caller saves once everything agrees.
	static void LoadMapData(int mapID);
	static void StoreMapData(int mapID);
};
