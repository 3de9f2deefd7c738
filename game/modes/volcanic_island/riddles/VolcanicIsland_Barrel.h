#pragma once

#include "game/world/riddles/collection/Puzzle_Barrel.h"

namespace VolcanicIsland {

/// The barrel in which fish glue and a coloured powder become a pigment.
class VolcanicIsland_Barrel : public Puzzle::Puzzle_Barrel {
public:
	void Created() override;

private:
	void Converted(const Records<PropInfo> &pigments) override;
};

} // namespace VolcanicIsland
