#pragma once

#include "engine/scene/Node.h"
#include "game/app/NotYet.h"

#include <string>

namespace NewMap_2 {

/// Numbers and words that rise from a unit: "-12", "MISS".
class HintManager {
public:
	/// At a place on the map's picture.
	static void CreateHint_1(const std::string &desc, Vec2 startPosition) { NotYet(); }
};

} // namespace NewMap_2
