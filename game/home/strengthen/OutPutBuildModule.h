#pragma once

#include "engine/base/OrderedMap.h"

#include <string>
#include <vector>

struct OutputBuildInfo;

/// The buildings around the home that produce items as the world's time passes, each into a small store of its own. The
/// home's grades bring them, one for each row of home_strengthen_function_def.
class OutPutBuildModule {
public:
	/// One of the things that a building makes, at its level.
	struct Product {
		int type, id, count, chance, most; ///< the chance is out of 10000
	};

	/// Gives the one that is there, or makes it; null without a row.
	static OutputBuildInfo *CreateOutputBuild(int buildID);
	static OutputBuildInfo *Find(int buildID);
	/// Lets those produce whose time has come: once, however long they have waited. Gives what came of it, as texts by
	/// building.
	static OrderedMap<int, std::vector<std::string>> UpdateOutput();
	/// Puts something into a store, up to `MaxNum` once it holds some of that. Gives how many were added.
	static int AddProp(OutputBuildInfo &o, int type, int id, int num, int MaxNum);
	/// Empties the store into the backpack. False when it was empty.
	static bool Collect(OutputBuildInfo &build);

	static std::vector<Product> Products(const OutputBuildInfo &build);
	/// Real seconds from one production to the next, and the share of them that has passed.
	static float Interval(const OutputBuildInfo &build);
	static float Progress(const OutputBuildInfo &build);
};
