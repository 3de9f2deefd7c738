#pragma once

#include <memory>

struct HomeBuildInfo;

/// The buildings that stand on a map of the invasion from the start, and which the monsters are after.
class HomeBuildModule {
public:
	static std::shared_ptr<HomeBuildInfo> InitHomeBuild(int BuildID, int X, int Y);
	/// Its `device_type`; 0 without a row.
	static int KindOf(int buildID);
	static float GetBuildTabAttrib(int buildID, int AttribID);
	/// With skills and artifacts.
	static float GetBuildAttrib(const HomeBuildInfo &build, int AttribID);
	/// Gives it all the life that it can have now.
	static void Refill(HomeBuildInfo &build);
	/// Forgets those of a save that cannot stand on the map. The next run sets all of them up anew.
	static void DropUnsound();
};
