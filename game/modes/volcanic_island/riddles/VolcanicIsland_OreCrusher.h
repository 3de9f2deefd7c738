#pragma once

#include "game/world/riddles/collection/Puzzle_OreCrusher.h"

namespace VolcanicIsland {

/// The island's ore crusher. What it takes and gives stands in its element's row.
class VolcanicIsland_OreCrusher : public Puzzle::Puzzle_OreCrusher {
public:
	static constexpr int WidgetID = 500013;

	void Created() override;

private:
	void Converted(const Records<PropInfo> &) override;
};

} // namespace VolcanicIsland
