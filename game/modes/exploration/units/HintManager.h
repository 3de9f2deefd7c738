#pragma once

#include "engine/base/Geometry.h"

#include <string>

namespace NewMap_2 {

/// Numbers and words that rise from a unit: "12", "MISS".
class HintManager {
public:
	/// At a place on the map's picture.
	static void CreateHint_1(const std::string &desc, Vec2 startPosition);
};

} // namespace NewMap_2
