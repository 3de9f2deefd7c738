#pragma once

#include "engine/base/OrderedMap.h"
#include "game/app/NotYet.h"

#include <string>
#include <vector>

/// The buildings of the home that produce items.
class OutPutBuildModule {
public:
	/// Lets those produce whose time has come. Gives what came of it, as texts by building.
	static OrderedMap<int, std::vector<std::string>> UpdateOutput() {
		NotYet();
		return {};
	}
};
