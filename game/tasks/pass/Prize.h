#pragma once

#include "game/config/CSVRecord.h"

#include <optional>
#include <vector>

/// So many of one item that the player can get.
struct Prize {
	int type = 0, id = 0, count = 0;
	bool isHighlighted = false;

	bool operator==(const Prize &) const = default;

	/// From the parallel lists of a table row. Without counts it is one of each.
	static std::vector<Prize> Of(CSV::Ints types, CSV::Ints ids, std::optional<CSV::Ints> counts = {},
	                             std::optional<CSV::Ints> lights = {});
};
