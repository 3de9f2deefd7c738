#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <array>

namespace VolcanicIsland {

/// A picture with four fields, each of which wants one of the four pigments. A pigment is only held against the rock
/// until all are right, and then all of them are used up.
class VolcanicIsland_Puzzle : public Dialog<VolcanicIsland_Puzzle> {
public:
	static constexpr int WidgetID = 500015, materialType = 106, FirstPigment = 44, Fields = 4;
	/// The pigment of each field. The boulder shows the same.
	static constexpr std::array<int, Fields> rightPuzzle = {46, 47, 44, 45};

	void Created() override;

	using Picture = std::array<int, Fields>; ///< the pigment in each field; 0 for none
	/// Ends the riddle and all that belongs to it, if the picture is right and the pigments are still held.
	static bool Solve(const Picture &picture);

private:
	void OnClickPuzzle(int field);

	Picture placed{};
};

} // namespace VolcanicIsland
